namespace Vantrel.Core;

/// <summary>Rounds stars and rates, with halves rounded up.</summary>
public static class Rounding
{
    public static float ToHundredths(float number) => MathF.Truncate(number * 100 + .5f) / 100;

    /// <summary>
    /// The stars, rounded to a whole number. Halves are rounded up, even if floating-point errors have made a sum
    /// slightly too small.
    /// </summary>
    public static int ToWholeStars(float stars) => (int)MathF.Round(ToHundredths(stars), MidpointRounding.AwayFromZero);

    /// <summary>
    /// The number of full stars. Rounds to one decimal first, as pages do: 9.95 is shown as 10, and so counts as ten.
    /// </summary>
    public static int ToFullStars(float stars) => (int)MathF.Round(stars, 1, MidpointRounding.AwayFromZero);
}
