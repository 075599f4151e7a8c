/*
 * Turns each request to go somewhere into a template name and a bundle of arguments, then hands
 * both to a loader. Pages go through loadContentPanel or loadPanelInParentPanel, popups through
 * openPopup, and a running match through loadMatchScene. With builds most of the bundles by
 * reading the property names of an anonymous object, so those names are the keys the page looks
 * up. A few methods choose first: the dashboard by whether a page frame is there, a match by its
 * state, the Corvalant house by the manager's data. Template names and keys are plain text that
 * the compiler can't check against the pages.
 */
namespace Vantrel.Game;

/// <summary>The ways to the pages of the game: what each is called, the template it opens, and the arguments it hands over.</summary>
public sealed partial class GameManager
{
    /// <summary>
    /// The template often differs from the method's name, as DummyLeagueJoinPage and SlotSignupPage
    /// below show, so search for the text in quotes when looking for a page's users. These five
    /// pages go into the parent panel, not through loadContentPanel.
    /// </summary>
    public void gotoLandingPage(Bundle? bundle = null) => loadPanelInParentPanel("LandingPage", bundle);
    public void gotoSocialSignupPage() => loadPanelInParentPanel("SocialSignupPage");
    public void gotoLeagueJoinPage() => loadPanelInParentPanel("DummyLeagueJoinPage");
    public void gotoLoginPage() => loadPanelInParentPanel("LoginPage");
    public void gotoSignupPage() => loadPanelInParentPanel("SlotSignupPage");

    /// <param name="reload_dashboard">Builds the page frame anew, with nothing to go back to.</param>
    public void gotoDashboard(
        Bundle? bundle = null, bool is_from_ftue = false, bool show_quest = false, bool show_hand_pointer_via_daily_quest = false, bool reload_dashboard = false)
    {
        // The three flags are put in even when false, so they overwrite flags of the same name in
        // a bundle that the caller has filled. The caller's own bundle is changed by this.
        bundle = With(new { is_from_ftue, show_quest, show_hand_pointer_via_daily_quest }, bundle);
        // Clearing has to come before the question for the current controller below, so that the
        // choice there is made with the old frame already taken down.
        if (reload_dashboard)
        {
            parent_panel.DestroyChildren();
            // Reset together with the children, so that the field doesn't go on naming a panel
            // that has just been destroyed.
            active_panel_instance = null;
        }
        // A frame that is already there loads the dashboard itself. The first-time flow takes the
        // other branch even when there is a frame, because is_from_ftue is tested first.
        if (!is_from_ftue && getCurrentPageLayoutController() is { } frame) frame.loadDashboard(bundle);
        else loadContentPanel("NewDashboardPage", bundle);
    }

    /// <summary>
    /// Both offline names lead to the ordinary dashboard, with all three flags false and the frame
    /// left standing.
    /// </summary>
    public void gotoOfflineDashboardPage() => gotoDashboard();
    public void gotoNewOfflineDashboard() => gotoDashboard();

    /// <summary>
    /// Where a property has no name of its own, it takes the parameter's: renaming id here would
    /// rename the key that the page reads. An explicit name, as for coming_from_auction_list_page,
    /// keeps the key apart from the parameter.
    /// </summary>
    public void gotoPlayer(
        int id, bool is_fake_auction_player = false, bool coming_from_auction = false, bool back_button_allowed = false,
        bool open_academy_page = false, bool show_time_machine_tutorial = false, string fake_player_name = "") =>
        loadContentPanel("NewPlayerProfilePage", With(new
        {
            id, is_fake_auction_player, back_button_allowed, coming_from_auction_list_page = coming_from_auction,
            open_academy_page, show_time_machine_tutorial, fake_player_name,
        }));

    /// <summary>
    /// A null referral leaves no team_page_referral key at all, since With skips nulls; an empty
    /// one would be handed over as an empty text.
    /// </summary>
    public void gotoTeam(int id = 0, string? referral = null, bool back_button_allowed = true) =>
        loadContentPanel("TeamPage", With(new { id, back_button_allowed, team_page_referral = referral }));
    public void gotoTeamPlayers(int id = 0, Bundle? bundle = null, bool from_dashboard = false) =>
        loadContentPanel("PlayerListPage", With(new { id, dont_add_last_page_to_stack = from_dashboard }, bundle));
    public void gotoTeamMatches(int id = 0, bool coming_from_setlineup_first_time = false) =>
        loadContentPanel("TeamMatchesPage", With(new { id, coming_from_setlineup_first_time }));
    /// <summary>
    /// The key here is team_id, while gotoTeamRecordsPage opens another template, with a similar
    /// name, and hands over id.
    /// </summary>
    public void gotoTeamRecord(int id) => loadContentPanel("TeamRecordPage", With(new { team_id = id }));
    public void gotoTeamFinances() => loadContentPanel("FinancePage");
    public void gotoTeamStadiumPage() => loadContentPanel("StadiumPage");
    public void gotoTeamTraining() => loadContentPanel("TrainingPage");
    public void gotoNewTeamTraining() => loadContentPanel("TrainingPage");
    public void gotoTeamScoutPage(Bundle? bundle = null) => loadContentPanel("ScoutPage", bundle);
    public void gotoGymPage() => loadContentPanel("GymPage");
    public void gotoSquadUpdatePage() => loadContentPanel("SquadUpdatePage");

