namespace Vantrel.Game;

/// <summary>
/// The whole squad in a table. Pressing a row selects or deselects the player, and pressing a column header sorts the
/// table.
/// </summary>
public sealed class SquadTable : Column
{
    public const int NameColumn = 1;
    public const int BattingColumn = 2;
    public const int BowlingColumn = 3;
    public const int KeepingColumn = 4;

    public readonly TableHeader Header;

    readonly bool hasRoles;
    readonly Column lines = new();
    readonly ScrollView scroll;

    /// <summary>The criterion by which the squad is sorted. Null until the manager has sorted it.</summary>
    PlayerSort? criterion;

    /// <param name="hasRoles">Whether there are columns for the captain and the keeper.</param>
    public SquadTable(bool hasRoles)
    {
        this.hasRoles = hasRoles;
        TableColumn[] roleColumns = hasRoles ? [new("C", SquadLine.RoleWidth), new("WK", SquadLine.RoleWidth)] : [];
        // the columns line up with the parts of a SquadLine
        Header = new([
            new("", SquadLine.TickWidth + SquadLine.FaceWidth),
            new("Player · experience", IsSortable: true),
            new("Bat", SquadLine.FigureWidth, IsSortable: true),
            new("Bowl", SquadLine.FigureWidth, IsSortable: true),
            new("Keep", SquadLine.FigureWidth, IsSortable: true),
            new("Form · fit", 78),
            .. roleColumns,
        ])
        {
            Gap = SquadLine.ColumnGap,
            Padding = new Inset(6, 0),
        };
        Header.Sorted += (column, isDescending) => ApplySort(CriterionOf(column), isDescending);
        scroll = new() { Grow = 1, Child = lines };
        Grow = 1;
        Gap = Space.Small;
        Children = [Header, scroll];
    }

    public IEnumerable<SquadLine> Lines => lines.Children.Cast<SquadLine>();

    /// <summary>
    /// Raised when the manager sorts the squad, with the criterion and whether the order is descending.
    /// </summary>
    internal event Action<PlayerSort, bool>? Sorted;

    static PlayerSort CriterionOf(int column) =>
        column switch
        {
            NameColumn => PlayerSort.Choices[0],
            BattingColumn => PlayerSort.BattingStars,
            BowlingColumn => PlayerSort.BowlingStars,
            _ => PlayerSort.KeepingStars,
        };

    /// <summary>Sorts the squad by a criterion for which the table has no column.</summary>
    internal void SortBy(PlayerSort criterion)
    {
        const int NoColumn = -1;
        Header.SortOrder = (NoColumn, true);
        ApplySort(criterion, isDescending: true);
    }

    void ApplySort(PlayerSort criterion, bool isDescending)
    {
        scroll.ScrollToStart();
        this.criterion = criterion;
        Sorted?.Invoke(criterion, isDescending);
    }

    public void Show(
        IEnumerable<Player> squad,
        IReadOnlyCollection<int> selectedIds,
        int? captainId = null,
        int? wicketKeeperId = null,
        IReadOnlyCollection<int>? trainedIds = null
    )
    {
        Player[] players = [.. squad];
        foreach (var surplusLine in lines.Children.Skip(players.Length).ToArray())
            surplusLine.Destroy();
        while (lines.Children.Count < players.Length)
            lines.Add(new SquadLine(hasRoles));
        foreach (var (line, player) in Lines.Zip(players))
            line.Show(
                player,
                isSelected: selectedIds.Contains(player.Id),
                isCaptain: player.Id == captainId,
                isKeeper: player.Id == wicketKeeperId,
                hasTrained: trainedIds?.Contains(player.Id) == true,
                DescribeSortValue(player)
            );
    }

    /// <summary>
    /// Describes the player's value by which the squad is sorted. Empty if the table has a column for it.
    /// </summary>
    string DescribeSortValue(Player player)
    {
        string value = criterion?.Figure(player) ?? "";
        return value == "" ? "" : Format.Facts(criterion!.Label, value);
    }
}
