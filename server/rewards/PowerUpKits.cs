namespace Vantrel.Server;

/// <summary>
/// Sells kits with points for the youth scout. In the first kit of each day, the manager knows one of the cards in
/// advance.
/// </summary>
sealed class PowerUpKits(World world)
{
    const int MinPoints = 20;
    const int MaxPoints = 60;
    const int JerseyFactor = 2;
    const float Rare = .35f;
    const float Epic = .08f;

    /// <summary>
    /// Each card costs one Glintcoin, so no kit is a better deal than the others. The first kit of a day contains a
    /// card that the manager sees in advance.
    /// </summary>
    static readonly (int Id, string Name, int Cards)[] kits =
    [
        (11, "Morning kit", 3),
        (12, "Match day kit", 5),
        (13, "Champion's kit", 8),
    ];

    public List<PowerUpKit> OfferTo(Manager manager)
    {
        bool isFirst = IsFirstToday(manager);
        return
        [
            .. kits.Select(kit => new PowerUpKit
            {
                Id = kit.Id,
                KitName = kit.Name,
                Cost = kit.Cards,
                CardCount = kit.Cards,
                NextCycleId = manager.Shopping.PowerUpKits,
                IsFirstKitToday = isFirst,
                KnownCard = isFirst ? KnownCard(manager) : new(),
            }),
        ];
    }

    public bool Sells(int id) => Array.Exists(kits, kit => kit.Id == id);

    /// <param name="cycle">The number of kits that the manager had bought when this one was shown. It prevents an
    /// accidental second purchase.</param>
    public KitRewards Buy(Manager manager, int id, int cycle)
    {
        var kit = Array.Find(kits, kit => kit.Id == id);
        if (cycle != manager.Shopping.PowerUpKits)
            throw new Refusal("You've already bought this kit. Have a look at the new ones!");
        world.Bank.ChargeGlintcoins(manager, kit.Cards, kit.Name);
        var known = IsFirstToday(manager) ? KnownCard(manager) : new();
        world.Managers.Edit(manager).Shopping.PowerUpKits++;
        world.Actions.Record(manager, Actions.PowerUpKit);
        var rewards = new KitRewards();
        for (int card = 1; card <= kit.Cards; card++)
            Give(manager, card == known.Number ? known : Draw(world.Dice), rewards);
        return rewards;
    }

    bool IsFirstToday(Manager manager) => world.Actions.Today(manager).CountOf(Actions.PowerUpKit) == 0;

    /// <summary>
    /// Returns the card that the manager sees before buying the day's first kit. The card stays the same all day.
    /// </summary>
    PowerUpCard KnownCard(Manager manager)
    {
        var dice = new Dice((ulong)world.Clock.Today << 32 | (uint)manager.Id);
        var card = Draw(dice);
        card.Number = dice.Next(1, kits[0].Cards + 1);
        return card;
    }

    static PowerUpCard Draw(Dice dice)
    {
        int level = dice.NextSingle() switch
        {
            < Epic => 3,
            < Epic + Rare => 2,
            _ => 1,
        };
        int points = dice.Next(MinPoints, MaxPoints + 1);
        return dice.Chance(.5f)
            ? new() { TalentRarity = level, TalentPoints = points }
            : new() { JerseyRarity = level, JerseyPoints = points * JerseyFactor };
    }

    static void Give(Manager manager, PowerUpCard card, KitRewards rewards)
    {
        int level = Math.Max(card.TalentRarity, card.JerseyRarity);
        var (talent, jersey) = manager.Scouting.Of(level).AddAll(card.TalentPoints, card.JerseyPoints);
        if (talent > 0)
            rewards.TalentPoints.Add(Won(level, talent));
        if (jersey > 0)
            rewards.JerseyPoints.Add(Won(level, jersey));
    }

    static RarityPoints Won(int level, int points) =>
        new()
        {
            RarityName = ScoutBook.NameOf(level),
            Rarity = level,
            Points = points,
        };
}

sealed partial class World
{
    public PowerUpKits PowerUpKits => field ??= Component<PowerUpKits>();
}
