using System.Globalization;
using Microsoft.Data.Sqlite;

namespace Vantrel.Server;

/// <summary>
/// The folder of a world, with its database file, the number of its last commit, and backups. If the database file is
/// damaged or incomplete, it is set aside, and replaced by the newest copy that can be read.
/// </summary>
sealed class WorldFolder(string folder, TimeProvider clock) : IDisposable
{
    readonly string file = Path.Combine(folder, "world.db");
    CommitCounter? counter;
    Database? database;

    public WorldBackups Backups { get; } = new(Path.Combine(folder, "copies"));

    /// <summary>
    /// A message for the manager if the world's file was damaged: what was wrong, what is left of the world, and where
    /// the old file is now. Null if the file was in order.
    /// </summary>
    public string? DataLossMessage { get; private set; }

    /// <exception cref="StorageException"/>
    public Database Open()
    {
        try
        {
            PrivateFiles.MakeFolder(folder);
            counter = new(Path.Combine(folder, "world.count"));
            // a world with backups is not new. If the counter is above 0, a missing file counts as damage, and is not
            // created again
            bool isCounterMissing = counter.Value == 0 && Backups.NewestFirst.Any();
            if (isCounterMissing)
                counter.Value = 1;
            try
            {
                database = Open(counter);
            }
            catch (DamagedWorldException fault)
            {
                database = Recover(counter, fault.Message);
            }
            return database;
        }
        catch (Exception fault) when (fault is IOException or UnauthorizedAccessException or SqliteException)
        {
            Dispose();
            throw StorageException.Create(fault, folder);
        }
    }

    public void Dispose()
    {
        database?.Dispose();
        counter?.Dispose();
    }

    Database Open(CommitCounter counter)
    {
        if (counter.Value > 0 && !File.Exists(file))
            throw new DamagedWorldException("is missing");
        PrivateFiles.Make(file);
        return new(file, counter, Migrations.All);
    }

    /// <summary>Sets the damaged file aside, and replaces it by the newest copy or by a new world.</summary>
    /// <param name="damage">What is wrong with the file, worded as in <see cref="DamagedWorldException"/>.</param>
    Database Recover(CommitCounter counter, string damage)
    {
        string damagedFile = FindFreePath();
        long expectedCommits = counter.Value;
        Move(file, damagedFile);
        string whereItIs = File.Exists(damagedFile) ? $" The old file is kept as {damagedFile}" : "";
        try
        {
            // a copy with fewer commits than the counter says would be refused as incomplete
            counter.Value = 0;
            if (TryRestore(counter, damagedFile) is { } restored)
            {
                string result = DescribeLoss(restored, expectedCommits);
                DataLossMessage = $"Your world's file {damage}. {result}{whereItIs}";
                return restored;
            }
            DataLossMessage =
                $"Your world's file {damage}, and there is no copy that can be read. You'll start in a new world.{whereItIs}";
            return Open(counter);
        }
        catch
        {
            // restores the commit counter and the damaged file, so that the next start can try again
            counter.Value = expectedCommits;
            Delete(file);
            Move(damagedFile, file);
            throw;
        }
    }

    /// <summary>
    /// Opens the newest copy that can be read. The damaged file is tried first: if only the latest changes are missing,
    /// it is still newer than all copies. Returns null if none can be read.
    /// </summary>
    Database? TryRestore(CommitCounter counter, string damagedFile)
    {
        foreach (string candidate in (string[])[damagedFile, .. Backups.NewestFirst])
        {
            Copy(candidate, file);
            if (TryOpen(counter) is { } restored)
                return restored;
        }
        Delete(file);
        return null;
    }

    /// <summary>Finds a path for the damaged file that no earlier one has.</summary>
    string FindFreePath()
    {
        for (int number = 1; ; number++)
        {
            string path = Path.ChangeExtension(file, $"{number}.db");
            if (!File.Exists(path))
                return path;
        }
    }

    string DescribeLoss(Database restored, long expectedCommits)
    {
        if (restored.Commits >= expectedCommits)
            return "But there is a complete copy, so nothing is lost.";
        var storedAt = TimeZoneInfo.ConvertTime(
            DateTimeOffset.FromUnixTimeSeconds(restored.StoredAt),
            clock.LocalTimeZone
        );
        return $"Your world is as it was on {storedAt.ToString("d MMMM 'at' HH:mm", CultureInfo.InvariantCulture)}; anything later is lost.";
    }

    /// <summary>Opens the file. Returns null if it is damaged or empty.</summary>
    Database? TryOpen(CommitCounter counter)
    {
        try
        {
            var database = Open(counter);
            if (!database.IsEmpty)
                return database;
            database.Dispose();
        }
        catch (DamagedWorldException) { }
        return null;
    }

    static void Move(string from, string to) =>
        ForEachPart(from, to, (source, target) => File.Move(source, target, overwrite: true));

    static void Copy(string from, string to) =>
        ForEachPart(from, to, (source, target) => File.Copy(source, target, overwrite: true));

    static void Delete(string path) => ForEachPart(path, path, (part, _) => File.Delete(part));

    /// <summary>
    /// Copies, moves or deletes a database file together with its log. If only one of the two exists, the other is
    /// deleted at the target, so that no database is combined with the log of another.
    /// </summary>
    static void ForEachPart(string from, string to, Action<string, string> work)
    {
        foreach (string suffix in (string[])["", "-wal"])
            if (File.Exists(from + suffix))
                work(from + suffix, to + suffix);
            else
                File.Delete(to + suffix);
    }
}
