namespace Vantrel.Game;

[Page(PageNames.Gym, "Gym", Icon.Dumbbell, Feature = Feature.Gym)]
[InMenu(MenuPart.Upgrade, 2, "GYM_BUTTON_CLICKED")]
public sealed record ToGym : Route;

/// <summary>
/// The gym page, where sessions make players fitter. Each session is shown immediately, but several are reported to the server together.
/// </summary>
public sealed class GymController : BaseController<GymView, ToGym>
{
    const int LevelOfVisits = 3, LevelOfHelp = 4;

    /// <summary>The seconds without a session after which the button counts as released.</summary>
    const double Pause = .5;

    const string Led = "seen_gym_page_vessi_after_5_gym_sessions";

    const double TwoHours = 7200;

    /// <summary>How many seconds before the next league match the last sessions are reported, so that they still count for it.</summary>
    const double BeforeMatch = 2;

    /// <summary>The types of reminders.</summary>
    const string SlotsAreFull = "GYM_SLOTS_REFILLED", SlotsAreUnused = "GYM_SLOTS_REFILLED_REMINDER";

    GymPageData data = new();

    /// <summary>The data as it was when the manager opened the page.</summary>
    GymPageData found = new();
    GymTally tally = null!;
    Routine? reporting;
    bool isLeft, isPreparationShown;

    /// <summary>Whether the server has announced a change since the data was requested.</summary>
    bool isOutdated;

    /// <summary>The money that the club still has, but has bid for players.</summary>
    long promised;

    /// <summary>The last message, which isn't repeated while the button is held down, and the time at which the button was last pressed or held.</summary>
    string told = "";
    double heldAt;

    /// <summary>The start of the next league match, in the screen's real time.</summary>
    double matchAt;

    GymSlotData Slots => data.GymSlotsData;
    bool IsFit => data.IsFit(View.Player);

    protected override void Start()
    {
        tally = new(Game);
        View.Work.Pressed = View.Work.Denied = Work;
        View.HelpButton.Tip = () =>
        {
            Game.Events.LogNewUser("GYM_TOOLTIP_CLICKED");
            return new Hint("A session makes a player fitter, and a fit player is worth more. Sessions come back with time.");
        };
        View.Stage.Info.Pressed = () => Show(new PlayerPopup(View.Player));
        Explain(View.Stage.Reached, "GYM_CURRENT_FITNESS_CLICKED");
        Explain(View.Stage.Ahead, "GYM_NEXT_FITNESS_CLICKED");
        Wire(View.MembersLink, () =>
        {
            Game.Events.LogPurchase("CORVY_GYM_CLICKED");
            Game.Go(new ToMemberFeatures(MemberChapter.Gym, "Gym_page"));
        }, "GYM_CORVY_CLICKED", onlyNew: true);
        View.NextSlot.EveryTickCallback = View.ShowRefill;
        View.NextSlot.TimerCompleteCallback = Refill;
        Run(Open);
        Run(WatchForLeaving);
        Follow(Rooms.OfManager(Game.Manager.UserId), () =>
        {
            isOutdated = true;
            CountMoney();
            return LookAgain();
        });

        void Explain(GymLevel level, string log) => level.Tip = () =>
        {
            Game.Events.LogNewUser(log);
            return LevelHint.Fitness(level.Level.Name);
        };
    }

    protected override void ShownAgain() => Run(Open);

    protected override void Ended() => BeLeft();

    /// <summary>
    /// Reports the sessions whenever the page is hidden, not only when it ends: other pages show their effect, and this one may be kept.
    /// </summary>
    async Task WatchForLeaving()
    {
        while (true)
        {
            await View.UntilHidden();
            BeLeft();
            await View.UntilShown();
            isLeft = false;
        }
    }

    void BeLeft()
    {
        if (isLeft) return;
        isLeft = true;
        reporting?.Stop();
        // runs on the game rather than the page, which may end; rewards for the sessions are shown on the next page
        Game.Run(async () =>
        {
            if (await tally.Send() is { } answer) Game.Server.Process(answer, showErrorToast: false);
        });
        RemindOfSlots();
    }

