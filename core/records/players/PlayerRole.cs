namespace Vantrel.Core;

/// <summary>What a player is in his side, as records say it.</summary>
public static class PlayerRole
{
    public const string Batsman = "BATSMAN", Bowler = "BOWLER", AllRounder = "ALL_ROUNDER", Keeper = "WICKET_KEEPER";
}
