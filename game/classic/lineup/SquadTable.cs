namespace Vantrel.Game;

/// <summary>The whole squad in a table. Pressing a row selects or deselects the player, and pressing a column header sorts the table.</summary>
public sealed class SquadTable : Column
{
    public readonly TableHead Head;

    readonly bool hasRoles;
    readonly Column lines = new();
    readonly Scroll scroll;
    PlayerSort? sort;

    /// <param name="hasRoles">Whether there are columns for the captain and the keeper.</param>
    public SquadTable(bool hasRoles)
    {
        this.hasRoles = hasRoles;
        TableColumn[] roles = [new("C", SquadLine.Role), new("WK", SquadLine.Role)];
        // the columns match the parts of a SquadLine; its figures are stars for batting, bowling and keeping
        Head = new(
        [
            new("", SquadLine.Tick + SquadLine.Face), new("Player · experience", Sorts: true), new("Bat", SquadLine.Figure, Sorts: true),
            new("Bowl", SquadLine.Figure, Sorts: true), new("Keep", SquadLine.Figure, Sorts: true), new("Form · fit", 78), .. hasRoles ? roles : [],
        ])
        {
            Gap = SquadLine.Apart, Padding = new Inset(6, 0),
        };
        Head.Sorted += (column, down) => PutInOrder(SortOf(column), down);
        (Grow, Gap, Children) = (1, Space.Small, [Head, scroll = new() { Grow = 1, Child = lines }]);
    }

    public IEnumerable<SquadLine> Lines => lines.Children.Cast<SquadLine>();

    /// <summary>Raised when the manager sorts the squad, with the criterion and whether the order is descending.</summary>
    internal event Action<PlayerSort, bool>? Sorted;

    static PlayerSort SortOf(int column) => column switch
    {
        1 => PlayerSort.Choices[0],
        2 => PlayerSort.BattingStars,
        3 => PlayerSort.BowlingStars,
        _ => PlayerSort.KeepingStars,
    };

    /// <summary>Sorts by a criterion that has no column.</summary>
    internal void SortBy(PlayerSort by)
    {
        Head.By = (-1, true);
        PutInOrder(by, true);
    }

    void PutInOrder(PlayerSort by, bool down)
    {
        scroll.ToStart();
        sort = by;
        Sorted?.Invoke(by, down);
    }

    public void Show(
        IEnumerable<Player> squad, IReadOnlyCollection<int> chosen, int captainId = -1, int wicketKeeperId = -1, IReadOnlyCollection<int>? trained = null)
    {
        Player[] shown = [.. squad];
        foreach (var line in lines.Children.Skip(shown.Length).ToArray()) line.Destroy();
        foreach (var (i, player) in shown.Index())
        {
            var line = (SquadLine)(lines.Children.ElementAtOrDefault(i) ?? lines.Add(new SquadLine(hasRoles)));
            string measure = sort?.Figure(player) is { Length: > 0 } figure ? Format.Facts(sort.Label, figure) : "";
            line.Show(player, chosen.Contains(player.Id), player.Id == captainId, player.Id == wicketKeeperId, trained?.Contains(player.Id) == true, measure);
        }
    }
}
