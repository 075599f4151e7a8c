using Vantrel.Core;

namespace Vantrel.Game.Tests;

/// <summary>
/// Creates games for tests: without a window, with a simulated device, and without settings from earlier sessions.
/// </summary>
static class TestGames
{
    /// <param name="isFirst">Whether nobody has played on this device before. If so, the game starts in the last over
    /// of a final and explains the first steps.</param>
    public static GameManager Create(
        string server = "http://127.0.0.1:1",
        IPreferences? preferences = null,
        string? pictures = null,
        bool isFirst = false,
        Action<string, string, Action>? notify = null,
        Func<bool>? isWindowFocused = null,
        TimeProvider? clock = null,
        Action<Uri>? browser = null,
        Func<string>? link = null,
        TimeSpan? timeout = null
    )
    {
        preferences ??= new MemoryPreferences();
        if (!isFirst)
            foreach (string preference in (string[])["ftue_step_number", "first_steps_told", "ftue_completed"])
                preferences.SetInt(preference, 1);
        return new(
            new Device
            {
                Dice = new(7),
                Clock = clock ?? TimeProvider.System,
                OpenLink = page =>
                {
                    browser?.Invoke(page);
                    return Task.FromResult(browser != null);
                },
                TakeStartupLink = link ?? (() => ""),
                Notify = notify ?? ((_, _, _) => { }),
                IsWindowFocused = isWindowFocused ?? (() => true),
                PictureFolder = pictures ?? Path.GetTempPath(),
                Preferences = preferences,
                Http = new(timeout ?? TimeSpan.FromSeconds(20)),
                Identity = new()
                {
                    GameServer = server,
                    AnalyticsServer = server,
                    GeolocationService = server,
                    DeviceId = "device",
                    DeviceType = "test",
                    AuthToken = preferences.AuthToken,
                },
            }
        );
    }
}
