namespace Vantrel.Game;

[Page(PageNames.Gym, "Gym", Icon.Dumbbell, Feature = Feature.Gym)]
[InMenu(MenuSection.Upgrade, 2, "GYM_BUTTON_CLICKED")]
public sealed record ToGym : Route;

/// <summary>
/// The gym page, where sessions make players fitter. Sessions are shown immediately, but sent to the server in batches.
/// </summary>
public sealed class GymController : BaseController<GymView, ToGym>
{
    const int MinLoggedLevel = 3;
    const int MaxHelpLevel = 4;

    /// <summary>If there has been no session for this number of seconds, the button counts as released.</summary>
    const double ReleaseSeconds = .5;

    const string LessonSeenKey = "seen_gym_page_vessi_after_5_gym_sessions";

    const double TwoHours = 7200;

    /// <summary>
    /// How many seconds before the next league match the last sessions are sent, so that they still count for the
    /// match.
    /// </summary>
    const double ReportLeadSeconds = 2;

    /// <summary>Stands for the offer to earn money in a five-over match.</summary>
    const string FiveOverOffer = "money";

    // a press on the link for members is logged twice: for all managers as a step towards a purchase, and again for new
    // managers
    const string SalesLinkEvent = "CORVY_GYM_CLICKED";
    const string NewManagerLinkEvent = "GYM_CORVY_CLICKED";

    const string FullSlotsReminder = "GYM_SLOTS_REFILLED";
    const string UnusedSlotsReminder = "GYM_SLOTS_REFILLED_REMINDER";

    GymPageData data = new();

    /// <summary>The data as it was when the manager opened the page.</summary>
    GymPageData initialData = new();
    PendingGymSessions sessions = null!;
    Routine? reportRoutine;
    bool isLeft,
        isPreparationShown;

    /// <summary>Whether the server has announced a change since the data was requested.</summary>
    bool isOutdated;

    /// <summary>The part of the club's money that is reserved for its bids on players.</summary>
    long reservedMoney;

    /// <summary>
    /// The last message, or <see cref="FiveOverOffer"/>. It isn't repeated while the button is held down.
    /// </summary>
    string lastMessage = "";
    double lastPressedAt;

    /// <summary>When the next league match starts, in seconds on the screen's real-time clock.</summary>
    double matchStartsAt;

    GymSlots Slots => data.Slots;
    bool IsFit => data.IsFit(View.Player);

    /// <summary>Whether newer data can be shown: the page is open, and the server knows about all sessions.</summary>
    bool CanUpdate => !isLeft && View.Part.HasContents && sessions.IsEmpty;

    protected override void OnStart()
    {
        sessions = new(Game);
        // a disabled button is also handled, to explain why there can be no session
        View.SessionButton.Pressed = OnSessionPressed;
        View.SessionButton.DisabledPressed = OnSessionPressed;
        View.Stage.InfoButton.Pressed = () => Show(new PlayerPopup(View.Player));
        WireHints();
        Wire(View.MembersLink, ShowMemberFeatures, NewManagerLinkEvent, onlyNew: true);
        View.NextSlotTimer.EveryTickCallback = View.UpdateRefill;
        View.NextSlotTimer.TimerCompleteCallback = RefillSlot;
        Run(LoadPage);
        Run(ReportWhenHidden);
        Subscribe(Rooms.OfManager(Game.Manager.UserId), () =>
        {
            isOutdated = true;
            UpdateMoney();
            return RefreshIfOutdated();
        });
    }

    void ShowMemberFeatures()
    {
        Game.Events.LogSalesEvent(SalesLinkEvent);
        Game.Go(new ToMemberFeatures(MemberFeatureGroup.Gym, "Gym_page"));
    }

