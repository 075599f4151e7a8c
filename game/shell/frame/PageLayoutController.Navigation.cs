namespace Vantrel.Game;

/// <summary>Opens the pages that the frame's buttons lead to, and logs events for them.</summary>
public abstract partial class PageLayoutController
{
    const string FirstReturnHomeKey = "first_time_home_clicked";

    /// <summary>The manager level at which the first return to the home page is logged as a separate event.</summary>
    const int FirstReturnHomeLevel = 3;

    protected const string FrameReferral = "challenge_from_page_layout";

    /// <param name="sells">Whether the page sells something.</param>
    protected void LogAndOpen(string eventType, Action open, bool sells = false)
    {
        LogOpening(eventType, sells);
        open();
    }

    void LogOpening(string eventType, bool sells)
    {
        if (sells)
            Game.Events.LogSalesEvent(eventType);
        Game.Events.LogForNewManager(eventType);
    }

    /// <param name="eventType">The event to log. Null for none.</param>
    protected void CloseMenuAndOpen(string? eventType, Action open, bool sells = false)
    {
        CloseLeftMenu();
        if (eventType == null)
            open();
        else
            LogAndOpen(eventType, open, sells);
    }

    protected void OpenClub() => CloseMenuAndOpen("DASHBOARD_TEAM_HQ", () => Game.Go(new ToTeam(Game.Manager.ClubId)));

    protected void OpenFinances()
    {
        LogAndOpen("CLICKED_HUD_FINANCE", () => Game.Go(new ToFinances()));
        Game.Events.Log("VISITED_FINANCE_PAGE");
    }

    /// <summary>Opens the page about Glintcoins, and also logs an attempt to buy some.</summary>
    protected void OpenGlintcoins()
    {
        LogOpening("CLICKED_HUD_CREDITS", sells: true);
        LogOpening("CLICKED_HUD_BUY_CREDITS", sells: true);
        Game.Go(new ToGlintcoins("Hud-" + Content?.PageName));
    }

    protected void OpenGlintcoinOffers() =>
        LogAndOpen(
            "CLICKED_HUD_BUY_CREDITS",
            () => Game.Go(new ToShop("top_hud_buy_credits", ToShop.Glintcoins)),
            sells: true
        );

    protected void OpenReputation()
    {
        LogAndOpen("CLICKED_HUD_MRP", () => Game.Go(new ToReputation()));
        Game.Events.Log("VISITED_MRP_PAGE");
    }

    protected void OpenNetWorth() => CloseMenuAndOpen("CLICKED_HUD_NETWORTH", () => Game.Go(new ToNetWorth()));

    protected void OpenMatchTrackers() => LogAndOpen("MATCH_TRACKER_CLICKED", () => Game.Go(new ToMatchTrackers()));

    protected void OpenSettings() => LogAndOpen("CLICKED_HUD_SETTINGS", () => Game.Go(new ToSettingsPanel()));

    protected void GoHome()
    {
        string pageName = Content!.RootView.Name;
        bool isFirstReturn = TryMarkFirstReturnHome();
        LogAndOpen(isFirstReturn ? $"{pageName}_FIRST_TIME_BOTTOM_MENU_HOME" : $"{pageName}_BOTTOM_MENU_HOME", () =>
            Game.Go(new ToHome())
        );
    }

    /// <summary>Returns false if the manager has already returned home, or isn't at the level that counts.</summary>
    bool TryMarkFirstReturnHome()
    {
        bool hasReturned = Game.Preferences.GetInt(FirstReturnHomeKey) != 0;
        if (hasReturned || Game.Manager.ManagerLevel != FirstReturnHomeLevel)
            return false;
        Game.Preferences.SetInt(FirstReturnHomeKey, 1);
        return true;
    }

    /// <summary>
    /// Takes the manager to a match as directly as possible. They only have to choose if several kinds of match are
    /// unlocked. The very first match is on the ladder, and the next ones at level 1 are in the warm-up cup.
    /// </summary>
    public void FindMatch() => FindMatch(FrameReferral);

    /// <inheritdoc cref="FindMatch()"/>
    /// <param name="referral">The part of the game in which the manager asked for a match, such as
    /// <see cref="FrameReferral"/>.</param>
    public void FindMatch(string referral)
    {
        var home = Game.Home.Data;
        bool hasWarmUpTask = home != null && home.Tasks.Exists(task => task.PageName == PageNames.WarmUp);
        if (HasMatchChoice)
            ChooseMatch(referral);
        else if (home is { HasPlayedLadder: 0 })
            Game.Go(new ToFiveOverLadder());
        else if (hasWarmUpTask && Game.Manager.ManagerLevel == 1)
            PlayWarmUpCup();
        else
            PlayFiveOvers();
    }

    void PlayWarmUpCup()
    {
        Game.Events.Log("TUT_PLAY_NOW_CLICKED");
        Game.Go(new ToWarmUpMatches());
    }

    /// <summary>Whether the manager can also play matches that are longer than five overs.</summary>
    protected virtual bool HasMatchChoice => Game.LockedUntilLevel(Feature.T20Pool) == null;

    protected virtual void ChooseMatch(string referral)
    {
        const string FiveOvers = "Play five overs";
        const string T20 = "Play T20";
        Game.Dialogs.Choose("Select match type:", [FiveOvers, T20], chosen =>
        {
            if (chosen == FiveOvers)
                PlayFiveOvers();
            else
                Game.Go(new ToPlayNowPool(referral));
        });
    }

    void PlayFiveOvers()
    {
        Game.Events.Log("PLAY_NOW_F5");
        bool hasBegun = Content?.BeginMatch() == true;
        if (!hasBegun)
            Game.Go(new ToFiveOverPool());
    }
}
