namespace Vantrel.Game;

public sealed class SearchController : BaseController<SearchView, ToSearch>
{
    const string LastKindKey = "search_type";
    const string Referral = "search_menu";

    static readonly (string Type, string Hint)[] kinds =
    [
        ("Team", "Club name"),
        ("User", "Manager name"),
        ("TEAM_ID", "Club ID"),
        ("PLAYER_ID", "Player ID"),
        ("MATCH_ID", "Match ID"),
    ];

    int kindIndex;

    protected override void OnStart()
    {
        View.Tabs.Changed += SelectKind;
        View.SearchButton.Pressed = Search;
        View.Tabs.Select(
            Math.Max(0, Array.FindIndex(kinds, kind => kind.Type == Game.Preferences.GetString(LastKindKey)))
        );
        // pressing a tab moves the focus to the search field, even if the tab is already selected
        foreach (var tab in View.Tabs.Children.OfType<Pressable>())
            tab.Pressed += FocusSearchField;
        FocusSearchField();
    }

    void SelectKind(int chosen)
    {
        kindIndex = chosen;
        Game.Preferences.SetString(LastKindKey, kinds[kindIndex].Type);
        View.ResetSearch(kinds[kindIndex].Hint);
    }

    void FocusSearchField() => RootView.Screen!.Focus.Set(View.SearchField);

    void Search()
    {
        string words = View.SearchField.Text.Trim();
        string type = kinds[kindIndex].Type;
        if (WarnIfEmpty(View.SearchField, "The search can't be empty"))
            return;
        if (SharedText.FindRoute(words) is { } shared)
        {
            Game.Go(shared);
            return;
        }
        Game.Events.Log($"SEARCH_{type}");
        if (type is "Team" or "User")
            SearchByName(words, type, other: type == "Team" ? "User" : "Team");
        else if (!int.TryParse(words, out int id) || id <= 0)
            Game.Dialogs.ShowToast("Please enter a number!");
        else
            Game.Go(
                type switch
                {
                    "TEAM_ID" => new ToTeam(id, Referral),
                    "PLAYER_ID" => new ToPlayer(id),
                    _ => new ToMatch(id),
                }
            );
    }

    /// <param name="other">The type to search for if nothing is found, in case the manager has mixed up the names of
    /// clubs and managers.</param>
    void SearchByName(string words, string type, string? other = null) =>
        Load(View, ApiHelper.GetSearchResults(type, words), found =>
        {
            if (found.Results.Count == 0 && other != null)
                SearchByName(words, other);
            else
                View.Show(found.Results, words, managers: type == "User", team =>
                    Game.Go(new ToTeam(team.User.TeamId, Referral))
                );
        });
}
