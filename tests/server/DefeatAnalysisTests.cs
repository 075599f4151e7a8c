using Vantrel.Core;

namespace Vantrel.Server.Tests;

/// <summary>
/// Tests the reasons that a manager is given for a defeat. In each test, the manager's side bats second and fails to
/// reach the other side's runs.
/// </summary>
public class DefeatAnalysisTests
{
    /// <summary>A value for the aggression of a phase: the batsmen decide for themselves.</summary>
    const int AsNeeded = 5;

    const int AllWickets = 10;
    const int AllBalls = 120;

    readonly Match match = new()
    {
        HomeTeamId = 1,
        HomeTeamName = "Ours",
        AwayTeamId = 2,
        AwayTeamName = "Theirs",
        TotalOvers = 20,
        MaxWickets = AllWickets,
        HomeTeamPlayers = CreateSide(1),
        AwayTeamPlayers = CreateSide(101),
        HomeTeamMatchOrder = new()
        {
            Toss = 1,
            WicketKeeperId = 1,
            PlannedOvers = [.. Enumerable.Range(0, 20).Select(over => PlannedOver.Create(over + 1, 11 - over % 5))],
        },
        FirstInnings = new()
        {
            Number = 1,
            TotalRuns = 170,
            TotalBalls = AllBalls,
        },
        SecondInnings = new()
        {
            Number = 2,
            TotalRuns = 130,
            TotalBalls = AllBalls,
            TotalWickets = 6,
            IsHomeTeam = true,
        },
    };

    /// <summary>The runs of the first batsman, and the balls that each of them has faced.</summary>
    int firstRuns = 11,
        ballsFaced = 10;

    /// <summary>The player of the manager's side whom another club has lent for the match. 0 if there is none.</summary>
    int guestId;

    /// <summary>A side of six batsmen and five bowlers, in its batting order.</summary>
    static List<Player> CreateSide(int firstId) =>
        [
            .. Enumerable
                .Range(0, 11)
                .Select(i => new Player
                {
                    Id = firstId + i,
                    Name = $"Player {firstId + i}",
                    BattingStars = i < 6 ? 4 : 1,
                    BowlingStars = i < 6 ? 1 : 4,
                    BowlingStyle = "Right-arm fast",
                }),
        ];

    /// <summary>
    /// Completes the scorecards, and returns the reasons for the defeat. Each player has scored one run more than the
    /// one before him, and conceded one more too.
    /// </summary>
    List<LossReason> GetReasons(bool hasExtremes = true)
    {
        foreach (var innings in new[] { match.FirstInnings, match.SecondInnings })
        {
            var (batting, fielding) = innings.IsHomeTeam
                ? (match.HomeTeamPlayers, match.AwayTeamPlayers)
                : (match.AwayTeamPlayers, match.HomeTeamPlayers);
            innings.BattingScoreCard = batting.ConvertAll(player => new MatchBattingRecord
            {
                PlayerId = player.Id,
                PlayerName = player.Name,
                RunsScored = firstRuns + player.Id % 100 - 1,
                BallsFaced = ballsFaced,
                IsWaiting = false,
            });
            innings.BowlingScoreCard = fielding.ConvertAll(player => new MatchBowlingRecord
            {
                PlayerId = player.Id,
                PlayerName = player.Name,
                RunsConceded = 20 + player.Id % 100,
            });
        }
        var squad = match.HomeTeamPlayers.Select(player => player.Id).Where(id => id != guestId);
        return new DefeatAnalysis(match, clubId: 1).GetReasons(hasExtremes, [.. squad]);
    }

    /// <summary>The reason after the first one, which only states the chance of winning.</summary>
    string GetMainReason() => GetReasons()[1].Text;

