namespace Vantrel.Look;

/// <summary>Every drawn thing with its looks, each drawn into a square: what a gallery shows and a test tries.</summary>
public static class Things
{
    public delegate void Sample(SKCanvas canvas, SKRect area, int look);

    static readonly PlayerLook blue = new(Hue.Of(0x2F62E8), Hue.Lime, Hue.Of(0x1E3FA8), Hue.Of(0xB97A52));

    static readonly Action<SKCanvas, float, float, float>[] coins = [Coins.Money, Coins.Glintcoin, Coins.Reputation];
    static readonly string[] skills = ["RHB", "SEAM", "FIELD", "LHB", "SPIN", "WKT"];
    static readonly string[] trophies =
    [
        "div_3_1", "div_2_2", "div_7_3", "challenger_cup", "challenger_runnerup", "champions_cup_gold", "champions_cup_32",
        "world_cup", "intercontinental_cup", "alliance_world_cup", "u20", "idcc",
    ];

    public static readonly IReadOnlyDictionary<string, (int Looks, Sample Draw)> All = new Dictionary<string, (int, Sample)>
    {
        ["Crest"] = (Crest.Count, (canvas, r, look) => Crest.Draw(canvas, r.MidX, r.MidY, r.Width, look)),
        ["Jersey"] = (16, (canvas, r, look) => Jersey.Draw(canvas, r.MidX, r.MidY, r.Width, (JerseyPattern)look, Hue.Of(0x2F62E8), Hue.Lime, $"{look * 7 + 3}")),
        ["ClubJersey"] = (Jersey.Types, (canvas, r, look) => Jersey.Draw(canvas, r.MidX, r.MidY, r.Width, look, $"{look + 7}")),
        ["Flag"] = (Flag.Countries.Length, (canvas, r, look) => Flag.Draw(canvas, r.Left, r.Top + r.Height / 6, r.Width, Flag.Countries[look])),
        ["Coin"] = (3, (canvas, r, look) => coins[look](canvas, r.MidX, r.MidY, r.Width)),
        ["Trophy"] = (trophies.Length + 1, (canvas, r, look) => Trophy.Draw(canvas, r.MidX, r.MidY, r.Width, trophies[look % trophies.Length], won: look < trophies.Length)),
        ["RewardKit"] = (6, (canvas, r, look) => RewardKit.Draw(canvas, r.MidX, r.MidY, r.Width, (Tier)(look / 2), look % 2)),
        ["CoachCard"] = (CoachCard.Levels, (canvas, r, look) => CoachCard.Draw(canvas, r.MidX, r.MidY, r.Height, look, skills[look])),
        ["LevelBadge"] = (LevelBadge.Ranks, (canvas, r, look) => LevelBadge.Draw(canvas, r.MidX, r.MidY, r.Width, look + 1, $"{look * 9 + 3}")),
        ["PointingHand"] = (8, (canvas, r, look) => PointingHand.Draw(canvas, r.MidX, r.MidY, r.Width / 2, (Direction)look)),
        ["Vessi"] = (7, (canvas, r, look) => Vessi.Bust(canvas, r.Left, r.Top, r.Width, (Mood)look)),
        ["Portrait"] = (Portrait.Count, (canvas, r, look) => Portrait.Draw(canvas, r.MidX, r.MidY, r.Width, look, blue.Shirt, blue.Trim)),
        ["PortraitWithCap"] = (Portrait.Count, (canvas, r, look) => Portrait.Draw(canvas, r.MidX, r.MidY, r.Width, look, blue.Shirt, blue.Trim, cap: true)),
        ["Batsman"] = (Pose.Batting.Length, (canvas, r, look) => Cricketer.Batsman(canvas, r.MidX, r.Bottom, r.Height * .8f, blue, Pose.Batting[look])),
        ["Fielder"] = (Pose.Fielding.Length, (canvas, r, look) => Cricketer.Fielder(canvas, r.MidX, r.Bottom, r.Height * .8f, blue, Pose.Fielding[look], ball: look < 3)),
        ["Keeper"] = (2, (canvas, r, look) => Cricketer.Keeper(canvas, r.MidX, r.Bottom, r.Height * .8f, blue, look == 0 ? Pose.Crouch : Pose.Catch, ball: look == 1)),
        ["Stadium"] = (2, (canvas, r, look) => Stadium.Draw(canvas, r, floodlit: look == 1)),
    };
}
