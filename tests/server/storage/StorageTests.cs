using System.Diagnostics;
using System.Text;

namespace Vantrel.Server.Tests;

/// <summary>Tests that worlds survive crashes and damaged files, and that removed data is gone.</summary>
public class StorageTests
{
    static string GetWorldFile(TestServer server) => Path.Combine(server.Folder, "world.db");

    static void SetCity(GameClient game, string city) =>
        Assert.Equal(ResponseStatus.Success, game.SetProfileField(ProfileField.City, city).Status);

    static string GetCity(GameClient game) => game.Send(ApiHelper.GetSettings()).UserFields.City;

    [Fact]
    public void Acknowledged_changes_survive_a_killed_server()
    {
        using var server = new ServerProcess();
        var game = new GameClient { ServerUrl = server.Start() };
        Assert.Equal(ResponseStatus.Success, game.SignUp().Status);
        SetCity(game, "Leeds");

        server.Kill();
        game.ServerUrl = server.Start();
        Assert.Equal("Leeds", GetCity(game));
        SetCity(game, "Bradford");

        server.Kill();
        game.ServerUrl = server.Start();
        Assert.Equal("Bradford", GetCity(game));
    }

    /// <summary>The chat is long enough to fill several pages of the file.</summary>
    [Fact]
    public void Deleted_chat_does_not_stay_in_the_world_file()
    {
        const int Messages = 100;
        const string Address = "7 Mill Lane, Leeds";
        using var server = new TestServer();
        for (int i = 0; i < Messages; i++)
            server.World.Chats.Write(ChatPage.GlobalChatBoxId, writer: null, Address);
        server.World.Commit();
        server.Stop();
        Assert.Contains(Address, ReadWorldFile(server));

        server.Start();
        server.World.Chats.DeleteChat(ChatPage.GlobalChatBoxId);
        server.World.Commit();
        server.Stop();
        Assert.DoesNotContain(Address, ReadWorldFile(server));
        server.Start();
    }

    static string ReadWorldFile(TestServer server) =>
        Encoding.Latin1.GetString(File.ReadAllBytes(GetWorldFile(server)));

    /// <summary>A server that runs as a program of its own, and always in the same folder.</summary>
    sealed class ServerProcess : IDisposable
    {
        readonly string folder = Directory.CreateTempSubdirectory("server").FullName;
        Process? process;

        /// <summary>
        /// Starts the server on any free port, and returns its URL, which is its first line of output.
        /// </summary>
        public string Start()
        {
            string program = typeof(GameServer).Assembly.Location;
            var start = new ProcessStartInfo("dotnet", [program, "--folder", folder, "--port", "0"])
            {
                RedirectStandardOutput = true,
                Environment = { ["DOTNET_EnableDiagnostics"] = "0" },
            };
            process = Process.Start(start)!;
            return process.StandardOutput.ReadLine()!;
        }

        public void Kill()
        {
            process?.Kill();
            process?.WaitForExit();
            process?.Dispose();
            process = null;
        }

        public void Dispose()
        {
            Kill();
            Directory.Delete(folder, recursive: true);
        }
    }

    /// <summary>The ways in which a file can be damaged.</summary>
    public enum Damage
    {
        WrongBytes,
        Emptied,
        Deleted,
        LostPlayers,
        LostClubs,
        UnreadableName,
    }

    /// <summary>A server makes a backup when it stops, so the latest backup contains everything.</summary>
    [Theory]
    [InlineData(Damage.WrongBytes)]
    [InlineData(Damage.Emptied)]
    [InlineData(Damage.Deleted)]
    [InlineData(Damage.LostPlayers)]
    [InlineData(Damage.LostClubs)]
    [InlineData(Damage.UnreadableName)]
    public void World_loses_nothing_if_its_file_is_damaged_after_the_server_has_stopped(Damage damage)
    {
        using var server = new TestServer();
        server.Game.SignUp();
        SetCity(server.Game, "Leeds");
        var countsBefore = CountClubsAndPlayers(server);

        server.Stop();
        DamageFile(GetWorldFile(server), damage);
        server.Start();

        Assert.Contains("nothing is lost", Assert.Single(server.LogLines));
        Assert.Equal("Leeds", GetCity(server.Game));
        AssertWorldIsComplete(server, countsBefore);
    }

