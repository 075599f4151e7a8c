using System.Security.Cryptography;
using System.Text;

namespace Vantrel.Core.Tests;

public class MatchVersionTests
{
    /// <summary>
    /// Matches are kept as their chance and decisions. When they go otherwise than before, raise <see cref="MatchCourse.Version"/>
    /// and write down what this finds: then nobody is told another story than the one that he has seen.
    /// </summary>
    [Fact]
    public void Matches_go_as_their_version_says() => Assert.Equal("13: ABF67589", $"{MatchCourse.Version}: {Mark()}");

    static string Mark()
    {
        var story = new StringBuilder();
        for (int seed = 1; seed <= 40; seed++)
        {
            var match = MatchSimulationTests.Create();
            MatchSimulation.SimulateWholeMatch(match, CaptainFixture.Context((ulong)seed), keepsEvents: true);
            story.Append(match.Balls());
            foreach (string type in (string[])["", Match.Roulette, Match.Aimed, Match.Chase])
            {
                var captained = new CaptainedMatch(CaptainedMatchTests.Page(type, seed));
                CaptainedMatchTests.Play(captained, new Dice((ulong)seed));
                story.Append(captained.Match.Balls());
            }
        }
        return Convert.ToHexString(SHA256.HashData(Encoding.ASCII.GetBytes(story.ToString())))[..8];
    }
}
