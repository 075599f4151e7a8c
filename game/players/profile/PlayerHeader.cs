namespace Vantrel.Game;

/// <summary>The upper part of a player's page: his picture, name and stars, with his form and fitness.</summary>
public sealed class PlayerHeader : Column
{
    const int LongNameLength = 20;
    const float FigureWidth = 300;
    const float FeetHeight = 84;

    readonly PlayerInAction picture = new()
    {
        PlaysWhenShown = true,
        Width = FigureWidth,
        Height = 330,
        Anchor = new(1, 1),
        Shift = new(10, 16 - FeetHeight),
    };
    readonly Picture flag = new("", 34);
    readonly Label origin = new("", TextStyles.Note.In(Palette.Text));
    readonly Label firstName = new("", TextStyles.Heading);
    readonly Label lastName = new("", TextStyles.BigTitle) { Shadow = true };
    readonly Pill role = new("", Palette.Gold) { Filled = true };
    readonly Pill battingStyle = new("", Palette.Blue) { Filled = true };
    readonly Pill bowlingStyle = new("", Palette.Blue) { Filled = true };
    readonly PressableArea styles = new() { Corner = 10 };
    readonly IconView discipline = new(Icon.Cricket, Palette.Gold, 44);
    readonly Label stars = new("", TextStyles.BigScore) { Shadow = true };
    readonly StrengthStars starRow = new(28);
    readonly Ability[] others = [new(), new()];
    readonly LevelBar form = new() { Grow = 1, ShowsFigure = true };
    readonly LevelBar fitness = new() { Grow = 1, ShowsFigure = true };
    readonly LevelBar experience = new() { Grow = 1, ShowsFigure = true };
    readonly IconView chevron = new(Icon.ChevronDown, Palette.Text, 40);
    readonly PressableArea starsButton = new() { Corner = 14, Width = 296 };
    readonly Panel condition = new() { Padding = new Inset(Space.Medium + 4, Space.Small) };
    SKColor lightColor = Palette.Gold;

    public PlayerHeader()
    {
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
        NameButton = new()
        {
            Name = nameof(NameButton),
            Child = new Column
            {
                Gap = -4,
                Children = [firstName, new Row { Gap = Space.Tiny, Children = [lastName, chevron] }],
            },
        };
        Add(
            new GroundPanel
            {
                PicturePosition = .3f,
                Shade = .62f,
                Padding = 0,
                Background = (canvas, r) =>
                    Limelight.Draw(
                        canvas,
                        r.Right - FigureWidth / 2 + 10,
                        r.Top - 20,
                        r.Bottom - FeetHeight - 4,
                        104,
                        lightColor
                    ),
                Children =
                [
                    new Node
                    {
                        Height = 400,
                        Children =
                        [
                            picture,
                            new Column
                            {
                                Width = 430,
                                Gap = Space.Small,
                                Padding = new Inset(Space.Medium + 4, Space.Medium, 0, 0),
                                Children =
                                [
                                    new Row { Gap = Space.Small, Children = [flag, origin] },
                                    NameButton,
                                    new Row { Gap = Space.Tiny, Children = [role, styles, Traits] },
                                    new Row
                                    {
                                        Gap = Space.Small,
                                        Height = 66,
                                        Children =
                                        [
                                            discipline,
                                            stars,
                                            new Spacer { Grow = 0, Width = Space.Small },
                                            .. others,
                                        ],
                                    },
                                    new Row { Children = [starsButton] },
                                ],
                            },
                        ],
                    },
                ],
            }
        );
        Add(new Column { Padding = new Inset(Space.Medium, 0), Children = [condition] });
    }

    /// <summary>The player's name. Pressing it lets the manager choose another player from the same squad.</summary>
    public PressableArea NameButton { get; }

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

    public void Show(Player player)
    {
        picture.Show(player);
        Traits.Show(player);
        flag.Source = player.FlagSprite();
        origin.Text = player.RegionAndAge();
        firstName.Text = player.GetFirstName();
        lastName.Text = player.GetLastName();
        firstName.Active = firstName.Text != "";
        lastName.Style = lastName.Text.Length > LongNameLength ? TextStyles.Heading : TextStyles.BigTitle;
        (_, role.Text, role.Color) = player.RoleStyle();
        (battingStyle.Text, battingStyle.Color) = player.PlayingStyle(Discipline.Batting);
        (bowlingStyle.Text, bowlingStyle.Color) = player.PlayingStyle(Discipline.Bowling);
        bowlingStyle.Active = bowlingStyle.Text != "";
        styles.Tip = () => new Hint(player.Styles());

        var mainDiscipline = player.MainDiscipline();
        (discipline.Icon, _, discipline.Color) = mainDiscipline.Style();
        lightColor = discipline.Color;
        starRow.Value = player.StarsFor(mainDiscipline);
        stars.Text = $"{starRow.Value:0.#}";
        starsButton.Tip = () => LevelHint.Stars(mainDiscipline, starRow.Value);
        foreach (
            var (ability, other) in others.Zip(Enum.GetValues<Discipline>().Where(other => other != mainDiscipline))
        )
            ability.Show(other, player.StarsFor(other));

        form.ShowForm(player);
        fitness.ShowFitness(player);
        experience.ShowExperience(player);
    }

    /// <summary>Shows the player's stars in another role. A tooltip explains them.</summary>
    sealed class Ability : PressableArea
    {
        readonly DisciplineRating figure = new(Discipline.Batting, large: true);

        public Ability() => Child = figure;

        public void Show(Discipline discipline, float stars)
        {
            figure.Discipline = discipline;
            figure.Stars = stars;
            Tip = () => LevelHint.Stars(discipline, stars);
        }
    }
}
