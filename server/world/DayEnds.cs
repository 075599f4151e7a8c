namespace Vantrel.Server;

/// <summary>Runs what is due at the end of each in-game day and week. A day ends when its matches are over.</summary>
sealed class DayEnds(World world) : IScheduled
{
    const int DaysPerWeek = 7;

    readonly StepRunner dayEnd = new(world, [.. world.ComponentsOf<IDaily>().Select(part => (Action)part.PassDay)]);
    readonly StepRunner weekEnd = new(world, [.. world.ComponentsOf<IWeekly>().Select(part => (Action)part.PassWeek)]);

    public long Due => EndOf(world.Calendar.Days + 1);

    public static long EndOf(int day) => day * (long)WorldClock.Day + ClubLeague.MatchLength;

    public void Run()
    {
        dayEnd.Run(world.Now);
        var calendar = world.Calendars.Edit(world.Calendar);
        calendar.Days++;
        if (calendar.Days % DaysPerWeek == 0)
            weekEnd.Run(world.Now);
    }
}

/// <summary>
/// A component that does something at the end of each in-game day. Implementations are found automatically, and may run
/// in any order.
/// </summary>
interface IDaily
{
    void PassDay();
}

/// <summary>
/// A component that does something at the end of each in-game week. Otherwise like <see cref="IDaily"/>.
/// </summary>
interface IWeekly
{
    void PassWeek();
}
