namespace Vantrel.Core;

/// <summary>The factors by which stars are multiplied when servers send them as whole numbers.</summary>
public static class StarUnits
{
    /// <summary>The factor for players' stars in a match, and for league averages.</summary>
    public const int Coarse = 20;

    /// <summary>The factor for stars in club rankings and all-star teams.</summary>
    public const int Fine = 200;
}
