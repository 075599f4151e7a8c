namespace Vantrel.Server;

abstract class ClubMatchKind(World world) : MatchKind(world);
