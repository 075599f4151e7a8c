namespace Vantrel.Game;

public sealed class SearchController : BaseController<SearchView, ToSearch>
{
    const string Last = "search_type", CameFrom = "search_menu";

    static readonly (string Type, string Hint)[] kinds =
    [
        ("Team", "Name of a club"), ("User", "Name of a manager"), ("TEAM_ID", "Number of a club"), ("PLAYER_ID", "Number of a player"),
        ("MATCH_ID", "Number of a match"),
    ];

    int kind;

    protected override void Start()
    {
        View.Kinds.Changed += Choose;
        View.SearchButton.Pressed = Find;
        View.Kinds.Choose(Math.Max(0, Array.FindIndex(kinds, kind => kind.Type == Game.Preferences.GetString(Last))));
        // pressing a tab moves the focus to the search field, even if the tab is already selected
        foreach (var tab in View.Kinds.Children.OfType<Pressable>()) tab.Pressed += Write;
        Write();
    }

    void Choose(int chosen)
    {
        kind = chosen;
        Game.Preferences.SetString(Last, kinds[kind].Type);
        View.Ask(kinds[kind].Hint);
    }

    void Write() => Page.Screen!.Focus.Set(View.Words);

    void Find()
    {
        string words = View.Words.Text.Trim(), type = kinds[kind].Type;
        if (IsMissing(View.Words, "Search Could Not Be Empty")) return;
        if (SharedText.WayIn(words) is { } shared)
        {
            Game.Go(shared);
            return;
        }
        Game.Events.Log($"SEARCH_{type}");
        if (type is "Team" or "User") FindNamed(words, type, other: type == "Team" ? "User" : "Team");
        else if (!int.TryParse(words, out int id) || id <= 0) Game.Dialogs.ShowToast("Please write a number!");
        else Game.Go(type switch { "TEAM_ID" => new ToTeam(id, CameFrom), "PLAYER_ID" => new ToPlayer(id), _ => new ToMatch(id) });
    }

    /// <param name="other">The type to search next if nothing is found, as a manager's name is easily entered where clubs are searched.</param>
    void FindNamed(string words, string type, string? other = null) => Load(View, ApiHelper.GetSearchResults(type, words), found =>
    {
        if (found.Results.Count == 0 && other != null) FindNamed(words, other);
        else View.Show(found.Results, words, managers: type == "User", team => Game.Go(new ToTeam(team.User.TeamId, CameFrom)));
    });
}
