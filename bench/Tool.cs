/*
 * Runs a program to its end and returns its standard output, or throws if it fails.
 */
using System.Diagnostics;

namespace Vantrel.Bench;

/// <summary>Other programs, and what they write.</summary>
static class Tool
{
    public static string Run(string program, params IEnumerable<string> arguments)
    {
        using var process = Process.Start(new ProcessStartInfo(program, arguments) { RedirectStandardOutput = true, RedirectStandardError = true })!;
        process.ErrorDataReceived += (_, _) => { };
        // Errors are drained in the background, since a full error pipe would block the program
        // while ReadToEnd waits.
        process.BeginErrorReadLine();
        var output = process.StandardOutput.ReadToEnd();
        process.WaitForExit();
        return process.ExitCode == 0 ? output : throw new InvalidOperationException($"{program} failed:\n{output}");
    }
}
