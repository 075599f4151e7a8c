/*
 * Runs one world through the seasons up to the last printed one, and measures it shortly before
 * and during the end of each printed season. Run calls PlayDay until that season is over. PlayDay
 * lets the friends who are present act minute by minute, then skips the rest of the day. In a
 * printed season's last minute it calls PrintSeason, which takes its figures first and then
 * advances the world itself, in order to time the season's end.
 */
using System.Diagnostics;
using Vantrel.Server;

namespace Vantrel.Bench;

/// <summary>
/// Simulates three hundred seasons on a server on which thirty friends play in the evenings. Shows what grows with the
/// years, and how old hands and newcomers fare. A copy of the world in each printed season is kept in
/// artifacts/community.
/// </summary>
sealed class CommunityYears : IDisposable
{
    const string Folder = "artifacts/community";
    const int Founders = 15;
    const int Friends = 30;
    const int DaysBetweenNewFriends = 20;

    /// <summary>The number of days after which a friend is no longer a newcomer.</summary>
    const int NewcomerDays = 30;

    /// <summary>
    /// Must be ascending, because the last entry decides when the run stops.
    /// </summary>
    static readonly int[] printedSeasons = [1, 10, 30, 100, 200, 300];
    static readonly TimeSpan minute = TimeSpan.FromMinutes(1);

    readonly ulong seed;
    readonly SimulatedWorld simulation;
    readonly List<SimulatedFriend> friends = [];
    int day;

    CommunityYears(ulong seed)
    {
        this.seed = seed;
        simulation = new(seed, new ServerOptions { Folder = "" }.IdleTimeout);
        var dice = new Dice(seed);
        for (int number = 0; number < Friends; number++)
        {
            // Numbers 0 to 14 start on day 0, number 15 on day 20, and number 29 on day 300.
            int firstDay = Math.Max(0, number - Founders + 1) * DaysBetweenNewFriends;
            friends.Add(new(World, number, firstDay, dice));
        }
    }

    World World => simulation.World;

    /// <param name="choice">Can contain the world's seed, which is 1 by default.</param>
    public static void Run(string[] choice)
    {
        using var community = new CommunityYears(choice.Length > 0 ? ulong.Parse(choice[0]) : 1);
        ConsoleTable.Header(
            "season",
            "day",
            "world, MB",
            "memory, MB",
            "start, ms",
            "its end, ms",
            "old hands",
            "money",
            "level",
            "division",
            "won",
            "newcomers",
            "money",
            "level",
            "division",
            "won"
        );
        while (community.World.Calendar.Season <= printedSeasons[^1])
            community.PlayDay();
    }

    void PlayDay()
    {
        // Every evening is planned before the loop below asks who is present.
        foreach (var friend in friends)
            friend.PlanEvening(day);
        for (int time = 0; time < SimulatedFriend.MinutesPerEvening; time++)
        {
            // The list is fixed before anyone plays, and its count later tells the simulation
            // whether the minute had any visitors.
            var presentFriends = friends.FindAll(friend => friend.IsPresentAt(time));
            foreach (var friend in presentFriends)
                friend.Play(time, friends);
            World.Commit();
            // True when the next advance of a minute would reach the season's end. This is checked
            // only during the evening's minutes.
            bool isSeasonEnding = World.Clock.SecondsTo(World.Seasons.End) <= minute.TotalSeconds;
            if (isSeasonEnding && printedSeasons.Contains(World.Calendar.Season))
                PrintSeason();
            simulation.Advance(minute, isRequested: presentFriends.Count > 0);
        }
        simulation.Advance(TimeSpan.FromDays(1) - SimulatedFriend.MinutesPerEvening * minute);
        day++;
    }

    /// <summary>Prints a row for the season, and lets it end.</summary>
    void PrintSeason()
    {
        // Kept now, because the calendar has moved on by the time the row is printed.
        int season = World.Calendar.Season;
        string copyFolder = Path.Combine(Folder, $"{seed}-{season}");
        // FileInfo looks at the disk when Length is first read, which happens after the copy has
        // been written.
        var copy = new FileInfo(Path.Combine(copyFolder, "world.db"));
        simulation.CopyTo(copy.FullName);
        // On day 29 a friend who started on day 0 is still a newcomer, as 0 > -1; on day 30 no
        // longer. Friends who are past that but don't always come are in neither group.
        var newcomers = friends.FindAll(friend => friend.HasClub && friend.FirstDay > day - NewcomerDays);
        var oldHands = friends.FindAll(friend => friend.HasClub && friend.AlwaysComes).Except(newcomers).ToList();
        // Described before the advance below, so that the figures belong to the season that is
        // ending.
        string[] figures = [.. Describe(oldHands), .. Describe(newcomers)];
        long memory = GC.GetTotalMemory(forceFullCollection: true);
        // At most a minute of the season is left here, so this one step contains its end.
        var endOfSeason = MeasureTime(() => simulation.Advance(minute, isRequested: true));
        // The start time is measured on the saved copy, and includes closing it again.
        ConsoleTable.Row(
            $"{season}",
            [
                $"{day}",
                $"{copy.Length / 1e6:0.0}",
                $"{memory / 1e6:0}",
                $"{MeasureTime(() => World.Open(new() { Folder = copyFolder }).Dispose()).TotalMilliseconds:0}",
                $"{endOfSeason.TotalMilliseconds:0}",
                .. figures,
            ]
        );
    }

    static TimeSpan MeasureTime(Action action)
    {
        var watch = Stopwatch.StartNew();
        action();
        return watch.Elapsed;
    }

    /// <summary>The number of friends in a group, then the medians of their figures.</summary>
    static string[] Describe(List<SimulatedFriend> group) =>
        group.Count == 0
            ? ["0", "", "", "", ""]
            :
            [
                $"{group.Count}",
                Format.Money(Median(group, friend => friend.Club.Money)),
                $"{Median(group, friend => friend.Level)}",
                $"{Median(group, friend => friend.Division)}",
                $"{100 * Median(group, friend => friend.WonShare):0} %",
            ];

    /// <summary>
    /// For an even count this is the upper of the two middle values: of four friends, the third
    /// lowest. An empty group would throw, so Describe handles it first.
    /// </summary>
    static T Median<T>(List<SimulatedFriend> group, Func<SimulatedFriend, T> figure) =>
        group.Select(figure).Order().ElementAt(group.Count / 2);

    public void Dispose() => simulation.Dispose();
}
