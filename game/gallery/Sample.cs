/*
 * Holds invented clubs and a player as shared read-only values, and gives each role its look.
 * Clubs are made through Club, which turns two bare colours and a pattern into a Kit. The
 * dashboard and match samples take their club names from here, and build logo names such as logo_0
 * from the crest number.
 */
namespace Vantrel.Game;

/// <param name="Crest">Which of the drawn crests the club bears.</param>
public sealed record SampleClub(string Name, string Short, int Crest, Kit Kit);

public enum SampleRole { Batter, Bowler, AllRounder, Keeper }

public sealed record SamplePlayer(string Name, int Number, SampleRole Role, int Age, float Stars, int Rating, string Worth);

/// <summary>Invented clubs and players for the key screens.</summary>
public static class Sample
{
    /// <summary>
    /// Colours come as six hex digits. The OR fills the top byte, where an ARGB colour keeps its
    /// alpha, so 0x2457E6 becomes 0xFF2457E6.
    /// </summary>
    static SampleClub Club(string name, string brief, int crest, uint main, uint trim, JerseyPattern pattern) =>
        new(name, brief, crest, new Kit(pattern, new(0xFF000000 | main), new(0xFF000000 | trim)));

    public static readonly SampleClub Hawks = Club("Harbour Hawks", "Hawks", 0, 0x2457E6, 0xB9F53B, JerseyPattern.Chevron);
    public static readonly SampleClub Royals = Club("Ridgeway Royals", "Royals", 1, 0xC8202F, 0xFFFFFF, JerseyPattern.Yoke);
    public static readonly SampleClub Flames = Club("Millbrook Flames", "Flames", 2, 0xE8681A, 0xFFD24A, JerseyPattern.DoubleSash);
    public static readonly SampleClub Tides = Club("Port Ellery Tides", "Tides", 3, 0x0E8C96, 0xE8FBFF, JerseyPattern.ChestBand);
    public static readonly SampleClub Comets = Club("Northern Comets", "Comets", 4, 0x6433D0, 0xFFD84A, JerseyPattern.SidePanels);
    /// <summary>
    /// The crest isn't a position in this list: Oaks come sixth with crest 6, Kestrels seventh with
    /// 21.
    /// </summary>
    public static readonly SampleClub Oaks = Club("Old Oak Rangers", "Oaks", 6, 0x8C1D3F, 0xF5B8C8, JerseyPattern.Pinstripes);
    public static readonly SampleClub Kestrels = Club("Kestrel Park", "Kestrels", 21, 0x5B2BC2, 0xFFC845, JerseyPattern.Halves);
    public static readonly SampleClub Forge = Club("Ironbridge Forge", "Forge", 9, 0x3A3F5C, 0xFFC845, JerseyPattern.Hoops);
    public static readonly SampleClub Lanterns = Club("Lakeside Lanterns", "Lanterns", 25, 0x0F5FA8, 0xFFFFFF, JerseyPattern.Stripes);
    public static readonly SampleClub Larks = Club("Hilltop Larks", "Larks", 20, 0x1B8A8F, 0xFFFFFF, JerseyPattern.Sash);

    public static readonly SamplePlayer Mehra = new("Arjun Mehra", 18, SampleRole.Batter, 24, 4.5f, 91, "2.4M");

    /// <summary>
    /// The last arm takes AllRounder and any value without an arm of its own, so a new role would
    /// show as an all-rounder until it gets one.
    /// </summary>
    public static (Icon Icon, string Name, SKColor Color) Look(this SampleRole role) => role switch
    {
        SampleRole.Batter => (Icon.Cricket, "Batter", Palette.Gold),
        SampleRole.Bowler => (Icon.Baseball, "Bowler", Palette.Cyan),
        SampleRole.Keeper => (Icon.HandBackRight, "Keeper", Palette.Violet),
        _ => (Icon.StarFourPoints, "All-rounder", Palette.Orange),
    };
}
