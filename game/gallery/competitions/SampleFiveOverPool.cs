/*
 * Supplies the five-over pool page, with its ranking and ended matches, and the page that looks
 * for an opponent. OpenPage puts together the results of CreatePool, CreateLeaderboard and
 * CreateMatches, and can then play a match up to a point in the first innings. OpenNewcomerPage
 * changes the first two results before it builds its page. Search answers the first request with
 * Created or Pending, while the request that continues the search only ever gets Pending. The
 * opponent's data is there in both cases.
 */
namespace Vantrel.Game;

/// <summary>Sample data for the pool, where managers find opponents for five-over matches.</summary>
static class SampleFiveOverPool
{
    /// <summary>
    /// The manager's usual place, which becomes the previous place when climbs is true.
    /// </summary>
    const int Rank = 57;
    /// <summary>
    /// The place after the climb. It must be below Rank, because 1 is the top.
    /// </summary>
    const int ToReach = 41;

    /// <summary>
    /// CreateLeaderboard hands out wins in this order, and CreateNeighbours reads entries by
    /// position, so moving a line changes both lists.
    /// </summary>
    static readonly (string Name, SampleClub Club, int Face)[] managers =
    [
        ("Priya Raghunathan-Venkataraman", Sample.Royals, 3),
        ("Dev Kapoor", Sample.Comets, 0),
        ("Hanna Lindqvist", Sample.Forge, 9),
        ("Samuel Mensah", Sample.Oaks, 2),
        ("Aoife Byrne", Sample.Lanterns, 13),
        ("Mateo Rossi", Sample.Larks, 14),
        ("রাফি হাসান", Sample.Kestrels, 4),
        ("Ngaire Tamati", Sample.Tides, 6),
        ("Willem de Vries", Sample.Flames, 7),
        ("Ines Duarte", Sample.Royals, 12),
    ];

    /// <param name="nextMatch">The number of seconds until the next match, or -1 if a match is being played.</param>
    /// <param name="climbs">Whether the manager has just won and is moving up the ranking.</param>
    public static GamePage OpenPage(int nextMatch = 0, bool climbs = false, params string[] presses)
    {
        // Route, leaderboard request and leaderboard data all take climbs. If one of them
        // differed, the page would ask for a ranking that the data here doesn't describe.
        var page = new GamePage(
            new ToFiveOverPool(climbs),
            (ApiHelper.GetFiveOverPoolPage(), CreatePool(nextMatch)),
            (ApiHelper.GetFiveOverPoolLeaderboard(climbs), CreateLeaderboard(climbs)),
            (ApiHelper.GetFiveOverPoolMatches(1), CreateMatches())
        )
        {
            Presses = presses,
        };
        // With 0, the default, or a positive number there is no running match to prepare. Not only
        // -1 but also other negative numbers reach the code below.
        if (nextMatch >= 0)
            return page;
        // The game is given the page's manager first, and the match is stored and played after
        // that.
        page.Game.Manager = page.Manager;
        // GetOrSaveMatch supplies match 1, and PlayTo moves it on until the condition holds.
        // Nineteen balls are three full overs and one ball, so the five-over innings is still
        // going on.
        SampleMatch.PlayTo(
            page.Game.Matches.GetOrSaveMatch(new ToMatchScene(1), SampleMatch.CreatePage()),
            (_, match) => match.FirstInnings.TotalBalls == 19
        );
        return page;
    }

    /// <summary>The page for a new manager, whose ranking runs for a week instead of a day.</summary>
    public static GamePage OpenNewcomerPage()
    {
        // CreatePool and CreateLeaderboard build new objects, so they can be changed here without
        // touching the pages that OpenPage makes.
        var index = CreatePool(nextMatch: 0);
        var board = CreateLeaderboard(climbs: false);
        index.MegaRewardText = "10 Glintcoins for 5 wins: you have 2";
        // About four and a half days, which fits a ranking that runs for a week. The 19,400
        // seconds from CreatePool are less than five and a half hours.
        index.SecondsUntilReset = 394_000;
        board.LeaderboardTitle = "This week's best";
        return new(
            new ToFiveOverPool(),
            (ApiHelper.GetFiveOverPoolPage(), index),
            (ApiHelper.GetFiveOverPoolLeaderboard(false), board),
            (ApiHelper.GetFiveOverPoolMatches(1), CreateMatches())
        )
        {
            Manager = SampleGame.Newcomer,
        };
    }

    /// <summary>The page that searches for an opponent. It finds one immediately, or keeps searching.</summary>
    public static GamePage Search(bool isFound) =>
        new(
            new ToPoolSearch(84, 79),
            (
                ApiHelper.StartPoolSearch(),
                new PoolSearchState
                {
                    Status = isFound ? PoolSearchState.Created : PoolSearchState.Pending,
                    RequestId = 1,
                    MatchId = 1,
                }
            ),
            (ApiHelper.ContinuePoolSearch(1), new PoolSearchState { Status = PoolSearchState.Pending, RequestId = 1 }),
            (
                ApiHelper.GetFiveOverOpponent(1),
                new PoolOpponentData
                {
                    OpponentTeamName = Sample.Flames.Name,
                    OpponentUserName = "Willem de Vries",
                    OpponentClubLogoUrl = $"logo_{Sample.Flames.Crest}",
                    OpponentProfilePictureUrl = "portrait_7",
                    OpponentTeamBattingStars = 78,
                    OpponentTeamBowlingStars = 83,
                    TimeLeftToSetLineup = 18,
                    PrizeMoney = 6_000,
                    PrizeReputation = 6,
                    IsPerson = true,
                }
            )
        );

