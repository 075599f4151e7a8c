namespace Vantrel.Server;

/// <summary>
/// A cup for squads of three clubs, one club for each kind of pitch. An alliance has up to three squads. Each squad is
/// drawn with squads from three other alliances, and they play two semi-finals and a final.
/// </summary>
sealed class AllianceSeries(World world) : AllianceCupBase(world)
{
    public const string Kind = "ALLIANCE_SERIES_CUP";

    public const int SquadsPerAlliance = 3;
    public const int SquadsPerDraw = 4;

    /// <summary>The pitches on which a squad's members play, in the order of their places.</summary>
    static readonly int[] pitches = [Pitches.Flat, Pitches.Green, Pitches.Crumbling];

    public static int ClubsPerSquad => pitches.Length;

    public override string Name => Kind;
    public override string Initials => "A";
    public override string Title => "Alliance series";
    public override string Page => PageNames.AllianceSeries;
    public override IEnumerable<int> Levels => Enumerable.Range(0, SquadsPerAlliance);
    protected override int DaysBetweenDraws => 3;

    /// <summary>One final isn't enough: see <see cref="FinalsToWin"/>.</summary>
    public override string VictoryText => "Our squad has won its final!";

    /// <summary>
    /// Tomorrow, so that new alliances don't have to wait long, but at least <see cref="DaysBetweenDraws"/> after the
    /// last draw.
    /// </summary>
    public override int DayOfNextDraw
    {
        get
        {
            int today = World.ActiveDays.Today;
            int lastDrawDay = World
                .Cups.Where(cup => cup.Kind == Kind && cup.DrawnOn <= today && World.EntriesIn[cup.Id].Count > 0)
                .Select(cup => cup.DrawnOn)
                .DefaultIfEmpty(FirstDrawDay - DaysBetweenDraws)
                .Max();
            return Math.Max(today + 1, lastDrawDay + DaysBetweenDraws);
        }
    }

    /// <summary>
    /// The name of the alliance that a squad meets in a tie, or "guests" if the opponents belong to no alliance.
    /// </summary>
    public string OpponentNameOf(Alliance alliance, CupTie tie)
    {
        var home = World.CupEntries[tie.HomeId];
        var away = World.CupEntries[tie.AwayId];
        var opponent = home.AllianceId == alliance.Id ? away : home;
        return World.AllianceTable.Find(opponent.AllianceId)?.Name ?? "guests";
    }

    public static string SquadNameOf(int level) => $"Squad {(char)('A' + level)}";

    /// <summary>Divides all squads into as many draws as needed, each with squads of about equal strength.</summary>
    public override List<CupEntry> Draw(Cup cup, List<CupEntry> entered)
    {
        // the squads of a separate draw have already been chosen, by the call to SplitDraw that created it
        if (cup.IsFull)
            return entered;
        var squads = World.SeriesSquads.Complete(cup);
        if (squads.Count == 0)
            return [];
        World.CupRounds.CalculateStrengths(squads);
        squads = [.. squads.OrderByDescending(squad => squad.Strength)];
        int squadsInLastDraw = squads.Count % SquadsPerDraw;
        if (squadsInLastDraw > 0)
            squads.AddRange(World.SeriesSquads.FindOpponents(cup, squads[^1], SquadsPerDraw - squadsInLastDraw));
        foreach (var others in squads.Skip(SquadsPerDraw).Chunk(SquadsPerDraw))
            World.CupRounds.SplitDraw(cup, others);
        return squads[..SquadsPerDraw];
    }

    protected override IEnumerable<(Club Home, Club Away)> Pairs(CupTie tie)
    {
        var homeClubs = World.CupEntries[tie.HomeId].SquadClubIds.Select(id => World.Clubs[id]);
        var awayClubs = World.CupEntries[tie.AwayId].SquadClubIds.Select(id => World.Clubs[id]);
        return homeClubs.Zip(awayClubs);
    }

    protected override int PitchOf(int number) => pitches[number];

    public override List<ClubMatch> Arrange(CupTie tie)
    {
        var matches = base.Arrange(tie);
        var matchesSoFar = Enumerable
            .Range(0, tie.Round + 1)
            .SelectMany(round => World.TiesIn[(tie.CupId, round)])
            .SelectMany(tieSoFar => World.MatchesOfTie[tieSoFar.Id]);
        World.Chats.ShareChat([.. matchesSoFar]);
        return matches;
    }

