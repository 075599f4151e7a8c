using System.Security.Cryptography;
using System.Text;

namespace Vantrel.Core.Tests;

public class MatchVersionTests
{
    const int MatchCount = 40;

    /// <summary>
    /// While a match is running, the server has only stored its players and a seed. If this test fails because the
    /// engine now plays matches differently, raise <see cref="MatchSimulation.Version"/> and enter the new hash here.
    /// Otherwise matches could change their course while managers are watching.
    /// </summary>
    [Fact]
    public void Simulated_matches_change_only_with_their_version()
    {
        var results = new StringBuilder();
        for (int seed = 1; seed <= MatchCount; seed++)
        {
            var match = MatchSimulationTests.CreateMatch();
            MatchSimulation.SimulateWholeMatch(match, TestCaptain.CreateContext((ulong)seed), keepsEvents: true);
            results.Append(match.ListBallResults());
        }
        Assert.Equal("17: EA52306D", $"{MatchSimulation.Version}: {Hash(results)}");
    }

    /// <summary>
    /// Matches that have ended are stored with the outcome of each ball, but not with who batted and who bowled, because
    /// that follows from the orders. If this test fails, old matches now have other scorecards. A new version doesn't
    /// help: the engine must still read each <see cref="MatchCourse"/>, and repeat it as before.
    /// </summary>
    [Fact]
    public void Scorecards_of_old_matches_never_change()
    {
        string outcomes = string.Join(',', Enumerable.Repeat("1,0,4,0,8,2,0,1,6,0,0,1,3,0,7,1,0", 20));
        const string Details = """
            {"id":0,"byes":1,"is_leg_bye":true},{"id":14,"mode_of_dismissal":"CAUGHT","catcher_id":105}
            """;
        string stored = $$"""{"has_home_team_won_toss":true,"outcomes":[{{outcomes}}],"details":[{{Details}}]}""";
        var course = Json.CreateFromJson<MatchCourse>(stored);
        var match = MatchSimulationTests.CreateMatch();

        _ = MatchSimulation.SimulateMatch(match, TestCaptain.CreateContext(1), hasCommentary: false, course).Count();

        var scorecards = new StringBuilder().AppendJoin('\n', match.BothInnings.Select(ListFigures));
        Assert.Equal("73167E57", Hash(scorecards));
    }

    /// <summary>How each batsman did and was out, and the wickets and runs of each bowler.</summary>
    static string ListFigures(MatchInnings innings)
    {
        var batsmen = innings.BattingScoreCard.Select(line =>
            $"{line.PlayerId}: {line.RunsScored} ({line.BallsFaced}) {line.ModeOfDismissal}"
        );
        var bowlers = innings.BowlingScoreCard.Select(line => $"{line.PlayerId}: {line.Figures}");
        return string.Join(", ", batsmen.Concat(bowlers));
    }

    /// <summary>
    /// The server replays a match with the manager's answers to check its result, and managers continue interrupted
    /// matches. If this test fails because such matches now take another course, raise
    /// <see cref="CaptainedMatch.Version"/> and enter the new hash here.
    /// </summary>
    [Fact]
    public void Matches_that_managers_play_change_only_with_their_version()
    {
        var results = new StringBuilder();
        for (int seed = 1; seed <= MatchCount; seed++)
            foreach (string type in (string[])["", Match.Roulette, Match.Aimed, Match.Chase])
            {
                var captained = new CaptainedMatch(CaptainedMatchTests.CreatePage(type, seed));
                CaptainedMatchTests.PlayRandomly(captained, new Dice((ulong)seed));
                results.Append(captained.Match.ListBallResults());
            }
        Assert.Equal("13: 01A21307", $"{CaptainedMatch.Version}: {Hash(results)}");
    }

    /// <summary>Returns the beginning of a hash.</summary>
    static string Hash(StringBuilder results) =>
        Convert.ToHexString(SHA256.HashData(Encoding.ASCII.GetBytes(results.ToString())))[..8];
}
