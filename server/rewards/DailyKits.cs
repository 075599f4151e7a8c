namespace Vantrel.Server;

/// <summary>Gives managers a free kit in the shop on each day of the real calendar.</summary>
sealed class DailyKits(World world)
{
    const int MinMoney = 5;
    const int MaxMoney = 20;
    const int Talent = 40;
    const int JerseyPoints = 100;
    const float LuckyGlintcoin = .3f;
    const float Rare = .3f;
    const float Epic = .06f;

    public bool IsWaiting(Manager manager) => world.Actions.Today(manager).CountOf(Actions.FreeKit) == 0;

    /// <summary>
    /// Whether the manager is reminded of a kit that hasn't been opened. New managers aren't, because they should play
    /// first.
    /// </summary>
    public bool IsOffered(Manager manager) =>
        Reputations.LevelOf(manager) >= SpecialOffers.MinLevel && IsWaiting(manager);

    public DashboardTask? TaskOf(Manager manager) =>
        !IsOffered(manager)
            ? null
            : new()
            {
                Type = TaskKind.FreeKit,
                Title = "Today's free kit is in the shop",
                IconPath = "LevelUp/achievements",
                PageName = PageNames.Shop,
                FeatureLabel = "Shop",
            };

    public DailyKitRewards Open(Manager manager)
    {
        if (!IsWaiting(manager))
            throw new Refusal("You've opened today's kit. Come back tomorrow!");
        world.Actions.Record(manager, Actions.FreeKit);
        var dice = world.Dice;
        int talentRarity = DrawRarity();
        int jerseyRarity = DrawRarity();
        var kit = new DailyKitRewards
        {
            MoneyReward = dice.Next(MinMoney, MaxMoney + 1) * 1000 * (world.Kits.RankOf(manager) + 1),
            GlintcoinsReward = dice.Chance(LuckyGlintcoin) ? 1 : 0,
            BonusText = world.LoginRewards.MayHaveBonus(manager) ? "Today's reward again" : "",
        };
        Add(talentRarity, Talent, 0);
        Add(jerseyRarity, 0, JerseyPoints);
        world.Bank.PayGlintcoins(manager, kit.GlintcoinsReward, "Free kit");
        world.Bank.Pay(world.Clubs[manager.ClubId], kit.MoneyReward, MoneyKind.Others, "Free kit");
        return kit;

        void Add(int rarity, int talentPoints, int jerseyPoints)
        {
            string name = ScoutBook.NameOf(rarity);
            var (talent, jersey) = manager.Scouting.Of(rarity).AddAll(talentPoints, jerseyPoints);
            if (talent > 0)
                kit.TalentPoints.Add(
                    new()
                    {
                        RarityName = name,
                        Rarity = rarity,
                        Points = talent,
                    }
                );
            if (jersey > 0)
                kit.JerseyPoints.Add(
                    new()
                    {
                        RarityName = name,
                        Rarity = rarity,
                        Points = jersey,
                    }
                );
        }
    }

    int DrawRarity() =>
        world.Dice.NextSingle() switch
        {
            < Epic => 3,
            < Epic + Rare => 2,
            _ => 1,
        };
}

sealed partial class World
{
    public DailyKits DailyKits => field ??= Component<DailyKits>();
}
