namespace Vantrel.Server;

/// <summary>Members may have the form of their whole squad drawn anew, once a week of the real calendar.</summary>
sealed class FormRefreshes(World world)
{
    const int Week = 7, LowestForm = 2000, HighestForm = 6000;

    /// <summary>The day on which the week has begun: a Monday. The calendar itself began on a Thursday.</summary>
    int Monday => (world.Clock.Today + 3) / Week * Week - 3;

    public int WeekStart => Monday * WorldClock.Day;
    public int WeekEnd => (Monday + Week) * WorldClock.Day - 1;

    public bool IsLeft(Manager manager) => manager.FormRefreshedOn < Monday;

    public ResponseDataModel Use(Manager manager)
    {
        if (manager.MemberUntil <= world.Clock.Unix) throw new Refusal("Only Corvalants can refresh the form of their squad.");
        if (!IsLeft(manager)) throw new Refusal("You have used this week's refresh.");
        world.Managers.Change(manager).FormRefreshedOn = world.Clock.Today;
        foreach (int id in world.Clubs[manager.ClubId].PlayerIds)
            world.Cricketers.Change(world.Cricketers[id]).Form = world.Dice.Between(LowestForm, HighestForm);
        return new() { Message = "Your squad has a new form!" };
    }
}

sealed partial class World
{
    public FormRefreshes FormRefreshes => field ??= Part<FormRefreshes>();
}
