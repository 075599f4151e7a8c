namespace Vantrel.Core;

/// <summary>The factors by which stars are multiplied when servers send them as whole numbers.</summary>
public static class StarUnits
{
    /// <summary>For players' stars in a match, and for averages of leagues.</summary>
    public const int Coarse = 20;

    /// <summary>For rankings of clubs, and for all-star teams.</summary>
    public const int Fine = 200;
}
