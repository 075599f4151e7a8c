using System.Net;
using Microsoft.Extensions.Primitives;

namespace Vantrel.Server.Tests;

public sealed class SignupLimitTests : IDisposable
{
    readonly TestServer server = new();
    int clubCount;

    /// <summary>
    /// Tries to found another club from the given network address, and returns whether the server allowed it.
    /// </summary>
    bool TrySignUp(string from)
    {
        char first = (char)('a' + clubCount / 26);
        char second = (char)('a' + clubCount++ % 26);
        var record = GameClient.CreateClubData($"Bob R{first}{second}", $"York R{first}{second}", seed: 1);
        var request = ApiHelper.RegisterNewClub(new() { DeviceId = $"{clubCount}" }, record.EncodeToJson(), false, 0);
        var form = request.Form!.Select(field => new KeyValuePair<string, StringValues>(field.Key, field.Value));
        var call = new Call(new([]), new(form), [], IPAddress.Parse(from));
        lock (server.World.Gate)
        {
            server.World.RunDueTasks(isRequested: true);
            new SessionEndpoints(server.World).Operations[ApiHelper.Prefix + request.Path](call);
            try
            {
                call.PendingWork!().GetAwaiter().GetResult()(call);
                server.World.Commit();
                return true;
            }
            catch (Refusal)
            {
                server.World.Rollback();
                return false;
            }
        }
    }

    [Theory]
    [InlineData("192.0.2.7", "::ffff:192.0.2.7", "192.0.2.8")]
    [InlineData("2001:db8::7", "2001:db8::99:1", "2001:db8:0:1::7")]
    public void Too_many_new_clubs_within_an_hour_block_only_their_own_address(string from, string same, string other)
    {
        for (int i = 0; i < SignupLimit.MaxPerHour; i++)
            Assert.True(TrySignUp(from));
        int managers = server.World.Managers.Count;
        Assert.False(TrySignUp(same));
        Assert.Equal(managers, server.World.Managers.Count);
        Assert.True(TrySignUp(other));
        server.Clock.Advance(TimeSpan.FromHours(1));
        Assert.True(TrySignUp(from));
    }

    public void Dispose() => server.Dispose();
}
