/*
 * Sets up the pool page in its different states, and the search for an opponent. Page combines
 * three answers: the pool itself from Index, the ranking from Leaderboard and the ended matches
 * from Matches. NewcomerPage uses the same three, but rewrites some texts and the time first. In
 * Search, isFound only decides the status of the first answer. The status request that follows is
 * always answered with Pending, so a search that doesn't succeed at once goes on without end.
 */
namespace Vantrel.Game;

/// <summary>Sample data for the pool, where managers find opponents for five-over matches.</summary>
static class SampleF5Pool
{
    /// <summary>
    /// A smaller number is a better rank: a win takes the manager from 57 to 41.
    /// </summary>
    const int Rank = 57, ToReach = 41;

    /// <summary>
    /// The order counts twice: Leaderboard gives the first manager the most wins, and Neighbours
    /// picks its entries by index.
    /// </summary>
    static readonly (string Name, SampleClub Club, int Face)[] managers =
    [
        ("Priya Raghunathan-Venkataraman", Sample.Royals, 3), ("Dev Kapoor", Sample.Comets, 0), ("Hanna Lindqvist", Sample.Forge, 9),
        ("Samuel Mensah", Sample.Oaks, 2), ("Aoife Byrne", Sample.Lanterns, 13),
        ("Mateo Rossi", Sample.Larks, 14), ("রাফি হাসান", Sample.Kestrels, 4), ("Ngaire Tamati", Sample.Tides, 6), ("Willem de Vries", Sample.Flames, 7),
        ("Ines Duarte", Sample.Royals, 12),
    ];

    /// <param name="nextMatch">The seconds until the next match, or -1 if a match is being played.</param>
    /// <param name="climbs">Whether the manager has just won, and climbs in the ranking.</param>
    public static GamePage Page(int nextMatch = 0, bool climbs = false, params string[] presses)
    {
        // The climbs flag has to be the same in the route, the leaderboard request and its data.
        var page = new GamePage(
            new ToF5Pool(climbs), (ApiHelper.GetF5PoolPage(), Index(nextMatch)), (ApiHelper.F5PoolLeaderboard(climbs), Leaderboard(climbs)),
            (ApiHelper.F5PoolMatches(1), Matches())) { Presses = presses };
        // Zero or more means that no match is running, so the page is ready. A negative number
        // goes on to the match below.
        if (nextMatch >= 0) return page;
        // The game gets its manager before the match is stored and played.
        page.Game.Manager = page.Manager;
        // Plays match 1 until 19 balls have been bowled in the first innings, which is three overs
        // and one ball. The Match in Index comes from a separate call of SampleMatch.Page.
        SampleMatch.PlayTo(page.Game.Matches.GetOrSaveMatch(new ToMatchScene(1), SampleMatch.Page()), (_, match) => match.FirstInnings.TotalBalls == 19);
        return page;
    }

    /// <summary>The page for a new manager, whose ranking runs for a week instead of a day.</summary>
    public static GamePage NewcomerPage()
    {
        // Index and Leaderboard return new objects on each call, so the changes below stay on this
        // page.
        var (index, board) = (Index(nextMatch: 0), Leaderboard(climbs: false));
        (index.RewardText, index.TimeLeftToReset, board.LeaderboardTitle) = ("10 Glintcoins for 5 wins: you have 2", 394_000, "This week's best");
        return new(new ToF5Pool(), (ApiHelper.GetF5PoolPage(), index), (ApiHelper.F5PoolLeaderboard(false), board), (ApiHelper.F5PoolMatches(1), Matches()))
            { Manager = SampleGame.Newcomer };
    }

    /// <summary>The search for an opponent, who is found immediately or not at all.</summary>
    public static GamePage Search(bool isFound) => new(
        new ToPoolSearch(84, 79),
        (ApiHelper.CreateF5PoolMatch(),
            new F5CreateMatchData { Status = isFound ? F5CreateMatchData.Created : F5CreateMatchData.Pending, F5PoolRequestId = 1, MatchId = 1 }),
        (ApiHelper.F5PoolMatchStatus(1), new F5CreateMatchData { Status = F5CreateMatchData.Pending, F5PoolRequestId = 1 }),
        (ApiHelper.OpponentTeam(1), new OpponentTeamData
        {
            OpponentTeamName = Sample.Flames.Name, OpponentUserName = "Willem de Vries", OpponentClubLogoUrl = $"logo_{Sample.Flames.Crest}",
            OpponentProfilePictureUrl = "portrait_7", OpponentTeamBattingStars = 78, OpponentTeamBowlingStars = 83, TimeLeftToSetOrder = 18,
            FinanceToBeReceived = 6_000, MrpToBeReceived = 6, IsPerson = true,
        }));

