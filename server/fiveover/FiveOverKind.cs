namespace Vantrel.Server;

/// <summary>
/// A kind of five-over match, which a manager plays in his own game. <see cref="FiveOverMatches"/> calls a kind for all that
/// differs; what it leaves alone changes and pays nothing.
/// </summary>
abstract class FiveOverKind(World world) : MatchKind(world)
{
    /// <summary>Whom the manager plays.</summary>
    public virtual Club OpponentOf(FiveOverMatch match) => World.Clubs.Find(match.AwayId) ?? new() { Name = "A club of old" };

    /// <summary>Whom the opponent sends, and how many.</summary>
    public virtual List<Cricketer> SideOf(FiveOverMatch match, int size) => World.Sixes.Of(OpponentOf(match), size);

    /// <summary>Whether the manager can choose to decide every ball.</summary>
    public virtual bool CanBeAimed => false;

    /// <summary>Whether his next match is one of 20 overs, in which he chases.</summary>
    public virtual bool IsChase(Manager manager) => false;

    /// <summary>Sets how such a match is played, before the manager gets it.</summary>
    public virtual void Prepare(MatchViewPage page, Manager manager) { }

    /// <summary>Writes into a match that was won what the manager can collect for it.</summary>
    public virtual void Reward(FiveOverMatch match, Manager manager) { }

    /// <summary>Enters a result where it counts.</summary>
    public virtual void Book(FiveOverMatch match) { }

    /// <summary>A loss has been booked because the match seemed to be left, and now its result has come in.</summary>
    public virtual void TakeBack(FiveOverMatch match) { }

    /// <summary>Tells pages what is special about a match of this kind.</summary>
    public virtual void Describe(Match card, FiveOverMatch match) { }

    /// <summary>Tells what the match has brought beside its rewards.</summary>
    public virtual void Describe(MatchSummaryData summary, FiveOverMatch match) { }
}
