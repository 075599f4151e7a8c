/*
 * Builds dashboard documents for three situations. Of fills in an ordinary evening from two clubs
 * and any number of tasks; Busy returns that as it is, while Full and Quiet overwrite parts of it
 * with extreme or finished values. Each read of a property builds a new document, so what one
 * getter changes doesn't reach the next reader. The three tasks in the static fields are made once
 * and go into every Busy document.
 */
namespace Vantrel.Game;

/// <summary>Dashboard documents as a server writes them, invented.</summary>
static class SampleDashboard
{
    static readonly DashboardUrgentTask
        runs = Quest("F5", "Score 60 in a match", 60, 60, credits: 5),
        training = Quest("TRAINING", "Train three players", 1, 3, cash: 15_000),
        auction = Quest("AUCTION", "Win an auction", 0, 1, credits: 10);

    /// <summary>An evening in the middle of the season.</summary>
    public static DashboardData Busy => Of(Sample.Hawks, Sample.Flames, runs, training, auction);

    /// <summary>What is longest and largest, while a match is being played.</summary>
    public static DashboardData Full
    {
        get
        {
            // Of reads only the name and the crest of a club, so the short name and the borrowed
            // kit don't reach the document.
            var long_name = new SampleClub("Thiruvananthapuram Thunderbolts", "", 7, Sample.Hawks.Kit);
            // Quest turns 1199 of 1200 into a fill of about .999. The other two tasks are built by
            // hand, so no progress text or fill is set for them. Times are in seconds: 86,000 is
            // 23:53:20.
            var data = Of(long_name, new("শ্রীমঙ্গল সবুজ সংঘ ও ক্রীড়া চক্র", "", 13, Sample.Oaks.Kit),
                Quest("F5", "Score 1,200 runs in five-over matches of the ladder", 1199, 1200, cash: 1_250_000),
                new() { type = "SET_LINE_UP", title = "Set your line-up for the next match", time_left = 86_000 },
                new() { type = "SAVE_PROGRESS", title = "Keep your club safe: choose a password", icon_path = "Sprites/Dashboard/save_progress" });
            var match = data.currently_playing_match;
            (match.status, match.time_left, match.away_team_batting_strength) = (MatchStatus.Live, 131, 528);
            (data.batting_stars, data.bowling_stars, data.team.networth) = (512.7f, 498.2f, 1_987_600_000);
            (data.league_rankings.user_league_rank, data.league_rankings.user_league_rank_difference) = (10, -3);
            (data.team.league!.division_id, data.team.league.name, data.league_rank_data.status_text) = (0, "XXVIII.128", "12 points to go up");
            (data.total_f5_matches_won_today, data.f5_daily_win_reward_type) = (1, "pcc");
            data.player_upgrade_button_data.type = "PCC";
            data.show_alliance_cup_icon = data.show_new_world_cup = data.show_corporate_cup_icon = true;
            return data;
        }
    }

    /// <summary>Between two seasons, with everything done.</summary>
    public static DashboardData Quiet
    {
        get
        {
            var data = Of(Sample.Hawks, Sample.Flames);
            // A whole new match replaces the one from Of, so the opponent, the strengths and the
            // time left are gone; editing the old one would keep them.
            data.currently_playing_match = new() { id = -1, home_team_id = 1, home_team_jersey_type = "4" };
            data.promotion_pending_text = "The season is over: place 1 in League III. The next one begins in";
            // The text above stops at "in" and needs this time after it: 754 seconds are 12:34.
            data.promotion_pending_time_left = 754;
            // Copied from the limit that Of sets, now 5, so the day stays complete if that number
            // changes.
            data.total_f5_matches_won_today = data.f5_daily_win_limit;
            (data.league_rankings.user_league_rank, data.league_rankings.user_league_rank_difference) = (1, 0);
            data.league_rank_data.status_text = "4 points ahead";
            data.player_upgrade_button_data.type = "NONE";
            return data;
        }
    }

    /// <summary>
    /// The own club is the home side with id 1, the opponent the away side with id 2. Without
    /// tasks, as in Quiet, the list of counters is empty.
    /// </summary>
    static DashboardData Of(SampleClub own, SampleClub opponent, params DashboardUrgentTask[] tasks) => new()
    {
        team = new() { id = 1, name = own.Name, networth = 12_300_000, user = new() { club_logo_url = $"logo_{own.Crest}" }, league = new() { division_id = 3, name = "III" } },
        currently_playing_match = new()
        {
            id = 1, status = MatchStatus.Future, time_left = 2 * 3600 + 14 * 60 + 9, home_team_id = 1, away_team_id = 2,
            home_team_name = own.Name, home_team_club_logo_url = $"logo_{own.Crest}", home_team_jersey_type = "4",
            away_team_name = opponent.Name, away_team_club_logo_url = $"logo_{opponent.Crest}",
            away_team_batting_strength = 78, away_team_bowling_strength = 83,
        },
        league_rankings = new() { user_league_rank = 4, user_league_rank_difference = 1, match_number = 15 },
        league_rank_data = new() { status_text = "3 points to go up" },
        dashboard_counters = [.. tasks],
        total_f5_matches_won_today = 3, f5_daily_win_limit = 5, f5_daily_win_timer_should_show = true, f5_daily_win_timer_reset_in = 6 * 3600 + 1234,
        batting_stars = 84, batting_strength_percentage = .84f, bowling_stars = 79, bowling_strength_percentage = .79f, networth_percentage = .71f,
        player_upgrade_button_data = new() { type = "GYM" }, show_alliance_cup_icon = false,
    };

    /// <summary>
    /// The cast binds before the division, so 1 of 3 gives .333, where whole numbers would give 0.
    /// The target mustn't be 0, or the fill is no finite number.
    /// </summary>
    static DashboardUrgentTask Quest(string type, string title, int done, int of, int cash = 0, int credits = 0) =>
        new() { type = type, title = title, description = $"{done}/{of}", fill_percentage = (float)done / of, cash = cash, credits = credits };
}
