using System.Text;
using System.Text.Json.Nodes;

namespace Vantrel.Server.Tests;

/// <summary>Tests single migrations with small pieces of old worlds.</summary>
public class MigrationTests
{
    internal static void Migrate(SqliteFile database)
    {
        foreach (var migrate in Migrations.All)
            migrate(new(database, []));
    }

    static void Write(SqliteFile database, string table, int id, string json) =>
        new SqliteTable(database, table).Write(id, Encoding.UTF8.GetBytes(json));

    /// <summary>Migrates the old fields of a manager, and reads the result as the server does.</summary>
    static Manager MigrateManager(string json)
    {
        var manager = JsonNode.Parse(json)!.AsObject();
        ManagerFieldsMigration.Apply(manager);
        // a club that comes from another server may already have been migrated, so a second run must change nothing
        ManagerFieldsMigration.Apply(manager);
        return Json.CreateFromJson<Manager>(manager.ToJsonString());
    }

    /// <summary>Old worlds stored these values directly in the manager, some of them under other names.</summary>
    [Fact]
    public void Loose_manager_fields_move_into_the_records_of_their_features()
    {
        var manager = MigrateManager("""{ "LastDay": 21915, "KnowsMarket": true, "PowerUps": [7, 9] }""");

        Assert.Equal(21915, manager.Logins.LastDay);
        Assert.True(manager.Trade.HasBought);
        Assert.Equal([7, 9], manager.PowerUps.Ends);
    }

    /// <summary>Old worlds stored the scout's points separately.</summary>
    [Fact]
    public void Points_of_the_scout_join_what_the_scout_has_already_found()
    {
        var manager = MigrateManager("""{ "ScoutPoints": { "fielding": 5 }, "Scouting": { "Rare": {} } }""");
        Assert.Equal(5, manager.Scouting.FoundPoints.Fielding);
    }

    /// <summary>Old worlds called jerseys shirts.</summary>
    [Fact]
    public void Shirts_of_the_scout_become_jerseys()
    {
        var manager = MigrateManager("""{ "ScoutPoints": {}, "Scouting": { "Rare": { "Shirts": 2 } } }""");
        Assert.Equal(2, manager.Scouting.Rare.Jerseys);
    }

    /// <summary>Old worlds stored a plain list, and the swaps of achievements beside it.</summary>
    [Fact]
    public void List_of_achievements_becomes_a_part_of_their_record()
    {
        var manager = MigrateManager("""{ "Achievements": [{ "Id": 2, "Value": 8 }], "Swaps": 1, "SwapWeek": 3130 }""");

        Assert.Equal(8, manager.Achievements.States[0].Value);
        Assert.Equal(1, manager.Achievements.Swaps);
        Assert.Equal(3130, manager.Achievements.SwapWeek);
    }

    /// <summary>Old worlds stored the day and the number of some actions in fields of their own.</summary>
    [Theory]
    [InlineData("""{ "KitDay": 21915 }""", Actions.FreeKit, 1)]
    [InlineData("""{ "CardDay": 21915, "CardsOfTheDay": 2 }""", Actions.CardOfTheDay, 2)]
    [InlineData("""{ "ClipsSeen": { "Day": 21915, "Count": 3 } }""", Actions.SponsorsClip, 3)]
    public void Old_fields_for_the_actions_of_a_day_become_counts(string oldFields, string action, int count)
    {
        var manager = MigrateManager(oldFields);

        Assert.Equal(21915, manager.Today.Day);
        Assert.Equal(new Dictionary<string, int> { [action] = count }, manager.Today.ActionCounts);
    }

    /// <summary>Old worlds stored the latest day of each action, such as taking the free kit.</summary>
    [Fact]
    public void Only_the_actions_of_the_latest_day_are_counted()
    {
        const int Yesterday = 21914;
        const int Today = 21915;
        string fiveOverMatches = $$"""{ "Day": {{Yesterday}}, "Deeds": { "f5": 4 } }""";

        var manager = MigrateManager(
            $$"""{ "KitDay": {{Today}}, "BonusDay": {{Yesterday}}, "Today": {{fiveOverMatches}} }"""
        );

        Assert.Equal([Actions.FreeKit], manager.Today.ActionCounts.Keys);
    }

    /// <summary>Old worlds stored one sum for the week, which becomes the result of its first day.</summary>
    [Fact]
    public void Five_over_pool_results_of_the_week_are_kept()
    {
        const int FirstDayOfWeek = 20807; // week 2972 began on this day
        using var database = new SqliteFile(":memory:");
        string oldPool = """{ "Week": 2972, "Wins": 4, "Points": 590, "RestedAt": 1798000000 }""";
        Write(database, "Manager", 1, $$"""{ "FiveOverPool": {{oldPool}} }""");

        Migrate(database);

        var manager = Json.CreateFromJson<Manager>(new SqliteTable(database, "Manager").All()[0].Text);
        var day = Assert.Single(manager.FiveOverPool.Days);
        Assert.Equal(FirstDayOfWeek, day.Day);
        Assert.Equal(4, day.Wins);
        Assert.Equal(590, day.Points);
        Assert.Equal(1798000000, manager.FiveOverPool.RestedAt);
    }

