/*
 * Arranges a player's card on the left and five rows of details on the right, and fills them from
 * a Player. The constructor builds the layout once around labels, pills, plates and bars that are
 * kept in fields, and Show only changes their contents. Parts that may have nothing to show, the
 * bowling style and the worth, are hidden and shown again by the same call. The star plates are
 * matched to the disciplines by position, both when their columns are built and when they are
 * filled.
 */
namespace Vantrel.Game;

/// <summary>A player's profile: his card, roles, stars, form and fitness, salary and worth.</summary>
public sealed class ClassicProfilePanel : ClassicPanel
{
    readonly CollectorCard card = new() { Width = 172, Height = 250 };
    readonly Picture flag = new("", 30);
    readonly Label origin = new("", TextStyles.SmallNote.WithColor(Palette.Cream)) { Grow = 1 };
    readonly Pill role = new("", Palette.Gold) { Filled = true };
    readonly Pill battingStyle = new("", Palette.Blue) { Filled = true };
    readonly Pill bowlingStyle = new("", Palette.Blue) { Filled = true };

    /// <summary>A plate for the stars in each discipline.</summary>
    readonly FlipPlate[] starPlates =
    [
        .. Enum.GetValues<Discipline>().Select(_ => new FlipPlate("", TextStyles.SmallScore) { Height = 58, Grow = 1 }),
    ];
    readonly LevelBar form = new() { Grow = 1, IsNarrow = true };
    readonly LevelBar fitness = new() { Grow = 1, IsNarrow = true };
    readonly LevelBar experience = new() { Grow = 1, IsNarrow = true };
    readonly Label index = new("", TextStyles.SmallFigure);
    readonly Label salary = new("", TextStyles.SmallFigure);
    readonly Label worth = new("", TextStyles.SmallFigure);
    /// <summary>
    /// Kept as a field, unlike the other facts, because Show hides the whole row, caption included,
    /// when there is no price.
    /// </summary>
    readonly Row price;

    public TraitStrip Traits { get; } = new(32) { Gap = 6 };

    public Row Stars { get; }

    /// <summary>The player's form, fitness and experience.</summary>
    public Row Condition { get; }

    public ClassicProfilePanel()
    {
        Padding = 12;
        price = CreateFact("Worth", worth);
        // Zip hands each discipline and its plate to CreateStarColumn. ShowStars walks the same
        // two sequences again, so the plates must stay in the order of the enumeration.
        Stars = new() { Gap = 8, Children = [.. Enum.GetValues<Discipline>().Zip(starPlates, CreateStarColumn)] };
        Condition = new() { Gap = Space.Medium, Children = [form, fitness, experience] };
        var originRow = new Row
        {
            Gap = Space.Small,
            Height = 30,
            Children = [flag, origin, Traits],
        };
        var roleRow = new Row { Gap = 6, Children = [role, battingStyle, bowlingStyle] };
        var factRow = new Row
        {
            Height = 28,
            Children = [CreateFact("Index", index), new Spacer(), CreateFact("Salary", salary), new Spacer(), price],
        };
        var details = new Column
        {
            Grow = 1,
            Gap = 9,
            Children = [originRow, roleRow, Stars, Condition, factRow],
        };
        Add(new Row { Gap = Space.Medium, Children = [card, details] });
    }

    /// <summary>
    /// Builds only the frame around a plate. The plate itself stays in starPlates, through which
    /// ShowStars later sets its figure and colour.
    /// </summary>
    static Column CreateStarColumn(Discipline discipline, FlipPlate plate)
    {
        var (icon, name, color) = discipline.GetStyle();
        var heading = new Row
        {
            Justify = .5f,
            Gap = 4,
            Children =
            [
                new IconView(icon, color, 18),
                new Label(name, TextStyles.TinyLabel.WithColor(Palette.Cream.WithOpacity(.8f))) { Height = 18 },
            ],
        };
        // The plate is wrapped in a Row so that its Grow applies to the width. It fills the column
        // sideways and keeps its height of 58.
        return new()
        {
            Grow = 1,
            Gap = 2,
            Children = [heading, new Row { Children = [plate] }],
        };
    }

    /// <summary>
    /// Places the given label in the new row without copying it, so that the caller can go on
    /// changing the value through its own field.
    /// </summary>
    static Row CreateFact(string name, Label value) =>
        new()
        {
            Gap = 6,
            Children =
            [
                new Label(name, TextStyles.TinyNote.WithColor(Palette.Cream.WithOpacity(.7f))) { Height = 20 },
                value,
            ],
        };

    /// <summary>
    /// Can be called repeatedly for the same or another player, as each value and each visibility
    /// that depends on the player is set again.
    /// </summary>
    public void Show(Player player, string club)
    {
        card.Show(player, club);
        Traits.Show(player);
        flag.Source = player.GetFlagSprite();
        origin.Text = player.DescribeRegionAndAge();
        (_, role.Text, role.Color) = player.GetRoleStyle();
        (battingStyle.Text, battingStyle.Color) = player.GetPlayingStyle(Discipline.Batting);
        (bowlingStyle.Text, bowlingStyle.Color) = player.GetPlayingStyle(Discipline.Bowling);
        // A player without a bowling style has an empty text here, and an empty pill would still
        // show as a coloured shape. The batting pill has no such check.
        bowlingStyle.Active = bowlingStyle.Text != "";
        ShowStars(player);
        ShowCondition(player);
        index.Text = Format.Number(player.SkillIndex);
        salary.Text = Format.Number(player.Salary);
        worth.Text = Format.Money(player.RecommendedPrice);
        // With a recommended price of 0 the label has still been filled, but the row that contains
        // it is hidden.
        price.Active = player.RecommendedPrice > 0;
    }

    void ShowStars(Player player)
    {
        foreach (var (discipline, plate) in Enum.GetValues<Discipline>().Zip(starPlates))
        {
            // Rounds to one decimal and leaves out a zero after the point: 2.5 stays 2.5, and 3.0
            // becomes 3.
            plate.Text = $"{player.StarsFor(discipline):0.#}";
            // Gold marks the main discipline. The colour is set for the other plates too, since a
            // plate may still be gold from the player shown before.
            plate.TextColor = discipline == player.GetMainDiscipline() ? Palette.Gold : Palette.Cream;
        }
    }

    /// <summary>
    /// Form and fitness choose their own captions and colours through shared helpers. Experience is
    /// passed in piece by piece instead, because its colour differs here, and takes both the text
    /// and the numeric value that is measured against SkillScale.Max.
    /// </summary>
    void ShowCondition(Player player)
    {
        form.ShowForm(player);
        fitness.ShowFitness(player);
        // lighter than usual, because the classic panels are darker
        experience.Show(
            "Experience",
            player.Experience,
            player.GetExperienceValue(),
            SkillScale.Max,
            Palette.Violet.Lighten(.35f),
            LevelHint.ExplainExperience,
            player.SubLevels.Experience
        );
    }
}
