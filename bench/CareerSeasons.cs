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

    /// <summary>The number of seasons that are all printed. Later, only every fourth one is.</summary>
    const int SeasonsOfTheClimb = 16;
    const int PrintInterval = 4;

    /// <summary>The managers, and how often each of them prepares for a match, from 0 to 1.</summary>
    static readonly (string Name, float Care)[] managers = [("diligent", 1), ("average", .4f), ("lazy", .05f)];

    /// <param name="choice">The names of the managers to simulate, or none to simulate them all. Can also contain a
    /// number: the seed of the first world, which is 1 by default.</param>
    public static void Run(string[] choice)
    {
        var chosenManagers = Array.FindAll(managers, manager => choice.Contains(manager.Name));
        if (chosenManagers.Length == 0)
            chosenManagers = managers;
        int firstSeed = 1;
        foreach (string word in choice)
            if (int.TryParse(word, out int number))
                firstSeed = Math.Max(firstSeed, number);
        foreach (var (name, care) in chosenManagers)
        {
            var careers = Enumerable
                .Range(firstSeed, Careers)
                .AsParallel()
                .AsOrdered()
                .Select(seed => Play(care, (ulong)seed))
                .ToList();
            PrintCareers(name, careers);
            PrintClimbs(careers);
            PrintTitles(careers);
        }
    }

    static void PrintCareers(string name, List<List<Season>> careers)
    {
        Console.WriteLine();
        ConsoleTable.Header(
            name,
            "division",
            "won",
            "decided",
            "mid rival",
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
        for (int number = 1; number <= Seasons; number++)
            if (number <= SeasonsOfTheClimb || number % PrintInterval == 0)
                PrintSeason(number, careers.ConvertAll(career => career[number - 1]));
    }

    /// <summary>
    /// Prints in which seasons the managers have reached the first division, and how many of their earlier seasons in
    /// the pyramid ended without promotion.
    /// </summary>
    static void PrintClimbs(List<List<Season>> careers)
    {
        var arrivals = careers
            .ConvertAll(seasons => seasons.FindIndex(season => season.Division == 1))
            .OrderBy(index => index < 0 ? int.MaxValue : index);
        var climbs = careers.SelectMany(seasons =>
            seasons
                .Zip(seasons.Skip(1), (season, next) => (season.Division, NextDivision: next.Division))
                .TakeWhile(step => step.Division > 1)
                .Where(step => step.Division <= Pyramid.Divisions)
        );
        double shareWithoutPromotion = climbs.Average(step => step.NextDivision < step.Division ? 0 : 1);
        ConsoleTable.Row("seasons without promotion", $"{100 * shareWithoutPromotion:0} %");
        ConsoleTable.Row(
            "first division reached in season",
            [.. arrivals.Select(index => index < 0 ? "never" : $"{index + 1}")]
        );
    }

    /// <summary>Prints how many titles the managers have won in the first division.</summary>
    static void PrintTitles(List<List<Season>> careers)
    {
        var topSeasonsByCareer = careers.ConvertAll(seasons => seasons.FindAll(season => season.Division == 1));
        int topSeasonCount = topSeasonsByCareer.Sum(seasons => seasons.Count);
        int titleCount = topSeasonsByCareer.Sum(CountTitles);
        double titlesPerSeason = titleCount / Math.Max(1d, topSeasonCount);
        // the standard error of the titles per season, with each career as one sample
        double squaredErrors = topSeasonsByCareer.Sum(seasons =>
            Math.Pow(CountTitles(seasons) - titlesPerSeason * seasons.Count, 2)
        );
        double standardError = Math.Sqrt(squaredErrors) / Math.Max(1, topSeasonCount);
        ConsoleTable.Row(
            "in the top division",
            $"{topSeasonCount}",
            "titles",
            $"{titleCount}",
            "in 100",
            $"{100 * titlesPerSeason:0} ± {100 * standardError:0}",
            "youth cups",
            $"{careers.Sum(seasons => seasons[^1].YouthCups)}"
        );

        static int CountTitles(List<Season> seasons) => seasons.Count(season => season.IsChampion);
    }

    /// <summary>Prints one season: the medians of all careers.</summary>
    static void PrintSeason(int number, List<Season> seasons)
    {
        ConsoleTable.Row(
            $"{number}",
            $"{Median(season => season.Division)}",
            $"{100 * seasons.Average(season => season.WonShare):0} %",
            $"{100 * seasons.Average(season => season.DecidedShare):0} %",
            $"{Median(season => season.MedianRivalStrength):0}",
            $"{Median(season => season.Place)}",
            $"{seasons.Count(season => season.IsChampion)}",
            MedianMoney(season => season.Money),
            Format.Money(seasons.Min(season => season.Money)),
            Format.Money(seasons.Max(season => season.Money)),
            MedianMoney(season => season.Income),
            MedianMoney(season => season.Tickets),
            MedianMoney(season => season.Costs),
            MedianMoney(season => season.Salaries),
            MedianMoney(season => season.PlayerPurchases),
            $"{Median(season => season.Fans)}",
            $"{Median(season => season.TeamStrength):0}",
            $"{Median(season => season.RivalStrength):0}",
            $"{Median(season => season.AverageAge):0.0}",
            $"{Median(season => season.Level)}"
        );

        T Median<T>(Func<Season, T> figure) => seasons.Select(figure).Order().ElementAt(seasons.Count / 2);
        string MedianMoney(Func<Season, long> figure) => Format.Money(Median(figure));
    }

    static List<Season> Play(float care, ulong seed)
    {
        using var simulation = new SimulatedWorld(seed);
        var world = simulation.World;
        var manager = new SimulatedManager(world);
        var seasons = new List<Season>();
        // by the IDs of the manager's league matches in the present season
        var favouriteChances = new Dictionary<int, double>();
        while (world.Calendar.Season <= Seasons)
        {
            int day = world.Calendar.Days;
            while (world.Calendar.Days == day)
                simulation.Advance();
            manager.LogIn();
            if (world.Dice.Chance(care))
                manager.Prepare();
            world.Commit();
            if (world.Preparations.NextMatchOf(manager.Manager) is { } match)
                favouriteChances[match.Id] = GetFavouriteChance(match, world);
            if (world.Seasons.End - world.Now > WorldClock.Day)
                continue;
            // on the last day, record the season, then play on until the next one begins
            seasons.Add(Season.Of(manager, world, favouriteChances.Values));
            favouriteChances.Clear();
            int endingSeason = world.Calendar.Season;
            while (world.Calendar.Season == endingSeason)
                simulation.Advance();
        }
        return seasons;
    }

    /// <summary>The chance of winning of the stronger side in a match, from .5 to 1.</summary>
    static double GetFavouriteChance(ClubMatch match, World world)
    {
        var home = Strength.Of(world.Clubs[match.HomeId], world, match, inMatch: true);
        var away = Strength.Of(world.Clubs[match.AwayId], world, match, inMatch: true);
        double homeChance = WinChance.Of((home.Batting, home.Bowling), (away.Batting, away.Bowling));
        return Math.Max(homeChance, 1 - homeChance);
    }

    /// <summary>The state of a club at the end of a season.</summary>
    /// <param name="WonShare">The share of its league matches that the club has won, from 0 to 1.</param>
    /// <param name="DecidedShare">The share of its league matches that were decided before they began.</param>
    /// <param name="MedianRivalStrength">The strength of the rival in the middle of the league.</param>
    /// <param name="RivalStrength">The strength of the club's strongest rival in the league.</param>
    sealed record Season(
        int Division,
        float WonShare,
        double DecidedShare,
        float MedianRivalStrength,
        int Place,
        bool IsChampion,
        int YouthCups,
        long Money,
        long Income,
        long Tickets,
        long Costs,
        long Salaries,
        long PlayerPurchases,
        int Fans,
        float TeamStrength,
        float RivalStrength,
        float AverageAge,
        int Level
    )
    {
        public static Season Of(SimulatedManager manager, World world, ICollection<double> favouriteChances)
        {
            var club = manager.Club;
            var league = world.Leagues.Find(club.LeagueId);
            var payments = world
                .Bank.PaymentsOf(club, PaymentCurrency.Money)
                .Where(payment => payment.At >= world.Calendar.SeasonStart)
                .ToList();
            var ownStanding = league?.Table.Find(standing => standing.ClubId == club.Id);
            var rivalStrengths = league
                ?.Table.Where(standing => standing.ClubId != club.Id)
                .Select(rival => Strength.Of(world.Clubs[rival.ClubId], world).Total)
                .Order()
                .ToList();
            var team = AutoLineup.Choose(world.AvailableOf(club)).BattingPositions;
            return new(
                Division: league?.Division ?? 0,
                WonShare: ownStanding is { Played: > 0 } ? ownStanding.Won / (float)ownStanding.Played : 0,
                DecidedShare: favouriteChances.Count(chance => chance > LeagueBalance.DecidedChance)
                    / Math.Max(1d, favouriteChances.Count),
                MedianRivalStrength: rivalStrengths?[rivalStrengths.Count / 2] ?? 0,
                Place: league == null ? 0 : 1 + league.Table.FindIndex(standing => standing.ClubId == club.Id),
                IsChampion: league is { IsOfNewcomers: false } && world.Playoffs.RankClubs(league).First() == club.Id,
                YouthCups: world.ClubRecords.GetOrCreateBook(club).Trophies.Count("u20".Equals),
                Money: club.Money,
                Income: Sum(payment => payment.Amount > 0),
                Tickets: Sum(payment => payment.Amount > 0 && payment.Category == MoneyKind.Stadium),
                Costs: Sum(payment => payment.Amount < 0),
                Salaries: Sum(payment => payment.Category == MoneyKind.Salaries),
                PlayerPurchases: Sum(payment => payment.Amount < 0 && payment.Category == MoneyKind.Auction),
                Fans: club.Fans,
                TeamStrength: Strength.Of(club, world).Total,
                RivalStrength: rivalStrengths?[^1] ?? 0,
                AverageAge: team.Average(place => PlayerCards.AgeInYears(world.Cricketers[place.PlayerId], world.Now)),
                Level: manager.Level
            );

            long Sum(Func<Payment, bool> counts) => Math.Abs(payments.Where(counts).Sum(payment => payment.Amount));
        }
    }
}
