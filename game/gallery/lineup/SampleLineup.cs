/*
 * Supplies two squads, their bowling plans and complete line-up pages in several states. Make
 * derives a player's many figures from an ID and three star ratings, and CreateOrder turns
 * aggression, powerplay and bowlers into a match order. DefaultLineup assembles a page from Hawks
 * and SavedLineups, CreatePage adds the opponent, and WithIdleBowler and NewcomerPage alter what
 * CreatePage returns. Static fields are initialized from top to bottom, so the traits must stay
 * above the squads, BowlerIds and Aggression above SavedLineups, and SavedLineups above kinds.
 */
namespace Vantrel.Game;

/// <summary>Sample data for the line-up pages: two squads and their line-ups.</summary>
static class SampleLineup
{
    const string Batsman = "1";
    const string Bowler = "2";
    const string AllRounder = "3";
    const string Keeper = "4";

    /// <summary>
    /// Players with this ID or a higher one belong to the opponent, so the manager can't send them to the academy.
    /// </summary>
    const int FirstOpponentId = 31;

    /// <summary>
    /// The traits are shared objects: one instance goes to players of both squads, so a change to
    /// it would show on each player who has it.
    /// </summary>
    static readonly PlayerTrait opener = CreateTrait(
        "Opener",
        "batting",
        "top_order",
        "More runs from the top three",
        6
    );
    static readonly PlayerTrait finisher = CreateTrait(
        "Finisher",
        "batting",
        "lower_order",
        "More runs from number seven down",
        8
    );
    static readonly PlayerTrait newBall = CreateTrait(
        "New ball",
        "bowling",
        "opening_overs",
        "More wickets in the first overs",
        5
    );
    static readonly PlayerTrait deathOvers = CreateTrait(
        "Last overs",
        "bowling",
        "death_overs",
        "Fewer runs from the sixteenth over",
        7
    );

    /// <summary>
    /// The first eleven rows are the team, with IDs 1 to 11: CreateOrder lists the same IDs, and
    /// WithIdleBowler takes the first eleven entries. The rows after them are reserves. ID 5 must
    /// remain the keeper, because CreateOrder names him as such, and Dilan Wickrama must stay in
    /// the list, because CreatePage looks him up by name.
    /// </summary>
    public static readonly Player[] Hawks =
    [
        Make(1, "Arjun Mehra", "India", Batsman, 23.5f, 6, 3, "Left-hand", "Off break", opener),
        Make(2, "Kiran Sen", "India", Batsman, 21, 4.5f, 2, "Right-hand", "Leg break"),
        Make(
            3,
            "Sanjeewa Kumarasinghe-Wickramanayake",
            "Sri Lanka",
            AllRounder,
            22,
            19.5f,
            2,
            "Right-hand",
            "Leg break googly"
        ),
        Make(4, "Callum Reeve", "Australia", Batsman, 19.5f, 3, 2, "Right-hand", "Right-arm medium"),
        Make(5, "Felix Okoro", "West Indies", Keeper, 17.5f, 1, 18, "Right-hand", ""),
        Make(6, "Noor Wardak", "Afghanistan", AllRounder, 16, 17, 1, "Left-hand", "Slow left-arm orthodox", finisher),
        Make(7, "Júlio Sant’Anna", "West Indies", AllRounder, 14.5f, 15.5f, 4, "Left-hand", "Right-arm fast medium"),
        Make(8, "রাফি হাসান", "Bangladesh", Bowler, 9, 18, 1, "Right-hand", "Off break"),
        Make(
            9,
            "Owen Pritchard",
            "England",
            Bowler,
            4.5f,
            22.5f,
            1,
            "Right-hand",
            "Left-arm fast",
            newBall,
            deathOvers
        ),
        Make(10, "Pieter Swanepoel", "South Africa", Bowler, 3, 20, 1, "Right-hand", "Right-arm fast", deathOvers),
        Make(11, "Tobias Quill", "New Zealand", Bowler, 2, 19, 1, "Left-hand", "Right-arm fast medium"),
        Make(12, "Dilan Wickrama", "Sri Lanka", Batsman, 18, 2, 2, "Left-hand", "Off break"),
        Make(13, "Theo Marchetti", "England", Keeper, 13, 1, 15.5f, "Right-hand", ""),
        Make(14, "Bram van Leeuwen", "Netherlands", Bowler, 3.5f, 16.5f, 1, "Right-hand", "Right-arm medium"),
        Make(15, "Rangi Tamati", "New Zealand", AllRounder, 13.5f, 14, 2, "Right-hand", "Right-arm fast"),
        Make(16, "Wiremu Hohepa", "New Zealand", Batsman, 15.5f, 1.5f, 1, "Left-hand", ""),
        Make(17, "Anders Lindqvist", "Scotland", Bowler, 2.5f, 15, 1, "Left-hand", "Slow left-arm chinaman"),
        Make(19, "عمر فاروق", "Pakistan", Bowler, 1.5f, 14, 1, "Right-hand", "Left-arm fast medium"),
        Make(18, "Zubin", "India", Batsman, 12, 2.5f, 1, "Right-hand", "Off break"),
    ];

