namespace Vantrel.Server;

/// <summary>Clubs as pages show them.</summary>
static class TeamCards
{
    public static Team Create(Club club, World world)
    {
        var manager = world.Managers[club.ManagerId];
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