    void WireHints()
    {
        View.HelpButton.Tip = () =>
        {
            Game.Events.LogForNewManager("GYM_TOOLTIP_CLICKED");
            return new Hint(
                "A session makes a player fitter, and a fit player plays better. You get new sessions over time."
            );
        };
        ExplainLevel(View.Stage.CurrentLevel, "GYM_CURRENT_FITNESS_CLICKED");
        ExplainLevel(View.Stage.NextLevel, "GYM_NEXT_FITNESS_CLICKED");

        void ExplainLevel(FitnessLevelLabel label, string eventName) =>
            label.Tip = () =>
            {
                Game.Events.LogForNewManager(eventName);
                return LevelHint.ExplainFitness(label.Level.Name);
            };
    }

    protected override void OnResumed() => Run(LoadPage);

    protected override void OnClosed() => OnLeft();

    /// <summary>
    /// Sends the sessions to the server whenever the page is hidden, not just when it is closed, because other pages
    /// show their effect.
    /// </summary>
    async Task ReportWhenHidden()
    {
        while (true)
        {
            await View.UntilHidden();
            OnLeft();
            await View.UntilShown();
            isLeft = false;
        }
    }

    void OnLeft()
    {
        if (isLeft)
            return;
        isLeft = true;
        reportRoutine?.Stop();
        // use Game.Run, which continues after this page has closed, so that the next page can show the rewards for the
        // sessions
        Game.Run(async () =>
        {
            if (await sessions.Send() is { } answer)
                Game.Server.HandleResponse(answer, showErrorToast: false);
        });
        ScheduleReminders();
    }

    /// <summary>
    /// Loads the page. Sessions that the server doesn't know yet are sent first, so that the response includes their
    /// effect.
    /// </summary>
    async Task LoadPage()
    {
        await sessions.Send();
        Load(View, ApiHelper.GetGymPageData(), OnLoaded);
    }

    void OnLoaded(GymPageData page)
    {
        initialData = page;
        SetData(page);
        if (data.IsLocked)
        {
            View.Part.ShowMessage("The gym opens soon.", icon: Icon.Dumbbell);
            return;
        }
        if (Game.Manager.ManagerLevel >= MinLoggedLevel)
            Game.Events.LogForNewManager("GYM_PAGE_VISITED");
        UpdateView();
        if (ShowsHints && View.NextLevel != null && View.SessionButton.Enabled)
            Teach(DevelopmentLessons.Gym, View, () => Game.Assistant.PointAt(View.SessionButton, Direction.Down));
    }

    void SetData(GymPageData page)
    {
        data = page;
        reservedMoney = Game.Manager.Money - page.AvailableMoney;
        isOutdated = false;
        matchStartsAt = RootView.Screen!.Time.Real + page.Preparation.SecondsUntilMatch;
    }

    void UpdateView()
    {
        ScheduleReminders();
        View.MembersLink.Active = !Game.Manager.IsMember;
        View.NextSlotTimer.TimeLeft = Math.Max(1, Slots.SecondsUntilNextSlot);
        View.Show(data, reservedMoney);
    }

    /// <summary>
    /// Reloads outdated data, for example after a match that has tired the players. Does nothing while there are unsent
    /// sessions, because the response wouldn't include them.
    /// </summary>
    async Task RefreshIfOutdated()
    {
        if (!isOutdated || !CanUpdate)
            return;
        var page = await Request(ApiHelper.GetGymPageData(), quiet: true, refused: _ => { });
        if (page == null || page.IsLocked || !sessions.IsEmpty)
            return;
        SetData(page);
        View.Part.UpdateContents(UpdateView);
    }

    /// <summary>
    /// Updates the club's money, which also changes through matches. Does nothing while there are unsent sessions,
    /// because the server doesn't know their cost yet.
    /// </summary>
    void UpdateMoney()
    {
        if (!CanUpdate)
            return;
        data.AvailableMoney = Game.Manager.Money - reservedMoney;
        ShowMoney();
        View.UpdateSlots();
    }

    void ShowMoney() => Game.Frame?.PurseOf(Currency.Money).CountTo(Game.Manager.Money, .15f);