    /// <summary>The IDs of the bowlers, one for each over.</summary>
    public static readonly int[] BowlerIds = [9, 10, 9, 10, 11, 7, 11, 8, 6, 8, 6, 8, 3, 8, 3, 6, 10, 9, 10, 9];

    /// <summary>The batting aggression in each phase of the innings.</summary>
    public static readonly int[] Aggression = [2, 1, 2, 3, 4];

    /// <summary>The opponent's eleven, in batting order.</summary>
    public static readonly Player[] Flames =
    [
        Make(31, "Ravi Chandrasekharan", "India", Batsman, 22, 3, 2, "Right-hand", "Off break"),
        Make(32, "Liam Ashworth", "England", Batsman, 24.5f, 1, 1, "Left-hand", "", opener, finisher),
        Make(33, "Tomasz Wiśniewski", "Scotland", AllRounder, 18, 17.5f, 1, "Right-hand", "Leg break"),
        Make(34, "Desmond Achterberg", "Netherlands", Keeper, 19, 1, 20, "Right-hand", ""),
        Make(35, "Hamish Orr", "Scotland", Batsman, 17, 4, 1, "Right-hand", "Right-arm medium"),
        Make(36, "Imran Qureshi", "Pakistan", AllRounder, 15, 18.5f, 1, "Left-hand", "Slow left-arm orthodox"),
        Make(37, "Joel Baptiste", "West Indies", AllRounder, 14, 16, 1, "Right-hand", "Right-arm fast medium"),
        Make(38, "Kit Fenwick", "England", Bowler, 8, 19, 1, "Right-hand", "Right-arm fast"),
        Make(39, "Mitchell Doyle", "Australia", Bowler, 6, 23, 1, "Left-hand", "Left-arm fast", newBall, deathOvers),
        Make(40, "Sunil Perera", "Sri Lanka", Bowler, 4, 20.5f, 1, "Right-hand", "Off break"),
        Make(41, "Brett Holloway", "New Zealand", Bowler, 2, 18, 1, "Right-hand", "Right-arm fast medium"),
    ];

    /// <summary>
    /// One bowler ID for each of the twenty overs, all from Flames. No bowler has two overs in a
    /// row or more than four in total, as twenty-over cricket demands; the plans for Hawks keep to
    /// this as well.
    /// </summary>
    static readonly int[] flamesBowlerIds =
    [
        39,
        38,
        39,
        38,
        41,
        37,
        41,
        40,
        36,
        40,
        36,
        40,
        36,
        40,
        33,
        37,
        39,
        38,
        39,
        38,
    ];

