using Vantrel.Server;

namespace Vantrel.Bench;

/// <summary>
/// Shows the prices at which computer managers sell and buy players, and whether clubs find players who would improve
/// their team. The better a player is, the closer his price should be to his worth, with a bargain now and then.
/// </summary>
static class MarketSeasons
{
    const int From = 4;
    const int Until = 8;
    const int StarsOfARow = 2;

    public static void Run()
    {
        using var simulation = new SimulatedWorld(seed: 1);
        var world = simulation.World;
        while (world.Calendar.Season < From)
            simulation.Advance();
        int first = world.Calendar.Days;
        int last = world.Sales.Max(sale => sale.Id);
        var sales = new List<Sale>();
        var choices = new List<(int Division, int Helping)>();
        while (world.Calendar.Season < Until)
        {
            for (int day = world.Calendar.Days; world.Calendar.Days == day; )
                simulation.Advance();
            // sales are collected every day, because the world deletes them after a few days
            sales.AddRange(world.Sales.Where(sale => sale.Id > last));
            last = Math.Max(last, world.Sales.Max(sale => sale.Id));
            choices.AddRange(Choices(world));
        }

        int days = world.Calendar.Days - first;
        ConsoleTable.Header("stars", "a day", "sold, %", "cheap, %", "middle, %", "dear, %");
        foreach (var alike in sales.GroupBy(StarsOf).OrderBy(alike => alike.Key))
        {
            var prices = alike
                .Where(sale => sale.ToClubId != 0)
                .Select(sale => 100 * sale.Amount / sale.Worth)
                .Order()
                .ToList();
            if (prices.Count > 0)
                ConsoleTable.Row(
                    $"{alike.Key}-{alike.Key + StarsOfARow}",
                    $"{(float)alike.Count() / days:0.00}",
                    $"{100 * prices.Count / alike.Count()}",
                    $"{prices[prices.Count / 4]}",
                    $"{prices[prices.Count / 2]}",
                    $"{prices[prices.Count * 3 / 4]}"
                );
        }
        Console.WriteLine();
        ConsoleTable.Header("division", "would play", "nobody, %");
        foreach (var alike in choices.GroupBy(choice => choice.Division).OrderBy(alike => alike.Key))
            ConsoleTable.Row(
                $"{alike.Key}",
                $"{alike.Average(choice => choice.Helping):0.0}",
                $"{100 * alike.Count(choice => choice.Helping == 0) / alike.Count()}"
            );
    }

    static int StarsOf(Sale sale) =>
        (int)Math.Max((sale.Levels[0] + sale.Levels[1]) / 2f, .8f * sale.Levels[2] + .2f * sale.Levels[3])
        / StarsOfARow
        * StarsOfARow;

    /// <summary>
    /// Counts, for each club, the players on sale who would make its team at a price that it can afford.
    /// </summary>
    static IEnumerable<(int Division, int Helping)> Choices(World world) =>
        from league in world.Leagues.Where(league => !league.IsOfNewcomers).ToList()
        from standing in league.Table
        let club = world.Clubs[standing.ClubId]
        select (
            league.Division,
            world.Auctions.Count(auction =>
                auction.SellerId != club.Id
                && auction.NextBid <= club.Money
                && world.Squads.WouldPlay(world.Cricketers[auction.PlayerId], club)
            )
        );
}
