namespace Vantrel.Server;

/// <summary>Registers the participants of cups, and determines how far they have got.</summary>
sealed partial class CupRounds
{
    /// <summary>Adds a club to a cup without checks and free of charge.</summary>
    public CupEntry Enter(Cup cup, Club club) => world.CupEntries.Add(new() { CupId = cup.Id, ClubId = club.Id });

    /// <summary>Adds an alliance to a cup, represented by some of its members' clubs.</summary>
    public CupEntry Enter(Cup cup, Alliance alliance, params List<int> squad) =>
        world.CupEntries.Add(
            new()
            {
                CupId = cup.Id,
                AllianceId = alliance.Id,
                SquadClubIds = squad,
            }
        );

    /// <summary>
    /// Moves some of the participants to a separate draw of the same edition, in which they play among themselves.
    /// </summary>
    public void SplitDraw(Cup cup, IEnumerable<CupEntry> entries)
    {
        var separateDraw = world.Cups.Add(
            new()
            {
                Kind = cup.Kind,
                Level = cup.Level,
                Number = cup.Number,
                Season = cup.Season,
                DrawnOn = cup.DrawnOn,
                DrawnAt = cup.DrawnAt,
                NextAt = world.Now,
                IsFull = true,
            }
        );
        foreach (var entry in entries)
            world.CupEntries.Edit(entry).CupId = separateDraw.Id;
    }

    /// <summary>Enters a manager's club if the rules allow it, and charges the fee.</summary>
    public CupEntry Enter(Cup cup, Manager manager)
    {
        var kind = KindOf(cup);
        var club = world.Clubs[manager.ClubId];
        if (!cup.IsOpen)
            throw new Refusal($"This {kind.Title} has already begun. The next one is open!");
        if (EntryOf(cup, club) != null)
            throw new Refusal("We're already in it.");
        Refusal.ThrowIf(kind.WhyNotEnter(club, cup));
        int fee = kind.FeeOf(cup);
        world.Bank.ChargeGlintcoins(manager, fee, $"Entry: {kind.Title}");
        var entry = Enter(cup, club);
        entry.Fee = fee;
        if (CountManagersIn(cup) >= kind.MaxManagers)
        {
            world.Cups.Edit(cup).IsFull = true;
            OpenNext(kind, cup.Level);
        }
        return entry;
    }

    /// <summary>Withdraws a participant before the draw, and refunds the manager's fee.</summary>
    public void Withdraw(CupEntry entry)
    {
        world.CupEntries.Remove(entry);
        if (entry.Fee == 0)
            return;
        var cup = world.Cups[entry.CupId];
        world.Bank.PayGlintcoins(world.ManagerOf(entry.ClubId), entry.Fee, $"{KindOf(cup).TitleOf(cup)}: fee refunded");
    }

    public int CountManagersIn(Cup cup) => world.EntriesIn[cup.Id].Count(entry => world.IsHumanClub(entry.ClubId));

    /// <summary>
    /// All entries of a club in an edition. If it can have several teams, each of them plays in a draw of its own.
    /// </summary>
    public List<CupEntry> TeamsOf(Cup cup, Club club) =>
        world.EntriesOf[club.Id].FindAll(entry => IsSameEdition(world.Cups[entry.CupId], cup));

    static bool IsSameEdition(Cup cup, Cup other) => cup.Kind == other.Kind && cup.DrawnAt == other.DrawnAt;

    /// <summary>Says which of a club's teams play in the given draws, such as "our teams I and III".</summary>
    /// <param name="teamCount">The number of teams that the club has entered.</param>
    public static string DescribeTeams(List<Cup> draws, int teamCount)
    {
        if (draws.Count == 0)
            return teamCount == 2 ? "neither of our teams" : $"none of our {teamCount} teams";
        if (draws.Count == teamCount)
            return teamCount == 2 ? "both our teams" : $"all {teamCount} teams";
        var numbers = draws.Select(draw => draw.Level + 1).Order().Select(Format.Roman);
        string teams = draws.Count == 1 ? "team" : "teams";
        return $"our {teams} {Format.List([.. numbers])}";
    }

