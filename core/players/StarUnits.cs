namespace Vantrel.Core;

/// <summary>The factors by which stars are multiplied when servers send them as whole numbers.</summary>
public static class StarUnits
{
    /// <summary>For players' stars in a match, and for league averages.</summary>
    public const int Coarse = 20;

    /// <summary>For club rankings, and for all-star teams.</summary>
    public const int Fine = 200;
}
