namespace Vantrel.Server;

/// <summary>
/// A cup to which alliances send some of their clubs. It goes by <see cref="PeopleDays"/>, so that all can do their part of a round: while its day
/// lasts they prepare for it, and when the next one begins it is decided.
/// </summary>
abstract class AllianceCups(World world) : CupKind(world)
{
    /// <summary>The first day of a world is there to find an alliance.</summary>
    protected const int FirstDraw = 2;

    /// <summary>From one draw to the next.</summary>
    protected abstract int Days { get; }

    public override bool IsAtOnce => true;
    public override int Notice => int.MaxValue;
    public override bool IsDecidedByOne => false;
    public override int PageIdOf(Cup cup, Club club) => 0;

    /// <summary>The page on which a club of a squad sets its line-up, and what it gets.</summary>
    public virtual (string Page, int Id) LineupPageOf(CupEntry entry) => (Page, 0);

    public override int DayOfNextDraw => Enumerable.Range(World.PeopleDays.Today + 1, Days).First(day => day % Days == FirstDraw % Days);

    public override long NextDraw(int level) => World.PeopleDays.StartOf(DayOfNextDraw);

    public override long StartOf(Cup cup, int round) => World.PeopleDays.StartOf(cup.DrawnOn + 1 + round);

    public override float StrengthOf(CupEntry entry) => entry.Clubs.Select(id => Strength.Of(World.Clubs[id], World).Total).DefaultIfEmpty(0).Average();

    public override List<Cricketer> SquadOf(Club club, LeagueMatch match) =>
        World.CupRounds.EntryOf(match, club) is { } entry ? World.Aces.SquadOf(club, entry) : base.SquadOf(club, match);

    public override int ReputationOf(LeagueMatch match, Club club) => match.WinnerId == club.Id ? AllianceLevels.ReputationOfAWin : 0;

    /// <summary>It counts for the alliance, whoever plays, as a match of the league does.</summary>
    public override void Enter(LeagueMatch match, Club club, MatchInning own, MatchInning other)
    {
        var manager = World.Managers[club.ManagerId];
        bool hasWon = match.WinnerId == club.Id;
        World.Alliances.Count(manager, hasWon ? Reputations.OfAWin : Reputations.OfAMatch, $"{Title} matches");
        if (manager.IsComputer) return;
        if (hasWon) World.AllianceSupport.PayMatch(manager);
        World.CupNews.TellResult(club, match);
    }
}
