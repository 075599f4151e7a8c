/*
 * Copies a club's names, logo and region, along with details of the manager found through its
 * ManagerId, into the flat records that pages show, either one side each of an existing match or a
 * new team.
 */
namespace Vantrel.Server;

/// <summary>Clubs as pages show them.</summary>
static class TeamCards
{
    /// <summary>Enters both sides of a match.</summary>
    public static void Enter(Match match, Club home, Club away, World world)
    {
        (match.home_team_id, match.home_team_name, match.home_team_club_logo_url) = (home.id, home.Name, home.Logo);
        (match.home_team_jersey_type, match.home_team_region_id, match.home_team_user_name) = ($"{home.JerseyType}", home.RegionId, world.Managers[home.ManagerId].Name);
        (match.away_team_id, match.away_team_name, match.away_team_club_logo_url) = (away.id, away.Name, away.Logo);
        (match.away_team_jersey_type, match.away_team_region_id, match.away_team_user_name) = ($"{away.JerseyType}", away.RegionId, world.Managers[away.ManagerId].Name);
    }

    /// <summary>
    /// Fills in only what the club and its manager supply directly; TeamEndpoints.CreateTeam then
    /// sets stars, net worth, stadium and league on the returned object.
    /// </summary>
    public static Team Create(Club club, World world)
    {
        // Clubs run by the computer have a manager record too, and is_bot is read from it.
        var manager = world.Managers[club.ManagerId];
        // The club's id, name and logo appear twice, on the team and its user, so both must change
        // together.
        return new()
        {
            id = club.id,
            name = club.Name,
            club_logo_url = club.Logo,
            is_bot = manager.IsComputer,
            region_id = club.RegionId,
            region_name = club.Region,
            country_name = Places.Country(club.CountryId).name,
            fan_club_size = club.Fans,
            user = new()
            {
                id = manager.id,
                user_name = manager.Name,
                team_id = club.id,
                team_name = club.Name,
                club_logo_url = club.Logo,
                manager_level = Reputations.LevelOf(manager),
            },
        };
    }
}
