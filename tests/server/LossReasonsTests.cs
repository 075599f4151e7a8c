namespace Vantrel.Server.Tests;

/// <summary>Tests the reasons that a manager is given after losing a five-over match.</summary>
public class LossReasonsTests
{
    /// <summary>The type of a match in which the manager only chooses the tactics of each over.</summary>
    const string Tactics = "";

    /// <summary>
    /// A lost match: the manager's team was all out with an over left. Its second-best bowler, called "Good", bowled
    /// less than the one called "Worst".
    /// </summary>
    static Match CreateLostMatch(string type = Tactics) =>
        new()
        {
            Type = type,
            HomeTeamId = 1,
            AwayTeamId = 2,
            WinnerTeamId = 2,
            PlayersPerSide = FiveOverSides.Size,
            FirstInnings = new()
            {
                IsHomeTeam = false,
                TotalBalls = 30,
                BowlingScoreCard =
                [
                    new()
                    {
                        PlayerName = "Best",
                        CurrentStars = 6,
                        OversBowled = 2,
                        RunsConceded = 30,
                    },
                    new()
                    {
                        PlayerName = "Worst",
                        CurrentStars = 2,
                        OversBowled = 2,
                        RunsConceded = 10,
                    },
                    new()
                    {
                        PlayerName = "Good",
                        CurrentStars = 4,
                        OversBowled = 1,
                        RunsConceded = 9,
                    },
                ],
            },
            SecondInnings = new()
            {
                Number = 2,
                IsHomeTeam = true,
                TotalBalls = 24,
                TotalWickets = 5,
            },
        };

    /// <summary>The balls of the manager's innings. The manager plays the first ones, and the batsmen the rest.</summary>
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

    /// <param name="deviations">For each of the manager's choices, how many levels bolder it was than the
    /// advice.</param>
    static List<LossReason> GetReasons(Match match, params int[] deviations) =>
        new LossReasons(match, deviations).GetReasons();

    static List<string> GetTexts(Match match, params int[] deviations) =>
        GetReasons(match, deviations).ConvertAll(reason => reason.Text);

    [Theory]
    [InlineData(Tactics, "safer")]
    [InlineData(Match.Roulette, "wheel")]
    public void Team_that_was_all_out_too_early_gets_advice_on_batting(string type, string advice)
    {
        var texts = GetTexts(CreateLostMatch(type), deviations: 1);
        Assert.Contains(texts, text => text.Contains("6 balls left") && text.Contains(advice));
    }

    [Fact]
    public void Loss_reasons_recommend_more_overs_for_a_better_bowler_unless_he_is_tired()
    {
        var match = CreateLostMatch();
        var texts = GetTexts(match);
        Assert.Contains("Good is a better bowler than Worst, but bowled less.", texts);
        // the best bowler conceded the most runs, but couldn't have bowled more
        Assert.DoesNotContain(texts, text => text.Contains("Best"));

        match.FirstInnings.BowlingScoreCard.Single(bowler => bowler.PlayerName == "Good").FitnessBoost = -50;
        Assert.DoesNotContain(GetTexts(match), text => text.Contains("better bowler"));
    }

    /// <param name="deviation">How many levels bolder than advised the manager batted.</param>
    [Theory]
    [InlineData(Tactics, 24, 5, "safer", 1)]
    [InlineData(Tactics, 30, 1, "Attack earlier", -1)]
    [InlineData(Match.Chase, 120, 1, "Attack earlier", -1)]
    public void Loss_reasons_criticise_aggression_only_if_it_deviated_from_the_advice(
        string type,
        int balls,
        int wickets,
        string criticism,
        int deviation
    )
    {
        var match = CreateLostMatch(type);
        match.SecondInnings.TotalBalls = balls;
        match.SecondInnings.TotalWickets = wickets;
        Assert.Contains(GetTexts(match, 0, deviation), text => text.Contains(criticism));
        Assert.DoesNotContain(GetTexts(match, 0, -deviation), text => text.Contains(criticism));
    }

    [Fact]
    public void Loss_reasons_ignore_the_wheel_if_the_manager_hardly_used_it()
    {
        var match = CreateLostMatch(Match.Roulette);
        match.Events = CreateBalls(24, playedByManager: 24);
        Assert.Contains(GetTexts(match), text => text.Contains("wheel"));

        match.Events = CreateBalls(24, playedByManager: 1);
        Assert.DoesNotContain(GetTexts(match), text => text.Contains("wheel"));
    }

    [Fact]
    public void Loss_reasons_of_a_chase_judge_only_the_balls_that_the_manager_played()
    {
        var match = CreateLostMatch(Match.Chase);
        match.ManagerBatsWholeOvers = true;
        match.SecondInnings.TotalBalls = 66;

        match.Events = CreateBalls(66, playedByManager: 6, runsPerManagerBall: 2);
        Assert.StartsWith("You scored 12 runs off your own 6 balls.", GetTexts(match)[0]);

        match.Events = CreateBalls(66, playedByManager: 0);
        Assert.Contains("take control", GetTexts(match)[0]);
    }

