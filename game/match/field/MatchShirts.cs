namespace Vantrel.Game;

/// <summary>The shirts that both sides wear from the toss to the summary.</summary>
static class MatchShirts
{
    /// <param name="discipline">What the side does in the current innings: bat or bowl.</param>
    public static Shirt Of(Match match, Discipline discipline) =>
        Of(match, home: match.GetCurrentInnings().IsHomeTeam == (discipline == Discipline.Batting));

    public static Shirt Of(Match match, bool home)
    {
        Shirt shirt = Shirts.Of(match.HomeTeamShirtType);
        Shirt visitors = Shirts.Of(match.AwayTeamShirtType);
        return match.AwayTeamKeepsShirt
            ? home
                ? shirt.DistinctFrom(visitors)
                : visitors
            : home
                ? shirt
                : visitors.DistinctFrom(shirt);
    }

    /// <summary>Returns how a player looks in his side's shirt.</summary>
    public static PlayerAppearance AppearanceOf(
        Match match,
        Discipline discipline,
        int playerId,
        bool leftHanded = false
    ) => Of(match, discipline).Appearance(playerId, leftHanded, age: match.AgeOf(playerId));

    /// <summary>
    /// A side's colour in graphs. It is the colour of the side's shirt, bright enough for the dark page and distinct
    /// from the other side's.
    /// </summary>
    public static SKColor GraphColorOf(Match match, bool home)
    {
        var own = Brightened(Of(match, home));
        var other = Brightened(Of(match, !home));
        bool keepsIt = home != match.AwayTeamKeepsShirt;
        return Brightened(keepsIt ? own : own.DistinctFrom(other)).Main;
    }

    static Shirt Brightened(Shirt shirt) => shirt with { Main = Brightened(shirt.Main), Trim = Brightened(shirt.Trim) };

    static SKColor Brightened(SKColor color)
    {
        const float Bright = 88;
        if (color.Brightness() >= .4f)
            return color;
        color.ToHsv(out float hue, out float saturation, out _);
        return SKColor.FromHsv(hue, saturation, Bright);
    }

    /// <summary>
    /// Returns a background for white text in a side's colour: the shirt's or, if that is too light, the trim's. If
    /// both are too light, darkens the shirt's.
    /// </summary>
    public static SKColor BackgroundColorOf(Match match, bool home)
    {
        const float Light = .62f;
        var shirt = Of(match, home);
        return shirt.Main.Brightness() < Light ? shirt.Main
            : shirt.Trim.Brightness() < Light ? shirt.Trim
            : shirt.Main.Darker(.45f);
    }
}
