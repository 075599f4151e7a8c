using System.Collections;
using System.Diagnostics.CodeAnalysis;
using System.Reflection;
using Microsoft.Data.Sqlite;

namespace Vantrel.Server;

/// <summary>
/// The entities of one kind, in the order of their ids: all in memory, and each in a row. Before an entity is changed,
/// <see cref="Change"/> has to hear of it: then it is stored with the action that changes it, or put back as it was when
/// the action fails.
/// </summary>
sealed class Table<T> : ITable, IEnumerable<T> where T : Entity, new()
{
    static readonly FieldInfo[] fields =
        typeof(T).GetFields(BindingFlags.Instance | BindingFlags.Public | BindingFlags.NonPublic);

    readonly SortedList<int, T> entities = [];
    readonly Dictionary<int, T> changed = [];
    readonly SqliteCommand read, write, delete;
    int last_id;

    internal Table(SqliteConnection database)
    {
        string name = typeof(T).Name;
        Command($"CREATE TABLE IF NOT EXISTS {name} (id INTEGER PRIMARY KEY, data TEXT NOT NULL)").ExecuteNonQuery();
        read = Command($"SELECT data FROM {name} WHERE id = $id");
        write = Command($"INSERT OR REPLACE INTO {name} VALUES ($id, $data)");
        delete = Command($"DELETE FROM {name} WHERE id = $id");

        using var rows = Command($"SELECT id, data FROM {name} ORDER BY id").ExecuteReader();
        while (rows.Read()) entities.Add(last_id = rows.GetInt32(0), Json.createFromJSON<T>(rows.GetString(1)));

        SqliteCommand Command(string text)
        {
            var command = database.CreateCommand();
            command.CommandText = text;
            if (text.Contains("$id")) command.Parameters.Add("$id", SqliteType.Integer);
            if (text.Contains("$data")) command.Parameters.Add("$data", SqliteType.Text);
            return command;
        }
    }

    public int Count => entities.Count;

    public T this[int id] => entities[id];

    public T? Find(int id) => entities.GetValueOrDefault(id);

    /// <summary>Takes in a new entity, and gives it an id unless it has one.</summary>
    public T Add(T entity)
    {
        if (entity.id == 0) entity.id = last_id + 1;
        last_id = Math.Max(last_id, entity.id);
        entities.Add(entity.id, entity);
        return Change(entity);
    }

    /// <summary>The same entity, which may be changed from now on until the action is over.</summary>
    public T Change(T entity) => changed[entity.id] = entity;

    public void Remove(T entity)
    {
        Change(entity);
        entities.Remove(entity.id);
    }

    public IEnumerator<T> GetEnumerator() => entities.Values.GetEnumerator();

    IEnumerator IEnumerable.GetEnumerator() => GetEnumerator();

    bool ITable.IsChanged => changed.Count > 0;

    void ITable.Write(SqliteTransaction transaction)
    {
        foreach (var (id, entity) in changed)
        {
            var command = entities.ContainsKey(id) ? write : delete;
            command.Transaction = transaction;
            command.Parameters["$id"].Value = id;
            if (command == write) command.Parameters["$data"].Value = entity.encodeToJSON();
            command.ExecuteNonQuery();
        }
    }

    void ITable.Forget() => changed.Clear();

    void ITable.Undo()
    {
        foreach (var (id, entity) in changed)
            if (Stored(id, out string? data))
            {
                var before = Json.createFromJSON<T>(data);
                foreach (var field in fields) field.SetValue(entity, field.GetValue(before));
                entities[id] = entity;
            }
            else entities.Remove(id);
        changed.Clear();
    }

    IEnumerable<string> ITable.Unsaved() =>
        from entity in entities.Values
        where !Stored(entity.id, out string? data) || data != entity.encodeToJSON()
        select $"{typeof(T).Name} {entity.id}";

    bool Stored(int id, [NotNullWhen(true)] out string? data)
    {
        read.Transaction = null;
        read.Parameters["$id"].Value = id;
        data = read.ExecuteScalar() as string;
        return data != null;
    }
}

interface ITable
{
    bool IsChanged { get; }

    void Write(SqliteTransaction transaction);

    /// <summary>The changes are stored.</summary>
    void Forget();

    void Undo();

    /// <summary>The entities that have been changed without <see cref="Table{T}.Change"/>, for tests to find them.</summary>
    IEnumerable<string> Unsaved();
}
