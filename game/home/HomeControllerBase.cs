namespace Vantrel.Game;

[Page("NewDashboardPage", "Home", Icon.HomeVariant, Tab = Tab.Home)]
public sealed record ToHome(
    bool FromLandingPage = false, bool IsFromFtue = false, bool ShowQuest = false, bool ShowHandPointerViaDailyQuest = false,
    int ShowPendingRequests = -1, bool OpenAlliancePage = false, bool ShowFacebookFriendPopup = false, int ChatBoxId = -1,
    bool OpenShop = false) : Route;

/// <summary>
/// The manager's home page. It shows the stored document at once, and a newer one as soon as the server has sent it. It requests the document
/// again when the manager's data has changed, or when a countdown on the page has ended. Derived classes decide what is shown, and how.
/// </summary>
public abstract partial class HomeControllerBase(HomeView view) : PageController<HomeView, ToHome>(view)
{
    /// <summary>The number of seconds between attempts to reach the server that this machine temporarily replaces.</summary>
    const int SearchInterval = 60;

    /// <summary>The number of seconds after the start of a match in which other news waits, so that the manager can watch the match.</summary>
    const int MatchStartSeconds = 12;

    /// <summary>None, unless a match of the club is about to begin or to end, or has just begun.</summary>
    public override Attention Attention => View.IsMatchOn || Game.Screen!.Time.Real - matchStartedAt < MatchStartSeconds ? Attention.Some : Attention.None;

    /// <summary>The document that the page shows. Null until there is one.</summary>
    protected DashboardData? Data { get; private set; }

    Routine? refreshRoutine;
    double matchStartedAt = double.NegativeInfinity;

    protected abstract void Wire();

    /// <summary>Shows a new document.</summary>
    protected abstract void Show(DashboardData data);

    /// <summary>Shows whether a kit for a won match is waiting to be opened.</summary>
    protected abstract void Show(VictoryKitData kit);

    protected override void OnStart()
    {
        Wire();
        WireCups();
        Data = Game.Home.Data;
        if (Data != null)
        {
            RepeatUnfinishedLessons(Data);
            ShowHome(Data);
            if (Game.Home.LastFocused is { } name && RootView.Screen!.Focus.IsFromKeyboard && View.FindDeep(name) is { Focusable: true, IsVisible: true } known)
                RootView.Screen.Focus.Set(known);
        }
        Subscribe(Rooms.OfManager(Game.Manager.UserId), Refresh);
        Game.Home.Invalidated += RefreshIfVisible;
        if (Game.Device.FallbackServer is { IsActive: true }) Run(AwaitWantedServer);
        OpenRequestedPages();
        if (Args.FromLandingPage || Args.IsFromFtue) Game.ShowUnseenKit();
        if (Args.FromLandingPage) Run(OpenShopOfTheDay);
    }

    protected override void OnClosed()
    {
        Game.Home.Invalidated -= RefreshIfVisible;
        Game.Home.LastFocused = View.LastFocused?.Name;
    }

    /// <summary>Requests a new document if the page is visible. If it isn't, that happens when the manager comes back.</summary>
    void RefreshIfVisible()
    {
        if (View.IsVisible) Refresh();
    }

    protected override void OnResumed()
    {
        OpenRequestedPages();
        Refresh();
    }

    /// <summary>Opens what the page's arguments ask for, such as the requests or a chat.</summary>
    void OpenRequestedPages()
    {
        if (Args.ShowPendingRequests == 1) Game.Go(new ToNotifications(ToNotifications.Requests));
        if (Args.OpenShop) Run(OpenShopOfTheDay);
        if (Args.ChatBoxId > 0) Game.Go(new ToChats(Args.ChatBoxId));
        if (Args.ShowQuest) OpenDailyQuest();
        if (Args.ShowHandPointerViaDailyQuest) Game.Assistant.PointAt(View.PlayNow, Direction.DownLeft);
        if (Args.OpenAlliancePage) Game.Go(new ToAllianceWorldCup());
        if (Args.ShowFacebookFriendPopup && Data is { IsFacebookConnected: true }) OpenFriends();
        if (Game.Preferences.HasFoundedClubHere && Game.Manager is { ManagerLevel: 1, ChecklistCounter: > 0 }) Run(Welcome);
    }

    /// <summary>Requests a new document, now and whenever a countdown on the page has ended.</summary>
    protected void Refresh()
    {
        refreshRoutine?.Stop();
        refreshRoutine = Run(async () =>
        {
            await LoadDocument();
            while (Data != null && HomeDocument.SecondsUntilNews(Data) is { } seconds)
            {
                await Countdown(seconds);
                await LoadDocument();
            }
        });
    }

    /// <summary>
    /// While this machine temporarily replaces another server, waits until that server can be reached again, and tells the manager once.
    /// </summary>
    async Task AwaitWantedServer()
    {
        const string WantedServerFound = "wanted_server_found";
        do
        {
            await Countdown(SearchInterval);
            if (Game.Device.FallbackServer is not { IsActive: true } || Game.Preferences.GetInt(WantedServerFound) != 0) return;
        }
        while (!View.IsVisible || Game.IsOccupied || !await RootView.Screen!.WaitFor(Game.Server.IsWantedServerBack()));
        Game.Preferences.SetInt(WantedServerFound, 1);
        if (await Game.Dialogs.Confirm("Your server is back", "Take your club there, with all that you have done, and join a league?", "Let's go", "Later"))
            Game.Go(new ToLeagueJoin());
    }

    /// <summary>Requests a new document and shows it. An error is only shown if the page is still empty.</summary>
    async Task LoadDocument()
    {
        bool isFirst = Data == null;
        if (isFirst) View.Part.ShowLoading();
        var answer = await Request(ApiHelper.RefreshDashboard(), quiet: true);
        if (answer != null && Game.Home.Save(answer.DashboardDataJsonFormat) is { } data)
        {
            if (isFirst) Game.Preferences.HasPlayedLadder = data.FirstPlayedLadderF5 == 1;
            Data = data;
            ShowHome(data);
            await LoadVictoryKit();
        }
        else if (isFirst) View.Part.ShowMessage(Game.Server.UnreachableReason ?? "Your club can't be reached right now.", Refresh);
    }

    protected virtual void ShowHome(DashboardData data)
    {
        View.Part.ShowContents();
        matchStartedAt = data.MatchOnFor < 0 ? double.NegativeInfinity : Game.Screen!.Time.Real - data.MatchOnFor;
        Show(data);
        Game.Home.CurrentSession = 2;
        // the promotion is celebrated first
        if (data.CanShowJoinedLeagueInMiddlePopup && !Game.SeenHints.Has(HomeLessons.JoinedInMiddle.Key)) Run(() => RunWhenIdle(IntroduceLeague));
        PointAtNextStep(data);
        ShowSpecialOffers(data);
        OpenNewOffer();
        new HomeReminders(Game).ScheduleAll(data);
    }

    async Task LoadVictoryKit()
    {
        if (await Request(ApiHelper.GetVictoryKit(), quiet: true) is { } kit) Show(kit);
    }

    /// <summary>
    /// Explains the league to a manager whose club has taken over the place of another one during the season, unless that season has ended by now.
    /// </summary>
    void IntroduceLeague()
    {
        if (Game.Home.Data is { CanShowJoinedLeagueInMiddlePopup: true })
            Game.Assistant.Advise(HomeLessons.JoinedInMiddle, () => Game.Events.Log("DIV_VII_JOINED_LEAGUE_IN_MIDDLE_POPUP_DISMISSED"));
    }
}
