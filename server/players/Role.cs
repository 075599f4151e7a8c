namespace Vantrel.Server;

/// <summary>What a player does best. Sides are written down as words of these letters.</summary>
enum Role { Batsman = 'B', AllRounder = 'A', Bowler = 'W', Keeper = 'K' }
