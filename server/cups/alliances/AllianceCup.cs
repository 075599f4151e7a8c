namespace Vantrel.Server;

/// <summary>
/// A cup for eight alliances of similar strength, with two groups, semi-finals and a final. Each round is a match day
/// on which clubs challenge each other: see <see cref="AllianceMatchDays"/>. If there are enough alliances, several
/// cups are held at once, with the strongest alliances in the first.
/// </summary>
sealed class AllianceCup(World world) : AllianceCupBase(world)
{
    public const string Kind = "ALLIANCE_CUP";

    public const int AllianceCount = 8;

    /// <summary>
    /// The alliances' strength ranks, in the order of the draw. This order makes both groups equally strong.
    /// </summary>
    static readonly int[] seeding = [0, 3, 4, 7, 1, 2, 5, 6];

    public override string Name => Kind;
    public override string Initials => "A";
    public override string Title => "Alliance Cup";

    public override string TitleOf(Cup cup) => cup.Level == 0 ? Title : $"{Title} {Format.Roman(cup.Level + 1)}";

    public override string Page => PageNames.AllianceCup;

    public override string TrophyOf(Cup cup, int place) => place == 1 ? "alliance_world_cup" : "";

    public override string LineupType => Lineups.ForAllianceCup;

    public override (string Page, int Id) LineupPageOf(CupEntry entry)
    {
        var alliance = World.AllianceTable.Find(entry.AllianceId);
        var matchDay = alliance == null ? null : World.AllianceMatchDays.CurrentMatchDayOf(alliance);
        return matchDay == null ? base.LineupPageOf(entry) : (PageNames.AllianceMatchDay, matchDay.Id);
    }

    public override IEnumerable<int> Levels =>
        Enumerable.Range(0, Math.Max(1, World.AllianceTable.Count / AllianceCount));
    public override int GroupRounds => 3;

    public override string NameOfGroupRound(int round) => $"day {round + 1}";

    /// <summary>Enough for five match days and two rest days.</summary>
    protected override int DaysBetweenDraws => 7;

    /// <summary>
    /// Takes the strongest alliances that aren't in another cup yet. Alliances with human members have priority if the
    /// last cup can't take all that are left.
    /// </summary>
    public override List<CupEntry> Draw(Cup cup, List<CupEntry> entered)
    {
        // alliances don't enter by themselves, so nobody has entered this cup yet
        var free = FindFreeAlliances(cup.DrawnOn);
        if (free.Count < AllianceCount)
            return [];
        // rounded down, because only full cups are played
        int placesInRemainingCups = free.Count / AllianceCount * AllianceCount;
        var candidates = free.OrderByDescending(World.Alliances.HasHumanMembers).Take(placesInRemainingCups);
        var strongest = TakeStrongest(candidates);
        return
        [
            .. seeding.Select(rank => World.CupRounds.Enter(cup, strongest[rank].Alliance, strongest[rank].ClubIds)),
        ];
    }

    /// <summary>The alliances that are in none of the cups drawn on the given day.</summary>
    List<Alliance> FindFreeAlliances(int day)
    {
        var enteredIds = World
            .Cups.Where(cup => cup.Kind == Kind && cup.DrawnOn == day)
            .SelectMany(cup => World.EntriesIn[cup.Id])
            .Select(entry => entry.AllianceId)
            .ToHashSet();
        return World.Alliances.RankAlliances().FindAll(alliance => !enteredIds.Contains(alliance.Id));
    }

    /// <summary>The strongest alliances, as many as a cup has places, with the IDs of their clubs.</summary>
    List<(Alliance Alliance, List<int> ClubIds)> TakeStrongest(IEnumerable<Alliance> alliances) =>
        alliances
            .Select(alliance => (Alliance: alliance, ClubIds: ClubIdsOf(alliance)))
            .ToList()
            .AsParallel()
            .AsOrdered()
            .OrderByDescending(candidate => StrengthOf(new() { SquadClubIds = candidate.ClubIds }))
            .Take(AllianceCount)
            .ToList();

