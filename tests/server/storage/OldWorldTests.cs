using System.Collections;
using System.IO.Compression;
using System.Runtime.CompilerServices;
using System.Text;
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

    static void Migrate(SqliteFile database)
    {
        foreach (var migrate in Migrations.All)
            migrate(new(database, []));
    }

    [Fact]
    public void World_of_the_oldest_supported_version_can_be_played_on()
    {
        const string AnnsToken = "181-key";
        OpenOldWorld();
        server.Game.Token = AnnsToken;

        Assert.Equal("Ann Lee", server.Game.Send(ApiHelper.SkipLevelUpFeedback()).CurrentUserData.UserName);
        Assert.Equal("Leeds", server.Game.Send(ApiHelper.GetSettings()).UserFields.City);
        server.Game.GetDashboard();

        int season = server.World.Calendar.Season;
        server.Advance(TimeSpan.FromHours(6));
        Assert.Equal(season + 1, server.World.Calendar.Season);
        Assert.Empty(server.LogLines);
    }

    /// <summary>Compares the entities that the server has read with what the migrated file contains.</summary>
    [Fact]
    public void World_of_the_oldest_supported_version_loads_without_loss()
    {
        OpenOldWorld();
        var entities = ReadAllEntities(server.World);

        string oldFile = Path.Combine(server.Folder, "old.db");
        UnpackOldWorld(oldFile);
        using var database = new SqliteFile(oldFile);
        Migrate(database);
        // these values changed when the server started: it stored the world, and advanced its clock
        new StoredWorld(database, []).Change("Calendar", calendar =>
        {
            calendar.Remove("StoredAt");
            calendar.Remove("Clock");
        });

        var tables = database.ListTables().Where(name => !name.StartsWith("world_")).ToList();
        Assert.Contains("Club", tables);
        foreach (string table in tables)
        foreach (var (id, text) in new SqliteTable(database, table).All())
        {
            bool isComplete = Contains(entities.GetValueOrDefault((table, id)), JsonNode.Parse(text));
            Assert.True(isComplete, $"{table} {id} has lost something");
        }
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
    static bool Contains(JsonNode? current, JsonNode? stored) =>
        (current, stored) switch
        {
            (JsonObject currentObject, JsonObject storedObject) => storedObject.All(field =>
                currentObject.ContainsKey(field.Key) && Contains(currentObject[field.Key], field.Value)
            ),
            (JsonArray currentList, JsonArray storedList) => currentList.Count == storedList.Count
                && currentList.Zip(storedList).All(pair => Contains(pair.First, pair.Second)),
            _ => JsonNode.DeepEquals(current, stored),
        };

    [Fact]
    public void Migration_moves_loose_manager_fields_into_the_records_of_features()
    {
        const int Today = 21915;
        const int Yesterday = Today - 1;
        const int ThisWeek = 3130;
        var row = JsonNode
            .Parse(
                $$"""
                {
                    "LastDay": {{Today}},
                    "KitDay": {{Today}},
                    "BonusDay": {{Yesterday}},
                    "CardDay": {{Today}},
                    "CardsOfTheDay": 2,
                    "ClipsSeen": { "Day": {{Today}}, "Count": 3 },
                    "Today": { "Day": {{Yesterday}}, "Deeds": { "f5": 4 } },
                    "PowerUps": [7, 9],
                    "ScoutPoints": { "fielding": 5 },
                    "Scouting": { "Rare": { "Shirts": 2 } },
                    "Achievements": [{ "Id": 2, "Value": 8 }],
                    "Swaps": 1,
                    "SwapWeek": {{ThisWeek}},
                    "KnowsMarket": true
                }
                """
            )!
            .AsObject();

        ManagerFieldsMigration.Apply(row);
        // a club that comes from another server may already have been migrated, so a second run must change nothing
        ManagerFieldsMigration.Apply(row);

        var manager = Json.CreateFromJson<Manager>(row.ToJsonString());
        Assert.Equal(Today, manager.Logins.LastDay);
        Assert.True(manager.Trade.HasBought);
        Assert.Equal([7, 9], manager.PowerUps.Ends);
        Assert.Equal(5, manager.Scouting.FoundPoints.Fielding);
        Assert.Equal(2, manager.Scouting.Rare.Jerseys);
        Assert.Equal(8, manager.Achievements.States[0].Value);
        Assert.Equal(1, manager.Achievements.Swaps);
        Assert.Equal(ThisWeek, manager.Achievements.SwapWeek);

        // only the actions of the latest day are kept
        Assert.Equal(Today, manager.Today.Day);
        Assert.Equal(
            new()
            {
                [Actions.FreeKit] = 1,
                [Actions.CardOfTheDay] = 2,
                [Actions.SponsorsClip] = 3,
            },
            manager.Today.ActionCounts
        );
    }

    [Fact]
    public void Migration_keeps_the_five_over_pool_results_of_the_week()
    {
        // the number of the day, a Sunday, on which week 2972 began
        const int FirstDayOfWeek = 20807;
        using var database = new SqliteFile(Path.Combine(server.Folder, "old.db"));
        var managers = new SqliteTable(database, "Manager");
        string manager = """{"FiveOverPool": {"Week": 2972, "Wins": 4, "Points": 590, "RestedAt": 1798000000}}""";
        managers.Write(1, Encoding.UTF8.GetBytes(manager));

        Migrate(database);

        var pool = Json.CreateFromJson<Manager>(managers.All()[0].Text).FiveOverPool;
        var day = Assert.Single(pool.Days);
        Assert.Equal(FirstDayOfWeek, day.Day);
        Assert.Equal(4, day.Wins);
        Assert.Equal(590, day.Points);
        Assert.Equal(1798000000, pool.RestedAt);
    }

    [Fact]
    public void Migration_computes_the_salaries_of_clubs_brought_from_other_servers()
    {
        const int ComputerClub = 1;
        const int BroughtClub = 2;
        const int FoundedClub = 3;
        const int SquadSize = 12;
        const int BattingSkill = 9000;
        using var database = new SqliteFile(Path.Combine(server.Folder, "old.db"));
        Write("Manager", 1, $$"""{"ClubId": {{ComputerClub}}, "IsComputer": true}""");
        Write("Manager", 2, $$"""{"ClubId": {{BroughtClub}}}""");
        Write("Manager", 3, $$"""{"ClubId": {{FoundedClub}}}""");

        int playerId = 0;
        foreach (int club in new[] { ComputerClub, BroughtClub, FoundedClub })
        {
            Write("Club", club, $$"""{"id": {{club}}}""");
            const int SquadJoinedAt = 14_504;
            for (int number = 0; number < SquadSize; number++)
            {
                // in a club that was founded on this server, all players join a whole number of days after their birth
                int secondsBeyondFullDays = club == FoundedClub ? 0 : 77 * number;
                int age = 1700 * WorldClock.Day + secondsBeyondFullDays;
                AddPlayer(club, SquadJoinedAt, SquadJoinedAt - age);
            }
            // a player who was bought later doesn't count
            AddPlayer(club, joinedAt: 99_000, bornAt: -5);
        }

        Migrate(database);

        long salary = Ratings.Salary(new() { BattingSeam = BattingSkill });
        var clubs = new SqliteTable(database, "Club").All().Select(row => Json.CreateFromJson<Club>(row.Text));
        Assert.Equal([0, SquadSize * salary, 0], clubs.Select(club => club.ImportedSalaries));

        void AddPlayer(int club, int joinedAt, int bornAt) =>
            Write(
                "Cricketer",
                ++playerId,
                $$"""{"ClubId": {{club}}, "JoinedAt": {{joinedAt}}, "BornAt": {{bornAt}}, "BattingSeam": {{BattingSkill}}}"""
            );

        void Write(string table, int id, string json) =>
            new SqliteTable(database, table).Write(id, Encoding.UTF8.GetBytes(json));
    }
}
