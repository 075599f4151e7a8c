/*
 * Puts together the one large answer that fills the dashboard. Create looks up the manager's club,
 * its league and its next match, lets the small methods each write one part, and then completes
 * the object with strengths and, during the break between seasons, the promotion text. Those last
 * two steps read or write parts set earlier, so they must come after the object is built. Nothing
 * is kept here between calls; all state is read from the world.
 */
namespace Vantrel.Server;

/// <summary>Writes the dashboard from the state of the world.</summary>
sealed class Dashboards(World world)
{
    // what the menu opens at these manager levels
    const int AuctionLevel = 4, TrainingLevel = 8;

    /// <summary>Points of fitness below which a player needs a rest, and the money with which to look for new ones.</summary>
    const int Tired = 3000, Rich = 500_000;

    public DashboardData Create(Manager manager)
    {
        var club = world.Clubs[manager.ClubId];
        var league = world.Leagues[club.LeagueId];
        var match = MatchCards.Next(club, world);
        // A live match counts down to the end of the round being played, and RoundsPlayed serves
        // as that round's index. Matches in any other state keep the time that MatchCards gave
        // them.
        if (match.status == MatchStatus.Live) match.time_left = world.Clock.SecondsTo(world.Seasons.EndOf(world.Calendar.RoundsPlayed));
        var tasks = TasksOf(manager, match);
        var dashboard = new DashboardData
        {
            status = "SUCCESS",
            team = TeamOf(club, league),
            currently_playing_match = match,
            time_left_for_next_league_match = match.status == MatchStatus.Future ? match.time_left : -1,
            previous_match_result = LastResultOf(club),
            league_rankings = RankingsOf(club, league),
            league_rank_data = new() { status_text = WayUp(club, league) },
            can_show_joined_league_in_middle_popup = manager.TookOverAt > world.Seasons.StartOf(0),
            dashboard_counters = tasks,
            show_quest_indicator = tasks.Exists(task => task.fill_percentage == 1),
            notifications_data = InboxArea.PageOf(manager, world, offset: 0),
            player_upgrade_button_data = UpgradeOf(manager),
            total_f5_matches_won_today = world.DailyTasks.Today(manager).FiveOverWins,
            f5_daily_win_limit = DailyTasks.Wins,
            f5_daily_win_timer_should_show = true,
            f5_daily_win_timer_reset_in = world.Clock.SecondsToTomorrow,
            gym_slots_left = world.Gym.SlotsOf(club),
            total_gym_slots = Gym.Slots,
            show_alliance_cup_icon = false,
            show_vpl_button = false,
        };
        // Needs dashboard.team to be set already, as it writes the net worth into it.
        AddStrengths(dashboard, club, league);
        if (world.Seasons.IsBreak) AddPromotion(dashboard, league);
        return dashboard;
    }

    Team TeamOf(Club club, ClubLeague league)
    {
        var team = TeamCards.Create(club, world);
        team.league = new() { id = league.id, name = league.Name, division_id = league.Division };
        return team;
    }

    /// <summary>
    /// The place is the index in the table plus 1. A positive difference is a climb: from place 5
    /// to place 3 gives 2, from 3 to 5 gives -2. The match number is that of the match still to
    /// come, hence one more than were played.
    /// </summary>
    static LeagueRankings RankingsOf(Club club, ClubLeague league)
    {
        var standing = league.StandingOf(club);
        int place = league.Table.IndexOf(standing) + 1;
        return new() { user_league_rank = place, user_league_rank_difference = standing.LastPlace - place, match_number = standing.Played + 1 };
    }

    /// <summary>How far the next place is; for the first of the table, how far he is ahead.</summary>
    static string WayUp(Club club, ClubLeague league)
    {
        var own = league.StandingOf(club);
        int place = league.Table.IndexOf(own);
        // The first of the table is measured against the second, everybody else against the club
        // just above. The table must hold at least two clubs, or index 1 doesn't exist.
        var next = league.Table[place == 0 ? 1 : place - 1];
        int points = Math.Abs(own.Points - next.Points);
        string gap = Quantity.Of(points, "point");
        // The order of the cases matters: before the first match clubs without points would
        // otherwise read as level, and a leader without a lead as 0 ahead. With 12 points against
        // 10 for the second, the leader is told of a gap of 2 ahead.
        return own.Played == 0 ? "The season begins" : points == 0 ? "Level on points" : place == 0 ? $"{gap} ahead" : $"{gap} to go up";
    }

    PrevousMatchResult LastResultOf(Club club) => MatchCards.Last(club, world) is { } last
        ? new() { previous_match_id = last.id, previous_match_result_message = last.Result, button_text = "Scorecard" } : new();

