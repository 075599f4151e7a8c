namespace Vantrel.Server.Tests;

public class LossReasonsTests
{
    /// <summary>
    /// A lost match: the manager's team was all out after four overs, and its best bowler conceded the most runs.
    /// </summary>
    static Match CreateLostMatch(string type) =>
        new()
        {
            Type = type,
            HomeTeamId = 1,
            AwayTeamId = 2,
            WinnerTeamId = 2,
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

    /// <param name="deviations">For each of the manager's choices, how many levels bolder it was than the
    /// advice.</param>
    static List<LossReason> ReasonsOf(Match match, params int[] deviations) =>
        new LossReasons(match, deviations).GetReasons();

    [Theory]
    [InlineData("", "safer")]
    [InlineData(Match.Roulette, "wheel")]
    public void Advice_after_a_loss_addresses_the_actual_mistakes(string type, string advice)
    {
        string[] messages = [.. ReasonsOf(CreateLostMatch(type), 1).Select(reason => reason.Text)];
        Assert.Contains(messages, text => text.Contains("6 balls left") && text.Contains(advice));
        Assert.Contains("Good is a better bowler than Worst, but bowled less.", messages);
        Assert.DoesNotContain(messages, text => text.Contains("Best"));
    }

    [Fact]
    public void Loss_reasons_never_recommend_more_overs_for_a_tired_bowler()
    {
        var match = CreateLostMatch("");
        match.FirstInnings.BowlingScoreCard[^1].FitnessBoost = -50;
        Assert.DoesNotContain(ReasonsOf(match), reason => reason.Text.Contains("better bowler"));
    }

    [Theory]
    [
        InlineData("", 24, 5, "safer", 1),
        InlineData("", 30, 1, "Attack earlier", -1),
        InlineData(Match.Chase, 120, 1, "Attack earlier", -1)
    ]
    public void Loss_reasons_criticise_aggression_only_if_it_deviated_from_the_advice(
        string type,
        int balls,
        int wickets,
        string words,
        int deviation
    )
    {
        var match = CreateLostMatch(type);
        match.SecondInnings.TotalBalls = balls;
        match.SecondInnings.TotalWickets = wickets;
        Assert.Contains(ReasonsOf(match, 0, deviation), reason => reason.Text.Contains(words));
        Assert.DoesNotContain(ReasonsOf(match, 0, -deviation), reason => reason.Text.Contains(words));
    }

    [Fact]
    public void Loss_reasons_ignore_the_wheel_if_the_manager_hardly_used_it()
    {
        var match = CreateLostMatch(Match.Roulette);
        match.Events =
        [
            .. Enumerable
                .Range(0, 24)
                .Select(ball => new MatchEvent
                {
                    InningsNumber = 2,
                    EventType = "runs",
                    IsOwn = ball == 0,
                }),
        ];
        Assert.DoesNotContain(ReasonsOf(match), reason => reason.Text.Contains("wheel"));
    }

    [Fact]
    public void Loss_reasons_of_a_chase_mention_only_the_managers_own_balls()
    {
        var match = CreateLostMatch(Match.Chase);
        match.ManagerBatsWholeOvers = true;
        match.PlayersPerSide = 11;
        match.HomeTeamPlayers = [new() { FitnessBoost = -1 }];
        match.SecondInnings.TotalBalls = 66;
        // the manager plays the first six balls, and leaves the others to the batsmen
        match.Events =
        [
            .. Enumerable
                .Range(0, 66)
                .Select(ball => new MatchEvent
                {
                    InningsNumber = 2,
                    EventType = "runs",
                    Runs = ball < 6 ? 2 : 1,
                    IsOwn = ball < 6,
                }),
        ];
        string[] messages = [.. ReasonsOf(match).Select(reason => reason.Text)];
        Assert.StartsWith("You scored 12 runs off your own 6 balls.", messages[0]);
        Assert.DoesNotContain(messages, text => text.Contains("tired") || text.Contains("better bowler"));

        foreach (var ball in match.Events)
            ball.IsOwn = false;
        Assert.Contains("take control", ReasonsOf(match)[0].Text);
    }

    /// <summary>
    /// The bowler mostly aims at the batsman's legs. Shots to sector 0, the glances, then gain stars, and those to
    /// sector 3, the drives, gain none.
    /// </summary>
    [Theory]
    [InlineData(3, "0 of your 24 shots"), InlineData(0, "Good is a better bowler")]
    public void Loss_reasons_blame_the_aim_only_if_shots_were_aimed_badly(int sector, string first)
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
        Assert.StartsWith(first, ReasonsOf(match)[0].Text);
    }

    /// <summary>
    /// A manager who lost to a stronger opponent should choose an easier one next time, but can only do so on the
    /// ladder.
    /// </summary>
    [Theory]
    [
        InlineData(false, false, PageNames.FiveOverLadder),
        InlineData(true, false, PageNames.Training),
        InlineData(false, true, PageNames.Training)
    ]
    public void Loss_to_a_stronger_opponent_links_to_the_ladder_or_to_training(
        bool isPoolMatch,
        bool isTourMatch,
        string page
    )
    {
        var match = CreateLostMatch("");
        match.IsPoolMatch = isPoolMatch;
        match.IsWorldTourMatch = isTourMatch;
        match.AwayTeamPlayers = [new() { BattingStars = 9 }];
        match.PlayersPerSide = FiveOverSides.Size;
        Assert.Contains(ReasonsOf(match), reason =>
            reason.Text.Contains("stronger than your six") && reason.PageName == page
        );
    }

    [Fact]
    public void Opponent_rated_even_on_the_ladder_is_not_called_stronger()
    {
        var match = CreateLostMatch("");
        match.AwayTeamPlayers = [new() { BattingStars = 5, BowlingStars = 0 }];
        match.PlayersPerSide = FiveOverSides.Size;
        Assert.InRange(Ladder.Difficulty(match), Ladder.EvenDifficulty, Ladder.HardDifficulty);
        Assert.DoesNotContain(ReasonsOf(match), reason => reason.Text.Contains("stronger"));
    }

    /// <summary>
    /// The manager's players were better, but too tired. Their low fitness is reported as a reason of its own.
    /// </summary>
    [Fact]
    public void Opponent_with_fewer_stars_is_not_called_stronger()
    {
        var match = CreateLostMatch("");
        match.PlayersPerSide = FiveOverSides.Size;
        match.HomeTeamPlayers = [new() { BattingStars = 9, FitnessBoost = -90 }];
        match.AwayTeamPlayers = [new() { BattingStars = 8 }];
        Assert.True(Ladder.Difficulty(match) > Ladder.HardDifficulty);
        Assert.DoesNotContain(ReasonsOf(match), reason => reason.Text.Contains("stronger"));
    }

    [Theory]
    [InlineData("You did nothing wrong.", 0), InlineData("You held your batsmen back", -2)]
    public void Manager_is_cleared_of_blame_only_if_no_mistake_was_made(string words, int deviation)
    {
        var match = CreateLostMatch("");
        match.FirstInnings.BowlingScoreCard = [];
        match.SecondInnings.TotalBalls = 30;
        match.SecondInnings.TotalWickets = 4;
        Assert.StartsWith(words, Assert.Single(ReasonsOf(match, deviation)).Text);
    }

    [Fact]
    public void Loss_reasons_point_out_a_better_player_missing_from_the_six()
    {
        var match = CreateLostMatch("");
        match.PlayersPerSide = FiveOverSides.Size;
        Assert.Contains(new LossReasons(match, [], "A could replace B in your six").GetReasons(), reason =>
            reason.PageName == PageNames.FiveOverLineup
        );
    }
}
