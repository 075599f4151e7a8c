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
    public void Manager_in_a_world_of_the_oldest_supported_version_can_play_on()
    {
        OpenOldWorld();
        server.Game.Token = "181-key"; // Ann Lee's, from the old world

        var settings = server.Game.Send(ApiHelper.GetSettings());
        Assert.Equal("Ann Lee", settings.CurrentUserData.UserName);
        Assert.Equal("Leeds", settings.UserFields.City);

        server.Game.GetDashboard();
        Assert.Empty(server.LogLines); // the server logs failures
    }

    /// <summary>A season takes five hours of real time.</summary>
    [Fact]
    public void World_of_the_oldest_supported_version_reaches_its_next_season()
    {
        OpenOldWorld();
        int oldSeason = server.World.Calendar.Season;

        server.Advance(TimeSpan.FromHours(6));

        Assert.Equal(oldSeason + 1, server.World.Calendar.Season);
        Assert.Empty(server.LogLines); // the server logs failures
    }

    /// <summary>
    /// Everything in the file of the old world must also be in the world that the server has loaded from it.
    /// </summary>
    [Fact]
    public void World_of_the_oldest_supported_version_loads_without_loss()
    {
        OpenOldWorld();

        var storedEntities = ReadFileOfOldWorld();
        var loadedEntities = ReadEntities(server.World);

        Assert.Contains("Club 1", storedEntities.Keys);
        Assert.All(storedEntities, stored =>
            Assert.True(HasAllFieldsOf(stored.Value, loadedEntities.GetValueOrDefault(stored.Key)), stored.Key)
        );
    }

    /// <summary>
    /// Returns the JSON of all entities in the old world after its migration, without loading them. The keys are names
    /// such as "Club 1".
    /// </summary>
    Dictionary<string, JsonNode?> ReadFileOfOldWorld()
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

        var entities = new Dictionary<string, JsonNode?>();
        foreach (string table in database.ListTables().Where(name => !name.StartsWith("world_")))
        foreach (var (id, text) in new SqliteTable(database, table).All())
            entities.Add($"{table} {id}", JsonNode.Parse(text));
        return entities;
    }

    /// <summary>Returns the JSON of all entities that the server has loaded, by names such as "Club 1".</summary>
    static Dictionary<string, JsonNode?> ReadEntities(World world)
    {
        var tables = typeof(World).GetProperties().Select(property => property.GetValue(world)).OfType<ITable>();
        return tables
            .SelectMany(table => ((IEnumerable)table).Cast<Entity>())
            .ToDictionary(
                entity => $"{StoredNames.NameOf(entity.GetType())} {entity.Id}",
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
