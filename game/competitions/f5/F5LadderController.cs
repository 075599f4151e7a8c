/*
 * Runs the ladder page: start wires the buttons, then arrive loads the page and goes through what
 * the bundle asks for, such as a tutorial step or the climb after a match. Arriving, a changed
 * line-up and a refused match load through getF5LadderDataAndRender, which keeps the answer in
 * ladder_page_data, sees to the stored offer and renders. The page's buttons read ladder_page_data
 * when pressed, so they are wired once; the opponents' buttons are wired at each rendering,
 * because the view makes those cards anew.
 */
namespace Vantrel.Game;

/// <summary>The five-over ladder. It tells where the manager stands, and starts his matches.</summary>
[Template("F5PoolNewPage")]
public sealed partial class F5LadderController : BaseController<F5LadderView>
{
    /// <summary>
    /// Starts as an empty page rather than null, since buttons that read it can be pressed before
    /// the first answer.
    /// </summary>
    F5LadderPageData ladder_page_data = new();

    bool is_from_ftue => bundle.getBool("is_from_ftue", false);
    int match_id => bundle.getInt("match_id", -1);
    bool joined_league_successfully => bundle.getBool("joined_league_successfully", false);
    bool completed_offline_f5_match => bundle.getBool("completed_offline_f5_match", false);
    bool show_f5ladder_to_auction_vessi => bundle.getBool("show_f5ladder_to_auction_vessi", false);

    /// <summary>
    /// True for a rise only: from 3 to 4, but not from 4 to 3. If the bundle has neither value, 0
    /// &lt; 0 gives false.
    /// </summary>
    bool show_league_promotion => bundle.getInt("challenger_team_old_tier_id", 0) < bundle.getInt("challenger_team_new_tier_id", 0);

    /// <summary>False while somebody else guides the manager.</summary>
    bool can_show_hand_pointer_or_popup => !joined_league_successfully && !completed_offline_f5_match && !show_f5ladder_to_auction_vessi;

    protected override void start()
    {
        game.logEventOnServerNewUser("F5_LADDER_PAGE_VISIT");
        if (show_league_promotion && can_show_hand_pointer_or_popup) showPromotionPopup();
        view.Tier.Pressed = () => openBooks(F5LadderBook.Rewards);
        view.Tier.Rank.Pressed = () => openBooks(F5LadderBook.Leaderboard);
        view.Goal.Pressed = showRewardLimits;
        view.RulesButton.Pressed = () => game.showScrollableDescriptionPopup(ladder_page_data.rules, "The ladder");
        view.Quest.Collect.Pressed = () => game.gotoDashboard(show_quest: true);
        view.LineupButton.Pressed = () => run(setLineup);
        view.NewOpponentsButton.Pressed = () => run(getNewOpponents);
        // Comes last, so that the buttons are wired before loading begins.
        run(arrive);
    }

    async Task arrive()
    {
        // If the load fails, the steps below are left out; the retry runs arrive again, so they
        // still follow once it succeeds.
        if (!await getF5LadderDataAndRender(getApiRequestUrlForF5LadderOpponentTeams())) return;
        if (joined_league_successfully)
        {
            game.logEventOnServer("JOINED_LEAGUE_SUCCESS");
            game.showLevelUpPopup(is_fake_level_up: true);
        }
        if (completed_offline_f5_match)
            tutorial.show(new InPageTutorialStep("Fantastic win! One more win and we can join the T20 League, let's go!")
            {
                after_vessi_callback = () =>
                {
                    game.logEventOnServerNewUser("F5_LADDER_INTRO_VESSI");
                    // The pointer waits until the manager has read the message, which is why
                    // can_show_hand_pointer_or_popup is false in this case.
                    addFindOpponentHandPointer();
                },
            });
        if (show_f5ladder_to_auction_vessi)
            tutorial.show(new InPageTutorialStep("We just earned a 300K bonus for winning 3 F5 matches!\n\nLet's visit the Auctions and use it!")
            {
                after_vessi_callback = game.gotoAuctionPage,
            });
        bool has_won = bundle.getBool("has_recieved_rewards_for_match", false);
        // Has to follow the load, because rendering sets the count of wins that is lowered here.
        if (has_won) view.Goal.HoldBackWin();
        if (can_show_hand_pointer_or_popup)
        {
            addFindOpponentHandPointer();
            // The climb is shown after a match, unless a promotion is being shown or the reward is
            // a coach card. Waiting for it keeps the win below from being counted up behind the
            // popup.
            if (match_id != -1 && !show_league_promotion && !ladder_page_data.pcc_reward_type) await showClimb();
        }
        if (has_won) view.Goal.AddWin();
    }

