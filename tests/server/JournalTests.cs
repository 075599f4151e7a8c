/*
 * Checks that a Journal survives a failed write: after an IOException for one line, the next must
 * still reach the writer.
 */
using System.Collections.Concurrent;

namespace Vantrel.Server.Tests;

public class JournalTests
{
    sealed class FullDisk : StringWriter
    {
        public readonly BlockingCollection<string?> Lines = [];

        public override void WriteLine(string? line)
        {
            if (line == "too much") throw new IOException("No space left on device");
            Lines.Add(line);
        }
    }

    [Fact]
    public void A_line_for_which_there_is_no_room_is_not_the_last_one()
    {
        var disk = new FullDisk();
        var journal = new Journal(disk);
        journal.Write("too much");
        journal.Write("little");
        // Waits up to 20 seconds, so the line needn't have arrived when Write returns.
        Assert.True(disk.Lines.TryTake(out string? line, TimeSpan.FromSeconds(20)));
        Assert.Equal("little", line);
    }
}
