namespace Vantrel.Server;

/// <summary>
/// A cup for which alliances enter some of their clubs. Rounds follow the <see cref="ActiveDays"/>, so that every
/// manager has time to take part: they have a day to prepare, and the round is decided when the next day begins.
/// </summary>
abstract class AllianceCupBase(World world) : CupKind(world)
{
    /// <summary>The day of the first draw in a new world. It leaves managers a day to find an alliance.</summary>
    protected const int FirstDrawDay = 2;

    protected abstract int DaysBetweenDraws { get; }

    public override bool IsInstant => true;
    public override int PlanningLeadTime => int.MaxValue;
    public override bool HasSingleMatchTies => false;

    public override int PageIdOf(Cup cup, Club club) => 0;

    /// <summary>The page on which a squad's clubs set their line-ups, and the ID to open it with.</summary>
    public virtual (string Page, int Id) LineupPageOf(CupEntry entry) => (Page, 0);

    public override int DayOfNextDraw
    {
        get
        {
            int day = World.ActiveDays.Today + 1;
            while ((day - FirstDrawDay) % DaysBetweenDraws != 0)
                day++;
            return day;
        }
    }

    public override long GetNextDraw(int level) => World.ActiveDays.StartOf(DayOfNextDraw);

    public override long StartOf(Cup cup, int round) => World.ActiveDays.StartOf(cup.DrawnOn + 1 + round);

    public override float StrengthOf(CupEntry entry) =>
        entry.ClubIds.Select(id => Strength.Of(World.Clubs[id], World).Total).DefaultIfEmpty(0).Average();

    public override List<Cricketer> SquadOf(Club club, ClubMatch match) =>
        World.CupRounds.EntryOf(match, club) is { } entry
            ? World.GuestPlayers.SquadOf(club, entry)
            : base.SquadOf(club, match);

    public override int ReputationOf(ClubMatch match, Club club) =>
        match.WinnerId == club.Id ? AllianceLevels.ReputationPerWin : 0;

    /// <summary>
    /// Every cup match earns points for the alliance, as league matches do, even if a computer manager played it.
    /// </summary>
    public override void RecordResult(ClubMatch match, Club club, MatchInnings own, MatchInnings other)
    {
        var manager = World.Managers[club.ManagerId];
        bool hasWon = match.WinnerId == club.Id;
        World.Alliances.AddPoints(
            manager,
            hasWon ? Reputations.PointsPerWin : Reputations.PointsPerMatch,
            $"{Title} matches"
        );
        if (manager.IsComputer)
            return;
        if (hasWon)
            World.AllianceBenefits.PayMatch(manager);
        World.CupNews.NotifyOfResult(club, match);
    }
}
