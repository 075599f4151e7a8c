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
    const float RareChance = .35f;
    const float EpicChance = .08f;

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
                KnownCard = isFirst ? DrawKnownCard(manager) : new(),
            }),
        ];
    }

    public bool Sells(int id) => Array.Exists(kits, kit => kit.Id == id);

    /// <param name="id">The ID of a kit, which must be one that <see cref="Sells"/> accepts.</param>
    /// <param name="cycle">The number of kits that the manager had bought when this one was shown. It prevents an
    /// accidental second purchase.</param>
    public KitRewards Buy(Manager manager, int id, int cycle)
    {
        var kit = Array.Find(kits, kit => kit.Id == id);
        if (cycle != manager.Shopping.PowerUpKits)
            throw new Refusal("You've already bought this kit. Have a look at the new ones!");
        world.Bank.ChargeGlintcoins(manager, kit.Cards, kit.Name);
        // the manager has already seen one card of the day's first kit, so the kit must contain it
        var knownCard = IsFirstToday(manager) ? DrawKnownCard(manager) : null;
        world.Managers.Edit(manager).Shopping.PowerUpKits++;
        world.Actions.Record(manager, Actions.PowerUpKit);
        var rewards = new KitRewards();
        for (int number = 1; number <= kit.Cards; number++)
        {
            var card = knownCard?.Number == number ? knownCard : Draw(world.Dice);
            Give(manager, card, rewards);
        }
        return rewards;
    }

    bool IsFirstToday(Manager manager) => world.Actions.Today(manager).CountOf(Actions.PowerUpKit) == 0;

    /// <summary>
    /// Returns the card that the manager sees before buying the day's first kit. The card stays the same all day.
    /// </summary>
    PowerUpCard DrawKnownCard(Manager manager)
    {
        ulong seed = (ulong)world.Clock.Today << 32 | (uint)manager.Id;
        var dice = new Dice(seed);
        var card = Draw(dice);
        card.Number = dice.Next(1, kits[0].Cards + 1);
        return card;
    }

    static PowerUpCard Draw(Dice dice)
    {
        int rarity = ScoutRarity.Draw(dice, RareChance, EpicChance);
        int points = dice.Next(MinPoints, MaxPoints + 1);
        bool isForTalent = dice.Chance(.5f);
        return isForTalent
            ? new() { TalentRarity = rarity, TalentPoints = points }
            : new() { JerseyRarity = rarity, JerseyPoints = points * JerseyFactor };
    }

    /// <summary>Gives the manager the points on a card, and adds them to the rewards.</summary>
    static void Give(Manager manager, PowerUpCard card, KitRewards rewards)
    {
        // a card has points of only one kind, and the other rarity is 0
        int rarity = Math.Max(card.TalentRarity, card.JerseyRarity);
        var (talentPoints, jerseyPoints) = manager
            .Scouting.GainsOf(rarity)
            .AddAll(card.TalentPoints, card.JerseyPoints);
        if (talentPoints > 0)
            rewards.TalentPoints.Add(CreatePoints(rarity, talentPoints));
        if (jerseyPoints > 0)
            rewards.JerseyPoints.Add(CreatePoints(rarity, jerseyPoints));
    }

    static RarityPoints CreatePoints(int rarity, int points) =>
        new()
        {
            RarityName = ScoutBook.NameOf(rarity),
            Rarity = rarity,
            Points = points,
        };
}

sealed partial class World
{
    public PowerUpKits PowerUpKits => field ??= Component<PowerUpKits>();
}
