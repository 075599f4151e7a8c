using System.Text.Json.Serialization;

namespace Vantrel.Game;

[Page("NewDashboardPage", "Home", Icon.HomeVariant, Tab = Tab.Home)]
public sealed record ToHome(
    bool FromLandingPage = false,
    [property: JsonPropertyName("is_from_ftue")] bool IsFromTutorial = false,
    bool ShowQuest = false,
    bool ShowHandPointerViaDailyQuest = false,
    int ShowPendingRequests = -1,
    bool OpenAlliancePage = false,
    bool ShowFacebookFriendPopup = false,
    int ChatBoxId = -1,
    bool OpenShop = false
) : Route;

/// <summary>
/// The base class for the controllers of the home page. Shows the stored dashboard document immediately, and requests a
/// newer one. Requests another document whenever the manager's data changes or a countdown on the page ends. Derived
/// classes decide what is shown, and how.
/// </summary>
public abstract partial class HomeControllerBase(HomeView view) : PageController<HomeView, ToHome>(view)
{
    /// <summary>
    /// The number of seconds between attempts to reach the manager's usual server while a server on this machine
    /// replaces it.
    /// </summary>
    const int SearchInterval = 60;

    /// <summary>
    /// The number of seconds that news is held back after a match has started, so that the manager can start watching.
    /// </summary>
    const int MatchStartSeconds = 12;

    /// <summary>
    /// The value of <see cref="HomeDocument.CurrentSession"/> once the home page has been opened in this run of the
    /// game.
    /// </summary>
    const int OpenedSession = 2;

    Routine? refreshRoutine;

    /// <summary>When the current match has started, on the screen's real-time clock.</summary>
    double matchStartedAt = double.NegativeInfinity;

    /// <summary>
    /// The page needs the manager's attention only if one of the club's matches is about to start or end, or has just
    /// started.
    /// </summary>
    public override Attention Attention
    {
        get
        {
            bool hasMatchJustStarted = Game.Screen!.Time.Real - matchStartedAt < MatchStartSeconds;
            return View.IsMatchUrgent || hasMatchJustStarted ? Attention.Some : Attention.None;
        }
    }

    /// <summary>The dashboard document that the page shows. Null until one has been loaded.</summary>
    protected DashboardData? Data { get; private set; }

    /// <summary>Whether the home page hasn't been shown yet in this run of the game.</summary>
    protected bool IsFirstVisit => Game.Home.CurrentSession < OpenedSession;

    protected abstract void Wire();

    protected abstract void Show(DashboardData data);

    /// <summary>Shows whether a kit for a won match is waiting to be opened.</summary>
    protected abstract void Show(VictoryKitData kit);

    protected override void OnStart()
    {
        Wire();
        WireCups();
        ShowStoredDocument();
        Subscribe(Rooms.OfManager(Game.Manager.UserId), Refresh);
        Game.Home.Invalidated += RefreshIfVisible;
        if (Game.Device.FallbackServer is { IsActive: true })
            Run(AwaitWantedServer);

        OpenRequestedPages();
        if (Args.FromLandingPage || Args.IsFromTutorial)
            Game.ShowUnseenKit();
        if (Args.FromLandingPage)
            Run(OpenShopAutomatically);
    }

    /// <summary>Shows the last dashboard document at once, while a new one is being requested.</summary>
    void ShowStoredDocument()
    {
        Data = Game.Home.Data;
        if (Data == null)
            return;
        RepeatUnfinishedLessons(Data);
        ShowHome(Data);
        RestoreFocus();
    }

    /// <summary>
    /// If the manager uses the keyboard, focuses the node that had the focus when they left the home page.
    /// </summary>
    void RestoreFocus()
    {
        var focus = RootView.Screen!.Focus;
        if (Game.Home.LastFocused is not { } name || !focus.IsFromKeyboard)
            return;
        if (View.FindDeep(name) is { Focusable: true, IsVisible: true } lastFocused)
            focus.Set(lastFocused);
    }

    protected override void OnClosed()
    {
        Game.Home.Invalidated -= RefreshIfVisible;
        Game.Home.LastFocused = View.LastFocused?.Name;
    }

    /// <summary>
    /// Requests a new dashboard document if the page is visible. A hidden page does so when the manager comes back to
    /// it.
    /// </summary>
    void RefreshIfVisible()
    {
        if (View.IsVisible)
            Refresh();
    }

    protected override void OnResumed()
    {
        OpenRequestedPages();
        Refresh();
    }

