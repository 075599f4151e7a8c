using System.Text;
using Microsoft.Data.Sqlite;
using SQLitePCL;

namespace Vantrel.Server;

/// <summary>An SQLite database file. It is locked, so that no other process can open it.</summary>
sealed class SqliteFile : IDisposable
{
    readonly SqliteConnection connection;
    readonly List<Statement> statements = [];

    public SqliteFile(string path)
    {
        connection = new(
            new SqliteConnectionStringBuilder
            {
                DataSource = path,
                Pooling = false,
                DefaultTimeout = 1,
            }.ToString()
        );
        try
        {
            connection.Open();
            Run("PRAGMA locking_mode = EXCLUSIVE");
            Run("PRAGMA journal_mode = WAL");
            Run("PRAGMA synchronous = FULL");
            // 16,000 KiB, which is enough to keep frequently written pages in memory
            Run("PRAGMA cache_size = -16000");
            // overwrites what is removed, such as a rude message: otherwise it could still be read in the file. FAST would
            // keep pages that have become empty, and with them most of a deleted chat
            Run("PRAGMA secure_delete = ON");
        }
        catch
        {
            connection.Dispose();
            throw;
        }
    }

    internal sqlite3 Handle => connection.Handle!;

    /// <summary>The size in bytes, without the log.</summary>
    public long Length => (long)Run("PRAGMA page_count")! * (long)Run("PRAGMA page_size")!;

    /// <summary>
    /// Whether the file and its log remain unchanged when they are closed. By default, closing merges the log into the
    /// file.
    /// </summary>
    public bool SkipsCheckpointOnClose
    {
        set => Check(raw.sqlite3_db_config(Handle, raw.SQLITE_DBCONFIG_NO_CKPT_ON_CLOSE, value ? 1 : 0, out _));
    }

    /// <summary>Prepares a statement that is executed many times. It is valid until the file is closed.</summary>
    public Statement Prepare(string text)
    {
        Check(raw.sqlite3_prepare_v2(Handle, text, out var prepared));
        var statement = new Statement(this, prepared);
        statements.Add(statement);
        return statement;
    }

    /// <summary>Executes a statement, and returns the first value of its result.</summary>
    public object? Run(string statement)
    {
        using var command = connection.CreateCommand();
        command.CommandText = statement;
        return command.ExecuteScalar();
    }

    /// <summary>Runs the given work in a transaction, which is rolled back if the work fails.</summary>
    public void RunInTransaction(Action work)
    {
        Run("BEGIN IMMEDIATE");
        try
        {
            work();
            Run("COMMIT");
        }
        catch
        {
            // SQLite may have ended the transaction already, for example when the disk is full
            if (raw.sqlite3_get_autocommit(Handle) == 0)
                Run("ROLLBACK");
            throw;
        }
    }

    public List<string> ListTables()
    {
        var names = new List<string>();
        using var command = connection.CreateCommand();
        command.CommandText = "SELECT name FROM sqlite_master WHERE type = 'table'";
        using var rows = command.ExecuteReader();
        while (rows.Read())
            names.Add(rows.GetString(0));
        return names;
    }

    internal void Check(int result)
    {
        if (result != raw.SQLITE_OK)
            SqliteException.ThrowExceptionForRC(result, Handle);
    }

    public void Dispose()
    {
        foreach (var statement in statements)
            statement.Dispose();
        connection.Dispose();
    }
}

/// <summary>A prepared statement. Text is passed and returned as UTF-8.</summary>
sealed class Statement(SqliteFile file, sqlite3_stmt prepared) : IDisposable
{
    public Statement With(int place, long number)
    {
        file.Check(raw.sqlite3_bind_int64(prepared, place, number));
        return this;
    }

    public Statement With(int place, ReadOnlySpan<byte> text)
    {
        file.Check(raw.sqlite3_bind_text(prepared, place, text));
        return this;
    }

    public Statement With(int place, string text) => With(place, Encoding.UTF8.GetBytes(text));

    /// <summary>Moves to the next row. Returns false if there is none.</summary>
    public bool Next()
    {
        int result = raw.sqlite3_step(prepared);
        if (result == raw.SQLITE_ROW)
            return true;
        raw.sqlite3_reset(prepared);
        if (result != raw.SQLITE_DONE)
            file.Check(result);
        return false;
    }

    /// <summary>Executes a statement that returns no rows.</summary>
    public void Run() => Next();

    public long ReadNumber(int column) => raw.sqlite3_column_int64(prepared, column);

    /// <summary>A column's text as UTF-8, valid until the next row is read.</summary>
    public ReadOnlySpan<byte> ReadText(int column) => raw.sqlite3_column_blob(prepared, column);

    /// <summary>Resets the statement without reading the remaining rows.</summary>
    public void Reset() => raw.sqlite3_reset(prepared);

    public void Dispose() => prepared.Dispose();
}