    /// <summary>
    /// Tells members how their squad did, because even a club that lost its own match can be in the final.
    /// </summary>
    public override void OnTieCompleted(Cup cup, CupTie tie)
    {
        bool isFinal = cup.Round == cup.Rounds - 1;
        string squad = SquadNameOf(cup.Level);
        string round = isFinal ? "the final" : "its semi-final";
        string defeat = $"{squad} has lost {round}, {ScoreFor(tie.LoserId, tie)}";
        NotifyMembers(tie.LoserId, defeat, "New squads will form soon!");
        if (isFinal)
            return; // the winners get a celebration instead
        string win = $"{squad} has won {round}, {ScoreFor(tie.WinnerId, tie)}";
        NotifyMembers(tie.WinnerId, win, "Set your line-up for the final!");
    }

    /// <summary>The number of matches won by a squad and by its opponents, such as "2–1".</summary>
    static string ScoreFor(int entryId, CupTie tie) =>
        entryId == tie.HomeId ? $"{tie.HomeWins}–{tie.AwayWins}" : $"{tie.AwayWins}–{tie.HomeWins}";

    /// <param name="news">The event. This also goes into the alliance's log.</param>
    /// <param name="next">The members' next step.</param>
    void NotifyMembers(int entryId, string news, string next)
    {
        var entry = World.CupEntries[entryId];
        if (World.AllianceTable.Find(entry.AllianceId) is not { } alliance)
            return;
        World.Alliances.AddLogLine(alliance, news);
        long urgentUntil = World.Now + CupNews.UrgentDuration;
        foreach (int clubId in entry.ClubIds)
            World.Notices.Add(World.ManagerOf(clubId), $"{news}. {next}", Page, urgentUntil: urgentUntil);
    }

    /// <summary>
    /// How many of an alliance's squads have to win their finals so that the alliance wins the series: most of them.
    /// </summary>
    static int FinalsToWin(int squadCount) => squadCount / 2 + 1;

    /// <summary>Tells an alliance what its squads still have to do to win the series.</summary>
    /// <param name="squads">All squads that the alliance has entered, including those that are out.</param>
    public string DescribeGoal(Alliance alliance, List<CupEntry> squads)
    {
        int finalsToWin = FinalsToWin(squads.Count);
        bool canWin = squads.Count(squad => squad.IsStillIn) >= finalsToWin;
        return canWin ? FormatGoal(alliance, finalsToWin) : "We have too few squads left to win the series.";
    }

    string FormatGoal(Alliance alliance, int finalsToWin)
    {
        string condition = finalsToWin == 1 ? "our squad wins its final" : "two squads win their finals";
        return $"If {condition}, every member gets {Format.Money(World.AllianceBenefits.SeriesPrizeOf(alliance))}.";
    }

    /// <summary>
    /// Celebrates a squad that has won its final. If this decides the series for the alliance, all members get the
    /// prize.
    /// </summary>
    public override void Reward(Cup cup, CupEntry entry, int place)
    {
        if (place > 1 || World.AllianceTable.Find(entry.AllianceId) is not { } alliance)
            return;
        var squads = World.SeriesSquads.SquadsOf(alliance, cup.DrawnOn).OfType<CupEntry>().ToList();
        int wonFinals = squads.Count(squad => squad.IsStillIn && World.Cups[squad.CupId].IsOver);
        int finalsToWin = FinalsToWin(squads.Count);
        // a further win doesn't earn the prize again
        bool decidesSeries = wonFinals == finalsToWin;
        if (decidesSeries)
            World.AllianceBenefits.PaySeries(alliance);

        string news = $"{SquadNameOf(cup.Level)} has won the {(decidesSeries ? "series" : "final")}";
        World.Alliances.AddLogLine(alliance, $"{news}!");
        var final = World.TiesIn[(cup.Id, cup.Rounds - 1)][0];
        string result = $"{ScoreFor(entry.Id, final)} against {OpponentNameOf(alliance, final)}";
        // managers may read this after the other finals, so it doesn't say that these are still to come
        if (wonFinals < finalsToWin)
            result += $". {DescribeGoal(alliance, squads)}";
        int prize = decidesSeries ? World.AllianceBenefits.SeriesPrizeOf(alliance) : 0;
        foreach (var club in World.Alliances.ManagersOf(alliance).Select(manager => World.Clubs[manager.ClubId]))
            World.CupNews.Celebrate(cup, entry, club, $"{news} for {alliance.Name}!", result, prize);
    }
}
