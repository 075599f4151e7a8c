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

    /// <summary>The backups that are kept, newest first, and the age at which each is replaced.</summary>
    static readonly (string Name, TimeSpan MaxAge)[] backups =
    [
        ("latest", TimeSpan.Zero),
        ("hour", TimeSpan.FromHours(1)),
        ("day", TimeSpan.FromDays(1)),
    ];

    readonly string newCopy = Path.Combine(folder, "fresh.db");

    /// <summary>The number of commits in the latest backup.</summary>
    long latestCommits;

    public IEnumerable<string> NewestFirst => backups.Select(backup => PathOf(backup.Name)).Where(File.Exists);

    string LatestPath => PathOf(backups[0].Name);

    string PathOf(string name) => Path.Combine(folder, name + ".db");

    /// <summary>
    /// Whether something has been stored since the latest backup, and enough time has passed to make a new one.
    /// </summary>
    /// <param name="atOnce">Whether to ignore how much time has passed.</param>
    public bool AreDue(Database database, bool atOnce)
    {
        if (database.Commits == latestCommits)
            return false;
        var latest = new FileInfo(LatestPath);
        if (atOnce || !latest.Exists)
            return true;
        var age = TimeOf(database) - latest.LastWriteTimeUtc;
        return age.TotalSeconds > latest.Length / BytesPerSecond;
    }

    /// <summary>Makes a backup. If cancelled, the previous backups stay as they are.</summary>
    /// <param name="gate">The lock of the world. It is only held for short moments.</param>
    public void Make(Database database, Lock gate, CancellationToken stop = default)
    {
        PrivateFiles.MakeFolder(folder);
        SqliteCopy copy;
        lock (gate)
            copy = database.CopyTo(newCopy);
        using (copy)
        {
            DateTime time;
            long commits;
            while (true)
            {
                lock (gate)
                {
                    time = TimeOf(database);
                    commits = database.Commits;
                    if (CopyNextPages(copy, database))
                        break;
                }
                if (stop.IsCancellationRequested)
                    return;
                // lets waiting requests use the world
                Thread.Sleep(1);
            }
            if (!copy.Finish())
                throw new DamagedWorldException("Its file is damaged, so copying has stopped");
            File.SetLastWriteTimeUtc(newCopy, time);
            Rotate();
            latestCommits = commits;
        }
    }

    /// <returns>Whether the copy is complete.</returns>
    static bool CopyNextPages(SqliteCopy copy, Database database)
    {
        bool isComplete = copy.Step(PagesPerStep);
        // writes the log into the world's file, so that the file is at least as new as the copy even if the log is lost
        if (isComplete)
            database.Checkpoint();
        return isComplete;
    }

    /// <summary>
    /// Makes the new copy the latest backup. First, each older backup that is missing or has become too old is
    /// replaced by the next newer one.
    /// </summary>
    void Rotate()
    {
        var now = File.GetLastWriteTimeUtc(newCopy);
        for (int i = backups.Length - 1; i > 0; i--)
        {
            string older = PathOf(backups[i].Name);
            string newer = PathOf(backups[i - 1].Name);
            bool mustBeReplaced = !File.Exists(older) || now - File.GetLastWriteTimeUtc(older) > backups[i].MaxAge;
            if (mustBeReplaced && File.Exists(newer))
                File.Move(newer, older, overwrite: true);
        }
        File.Move(newCopy, LatestPath, overwrite: true);
    }

    static DateTime TimeOf(Database database) => DateTimeOffset.FromUnixTimeSeconds(database.StoredAt).UtcDateTime;
}
