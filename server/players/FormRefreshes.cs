namespace Vantrel.Server;

/// <summary>
/// Lets members randomise the form of their whole squad once a week in real time. Other managers can try it once.
/// </summary>
sealed class FormRefreshes(World world)
{
    /// <summary>The manager level at which managers who aren't members are offered one free refresh.</summary>
    public const int TrialLevel = 5;

    const string Trial = PopupKind.FormRefreshTrial;
    const int Week = 7;

    /// <summary>Day 0 of the calendar was a Thursday, so its week had begun this many days earlier.</summary>
    const int DaysFromMondayToDay0 = 3;

    const int LowestForm = 2000;
    const int HighestForm = 6000;

    /// <summary>The day on which the current week began.</summary>
    int Monday => (world.Clock.Today + DaysFromMondayToDay0) / Week * Week - DaysFromMondayToDay0;

    public long WeekStart => world.Clock.StartOf(Monday);
    public long WeekEnd => world.Clock.StartOf(Monday + Week) - 1;

    /// <summary>
    /// Whether the manager hasn't refreshed the squad's form this week. A refresh dated in the future doesn't count,
    /// because the clock was wrong then.
    /// </summary>
    public bool IsAvailable(Manager manager) =>
        manager.Form.RefreshedOn < Monday || manager.Form.RefreshedOn >= Monday + Week;

    /// <summary>Whether the manager is a member who must wait for the next week.</summary>
    public bool IsUsedUp(Manager manager) => world.IsMember(manager) && !IsAvailable(manager);

    /// <summary>Whether the manager isn't a member, but can still refresh the squad's form once for free.</summary>
    public bool HasTrial(Manager manager) =>
        !world.IsMember(manager) && manager.Form.RefreshedOn == 0 && manager.News.Introduced.Contains(Trial);

    public bool CanUse(Manager manager) => world.IsMember(manager) ? IsAvailable(manager) : HasTrial(manager);

    public void OfferTrial(Manager manager)
    {
        if (world.IsMember(manager))
            return;
        world.Popups.IntroduceFeature(
            manager,
            Trial,
            "Corvalant members can refresh their whole squad's form every week, manager. We can try it once for free!"
        );
    }

    public ApiResponse RefreshForm(Manager manager)
    {
        bool isTrial = HasTrial(manager);
        if (!isTrial && !world.IsMember(manager))
            throw new Refusal("Only Corvalants can refresh their squad's form.");
        if (!IsAvailable(manager))
            throw new Refusal("You have used this week's refresh.");
        world.Managers.Edit(manager).Form.RefreshedOn = world.Clock.Today;
        world.Popups.Discard(manager, Trial);
        foreach (var player in world.PlayersOf(world.Clubs[manager.ClubId]))
            world.SquadLog.ApplyAndLog(player, () =>
                world.Cricketers.Edit(player).Form = world.Dice.Next(LowestForm, HighestForm)
            );
        return new()
        {
            Message = isTrial
                ? "Form refreshed! As a Corvalant, you could do that every week, manager."
                : "Form refreshed!",
        };
    }
}

/// <summary>Stores when a manager last refreshed the squad's form.</summary>
sealed class FormBook : IManagerData
{
    /// <summary>The day of the last refresh in the real calendar, or 0 if there was none.</summary>
    public int RefreshedOn;

    public IManagerData Import(ImportContext context) => new FormBook { RefreshedOn = context.LimitDay(RefreshedOn) };
}

sealed partial class Manager
{
    public FormBook Form = new();
}

sealed partial class World
{
    public FormRefreshes FormRefreshes => field ??= Component<FormRefreshes>();
}
