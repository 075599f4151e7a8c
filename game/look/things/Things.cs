/*
 * Lists drawing samples by name, each with its number of looks and a function that draws one of
 * them. A caller picks an entry from All, counts from 0 up to one less than Looks, and passes each
 * number with a canvas and an area. The functions turn that number into whatever the drawing
 * needs, such as an array index, an enum value, an angle or a moment. The arrays above All must
 * stay above it, since static fields are set in the order they are written and All reads their
 * lengths.
 */
namespace Vantrel.Look;

/// <summary>Every drawn thing with its looks, each drawn into a square: what a gallery shows and a test tries.</summary>
public static class Things
{
    /// <summary>
    /// The look starts at 0. Entries that use it as an index throw when it goes past the end of
    /// their array.
    /// </summary>
    public delegate void Sample(SKCanvas canvas, SKRect area, int look);

    static readonly Kit kit = new(JerseyPattern.Chevron, Hue.Of(0x2F62E8), Palette.Lime);
    /// <summary>
    /// Built from kit, so it has to be declared after it.
    /// </summary>
    static readonly PlayerLook blue = kit.Figure();

    static readonly Action<SKCanvas, float, float, float>[] coins = [Coins.Money, Coins.Glintcoin, Coins.Reputation];
    /// <summary>
    /// The added name gives the Flag entry one look more than Flag.Countries has.
    /// </summary>
    static readonly string[] countries = [.. Flag.Countries, "Atlantis"];
    static readonly Metal[] medals = [Metal.Gold, Metal.Silver, Metal.Bronze];
    /// <summary>
    /// Indexed by the look of CoachCard, so it needs at least CoachCard.Levels entries.
    /// </summary>
    static readonly string[] skills = ["RHB", "SEAM", "FIELD", "LHB", "SPIN", "WKT"];
    static readonly string[] trophies =
    [
        "div_3_1", "div_2_2", "div_7_3", "challenger_cup", "challenger_runnerup", "champions_cup_gold", "champions_cup_32",
        "world_cup", "intercontinental_cup", "alliance_world_cup", "u20", "idcc",
    ];