    /// <summary>Circles are full for the strongest club of the league.</summary>
    void AddStrengths(DashboardData dashboard, Club club, ClubLeague league)
    {
        // Clubs and strengths run parallel to the table, so the index of the club in the one list
        // finds its strength in the other.
        var clubs = league.Table.ConvertAll(standing => world.Clubs[standing.ClubId]);
        var strengths = clubs.ConvertAll(club => Strength.Of(club, world));
        var own = strengths[clubs.IndexOf(club)];
        dashboard.batting_stars = own.Batting;
        dashboard.bowling_stars = own.Bowling;
        // A share of the best in the league, not a number up to 100: the strongest club gets 1.
        dashboard.batting_strength_percentage = own.Batting / strengths.Max(strength => strength.Batting);
        dashboard.bowling_strength_percentage = own.Bowling / strengths.Max(strength => strength.Bowling);
        dashboard.team.networth = NetWorth.Of(club, world).Total;
        // The cast keeps the fraction: 300,000 against a best of 400,000 gives 0.75. The club's
        // own net worth must have been written to the team just before.
        dashboard.networth_percentage = (float)dashboard.team.networth / clubs.Max(club => NetWorth.Of(club, world).Total);
    }

    /// <summary>
    /// Takes the place from league_rankings, which Create has filled by then, and counts down to
    /// the end of the season's break.
    /// </summary>
    void AddPromotion(DashboardData dashboard, ClubLeague league)
    {
        int place = dashboard.league_rankings.user_league_rank;
        dashboard.promotion_pending_text = $"The season is over: place {place} in League {league.Name}. The next one begins in";
        dashboard.promotion_pending_time_left = world.Clock.SecondsTo(world.Seasons.End);
    }

    /// <summary>What the manager should do next: what he is paid for, the finished tasks first, and what his club needs.</summary>
    List<DashboardUrgentTask> TasksOf(Manager manager, Match match)
    {
        var club = world.Clubs[manager.ClubId];
        // Strictly below the limit: a player with exactly 3000 isn't counted.
        int tired = club.PlayerIds.Count(id => world.Cricketers[id].Fitness < Tired);
        var today = world.DailyTasks.Today(manager);
        // The sort puts true before false and is stable, so finished tasks move to the front and
        // the rest keep their order. The club's needs are added afterwards and therefore stay at
        // the end.
        List<DashboardUrgentTask> tasks = [.. world.DailyTasks.Of(manager).Select(task => Write(task, today)).OrderByDescending(task => task.fill_percentage == 1)];
        // An id of -1 stands for no match at all. A match that has begun is left out too, since
        // only one in the future can still get a line-up.
        if (match is { id: not -1, has_set_lineup: false, status: MatchStatus.Future })
            tasks.Add(new() { type = "SET_LINE_UP", title = "Set your line-up for the next match", time_left = match.time_left, red_dot_element_label = "Fixtures" });
        if (manager.PasswordHash == "")
            tasks.Add(new()
            {
                type = "SAVE_PROGRESS", title = "Keep your club safe: choose a password",
                icon_path = "Sprites/Dashboard/save_progress", prefab_path = "SettingsPage",
            });
        if (tired > 0) tasks.Add(new() { type = "FORM", title = $"{tired} of your players {(tired == 1 ? "is" : "are")} tired", red_dot_element_label = "Gym" });
        // Level 4 itself is enough, but the money has to exceed 500,000; exactly that much adds no
        // task.
        if (Reputations.LevelOf(manager) >= AuctionLevel && club.Money > Rich)
            tasks.Add(new() { type = "AUCTION", title = $"Spend some of your ${AppHelper.formatMoney(club.Money)} in the auction" });
        return tasks;
    }

    static DashboardUrgentTask Write(DailyTask task, DayBook today)
    {
        // Capped, because the sort in TasksOf and the quest indicator in Create test for exactly
        // 1: 7 done of 5 becomes 5/5 and a fill of 1, not 1.4.
        int done = Math.Min(task.Done(today), task.Of);
        return new()
        {
            type = task.Type, title = task.Title, fill_percentage = (float)done / task.Of, description = $"{done}/{task.Of}",
            cash = task.Money, credits = task.Glintcoins,
        };
    }

    /// <summary>
    /// The arms are tried from the top, so the higher level must stand first; level 8 gives
    /// TRAINING even though it may satisfy the gym's arm as well.
    /// </summary>
    static DashboardUpgradeButton UpgradeOf(Manager manager) => new()
    {
        type = Reputations.LevelOf(manager) switch { >= TrainingLevel => "TRAINING", >= Gym.Level => "GYM", _ => "SQUAD" },
        prefab_path = "PlayerListPage",
    };
}
