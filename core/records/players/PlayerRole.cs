namespace Vantrel.Core;

/// <summary>The values that records use for a player's role.</summary>
public static class PlayerRole
{
    public const string Batsman = "BATSMAN";
    public const string Bowler = "BOWLER";
    public const string AllRounder = "ALL_ROUNDER";
    public const string Keeper = "WICKET_KEEPER";
}
