/*
 * Presents one player in full: picture and facts on top, then two craft ratings with form, fitness
 * and experience, then the skills. The constructor builds the layout once with empty parts, and
 * Show fills those same parts from a player, so it must be called before the card says anything.
 * The bars work out their own texts and hints, while the nested CraftStars does so for a craft's
 * rating.
 */
namespace Vantrel.Game;

/// <summary>All that counts about a player: himself, his stars for each craft, how he is, and his six skills.</summary>
public sealed class BigPlayerCard : Column
{
    readonly PlayerPicture picture = new(whole: true) { Width = 210, Height = 250 };
    readonly Label firstName = new("", Letter.Heading), lastName = new("", Letter.Title) { Shadow = true };
    readonly Picture flag = new("", 36);
    readonly Label from = new("", Letter.Note.In(Palette.Text)) { Grow = 1 }, styles = new("", Letter.Note.In(Palette.Text));
    readonly Pill role = new("", Palette.Gold) { Filled = true };
    readonly TraitStrip traits = new(40) { Gap = Space.Small };
    /// <summary>
    /// Two places, not two fixed crafts: Show decides which craft each one holds.
    /// </summary>
    readonly CraftStars[] crafts = [new(), new()];
    readonly LevelBar form = new() { Grow = 1 }, fitness = new() { Grow = 1 }, experience = new() { Grow = 1 };
    /// <summary>
    /// One bar for each entry of PlayerSkill.All, in that order. Show pairs them by position, so
    /// both must go through the same list.
    /// </summary>
    readonly LevelBar[] skills = [.. PlayerSkill.All.Select(_ => new LevelBar())];
    readonly Label skillIndex = new("", Letter.Figure), wage = new("", Letter.Figure);
    readonly Grid skillGrid;

    public BigPlayerCard()
    {
        Gap = Space.Medium;
        // The grid is kept in a field because Show reaches the panel around it through Parent, to
        // hide the whole panel and not just the bars.
        skillGrid = new() { Columns = 3, Gap = Space.Large, Children = skills };
        Add(new Panel
        {
            Tone = Tone.Gold,
            Scene = Rays,
            Children =
            [
                new Row
                {
                    Gap = Space.Medium,
                    Children =
                    [
                        picture,
                        new Column
                        {
                            Grow = 1,
                            Gap = Space.Small,
                            Children =
                            [
                                new Column { Children = [firstName, lastName] },
                                new Row { Gap = Space.Small, Children = [flag, from] },
                                new Row { Gap = Space.Small, Children = [role, traits] },
                                styles,
                                new Row { Gap = Space.Large, Children = [Worth("Skill index", skillIndex), Worth("Wage", wage)] },
                            ],
                        },
                    ],
                },
            ],
        });
        Add(new Panel { Gap = Space.Medium, Children = [.. crafts, new Row { Gap = Space.Large, Children = [form, fitness, experience] }] });
        Add(new Panel { Child = skillGrid });
    }

    /// <summary>
    /// Sets everything that depends on the player, so one card can be shown for one player after
    /// another. A new part must be set here too, or it would keep the previous player's value.
    /// </summary>
    public void Show(Player player)
    {
        picture.Show(player);
        (firstName.Text, lastName.Text) = (player.getFirstName(), player.getLastName());
        flag.Source = player.Flag();
        // Empty facts are dropped before joining, so that no separator is left dangling: with an
        // empty region, only the age remains.
        from.Text = string.Join(" · ", new[] { player.region, player.getDisplayAgeShortForm() }.Where(fact => fact != ""));
        styles.Text = string.Join(" · ", new[] { player.batting_style, player.bowling_style }.Where(style => style != ""));
        (_, role.Text, role.Color) = player.RoleLook();
        traits.Show(player);
        (skillIndex.Text, wage.Text) = (AppHelper.formatNumber(player.skill_index), AppHelper.formatNumber(player.salary));

        // A keeper gets keeping first and batting second, and his bowling isn't shown. Anyone else
        // gets batting and bowling in this order, even if bowling is his main craft.
        Craft[] shown = player.MainCraft() == Craft.Keeping ? [Craft.Keeping, Craft.Batting] : [Craft.Batting, Craft.Bowling];
        foreach (var (stars, craft) in crafts.Zip(shown)) stars.Show(player, craft);

        // The progress within a level, which is separate from the level itself: the bar's length
        // comes from the level's value, the small icon from this.
        var within = player.player_sub_skills;
        form.Show("Form", player.form, player.getFormValue(), FormScale.Levels.Count, Palette.Lime, LevelHint.Form, within.form);
        fitness.Show("Fitness", player.fitness, player.getFitnessValue(), FormScale.Levels.Count, Palette.Cyan, LevelHint.Fitness, within.fitness);
        // Experience is measured against SkillScale.Top, as the skills are, whereas form and
        // fitness have the number of form levels as their full length.
        experience.Show(
            "Experience", player.experience, player.getExperienceValue(), SkillScale.Top, Palette.Violet.Lighter(.2f), LevelHint.Experience, within.experience);

        // opponents keep their skills to themselves
        skillGrid.Parent!.Active = player.player_skills.bowling_main != "";
        // Runs even when the panel has just been hidden, so the bars never keep another player's
        // skills.
        foreach (var (bar, skill) in skills.Zip(PlayerSkill.All)) bar.Show(skill, player);
    }