    /// <summary>The IDs of an alliance's clubs that are in a league, or a single 0 if there are none.</summary>
    List<int> ClubIdsOf(Alliance alliance) =>
        [
            .. World
                .Alliances.ManagersOf(alliance)
                .Select(manager => manager.ClubId)
                .Where(id => World.Clubs[id].LeagueId != 0)
                .DefaultIfEmpty(0),
        ];

    /// <summary>
    /// Sets the clubs that play on a match day: all that belong to the two alliances when it begins. If an alliance has
    /// closed since the draw, those of its former clubs that haven't joined another one continue to play.
    /// </summary>
    /// <returns>No matches, because managers play when they like during the match day.</returns>
    public override List<ClubMatch> Arrange(CupTie tie)
    {
        // World.Now lags behind while the world is catching up with real time, so use the time that it will reach
        tie.StartsAt = World.Clock.TimeAfterCatchUp(0);
        foreach (int entryId in new[] { tie.HomeId, tie.AwayId })
        {
            var entry = World.CupEntries.Edit(World.CupEntries[entryId]);
            entry.LentPlayers.Clear();
            entry.SquadClubIds = World.AllianceTable.Find(entry.AllianceId) is { } alliance
                ? ClubIdsOf(alliance)
                : [.. entry.ClubIds.Where(IsWithoutAlliance).DefaultIfEmpty(0)];
        }
        tie.HomeClubIds = [.. World.CupEntries[tie.HomeId].ClubIds];
        tie.AwayClubIds = [.. World.CupEntries[tie.AwayId].ClubIds];
        return [];
    }

    bool IsWithoutAlliance(int clubId) => World.Alliances.AllianceOf(World.ManagerOf(clubId)) == null;

    /// <summary>Tells the managers of both alliances whom they play today.</summary>
    public override void OnRoundPlanned(Cup cup)
    {
        foreach (var tie in World.TiesIn[(cup.Id, cup.Round)])
        {
            NotifyOfMatchDay(cup, tie, tie.HomeId, tie.AwayId);
            NotifyOfMatchDay(cup, tie, tie.AwayId, tie.HomeId);
        }
    }

    void NotifyOfMatchDay(Cup cup, CupTie tie, int entryId, int opponentId)
    {
        string day = IsGroupRound(cup.Round) ? "Match day" : $"{Title}, {World.CupRounds.NameOf(cup, cup.Round)}";
        string opponent = World.AllianceMatchDays.NameOf(opponentId);
        string news = $"{day} against {opponent}: challenge one of their clubs!";
        long end = World.AllianceMatchDays.EndOf(tie);
        foreach (int clubId in World.CupEntries[entryId].ClubIds)
            World.Notices.Add(World.ManagerOf(clubId), news, PageNames.AllianceMatchDay, tie.Id, urgentUntil: end);
    }

    public override int ReputationOf(ClubMatch match, Club club) =>
        match.HomeId == club.Id ? base.ReputationOf(match, club) : 0;

    /// <summary>Always false, because a challenge that ends level earns neither alliance a point.</summary>
    public override bool IsLevelKnockout(ClubMatch match) => false;

    /// <summary>
    /// The match only counts for the home club, which made the challenge. The away club is just notified.
    /// </summary>
    public override void RecordResult(ClubMatch match, Club club, MatchInnings own, MatchInnings other)
    {
        if (IsGroupRound(match.Round) && World.CupRounds.EntryOf(match, club) is { } entry)
            World.CupEntries.Edit(entry).Standing!.AddRuns(own, other);
        if (club.Id == match.HomeId)
            base.RecordResult(match, club, own, other);
        else
            World.CupNews.NotifyOfResult(club, match);
    }

    public override string PendingAfter(ClubMatch match, Club club)
    {
        if (!CanChallengeAgain(match, club))
            return "We'll know tomorrow who won the day";
        var tie = World.CupTies[match.TieId];
        if (!World.AllianceMatchDays.HasUsedChallenge(club, tie))
            return "You can still challenge one of them today!";
        int extraChallenges = World.AllianceMatchDays.CountExtraChallengesLeft(club, tie);
        return $"Our alliance has {Quantity.Of(extraChallenges, "extra challenge")} left today";
    }

