namespace Vantrel.Core.Tests;

/// <summary>Tests which aggression level the assistant recommends at various moments of the second innings.</summary>
public class AggressionAdviceTests
{
    static readonly StarAim fiveWickets = new() { MinWicketsTaken = 5 };
    static readonly StarAim threeWickets = new() { MinWicketsTaken = 3 };
    static readonly StarAim fewRuns = new() { MaxRunsConceded = 30 };
    static readonly StarAim oneLost = new() { MaxWicketsLost = 1 };

    public static TheoryData<bool, int, int, int, StarAim?, int, bool> Moments =>
        new()
        {
            // whether the manager bats, runs needed, balls left, wickets fallen, the condition for a star that the
            // manager hasn't won yet, the advised aggression, and whether that star can still be won
            { false, 20, 18, 1, null, Aggression.Defensive, false },
            { false, 74, 12, 1, null, Aggression.Aggressive, false },
            { false, 74, 12, 4, fiveWickets, Aggression.Aggressive, true },
            { false, 74, 12, 1, fewRuns, Aggression.Defensive, true },
            { false, 74, 2, 1, fiveWickets, Aggression.Aggressive, false },
            { false, 74, 12, 3, threeWickets, Aggression.Aggressive, false },
            { false, 35, 18, 1, threeWickets, Aggression.Aggressive, true },
            { true, 1, 18, 1, null, Aggression.Neutral, false },
            { true, 40, 24, 1, null, Aggression.UltraAggressive, false },
            { true, 30, 6, 1, null, Aggression.UltraAggressive, false },
            { true, 40, 24, 1, oneLost, Aggression.Defensive, true },
            { true, 74, 12, 1, oneLost, Aggression.Neutral, false },
        };

    [Theory, MemberData(nameof(Moments))]
    public void Advice_aims_for_the_win_and_the_missing_stars(
        bool bats,
        int needed,
        int ballsLeft,
        int wickets,
        StarAim? star,
        int advised,
        bool isOpen
    )
    {
        var match = CreateMatch(bats, needed, ballsLeft, wickets, star);
        Assert.Equal((advised, isOpen), (AggressionAdvice.For(match), match.OpenStarAim != null));
    }

    /// <summary>
    /// If both batsmen are weak, the advice is to save runs. If only the striker is weak, getting him out is worth
    /// more.
    /// </summary>
    [Theory]
    [InlineData(9, Aggression.Aggressive)]
    [InlineData(1, Aggression.Defensive)]
    public void Advice_against_a_weak_striker_depends_on_the_partner(float partner, int advised)
    {
        var match = CreateMatch(bats: false, needed: 15, ballsLeft: 18, wickets: 4, null);
        SetBattingStars(match, match.Striker!, 1);
        SetBattingStars(match, match.NonStriker!, partner);
        match.UpdateBatsmenStars();
        Assert.Equal(advised, AggressionAdvice.For(match));
    }

    /// <summary>
    /// A single run would win the match, but the batsman is so strong that the bowler can't get him out, so he can hit
    /// as hard as he likes.
    /// </summary>
    [Fact]
    public void Aggressive_batting_is_advised_when_it_carries_no_risk()
    {
        var match = CreateMatch(bats: true, needed: 1, ballsLeft: 18, wickets: 0, null);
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

    static Match CreateMatch(bool bats, int needed, int ballsLeft, int wickets, StarAim? star)
    {
        const int Made = 20;
        var match = TestMatch.Create(101, 102, 103, 104, 105);
        if (star != null)
            match.StarAims = [star];
        match.StartFirstInnings(isHomeTeamBattingFirst: !bats);
        match.FirstInnings.TotalRuns = Made + needed - 1;
        match.StartSecondInnings();
        match.BringOnBowler(bats ? 111 : 8, []);
        match.SendInOpeners(match.BestOpeners());
        match.SecondInnings.TotalRuns = Made;
        match.SecondInnings.TotalWickets = wickets;
        match.SecondInnings.TotalBalls = 30 - ballsLeft;
        return match;
    }
}
