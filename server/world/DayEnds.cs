namespace Vantrel.Server;

/// <summary>Runs what is due at the end of each in-game day and week. A day ends when its matches are over.</summary>
sealed class DayEnds(World world) : IScheduled
{
    const int DaysPerWeek = 7;

    readonly List<Action> dayEnd = world.ComponentsOf<IDaily>().ConvertAll(part => (Action)part.PassDay);
    readonly List<Action> weekEnd = world.ComponentsOf<IWeekly>().ConvertAll(part => (Action)part.PassWeek);

    public long Due => EndOf(world.Calendar.Days + 1);

    public static long EndOf(int day) => day * (long)WorldClock.Day + ClubLeague.MatchLength;

    public void Run()
    {
        world.Steps.RunAll(dayEnd);
        var calendar = world.Calendars.Edit(world.Calendar);
        calendar.Days++;
        if (calendar.Days % DaysPerWeek == 0)
            world.Steps.RunAll(weekEnd);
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
