namespace Vantrel.Game;

/// <summary>
/// The base class of the views of a match in progress: the ground, the balls of the over, and the players in action.
/// </summary>
public abstract class MatchViewBase : View
{
    public readonly OversPanel Overs = new();
    public readonly Ground Ground = new();

    /// <summary>The layer over the ground for announcements and celebrations.</summary>
    public readonly Node AnnouncementLayer = new();
    public readonly Pill Powerplay = new("Powerplay", Palette.Gold)
    {
        Icon = Icon.LightningBolt,
        Filled = true,
        Active = false,
    };
    public readonly CreaseCards Cards = new();

    /// <summary>Takes the ground's place while the ground is shown larger beside the page.</summary>
    public readonly RacePanel Race = new();

    public readonly CommentaryFeed Feed = new() { Grow = 1 };

    /// <summary>Called when Escape is pressed and nothing above the match has handled it.</summary>
    public Action? EscapePressed { get; set; }

    protected void ShowMatchState(Match match)
    {
        Overs.Show(match);
        Powerplay.Active = match.GetCurrentInnings().IsPowerplay;
        Cards.Show(match);
        Race.Show(match);
    }

    /// <returns>A wait that ends when the celebration is over.</returns>
    internal virtual Wait Celebrate(MatchHighlight moment) =>
        HighlightBand.Show(GameManager.FindFor(this)!, Ground, AnnouncementLayer, moment);

    /// <summary>
    /// Celebrates a player's feat, such as a fifty, if the event that has just been shown completes one.
    /// </summary>
    internal async Task CelebrateFeat(Match match, MatchEvent seen)
    {
        if (MatchHighlight.OfFeat(match, seen) is { } feat)
            await Celebrate(feat);
    }

    /// <returns>A wait that ends when the banner has closed.</returns>
    internal Wait ShowBanner(MatchBanner banner) => TransientNotice.Show(AnnouncementLayer, banner).UntilClosed();

    protected override bool OnUnhandledKey(KeyPress key)
    {
        if (key.Key != Key.Escape || EscapePressed == null)
            return false;
        EscapePressed();
        return true;
    }
}
