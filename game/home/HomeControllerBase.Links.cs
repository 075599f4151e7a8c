namespace Vantrel.Game;

/// <summary>The links from the home page to other pages, shared by all layouts of the home page.</summary>
public abstract partial class HomeControllerBase
{
    const string FreeGlintcoinsDotKey = "can_free_glintcoins_button_throbe";

    /// <summary>
    /// Opens the page for joining a league. A manager who has lost their place during a long absence can reclaim it
    /// instead.
    /// </summary>
    protected void JoinLeague() =>
        Game.Go(Game.Manager.LeagueQualificationPending ? new ToLeagueJoin() : new ToReclaimLeague());

    protected void OpenFriends() => Game.Go(new ToFriends());

    /// <summary>Whether the manager has never opened the page about free Glintcoins.</summary>
    protected bool HasFreeGlintcoinsNews => Game.Preferences.GetInt(FreeGlintcoinsDotKey, 1) == 1;

    protected void OpenFreeGlintcoins(PressableArea tile)
    {
        Game.Events.LogSalesEvent("DASHBOARD_FREE_GLINTCOINS_CLICKED");
        OpenAndClear(tile, FreeGlintcoinsDotKey, () => Game.Go(new ToFreeGlintcoins()));
    }

    /// <summary>
    /// Opens a page and removes the red dot from the control that leads to it. The dot may return the next time the
    /// game starts.
    /// </summary>
    protected void OpenAndClear(PressableArea control, string newsKey, Action openPage)
    {
        Game.Preferences.SetInt(newsKey, 0);
        control.HasNews = false;
        openPage();
    }

    protected bool HasAuctionNews =>
        !Game.Home.HasSeenAuctions && Data!.Tasks.Exists(task => task.Type == TaskKind.PlayerForSale);

    protected void OpenAuctions(PressableArea tile)
    {
        if (!Game.CheckUnlocked(new ToAuctions()))
            return;
        Game.Home.HasSeenAuctions = true;
        tile.HasNews = false;
        Game.Events.LogForNewManager("DASHBOARD_AUCTION_CLICKED");
        Game.Events.Log("auction dashboard_auction_clicked");
        Game.Go(new ToAuctions());
    }

    /// <param name="collects">See <see cref="ToDailyGoals"/>.</param>
    protected void OpenDailyGoals(bool collects = false) =>
        Game.OpenPopup(new ToDailyGoals(IsFromTutorial: !Game.Manager.IsExperienced, collects));

    protected void CollectReward(DashboardTask task, Node coin, Action paid) =>
        TaskReward.CollectReward(this, task, coin, () =>
        {
            // stops the assistant from pointing at a reward that has already been collected
            guidance?.Stop();
            paid();
        });

    void WireCups()
    {
        var cups = View.Cups;
        Wire(cups.AllianceCup, new ToAllianceCup());
        Wire(cups.WorldCup, new ToFantasyLeague(DefaultTab: ""), "DASHBOARD_WORLD_CUP_CLICKED", onlyNew: true);
        Wire(cups.YouthCup, new ToYouthCup(), "DASHBOARD_U20_CUP_CLICKED", onlyNew: true);
        Wire(cups.IndependenceCup, new ToIndependenceCup(), "DASHBOARD_INDEPENDENCE_CUP_CLICKED");
        cups.ChallengerCup.Pressed = () => OpenChallengerCup(Data!.ChallengerCupOffer);
    }

    void OpenChallengerCup(CupOffer cup)
    {
        Game.Events.Log("CHAMPIONS_CUP_CLICKED");
        if (cup.Redirection == "browser")
            Game.Server.OpenLink(cup.Path);
        else if (cup.CanViewCup)
            Game.Go(new ToChallengerCup());
        else
            ShowCupOffer(cup);
    }

    void ShowCupOffer(CupOffer cup) =>
        Run(async () =>
        {
            Game.Preferences.LastAnnouncedCup = cup.IconId;
            await Game.OpenPopup(new ToChallengerCupPopup(cup)).UntilClosed();
            // the manager may have registered for the cup, which changes the home page
            Refresh();
        });
}