    public void gotoPersonalCoachPage(int player_id = 0, bool ftue_flow = false, bool show_vessi_after_first_match = false) =>
        loadContentPanel("PersonalCoachPage", With(new { player_id, ftue_flow, show_vessi_after_first_match }));
    /// <summary>
    /// -1 stands for no player, and the page then gets no bundle, so is_from_profile_page is
    /// missing too. With 7 it gets player_id 7 and is_from_profile_page true; 0 counts as a player.
    /// </summary>
    public void gotoEliteAcademyPage(int player_id = -1) =>
        loadContentPanel("EliteAcademyPage", player_id == -1 ? null : With(new { player_id, is_from_profile_page = true }));

    /// <summary>
    /// Shares its template with gotoSquad, and both fill the key id, here with the number of the
    /// match. A change to what SetOrderNewPage reads has to suit both callers.
    /// </summary>
    public void gotoSetOrderPage(int match_id, bool back_button_allowed = false, bool is_from_ftue = false, int alliance_match_day_id = -1) =>
        loadContentPanel("SetOrderNewPage", With(new { id = match_id, back_button_allowed, is_from_ftue, alliance_match_day_id }));
    public void gotoSquad(int id = -1, Bundle? bundle = null, bool is_from_ftue = false, bool back_button_allowed = false) =>
        loadContentPanel("SetOrderNewPage", With(new { id, is_from_ftue, dont_add_last_page_to_stack = back_button_allowed }, bundle));

    /// <summary>
    /// Takes the bundle as it is and opens the page without looking whether the match has started;
    /// only the overload with a match number can lead to the scene.
    /// </summary>
    public void gotoMatch(Bundle bundle) => loadContentPanel("MatchViewNewPage", bundle);

    /// <summary>A match that is being played opens in its scene; one that is over or still to come has a page.</summary>
    public void gotoMatch(
        int match_id, bool show_summary_page = false, bool back_button_allowed = true, bool has_match_started = false,
        int count_of_completed_f5_pool_matches = -2, bool is_f5_match_summary = false, bool is_ftue = false)
    {
        // Defaults are handed over like any other value: a caller that leaves out the count makes
        // the page read -2, not a missing key.
        var bundle = With(new { id = match_id, count_of_completed_f5_pool_matches, back_button_allowed, is_f5_match_summary, is_from_ftue = is_ftue });
        // The summary wins over the scene: a started match with show_summary_page set opens
        // MatchSummaryPage. Started without it goes to the scene, and not started without it to
        // MatchViewNewPage.
        if (has_match_started && !show_summary_page) loadMatchScene(bundle);
        else loadContentPanel(show_summary_page ? "MatchSummaryPage" : "MatchViewNewPage", bundle);
    }

    /// <summary>A five-over match that the server plays by itself.</summary>
    public void gotoSimulationMatch(int match_id, bool show_summary_page = false)
    {
        // The summary is the same page as for other matches, so it takes the common way through
        // gotoMatch. Otherwise the bundle is made from the number alone and goes to the overload
        // below.
        if (show_summary_page) gotoMatch(match_id, show_summary_page: true);
        else gotoSimulationMatch(Bundle.createFromId(match_id));
    }

    public void gotoSimulationMatch(Bundle bundle) => loadContentPanel("F5Simulation", bundle, override_bg_music: true);

    /// <summary>Premier league matches have no scene of their own.</summary>
    public void loadVPLScene() => gotoTeamMatches();

    /// <summary>
    /// match_id travels as lineup_match_id; the other keys are the parameters' names. Its default
    /// of -1 is sent as well.
    /// </summary>
    public void showChallengePopup(
        int team_id, string challenge_type, string referral = "", int match_id = -1, string away_team_logo_url = "logo_38",
        string away_team_name = "", bool will_achievements_get_count = false, int blitz_match_credits_multiplier = 1) =>
        openPopup("ChallengeMatchModalBg", With(new
        {
            team_id, challenge_type, referral, lineup_match_id = match_id, away_team_logo_url, away_team_name,
            will_achievements_get_count, blitz_match_credits_multiplier,
        }));