    /// <summary>
    /// The same nextMatch that decides whether OpenPage plays a match is passed on here, so -1
    /// reaches the page as SecondsUntilNextMatch. FillFraction is written by hand and must follow
    /// the progress: 7 of 12 is about .58.
    /// </summary>
    static FiveOverPoolPage CreatePool(int nextMatch) =>
        new()
        {
            IsCurrentlyInThePool = true,
            OwnTeamBattingStars = 84,
            OwnTeamBowlingStars = 79,
            UserRank = Rank,
            HasWonPreviousMatch = true,
            NextMegaRewardIndex = 1,
            MegaRewardText = "5 Glintcoins for 5 wins: you have 2",
            MegaRewardImageUrl = "Sprites/TeamNew/trophy_challenger_cup",
            SecondsUntilReset = 19_400,
            ShowWorldTourButton = true,
            SecondsUntilNextMatch = nextMatch,
            CanWatchRewardedVideo = true,
            Match = SampleMatch.CreatePage().Match,
            MatchGoal = new()
            {
                ShowGoal = true,
                HasGoal = true,
                Name = "Along the ground",
                Description = "Hit 12 fours in five-over matches",
                MoneyReward = 25_000,
                ShowBar = true,
                FillFraction = .58f,
                ShowCounter = true,
                CurrentProgress = 7,
                RequiredProgress = 12,
                NextGoalName = "Hungry for more",
            },
        };

    /// <summary>
    /// After a climb the page gets both situations: rank 41 with neighbours around 3 wins, and rank
    /// 57 with neighbours around 2. Otherwise the previous rank is -1 and the previous list is
    /// empty, not null. In CreateNeighbours the number of wins also shifts the choice of managers:
    /// 2 wins show entries 2 to 4 above and 6 to 8 below, and 3 wins show 3 to 5 and 7 to 9. The
    /// remainder keeps larger shifts inside the array.
    /// </summary>
    static LeaderboardData CreateLeaderboard(bool climbs) =>
        new()
        {
            LeaderboardTitle = "Today's best",
            UserRank = climbs ? ToReach : Rank,
            PreviousUserRank = climbs ? Rank : -1,
            Leaders = [.. managers.Select((manager, i) => CreateEntry(manager, 14 - i))],
            Neighbours = CreateNeighbours(climbs ? 3 : 2),
            PreviousNeighbours = climbs ? CreateNeighbours(2) : [],
        };

    /// <summary>The manager's neighbours in the ranking, with the manager in the middle.</summary>
    static List<LeaderboardEntry> CreateNeighbours(int wins) =>
        [
            .. Enumerable
                .Range(0, 7)
                .Select(i =>
                    i == 3
                        ? CreateEntry(("You", Sample.Hawks, 11), wins)
                        : CreateEntry(managers[(i + wins) % managers.Length], i < 3 ? wins + 1 : wins - 1)
                ),
        ];

    /// <summary>
    /// Only Wins and Points depend on the wins: 3 wins give 405 points. The level comes from the
    /// face, so a manager keeps it in each list: face 11, used for the manager's own entry, gives
    /// 27.
    /// </summary>
    static LeaderboardEntry CreateEntry((string Name, SampleClub Club, int Face) manager, int wins) =>
        new()
        {
            User = new()
            {
                UserName = manager.Name,
                TeamName = manager.Club.Name,
                ProfilePictureUrl = $"portrait_{manager.Face}",
                ManagerLevel = 5 + 2 * manager.Face,
            },
            Wins = wins,
            Points = wins * 120 + 45,
        };

    static MatchesPage CreateMatches()
    {
        SampleClub[] rivals =
        [
            Sample.Flames,
            Sample.Larks,
            Sample.Comets,
            Sample.Royals,
            Sample.Forge,
            Sample.Tides,
            Sample.Oaks,
            Sample.Lanterns,
        ];
        // Select passes each rival's position as the number, so the order above settles who wins:
        // Larks, Forge and Lanterns, at 1, 4 and 7, beat the club.
        return new() { EndedMatches = [.. rivals.Select(CreateMatch)] };
    }

    /// <summary>A match of the manager's club, which loses every third.</summary>
    static Match CreateMatch(SampleClub rival, int number)
    {
        int own = SampleGame.Manager.TeamId;
        // Stands for each rival in turn. It only needs to differ from own, so that WinnerTeamId
        // can tell the two sides apart.
        int other = own + 1;
        // The remainder is 1, not 0, so the list opens with a win.
        bool isLost = number % 3 == 1;
        // Scores grow by 3 with each match, and the margin stays fixed. Number 0 is a win with
        // 58/2 against 46/4, the 12 runs of the message. Number 1 is lost with 61/2 against 62/2.
        return new()
        {
            HomeTeamId = own,
            AwayTeamId = other,
            WinnerTeamId = isLost ? other : own,
            AwayTeamName = rival.Name,
            AwayTeamClubLogoUrl = $"logo_{rival.Crest}",
            HomeTeamScore = $"{58 + 3 * number}/2",
            AwayTeamScore = isLost ? $"{59 + 3 * number}/2" : $"{46 + 3 * number}/4",
            ResultMessage = isLost ? $"{rival.Name} won by 3 wickets" : "Harbour Hawks won by 12 runs",
        };
    }
}
