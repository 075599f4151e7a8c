namespace Vantrel.Server.Tests;

public class LossReasonsTests
{
    /// <summary>The manager's side was all out after four overs; his best bowler gave away most runs.</summary>
    static Match Lost(string type) => new()
    {
        Type = type, HomeTeamId = 1, AwayTeamId = 2, WinnerTeamId = 2,
        FirstInnings = new()
        {
            IsHomeTeam = false, TotalBalls = 30,
            BowlingScoreCard =
            [
                new() { PlayerName = "Best", BallPower = 6, OversBowled = 2, RunsConceded = 30 },
                new() { PlayerName = "Worst", BallPower = 2, OversBowled = 2, RunsConceded = 10 },
                new() { PlayerName = "Good", BallPower = 4, OversBowled = 1, RunsConceded = 9 },
            ],
        },
        SecondInnings = new()
        {
            Number = 2, IsHomeTeam = true, TotalBalls = 24, TotalWickets = 5,
        },
    };

    /// <param name="strayed">How much more boldly than advised the manager had his batsmen play, one choice after the other.</param>
    static List<LossReasonDataRow> ReasonsOf(Match match, params int[] strayed) => new LossReasons(match, strayed).Tell();

    [Theory]
    [InlineData("", "calmly")]
    [InlineData(Match.Roulette, "wheel")]
    public void What_is_advised_fits_what_has_happened(string type, string advice)
    {
        string[] said = [.. ReasonsOf(Lost(type), 1).Select(reason => reason.TextMessage)];
        Assert.Contains(said, text => text.Contains("6 balls to spare") && text.Contains(advice));
        Assert.Contains("Good is a better bowler than Worst, and bowled less.", said);
        Assert.DoesNotContain(said, text => text.Contains("Best"));
    }

    [Fact]
    public void Nobody_is_told_to_have_tired_bowlers_bowl_more()
    {
        var match = Lost("");
        match.FirstInnings.BowlingScoreCard[^1].FitnessBoost = -50;
        Assert.DoesNotContain(ReasonsOf(match), reason => reason.TextMessage.Contains("better bowler"));
    }

    [Theory]
    [InlineData("", 24, 5, "calmly", 1), InlineData("", 30, 1, "Attack earlier", -1), InlineData(Match.Chase, 120, 1, "Attack earlier", -1)]
    public void Only_who_hasnt_followed_the_advice_is_told_to_play_more_calmly_or_boldly(string type, int balls, int wickets, string words, int strayed)
    {
        var match = Lost(type);
        (match.SecondInnings.TotalBalls, match.SecondInnings.TotalWickets) = (balls, wickets);
        Assert.Contains(ReasonsOf(match, 0, strayed), reason => reason.TextMessage.Contains(words));
        Assert.DoesNotContain(ReasonsOf(match, 0, -strayed), reason => reason.TextMessage.Contains(words));
    }

    [Fact]
    public void Who_has_left_the_wheel_alone_is_not_told_to_stop_it_better_or_to_leave_it_alone()
    {
        var match = Lost(Match.Roulette);
        match.Events = [.. Enumerable.Range(0, 24).Select(ball => new MatchEvent { Inning = 2, EventType = "runs", IsOwn = ball == 0 })];
        Assert.DoesNotContain(ReasonsOf(match), reason => reason.TextMessage.Contains("wheel"));
    }

    [Fact]
    public void After_a_chase_only_what_he_bats_himself_is_his_to_do_better()
    {
        var match = Lost(Match.Chase);
        (match.ShowLongOverMatch, match.MaxNumberOfPlayers, match.HomeTeamPlayers) = (true, 11, [new() { FitnessBoost = -1 }]);
        match.SecondInnings.TotalBalls = 66;
        // the second six he has left to his batsmen
        match.Events =
            [.. Enumerable.Range(0, 66).Select(ball => new MatchEvent { Inning = 2, EventType = "runs", Runs = ball < 6 ? 2 : 1, IsOwn = ball < 6 })];
        string[] said = [.. ReasonsOf(match).Select(reason => reason.TextMessage)];
        Assert.StartsWith("Your own 6 balls brought 12 runs.", said[0]);
        Assert.DoesNotContain(said, text => text.Contains("tired") || text.Contains("better bowler"));

        foreach (var ball in match.Events) ball.IsOwn = false;
        Assert.Contains("take control", ReasonsOf(match)[0].TextMessage);
    }

