using System.Threading.Channels;

namespace Vantrel.Server;

/// <summary>
/// Writes the operator's log in the background. Lines beyond a limit per minute are only counted, so that strangers
/// can't fill the disk with requests.
/// </summary>
sealed class RateLimitedLog
{
    const int MaxLineLength = 4000;

    readonly int linesPerMinute;
    readonly Channel<string> lines;
    int skippedLines;

    public RateLimitedLog(TextWriter writer, int linesPerMinute = 30)
    {
        this.linesPerMinute = linesPerMinute;
        lines = Channel.CreateBounded<string>(linesPerMinute);
        _ = Task.Run(() => WriteLines(writer));
    }

    public void Write(string line)
    {
        if (!lines.Writer.TryWrite(line[..Math.Min(line.Length, MaxLineLength)]))
            Interlocked.Increment(ref skippedLines);
    }

    async Task WriteLines(TextWriter writer)
    {
        while (true)
        {
            var minute = Task.Delay(TimeSpan.FromMinutes(1));
            for (int i = 0; i < linesPerMinute; i++)
                Write(await lines.Reader.ReadAsync());
            await minute;
            int skipped = Interlocked.Exchange(ref skippedLines, 0);
            if (skipped > 0)
                Write($"{Quantity.Of(skipped, "more line")} in the same minute");
        }

        void Write(string line)
        {
            try
            {
                writer.WriteLine(line);
            }
            catch (IOException)
            {
                // the disk may only be full for a moment, so count this line as skipped, and carry on with the next one
                Interlocked.Increment(ref skippedLines);
            }
        }
    }
}
