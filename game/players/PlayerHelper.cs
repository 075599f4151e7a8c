namespace Vantrel.Game;

/// <summary>What a player is best at, and so what his stars count.</summary>
public enum Craft { Batting, Bowling, Keeping }

/// <summary>How players are presented wherever they are shown.</summary>
public static class PlayerHelper
{
    /// <summary>The craft whose stars stand on his card. A keeper's are always those of his keeping.</summary>
    public static Craft MainCraft(this Player player) => player.getClassification() switch
    {
        "WICKET_KEEPER" => Craft.Keeping,
        "BATSMAN" when player.batting_stars == player.bowling_stars => Craft.Batting,
        _ => player.batting_stars > player.bowling_stars ? Craft.Batting : Craft.Bowling,
    };

    /// <param name="inForm">As form and fitness leave them.</param>
    public static float StarsFor(this Player player, Craft craft, bool inForm = false) => (craft, inForm) switch
    {
        (Craft.Batting, false) => player.batting_stars,
        (Craft.Bowling, false) => player.bowling_stars,
        (Craft.Keeping, false) => player.wicket_keeping_stars,
        (Craft.Batting, true) => player.calculateFormAndFitnessEffect("batting_stars"),
        (Craft.Bowling, true) => player.calculateFormAndFitnessEffect("bowling_stars"),
        _ => player.calculateFormAndFitnessEffect("wicket_keeping_stars"),
    };

    public static (Icon Icon, string Name, SKColor Color) Look(this Craft craft) => craft switch
    {
        Craft.Batting => (Icon.Cricket, "Batting", Palette.Gold),
        Craft.Bowling => (Icon.Baseball, "Bowling", Palette.Cyan),
        _ => (Icon.HandBackRight, "Keeping", Palette.Violet),
    };

    public static (Icon Icon, string Name, SKColor Color) RoleLook(this Player player) => player.getClassification() switch
    {
        "BATSMAN" => (Icon.Cricket, "Batter", Palette.Gold),
        "BOWLER" => (Icon.Baseball, "Bowler", Palette.Cyan),
        "WICKET_KEEPER" => (Icon.HandBackRight, "Keeper", Palette.Violet),
        _ => (Icon.StarFourPoints, "All-rounder", Palette.Orange),
    };

    /// <summary>The picture of his country's flag.</summary>
    public static string Flag(this Player player) => "Sprites/CountryFlags/" + Player.getFlagName(player.country);

    /// <summary>How he plays a craft, in short: "LHB", "Spin".</summary>
    public static (string Text, SKColor Color) StyleLook(this Player player, Craft craft)
    {
        string style = craft == Craft.Bowling ? player.getBowlingStyleShortForm() : player.getBattingStyleShortForm();
        return (style, style is "LHB" or "Seam" ? Palette.Red : Palette.Blue);
    }

    public static bool BowlsLeftArm(this Player player) => player.getBowlingStyleUniqueShortForm() is "LF" or "LFM" or "LM" or "SLA";

    public static Kit Shirt(this Player player) => Jersey.Of(player.jersey_type);
}
