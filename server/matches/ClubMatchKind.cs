namespace Vantrel.Server;

/// <summary>
/// A kind of match between two clubs that the server simulates. <see cref="ClubMatches"/> calls these members for
/// everything that differs between kinds. By default, a match has no effect and earns nothing.
/// </summary>
abstract class ClubMatchKind(World world) : MatchKind(world)
{
    /// <summary>A short label, shown beside the match in lists.</summary>
    public abstract string Initials { get; }

    /// <summary>The length of an innings.</summary>
    public virtual int Overs => 20;

    /// <summary>Whether the match ends as soon as it begins, so that it can only be watched afterwards.</summary>
    public virtual bool IsInstant => false;

    /// <summary>
    /// Whether managers can set the line-up. False if the match isn't played by the clubs' first teams.
    /// </summary>
    public virtual bool HasLineups => true;

    /// <summary>
    /// The kind of line-up that managers can save for these matches. Without one, their usual line-up is used.
    /// </summary>
    public virtual string LineupType => Lineups.Usual;

    /// <summary>Returns the players who can play for a club.</summary>
    public virtual List<Cricketer> SquadOf(Club club, ClubMatch match) => World.EligiblePlayersOf(club);

    /// <summary>Whether a match tires its players, teaches them something, and changes their form.</summary>
    public virtual bool ChangesPlayers => true;

    /// <summary>How much a match tires its players: 1 is usual, 0 means not at all.</summary>
    public virtual float TirednessFrom(ClubMatch match) => 1;

    /// <summary>Whether the winner gets a victory kit.</summary>
    public virtual bool HasKit => false;

    /// <summary>
    /// Makes a club's players stronger or weaker for this match. The list contains copies, so the players themselves
    /// don't change. Several threads may call this at once.
    /// </summary>
    public virtual void AdjustPlayers(ClubMatch match, Club club, List<Player> players) { }

    /// <summary>Returns the reasons for a manager's defeat, and what they can do about each.</summary>
    public virtual List<LossReason> WhyLost(DefeatAnalysis defeat, Manager manager) =>
        defeat.GetReasons(
            hasExtremes: Reputations.LevelOf(manager) >= Aggression.ExtremesLevel,
            squad: World.Clubs[manager.ClubId].PlayerIds
        );

    public virtual void OnStarted(ClubMatch match) { }

    /// <summary>
    /// Records the result for one of the two clubs and pays its rewards. Called once for each of them.
    /// </summary>
    public virtual void RecordResult(ClubMatch match, Club club, MatchInnings own, MatchInnings other) { }

    /// <summary>Called after the result has been recorded for both clubs.</summary>
    public virtual void Close(ClubMatch match) { }

    /// <summary>
    /// Counts a match that changes nothing else: it was called off, or its other effects have caused an error.
    /// </summary>
    public virtual void CountOnly(ClubMatch match) { }
}
