/*
 * Lays out a small sheet for typing a league's name; it looks nothing up itself, but exposes the
 * field and the button for its owner to read and handle.
 */
namespace Vantrel.Game;

/// <summary>Asks for the name of another league to show.</summary>
public sealed class LeagueSearchView : PopupView
{
    public readonly TextField League = new("League", Icon.Magnify) { AutoFocus = true, Hint = "VII.3" };
    public readonly Button GoButton = new("Show it") { Icon = Icon.ArrowRight };

    /// <summary>
    /// Enter presses the button, so one handler on GoButton covers both ways to submit.
    /// </summary>
    public LeagueSearchView() => League.EnterPressed = GoButton.Press;

    protected override Node Build() =>
        new Sheet(
            "Other leagues",
            CloseButton,
            new Paragraph("Which one do you want to see?", TextStyles.Body),
            League,
            GoButton
        )
        {
            FitsContents = true,
        };
}
