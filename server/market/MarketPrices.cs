namespace Vantrel.Server;

/// <summary>
/// What other clubs pay for a player. Whoever was a bargain has to show in matches that he is worth more than his club has paid: so playing cricket pays
/// better than trading players.
/// </summary>
sealed class MarketPrices(World world)
{
    /// <summary>After so many league matches for the club that has bought him, a season of them, nobody minds any more what it has paid.</summary>
    public const int Proof = 18;

    /// <summary>Whoever has cost at least this part of his worth was no bargain.</summary>
    const float PartOfABargain = .95f;

    public long Of(Cricketer player)
    {
        long worth = Ratings.Worth(player, world.Now);
        return Math.Max(ClubRules.CheapestPlayer, worth - player.Saved * MatchesToProve(player) / Proof);
    }

    /// <summary>A club has got him for so much, whoever he came from.</summary>
    public void Note(Cricketer player, long paid)
    {
        long worth = Ratings.Worth(player, world.Now);
        (world.Cricketers.Change(player).Saved, player.ProvenAfter) = (paid < PartOfABargain * worth ? worth - paid : 0, PlayedBy(player) + Proof);
    }

    /// <summary>Empty: they pay what he is worth.</summary>
    public string WhyLower(Cricketer player)
    {
        int missing = MatchesToProve(player);
        return player.Saved == 0 || missing == 0 ? ""
            : $"He was a bargain: full price after {missing} more league match{(missing == 1 ? "" : "es")}.";
    }

    /// <summary>His club has bought him, and he hasn't played a season there yet.</summary>
    public bool IsNew(Cricketer player) => MatchesToProve(player) > 0;

    int MatchesToProve(Cricketer player) => player.ClubId == 0 ? 0 : Math.Clamp(player.ProvenAfter - PlayedBy(player), 0, Proof);

    /// <summary>League matches for his club, also those before he left it and came back.</summary>
    int PlayedBy(Cricketer player)
    {
        var earlier = world.PlayerBooks.Find(player.Id)?.Seasons.Where(season => season.ClubId == player.ClubId) ?? [];
        return player.Season.Matches + earlier.Sum(season => season.Figures.Matches);
    }
}

sealed partial class World
{
    public MarketPrices MarketPrices => field ??= Part<MarketPrices>();
}
