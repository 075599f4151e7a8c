namespace Vantrel.Game;

/// <summary>
/// Shows an upcoming match. When the match begins, opens the live match, or the replay if the server has already
/// finished the match. If the match has already begun or ended when this page is opened, this happens immediately.
/// </summary>
public sealed class UpcomingMatchController : BaseController<UpcomingMatchView, ToMatch>
{
    const int WarmUpTextSeconds = 3;
    const int TutorialStep = 3;

    /// <summary>
    /// No news is shown in the last few seconds before the first ball, because it would still cover the match when it
    /// starts.
    /// </summary>
    const int NoNewsSeconds = 15;

    /// <summary>
    /// New managers are sent to the coach only if this much time is left, so that they are back before the first ball.
    /// </summary>
    const int CoachVisitSeconds = 90;
    const double CheckInterval = .2;

    static readonly string[] warmUpTexts =
    [
        "Captains getting ready for the toss",
        "Commentators near the pitch giving the pitch report",
        "Batsmen padding up",
        "Umpires getting dressed",
        "Players warming up",
        "Spectators entering the stadium",
        "Players stretching",
        "Players performing superstitious acts",
        "Players doing catching practice",
    ];

    ChatLink chat = null!;

    /// <summary>
    /// Waits for the match to begin and then, if necessary, until the manager can leave this page. Null while no
    /// upcoming match is shown.
    /// </summary>
    Routine? waiting;
    bool hasBegun;
    double beginsAt = double.MaxValue;

    public override Attention Attention =>
        beginsAt - Game.Screen!.Time.Real < NoNewsSeconds ? Attention.All : base.Attention;

    protected override void OnStart()
    {
        chat = new(this, View.ChatButton);
        Wire(View.LineupButton, new ToLineup(Args.Id));
        // if a popup keeps the manager here after the match has begun, ignore the messages about each ball, and only
        // react to the end
        Subscribe(Rooms.OfMatch(Args.Id), Load, news =>
        {
            if (!hasBegun || news.HasEnded)
                Load();
        });
    }

    protected override void OnResumed() => Load();

    void Load() => Load(View, ApiHelper.GetMatch(Args.Id), OnLoaded);

    /// <summary>Shows the match, or leads to the next page if it has already begun.</summary>
    void OnLoaded(MatchViewPage page)
    {
        var match = page.Match;
        hasBegun = match.HasMatchStarted;
        if (match.Status == MatchStatus.Ended)
            ContinueAfterMatch();
        else if (match.Status == MatchStatus.Forfeited)
            View.Part.ShowMessage(match.DescribeForfeit(), new Button("Back") { Pressed = GoBack });
        else if (match.HasMatchStarted)
            ContinueTo(new ToLiveMatch(Args.Id));
        else
            ShowMatch(page);
    }

    /// <summary>
    /// Leads to the result of the match. A manager who has waited here for the first ball wants to watch the match, so
    /// they get the replay instead.
    /// </summary>
    void ContinueAfterMatch()
    {
        bool hasWaited = waiting != null;
        if (hasWaited)
            ContinueTo(new ToReplay(Args.Id));
        else
            ContinueTo(new ToPlayedMatch(Args.Id) { DontAddLastPageToStack = true });
    }

    /// <summary>
    /// Leads to the next page. A manager who has waited here can first finish what they are doing in a popup, such as
    /// writing in a chat. News stays open above the next page.
    /// </summary>
    void ContinueTo(Route next)
    {
        if (waiting == null)
        {
            Game.Go(next);
            return;
        }
        waiting.Stop();
        waiting = Run(async () =>
        {
            await Game.Screen!.Time.Until(() => !Game.IsOccupied || Game.IsCelebrating, CheckInterval);
            // the manager may have opened another page in the meantime
            if (View.IsVisible)
                Game.GoAutomatically(next);
        });
    }

    void ShowMatch(MatchViewPage page)
    {
        var match = page.Match;
        View.Show(page, Game.Manager.ClubId);
        WireButtons(page);
        if (match.CanSetLineup && ShowsHints)
            Run(() => Explain(match.TimeLeft));
        beginsAt = Game.Screen!.Time.Real + match.TimeLeft;
        waiting?.Stop();
        waiting = Run(() => WaitForStart(match.TimeLeft));
    }

    void WireButtons(MatchViewPage page)
    {
        var match = page.Match;
        WireBookmark(View.BookmarkButton, "Match", match.Id, page.BookmarkId);
        chat.SetChat(match.ChatBoxId, page.UnreadMessages, () => new ToChat(match.ChatBoxId, match.Pairing));
        View.InfoButton.Tip = () => new Hint(match.GetInformation());
        View.HomeLineup.OrderButton.Pressed = () => ShowBowlers(match.HomeTeamName, page.HomeTeamBowlingOrder);
        View.AwayLineup.OrderButton.Pressed = () => ShowBowlers(match.AwayTeamName, page.AwayTeamBowlingOrder);
        View.Cheers.HomeButton.Pressed = () => Run(() => Cheer(match.GetSide(home: true)));
        View.Cheers.AwayButton.Pressed = () => Run(() => Cheer(match.GetSide(home: false)));

        void ShowBowlers(string teamName, List<Player> bowlers) =>
            Show(new BowlingOrderPopup(teamName, bowlers, match.TotalOvers));
    }

    async Task Cheer(MatchSide side)
    {
        bool isSure = await Game.Dialogs.Confirm(
            "Cheer for them?",
            $"Are you sure you want to cheer for {side.Name}? You can only back one side."
        );
        if (!isSure)
            return;
        var response = await Request(ApiHelper.SendCheer(side.TeamId, Args.Id));
        if (response == null)
            return;
        Game.Audio.PlayOneShot(Sounds.CheerForFour);
        Load();
    }

    /// <summary>
    /// Explains the page to new managers, and suggests a visit to the coach if they have coach cards, don't know him
    /// yet, and have enough time.
    /// </summary>
    async Task Explain(int timeLeft)
    {
        Teach(MatchLessons.NextMatch, View, () => Game.Events.LogTutorialStep(TutorialStep));
        bool knowsCoach =
            Game.SeenHints.Has(KitOpening.CoachLessonKey) || Game.SeenHints.Has(MatchLessons.BetterPlayers.Key);
        bool isCoachLocked = Game.LockedUntilLevel(Feature.PersonalCoach) != null;
        if (knowsCoach || isCoachLocked || timeLeft < CoachVisitSeconds)
            return;
        var coachCards = await Request(ApiHelper.GetCoachCards(), quiet: true);
        if (coachCards is { Cards.Count: > 0 })
            Teach(MatchLessons.BetterPlayers, View, PointAtCoach);
    }

    void PointAtCoach()
    {
        if (Game.Frame is { IsMenuOpen: false } frame)
            Game.Assistant.PointAt(frame.ShowMenuTile<ToPersonalCoach>(), Direction.Up, () =>
                Game.Events.LogForNewManager("FTUE_LEFT_MENU_PERSONAL_COACH_CLICKED")
            );
    }

    /// <summary>
    /// Counts down to the first ball, and then shows what is happening at the ground until the match has begun.
    /// </summary>
    async Task WaitForStart(int seconds)
    {
        await Countdown(seconds);
        if (View.IsVisible && Game.IsOccupied)
            Game.Dialogs.ShowToast("The match is starting!");
        Game.Events.LogForNewManager("MATCH_TIMER_VISITED");
        for (int i = 0; ; i++)
        {
            View.Scene.ShowWarmUpText(warmUpTexts[i % warmUpTexts.Length]);
            await RealSeconds(WarmUpTextSeconds);
        }
    }
}