    async Task SendSessions()
    {
        var answer = await sessions.Send();
        // only updates the money, because other rewards for the sessions are shown when the manager leaves the page
        if (answer?.CurrentUserData is { IsGuest: false } manager && sessions.IsEmpty)
            Game.Manager.Money = manager.Money;
        UpdateMoney();
        if (!isLeft)
            Run(RefreshIfOutdated);
    }

    void RefillSlot()
    {
        View.NextSlotTimer.TimeLeft = Math.Max(1, Slots.SecondsPerSlot);
        if (Slots.FreeSlots < Slots.TotalSlots)
            Slots.FreeSlots++;
        View.UpdateSlots();
    }

    void OnSessionPressed()
    {
        double now = RootView.Screen!.Time.Real;
        if (now - lastPressedAt > ReleaseSeconds)
            lastMessage = "";
        lastPressedAt = now;
        if (Slots.FreeSlots > 0 && !IsFit && data.CanPay)
            GiveSession();
        else
            ExplainRefusal();
    }

    /// <summary>Tells the manager why the selected player can't have a session.</summary>
    void ExplainRefusal()
    {
        if (Slots.FreeSlots <= 0)
            ShowMessageOnce(Refusals.NoGymSlots);
        else if (IsFit && Game.Manager.IsNewcomer)
            ShowMessageOnce("Reach Division VII to boost your player's fitness above 'Good'!");
        else if (IsFit)
            ShowMessageOnce(Refusals.FitnessAtMaximum);
        else if (data.IsMoneyReserved(reservedMoney))
            ShowMessageOnce(Refusals.ReservedForBids(reservedMoney));
        else if (lastMessage != FiveOverOffer)
        {
            // the manager doesn't have enough money, and can earn some in a five-over match
            lastMessage = FiveOverOffer;
            Run(Game.OfferFiveOverMatch);
        }
    }

    void ShowMessageOnce(string message)
    {
        if (lastMessage == message)
            return;
        lastMessage = message;
        Game.Dialogs.ShowToast(message);
    }

    void GiveSession()
    {
        var player = View.Player;
        bool wasTired = GymPageData.IsTired(player);
        bool isFirst = Slots.FreeSlots == Slots.TotalSlots;

        int levelBefore = SkillPoints.LevelOf(player.FitnessPoints);
        int points = RaiseFitness(player);
        bool hasReachedLevel = SkillPoints.LevelOf(player.FitnessPoints) > levelBefore;
        UseSlot();
        PaySession();
        sessions.Add(player.Id);
        View.AnimateSession(points);
        // the manager may not want to pay for more than this level
        if (hasReachedLevel)
            View.SessionButton.StopRepeating();

        if (wasTired && !GymPageData.IsTired(player))
            Run(() => SelectNextTired(player.Id));
        bool isLast = Slots.FreeSlots == 0;
        if (isLast && data.ShowPreparationPopup && !isPreparationShown)
        {
            isPreparationShown = true;
            Run(ShowPreparation);
        }

        bool canGoOn = !isLast && !IsFit && data.CanPay;
        // the session that uses the first slot is sent immediately, because the server only starts to refill the slots
        // when it receives that session. Sessions in between wait for the next ones, unless no more can follow
        if (isFirst || !canGoOn)
            SendSessionsNow();
        else if (reportRoutine is not { IsRunning: true })
            reportRoutine = Run(SendSessionsLater);
    }

    /// <summary>Uses a slot for a session. If all slots were free, they begin to refill.</summary>
    void UseSlot()
    {
        if (Slots.FreeSlots == Slots.TotalSlots)
            View.NextSlotTimer.TimeLeft = Math.Max(1, Slots.SecondsPerSlot);
        Slots.FreeSlots--;
    }

    /// <summary>
    /// Subtracts the price of a session from what the gym may spend, and from the club's current balance, which may have
    /// changed since the page was loaded.
    /// </summary>
    void PaySession()
    {
        data.AvailableMoney -= Slots.SessionPrice;
        Game.Manager.Money -= Slots.SessionPrice;
        ShowMoney();
    }

