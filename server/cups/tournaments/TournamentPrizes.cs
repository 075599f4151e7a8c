namespace Vantrel.Server;

/// <summary>
/// The kind of prize in a tournament. Normal tournaments pay money. The two special ones give cards or jerseys, each in
/// its own half of the season.
/// </summary>
enum TournamentPrize
{
    Money,
    CoachCards,
    JerseyPoints,
}

/// <summary>
/// The prizes of a tournament. The place is 1 for the winner, 2 for the other finalist, 3 for both losing
/// semi-finalists, and 5 for all others.
/// </summary>
static class TournamentPrizes
{
    /// <summary>
    /// The winner's jersey points: some are certain, and the others depend on luck. The two amounts count towards
    /// jerseys of different rarities.
    /// </summary>
    public const int SurePoints = 400;
    public const int LuckyPoints = 300;
    public const int SureRarity = 1;
    public const int LuckyRarity = 2;
    public const float ChanceOfLuckyPoints = .5f;

    public static int Money(TournamentTier tier, int place) =>
        place switch
        {
            1 => tier.Prize,
            2 => tier.Prize / 2,
            3 => tier.Prize / 4,
            _ => tier.Prize / 10,
        };

    /// <summary>
    /// Several good cards for the winner, fewer for the other semi-finalists, and a single basic one for all others.
    /// </summary>
    public static CardBundle CoachCards(int tier, int place)
    {
        int bestLevel = Math.Min(2 + tier, 4);
        return place switch
        {
            1 => new(bestLevel, Count: 4),
            2 => new(bestLevel, Count: 2),
            3 => new(bestLevel, Count: 1),
            _ => new(Level: 1, Count: 1),
        };
    }

    public static int JerseyPoints(int place) =>
        place switch
        {
            1 => SurePoints,
            2 => 300,
            3 => 200,
            _ => 100,
        };
}