    public void gotoPlayNowOpponentSelection(string referral) => loadContentPanel("PlayNowOpponentSelectionPage", With(new { referral }));
    public void gotoF5PoolNewPage(Bundle? bundle = null) => loadContentPanel("F5PoolNewPage", bundle);
    public void gotoF5Pool(Bundle? bundle = null) => loadContentPanel("F5poolPage", bundle);
    public void gotoWorldTourPage() => loadContentPanel("WorldTourPage");
    public void gotoWorldTourRoutePage(int country_id) => loadContentPanel("WorldTourRoutePage", With(new { country_id }));

    public void gotoLeguue(int id = 0) => loadContentPanel("LeaguePage", With(new { id }));
    public void gotoReclaimLeague() => openPopup("ReclaimLeaguePage");
    public void goToTournamentPage(bool bottom_menu = false) => loadContentPanel("WarmUpMatches", With(new { dont_add_last_page_to_stack = bottom_menu }));
    public void goToTournamentListPage(bool bottom_menu = false) => loadContentPanel("TournamentListPage", With(new { dont_add_last_page_to_stack = bottom_menu }));
    public void goToRewardTournamentPage(Bundle? bundle = null) => loadContentPanel("RewardedTournamentsPage", bundle);
    public void goToChallengerCup() => loadContentPanel("ChallengerCupPage");
    /// <summary>
    /// The data goes as JSON text because With carries only int, bool and string values. Passed as
    /// an object, it would be dropped without an error.
    /// </summary>
    public void gotoChallengerCupPopup(QuestLiveOpsData data) => openPopup("ChallengerCupPopup", With(new { data = data.encodeToJSON() }));
    public void goToCentralisedLeaderboard() => openPopup("CentralisedLeaderboardPopup");
    public void gotoIndependanceCupPage() => loadContentPanel("IndependanceCupPage");
    public void gotoU20Page() => loadContentPanel("U20Page");
    public void gotoU20GroupPage(int cup_group_id) => loadContentPanel("U20GroupPage", With(new { id = cup_group_id }));
    public void gotoFantasyLeaguePage(string default_tab = "") => loadContentPanel("FantasyLeague", With(new { default_tab }));
    public void gotoWorldCupVotingPage() => loadContentPanel("WorldCupVotingPage");
    public void gotoWorldCupElectionWinnerPage() => loadContentPanel("WorldCupElectionWinnerPage");
    public void gotoWorldCupRegionPage(int id) => loadContentPanel("WorldCupRegionPage", With(new { id }));

    public void gotoAlliance(int id = 0, bool show_series_tab = false, bool show_join_button = false) =>
        loadContentPanel("AlliancePageNew", With(new { id, show_series_tab, show_join_button }));
    public void gotoAllianceWorldCup() => loadContentPanel("AllianceWorldCupPage");
    public void gotoNewAllianceWorldCup() => loadContentPanel("NewAllianceWorldCupPage");

    public void gotoDailyQuest(bool is_from_ftue = false, int match_id = -1) => openPopup("DailyQuestPage", With(new { is_from_ftue, match_id }));
    public void gotoAchievementPage() => loadContentPanel("AchievementsPage");
    public void gotoMRPPage(bool show_earn_mrp = false) => loadContentPanel("MRPPage", With(new { show_earn_mrp }));
    public void gotoGachaPowerUpPage() => loadContentPanel("GachaPowerupPage");
    /// <summary>
    /// The prefix is added here, so callers give only the bare origin: "Shop" arrives as
    /// "Hud-Shop".
    /// </summary>
    public void gotoCreditsPage(string referral) => loadContentPanel("CreditsPage", With(new { referral = "Hud-" + referral }));
    /// <summary>
    /// The shop is opened by the current page's controller. Without one nothing happens, and With
    /// isn't run either, so the caller's bundle stays unchanged.
    /// </summary>
    public void openShopPopup(string referral, Bundle? bundle = null) =>
        getCurrentPageLayoutController()?.openShop(With(new { referral }, bundle));
    public void openCreditsLogPopup() => openPopup("CreditsLogPopup");
    public void openNetworthComponentsPopup() => openPopup("NetworthPopup");
    public void showLevelUpPopup(bool is_fake_level_up = false) => openPopup("LevelupPopup", With(new { is_fake_level_up }));

    public void gotoAuctionPage()
    {
        loadContentPanel("AuctionPage");
        firebaseTracker("VISITED_AUCTIONS_PAGE");
    }

