using System.Security.Cryptography;
using System.Text;

namespace Vantrel.Core.Tests;

public class MatchVersionTests
{
    /// <summary>
    /// Stored matches consist of a seed and the manager's decisions, and are played again when somebody opens them. If the engine now plays
    /// them differently, raise <see cref="MatchFlow.Version"/> and enter the new hash here; otherwise a manager would see another match than before.
    /// </summary>
    [Fact]
    public void Match_results_change_only_with_the_engines_version() => Assert.Equal("13: ABF67589", $"{MatchFlow.Version}: {Mark()}");

    static string Mark()
    {
        var story = new StringBuilder();
        for (int seed = 1; seed <= 40; seed++)
        {
            var match = MatchSimulationTests.CreateMatch();
            MatchSimulation.SimulateWholeMatch(match, TestCaptain.CreateContext((ulong)seed), keepsEvents: true);
            story.Append(match.ListBallResults());
            foreach (string type in (string[])["", Match.Roulette, Match.Aimed, Match.Chase])
            {
                var captained = new CaptainedMatch(CaptainedMatchTests.CreatePage(type, seed));
                CaptainedMatchTests.PlayRandomly(captained, new Dice((ulong)seed));
                story.Append(captained.Match.ListBallResults());
            }
        }
        return Convert.ToHexString(SHA256.HashData(Encoding.ASCII.GetBytes(story.ToString())))[..8];
    }
}
