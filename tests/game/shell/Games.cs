/*
 * Creates games for the tests whose outside world is replaced: preferences in memory, dice that
 * start from the same number, and one address for all services.
 */
using Vantrel.Core;

namespace Vantrel.Game.Tests;

/// <summary>Games without a window, a device or a past.</summary>
static class Games
{
    /// <summary>
    /// Passing the same preferences to a second call imitates a restart, because a stored
    /// auth_token is taken over. A missing or empty token becomes null.
    /// </summary>
    public static GameManager New(string server = "http://127.0.0.1:1", IPreferences? preferences = null, string? pictures = null) => new(new Device
    {
        Dice = new(7),
        PictureFolder = pictures ?? Path.GetTempPath(),
        Preferences = preferences ?? new MemoryPreferences(),
        Http = new(TimeSpan.FromSeconds(20)),
        Identity = new()
        {
            GameServer = server, AnalyticsServer = server, GeolocationService = server, DeviceId = "device", DeviceType = "test",
            AuthToken = preferences?.getString("auth_token") is { Length: > 0 } token ? token : null,
        },
    });
}
