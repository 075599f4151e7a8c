namespace Vantrel.Server;

/// <summary>Records which players were sold, between which clubs and for how much.</summary>
sealed class TransferHistory(World world) : IDaily
{
    /// <summary>
    /// How many sales between computer clubs are kept. Sales by or to a human manager's club are kept for good, and so
    /// is the latest sale of every player who is still in the game.
    /// </summary>
    const int MaxComputerSales = 600;

    /// <param name="from">0 if the player had no club.</param>
    /// <param name="to">0 if nobody bid.</param>
    public void RecordSale(Cricketer player, int from, int to, long price)
    {
        world.Sales.Add(
            new()
            {
                PlayerId = player.Id,
                Name = player.Name,
                FromClubId = from,
                ToClubId = to,
                Amount = price,
                SkillIndex = Ratings.SkillIndex(player),
                Worth = Ratings.Worth(player, world.Now),
                Age = PlayerCards.AgeInDays(player, world.Now),
                At = world.Clock.Unix,
                Levels = Sale.LevelsOf(player),
            }
        );
        if (world.Clubs.Find(to) is { } buyer)
            world.ClubRecords.RecordSale(world.Clubs.Find(from), buyer, price);
    }

    /// <summary>Converts a sale to the record that pages show.</summary>
    public PlayerTransfer CreateCard(Sale sale) =>
        new()
        {
            Amount = sale.Amount,
            SkillIndex = sale.SkillIndex,
            IsBargain = sale.Amount < sale.Worth,
            DateText = world.Clock.DateOf(sale.At, "d MMM yyyy"),
            FromTeam = TeamOf(sale.FromClubId),
        };

    /// <summary>
    /// Converts a sale for the list of a club's transfers, which also names the player and the buyer.
    /// </summary>
    public PlayerTransfer CreateCardFor(Manager reader, Sale sale)
    {
        var transfer = CreateCard(sale);
        transfer.ToTeam = TeamOf(sale.ToClubId);
        if (world.Cricketers.Find(sale.PlayerId) is { } player)
            transfer.Player = world.CardFor(reader, player);
        else
            transfer.Player = new() { Name = sale.Name == "" ? "A former player" : sale.Name };
        return transfer;
    }

    Team? TeamOf(int clubId) => world.Clubs.Find(clubId) is { } club ? TeamCards.Create(club, world) : null;

    public void PassDay()
    {
        var computerSales = world
            .Sales.Where(sale => !IsHumanClub(sale.FromClubId) && !IsHumanClub(sale.ToClubId))
            .ToList();
        var outdatedSales = computerSales.SkipLast(MaxComputerSales).Where(sale => !IsLatestOfPlayer(sale)).ToList();
        foreach (var sale in outdatedSales)
            world.Sales.Remove(sale);
    }

    bool IsHumanClub(int clubId) => world.Clubs.Find(clubId) != null && world.IsHumanClub(clubId);

    /// <summary>Whether this is the latest sale of a player who is still in the game.</summary>
    bool IsLatestOfPlayer(Sale sale) =>
        world.Cricketers.Find(sale.PlayerId) != null
        && world.SalesOfPlayer[sale.PlayerId].FindLast(other => other.ToClubId != 0) == sale;
}

/// <summary>An auction that has ended, kept for price comparisons and transfer histories.</summary>
sealed class Sale : Entity
{
    /// <summary><see cref="FromClubId"/> is 0 if the player had no club.</summary>
    public int PlayerId,
        FromClubId;

    /// <summary>
    /// The player's name, kept in case he leaves the game. Empty for the earliest sales in old worlds.
    /// </summary>
    public string Name = "";

    /// <summary>0 if nobody bid.</summary>
    public int ToClubId;
    public long Amount;
    public int SkillIndex,
        Worth,
        Age;

    /// <summary>When the auction ended, in real Unix time.</summary>
    public long At;

    /// <summary>
    /// The skill levels in this order: batting against seam, batting against spin, main bowling, variation, fielding,
    /// keeping.
    /// </summary>
    public List<int> Levels = [];

    public static List<int> LevelsOf(Cricketer player) =>
        [
            .. new[]
            {
                player.BattingSeam,
                player.BattingSpin,
                player.BowlingMain,
                player.BowlingVariation,
                player.Fielding,
                player.Keeping,
            }.Select(SkillPoints.LevelOf),
        ];
}

sealed partial class World
{
    public TransferHistory TransferHistory => field ??= Component<TransferHistory>();
    public Table<Sale> Sales => field ??= Table<Sale>();
    public Index<int, Sale> SalesBy => field ??= Sales.IndexBy(sale => sale.FromClubId);
    public Index<int, Sale> SalesTo => field ??= Sales.IndexBy(sale => sale.ToClubId);
    public Index<int, Sale> SalesOfPlayer => field ??= Sales.IndexBy(sale => sale.PlayerId);
}
