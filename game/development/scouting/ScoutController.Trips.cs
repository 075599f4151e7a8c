/*
 * Connects the buttons of the points and map tabs to the scout's searches, journeys and rests.
 * Most actions follow one path: ask the manager if something is at stake, send a request, then
 * reload the page, or let FindRecruit present the player found. The prices and warnings for the
 * points tab come from pageData, which SetData replaces after each load, whereas UpdateMap works
 * from its own response. WireTrips has to run before the buttons can do anything, and OnStart
 * calls it once.
 */
namespace Vantrel.Game;

/// <summary>Scouts for players, at home with scout points or abroad. The scout has to rest after each search.</summary>
public sealed partial class ScoutController
{
    /// <summary>
    /// For each skill, in the order of <see cref="PlayerSkill.All"/>: the preference that remembers whether the manager
    /// has pressed it, and the name under which the first press is logged.
    /// </summary>
    static readonly (string Preference, string LogName)[] skillPressKeys =
    [
        ("first_click_bat_seam", "BATSEAM"),
        ("first_click_bat_spin", "BATSPIN"),
        ("first_click_bowl_main", "BOWLINGM"),
        ("first_click_bowl_var", "BOWLINGV"),
        ("first_click_fielding", "FIELDING"),
        ("first_click_wk", "WK"),
    ];

    void WireTrips()
    {
        View.Points.ScoutButton.Pressed = () => Run(ScoutByPoints);
        View.Points.CollectButton.Pressed = () => Run(CollectPoints);
        // The lambda reads pageData when the button is pressed, so the warning follows the latest
        // loaded points and not those at the time of wiring.
        View.Points.EndRestButton.Pressed = () => Run(() => EndRest(isTooEarly: pageData.HasFewPoints));
        View.Map.EndRestButton.Pressed = () => Run(() => EndRest(isTooEarly: false));
        View.Points.CountdownCompleted = Refresh;
        View.Map.CountdownCompleted = Refresh;
        View.Map.Preferences.Pressed = EditPreferencesAbroad;
        View.Map.ScoutButton.Pressed = () => Run(ScoutAbroad);
        View.Map.TravelButton.Pressed = () => Run(SendAbroad);
    }

    /// <summary>Opens the preferences for members. Others are told what membership offers.</summary>
    void EditPreferencesAbroad()
    {
        bool isMember = Game.CheckMembership(
            "CORVY_SCOUT_MESSAGE_POPUP_CLICKED",
            MemberFeatureGroupId,
            MembershipOffer.ScoutAbroad
        );
        if (isMember)
            EditPreferences();
    }

    /// <summary>
    /// SetData calls this after it has replaced pageData, which supplies the fee here. Handlers are
    /// assigned, not added, so repeated calls don't make one press act twice.
    /// </summary>
    void UpdatePoints()
    {
        View.Points.Show(pageData);
        long fee = pageData.Scout.ScoutFees;
        // A balance equal to the fee is enough. The same test blocks ending the rest, because the
        // manager would pay Glintcoins for a search that the club can't afford.
        bool canPay = fee <= Game.Manager.Money;
        View.Points.ScoutButton.SetEnabled(canPay, Refusals.TooLittleMoney);
        View.Points.EndRestButton.SetEnabled(
            canPay,
            $"His next search costs {Format.Money(fee)}, which is more than your club has."
        );
        // Zip pairs bars and keys by position and stops at the shorter list. A bar without a key
        // would get no handler, and a changed order would log presses under the wrong skill.
        foreach (var (bar, (preference, logName)) in View.Points.Skills.Zip(skillPressKeys))
            bar.Pressed = () =>
            {
                bool isFirstPress = TryMarkAsSeen(preference);
                if (isFirstPress)
                    Game.Events.Log($"SCOUT_{logName}_CARD_CLICKED");
                Run(ExplainPoints);
            };
    }

    async Task ExplainPoints()
    {
        const string Explanation =
            "Scout points increase the minimum skill of the recruit, which improves your chance of getting a better player. "
            + "Scout points can be found in power-ups!";
        bool wantsPowerUps = await Game.Dialogs.Confirm("Scout points", Explanation, "Power-ups", "Close");
        if (wantsPowerUps)
            Game.Go(new ToPowerUps());
    }

    async Task ScoutByPoints()
    {
        string sign = pageData.HasFewPoints ? "-" : "+";
        // Logged before the confirmation, so presses that are then cancelled count too. The suffix
        // is "-" with few points and "+" otherwise.
        Game.Events.LogForNewManager($"SCOUT_SCOUTBUTTON_150{sign}_CLICKED");
        if (pageData.HasFewPoints && !await ConfirmPoorRecruit())
            return;
        // Both arguments are 0, as neither a jersey's rarity nor a country is chosen. FindRecruit
        // plays the animation while isScouting is set, which keeps pushed updates from reloading
        // the page in the middle of it.
        await FindRecruit(ApiHelper.RecruitYouthPlayer(0, 0), found => View.Points.AnimateSpending(found.Skills));
    }

