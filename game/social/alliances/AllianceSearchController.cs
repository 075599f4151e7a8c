namespace Vantrel.Game;

/// <summary>Leads managers without an alliance to the search for one.</summary>
[Page("AllianceSearchPage", "Alliances", Icon.HomeSearch)]
public sealed record ToAllianceSearch : Route;

/// <summary>Lets the manager join an existing alliance or create a new one.</summary>
public sealed class AllianceSearchController : BaseController<AllianceSearchView, ToAllianceSearch>
{
    /// <summary>
    /// The preference that stores how others can join the alliance that the manager is about to create.
    /// </summary>
    const string JoinPolicyKey = "unsent_alliance_door";

    // the filters of the search, which are kept until the manager changes them
    int minMembers;
    int typeIndex;
    string name = "";

    bool IsInAlliance => Game.Manager.AllianceId > 0;

    /// <summary>The back button doesn't return to the search once the manager has joined an alliance.</summary>
    public override bool StaysInHistory => !IsInAlliance;

    protected override void OnStart()
    {
        View.FilterButton.Pressed = ChooseFilters;
        View.CreateButton.Pressed = () => Run(OfferCreation);
        View.MoreButton.Pressed = () => Run(LoadMore);
        UpdateCreateButton();
        Refresh();
        AutoRefresh(() =>
        {
            UpdateCreateButton();
            // a founder may have accepted the manager. Otherwise the list stays as it is
            if (IsInAlliance)
                OpenOwnAlliance();
        });
    }

    void UpdateCreateButton()
    {
        int level = Features.LevelOf(Feature.Alliance, Game.Manager.TutorialVariant);
        View.CreationLevel = Game.Manager.ManagerLevel < level ? level : null;
    }

    void OpenOwnAlliance() => Game.Go(new ToAlliance { DontAddLastPageToStack = true });

    ApiRequest<AllianceSearchData> SearchRequest(int offset) =>
        ApiHelper.SearchAlliances(minMembers, typeIndex, name, offset);

    void Refresh() => Load(View, SearchRequest(0), answer =>
        {
            if (IsInAlliance)
                OpenOwnAlliance();
            else
                View.Show(answer, add: false, OpenAlliance);
        });

    async Task LoadMore()
    {
        if (await Request(SearchRequest(View.Count)) is { } answer)
            View.Show(answer, add: true, OpenAlliance);
    }

    void OpenAlliance(Alliance alliance)
    {
        Game.Events.Log("ALLIANCE_REDIRECT_CLICKED");
        Game.Go(new ToAlliance(alliance.Id));
    }

    void ChooseFilters()
    {
        var filters = Show(
            new AllianceFiltersView
            {
                AllianceName = { Text = name },
                MinMembers = { Value = minMembers },
                Type = { SelectedIndex = typeIndex },
            }
        );
        filters.SearchButton.Pressed = () =>
        {
            minMembers = (int)filters.MinMembers.Value;
            typeIndex = filters.Type.SelectedIndex;
            name = filters.AllianceName.Text.Trim();
            filters.ClosePopup();
            Refresh();
        };
    }

    /// <summary>Lets the manager create an alliance, if they have enough Glintcoins.</summary>
    async Task OfferCreation()
    {
        if (await Request(ApiHelper.GetAlliancePage(0)) is not { } terms)
            return;
        int price = terms.GlintcoinsRequiredForCreatingAlliance;
        bool canPay = Game.CheckGlintcoins(
            price,
            "ALLIANCE_CREATION_FAILED_INSUFFICIENT_GLINTCOINS",
            "alliance_creation_buy_credits"
        );
        if (!canPay)
            return;
        var popup = Show(new AllianceCreateView(price));
        PersistDraft(popup.AllianceName, "alliance_name", popup);
        PersistDraft(popup.Description, "alliance_motto", popup);
        var joinPolicy = popup.JoinPolicy;
        joinPolicy.RegistrationType = Game.Preferences.GetString(JoinPolicyKey, joinPolicy.RegistrationType);
        joinPolicy.Changed += _ => Game.Preferences.SetString(JoinPolicyKey, joinPolicy.RegistrationType);
        popup.CreateButton.Pressed = () => Run(() => CreateAlliance(popup));
    }

    async Task CreateAlliance(AllianceCreateView popup)
    {
        if (WarnIfEmpty(popup.AllianceName, "Give it a name first!"))
            return;
        var request = ApiHelper.CreateAlliance(
            popup.AllianceName.Text,
            popup.Description.Text,
            popup.JoinPolicy.RegistrationType
        );
        if (await Request(request, loading: "Founding...") is not { } answer)
            return;
        popup.AllianceName.Text = "";
        popup.Description.Text = "";
        popup.ClosePopup();
        Game.Dialogs.ShowToast(answer);
        OpenOwnAlliance();
    }
}