    /// <summary>
    /// Playoffs used to begin half a day after the last of 18 rounds, and now begin a whole day after it. The first
    /// round was on day 1, so the last one was on day 18.
    /// </summary>
    [Theory]
    [InlineData(17, 19), InlineData(18, 18.5), InlineData(20, 18.5)]
    public void Only_playoffs_that_have_not_been_scheduled_are_put_off(int roundsPlayed, double startOfPlayoffs)
    {
        using var database = new SqliteFile(":memory:");
        string table = string.Join(',', Enumerable.Repeat("""{ "ClubId": 1 }""", 10));
        Write(
            database,
            "ClubLeague",
            1,
            $$"""{ "Level": 0, "StartsAt": {{WorldClock.Day}}, "RoundsPlayed": {{roundsPlayed}}, "Table": [{{table}}] }"""
        );

        Migrate(database);

        var league = Json.CreateFromJson<ClubLeague>(new SqliteTable(database, "ClubLeague").All()[0].Text);
        Assert.Equal(startOfPlayoffs * WorldClock.Day, league.StartOf(league.Rounds));
    }

    /// <summary>Managers who have changed the plan keep their own.</summary>
    [Theory]
    [InlineData(new[] { 3, 3, 3, 4, 4 }, new[] { 3, 2, 2, 3, 4 })]
    [InlineData(new[] { 3, 3, 3, 4, 3 }, new[] { 3, 3, 3, 4, 3 })]
    public void Lineups_with_the_former_default_batting_plan_get_the_new_one(int[] oldPlan, int[] newPlan)
    {
        using var database = new SqliteFile(":memory:");
        var lineup = new SavedLineup();
        lineup.First.SetAggressionValues([.. oldPlan]);
        Write(database, "KeptOrder", 1, Json.EncodeToJson(lineup));

        Migrate(database);

        var migrated = Json.CreateFromJson<SavedLineup>(new SqliteTable(database, "KeptOrder").All()[0].Text);
        Assert.Equal(newPlan, migrated.First.GetAggressionValues());
    }

    /// <summary>Otherwise, managers could buy stars for a fraction of their value after the update.</summary>
    [Theory]
    [InlineData(3000, 1), InlineData(5000, 1.67), InlineData(12_000, 4)]
    public void Prices_in_running_auctions_rise_with_the_value_of_great_players(int skill, double factor)
    {
        using var database = new SqliteFile(":memory:");
        var bowler = new Cricketer
        {
            Id = 5,
            BowlingMain = skill,
            BowlingVariation = skill,
        };
        Write(database, "Cricketer", 5, Json.EncodeToJson(bowler));
        var auction = new Auction
        {
            PlayerId = 5,
            AskingPrice = 1_000_000,
            Estimate = 2_000_000,
        };
        Write(database, "Auction", 1, Json.EncodeToJson(auction));

        Migrate(database);

        var migrated = Json.CreateFromJson<Auction>(new SqliteTable(database, "Auction").All()[0].Text);
        Assert.Equal(factor, migrated.AskingPrice / 1e6, tolerance: .02);
        Assert.Equal(factor, migrated.Estimate / 2e6, tolerance: .02);
    }

    const int BattingSkill = 9000;

    static void WritePlayer(SqliteFile database, int id, int joinedAt, int secondsSinceBirth)
    {
        int bornAt = joinedAt - secondsSinceBirth;
        Write(
            database,
            "Cricketer",
            id,
            $$"""{ "ClubId": 1, "JoinedAt": {{joinedAt}}, "BornAt": {{bornAt}}, "BattingSeam": {{BattingSkill}} }"""
        );
    }

    const int FirstSquadSize = 12;

    /// <summary>Writes the players who joined the club when it was founded, and one who was bought later.</summary>
    static void WriteSquad(SqliteFile database, bool isImported)
    {
        // the first players of a club joined it a whole number of days after their birth, unless it has moved
        int extraSeconds = isImported ? 77 : 0;
        for (int i = 0; i < FirstSquadSize; i++)
            WritePlayer(database, i, joinedAt: 14_504, secondsSinceBirth: 1700 * WorldClock.Day + i * extraSeconds);
        WritePlayer(database, id: 99, joinedAt: 99_000, secondsSinceBirth: 99_005);
    }

    /// <summary>
    /// If a manager has brought a club from another server, sponsors pay the players who came with it. Old worlds didn't
    /// store how much these twelve players earn.
    /// </summary>
    [Fact]
    public void Salaries_of_the_players_who_came_with_an_imported_club_are_added_up()
    {
        const int SalaryOfEachPlayer = 34_500;
        var club = MigrateClub(isImported: true);
        Assert.Equal(12 * SalaryOfEachPlayer, club.ImportedSalaries);
    }

    /// <summary>Sponsors pay only if a manager has brought the club from another server.</summary>
    [Theory]
    [InlineData(false, false), InlineData(true, true)]
    public void Other_clubs_get_no_salaries(bool isImported, bool hasComputerManager)
    {
        var club = MigrateClub(isImported, hasComputerManager);
        Assert.Equal(0, club.ImportedSalaries);
    }

    static Club MigrateClub(bool isImported, bool hasComputerManager = false)
    {
        using var database = new SqliteFile(":memory:");
        string isComputer = hasComputerManager ? "true" : "false";
        Write(database, "Manager", 1, $$"""{ "ClubId": 1, "IsComputer": {{isComputer}} }""");
        Write(database, "Club", 1, """{ "id": 1 }""");
        WriteSquad(database, isImported);

        Migrate(database);

        return Json.CreateFromJson<Club>(new SqliteTable(database, "Club").All()[0].Text);
    }
}
