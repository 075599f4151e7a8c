namespace Vantrel.Game;

[Page("GachaPowerupPage", "Power-ups", Icon.Flash)]
public sealed record ToPowerUps : Way
{
    /// <summary>The type of the reminder that one is about to be lost.</summary>
    public const string Reminder = "POWER_UP_EXPIRE_IN_24_HOURS";
}

/// <summary>The manager's power-ups: he opens one, five or ten, and sees what was in them.</summary>
public sealed class PowerUpsController : BaseController<PowerUpsView, ToPowerUps>
{
    PowerUpOverviewData overview = new();

    int PowerUpsLeft => Game.CurrentUserData?.PowerupsLeft ?? 0;

    protected override void Start()
    {
        if (IsFirstTime("first_visit_to_gacha_page")) Game.Events.LogPurchase("GACHA_PAGE_VISITED");
        View.Stage.Pressed = View.OpenOneButton.Pressed = () => Run(() => Open(1));
        View.OpenManyButton.Pressed = () => Run(() => Open(PowerUpsLeft < 10 ? 5 : 10));
        View.Stage.Contents.Pressed = () => Show(new PowerUpContentsView(overview.RewardsPopupHeading, overview.RewardsList));
        Wire(View.ScoutLink, new ToScout());
        View.BuyMoreButton.Pressed = () =>
        {
            Game.Events.LogPurchase("GACHA_POWERUP_BUY_MORE");
            Game.Go(new ToShop("gacha_page", AutoOpenGetMorePanel: true));
        };
        Load<PowerUpOverviewData>(View, ApiHelper.PowerUpOverviewUrl(), data =>
        {
            overview = data;
            ShowOverview();
            Introduce();
        });
    }

    void ShowOverview() => View.Show(overview, PowerUpsLeft, Game.CurrentUserData is { LeagueQualificationPending: true });

    async Task Open(int number)
    {
        if (PowerUpsLeft < number)
        {
            Game.Events.LogPurchase("GACHA_POWERUP_OPEN_FAILED");
            Game.Dialogs.ShowToast("Not enough Powerups");
            return;
        }
        Pressable[] ways = [View.Stage, View.OpenOneButton, View.OpenManyButton];
        foreach (var way in ways) way.Locked = true;
        try
        {
            if (await Request<GachaRewardsData>(ApiHelper.GachaRewardsUrl(number)) is not { } rewards) return;
            if (number == 1) Game.Events.LogPurchase("GACHA_POWERUP_OPEN_SUCCESS");
            // home knows what becomes of the others
            Game.Reminders.Cancel(ToPowerUps.Reminder);
            View.ShowLeft(PowerUpsLeft, overview.CurrentPowerupsData);
            await View.Open(rewards.RewardsValues);
            ShowFirstFind(rewards);
            if (await Request<PowerUpOverviewData>(ApiHelper.PowerUpOverviewUrl(), quiet: true) is { } newer) overview = newer;
            View.ShowLeft(PowerUpsLeft, overview.CurrentPowerupsData);
        }
        finally
        {
            foreach (var way in ways) way.Locked = false;
        }
    }

    void Introduce()
    {
        if (PowerUpsLeft == 0 || !IsFirstTime("gacha_page_first_visit_vessi_shown")) return;
        Tutorial.Show(new InPageTutorialStep("Power-ups are small surprises, manager. Open one and see what is in it!", View.OpenOneButton)
        {
            NavigateByClickingElementOnPage = true, AfterVessiCallback = () => Game.Events.LogNewUser("GACHA_VESSI_1"),
        });
    }

    /// <summary>What was found for the first time is explained.</summary>
    void ShowFirstFind(GachaRewardsData rewards)
    {
        if (rewards.ShowTimeMachine && rewards.PlayerIdForTimeMachineTutorial != 0 && IsFirstTime("show_time_machine"))
            Game.Dialogs.ShowTutorialVessi(
                "We've earned a few Glintcoins!\n\nThey can be used to boost players' skills, play matches and a lot more!", onButtonClick: () =>
                {
                    Game.Events.LogNewUser("CREDIT_INTRO_VESSI");
                    Game.Go(new ToPlayer(rewards.PlayerIdForTimeMachineTutorial, ShowTimeMachineTutorial: true));
                });
        else if (View.ScoutLink.Active && IsFirstTime("first_scout_points_vessi_shown"))
            Tutorial.Show(new InPageTutorialStep("These points make your youth scout better. He'll find you better talents!", View.ScoutLink)
            {
                AfterVessiCallback = () => Game.Events.LogNewUser("SCOUT_VESSI_1"),
            });
        else if (!View.ScoutLink.Active && IsFirstTime("first_rewards_vessi_shown"))
            Game.Dialogs.ShowTutorialVessi(
                "Login everyday to collect your free daily Power Up! Remember to use them before they expire, however.", "Okay",
                () => Game.Events.LogNewUser("GACHA_VESSI_2"));
    }
}
