using System.Text.Json;
using System.Text.Json.Nodes;

namespace Vantrel.Server;

/// <summary>
/// A stored world while <see cref="Migrations"/> are applied to it. Its rows are JSON, as the older version wrote them.
/// </summary>
/// <param name="names">The <see cref="StoredNames"/> of that version. <see cref="Remove"/> takes names from this
/// list.</param>
sealed class StoredWorld(SqliteFile file, List<string> names)
{
    /// <summary>The rows of a table. Empty if the world was stored before the table existed.</summary>
    public IEnumerable<JsonObject> All(string table) =>
        file.ListTables().Contains(table)
            ? new SqliteTable(file, table).All().Select(row => JsonNode.Parse(row.Text)!.AsObject())
            : [];

    /// <summary>Applies a change to each row of a table.</summary>
    public void Change(string table, Action<JsonObject> change)
    {
        if (!file.ListTables().Contains(table))
            return;
        var rows = new SqliteTable(file, table);
        foreach (var (id, text) in rows.All())
        {
            var row = JsonNode.Parse(text)!.AsObject();
            change(row);
            rows.Write(id, JsonSerializer.SerializeToUtf8Bytes(row));
        }
    }

    /// <summary>
    /// Removes what is no longer read: a table with its rows, such as "Auction", or the name of a field, such as
    /// "Club.Nickname".
    /// </summary>
    public void Remove(string name)
    {
        names.RemoveAll(known => known.StartsWith(name + ".") || known.StartsWith(name + " "));
        if (!name.Contains('.'))
            file.Run($"DROP TABLE IF EXISTS \"{name}\"");
    }
}
