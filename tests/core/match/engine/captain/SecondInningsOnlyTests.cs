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

    /// <summary>20 matches of each kind, with the seed of their dice.</summary>
    public static TheoryData<string, bool, int> MatchesOfEachKind
    {
        get
        {
            var matches = new TheoryData<string, bool, int>();
            foreach (string matchType in new[] { NotAimed, Match.Aimed })
            foreach (bool managerChases in new[] { true, false })
                for (int seed = 1; seed <= 20; seed++)
                    matches.Add(matchType, managerChases, seed);
            return matches;
        }
    }

    /// <summary>The server replays each match from the manager's answers, to check its result.</summary>
    [Theory, MemberData(nameof(MatchesOfEachKind))]
    public void Replaying_the_managers_answers_gives_the_same_match(string matchType, bool managerChases, int seed)
    {
        var playedMatch = CreateMatch(matchType, seed, managerChases);
        var answers = CaptainedMatchTests.PlayRandomly(playedMatch, new Dice((ulong)seed));

        var replayedMatch = CreateMatch(matchType, seed, managerChases);
        var steps = replayedMatch.Replay(new() { Given = answers }).ToList();

        Assert.Equal(answers.Count, steps.Count);
        Assert.Equal(playedMatch.Match.EncodeToJson(), replayedMatch.Match.EncodeToJson());
    }

    [Theory, MemberData(nameof(MatchesOfEachKind))]
    public void Manager_sees_only_events_of_the_second_innings(string matchType, bool managerChases, int seed)
    {
        var playedMatch = CreateMatch(matchType, seed, managerChases);
        var answers = CaptainedMatchTests.PlayRandomly(playedMatch, new Dice((ulong)seed));

        var events = CreateMatch(matchType, seed, managerChases).Replay(new() { Given = answers }).ToList();

        Assert.NotEmpty(events);
        Assert.All(events, step => Assert.Equal(2, step.InningsNumber));
    }

    [Theory, MemberData(nameof(MatchesOfEachKind))]
    public void First_innings_is_over_when_the_manager_joins(string matchType, bool managerChases, int seed)
    {
        var captained = CreateMatch(matchType, seed, managerChases);

        var firstEvent = captained.TakeNextEvent()!;

        Assert.Equal(2, firstEvent.InningsNumber);
        Assert.InRange(captained.Match.FirstInnings.TotalRuns, 5, 150); // usual scores of five overs
    }

    [Fact]
    public void Managers_side_bats_in_the_second_innings_if_it_chases_a_score()
    {
        var match = JoinMatch(managerChases: true);
        Assert.Equal(TestMatch.ManagersTeam, match.SecondInnings.BattingTeamId);
    }

    [Fact]
    public void Opponent_bats_in_the_second_innings_if_the_manager_defends_a_score()
    {
        var match = JoinMatch(managerChases: false);
        Assert.Equal(TestMatch.Opponent, match.SecondInnings.BattingTeamId);
    }

    /// <summary>Returns a match at the beginning of its second innings, in which the manager joins it.</summary>
    static Match JoinMatch(bool managerChases)
    {
        var captained = CreateMatch(NotAimed, seed: 1, managerChases);
        captained.TakeNextEvent();
        return captained.Match;
    }

    /// <summary>In some matches, the opponent's innings follows a script.</summary>
    [Theory]
    [InlineData(5), InlineData(6), InlineData(20)]
    public void Scripted_score_to_chase_is_the_same_at_every_level(int managerLevel)
    {
        var match = StartScriptedMatch(managerLevel);

        var opponentsInnings = match.FirstInnings;
        Assert.Equal(48, opponentsInnings.TotalRuns);
        Assert.Equal(2, opponentsInnings.TotalWickets);
        Assert.Equal(5 * Match.BallsPerOver, opponentsInnings.TotalBalls);
    }

    static Match StartScriptedMatch(int managerLevel)
    {
        var page = CreatePage(NotAimed, seed: managerLevel, managerChases: true, isScripted: true);
        page.ManagerLevel = managerLevel;
        var captained = new CaptainedMatch(page);
        // the manager's first event comes after the opponent's innings
        captained.TakeNextEvent();
        return captained.Match;
    }
}
