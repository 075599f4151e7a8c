/*
 * Keeps one new manager's club as a record in memory and as JSON in the preferences. The
 * constructor loads it, initialiseUserOfflineData founds it, and
 * clearUserOfflineDataFromPlayerPrefs drops both copies. Later changes go through Change, which
 * alters the held record and passes it to setUserOfflineDataInPlayerPrefs to be stored. Those
 * changes need a club, while the queries also answer without one.
 */
namespace Vantrel.Core;

/// <summary>
/// Holds the record of a new manager whom the server doesn't know yet. What an operation here has changed is on disk when
/// it returns, so that nothing is lost however the game ends.
/// </summary>
public sealed class OffLineDataHelper
{
    /// <summary>
    /// OfflineClub stores its text under the same key. With another name here, clubs already on
    /// disk would no longer be found.
    /// </summary>
    const string key = "user_offline_data";

    readonly IPreferences preferences;
    readonly Dice dice;
    UserOfflineData? held;

    public OffLineDataHelper(IPreferences preferences, Dice dice)
    {
        (this.preferences, this.dice) = (preferences, dice);
        // whoever is signed in is known to the server
        if (preferences.getString("auth_token") == "") held = Json.tryFromJSON<UserOfflineData>(preferences.getString(key));
    }

    /// <summary>None for a manager with an account, and before he has founded a club.</summary>
    public UserOfflineData? getUserOfflineData() => held;

    public void setUserOfflineDataInPlayerPrefs(UserOfflineData offline_data)
    {
        // The caller's own object is kept, not a copy, so later changes to it show at once in
        // memory but reach the disk only with the next save.
        held = offline_data;
        preferences.setString(key, offline_data.encodeToJSON());
        preferences.save();
    }

    public void clearUserOfflineDataFromPlayerPrefs()
    {
        held = null;
        preferences.deleteKey(key);
        preferences.save();
    }

    /// <summary>Founds a club, in place of one that was founded before.</summary>
    public UserOfflineData initialiseUserOfflineData(
        string user_name, string team_name, int selected_region_id, int selected_country_id, string selected_logo_number,
        string selected_jersey_number, string selected_region_name)
    {
        // Drawn once for both records below, so that the number in the details and the flag in the
        // user data agree: 1 gives true, other values false.
        int has_new_design_match_page = dice.Between(0, 2);
        var offline_data = new UserOfflineData
        {
            user_details = new()
            {
                user_name = user_name, team_name = team_name, region = selected_region_id, region_name = selected_region_name,
                country_id = selected_country_id, logo_number = selected_logo_number, selected_jersey_number = selected_jersey_number,
                has_new_design_match_page = has_new_design_match_page,
            },
            players_list = StartingSquad.Create(),
            current_user_data = new()
            {
                user_name = user_name, team_name = team_name, club_logo_url = "logo_" + selected_logo_number, manager_level = 1,
                reputation_points = 10, percentage_for_next_mrp_level = 75, points_for_next_mrp_level = 50,
                league_qualification_pending = true, current_balance = 500_000, networth = 15_000_000, currency_string = "$",
                has_new_design_match_page = has_new_design_match_page == 1,
            },
        };
        // Needs the details and the squad set above. The strengths follow once the players are
        // complete, and saving comes last so that the stored text includes them.
        PlayerGenerator.createPlayers(offline_data, dice);
        offline_data.setBattingAndBowlingStrength();
        setUserOfflineDataInPlayerPrefs(offline_data);
        return offline_data;
    }

    /// <summary>The player whom the manager has won in his first auction.</summary>
    public void addFakeAuctionPlayer(Player player) => Change(data =>
    {
        player.is_bought_from_fake_auction = player.is_selected = true;
        player.batting_vs_seam_stars = player.batting_vs_spin_stars = player.batting_stars;
        // Players of equal skill keep their order and the new one goes behind them: 700 added to
        // 900, 700, 500 comes third.
        data.players_list = [.. data.players_list.Append(player).OrderByDescending(player => player.skill_index)];
        data.offline_onboarding_progress.has_completed_auction = true;
        data.setBattingAndBowlingStrength();
    });

    public void addGymSlotsGivenToPlayer(Player player) => Change(data =>
    {
        // Matched by id, since the player passed in may be another object than the club's. Without
        // a match the flag below is set all the same.
        foreach (var own in data.players_list.Where(own => own.id == player.id)) own.gym_slots_given = player.gym_slots_given;
        data.offline_onboarding_progress.has_completed_gym = true;
    });

    public void markedAsTopTsi(Player player) => Change(data =>
    {
        foreach (var own in data.players_list.Where(own => own.id == player.id)) own.marked_as_top_tsi = true;
    });

    public void setTeamBattingAndBowlingStrength() => Change(data => data.setBattingAndBowlingStrength());

    public void hasManagerLevelUp() => Change(data => data.user_details.show_manager_level_up = true);

    public int getTotalSkillIndex() => held?.players_list.Sum(player => player.skill_index) ?? 0;

    /// <summary>
    /// With no club held the pattern fails and the answer is false, so nothing is pending for a
    /// manager with an account. The two queries below work alike.
    /// </summary>
    public bool checkWhetherOfflineOnBoardingAuctionIsPending() => held is { offline_onboarding_progress.has_completed_auction: false };

    public bool checkWhetherOfflineOnBoardingTrainingIsPending() => held is { offline_onboarding_progress.has_completed_training: false };

    public bool checkWhetherOfflineOnBoardingF5MatchIsPending() => held is { offline_onboarding_progress.has_completed_f5_match: false };

    void Change(Action<UserOfflineData> change)
    {
        // Throws before anything is touched. If the change itself throws, nothing is stored, but
        // the held record keeps what was altered until then.
        var offline_data = held ?? throw new InvalidOperationException("The manager has an account, or no club yet");
        change(offline_data);
        setUserOfflineDataInPlayerPrefs(offline_data);
    }
}
