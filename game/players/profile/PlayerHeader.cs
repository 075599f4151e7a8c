/*
 * Builds its nodes once and then refills them, so Show can be called again for the same player or
 * another one. The constructor nests the nodes that the field initializers have made, and Show
 * copies the player's data into them through ShowDescription, ShowStars and the bars. The picture
 * and the light behind it are placed with the same constants, so they have to move together. The
 * light has no colour of its own: it reads the one that ShowStars gives to mainDisciplineIcon.
 */
namespace Vantrel.Game;

/// <summary>The upper part of a player's page: his picture, name and stars, with his form and fitness.</summary>
public sealed class PlayerHeader : Column
{
    const int LongNameLength = 20;
    /// <summary>
    /// Sets the width of the picture and, halved, the centre of the light in DrawLight.
    /// </summary>
    const float FigureWidth = 300;
    const float FeetHeight = 84;

    /// <summary>
    /// The sideways shift of 10 is repeated in DrawLight, so change both together. The vertical
    /// shift is 16 - 84 = -68.
    /// </summary>
    readonly PlayerInAction picture = new()
    {
        PlaysWhenShown = true,
        Width = FigureWidth,
        Height = 330,
        Anchor = new(1, 1),
        Shift = new(10, 16 - FeetHeight),
    };
    readonly Picture flag = new("", 34);
    readonly Label origin = new("", TextStyles.Note.WithColor(Palette.Text));
    readonly Label firstName = new("", TextStyles.Heading);
    readonly Label lastName = new("", TextStyles.BigTitle) { Shadow = true };
    readonly Pill role = new("", Palette.Gold) { Filled = true };
    readonly Pill battingStyle = new("", Palette.Blue) { Filled = true };
    readonly Pill bowlingStyle = new("", Palette.Blue) { Filled = true };
    readonly PressableArea styles = new() { Corner = 10 };
    readonly IconView mainDisciplineIcon = new(Icon.Cricket, Palette.Gold, 44);
    readonly Label stars = new("", TextStyles.BigScore) { Shadow = true };
    readonly StrengthStars starRow = new(28);
    /// <summary>
    /// The number of slots limits what ShowStars can show: one slot for each discipline besides the
    /// main one.
    /// </summary>
    readonly Ability[] otherAbilities = [new(), new()];
    readonly LevelBar form = new() { Grow = 1, ShowsFigure = true };
    readonly LevelBar fitness = new() { Grow = 1, ShowsFigure = true };
    readonly LevelBar experience = new() { Grow = 1, ShowsFigure = true };
    readonly IconView chevron = new(Icon.ChevronDown, Palette.Text, 40);
    readonly PressableArea starsButton = new() { Corner = 14, Width = 296 };
    readonly Panel condition = new() { Padding = new Inset(Space.Medium + 4, Space.Small) };

    public PlayerHeader()
    {
        // the panel with the player's condition covers the lower part of the ground
        Gap = -58;
        styles.Add(new Row { Gap = Space.Tiny, Children = [battingStyle, bowlingStyle] });
        starsButton.Add(
            new Panel
            {
                Tone = Tone.Well,
                Corner = 14,
                Padding = new Inset(8, 4),
                Child = starRow,
            }
        );
        condition.Add(new Row { Gap = Space.Large, Children = [form, fitness, experience] });
        // Must be assigned before CreateDescription runs below, because that method puts the
        // button among its children and would find null otherwise.
        NameButton = new()
        {
            Name = nameof(NameButton),
            Child = new Column
            {
                Gap = -4,
                Children = [firstName, new Row { Gap = Space.Tiny, Children = [lastName, chevron] }],
            },
        };
        var ground = new GroundPanel
        {
            PicturePosition = .3f,
            Shade = .62f,
            Padding = 0,
            Background = DrawLight,
            Child = new Node { Height = 400, Children = [picture, CreateDescription()] },
        };
        Children = [ground, new Column { Padding = new Inset(Space.Medium, 0), Children = [condition] }];
    }

    /// <summary>Creates the part beside the picture.</summary>
    Column CreateDescription()
    {
        // The spacer has a fixed width instead of growing, so it sets the main rating apart from
        // the others by the same distance whatever room is left.
        var abilities = new Row
        {
            Gap = Space.Small,
            Height = 66,
            Children = [mainDisciplineIcon, stars, new Spacer { Grow = 0, Width = Space.Small }, .. otherAbilities],
        };
        return new()
        {
            Width = 430,
            Gap = Space.Small,
            Padding = new Inset(Space.Medium + 4, Space.Medium, 0, 0),
            Children =
            [
                new Row { Gap = Space.Small, Children = [flag, origin] },
                NameButton,
                new Row { Gap = Space.Tiny, Children = [role, styles, Traits] },
                abilities,
                new Row { Children = [starsButton] },
            ],
        };
    }

