namespace Vantrel.Core;

/// <summary>Stars and rates are rounded with halves up.</summary>
public static class Rounding
{
    public static float Hundredths(float number) => MathF.Truncate(number * 100 + .5f) / 100;

    /// <summary>As pages show stars without parts: half a star counts as one, also when adding up has cost a hair of it.</summary>
    public static int WholeStars(float stars) => (int)MathF.Round(Hundredths(stars), MidpointRounding.AwayFromZero);

    /// <summary>The stars that somebody has in full, as pages show them with a decimal: 9.95 are ten there.</summary>
    public static int FullStars(float stars) => (int)MathF.Round(stars, 1, MidpointRounding.AwayFromZero);
}
