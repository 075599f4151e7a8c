namespace Vantrel.Core.Tests;

/// <summary>Tests which aggression level the assistant recommends at various moments of the second innings.</summary>
public class AggressionAdviceTests
{
    /// <summary>Aggressive batsmen score faster, but also get out more often.</summary>
    [Theory]
    [InlineData(1, 18, Aggression.Neutral)]
    [InlineData(40, 24, Aggression.UltraAggressive)]
    [InlineData(30, 6, Aggression.UltraAggressive)]
    public void Batsmen_are_advised_to_attack_if_they_need_many_runs(int runsNeeded, int ballsLeft, int advisedLevel)
    {
        var match = CreateMatch(managerBats: true, runsNeeded, ballsLeft, wickets: 1);
        Assert.Equal(advisedLevel, AggressionAdvice.For(match));
    }

    /// <summary>Defensive bowlers concede fewer runs, and aggressive ones take more wickets.</summary>
    [Theory]
    [InlineData(20, 18, Aggression.Defensive)] // the opponent must not get these runs
    [InlineData(74, 12, Aggression.Aggressive)] // the opponent can't get them, so that wickets are worth more
    public void Bowlers_are_advised_to_save_runs_in_a_close_match(int runsNeeded, int ballsLeft, int advisedLevel)
    {
        var match = CreateMatch(managerBats: false, runsNeeded, ballsLeft, wickets: 1);
        Assert.Equal(advisedLevel, AggressionAdvice.For(match));
    }

    /// <summary>In the world tour, managers earn a star for an aim such as taking five wickets in the match.</summary>
    [Theory]
    [InlineData(5, 4)]
    [InlineData(3, 1)]
    public void Bowlers_are_advised_to_attack_if_more_wickets_win_a_star(int wicketsForStar, int wicketsTaken)
    {
        var match = CreateMatch(managerBats: false, runsNeeded: 35, ballsLeft: 18, wicketsTaken);

        var (adviceWithoutAim, advice) = CompareAdvice(match, new() { MinWicketsTaken = wicketsForStar });

        Assert.Equal(Aggression.Defensive, adviceWithoutAim);
        Assert.Equal(Aggression.Aggressive, advice);
    }

    /// <summary>The advice before and after the match gets an aim that wins a star.</summary>
    static (int WithoutAim, int WithAim) CompareAdvice(Match match, StarAim aim)
    {
        int adviceWithoutAim = AggressionAdvice.For(match);
        match.StarAims = [aim];
        return (adviceWithoutAim, AggressionAdvice.For(match));
    }

    /// <summary>In the world tour, managers earn a star for an aim such as conceding at most 30 runs.</summary>
    [Fact]
    public void Bowlers_are_advised_to_save_runs_if_that_wins_a_star()
    {
        var match = CreateMatch(managerBats: false, runsNeeded: 74, ballsLeft: 12, wickets: 1, runsSoFar: 20);

        var (adviceWithoutAim, advice) = CompareAdvice(match, new() { MaxRunsConceded = 30 });

        Assert.Equal(Aggression.Aggressive, adviceWithoutAim);
        Assert.Equal(Aggression.Defensive, advice);
    }

    /// <summary>In the world tour, managers earn a star for an aim such as losing at most one wicket.</summary>
    [Fact]
    public void Batsmen_are_advised_to_take_no_risk_if_another_wicket_costs_a_star()
    {
        var match = CreateMatch(managerBats: true, runsNeeded: 40, ballsLeft: 24, wickets: 1);

        var (adviceWithoutAim, advice) = CompareAdvice(match, new() { MaxWicketsLost = 1 });

        Assert.Equal(Aggression.UltraAggressive, adviceWithoutAim);
        Assert.Equal(Aggression.Defensive, advice);
    }

    /// <summary>An aim is open while the manager can still reach it, but hasn't done so yet.</summary>
    [Theory]
    [InlineData(5, 4, true)]
    [InlineData(3, 1, true)]
    [InlineData(3, 3, false)]
    public void Aim_for_wickets_is_open_until_enough_are_taken(int wicketsForStar, int wicketsTaken, bool isOpen)
    {
        var match = CreateMatch(managerBats: false, runsNeeded: 35, ballsLeft: 18, wicketsTaken);
        var aim = new StarAim { MinWicketsTaken = wicketsForStar };

        match.StarAims = [aim];

        Assert.Equal(isOpen ? aim : null, match.OpenStarAim);
    }

