using System.Diagnostics;

namespace Vantrel.Server.Tests;

/// <summary>Tests that worlds survive crashes and damaged files.</summary>
public class StorageTests
{
    static string GetWorldFile(TestServer server) => Path.Combine(server.Folder, "world.db");

    static void SetCity(GameClient game, string city) =>
        Assert.Equal(ResponseStatus.Success, game.SetProfileField(ProfileField.City, city).Status);

    static string GetCity(GameClient game) => game.Send(ApiHelper.GetSettings()).UserFields.City;

    [Fact]
    public void Acknowledged_changes_survive_a_killed_server()
    {
        string folder = Directory.CreateTempSubdirectory("server").FullName;
        var game = new GameClient();
        string city = "";
        for (int run = 1; run <= 3; run++)
        {
            using var server = StartServerProcess(folder);
            game.ServerUrl = server.StandardOutput.ReadLine()!;
            if (run == 1)
                Assert.Equal(ResponseStatus.Success, game.SignUp().Status);
            else
                Assert.Equal(city, GetCity(game));

            city = $"City {run}";
            SetCity(game, city);

            server.Kill();
            server.WaitForExit();
        }
        Directory.Delete(folder, recursive: true);
    }

    /// <summary>Starts a server on any free port. Its first line of output is its URL.</summary>
    static Process StartServerProcess(string folder)
    {
        string program = typeof(GameServer).Assembly.Location;
        var start = new ProcessStartInfo("dotnet", [program, "--folder", folder, "--port", "0"])
        {
            RedirectStandardOutput = true,
            Environment = { ["DOTNET_EnableDiagnostics"] = "0" },
        };
        return Process.Start(start)!;
    }

    /// <summary>A server makes a backup when it stops, so the latest backup contains everything.</summary>
    [Theory]
    [InlineData("has wrong bytes")]
    [InlineData("is empty")]
    [InlineData("is missing")]
    [InlineData("lacks some players")]
    [InlineData("lacks its clubs")]
    [InlineData("contains an unreadable name")]
    public void World_loses_nothing_if_its_file_is_damaged_after_the_server_has_stopped(string fault)
    {
        using var server = new TestServer();
        server.Game.SignUp();
        SetCity(server.Game, "Leeds");
        int clubCount = server.World.Clubs.Count;
        int playerCount = server.World.Cricketers.Count;
        server.Stop();

        string file = GetWorldFile(server);
        DamageWorld(file, fault);
        byte[]? damagedFile = File.Exists(file) ? File.ReadAllBytes(file) : null;
        server.Start();

        Assert.Contains("nothing is lost", Assert.Single(server.LogLines));
        Assert.Equal("Leeds", GetCity(server.Game));
        Assert.Equal(clubCount, server.World.Clubs.Count);
        Assert.Equal(playerCount, server.World.Cricketers.Count);
        if (damagedFile != null)
            Assert.Equal(damagedFile, File.ReadAllBytes(Path.ChangeExtension(file, "1.db")));

        // the restored world is complete, so there is nothing to report at the next start
        server.LogLines.Clear();
        server.Stop();
        server.Start();
        Assert.Empty(server.LogLines);
    }

    static void DamageWorld(string file, string fault)
    {
        switch (fault)
        {
            case "has wrong bytes":
                OverwriteSomeBytes(file);
                break;
            case "is empty":
                File.WriteAllBytes(file, []);
                break;
            case "is missing":
                File.Delete(file);
                break;
            case "lacks some players":
                ExecuteSql(file, "DELETE FROM Cricketer WHERE id > 1400");
                break;
            case "lacks its clubs":
                ExecuteSql(file, "DROP TABLE Club");
                break;
            case "contains an unreadable name":
                ExecuteSql(
                    file,
                    "UPDATE world_names SET name = 'Club.Mon' || char(7) || 'y number' WHERE name = 'Club.Money number'"
                );
                break;
            default:
                throw new ArgumentException(fault);
        }
    }

    /// <summary>Overwrites a part of each page of a database.</summary>
    static void OverwriteSomeBytes(string file)
    {
        const int PageSize = 4096;
        byte[] bytes = File.ReadAllBytes(file);
        for (int page = 0; page < bytes.Length; page += PageSize)
            bytes.AsSpan(page..Math.Min(page + PageSize, bytes.Length))[11..200].Fill(7);
        File.WriteAllBytes(file, bytes);
    }

    static object? ExecuteSql(string file, string statement)
    {
        using var database = new SqliteFile(file);
        return database.Run(statement);
    }