    /// <summary>Loads the page. Sessions that haven't been reported yet are sent first, so that the response includes their effect.</summary>
    async Task Open()
    {
        await tally.Send();
        Load(View, ApiHelper.GetGymPageData(), Render);
    }

    void Render(GymPageData page)
    {
        found = page;
        Take(page);
        if (data.ShowComingSoon)
        {
            View.Part.ShowInstead("The gym opens soon.", sign: Icon.Dumbbell);
            return;
        }
        if (Game.Manager.ManagerLevel >= LevelOfVisits) Game.Events.LogNewUser("GYM_PAGE_VISITED");
        ShowAll();
        if (IsLearning && View.Ahead != null) Teach(DevelopmentLessons.Gym, View, () => Game.Assistant.PointAt(View.Work, Direction.Down));
    }

    void Take(GymPageData page)
    {
        (data, promised, isOutdated) = (page, Game.Manager.CurrentBalance - page.CurrentFinance, false);
        matchAt = Page.Screen!.Time.Real + page.PreparationBarData.TimeLeftForCorrespondingMatch;
    }

    void ShowAll()
    {
        RemindOfSlots();
        View.MembersLink.Active = !Game.Manager.IsMember;
        View.NextSlot.TimeLeft = Math.Max(1, Slots.TimeLeftToNext);
        View.Show(data, promised);
    }

    /// <summary>
    /// Reloads outdated data, for example after a match that has tired the players. Does nothing while there are unreported sessions, which the response
    /// wouldn't include.
    /// </summary>
    async Task LookAgain()
    {
        if (isLeft || !isOutdated || !View.Part.HasContents || !tally.IsEmpty) return;
        if (await Request(ApiHelper.GetGymPageData(), quiet: true, refused: _ => { }) is not { ShowComingSoon: false } page || !tally.IsEmpty) return;
        Take(page);
        View.Part.Renew(ShowAll);
    }

    /// <summary>
    /// Updates the club's money, which matches change too. Does nothing while there are unreported sessions, whose cost the server doesn't know yet.
    /// </summary>
    void CountMoney()
    {
        if (isLeft || !View.Part.HasContents || !tally.IsEmpty) return;
        data.CurrentFinance = Game.Manager.CurrentBalance - promised;
        ShowMoney();
        View.ShowSlots();
    }

    void ShowMoney() => Game.Frame?.PurseOf(Currency.Money).CountTo(Game.Manager.CurrentBalance, .15f);

    async Task SendSessions()
    {
        // other rewards for the sessions are shown when the manager leaves the page
        if (await tally.Send() is { CurrentUserData: { UserId: not -1 } manager } && tally.IsEmpty) Game.Manager.CurrentBalance = manager.CurrentBalance;
        CountMoney();
        if (!isLeft) Run(LookAgain);
    }

    void Refill()
    {
        View.NextSlot.TimeLeft = Math.Max(1, Slots.PerSlotTimeUnit);
        if (Slots.SlotsBalance < Slots.TotalSlots) Slots.SlotsBalance++;
        View.ShowSlots();
    }

    void Work()
    {
        double now = Page.Screen!.Time.Real;
        if (now - heldAt > Pause) told = "";
        heldAt = now;
        if (Slots.SlotsBalance > 0 && !IsFit && data.CanPay) Train();
        else if (Slots.SlotsBalance <= 0) Tell(Refusals.NoGymSlots);
        else if (IsFit && Game.Manager.IsNewcomer) Tell("Reach Div VII to boost your player's fitness above 'Good'!");
        else if (IsFit) Tell(Refusals.IsFit);
        else if (data.HasBidIt(promised)) Tell(Refusals.KeptForBids(promised));
        else if (told != "money")
        {
            told = "money";
            Run(Game.OfferMatches);
        }
    }

    void Tell(string words)
    {
        if (told == words) return;
        told = words;
        Game.Dialogs.ShowToast(words);
    }

