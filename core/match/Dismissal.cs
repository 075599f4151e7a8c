namespace Vantrel.Core;

/// <summary>How a batsman can be out.</summary>
public static class Dismissal
{
    public const string Bowled = "BOWLED", LegBefore = "LBW", Caught = "CAUGHT", CaughtBehind = "CAUGHT_BEHIND", Stumped = "STUMPED";
}