    /// <summary>The stronger side can lose a match through bad luck.</summary>
    [Theory]
    [InlineData(1, "You could win 8 of 10 matches like this.")]
    [InlineData(0, "You could win 5 of 10 matches like this.")]
    [InlineData(-1, "They're stronger, and win 8 of 10 matches like this.")]
    public void Loss_reasons_start_with_the_chance_of_winning_such_a_match(int starsAhead, string chance)
    {
        ImprovePlayers(starsAhead);

        Assert.StartsWith(chance, GetReasons()[0].Text);
    }

    /// <summary>171 runs would have won the match. A single good hit earns four or six.</summary>
    [Theory]
    [InlineData(130, " 41 more runs would have won it.")]
    [InlineData(166, " You were just a six short.")]
    [InlineData(167, " You were just a four short.")]
    public void Loss_reasons_tell_how_many_runs_were_missing(int runs, string missingRuns)
    {
        match.FirstInnings.TotalRuns = 170;
        match.SecondInnings.TotalRuns = runs;

        Assert.EndsWith(missingRuns, GetReasons()[0].Text);
    }

    /// <summary>The side has scored 130 runs off 120 balls. Whoever was slower than that isn't praised.</summary>
    [Theory]
    [InlineData(40, " P. 11's 70 deserved better.")]
    [InlineData(70, " 41 more runs would have won it.")]
    public void Loss_reasons_praise_a_batsman_who_was_fast_enough(int balls, string consolation)
    {
        firstRuns = 60;
        ballsFaced = balls;

        Assert.EndsWith(consolation, GetReasons()[0].Text);
    }

    /// <summary>Makes the manager's players better than those of the other side, or worse if the number is negative.</summary>
    void ImprovePlayers(int stars)
    {
        foreach (var player in match.HomeTeamPlayers)
        {
            player.BattingStars += stars;
            player.BowlingStars += stars;
        }
    }

    /// <summary>The first player of the manager's side has scored the fewest runs.</summary>
    [Theory]
    [InlineData(1, "P. 1 was out for 11. Train him, or find a keeper who bats better.")]
    [InlineData(2, "P. 1 was out for 11. Train him, or find a better batsman.")]
    public void Loss_reasons_blame_a_batsman_if_there_were_few_runs(int keeperId, string reason)
    {
        match.HomeTeamMatchOrder.WicketKeeperId = keeperId;
        match.FirstInnings.TotalRuns = 150;
        match.SecondInnings.TotalRuns = 130;

        Assert.Equal(reason, GetMainReason());
    }

    /// <summary>A batsman who is better than the others needn't be trained or replaced after one bad day.</summary>
    [Fact]
    public void Loss_reasons_excuse_a_good_batsman_who_scored_the_fewest_runs()
    {
        match.FirstInnings.TotalRuns = 150;
        match.SecondInnings.TotalRuns = 130;
        GetPlayer(1).BattingStars = 5;

        Assert.Equal("P. 1 was out for 11. Even good batsmen have such days.", GetMainReason());
    }

    /// <summary>If all batsmen have scored well, the runs were conceded.</summary>
    [Fact]
    public void Loss_reasons_do_not_blame_a_batsman_with_many_runs()
    {
        firstRuns = 42;
        match.FirstInnings.TotalRuns = 150;
        match.SecondInnings.TotalRuns = 130;

        Assert.Equal("P. 11 went for 31 runs. Train him, or find a better bowler.", GetMainReason());
    }

    /// <summary>Only players of the manager's own club can be trained.</summary>
    [Fact]
    public void Loss_reasons_do_not_blame_a_guest()
    {
        guestId = 1;
        match.FirstInnings.TotalRuns = 150;
        match.SecondInnings.TotalRuns = 130;

        Assert.StartsWith("P. 2 was out for 12.", GetMainReason());
    }

    /// <summary>The last player of the manager's side has conceded the most runs.</summary>
    [Fact]
    public void Loss_reasons_blame_a_bowler_if_there_were_many_runs()
    {
        match.FirstInnings.TotalRuns = 200;
        match.SecondInnings.TotalRuns = 180;

        Assert.Equal("P. 11 went for 31 runs. Train him, or find a better bowler.", GetMainReason());
    }