    /// <summary>
    /// The given match, and all others that the club's teams play at the same time. They are announced together.
    /// </summary>
    public List<ClubMatch> FindSimultaneousMatches(ClubMatch match, Club club)
    {
        long? draw = CupOf(match)?.DrawnAt;
        return world
            .MatchesOf(club.Id)
            .FindAll(other =>
                other.Kind == match.Kind
                && other.StartsAt == match.StartsAt
                && other.Status == match.Status
                && CupOf(other)?.DrawnAt == draw
            );
    }

    public CupEntry? EntryOf(Cup cup, Club club) => world.EntriesOf[club.Id].Find(entry => entry.CupId == cup.Id);

    /// <summary>
    /// The participant for which a club plays a match: the club itself, or a squad of several clubs. Null for a match
    /// outside the cups.
    /// </summary>
    public CupEntry? EntryOf(ClubMatch match, Club club)
    {
        if (world.CupTies.Find(match.TieId) is not { } tie)
            return null;
        CupEntry?[] entries = [world.CupEntries.Find(tie.HomeId), world.CupEntries.Find(tie.AwayId)];
        return entries.FirstOrDefault(entry => entry != null && entry.ClubIds.Contains(club.Id));
    }

    /// <summary>Null for a match outside the cups.</summary>
    public Cup? CupOf(ClubMatch match) =>
        match.TieId != 0 && world.CupTies.Find(match.TieId) is { } tie ? world.Cups.Find(tie.CupId) : null;

    /// <summary>
    /// The cup and round of a match, such as "World cup, semi-final". Empty for a match outside the cups.
    /// </summary>
    public string NameOf(ClubMatch match) =>
        CupOf(match) is { } cup ? $"{KindOf(cup).HeadingOf(cup)}, {NameOf(cup, match.Round)}" : "";

    /// <summary>
    /// 1 for the winner, 2 for the runner-up, 3 for both losers of the semi-finals, then 5, 9 and so on; 0 while the
    /// participant is still in the cup.
    /// </summary>
    public static int FinalRankOf(Cup cup, CupEntry entry)
    {
        if (entry.IsStillIn)
            return cup.IsOver ? 1 : 0;
        int winnersOfLastRound = 1 << (cup.Rounds - 1 - entry.LostIn);
        return winnersOfLastRound + 1;
    }

    /// <summary>The name of the round in which a participant was knocked out.</summary>
    public string NameOfLastRound(Cup cup, CupEntry entry) =>
        KindOf(cup).IsGroupRound(entry.LostIn) ? "group stage" : NameOf(cup, entry.LostIn);

    /// <summary>
    /// Describes how far a club got in the latest cup of this kind and level that is over for the club. If it had
    /// several teams, the best one counts. Null if there is no such cup, or if it is no longer stored.
    /// </summary>
    public string? DescribeLastResult(Club club, string kind, int level = 0)
    {
        var lastEntry = world
            .EntriesOf[club.Id]
            .FindLast(entry =>
            {
                var cup = world.Cups[entry.CupId];
                return cup.Kind == kind && cup.Level == level && TeamsOf(cup, club).TrueForAll(IsDone);
            });
        if (lastEntry == null)
            return null;
        var bestTeam = TeamsOf(world.Cups[lastEntry.CupId], club).MinBy(FinalRankOf)!;
        return FinalRankOf(bestTeam) == 1 ? "we won it" : NameOfLastRound(world.Cups[bestTeam.CupId], bestTeam);
    }

    /// <summary>Whether a participant has been knocked out or has won the cup. Others may still be playing.</summary>
    bool IsDone(CupEntry entry) => FinalRankOf(entry) != 0;

    int FinalRankOf(CupEntry entry) => FinalRankOf(world.Cups[entry.CupId], entry);

    /// <summary>The start times of all rounds that a club plays, or would play if it kept winning.</summary>
    public IEnumerable<long> MatchTimesOf(Club club)
    {
        foreach (var entry in world.EntriesOf[club.Id].Where(entry => entry.IsStillIn))
        {
            var cup = world.Cups[entry.CupId];
            var kind = KindOf(cup);
            if (cup.IsOver || kind.IsInstant)
                continue;
            int rounds = kind.RoundsOf(cup);
            for (int round = Math.Max(0, cup.Round); round < rounds; round++)
                yield return StartOf(cup, round);
        }
    }
}
