namespace Vantrel.Game;

public sealed class SearchController : BaseController<SearchView, ToSearch>
{
    const string LastKindKey = "search_type";
    const string Referral = "search_menu";

    // the server's names for searches by name
    const string ClubType = "Team";
    const string ManagerType = "User";

    /// <summary>The kinds of search, in the order of the tabs.</summary>
    static readonly (string Type, string Hint)[] kinds =
    [
        (ClubType, "Club name"),
        (ManagerType, "Manager name"),
        ("TEAM_ID", "Club ID"),
        ("PLAYER_ID", "Player ID"),
        ("MATCH_ID", "Match ID"),
    ];

    int kindIndex;

    protected override void OnStart()
    {
        View.Tabs.Changed += SelectKind;
        View.SearchButton.Pressed = Search;
        string lastType = Game.Preferences.GetString(LastKindKey);
        int lastKindIndex = Array.FindIndex(kinds, kind => kind.Type == lastType);
        View.Tabs.Select(Math.Max(0, lastKindIndex));
        // pressing a tab moves the focus to the search field, even if the tab is already selected
        foreach (var tab in View.Tabs.Children.OfType<Pressable>())
            tab.Pressed += FocusSearchField;
        FocusSearchField();
    }

    void SelectKind(int index)
    {
        kindIndex = index;
        Game.Preferences.SetString(LastKindKey, kinds[kindIndex].Type);
        View.ResetSearch(kinds[kindIndex].Hint);
    }

    void FocusSearchField() => RootView.Screen!.Focus.Set(View.SearchField);

    void Search()
    {
        if (WarnIfEmpty(View.SearchField, "The search can't be empty"))
            return;
        string words = View.SearchField.Text.Trim();
        if (SharedText.FindRoute(words) is { } sharedRoute)
        {
            Game.Go(sharedRoute);
            return;
        }
        string type = kinds[kindIndex].Type;
        Game.Events.Log($"SEARCH_{type}");
        if (type == ClubType)
            SearchByName(words, ClubType, otherType: ManagerType);
        else if (type == ManagerType)
            SearchByName(words, ManagerType, otherType: ClubType);
        else if (int.TryParse(words, out int id) && id > 0)
            Game.Go(GetRoute(type, id));
        else
            Game.Dialogs.ShowToast("Please enter a number!");
    }

    static Route GetRoute(string type, int id) =>
        type switch
        {
            "TEAM_ID" => new ToTeam(id, Referral),
            "PLAYER_ID" => new ToPlayer(id),
            _ => new ToMatch(id),
        };

    /// <param name="otherType">The type to search for if nothing is found, in case the manager has mixed up the names
    /// of clubs and managers.</param>
    void SearchByName(string name, string type, string? otherType = null) =>
        Load(View, ApiHelper.GetSearchResults(type, name), answer =>
        {
            if (answer.Results.Count == 0 && otherType != null)
                SearchByName(name, otherType);
            else
                View.Show(answer.Results, name, managers: type == ManagerType, OpenClub);
        });

    void OpenClub(Team team) => Game.Go(new ToTeam(team.User.TeamId, Referral));
}
