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
        foreach (var preferencesRow in View.Preferences)
            preferencesRow.Pressed = EditPreferences;
        Wire(View.HelpButton, new ToGameManualCategory(ManualTopic.Scout));
        WireTrips();
        OpenRequestedTab();
        // the manager may receive jerseys and points while the page is open, for example when a season ends
        Subscribe(Rooms.OfManager(Game.Manager.UserId), () =>
        {
            if (!isScouting)
                Refresh();
        });
    }

    protected override void OnResumed() => Refresh();

    void OpenRequestedTab()
    {
        if (Args.ShowPoints)
            View.Tabs.SelectedIndex = ScoutingView.PointsTab;
        else if (Args.ShowWorld)
            View.Tabs.SelectedIndex = ScoutingView.WorldTab;
        else
            View.Tabs.SelectedIndex = ScoutingView.JerseysTab;
    }

    /// <summary>Loads all tabs. Those that aren't visible wait until they are opened.</summary>
    void Refresh()
    {
        Load(View.Tabs[ScoutingView.JerseysTab], ApiHelper.GetScoutingAtHome(), data =>
        {
            Log("VISITED_SCOUT_PAGE");
            ShowPage(data);
            if (data.Scout.WaitingRecruits.Count == 0)
                Teach(DevelopmentLessons.Scout, View);
        });
        Load(View.Tabs[ScoutingView.PointsTab], ApiHelper.GetScoutingAtHome(), data =>
        {
            ShowPage(data);
            if (data.Scout.WaitingRecruits.Count == 0)
                Teach(DevelopmentLessons.ScoutPoints, View.Points);
        });
        Load(View.Tabs[ScoutingView.WorldTab], ApiHelper.GetScoutingAbroad(), UpdateMap, complete: LoadPreferences);

        // the world tab also shows the preferences and the price of ending the scout's rest, but only the response for
        // the other tabs contains them
        async Task LoadPreferences(ScoutMapPage map)
        {
            if (await Request(ApiHelper.GetScoutingAtHome(), quiet: true) is { } data)
                SetData(data);
        }
    }

    /// <summary>Shows the data. If a recruit is waiting for the manager's decision, presents him too.</summary>
    void ShowPage(YouthScoutPage data)
    {
        SetData(data);
        if (data.Scout.WaitingRecruits is [var recruit, ..])
            Run(() => PresentRecruit(recruit));
    }

    void SetData(YouthScoutPage data)
    {
        pageData = data;
        View.Jerseys.Show(data);
        UpdatePoints();
        View.Map.EndRestPrice = data.Scout.GlintcoinsToEndRest;
        View.Map.Preferences.Show(data.Scout, abroad: true);
    }

    /// <summary>
    /// Logs an event if the manager's level is one of those that are tracked, or if the server asks to track all
    /// managers.
    /// </summary>
    void Log(string eventName)
    {
        const int FirstTrackedLevel = 6;
        const int LastTrackedLevel = 7;
        bool isTracked = Game.Manager.ManagerLevel is >= FirstTrackedLevel and <= LastTrackedLevel;
        if (pageData.TrackAllManagers || isTracked)
            Game.Events.Log(eventName);
    }

    static string LogNameOf(TalentProgress level) => $"POINTS_{level.TalentPoints}__LEVEL_{level.RarityName}";

    async Task ScoutByJersey()
    {
        var prospect = View.Jerseys.SelectedProspect;
        if (!await ConfirmUseOfJersey(prospect))
            return;
        Log($"YS_SCOUT_CLICKED_HAS_JERSEY__{LogNameOf(prospect)}");
        await FindRecruit(ApiHelper.RecruitYouthPlayer(prospect.Rarity, 0), _ => View.Jerseys.AnimateCall());
    }

    Task<bool> ConfirmUseOfJersey(TalentProgress prospect)
    {
        string jersey = pageData.Jerseys.Find(held => held.Rarity == prospect.Rarity)?.RarityName ?? "";
        string points = prospect.TalentPoints > 0 ? $" and {Quantity.Of(prospect.TalentPoints, "talent point")}" : "";
        string use = $"This will use your {jersey} jersey{points}.";
        bool isTooEarly = prospect.TalentStars < TalentProgress.MinUsefulTalentStars;
        string question = isTooEarly
            ? $"You have not collected enough points yet, so the quality of your player will be poor.\n{use} Are you sure you want to continue?"
            : $"{use}\nAre you sure you want to scout this player?";
        return Game.Dialogs.Confirm("Call a young player?", question, loses: isTooEarly);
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
        var popup = Show(new ScoutingPreferencesView(Game.Dice));
        popup.ChangeRefused = OfferMembership;
        popup.MembershipButton.Pressed = () => OfferMembership("REGION");
        popup.SaveButton.Pressed = () => Run(() => SavePreferences(popup));
        popup.Show(pageData.Scout, abroad: View.Tabs.SelectedIndex == ScoutingView.WorldTab);
        Game.Dialogs.ConfirmDiscarding(popup, "You haven't saved them yet.", () =>
            $"{popup.Type} {popup.Bats} {popup.Bowls} {popup.Country?.Id} {popup.HomeRegion?.Id}"
        );
    }

    async Task SavePreferences(ScoutingPreferencesView popup)
    {
        var request = ApiHelper.SaveScoutPreferences(
            popup.Type,
            popup.Bowls,
            popup.Bats,
            popup.Country?.Id ?? 0,
            popup.HomeRegion?.Id ?? 0
        );
        if (await Request(request) is not { } answer)
            return;
        popup.ClosePopup();
        Game.Dialogs.ShowToast(answer);
        Refresh();
    }

    /// <param name="choice">The preference that the manager tried to change, as named in the event log.</param>
    void OfferMembership(string choice)
    {
        Game.Events.LogSalesEvent($"CORVY_SCOUT_{choice}_CLICKED");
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
