namespace Vantrel.Server;

/// <summary>
/// Counts the real days on which somebody plays, starting with 1. Events for several managers are scheduled by these
/// days: an in-game day is too short for managers to meet, and nobody should miss anything while the world is paused.
/// </summary>
sealed class ActiveDays(World world)
{
    public int Today => world.Calendar.ActiveDayCount;

    /// <summary>
    /// Whether a manager has missed more than the given number of real days on which others have played. When everybody
    /// takes a break, nobody misses any.
    /// </summary>
    public bool HasMissed(Manager manager, int days) =>
        manager.Logins.LastDay < world.Clock.Today - days && manager.Logins.LastActiveDay < Today - days;

    /// <summary>The real day on which <see cref="Update"/> last updated the schedules.</summary>
    int lastUpdate;

    /// <summary>The IDs of the managers who were online when the day began.</summary>
    HashSet<int> presentManagerIds = [];

    /// <summary>Whether a manager wasn't online when the day began.</summary>
    public bool HasBegunWithout(Manager manager) => !presentManagerIds.Contains(manager.Id);

    /// <summary>
    /// Begins an active day at the first request on each real day. Days without requests don't count, so they don't
    /// bring events closer that are scheduled by active days.
    /// </summary>
    public void Update(bool isRequested)
    {
        int today = world.Clock.Today;
        bool isFirstRequestToday = isRequested && world.Calendar.LastActiveDay != today;
        if (lastUpdate == today && !isFirstRequestToday)
            return;
        if (isFirstRequestToday)
        {
            world.Calendars.Edit(world.Calendar).BeginActiveDay(today, world.Now);
            presentManagerIds = [.. world.Managers.Where(world.Popups.IsPresent).Select(manager => manager.Id)];
            world.Commit();
        }
        world.RunOrSkip(world.CupRounds.UpdateStartTimes);
        world.RunOrSkip(world.AllianceMatchDays.ExpireNotices);
        lastUpdate = today;
        // events that are scheduled by active days may now be due earlier than the server's timer expects
        if (isFirstRequestToday)
            world.RequestUpdate();
    }

    /// <summary>
    /// When an active day begins, on the world's clock. For a day that has already begun, this is the current time. For
    /// a future day, it is the earliest possible time, as nobody may play on some of the real days before it.
    /// </summary>
    public long StartOf(int day)
    {
        if (day <= Today)
            return world.Now;
        // the next active day may only be waiting for the world to move on: see Calendar.NextActiveDayFrom
        int nextRealDay = Math.Max(world.Clock.Today + 1, world.Clock.DayOf(world.Clock.Unix));
        int earliestRealDay = nextRealDay + day - (Today + 1);
        return world.Clock.TimeAfterCatchUp(world.Clock.SecondsToDay(earliestRealDay));
    }
}

sealed partial class World
{
    public ActiveDays ActiveDays => field ??= Component<ActiveDays>();
}
