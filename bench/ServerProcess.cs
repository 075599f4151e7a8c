using System.Diagnostics;
using Vantrel.Server;

namespace Vantrel.Bench;

/// <summary>A game server in a process of its own, with a new world.</summary>
sealed class ServerProcess : IDisposable
{
    readonly DirectoryInfo folder = Directory.CreateTempSubdirectory("server");
    readonly Process process;

    public string Url { get; }

    /// <param name="pace">How many times faster than real time the world's clock runs.</param>
    /// <param name="encrypts">Whether to use HTTPS, like servers that are reached over a network.</param>
    public ServerProcess(double pace = 96, bool encrypts = false)
    {
        process = Process.Start(
            new ProcessStartInfo(
                "dotnet",
                [
                    typeof(GameServer).Assembly.Location,
                    "--folder",
                    folder.FullName,
                    "--port",
                    "0",
                    "--seed",
                    "1",
                    "--pace",
                    $"{pace}",
                    "--listen",
                    encrypts ? "0.0.0.0" : "127.0.0.1",
                ]
            )
            {
                RedirectStandardOutput = true,
            }
        )!;
        Url = process.StandardOutput.ReadLine()!.Replace("0.0.0.0", "127.0.0.1");
    }

    public TimeSpan ProcessorTime
    {
        get
        {
            process.Refresh();
            return process.TotalProcessorTime;
        }
    }

    public long MemoryBytes
    {
        get
        {
            process.Refresh();
            return process.WorkingSet64;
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
