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
        var kinds = new Dictionary<string, int>();
        int lastThread = 0;
        int lastAnswer = 0;
        while (world.Calendar.Season <= Seasons)
        {
            int day = world.Calendar.Days;
            while (world.Calendar.Days == day)
            {
                world.Managers[manager.Club.ManagerId].SeenAt = world.Clock.Unix;
                simulation.Advance();
            }
            manager.LogIn();
            if (world.Dice.Chance(.4f))
                manager.Prepare();
            world.Commit();
            foreach (var thread in world.ForumThreads.Where(thread => thread.Id > lastThread).ToList())
            {
                string kind = thread.Source.Split(' ')[0];
                kinds[kind] = kinds.GetValueOrDefault(kind) + 1;
                Console.WriteLine(
                    $"\n{world.Calendar.Season}.{(world.Now - world.Calendar.SeasonStart) / WorldClock.Day} {kind}: {thread.Title}\n  {Line(thread)}"
                );
                lastThread = thread.Id;
            }
            foreach (var answer in world.ForumAnswers.Where(answer => answer.Id > lastAnswer).ToList())
            {
                Console.WriteLine($"    > {world.ForumThreads[answer.ThreadId].Title}: {Line(answer)}");
                lastAnswer = answer.Id;
            }
        }
        Console.WriteLine();
        foreach (var (kind, count) in kinds.OrderByDescending(kind => kind.Value))
            ConsoleTable.Row(kind, $"{count}");

        string Line(PublicText text) =>
            $"{text.Text.ReplaceLineEndings(" / ")} ({world.Managers[text.ManagerId].Name})";
    }
}
