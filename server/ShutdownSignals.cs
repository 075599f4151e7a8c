using System.Runtime.InteropServices;

namespace Vantrel.Server;

/// <summary>
/// Shuts a program down cleanly after Ctrl+C, when its console is closed, or when the system shuts down. Must be
/// created before everything else, and disposed last.
/// </summary>
public sealed class ShutdownSignals : IDisposable
{
    readonly ManualResetEventSlim shutdownCompleted = new();
    readonly PosixSignalRegistration[] signals;

    public ShutdownSignals() =>
        signals = Array.ConvertAll(
            [PosixSignal.SIGINT, PosixSignal.SIGTERM, PosixSignal.SIGHUP, PosixSignal.SIGQUIT],
            signal => PosixSignalRegistration.Create(signal, HandleSignal)
        );

    /// <summary>
    /// Called on any thread to start the shutdown. While it is null, the system ends the program at once.
    /// </summary>
    public Action? ShutdownRequested { private get; set; }

    void HandleSignal(PosixSignalContext signal)
    {
        if (ShutdownRequested is not { } requestShutdown)
            return;
        signal.Cancel = true;
        requestShutdown();
        // when a console is closed, Windows ends the program as soon as this method returns, so wait for the shutdown.
        // After Ctrl+C that isn't necessary, and waiting would keep the game's window from closing
        if (signal.Signal is PosixSignal.SIGHUP or PosixSignal.SIGTERM)
            shutdownCompleted.Wait();
    }

    public void Dispose()
    {
        shutdownCompleted.Set();
        foreach (var signal in signals)
            signal.Dispose();
    }
}
