namespace Vantrel.Server.Tests;

/// <summary>Tests the reasons that a manager is given after losing a five-over match.</summary>
public class LossReasonsTests
{
    /// <summary>The type of a match in which the manager only chooses the tactics of each over.</summary>
    const string Tactics = "";

    /// <summary>
    /// A match that the manager's team lost to an equal opponent without any mistake. It batted second, and used all of
    /// its 30 balls.
    /// </summary>
    static Match CreateLostMatch(string type = Tactics)
    {
        var match = new Match
        {
            Type = type,
            HomeTeamId = 1,
            AwayTeamId = 2,
            WinnerTeamId = 2,
            PlayersPerSide = FiveOverSides.Size,
            FirstInnings = new() { IsHomeTeam = false, TotalBalls = 30 },
            SecondInnings = new() { Number = 2, IsHomeTeam = true },
        };
        SetOwnInnings(match, balls: 30, wickets: 4);
        return match;
    }

    static void SetOwnInnings(Match match, int balls, int wickets)
    {
        match.SecondInnings.TotalBalls = balls;
        match.SecondInnings.TotalWickets = wickets;
    }

    static MatchBowlingRecord AddBowler(Match match, string name, float stars, int overs)
    {
        var bowler = new MatchBowlingRecord
        {
            PlayerName = name,
            CurrentStars = stars,
            OversBowled = overs,
        };
        match.FirstInnings.BowlingScoreCard.Add(bowler);
        return bowler;
    }

    /// <summary>
    /// The balls of the manager's innings. The manager plays the first ones, and the batsmen the rest.
    /// </summary>
    static List<MatchEvent> CreateBalls(int count, int playedByManager, int runsPerManagerBall = 0) =>
        [
            .. Enumerable
                .Range(0, count)
                .Select(ball => new MatchEvent
                {
                    InningsNumber = 2,
                    EventType = "runs",
                    Runs = ball < playedByManager ? runsPerManagerBall : 1,
                    IsOwn = ball < playedByManager,
                }),
        ];

    // Managers choose several times how boldly their batsmen play. Here, the first choice was as advised, and the second
    // one level bolder or more cautious.
    static readonly int[] boldBatting = [0, 1];
    static readonly int[] cautiousBatting = [0, -1];

    /// <param name="deviations">For each of the manager's choices, how many levels bolder it was than the
    /// advice.</param>
    static List<LossReason> GetReasons(Match match, params int[] deviations) =>
        new LossReasons(match, deviations).GetReasons();

    static List<string> GetTexts(Match match, params int[] deviations) =>
        GetReasons(match, deviations).ConvertAll(reason => reason.Text);

    /// <summary>An innings has 30 balls, but ends early when a team of six has lost five wickets.</summary>
    [Theory]
    [InlineData(Tactics, "safer")]
    [InlineData(Match.Roulette, "wheel")]
    public void Team_that_was_all_out_too_early_gets_advice_on_batting(string type, string advice)
    {
        var match = CreateLostMatch(type);
        SetOwnInnings(match, balls: 24, wickets: 5);

        var texts = GetTexts(match, boldBatting);

        Assert.Contains(texts, text => text.Contains("6 balls left") && text.Contains(advice));
    }

    [Fact]
    public void Loss_reasons_recommend_more_overs_for_a_better_bowler()
    {
        var match = CreateLostMatch();
        // nobody may bowl more than two of the five overs
        AddBowler(match, "Best", stars: 6, overs: 2);
        AddBowler(match, "Good", stars: 4, overs: 1);
        AddBowler(match, "Worst", stars: 2, overs: 2);

        Assert.Equal(["Good is a better bowler than Worst, but bowled less."], GetTexts(match));
    }

    [Fact]
    public void Loss_reasons_do_not_recommend_more_overs_for_a_tired_bowler()
    {
        var match = CreateLostMatch();
        var tiredBowler = AddBowler(match, "Tired", stars: 4, overs: 1);
        AddBowler(match, "Fresh", stars: 2, overs: 2);
        Assert.Contains(GetTexts(match), text => text.StartsWith("Tired is a better bowler"));

        tiredBowler.FitnessBoost = -50;

        Assert.DoesNotContain(GetTexts(match), text => text.Contains("better bowler"));
    }

    /// <summary>The team lost only one of its five wickets, so it could have taken more risks.</summary>
    [Theory]
    [InlineData(Tactics)]
    [InlineData(Match.Chase)]
    public void Cautious_team_with_many_wickets_left_is_told_to_attack(string matchType)
    {
        var match = CreateLostMatch(matchType);
        SetOwnInnings(match, balls: 30, wickets: 1);

        var texts = GetTexts(match, cautiousBatting);

        Assert.Contains(texts, text => text.Contains("Attack earlier"));
    }