    /// <summary>
    /// FillPercent is a fraction and is not calculated: .58 stands for 7 of 12, so change the three
    /// together. The stars 84 and 79 are repeated in the route of Search.
    /// </summary>
    static F5PoolPageData Index(int nextMatch) => new()
    {
        IsCurrentlyInThePool = true, OwnTeamBattingStars = 84, OwnTeamBowlingStars = 79, CurrentUserRank = Rank, HasWonPreviousF5Match = true,
        RewardLevel = 1, RewardText = "5 Glintcoins for 5 wins: you have 2", RewardImageUrl = "Sprites/TeamNew/trophy_challenger_cup",
        TimeLeftToReset = 19_400,
        ShowWorldTourButton = true, TimeLeftForNextMatch = nextMatch, CanWatchRewardedVideo = true,
        Match = SampleMatch.Page().Match,
        F5PoolQuestData = new()
        {
            ShowQuestForUser = true, HasALiveQuest = true, MiniDescription = "Along the ground", Description = "Hit 12 fours in five-over matches",
            QuestRewards = 25_000,
            ShowBar = true, FillPercent = .58f, ShowCounter = true, CurrentQuestCounterValue = 7, TotalQuestValue = 12,
            UpcomingMiniDescription = "Hungry for more",
        },
    };

    /// <summary>
    /// Without a climb the old rank is -1 and the old neighbours are an empty list. The ten leaders
    /// have 14 down to 5 wins. Neighbours also uses wins as an offset into managers: with 2 wins,
    /// entries 2, 3 and 4 stand above with 3 wins, and 6, 7 and 8 below with 1. With 3 wins the
    /// window moves on by one, so the climb shows other names.
    /// </summary>
    static DashboardNetworthLeaderboardData Leaderboard(bool climbs) => new()
    {
        LeaderboardTitle = "Today's best", CurrentUserRank = climbs ? ToReach : Rank, OldUserRank = climbs ? Rank : -1,
        Leaderboard = [.. managers.Select((manager, i) => Card(manager, 14 - i))],
        MembersClose = Neighbours(climbs ? 3 : 2), OldMemberClose = climbs ? Neighbours(2) : [],
    };

    /// <summary>The manager's neighbours in the ranking, with the manager in the middle.</summary>
    static List<GreenLeaderboard> Neighbours(int wins) =>
        [.. Enumerable.Range(0, 7)
            .Select(i => i == 3 ? Card(("You", Sample.Hawks, 11), wins) : Card(managers[(i + wins) % managers.Length], i < 3 ? wins + 1 : wins - 1))];

    /// <summary>
    /// Points follow from the wins, so 14 wins give 1725 and 5 give 645. The level depends only on
    /// the face: 0 gives 5, and 14 gives 33.
    /// </summary>
    static GreenLeaderboard Card((string Name, SampleClub Club, int Face) manager, int wins) => new()
    {
        User = new()
        {
            UserName = manager.Name, TeamName = manager.Club.Name, ProfilePictureUrl = $"portrait_{manager.Face}", ManagerLevel = 5 + 2 * manager.Face,
        },
        Rating = wins, Points = wins * 120 + 45,
    };

    static MatchesPage Matches()
    {
        // The position decides the result: 1, 4 and 7 are defeats by one run, such as 61/2 against
        // 62/2. In the others the club is 12 runs ahead, such as 58/2 against 46/4, which is what
        // the message says.
        SampleClub[] rivals = [Sample.Flames, Sample.Larks, Sample.Comets, Sample.Royals, Sample.Forge, Sample.Tides, Sample.Oaks, Sample.Lanterns];
        // The rivals share one id, which only has to differ from the club's own. Name and crest
        // tell them apart.
        int own = SampleGame.Manager.TeamId, other = own + 1;
        return new()
        {
            EndedMatches =
            [
                .. rivals.Select((rival, i) => new Match
                {
                    HomeTeamId = own, AwayTeamId = other, WinnerTeamId = i % 3 == 1 ? other : own, AwayTeamName = rival.Name,
                    AwayTeamClubLogoUrl = $"logo_{rival.Crest}",
                    HomeTeamPerformance = $"{58 + 3 * i}/2", AwayTeamPerformance = i % 3 == 1 ? $"{59 + 3 * i}/2" : $"{46 + 3 * i}/4",
                    ResultMessage = i % 3 == 1 ? $"{rival.Name} won by 3 wickets" : "Harbour Hawks won by 12 runs",
                }),
            ],
        };
    }
}
