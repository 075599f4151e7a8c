namespace Vantrel.Core.Tests;

/// <summary>Tests matches in which the manager plays only the second innings.</summary>
public class SecondInningsOnlyTests
{
    /// <summary>The type of matches in which the manager doesn't aim, unlike in <see cref="Match.Aimed"/>.</summary>
    const string NotAimed = "";

    /// <param name="managerChases">Whether the manager's side bats in the second innings. Otherwise, it bowls.</param>
    static MatchViewPage CreatePage(string type, int seed, bool managerChases, bool isScripted = false)
    {
        var page = CaptainedMatchTests.CreatePage(type, seed);
        page.Match.TourFirstInnings = new() { IsManagerBattingSecond = managerChases, IsScripted = isScripted };
        return page;
    }

    static CaptainedMatch CreateMatch(string type, int seed, bool managerChases) =>
        new(CreatePage(type, seed, managerChases));

    /// <summary>
    /// In some matches, the engine plays the first innings alone, and the manager only the second one.
    /// </summary>
    [Theory]
    [InlineData(NotAimed, true), InlineData(NotAimed, false)]
    [InlineData(Match.Aimed, true), InlineData(Match.Aimed, false)]
    public void Match_joined_at_half_time_is_replayed_from_second_innings_answers(string matchType, bool managerChases)
    {
        for (int seed = 1; seed <= 20; seed++)
        {
            var played = CreateMatch(matchType, seed, managerChases);
            var answers = new MatchAnswers { Given = CaptainedMatchTests.PlayRandomly(played, new Dice((ulong)seed)) };

            var replayed = CreateMatch(matchType, seed, managerChases);
            var steps = replayed.Replay(answers).ToList();

            Assert.NotEmpty(steps);
            Assert.All(steps, step => Assert.Equal(2, step.InningsNumber));
            Assert.Equal(played.Match.EncodeToJson(), replayed.Match.EncodeToJson());
        }
    }

    /// <summary>
    /// The manager's side is the home team. It either chases the score of the first innings or defends it.
    /// </summary>
    [Theory]
    [InlineData(NotAimed, true), InlineData(NotAimed, false)]
    [InlineData(Match.Aimed, true), InlineData(Match.Aimed, false)]
    public void First_innings_is_over_when_the_manager_joins(string matchType, bool managerChases)
    {
        for (int seed = 1; seed <= 20; seed++)
        {
            var captained = CreateMatch(matchType, seed, managerChases);

            var firstEvent = captained.TakeNextEvent()!;

            Assert.Equal(2, firstEvent.InningsNumber);
            Assert.Equal(managerChases, captained.Match.SecondInnings.IsHomeTeam);
            Assert.InRange(captained.Match.FirstInnings.TotalRuns, 5, 150); // usual scores of five overs
        }
    }

    /// <summary>The balls of the first innings can be fixed, so that the opponent always scores 48 runs.</summary>
    [Theory]
    [InlineData(5, 5), InlineData(6, 6), InlineData(12, 20)]
    public void Scripted_score_to_chase_is_the_same_for_every_manager(int seed, int managerLevel)
    {
        var page = CreatePage(NotAimed, seed, managerChases: true, isScripted: true);
        page.ManagerLevel = managerLevel;
        var captained = new CaptainedMatch(page);

        // the manager's first event is in the second innings, so the engine plays the first one before it
        captained.TakeNextEvent();

        var scriptedInnings = captained.Match.FirstInnings;
        Assert.Equal(48, scriptedInnings.TotalRuns);
        Assert.Equal(2, scriptedInnings.TotalWickets);
        Assert.Equal(5 * Match.BallsPerOver, scriptedInnings.TotalBalls);
    }
}
