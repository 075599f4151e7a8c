namespace Vantrel.Server;

/// <summary>
/// Says what a final place in the table means for a club. The playoffs only decide who wins the cup, and who goes up together with the first of the
/// table.
/// </summary>
sealed class FinalPlaces(World world)
{
    /// <summary>
    /// What the final places mean for the two clubs of a match in the last round. Empty until that round is over, and for any other match.
    /// </summary>
    public string MeaningOf(LeagueMatch match)
    {
        if (world.Leagues.Find(match.LeagueId) is not { IsOfNewcomers: false } league || match.Season != league.Season
            || match.Round != league.Rounds - 1 || league.RoundsPlayed < league.Rounds)
            return "";
        var meanings = match.ClubIds.Select(id => (world.Clubs[id].Name, Meaning: MeaningFor(id, league)))
            .Where(one => one.Meaning != "").ToList();
        return meanings is [var home, var away] && home.Meaning == away.Meaning ? $"Both clubs {home.Meaning}"
            : string.Join('\n', meanings.Select(one => $"{one.Name} {one.Meaning}"));
    }

    /// <summary>What a club's final place means, as it follows after the club's name or after "we". Empty for a club that has left the league.</summary>
    public string MeaningFor(int clubId, ClubLeague league)
    {
        int place = league.Table.IndexOf(league.StandingOf(clubId)) + 1;
        return place switch
        {
            0 => "",
            1 when league.Division > 1 => "go up, and play for the cup",
            <= Playoffs.ClubCount => "are in the playoffs",
            _ when place > league.Table.Count - Pyramid.Movers && league.Division < Pyramid.Divisions => "go down",
            _ => $"stay in {world.Pyramid.NameOf(league.Division)}",
        };
    }
}

sealed partial class World
{
    public FinalPlaces FinalPlaces => field ??= Component<FinalPlaces>();
}
