namespace Vantrel.Server;

/// <summary>Every win in the league brings a kit, which waits until the next match has been played.</summary>
sealed class VictoryKits(World world)
{
    /// <summary>The match whose kit the manager can open now; null when there is none.</summary>
    public LeagueMatch? Waiting(Manager manager)
    {
        var last = MatchCards.Last(world.Clubs[manager.ClubId], world);
        return last is { IsKitOpened: false } && last.WinnerId == manager.ClubId ? last : null;
    }

    public ChestRewardsData Open(Manager manager, LeagueMatch match)
    {
        world.Matches.Change(match).IsKitOpened = true;
        var rewards = new ChestRewardsData { finance = 5000 * world.Dice.Between(2, 9), credits = world.Dice.Chance(0.25f) ? 1 : 0 };
        world.Managers.Change(manager).Glintcoins += rewards.credits;
        world.Bank.Pay(world.Clubs[manager.ClubId], rewards.finance, Bank.League, "Victory kit");
        return rewards;
    }
}
