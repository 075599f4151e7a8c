namespace Vantrel.Server;

/// <summary>Gives managers a free kit in the shop on each day of the real calendar.</summary>
sealed class DailyKits(World world)
{
    /// <summary>The range of club money in a kit, in thousands, for managers in the lowest divisions.</summary>
    const int MinMoney = 5;
    const int MaxMoney = 20;
    const int TalentPoints = 40;
    const int JerseyPoints = 100;
    const float GlintcoinChance = .3f;

    /// <summary>The chances that points for the scout are rare or epic.</summary>
    const float RareChance = .3f;
    const float EpicChance = .06f;

    public bool IsWaiting(Manager manager) => world.Actions.Today(manager).CountOf(Actions.FreeKit) == 0;

    /// <summary>
    /// Whether the manager is reminded of a kit that hasn't been opened. New managers aren't, because they should play
    /// first.
    /// </summary>
    public bool IsOffered(Manager manager) =>
        Reputations.LevelOf(manager) >= SpecialOffers.MinLevel && IsWaiting(manager);

    public DashboardTask? TaskOf(Manager manager)
    {
        if (!IsOffered(manager))
            return null;
        return new()
        {
            Type = TaskKind.FreeKit,
            Title = "Today's free kit is in the shop",
            IconPath = "LevelUp/achievements",
            PageName = PageNames.Shop,
            FeatureLabel = "Shop",
        };
    }

    public DailyKitRewards Open(Manager manager)
    {
        if (!IsWaiting(manager))
            throw new Refusal($"You've opened today's kit. The next one comes {world.Clock.NextDayText}.");
        world.Actions.Record(manager, Actions.FreeKit);
        int talentRarity = ScoutRarity.Draw(world.Dice, RareChance, EpicChance);
        int jerseyRarity = ScoutRarity.Draw(world.Dice, RareChance, EpicChance);
        int money = DrawMoney(manager);
        int glintcoins = world.Dice.Chance(GlintcoinChance) ? 1 : 0;
        var kit = new DailyKitRewards
        {
            MoneyReward = money,
            GlintcoinsReward = glintcoins,
            BonusText = world.LoginRewards.MayHaveBonus(manager) ? "Today's reward again" : "",
        };
        AddPoints(kit, manager, talentRarity, TalentPoints, jerseyPoints: 0);
        AddPoints(kit, manager, jerseyRarity, talentPoints: 0, JerseyPoints);
        world.Bank.PayGlintcoins(manager, glintcoins, "Free kit");
        world.Bank.Pay(world.Clubs[manager.ClubId], money, MoneyKind.Others, "Free kit");
        return kit;
    }

    int DrawMoney(Manager manager)
    {
        int thousands = world.Dice.Next(MinMoney, MaxMoney + 1);
        // the rank is 0 in the lowest divisions
        int prizeFactor = world.Kits.RankOf(manager) + 1;
        return thousands * 1000 * prizeFactor;
    }

    /// <summary>
    /// Gives the manager points for the scout, and adds them to the kit. Talent points for which there is no room
    /// become jersey points.
    /// </summary>
    static void AddPoints(DailyKitRewards kit, Manager manager, int rarity, int talentPoints, int jerseyPoints)
    {
        var (addedTalentPoints, addedJerseyPoints) = manager
            .Scouting.GainsOf(rarity)
            .AddAll(talentPoints, jerseyPoints);
        if (addedTalentPoints > 0)
            kit.TalentPoints.Add(
                new()
                {
                    RarityName = ScoutBook.NameOf(rarity),
                    Rarity = rarity,
                    Points = addedTalentPoints,
                }
            );
        if (addedJerseyPoints > 0)
            kit.JerseyPoints.Add(
                new()
                {
                    RarityName = ScoutBook.NameOf(rarity),
                    Rarity = rarity,
                    Points = addedJerseyPoints,
                }
            );
    }
}

sealed partial class World
{
    public DailyKits DailyKits => field ??= Component<DailyKits>();
}
