namespace Vantrel.Game;

/// <param name="OpensOne">Whether to open a power-up immediately, because the manager has already asked for it.</param>
[Page("GachaPowerupPage", "Power-ups", Icon.Flash)]
public sealed record ToPowerUps(bool OpensOne = false) : Route
{
    /// <summary>The type of the reminder that a power-up is about to expire.</summary>
    public const string ReminderType = "POWER_UP_EXPIRE_IN_24_HOURS";

    /// <summary>The manager needs at least this many power-ups to open several at once.</summary>
    public const int MinForMany = 5;

    public const int MaxForMany = 10;

    /// <summary>
    /// Returns the number of power-ups that are opened at once if the manager has at least <see cref="MinForMany"/>.
    /// </summary>
    public static int CountOpenedAtOnce(int powerUpsLeft) => powerUpsLeft < MaxForMany ? MinForMany : MaxForMany;
}

/// <summary>
/// Opens the manager's power-ups, one, five or ten at once, and shows what was in them. In logged events and names of
/// pages, power-ups are also called "gacha".
/// </summary>
public sealed class PowerUpsController : BaseController<PowerUpsView, ToPowerUps>
{
    PowerUpOverviewData overview = new();

    int PowerUpsLeft => Game.Manager.PowerUpsLeft;

    /// <summary>When the manager comes back, power-ups wait for another press.</summary>
    public override Route ReturnRoute => new ToPowerUps();

    protected override void OnStart()
    {
        if (TryMarkAsSeen("first_visit_to_gacha_page"))
            Game.Events.LogSalesEvent("GACHA_PAGE_VISITED");
        View.Stage.Pressed = () => Run(() => OpenPowerUps(1));
        View.OpenOneButton.Pressed = View.Stage.Pressed;
        View.OpenManyButton.Pressed = () => Run(() => OpenPowerUps(ToPowerUps.CountOpenedAtOnce(PowerUpsLeft)));
        View.Stage.ContentsButton.Pressed = () =>
            Show(new PowerUpContentsView(overview.RewardsPopupHeading, overview.Rewards));
        Wire(View.ScoutLink, new ToScout(ShowPoints: true));
        var shop = new ToShop("gacha_page", OpensPowerUpPacks: true);
        Wire(View.BuyMoreButton, shop, "GACHA_POWERUP_BUY_MORE", sells: true);
        Wire(View.Stage.MoreButton, shop);
        Refresh();
        // the first time, the assistant explains how to open them
        if (Args.OpensOne && Game.SeenHints.Has(RewardLessons.PowerUps.Key))
            Run(() => OpenPowerUps(1));
    }

    /// <summary>Reloads the page, because the manager may have bought power-ups.</summary>
    protected override void OnResumed() => Refresh();

    void Refresh() => Load(View, ApiHelper.GetPowerUpOverview(), data =>
        {
            overview = data;
            View.Show(overview, PowerUpsLeft, Game.Manager.IsNewcomer);
            TeachOpening();
        });

    async Task OpenPowerUps(int count)
    {
        if (PowerUpsLeft < count)
        {
            Game.Events.LogSalesEvent("GACHA_POWERUP_OPEN_FAILED");
            Game.Dialogs.ShowToast(Refusals.TooFewPowerUps);
            Refresh();
            return;
        }
        // the assistant may still be pointing at one of the buttons that open power-ups
        Game.Assistant.StopPointing();
        LockButtons(true);
        try
        {
            if (await Request(ApiHelper.OpenPowerUps(count)) is not { } rewards)
            {
                // some power-ups may have expired while the page was open
                Refresh();
                return;
            }
            // lock the buttons again, because the response has unlocked the one that was pressed
            LockButtons(true);
            if (count == 1)
                Game.Events.LogSalesEvent("GACHA_POWERUP_OPEN_SUCCESS");
            await ShowRewards(rewards);
        }
        finally
        {
            LockButtons(false);
        }
    }

    void LockButtons(bool isLocked)
    {
        View.Stage.Locked = isLocked;
        View.OpenOneButton.Locked = isLocked;
        View.OpenManyButton.Locked = isLocked;
    }

    async Task ShowRewards(PowerUpRewardsData rewards)
    {
        // the home page schedules the reminder again if there are other power-ups
        Game.Reminders.Cancel(ToPowerUps.ReminderType);
        View.ShowCount(PowerUpsLeft, overview.Batches);
        await View.Open(rewards.Rewards);
        View.ScoutLink.Active &= Game.LockedUntilLevel(Feature.YouthScout) == null;
        // let the manager read any banners first, such as one about a completed achievement
        await RootView.Screen!.Time.Until(() => Game.PopupLayer.FindDeep<Banner>() == null, every: .2);
        ExplainNewReward(rewards);
        overview = await Request(ApiHelper.GetPowerUpOverview(), quiet: true) ?? overview;
        View.ShowCount(PowerUpsLeft, overview.Batches);
    }

    void TeachOpening()
    {
        if (PowerUpsLeft > 0)
            Teach(RewardLessons.PowerUps, View);
    }

    /// <summary>Explains a kind of reward that the manager has found for the first time.</summary>
    void ExplainNewReward(PowerUpRewardsData rewards)
    {
        bool isExplained = ExplainTimeMachine(rewards);
        if (isExplained)
            return;
        if (View.ScoutLink.Active)
            Teach(RewardLessons.ScoutPoints, View);
        else
            Game.Assistant.Advise(RewardLessons.DailyPowerUp);
    }

    /// <summary>
    /// Explains that Glintcoins can be used in the time machine. Returns false if there is no player who could use it,
    /// or if the manager knows this already.
    /// </summary>
    bool ExplainTimeMachine(PowerUpRewardsData rewards)
    {
        int playerId = rewards.PlayerIdForTimeMachineTutorial;
        if (!rewards.ShowTimeMachine || playerId == 0)
            return false;
        var timeMachine = new ToPlayer(playerId, ShowTimeMachineTutorial: true);
        return Game.Assistant.Advise(RewardLessons.Glintcoins, () => Game.Go(timeMachine));
    }
}
