namespace Vantrel.Game;

/// <summary>For a manager who is in no alliance.</summary>
[Page("AllianceSearchPage", "Alliances", Icon.HomeSearch)]
public sealed record ToAllianceSearch : Way;

/// <summary>He finds an alliance, or founds his own.</summary>
public sealed class AllianceSearchController : BaseController<AllianceSearchView, ToAllianceSearch>
{
    /// <summary>How others are to join the alliance that he wants to found.</summary>
    const string Door = "unsent_alliance_door";

    /// <summary>What he looks for. The filters are kept until he changes them.</summary>
    int members, type;
    string name = "";

    /// <summary>Whoever has joined one isn't led back to look for it.</summary>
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

    /// <summary>A founder may have let him in meanwhile. Else he goes on where he was in the list.</summary>
    /// <returns>Whether he is in.</returns>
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
