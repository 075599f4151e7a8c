namespace Vantrel.Game;

/// <summary>The shirts that both sides wear from the toss to the summary.</summary>
static class MatchShirts
{
    /// <param name="discipline">What the side does in the current innings: bat or bowl.</param>
    public static Shirt GetShirt(Match match, Discipline discipline) =>
        GetShirt(match, home: match.GetCurrentInnings().IsHomeTeam == (discipline == Discipline.Batting));

    public static Shirt GetShirt(Match match, bool home)
    {
        Shirt homeShirt = Shirts.Of(match.HomeTeamShirtType);
        Shirt awayShirt = Shirts.Of(match.AwayTeamShirtType);
        if (match.AwayTeamKeepsShirt)
            homeShirt = homeShirt.DistinctFrom(awayShirt);
        else
            awayShirt = awayShirt.DistinctFrom(homeShirt);
        return home ? homeShirt : awayShirt;
    }

    /// <summary>Returns how a player looks in his side's shirt.</summary>
    public static PlayerAppearance CreateAppearance(
        Match match,
        Discipline discipline,
        int playerId,
        bool leftHanded = false
    ) =>
        GetShirt(match, discipline)
            .CreateAppearance(
                playerId,
                leftHanded,
                age: match.AgeOf(playerId),
                complexion: match.ComplexionOf(playerId)
            );

    /// <summary>
    /// A side's colour in graphs. It is the colour of the side's shirt, bright enough for the dark page and distinct
    /// from the other side's.
    /// </summary>
    public static SKColor GetGraphColor(Match match, bool home)
    {
        var shirt = Brighten(GetShirt(match, home));
        var otherShirt = Brighten(GetShirt(match, !home));
        bool keepsShirt = home != match.AwayTeamKeepsShirt;
        if (!keepsShirt)
            shirt = shirt.DistinctFrom(otherShirt);
        return Brighten(shirt).Main;
    }

    static Shirt Brighten(Shirt shirt) => shirt with { Main = Brighten(shirt.Main), Trim = Brighten(shirt.Trim) };

    static SKColor Brighten(SKColor color)
    {
        const float MinBrightness = .4f;
        const float BrightValue = 88;
        if (color.GetBrightness() >= MinBrightness)
            return color;
        color.ToHsv(out float hue, out float saturation, out _);
        return SKColor.FromHsv(hue, saturation, BrightValue);
    }

    /// <summary>
    /// Returns a background for white text in a side's colour: the shirt's or, if that is too light, the trim's. If
    /// both are too light, darkens the shirt's.
    /// </summary>
    public static SKColor GetBackgroundColor(Match match, bool home)
    {
        const float MaxBrightness = .62f;
        var shirt = GetShirt(match, home);
        if (shirt.Main.GetBrightness() < MaxBrightness)
            return shirt.Main;
        if (shirt.Trim.GetBrightness() < MaxBrightness)
            return shirt.Trim;
        return shirt.Main.Darken(.45f);
    }
}