    /// <summary>
    /// Lists each bowler once, in the order of their first overs: 39, 38, 41, 37, 40, 36, 33. The
    /// query runs on each enumeration and writes Overs into the shared Flames players, so the
    /// opponent's batting order holds the same changed objects. Running it again sets the same
    /// values.
    /// </summary>
    public static IEnumerable<Player> FlamesBowlers =>
        flamesBowlerIds
            .Distinct()
            .Select(id =>
            {
                var player = Flames.First(player => player.Id == id);
                // Index counts from 0 and overs from 1, hence the + 1: bowler 36 gets overs 9, 11
                // and 13.
                player.Overs =
                [
                    .. flamesBowlerIds.Index().Where(over => over.Item == id).Select(over => over.Index + 1),
                ];
                return player;
            });

    /// <summary>The squad's batting statistics for this season.</summary>
    static IEnumerable<PlayerFiguresRow> BattingFigures =>
        Hawks.Select(player => new PlayerFiguresRow
        {
            PlayerId = player.Id,
            Name = player.Name,
            Matches = 14,
            Innings = 6 + player.Id % 8,
            NotOuts = player.Id % 4,
            Runs = player.SeasonRuns,
            Average = $"{player.SeasonAverage:0.0}",
            StrikeRate = $"{96 + player.BattingStars * 2.2f:0.0}",
            BallsFaced = (int)(player.SeasonRuns * .74f),
            HighestScore = $"{20 + (int)(player.BattingStars * 3.4f)}{(player.Id % 3 == 0 ? "*" : "")}",
            Hundreds = player.BattingStars > 23 ? 1 : 0,
            Fifties = (int)(player.BattingStars / 4),
            Fours = player.SeasonRuns / 11,
            Sixes = player.SeasonRuns / 31,
        });

    /// <summary>The bowling statistics of the squad's bowlers.</summary>
    static IEnumerable<PlayerFiguresRow> BowlingFigures =>
        Hawks
            .Where(player => player.BowlingStars > 5)
            .Select(player =>
            {
                // Pieter Swanepoel's 20 stars give 50 overs, 22 wickets and, at an economy of 7.4,
                // 370 runs, so an average of 16.8 and a strike rate of 13.6. Only players with
                // more than 5 stars get here, so there are at least 5 wickets and the divisions
                // below never meet a zero.
                int overs = 30 + (int)player.BowlingStars;
                int wickets = player.SeasonWickets;
                int runs = (int)(overs * float.Parse(player.SeasonEconomy));
                // In Overs, the remainder by 6 keeps the balls after the point between 0 and 5,
                // since a sixth ball would complete the over.
                return new PlayerFiguresRow
                {
                    PlayerId = player.Id,
                    Name = player.Name,
                    Matches = 14,
                    Innings = 9 + player.Id % 6,
                    Overs = $"{overs}.{player.Id % 6}",
                    Maidens = player.Id % 3,
                    Runs = runs,
                    Wickets = wickets,
                    Average = $"{(float)runs / wickets:0.0}",
                    Economy = player.SeasonEconomy,
                    StrikeRate = $"{overs * 6f / wickets:0.0}",
                    BestBowlingWickets = $"{1 + (int)(player.BowlingStars / 6)}",
                    BestBowlingRuns = $"{9 + player.Id}",
                };
            });

    /// <summary>
    /// Each label doubles as a key: in capitals it is the Type in kinds and the value that
    /// CreateSavedLineups looks for. Positions matter as well, as DefaultLineup takes entry 0 for
    /// batting first and entry 3 for bowling first.
    /// </summary>
    public static readonly (string Label, MatchOrder Order)[] SavedLineups =
    [
        ("Usual side", CreateOrder(Aggression, 1, BowlerIds)),
        (
            "For crumbling pitches",
            CreateOrder([1, 1, 2, 2, 3], 6, [9, 8, 9, 8, 6, 3, 6, 3, 8, 6, 8, 3, 6, 3, 10, 11, 10, 9, 10, 9])
        ),
        (
            "For green pitches",
            CreateOrder([0, 1, 1, 3, 4], 16, [9, 10, 9, 10, 11, 7, 11, 7, 11, 7, 11, 7, 8, 6, 8, 10, 9, 10, 9, 8])
        ),
        (
            "Chasing",
            CreateOrder([3, 2, 5, 5, 5], 3, [10, 9, 10, 9, 8, 6, 8, 6, 8, 6, 8, 3, 11, 3, 11, 3, 9, 10, 9, 10])
        ),
    ];

