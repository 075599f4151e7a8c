using Vantrel.Server;

namespace Vantrel.Bench;

/// <summary>
/// Simulates 25 seasons of three managers who play for twenty minutes every evening. Each evening, they play
/// five-over matches, and collect daily goals. One of them prepares for every league match, one for some of them, and one
/// for hardly any. Luck plays a large part, so each of them plays in eight worlds, and the medians are printed. Winning
/// should stay worth the effort for all three, and money should be tight enough to force choices. In the first division,
/// a diligent manager should win about one title in three seasons, both early and late in the career.
/// </summary>
static class CareerSeasons
{
    const int Seasons = 25;
    const int Careers = 8;

    static readonly TimeSpan step = TimeSpan.FromMinutes(1);
    const int StepsPerEvening = 20;

    /// <summary>The number of steps that a five-over match takes.</summary>
    const int StepsPerMatch = 4;
    const int MatchesPerEvening = 3;
    const int MatchesOnFirstEvening = 5;

    /// <summary>The number of seasons that are all printed. Later, only every fourth one is.</summary>
    const int SeasonsOfTheClimb = 16;
    const int PrintInterval = 4;

    /// <summary>The managers, and how often each of them prepares for a match, from 0 to 1.</summary>
    static readonly (string Name, float Care)[] managers = [("diligent", 1), ("average", .4f), ("lazy", .1f)];

