namespace Vantrel.Server;

/// <summary>Lets friends give each other Glintcoins that they have bought.</summary>
sealed class Gifts(World world)
{
    /// <summary>
    /// The number of Glintcoins that a manager can get from friends in a day. Without a limit, a manager could found
    /// more and more clubs, and collect the Glintcoins that each of them can buy.
    /// </summary>
    public const int MaxPerDay = 10;

    /// <summary>Returns how many Glintcoins a manager can give another now, or 0 if they can't.</summary>
    public int MaxGiftFor(Manager manager, Manager other)
    {
        if (!world.Friendships.AreFriends(manager, other))
            return 0;
        int available = Math.Min(manager.BoughtGlintcoins, manager.Glintcoins);
        return Math.Min(available, MaxPerDay - ReceivedToday(other));
    }

    int ReceivedToday(Manager manager) => world.Actions.Today(manager).CountOf(Actions.GiftedGlintcoin);

    public void Give(Manager manager, Manager other, int glintcoins)
    {
        EnsureCanGive(manager, other, glintcoins);
        TransferBought(manager, other, glintcoins);
        world.Actions.Record(other, Actions.GiftedGlintcoin, glintcoins);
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

    void EnsureCanGive(Manager manager, Manager other, int glintcoins)
    {
        if (ReceivedToday(other) >= MaxPerDay)
            throw new Refusal(
                $"{other.Name} has already been given {MaxPerDay} Glintcoins today. Try again {world.Clock.NextDayText}!"
            );
        int maxGift = MaxGiftFor(manager, other);
        if (maxGift < 1)
            throw new Refusal("You can only give away Glintcoins that you've bought, and only to friends.");
        if (glintcoins < 1 || glintcoins > maxGift)
            throw new Refusal($"You can give {other.Name} up to {Quantity.Of(maxGift, "Glintcoin")}.");
    }

    /// <summary>Transfers Glintcoins that the giver has bought.</summary>
    void TransferBought(Manager giver, Manager receiver, int glintcoins)
    {
        int boughtBefore = giver.BoughtGlintcoins;
        world.Bank.PayGlintcoins(giver, -glintcoins, $"A gift to {receiver.Name}");
        // the bank spends the Glintcoins that weren't bought first, but only bought ones can be given away
        giver.BoughtGlintcoins = boughtBefore - glintcoins;
        world.Bank.PayGlintcoins(receiver, glintcoins, $"A gift from {giver.Name}");
    }
}

sealed partial class World
{
    public Gifts Gifts => field ??= Component<Gifts>();
}
