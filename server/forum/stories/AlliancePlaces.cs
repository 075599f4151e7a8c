namespace Vantrel.Server;

/// <summary>Stories about alliances that overtake each other at the top of the ranking.</summary>
sealed class AlliancePlaces(World world) : StoryFinder(world)
{
    const int Top = 5;

    public override int Topic => ForumTopics.Alliances;

    public override Remarks OwnRemarks { get; } =
        new(
            ["Everybody chipped in. Thank you all!", "Better together."],
            ["Some of us win matches. The rest of us bring biscuits.", "Rankings go up and down. Today it was up."],
            ["We're only passing through on our way up.", "About time."],
            ["Onwards and upwards!", "Who's next?!"]
        );

    public override Remarks OtherRemarks { get; } =
        new(
            ["Congratulations from just behind you!", "Well deserved."],
            ["It had to happen to somebody.", "The view's quite nice from here, too."],
            ["Enjoy it while it lasts.", "Give us a few days."],
            ["We'll be back in front tomorrow!", "We're coming for you!"]
        );

    public override IEnumerable<Story> Find(DailyEvents today)
    {
        var ranking = World.Alliances.Ranking();
        var before = ranking
            .OrderByDescending(alliance => World.Alliances.PointsOf(alliance) - WonToday(alliance))
            .ToList();
        foreach (var (i, alliance) in ranking.Take(Top).Index())
            if (before.IndexOf(alliance) > i && before[i] is var passed && ranking.IndexOf(passed) > i)
                yield return new(
                    $"{alliance.Id} {i} {today.Season}",
                    42 - 2 * i,
                    LeaderOf(alliance),
                    $"{alliance.Name} up to {Ordinal.Of(i + 1)}",
                    $"They've overtaken {passed.Name} in the alliance ranking, with {Quantity.Of(World.Alliances.PointsOf(alliance), "point")}.",
                    LeaderOf(passed)
                );
    }

    int WonToday(Alliance alliance) =>
        alliance.Log.Where(line => line.At > World.Now - WorldClock.Day).Sum(line => line.Points);

    Club LeaderOf(Alliance alliance) => ClubOf(World.Managers[alliance.FounderId].ClubId);
}
