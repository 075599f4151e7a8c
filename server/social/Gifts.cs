namespace Vantrel.Server;

/// <summary>Lets friends give each other Glintcoins that they have bought.</summary>
sealed class Gifts(World world)
{
    const int MaxGlintcoins = 10;

    /// <summary>Returns how many Glintcoins a manager can give another at once, or 0 if they can't.</summary>
    public int MaxGiftFor(Manager manager, Manager other) =>
        world.Friendships.AreFriends(manager, other)
            ? Math.Min(MaxGlintcoins, Math.Min(manager.BoughtGlintcoins, manager.Glintcoins))
            : 0;

    public void Give(Manager manager, Manager other, int glintcoins)
    {
        int most = MaxGiftFor(manager, other);
        if (glintcoins < 1 || glintcoins > most)
            throw new Refusal(
                most > 0
                    ? $"You can give {other.Name} up to {Quantity.Of(most, "Glintcoin")}."
                    : "You can only give away Glintcoins that you've bought, and only to friends."
            );
        int bought = manager.BoughtGlintcoins;
        world.Bank.PayGlintcoins(manager, -glintcoins, $"A gift to {other.Name}");
        manager.BoughtGlintcoins = bought - glintcoins;
        world.Bank.PayGlintcoins(other, glintcoins, $"A gift from {manager.Name}");
        world.Notices.Add(
            other,
            $"{manager.Name} has given you {Quantity.Of(glintcoins, "Glintcoin")}!",
            PageNames.Team,
            manager.ClubId,
            urgentUntil: world.Now + WorldClock.Day
        );
        if (other.IsComputer)
            world.SmallTalk.PlanMessage(other, manager, Topic.Gift);
    }
}

sealed partial class World
{
    public Gifts Gifts => field ??= Component<Gifts>();
}