    [Fact]
    public void Loss_reasons_name_a_good_bowler_who_did_not_bowl()
    {
        LeaveOutBestBowler();
        Assert.Equal("P. 6 is a better bowler than P. 7, and could bowl more overs.", GetMainReason());
    }

    [Fact]
    public void Loss_reasons_name_a_good_batsman_who_came_in_too_late()
    {
        LetBestBatsmanComeInLate();
        Assert.Equal("P. 6 is a better batsman than P. 1, but was lower in the order.", GetMainReason());
    }

    /// <summary>The first reason states the chance of winning, so there are three in all.</summary>
    [Fact]
    public void Loss_reasons_name_only_two_of_three_faults()
    {
        BowlFirstOnPitchForSpinners();
        LeaveOutBestBowler();
        LetBestBatsmanComeInLate();

        var reasons = GetReasons();

        Assert.Equal(3, reasons.Count);
        Assert.Contains("it pays to bat first", reasons[1].Text);
        Assert.Contains("is a better bowler", reasons[2].Text);
    }

    void BowlFirstOnPitchForSpinners()
    {
        const int BowlFirst = 1;
        match.HomeTeamMatchOrder.Toss = BowlFirst;
        match.PitchDetails.Spin = 130;
    }

    /// <summary>The sixth player doesn't bowl, although he is better than the seventh, who does.</summary>
    void LeaveOutBestBowler() => (GetPlayer(6).BowlingStars, GetPlayer(7).BowlingStars) = (6, 3);

    /// <summary>The sixth player is the best batsman, and much better than the first.</summary>
    void LetBestBatsmanComeInLate() => (GetPlayer(6).BattingStars, GetPlayer(1).BattingStars) = (6, 3);

    /// <param name="position">The player's position in the batting order of the manager's side, from 1.</param>
    Player GetPlayer(int position) => match.HomeTeamPlayers[position - 1];

    /// <summary>A pitch helps spinners more and more during a match, so the other side should bat last on it.</summary>
    [Fact]
    public void Loss_reasons_begin_with_a_wrong_decision_at_the_toss()
    {
        BowlFirstOnPitchForSpinners();
        Assert.StartsWith("On that pitch it pays to bat first.", GetMainReason());
    }

    /// <summary>Until batsmen are allowed to slog, their side does better in a chase on any pitch.</summary>
    [Fact]
    public void Loss_reasons_do_not_advise_new_managers_to_bat_first()
    {
        BowlFirstOnPitchForSpinners();
        Assert.DoesNotContain(GetReasons(hasExtremes: false), reason => reason.Text.Contains("bat first"));
    }

    /// <summary>Both sides have equally good players, so each would win half of the matches if all were rested.</summary>
    [Fact]
    public void Loss_reasons_link_to_the_gym_if_players_were_tired()
    {
        foreach (var player in match.HomeTeamPlayers)
            player.FitnessBatBoostPercentage = -25;

        // the first reason only states the chance of winning
        var reason = GetReasons()[1];

        Assert.StartsWith("All of your eleven were tired. Rested, you'd win 50 of 100 such matches", reason.Text);
        Assert.Equal(PageNames.Gym, reason.PageName);
    }

    void LoseAllWicketsBeforeTheEnd()
    {
        match.SecondInnings.TotalWickets = AllWickets;
        match.SecondInnings.TotalBalls = AllBalls - 12;
    }

    void KeepHalfOfTheWickets()
    {
        match.SecondInnings.TotalWickets = AllWickets / 2;
        match.SecondInnings.TotalBalls = AllBalls;
    }

    /// <summary>Sets how boldly the manager's side bats in each of the five phases of an innings.</summary>
    void SetAggression(int level) => match.HomeTeamMatchOrder.SetAggressionValues([level, level, level, level, level]);

