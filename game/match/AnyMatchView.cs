namespace Vantrel.Game;

/// <summary>What every match has on the screen, whoever plays it: the ground, the balls of the over, and the players who count at the moment.</summary>
public abstract class AnyMatchView : View
{
    public readonly OversPanel Overs = new();
    public readonly Ground Ground = new();

    /// <summary>Over the ground and in nobody's way: what is shouted and celebrated.</summary>
    public readonly Node StadiumContainer = new();
    public readonly Pill Powerplay = new("Powerplay", Palette.Gold) { Icon = Icon.LightningBolt, Filled = true, Active = false };
    public readonly CreaseCards Cards = new();

    /// <summary>In the ground's place, while that is larger beside the page.</summary>
    public readonly RacePanel Race = new();

    /// <summary>All that was said.</summary>
    public readonly CommentaryFeed Feed = new() { Grow = 1 };

    /// <summary>The back key, when nothing above the match has used it.</summary>
    public Action? Left { get; set; }

    protected void ShowPlay(Match match)
    {
        Overs.Show(match);
        Powerplay.Active = match.GetCurrentInnings().PowerplayStart;
        Cards.Show(match);
        Race.Show(match);
    }

    /// <returns>Waits until it goes.</returns>
    internal virtual Wait Celebrate(Moment moment) => MomentBand.Show(GameManager.Of(this)!, Ground, StadiumContainer, moment);

    /// <summary>Celebrates what somebody may have reached with an event that has been seen.</summary>
    internal async Task CelebrateFeat(Match match, MatchEvent seen)
    {
        if (Moment.OfFeat(match, seen) is { } feat) await Celebrate(feat);
    }

    /// <inheritdoc cref="Celebrate"/>
    internal Wait Tell(MatchBanner banner) => Passing.Show(StadiumContainer, banner).Left();

    protected override bool OnLooseKey(KeyPress key)
    {
        if (key.Key != Key.Escape || Left == null) return false;
        Left();
        return true;
    }
}
