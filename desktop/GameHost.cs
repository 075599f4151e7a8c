using System.ComponentModel;
using System.Diagnostics;
using Vantrel.Core;
using Vantrel.Server;

namespace Vantrel.Desktop;

/// <summary>
/// Creates the game with everything that it needs from this machine, such as sound and storage. Also runs a server
/// inside the program, unless the manager plays on another one.
/// </summary>
public sealed class GameHost : IDisposable
{
    static readonly TimeSpan timeout = TimeSpan.FromSeconds(20);

    readonly LocalServer? server;
    readonly FallbackServer? fallbackServer;
    readonly Http http;
    readonly SoundPlayer sound;

    /// <param name="folder">The folder for the game's files. No other program writes to it.</param>
    /// <param name="serverElsewhere">The address of another server, or null to run one inside the program.</param>
    /// <param name="localFolder">The folder that the game uses when it runs its own server. A club stored there can
    /// move to the other server.</param>
    /// <param name="trustsNewCertificate">Whether to trust a new certificate of the other server.</param>
    /// <param name="quit">Called when the manager quits the game. If null, the window is closed.</param>
    /// <param name="audible">False to leave the sound device unused.</param>
    public GameHost(
        string folder,
        StoredPreferences preferences,
        string? serverElsewhere,
        Action? quit = null,
        bool audible = true,
        bool trustsNewCertificate = false,
        string? localFolder = null
    )
    {
        var knownServer = serverElsewhere == null ? null : CreateKnownServer(serverElsewhere, folder);
        if (trustsNewCertificate)
            knownServer?.Forget();
        http = new(timeout, knownServer == null ? null : knownServer.Trusts);
        var dice = new Dice((ulong)Random.Shared.NextInt64());
        var identity = CreateIdentity(serverElsewhere ?? "", preferences, dice);
        if (serverElsewhere == null)
            server = new(
                Path.Combine(folder, "world"),
                UseOwnServer,
                Log,
                hasClub: preferences.AuthToken != null && preferences.HasFoundedClubHere
            );
        else
            fallbackServer = new(folder, identity, preferences, UseOwnServer, Log)
            {
                MovableClub = localFolder == null ? null : LocalWorld.FindClub(localFolder, Log),
                WhyNotConnect = knownServer!.GetWarning,
            };
        sound = new(Sounds.All, audible);
        Game = new(
            new()
            {
                Preferences = preferences,
                Identity = identity,
                ResultCipher = ApiHelper.Encryption.FromSettings(Environment.GetEnvironmentVariable),
                Http = http,
                EnsureServerStarted = EnsureServerStarted,
                WhyNotConnect = () => fallbackServer is { IsActive: false } ? knownServer!.GetWarning() : null,
                CertificateHash = () => knownServer?.Fingerprint ?? "",
                FallbackServer = fallbackServer,
                SignInByEmail = server == null ? null : server.SignInByEmail,
                TakeStartupLink = () => StartupLink.ReadAndDelete(folder),
                TakeDamageMessage = () =>
                    server != null ? server.TakeDamageMessage() : fallbackServer!.TakeDamageMessage(),
                Sound = sound,
                Dice = dice,
                CacheFolder = Path.Combine(folder, "pictures"),
                PictureFolder = Path.Combine(GetUserPicturesFolder(), "Vantrel"),
                OpenLink = OpenInBrowser,
                Quit = quit ?? (() => Window?.Close()),
                IsWorldPaused = () => Task.Run(() => server?.IsWorldPaused == true),
                Log = Log,
                Notify = (title, text, pressed) => Window?.Notify(title, text, pressed),
                IsWindowFocused = () => Window?.HasFocus != false,
                SetRenderScale = sharpness => Window?.RenderScale = sharpness,
                ChoosePicture = () => Window?.ChoosePicture() ?? Task.FromResult<string?>(""),
            }
        );

        void UseOwnServer(GameServer ownServer)
        {
            identity.GameServer = ownServer.Url;
            identity.AnalyticsServer = ownServer.Url;
            if (!preferences.AreNew && ownServer.DataLossMessage == null)
                return;
            // the settings or the latest changes to the world were lost, and the key to the manager's club with them,
            // so sign the manager in again
            identity.AuthToken = ownServer.SignInOwner(identity.AuthToken);
            preferences.AuthToken = identity.AuthToken;
        }
    }

    public GameManager Game { get; }

    /// <summary>The window that shows the game. Null until it is open, and in tests.</summary>
    public Window? Window { private get; set; }

    public void Dispose()
    {
        sound.Dispose();
        http.Dispose();
        server?.Dispose();
        fallbackServer?.Dispose();
    }

    static KnownServer CreateKnownServer(string address, string folder)
    {
        string certificateFile = Path.Combine(folder, ServerFolder.CertificateFile);
        return new(new Uri(address).IdnHost, certificateFile);
    }

    static ApiIdentity CreateIdentity(string server, StoredPreferences preferences, Dice dice) =>
        new()
        {
            GameServer = server,
            AnalyticsServer = server,
            GeolocationService = "",
            DeviceType = $"UNITY_{GetSystemName()}",
            DeviceId = DeviceId.GetOrCreate(preferences, dice),
            AuthToken = preferences.AuthToken,
        };

    /// <summary>Starts the server inside the program, if the game uses it.</summary>
    /// <returns>Why the server can't be started; null if it has started or isn't needed.</returns>
    Task<string?> EnsureServerStarted()
    {
        if (server != null)
            return server.EnsureStarted();
        return fallbackServer!.IsActive ? fallbackServer.EnsureStarted() : Task.FromResult<string?>(null);
    }

    static string GetSystemName()
    {
        if (OperatingSystem.IsWindows())
            return "Windows";
        return OperatingSystem.IsMacOS() ? "OSX" : "Linux";
    }

    static string GetUserPicturesFolder() =>
        Environment.GetFolderPath(Environment.SpecialFolder.MyPictures, Environment.SpecialFolderOption.DoNotVerify);

    /// <summary>
    /// Opens an address in the browser. Returns false if the system's command for that fails shortly afterwards, as it
    /// does if there is no browser.
    /// </summary>
    static async Task<bool> OpenInBrowser(Uri address)
    {
        try
        {
            using var command = Process.Start(new ProcessStartInfo(address.AbsoluteUri) { UseShellExecute = true });
            if (command == null)
                return true;
            using var timeLimit = new CancellationTokenSource(timeout);
            await command.WaitForExitAsync(timeLimit.Token).ConfigureAwait(false);
            return command.ExitCode == 0;
        }
        catch (OperationCanceledException)
        {
            // the command is still running because it is the browser itself, so the address has been opened
            return true;
        }
        catch (Win32Exception fault)
        {
            Log($"Couldn't open a browser: {fault.Message}");
            return false;
        }
    }

    static void Log(string line) => Console.Error.WriteLine(line);
}
