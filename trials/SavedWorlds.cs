using Vantrel.Bench;

namespace Vantrel.Trials;

/// <summary>
/// Saved worlds in which a <see cref="SimulatedManager"/> has played for some seasons. They are only created if their
/// folder is missing.
/// </summary>
static class SavedWorlds
{
    const string Folder = "artifacts/trials";
    const int MidSeasonDay = 9;

    static readonly int[] seasons = [1, 2, 4, 7];

    static string PathOf(string name) => Path.Combine(Folder, $"{name}.db");

    /// <param name="name">The number of a season, such as "4", or "4-break" for the days after it.</param>
    /// <returns>A clock with the time at which the world was saved.</returns>
    public static ManualClock CopyTo(string folder, string name)
    {
        File.Copy(PathOf(name), Path.Combine(folder, "world.db"));
        return new() { Now = File.GetLastWriteTimeUtc(PathOf(name)) };
    }

    public static void CreateIfMissing()
    {
        string lastPath = PathOf($"{seasons[^1]}-break");
        if (File.Exists(lastPath))
            return;
        Console.WriteLine("Creating the worlds first, which takes a minute.");
        Directory.CreateDirectory(Folder);
        using var simulation = new SimulatedWorld(seed: 3);
        var world = simulation.World;
        var manager = new SimulatedManager(world);
        int lastPlayedDay = -1;
        while (!File.Exists(lastPath))
        {
            manager.StayOnline();
            if (world.Calendar.Days != lastPlayedDay)
            {
                lastPlayedDay = world.Calendar.Days;
                manager.LogIn();
                manager.PlayFiveOverMatch();
                manager.Prepare();
                manager.JoinCompetitions();
                world.Commit();
                SaveIfWanted(simulation);
            }
            simulation.Advance();
        }
    }

    static void SaveIfWanted(SimulatedWorld simulation)
    {
        var world = simulation.World;
        int season = world.Calendar.Season;
        if (!seasons.Contains(season))
            return;
        if (world.Seasons.IsBreak)
            Save(simulation, $"{season}-break");
        else if (world.Now - world.Calendar.SeasonStart > MidSeasonDay * WorldClock.Day)
            Save(simulation, $"{season}");
    }

    static void Save(SimulatedWorld simulation, string name)
    {
        if (File.Exists(PathOf(name)))
            return;
        simulation.CopyTo(PathOf(name));
        File.SetLastWriteTimeUtc(PathOf(name), simulation.World.Options.Clock.GetUtcNow().UtcDateTime);
    }
}
