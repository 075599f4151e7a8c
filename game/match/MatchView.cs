namespace Vantrel.Game;

/// <summary>
/// A match on the screen: the score above, the ground, and the desk below it with the players who count at the moment. What
/// is asked of the manager rises over the desk.
/// </summary>
public sealed class MatchView : View
{
    public const float DeskHeight = 504;

    public readonly ScoreHeader Header = new() { Height = 108 };
    public readonly OversPanel Overs = new() { Height = 52 };
    public readonly Ground Ground = new() { Grow = 1 };

    /// <summary>Over the ground and in nobody's way: what is shouted and celebrated.</summary>
    public readonly Node StadiumContainer = new();
    public readonly Pill PowerPlay = new("Powerplay", Palette.Gold) { Icon = Icon.LightningBolt, Filled = true, Active = false, Anchor = new(.5f, 0), Shift = new(0, Space.Small) };
    public readonly PausedSign Paused = new() { Active = false };
    public readonly MatchButtons Buttons = new();
    public readonly CommentaryStrip Commentary = new() { Height = 108 };
    public readonly PlayerCards Cards = new() { Grow = 1 };
    public readonly Column AggressionStrip = new() { Active = false, Gap = Space.Small };

    /// <summary>Where questions rise.</summary>
    public readonly Node PopupContainer = new();

    public readonly ConfettiShower Confetti = new();

    /// <summary>The back key, when nothing above the match has used it.</summary>
    public Action? Left { get; set; }

    protected override Node Build() => new Node
    {
        Children =
        [
            new Backdrop(),
            new Column
            {
                Children =
                [
                    Header,
                    Overs,
                    new Node { Grow = 1, Children = [Ground, PowerPlay, Paused, Buttons, StadiumContainer] },
                    new Column
                    {
                        Height = DeskHeight,
                        Gap = Space.Medium,
                        Padding = new Inset(Space.Edge, Space.Medium),
                        Children = [Commentary, Cards, AggressionStrip],
                    },
                ],
            },
            PopupContainer,
            Confetti,
        ],
    };

    protected override bool OnLooseKey(KeyPress key)
    {
        if (key.Key != Key.Escape || Left == null) return false;
        Left();
        return true;
    }
}