    /// <summary>Draws a light that shines on the player, in the colour of his main discipline.</summary>
    void DrawLight(SKCanvas canvas, SKRect area)
    {
        // The centre of the picture: half its width from the right edge, plus its shift of 10.
        // With a right edge of 700, x is 700 - 150 + 10 = 560.
        float x = area.Right - FigureWidth / 2 + 10;
        // With a lower edge of 400, the light ends at 400 - 84 - 4 = 312.
        float bottom = area.Bottom - FeetHeight - 4;
        Limelight.Draw(canvas, x, area.Top - 20, bottom, 104, mainDisciplineIcon.Color);
    }

    /// <summary>The player's name. Pressing it lets the manager choose another player from the same squad.</summary>
    public PressableArea NameButton { get; }

    /// <summary>
    /// Switches the chevron and the input together, so the name never looks as if it could be
    /// pressed while it ignores presses, or the other way round.
    /// </summary>
    public bool HasOtherPlayers
    {
        set
        {
            chevron.Active = value;
            NameButton.IgnoresInput = !value;
        }
    }

    public TraitStrip Traits { get; } = new(34) { Gap = Space.Small };

    /// <summary>The part with the player's stars, at which the assistant points to explain them.</summary>
    public Node Stars => starsButton;

    public Node Condition => condition;

    /// <summary>
    /// Changes the existing nodes and creates none, so references to Stars, Condition or NameButton
    /// stay valid from one player to the next.
    /// </summary>
    public void Show(Player player)
    {
        picture.Show(player);
        Traits.Show(player);
        ShowDescription(player);
        ShowStars(player);
        form.ShowForm(player);
        fitness.ShowFitness(player);
        experience.ShowExperience(player);
    }

    void ShowDescription(Player player)
    {
        flag.Source = player.GetFlagSprite();
        origin.Text = player.DescribeRegionAndAge();
        firstName.Text = player.GetFirstName();
        lastName.Text = player.GetLastName();
        firstName.Active = firstName.Text != "";
        // A last name of 20 characters keeps the big style, and one of 21 gets the smaller one.
        // The style is set both ways because the label may still have that of the player before.
        lastName.Style = lastName.Text.Length > LongNameLength ? TextStyles.Heading : TextStyles.BigTitle;
        (_, role.Text, role.Color) = player.GetRoleStyle();
        (battingStyle.Text, battingStyle.Color) = player.GetPlayingStyle(Discipline.Batting);
        (bowlingStyle.Text, bowlingStyle.Color) = player.GetPlayingStyle(Discipline.Bowling);
        bowlingStyle.Active = bowlingStyle.Text != "";
        // The tip is a function that holds on to this player, so it has to be replaced with every
        // call, or it would describe the one shown before.
        styles.Tip = () => new Hint(player.DescribeStyles());
    }

    void ShowStars(Player player)
    {
        // Decides three things below: the colour of the icon and the light, the rating shown
        // large, and which disciplines are left for the small slots.
        var mainDiscipline = player.GetMainDiscipline();
        (mainDisciplineIcon.Icon, _, mainDisciplineIcon.Color) = mainDiscipline.GetStyle();
        starRow.Value = player.StarsFor(mainDiscipline);
        // Reads the value back from the row, which must therefore be set first. At most one
        // decimal is shown: 4 becomes "4" and 3.46 becomes "3.5".
        stars.Text = $"{starRow.Value:0.#}";
        starsButton.Tip = () => LevelHint.ExplainStars(mainDiscipline, starRow.Value);

        // The disciplines come in the order of their enum values, so the remaining ones keep that
        // order whichever is the main one. If that is Bowling, for instance, Batting is among
        // those left.
        var otherDisciplines = Enum.GetValues<Discipline>().Where(discipline => discipline != mainDiscipline);
        // Zip stops at the end of the shorter sequence, so a discipline without a slot is left out
        // and causes no error.
        foreach (var (ability, discipline) in otherAbilities.Zip(otherDisciplines))
            ability.Show(discipline, player.StarsFor(discipline));
    }

    /// <summary>Shows the player's stars in another role. A tooltip explains them.</summary>
    sealed class Ability : PressableArea
    {
        /// <summary>
        /// Batting is only a starting value, which Show replaces along with the stars.
        /// </summary>
        readonly DisciplineRating rating = new(Discipline.Batting, large: true);

        public Ability() => Child = rating;

        /// <summary>
        /// The tip keeps the arguments of this call, so rating and explanation change together only
        /// if both are set here.
        /// </summary>
        public void Show(Discipline discipline, float stars)
        {
            rating.Discipline = discipline;
            rating.Stars = stars;
            Tip = () => LevelHint.ExplainStars(discipline, stars);
        }
    }
}
