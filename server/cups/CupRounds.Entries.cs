namespace Vantrel.Server;

/// <summary>Who takes part in a cup, and how far he has come.</summary>
sealed partial class CupRounds
{
    /// <summary>A club takes part.</summary>
    public CupEntry Enter(Cup cup, Club club) => world.CupEntries.Add(new() { CupId = cup.Id, ClubId = club.Id });

    /// <summary>An alliance takes part, with some of its members' clubs.</summary>
    public CupEntry Enter(Cup cup, Alliance alliance, params List<int> squad) =>
        world.CupEntries.Add(new() { CupId = cup.Id, AllianceId = alliance.Id, Squad = squad });

    /// <summary>Some of those who have entered play among themselves, in an edition beside the first.</summary>
    public void Part(Cup cup, IEnumerable<CupEntry> entries)
    {
        var beside = world.Cups.Add(new()
        {
            Kind = cup.Kind, Level = cup.Level, Number = cup.Number, Season = cup.Season,
            DrawnOn = cup.DrawnOn, DrawnAt = cup.DrawnAt, NextAt = world.Now, IsFull = true,
        });
        foreach (var entry in entries) world.CupEntries.Change(entry).CupId = beside.Id;
    }

    /// <summary>A manager enters his club, and pays for it.</summary>
    public CupEntry Enter(Cup cup, Manager manager)
    {
        var (kind, club) = (KindOf(cup), world.Clubs[manager.ClubId]);
        if (!cup.IsOpen) throw new Refusal($"This {kind.Title} has already begun. The next one is open!");
        if (EntryOf(cup, club) != null) throw new Refusal("We are in it already.");
        Refusal.ThrowIf(kind.WhyNot(club, cup));
        int fee = kind.FeeOf(cup);
        world.Bank.ChargeGlintcoins(manager, fee, $"Entry: {kind.Title}");
        var entry = Enter(cup, club);
        entry.Fee = fee;
        if (ManagersIn(cup) >= kind.MostManagers)
        {
            world.Cups.Change(cup).IsFull = true;
            OpenNext(kind, cup.Level);
        }
        return entry;
    }

    /// <summary>A club won't take part. Its manager has his fee back.</summary>
    public void Leave(CupEntry entry)
    {
        world.CupEntries.Remove(entry);
        if (entry.Fee == 0) return;
        var cup = world.Cups[entry.CupId];
        world.Bank.PayGlintcoins(world.ManagerOf(entry.ClubId), entry.Fee, $"{KindOf(cup).TitleOf(cup)}: the fee comes back");
    }

    public int ManagersIn(Cup cup) => world.EntriesIn[cup.Id].Count(entry => world.IsManaged(entry.ClubId));

    /// <summary>All with which a club takes part in an edition: where it can have several teams, each plays in a draw of its own.</summary>
    public List<CupEntry> TeamsOf(Cup cup, Club club) =>
        world.EntriesOf[club.Id].FindAll(entry => world.Cups[entry.CupId] is var draw && draw.Kind == cup.Kind && draw.DrawnAt == cup.DrawnAt);

    /// <summary>Some of a club's teams, each called by its draw: "our teams I and III".</summary>
    public static string TeamsIn(List<Cup> draws, int all) => (draws.Count, all) switch
    {
        (0, 2) => "neither of our teams",
        (2, 2) => "both our teams",
        (0, _) => $"none of our {all} teams",
        var (some, _) when some == all => $"all our {all} teams",
        var (some, _) => $"our team{(some == 1 ? "" : "s")} {Format.List([.. draws.Select(draw => draw.Level + 1).Order().Select(Format.Roman)])}",
    };

    /// <summary>What a club's teams play at the same moment as the one that plays this match: they are told of together.</summary>
    public List<LeagueMatch> Together(LeagueMatch match, Club club)
    {
        long? draw = CupOf(match)?.DrawnAt;
        return world.MatchesOf(club.Id).FindAll(other => other.Kind == match.Kind && other.StartsAt == match.StartsAt && other.Status == match.Status
            && CupOf(other)?.DrawnAt == draw);
    }

    public CupEntry? EntryOf(Cup cup, Club club) => world.EntriesOf[club.Id].Find(entry => entry.CupId == cup.Id);

    /// <summary>For whom a club plays a match of a cup.</summary>
    public CupEntry? EntryOf(LeagueMatch match, Club club) =>
        world.CupTies.Find(match.TieId) is not { } tie ? null
            : new[] { tie.HomeId, tie.AwayId }.Select(world.CupEntries.Find).FirstOrDefault(entry => entry?.Clubs.Contains(club.Id) == true);

    /// <summary>Null for a match outside the cups.</summary>
    public Cup? CupOf(LeagueMatch match) => match.TieId != 0 && world.CupTies.Find(match.TieId) is { } tie ? world.Cups.Find(tie.CupId) : null;

    /// <summary>"World cup, semi-final"; empty for a match outside the cups.</summary>
    public string NameOf(LeagueMatch match) => CupOf(match) is { } cup ? $"{KindOf(cup).HeadingOf(cup)}, {NameOf(cup, match.Round)}" : "";

    /// <summary>1 for the winner, 2 for the other one of the final, 3 for both losers of the semi-finals, then 5, 9 and so on; 0 while a club is in.</summary>
    public static int PlaceOf(Cup cup, CupEntry entry) => !entry.IsIn ? (1 << (cup.Rounds - 1 - entry.LostIn)) + 1 : cup.IsOver ? 1 : 0;

    /// <summary>The round in which a club has gone out.</summary>
    public string LastOf(Cup cup, CupEntry entry) => entry.LostIn < KindOf(cup).GroupRounds ? "group stage" : NameOf(cup, entry.LostIn);

    /// <summary>How far a club has come when it was last in such a cup, also in one that goes on without it; null if it never was, or too long ago.</summary>
    public string? LastTime(Club club, string kind, int level = 0)
    {
        var last = world.EntriesOf[club.Id].Select(entry => (Entry: entry, Cup: world.Cups[entry.CupId]))
            .LastOrDefault(one => one.Cup.Kind == kind && one.Cup.Level == level && TeamsOf(one.Cup, club).TrueForAll(IsDone));
        return last.Cup == null ? null : PlaceOf(last.Cup, last.Entry) is var place && place == 1 ? "we won it" : LastOf(last.Cup, last.Entry);
    }

    /// <summary>It is out, or has won: others may still play.</summary>
    bool IsDone(CupEntry entry) => PlaceOf(world.Cups[entry.CupId], entry) != 0;

    /// <summary>When a club plays, or would play if it went on winning.</summary>
    public IEnumerable<long> MomentsOf(Club club) =>
        from entry in world.EntriesOf[club.Id]
        let cup = world.Cups[entry.CupId]
        where entry.IsIn && !cup.IsOver && !KindOf(cup).IsAtOnce
        let next = Math.Max(0, cup.Round)
        from round in Enumerable.Range(next, KindOf(cup).RoundsOf(cup) - next)
        select StartOf(cup, round);
}
