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

    // how a choice of the manager deviated from the advice
    const int BattedAsAdvised = 0;
    const int BattedTooBoldly = 1;
    const int BattedTooCautiously = -1;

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

        var texts = GetTexts(match, BattedTooBoldly);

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

    /// <summary>
    /// A match in which the manager's team lost only one of its wickets, so it could have taken more risks.
    /// </summary>
    static Match CreateLostMatchWithManyWicketsLeft(string type)
    {
        var match = CreateLostMatch(type);
        SetOwnInnings(match, balls: Match.BallsPerOver * match.TotalOvers, wickets: 1);
        return match;
    }

    [Theory]
    [InlineData(Tactics)]
    [InlineData(Match.Chase)]
    public void Team_that_batted_too_cautiously_with_many_wickets_left_is_told_to_attack(string type)
    {
        var match = CreateLostMatchWithManyWicketsLeft(type);

        var texts = GetTexts(match, BattedAsAdvised, BattedTooCautiously);

        Assert.Contains(texts, text => text.Contains("Attack earlier"));
    }

    /// <summary>The team batted more boldly than advised, so the opposite advice would make no sense.</summary>
    [Theory]
    [InlineData(Tactics)]
    [InlineData(Match.Chase)]
    public void Team_that_batted_boldly_with_many_wickets_left_is_not_told_to_attack(string type)
    {
        var match = CreateLostMatchWithManyWicketsLeft(type);

        var texts = GetTexts(match, BattedAsAdvised, BattedTooBoldly);

        Assert.DoesNotContain(texts, text => text.Contains("Attack earlier"));
    }

    /// <summary>A team of six is all out when it has lost five wickets, even if there are balls left.</summary>
    [Theory]
    [InlineData(BattedTooBoldly, true), InlineData(BattedTooCautiously, false)]
    public void Team_that_was_all_out_is_told_to_play_safer_only_if_it_batted_too_boldly(int batting, bool isTold)
    {
        var match = CreateLostMatch();
        SetOwnInnings(match, balls: 24, wickets: 5);

        var texts = GetTexts(match, BattedAsAdvised, batting);

        Assert.Equal(isTold, texts.Exists(text => text.Contains("Play it safer")));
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

    /// <summary>Sectors of the field to which a batsman can hit the ball.</summary>
    const int Glances = 0;
    const int Drives = 3;

    /// <summary>Off a bowler who aims at the batsman's legs, drives earn no stars.</summary>
    [Fact]
    public void Loss_reasons_blame_the_aim_if_shots_were_aimed_badly()
    {
        var match = CreateLostMatch(Match.Aimed);
        match.Events = [.. Enumerable.Repeat(CreateShotOffLegs(Drives), 24)];

        string reason = Assert.Single(GetTexts(match));

        Assert.StartsWith("0 of your 24 shots earned stars", reason);
    }

    /// <summary>Off a bowler who aims at the batsman's legs, glances earn stars.</summary>
    [Fact]
    public void Loss_reasons_do_not_blame_the_aim_if_shots_were_aimed_well()
    {
        var match = CreateLostMatch(Match.Aimed);
        match.Events = [.. Enumerable.Repeat(CreateShotOffLegs(Glances), 24)];

        string reason = Assert.Single(GetTexts(match));

        Assert.StartsWith("You did nothing wrong", reason);
    }

    /// <summary>A shot off a bowler who mostly aims at the batsman's legs.</summary>
    /// <param name="sector">The sector of the field to which the manager has aimed the shot.</param>
    static MatchEvent CreateShotOffLegs(int sector) =>
        new()
        {
            InningsNumber = 2,
            EventType = "runs",
            Runs = 1,
            BowlerId = 2, // the bowler's ID determines where he likes to aim
            FieldSegment = sector,
        };

    /// <summary>Only on the ladder can the manager choose an easier opponent next time.</summary>
    [Theory]
    [InlineData(false, false, PageNames.FiveOverLadder)]
    [InlineData(true, false, PageNames.Training)]
    [InlineData(false, true, PageNames.Training)]
    public void Loss_to_a_stronger_opponent_links_to_the_ladder_or_to_training(bool inPool, bool onTour, string page)
    {
        var match = CreateLostMatch();
        match.IsPoolMatch = inPool;
        match.IsWorldTourMatch = onTour;
        match.AwayTeamPlayers = [new() { BattingStars = 9 }];

        var reason = Assert.Single(GetReasons(match));

        Assert.Contains("stronger than your six", reason.Text);
        Assert.Equal(page, reason.PageName);
    }

    /// <summary>By leading a side, a manager makes up for five stars that it has less than the other.</summary>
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
