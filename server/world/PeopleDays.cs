namespace Vantrel.Server;

/// <summary>
/// Real days on which somebody plays, counted from 1. What managers do together goes by these: a day of the world is over before they have met,
/// and nobody shall miss what comes about while a world waits for him.
/// </summary>
sealed class PeopleDays(World world)
{
    public int Today => world.Calendar.PeopleDays;

    /// <summary>Whether a manager has been away for so many real days, and others have played on as many: when all take a break, nobody misses any.</summary>
    public bool HasMissed(Manager manager, int days) => manager.Logins.LastDay < world.Clock.Today - days && manager.Logins.PeopleDay < Today - days;

    /// <summary>The real day for which all know when they go on.</summary>
    int known;

    /// <summary>Who was there when it began.</summary>
    HashSet<int> present = [];

    /// <summary>Whether a manager has come since.</summary>
    public bool HasBegunWithout(Manager manager) => !present.Contains(manager.Id);

    /// <summary>Whoever comes first begins the day. As long as nobody does, all that is due on it waits until the next real one.</summary>
    public void Look(bool somebodyAsks)
    {
        int today = world.Clock.Today;
        bool begins = somebodyAsks && world.Calendar.LastPeopleDay != today;
        if (known == today && !begins) return;
        var calendar = world.Calendars.Change(world.Calendar);
        if (begins)
        {
            (calendar.PeopleDays, calendar.LastPeopleDay) = (calendar.PeopleDays + 1, today);
            present = [.. world.Managers.Where(world.Popups.IsHere).Select(manager => manager.Id)];
        }
        world.CupRounds.FollowPeople();
        world.MatchDays.EndCalls();
        world.Commit();
        known = today;
        if (begins) world.Hurry();
    }

    /// <summary>When a day begins, on the world's clock: now, for one that has begun already, and the earliest moment for one that is to come.</summary>
    public long StartOf(int day) =>
        day <= Today ? world.Now : world.Clock.WhenCaughtUpAfter(world.Clock.SecondsToDay(world.Clock.Today + day - Today));
}

sealed partial class World
{
    public PeopleDays PeopleDays => field ??= Part<PeopleDays>();
}
