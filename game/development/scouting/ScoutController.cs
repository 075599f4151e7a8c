namespace Vantrel.Game;

[Page(PageNames.Scout, "Youth scout", Icon.Binoculars, Feature = Feature.YouthScout)]
[InMenu(MenuSection.Club, 6, "PLAYERS_SCOUT_CLICKED")]
public sealed record ToScout(bool ShowPoints = false, bool ShowWorld = false) : Route;

/// <summary>
/// The youth scout's page. While a recruit waits for the manager's decision, the page shows only him.
/// </summary>
public sealed partial class ScoutController : BaseController<ScoutingView, ToScout>
{
    const int MemberFeatureGroupId = 2;

    YouthScoutPage pageData = new();
    RecruitHandler? recruitHandler;
    bool isScouting;

    protected override void OnStart()
    {
        View.Jerseys.ScoutButton.Pressed = () => Run(ScoutByJersey);
        View.Jerseys.ScoutButton.DisabledPressed = () =>
            Log($"YS_SCOUT_CLICKED_DOESNOT_HAVE_JERSEY__{LogNameOf(View.Jerseys.SelectedProspect)}");
        View.Jerseys.RaritySelected = level => Log($"{level.RarityName.ToLowerInvariant()}_player_card_info_clicked");
        foreach (var line in View.Preferences)
            line.Pressed = EditPreferences;
        Wire(View.HelpButton, new ToGameManualCategory(ManualTopic.Scout));
        WireTrips();
        View.Tabs.SelectedIndex =
            Args.ShowPoints ? ScoutingView.PointsTab
            : Args.ShowWorld ? ScoutingView.WorldTab
            : ScoutingView.JerseysTab;
        // the manager may receive jerseys and points while the page is open, for example when a season ends
        Subscribe(Rooms.OfManager(Game.Manager.UserId), () =>
        {
            if (!isScouting)
                Refresh();
        });
    }

    protected override void OnResumed() => Refresh();

    void Refresh()
    {
        Load(View.Tabs[ScoutingView.JerseysTab], ApiHelper.GetScoutingAtHome(), data =>
        {
            Log("VISITED_SCOUT_PAGE");
            if (ShowPage(data))
                Teach(DevelopmentLessons.Scout, View);
        });
        Load(View.Tabs[ScoutingView.PointsTab], ApiHelper.GetScoutingAtHome(), data =>
        {
            if (ShowPage(data))
                Teach(DevelopmentLessons.ScoutPoints, View.Points);
        });
        // the world tab also shows the preferences and the price of ending the scout's rest, but only the response for
        // the other tabs contains them
        Load(View.Tabs[ScoutingView.WorldTab], ApiHelper.GetScoutingAbroad(), UpdateMap, complete: async _ =>
        {
            if (await Request(ApiHelper.GetScoutingAtHome(), quiet: true) is { } data)
                SetData(data);
        });
    }

    /// <summary>Shows the data. If a recruit is waiting for the manager's decision, presents him too.</summary>
    /// <returns>True if no recruit is waiting.</returns>
    bool ShowPage(YouthScoutPage data)
    {
        SetData(data);
        return !PresentWaiting(data.Scout.WaitingRecruits);
    }

    void SetData(YouthScoutPage data)
    {
        pageData = data;
        View.Jerseys.Show(data);
        UpdatePoints();
        View.Map.EndRestPrice = data.Scout.GlintcoinsToEndRest;
        View.Map.Preferences.Show(data.Scout, abroad: true);
    }

    bool PresentWaiting(List<ScoutedRecruit>? waiting)
    {
        if (waiting is not [var first, ..])
            return false;
        Run(() => PresentRecruit(first));
        return true;
    }

    /// <summary>
    /// Logs an event if the manager's level is one of those that are tracked, or if the server asks to track all
    /// managers.
    /// </summary>
    void Log(string what)
    {
        const int First = 6;
        const int Last = 7;
        if (pageData.TrackAllManagers || Game.Manager.ManagerLevel is First or Last)
            Game.Events.Log(what);
    }

    static string LogNameOf(TalentProgress level) => $"POINTS_{level.TalentPoints}__LEVEL_{level.RarityName}";