    async Task<bool> ConfirmPoorRecruit()
    {
        bool isConfirmed = await Game.Dialogs.Confirm(
            "Poor recruit expected",
            "Warning!\nYou haven't collected enough scout points yet, so the quality of the recruit could be very poor.\n"
                + "You should open more power-ups and then scout. Are you sure you want to scout?",
            "Yes",
            "Cancel",
            loses: true
        );
        Game.Events.LogForNewManager(isConfirmed ? "SCOUT_SCOUTBUTTON_CONFIRMED" : "SCOUT_SCOUTBUTTON_FAILED");
        return isConfirmed;
    }

    async Task CollectPoints()
    {
        if (await Request(ApiHelper.CollectScoutPoints()) is not { } answer)
            return;
        // update the data before the animation: the server has already added the points, and other buttons can be
        // pressed while the animation plays
        pageData = answer;
        View.Points.CollectButton.Locked = true;
        await View.Points.AnimateCollecting(answer.Skills);
        View.Points.CollectButton.Locked = false;
        // Shows the new totals once the animation has ended, and presents a recruit if the answer
        // contains one that is waiting.
        ShowPage(answer);
    }

    /// <param name="isTooEarly">Whether to warn the manager that there are only a few scout points so far.</param>
    async Task EndRest(bool isTooEarly)
    {
        int price = pageData.Scout.GlintcoinsToEndRest;
        // Checked before the question, so nobody confirms a price that he can't pay. With a price
        // of 5, a manager with 4 Glintcoins is sent to the shop, and one with 5 is asked.
        if (Game.Manager.Glintcoins < price)
        {
            Game.Events.LogSalesEvent("SCOUT_NOW_FAILED_INSUFFICIENT_GLINTCOINS");
            Game.OpenGlintcoinsShop("scout_cool_down_bypass");
            Game.Dialogs.ShowToast("You don't have enough Glintcoins");
            return;
        }
        string question = $"Removing the cooldown will cost you {Quantity.Of(price, "Glintcoin")}.";
        if (isTooEarly)
            question +=
                "\nBut you don't have many scout points yet, so the scout may not find anybody good. Power-ups contain more.";
        if (!await Game.Dialogs.Confirm("Remove cooldown", question, "Confirm"))
            return;
        if (await Request(ApiHelper.EndScoutRest()) != null)
            Refresh();
    }

    /// <summary>
    /// Runs whenever the world tab has loaded. The view gets the data first, because the journey's
    /// price is then read from it.
    /// </summary>
    void UpdateMap(ScoutMapPage data)
    {
        View.Map.Show(data);
        View.Map.TravelButton.SetEnabled(View.Map.JourneyPrice <= Game.Manager.Money, Refusals.TooLittleMoney);
        // A waiting recruit comes before the news about unlocked countries. Just the first is
        // presented; if the other tabs' response presents one as well, PresentRecruit updates the
        // open offer instead of showing a second popup.
        if (data.Scout.WaitingRecruits is [var recruit, ..])
            Run(() => PresentRecruit(recruit));
        else if (data.HasUnlockedCountries)
            Game.Assistant.Advise(
                new("regular_scout_unlocked_popup_seen", data.UnlockedCountriesText, "Great")
                {
                    Log = "REGULAR_SCOUT_UNLOCKED_POPUP_DISMISSED",
                }
            );
    }

    async Task ScoutAbroad()
    {
        const string Warning =
            "Your scout preferences will be used for this. It will cost you 2 Glintcoins if you try to sign the player later. Continue?";
        // Without a later cost, the search starts at once, with no question.
        if (View.Map.CostsMoreLater && !await Game.Dialogs.Confirm("Recruit a player?", Warning, "Yes", "No"))
            return;
        // No animation is passed, so the recruit is presented as soon as the answer arrives.
        await FindRecruit(ApiHelper.RecruitYouthPlayer(0, View.Map.SelectedCountry.Id));
    }

    async Task SendAbroad()
    {
        // Kept in a variable, so the scout goes to the country named in the question even if the
        // selection changes while the dialog is open.
        var destination = View.Map.SelectedCountry;
        string price =
            $"Relocation will cost {Format.Number(View.Map.JourneyPrice)} of club money. "
            + $"It takes {Quantity.OfTime(View.Map.JourneyTime)}, and he can't search until he lands.";
        if (!await Game.Dialogs.Confirm($"Send the scout to {destination.Name}?", price, "Continue", "Cancel"))
            return;
        if (await Request(ApiHelper.SendScoutAbroad(destination.Id)) != null)
            Refresh();
    }
}
