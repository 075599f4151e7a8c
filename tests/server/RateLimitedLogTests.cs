using System.Collections.Concurrent;

namespace Vantrel.Server.Tests;

public class RateLimitedLogTests
{
    sealed class FullDisk : StringWriter
    {
        public readonly BlockingCollection<string?> Lines = [];

        public override void WriteLine(string? line)
        {
            if (line == "too much")
                throw new IOException("No space left on device");
            Lines.Add(line);
        }
    }

    [Fact]
    public void Log_keeps_writing_after_a_line_failed_on_a_full_disk()
    {
        var disk = new FullDisk();
        var log = new RateLimitedLog(disk);
        log.Write("too much");
        log.Write("little");
        Assert.True(disk.Lines.TryTake(out string? line, TimeSpan.FromSeconds(20)));
        Assert.Equal("little", line);
    }
}