    /// <summary>
    /// Counts written as plain numbers, such as 16 for Jersey or 8 for PointingHand, must be kept
    /// in step with their enums by hand, because a cast accepts undefined values without an error.
    /// </summary>
    public static readonly IReadOnlyDictionary<string, (int Looks, Sample Draw)> All = new Dictionary<string, (int, Sample)>
    {
        // Some looks combine several choices. Trophy has one look beyond its array: look 12 wraps
        // round to the first trophy, drawn as not won. RewardKit splits its number, so look 7
        // means tier 3 with variant 1. FigureOfBatsman passes null as its last value for look 0,
        // then 0 to 1 in quarters for looks 1 to 5, and goes on to 1.75 at look 8; it faces 180 up
        // to look 6 and 0 after that.
        ["Crest"] = (Crest.Count, (canvas, r, look) => Crest.Draw(canvas, r.MidX, r.MidY, r.Width, look)),
        ["Jersey"] = (16, (canvas, r, look) => Jersey.Draw(canvas, r.MidX, r.MidY, r.Width, kit with { Pattern = (JerseyPattern)look }, $"{look * 7 + 3}")),
        ["ClubJersey"] = (Jersey.Kits.Length, (canvas, r, look) => Jersey.Draw(canvas, r.MidX, r.MidY, r.Width, Jersey.Kits[look], $"{look + 7}")),
        ["Flag"] = (countries.Length, (canvas, r, look) => Flag.Draw(canvas, r.Left, r.Top + r.Height / 6, r.Width, countries[look])),
        ["Coin"] = (coins.Length, (canvas, r, look) => coins[look](canvas, r.MidX, r.MidY, r.Width)),
        ["ScoutPoints"] = (3, (canvas, r, look) => Coins.Scout(canvas, r.MidX, r.MidY, r.Width, look + 1)),
        ["ScoutJersey"] = (3, (canvas, r, look) => Jersey.Scout(canvas, r.MidX, r.MidY, r.Width, look + 1)),
        ["Trophy"] = (trophies.Length + 1, (canvas, r, look) => Trophy.Draw(canvas, r.MidX, r.MidY, r.Width, trophies[look % trophies.Length], won: look < trophies.Length)),
        ["Medal"] = (3, (canvas, r, look) => Trophy.Medal(canvas, r.MidX, r.MidY, r.Width, medals[look], $"{look + 1}")),
        ["RewardKit"] = (10, (canvas, r, look) => RewardKit.Draw(canvas, r.MidX, r.MidY, r.Width, (Tier)(look / 2), look % 2)),
        ["CoachCard"] = (CoachCard.Levels, (canvas, r, look) => CoachCard.Draw(canvas, r.MidX, r.MidY, r.Height, look, skills[look])),
        ["LevelBadge"] = (LevelBadge.Ranks, (canvas, r, look) => LevelBadge.Draw(canvas, r.MidX, r.MidY, r.Width, look + 1, $"{look * 9 + 3}")),
        ["PointingHand"] = (8, (canvas, r, look) => PointingHand.Draw(canvas, r.MidX, r.MidY, r.Width / 2, (Direction)look)),
        ["Vessi"] = (7, (canvas, r, look) => Vessi.Bust(canvas, r.Left, r.Top, r.Width, (Mood)look)),
        ["Portrait"] = (Portrait.Count, (canvas, r, look) => Portrait.Draw(canvas, r.MidX, r.MidY, r.Width, look, kit)),
        ["PortraitWithCap"] = (Portrait.Count, (canvas, r, look) => Portrait.Draw(canvas, r.MidX, r.MidY, r.Width, look, kit, cap: true)),
        ["Batsman"] = (Pose.Batting.Length, (canvas, r, look) => Cricketer.Batsman(canvas, r.MidX, r.Bottom, r.Height * .8f, blue, Pose.Batting[look])),
        ["Fielder"] = (Pose.Fielding.Length, (canvas, r, look) => Cricketer.Fielder(canvas, r.MidX, r.Bottom, r.Height * .8f, blue, Pose.Fielding[look], ball: look < 3)),
        ["Keeper"] = (2, (canvas, r, look) => Cricketer.Keeper(canvas, r.MidX, r.Bottom, r.Height * .8f, blue, look == 0 ? Pose.Crouch : Pose.Catch, ball: look == 1)),
        ["FigureOfFielder"] = (8, (canvas, r, look) => Figure.Fielder(canvas, r.MidX, r.Bottom, r.Width, blue, look * 45)),
        ["FigureRunning"] = (8, (canvas, r, look) => Figure.Fielder(canvas, r.MidX, r.Bottom, r.Width, blue, 90, look / 8f)),
        ["FigureOfBowler"] = (6, (canvas, r, look) => Figure.Bowler(canvas, r.MidX, r.Bottom, r.Width, blue, 0, look / 6f, look / 5f, ball: look < 4)),
        ["FigureOfBatsman"] = (9, (canvas, r, look) =>
            Figure.Batsman(canvas, r.MidX, r.Bottom, r.Width, blue, look < 7 ? 180 : 0, look is 6 or 8 ? .3f : null, look > 0 ? (look - 1) / 4f : null)),
        ["FigureOfKeeper"] = (2, (canvas, r, look) => Figure.Keeper(canvas, r.MidX, r.Bottom, r.Width, blue, 180, look == 1 ? .3f : null)),
        ["FigureOfUmpire"] = (2, (canvas, r, look) => Figure.Umpire(canvas, r.MidX, r.Bottom, r.Width, 180, look == 1 ? .3f : null)),
        ["Confetti"] = (20, (canvas, r, look) => Confetti.Draw(canvas, r.MidX, r.MidY, r.Width * .6f, look, look * .13f)),
        ["Bat"] = (1, (canvas, r, look) => Equipment.Bat(canvas, r.Left + r.Width * .2f, r.Top + r.Height * .2f, r.Height * .8f, 45)),
        ["Ball"] = (2, (canvas, r, look) => Equipment.Ball(canvas, r.MidX, r.MidY, r.Width, white: look == 1)),
        ["Stumps"] = (3, (canvas, r, look) => Equipment.Stumps(canvas, r.MidX, r.Bottom, r.Height * .8f, look / 2f)),
        ["Stadium"] = (2, (canvas, r, look) => Stadium.Draw(canvas, r, floodlit: look == 1)),
    };
}