    /// <summary>
    /// While a server runs, the latest changes are only in the log next to the world's file. A killed server leaves it
    /// there.
    /// </summary>
    [Theory]
    [InlineData("missing")]
    [InlineData("damaged")]
    public void Killed_world_without_a_usable_log_returns_to_its_latest_backup(string stateOfLog)
    {
        using var server = new TestServer();
        server.Game.SignUp();
        SetCity(server.Game, "Leeds");
        server.Stop(); // makes a backup
        server.Start();
        SetCity(server.Game, "Bradford");
        int clubCount = server.World.Clubs.Count;
        int playerCount = server.World.Cricketers.Count;

        string file = GetWorldFile(server);
        string log = file + "-wal";
        StopAsIfKilled(server);
        if (stateOfLog == "missing")
            File.Delete(log);
        else
            OverwriteSomeBytes(log);
        byte[] fileWithoutLog = File.ReadAllBytes(file);
        server.Start();

        Assert.Contains("as it was on 1 January at 12:00; anything later is lost", Assert.Single(server.LogLines));
        Assert.Equal("Leeds", GetCity(server.Game));
        Assert.Equal(clubCount, server.World.Clubs.Count);
        Assert.Equal(playerCount, server.World.Cricketers.Count);
        Assert.Equal(fileWithoutLog, File.ReadAllBytes(Path.ChangeExtension(file, "1.db")));

        server.LogLines.Clear();
        server.Stop();
        server.Start();
        Assert.Empty(server.LogLines);
    }

    /// <summary>Stops a server, but leaves its files as they were while it was running.</summary>
    static void StopAsIfKilled(TestServer server)
    {
        var files = Directory.GetFiles(server.Folder).ToDictionary(path => path, File.ReadAllBytes);
        server.Stop();
        foreach (var (path, bytes) in files)
            File.WriteAllBytes(path, bytes);
    }

    [Fact]
    public void Migrations_run_only_once_on_a_stored_world()
    {
        using var server = new TestServer();
        long money = server.World.Clubs[1].Money;
        server.Stop();
        string file = GetWorldFile(server);
        ExecuteSql(file, "INSERT INTO world_names VALUES ('Club.Nickname text')");
        Action<StoredWorld>[] migrations =
        [
            .. Migrations.All,
            world => world.Change("Club", club => club["Money"] = 100 * (long)club["Money"]!),
            world => world.Remove("Club.Nickname"),
        ];

        Assert.Equal(100 * money, OpenAndReadMoney());
        Assert.Equal(100 * money, OpenAndReadMoney());

        // the server doesn't know these two migrations, and wouldn't open the world
        ExecuteSql(file, $"PRAGMA user_version = {migrations.Length}");
        server.Start();

        long OpenAndReadMoney()
        {
            using var counter = new CommitCounter(Path.Combine(server.Folder, "world.count"));
            using var database = new Database(file, counter, migrations);
            return database.Table<Club>()[1].Money;
        }
    }

    [Fact]
    public void Backups_reach_back_an_hour_and_a_day()
    {
        using var server = new TestServer();
        for (int halfHour = 0; halfHour < 100; halfHour++)
        {
            server.Clock.Advance(TimeSpan.FromMinutes(30));
            server.World.RunDueTasks(isRequested: false);
            server.World.StoreTime();
            server.World.BackUpIfDue();
        }

        var hours = new WorldBackups(Path.Combine(server.Folder, "copies"))
            .NewestFirst.Select(file => (server.Clock.GetUtcNow() - File.GetLastWriteTimeUtc(file)).TotalHours)
            .ToList();

        Assert.Equal(3, hours.Count);
        Assert.Equal(0, hours[0]);
        Assert.InRange(hours[1], .5, 2);
        Assert.InRange(hours[2], 2, 26);
        Assert.Empty(server.LogLines);
    }

    [Fact]
    public void Cancelled_backup_leaves_no_file()
    {
        using var server = new TestServer();
        server.Game.SignUp();

        server.World.BackUpIfDue(atOnce: true, new(canceled: true));

        Assert.Empty(Directory.GetFiles(Path.Combine(server.Folder, "copies")));
    }

    [Fact]
    public void World_with_a_later_migration_is_refused_and_left_unchanged()
    {
        using var server = new TestServer();
        server.Stop();
        string file = GetWorldFile(server);
        object? version = ExecuteSql(file, "PRAGMA user_version");

        ExecuteSql(file, "PRAGMA user_version = 99");
        AssertComesFromNewerVersion(server);

        ExecuteSql(file, $"PRAGMA user_version = {version}");
        server.Start();
        Assert.Empty(server.LogLines);
    }

    [Fact]
    public void World_with_an_unknown_field_is_refused_and_left_unchanged()
    {
        using var server = new TestServer();
        server.Stop();
        string file = GetWorldFile(server);

        ExecuteSql(file, "INSERT INTO world_names VALUES ('Club.Moat number')");
        AssertComesFromNewerVersion(server);

        ExecuteSql(file, "DELETE FROM world_names WHERE name = 'Club.Moat number'");
        server.Start();
        Assert.Empty(server.LogLines);
    }

    static void AssertComesFromNewerVersion(TestServer server)
    {
        var exception = Assert.Throws<StorageException>(server.Start);
        Assert.Contains("comes from a newer version", exception.Message);
    }

    [Fact]
    public void Second_server_for_the_same_world_is_refused()
    {
        using var server = new TestServer();
        var secondServer = new GameServer(new() { Folder = server.Folder });

        var exception = Assert.Throws<StorageException>(secondServer.Start);

        Assert.Contains("Another server", exception.Message);
    }
}
