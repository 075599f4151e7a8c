namespace Vantrel.Server;

/// <summary>
/// The kind of prize in a tournament. Special tournaments pay no money, and there are two of them: each is held in one half of the season.
/// </summary>
enum TournamentPrize { Money, CoachCards, JerseyPoints }

/// <summary>The prizes for the places in a tournament: 1, 2, 3 for both losers of the semi-finals, and 5 for all others.</summary>
static class TournamentPrizes
{
    /// <summary>The jersey points for the winner: those for a common jersey are certain, those for a rare one need luck.</summary>
    public const int SurePoints = 400, LuckyPoints = 300, SureRarity = 1, LuckyRarity = 2;
    public const float Luck = .5f;

    public static int Money(TournamentTier tier, int place) => tier.Prize / place switch { 1 => 1, 2 => 2, 3 => 4, _ => 10 };

    /// <summary>Good cards for the semi-finalists, and a simple one for all others.</summary>
    public static CardBundle CoachCards(int tier, int place) => place > 3 ? new(1, 1) : new(Math.Min(2 + tier, 4), place switch { 1 => 4, 2 => 2, _ => 1 });

    public static int JerseyPoints(int place) => place switch { 1 => SurePoints, 2 => 300, 3 => 200, _ => 100 };
}