    /// <summary>An aim is open while the manager can still reach it, but hasn't done so yet.</summary>
    [Theory]
    [InlineData(30, true)]
    [InlineData(31, false)]
    public void Aim_to_concede_few_runs_is_open_until_the_opponent_has_scored_more(int runsSoFar, bool isOpen)
    {
        var match = CreateMatch(managerBats: false, runsNeeded: 74, ballsLeft: 12, wickets: 1, runsSoFar);
        var aim = new StarAim { MaxRunsConceded = 30 };

        match.StarAims = [aim];

        Assert.Equal(isOpen ? aim : null, match.OpenStarAim);
    }

    /// <summary>An aim is open while the manager can still reach it, but hasn't done so yet.</summary>
    [Theory]
    [InlineData(1, true)]
    [InlineData(2, false)]
    public void Aim_to_lose_few_wickets_is_open_until_more_have_fallen(int wicketsLost, bool isOpen)
    {
        var match = CreateMatch(managerBats: true, runsNeeded: 40, ballsLeft: 24, wicketsLost);
        var aim = new StarAim { MaxWicketsLost = 1 };

        match.StarAims = [aim];

        Assert.Equal(isOpen ? aim : null, match.OpenStarAim);
    }

    /// <summary>In the world tour, managers earn a star for an aim such as taking five wickets in the match.</summary>
    [Theory]
    [InlineData(5, 1, 2)] // two balls aren't enough for four wickets
    [InlineData(3, 3, 12)] // the third wicket has already been taken
    public void Advice_for_bowlers_ignores_a_star_that_is_won_or_out_of_reach(int aim, int wicketsTaken, int ballsLeft)
    {
        var match = CreateMatch(managerBats: false, runsNeeded: 74, ballsLeft, wicketsTaken);
        int adviceWithoutStar = AggressionAdvice.For(match);

        match.StarAims = [new() { MinWicketsTaken = aim }];

        Assert.Equal(adviceWithoutStar, AggressionAdvice.For(match));
        Assert.Null(match.OpenStarAim);
    }

    /// <summary>Twelve balls bring 72 runs at most, so a match that needs 74 is lost, and the star with it.</summary>
    [Fact]
    public void Batsmen_are_not_advised_to_protect_a_star_if_the_match_is_lost()
    {
        var match = CreateMatch(managerBats: true, runsNeeded: 74, ballsLeft: 12, wickets: 1);

        match.StarAims = [new() { MaxWicketsLost = 1 }];

        Assert.Equal(Aggression.Neutral, AggressionAdvice.For(match));
        Assert.Null(match.OpenStarAim);
    }

    /// <summary>
    /// If both batsmen are weak, the advice is to save runs. If only the striker is weak, getting him out is worth
    /// more.
    /// </summary>
    [Theory]
    [InlineData(9, Aggression.Aggressive)]
    [InlineData(1, Aggression.Defensive)]
    public void Advice_against_a_weak_striker_depends_on_the_partner(float starsOfPartner, int advisedAggression)
    {
        var match = CreateMatch(managerBats: false, runsNeeded: 15, ballsLeft: 18, wickets: 4);
        SetBattingStars(match, match.Striker!, 1);
        SetBattingStars(match, match.NonStriker!, starsOfPartner);
        match.UpdateBatsmenStars();

        Assert.Equal(advisedAggression, AggressionAdvice.For(match));
    }

    /// <summary>
    /// A single run would win the match, but the batsman is so strong that the bowler can't get him out, so he can hit
    /// as hard as he likes.
    /// </summary>
    [Fact]
    public void Aggressive_batting_is_advised_when_it_carries_no_risk()
    {
        var match = CreateMatch(managerBats: true, runsNeeded: 1, ballsLeft: 18, wickets: 0);
        SetBattingStars(match, match.Striker!, 40);
        match.UpdateBatsmenStars();

        Assert.Equal(Aggression.UltraAggressive, AggressionAdvice.For(match));
    }

    static void SetBattingStars(Match match, MatchBattingRecord batsman, float stars)
    {
        match.GetPlayer(batsman.PlayerId)!.BattingStars = stars;
        batsman.BattingVsSeamStars = stars;
        batsman.BattingVsSpinStars = stars;
    }

    /// <summary>A five-over match during its second innings.</summary>
    static Match CreateMatch(bool managerBats, int runsNeeded, int ballsLeft, int wickets, int runsSoFar = 20)
    {
        var match = TestMatch.Create(101, 102, 103, 104, 105);
        match.StartFirstInnings(isHomeTeamBattingFirst: !managerBats);
        match.FirstInnings.TotalRuns = runsSoFar + runsNeeded - 1;
        match.StartSecondInnings();
        match.BringOnBowler(managerBats ? 111 : 8, []);
        match.SendInOpeners(match.ProposeOpeners());
        match.SecondInnings.TotalRuns = runsSoFar;
        match.SecondInnings.TotalWickets = wickets;
        match.SecondInnings.TotalBalls = 30 - ballsLeft;
        return match;
    }
}
