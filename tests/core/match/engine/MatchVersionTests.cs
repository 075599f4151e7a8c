using System.Security.Cryptography;
using System.Text;

namespace Vantrel.Core.Tests;

public class MatchVersionTests
{
    const int MatchCount = 40;

    /// <summary>
    /// A stored match consists of a seed and its players, and is replayed when somebody opens it. If this test fails
    /// because the engine now plays matches differently, raise <see cref="MatchSimulation.Version"/> and enter the new
    /// hash here. Otherwise managers would see old matches with new results.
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

    /// <summary>Returns the beginning of a hash of all balls.</summary>
    static string Hash(StringBuilder results) =>
        Convert.ToHexString(SHA256.HashData(Encoding.ASCII.GetBytes(results.ToString())))[..8];
}
