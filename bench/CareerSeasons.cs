using Vantrel.Server;

namespace Vantrel.Bench;

/// <summary>
/// Simulates forty seasons of three managers: one prepares for every match, one for some of them, and one for hardly
/// any. Luck plays a large part, so each of them plays in a dozen worlds, and the medians are printed. Winning should
/// stay worth the effort for all three, and money should be tight enough to force choices. In the first division, a
/// diligent manager should win about one title in three seasons, both early and late in the career.
/// </summary>
static class CareerSeasons
{
    const int Seasons = 40;
    const int Careers = 12;
    const int Parallelism = 3;
    const int PrintInterval = 4;

    /// <summary>The managers, and how often each of them prepares for a match, from 0 to 1.</summary>
    static readonly (string Name, float Care)[] managers = [("diligent", 1), ("average", .4f), ("lazy", .05f)];

    /// <param name="choice">The names of the managers to simulate, or none to simulate them all. Can also contain a
    /// number: the seed of the first world, which is 1 by default.</param>
    public static void Run(string[] choice)
    {
        bool isChoice = managers.Any(manager => choice.Contains(manager.Name));
        int first = choice.Select(word => int.TryParse(word, out int number) ? number : 1).DefaultIfEmpty(1).Max();
        foreach (var (name, care) in managers.Where(manager => !isChoice || choice.Contains(manager.Name)))
            Print(
                name,
                [
                    .. Enumerable
                        .Range(first, Careers)
                        .AsParallel()
                        .WithDegreeOfParallelism(Parallelism)
                        .Select(seed => Play(care, (ulong)seed)),
                ]
            );
    }

    static void Print(string name, List<List<Season>> careers)
    {
        Console.WriteLine();
        ConsoleTable.Header(
            name,
            "division",
            "place",
            "titles",
            "money",
            "least",
            "most",
            "income",
            "tickets",
            "costs",
            "salaries",
            "for players",
            "fans",
            "eleven",
            "best rival",
            "age",
            "level"
        );
        for (int number = 0; number < Seasons; number += number == 0 ? PrintInterval - 1 : PrintInterval)
            Print(number + 1, careers.ConvertAll(career => career[number]));

        var tops = careers.ConvertAll(seasons => seasons.FindAll(season => season.Division == 1));
        int all = tops.Sum(top => top.Count);
        int titles = tops.Sum(Titles);
        double part = titles / Math.Max(1d, all);
        // the standard error of the titles per season, with each career as one sample
        double luck = Math.Sqrt(tops.Sum(top => Math.Pow(Titles(top) - part * top.Count, 2))) / Math.Max(1, all);
        ConsoleTable.Row(
            "in the top division",
            $"{all}",
            "titles",
            $"{titles}",
            "in 100",
            $"{100 * part:0} ± {100 * luck:0}",
            "youth cups",
            $"{careers.Sum(seasons => seasons[^1].YouthCups)}"
        );

        static int Titles(List<Season> top) => top.Count(season => season.HasCup);
    }

    /// <summary>Prints one season: the medians of all careers.</summary>
    static void Print(int number, List<Season> seasons)
    {
        ConsoleTable.Row(
            $"{number}",
            $"{Middle(season => season.Division)}",
            $"{Middle(season => season.Place)}",
            $"{seasons.Count(season => season.HasCup)}",
            Money(season => season.Money),
            Format.Money(seasons.Min(season => season.Money)),
            Format.Money(seasons.Max(season => season.Money)),
            Money(season => season.Income),
            Money(season => season.Tickets),
            Money(season => season.Costs),
            Money(season => season.Salaries),
            Money(season => season.Bought),
            $"{Middle(season => season.Fans)}",
            $"{Middle(season => season.Eleven):0}",
            $"{Middle(season => season.Best):0}",
            $"{Middle(season => season.Age):0.0}",
            $"{Middle(season => season.Level)}"
        );

        T Middle<T>(Func<Season, T> figure) => seasons.Select(figure).Order().ElementAt(seasons.Count / 2);
        string Money(Func<Season, long> figure) => Format.Money(Middle(figure));
    }

    static List<Season> Play(float care, ulong seed)
    {
        using var simulation = new SimulatedWorld(seed);
        var world = simulation.World;
        var manager = new SimulatedManager(world);
        var seasons = new List<Season>();
        while (world.Calendar.Season <= Seasons)
        {
            int day = world.Calendar.Days;
            while (world.Calendar.Days == day)
                simulation.Advance();
            manager.LogIn();
            if (world.Dice.Chance(care))
                manager.Prepare();
            world.Commit();
            if (world.Seasons.End - world.Now > WorldClock.Day)
                continue;
            // on the last day, record the season, then play on until the next one begins
            seasons.Add(Season.Of(manager, world));
            for (int season = world.Calendar.Season; world.Calendar.Season == season; )
                simulation.Advance();
        }
        return seasons;
    }

    /// <summary>The state of a club at the end of a season.</summary>
    /// <param name="Eleven">The strength of the club's team.</param>
    /// <param name="Best">The strength of the club's strongest rival in the league.</param>
    sealed record Season(
        int Division,
        int Place,
        bool HasCup,
        int YouthCups,
        long Money,
        long Income,
        long Tickets,
        long Costs,
        long Salaries,
        long Bought,
        int Fans,
        float Eleven,
        float Best,
        float Age,
        int Level
    )
    {
        public static Season Of(SimulatedManager manager, World world)
        {
            var club = manager.Club;
            var league = world.Leagues.Find(club.LeagueId);
            var payments = world
                .Bank.PaymentsOf(club, PaymentCurrency.Money)
                .Where(payment => payment.At >= world.Calendar.SeasonStart)
                .ToList();
            return new(
                league?.Division ?? 0,
                league == null ? 0 : 1 + league.Table.FindIndex(standing => standing.ClubId == club.Id),
                league is { IsOfNewcomers: false } && world.Playoffs.Ranking(league).First() == club.Id,
                world.ClubRecords.Of(club).Trophies.Count("u20".Equals),
                club.Money,
                Sum(payment => payment.Amount > 0),
                Sum(payment => payment.Amount > 0 && payment.Category == MoneyKind.Stadium),
                Sum(payment => payment.Amount < 0),
                Sum(payment => payment.Category == MoneyKind.Salaries),
                Sum(payment => payment.Amount < 0 && payment.Category == MoneyKind.Auction),
                club.Fans,
                Strength.Of(club, world).Total,
                league
                    ?.Table.Where(standing => standing.ClubId != club.Id)
                    .Max(standing => Strength.Of(world.Clubs[standing.ClubId], world).Total)
                    ?? 0,
                AgeOfEleven(),
                manager.Level
            );

            float AgeOfEleven() =>
                AutoLineup
                    .Choose(world.AvailableOf(club))
                    .BattingPositions.Average(place =>
                        PlayerCards.AgeInYears(world.Cricketers[place.PlayerId], world.Now)
                    );

            long Sum(Func<Payment, bool> counts) => Math.Abs(payments.Where(counts).Sum(payment => payment.Amount));
        }
    }
}
