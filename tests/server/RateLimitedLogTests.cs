using System.Collections.Concurrent;

namespace Vantrel.Server.Tests;

public class RateLimitedLogTests
{
    /// <summary>A disk on which there is no more space for long lines.</summary>
    sealed class FullDisk : StringWriter
    {
        const int MaxLength = 10;

        public readonly BlockingCollection<string?> Lines = [];

        public override void WriteLine(string? line)
        {
            if (line?.Length > MaxLength)
                throw new IOException("No space left on device");
            Lines.Add(line);
        }
    }

    [Fact]
    public void Log_keeps_writing_after_a_line_failed_on_a_full_disk()
    {
        var disk = new FullDisk();
        var log = new RateLimitedLog(disk);

        log.Write("a long line, which fails");
        log.Write("short");

        // the log writes its lines in the background
        Assert.True(disk.Lines.TryTake(out string? firstLine, TimeSpan.FromSeconds(20)));
        Assert.Equal("short", firstLine);
    }
}
