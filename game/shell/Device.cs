namespace Vantrel.Game;

/// <summary>What the machine lends to the game. Tests hand in their own.</summary>
public sealed class Device
{
    public required IPreferences Preferences { get; init; }
    public required ApiIdentity Identity { get; init; }
    public required Http Http { get; init; }

    /// <summary>Done when the server can be asked: one on this machine has to start first.</summary>
    public Func<Task> Serve { get; init; } = () => Task.CompletedTask;
    public Sound Sound { get; init; } = new(Sounds.All, audible: false);
    public TimeProvider Clock { get; init; } = TimeProvider.System;
    public Dice Dice { get; init; } = new((ulong)DateTime.UtcNow.Ticks);

    /// <summary>Enciphers the results of matches. Its key is the server's.</summary>
    public ApiHelper.Encryption ResultCipher { get; init; } = new(ApiHelper.Encryption.DefaultKey, ApiHelper.Encryption.DefaultIV);

    /// <summary>Where downloaded pictures are kept.</summary>
    public string CacheFolder { get; init; } = Path.Combine(Path.GetTempPath(), "vantrel");

    /// <summary>Opens a web page in the browser; it is only given http and https addresses.</summary>
    public Action<Uri> OpenLink { get; init; } = _ => { };

    /// <summary>Ends the program.</summary>
    public Action Quit { get; init; } = () => { };

    /// <summary>Takes the names of events, and what was done with them, for those who study how the game is played.</summary>
    public Action<string, string> Track { get; init; } = (_, _) => { };

    public Action<string> Log { get; init; } = _ => { };
}
