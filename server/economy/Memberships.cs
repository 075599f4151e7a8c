namespace Vantrel.Server;

/// <summary>
/// Tells a manager's game at once when their membership ends, so that it stops offering what only members can do. The end date stays stored, because the
/// machine's clock may be wrong.
/// </summary>
sealed class Memberships(World world) : IHappening
{
    /// <summary>The real Unix time up to which managers have been told that their membership has ended.</summary>
    long told = world.Clock.Unix;

    public long Due => Members.Select(EndOf).DefaultIfEmpty(long.MaxValue).Min();

    IEnumerable<Manager> Members => world.Members[true].Where(manager => manager.MemberUntil > told);

    long EndOf(Manager manager) => world.Clock.WhenCaughtUpAfter((int)Math.Clamp(manager.MemberUntil - world.Clock.Unix, 0, int.MaxValue));

    public void Happen()
    {
        world.OwnRooms.Change([.. Members.Where(manager => !world.IsMember(manager)).Select(manager => manager.ClubId)]);
        told = world.Clock.Unix;
    }
}

sealed partial class World
{
    public Index<bool, Manager> Members => field ??= Managers.By(manager => manager.MemberUntil > 0);
}
