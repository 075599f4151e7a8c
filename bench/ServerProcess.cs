using System.Diagnostics;
using Vantrel.Server;

namespace Vantrel.Bench;

/// <summary>A game server in a process of its own, with a new world.</summary>
sealed class ServerProcess : IDisposable
{
    readonly DirectoryInfo folder = Directory.CreateTempSubdirectory("server");
    readonly Process process;

    public string Url { get; }

    /// <param name="pace">How many times faster the world's clock goes.</param>
    public ServerProcess(double pace = 96)
    {
        process = Process.Start(new ProcessStartInfo("dotnet",
            [typeof(GameServer).Assembly.Location, "--folder", folder.FullName, "--port", "0", "--seed", "1", "--pace", $"{pace}"]) { RedirectStandardOutput = true })!;
        Url = process.StandardOutput.ReadLine()!;
    }

    /// <summary>What it has used of the processor so far.</summary>
    public TimeSpan Processor
    {
        get
        {
            process.Refresh();
            return process.TotalProcessorTime;
        }
    }

    public void Dispose()
    {
        process.Kill();
        process.WaitForExit();
        process.Dispose();
        folder.Delete(recursive: true);
    }
}
