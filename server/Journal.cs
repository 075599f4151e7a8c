using System.Threading.Channels;

namespace Vantrel.Server;

/// <summary>
/// What the server writes for whoever runs it. Nobody waits until it is read, and strangers who cause many lines can't fill a disk with them:
/// what is too much for a minute is only counted.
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
                // the disk may have room again for the next one
                Interlocked.Increment(ref left);
            }
        }
    }
}
