namespace Vantrel.Game;

/// <summary>Leads managers without an alliance to the search for one.</summary>
[Page("AllianceSearchPage", "Alliances", Icon.HomeSearch)]
public sealed record ToAllianceSearch : Route;

/// <summary>Lets the manager find an alliance, or found one.</summary>
public sealed class AllianceSearchController : BaseController<AllianceSearchView, ToAllianceSearch>
{
    /// <summary>The preference that stores how others can join the alliance that the manager is about to found.</summary>
    const string Door = "unsent_alliance_door";

    /// <summary>The filters of the search, which are kept until the manager changes them.</summary>
    int members, type;
    string name = "";

    /// <summary>The back button doesn't return to the search once the manager has joined an alliance.</summary>
    public override bool IsKept => Game.Manager.AllianceId <= 0;

    protected override void Start()
    {
        View.FilterButton.Pressed = ChooseFilters;
        View.CreateButton.Pressed = () => Run(Found);
        View.MoreButton.Pressed = () => Run(async () =>
        {
            if (await Request(From(View.Count)) is { } more) View.Show(more, add: true, Visit);
        });
        OfferToFound();
        Look();
        FollowOwn(() =>
        {
            OfferToFound();
            GoIn();
        });
    }

    void OfferToFound()
    {
        int level = Features.LevelOf(Feature.Alliance, Game.Manager.SubTutorialType);
        View.FoundedFrom = Game.Manager.ManagerLevel < level ? level : null;
    }

    /// <summary>Opens the manager's alliance if a founder has let them in meanwhile. Otherwise the list stays as it is.</summary>
    /// <returns>Whether the manager is in an alliance.</returns>
    bool GoIn()
    {
        if (Game.Manager.AllianceId <= 0) return false;
        Game.Go(new ToAlliance { DontAddLastPageToStack = true });
        return true;
    }

    Address<AllianceSearchData> From(int offset) => ApiHelper.AllianceSearch(members, type, name, offset);

    void Look() => Load(View, From(0), found =>
    {
        if (!GoIn()) View.Show(found, add: false, Visit);
    });

    void Visit(Alliance alliance)
    {
        Game.Events.Log("ALLIANCE_REDIRECT_CLICKED");
        Game.Go(new ToAlliance(alliance.Id));
    }

    void ChooseFilters()
    {
        var filters = Show(new AllianceFiltersView { AllianceName = { Text = name }, Members = { Value = members }, Type = { Chosen = type } });
        filters.SearchButton.Pressed = () =>
        {
            (members, type, name) = ((int)filters.Members.Value, filters.Type.Chosen, filters.AllianceName.Text.Trim());
            filters.Leave();
            Look();
        };
    }

    async Task Found()
    {
        if (await Request(ApiHelper.AllianceHomePage(0)) is not { } terms) return;
        int price = terms.CreditsRequiredForCreatingAlliance;
        if (!Game.HasGlintcoins(price, "ALLIANCE_CREATION_FAILED_INSUFFICIENT_GLINTCOINS", "alliance_creation_buy_credits")) return;
        var founding = Show(new AllianceCreateView(price));
        KeepUnsent(founding.AllianceName, "alliance_name", founding);
        KeepUnsent(founding.Description, "alliance_motto", founding);
        founding.Door.RegistrationType = Game.Preferences.GetString(Door, founding.Door.RegistrationType);
        founding.Door.Changed += _ => Game.Preferences.SetString(Door, founding.Door.RegistrationType);
        founding.Create.Pressed = () => Run(async () =>
        {
            if (IsMissing(founding.AllianceName, "Give it a name first!")) return;
            var request = ApiHelper.SendAllianceCreateRequest(founding.AllianceName.Text, founding.Description.Text, founding.Door.RegistrationType);
            if (await Request(request, loading: "Founding...") is not { } answer) return;
            (founding.AllianceName.Text, founding.Description.Text) = ("", "");
            founding.Leave();
            Game.Dialogs.ShowToast(answer);
            Game.Go(new ToAlliance { DontAddLastPageToStack = true });
        });
    }
}
