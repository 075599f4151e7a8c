using Vantrel.Core;

namespace Vantrel.Server.Tests;

public class DefeatAnalysisTests
{
    const int AsNeeded = 5;
    const int AsProposed = 6;

    readonly Match match = new()
    {
        HomeTeamId = 1,
        HomeTeamName = "Ours",
        AwayTeamId = 2,
        AwayTeamName = "Theirs",
        TotalOvers = 20,
        MaxWickets = 10,
        HomeTeamPlayers = Side(1),
        AwayTeamPlayers = Side(101),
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
            TotalBalls = 120,
        },
        SecondInnings = new()
        {
            Number = 2,
            TotalRuns = 130,
            TotalBalls = 120,
            TotalWickets = 6,
            IsHomeTeam = true,
        },
    };

    /// <summary>A team of six batsmen and five bowlers.</summary>
    static List<Player> Side(int firstId) =>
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

    List<LossReason> GetReasons(bool hasExtremes = true)
    {
        foreach (var innings in new[] { match.FirstInnings, match.SecondInnings })
        {
            var (bat, field) = innings.IsHomeTeam
                ? (match.HomeTeamPlayers, match.AwayTeamPlayers)
                : (match.AwayTeamPlayers, match.HomeTeamPlayers);
            innings.BattingScoreCard = bat.ConvertAll(player => new MatchBattingRecord
            {
                PlayerId = player.Id,
                PlayerName = player.Name,
                RunsScored = 10 + player.Id % 100,
                IsWaiting = false,
            });
            innings.BowlingScoreCard = field.ConvertAll(player => new MatchBowlingRecord
            {
                PlayerId = player.Id,
                PlayerName = player.Name,
                RunsConceded = 20 + player.Id % 100,
            });
        }
        return new DefeatAnalysis(match, clubId: 1).GetReasons(hasExtremes);
    }

    [Theory]
    [InlineData(1, 130, "You'd win 8 of 10 matches like this. 41 more runs would have won it.")]
    [InlineData(0, 167, "You'd win 5 of 10 matches like this. You were just a four short.")]
    [InlineData(-1, 166, "They're stronger, and win 8 of 10 matches like this. You were just a six short.")]
    public void Loss_reasons_start_with_the_chance_of_winning_such_a_match(int starsAhead, int runs, string words)
    {
        foreach (var player in match.HomeTeamPlayers)
        {
            player.BattingStars += starsAhead;
            player.BowlingStars += starsAhead;
        }
        match.SecondInnings.TotalRuns = runs;
        Assert.Equal(words, GetReasons()[0].Text);
    }

    [Fact]
    public void Loss_reasons_name_a_player_to_train_or_replace()
    {
        Assert.Equal("P. 1 was out for 11. Train him, or find a better batsman.", GetReasons()[1].Text);
        match.FirstInnings.TotalRuns = 200;
        match.SecondInnings.TotalRuns = 180;
        Assert.Equal("P. 11 went for 31 runs. Train him, or find a better bowler.", GetReasons()[1].Text);
    }

    [Fact]
    public void Loss_reasons_list_the_managers_mistakes_before_weak_players()
    {
        match.HomeTeamPlayers[5].BowlingStars = match.HomeTeamPlayers[5].BattingStars = 6;
        Assert.Equal(
            [
                "P. 6 is a better bowler than P. 7, and could bowl more overs.",
                "P. 6 is a better batsman than P. 1, but came in after him.",
            ],
            GetReasons().Skip(1).Select(reason => reason.Text)
        );
        match.PitchDetails.Spin = 130;
        Assert.StartsWith("On that pitch it pays to bat first.", GetReasons()[1].Text);
    }

    [Fact]
    public void Loss_reasons_link_to_the_gym_if_players_were_tired()
    {
        foreach (var player in match.HomeTeamPlayers)
            player.FitnessBatBoostPercentage = -25;
        var reason = GetReasons()[1];
        Assert.StartsWith("All of your eleven were tired. Rested, you'd win 50 of 100 such matches", reason.Text);
        Assert.Equal(PageNames.Gym, reason.PageName);
    }

    /// <summary>With 10 wickets lost, the team is all out after 18 of 20 overs. With 5, it bats for all 20.</summary>
    [Theory]
    [InlineData(5, Aggression.Neutral, false, "bolder"), InlineData(5, Aggression.Aggressive, false, "")]
    [InlineData(5, Aggression.Aggressive, true, "bolder"), InlineData(5, Aggression.UltraAggressive, true, "")]
    [InlineData(10, Aggression.UltraAggressive, true, "calmer"), InlineData(10, Aggression.Aggressive, true, "")]
    [InlineData(5, AsNeeded, true, ""), InlineData(10, AsNeeded, true, ""), InlineData(5, AsProposed, true, "")]
    public void Loss_reasons_blame_only_aggression_levels_that_the_manager_could_change(
        int wickets,
        int level,
        bool hasExtremes,
        string advice
    )
    {
        match.HomeTeamMatchOrder.SetAggressionValues(
            level == AsProposed ? AutoLineup.DefaultBattingPlan(hasExtremes) : [.. Enumerable.Repeat(level, 5)]
        );
        match.SecondInnings.TotalBalls = wickets == 10 ? 108 : 120;
        match.SecondInnings.TotalWickets = wickets;
        var blamed = GetReasons(hasExtremes).Find(reason => reason.Text.Contains("batting in your line-up"));
        Assert.Equal(advice != "", blamed != null);
        Assert.Contains(advice, blamed?.Text ?? "");
    }

    [Fact]
    public void Loss_reasons_blame_bold_phases_even_if_the_others_are_left_to_the_batsmen()
    {
        match.HomeTeamMatchOrder.SetAggressionValues([
            Aggression.UltraAggressive,
            Aggression.UltraAggressive,
            Aggression.UltraAggressive,
            AsNeeded,
            AsNeeded,
        ]);
        match.SecondInnings.TotalBalls = 108;
        match.SecondInnings.TotalWickets = 10;
        Assert.Contains("calmer", GetReasons()[1].Text);
    }
}
