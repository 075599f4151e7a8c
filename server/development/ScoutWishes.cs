namespace Vantrel.Server;

/// <summary>The manager's preferences for the players whom the scout looks for.</summary>
sealed class ScoutWishes
{
    public const string Any = "ANY";
    public const string Batsman = PlayerRole.Batsman;
    public const string Bowler = PlayerRole.Bowler;
    public const string Keeper = PlayerRole.Keeper;
    public const string LeftHand = "LHB";
    public const string RightHand = "RHB";
    public const string Seam = "SEAM";
    public const string Spin = "SPIN";

    /// <summary>
    /// The country and the region from which players should come, or 0 for no preference. Without one, most players
    /// come from the club's own country.
    /// </summary>
    public int CountryId,
        RegionId;
    public string Plays = Any;
    public string Bats = Any;
    public string Bowls = Any;

    /// <summary>
    /// Whether the manager prefers a role or a style. Abroad, the scout ignores all other preferences.
    /// </summary>
    public bool ArePicky => (Plays, Bats, Bowls) != (Any, Any, Any);

    public bool FitHome(Cricketer player) =>
        CountryId == 0 || player.CountryId == CountryId && player.RegionId == RegionId;

    public bool FitStyle(Cricketer player)
    {
        bool fitsRole = Plays switch
        {
            Any => true,
            Batsman => Squads.RoleOf(player) == Role.Batsman,
            Bowler => Squads.RoleOf(player) == Role.Bowler,
            _ => Squads.RoleOf(player) == Role.Keeper,
        };
        bool fitsBatting = Bats switch
        {
            LeftHand => player.IsLeftHanded,
            RightHand => !player.IsLeftHanded,
            _ => true,
        };
        bool fitsBowling = Bowls switch
        {
            Spin => player.Spins,
            Seam => !player.Spins,
            _ => true,
        };
        return fitsRole && fitsBatting && fitsBowling;
    }
}