    /// <summary>The team lost only one of its five wickets, but not because it was too cautious.</summary>
    [Theory]
    [InlineData(Tactics)]
    [InlineData(Match.Chase)]
    public void Bold_team_with_many_wickets_left_is_not_told_to_attack(string matchType)
    {
        var match = CreateLostMatch(matchType);
        SetOwnInnings(match, balls: 30, wickets: 1);

        var texts = GetTexts(match, boldBatting);

        Assert.DoesNotContain(texts, text => text.Contains("Attack earlier"));
    }

    /// <summary>The team lost all of its five wickets, so it couldn't use the last six of its 30 balls.</summary>
    [Fact]
    public void Bold_team_that_was_all_out_too_early_is_told_to_play_safer()
    {
        var match = CreateLostMatch();
        SetOwnInnings(match, balls: 24, wickets: 5);

        var texts = GetTexts(match, boldBatting);

        Assert.Contains(texts, text => text.Contains("Play it safer"));
    }

    /// <summary>The team lost all of its five wickets, but not because it took too many risks.</summary>
    [Fact]
    public void Cautious_team_that_was_all_out_too_early_is_not_told_to_play_safer()
    {
        var match = CreateLostMatch();
        SetOwnInnings(match, balls: 24, wickets: 5);

        var texts = GetTexts(match, cautiousBatting);

        Assert.DoesNotContain(texts, text => text.Contains("Play it safer"));
    }

    /// <summary>In this type of match, the manager stops a wheel that decides how many runs a ball brings.</summary>
    [Theory]
    [InlineData(24, true), InlineData(1, false)]
    public void Loss_reasons_ignore_the_wheel_if_the_manager_hardly_used_it(int playedByManager, bool isWheelMentioned)
    {
        const int Balls = 24;
        var match = CreateLostMatch(Match.Roulette);
        SetOwnInnings(match, Balls, wickets: 5);
        match.Events = CreateBalls(Balls, playedByManager);

        Assert.Equal(isWheelMentioned, GetTexts(match).Exists(text => text.Contains("wheel")));
    }

    /// <summary>The manager can play some of the balls, and leave the others to the batsmen.</summary>
    [Fact]
    public void Loss_reasons_of_a_chase_judge_only_the_balls_that_the_manager_played()
    {
        var match = CreateLostChase(ballsPlayedByManager: 6, runsPerManagerBall: 2);

        Assert.StartsWith("You scored 12 runs off your own 6 balls.", GetTexts(match)[0]);
    }

    [Fact]
    public void Manager_who_left_all_balls_of_a_chase_to_the_batsmen_is_told_to_take_control()
    {
        var match = CreateLostChase(ballsPlayedByManager: 0);

        Assert.Contains("take control", GetTexts(match)[0]);
    }

    static Match CreateLostChase(int ballsPlayedByManager, int runsPerManagerBall = 0)
    {
        const int Balls = 66;
        var match = CreateLostMatch(Match.Chase);
        match.ManagerBatsWholeOvers = true;
        SetOwnInnings(match, Balls, wickets: 5);
        match.Events = CreateBalls(Balls, ballsPlayedByManager, runsPerManagerBall);
        return match;
    }

    /// <summary>In a chase, the manager doesn't decide who plays.</summary>
    [Theory]
    [InlineData(Tactics, true), InlineData(Match.Chase, false)]
    public void Loss_reasons_mention_tired_players_except_in_a_chase(string matchType, bool areMentioned)
    {
        var match = CreateLostMatch(matchType);
        match.HomeTeamPlayers = [new() { FitnessBoost = -1 }];

        Assert.Equal(areMentioned, GetTexts(match).Exists(text => text.Contains("tired")));
    }

    /// <summary>In a chase, the manager doesn't decide who bowls.</summary>
    [Theory]
    [InlineData(Tactics, true), InlineData(Match.Chase, false)]
    public void Loss_reasons_mention_a_better_bowler_except_in_a_chase(string matchType, bool isMentioned)
    {
        var match = CreateLostMatch(matchType);
        AddBowler(match, "Good", stars: 4, overs: 1);
        AddBowler(match, "Worst", stars: 2, overs: 2);

        Assert.Equal(isMentioned, GetTexts(match).Exists(text => text.Contains("better bowler")));
    }

