namespace Vantrel.Server;

/// <summary>
/// A kind of five-over match, for example on the ladder or in the pool. <see cref="FiveOverMatches"/> calls its members
/// for everything that differs between kinds. By default, these members change nothing and pay nothing.
/// </summary>
abstract class FiveOverKind(World world) : MatchKind(world)
{
    /// <summary>The opponent's club, or a placeholder if it no longer exists.</summary>
    public virtual Club OpponentOf(FiveOverMatch match) =>
        World.Clubs.Find(match.AwayId) ?? new() { Name = "A former club" };

    /// <summary>The players on the opponent's side.</summary>
    public virtual List<Cricketer> SideOf(FiveOverMatch match, int size) =>
        World.FiveOverSides.SideOf(OpponentOf(match), size);

    /// <summary>Whether the manager can choose to decide every ball.</summary>
    public virtual bool CanBeAimed => false;

    /// <summary>Whether the manager's next match is a chase over 20 overs.</summary>
    public virtual bool IsChase(Manager manager) => false;

    /// <summary>Sets how a match is played, before it is sent to the manager's game.</summary>
    public virtual void Prepare(MatchViewPage page, Manager manager) { }

    /// <summary>Sets the reward that the manager can collect for a match that they have won.</summary>
    public virtual void SetReward(FiveOverMatch match, Manager manager) { }

    /// <summary>Applies the result of a match, for example to a ranking.</summary>
    public virtual void ApplyResult(FiveOverMatch match) { }

    /// <summary>
    /// Undoes the loss that was recorded because the match seemed to be abandoned. Called when its result comes in
    /// after all.
    /// </summary>
    public virtual void RevertResult(FiveOverMatch match) { }

    /// <summary>Adds the details that are specific to this kind of match to the record that pages show.</summary>
    public virtual void Describe(Match card, FiveOverMatch match) { }

    /// <summary>Adds to the summary what the manager has gained from the match, apart from its reward.</summary>
    public virtual void Describe(MatchSummaryData summary, FiveOverMatch match) { }
}