    async Task ScoutByJersey()
    {
        var level = View.Jerseys.SelectedProspect;
        string jersey = pageData.Jerseys.Find(held => held.Rarity == level.Rarity)?.RarityName ?? "";
        bool isEarly = level.TalentStars < TalentProgress.MinUsefulTalentStars;
        string points = level.TalentPoints > 0 ? $" and {Quantity.Of(level.TalentPoints, "talent point")}" : "";
        string use = $"This will use your {jersey} jersey{points}.";
        string question = isEarly
            ? $"You have not collected enough points yet, so the quality of your player will be poor.\n{use} Are you sure you want to continue?"
            : $"{use}\nAre you sure you want to scout this player?";
        if (!await Game.Dialogs.Confirm("Call a young player?", question, loses: isEarly))
            return;
        Log($"YS_SCOUT_CLICKED_HAS_JERSEY__{LogNameOf(level)}");
        await FindRecruit(ApiHelper.RecruitYouthPlayer(level.Rarity, 0), _ => View.Jerseys.AnimateCall());
    }

    /// <param name="playAnimation">The animation that plays before the recruit is shown.</param>
    async Task FindRecruit(ApiRequest<RecruitPlayerData> request, Func<RecruitPlayerData, Task>? playAnimation = null)
    {
        isScouting = true;
        var answer = await Request(request);
        if (answer != null && playAnimation != null)
            await playAnimation(answer);
        isScouting = false;
        if (answer != null)
            await PresentRecruit(answer.NewRecruit);
        // the request may have been refused because a recruit is already waiting
        else
            Refresh();
    }

    /// <summary>
    /// Presents a recruit, so that the manager can decide whether to sign him. If the manager leaves without a
    /// decision, the scout's page closes too.
    /// </summary>
    async Task PresentRecruit(ScoutedRecruit recruit)
    {
        if (recruitHandler != null)
        {
            recruitHandler.UpdateOffer(recruit);
            return;
        }
        var handler = recruitHandler = new(this, recruit, Log);
        await handler.Present();
        recruitHandler = null;
        if (!handler.IsDecided)
            GoBack();
        else if (handler.NextRoute is { } next)
            Game.Go(next);
        else
        {
            Refresh();
            if (handler.ResultMessage != "")
                Game.Dialogs.ShowToast($"Congratulations! {handler.ResultMessage}");
        }
    }

    void EditPreferences()
    {
        var preferences = Show(new ScoutingPreferencesView(Game.Dice));
        preferences.ChangeRefused = OfferMembership;
        preferences.MembershipButton.Pressed = () => OfferMembership("REGION");
        preferences.Show(pageData.Scout, abroad: View.Tabs.SelectedIndex == ScoutingView.WorldTab);
        Game.Dialogs.ConfirmDiscarding(preferences, "You haven't saved them yet.", () =>
            $"{preferences.Type} {preferences.Bats} {preferences.Bowls} {preferences.Country?.Id} {preferences.HomeRegion?.Id}"
        );
        preferences.SaveButton.Pressed = () =>
            Run(async () =>
            {
                var request = ApiHelper.SaveScoutPreferences(
                    preferences.Type,
                    preferences.Bowls,
                    preferences.Bats,
                    preferences.Country?.Id ?? 0,
                    preferences.HomeRegion?.Id ?? 0
                );
                if (await Request(request) is not { } answer)
                    return;
                preferences.ClosePopup();
                Game.Dialogs.ShowToast(answer);
                Refresh();
            });
    }

    /// <param name="choice">The preference that the manager tried to change, as named in the event log.</param>
    void OfferMembership(string choice)
    {
        Game.Events.LogPurchase($"CORVY_SCOUT_{choice}_CLICKED");
        var offer = Show(
            new MemberOnlyPopup(
                "Youth scout",
                "Is your scout finding the wrong type of player, or do you need one from a particular country?",
                MemberFeatureGroupId,
                "New Scout"
            )
        );
        Wire(offer.MembershipButton, new ToMemberFeatures(MemberFeatureGroupId, ""));
    }
}
