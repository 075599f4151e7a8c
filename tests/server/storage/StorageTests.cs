using System.Diagnostics;

namespace Vantrel.Server.Tests;

public class StorageTests
{
    [Fact]
    public void Acknowledged_changes_survive_a_killed_server()
    {
        string folder = Directory.CreateTempSubdirectory("server").FullName;
        var game = new GameClient();
        for (int kill = 0; kill < 3; kill++)
        {
            using var server = Process.Start(
                new ProcessStartInfo(
                    "dotnet",
                    [typeof(GameServer).Assembly.Location, "--folder", folder, "--port", "0"]
                )
                {
                    RedirectStandardOutput = true,
                    Environment = { ["DOTNET_EnableDiagnostics"] = "0" },
                }
            )!;
            game.ServerUrl = server.StandardOutput.ReadLine()!;
            if (kill == 0)
                Assert.Equal("SUCCESS", game.SignUp().Status);
            else
                Assert.Equal($"City {kill}", game.Send(ApiHelper.GetSettings()).UserFields.City);

            Assert.Equal("SUCCESS", game.SetProfileField("UserData[city]", $"City {kill + 1}").Status);
            server.Kill();
            server.WaitForExit();
        }
        Directory.Delete(folder, recursive: true);
    }

    /// <summary>
    /// The cases are what can happen to a world's files while no server is running, or after one was killed.
    /// </summary>
    [Theory]
    [InlineData("damaged", "Bradford")]
    [InlineData("emptied", "Bradford")]
    [InlineData("gone", "Bradford")]
    [InlineData("without some players", "Bradford")]
    [InlineData("without its clubs", "Bradford")]
    [InlineData("with a damaged name", "Bradford")]
    [InlineData("killed, its log gone", "Leeds")]
    [InlineData("killed, its log damaged", "Leeds")]
    public void Damaged_world_is_restored_from_the_newest_readable_copy(string fault, string city)
    {
        using var server = new TestServer();
        string file = Path.Combine(server.Folder, "world.db");
        string log = file + "-wal";
        string killed = Path.Combine(server.Folder, "killed");
        server.Game.SignUp();
        server.Game.SetProfileField("UserData[city]", "Leeds");
        server.Stop();
        server.Start();
        server.Game.SetProfileField("UserData[city]", "Bradford");
        var before = (server.World.Clubs.Count, server.World.Cricketers.Count);
        if (fault.StartsWith("killed"))
        {
            Directory.CreateDirectory(killed);
            foreach (string part in Directory.GetFiles(server.Folder))
                File.Copy(part, Path.Combine(killed, Path.GetFileName(part)));
        }
        server.Stop();
        if (fault.StartsWith("killed"))
            foreach (string part in Directory.GetFiles(killed))
                File.Copy(part, Path.Combine(server.Folder, Path.GetFileName(part)), overwrite: true);
        switch (fault)
        {
            case "damaged":
                Damage(file);
                break;
            case "emptied":
                File.WriteAllBytes(file, []);
                break;
            case "gone":
                File.Delete(file);
                break;
            case "without some players":
                ExecuteSql(file, "DELETE FROM Cricketer WHERE id > 1400");
                break;
            case "without its clubs":
                ExecuteSql(file, "DROP TABLE Club");
                break;
            case "with a damaged name":
                ExecuteSql(
                    file,
                    "UPDATE world_names SET name = 'Club.Mon' || char(7) || 'y number' WHERE name = 'Club.Money number'"
                );
                break;
            case "killed, its log gone":
                File.Delete(log);
                break;
            case "killed, its log damaged":
                Damage(log);
                break;
        }
        byte[]? bytes = File.Exists(file) ? File.ReadAllBytes(file) : null;

        server.Start();
        Assert.Contains(
            city == "Bradford" ? "nothing is lost" : "as it was on 1 January at 12:00; anything later is lost",
            Assert.Single(server.LogLines)
        );
        Assert.Equal(city, server.Game.Send(ApiHelper.GetSettings()).UserFields.City);
        Assert.Equal(before, (server.World.Clubs.Count, server.World.Cricketers.Count));
        if (bytes != null)
            Assert.Equal(bytes, File.ReadAllBytes(Path.ChangeExtension(file, "1.db")));

        server.Stop();
        server.Start();
        Assert.Single(server.LogLines);
    }

