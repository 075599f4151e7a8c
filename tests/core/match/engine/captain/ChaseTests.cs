/*
 * Plays chases through CaptainedMatch and checks who wins and how fast. Page builds a match whose
 * setup depends on how many matches the manager has played. Play then drives it until TakeEvent
 * returns null, hitting the same number of runs off every ball that is the manager's own.
 */
namespace Vantrel.Core.Tests;

public class ChaseTests
{
    static MatchViewPage Page(int seed, int played)
    {
        var match = MatchFixture.Create([.. Enumerable.Range(0, 20).Select(over => 107 + over % 5)]);
        match.AwayTeamMatchOrder.BattingPositions = [.. Enumerable.Range(0, 11).Select(i => BattingPosition.Create(i + 1, 101 + i))];
        (match.Type, match.MaxNumberOfPlayers, match.MaxNumberOfWickets) = (Match.Chase, 11, 10);
        (match.UseScriptedRunsForFirstF5, match.MakeUserWin, match.FirstInningsExpectedScore) = (played == 0, played > 0, 120);
        return new() { Match = match, Seed = seed, CountOfCompletedF5PoolMatches = played };
    }

    /// <summary>Plays with somebody who always hits the same.</summary>
    static Match Play(MatchViewPage page, int hits)
    {
        var captained = new CaptainedMatch(page);
        while (captained.TakeEvent() is { } step)
        {
            var decision = step.Runs == BallOutcome.Own ? Bundle.CreateFromOneInt("runs", hits) : null;
            if (step.IsBall())
            {
                // A ball is settled and entered before its event is answered, and Settle and
                // Answer get the same decision.
                captained.Settle(step, decision);
                captained.Enter(step);
            }
            captained.Answer(step, decision);
        }
        Assert.True(captained.HasEnded);
        return captained.Match;
    }

    [Fact]
    public void Nobody_loses_his_first_chase()
    {
        var match = Play(Page(1, played: 0), hits: 0);
        Assert.Equal((65, 4, 120), (match.FirstInnings.TotalRuns, match.FirstInnings.TotalWickets, match.FirstInnings.TotalBalls));
        Assert.Equal(match.HomeTeamId, match.WinnerTeamId);
        Assert.Equal((54, 1), (match.SecondInnings.TotalBalls, match.SecondInnings.TotalWickets));
        Assert.True(Play(Page(1, played: 0), hits: 6).SecondInnings.TotalBalls < 54);
    }

    [Fact]
    public void What_the_manager_hits_decides_his_second()
    {
        var targets = new List<int>();
        // Each call also adds 100 targets to the shared list, so the average below covers 200
        // matches and must come after both calls. With 100 seeds, the count of wins reads as a
        // percentage.
        int Won(int hits) => Enumerable.Range(1, 100).Count(seed =>
        {
            var match = Play(Page(seed, played: 1), hits);
            targets.Add(match.FirstInnings.TotalRuns);
            return match.WinnerTeamId == match.HomeTeamId;
        });
        Assert.InRange(Won(0), 70, 95);
        Assert.InRange(Won(4), 98, 100);
        Assert.InRange(targets.Average(), 105, 125);
    }
}
