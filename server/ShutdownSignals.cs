using System.Runtime.InteropServices;

namespace Vantrel.Server;

/// <summary>
/// Lets a program shut down in good order after Ctrl+C, when its console is closed, or when the system shuts down. Must be created before everything
/// else, and disposed last.
/// </summary>
public sealed class ShutdownSignals : IDisposable
{
    readonly ManualResetEventSlim ended = new();
    readonly PosixSignalRegistration[] signals;

    public ShutdownSignals() => signals = Array.ConvertAll(
        [PosixSignal.SIGINT, PosixSignal.SIGTERM, PosixSignal.SIGHUP, PosixSignal.SIGQUIT], signal => PosixSignalRegistration.Create(signal, End));

    /// <summary>Called on any thread to start the shutdown. While it is null, the system ends the program at once.</summary>
    public Action? ShutdownRequested { private get; set; }

    void End(PosixSignalContext signal)
    {
        if (ShutdownRequested is not { } ask) return;
        signal.Cancel = true;
        ask();
        // Windows ends a program whose console was closed as soon as this returns, so wait until it has shut down. After Ctrl+C it doesn't, and a
        // wait here would keep the game's window from closing
        if (signal.Signal is PosixSignal.SIGHUP or PosixSignal.SIGTERM) ended.Wait();
    }

    public void Dispose()
    {
        ended.Set();
        foreach (var signal in signals) signal.Dispose();
    }
}
