/*
 * Lays out the popup for choosing a five-over side and exposes its controls, which the controller
 * fills and wires up. Setting Places creates the empty slots; the controller then reads them
 * through Slots and shows a player in each. The tabs, tools and squad list sit below the slots,
 * with the strength figures and the save button at the foot.
 */
namespace Vantrel.Game;

/// <summary>Who plays the five-over matches: the chosen ones above, the squad below.</summary>
public sealed class F5LineupView : PopupView
{
    const int SlotsInRow = 6;

    public readonly Label Heading = new("", Letter.Title) { Grow = 1 };
    public readonly Label Count = new("", Letter.Figure);
    public readonly IconButton Cross = new(Icon.Close);
    public readonly Tabs Roles = new(("All", Icon.AccountGroup), ("Batsman", Icon.Cricket), ("Bowler", Icon.Baseball));
    public readonly Button SortButton = new("Sort", ButtonKind.Secondary) { Icon = Icon.Sort, Small = true, Width = 240 };
    public readonly Switch FormToggle = new("Form and fitness") { Grow = 1 };
    public readonly Rows<PlayingElevenRow> Squad = new() { Empty = new EmptyList("Nobody in the squad plays that.") };
    public readonly CraftFigure Batting = new(Craft.Batting, large: true) { Width = 96 }, Bowling = new(Craft.Bowling, large: true) { Width = 96 };
    public readonly Button Save = new("Save") { Icon = Icon.Check, Height = Space.MainButton, Grow = 1 };

    public readonly Row Tools;

    readonly Grid slots = new() { Columns = SlotsInRow, Gap = Space.Small };

    /// <summary>
    /// Assigned here because a field initializer can't refer to other instance fields such as
    /// SortButton.
    /// </summary>
    public F5LineupView() => Tools = new() { Gap = Space.Large, Children = [SortButton, FormToggle] };

    /// <summary>
    /// Looks through the grid's children at each enumeration, so it follows a change of Places.
    /// </summary>
    public IEnumerable<LineupSlot> Slots => slots.Children.OfType<LineupSlot>();

    /// <summary>How many players are wanted.</summary>
    public int Places
    {
        // Replaces the slots with blank ones, so the selection has to be shown again afterwards.
        // Eleven slots fill one row of six and one of five.
        set
        {
            slots.DestroyChildren();
            for (int i = 0; i < value; i++) slots.Add(new LineupSlot());
        }
    }

    protected override Node Build() => new Sheet(
        new Row { Grow = 1, Gap = Space.Medium, Children = [Heading, Count] }, Cross,
        slots,
        Roles,
        Tools,
        new Scroll { Grow = 1, Child = Squad },
        new Row { Gap = Space.Medium, Children = [Batting, Bowling, Save] });
}
