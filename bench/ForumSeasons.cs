using Vantrel.Server;

namespace Vantrel.Bench;

/// <summary>
/// Prints what a manager can read in the forum over thirty seasons, to judge whether it stays interesting.
/// </summary>
static class ForumSeasons
{
    const int Seasons = 30;

    public static void Run()
    {
        using var simulation = new SimulatedWorld(seed: 3);
        var world = simulation.World;
        var manager = new SimulatedManager(world);
        var countsByKind = new Dictionary<string, int>();
        int lastThreadId = 0;
        int lastAnswerId = 0;
        while (world.Calendar.Season <= Seasons)
        {
            int day = world.Calendar.Days;
            while (world.Calendar.Days == day)
            {
                manager.StayOnline();
                simulation.Advance();
            }
            manager.LogIn();
            manager.PlayFiveOverMatch();
            if (world.Dice.Chance(.4f))
                manager.Prepare();
            world.Commit();

            long dayOfSeason = (world.Now - world.Calendar.SeasonStart) / WorldClock.Day;
            foreach (var thread in world.ForumThreads.Where(thread => thread.Id > lastThreadId).ToList())
            {
                string kind = thread.Source.Split(' ')[0];
                countsByKind[kind] = countsByKind.GetValueOrDefault(kind) + 1;
                Console.WriteLine($"\n{world.Calendar.Season}.{dayOfSeason} {kind}: {thread.Title}");
                Console.WriteLine($"  {FormatLine(thread)}");
                lastThreadId = thread.Id;
            }
            foreach (var answer in world.ForumAnswers.Where(answer => answer.Id > lastAnswerId).ToList())
            {
                Console.WriteLine($"    > {world.ForumThreads[answer.ThreadId].Title}: {FormatLine(answer)}");
                lastAnswerId = answer.Id;
            }
        }

        Console.WriteLine();
        foreach (var (kind, count) in countsByKind.OrderByDescending(kind => kind.Value))
            ConsoleTable.Row(kind, $"{count}");

        string FormatLine(PublicText text) =>
            $"{text.Text.ReplaceLineEndings(" / ")} ({world.Managers[text.ManagerId].Name})";
    }
}
