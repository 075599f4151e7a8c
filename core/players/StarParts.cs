namespace Vantrel.Core;

/// <summary>Servers tell some stars in whole numbers: so many are one star.</summary>
public static class StarParts
{
    /// <summary>For what players had in a match, and for leagues.</summary>
    public const int Coarse = 20;

    /// <summary>For what clubs and all-stars are ranked by.</summary>
    public const int Fine = 200;
}
