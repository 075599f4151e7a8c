namespace Vantrel.Game;

/// <summary>Sample data for the ladder of five-over matches.</summary>
static class SampleLadder
{
    static readonly Team[] rivals =
    [
        Rival(Sample.Larks, "Mateo Rossi", 1420, 58.4f, 49, .2f),
        Rival(Sample.Forge, "Hanna Lindqvist", 1490, 82, 74.1f, .5f),
        Rival(Sample.Comets, "Dev Kapoor", 1575, 93, 88, .8f),
        Rival(Sample.Lanterns, "Aoife Byrne", 1398, 52, 61, .1f),
        Rival(Sample.Oaks, "Samuel Mensah", 1477, 79, 83, .5f),
        Rival(Sample.Royals, "Priya Raghunathan-Venkataraman", 1634, 96.5f, 91, .9f),
    ];

    public static F5LadderPageData Page => new()
    {
        UserTeam = new()
        {
            Name = "Harbour Hawks", BattingStars = 84, BowlingStars = 79, BattingStrength = 78, BowlingStrength = 75, RankingPoints = 1482,
            TierName = "II", GroupPosition = "ladder_group_4",
        },
        OpponentTeamsData = [.. rivals.Take(3)],
        MaximumNoOfRewardWinningMatches = 5, NoOfRewardWinningMatchesLeft = 2, Finance = 12_000, Mrp = 40, F5LadderGlobalRank = 212, Rules = "Win and climb.",
    };

    /// <summary>The ladder of a new manager, whose wins earn coach cards. The manager has won three of the five cards.</summary>
    public static F5LadderPageData WithCoachCards
    {
        get
        {
            var page = Page;
            (page.HasQuest, page.PccRewardType, page.MatchesPlayedCount) = (true, true, 3);
            page.PccCards =
            [
                Card("rhb", "batting_seam"), Card("seam", "bowling_main"), Card("fielding", "fielding"), Card("spin", "bowling_main"),
                Card("lhb", "batting_spin"),
            ];
            return page;
        }
    }

    static PersonalCoachCardDetailsData Card(string type, string skill) => new() { Type = type, SkillType = skill, Level = 1, CoachPoints = 20 };

    /// <summary>The ladder when no more money can be won: for the rest of the season, or for today if <paramref name="winsLeft"/> is 0.</summary>
    public static F5LadderPageData WithoutMoney(int winsLeft)
    {
        var page = Page;
        (page.NoOfRewardWinningMatchesLeft, page.Finance) = (winsLeft, 0);
        return page;
    }

    public static F5LadderRewardsData Rewards => new()
    {
        UserTierGroup = "ladder_group_4", Group1RpMin = 400, Group2RpMin = 700, Group3RpMin = 1000, Group4RpMin = 1300, Group5RpMin = 1600, Group6RpMin = 1900,
        RewardsData =
        [
            .. Enumerable.Range(0, 18).Reverse().Select(i => new F5LadderRewards
            {
                Name = Format.Roman(1 + i % 3), GroupPosition = $"ladder_group_{1 + i / 3}", Finance = 2_000 + i * 1_000, Mrp = 10 + i * 3,
                MinimumRankingPoints = 400 + i * 100, MaximumRankingPoints = i == 17 ? 0 : 499 + i * 100,
            }),
        ],
    };

    /// <summary>The manager is twelfth of forty.</summary>
    public static F5LadderLeaderboardData Leaderboard => new()
    {
        LeaderboardTeams = [.. Enumerable.Range(0, 40).Select(i => i == 11 ? Own : rivals[i % rivals.Length])],
    };

    public static F5LadderMatches Matches => new()
    {
        PreviousMatches =
        [
            .. rivals.Select(team => new Match
            {
                HomeTeamId = 7, AwayTeamId = 2, WinnerTeamId = Won(team) ? 7 : 2, AwayTeamName = team.Name, AwayTeamClubLogoUrl = team.User.ClubLogoUrl,
                ResultMessage = Won(team) ? "Harbour Hawks won by 12 runs" : $"{team.Name} won by 3 wickets", LadderRankingPointsChange = Won(team) ? 24 : -18,
                HomeTeamPerformance = Won(team) ? "64/3" : "48/5", AwayTeamPerformance = Won(team) ? "52/4" : "49/2",
            }),
        ],
    };

    static Team Own
    {
        get
        {
            var own = Rival(Sample.Hawks, "Priya Nair", 1482, 84, 79, 0);
            own.User.Id = SampleGame.Manager.UserId;
            return own;
        }
    }

    static bool Won(Team rival) => rival.RankingPoints % 2 == 1;

    static Team Rival(SampleClub club, string manager, int points, float batting, float bowling, float meter) => new()
    {
        Name = club.Name, User = new() { UserName = manager, ClubLogoUrl = $"logo_{club.Crest}" }, GroupPosition = "ladder_group_4",
        RankingPoints = points, BattingStars = batting, BowlingStars = bowling, MeterValue = meter,
        BattingStrength = (int)batting, BowlingStrength = (int)bowling,
    };
}
