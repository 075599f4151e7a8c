namespace Vantrel.Server;

/// <summary>What is to be won in a tournament. Special ones pay no money, and take turns: each has half of the season.</summary>
enum TournamentPrize { Money, CoachCards, ShirtPoints }

/// <summary>What the places of a tournament are worth. They are found by 1, 2, 3 and 5.</summary>
static class TournamentPrizes
{
    /// <summary>The winner's kit holds points for a common shirt, and with luck some for a rare one.</summary>
    public const int SurePoints = 400, LuckyPoints = 300, SureRarity = 1, LuckyRarity = 2;
    public const float Luck = .5f;

    public static int Money(TournamentTier tier, int place) => tier.Prize / place switch { 1 => 1, 2 => 2, 3 => 4, _ => 10 };

    /// <summary>Good ones for who reaches the semi-finals, and a simple one for all others.</summary>
    public static CardsOf CoachCards(int tier, int place) => place > 3 ? new(1, 1) : new(Math.Min(2 + tier, 4), place switch { 1 => 4, 2 => 2, _ => 1 });

    public static int ShirtPoints(int place) => place switch { 1 => SurePoints, 2 => 300, 3 => 200, _ => 100 };
}