    /// <summary>
    /// Puts a caption above a label that the caller keeps, so that Show can go on writing to it.
    /// </summary>
    static Column Worth(string name, Label value) => new() { Grow = 1, Children = [new Label(name, Letter.Label.In(Palette.Text.Faint(.8f))), value] };

    /// <summary>
    /// Paints the background of the top panel: a ring of pale rays with a golden glow over their
    /// common centre.
    /// </summary>
    static void Rays(SKCanvas canvas, SKRect r)
    {
        const float x = 126, y = 150;
        // Twelve rays at 30 degrees make the full circle. Each is 160 wide at a distance of 560,
        // about 16 degrees, which leaves gaps of about 14 between them.
        for (int i = 0; i < 12; i++)
            using (canvas.At(x, y, turn: i * 30)) canvas.Shape("M0,0 L-80,-560 L80,-560 Z", SKColors.White.Faint(.09f));
        canvas.Disc(x, y, 180, Fill.Glow(Palette.GoldLight.Faint(.85f), Palette.GoldLight.Faint(0)));
    }

    /// <summary>The stars for one craft. Pressing them tells where they come from.</summary>
    sealed class CraftStars : Pressable
    {
        readonly Medal icon = new(Icon.Cricket, Palette.Gold, 44);
        readonly Label name = new("", Letter.SmallName) { Grow = 1 }, value = new("", Letter.Figure) { Width = 70, Align = 1 };
        readonly StarRow stars = new(30);

        public CraftStars() => Add(new Row { Gap = Space.Small, Children = [icon, name, stars, value] });

        /// <summary>
        /// Takes over a craft's look, rating and hint together, as a place may change from one
        /// craft to another between players.
        /// </summary>
        public void Show(Player player, Craft craft)
        {
            (icon.Icon, name.Text, icon.Color) = craft.Look();
            // Leaves out inForm, so these are the ratings before form and fitness are counted. The
            // hint says that such factors can change them in a match.
            stars.Value = player.StarsFor(craft);
            // At most one decimal, and none for whole numbers: 3.5 stays 3.5, while 4 is shown
            // without a fraction.
            value.Text = $"{stars.Value:0.#}";
            Tip = () => Explain(craft, value.Text);
        }

        /// <summary>
        /// Keeping takes the last arm, the only one that doesn't name the pitch as a factor.
        /// </summary>
        static Hint Explain(Craft craft, string stars)
        {
            var (ability, source, changes) = craft switch
            {
                Craft.Batting => ("Batting", "Batting Star Rating is determined by the average of the Batting vs Seam &Batting vs Spin skills", "Pitch, Form"),
                Craft.Bowling => ("Bowling", "Bowling Star Rating is determined by the Bowling Main &Bowing Variation skills", "Pitch, Form"),
                _ => ("Wicketkeeper", "Wicketkeeper Star Rating is determined by the Wicketkeeping & Fielding skills", "Form"),
            };
            return new(
                $"This {source} of the Player.\nDuring the match, factors like {changes}, Experience, Fitness can change the Star Rating.",
                $"Total {ability} Ability: {stars}*");
        }

        /// <summary>
        /// Drawn over the content and 6 beyond the box, so the frame surrounds the stars without
        /// moving them.
        /// </summary>
        protected override void DrawOver(SKCanvas canvas)
        {
            if (Marked) canvas.Outline(Box.Grown(6), Space.Small, SKColors.White, 3);
        }
    }
}
