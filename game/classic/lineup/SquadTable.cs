namespace Vantrel.Game;

/// <summary>
/// The whole squad in a table. Pressing a row selects or deselects the player, and pressing a column header sorts the
/// table.
/// </summary>
public sealed class SquadTable : Column
{
    public readonly TableHeader Header;

    readonly bool hasRoles;
    readonly Column lines = new();
    readonly ScrollView scroll;
    PlayerSort? criterion;

    /// <param name="hasRoles">Whether there are columns for the captain and the keeper.</param>
    public SquadTable(bool hasRoles)
    {
        this.hasRoles = hasRoles;
        TableColumn[] roles = [new("C", SquadLine.RoleWidth), new("WK", SquadLine.RoleWidth)];
        // the columns line up with the parts of a SquadLine
        Header = new([
            new("", SquadLine.TickWidth + SquadLine.FaceWidth),
            new("Player · experience", IsSortable: true),
            new("Bat", SquadLine.FigureWidth, IsSortable: true),
            new("Bowl", SquadLine.FigureWidth, IsSortable: true),
            new("Keep", SquadLine.FigureWidth, IsSortable: true),
            new("Form · fit", 78),
            .. hasRoles ? roles : [],
        ])
        {
            Gap = SquadLine.ColumnGap,
            Padding = new Inset(6, 0),
        };
        Header.Sorted += (column, down) => ApplySort(CriterionOf(column), down);
        Grow = 1;
        Gap = Space.Small;
        Children = [Header, scroll = new() { Grow = 1, Child = lines }];
    }

    public IEnumerable<SquadLine> Lines => lines.Children.Cast<SquadLine>();

    /// <summary>
    /// Raised when the manager sorts the squad, with the criterion and whether the order is descending.
    /// </summary>
    internal event Action<PlayerSort, bool>? Sorted;

    static PlayerSort CriterionOf(int column) =>
        column switch
        {
            1 => PlayerSort.Choices[0],
            2 => PlayerSort.BattingStars,
            3 => PlayerSort.BowlingStars,
            _ => PlayerSort.KeepingStars,
        };

    /// <summary>Sorts the squad by a criterion for which the table has no column.</summary>
    internal void SortBy(PlayerSort by)
    {
        Header.SortOrder = (-1, true);
        ApplySort(by, true);
    }

    void ApplySort(PlayerSort by, bool down)
    {
        scroll.ScrollToStart();
        criterion = by;
        Sorted?.Invoke(by, down);
    }

    public void Show(
        IEnumerable<Player> squad,
        IReadOnlyCollection<int> chosen,
        int captainId = -1,
        int wicketKeeperId = -1,
        IReadOnlyCollection<int>? trained = null
    )
    {
        Player[] shown = [.. squad];
        foreach (var line in lines.Children.Skip(shown.Length).ToArray())
            line.Destroy();
        foreach (var (i, player) in shown.Index())
        {
            var line = (SquadLine)(lines.Children.ElementAtOrDefault(i) ?? lines.Add(new SquadLine(hasRoles)));
            string measure = criterion?.Figure(player) is { Length: > 0 } figure
                ? Format.Facts(criterion.Label, figure)
                : "";
            line.Show(
                player,
                chosen.Contains(player.Id),
                player.Id == captainId,
                player.Id == wicketKeeperId,
                trained?.Contains(player.Id) == true,
                measure
            );
        }
    }
}
