using Vantrel.Server;

namespace Vantrel.Bench;

/// <summary>
/// Shows the prices at which computer managers sell and buy players, and whether clubs find players who would improve
/// their team. The better a player is, the closer his price should be to his worth, with a bargain now and then.
/// </summary>
static class MarketSeasons
{
    const int FirstSeason = 4;
    const int LastSeason = 7;
    const int StarsPerRow = 2;

    public static void Run()
    {
        using var simulation = new SimulatedWorld(seed: 1);
        var world = simulation.World;
        while (world.Calendar.Season < FirstSeason)
            simulation.Advance();
        int firstDay = world.Calendar.Days;
        int lastSaleId = world.Sales.Max(sale => sale.Id);
        var sales = new List<Sale>();
        var choices = new List<Choice>();
        while (world.Calendar.Season <= LastSeason)
        {
            int day = world.Calendar.Days;
            while (world.Calendar.Days == day)
                simulation.Advance();
            // sales are collected every day, because the world deletes them after a few days
            sales.AddRange(world.Sales.Where(sale => sale.Id > lastSaleId));
            lastSaleId = Math.Max(lastSaleId, world.Sales.Max(sale => sale.Id));
            choices.AddRange(GetChoices(world));
        }
        PrintSales(sales, days: world.Calendar.Days - firstDay);
        Console.WriteLine();
        PrintChoices(choices);
    }

    static void PrintSales(List<Sale> sales, int days)
    {
        ConsoleTable.Header("stars", "a day", "sold, %", "cheap, %", "middle, %", "dear, %");
        foreach (var similarSales in sales.GroupBy(RoundStarsOf).OrderBy(group => group.Key))
        {
            int stars = similarSales.Key;
            int offerCount = similarSales.Count();
            var prices = similarSales
                .Where(sale => sale.ToClubId != 0)
                .Select(sale => 100 * sale.Amount / sale.Worth)
                .Order()
                .ToList();
            if (prices.Count > 0)
                ConsoleTable.Row(
                    $"{stars}-{stars + StarsPerRow}",
                    $"{(float)offerCount / days:0.00}",
                    $"{100 * prices.Count / offerCount}",
                    $"{prices[prices.Count / 4]}",
                    $"{prices[prices.Count / 2]}",
                    $"{prices[prices.Count * 3 / 4]}"
                );
        }
    }

    /// <summary>The player's stars in his better discipline, rounded down to the first of a row.</summary>
    static int RoundStarsOf(Sale sale)
    {
        float batting = (sale.Levels[0] + sale.Levels[1]) / 2f;
        float bowling = .8f * sale.Levels[2] + .2f * sale.Levels[3];
        int stars = (int)Math.Max(batting, bowling);
        return stars / StarsPerRow * StarsPerRow;
    }

    /// <param name="UsefulPlayers">The number of players on sale who would get into a club's team, at a price that it
    /// can afford.</param>
    readonly record struct Choice(int Division, int UsefulPlayers);

    /// <summary>Returns the choice that each club has now.</summary>
    static List<Choice> GetChoices(World world)
    {
        var choices = new List<Choice>();
        foreach (var league in world.Leagues.Where(league => !league.IsOfNewcomers).ToList())
        foreach (var standing in league.Table)
        {
            var club = world.Clubs[standing.ClubId];
            int usefulPlayers = world.Auctions.Count(auction =>
                auction.SellerId != club.Id
                && auction.NextBid <= club.Money
                && world.Squads.WouldPlay(world.Cricketers[auction.PlayerId], club)
            );
            choices.Add(new(league.Division, usefulPlayers));
        }
        return choices;
    }

    static void PrintChoices(List<Choice> choices)
    {
        ConsoleTable.Header("division", "would play", "nobody, %");
        foreach (var division in choices.GroupBy(choice => choice.Division).OrderBy(group => group.Key))
            ConsoleTable.Row(
                $"{division.Key}",
                $"{division.Average(choice => choice.UsefulPlayers):0.0}",
                $"{100 * division.Count(choice => choice.UsefulPlayers == 0) / division.Count()}"
            );
    }
}
