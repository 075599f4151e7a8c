namespace Vantrel.Server;

/// <summary>
/// Copies of the world from earlier: the latest, one that is up to an hour older, and one that is up to a day older. They are
/// made while others use the world, the larger it is the less often.
/// </summary>
sealed class WorldCopies(string folder)
{
    /// <summary>What copies write in the mean.</summary>
    const int BytesASecond = 100_000;

    /// <summary>Nobody waits longer for the world than it takes to copy these.</summary>
    const int PagesAtOnce = 64;

    static readonly (string Name, TimeSpan Age)[] kept = [("latest", TimeSpan.Zero), ("hour", TimeSpan.FromHours(1)), ("day", TimeSpan.FromDays(1))];

    readonly string fresh = Path.Combine(folder, "fresh.db");

    /// <summary>The commits that are in the latest copy.</summary>
    long copied;

    public IEnumerable<string> NewestFirst => kept.Select(copy => PathOf(copy.Name)).Where(File.Exists);

    string PathOf(string name) => Path.Combine(folder, name + ".db");

    /// <summary>Whether something has been stored since the latest copy, and that is old enough.</summary>
    /// <param name="atOnce">However old it is.</param>
    public bool AreDue(Database database, bool atOnce)
    {
        if (database.Commits == copied) return false;
        var latest = new FileInfo(PathOf(kept[0].Name));
        return atOnce || !latest.Exists || (TimeOf(database) - latest.LastWriteTimeUtc).TotalSeconds > latest.Length / BytesASecond;
    }

    /// <summary>Makes a copy, unless it is to stop before.</summary>
    /// <param name="gate">Is held for moments only.</param>
    public void Make(Database database, Lock gate, CancellationToken stop = default)
    {
        PrivateFiles.MakeFolder(folder);
        SqliteCopy copy;
        lock (gate) copy = database.CopyTo(fresh);
        using (copy)
        {
            var time = default(DateTime);
            long commits = 0;
            while (!Step())
            {
                if (stop.IsCancellationRequested) return;
                Thread.Sleep(1);
            }
            if (!copy.Finish()) throw new DamagedWorld("Its file is damaged, and is copied no more");
            File.SetLastWriteTimeUtc(fresh, time);
            Keep();
            copied = commits;

            bool Step()
            {
                lock (gate)
                {
                    (time, commits) = (TimeOf(database), database.Commits);
                    if (!copy.Step(PagesAtOnce)) return false;
                    // the file without its log is never older than a copy
                    database.EmptyLog();
                    return true;
                }
            }
        }
    }

    /// <summary>The fresh copy becomes the latest. Each that is there takes the place of the next when that has grown too old.</summary>
    void Keep()
    {
        var now = File.GetLastWriteTimeUtc(fresh);
        for (int i = kept.Length - 1; i > 0; i--)
        {
            string older = PathOf(kept[i].Name), newer = PathOf(kept[i - 1].Name);
            if (File.Exists(newer) && (!File.Exists(older) || now - File.GetLastWriteTimeUtc(older) > kept[i].Age)) File.Move(newer, older, overwrite: true);
        }
        File.Move(fresh, PathOf(kept[0].Name), overwrite: true);
    }

    static DateTime TimeOf(Database database) => DateTimeOffset.FromUnixTimeSeconds(database.StoredAt).UtcDateTime;
}
