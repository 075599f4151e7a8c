namespace Vantrel.Game;

/// <summary>
/// Guides a new manager from the home page to the first match, its reward and a league, and later to the gym.
/// </summary>
public abstract partial class HomeControllerBase
{
    const int FirstMatchStep = 5;
    const int DailyQuestStep = 7;

    /// <summary>Requests the usual line-up instead of that of a match.</summary>
    const int UsualLineupId = -1;

    Routine? guidance;

    /// <summary>Marks lessons as unseen if the manager closed the game before doing what they teach.</summary>
    void RepeatUnfinishedLessons(DashboardData data)
    {
        if (!IsFirstVisit || Game.Preferences.HasJoinedLeague)
            return;
        if (data.HasPlayedLadder == 0)
            Game.SeenHints.Remove(HomeLessons.FirstMatch.Key);
        if (data.HasGoalRewardToCollect)
            Game.SeenHints.Remove(HomeLessons.FirstGoals.Key);
        if (data.Team.League == null)
            Game.SeenHints.Remove(HomeLessons.FirstLeague.Key);
    }

    /// <summary>
    /// Shows a new manager the list of first steps, then points at the button that starts a match. A manager who has
    /// skipped the tutorial match is first shown slides that explain the game. After reading them, the manager is taken
    /// to the captain's page instead of the list.
    /// </summary>
    async Task Welcome()
    {
        if (Game.Preferences.HasSkippedTutorialOver)
        {
            Game.Preferences.HasSkippedTutorialOver = false;
            bool hasReadSlides = await ShowWelcomeSlides();
            int captainId = hasReadSlides ? await LoadCaptainId() : 0;
            if (captainId > 0)
            {
                Game.Go(new ToPlayer(captainId));
                return;
            }
        }
        if (TryMarkAsSeen("first_steps_told"))
            await ShowFirstSteps();
    }

    async Task ShowFirstSteps()
    {
        // no lesson about the first match is needed, because the assistant points at the match button once the list is
        // closed
        Game.SeenHints.Add(HomeLessons.FirstMatch.Key);
        await Game.OpenPopup(new ToFirstSteps(IsIntroduced: true)).UntilClosed();
        if (View.IsVisible)
            Game.Assistant.PointAt(View.PlayNow, Direction.DownLeft);
    }

    /// <summary>Returns the ID of the team's captain, or 0 if there is none or the server can't be reached.</summary>
    async Task<int> LoadCaptainId()
    {
        var lineup = await Request(ApiHelper.GetLineup(UsualLineupId), quiet: true);
        return lineup?.BatFirstOrder.CaptainId ?? 0;
    }

    /// <summary>Shows slides that explain the game. Returns whether the manager has read them to the end.</summary>
    async Task<bool> ShowWelcomeSlides()
    {
        var network = Data is { IsFacebookConnected: false } ? Game.Networks.FriendsNetwork : null;
        var slides = Show(new WelcomeGuideView { LastPageButton = network?.CreateButton("Connect with") });
        if (network != null)
            slides.LastPageButton!.Pressed = () => Run(ConnectAndContinue);
        LogTurnedPages(slides);
        await slides.UntilClosed();
        return slides.IsRead;

        async Task ConnectAndContinue()
        {
            bool isConnected = await new NetworkHandler(this).Connect(network);
            if (isConnected)
                slides.NextButton.Press();
        }
    }

    /// <summary>Logs each page that the manager turns to, but only once.</summary>
    void LogTurnedPages(WelcomeGuideView slides)
    {
        var seenPages = new HashSet<int>();
        slides.Pages.Turned += page =>
        {
            bool isFirstTime = seenPages.Add(page);
            if (isFirstTime)
                Game.Events.Log($"GRAPHIC_SLIDE_{page + 1}_SEEN");
        };
    }

    /// <summary>
    /// Points at what a new manager should do next: first at the steps that lead to a league, later at the gym.
    /// </summary>
    void PointAtNextStep(DashboardData data)
    {
        guidance?.Stop();
        if (!Game.Preferences.HasFoundedClubHere)
            return;
        if (!Game.Preferences.HasJoinedLeague)
        {
            guidance = Run(() => RunWhenIdle(() => GuideToLeague(data)));
            return;
        }
        bool hasBeenGuided = !Game.Manager.IsExperienced && Game.SeenHints.Has(HomeLessons.FirstMatch.Key);
        if (hasBeenGuided || Game.SeenHints.AreRepeated)
            guidance = Run(() => RunWhenIdle(() => GuideToGym(data)));
    }

    /// <summary>
    /// Calls <paramref name="action"/> once the manager is idle. Waits until all news has been shown, because news
    /// can't appear while the assistant is pointing at something. Also waits while the pointer is moving, because the
    /// manager may be about to press something.
    /// </summary>
    /// <param name="idleSeconds">The number of seconds that must have passed since the manager's last input.</param>
    protected async Task RunWhenIdle(Action action, double idleSeconds = 0)
    {
        var screen = RootView.Screen!;
        bool isIdle;
        do
        {
            await RootView.UntilShown();
            var previousPosition = screen.Pointer.Position;
            await RealSeconds(.2);
            bool isPointerMoving = screen.Pointer.Position != previousPosition;
            bool hasRecentInput = screen.Time.Real - screen.LastInputAt < idleSeconds;
            isIdle = Game.IsManagerIdle && !isPointerMoving && !hasRecentInput;
        } while (!isIdle || !CanInterrupt);
        action();
    }

    bool CanInterrupt => View.IsVisible && Game.Attention == Attention.None && !Game.HasNews;

    void GuideToLeague(DashboardData data)
    {
        bool hasPlayedLadder = data.HasPlayedLadder == 1;
        // a manager who has continued an interrupted first match no longer needs the lesson about it
        if (hasPlayedLadder)
            Game.SeenHints.Add(HomeLessons.FirstMatch.Key);
        if (TeachStep(HomeLessons.FirstMatch, FirstMatchStep))
            return;
        if (data.HasGoalRewardToCollect && TeachStep(HomeLessons.FirstGoals, DailyQuestStep))
            return;
        // the next lesson only requires that a match has been played, because there may have been no reward to collect
        if (!hasPlayedLadder || data is not { Team.League: null })
            return;
        // marks the lesson as unseen again, so that it is repeated if the manager comes back without having joined a
        // league
        Teach(HomeLessons.FirstLeague, View, () => Game.SeenHints.Remove(HomeLessons.FirstLeague.Key));
    }

    /// <summary>Gives a lesson, and logs a step of the tutorial when the manager has gone through it.</summary>
    /// <param name="step">The number of this step in the server's record of the manager's progress.</param>
    bool TeachStep(Lesson<HomeView> lesson, int step) => Teach(lesson, View, () => Game.Events.LogTutorialStep(step));

    /// <summary>
    /// Points at the gym once it is unlocked. The auctions need no lesson, because the server invites the manager to
    /// them.
    /// </summary>
    void GuideToGym(DashboardData data)
    {
        if (data.PlayerUpgradeButtonData.Type == "GYM")
            Teach(HomeLessons.GymIsOpen, View);
    }
}
