namespace Vantrel.Server;

/// <summary>Whom a manager's scout looks for.</summary>
sealed class ScoutWishes
{
    public const string Any = "ANY", LeftHand = "LHB", RightHand = "RHB", Seam = "SEAM", Spin = "SPIN";

    /// <summary>0: at home.</summary>
    public int CountryId, RegionId;
    public string Bats = Any, Bowls = Any;

    public bool Fit(Cricketer player) =>
        (CountryId == 0 || player.CountryId == CountryId && player.RegionId == RegionId)
        && Bats switch { LeftHand => player.IsLeftHanded, RightHand => !player.IsLeftHanded, _ => true }
        && Bowls switch { Spin => Spins(player), Seam => !Spins(player), _ => true };

    static bool Spins(Cricketer player) => BowlingStyles.Kind(player.BowlingStyle) == "Spin";
}
