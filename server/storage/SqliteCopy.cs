using Microsoft.Data.Sqlite;
using SQLitePCL;

namespace Vantrel.Server;

/// <summary>
/// A copy of an open file while it is made, step by step: whatever is stored meanwhile is in it at the end. On a disk that is nearly full it
/// takes no room that the file itself may need: it is only begun when all of it fits, and what is left lying when it ends goes.
/// </summary>
sealed class SqliteCopy : IDisposable
{
    readonly SqliteConnection connection;
    readonly SqliteFile from;
    readonly string path;
    readonly sqlite3_backup backup;

    public SqliteCopy(SqliteFile from, string path)
    {
        (this.from, this.path) = (from, path);
        File.Delete(path);
        PrivateFiles.Make(path, from.Length);
        connection = new(new SqliteConnectionStringBuilder { DataSource = path, Pooling = false }.ToString());
        connection.Open();
        // the copy counts when it is whole and on the disk, which Finish sees to
        foreach (string setting in (string[])["locking_mode = EXCLUSIVE", "journal_mode = OFF", "synchronous = OFF"]) Ask(setting);
        backup = raw.sqlite3_backup_init(connection.Handle!, "main", from.Handle, "main");
    }

    /// <summary>Copies some pages more; true when all are there.</summary>
    public bool Step(int pages)
    {
        int result = raw.sqlite3_backup_step(backup, pages);
        if (result != raw.SQLITE_DONE) from.Check(result);
        return result == raw.SQLITE_DONE;
    }

    /// <summary>Brings it to the disk; false when the file is damaged, and so is the copy.</summary>
    public bool Finish()
    {
        backup.Dispose();
        bool isWhole = Ask("quick_check") is "ok";
        connection.Dispose();
        using var file = File.OpenHandle(path, access: FileAccess.ReadWrite);
        RandomAccess.FlushToDisk(file);
        return isWhole;
    }

    object? Ask(string pragma)
    {
        using var command = connection.CreateCommand();
        command.CommandText = "PRAGMA " + pragma;
        return command.ExecuteScalar();
    }

    public void Dispose()
    {
        backup.Dispose();
        connection.Dispose();
        File.Delete(path);
    }
}
