/*
 * Checks that a world on disk outlives a killed process, an unreadable database file and a second
 * server on its folder. The kill test runs the server as a child process. The other tests use a
 * Playground, which is stopped before its world.db is altered and started again to load the
 * result.
 */
using System.Diagnostics;
using Microsoft.Data.Sqlite;

namespace Vantrel.Server.Tests;

public class StorageTests
{
    [Fact]
    public void What_was_acknowledged_survives_a_kill()
    {
        string folder = Directory.CreateTempSubdirectory("server").FullName;
        var game = new GameClient();
        // Round 0 signs up and sets "City 1", and round 1 expects to find it in a new process.
        for (int kill = 0; kill < 3; kill++)
        {
            using var server = Process.Start(new ProcessStartInfo(
                "dotnet", [typeof(GameServer).Assembly.Location, "--folder", folder, "--port", "0"]) { RedirectStandardOutput = true })!;
            // With port 0 the system picks a free port, so the address has to come from the
            // server's output. Reading it also waits until the server has printed it.
            game.Server = server.StandardOutput.ReadLine()!;
            if (kill == 0) Assert.Equal("SUCCESS", game.SignUp().status);
            else Assert.Equal($"City {kill}", game.Ask<SettingsData>(ApiHelper.settingsPageData()).user_fields.city);

            Assert.Equal("SUCCESS", game.Set("UserData[city]", $"City {kill + 1}").status);
            server.Kill();
            server.WaitForExit();
        }
        Directory.Delete(folder, recursive: true);
    }

    [Theory]
    [InlineData("damaged")]
    [InlineData("newer")]
    public void A_world_that_can_not_be_read_is_set_aside_with_a_message(string why)
    {
        using var ground = new Playground();
        ground.Stop();
        string file = Path.Combine(ground.Folder, "world.db");
        if (why == "damaged") File.WriteAllBytes(file, [.. File.ReadAllBytes(file).Select((part, i) => i % 4096 is > 10 and < 200 ? (byte)7 : part)]);
        else SetVersion(file, 99);
        var bytes = File.ReadAllBytes(file);

        ground.Start();
        Assert.Contains(why, Assert.Single(ground.Reports));
        Assert.Equal(100, ground.World.Clubs.Count);
        Assert.Equal(bytes, File.ReadAllBytes(Path.ChangeExtension(file, "1.db")));
    }

    static void SetVersion(string file, int version)
    {
        // Without pooling, disposing the connection really closes the file, which is then read and
        // set aside.
        using var database = new SqliteConnection($"Data Source={file};Pooling=False");
        database.Open();
        using var command = database.CreateCommand();
        command.CommandText = $"PRAGMA user_version = {version}";
        command.ExecuteNonQuery();
    }

    [Fact]
    public void A_world_has_one_server_at_a_time()
    {
        using var ground = new Playground();
        var fault = Assert.Throws<IOException>(new GameServer(new() { Folder = ground.Folder }).Start);
        Assert.Contains("Another server", fault.Message);
    }
}
