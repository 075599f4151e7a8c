namespace Vantrel.Server;

/// <summary>What leagues pay: the higher the division, the more.</summary>
static class Prizes
{
    /// <summary>Reputation for whoever goes up, and for the winner of a cup.</summary>
    public const int Reputation = 100;

    public static int OfAWin(ClubLeague league) =>
        league.Division switch { <= Pyramid.Divisions => 15_000 * Pyramid.StepsOf(league.Division), Pyramid.Divisions + 1 => 10_000, _ => 7500 };

    /// <param name="division">The one that the club has reached.</param>
    public static int OfAPromotion(int division) => 100_000 * Pyramid.StepsOf(division);

    public static int OfACup(int division) => 150_000 * Pyramid.StepsOf(division);
}