    /// <summary>Answers whether there is a ladder to be seen.</summary>
    async Task<bool> getF5LadderDataAndRender(Address url)
    {
        // Stays in use when no answer comes; a refusal replaces it with the server's message and
        // tells whether the manager has to rejoin.
        string why = "The ladder can't be reached right now, manager.";
        bool left = false;
        var page = await request<F5LadderPageData>(
            url, loader: view.Loader, refused: answer => (why, left) = (answer.getErrorMessage(), answer.status == "NEED_TO_REJOIN"));
        if (page == null)
        {
            // Rejoining is offered for that one status. Other failures get a retry, which calls
            // arrive rather than this method, so that the steps after loading aren't lost.
            if (left) view.ShowInstead(why, new Button("Rejoin") { Icon = Icon.Podium, Pressed = () => run(rejoinF5LadderSystem) });
            else view.ShowInstead(why, () => run(arrive));
            return false;
        }
        ladder_page_data = page;
        checkIfNewOpponentsFetchedAndEncodeToJsonAndStoreInPlayerPrefs();
        renderF5LadderData();
        // Not waited for: the page counts as shown without the way to the next tier, which is
        // added when its answer comes.
        run(getWayToNextTier);
        return true;
    }

    void renderF5LadderData()
    {
        view.Show(ladder_page_data);
        // Cards and teams are paired by position, which holds because the view adds the cards in
        // the order of the teams. It has to come after Show, which destroys the former cards and
        // their handlers.
        foreach (var (card, team) in view.Opponents.Zip(ladder_page_data.opponent_teams_data)) card.Play.Pressed = () => play(team);
    }

    async Task getWayToNextTier()
    {
        // The empty handler does nothing with a refusal; without rewards the tier panel simply
        // goes without the way.
        var rewards = await request<F5LadderRewardsData>(ApiHelper.getLadderTierRewardsData(), refused: _ => { });
        if (rewards != null) view.Tier.ShowWay(ladder_page_data.user_team.ranking_points, rewards.rewards_data);
    }

    async Task rejoinF5LadderSystem()
    {
        game.logEventOnServerNewUser("LF5_REJOIN_CLICKED");
        if (await request<_ResponseDataModel>(ApiHelper.joinF5LadderSystem(), loader: view.Loader) != null) game.gotoF5PoolNewPage();
    }

    async Task setLineup()
    {
        game.logEventOnServerNewUser("LF5_SETLINEUP_CLICKED");
        var lineup = await request<F5SetOrderData>(ApiHelper.f5SetOrder());
        // he may have gone on to another page meanwhile
        if (lineup == null || !view.Shown) return;
        var popup = (F5LineupController)game.openPopup("SelectPlayingXIPopup");
        popup.renderF5SetOrderPopup(lineup);
        // The popup has to have left before Changed is read, so that changes made up to the end
        // count.
        await ((Popup)popup.Page).Left();
        // another six is as strong as it is
        if (popup.Changed) await getF5LadderDataAndRender(getApiRequestUrlForF5LadderOpponentTeams());
    }

    /// <summary>
    /// Takes the ranking points along with the tab, and returns the popup's controller so that
    /// showClimb can give it a board.
    /// </summary>
    F5LadderBooksController openBooks(F5LadderBook book) => (F5LadderBooksController)game.openPopup("F5LadderBooksPopup", new()
    {
        int_vals = { ["book"] = (int)book, ["ranking_points"] = ladder_page_data.user_team.ranking_points },
    });

    /// <summary>After a match that has changed it, the manager sees his new place among the others.</summary>
    async Task showClimb()
    {
        var board = await request<F5LadderLeaderBoardData>(ApiHelper.getF5LadderLeaderBoardData(match_id), refused: _ => { });
        // Stops for a missing board, for an unchanged rank, and while universal_popups_counter is
        // above 0.
        if (board is not { change_in_rank: not 0 } || game.current_user_data is { universal_popups_counter: > 0 }) return;
        var books = openBooks(F5LadderBook.Leaderboard);
        // The board is handed over right after opening, with no await between the two.
        books.leader_board_data = board;
        await ((Popup)books.Page).Left();
    }

    void showRewardLimits()
    {
        var page = ladder_page_data;
        // The two lines count in opposite ways: 3/5 daily wins means that three are still to be
        // had, while the season line tells what is already won.
        string limits = $"Daily wins left : {page.no_of_reward_winning_matches_left}/{page.maximum_no_of_reward_winning_matches}\n"
            + $"Season MRP won : {AppHelper.formatNumber(page.mrp_won_in_current_season)}/{AppHelper.formatNumber(page.season_mrp_limit)}";
        // The finance limit is left out while the reward is a coach card instead of money.
        if (!page.pcc_reward_type)
            limits += $"\nSeason Finance won : {AppHelper.formatMoney(page.finance_won_in_current_season)}/{AppHelper.formatMoney(page.season_finance_limit)}";
        game.showWarningDialog("Reward Limit", limits, "Got it!", null);
    }

    void showPromotionPopup() => game.popup_canvas.Add(new PromotionPopup(
        bundle.getString("animation_image_path", ""), bundle.getString("group_name", ""), bundle.getString("group_level", "")));
}
