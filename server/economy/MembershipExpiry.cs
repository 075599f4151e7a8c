namespace Vantrel.Server;

/// <summary>
/// Tells a manager's game as soon as their membership has ended, so that it stops offering what only members can do.
/// The stored end date isn't cleared: if the machine's clock is wrong, the membership may still be valid.
/// </summary>
sealed class MembershipExpiry(World world) : IScheduled
{
    /// <summary>Managers whose membership ended before this real Unix time have already been told.</summary>
    long notifiedUntil = world.Clock.Unix;

    public long Due => Members.Select(EndOf).DefaultIfEmpty(long.MaxValue).Min();

    IEnumerable<Manager> Members => world.Members[true].Where(manager => manager.MemberUntil > notifiedUntil);

    long EndOf(Manager manager) =>
        world.Clock.TimeAfterCatchUp((int)Math.Clamp(manager.MemberUntil - world.Clock.Unix, 0, int.MaxValue));

    public void Run()
    {
        var expired = Members.Where(manager => !world.IsMember(manager));
        world.ManagerUpdates.MarkChanged([.. expired.Select(manager => manager.ClubId)]);
        notifiedUntil = world.Clock.Unix;
    }
}

sealed partial class World
{
    public Index<bool, Manager> Members => field ??= Managers.IndexBy(manager => manager.MemberUntil > 0);
}
