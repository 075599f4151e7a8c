namespace Vantrel.Game;

/// <summary>A player in one line: who he is, what he plays, and his stars.</summary>
public sealed class PlayerLine : Row
{
    readonly PlayerPicture picture = new() { Width = 88, Height = 96 };
    readonly Label name = new("", Letter.Name) { Grow = 1 }, age = new("", Letter.Note), stars = new("", Letter.SmallScore);
    readonly Picture flag = new("", 34);
    readonly Pill role = new("", Palette.Gold), style = new("", Palette.Blue);
    readonly StarRow row = new();
    readonly TraitStrip traits = new(32) { Gap = Space.Small };
    readonly Symbol craftIcon = new(Icon.Cricket, Palette.Gold, 26);
    readonly ConditionView condition = new();
    readonly CraftFigure[] others = [new(Craft.Batting), new(Craft.Bowling)];

    /// <summary>In a choice of players it counts what else he can do: those stars take the place of his role, the days of his age, and his traits.</summary>
    public bool Short { get; init; }

    public PlayerLine()
    {
        Gap = Space.Medium;
        Add(picture);
        Add(new Column
        {
            Grow = 1,
            Gap = Space.Tiny,
            Children =
            [
                new Row { Gap = Space.Small, Children = [flag, name] },
                new Row { Gap = Space.Small, Children = [role, style, age, .. others] },
                new Row { Gap = Space.Medium, Height = 32, Children = [new Row { Gap = Space.Tiny, Children = [craftIcon, row] }, traits] },
            ],
        });
        Add(new Column { Cross = Cross.Center, Children = [stars, condition] });
    }

    /// <param name="craft">What he is to be judged by, where that isn't what he is best at.</param>
    /// <param name="inForm">His stars are shown as form and fitness leave them.</param>
    public void Show(Player player, Craft? craft = null, bool inForm = false)
    {
        var counts = craft ?? player.MainCraft();
        picture.Show(player, counts);
        flag.Source = player.Flag();
        (name.Text, name.Style) = (player.name, Letter.Name.In(player.current_auction_status == "ON_AUCTION" ? Palette.Gold : Palette.Text));
        (_, role.Text, role.Color) = player.RoleLook();
        role.Active = !Short;
        (style.Text, style.Color) = player.StyleLook(counts);
        style.Active = style.Text != "";
        if (!Short) traits.Show(player);
        condition.Show(player);
        age.Text = Short ? player.getDisplayAgeShortForm().Split(' ')[0] : player.getDisplayAgeShortForm();
        row.Value = player.StarsFor(counts, inForm);
        stars.Text = $"{row.Value:0.#}";
        (craftIcon.Icon, _, craftIcon.Color) = counts.Look();
        foreach (var (figure, other) in others.Zip(Enum.GetValues<Craft>().Where(other => other != counts)))
            (figure.Craft, figure.Stars, figure.Active) = (other, player.StarsFor(other, inForm), Short);
    }
}
