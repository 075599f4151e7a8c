namespace Vantrel.Game;

/// <summary>Controls the home page in its current layout. The classic layout has its own controller.</summary>
public sealed partial class ModernHomeController() : HomeControllerBase(new ModernHomeView())
{
    /// <summary>
    /// Up to manager level <c>LastLevelWithMenuShown</c>, the menu is briefly opened to show that it exists. From
    /// <c>FirstLevelWithReminder</c>, a mark on the five-over panel reminds the manager of the wins that they still
    /// need that day.
    /// </summary>
    const int LastLevelWithMenuShown = 2;
    const int FirstLevelWithReminder = 5;

    VictoryKitData victoryKitData = new();

    new ModernHomeView View => (ModernHomeView)base.View;

    /// <summary>
    /// The top of the area where praise appears. Praise covers the tasks rather than the match above them, which may be
    /// about to start.
    /// </summary>
    public override float PraiseTop => View.MyTasks.IsVisible ? View.MyTasks.ScreenArea.Top : base.PraiseTop;

    protected override void OnStart()
    {
        base.OnStart();
        Run(OpenAndCloseLeftMenu);
        SubscribeToChat();
    }

    protected override void Wire()
    {
        WireTasks();
        WireMatches();
        WireUpgrades();
        Wire(View.ClubRatings.NetWorthButton, new ToNetWorth(), "DASHBOARD_NETWORTH_CLICKED", onlyNew: true);
        View.Auction.Pressed = () => OpenAuctions(View.Auction);
        Wire(View.Social, OpenFriends, "DASHBOARD_FRIENDS_CLICKED");
        Wire(View.FreeGlintcoins, () => OpenFreeGlintcoins(View.FreeGlintcoins));
        Wire(View.ChatBar, () => Run(OpenChat), "DASHBOARD_CHAT_CLICKED", onlyNew: true);
        Wire(View.Leaderboard, new ToLeaderboards(), "DASHBOARD_LEADERBOARDS_CLICKED", onlyNew: true);
    }

    void WireMatches()
    {
        var nextMatch = View.NextMatch;
        Wire(
            nextMatch,
            () => OpenAndClear(nextMatch, HomeDocument.LineupDotKey, OpenMatch),
            "DASHBOARD_LEAGUE_CLICKED",
            onlyNew: true
        );
        Wire(nextMatch.Watch, OpenMatch, "DASHBOARD_HELMETS_CLICKED", onlyNew: true);
        Wire(nextMatch.JoinLeague, JoinLeague, "FTUE_DASHBOARD_LEAGUE_JOIN_CLICKED", onlyNew: true);
        Wire(
            nextMatch.SetLineup,
            () => Game.Go(new ToLineup(Data!.CurrentOrNextMatch.Id)),
            "DASHBOARD_TACTICS_CLICKED"
        );
        Wire(
            View.FiveOver,
            () => OpenAndClear(View.FiveOver, HomeDocument.GoalDotKey, () => Game.Go(new ToFiveOverLadder())),
            "DASHBOARD_F5_CLICKED",
            onlyNew: true
        );
        View.FiveOver.PlayButton.Pressed = View.FiveOver.Pressed;
        Wire(View.LeagueRank, new ToLeague(), "DASHBOARD_LEAGUE_CLICKED", onlyNew: true);
        Wire(
            View.LeagueRank.VictoryKitButton,
            () => Game.Go(new ToMatchSummary(victoryKitData.MatchId)),
            "DASHBOARD_VICTORY_KIT_CLICKED",
            onlyNew: true
        );
    }

    void WireUpgrades()
    {
        Wire(View.Upgrades["GYM"], new ToGym(), "DASHBOARD_UPGRADE_GYM");
        Wire(View.Upgrades["TRAINING"], new ToTraining(), "DASHBOARD_UPGRADE_TRAINING");
        Wire(View.Upgrades["PCC"], new ToPersonalCoach(), "DASHBOARD_UPGRADE_PCC");
        Wire(View.Upgrades["EA"], new ToEliteAcademy(), "DASHBOARD_UPGRADE_EA");
        View.Upgrades[ModernHomeView.OtherUpgrade].Pressed = () =>
            Game.Go(Data!.PlayerUpgradeButtonData.PageName, new());
    }