    /// <summary>The members' house; others are shown what membership gives.</summary>
    public void gotoCorvalantPage(string referral)
    {
        // While the manager's data isn't there yet, he is treated like a member; only data that
        // says otherwise leads to the feature page.
        if (current_user_data is null or { is_corvalant: true }) loadContentPanel("CorvalantPage");
        else openCorvyFeature(0, "Hud-" + referral);
    }

    /// <summary>
    /// The referral is passed on unchanged: gotoCorvalantPage puts "Hud-" before it, direct callers
    /// give the whole text.
    /// </summary>
    public void openCorvyFeature(int scroll_area, string referral) => loadContentPanel("CorvalantFeaturePage", With(new { scroll_area, referral }));
    public void gotoCorvalantStatisticsPage() => loadContentPanel("CorvalantStatsCenterPage");
    public void gotoTeamRecordsPage(int id = 0) => loadContentPanel("TeamRecordsPage", With(new { id }));
    public void gotoAdvancedTrainingLab(int id = 0) => loadContentPanel("AdvancedTrainingLabPage", With(new { id }));
    public void gotoBookMarksPage() => loadContentPanel("BookMarksPage");
    public void gotoMarketResearch() => loadContentPanel("MarketResearchPage");
    public void gotoPublicRelationsOffice() => loadContentPanel("PublicRelationsOfficePage");
    public void gotoPlayerPerformanceArchive() => loadContentPanel("PerformanceArchivePage");

    public void gotoForum(int category_id, string search_term, int user_id, string username) =>
        loadContentPanel("ForumListPage", With(new { category_id, search_term, user_id, username }));
    public void gotoForumViewPage(int id = 0, bool back_button_allowed = true) => loadContentPanel("ForumViewPage", With(new { id, back_button_allowed }));
    public void gotoForumUpdate(int forum_id, int category_id, string title, string content, bool back_button_allowed = true) =>
        loadContentPanel("ForumUpdatePage", With(new { forum_id, category_id, title, content, back_button_allowed }));
    public void gotoInvitationPage(string referral, bool is_fb_or_google_plus_connected, int tab_switch_number = -1) =>
        loadContentPanel("SocialPage", With(new { referral, is_fb_or_google_plus_connected, tab_switch_number }));
    public void openNotificationsPopup(string default_tab = "") => openPopup("NotificationPage", With(new { default_tab }));
    public void openMessagesPopup() => openPopup("VessiPopup");
    public void openPendingRequestsPopup() => openPopup("PendingRequestsPage");
    public void openMatchTrackersPopup() => openPopup("MatchTrackerPage");

    public void showChangeRegionPopup() => openPopup("ChangeRegionPopup");
    public void gotoSearchPage() => loadContentPanel("SearchPage");
    public void gotoSettings() => loadContentPanel("SettingsPage");
    public void gotoSupport() => loadContentPanel("SupportPage");
    public void gotoGameManual() => loadContentPanel("GameManualPage");
    public void gotoGameManualCategory(int id = 0, int expand_row_number = 0, bool back_button_allowed = true) =>
        loadContentPanel("GameManualCategoryPage", With(new { id, expand_row_number, back_button_allowed }));
    public void gotoLockPage(int id = 0, string title = "", string content = "", string page_image = "", bool back_button_allowed = false) =>
        loadContentPanel("LockPage", With(new { id, title, content, page_image, back_button_allowed }));

    /// <summary>The way on is the way in: the server may be back.</summary>
    public void gotoUnderMaintenancePage(string message) => Tell("Back soon", message, "Try again", () => gotoLandingPage());

    /// <summary>Named arguments as a page reads them. They are added to the caller's bundle if there is one, and win over what it holds.</summary>
    static Bundle With(object arguments, Bundle? bundle = null)
    {
        // A caller's bundle is filled in place, not copied. Used again, it keeps earlier keys:
        // after gotoSquad(5, b, is_from_ftue: true), gotoTeamPlayers(0, b) sets id to 0 but still
        // carries is_from_ftue.
        bundle ??= new();
        foreach (var argument in arguments.GetType().GetProperties())
            switch (argument.GetValue(arguments))
            {
                // Each type has its own table, so a value replaces only an entry of the same name
                // and type. A null or a value of another type, such as long or double, matches no
                // case and is left out silently; a new kind of argument needs a case here.
                case int number: bundle.int_vals[argument.Name] = number; break;
                case bool flag: bundle.bool_vals[argument.Name] = flag; break;
                case string text: bundle.string_vals[argument.Name] = text; break;
            }
        return bundle;
    }
}