    /// <summary>
    /// The cup side has no order in SavedLineups, so it has to stay last: DefaultLineup leaves the
    /// last kind out of the loadable ones, and CreateSavedLineups would throw if asked for CUP.
    /// </summary>
    static readonly DefaultLineupType[] kinds =
    [
        .. SavedLineups.Select(saved => new DefaultLineupType
        {
            Type = saved.Label.ToUpperInvariant(),
            Label = saved.Label,
        }),
        new() { Type = "CUP", Label = "Cup side" },
    ];

    /// <summary>Returns the saved line-up that the request asks for.</summary>
    public static DefaultLineupData CreateSavedLineups(ApiRequest request)
    {
        string type = request.GetParameter("default_order_type");
        // Compares labels in capitals, so USUAL SIDE finds the first entry, and an unknown type
        // throws. The same order serves both innings, the second time as a copy, so that the two
        // plans are separate objects.
        var order = SavedLineups.First(saved => saved.Label.ToUpperInvariant() == type).Order;
        return new()
        {
            BatFirstOrder = order,
            BowlFirstOrder = order.Copy(),
            LineupType = type,
        };
    }

    /// <summary>The default line-up, which is used for every match that has no line-up of its own.</summary>
    public static LineupPage DefaultLineup =>
        new()
        {
            Players = [.. Hawks],
            StudentName = "Ewan Sinclair",
            BatFirstOrder = SavedLineups[0].Order.Copy(),
            BowlFirstOrder = SavedLineups[3].Order.Copy(),
            LineupType = kinds[0].Type,
            PitchType = "Crumbling pitch",
            BattingBoostPercentage = 4,
            SeamBoostPercentage = -6,
            SpinBoostPercentage = 12,
            DefaultLineupTypes = [.. kinds],
            LoadableLineupTypes = [.. kinds[..^1]],
            CanLoadDefaultLineups = true,
            CanSetBowlFirstLineup = true,
            CanSetAggressionOrder = true,
            CanSetBowlFirstAggression = true,
            CanChooseExtremeAggression = true,
        };

    /// <summary>The line-up for a match.</summary>
    /// <param name="free">The overs that have no bowler yet, both in the plan for batting first and in the one for
    /// bowling first.</param>
    public static LineupPage CreatePage(params int[] free)
    {
        // Each read of DefaultLineup builds a new page with copied orders, so the changes here and
        // in the callers are made to copies, not to the orders in SavedLineups.
        var page = DefaultLineup;
        page.OpponentTeamName = Sample.Flames.Name;
        page.OpponentLogoUrl = $"logo_{Sample.Flames.Crest}";
        page.OpponentShirtType = "11";
        page.OpponentBattingOrder = [.. Flames];
        page.OpponentBowlingOrder = [.. FlamesBowlers];
        page.MatchType = "League match";
        page.StadiumName = "Lightning Bolts Cricket Ground";
        page.Advice = "Dilan Wickrama could replace Noor Wardak";
        // This is the player whom the advice above brings in. Without him in Hawks, Find returns
        // null and the line throws.
        page.MissingPlayerIds = [page.Players.Find(player => player.Name == "Dilan Wickrama")!.Id];
        page.OpponentPowerplayText = "Expected line-up · powerplay in overs 1 to 5";
        page.TimeLeftToSetLineup = 6127;
        // Overs are numbered from 1: with 5 and 6 as arguments, each plan keeps 18 of its 20
        // overs. Without arguments, nothing is removed.
        foreach (var order in new[] { page.BatFirstOrder, page.BowlFirstOrder })
            order.PlannedOvers.RemoveAll(over => free.Contains(over.OverNumber));
        return page;
    }

