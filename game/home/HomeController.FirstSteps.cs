namespace Vantrel.Game;

/// <summary>Leads a new manager from home to his first match, to what it brings, and to a league; then to the gym, when it opens.</summary>
public abstract partial class HomeController
{
    const int StepToMatch = 5, StepToQuests = 7;

    Routine? leading;

    /// <summary>What the manager was shown before he closed the game, and hasn't done yet, is new again.</summary>
    void ForgetOpenSteps(DashboardData data)
    {
        if (Game.Home.CurrentSession > 1 || Game.Preferences.HasFoundLeague) return;
        if (data.FirstPlayedLadderF5 == 0) Game.Told.TakeBack(HomeLessons.FirstMatch.Told);
        if (data.ShowQuestIndicator) Game.Told.TakeBack(HomeLessons.FirstGoals.Told);
        if (data.Team.League == null) Game.Told.TakeBack(HomeLessons.FirstLeague.Told);
    }

    /// <summary>
    /// A new manager gets a list of what to do, and a hand that points at the first thing. Who knows nothing of matches yet is told of them before, and led
    /// to his captain.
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
        // he has been shown the way to the match then
        Game.Told.Add(HomeLessons.FirstMatch.Told);
        await Game.Open(new ToFirstSteps(IsIntroduced: true)).Left();
        if (View.Shown) Game.Assistant.PointAt(View.PlayNow, Direction.DownLeft);
    }

    async Task<bool> HasReadSlides()
    {
        var network = Data is { IsFacebookConnected: false } ? Game.Networks.OfFriends : null;
        var (slides, seen) = (Show(new FirstSlidesView { Besides = network?.Button("Connect with") }), new HashSet<int>());
        // who has connected himself goes on at once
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

    /// <summary>One thing after the other, each when the one before has been done.</summary>
    void PointAtNextStep(DashboardData data)
    {
        leading?.Stop();
        if (!Game.Preferences.HasFoundedHere) return;
        if (!Game.Preferences.HasFoundLeague) leading = Run(() => WhenFree(() => LeadToLeague(data)));
        else if (Game.Told.IsWanted || !Game.Manager.IsExperienced && Game.Told.Has(HomeLessons.FirstMatch.Told))
            leading = Run(() => WhenFree(() => LeadToGym(data)));
    }

    /// <summary>
    /// News comes first, and would wait for him to press what he is shown. So does whatever he is about to press: his hand is on its way there.
    /// </summary>
    /// <param name="peace">Seconds for which he has to have pressed nothing.</param>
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
        // he may have gone on with a match that was cut off
        if (data.FirstPlayedLadderF5 == 1) Game.Told.Add(HomeLessons.FirstMatch.Told);
        if (Lead(HomeLessons.FirstMatch, StepToMatch)) return;
        if (data.ShowQuestIndicator && Lead(HomeLessons.FirstGoals, StepToQuests)) return;
        // a lost match brings nothing to collect, and some have collected already what they have won
        if (data is not { FirstPlayedLadderF5: 1, Team.League: null }) return;
        // who has gone there and comes back without a league is shown the way once more
        Teach(HomeLessons.FirstLeague, View, () => Game.Told.TakeBack(HomeLessons.FirstLeague.Told));
    }

    /// <param name="step">As the server counts the first steps.</param>
    bool Lead(Lesson<HomeView> lesson, int step) => Teach(lesson, View, () => Game.Events.MarkFtueStep(step));

    /// <summary>To the auctions the server invites him itself.</summary>
    void LeadToGym(DashboardData data)
    {
        if (data.PlayerUpgradeButtonData.Type == "GYM") Teach(HomeLessons.GymIsOpen, View);
    }
}
