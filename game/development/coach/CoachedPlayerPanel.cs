/*
 * Lays out its nodes once in the constructor, then fills them each time Show receives a loaded
 * player. Show also builds one line per skill and indexes the lines by skill key; Preview and
 * ReactTo find their line through that index, so Show has to run first. The panel doesn't know
 * which cards are selected: the controller passes in the outcome that CoachPlan has worked out.
 * Because Show starts again from the unplanned skills, cards that stay selected across a reload
 * have to be previewed again afterwards.
 */
namespace Vantrel.Game;

/// <summary>
/// The player whom the coach trains, and his six skills. The effect of the selected cards is shown in lime.
/// </summary>
public sealed class CoachedPlayerPanel : Panel
{
    /// <summary>
    /// Sets the width of the figure's column and also the centre of the light in DrawLight, so that
    /// both move together.
    /// </summary>
    const float FigureWidth = 256;

    public readonly Button ChangePlayer = new("Change", ButtonKind.Secondary)
    {
        Icon = Icon.AccountSwitch,
        Small = true,
    };

    readonly Label name = new("", TextStyles.BigTitle) { Shadow = true, Grow = 1 };
    readonly Pill battingStyle = new("", Palette.Blue);
    readonly Pill bowlingStyle = new("", Palette.Blue);
    readonly Label age = new("", TextStyles.Note.WithColor(Palette.Text)) { Grow = 1 };
    readonly Amount worth = new(Currency.Money, "");
    readonly PlayerInAction figure = new() { PlaysWhenShown = true, Grow = 1 };
    /// <summary>
    /// Show pairs these with the values of Discipline by position, so they have to be in the order
    /// of that enum.
    /// </summary>
    readonly DisciplineRating[] stars = [new(Discipline.Batting), new(Discipline.Bowling), new(Discipline.Keeping)];
    readonly Column skills = new() { Grow = 1 };
    readonly Dictionary<string, SkillLine> skillLines = [];
    /// <summary>
    /// Kept from Show because Preview writes notes later, without being told again.
    /// </summary>
    bool isNewcomer;

    public CoachedPlayerPanel()
    {
        Grow = 1;
        Gap = Space.Small;
        Padding = new Inset(Space.Medium + 4, Space.Medium);
        Background = DrawLight;
        var header = new Row { Gap = Space.Medium, Children = [name, ChangePlayer] };
        var facts = new Row
        {
            Gap = Space.Small,
            Height = 34,
            Children = [battingStyle, bowlingStyle, age, new Label("Worth", TextStyles.Note), worth],
        };
        var starRow = new Row
        {
            Gap = Space.Medium,
            Justify = .5f,
            Height = 40,
            Children = stars,
        };
        var figureAndSkills = new Row
        {
            Grow = 1,
            Gap = Space.Large,
            Align = Align.Stretch,
            Children = [new Column { Width = FigureWidth, Children = [figure, starRow] }, skills],
        };
        Children = [header, facts, figureAndSkills];
    }

    /// <param name="isNewcomer">Whether to show the number of each level, because new managers don't know the levels'
    /// names yet.</param>
    public void Show(PersonalCoachData data, bool isNewcomer)
    {
        var player = data.Player;
        // Has to be set before ShowSkills, which reads it through NoteOf.
        this.isNewcomer = isNewcomer;
        name.Text = player.Name;
        (battingStyle.Text, battingStyle.Color) = player.GetPlayingStyle(Discipline.Batting);
        (bowlingStyle.Text, bowlingStyle.Color) = player.GetPlayingStyle(Discipline.Bowling);
        // Hides the pill of a player without a bowling style, which would otherwise be an empty
        // shape.
        bowlingStyle.Active = bowlingStyle.Text != "";
        age.Text = player.GetDisplayAgeShortForm();
        worth.Text = Format.Money(player.RecommendedPrice);
        figure.Show(player);
        foreach (var (discipline, rating) in Enum.GetValues<Discipline>().Zip(stars))
        {
            rating.Stars = player.StarsFor(discipline);
            rating.Alpha = discipline == player.GetMainDiscipline() ? 1 : .6f;
        }
        ShowSkills(OrderSkills(player, data.Skills));
    }

    /// <summary>
    /// Replaces the lines and their index together, so that no lookup returns a line that has been
    /// destroyed.
    /// </summary>
    void ShowSkills(IEnumerable<SkillProgress> orderedSkills)
    {
        skills.DestroyChildren();
        skillLines.Clear();
        foreach (var skill in orderedSkills)
        {
            var line = skills.Add(new SkillLine(skill));
            line.Bar.Note = NoteOf(skill);
            skillLines[skill.SkillKey] = line;
        }
    }

