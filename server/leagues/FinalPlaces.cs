namespace Vantrel.Server;

/// <summary>
/// Describes what a club's final place in the table means, such as promotion or relegation. The first club goes up even
/// if it loses the playoffs. In some leagues, so do all clubs in the playoffs.
/// </summary>
sealed class FinalPlaces(World world)
{
    /// <summary>
    /// Describes what the final places mean for both clubs of a match in the last round. Empty for any other match, and
    /// until that round is over.
    /// </summary>
    public string MeaningOf(ClubMatch match)
    {
        var league = world.Leagues.Find(match.LeagueId);
        if (league == null || league.IsOfNewcomers)
            return "";
        bool isInLastRound = match.Season == league.Season && match.Round == league.Rounds - 1;
        if (!isInLastRound || league.RoundsPlayed < league.Rounds)
            return "";

        var meanings = match
            .ClubIds.Select(id => (ClubName: world.Clubs[id].Name, Text: MeaningFor(id, league)))
            .Where(meaning => meaning.Text != "")
            .ToList();
        bool isSameForBoth = meanings is [var home, var away] && home.Text == away.Text;
        if (isSameForBoth)
            return $"Both clubs {meanings[0].Text}";
        return string.Join('\n', meanings.Select(meaning => $"{meaning.ClubName} {meaning.Text}"));
    }

    /// <summary>
    /// The meaning of a club's final place, worded to follow the club's name or "we". Empty if the club has left the
    /// league.
    /// </summary>
    public string MeaningFor(int clubId, ClubLeague league)
    {
        int place = league.PlaceOf(clubId);
        int lastPromotedPlace = world.Pyramid.PromotesAllInPlayoffs(league) ? Playoffs.ClubCount : 1;
        bool isPromoted = place <= lastPromotedPlace && league.Division > 1;
        bool isRelegated = place > league.Table.Count - Pyramid.Movers && league.Division < Pyramid.Divisions;
        return place switch
        {
            0 => "",
            _ when isPromoted => "go up, and play for the cup",
            <= Playoffs.ClubCount => "are in the playoffs",
            _ when isRelegated => "go down",
            _ => $"stay in {world.Pyramid.NameOf(league.Division)}",
        };
    }
}

sealed partial class World
{
    public FinalPlaces FinalPlaces => field ??= Component<FinalPlaces>();
}