    /// <summary>Opens the pages that the route's arguments ask for, such as the list of requests or a chat.</summary>
    void OpenRequestedPages()
    {
        if (Args.ShowPendingRequests == 1)
            Game.Go(new ToNotifications(ToNotifications.Requests));
        if (Args.OpenShop)
            Run(OpenShopAutomatically);
        if (Args.ChatBoxId > 0)
            Game.Go(new ToChats(Args.ChatBoxId));
        if (Args.ShowQuest)
            OpenDailyGoals(collects: true);
        if (Args.ShowHandPointerViaDailyQuest)
            Game.Assistant.PointAt(View.PlayNow, Direction.DownLeft);
        if (Args.OpenAlliancePage)
            Game.Go(new ToAllianceCup());
        if (Args.ShowFacebookFriendPopup && Data is { IsFacebookConnected: true })
            OpenFriends();
        bool hasFirstSteps = Game.Manager is { ManagerLevel: 1, OpenChecklistItemCount: > 0 };
        if (hasFirstSteps && Game.Preferences.HasFoundedClubHere)
            Run(Welcome);
    }

    /// <summary>
    /// Requests a new dashboard document immediately, and again whenever a countdown on the page ends.
    /// </summary>
    protected void Refresh()
    {
        refreshRoutine?.Stop();
        refreshRoutine = Run(async () =>
        {
            await LoadDocument();
            while (Data != null && HomeDocument.GetSecondsUntilNews(Data) is { } seconds)
            {
                await Countdown(seconds);
                await LoadDocument();
            }
        });
    }

    /// <summary>
    /// While a server on this machine replaces the manager's usual one, waits until the usual server can be reached
    /// again. Then offers, only once, to move the club to that server.
    /// </summary>
    async Task AwaitWantedServer()
    {
        const string HasOfferedKey = "wanted_server_found";
        do
        {
            await Countdown(SearchInterval);
            bool isReplaced = Game.Device.FallbackServer is { IsActive: true };
            bool hasOffered = Game.Preferences.GetInt(HasOfferedKey) != 0;
            if (!isReplaced || hasOffered)
                return;
        } while (!await IsWantedServerBack());

        Game.Preferences.SetInt(HasOfferedKey, 1);
        bool isAccepted = await Game.Dialogs.Confirm(
            "Your server is back online",
            "Move your club there, with all its players, and join a league?",
            "Let's go",
            "Later"
        );
        if (isAccepted)
            Game.Go(new ToLeagueJoin());
    }

    /// <summary>
    /// Returns whether the manager's usual server can be reached. Doesn't try while the manager is busy, because the
    /// offer to go there would disturb them.
    /// </summary>
    async Task<bool> IsWantedServerBack()
    {
        bool canOffer = View.IsVisible && !Game.IsOccupied;
        return canOffer && await RootView.Screen!.WaitFor(Game.Server.IsWantedServerBack());
    }

    /// <summary>
    /// Requests a new dashboard document and shows it. An error is only shown if the page is still empty.
    /// </summary>
    async Task LoadDocument()
    {
        bool isFirst = Data == null;
        if (isFirst)
            View.Part.ShowLoading();
        var answer = await Request(ApiHelper.RefreshDashboard(), quiet: true);
        var data = answer == null ? null : Game.Home.Save(answer.DashboardJson);
        if (data == null)
        {
            string reason = Game.Server.UnreachableReason ?? "Your club can't be reached right now.";
            if (isFirst)
                View.Part.ShowMessage(reason, Refresh);
            return;
        }
        if (isFirst)
            Game.Preferences.HasPlayedLadder = data.HasPlayedLadder == 1;
        Data = data;
        ShowHome(data);
        await LoadVictoryKit();
    }

    /// <summary>
    /// Shows a dashboard document, and everything that follows from it: lessons, offers and reminders.
    /// </summary>
    protected virtual void ShowHome(DashboardData data)
    {
        View.Part.ShowContents();
        bool hasMatchStarted = data.SecondsSinceMatchStart >= 0;
        matchStartedAt = hasMatchStarted
            ? Game.Screen!.Time.Real - data.SecondsSinceMatchStart
            : double.NegativeInfinity;
        Show(data);
        Game.Home.CurrentSession = OpenedSession;

        // waits until the manager is free, because a promotion may have to be celebrated first
        if (data.HasJoinedLeagueInMidSeason && !Game.SeenHints.Has(HomeLessons.JoinedInMiddle.Key))
            Run(() => RunWhenIdle(IntroduceLeague));
        PointAtNextStep(data);
        ShowSpecialOffers(data);
        OpenNewOffer();
        new HomeReminders(Game).ScheduleAll(data);
    }

    async Task LoadVictoryKit()
    {
        if (await Request(ApiHelper.GetVictoryKit(), quiet: true) is { } kit)
            Show(kit);
    }

    /// <summary>
    /// Explains the league to a manager whose club has taken over another club's place during the season. Does nothing
    /// if that season has ended.
    /// </summary>
    void IntroduceLeague()
    {
        if (Game.Home.Data is { HasJoinedLeagueInMidSeason: true })
            Game.Assistant.Advise(HomeLessons.JoinedInMiddle, () =>
                Game.Events.Log("DIV_VII_JOINED_LEAGUE_IN_MIDDLE_POPUP_DISMISSED")
            );
    }
}
