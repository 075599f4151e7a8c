namespace Vantrel.Core;

/// <summary>The values that records use for a player's role.</summary>
public static class PlayerRole
{
    public const string Batsman = "BATSMAN", Bowler = "BOWLER", AllRounder = "ALL_ROUNDER", Keeper = "WICKET_KEEPER";
}
