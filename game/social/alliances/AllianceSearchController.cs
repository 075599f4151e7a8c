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

    /// <summary>The filters of the search, which are kept until the manager changes them.</summary>
    int members,
        type;
    string name = "";

    /// <summary>The back button doesn't return to the search once the manager has joined an alliance.</summary>
    public override bool StaysInHistory => Game.Manager.AllianceId <= 0;

    protected override void OnStart()
    {
        View.FilterButton.Pressed = ChooseFilters;
        View.CreateButton.Pressed = () => Run(CreateAlliance);
        View.MoreButton.Pressed = () =>
            Run(async () =>
            {
                if (await Request(SearchRequest(View.Count)) is { } more)
                    View.Show(more, add: true, OpenAlliance);
            });
        UpdateCreateButton();
        Refresh();
        AutoRefresh(() =>
        {
            UpdateCreateButton();
            OpenOwnAlliance();
        });
    }

    void UpdateCreateButton()
    {
        int level = Features.LevelOf(Feature.Alliance, Game.Manager.TutorialVariant);
        View.CreationLevel = Game.Manager.ManagerLevel < level ? level : null;
    }

    /// <summary>
    /// Opens the manager's alliance if a founder has accepted them. Otherwise the list stays as it is.
    /// </summary>
    /// <returns>Whether the manager is in an alliance.</returns>
    bool OpenOwnAlliance()
    {
        if (Game.Manager.AllianceId <= 0)
            return false;
        Game.Go(new ToAlliance { DontAddLastPageToStack = true });
        return true;
    }

    ApiRequest<AllianceSearchData> SearchRequest(int offset) => ApiHelper.SearchAlliances(members, type, name, offset);

    void Refresh() => Load(View, SearchRequest(0), found =>
        {
            if (!OpenOwnAlliance())
                View.Show(found, add: false, OpenAlliance);
        });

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
                MinMembers = { Value = members },
                Type = { SelectedIndex = type },
            }
        );
        filters.SearchButton.Pressed = () =>
        {
            members = (int)filters.MinMembers.Value;
            type = filters.Type.SelectedIndex;
            name = filters.AllianceName.Text.Trim();
            filters.ClosePopup();
            Refresh();
        };
    }

    async Task CreateAlliance()
    {
        if (await Request(ApiHelper.GetAlliancePage(0)) is not { } terms)
            return;
        int price = terms.GlintcoinsRequiredForCreatingAlliance;
        if (
            !Game.CheckGlintcoins(
                price,
                "ALLIANCE_CREATION_FAILED_INSUFFICIENT_GLINTCOINS",
                "alliance_creation_buy_credits"
            )
        )
            return;
        var founding = Show(new AllianceCreateView(price));
        PersistDraft(founding.AllianceName, "alliance_name", founding);
        PersistDraft(founding.Description, "alliance_motto", founding);
        founding.JoinPolicy.RegistrationType = Game.Preferences.GetString(
            JoinPolicyKey,
            founding.JoinPolicy.RegistrationType
        );
        founding.JoinPolicy.Changed += _ =>
            Game.Preferences.SetString(JoinPolicyKey, founding.JoinPolicy.RegistrationType);
        founding.CreateButton.Pressed = () =>
            Run(async () =>
            {
                if (WarnIfEmpty(founding.AllianceName, "Give it a name first!"))
                    return;
                var request = ApiHelper.CreateAlliance(
                    founding.AllianceName.Text,
                    founding.Description.Text,
                    founding.JoinPolicy.RegistrationType
                );
                if (await Request(request, loading: "Founding...") is not { } answer)
                    return;
                founding.AllianceName.Text = "";
                founding.Description.Text = "";
                founding.ClosePopup();
                Game.Dialogs.ShowToast(answer);
                Game.Go(new ToAlliance { DontAddLastPageToStack = true });
            });
    }
}
