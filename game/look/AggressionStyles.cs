namespace Vantrel.Look;

/// <summary>
/// The ways in which a batsman can play, from cautious to reckless: one for each level of <see cref="Aggression"/>.
/// </summary>
public static class AggressionStyles
{
    public static readonly IReadOnlyList<(string Name, Icon Icon, SKColor Color)> All =
    [
        ("Block", Icon.Shield, Palette.Blue),
        ("Play safe", Icon.ShieldHalfFull, Palette.Cyan),
        ("Rotate strike", Icon.SyncCircle, Palette.Green),
        ("Attack", Icon.Sword, Palette.Orange),
        ("Slog", Icon.Fire, Palette.Red),
    ];

    /// <summary>
    /// The style for a level of aggression. Any other number means that the batsmen choose for themselves.
    /// </summary>
    public static (string Name, Icon Icon, SKColor Color) GetStyle(int level) =>
        level >= 0 && level < All.Count ? All[level] : ("As needed", Icon.BullseyeArrow, Palette.Muted);
}
