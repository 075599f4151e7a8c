/*
 * Checks the field that CaptainsAdvice.Of advises for a batsman on strike against a bowler of
 * strength 10, using a hand-built innings instead of a played match.
 */
namespace Vantrel.Core.Tests;

public class CaptainsAdviceTests
{
    /// <param name="batsman">Stars, against a bowler of ten.</param>
    [Theory]
    [InlineData(10, 0, Aggression.Defensive), InlineData(4, 0, Aggression.Aggressive), InlineData(4, 27, Aggression.Defensive)]
    public void A_bold_field_is_for_those_whom_it_has_out_before_their_overs_are_over(float batsman, int balls, int advised)
    {
        var innings = new MatchInning
        {
            Number = 1, Started = true, TotalBalls = balls,
            BattingScoreCard = [new() { PlayerId = 1, CurrentlyBatting = true, IsOnStrike = true, BatPower = batsman }],
            BowlingScoreCard = [new() { PlayerId = 101, CurrentlyBowling = true, BallPower = 10, BowlingStyleFullName = "Right-arm fast" }],
        };
        // Five overs are 30 balls. After 27, only three remain, so even against the batsman of 4
        // the advice turns defensive.
        Assert.Equal(advised, CaptainsAdvice.Of(new() { FirstInnings = innings, MaxNumberOfWickets = 5, TotalOvers = 5 }));
    }
}