    public override (string Page, int Id) PageAfter(ClubMatch match, Club club, Cup cup) =>
        CanChallengeAgain(match, club) ? (PageNames.AllianceMatchDay, match.TieId) : base.PageAfter(match, club, cup);

    bool CanChallengeAgain(ClubMatch match, Club club) =>
        World.AllianceMatchDays.WhyNotChallenge(club, World.CupTies[match.TieId]) == "";

    public override void Close(ClubMatch match) => World.AllianceMatchDays.RecordResult(match);

    public override void CountOnly(ClubMatch match) => World.AllianceMatchDays.RecordResult(match);

    public override bool TryPlayOut(Cup cup) => World.AllianceMatchDays.TryPlayOut(cup);

    /// <summary>Records the result of a match day in the standings, and notifies the managers.</summary>
    public override void OnTieCompleted(Cup cup, CupTie tie)
    {
        // nobody can challenge a club or change the line-up any more
        World.NoticesOf[(PageNames.AllianceMatchDay, tie.Id)].ForEach(World.Inbox.Remove);
        RecordMatchDay(cup, tie, tie.HomeId, tie.AwayId, $"{tie.HomeWins}–{tie.AwayWins}");
        RecordMatchDay(cup, tie, tie.AwayId, tie.HomeId, $"{tie.AwayWins}–{tie.HomeWins}");
    }

    /// <summary>Records a match day for one of the two alliances, and tells its members the result.</summary>
    void RecordMatchDay(Cup cup, CupTie tie, int entryId, int opponentId, string score)
    {
        var entry = World.CupEntries.Edit(World.CupEntries[entryId]);
        char result = ResultFor(entry, cup, tie);
        if (IsGroupRound(cup.Round))
            entry.Standing!.AddResult(result);
        World.GuestPlayers.ReturnToLineups(entry);
        if (World.AllianceTable.Find(entry.AllianceId) is not { } alliance)
            return;
        string news = DescribeResult(cup, tie, result, opponentId, score);
        World.Alliances.AddLogLine(alliance, news);
        foreach (var manager in entry.ClubIds.Select(World.ManagerOf))
        {
            World.Notices.MarkRead(manager, Page);
            World.Notices.Add(manager, news, Page);
        }
    }

    /// <summary>The letter of a result in the standings: W for a win, L for a loss, T for a tie.</summary>
    char ResultFor(CupEntry entry, Cup cup, CupTie tie)
    {
        bool isTied = tie.HomeWins == tie.AwayWins && IsGroupRound(cup.Round);
        if (isTied)
            return 'T';
        return tie.WinnerId == entry.Id ? 'W' : 'L';
    }

    string DescribeResult(Cup cup, CupTie tie, char result, int opponentId, string score)
    {
        string ending = result switch
        {
            'T' => "Tied with",
            'W' => "Won against",
            _ => "Lost to",
        };
        string opponent = World.AllianceMatchDays.NameOf(opponentId);
        string round = World.CupRounds.NameOf(cup, cup.Round);
        string news = $"{ending} {opponent}, {score} · {TitleOf(cup)}, {round}";
        bool needsExplanation = tie.HomeWins == tie.AwayWins && result != 'T';
        return needsExplanation ? $"{news}. A tie goes to the weaker alliance." : news;
    }

    /// <summary>The money that a club gets if its alliance wins the cup.</summary>
    public int PrizeOf(Club club) => 150_000 * World.Pyramid.PrizeFactorOf(club);

    public override void Reward(Cup cup, CupEntry entry, int place)
    {
        const int LastPaidPlace = 2;
        int reputation = place == 1 ? LeaguePrizes.Reputation : 0;
        foreach (var club in entry.ClubIds.Where(World.IsHumanClub).Select(id => World.Clubs[id]).ToList())
        {
            int money = place <= LastPaidPlace ? PrizeOf(club) / place : 0;
            Pay(cup, entry, club, place, money, reputation, MoneyKind.Alliance);
        }
    }
}