    /// <summary>Adds the effect of a session to a player's fitness.</summary>
    /// <returns>The number of fitness points that he has gained.</returns>
    int RaiseFitness(Player player)
    {
        var gains = data.FitnessGainsByLevel;
        int level = Math.Clamp(SkillPoints.LevelOf(player.FitnessPoints), 0, gains.Count - 1);
        int points = Math.Min(gains[level], data.MaxFitnessPoints - player.FitnessPoints);
        player.FitnessPoints += points;

        int newLevel = Math.Clamp(SkillPoints.LevelOf(player.FitnessPoints), 0, FormScale.Levels.Count - 1);
        player.Fitness = FormScale.Levels[newLevel].Name;
        return points;
    }

    /// <summary>Waits for further sessions, so that they are sent together.</summary>
    async Task SendSessionsLater()
    {
        double delay = GymSlots.ReportDelay;
        double secondsUntilMatch = matchStartsAt - RootView.Screen!.Time.Real;
        // shortly before a match, wait less, so that the sessions still count for it
        if (secondsUntilMatch > 0)
            delay = Math.Clamp(secondsUntilMatch - ReportLeadSeconds, 0, GymSlots.ReportDelay);
        await RealSeconds(delay);
        ScheduleReminders();
        await SendSessions();
    }

    /// <summary>
    /// Waits until the manager gives no more sessions, and then selects the next tired player in place of the one who has
    /// recovered.
    /// </summary>
    async Task SelectNextTired(int recoveredId)
    {
        await RootView.Screen!.Time.Until(() => RootView.Screen.Time.Real - lastPressedAt > ReleaseSeconds, every: .1);
        if (View.Player.Id == recoveredId && Slots.FreeSlots > 0 && data.NeediestTiredPlayer is { } next)
            View.SelectPlayer(next);
    }

    /// <summary>Shows how well the next match has been prepared, including the effect of the last sessions.</summary>
    async Task ShowPreparation()
    {
        await sessions.Send();
        if (await Request(ApiHelper.GetGymPageData(), quiet: true) is not { } latest)
            return;
        // compares the odds with those from when the page was opened, to show the effect of all sessions since then
        if (initialData.Preparation.MatchId == latest.Preparation.MatchId)
            latest.OddsOfWinningBeforeTheAction = initialData.OddsOfWinning;
        bool isNew =
            latest.IsBeforeFirstMatch || Game.Manager.ManagerLevel <= MaxHelpLevel && TryMarkAsSeen(LessonSeenKey);
        Game.ShowPreparation(latest, PreparationTask.Gym, isNew);
    }

    /// <summary>
    /// Schedules reminders that all slots have been refilled, or cancels them if no slot is missing. Also called while
    /// the page is open, because the manager may be busy in another program.
    /// </summary>
    void ScheduleReminders()
    {
        if (!View.Part.HasContents)
            return;
        int usedSlots = Slots.TotalSlots - Slots.FreeSlots;
        if (usedSlots <= 0)
        {
            Game.Reminders.Cancel(FullSlotsReminder);
            Game.Reminders.Cancel(UnusedSlotsReminder);
            return;
        }
        double secondsUntilFull = (double)usedSlots * Slots.SecondsPerSlot;
        Game.Reminders.Schedule(
            new(FullSlotsReminder, "Your gym sessions are ready!", new ToGym()) { CanWaitForMorning = true },
            secondsUntilFull
        );
        Game.Reminders.Schedule(
            new(UnusedSlotsReminder, "You have unused gym sessions!", new ToGym()) { CanWaitForMorning = true },
            secondsUntilFull + TwoHours
        );
    }

    void SendSessionsNow()
    {
        reportRoutine?.Stop();
        ScheduleReminders();
        // uses Game.Run, because the page may be closed before the response arrives
        Game.Run(SendSessions);
    }
}
