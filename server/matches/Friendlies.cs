namespace Vantrel.Server;

/// <summary>Friendlies are played for practice: they pay nothing, and count for no table.</summary>
sealed class Friendlies(World world) : ClubMatchKind(world)
{
    public const string Kind = "FRIENDLY";

    public override string Name => Kind;
    public override string Initials => "F";

    public override void Enter(LeagueMatch match, Club club, MatchInning own, MatchInning other) =>
        World.Notices.Tell(club, $"Friendly: {match.Result}", "MatchSummaryPage", match.Id);
}
