namespace Vantrel.Server;

/// <summary>Whom a manager's scout looks for.</summary>
sealed class ScoutWishes
{
    public const string Any = "ANY", Batsman = "BATSMAN", Bowler = "BOWLER", Keeper = "WICKET_KEEPER", LeftHand = "LHB", RightHand = "RHB", Seam = "SEAM",
        Spin = "SPIN";

    /// <summary>0: at home.</summary>
    public int CountryId, RegionId;
    public string Plays = Any, Bats = Any, Bowls = Any;

    /// <summary>Abroad, only these count.</summary>
    public bool ArePicky => (Plays, Bats, Bowls) != (Any, Any, Any);

    public bool FitHome(Cricketer player) => CountryId == 0 || player.CountryId == CountryId && player.RegionId == RegionId;

    public bool FitStyle(Cricketer player) =>
        Plays switch { Batsman => Squads.RoleOf(player) == 'B', Bowler => Squads.RoleOf(player) == 'W', Keeper => Squads.RoleOf(player) == 'K', _ => true }
        && Bats switch { LeftHand => player.IsLeftHanded, RightHand => !player.IsLeftHanded, _ => true }
        && Bowls switch { Spin => Spins(player), Seam => !Spins(player), _ => true };

    static bool Spins(Cricketer player) => BowlingStyles.Kind(player.BowlingStyle) == "Spin";
}
