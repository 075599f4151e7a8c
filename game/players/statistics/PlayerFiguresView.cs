namespace Vantrel.Game;

/// <summary>Shows a player's statistics and matches for a season or competition.</summary>
public sealed class PlayerFiguresView : LoadedView
{
    public const string LeagueMatchesNote = "In league matches";

    public readonly DropdownField Season = new("Figures for", Icon.CalendarMonth) { Width = 300 };
    public readonly Tabs Sections = new(
        ("Batting", Icon.Cricket),
        ("Bowling", Icon.Baseball),
        ("Matches", Icon.CalendarCheck)
    );
    public readonly FiguresPanel Batting = new(Discipline.Batting);
    public readonly FiguresPanel Bowling = new(Discipline.Bowling);
    public readonly PlayerMatchList Matches = new();

    readonly PlayerPicture picture = new() { Width = 72, Height = 80 };
    readonly Label name = new("", TextStyles.Heading);
    readonly Label role = new("", TextStyles.Note);

    public PlayerFiguresView()
    {
        Subtitle = LeagueMatchesNote;
        Currencies = [];
    }

    protected override Node BuildContents()
    {
        var heading = new Row
        {
            Gap = Space.Medium,
            Children = [picture, new Column { Grow = 1, Children = [name, role] }, Season],
        };
        return Page.Body(heading, Sections, Sections.CreateContents(Batting, Bowling, Matches));
    }

    /// <param name="matches">A label with the number of matches that the player has played; empty if the number isn't
    /// known yet.</param>
    public void Show(Player player, string matches = "")
    {
        picture.Show(player);
        name.Text = player.GetDisplayName();
        (_, role.Text, _) = player.GetRoleStyle();
        if (matches != "")
            role.Text += $" · {matches}";
    }
}
