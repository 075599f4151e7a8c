namespace Vantrel.Server;

/// <summary>
/// Real days on which somebody plays, counted from 1. What managers do together goes by these: a day of the world is over before they have met,
/// and nobody shall miss what comes about while a world waits for him.
/// </summary>
sealed class PeopleDays(World world)
{
    public int Today => world.Calendar.PeopleDays;

    /// <summary>Somebody is here: the first one begins the day.</summary>
    public void Note()
    {
        if (world.Calendar.LastPeopleDay == world.Clock.Today) return;
        var calendar = world.Calendars.Change(world.Calendar);
        (calendar.PeopleDays, calendar.LastPeopleDay) = (calendar.PeopleDays + 1, world.Clock.Today);
        world.CupRounds.FollowPeople();
    }

    /// <summary>When a day begins, on the world's clock: now, for one that has begun already, and the earliest moment for one that is to come.</summary>
    public long StartOf(int day) =>
        day <= Today ? world.Now : world.Clock.WhenCaughtUpAfter(world.Clock.SecondsToTomorrow + (day - Today - 1) * WorldClock.Day);
}

sealed partial class World
{
    public PeopleDays PeopleDays => field ??= Part<PeopleDays>();
}