    static (int Clubs, int Players) CountClubsAndPlayers(TestServer server) =>
        (server.World.Clubs.Count, server.World.Cricketers.Count);

    /// <summary>
    /// Checks that a restored world has lost no clubs or players, and has been stored without faults.
    /// </summary>
    static void AssertWorldIsComplete(TestServer server, (int Clubs, int Players) countsBefore)
    {
        Assert.Equal(countsBefore, CountClubsAndPlayers(server));
        server.LogLines.Clear();
        server.Stop();
        server.Start();
        Assert.Empty(server.LogLines);
    }

    [Theory]
    [InlineData(Damage.WrongBytes)]
    [InlineData(Damage.Emptied)]
    [InlineData(Damage.LostPlayers)]
    [InlineData(Damage.LostClubs)]
    [InlineData(Damage.UnreadableName)]
    public void Damaged_world_file_is_kept_beside_the_restored_one(Damage damage)
    {
        using var server = new TestServer();
        server.Stop();
        DamageFile(GetWorldFile(server), damage);
        byte[] damagedFile = File.ReadAllBytes(GetWorldFile(server));

        server.Start();

        Assert.Equal(damagedFile, File.ReadAllBytes(GetKeptFile(server)));
    }

    /// <summary>The first damaged file of the world that the server has kept.</summary>
    static string GetKeptFile(TestServer server) => Path.ChangeExtension(GetWorldFile(server), "1.db");

