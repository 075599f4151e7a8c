namespace Vantrel.Server;

/// <summary>
/// A cup for last season's best clubs, with groups and then knockouts. Managers can't enter it, but all of them can
/// play in its <see cref="FantasyLeague"/>.
/// </summary>
sealed class WorldCup(World world) : CupKind(world)
{
    public const string Kind = "WORLD_CUP";
    public const int ClubCount = 16;
    public const int Prize = 2_100_000;

    const int Groups = ClubCount / CupRounds.ClubsPerGroup;

    /// <summary>
    /// The times from <see cref="Seasons.FirstMidnight"/> to the draw, from the draw to the first round, and between
    /// rounds, in world time. They put the matches in the morning, on days without the Challenger Cup.
    /// </summary>
    const int DrawTimeInSeason = 9 * WorldClock.Hour;
    const int TimeFromDrawToFirstRound = 47 * WorldClock.Hour;
    const int BetweenRounds = 2 * WorldClock.Day;

    public override string Name => Kind;
    public override string Initials => "W";
    public override string Title => "world cup";
    public override string Page => PageNames.FantasyLeague;
    public override int GroupRounds => 3;

    /// <summary>Long enough for managers to choose their next eleven as soon as a match day is over.</summary>
    public override int PlanningLeadTime => BetweenRounds;

    public override long GetNextDraw(int level) => World.Seasons.NextMoment(DrawTimeInSeason);

    public override long StartOf(Cup cup, int round) =>
        cup.DrawnAt + TimeFromDrawToFirstRound + round * (long)BetweenRounds;

    /// <summary>Puts one of the best four clubs into each group, one of the next four, and so on.</summary>
    public override List<CupEntry> Draw(Cup cup, List<CupEntry> entered)
    {
        var others = World
            .Clubs.Where(club => club.LeagueId != 0 && !World.Leagues[club.LeagueId].IsOfNewcomers)
            .ExceptBy(entered.Select(entry => entry.ClubId), club => club.Id)
            .OrderBy(LastRankOf)
            .Take(ClubCount - entered.Count)
            .ToList();
        // there may be too few clubs outside the leagues of newcomers
        if (entered.Count + others.Count < ClubCount)
            return [];
        List<CupEntry> participants = [.. entered, .. others.Select(club => World.CupRounds.Enter(cup, club))];
        // each pot has one club for each group, in random order
        var pots = participants
            .OrderBy(entry => LastRankOf(World.Clubs[entry.ClubId]))
            .Chunk(Groups)
            .Select(pot => pot.OrderBy(_ => World.Dice.NextSingle()).ToList())
            .ToList();
        return [.. Enumerable.Range(0, Groups).SelectMany(group => pots.Select(pot => pot[group]))];
    }

    /// <summary>
    /// A club's division and place at the end of last season, or its current ones if it didn't play last season.
    /// </summary>
    (int Division, int Place) LastRankOf(Club club)
    {
        var last = World
            .ClubBooks.Find(club.Id)
            ?.Seasons.Find(season => season.Season == World.Calendar.Season - 1 && season.Division > 0);
        if (last != null)
            return (last.Division, last.Place);
        var league = World.Leagues[club.LeagueId];
        return (league.Division, league.Table.IndexOf(league.StandingOf(club.Id)) + 1);
    }

    public override string TrophyOf(Cup cup, int place) => place == 1 ? "world_cup" : "";

    /// <summary>The prize money, which doesn't depend on the club's division.</summary>
    /// <param name="place">1 for the winner, 2 for the runner-up, 3 for both losing semi-finalists.</param>
    public static int PrizeOf(int place) => place > 3 ? 0 : Prize / place;

    public override void Reward(Cup cup, CupEntry entry, int place)
    {
        int reputation = place == 1 ? LeaguePrizes.Reputation : 0;
        Pay(cup, entry, place, PrizeOf(place), reputation);
    }

    public override void OnRoundPlanned(Cup cup)
    {
        base.OnRoundPlanned(cup);
        World.FantasyLeague.OpenMatchDay(cup);
    }

    public override void RecordResult(ClubMatch match, Club club, MatchInnings own, MatchInnings other)
    {
        base.RecordResult(match, club, own, other);
        World.FantasyLeague.RecordPoints(match, own, other);
    }

    public override void Close(ClubMatch match)
    {
        base.Close(match);
        OnMatchOver(match);
    }

    public override void CountOnly(ClubMatch match)
    {
        base.CountOnly(match);
        OnMatchOver(match);
    }

    void OnMatchOver(ClubMatch match)
    {
        // the cup goes on even if the fantasy league fails
        World.Steps.Run((this, match), () => World.FantasyLeague.Close(match));
        World.Cheers.RemoveFor(match);
    }
}
