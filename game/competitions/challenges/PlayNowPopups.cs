namespace Vantrel.Game;

/// <summary>Filters opponents by the strength of their batting and bowling.</summary>
public sealed class PlayNowFilter : PopupView
{
    public readonly NamedRange Batting = Range("Batting"), Bowling = Range("Bowling");
    public readonly Switch Payers = new("Only managers who have Glintcoins");
    public readonly Button ApplyButton = new("Apply") { Grow = 1 };

    static NamedRange Range(string name) => new(name, PlayNowPage.Weakest, PlayNowPage.Strongest, stars => $"{stars:0}");

    protected override Node Build() => new Dialog("How strong?", "", new Column { Gap = Space.Large, Children = [Batting, Bowling, Payers] }, ApplyButton);
}

/// <summary>Searches for opponents by club or region.</summary>
public sealed class PlayNowSearch(string club = "", string region = "") : PopupView
{
    public readonly Field Club = new("Club", Icon.ShieldHalfFull) { IsFirst = true, Text = club }, Region = new("Region", Icon.MapMarker) { Text = region };
    public readonly Button FindButton = new("Search") { Icon = Icon.Magnify, Grow = 1 };

    protected override Node Build() => new Dialog("Who are you looking for?", "", new Column { Gap = Space.Medium, Children = [Club, Region] }, FindButton);
}

/// <summary>Edits the message that other managers see beside the manager's name.</summary>
public sealed class PlayNowMessage(string message) : PopupView
{
    public readonly Field Words = new("Your words", Icon.MessageText) { IsFirst = true, Limit = Longest.PlayNow, Text = message };
    public readonly Button SaveButton = new("Save") { Grow = 1 };

    protected override Node Build() =>
        new Dialog("Your message to the others", "", Words, new Button("Not now", ButtonKind.Secondary) { Grow = .7f, Pressed = Leave }, SaveButton);
}