    static void Damage(string file) =>
        File.WriteAllBytes(
            file,
            [.. File.ReadAllBytes(file).Select((part, i) => i % 4096 is > 10 and < 200 ? (byte)7 : part)]
        );

    static object? ExecuteSql(string file, string statement)
    {
        using var database = new SqliteFile(file);
        return database.Run(statement);
    }

    [Fact]
    public void Migrations_run_only_once_on_a_stored_world()
    {
        using var server = new TestServer();
        long money = server.World.Clubs[1].Money;
        server.Stop();
        using var counter = new CommitCounter(Path.Combine(server.Folder, "world.count"));
        Action<StoredWorld>[] migrations =
        [
            .. Migrations.All,
            world => world.Change("Club", club => club["Money"] = 100 * (long)club["Money"]!),
            world => world.Remove("Club.Nickname"),
        ];
        ExecuteSql(Path.Combine(server.Folder, "world.db"), "INSERT INTO world_names VALUES ('Club.Nickname text')");
        for (int start = 0; start < 2; start++)
        {
            using var database = new Database(Path.Combine(server.Folder, "world.db"), counter, migrations);
            Assert.Equal(100 * money, database.Table<Club>()[1].Money);
        }
        ExecuteSql(Path.Combine(server.Folder, "world.db"), $"PRAGMA user_version = {migrations.Length}");
        server.Start();
    }

    [Fact]
    public void World_copies_reach_back_an_hour_and_a_day()
    {
        using var server = new TestServer();
        for (int i = 0; i < 100; i++)
        {
            server.Clock.Advance(TimeSpan.FromMinutes(30));
            server.World.RunDueTasks(isRequested: false);
            server.World.StoreTime();
            server.World.BackUpIfDue();
        }
        var ages = new WorldBackups(Path.Combine(server.Folder, "copies"))
            .NewestFirst.Select(copy => (server.Clock.GetUtcNow() - File.GetLastWriteTimeUtc(copy)).TotalHours)
            .ToList();
        Assert.Equal(3, ages.Count);
        Assert.Equal(0, ages[0]);
        Assert.InRange(ages[1], .5, 2);
        Assert.InRange(ages[2], 2, 26);
        Assert.Empty(server.LogLines);
    }

    [Fact]
    public void Cancelled_copy_of_the_world_leaves_no_file()
    {
        using var server = new TestServer();
        server.Game.SignUp();
        server.World.BackUpIfDue(atOnce: true, new(canceled: true));
        Assert.Empty(Directory.GetFiles(Path.Combine(server.Folder, "copies")));
    }

    [Fact]
    public void World_of_a_newer_version_is_refused_and_left_unchanged()
    {
        using var server = new TestServer();
        server.Stop();
        string file = Path.Combine(server.Folder, "world.db");
        object? version = ExecuteSql(file, "PRAGMA user_version");
        foreach (
            var (newer, undone) in new[]
            {
                ("PRAGMA user_version = 99", $"PRAGMA user_version = {version}"),
                (
                    "INSERT INTO world_names VALUES ('Club.Moat number')",
                    "DELETE FROM world_names WHERE name = 'Club.Moat number'"
                ),
            }
        )
        {
            ExecuteSql(file, newer);
            Assert.Contains("comes from a newer version", Assert.Throws<StorageException>(server.Start).Message);
            ExecuteSql(file, undone);
        }
        server.Start();
        Assert.Empty(server.LogLines);
    }

    [Fact]
    public void Second_server_for_the_same_world_is_refused()
    {
        using var server = new TestServer();
        var fault = Assert.Throws<StorageException>(new GameServer(new() { Folder = server.Folder }).Start);
        Assert.Contains("Another server", fault.Message);
    }
}
