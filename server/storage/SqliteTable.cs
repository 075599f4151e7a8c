using System.Buffers;

namespace Vantrel.Server;

/// <summary>A table of the world's database file. Each entity is a row with its ID and its JSON.</summary>
sealed class SqliteTable
{
    /// <summary>The number of bytes that a thread deserialises at a time.</summary>
    const int BatchSize = 1 << 16;

    readonly Statement selectAll;
    readonly Statement selectOne;
    readonly Statement write;
    readonly Statement delete;

    public SqliteTable(SqliteFile file, string table)
    {
        // quoted, because the name of an entity may be an SQL keyword
        file.Run($"CREATE TABLE IF NOT EXISTS \"{table}\" (id INTEGER PRIMARY KEY, data TEXT NOT NULL)");
        selectAll = file.Prepare($"SELECT id, data FROM \"{table}\" ORDER BY id");
        selectOne = file.Prepare($"SELECT data FROM \"{table}\" WHERE id = ?");
        write = file.Prepare($"INSERT OR REPLACE INTO \"{table}\" VALUES (?, ?)");
        delete = file.Prepare($"DELETE FROM \"{table}\" WHERE id = ?");
    }

    /// <summary>Returns all rows, ordered by ID.</summary>
    public List<(int Id, byte[] Text)> All()
    {
        var rows = new List<(int, byte[])>();
        while (selectAll.Next())
            rows.Add(((int)selectAll.ReadNumber(0), selectAll.ReadText(1).ToArray()));
        return rows;
    }

    /// <summary>
    /// Returns all entities, ordered by ID. The calling thread reads the rows, while others deserialise them.
    /// </summary>
    public List<Task<T[]>> Read<T>()
        where T : Entity, new()
    {
        var batches = new List<Task<T[]>>();
        byte[] text = [];
        int length = 0;
        var rowEnds = new List<int>();
        while (selectAll.Next())
        {
            var row = selectAll.ReadText(1);
            if (length + row.Length > text.Length)
            {
                StartParsing(text, rowEnds);
                text = ArrayPool<byte>.Shared.Rent(Math.Max(BatchSize, row.Length));
                length = 0;
                rowEnds = [];
            }
            row.CopyTo(text.AsSpan(length));
            length += row.Length;
            rowEnds.Add(length);
        }
        StartParsing(text, rowEnds);
        return batches;

        // takes the batch as arguments, because the variables already hold the next one when the task runs
        void StartParsing(byte[] batchText, List<int> batchRowEnds)
        {
            if (batchRowEnds.Count > 0)
                batches.Add(Task.Run(() => Parse<T>(batchText, batchRowEnds)));
        }
    }

    /// <summary>Deserialises the rows of a batch, and returns its buffer to the pool.</summary>
    static T[] Parse<T>(byte[] text, List<int> rowEnds)
        where T : Entity, new()
    {
        var entities = new T[rowEnds.Count];
        int start = 0;
        for (int i = 0; i < entities.Length; i++)
        {
            entities[i] = Json.CreateFromJson<T>(text.AsSpan(start..rowEnds[i]));
            start = rowEnds[i];
        }
        ArrayPool<byte>.Shared.Return(text);
        return entities;
    }

    public byte[]? Find(int id)
    {
        bool isStored = selectOne.With(1, id).Next();
        if (!isStored)
            return null;
        var text = selectOne.ReadText(0).ToArray();
        selectOne.Reset();
        return text;
    }

    public void Write(int id, ReadOnlySpan<byte> text) => write.With(1, id).With(2, text).Run();

    public void Delete(int id) => delete.With(1, id).Run();
}
