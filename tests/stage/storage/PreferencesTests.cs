/*
 * Tests that preferences survive restarts, kills, damaged files and failed writes, and that a
 * folder has one holder at a time. Every test works in its own temporary folder, which Dispose
 * deletes. Calling Open again stands for the next run of a program: it reads what the earlier
 * instance left on disk. Messages from all instances of a test gather in reports, so a test can
 * check that there was exactly one, or none.
 */
using System.Diagnostics;

namespace Vantrel.Stage.Tests;

public sealed class PreferencesTests : IDisposable
{
    readonly string folder = Directory.CreateTempSubdirectory("preferences").FullName;
    readonly List<string> reports = [];

    string Stored => Path.Combine(folder, "preferences.json");

    public void Dispose() => Directory.Delete(folder, recursive: true);

    Preferences Open() => new(folder, reports.Add);

    [Fact]
    public void Values_of_every_kind_come_back_in_the_next_run()
    {
        using (var first = Open())
        {
            first.setInt("level", 7);
            first.setFloat("volume", 0.15f);
            first.setFloat("quality", 1);
            // NaN isn't kept, so reading it gives the caller's default. Half a surrogate pair, as
            // in the next value, comes back as U+FFFD.
            first.setFloat("broken", float.NaN);
            first.setString("club", "Düsseldorf \"Löwen\" \ud83d मुंबई");
            first.setString("gone", "x");
            first.deleteKey("gone");
        }
        using var next = Open();

        Assert.Equal(7, next.getInt("level"));
        Assert.Equal(0.15f, next.getFloat("volume"));
        Assert.Equal(1, next.getFloat("quality", -1));
        Assert.Equal(0.5f, next.getFloat("broken", 0.5f));
        Assert.Equal("Düsseldorf \"Löwen\" \ufffd मुंबई", next.getString("club"));
        // A value of another kind counts as missing and gives the default.
        Assert.Equal(-1, next.getInt("club", -1));
        Assert.False(next.hasKey("gone"));
        Assert.Empty(reports);

        next.deleteAll();
        next.save();
        Assert.False(Open().hasKey("level"));
    }

    [Fact]
    public void A_change_is_on_disk_within_a_fraction_of_a_second_for_nobody_else_to_read()
    {
        using var preferences = Open();
        for (int i = 0; i < 1000; i++) preferences.setInt("count", i);

        // Nothing has called save or Dispose, so the file must come from a write in the
        // background. Once it exists, it must already be complete and hold the last value, 999.
        Assert.True(SpinWait.SpinUntil(() => File.Exists(Stored), 2000));
        using var other = Open();
        Assert.Equal(999, other.getInt("count"));
        if (!OperatingSystem.IsWindows())
            Assert.Equal(UnixFileMode.UserRead | UnixFileMode.UserWrite, File.GetUnixFileMode(Stored));
    }

    [Fact]
    public void A_program_killed_while_it_writes_loses_nothing_that_was_saved()
    {
        int saved = 0;
        for (int kill = 0; kill < 4; kill++)
        {
            var start = new ProcessStartInfo("dotnet", [typeof(Writer).Assembly.Location, folder]) { RedirectStandardOutput = true };
            using var writer = Process.Start(start)!;
            // Waiting for 10 to 13 lines makes each kill hit at a different moment.
            for (int i = 0; i < 10 + kill; i++) saved = int.Parse(writer.StandardOutput.ReadLine()!);
            writer.Kill();
            // Lines printed before the kill may still be in the pipe, and they count as saved too.
            // Whatever isn't a number is skipped.
            while (writer.StandardOutput.ReadLine() is { } line)
                if (int.TryParse(line, out int last)) saved = last;

            using var left = Open();
            // A round may have reached the disk just before its number was printed, hence the one
            // extra. The long filler shows that the file is whole.
            Assert.InRange(left.getInt("round"), saved, saved + 1);
            Assert.Equal(300_000, left.getString("filler").Length);
        }
        Assert.Empty(reports);
    }

    /// <summary>
    /// A file that breaks off isn't read in part: auth_token is complete in the second case, but
    /// must be missing. An array is valid JSON, but counts as damaged as well.
    /// </summary>
    [Theory]
    [InlineData("")]
    [InlineData("""{ "auth_token": "abc", "lev""")]
    [InlineData("""[1, 2]""")]
    [InlineData("\0\0\0\0\0\0")]
    public void A_damaged_file_is_kept_aside_with_a_message(string damaged)
    {
        File.WriteAllText(Stored, damaged);
        using (var preferences = Open())
        {
            Assert.False(preferences.hasKey("auth_token"));
            preferences.setInt("level", 1);
        }
        Assert.Equal(1, Open().getInt("level"));

        var aside = Assert.Single(Directory.GetFiles(folder, "*damaged*"));
        Assert.Equal(damaged, File.ReadAllText(aside));
        Assert.Contains(aside, Assert.Single(reports));
    }

    [Fact]
    public void What_cannot_be_written_is_reported_once_and_still_known()
    {
        // A directory in the file's place makes every write fail until it is removed. The value
        // stays in memory, so the later save can still store it.
        Directory.CreateDirectory(Stored);
        using var preferences = Open();
        preferences.setInt("level", 1);
        preferences.save();
        preferences.save();

        Assert.Single(reports);
        Assert.Equal(1, preferences.getInt("level"));
        Directory.Delete(Stored);
        preferences.save();
        Assert.Equal(1, Open().getInt("level"));
    }

    [Fact]
    public void A_folder_has_one_holder_at_a_time()
    {
        // Nothing has created this path before. Hold returns null while another holder exists,
        // even in the same process, and works again once that one is disposed.
        var path = Path.Combine(folder, "new", "game");
        using (var first = UserFolder.Hold(path))
        {
            Assert.NotNull(first);
            Assert.Null(UserFolder.Hold(path));
        }
        using var next = UserFolder.Hold(path);
        Assert.NotNull(next);
    }
}
