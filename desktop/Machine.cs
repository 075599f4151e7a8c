using System.Diagnostics;
using Vantrel.Core;

namespace Vantrel.Desktop;

/// <summary>The game, and what it needs of this machine. Unless another server is wanted, one runs inside the program.</summary>
public sealed class Machine : IDisposable
{
    static readonly TimeSpan patience = TimeSpan.FromSeconds(20);

    readonly LocalServer? server;
    readonly Http http = new(patience);
    readonly Sound sound;

    /// <param name="folder">Where the game keeps what it stores; no other program writes there.</param>
    /// <param name="serverElsewhere">The address of another server.</param>
    /// <param name="quit">Ends the program.</param>
    /// <param name="audible">False: the sound device is left alone.</param>
    public Machine(string folder, StoredPreferences preferences, string? serverElsewhere, Action quit, bool audible = true)
    {
        var dice = new Dice((ulong)Random.Shared.NextInt64());
        var identity = new ApiIdentity
        {
            GameServer = serverElsewhere ?? "", AnalyticsServer = serverElsewhere ?? "", GeolocationService = "",
            DeviceType = $"UNITY_{(OperatingSystem.IsWindows() ? "Windows" : OperatingSystem.IsMacOS() ? "OSX" : "Linux")}",
            DeviceId = AppHelper.getDeviceId("", preferences, dice),
            AuthToken = preferences.getString("auth_token") is { Length: > 0 } token ? token : null,
        };
        var cipher = ApiHelper.Encryption.Of(Environment.GetEnvironmentVariable);
        if (serverElsewhere == null) server = new(Path.Combine(folder, "world"), identity, cipher, Log);
        sound = new(Sounds.All, audible);
        Game = new(new()
        {
            Preferences = preferences, Identity = identity, ResultCipher = cipher, Http = http, Serve = server == null ? () => Task.CompletedTask : server.Serve,
            Sound = sound, Dice = dice, CacheFolder = Path.Combine(folder, "pictures"),
            PictureFolder = Path.Combine(Environment.GetFolderPath(Environment.SpecialFolder.MyPictures, Environment.SpecialFolderOption.DoNotVerify), "Vantrel"),
            OpenLink = OpenInBrowser, Quit = quit, Log = Log,
        });
    }

    public GameManager Game { get; }

    public void Dispose()
    {
        sound.Dispose();
        http.Dispose();
        server?.Dispose();
    }

    static void OpenInBrowser(Uri address) => Process.Start(new ProcessStartInfo(address.AbsoluteUri) { UseShellExecute = true })?.Dispose();

    static void Log(string line) => Console.Error.WriteLine(line);
}