    /// <summary>A side that keeps half of its wickets could have taken more risks.</summary>
    [Fact]
    public void Loss_reasons_advise_bolder_batting_if_many_wickets_were_left()
    {
        SetAggression(Aggression.Neutral);
        KeepHalfOfTheWickets();

        var reason = Assert.Single(GetReasons(hasExtremes: false), IsAboutAggression);

        Assert.Contains("bolder", reason.Text);
    }

    /// <summary>A side that is all out can't use the overs that are left.</summary>
    [Fact]
    public void Loss_reasons_advise_calmer_batting_if_the_side_was_all_out_early()
    {
        SetAggression(Aggression.UltraAggressive);
        LoseAllWicketsBeforeTheEnd();

        var reason = Assert.Single(GetReasons(), IsAboutAggression);

        Assert.Contains("calmer", reason.Text);
    }

    /// <summary>New managers haven't unlocked ultra-aggressive batting, the boldest of all, yet.</summary>
    [Theory]
    [InlineData(Aggression.Aggressive, false, false)]
    [InlineData(Aggression.Aggressive, true, true)]
    [InlineData(Aggression.UltraAggressive, true, false)]
    public void Loss_reasons_advise_bolder_batting_only_if_a_bolder_level_is_unlocked(
        int level,
        bool hasUnlockedBoldest,
        bool isAdvised
    )
    {
        SetAggression(level);
        KeepHalfOfTheWickets();

        var reasons = GetReasons(hasExtremes: hasUnlockedBoldest);

        Assert.Equal(isAdvised, reasons.Exists(reason => reason.Text.Contains("bolder")));
        Assert.Equal(isAdvised, reasons.Exists(IsAboutAggression));
    }

    [Fact]
    public void Loss_reasons_do_not_blame_a_side_that_was_all_out_without_bold_batting()
    {
        SetAggression(Aggression.Neutral);
        LoseAllWicketsBeforeTheEnd();

        Assert.DoesNotContain(GetReasons(), IsAboutAggression);
    }

    [Fact]
    public void Loss_reasons_do_not_blame_cautious_batsmen_who_decided_for_themselves()
    {
        SetAggression(AsNeeded);
        KeepHalfOfTheWickets();

        Assert.DoesNotContain(GetReasons(), IsAboutAggression);
    }

    [Fact]
    public void Loss_reasons_do_not_blame_bold_batsmen_who_decided_for_themselves()
    {
        SetAggression(AsNeeded);
        LoseAllWicketsBeforeTheEnd();

        Assert.DoesNotContain(GetReasons(), IsAboutAggression);
    }

    static bool IsAboutAggression(LossReason reason) => reason.Text.Contains("batting in your line-up");

    /// <summary>The server proposes how boldly to bat, and can't blame a manager who follows its advice.</summary>
    [Fact]
    public void Loss_reasons_do_not_blame_the_aggression_that_the_server_has_proposed()
    {
        var proposedPlan = AutoLineup.CreateDefaultBattingPlan(hasExtremes: true);
        match.HomeTeamMatchOrder.SetAggressionValues(proposedPlan);

        KeepHalfOfTheWickets(); // other sides are told to bat more boldly in this case

        Assert.DoesNotContain(GetReasons(), IsAboutAggression);
    }

    /// <summary>For each of the five phases of an innings, managers can decide how boldly to bat.</summary>
    [Fact]
    public void Loss_reasons_advise_calmer_batting_even_if_the_last_two_phases_were_left_to_the_batsmen()
    {
        const int Bold = Aggression.UltraAggressive;
        match.HomeTeamMatchOrder.SetAggressionValues([Bold, Bold, Bold, AsNeeded, AsNeeded]);

        LoseAllWicketsBeforeTheEnd();

        Assert.Contains("calmer", GetMainReason());
    }
}
