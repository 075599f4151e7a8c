/*
 * Declares three popups that lay out inputs and expose them as public fields, without sending or
 * saving anything themselves. PlayNowController opens them, assigns the buttons' Pressed handlers
 * and reads the inputs inside those handlers. It closes a popup once its request has succeeded, so
 * after a failure the input is still there.
 */
namespace Vantrel.Game;

/// <summary>Filters opponents by the strength of their batting and bowling.</summary>
public sealed class PlayNowFilterView : PopupView
{
    public readonly LabelledRangeSlider Batting = Range("Batting");
    public readonly LabelledRangeSlider Bowling = Range("Bowling");
    public readonly Switch Payers = new("Only managers with Glintcoins");
    public readonly Button ApplyButton = new("Apply") { Grow = 1 };

    /// <summary>
    /// Both sliders get the bounds that PlayNowController also uses for a part of the filter that
    /// was never set, so an unset filter covers the whole slider.
    /// </summary>
    static LabelledRangeSlider Range(string name) =>
        new(name, PlayNowPage.MinStars, PlayNowPage.MaxStars, stars => $"{stars:0}");

    protected override Node Build() =>
        new Dialog(
            "Team strength",
            "",
            new Column { Gap = Space.Large, Children = [Batting, Bowling, Payers] },
            ApplyButton
        );
}

/// <summary>Searches for opponents by club or region.</summary>
public sealed class PlayNowSearchView(string club = "", string region = "") : PopupView
{
    /// <summary>
    /// The text comes from the previous search popup, so a search can be repeated or refined.
    /// </summary>
    public readonly TextField Club = new("Club", Icon.ShieldHalfFull) { AutoFocus = true, Text = club };
    public readonly TextField Region = new("Region", Icon.MapMarker) { Text = region };
    public readonly Button FindButton = new("Search") { Icon = Icon.Magnify, Grow = 1 };

    protected override Node Build() =>
        new Dialog(
            "Who are you looking for?",
            "",
            new Column { Gap = Space.Medium, Children = [Club, Region] },
            FindButton
        );
}

/// <summary>Edits the message that other managers see beside the manager's name.</summary>
public sealed class PlayNowMessageView(string message) : PopupView
{
    public readonly TextField Message = new("Message", Icon.MessageText)
    {
        AutoFocus = true,
        MaxLength = TextLimits.PlayNowMessage,
        Text = message,
    };
    public readonly Button SaveButton = new("Save") { Grow = 1 };

    /// <summary>
    /// "Not now" only closes the popup; the message is sent by the handler that the controller puts
    /// on SaveButton.
    /// </summary>
    protected override Node Build() =>
        new Dialog(
            "Your message to others",
            "",
            Message,
            new Button("Not now", ButtonKind.Secondary) { Grow = .7f, Pressed = ClosePopup },
            SaveButton
        );
}