    static void DamageFile(string file, Damage damage)
    {
        switch (damage)
        {
            case Damage.WrongBytes:
                OverwriteSomeBytes(file);
                break;
            case Damage.Emptied:
                File.WriteAllBytes(file, []);
                break;
            case Damage.Deleted:
                File.Delete(file);
                break;
            case Damage.LostPlayers:
                ExecuteSql(file, "DELETE FROM Cricketer WHERE id > 1400");
                break;
            case Damage.LostClubs:
                ExecuteSql(file, "DROP TABLE Club");
                break;
            case Damage.UnreadableName:
                ExecuteSql(
                    file,
                    "UPDATE world_names SET name = 'Club.Mon' || char(7) || 'y number' WHERE name = 'Club.Money number'"
                );
                break;
            default:
                throw new ArgumentOutOfRangeException(nameof(damage));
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

    /// <summary>While a server runs, the latest changes are only in a log next to the world's file.</summary>
    [Theory]
    [InlineData(Damage.Deleted), InlineData(Damage.WrongBytes)]
    public void Killed_world_without_a_usable_log_returns_to_its_latest_backup(Damage damageToLog)
    {
        using var server = new TestServer();
        server.Game.SignUp();
        SetCity(server.Game, "Leeds");
        MakeBackup(server);
        SetCity(server.Game, "Bradford");

        StopAsIfKilled(server);
        DamageFile(GetLog(server), damageToLog);
        server.Start();

        Assert.Equal("Leeds", GetCity(server.Game));
        Assert.Contains("as it was on 1 January at 12:00; anything later is lost", Assert.Single(server.LogLines));
    }

    /// <summary>Without a usable log, a killed world is restored from its latest backup.</summary>
    [Theory]
    [InlineData(Damage.Deleted), InlineData(Damage.WrongBytes)]
    public void World_restored_from_a_backup_is_complete(Damage damageToLog)
    {
        using var server = new TestServer();
        var countsBefore = CountClubsAndPlayers(server);
        MakeBackup(server);

        StopAsIfKilled(server);
        DamageFile(GetLog(server), damageToLog);
        server.Start();

        AssertWorldIsComplete(server, countsBefore);
    }

    /// <summary>
    /// Without its log, the file of a killed world lacks the latest changes. So the server restores the latest backup,
    /// but it keeps the file, in case somebody needs it.
    /// </summary>
    [Fact]
    public void World_file_without_its_log_is_kept_beside_the_restored_backup()
    {
        using var server = new TestServer();
        server.Game.SignUp();
        StopAsIfKilled(server);
        DamageFile(GetLog(server), Damage.Deleted);
        byte[] fileWithoutLog = File.ReadAllBytes(GetWorldFile(server));

        server.Start();

        Assert.Equal(fileWithoutLog, File.ReadAllBytes(GetKeptFile(server)));
    }

    /// <summary>Restarts a server, because it makes a backup when it stops.</summary>
    static void MakeBackup(TestServer server)
    {
        server.Stop();
        server.Start();
    }

    static string GetLog(TestServer server) => GetWorldFile(server) + "-wal";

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
        string world = CopyWorld(server);
        static void MultiplyMoney(StoredWorld world) =>
            world.Change("Club", club => club["Money"] = 100 * (long)club["Money"]!);

        long moneyAfterFirstStart = OpenAndReadMoney(world, MultiplyMoney);
        long moneyAfterSecondStart = OpenAndReadMoney(world, MultiplyMoney);

        Assert.Equal(100 * money, moneyAfterFirstStart);
        Assert.Equal(100 * money, moneyAfterSecondStart);
    }

    /// <summary>
    /// A world with a field that this version doesn't know can't be opened, unless a migration removes it.
    /// </summary>
    [Fact]
    public void World_can_be_opened_after_a_migration_has_removed_an_unknown_field()
    {
        using var server = new TestServer();
        long money = server.World.Clubs[1].Money;
        string world = CopyWorld(server);
        ExecuteSql(world, "INSERT INTO world_names VALUES ('Club.Nickname text')");
        Assert.Throws<StorageException>(() => OpenAndReadMoney(world, migration: _ => { }));

        long moneyAfterMigration = OpenAndReadMoney(world, migration: stored => stored.Remove("Club.Nickname"));

        Assert.Equal(money, moneyAfterMigration);
    }

    /// <summary>Returns the path of a copy that doesn't belong to any server.</summary>
    static string CopyWorld(TestServer server)
    {
        string copy = Path.Combine(server.Folder, "copy.db");
        server.Stop();
        File.Copy(GetWorldFile(server), copy);
        server.Start();
        return copy;
    }

    /// <summary>
    /// Opens a world as a version with one more migration does, and reads the money of its first club.
    /// </summary>
    static long OpenAndReadMoney(string file, Action<StoredWorld> migration)
    {
        using var counter = new CommitCounter(Path.ChangeExtension(file, "count"));
        using var database = new Database(file, counter, [.. Migrations.All, migration]);
        return database.Table<Club>()[1].Money;
    }

    /// <summary>
    /// The server keeps three backups: the latest one, one from about an hour ago, and one from the last day.
    /// </summary>
    [Fact]
    public void Backups_reach_back_an_hour_and_a_day()
    {
        using var server = new TestServer();

        for (int halfHour = 0; halfHour < 100; halfHour++)
            RunForHalfAnHour(server);

        var ages = new WorldBackups(Path.Combine(server.Folder, "copies"))
            .NewestFirst.Select(file => (server.Clock.GetUtcNow() - File.GetLastWriteTimeUtc(file)).TotalHours)
            .ToList();
        Assert.Equal(3, ages.Count);
        Assert.Equal(0, ages[0]);
        Assert.InRange(ages[1], .5, 2);
        Assert.InRange(ages[2], 2, 26);
        Assert.Empty(server.LogLines);
    }

    /// <summary>Lets time pass while nobody plays.</summary>
    static void RunForHalfAnHour(TestServer server)
    {
        server.Clock.Advance(TimeSpan.FromMinutes(30));
        server.World.RunDueTasks(isRequested: false);
        server.World.StoreTime();
        server.World.BackUpIfDue();
    }

    /// <summary>They contain private messages and e-mail addresses. Windows has no such permissions.</summary>
    [Fact]
    public void Nobody_else_on_the_machine_can_read_the_world_or_its_backups()
    {
        if (OperatingSystem.IsWindows())
            return;
        using var server = new TestServer();
        MakeBackup(server);

        var files = Directory.GetFiles(server.Folder, "*.db*", SearchOption.AllDirectories);

        Assert.NotEmpty(files);
        foreach (string file in files)
            Assert.Equal(UnixFileMode.UserRead | UnixFileMode.UserWrite, File.GetUnixFileMode(file));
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

        // with its real version, the world still opens without complaints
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

        // without the field, the world can be used as before, and the server has no problem to report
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
