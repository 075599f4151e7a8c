namespace Vantrel.Game;

/// <summary>Guides a new manager from the home page to the first match, its reward and a league, and later to the gym when it opens.</summary>
public abstract partial class HomeController
{
    const int StepToMatch = 5, StepToQuests = 7;

    Routine? leading;

    /// <summary>Marks the lessons as unseen whose steps the manager hadn't done yet when they closed the game.</summary>
    void ForgetOpenSteps(DashboardData data)
    {
        if (Game.Home.CurrentSession > 1 || Game.Preferences.HasFoundLeague) return;
        if (data.FirstPlayedLadderF5 == 0) Game.Told.TakeBack(HomeLessons.FirstMatch.Told);
        if (data.ShowQuestIndicator) Game.Told.TakeBack(HomeLessons.FirstGoals.Told);
        if (data.Team.League == null) Game.Told.TakeBack(HomeLessons.FirstLeague.Told);
    }

    /// <summary>
    /// Shows a new manager the list of first steps, then points at the button that starts a match. A manager who has skipped the tutorial match
    /// first reads the slides that explain the game, and is taken to the page of their captain.
    /// </summary>
    async Task Welcome()
    {
        if (Game.Preferences.HasSkippedFinal)
        {
            Game.Preferences.HasSkippedFinal = false;
            if (await HasReadSlides() && await Request(ApiHelper.MatchSetOrder(-1), quiet: true) is { MatchOrder.CaptainId: > 0 and var captain })
            {
                Game.Go(new ToPlayer(captain));
                return;
            }
        }
        if (!IsFirstTime("first_steps_told")) return;
        // the hand that appears after the list replaces this lesson
        Game.Told.Add(HomeLessons.FirstMatch.Told);
        await Game.Open(new ToFirstSteps(IsIntroduced: true)).Left();
        if (View.Shown) Game.Assistant.PointAt(View.PlayNow, Direction.DownLeft);
    }

    async Task<bool> HasReadSlides()
    {
        var network = Data is { IsFacebookConnected: false } ? Game.Networks.OfFriends : null;
        var (slides, seen) = (Show(new FirstSlidesView { Besides = network?.Button("Connect with") }), new HashSet<int>());
        // the next slide follows as soon as the account is connected
        if (network != null) slides.Besides!.Pressed = () => Run(async () =>
        {
            if (await new NetworkDesk(this).Connect(network)) slides.NextButton.Press();
        });
        slides.Pages.Turned += page =>
        {
            if (seen.Add(page)) Game.Events.Log($"GRAPHIC_SLIDE_{page + 1}_SEEN");
        };
        await slides.Left();
        return slides.IsRead;
    }

    /// <summary>Points at the next step that a manager has to do. Each follows when the one before has been done.</summary>
    void PointAtNextStep(DashboardData data)
    {
        leading?.Stop();
        if (!Game.Preferences.HasFoundedHere) return;
        if (!Game.Preferences.HasFoundLeague) leading = Run(() => WhenFree(() => LeadToLeague(data)));
        else if (Game.Told.IsWanted || !Game.Manager.IsExperienced && Game.Told.Has(HomeLessons.FirstMatch.Told))
            leading = Run(() => WhenFree(() => LeadToGym(data)));
    }

    /// <summary>
    /// Calls <paramref name="lead"/> as soon as the manager is free. News comes first, because it would otherwise have to wait until the manager
    /// has pressed what they are shown. A moving pointer delays the call too, since the manager may be about to press something else.
    /// </summary>
    /// <param name="peace">The number of seconds for which the manager must have pressed nothing.</param>
    protected async Task WhenFree(Action lead, double peace = 0)
    {
        var screen = Page.Screen!;
        SKPoint hand;
        do
        {
            await Page.UntilShown();
            hand = screen.Pointer.At;
            await RealSeconds(.2);
        }
        while (!IsFree || !Game.IsAtRest || screen.Pointer.At != hand || screen.Time.Real - screen.UsedAt < peace);
        lead();
    }

    bool IsFree => View.Shown && Game.Attention == Attention.None && !Game.HasNews;

    void LeadToLeague(DashboardData data)
    {
        // the manager may have played the first match by continuing an interrupted one
        if (data.FirstPlayedLadderF5 == 1) Game.Told.Add(HomeLessons.FirstMatch.Told);
        if (Lead(HomeLessons.FirstMatch, StepToMatch)) return;
        if (data.ShowQuestIndicator && Lead(HomeLessons.FirstGoals, StepToQuests)) return;
        // there may be no reward to collect: the match was lost, or its reward has been collected already
        if (data is not { FirstPlayedLadderF5: 1, Team.League: null }) return;
        // a manager who comes back without having joined a league is shown the lesson again
        Teach(HomeLessons.FirstLeague, View, () => Game.Told.TakeBack(HomeLessons.FirstLeague.Told));
    }

    /// <param name="step">The number under which the server counts this first step.</param>
    bool Lead(Lesson<HomeView> lesson, int step) => Teach(lesson, View, () => Game.Events.MarkFtueStep(step));

    /// <summary>Points at the gym when it has opened. The auctions need no such lesson, because the server itself invites the manager to them.</summary>
    void LeadToGym(DashboardData data)
    {
        if (data.PlayerUpgradeButtonData.Type == "GYM") Teach(HomeLessons.GymIsOpen, View);
    }
}
