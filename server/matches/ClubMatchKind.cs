namespace Vantrel.Server;

/// <summary>
/// A kind of match between two clubs that the server simulates. <see cref="ClubMatches"/> calls these members for everything that differs between
/// kinds. By default, a match has no effect and pays nothing.
/// </summary>
abstract class ClubMatchKind(World world) : MatchKind(world)
{
    /// <summary>A short label, shown beside the match in lists.</summary>
    public abstract string Initials { get; }

    /// <summary>The length of an innings.</summary>
    public virtual int Overs => 20;

    /// <summary>Whether the match ends as soon as it begins, so that it can only be watched afterwards.</summary>
    public virtual bool IsInstant => false;

    /// <summary>Whether managers can set the line-up. False if other players than those of the clubs' first teams play.</summary>
    public virtual bool HasLineups => true;

    /// <summary>The kind of line-up that managers can save for these matches. Without one, their usual line-up is used.</summary>
    public virtual string LineupType => Lineups.Usual;

    /// <summary>Returns the players who can play for a club.</summary>
    public virtual List<Cricketer> SquadOf(Club club, LeagueMatch match) => World.EligiblePlayersOf(club);

    /// <summary>How much a match tires those who play: 1 is usual, and 0 leaves them as fit as before.</summary>
    public virtual float TirednessFrom(LeagueMatch match) => 1;

    /// <summary>Whether the winner gets a victory kit.</summary>
    public virtual bool HasKit => false;

    /// <summary>
    /// Makes a club's players stronger or weaker for this match alone: the list holds copies of them. Several threads may call this at once.
    /// </summary>
    public virtual void AdjustPlayers(LeagueMatch match, Club club, List<Player> players) { }

    /// <summary>Returns why a manager has lost, and what they can do about it.</summary>
    public virtual List<LossReasonDataRow> WhyLost(DefeatAnalysis defeat, Manager manager) =>
        defeat.GetReasons(hasExtremes: Reputations.LevelOf(manager) >= Aggression.ExtremesLevel);

    /// <summary>Called when the match has begun.</summary>
    public virtual void OnStarted(LeagueMatch match) { }

    /// <summary>Records the result for one of the two clubs and pays its rewards. Called once for each of them.</summary>
    public virtual void RecordResult(LeagueMatch match, Club club, MatchInning own, MatchInning other) { }

    /// <summary>Called after the result has been recorded for both clubs.</summary>
    public virtual void Close(LeagueMatch match) { }

    /// <summary>Called when the match has been called off, and won't have a result.</summary>
    public virtual void OnCalledOff(LeagueMatch match) { }
}
