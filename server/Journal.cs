using System.Threading.Channels;

namespace Vantrel.Server;

/// <summary>
/// Writes the log for the server's operator, in the background. Lines beyond a limit per minute are only counted, so that requests by strangers can't
/// fill the disk.
/// </summary>
sealed class Journal
{
    const int LongestLine = 4000;

    readonly int linesOfAMinute;
    readonly Channel<string> lines;
    int left;

    public Journal(TextWriter writer, int linesOfAMinute = 30)
    {
        (this.linesOfAMinute, lines) = (linesOfAMinute, Channel.CreateBounded<string>(linesOfAMinute));
        _ = Task.Run(() => Keep(writer));
    }

    public void Write(string line)
    {
        if (!lines.Writer.TryWrite(line[..Math.Min(line.Length, LongestLine)])) Interlocked.Increment(ref left);
    }

    async Task Keep(TextWriter writer)
    {
        while (true)
        {
            var minute = Task.Delay(TimeSpan.FromMinutes(1));
            for (int i = 0; i < linesOfAMinute; i++) Put(await lines.Reader.ReadAsync());
            await minute;
            if (Interlocked.Exchange(ref left, 0) is > 0 and var many) Put($"{Quantity.Of(many, "more line")} in a minute");
        }

        void Put(string line)
        {
            try
            {
                writer.WriteLine(line);
            }
            catch (IOException)
            {
                // the disk may be full now, and have room again for the next line
                Interlocked.Increment(ref left);
            }
        }
    }
}
