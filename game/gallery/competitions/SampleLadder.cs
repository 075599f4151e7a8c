/*
 * Supplies the ladder page in several states, along with its tiers, leaderboard and past matches.
 * Page is the starting point: BeforeFirstMatch, WithCoachCards and CreatePageWithoutMoney each
 * read it, change a few properties and return it. That works because each read creates a new
 * LadderPage. The Team objects in rivals are created once and shared by the opponents and the
 * leaderboard, so a change to one would show in both.
 */
namespace Vantrel.Game;

/// <summary>Sample data for the ladder of five-over matches.</summary>
static class SampleLadder
{
    /// <summary>
    /// The first three are the opponents on the page, with rising difficulty: .2, .5 and .8.
    /// CreateMatch reads the result from the points, so a new number here can turn a win into a
    /// defeat.
    /// </summary>
    static readonly Team[] rivals =
    [
        CreateRival(Sample.Larks, "Mateo Rossi", 1420, 58.4f, 49, .2f),
        CreateRival(Sample.Forge, "Hanna Lindqvist", 1490, 82, 74.1f, .5f),
        CreateRival(Sample.Comets, "Dev Kapoor", 1575, 93, 88, .8f),
        CreateRival(Sample.Lanterns, "Aoife Byrne", 1398, 52, 61, .1f),
        CreateRival(Sample.Oaks, "Samuel Mensah", 1477, 79, 83, .5f),
        CreateRival(Sample.Royals, "Priya Raghunathan-Venkataraman", 1634, 96.5f, 91, .9f),
    ];

    /// <summary>
    /// The tier has to agree with Rewards: 1482 points lie between 1400 and 1499, which is the
    /// second tier of group 4. Own repeats the points and the stars.
    /// </summary>
    public static LadderPage Page =>
        new()
        {
            UserTeam = new()
            {
                Name = "Harbour Hawks",
                BattingStars = 84,
                BowlingStars = 79,
                BattingStrength = 78,
                BowlingStrength = 75,
                RankingPoints = 1482,
                TierName = "II",
                TierGroup = "ladder_group_4",
            },
            Opponents = [.. rivals.Take(3)],
            MaxRewardedWins = 5,
            RewardedWinsLeft = 2,
            Money = 12_000,
            Reputation = 40,
            GlobalRank = 212,
            Rules = "Win and climb.",
        };

    /// <summary>The ladder of a new manager before the first match.</summary>
    public static LadderPage BeforeFirstMatch
    {
        get
        {
            // One read, kept in a local: a second read of Page would give a page without these
            // changes.
            var page = Page;
            page.HasQuest = true;
            page.QuestCompletionMoney = 300_000;
            page.IsChaseNext = true;
            // The number in the text and RequiredProgress are separate, so keep both at 60.
            page.MatchGoal = new() { Description = "Score 60 runs in five-over matches", RequiredProgress = 60 };
            return page;
        }
    }

    /// <summary>
    /// The ladder of a new manager, whose wins earn coach cards. The manager has won three of the five cards.
    /// </summary>
    public static LadderPage WithCoachCards
    {
        get
        {
            var page = Page;
            page.HasQuest = true;
            page.HasCoachCardRewards = true;
            // Must lie between 0 and the number of cards below, which is five.
            page.QuestWinCount = 3;
            page.QuestCoachCards =
            [
                CreateCard("rhb", "batting_seam"),
                CreateCard("seam", "bowling_main"),
                CreateCard("fielding", "fielding"),
                CreateCard("spin", "bowling_main"),
                CreateCard("lhb", "batting_spin"),
            ];
            return page;
        }
    }

    static CoachCardDetails CreateCard(string type, string skill) =>
        new()
        {
            PlayerKind = type,
            SkillKey = skill,
            Level = 1,
            CoachPoints = 20,
        };

    /// <summary>
    /// The ladder after all of the season's money has been won. If <paramref name="winsLeft"/> is 0, the day's other
    /// rewards are gone too.
    /// </summary>
    public static LadderPage CreatePageWithoutMoney(int winsLeft)
    {
        // Only Money is cleared, and Reputation stays at 40. The number of wins isn't checked, so
        // the caller should keep it between 0 and MaxRewardedWins, which is 5.
        var page = Page;
        page.RewardedWinsLeft = winsLeft;
        page.Money = 0;
        return page;
    }