    /// <summary>The bowler likes to aim at the legs: glances gain stars then, and drives none.</summary>
    [Theory]
    [InlineData(3, "0 of your 24 shots"), InlineData(0, "Good is a better bowler")]
    public void Where_every_ball_is_aimed_only_the_aim_is_blamed(int sector, string first)
    {
        var match = Lost(Match.Aimed);
        var shot = new MatchEvent { Inning = 2, EventType = "runs", Runs = 1, BowlerId = 2, FieldSegment = sector };
        match.Events = [.. Enumerable.Repeat(shot, 24)];
        Assert.StartsWith(first, ReasonsOf(match)[0].TextMessage);
    }

    /// <summary>Only on the ladder does he choose whom he plays.</summary>
    [Theory]
    [InlineData(false, false, PageNames.F5Ladder), InlineData(true, false, PageNames.Training), InlineData(false, true, PageNames.Training)]
    public void Who_was_outmatched_is_sent_where_he_can_change_it(bool isOfPool, bool isOfTour, string page)
    {
        var match = Lost("");
        (match.IsF5PoolMatch, match.IsUndergoingWorldTour, match.AwayTeamPlayers) = (isOfPool, isOfTour, [new() { BattingStars = 9 }]);
        match.MaxNumberOfPlayers = Sixes.Size;
        Assert.Contains(ReasonsOf(match), reason => reason.TextMessage.Contains("stronger than your six") && reason.PrefabPath == page);
    }

    [Fact]
    public void Nobody_is_too_strong_whom_the_ladder_calls_even()
    {
        var match = Lost("");
        (match.AwayTeamPlayers, match.MaxNumberOfPlayers) = ([new() { BattingStars = 5, BowlingStars = 0 }], Sixes.Size);
        Assert.InRange(Ladder.Difficulty(match), Ladder.Even, Ladder.Harder);
        Assert.DoesNotContain(ReasonsOf(match), reason => reason.TextMessage.Contains("stronger"));
    }

    /// <summary>What the day has made of his own players is another reason.</summary>
    [Fact]
    public void Nobody_is_too_strong_who_has_fewer_stars()
    {
        var match = Lost("");
        match.MaxNumberOfPlayers = Sixes.Size;
        (match.HomeTeamPlayers, match.AwayTeamPlayers) = ([new() { BattingStars = 9, FitnessBoost = -90 }], [new() { BattingStars = 8 }]);
        Assert.True(Ladder.Difficulty(match) > Ladder.Harder);
        Assert.DoesNotContain(ReasonsOf(match), reason => reason.TextMessage.Contains("stronger"));
    }

    [Theory]
    [InlineData("You did nothing wrong.", 0), InlineData("You held your batsmen back", -2)]
    public void Only_who_has_done_nothing_badly_hears_so(string words, int strayed)
    {
        var match = Lost("");
        (match.FirstInnings.BowlingScoreCard, match.SecondInnings.TotalBalls, match.SecondInnings.TotalWickets) = ([], 30, 4);
        Assert.StartsWith(words, Assert.Single(ReasonsOf(match, strayed)).TextMessage);
    }

    [Fact]
    public void Whoever_has_left_a_better_player_out_of_his_six_is_led_to_him()
    {
        var match = Lost("");
        match.MaxNumberOfPlayers = Sixes.Size;
        Assert.Contains(new LossReasons(match, [], "A could replace B in your six").Tell(), reason => reason.PrefabPath == PageNames.F5Lineup);
    }
}