    /// <summary>A line-up in which the best bowler has no overs, because a batsman bowls instead.</summary>
    public static LineupPage WithIdleBowler
    {
        get
        {
            var page = CreatePage();
            // Sorts the team from the weakest bowler to the strongest, so the last is Owen
            // Pritchard with 22.5 stars. The result is a new list, which leaves the page's own
            // order alone.
            var eleven = page.Players.Take(LineupRules.Eleven).OrderBy(player => player.BowlingStars).ToList();
            // The weakest bowler, Felix Okoro, keeps wicket and can't bowl as well, so the search
            // moves on to Callum Reeve. He takes over Pritchard's four overs in each plan.
            var batsman = eleven.Find(player => player.Id != page.BatFirstOrder.WicketKeeperId)!;
            foreach (var over in page.BatFirstOrder.PlannedOvers.Concat(page.BowlFirstOrder.PlannedOvers))
                if (over.PlayerId == eleven[^1].Id)
                    over.PlayerId = batsman.Id;
            return page;
        }
    }

    /// <summary>The first line-up of a new manager, with one place free in the batting order.</summary>
    public static LineupPage NewcomerPage
    {
        get
        {
            var page = CreatePage();
            page.StudentName = "";
            page.Advice = "";
            page.OpponentTeamName = "Saint Bartholomew & Saint Christopher Wanderers";
            page.PitchType = "Normal";
            page.BattingBoostPercentage = 0;
            page.SeamBoostPercentage = 0;
            page.SpinBoostPercentage = 0;
            page.CanChooseExtremeAggression = false;
            page.CanLoadDefaultLineups = false;
            // Player 4 leaves the batting order of both plans but stays in the squad, so ten of
            // the eleven places are taken. He bowls in neither plan, so the planned overs remain
            // complete.
            foreach (var order in new[] { page.BatFirstOrder, page.BowlFirstOrder })
                order.BattingPositions.RemoveAll(place => place.PlayerId == 4);
            return page;
        }
    }

    /// <summary>Returns the batting or the bowling statistics, whichever the request asks for.</summary>
    public static SquadFiguresData CreateStatistics(ApiRequest request) =>
        new()
        {
            Seasons = [.. new[] { 12, 11, 10 }.Select(id => new Season { Id = id, Name = $"Season {id}" })],
            SeasonId = 12,
            Players = request.Parameters.Any(parameter => parameter.Value == "batting")
                ? [.. BattingFigures.OrderByDescending(stats => stats.Runs)]
                : [.. BowlingFigures.OrderByDescending(stats => stats.Wickets)],
        };

    /// <summary>
    /// The levels hold one aggression for each of the five phases, and overs holds one bowler ID
    /// per over, with index 0 becoming over 1. The orders built here share the captain, keeper and
    /// batting order, whose IDs are those of Hawks; only aggression, powerplay and bowling differ.
    /// </summary>
    static MatchOrder CreateOrder(int[] levels, int powerplay, int[] overs)
    {
        var order = new MatchOrder
        {
            CaptainId = 1,
            WicketKeeperId = 5,
            PowerplayOver = powerplay,
            BattingPositions = [.. Enumerable.Range(1, 11).Select(id => BattingPosition.Create(id, id))],
            PlannedOvers = [.. overs.Select((id, over) => PlannedOver.Create(over + 1, id))],
        };
        // The spread hands over a new collection, so the order doesn't hold the shared Aggression
        // array itself.
        order.SetAggressionValues([.. levels]);
        return order;
    }

    /// <summary>
    /// The responses to the requests that a line-up page sends after it has opened: the players' league ranks, and who
    /// has trained.
    /// </summary>
    public static CannedAnswer[] RankingAnswers =>
        [
            (ApiHelper.GetPlayerStatsForLineup(), new SeasonFiguresData()),
            (
                ApiHelper.GetPlayerLeagueRank(),
                new LeagueRanksData
                {
                    PlayerRanks =
                    [
                        .. Hawks.Select(player => new PlayerLeagueRanks
                        {
                            PlayerId = player.Id,
                            BattingRank = player.Id % 6 == 0 ? $"{player.Id}" : "-",
                            BowlingRank = player.Id % 5 == 0 ? $"{player.Id}" : "-",
                            IsTrained = player.Id % 7 == 0,
                        }),
                    ],
                }
            ),
        ];