    /// <summary>The manager aims each shot, and earns stars for those that are aimed well.</summary>
    [Fact]
    public void Manager_who_aimed_all_shots_badly_is_told_to_aim_better()
    {
        var match = CreateLostAimedMatch(shots: 24, earnStars: false);

        string reason = Assert.Single(GetTexts(match));

        Assert.StartsWith("0 of your 24 shots earned stars. Adjust your aim", reason);
    }

    /// <summary>The manager aims each shot, and earns stars for those that are aimed well.</summary>
    [Fact]
    public void Manager_who_aimed_all_shots_well_is_not_told_to_aim_better()
    {
        var match = CreateLostAimedMatch(shots: 24, earnStars: true);

        string reason = Assert.Single(GetTexts(match));

        Assert.StartsWith("You did nothing wrong", reason);
    }

    /// <summary>
    /// A lost match in which the bowler always aimed at the batsman's legs. Glances earn stars off such balls, and
    /// drives don't.
    /// </summary>
    static Match CreateLostAimedMatch(int shots, bool earnStars)
    {
        const int BowlerAtLegs = 2; // the bowler's ID determines where he likes to aim
        // sectors of the field
        const int Glances = 0;
        const int Drives = 3;
        var match = CreateLostMatch(Match.Aimed);
        for (int i = 0; i < shots; i++)
            match.Events.Add(
                new()
                {
                    InningsNumber = 2,
                    EventType = "runs",
                    Runs = 1,
                    BowlerId = BowlerAtLegs,
                    FieldSegment = earnStars ? Glances : Drives,
                }
            );
        return match;
    }

    /// <summary>Only on the ladder can the manager choose an easier opponent next time.</summary>
    [Theory]
    [InlineData(false, false, "", PageNames.FiveOverLadder)]
    [InlineData(true, false, "", PageNames.Training)]
    [InlineData(false, true, "", PageNames.Training)]
    [InlineData(false, false, "Semi-final", PageNames.Training)]
    public void Loss_to_a_stronger_opponent_links_to_the_ladder_or_to_training(
        bool inPool,
        bool onTour,
        string cupRound,
        string page
    )
    {
        var match = CreateLostMatch();
        match.IsPoolMatch = inPool;
        match.IsWorldTourMatch = onTour;
        match.Occasion = cupRound;
        match.AwayTeamPlayers = [new() { BattingStars = 9 }];

        var reason = Assert.Single(GetReasons(match));

        Assert.Contains("stronger than your six", reason.Text);
        Assert.Equal(page, reason.PageName);
    }

    /// <summary>A side that is led by a manager is as strong as another with five stars more.</summary>
    [Fact]
    public void Opponent_rated_even_on_the_ladder_is_not_called_stronger()
    {
        var match = CreateLostMatch();
        match.HomeTeamPlayers = [new() { BattingStars = 0 }];
        match.AwayTeamPlayers = [new() { BattingStars = 5 }];
        Assert.True(IsRatedEven(match));

        Assert.DoesNotContain(GetTexts(match), text => text.Contains("stronger"));
    }

    static bool IsRatedEven(Match match) =>
        Ladder.CalculateDifficulty(match) is >= Ladder.EvenDifficulty and <= Ladder.HardDifficulty;

    /// <summary>The manager's own side, the home team, had more stars, but was too tired to play well.</summary>
    [Fact]
    public void Opponent_with_fewer_stars_is_not_called_stronger()
    {
        var match = CreateLostMatch();
        match.HomeTeamPlayers = [new() { BattingStars = 9, FitnessBoost = -90 }];
        match.AwayTeamPlayers = [new() { BattingStars = 8 }];

        // the match was hard to win, which is often because the opponent is stronger
        Assert.True(Ladder.CalculateDifficulty(match) > Ladder.HardDifficulty);
        Assert.DoesNotContain(GetTexts(match), text => text.Contains("stronger"));
    }

    /// <param name="deviation">How many levels bolder than advised the manager's team batted.</param>
    [Theory]
    [InlineData(0, "You did nothing wrong."), InlineData(-2, "You held your batsmen back")]
    public void Manager_is_cleared_of_blame_only_if_no_mistake_was_made(int deviation, string onlyReason)
    {
        string text = Assert.Single(GetTexts(CreateLostMatch(), deviation));
        Assert.StartsWith(onlyReason, text);
    }

    [Fact]
    public void Loss_reasons_point_out_a_better_player_missing_from_the_six()
    {
        const string Advice = "Ray could replace Bob in your six";
        var reasons = new LossReasons(CreateLostMatch(), deviations: [], Advice).GetReasons();

        var reason = Assert.Single(reasons);
        Assert.StartsWith(Advice, reason.Text);
        Assert.Equal(PageNames.FiveOverLineup, reason.PageName);
    }
}
