namespace Vantrel.Server;

/// <summary>Whose membership ends while he plays hears of it at once: his game stops offering what only members can do.</summary>
sealed class Memberships(World world) : IHappening
{
    public long Due => world.Members[true].Select(EndOf).DefaultIfEmpty(long.MaxValue).Min();

    long EndOf(Manager manager) => world.Clock.WhenCaughtUpAfter((int)Math.Clamp(manager.MemberUntil - world.Clock.Unix, 0, int.MaxValue));

    public void Happen()
    {
        foreach (var manager in world.Members[true].Where(manager => !world.IsMember(manager))) world.Managers.Change(manager).MemberUntil = 0;
    }
}

sealed partial class World
{
    public Index<bool, Manager> Members => field ??= Managers.By(manager => manager.MemberUntil > 0);
}