    /// <summary>In a chase, the manager doesn't decide who plays and who bowls.</summary>
    [Fact]
    public void Loss_reasons_of_a_chase_ignore_tired_players_and_unused_bowlers()
    {
        var match = CreateLostMatch();
        match.HomeTeamPlayers = [new() { FitnessBoost = -1 }];
        var texts = GetTexts(match);
        Assert.Contains(texts, text => text.Contains("tired"));
        Assert.Contains(texts, text => text.Contains("better bowler"));

        match.Type = Match.Chase;
        texts = GetTexts(match);
        Assert.DoesNotContain(texts, text => text.Contains("tired"));
        Assert.DoesNotContain(texts, text => text.Contains("better bowler"));
    }

    /// <summary>The bowler mostly aims at the batsman's legs. Glances then gain stars, and drives gain none.</summary>
    [Theory]
    [InlineData(Drives, "0 of your 24 shots"), InlineData(Glances, "Good is a better bowler")]
    public void Loss_reasons_blame_the_aim_only_if_shots_were_aimed_badly(int sector, string firstReason)
    {
        var match = CreateLostMatch(Match.Aimed);
        var shot = new MatchEvent
        {
            InningsNumber = 2,
            EventType = "runs",
            Runs = 1,
            BowlerId = 2,
            FieldSegment = sector,
        };
        match.Events = [.. Enumerable.Repeat(shot, 24)];
        Assert.StartsWith(firstReason, GetTexts(match)[0]);
    }

    /// <summary>Sectors of the field to which a batsman can hit the ball.</summary>
    const int Glances = 0;
    const int Drives = 3;

    /// <summary>
    /// A manager who lost to a stronger opponent should choose an easier one next time, but can only do so on the
    /// ladder.
    /// </summary>
    [Theory]
    [InlineData(false, false, PageNames.FiveOverLadder)]
    [InlineData(true, false, PageNames.Training)]
    [InlineData(false, true, PageNames.Training)]
    public void Loss_to_a_stronger_opponent_links_to_the_ladder_or_to_training(
        bool isPoolMatch,
        bool isTourMatch,
        string page
    )
    {
        var match = CreateLostMatch();
        match.IsPoolMatch = isPoolMatch;
        match.IsWorldTourMatch = isTourMatch;
        match.AwayTeamPlayers = [new() { BattingStars = 9 }];

        var reason = Assert.Single(GetReasons(match), reason => reason.Text.Contains("stronger than your six"));
        Assert.Equal(page, reason.PageName);
    }

    [Fact]
    public void Opponent_rated_even_on_the_ladder_is_not_called_stronger()
    {
        var match = CreateLostMatch();
        match.AwayTeamPlayers = [new() { BattingStars = 5, BowlingStars = 0 }];

        Assert.InRange(Ladder.CalculateDifficulty(match), Ladder.EvenDifficulty, Ladder.HardDifficulty);
        Assert.DoesNotContain(GetTexts(match), text => text.Contains("stronger"));
    }

    /// <summary>
    /// The manager's players were better, but too tired. Their low fitness is reported as a reason of its own.
    /// </summary>
    [Fact]
    public void Opponent_with_fewer_stars_is_not_called_stronger()
    {
        var match = CreateLostMatch();
        match.HomeTeamPlayers = [new() { BattingStars = 9, FitnessBoost = -90 }];
        match.AwayTeamPlayers = [new() { BattingStars = 8 }];

        Assert.True(Ladder.CalculateDifficulty(match) > Ladder.HardDifficulty);
        Assert.DoesNotContain(GetTexts(match), text => text.Contains("stronger"));
    }

    [Theory]
    [InlineData(0, "You did nothing wrong."), InlineData(-2, "You held your batsmen back")]
    public void Manager_is_cleared_of_blame_only_if_no_mistake_was_made(int deviation, string onlyReason)
    {
        var match = CreateLostMatch();
        match.FirstInnings.BowlingScoreCard = [];
        match.SecondInnings.TotalBalls = 30;
        match.SecondInnings.TotalWickets = 4;

        string text = Assert.Single(GetTexts(match, deviation));
        Assert.StartsWith(onlyReason, text);
    }

    [Fact]
    public void Loss_reasons_point_out_a_better_player_missing_from_the_six()
    {
        var reasons = new LossReasons(CreateLostMatch(), [], lineupAdvice: "A could replace B in your six");
        Assert.Contains(reasons.GetReasons(), reason => reason.PageName == PageNames.FiveOverLineup);
    }
}
