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
        clubCount++;
        // names can't contain digits
        string letters = $"{(char)('a' + clubCount / 26)}{(char)('a' + clubCount % 26)}";
        var clubData = GameClient.CreateClubData($"Bob R{letters}", $"York R{letters}", seed: 1);
        var request = ApiHelper.RegisterNewClub(
            new() { DeviceId = $"{clubCount}" },
            clubData.EncodeToJson(),
            shouldUseTutorialN: false,
            interruptMatchAB: 0
        );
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

    void SignUpAsOftenAsAllowed(string from)
    {
        for (int i = 0; i < SignupLimit.MaxPerHour; i++)
            Assert.True(TrySignUp(from));
    }

    /// <summary>
    /// The same address can be written in different ways. In IPv6, a whole network counts as one address, because its
    /// owner can choose any address in it.
    /// </summary>
    [Theory]
    [InlineData("192.0.2.7", "::ffff:192.0.2.7", "192.0.2.8")]
    [InlineData("2001:db8::7", "2001:db8::99:1", "2001:db8:0:1::7")]
    public void Too_many_new_clubs_within_an_hour_block_only_their_own_address(
        string address,
        string sameOwner,
        string otherOwner
    )
    {
        SignUpAsOftenAsAllowed(address);
        int managersBefore = server.World.Managers.Count;

        Assert.False(TrySignUp(sameOwner));
        Assert.Equal(managersBefore, server.World.Managers.Count);

        Assert.True(TrySignUp(otherOwner));
    }

    /// <summary>Each network address can found only a few clubs an hour.</summary>
    [Fact]
    public void Address_can_found_new_clubs_again_after_an_hour()
    {
        const string Address = "192.0.2.7";
        SignUpAsOftenAsAllowed(Address);
        Assert.False(TrySignUp(Address));

        server.Clock.Advance(TimeSpan.FromHours(1));

        Assert.True(TrySignUp(Address));
    }

    public void Dispose() => server.Dispose();
}
