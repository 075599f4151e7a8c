namespace Vantrel.Server;

/// <summary>
/// Counts the real days on which somebody plays, from 1 on. What managers do together is scheduled by these days: a day of the world is too short for them
/// to meet, and no manager should miss anything while the world stands still.
/// </summary>
sealed class ActiveDays(World world)
{
    public int Today => world.Calendar.PeopleDays;

    /// <summary>
    /// Whether a manager has missed the given number of real days, and at least as many on which others have played. When everybody takes a break,
    /// nobody misses any.
    /// </summary>
    public bool HasMissed(Manager manager, int days) => manager.Logins.LastDay < world.Clock.Today - days && manager.Logins.PeopleDay < Today - days;

    /// <summary>The last real day for which the schedule has been updated.</summary>
    int known;

    /// <summary>The IDs of the managers who were there when the day began.</summary>
    HashSet<int> present = [];

    /// <summary>Whether a manager wasn't there when the day began.</summary>
    public bool HasBegunWithout(Manager manager) => !present.Contains(manager.Id);

    /// <summary>
    /// Begins a new day with the first request on a real day. Without any request, everything that is due waits until the next real day.
    /// </summary>
    public void Update(bool isRequested)
    {
        int today = world.Clock.Today;
        bool begins = isRequested && world.Calendar.LastPeopleDay != today;
        if (known == today && !begins) return;
        var calendar = world.Calendars.Edit(world.Calendar);
        if (begins)
        {
            (calendar.PeopleDays, calendar.LastPeopleDay) = (calendar.PeopleDays + 1, today);
            present = [.. world.Managers.Where(world.Popups.IsPresent).Select(manager => manager.Id)];
        }
        world.CupRounds.UpdateStartTimes();
        world.MatchDays.ExpireNotices();
        world.Commit();
        known = today;
        if (begins) world.RequestUpdate();
    }

    /// <summary>
    /// When a day begins, on the world's clock. This is the current time if the day has begun already, and otherwise the earliest time possible.
    /// </summary>
    public long StartOf(int day) =>
        day <= Today ? world.Now : world.Clock.TimeAfterCatchUp(world.Clock.SecondsToDay(world.Clock.Today + day - Today));
}

sealed partial class World
{
    public ActiveDays ActiveDays => field ??= Component<ActiveDays>();
}
