using System.Security.Cryptography;
using System.Text;

namespace Vantrel.Core.Tests;

public class MatchVersionTests
{
    /// <summary>
    /// A stored match consists of a seed and the manager's decisions, and is replayed when somebody opens it. If this
    /// test fails because the engine now plays matches differently, raise <see cref="MatchFlow.Version"/> and enter the
    /// new hash here. Otherwise managers would see old matches with new results.
    /// </summary>
    [Fact]
    public void Match_results_change_only_with_the_engines_version()
    {
        string versionAndResults = $"{MatchFlow.Version}: {HashResults()}";
        Assert.Equal("14: C91CB7EE", versionAndResults);
    }

    /// <summary>Plays matches of all types, and returns the beginning of a hash of all their balls.</summary>
    static string HashResults()
    {
        var results = new StringBuilder();
        for (int seed = 1; seed <= 40; seed++)
        {
            var match = MatchSimulationTests.CreateMatch();
            MatchSimulation.SimulateWholeMatch(match, TestCaptain.CreateContext((ulong)seed), keepsEvents: true);
            results.Append(match.ListBallResults());
            foreach (string type in (string[])["", Match.Roulette, Match.Aimed, Match.Chase])
            {
                var captained = new CaptainedMatch(CaptainedMatchTests.CreatePage(type, seed));
                CaptainedMatchTests.PlayRandomly(captained, new Dice((ulong)seed));
                results.Append(captained.Match.ListBallResults());
            }
        }
        return Convert.ToHexString(SHA256.HashData(Encoding.ASCII.GetBytes(results.ToString())))[..8];
    }
}
