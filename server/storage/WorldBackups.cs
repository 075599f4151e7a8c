namespace Vantrel.Server;

/// <summary>
/// Keeps backups of the world: the latest, one that is up to an hour older, and one that is up to a day older. The
/// world stays in use while it is copied. Large worlds are copied less often.
/// </summary>
sealed class WorldBackups(string folder)
{
    /// <summary>
    /// The maximum average number of bytes per second that backups write. Larger worlds are therefore backed up less
    /// often.
    /// </summary>
    const int BytesPerSecond = 100_000;

    /// <summary>
    /// The number of pages that are copied at a time while the world is locked. It is small, so that requests don't
    /// have to wait long.
    /// </summary>
    const int PagesPerStep = 64;

    static readonly (string Name, TimeSpan Age)[] kept =
    [
        ("latest", TimeSpan.Zero),
        ("hour", TimeSpan.FromHours(1)),
        ("day", TimeSpan.FromDays(1)),
    ];

    readonly string fresh = Path.Combine(folder, "fresh.db");

    /// <summary>The number of commits in the latest backup.</summary>
    long copied;

    public IEnumerable<string> NewestFirst => kept.Select(copy => PathOf(copy.Name)).Where(File.Exists);

    string PathOf(string name) => Path.Combine(folder, name + ".db");

    /// <summary>
    /// Whether something has been stored since the latest backup, and enough time has passed to make a new one.
    /// </summary>
    /// <param name="atOnce">Whether to ignore how much time has passed.</param>
    public bool AreDue(Database database, bool atOnce)
    {
        if (database.Commits == copied)
            return false;
        var latest = new FileInfo(PathOf(kept[0].Name));
        return atOnce
            || !latest.Exists
            || (TimeOf(database) - latest.LastWriteTimeUtc).TotalSeconds > latest.Length / BytesPerSecond;
    }

    /// <summary>Makes a backup. If cancelled, the previous backups stay as they are.</summary>
    /// <param name="gate">The lock of the world. It is only held for short moments.</param>
    public void Make(Database database, Lock gate, CancellationToken stop = default)
    {
        PrivateFiles.MakeFolder(folder);
        SqliteCopy copy;
        lock (gate)
            copy = database.CopyTo(fresh);
        using (copy)
        {
            var time = default(DateTime);
            long commits = 0;
            while (!Step())
            {
                if (stop.IsCancellationRequested)
                    return;
                Thread.Sleep(1);
            }
            if (!copy.Finish())
                throw new DamagedWorldException("Its file is damaged, so copying has stopped");
            File.SetLastWriteTimeUtc(fresh, time);
            Rotate();
            copied = commits;

            bool Step()
            {
                lock (gate)
                {
                    time = TimeOf(database);
                    commits = database.Commits;
                    if (!copy.Step(PagesPerStep))
                        return false;
                    // writes the log into the world's file, so that the file is at least as new as the copy even if the
                    // log is lost
                    database.Checkpoint();
                    return true;
                }
            }
        }
    }

    /// <summary>
    /// Makes the fresh copy the latest backup. First, each older backup that is missing or has become too old is
    /// replaced by the next newer one.
    /// </summary>
    void Rotate()
    {
        var now = File.GetLastWriteTimeUtc(fresh);
        for (int i = kept.Length - 1; i > 0; i--)
        {
            string older = PathOf(kept[i].Name);
            string newer = PathOf(kept[i - 1].Name);
            if (File.Exists(newer) && (!File.Exists(older) || now - File.GetLastWriteTimeUtc(older) > kept[i].Age))
                File.Move(newer, older, overwrite: true);
        }
        File.Move(fresh, PathOf(kept[0].Name), overwrite: true);
    }

    static DateTime TimeOf(Database database) => DateTimeOffset.FromUnixTimeSeconds(database.StoredAt).UtcDateTime;
}
