namespace Vantrel.Core.Tests;

/// <summary>Tests matches in which the manager plays only the second innings.</summary>
public class SecondInningsOnlyTests
{
    static MatchViewPage Page(string type, int seed, bool chases, bool isScripted = false)
    {
        var page = CaptainedMatchTests.CreatePage(type, seed);
        page.Match.TourFirstInnings = new() { IsManagerBattingSecond = chases, IsScripted = isScripted };
        return page;
    }

    [Theory]
    [InlineData("", true), InlineData("", false), InlineData(Match.Aimed, true), InlineData(Match.Aimed, false)]
    public void Match_joined_at_half_time_is_replayed_from_second_innings_answers(string type, bool chases)
    {
        for (int seed = 1; seed <= 20; seed++)
        {
            var played = new CaptainedMatch(Page(type, seed, chases));
            var answers = CaptainedMatchTests.PlayRandomly(played, new Dice((ulong)seed));
            Assert.Equal(chases, played.Match.SecondInnings.IsHomeTeam);
            Assert.InRange(played.Match.FirstInnings.TotalRuns, 5, 150);

            var again = new CaptainedMatch(Page(type, seed, chases));
            Assert.All(again.Replay(new() { Given = answers }), step => Assert.Equal(2, step.InningsNumber));
            Assert.Equal(played.Match.EncodeToJson(), again.Match.EncodeToJson());
        }
    }

    [Fact]
    public void Scripted_score_to_chase_is_the_same_for_every_manager()
    {
        // with these seeds, the manager's level is 5 or 6, at which the engine no longer helps the manager
        foreach (int seed in (int[])[5, 6, 12])
        {
            var captained = new CaptainedMatch(Page("", seed, chases: true, isScripted: true));
            captained.TakeNextEvent();
            var first = captained.Match.FirstInnings;
            Assert.Equal((48, 2, 30), (first.TotalRuns, first.TotalWickets, first.TotalBalls));
        }
    }
}
