namespace Vantrel.Server;

/// <summary>
/// A kind of match that the server plays between two clubs. <see cref="ClubMatches"/> calls a kind for all that differs; what
/// it leaves alone changes and pays nothing.
/// </summary>
abstract class ClubMatchKind(World world) : MatchKind(world)
{
    /// <summary>Stands beside the match in lists.</summary>
    public abstract string Initials { get; }

    /// <summary>Of an innings.</summary>
    public virtual int Overs => 20;

    /// <summary>It is over as soon as it begins, and can only be watched afterwards.</summary>
    public virtual bool IsAtOnce => false;

    /// <summary>False: others than its first team play for a club, and its manager has no say in how they line up.</summary>
    public virtual bool HasLineups => true;

    /// <summary>The kind of line-up that managers keep for such matches. Who has none plays with his usual side.</summary>
    public virtual string Lineup => Orders.Usual;

    /// <summary>Who can play for a club.</summary>
    public virtual List<Cricketer> SquadOf(Club club, LeagueMatch match) => World.ReadyOf(club);

    /// <summary>How much a match tires those who play: 1 is usual, and 0 leaves them as fit as before.</summary>
    public virtual float TirednessFrom(LeagueMatch match) => 1;

    /// <summary>Whoever wins finds a victory kit.</summary>
    public virtual bool HasKit => false;

    /// <summary>What makes a club's players better or worse in this match alone. These are their cards for it; several matches are asked for at once.</summary>
    public virtual void Lift(LeagueMatch match, Club club, List<Player> players) { }

    /// <summary>What a manager hears of a defeat, and can do about it.</summary>
    public virtual List<LossReasonDataRow> WhyLost(Defeat defeat, Manager manager) =>
        defeat.Tell(hasExtremes: Reputations.LevelOf(manager) >= Aggression.ExtremesFrom);

    /// <summary>The match begins.</summary>
    public virtual void Open(LeagueMatch match) { }

    /// <summary>The result is known: enters the match for one of the two clubs, and pays it.</summary>
    public virtual void Enter(LeagueMatch match, Club club, MatchInning own, MatchInning other) { }

    /// <summary>Both sides have been entered.</summary>
    public virtual void Close(LeagueMatch match) { }

    /// <summary>There is no result, and there won't be one.</summary>
    public virtual void CallOff(LeagueMatch match) { }
}
