namespace Vantrel.Server;

/// <summary>Stories about alliances that pass each other at the top of their ranking.</summary>
sealed class AlliancePlaces(World world) : StoryFinder(world)
{
    const int Top = 5;

    public override int Topic => ForumTopics.Alliances;

    public override Remarks OwnRemarks { get; } = new(
        ["Ten managers, and every one helped.", "Better together."],
        ["Some of us have won matches. The others are members, too.", "It's a ranking. It moves."],
        ["We're only passing through on our way up.", "About time."],
        ["And on we go!", "Who's next?!"]);

    public override Remarks OtherRemarks { get; } = new(
        ["Congratulations from just behind you!", "Well deserved."],
        ["It was bound to happen to somebody.", "The view from here is fine, too."],
        ["Enjoy it while it lasts.", "A matter of days."],
        ["Tomorrow we're back in front!", "We'll get you!"]);

    public override IEnumerable<Story> Find(DailyEvents today)
    {
        var ranking = World.Alliances.Ranking();
        var before = ranking.OrderByDescending(alliance => World.Alliances.PointsOf(alliance) - WonToday(alliance)).ToList();
        foreach (var (i, alliance) in ranking.Take(Top).Index())
            if (before.IndexOf(alliance) > i && before[i] is var passed && ranking.IndexOf(passed) > i)
                yield return new(
                    $"{alliance.Id} {i} {today.Season}", 42 - 2 * i, LeaderOf(alliance), $"{alliance.Name} is {Ordinal.Of(i + 1)}",
                    $"They have passed {passed.Name} in the alliance ranking. "
                        + $"They have {Quantity.Of(World.Alliances.PointsOf(alliance), "point")}.",
                    LeaderOf(passed));
    }

    int WonToday(Alliance alliance) => alliance.Log.Where(line => line.At > World.Now - WorldClock.Day).Sum(line => line.Points);

    Club LeaderOf(Alliance alliance) => ClubOf(World.Managers[alliance.FounderId].ClubId);
}
