using System.Text.Json;
using System.Text.Json.Nodes;

namespace Vantrel.Server;

/// <summary>A stored world on its way through the <see cref="Migrations"/>: its rows are JSON, as an older game has written them.</summary>
/// <param name="names">The <see cref="StoredNames"/> of the game that has written it.</param>
sealed class StoredWorld(SqliteFile file, List<string> names)
{
    /// <summary>The rows of a table. A world that is older than the table has none.</summary>
    public IEnumerable<JsonObject> All(string table) =>
        file.Tables().Contains(table) ? new Rows(file, table).All().Select(row => JsonNode.Parse(row.Text)!.AsObject()) : [];

    /// <summary>Changes all of them.</summary>
    public void Change(string table, Action<JsonObject> change)
    {
        if (!file.Tables().Contains(table)) return;
        var rows = new Rows(file, table);
        foreach (var (id, text) in rows.All())
        {
            var row = JsonNode.Parse(text)!.AsObject();
            change(row);
            rows.Write(id, JsonSerializer.SerializeToUtf8Bytes(row));
        }
    }

    /// <summary>Gives up what nothing reads any more: a table with its rows, such as "Auction", or a key, such as "Club.Nickname".</summary>
    public void Remove(string name)
    {
        names.RemoveAll(known => known.StartsWith(name + ".") || known.StartsWith(name + " "));
        if (!name.Contains('.')) file.Run($"DROP TABLE IF EXISTS \"{name}\"");
    }
}
