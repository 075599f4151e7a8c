/*
 * Lays out the page for choosing a five-over side and exposes the controls that its controller
 * fills and wires up. The constructor gathers everything that depends on the squad's data into
 * Part, and Build sets Part beneath the heading, the count and the close button. Once the data has
 * arrived, the controller has Part show its contents, sets SlotCount, and then fills the slots and
 * the list.
 */
namespace Vantrel.Game;

/// <summary>The line-up for five-over matches: the selected players above, the squad below.</summary>
public sealed class FiveOverLineupView : PopupView, ILoaded
{
    const int SlotsInRow = 6;

    public readonly Label Heading = new("", TextStyles.Title) { Grow = 1 };
    public readonly Label Count = new("", TextStyles.Figure);
    public readonly Tabs Roles = new(("All", Icon.AccountGroup), ("Batsmen", Icon.Cricket), ("Bowlers", Icon.Baseball));
    public readonly Button SortButton = new("Sort", ButtonKind.Secondary)
    {
        Icon = Icon.Sort,
        Small = true,
        Width = 240,
    };
    public readonly Switch FormToggle = new("Form and fitness") { Grow = 1 };
    public readonly Rows<PlayingElevenRow> Squad = new()
    {
        WhenEmpty = new EmptyList("There's nobody like that in your squad."),
    };
    public readonly DisciplineRating Batting = new(Discipline.Batting, large: true) { Width = 96 };
    public readonly DisciplineRating Bowling = new(Discipline.Bowling, large: true) { Width = 96 };
    public readonly Button SaveButton = new("Save")
    {
        Icon = Icon.Check,
        Height = Space.MainButton,
        Grow = 1,
    };

    /// <summary>
    /// Tells the manager which other players will take part, who is away at the academy, and who should be selected.
    /// </summary>
    public readonly Paragraph Notes = new("", TextStyles.Note) { Align = .5f, MaxLines = 4 };

    /// <summary>
    /// Grouped in one row so that the controller can switch sorting and the form toggle on or off
    /// together.
    /// </summary>
    public readonly Row Tools;

    readonly Grid slots = new() { Columns = SlotsInRow, Gap = Space.Small };

    /// <summary>
    /// Tools and Part are put together here because field initializers can't refer to other
    /// instance fields. Tools comes first, since Part takes it as a child.
    /// </summary>
    public FiveOverLineupView()
    {
        Tools = new() { Gap = Space.Large, Children = [SortButton, FormToggle] };
        var squadList = new ScrollView { Grow = 1, Child = Squad };
        var footer = new Row { Gap = Space.Medium, Children = [Batting, Bowling, SaveButton] };
        Part = new(new Column { Gap = Space.Medium, Children = [slots, Notes, Roles, Tools, squadList, footer] });
    }

    /// <summary>
    /// The controller also checks this for contents before it refreshes the squad, so messages that
    /// arrive during loading are ignored.
    /// </summary>
    public LoadedPart Part { get; }

    public IEnumerable<LineupSlot> Slots => slots.Children.OfType<LineupSlot>();

    /// <summary>
    /// Discards the present slots and adds blank ones, so it must be set before the selection is
    /// shown. Eleven slots take two rows, of six and five.
    /// </summary>
    public int SlotCount
    {
        set
        {
            slots.DestroyChildren();
            for (int i = 0; i < value; i++)
                slots.Add(new LineupSlot());
        }
    }

    protected override Node Build() =>
        new Sheet(
            new Row
            {
                Grow = 1,
                Gap = Space.Medium,
                Children = [Heading, Count],
            },
            CloseButton,
            Part
        );
}