    /// <summary>
    /// The tiers run from the highest, i = 17, to the lowest, i = 0. Each covers 100 points and
    /// three make a group, so group minimums are 300 apart and must match: i = 9 starts group 4 at
    /// 1300. The lowest tier goes from 400 to 499 and pays 2,000. The highest starts at 2100, pays
    /// 19,000 and has 0 as its maximum instead of 2199, so 0 must not be read as a limit.
    /// </summary>
    public static LadderTiersData Rewards =>
        new()
        {
            UserTierGroup = "ladder_group_4",
            Group1MinPoints = 400,
            Group2MinPoints = 700,
            Group3MinPoints = 1000,
            Group4MinPoints = 1300,
            Group5MinPoints = 1600,
            Group6MinPoints = 1900,
            Tiers =
            [
                .. Enumerable
                    .Range(0, 18)
                    .Reverse()
                    .Select(i => new LadderTierRewards
                    {
                        Name = Format.Roman(1 + i % 3),
                        TierGroup = $"ladder_group_{1 + i / 3}",
                        Money = 2_000 + i * 1_000,
                        Reputation = 10 + i * 3,
                        MinimumRankingPoints = 400 + i * 100,
                        MaximumRankingPoints = i == 17 ? 0 : 499 + i * 100,
                    }),
            ],
        };

    /// <summary>A leaderboard of forty clubs, with the manager's own club in twelfth place.</summary>
    public static LadderLeaderboardData Leaderboard =>
        new()
        {
            LeaderboardTeams = [.. Enumerable.Range(0, 40).Select(i => i == 11 ? Own : rivals[i % rivals.Length])],
        };

    public static LadderMatchesData Matches => new() { PreviousMatches = [.. rivals.Select(CreateMatch)] };

    /// <summary>
    /// An odd number of points means a win. That holds for 1575 and 1477, so Comets and Oaks are
    /// beaten and the other four rivals win. The scores fit the messages: 64 against 52 is 12 runs,
    /// and a defeat is 48 against 49.
    /// </summary>
    static Match CreateMatch(Team rival)
    {
        const int OwnId = 7;
        // The same for all rivals, whose name and logo come from the Team.
        const int RivalId = 2;
        bool isWon = rival.RankingPoints % 2 == 1;
        return new()
        {
            HomeTeamId = OwnId,
            AwayTeamId = RivalId,
            WinnerTeamId = isWon ? OwnId : RivalId,
            AwayTeamName = rival.Name,
            AwayTeamClubLogoUrl = rival.User.ClubLogoUrl,
            ResultMessage = isWon ? "Harbour Hawks won by 12 runs" : $"{rival.Name} won by 3 wickets",
            LadderRatingChange = isWon ? 24 : -18,
            HomeTeamScore = isWon ? "64/3" : "48/5",
            AwayTeamScore = isWon ? "52/4" : "49/2",
        };
    }

    /// <summary>
    /// The leaderboard reads this once, for index 11. The object is new, so setting its user id
    /// doesn't affect the shared rivals.
    /// </summary>
    static Team Own
    {
        get
        {
            var own = CreateRival(Sample.Hawks, "Priya Nair", 1482, 84, 79, 0);
            // CreateRival leaves the user id unset, so the manager's entry is the one that carries
            // the id of SampleGame.Manager.
            own.User.Id = SampleGame.Manager.UserId;
            return own;
        }
    }

    /// <summary>
    /// The strengths are the stars with the fraction cut off, not rounded: 58.4 gives 58 and 96.5
    /// gives 96.
    /// </summary>
    static Team CreateRival(SampleClub club, string manager, int points, float batting, float bowling, float meter) =>
        new()
        {
            Name = club.Name,
            User = new() { UserName = manager, ClubLogoUrl = $"logo_{club.Crest}" },
            TierGroup = "ladder_group_4",
            RankingPoints = points,
            BattingStars = batting,
            BowlingStars = bowling,
            Difficulty = meter,
            BattingStrength = (int)batting,
            BowlingStrength = (int)bowling,
        };
}