    /// <summary>Puts the skills of the player's main discipline first.</summary>
    static IEnumerable<SkillProgress> OrderSkills(Player player, List<SkillProgress> skills) =>
        skills.OrderByDescending(skill =>
            player.GetMainDiscipline() switch
            {
                Discipline.Batting => skill.SkillKey.StartsWith("batting"),
                Discipline.Bowling => skill.SkillKey.StartsWith("bowling"),
                _ => skill.SkillKey == SkillKey.Keeping,
            }
        );

    /// <param name="planned">The skill as it will be once the selected cards have been used.</param>
    public void Preview(SkillProgress skill, SkillProgress planned)
    {
        // Throws if the key isn't among the skills shown last, whereas ReactTo skips an unknown
        // key.
        var line = skillLines[skill.SkillKey];
        line.Preview(skill, planned);
        line.Bar.Note = NoteOf(planned);
    }

    /// <summary>
    /// Used for both loaded and planned skills. With 3 cards used, 2 planned and a limit of 10, the
    /// note is "5/10 cards".
    /// </summary>
    string NoteOf(SkillProgress skill)
    {
        // Comes first, so that a finished skill reads "Max" for newcomers too.
        if (skill.PointsGained >= skill.PointsRequired)
            return "Max";
        if (isNewcomer)
            return $"Level {Player.GetPrimarySkillValue(skill.CurrentLevelName)}";
        return $"{skill.CardsUsed + skill.CardsPlanned}/{skill.MaxCards} cards";
    }

    /// <summary>Animates the player after a card has been selected, and shows the points that it adds.</summary>
    public void ReactTo(CoachCardDetails card)
    {
        figure.PlayAction();
        if (skillLines.TryGetValue(card.SkillKey, out var line))
            RisingText.ShowAt(line.Bar, $"+{card.CoachPoints}", Palette.Lime, 38, rise: 60);
    }

    /// <summary>Draws rays behind the player, and the round platform on which he stands.</summary>
    static void DrawLight(SKCanvas canvas, SKRect r)
    {
        // The background is drawn from the panel's own rectangle, not from the figure's position,
        // so a change to the padding or the column order needs a matching change here.
        float x = r.Left + FigureWidth / 2 + Space.Large;
        Rays.PaintGlow(canvas, x, r.Top + r.Height * .56f, 250, Palette.Gold, Palette.Orange);

        float platformY = r.Bottom - 80;
        var shadow = Palette.Night.WithOpacity(.6f);
        var rim = Fill.Vertical(Palette.GoldLight, Palette.GoldDeep);
        var top = Fill.Vertical(Palette.RaisedTop, Palette.PanelTop);
        // Painted from back to front: the rim is larger than the top and 4 lower, so its edge
        // stays visible below it.
        canvas.DrawBlurredOval(x, platformY + 8, 144, 17, shadow, 6);
        canvas.DrawOval(x, platformY + 4, 138, 18, rim);
        canvas.DrawOval(x, platformY, 130, 15, top);
    }

    /// <summary>A skill with a tooltip, and a preview of what the selected cards will add.</summary>
    sealed class SkillLine : Pressable
    {
        public readonly SkillBar Bar = new(1.4f);

        /// <summary>
        /// The skill that the tooltip describes. Preview replaces it, so the hint includes the
        /// points of the selected cards.
        /// </summary>
        SkillProgress shownSkill;

        public SkillLine(SkillProgress skill)
        {
            Name = skill.SkillKey;
            Grow = 1;
            Alpha = skill.CanTakeCards ? 1 : .5f;
            shownSkill = skill;
            Child = new Column { Justify = .5f, Children = [Bar] };
            Bar.Show(skill);
            // Passes the method, not a finished hint, so the text is built from whatever skill is
            // shown at that time.
            Tip = CreateHint;
        }

        public void Preview(SkillProgress skill, SkillProgress planned)
        {
            shownSkill = planned;
            Bar.Preview(skill, planned);
        }

        Hint CreateHint()
        {
            // Counts only CardsUsed, while the note on the bar adds CardsPlanned, so the two
            // numbers can differ while cards are selected.
            string cards =
                $"{shownSkill.CardsUsed} of {shownSkill.MaxCards} cards used this season. Young players can use more than old ones.";
            return new($"{CoachPlan.DescribeProgress(shownSkill)}.\n{cards}", PlayerSkill.NameOf(shownSkill.SkillKey));
        }
    }
}
