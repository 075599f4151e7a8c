namespace Vantrel.Server;

/// <summary>The facts about a manager that go with every answer to him.</summary>
static class Summaries
{
    /// <summary>
    /// The variant of the game that is played here: the latest menus, without those that the first steps of old variants
    /// lock away.
    /// </summary>
    const int Variant = 17;

    public static CurrentUserData Create(Manager manager, World world)
    {
        var club = world.Clubs[manager.ClubId];
        var players = club.PlayerIds.ConvertAll(id => world.Cricketers[id]);
        return new()
        {
            user_id = manager.id,
            user_name = manager.Name,
            team_id = club.id,
            team_name = club.Name,
            club_logo_url = club.Logo,
            credits = manager.Glintcoins,
            current_balance = club.Money,
            currency_string = "$",
            networth = (int)Math.Min(int.MaxValue, NetWorth.Of(club, world).Total),
            average_bowling_stars = players.Average(Ratings.Bowling),
            reputation_points = manager.Reputation,
            manager_level = Reputations.LevelOf(manager),
            points_for_next_mrp_level = Reputations.Missing(manager),
            percentage_for_next_mrp_level = Reputations.Progress(manager),
            notification_counter = world.Notices.Of(manager).Count(notice => !notice.IsRead),
            checklist_counter = world.Checklist.CountOpen(manager),
            powerups_left = world.PowerUps.HeldBy(manager),
            universal_popups_counter = world.Popups.Of(manager).Count,
            match_tracker_count = world.Matches.Count(match => match.Status == MatchStatus.Live && match.Has(club.id)),
            has_completed_tutorial = true,
            sub_tutorial_type = Variant,
            has_new_design_match_page = false,
        };
    }
}
