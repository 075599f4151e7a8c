namespace Vantrel.Core.Tests;

/// <summary>Tests which aggression level the assistant recommends at various moments of the second innings.</summary>
public class AggressionAdviceTests
{
    // the conditions for stars that the manager hasn't won yet
    static readonly StarAim takeFiveWickets = new() { MinWicketsTaken = 5 };
    static readonly StarAim takeThreeWickets = new() { MinWicketsTaken = 3 };
    static readonly StarAim concedeFewRuns = new() { MaxRunsConceded = 30 };
    static readonly StarAim loseOneWicket = new() { MaxWicketsLost = 1 };

    const bool Bats = true;
    const bool Bowls = false;

    public static TheoryData<bool, int, int, int, StarAim?, int, bool> Moments =>
        new()
        {
            // whether the manager bats or bowls, runs needed, balls left, wickets fallen, the condition for a star, the
            // advised aggression, and whether that star can still be won
            { Bowls, 20, 18, 1, null, Aggression.Defensive, false },
            { Bowls, 74, 12, 1, null, Aggression.Aggressive, false },
            { Bowls, 74, 12, 4, takeFiveWickets, Aggression.Aggressive, true },
            { Bowls, 74, 12, 1, concedeFewRuns, Aggression.Defensive, true },
            { Bowls, 74, 2, 1, takeFiveWickets, Aggression.Aggressive, false },
            { Bowls, 74, 12, 3, takeThreeWickets, Aggression.Aggressive, false },
            { Bowls, 35, 18, 1, takeThreeWickets, Aggression.Aggressive, true },
            { Bats, 1, 18, 1, null, Aggression.Neutral, false },
            { Bats, 40, 24, 1, null, Aggression.UltraAggressive, false },
            { Bats, 30, 6, 1, null, Aggression.UltraAggressive, false },
            { Bats, 40, 24, 1, loseOneWicket, Aggression.Defensive, true },
            { Bats, 74, 12, 1, loseOneWicket, Aggression.Neutral, false },
        };

    [Theory, MemberData(nameof(Moments))]
    public void Advice_aims_for_the_win_and_the_missing_stars(
        bool managerBats,
        int runsNeeded,
        int ballsLeft,
        int wickets,
        StarAim? starAim,
        int advisedAggression,
        bool canWinStar
    )
    {
        var match = CreateMatch(managerBats, runsNeeded, ballsLeft, wickets);
        if (starAim != null)
            match.StarAims = [starAim];

        Assert.Equal(advisedAggression, AggressionAdvice.For(match));
        Assert.Equal(canWinStar, match.OpenStarAim != null);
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
    static Match CreateMatch(bool managerBats, int runsNeeded, int ballsLeft, int wickets)
    {
        const int Runs = 20;
        var match = TestMatch.Create(101, 102, 103, 104, 105);
        match.StartFirstInnings(isHomeTeamBattingFirst: !managerBats);
        match.FirstInnings.TotalRuns = Runs + runsNeeded - 1;
        match.StartSecondInnings();
        match.BringOnBowler(managerBats ? 111 : 8, []);
        match.SendInOpeners(match.ProposeOpeners());
        match.SecondInnings.TotalRuns = Runs;
        match.SecondInnings.TotalWickets = wickets;
        match.SecondInnings.TotalBalls = 30 - ballsLeft;
        return match;
    }
}
