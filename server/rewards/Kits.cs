namespace Vantrel.Server;

/// <summary>A number of coach cards of the same level.</summary>
readonly record struct CardBundle(int Level, int Count);

/// <summary>The possible contents of a kit.</summary>
/// <param name="Id">The kit's look: 1 ruby, 2 gold, 3 sapphire.</param>
/// <param name="BonusCard">The level of an additional card, and the chance of getting it.</param>
/// <param name="Money">The range of club money.</param>
/// <param name="Glintcoins">The maximum number of Glintcoins.</param>
sealed record KitPlan(
    int Id,
    string Name,
    CardBundle[] GuaranteedCards,
    (int Level, float Chance) BonusCard,
    (int Least, int Most) Money = default,
    int Glintcoins = 0
)
{
    public CoachKit CreateCard() =>
        new()
        {
            Id = Id,
            KitName = Name,
            CardCount = GuaranteedCards.Sum(cards => cards.Count),
            SureCards = [.. GuaranteedCards.Select(CreateStack)],
            LuckyCard = CreateStack(new(BonusCard.Level, Count: 1)),
            ChanceText = $"{BonusCard.Chance * 100:0}% chance of a better card",
        };

    static CoachCardStack CreateStack(CardBundle cards) =>
        new()
        {
            CardName = CoachCards.NameOf(cards.Level),
            CardCount = cards.Count,
            PointsPerCard = CoachCards.PointsOf(cards.Level),
        };
}

/// <summary>Opens kits. Their contents are drawn and credited here, before the client shows them.</summary>
sealed class Kits(World world)
{
    /// <summary>The kits for daily goals in the lowest, middle and highest divisions.</summary>
    static readonly KitPlan[] goalKits =
    [
        new(1, "Club kit", [new(1, 2), new(2, 1)], (3, .25f)),
        new(2, "National kit", [new(2, 2), new(3, 1)], (4, .25f)),
        new(3, "Intercontinental kit", [new(3, 2), new(4, 1)], (5, .2f)),
    ];

    /// <summary>The kits for victories in the lowest, middle and highest divisions.</summary>
    static readonly KitPlan[] victoryKits =
    [
        new(2, "Victory kit", [new(1, 1)], (2, .3f), (10_000, 40_000), 2),
        new(2, "Victory kit", [new(2, 1)], (3, .3f), (30_000, 120_000), 2),
        new(2, "Victory kit", [new(3, 1)], (4, .3f), (100_000, 400_000), 3),
    ];

    public KitPlan OfGoals(Manager manager) => goalKits[RankOf(manager)];

    public KitPlan OfWin(Manager manager) => victoryKits[RankOf(manager)];

    /// <summary>0 for the lowest divisions, 1 for the middle ones, 2 for the highest.</summary>
    public int RankOf(Manager manager) =>
        world.LeagueOf(manager)?.Division switch
        {
            <= 2 => 2,
            <= 5 => 1,
            _ => 0,
        };

    /// <summary>Draws the contents of a kit, and credits them to the manager.</summary>
    public KitRewards Open(Manager manager, KitPlan plan, string reason)
    {
        bool isVictoryKit = victoryKits.Contains(plan);
        var rewards = new KitRewards { Money = DrawMoney(plan), Glintcoins = DrawGlintcoins(plan) };
        foreach (var cards in plan.GuaranteedCards)
            for (int i = 0; i < cards.Count; i++)
                AddCard(cards.Level);
        bool hasBonusCard = world.Dice.Chance(plan.BonusCard.Chance);
        if (hasBonusCard)
            AddCard(plan.BonusCard.Level);
        world.Bank.PayGlintcoins(manager, rewards.Glintcoins, reason);
        world.Bank.Pay(world.Clubs[manager.ClubId], rewards.Money, MoneyKind.Others, reason);
        return rewards;

        void AddCard(int level)
        {
            var card = world.CoachCards.Draw(manager, level, isWon: isVictoryKit);
            rewards.CoachCards.Add(card.CreateKitCard());
        }
    }

    /// <summary>Draws an amount in whole thousands, or returns 0 if the kit contains no money.</summary>
    int DrawMoney(KitPlan plan)
    {
        var (least, most) = plan.Money;
        return most == 0 ? 0 : 1000 * world.Dice.Next(least / 1000, most / 1000 + 1);
    }

    int DrawGlintcoins(KitPlan plan) => plan.Glintcoins == 0 ? 0 : world.Dice.Next(0, plan.Glintcoins + 1);
}

sealed partial class World
{
    public Kits Kits => field ??= Component<Kits>();
}
