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
public class OldWorldTests
{
    [Fact]
    public void World_of_the_oldest_supported_version_loads_without_loss()
    {
        using var server = new TestServer();
        server.Stop();
        foreach (string file in Directory.GetFiles(server.Folder, "*", SearchOption.AllDirectories))
            File.Delete(file);
        Unpack(Path.Combine(server.Folder, "world.db"));
        server.Start();

        var entities = typeof(World)
            .GetProperties()
            .Select(part => part.GetValue(server.World))
            .Where(part => part is ITable)
            .SelectMany(table => ((IEnumerable)table!).Cast<Entity>())
            .ToDictionary(
                entity => (StoredNames.NameOf(entity.GetType()), entity.Id),
                entity => JsonNode.Parse(entity.EncodeToJson())
            );
        string old = Path.Combine(server.Folder, "old.db");
        Unpack(old);
        using var stored = new SqliteFile(old);
        foreach (var migrate in Migrations.All)
            migrate(new(stored, []));
        // leaves out the values that changed when the server started: it stored the world, and advanced its clock
        new StoredWorld(stored, []).Change("Calendar", calendar =>
        {
            calendar.Remove("StoredAt");
            calendar.Remove("Clock");
        });
        foreach (string table in stored.ListTables().Where(name => !name.StartsWith("world_")))
        foreach (var (id, text) in new SqliteTable(stored, table).All())
            Assert.True(
                Contains(entities.GetValueOrDefault((table, id)), JsonNode.Parse(text)),
                $"{table} {id} has lost something"
            );

        server.Game.Token = "181-key";
        Assert.Equal("Ann Lee", server.Game.Send(ApiHelper.SkipLevelUpFeedback()).CurrentUserData.UserName);
        Assert.Equal("Leeds", server.Game.Send(ApiHelper.GetSettings()).UserFields.City);
        server.Game.GetDashboard();
        // play into the next season
        server.Advance(TimeSpan.FromHours(6));
        Assert.Empty(server.LogLines);
    }

    [Fact]
    public void Migration_moves_loose_manager_fields_into_the_records_of_features()
    {
        var row = JsonNode
            .Parse(
                """
                {
                    "LastDay": 21915, "KitDay": 21915, "BonusDay": 21914, "CardDay": 21915, "CardsOfTheDay": 2, "ClipsSeen": {"Day": 21915, "Count": 3},
                    "Today": {"Day": 21914, "Deeds": {"f5": 4}}, "PowerUps": [7, 9], "ScoutPoints": {"fielding": 5}, "Scouting": {"Rare": {"Shirts": 2}},
                    "Achievements": [{"Id": 2, "Value": 8}], "Swaps": 1, "SwapWeek": 3130, "KnowsMarket": true
                }
                """
            )!
            .AsObject();
        // the second run of the migration must change nothing
        for (int time = 0; time < 2; time++)
            ManagerFieldsMigration.Apply(row);
        var manager = Json.CreateFromJson<Manager>(row.ToJsonString());

        Assert.Equal((21915, 21915, true), (manager.Logins.LastDay, manager.Today.Day, manager.Trade.HasBought));
        Assert.Equal(
            new()
            {
                [Actions.FreeKit] = 1,
                [Actions.CardOfTheDay] = 2,
                [Actions.SponsorsClip] = 3,
            },
            manager.Today.ActionCounts
        );
        Assert.Equal((2, 5), (manager.Scouting.Rare.Jerseys, manager.Scouting.FoundPoints.Fielding));
        Assert.Equal([7, 9], manager.PowerUps.Ends);
        Assert.Equal(
            (8, 1, 3130),
            (manager.Achievements.States[0].Value, manager.Achievements.Swaps, manager.Achievements.SwapWeek)
        );
    }

    [Fact]
    public void Migration_keeps_the_five_over_pool_results_of_the_week()
    {
        using var server = new TestServer();
        using var stored = new SqliteFile(Path.Combine(server.Folder, "old.db"));
        new SqliteTable(stored, "Manager").Write(
            1,
            """{"FiveOverPool": {"Week": 2972, "Wins": 4, "Points": 590, "RestedAt": 1798000000}}"""u8.ToArray()
        );
        foreach (var migrate in Migrations.All)
            migrate(new(stored, []));
        var pool = Json.CreateFromJson<Manager>(new SqliteTable(stored, "Manager").All()[0].Text).FiveOverPool;
        // 20807: the number of the day, a Sunday, on which the stored week 2972 began
        Assert.Equal(
            (20807, 4, 590, 1798000000),
            (pool.Days.Single().Day, pool.Days[0].Wins, pool.Days[0].Points, pool.RestedAt)
        );
    }

    [Fact]
    public void Migration_computes_the_salaries_of_clubs_brought_from_other_servers()
    {
        using var server = new TestServer();
        using var stored = new SqliteFile(Path.Combine(server.Folder, "old.db"));
        var clubs = new SqliteTable(stored, "Club");
        var players = new SqliteTable(stored, "Cricketer");
        new SqliteTable(stored, "Manager").Write(1, """{"IsComputer": true, "ClubId": 1}"""u8.ToArray());
        for (int club = 1; club <= 3; club++)
        {
            clubs.Write(club, Encoding.UTF8.GetBytes($$"""{"id": {{club}}}"""));
            if (club > 1)
                new SqliteTable(stored, "Manager").Write(club, Encoding.UTF8.GetBytes($$"""{"ClubId": {{club}}}"""));
            // clubs 1 and 2 come from other servers. Club 3 was founded on this one, where a new player's age is always
            // a whole number of days
            for (int number = 0; number < 12; number++)
                Add(club, joinedAt: 14_504, bornAt: 14_504 - 1700 * WorldClock.Day - (club < 3 ? 77 * number : 0));
            Add(club, joinedAt: 99_000, bornAt: -5);
        }
        foreach (var migrate in Migrations.All)
            migrate(new(stored, []));

        long salary = Ratings.Salary(new() { BattingSeam = 9000 });
        Assert.Equal(
            [0, 12 * salary, 0],
            clubs.All().Select(row => Json.CreateFromJson<Club>(row.Text).ImportedSalaries)
        );

        void Add(int club, long joinedAt, long bornAt) =>
            players.Write(
                players.All().Count + 1,
                Encoding.UTF8.GetBytes(
                    $$"""{"ClubId": {{club}}, "JoinedAt": {{joinedAt}}, "BornAt": {{bornAt}}, "BattingSeam": 9000}"""
                )
            );
    }

    static void Unpack(string to, [CallerFilePath] string here = "")
    {
        using var packed = new GZipStream(
            File.OpenRead(Path.Combine(Path.GetDirectoryName(here)!, "world-2.db.gz")),
            CompressionMode.Decompress
        );
        using var file = File.Create(to);
        packed.CopyTo(file);
    }

    static bool Contains(JsonNode? current, JsonNode? stored) =>
        (current, stored) switch
        {
            (JsonObject all, JsonObject part) => part.All(pair =>
                all.ContainsKey(pair.Key) && Contains(all[pair.Key], pair.Value)
            ),
            (JsonArray all, JsonArray part) => all.Count == part.Count
                && all.Zip(part).All(pair => Contains(pair.First, pair.Second)),
            _ => JsonNode.DeepEquals(current, stored),
        };
}
