using System.Runtime.InteropServices;

namespace Vantrel.Server;

/// <summary>
/// Lets a program end in good order when it is asked to: by Ctrl+C, a closed console, or a system that shuts down. It is the first thing that the program
/// makes and the last that it gives up.
/// </summary>
public sealed class EndSignals : IDisposable
{
    readonly ManualResetEventSlim ended = new();
    readonly PosixSignalRegistration[] signals;

    public EndSignals() => signals = Array.ConvertAll(
        [PosixSignal.SIGINT, PosixSignal.SIGTERM, PosixSignal.SIGHUP, PosixSignal.SIGQUIT], signal => PosixSignalRegistration.Create(signal, End));

    /// <summary>Begins to end the program, on any thread. Before it is set, the system does that.</summary>
    public Action? Asked { private get; set; }

    void End(PosixSignalContext signal)
    {
        if (Asked is not { } ask) return;
        signal.Cancel = true;
        ask();
        // when this returns, Windows ends a program whose console was closed; after Ctrl+C it doesn't, and closing the window can't wait for this
        if (signal.Signal is PosixSignal.SIGHUP or PosixSignal.SIGTERM) ended.Wait();
    }

    public void Dispose()
    {
        ended.Set();
        foreach (var signal in signals) signal.Dispose();
    }
}
