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
            if (counter.Value == 0 && Backups.NewestFirst.Any())
                counter.Value = 1;
            try
            {
                return database = Open(counter);
            }
            catch (DamagedWorldException fault)
            {
                return database = Recover(counter, fault.Message);
            }
        }
        catch (Exception fault) when (fault is IOException or UnauthorizedAccessException or SqliteException)
        {
            Dispose();
            throw StorageException.Of(fault, folder);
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

    /// <param name="what">What is wrong with the file, worded as in <see cref="DamagedWorldException"/>.</param>
    Database Recover(CommitCounter counter, string what)
    {
        int number = 1;
        while (File.Exists(NameOf(number)))
            number++;
        string aside = NameOf(number);
        long commits = counter.Value;
        Move(file, aside);
        string where = File.Exists(aside) ? $" The old file is kept as {aside}" : "";
        try
        {
            counter.Value = 0;
            // tries the old file first: if only the latest changes are missing, it is still newer than all copies
            foreach (string candidate in (string[])[aside, .. Backups.NewestFirst])
            {
                Copy(candidate, file);
                if (TryOpen(counter) is not { } found)
                    continue;
                string left =
                    found.Commits >= commits ? "But there is a complete copy, so nothing is lost." : LeftOf(found);
                DataLossMessage = $"Your world's file {what}. {left}{where}";
                return found;
            }
            Delete(file);
            DataLossMessage =
                $"Your world's file {what}, and there is no copy that can be read. You'll start in a new world.{where}";
            return Open(counter);
        }
        catch
        {
            // restores the commit counter and the damaged file, so that the next start can try again
            counter.Value = commits;
            Delete(file);
            Move(aside, file);
            throw;
        }
    }

    string LeftOf(Database found)
    {
        var storedAt = TimeZoneInfo.ConvertTime(
            DateTimeOffset.FromUnixTimeSeconds(found.StoredAt),
            clock.LocalTimeZone
        );
        return $"Your world is as it was on {storedAt.ToString("d MMMM 'at' HH:mm", CultureInfo.InvariantCulture)}; anything later is lost.";
    }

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

    string NameOf(int setAside) => Path.ChangeExtension(file, $"{setAside}.db");

    static void Move(string from, string to) =>
        Each(from, to, (part, place) => File.Move(part, place, overwrite: true));

    static void Copy(string from, string to) =>
        Each(from, to, (part, place) => File.Copy(part, place, overwrite: true));

    static void Delete(string path) => Each(path, path, (part, _) => File.Delete(part));

    /// <summary>
    /// Copies, moves or deletes a database file together with its log. If only one of the two exists, the other is
    /// deleted at the target, so that no database is combined with the log of another.
    /// </summary>
    static void Each(string from, string to, Action<string, string> work)
    {
        foreach (string end in (string[])["", "-wal"])
            if (File.Exists(from + end))
                work(from + end, to + end);
            else
                File.Delete(to + end);
    }
}
