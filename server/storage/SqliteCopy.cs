using Microsoft.Data.Sqlite;
using SQLitePCL;

namespace Vantrel.Server;

/// <summary>
/// Copies an open database step by step, including changes that are stored during the copy. To leave the database
/// enough space on a disk that is nearly full, the copy only starts if all of it fits, and is deleted at the end unless
/// it has been moved away.
/// </summary>
sealed class SqliteCopy : IDisposable
{
    readonly SqliteConnection connection;
    readonly SqliteFile from;
    readonly string path;
    readonly sqlite3_backup backup;

    public SqliteCopy(SqliteFile from, string path)
    {
        this.from = from;
        this.path = path;
        File.Delete(path);
        PrivateFiles.Make(path, from.Length);
        connection = new(new SqliteConnectionStringBuilder { DataSource = path, Pooling = false }.ToString());
        connection.Open();
        // the copy needn't survive a crash: it is only used after Finish has checked it and written it to the disk
        foreach (string setting in (string[])["locking_mode = EXCLUSIVE", "journal_mode = OFF", "synchronous = OFF"])
            RunPragma(setting);
        backup = raw.sqlite3_backup_init(connection.Handle!, "main", from.Handle, "main");
    }

    /// <summary>Copies up to this many more pages. Returns true when the copy is complete.</summary>
    public bool Step(int pages)
    {
        int result = raw.sqlite3_backup_step(backup, pages);
        bool isComplete = result == raw.SQLITE_DONE;
        if (!isComplete)
            from.Check(result);
        return isComplete;
    }

    /// <summary>
    /// Checks the copy, and writes it to the disk. Returns false if it is damaged, which means that the original is
    /// damaged too.
    /// </summary>
    public bool Finish()
    {
        backup.Dispose();
        bool isWhole = RunPragma("quick_check") is "ok";
        connection.Dispose();
        using var file = File.OpenHandle(path, access: FileAccess.ReadWrite);
        RandomAccess.FlushToDisk(file);
        return isWhole;
    }

    object? RunPragma(string pragma)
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
