namespace Vantrel.Server;

/// <summary>
/// Describes what a club's final place in the table means, such as promotion or relegation. The first club goes up even
/// if it loses the playoffs.
/// </summary>
sealed class FinalPlaces(World world)
{
    /// <summary>
    /// Describes what the final places mean for both clubs of a match in the last round. Empty for any other match, and
    /// until that round is over.
    /// </summary>
    public string MeaningOf(ClubMatch match)
    {
        if (
            world.Leagues.Find(match.LeagueId) is not { IsOfNewcomers: false } league
            || match.Season != league.Season
            || match.Round != league.Rounds - 1
            || league.RoundsPlayed < league.Rounds
        )
            return "";
        var meanings = match
            .ClubIds.Select(id => (world.Clubs[id].Name, Meaning: MeaningFor(id, league)))
            .Where(one => one.Meaning != "")
            .ToList();
        return meanings is [var home, var away] && home.Meaning == away.Meaning
            ? $"Both clubs {home.Meaning}"
            : string.Join('\n', meanings.Select(one => $"{one.Name} {one.Meaning}"));
    }

    /// <summary>
    /// What a club's final place means, worded to follow the club's name or "we". Empty if the club has left the
    /// league.
    /// </summary>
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
