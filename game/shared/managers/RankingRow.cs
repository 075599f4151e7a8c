namespace Vantrel.Game;

/// <summary>An entry of a ranking, such as a manager, a club or a player.</summary>
/// <param name="Picture">The name or URL of a face or a crest.</param>
/// <param name="Value">The value that decided the rank, or empty if the rank alone is enough.</param>
public sealed record RankingEntry(string Name, string Note, string Picture, string Value, Action? Pressed = null)
{
    /// <summary>A placeholder for the entries that are left out between two parts of a list.</summary>
    public static readonly RankingEntry Gap = new("", "", "", "");

    /// <summary>
    /// The rank to show on the podium if several entries share it. 0 if the rank follows from the position in the list.
    /// </summary>
    public int SharedRank { get; init; }
    public bool IsOwn { get; init; }

    /// <summary>The colour of the name.</summary>
    public SKColor Color { get; init; } = Palette.Text;

    /// <summary>
    /// The length of the bar: the value as a fraction of the best entry's value, from 0 to 1. No bar is shown for 0.
    /// </summary>
    public float Share { get; init; }

    /// <summary>A second, smaller figure.</summary>
    public (string Text, SKColor Color) SecondaryValue { get; init; } = ("", Palette.Muted);

    /// <summary>Further details, shown on a line of their own in the list, and in a tooltip on the podium.</summary>
    public string Details { get; init; } = "";

    /// <summary>
    /// A shorter form of <see cref="Value"/> for the podium, where a tooltip shows the full value. Empty if the value
    /// is short enough.
    /// </summary>
    public string ShortValue { get; init; } = "";

    /// <summary>The player to show in place of the picture, or null.</summary>
    public Player? Player { get; init; }

    /// <summary>The drawing to show on the podium in place of the picture, or null.</summary>
    public Sprites.Sprite? PodiumPicture { get; init; }

    /// <param name="unit">The unit of the value, such as "points".</param>
    public PodiumEntry ToPodiumEntry(string unit)
    {
        string shownValue = ShortValue == "" ? Value : ShortValue;
        string shownUnit = Value == "" ? "" : unit;
        var picture = PodiumPicture ?? PodiumEntry.Portrait(Picture);
        return new(Name, Note, shownValue, shownUnit, picture, Pressed, IsOwn)
        {
            SharedRank = SharedRank,
            Color = Color,
            Details = GetPodiumTooltip(),
        };
    }

    string GetPodiumTooltip()
    {
        if (Details == "" && ShortValue == "")
            return "";
        string fullValue = ShortValue == "" ? "" : Value;
        return Format.Lines(Note, fullValue, Details, SecondaryValue.Text);
    }
}

/// <summary>A row of the list below the podium.</summary>
public sealed class RankingRow : PressableRow
{
    const float RowHeight = 84;
    const float DetailsHeight = 25;
    const float BarHeight = 6;

    readonly Label rankLabel = new("", TextStyles.Figure) { Width = 52, Align = .5f };
    readonly Label name = new("", TextStyles.Name);
    readonly Label note = new("", TextStyles.SmallNote);
    readonly Label details = new("", TextStyles.SmallNote);
    readonly Label value = new("", TextStyles.Figure);
    readonly Label secondary = new("", TextStyles.SmallNote);
    readonly ManagerFace picture = new("", 56);
    readonly PlayerPicture player = new() { Width = 58, Height = 64 };
    readonly Bar bar = new(0, Palette.Cyan) { Height = 10 };

    public RankingRow()
    {
        Height = RowHeight;
        var names = new Column
        {
            Grow = 1,
            Gap = 3,
            Children = [name, note],
        };
        var values = new Column { Align = Align.End, Children = [value, secondary] };
        var nameAndValue = new Row { Gap = Space.Medium, Children = [names, values] };
        // the details and the bar are as wide as the name and the value together, to leave more room for the details,
        // and to make all bars equally long
        var texts = new Column
        {
            Grow = 1,
            Gap = 3,
            Children = [nameAndValue, details, bar],
        };
        Contents = [rankLabel, picture, player, texts];
    }

    /// <param name="rank">The entry's rank; below 1 if it isn't known.</param>
    public void Show(RankingEntry entry, int rank, bool own)
    {
        IsHighlighted = own;
        IsEven = rank > 0 && rank % 2 == 0;
        Pressed = entry.Pressed;
        ShowRank(entry, rank);
        ShowPicture(entry);
        name.Text = entry.Name;
        name.Style = TextStyles.Name.WithColor(own ? Palette.Lime : entry.Color);
        note.Active = entry.Note != "";
        note.Text = entry.Note;
        ShowValues(entry);

        details.Active = entry.Details != "";
        details.Text = entry.Details;
        bar.Active = entry.Share > 0;
        bar.Value = entry.Share;
        bar.Color = own ? Palette.Lime : Palette.Cyan;
        Height = RowHeight + (details.Active ? DetailsHeight : 0) + (bar.Active ? BarHeight : 0);
    }

    void ShowRank(RankingEntry entry, int rank)
    {
        const int MaxLargeRank = 999;
        if (entry == RankingEntry.Gap)
            rankLabel.Text = "···";
        else
            rankLabel.Text = rank < 1 ? "#" : $"{rank}";
        rankLabel.Style = rank > MaxLargeRank ? TextStyles.SmallFigure.WithSize(19) : TextStyles.Figure;
    }

    void ShowPicture(RankingEntry entry)
    {
        picture.Active = entry.Player == null && entry != RankingEntry.Gap;
        picture.Source = entry.Picture;
        player.Active = entry.Player != null;
        if (entry.Player != null)
            player.Show(entry.Player);
    }

    void ShowValues(RankingEntry entry)
    {
        bool isShortFigure = entry.Value.Length <= "99,999,999".Length && entry.Value.Any(char.IsDigit);
        value.Active = entry.Value != "";
        value.Text = entry.Value;
        value.Style = isShortFigure ? TextStyles.Figure : TextStyles.SmallFigure;
        secondary.Active = entry.SecondaryValue.Text != "";
        secondary.Text = entry.SecondaryValue.Text;
        secondary.Style = TextStyles.SmallNote.WithColor(entry.SecondaryValue.Color);
    }
}
