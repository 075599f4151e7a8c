/*
 * Compares the cheers for the two sides as bars, above the manager's own choice and the buttons.
 * Show sets which of these are visible from the page it is given, so it can be called again after
 * a cheer. The buttons do nothing by themselves: their owner has to wire them.
 */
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
    readonly Label ownChoice = new("", TextStyles.Note) { Align = .5f };
    readonly Row buttons;

    public CheerPanel()
    {
        buttons = new() { Gap = Space.Medium, Children = [HomeButton, AwayButton] };
        Gap = Space.Medium;
        Children = [cheers, ownChoice, buttons];
    }

    public void Show(MatchViewPage page)
    {
        var match = page.Match;
        // Without cheers, and without the right to add one, there would be nothing to compare or
        // press.
        Active = page.CanCheer || page.HomeTeamCheerCount + page.AwayTeamCheerCount > 0;
        cheers.Colors = (MatchShirts.GetGraphColor(match, home: true), MatchShirts.GetGraphColor(match, home: false));
        cheers.Compare(page.HomeTeamCheerCount, page.AwayTeamCheerCount);
        buttons.Active = page.CanCheer;
        bool hasCheered = page.CheeredTeamId != 0;
        ownChoice.Active = hasCheered;
        // An ID other than the home team's selects the away side, so 0 has to be ruled out first.
        if (hasCheered)
            ownChoice.Text = $"You cheered for {match.GetSide(home: page.CheeredTeamId == match.HomeTeamId).Name}";
    }
}
