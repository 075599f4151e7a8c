namespace Vantrel.Server;

/// <summary>The prizes in the leagues. Higher divisions pay more.</summary>
static class LeaguePrizes
{
    /// <summary>The reputation for a promotion, and for winning a league's cup.</summary>
    public const int Reputation = 100;

    public static int OfAWin(ClubLeague league) =>
        league.Division switch
        {
            <= Pyramid.Divisions => 50_000 * Pyramid.PrizeFactorOf(league.Division),
            Pyramid.Divisions + 1 => 30_000,
            _ => 20_000,
        };

    /// <param name="division">The division that the club has reached.</param>
    public static int OfAPromotion(int division) => 100_000 * Pyramid.PrizeFactorOf(division);

    public static int OfACup(int division) => 150_000 * Pyramid.PrizeFactorOf(division);
}
