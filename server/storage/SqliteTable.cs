using System.Buffers;

namespace Vantrel.Server;

/// <summary>A table of the world's database file. Each entity is a row with its ID and its JSON.</summary>
sealed class SqliteTable
{
    /// <summary>The number of bytes that a thread deserialises at a time.</summary>
    const int Piece = 1 << 16;

    readonly Statement all,
        one,
        write,
        delete;

    public SqliteTable(SqliteFile file, string table)
    {
        // quoted, because the name of an entity may be an SQL keyword
        file.Run($"CREATE TABLE IF NOT EXISTS \"{table}\" (id INTEGER PRIMARY KEY, data TEXT NOT NULL)");
        all = file.Prepare($"SELECT id, data FROM \"{table}\" ORDER BY id");
        one = file.Prepare($"SELECT data FROM \"{table}\" WHERE id = ?");
        write = file.Prepare($"INSERT OR REPLACE INTO \"{table}\" VALUES (?, ?)");
        delete = file.Prepare($"DELETE FROM \"{table}\" WHERE id = ?");
    }

    /// <summary>Returns all rows, ordered by ID.</summary>
    public List<(int Id, byte[] Text)> All()
    {
        var rows = new List<(int, byte[])>();
        while (all.Next())
            rows.Add(((int)all.Number(0), all.Text(1).ToArray()));
        return rows;
    }

    /// <summary>
    /// Returns all entities, ordered by ID. The calling thread reads the rows, while others deserialise them.
    /// </summary>
    public List<Task<T[]>> Read<T>()
        where T : Entity, new()
    {
        var pieces = new List<Task<T[]>>();
        var text = Array.Empty<byte>();
        int length = 0;
        var ends = new List<int>();
        while (all.Next())
        {
            var row = all.Text(1);
            if (length + row.Length > text.Length)
            {
                HandOver();
                text = ArrayPool<byte>.Shared.Rent(Math.Max(Piece, row.Length));
                length = 0;
                ends = [];
            }
            row.CopyTo(text.AsSpan(length));
            ends.Add(length += row.Length);
        }
        HandOver();
        return pieces;

        void HandOver()
        {
            var its = text;
            var itsEnds = ends;
            if (itsEnds.Count > 0)
                pieces.Add(Task.Run(() => Parse<T>(its, itsEnds)));
        }
    }

    static T[] Parse<T>(byte[] text, List<int> ends)
        where T : Entity, new()
    {
        var entities = new T[ends.Count];
        for (int i = 0, start = 0; i < ends.Count; start = ends[i++])
            entities[i] = Json.CreateFromJson<T>(text.AsSpan(start..ends[i]));
        ArrayPool<byte>.Shared.Return(text);
        return entities;
    }

    public byte[]? Find(int id)
    {
        if (!one.With(1, id).Next())
            return null;
        var text = one.Text(0).ToArray();
        one.Reset();
        return text;
    }

    public void Write(int id, ReadOnlySpan<byte> text) => write.With(1, id).With(2, text).Run();

    public void Delete(int id) => delete.With(1, id).Run();
}