    protected override void Show(DashboardData data)
    {
        bool hasChat = Game.LockedUntilLevel(Feature.Chat) == null;
        View.Show(data, Game.Manager.ManagerLevel, hasChat, animates: IsFirstVisit);
        View.Auction.LockedUntilLevel = Game.LockedUntilLevel(Feature.Auction);
        UpdateNewsMarks(data);
        // no callback for the end of the match, because the page then loads a new dashboard document anyway
        SubscribeToScores([data.CurrentOrNextMatch], match => View.NextMatch.ShowScore(match, data.Team.Id));
    }

    protected override void Show(VictoryKitData kit)
    {
        victoryKitData = kit;
        View.LeagueRank.VictoryKitButton.Active = kit.CanCollectKit;
    }

    protected override void Show(List<TimedOffer> offers)
    {
        base.Show(offers);
        // a new offer's countdown only starts once the manager has looked at it
        var firstOffer = offers.FirstOrDefault();
        View.Offer.TimeLeft = firstOffer is { HasBegun: true } ? firstOffer.TimeLeft : 0;
    }

    protected override void ShowHome(DashboardData data)
    {
        base.ShowHome(data);
        PointAtTasks(data);
    }

    void OpenMatch() => Game.Go(HomeDocument.RouteTo(Data!.CurrentOrNextMatch));

    void UpdateNewsMarks(DashboardData data)
    {
        bool needsLineup = data.CurrentOrNextMatch is { CanSetLineup: true, HasSetLineup: false };
        View.NextMatch.HasNews = needsLineup && IsMarked(HomeDocument.LineupDotKey);
        bool needsWins =
            Game.Manager.ManagerLevel >= FirstLevelWithReminder && data.LadderGoalWins < data.LadderGoalTarget;
        View.FiveOver.HasNews = needsWins && IsMarked(HomeDocument.GoalDotKey);
        View.MyTasks.HasNews = data.HasGoalRewardToCollect;
        View.Auction.HasNews = HasAuctionNews;
        View.FreeGlintcoins.HasNews = HasFreeGlintcoinsNews;
        UpdateChatMark();
    }

    /// <summary>
    /// Whether the red dot with the given preference key is shown. Pressing the control that has the dot hides it.
    /// </summary>
    bool IsMarked(string dotKey) => Game.Preferences.GetInt(dotKey, 1) == 1;

    /// <summary>
    /// Opens the menu for a moment to show new managers that it exists, unless something else needs their attention.
    /// </summary>
    async Task OpenAndCloseLeftMenu()
    {
        const string TimesShownKey = "left_menu_trigger_counter";
        const int MaxTimesShown = 5;
        int timesShown = Game.Preferences.GetInt(TimesShownKey);
        bool isManagerBusy = Args.IsFromTutorial || Game.IsOccupied || Game.Manager.NewsPopupCount > 0;
        if (IsMenuKnown || isManagerBusy || timesShown >= MaxTimesShown)
            return;
        Game.Preferences.SetInt(TimesShownKey, timesShown + 1);
        var frame = Game.Frame!;
        frame.ToggleLeftMenu(isPreview: true);
        try
        {
            await Seconds(.5);
        }
        finally
        {
            // closes the menu even if the manager has left the page, but not if they have started to use the menu
            if (frame.IsMenuPreview)
                frame.CloseLeftMenu();
        }
    }

    bool IsMenuKnown =>
        Game.Manager.ManagerLevel > LastLevelWithMenuShown
        || Game.Home.HasSeenMenu
        || Game.Frame is { IsMenuPermanent: true };
}
