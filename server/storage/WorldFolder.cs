using System.Globalization;
using Microsoft.Data.Sqlite;

namespace Vantrel.Server;

/// <summary>
/// The folder of a world: its file, the number of its last commit, and copies from earlier. A file that can't be read whole
/// is set aside, and the newest that can be read goes on.
/// </summary>
sealed class WorldFolder(string folder, TimeProvider clock) : IDisposable
{
    readonly string file = Path.Combine(folder, "world.db");
    CommitCounter? counter;
    Database? database;

    public WorldCopies Copies { get; } = new(Path.Combine(folder, "copies"));

    /// <summary>What has happened to the world, what is left of it, and where its file is now; null when it is whole.</summary>
    public string? Loss { get; private set; }

    /// <exception cref="StorageFault"/>
    public Database Open()
    {
        try
        {
            PrivateFiles.MakeFolder(folder);
            counter = new(Path.Combine(folder, "world.count"));
            if (counter.Value == 0 && Copies.NewestFirst.Any()) counter.Value = 1;
            try
            {
                return database = Open(counter);
            }
            catch (DamagedWorld fault)
            {
                return database = Recover(counter, fault.Message);
            }
        }
        catch (Exception fault) when (fault is IOException or UnauthorizedAccessException or SqliteException)
        {
            Dispose();
            throw StorageFault.Of(fault, folder);
        }
    }

    public void Dispose()
    {
        database?.Dispose();
        counter?.Dispose();
    }

    Database Open(CommitCounter counter)
    {
        if (counter.Value > 0 && !File.Exists(file)) throw new DamagedWorld("has gone");
        PrivateFiles.Make(file);
        return new(file, counter, Migrations.All);
    }

    /// <param name="what">What has happened to the file.</param>
    Database Recover(CommitCounter counter, string what)
    {
        int number = 1;
        while (File.Exists(NameOf(number))) number++;
        string aside = NameOf(number);
        long commits = counter.Value;
        Move(file, aside);
        string where = File.Exists(aside) ? $" The old file is kept: {aside}" : "";
        try
        {
            counter.Value = 0;
            // where only the latest changes are missing, nothing is newer than the file itself
            foreach (string candidate in (string[])[aside, .. Copies.NewestFirst])
            {
                Copy(candidate, file);
                if (TryOpen(counter) is not { } found) continue;
                string left = found.Commits >= commits ? "But a copy holds all of it, so nothing is lost." : LeftOf(found);
                Loss = $"The file of your world {what}. {left}{where}";
                return found;
            }
            Delete(file);
            Loss = $"The file of your world {what}, and there is no copy that can be read. A new world begins.{where}";
            return Open(counter);
        }
        catch
        {
            // so that the next start finds all as it was
            counter.Value = commits;
            Delete(file);
            Move(aside, file);
            throw;
        }
    }

    string LeftOf(Database found)
    {
        var then = TimeZoneInfo.ConvertTime(DateTimeOffset.FromUnixTimeSeconds(found.StoredAt), clock.LocalTimeZone);
        return $"It goes on as it was on {then.ToString("d MMMM 'at' HH:mm", CultureInfo.InvariantCulture)}; what came later is lost.";
    }

    Database? TryOpen(CommitCounter counter)
    {
        try
        {
            var database = Open(counter);
            if (!database.IsEmpty) return database;
            database.Dispose();
        }
        catch (DamagedWorld) { }
        return null;
    }

    string NameOf(int setAside) => Path.ChangeExtension(file, $"{setAside}.db");

    static void Move(string from, string to) => Each(from, to, (part, place) => File.Move(part, place, overwrite: true));

    static void Copy(string from, string to) => Each(from, to, (part, place) => File.Copy(part, place, overwrite: true));

    static void Delete(string path) => Each(path, path, (part, _) => File.Delete(part));

    /// <summary>A file of SQLite's has a log beside it while its last changes aren't in it.</summary>
    static void Each(string from, string to, Action<string, string> work)
    {
        foreach (string end in (string[])["", "-wal"])
            if (File.Exists(from + end)) work(from + end, to + end);
            else File.Delete(to + end);
    }
}