    /// <summary>The sources of income, with the categories of their payments.</summary>
    static readonly (string Name, string[] Categories)[] incomeKinds =
    [
        ("tickets", [MoneyKind.Stadium]),
        ("league", [MoneyKind.League]),
        ("sales", [MoneyKind.Auction]),
        ("five overs", [MoneyKind.FiveOvers]),
        ("awards", [MoneyKind.Achievements]),
        ("alliance", [MoneyKind.Alliance]),
        ("cups", [MoneyKind.Cups, MoneyKind.Tournaments]),
        ("kits, gifts", [MoneyKind.Others]),
    ];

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
            PrintSeasons(name, careers);
            PrintMoney(name, careers);
            PrintClimbs(careers);
            PrintTitles(careers);
        }
    }

    static void PrintSeasons(string name, List<List<Season>> careers)
    {
        Console.WriteLine();
        ConsoleTable.Header(
            name,
            "division",
            "won",
            "decided",
            "place",
            "titles",
            "eleven",
            "mid rival",
            "best rival",
            "age",
            "fans",
            "level"
        );
        PrintEach(careers, seasons =>
            [
                $"{Median(seasons, season => season.Division)}",
                $"{100 * seasons.Average(season => season.WonShare):0} %",
                $"{100 * seasons.Average(season => season.DecidedShare):0} %",
                $"{Median(seasons, season => season.Place)}",
                $"{seasons.Count(season => season.IsChampion)}",
                $"{Median(seasons, season => season.TeamStrength):0}",
                $"{Median(seasons, season => season.MedianRivalStrength):0}",
                $"{Median(seasons, season => season.RivalStrength):0}",
                $"{Median(seasons, season => season.AverageAge):0.0}",
                $"{Median(seasons, season => season.Fans)}",
                $"{Median(seasons, season => season.Level)}",
            ]
        );
    }

    /// <summary>Prints where the money comes from, what it is spent on, and how much is left.</summary>
    static void PrintMoney(string name, List<List<Season>> careers)
    {
        Console.WriteLine();
        ConsoleTable.Header(
            $"{name}: money",
            [
                "unspent",
                "least",
                "most",
                "income",
                .. incomeKinds.Select(kind => kind.Name),
                "players",
                "salaries",
                "others",
            ]
        );
        PrintEach(careers, seasons =>
            [
                MedianMoney(seasons, season => season.Money),
                Format.Money(seasons.Min(season => season.Money)),
                Format.Money(seasons.Max(season => season.Money)),
                MedianMoney(seasons, season => season.Income.Values.Sum()),
                .. incomeKinds.Select(kind => AverageMoney(seasons, season => SumOf(season.Income, kind.Categories))),
                AverageMoney(seasons, season => season.Costs.GetValueOrDefault(MoneyKind.Auction)),
                AverageMoney(seasons, season => season.Costs.GetValueOrDefault(MoneyKind.Salaries)),
                AverageMoney(seasons, season => season.OtherCosts),
            ]
        );

        static long SumOf(Dictionary<string, long> payments, string[] categories) =>
            categories.Sum(category => payments.GetValueOrDefault(category));
    }

    /// <summary>Prints a row for each season of the climb, and then for every fourth one.</summary>
    static void PrintEach(List<List<Season>> careers, Func<List<Season>, string[]> describe)
    {
        for (int number = 1; number <= Seasons; number++)
            if (number <= SeasonsOfTheClimb || number % PrintInterval == 0)
                ConsoleTable.Row($"{number}", describe(careers.ConvertAll(career => career[number - 1])));
    }

    static T Median<T>(List<Season> seasons, Func<Season, T> figure) =>
        seasons.Select(figure).Order().ElementAt(seasons.Count / 2);

    static string MedianMoney(List<Season> seasons, Func<Season, long> figure) => Format.Money(Median(seasons, figure));

    static string AverageMoney(List<Season> seasons, Func<Season, long> figure) =>
        Format.Money((long)seasons.Average(figure));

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
                .TakeWhile(move => move.Division > 1)
                .Where(move => move.Division <= Pyramid.Divisions)
        );
        double shareWithoutPromotion = climbs.Average(move => move.NextDivision < move.Division ? 0 : 1);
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

    static List<Season> Play(float care, ulong seed)
    {
        // the world pauses between the evenings
        using var simulation = new SimulatedWorld(seed, idleTimeout: step);
        var career = new Career(simulation.World, care, new(seed));
        for (int evening = 1; career.Seasons.Count < Seasons; evening++)
        {
            career.Manager.LogIn();
            int matches = evening == 1 ? MatchesOnFirstEvening : MatchesPerEvening;
            for (int i = 0; i < StepsPerEvening; i++)
            {
                career.Manager.StayOnline();
                if (i % StepsPerMatch == 0 && i / StepsPerMatch < matches)
                    career.Manager.PlayFiveOverMatch();
                if (career.IsNewDay)
                    career.BeginDay();
                career.Manager.CollectGoals();
                simulation.World.Commit();
                if (career.IsSeasonEnding)
                    career.RecordSeason();
                simulation.Advance(step, isRequested: true);
            }
            simulation.Advance(TimeSpan.FromDays(1) - StepsPerEvening * step);
        }
        return career.Seasons;
    }

    /// <param name="care">How often the manager prepares for a match, from 0 to 1.</param>
    sealed class Career(World world, float care, Dice dice)
    {
        /// <summary>The chances of winning of the favourites in this season's matches, by the IDs of the matches.</summary>
        readonly Dictionary<int, double> favouriteChances = [];
        int lastDay = -1;

        public SimulatedManager Manager { get; } = new(world);

        public List<Season> Seasons { get; } = [];

        /// <summary>Whether a day of the world has begun since <see cref="BeginDay"/>.</summary>
        public bool IsNewDay => world.Calendar.Days != lastDay;

        /// <summary>Whether the season ends before the next step.</summary>
        public bool IsSeasonEnding => world.Clock.SecondsTo(world.Seasons.End) <= step.TotalSeconds;

        public void RecordSeason()
        {
            Seasons.Add(Season.Of(Manager, world, favouriteChances.Values));
            favouriteChances.Clear();
        }

        /// <summary>Lets the manager prepare for the next league match, if they care to.</summary>
        public void BeginDay()
        {
            lastDay = world.Calendar.Days;
            if (dice.Chance(care))
            {
                Manager.Prepare();
                Manager.JoinCompetitions();
            }
            if (world.Preparations.NextMatchOf(Manager.Manager) is { } match)
                favouriteChances[match.Id] = GetFavouriteChance(match, world);
        }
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
    /// <param name="Income">What the club has received in the season, by <see cref="MoneyKind"/>.</param>
    /// <param name="Costs">What the club has paid in the season, by <see cref="MoneyKind"/>.</param>
    sealed record Season(
        int Division,
        float WonShare,
        double DecidedShare,
        int Place,
        bool IsChampion,
        int YouthCups,
        float TeamStrength,
        float MedianRivalStrength,
        float RivalStrength,
        float AverageAge,
        int Fans,
        int Level,
        long Money,
        Dictionary<string, long> Income,
        Dictionary<string, long> Costs
    )
    {
        public long OtherCosts =>
            Costs.Where(cost => cost.Key is not (MoneyKind.Auction or MoneyKind.Salaries)).Sum(cost => cost.Value);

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
                Place: league == null ? 0 : 1 + league.Table.FindIndex(standing => standing.ClubId == club.Id),
                IsChampion: league is { IsOfNewcomers: false } && world.Playoffs.RankClubs(league).First() == club.Id,
                YouthCups: world.ClubRecords.GetOrCreateBook(club).Trophies.Count("u20".Equals),
                TeamStrength: Strength.Of(club, world).Total,
                MedianRivalStrength: rivalStrengths?[rivalStrengths.Count / 2] ?? 0,
                RivalStrength: rivalStrengths?[^1] ?? 0,
                AverageAge: team.Average(place => PlayerCards.AgeInYears(world.Cricketers[place.PlayerId], world.Now)),
                Fans: club.Fans,
                Level: manager.Level,
                Money: club.Money,
                Income: SumByCategory(payments.Where(payment => payment.Amount > 0)),
                Costs: SumByCategory(payments.Where(payment => payment.Amount < 0))
            );
        }

        static Dictionary<string, long> SumByCategory(IEnumerable<Payment> payments) =>
            payments
                .GroupBy(payment => payment.Category)
                .ToDictionary(group => group.Key, group => Math.Abs(group.Sum(payment => payment.Amount)));
    }
}
