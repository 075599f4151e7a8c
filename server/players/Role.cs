namespace Vantrel.Server;

/// <summary>What a player does best. The values are letters, so that a string can describe a whole squad.</summary>
enum Role
{
    Batsman = 'B',
    AllRounder = 'A',
    Bowler = 'W',
    Keeper = 'K',
}
