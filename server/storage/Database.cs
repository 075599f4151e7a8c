using System.Text.Json;
using Microsoft.Data.Sqlite;

namespace Vantrel.Server;

/// <summary>
/// The file in which the world lies. What has been committed survives whatever happens to the program or the machine.
/// One server at a time can have it open.
/// </summary>
sealed class Database : IDisposable
{
    const int Version = 1;
    const int Damaged = 11, NoDatabase = 26, Busy = 5;

    readonly SqliteConnection connection;
    readonly List<ITable> tables = [];

    Database(string file)
    {
        connection = new(new SqliteConnectionStringBuilder { DataSource = file, Pooling = false, DefaultTimeout = 1 }.ToString());
        connection.Open();
        Run("PRAGMA locking_mode = EXCLUSIVE");
        Run("PRAGMA journal_mode = WAL");
        Run("PRAGMA synchronous = FULL");
    }

    /// <summary>
    /// Opens the folder's world. A file that is damaged, or that a newer game has written, is set aside and reported.
    /// </summary>
    /// <param name="load">Makes what the caller holds of the database, and so reads all of it.</param>
    public static T Open<T>(string folder, Func<Database, T> load, Action<string> report)
    {
        if (OperatingSystem.IsWindows()) Directory.CreateDirectory(folder);
        else Directory.CreateDirectory(folder, UnixFileMode.UserRead | UnixFileMode.UserWrite | UnixFileMode.UserExecute);
        string file = Path.Combine(folder, "world.db");
        try
        {
            return Load(file, load);
        }
        catch (SqliteException fault) when (fault.SqliteErrorCode == Busy)
        {
            throw new IOException($"Another server is using the world in {folder}");
        }
        catch (Exception fault) when (fault is JsonException or NewerDatabase or SqliteException { SqliteErrorCode: Damaged or NoDatabase })
        {
            report($"The world in {file} {(fault is NewerDatabase ? "comes from a newer game" : "is damaged")}. "
                + $"It has been kept as {SetAside(file)}, and a new world begins.");
            return Load(file, load);
        }
    }

    static T Load<T>(string file, Func<Database, T> load)
    {
        var database = new Database(file);
        try
        {
            int version = Convert.ToInt32(database.Run("PRAGMA user_version"));
            if (version > Version) throw new NewerDatabase();
            if (version < Version) database.Run($"PRAGMA user_version = {Version}");
            return load(database);
        }
        catch
        {
            database.Dispose();
            throw;
        }
    }

    static string SetAside(string file)
    {
        string aside = file;
        for (int i = 1; File.Exists(aside); i++) aside = Path.ChangeExtension(file, $"{i}.db");
        foreach (string part in (string[])["", "-wal"])
            if (File.Exists(file + part)) File.Move(file + part, aside + part);
        return aside;
    }

    public Table<T> Table<T>() where T : Entity, new()
    {
        var table = new Table<T>(connection);
        tables.Add(table);
        return table;
    }

    public bool HasChanged => tables.Exists(table => table.IsChanged);

    /// <summary>Stores all that has been changed since the last time, or nothing of it.</summary>
    public void Commit()
    {
        using (var transaction = connection.BeginTransaction())
        {
            foreach (var table in tables) table.Write(transaction);
            transaction.Commit();
        }
        foreach (var table in tables) table.Forget();
    }

    /// <summary>Brings back the state of the last commit.</summary>
    public void Undo()
    {
        foreach (var table in tables) table.Undo();
    }

    internal List<string> Unsaved() => [.. tables.SelectMany(table => table.Unsaved())];

    public void Dispose() => connection.Dispose();

    object? Run(string statement)
    {
        using var command = connection.CreateCommand();
        command.CommandText = statement;
        return command.ExecuteScalar();
    }

    sealed class NewerDatabase : Exception;
}
