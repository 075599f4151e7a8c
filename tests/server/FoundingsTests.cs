/*
 * Checks the hourly limit on founding clubs per network address, by sending the game client's own
 * founding request to the server's operation in-process. The theory fills one address's quota
 * through the helper, then tries an equivalent address, a different one, and the first again an
 * hour later.
 */
using System.Net;
using Microsoft.Extensions.Primitives;

namespace Vantrel.Server.Tests;

public sealed class FoundingsTests : IDisposable
{
    readonly Playground ground = new();
    int clubs;

    /// <summary>Founds another club from the given network address.</summary>
    /// <returns>Whether the server has allowed it.</returns>
    bool Found(string from)
    {
        // The left letter is computed before the increment, so names stay distinct: clubs = 27
        // gives "bb", then DeviceId "28".
        var (first, second) = ((char)('a' + clubs / 26), (char)('a' + clubs++ % 26));
        var record = GameClient.Found($"Bob R{first}{second}", $"York R{first}{second}", seed: 1);
        var address = ApiHelper.InitializeWithoutLeagueJoinUserAndMarkTutorialCompleted(new() { DeviceId = $"{clubs}" }, record.EncodeToJson(), false, 0);
        var form = address.Form!.Select(field => new KeyValuePair<string, StringValues>(field.Key, field.Value));
        var call = new Call(new([]), new(form), [], IPAddress.Parse(from));
        lock (ground.World.Gate)
        {
            ground.World.MoveOn(somebodyAsks: true);
            new SessionArea(ground.World).Operations[ApiHelper.Prefix + address.Path](call);
            try
            {
                // The operation leaves its slow part in Aside; its result is a second step that
                // must be applied to the call before Commit.
                call.Aside!().GetAwaiter().GetResult()(call);
                ground.World.Commit();
                return true;
            }
            catch (Refusal)
            {
                ground.World.Undo();
                return false;
            }
        }
    }

    [Theory]
    [InlineData("192.0.2.7", "::ffff:192.0.2.7", "192.0.2.8")]
    [InlineData("2001:db8::7", "2001:db8::99:1", "2001:db8:0:1::7")]
    public void Too_many_new_clubs_within_an_hour_block_only_their_own_address(string from, string same, string other)
    {
        for (int i = 0; i < Foundings.MostOfAnHour; i++) Assert.True(Found(from));
        int managers = ground.World.Managers.Count;
        // Same means the IPv4-mapped form, or an IPv6 address sharing the first 64 bits.
        Assert.False(Found(same));
        Assert.Equal(managers, ground.World.Managers.Count);
        Assert.True(Found(other));
        ground.Clock.Turn(TimeSpan.FromHours(1));
        Assert.True(Found(from));
    }

    public void Dispose() => ground.Dispose();
}
