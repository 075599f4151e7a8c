namespace Vantrel.Game;

/// <summary>Lists a club's matches in a season: those being played, those to come, and those that are over.</summary>
public sealed class ClubMatchList : Column
{
    List<Season> seasons = [];

    public ClubMatchList()
    {
        Gap = Space.Medium;
        Padding = new Inset(0, 0, 0, Space.Medium);
    }

    /// <summary>
    /// Lets the manager choose the season whose matches are listed. The page decides where to place this field.
    /// </summary>
    public DropdownField Season { get; } = new("Season", Icon.CalendarMonth) { Grow = 1 };

    /// <summary>
    /// Returns the request for the matches of the selected season, or for the recent matches if none is selected.
    /// </summary>
    public ApiRequest<MatchesPage> RequestFor(int teamId) =>
        ApiHelper.GetTeamMatches(teamId, SelectedSeasonId, showAllFutureMatches: SelectedSeasonId > 0 ? 1 : 0);

    /// <summary>The ID of the selected season, or 0 if the recent matches are selected.</summary>
    int SelectedSeasonId => Season.SelectedIndex > 0 ? seasons[Season.SelectedIndex - 1].Id : 0;

    /// <summary>Raised when the manager opens a match, or its line-up. The argument is the match.</summary>
    public event Action<Match>? MatchChosen,
        LineupChosen;

    public void Show(MatchesPage page, int teamId, bool own)
    {
        ShowSeasons(page.Seasons);
        DestroyChildren();
        if (page.EndedMatches.Count > 0)
            Add(new SeasonRecord()).Show(page.EndedMatches, teamId);
        foreach (var match in page.LiveMatches.AsEnumerable().Reverse())
            AddRow(this, match, ClubMatchStyle.Live);
        var nextStyle = own ? ClubMatchStyle.Next : ClubMatchStyle.Usual;
        AddSection("Coming up", [.. page.FutureMatches.AsEnumerable().Reverse()], nextStyle);
        AddSection("Played", page.EndedMatches, ClubMatchStyle.Usual);
        if (Children.Count == 0)
            Add(new EmptyList(ExplainEmptyList(own)));

        void AddSection(string title, List<Match> matches, ClubMatchStyle firstStyle)
        {
            if (matches.Count == 0)
                return;
            Add(new Heading(title));
            var rows = Add(new Column { Gap = Space.Tiny });
            foreach (var (i, match) in matches.Index())
                AddRow(rows, match, i == 0 ? firstStyle : ClubMatchStyle.Usual);
        }

        void AddRow(Column column, Match match, ClubMatchStyle style)
        {
            var row = column.Add(new ClubMatchRow(match, teamId, style) { Name = $"Match{match.Id}" });
            row.Pressed = () => MatchChosen?.Invoke(match);
            row.LineupButton?.Pressed = () => LineupChosen?.Invoke(match);
        }
    }

    void ShowSeasons(List<Season> newSeasons)
    {
        // remember the selected season by its ID, because its index changes when a new season starts
        int selectedId = SelectedSeasonId;
        seasons = newSeasons;
        Season.Options = ["Recent matches", .. seasons.Select(season => season.Name)];
        Season.SelectedIndex = 1 + seasons.FindIndex(season => season.Id == selectedId);
    }

    string ExplainEmptyList(bool isOwnClub)
    {
        if (seasons.Count > 0)
            return "No matches this season.";
        return isOwnClub ? "Join a league from Home to see its matches here." : "This club hasn't played recently.";
    }

    /// <summary>
    /// Lists matches with the names of both clubs. Needed for an alliance's series, in which several clubs play.
    /// </summary>
    public void ShowBothSides(MatchesPage page, int ownTeamId)
    {
        DestroyChildren();
        AddSection("Coming up", page.FutureMatches);
        AddSection("Played", [.. page.LiveMatches, .. page.EndedMatches]);
        if (Children.Count == 0)
            Add(new EmptyList("No series played recently."));

        void AddSection(string title, List<Match> matches)
        {
            if (matches.Count == 0)
                return;
            Add(new Heading(title));
            var rows = Add(new Panel { Gap = 0, Padding = Space.Small });
            foreach (var (i, match) in matches.Index())
                rows.Add(new MatchLine()).Show(match, ownTeamId, i % 2 == 0);
        }
    }
}
