namespace Vantrel.Game;

/// <summary>Asks for another league by its name.</summary>
public sealed class LeagueSearchView : PopupView
{
    public readonly Field League = new("League", Icon.Magnify) { IsFirst = true, Hint = "VII.3" };
    public readonly Button GoButton = new("Show it") { Icon = Icon.ArrowRight };

    public LeagueSearchView() => League.Entered = GoButton.Press;

    protected override Node Build() =>
        new Sheet("Other leagues", CloseButton, new Paragraph("Which one do you want to see?", Letter.Body), League, GoButton) { Low = true };
}
