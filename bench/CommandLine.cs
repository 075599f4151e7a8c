/*
 * Starts a program, waits for it to exit and returns its standard output, or throws with both
 * streams in the message if the exit code isn't 0.
 */
using System.Diagnostics;

namespace Vantrel.Bench;

/// <summary>Runs other programs, and returns their output.</summary>
static class CommandLine
{
    public static string Run(string program, params IEnumerable<string> arguments)
    {
        using var process = Process.Start(
            new ProcessStartInfo(program, arguments) { RedirectStandardOutput = true, RedirectStandardError = true }
        )!;
        // Errors are read while the output is read below. Otherwise a program that fills the error
        // pipe would block, and both sides would wait forever.
        var errors = process.StandardError.ReadToEndAsync();
        var output = process.StandardOutput.ReadToEnd();
        process.WaitForExit();
        return process.ExitCode == 0
            ? output
            : throw new InvalidOperationException($"{program} failed:\n{output}{errors.Result}");
    }
}
