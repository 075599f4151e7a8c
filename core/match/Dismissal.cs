/*
 * Names five ways of getting out; run outs aren't among them, and MatchInning recognises those
 * with IsRunOut.
 */
namespace Vantrel.Core;

/// <summary>How a batsman can be out.</summary>
public static class Dismissal
{
    public const string Bowled = "BOWLED";
    public const string LegBefore = "LBW";
    public const string Caught = "CAUGHT";
    public const string CaughtBehind = "CAUGHT_BEHIND";
    public const string Stumped = "STUMPED";
}
