namespace Vantrel.Game;

/// <summary>
/// Shows how many managers cheer for each side, with buttons to cheer if the manager hasn't done so yet.
/// </summary>
public sealed class CheerPanel : Panel
{
    public readonly Button HomeButton = new("Cheer", ButtonKind.Secondary)
    {
        Icon = Icon.Bullhorn,
        Small = true,
        Grow = 1,
    };
    public readonly Button AwayButton = new("Cheer", ButtonKind.Secondary)
    {
        Icon = Icon.Bullhorn,
        Small = true,
        Grow = 1,
    };

    readonly ComparisonBars cheers = new("Cheers") { TextWidth = 64 };
    readonly Label chosen = new("", TextStyles.Note) { Align = .5f };
    readonly Row buttons;

    public CheerPanel()
    {
        buttons = new() { Gap = Space.Medium, Children = [HomeButton, AwayButton] };
        Gap = Space.Medium;
        Children = [cheers, chosen, buttons];
    }

    public void Show(MatchViewPage page)
    {
        var match = page.Match;
        int home = page.HomeTeamCheerCount;
        int away = page.AwayTeamCheerCount;
        Active = page.CanCheer || home + away > 0;
        cheers.Colors = (MatchShirts.GraphColorOf(match, home: true), MatchShirts.GraphColorOf(match, home: false));
        cheers.Compare(home, away);
        buttons.Active = page.CanCheer;
        chosen.Active = page.CheeredTeamId != 0;
        chosen.Text = $"You cheered for {match.Side(page.CheeredTeamId == match.HomeTeamId).Name}";
    }
}
