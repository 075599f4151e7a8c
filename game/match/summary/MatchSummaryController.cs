/*
 * Brings a match summary onto the page and handles what the manager does next. At the start the
 * summary comes either from the bundle as JSON or from a server request by match id, and both
 * paths meet in showMatchSummaryPage. That method stores the data in match_summary_data first,
 * because logging, the win check and the button handlers read it from there. Navigation goes
 * through leave, which also closes the summary when it is a popup.
 */
namespace Vantrel.Game;

/// <summary>
/// Shows what a match has brought. The match scene opens it above itself, with the summary that the server has answered
/// its result with; elsewhere it is a page that asks for the summary of the match in its arguments.
/// </summary>
[Template("MatchSummaryPage")]
public sealed partial class MatchSummaryController : BaseController<MatchSummaryView>
{
    const double VictoryMusic = 5;

    MatchSummeryData match_summary_data = new();
    bool music_waits;

    int match_id => bundle.getInt("id", -1);
    int count_of_completed_f5_pool_matches => bundle.getInt("count_of_completed_f5_pool_matches", -1);

    /// <summary>It lies above the match that has just been played.</summary>
    bool is_f5_summary_popup => Page.Parent == game.popup_canvas;

    /// <summary>
    /// False while there is no current user, because a null team id equals no winner.
    /// </summary>
    bool IsWon => match_summary_data.match.winner_team_id == game.current_user_data?.team_id;

    protected override void start()
    {
        view.CollectButton.Pressed = () => run(collectF5MatchRewards);
        view.PlayMoreButton.Pressed = playMore;
        view.HomeButton.Pressed = () => leave(() => game.loadMainScene(match_summary_data.show_collect_quest_button ? "GOTO_QUEST" : "DASHBOARD"));
        // Back presses Home where it is shown and Collect otherwise, so waiting rewards are
        // collected rather than skipped.
        view.Left = () => (view.HomeButton.Shown ? view.HomeButton : view.CollectButton).Press();
        // A summary from the bundle skips arrive, and with it the victory jingle.
        if (bundle.getString("match_summary_data", null) is { } data) showMatchSummaryPage(Json.createFromJSON<MatchSummeryData>(data));
        else run(arrive);
    }

    async Task arrive()
    {
        await renderMatchSummeryData();
        if (IsWon) await startBGMusic();
    }

    /// <summary>
    /// A refused kit runs this again, which refreshes the summary without replaying the jingle that
    /// arrive adds.
    /// </summary>
    async Task renderMatchSummeryData()
    {
        string why = "The summary can't be reached right now, manager.";
        var data = await request<MatchSummeryData>(ApiHelper.matchSummaryData(match_id), loader: view.Loader, refused: answer => why = answer.getErrorMessage());
        if (data == null)
        {
            // Retrying runs arrive as a whole, so a win that loads on a later try still gets its
            // jingle.
            view.ShowInstead(why, () => run(arrive));
            return;
        }
        showMatchSummaryPage(data);
    }

    public void showMatchSummaryPage(MatchSummeryData match_data)
    {
        match_summary_data = match_data;
        logArrival();
        // Without a current user the result is told from the home team's side. The call must
        // precede the wiring below, since it creates the reason and kit buttons.
        view.Show(match_data, game.current_user_data?.team_id ?? match_data.match.home_team_id);
        foreach (var (reason, button) in view.WaysToDoBetter) button.Pressed = () => doBetter(reason);
        if (view.KitButton is { } kit) kit.Pressed = () => run(getChestRewards);
        view.ShowWaysOn(collected: !match_data.show_f5_pool_rewards);
    }

    void logArrival()
    {
        // A world tour match with a count of 3 or more falls through to the league check.
        if (match_summary_data.is_world_tour_match && count_of_completed_f5_pool_matches <= 2)
            game.logEventOnServerNewUser($"{count_of_completed_f5_pool_matches}_TOUR_MATCH_SUMMARY_SEEN");
        else if (match_summary_data.match.type.Contains("league", StringComparison.OrdinalIgnoreCase)) game.logPurchaseEventOnServer("LEAGUE_MATCH_SUMMARY_SEEN");
    }

    /// <summary>The jingle has the stage for itself.</summary>
    async Task startBGMusic()
    {
        game.runBGMusic(false);
        game.playOneShot(Sounds.Victory);
        music_waits = true;
        await realSeconds(VictoryMusic);
        ended();
    }

    /// <summary>
    /// Runs as an override and also straight from startBGMusic after the 5 seconds. The flag lets
    /// only the first of these calls restart the music.
    /// </summary>
    protected override void ended()
    {
        if (music_waits) game.runBGMusic(true);
        music_waits = false;
    }

    void doBetter(LossReasonDataRow reason)
    {
        game.logEventOnServer($"SUMMARY_REASONS_FOR_LOSS_{reason.button_text}_CLICKED");
        // A path ending in "Popup" opens above the summary, which stays; other paths leave it.
        if (reason.prefab_path.EndsWith("Popup", StringComparison.OrdinalIgnoreCase)) game.openPopup(reason.prefab_path);
        else
        {
            bool sets_order = reason.prefab_path.Contains("SetOrder", StringComparison.OrdinalIgnoreCase);
            leave(() => game.loadContentPanel(reason.prefab_path, sets_order ? Bundle.createFromOneBool("coming_from_loss_reason", true) : null));
        }
    }

    /// <summary>Back to the next match, where the manager sees how far this one has brought him.</summary>
    void playMore()
    {
        var data = match_summary_data;
        // The world tour page gets no arguments, while the pool page gets the old and new tier and
        // whether rewards were collected here.
        if (data.is_world_tour_match) leave(game.gotoWorldTourPage);
        else leave(() => game.gotoF5PoolNewPage(new()
        {
            int_vals =
            {
                ["match_id"] = data.match.id,
                ["challenger_team_old_tier_id"] = data.challenger_team_old_tier_id,
                ["challenger_team_new_tier_id"] = data.challenger_team_new_tier_id,
            },
            string_vals = { ["animation_image_path"] = data.animation_image_path, ["group_name"] = data.group_name, ["group_level"] = data.group_level },
            bool_vals = { ["has_recieved_rewards_for_match"] = has_recieved_rewards_for_match, ["joined_league_successfully"] = data.joined_league_successfully },
        }));
    }

    void leave(Action there)
    {
        there();
        if (is_f5_summary_popup) close();
    }
}
