namespace Vantrel.Game;

/// <summary>Scouting by points and abroad, after which the scout has to rest.</summary>
public sealed partial class ScoutController
{
    /// <summary>The preference keys and log names for the first press on each skill, in the order of <see cref="PlayerSkill.All"/>.</summary>
    static readonly (string Told, string Log)[] skillPresses =
    [
        ("first_click_bat_seam", "BATSEAM"), ("first_click_bat_spin", "BATSPIN"), ("first_click_bowl_main", "BOWLINGM"), ("first_click_bowl_var", "BOWLINGV"),
        ("first_click_fielding", "FIELDING"), ("first_click_wk", "WK"),
    ];

    void StartTrips()
    {
        View.Points.ScoutButton.Pressed = () => Run(LookByPoints);
        View.Points.CollectButton.Pressed = () => Run(Collect);
        View.Points.WakeButton.Pressed = () => Run(() => Wake(isTooEarly: page.ShowWarningMessage));
        View.Map.WakeButton.Pressed = () => Run(() => Wake(isTooEarly: false));
        View.Points.TimeHasCome = View.Map.Ready = Look;
        View.Map.Preferences.Pressed = () =>
        {
            if (Game.AdmitsMember("CORVY_SCOUT_MESSAGE_POPUP_CLICKED", MemberChapter, MembershipOffer.ScoutAbroad)) ChooseWishes();
        };
        View.Map.ScoutButton.Pressed = () => Run(LookAround);
        View.Map.TravelButton.Pressed = () => Run(Travel);
    }

    void ShowPoints()
    {
        View.Points.Show(page);
        long fee = page.YouthScoutData.ScoutFees;
        bool canPay = fee <= Game.Manager.CurrentBalance;
        View.Points.ScoutButton.Offer(canPay, Refusals.TooLittleMoney);
        View.Points.WakeButton.Offer(canPay, $"His next search costs {Format.Money(fee)} of club money, and you have less.");
        foreach (var (bar, (told, log)) in View.Points.Skills.Zip(skillPresses)) bar.Pressed = () => Run(async () =>
        {
            if (IsFirstTime(told)) Game.Events.Log($"SCOUT_{log}_CARD_CLICKED");
            const string Words =
                "Scout points increase the minimum skill of the scout, which improves your chance of getting a better player. Scout Points can be found in "
                    + "power-ups!";
            if (await Game.Dialogs.Confirms("Scout points", Words, "Power-ups", "Close")) Game.Go(new ToPowerUps());
        });
    }

    async Task LookByPoints()
    {
        Game.Events.LogNewUser($"SCOUT_SCOUTBUTTON_150{(page.ShowWarningMessage ? "-" : "+")}_CLICKED");
        if (page.ShowWarningMessage)
        {
            bool goes = await Game.Dialogs.Confirms(
                "Poor Scout Expected",
                "Warning!\nYou haven't collected enough Scout points yet, so the quality of the scout could be very poor.\n"
                    + "You should open more power-ups and then scout. Are you sure you want to Scout?", "Yes", "Cancel", loses: true);
            Game.Events.LogNewUser(goes ? "SCOUT_SCOUTBUTTON_CONFIRMED" : "SCOUT_SCOUTBUTTON_FAILED");
            if (!goes) return;
        }
        await Find(ApiHelper.PullScoutPlayerUrl(0, 0), found => View.Points.Spend(found.SkillPointsData));
    }

    async Task Collect()
    {
        if (await Request(ApiHelper.CollectSkillPointsUrl()) is not { } answer) return;
        // the points are collected already, while their animation is still to come
        page = answer;
        View.Points.CollectButton.Locked = true;
        await View.Points.Collect(answer.SkillPointsData);
        View.Points.CollectButton.Locked = false;
        Show(answer);
    }

    /// <param name="isTooEarly">Whether to warn that there are only few scout points yet.</param>
    async Task Wake(bool isTooEarly)
    {
        int price = page.YouthScoutData.CreditsRequiredForRecruitCoolDownBypass;
        if (Game.Manager.Credits < price)
        {
            Game.Events.LogPurchase("SCOUT_NOW_FAILED_INSUFFICIENT_GLINTCOINS");
            Game.GoForGlintcoins("scout_cool_down_bypass");
            Game.Dialogs.ShowToast("You don't have enough Glintcoins");
        }
        else
        {
            string text = $"Removing Cooldown will cost you {Quantity.Of(price, "Glintcoin")}.";
            if (isTooEarly) text += "\nBut you have few scout points, so he may find nobody good. Power-ups bring more.";
            if (await Game.Dialogs.Confirms("Remove Cooldown", text, "Confirm") && await Request(ApiHelper.ScoutCoolDownBypass()) != null) Look();
        }
    }

    void ShowWorld(ScoutPage data)
    {
        View.Map.Show(data);
        View.Map.TravelButton.Offer(View.Map.PriceOfJourney <= Game.Manager.CurrentBalance, Refusals.TooLittleMoney);
        if (Meets(data.YouthScout.WaitingRecruitedPlayers) || !data.CanShowRegularYouthApplicablePopup) return;
        Game.Assistant.Advise(
            new("regular_scout_unlocked_popup_seen", data.RegularYouthApplicableString, "Great") { Log = "REGULAR_SCOUT_UNLOCKED_POPUP_DISMISSED" });
    }

    async Task LookAround()
    {
        const string Later =
            "You have your Scout Preferences set for this action. This will cost you 2 Glintcoins if you try to hire this player later. Continue?";
        if (!View.Map.IsDearLater || await Game.Dialogs.Confirms("Recruit Scout?", Later, "Yes", "No"))
            await Find(ApiHelper.PullScoutPlayerUrl(0, View.Map.Chosen.Id));
    }

    async Task Travel()
    {
        var to = View.Map.Chosen;
        string price = $"Relocation will cost {Format.Number(View.Map.PriceOfJourney)} of club money. "
            + $"He lands in {Quantity.OfTime(View.Map.TimeOfJourney)}, and finds nobody until then.";
        if (await Game.Dialogs.Confirms($"Send scout to {to.Name}?", price, "Continue", "Cancel")
            && await Request(ApiHelper.SendScoutAbroadUrl(to.Id)) != null) Look();
    }
}