    static PlayerTrait CreateTrait(string title, string tree, string type, string effect, int percent) =>
        new()
        {
            Title = title,
            TreeType = tree,
            Type = type,
            Tier = 1,
            Level = 2,
            Effects = [new() { Description = effect, Value = percent }],
        };

    /// <summary>
    /// Remainders of the ID vary the values between players while keeping them the same in each
    /// run. The statistics build on the season figures set here: Arjun Mehra's 23.5 batting stars
    /// give 564 runs, which BattingFigures turns into 417 balls, 51 fours and 18 sixes. TeamId is 1
    /// for both squads, so it's the ID that tells them apart.
    /// </summary>
    static Player Make(
        int id,
        string name,
        string country,
        string role,
        float batting,
        float bowling,
        float keeping,
        string bats,
        string bowls,
        params PlayerTrait[] traits
    )
    {
        // Stepping by 5 modulo 6 visits six different levels in six consecutive IDs: 1, 2 and 3
        // get indexes 2, 1 and 0.
        var form = FormScale.Levels[(id * 5 + 3) % 6];
        // Only indexes 3 to 5 occur: IDs 1, 2 and 3 give 4, 3 and 5.
        var fitness = FormScale.Levels[5 - id % 3];
        // In Age and AssignedShirtNumber, the remainder is taken after the multiplication and
        // before the addition. Shirt numbers thus stay between 1 and 92: ID 1 gets 8, and ID 14
        // wraps round to 1. More bowling stars lower the economy, from 10.8 at 1 star to 7.4 at
        // 20. The first four SubLevels are consecutive remainders, so they differ within a player:
        // ID 1 gets 1, 2, 3 and 0.
        return new()
        {
            Id = id,
            TeamId = 1,
            Name = name,
            Country = country,
            Age = 1330 + id * 61 % 900,
            RoleImageName = role,
            Region = "Coast",
            BattingStars = batting,
            BowlingStars = bowling,
            WicketKeepingStars = keeping,
            BattingStyle = bats,
            BowlingStyle = bowls,
            ShirtType = 4,
            AssignedShirtNumber = 1 + id * 7 % 98,
            SkillIndex = 900 + (int)(Math.Max(batting, bowling) * 160),
            Salary = id * 8_400,
            Form = form.Name,
            Fitness = fitness.Name,
            FormBoost = form.FormEffect,
            FitnessBoost = fitness.FitnessEffect,
            SeasonRuns = (int)(batting * 24),
            SeasonAverage = MathF.Round(batting * 1.9f, 1),
            SeasonWickets = (int)(bowling * 1.1f),
            SeasonEconomy = $"{11 - bowling * .18f:0.0}",
            SeasonBattingRank = id < 4 ? $"{id * 3}" : "-",
            SeasonBowlingRank = id is 9 or 10 ? $"{id - 7}" : "-",
            Experience = GetLevelName(Math.Max(batting, bowling) * .6f),
            Traits = [.. traits],
            CanLearnTrait = id < FirstOpponentId,
            SubLevels = new()
            {
                BattingSeam = id % 4,
                BattingSpin = (id + 1) % 4,
                BowlingMain = (id + 2) % 4,
                BowlingVariation = (id + 3) % 4,
                Fielding = id % 3,
                WicketKeeping = 1,
            },
            PlayerSkills = new()
            {
                BattingSeam = GetLevelName(batting * .8f),
                BattingSpin = GetLevelName(batting * .7f),
                BowlingMain = GetLevelName(bowling * .8f),
                BowlingVariation = GetLevelName(bowling * .7f),
                Fielding = GetLevelName(5 + id % 9),
                WicketKeeping = GetLevelName(keeping * .8f),
            },
        };

        // Cuts off the fraction and then limits the result to the range from 0 to SkillScale.Max,
        // so that an extreme rating still gets a name. For Arjun Mehra's experience, 23.5 times .6
        // is 14.1, which gives 14 before the limit applies.
        static string GetLevelName(float value) => Player.GetLevelName(Math.Clamp((int)value, 0, SkillScale.Max));
    }
}
