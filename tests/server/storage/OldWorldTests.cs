using System.Collections;
using System.IO.Compression;
using System.Runtime.CompilerServices;
using System.Text.Json.Nodes;

namespace Vantrel.Server.Tests;

/// <summary>
/// Tests that worlds stored by earlier versions can still be read. The packed file holds a world of the oldest
/// supported version: a qualifying league in the middle of its season, with Ann Lee's club.
/// </summary>
public sealed class OldWorldTests : IDisposable
{
    readonly TestServer server = new();

    public void Dispose() => server.Dispose();

    /// <summary>Restarts the server with the packed world in place of its own.</summary>
    void OpenOldWorld()
    {
        server.Stop();
        foreach (string file in Directory.GetFiles(server.Folder, "*", SearchOption.AllDirectories))
            File.Delete(file);
        UnpackOldWorld(Path.Combine(server.Folder, "world.db"));
        server.Start();
    }

    static void UnpackOldWorld(string destination, [CallerFilePath] string thisFile = "")
    {
        string packedFile = Path.Combine(Path.GetDirectoryName(thisFile)!, "world-2.db.gz");
        using var unpacked = new GZipStream(File.OpenRead(packedFile), CompressionMode.Decompress);
        using var file = File.Create(destination);
        unpacked.CopyTo(file);
    }

    [Fact]
    public void World_of_the_oldest_supported_version_can_be_played_on()
    {
        const string AnnsToken = "181-key";
        OpenOldWorld();
        server.Game.Token = AnnsToken;

        var settings = server.Game.Send(ApiHelper.GetSettings());
        Assert.Equal("Ann Lee", settings.CurrentUserData.UserName);
        Assert.Equal("Leeds", settings.UserFields.City);
        server.Game.GetDashboard(); // the server would log a failure

        // a season has 20 days of 15 real minutes, so the next one begins within five hours
        int season = server.World.Calendar.Season;
        server.Advance(TimeSpan.FromHours(6));
        Assert.Equal(season + 1, server.World.Calendar.Season);
        Assert.Empty(server.LogLines);
    }

    /// <summary>The server must have read every field in the file. Entities may have more fields by now.</summary>
    [Fact]
    public void World_of_the_oldest_supported_version_loads_without_loss()
    {
        OpenOldWorld();
        var entities = ReadAllEntities(server.World);

        var storedEntities = ReadMigratedFile();

        Assert.Contains(storedEntities, stored => stored.Table == "Club");
        Assert.All(storedEntities, stored =>
        {
            var entity = entities.GetValueOrDefault((stored.Table, stored.Id));
            Assert.True(HasAllFieldsOf(stored.Json, entity), $"{stored.Table} {stored.Id} has lost something");
        });
    }

    /// <summary>Returns the JSON of all entities in the old world after its migration, without loading them.</summary>
    List<(string Table, int Id, JsonNode? Json)> ReadMigratedFile()
    {
        string oldFile = Path.Combine(server.Folder, "old.db");
        UnpackOldWorld(oldFile);
        using var database = new SqliteFile(oldFile);
        MigrationTests.Migrate(database);
        // these values changed when the server started: it stored the world, and advanced its clock
        new StoredWorld(database, []).Change("Calendar", calendar =>
        {
            calendar.Remove("StoredAt");
            calendar.Remove("Clock");
        });

        var entities = new List<(string, int, JsonNode?)>();
        foreach (string table in database.ListTables().Where(name => !name.StartsWith("world_")))
        foreach (var (id, text) in new SqliteTable(database, table).All())
            entities.Add((table, id, JsonNode.Parse(text)));
        return entities;
    }

    /// <summary>Returns the JSON of all entities by the names of their tables and their IDs.</summary>
    static Dictionary<(string Table, int Id), JsonNode?> ReadAllEntities(World world)
    {
        var tables = typeof(World).GetProperties().Select(property => property.GetValue(world)).OfType<ITable>();
        return tables
            .SelectMany(table => ((IEnumerable)table).Cast<Entity>())
            .ToDictionary(
                entity => (StoredNames.NameOf(entity.GetType()), entity.Id),
                entity => JsonNode.Parse(entity.EncodeToJson())
            );
    }

    /// <summary>
    /// Whether some JSON contains all that was stored. Objects may have more fields now, but lists must be equally
    /// long.
    /// </summary>
    static bool HasAllFieldsOf(JsonNode? stored, JsonNode? current) =>
        (current, stored) switch
        {
            (JsonObject currentObject, JsonObject storedObject) => storedObject.All(field =>
                currentObject.ContainsKey(field.Key) && HasAllFieldsOf(field.Value, currentObject[field.Key])
            ),
            (JsonArray currentList, JsonArray storedList) => currentList.Count == storedList.Count
                && currentList.Zip(storedList).All(pair => HasAllFieldsOf(pair.Second, pair.First)),
            _ => JsonNode.DeepEquals(current, stored),
        };
}