    void Train()
    {
        var player = View.Player;
        var gains = data.FitnessIncreaseUnitValueList;
        int points = Math.Min(gains[Math.Clamp(player.FitnessValue / 1000, 0, gains.Count - 1)], data.MaxFitnessValueAllowed - player.FitnessValue);
        bool wasTired = GymPageData.IsTired(player);
        player.FitnessValue += points;
        player.Fitness = FormScale.Levels[Math.Clamp(player.FitnessValue / 1000, 0, FormScale.Levels.Count - 1)].Name;
        // the first missing slot starts a new refill period, which the server counts from when it is told
        bool isFirst = Slots.SlotsBalance == Slots.TotalSlots;
        if (isFirst) View.NextSlot.TimeLeft = Math.Max(1, Slots.PerSlotTimeUnit);
        Slots.SlotsBalance--;
        data.CurrentFinance -= Slots.PerSlotMoneyCost;
        // not derived from the page's data, as the manager may have bought a player since it was loaded
        Game.Manager.CurrentBalance -= Slots.PerSlotMoneyCost;
        tally.Add(player.Id);
        ShowMoney();
        View.ShowSession(points);
        if (wasTired && !GymPageData.IsTired(player)) Run(() => BringNext(player.Id));
        if (Slots.SlotsBalance == 0 && data.ShowPrepBarPopup && !isPreparationShown)
        {
            isPreparationShown = true;
            Run(ShowPreparation);
        }
        if (isFirst || Slots.SlotsBalance == 0 || IsFit || !data.CanPay) Report();
        else if (reporting is not { Running: true }) reporting = Run(async () =>
        {
            double left = matchAt - Page.Screen!.Time.Real;
            await RealSeconds(left > 0 ? Math.Clamp(left - BeforeMatch, 0, GymSlotData.BetweenReports) : GymSlotData.BetweenReports);
            RemindOfSlots();
            await SendSessions();
        });
    }

    /// <summary>Selects the next tired player as soon as the button is released, if the present one has just recovered.</summary>
    async Task BringNext(int rested)
    {
        await Page.Screen!.Time.Until(() => Page.Screen.Time.Real - heldAt > Pause, every: .1);
        if (View.Player.Id == rested && Slots.SlotsBalance > 0 && data.FirstTired is { } next) View.Choose(next);
    }

    /// <summary>Shows how well the next match has been prepared, including the effect of the last sessions.</summary>
    async Task ShowPreparation()
    {
        await tally.Send();
        if (await Request(ApiHelper.GetGymPageData(), quiet: true) is not { } now) return;
        // compares with the odds from when the page was opened, so that all sessions are included
        if (found.PreparationBarData.CorrespondingMatchId == now.PreparationBarData.CorrespondingMatchId)
            now.OddsOfWinningBeforeTheAction = found.OddsOfWinning;
        bool isNew = now.IsFirstQualifierMatch || Game.Manager.ManagerLevel <= LevelOfHelp && IsFirstTime(Led);
        Game.ShowPreparation(now, Chore.Gym, isNew);
    }

    /// <summary>
    /// Schedules reminders for when all slots have been refilled, even while the page is open, as the manager may be busy elsewhere. Cancels them if no
    /// slot is missing.
    /// </summary>
    void RemindOfSlots()
    {
        if (!View.Part.HasContents) return;
        int missing = Slots.TotalSlots - Slots.SlotsBalance;
        if (missing <= 0)
        {
            Game.Reminders.Cancel(SlotsAreFull);
            Game.Reminders.Cancel(SlotsAreUnused);
            return;
        }
        double full = (double)missing * Slots.PerSlotTimeUnit;
        Game.Reminders.Schedule(new(SlotsAreFull, "Gym Slots full!", new ToGym()) { CanWaitForMorning = true }, full);
        Game.Reminders.Schedule(new(SlotsAreUnused, "You have unused Gym Slots!", new ToGym()) { CanWaitForMorning = true }, full + TwoHours);
    }

    void Report()
    {
        reporting?.Stop();
        RemindOfSlots();
        // runs on the game rather than the page, which may end before the response
        Game.Run(SendSessions);
    }
}
