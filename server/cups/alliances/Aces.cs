namespace Vantrel.Server;

/// <summary>
/// Players whom members lend each other for matches of their alliance. They don't move: seasons of the world can go by until all have met, and
/// whoever lends a player shall have him for his league.
/// </summary>
sealed class Aces(World world)
{
    /// <summary>The squads of the same alliance in the same cup, or in those that are held beside it.</summary>
    public List<CupEntry> AlliesOf(CupEntry entry)
    {
        var cup = world.Cups[entry.CupId];
        return entry.AllianceId == 0 ? [entry]
            : world.EntriesOfAlliance[entry.AllianceId].FindAll(other =>
                world.Cups[other.CupId] is var beside && beside.Kind == cup.Kind && beside.DrawnOn == cup.DrawnOn);
    }

    List<Ace> LentIn(CupEntry entry) =>
        [.. AlliesOf(entry).SelectMany(ally => ally.Aces).Where(ace => world.Cricketers.Find(ace.PlayerId)?.ClubId == ace.FromId)];

    public List<Ace> LentBy(Club club, CupEntry entry) => LentIn(entry).FindAll(ace => ace.FromId == club.Id);

    /// <summary>Who plays for a club there: its own who aren't lent, unless there would be no eleven without them, and whom it has got.</summary>
    public List<Cricketer> SquadOf(Club club, CupEntry entry)
    {
        var lent = LentIn(entry);
        var away = lent.Select(ace => ace.PlayerId).ToHashSet();
        var own = world.ReadyOf(club).OrderBy(player => away.Contains(player.Id)).ToList();
        var guests = lent.Where(ace => ace.ToId == club.Id).Select(ace => world.Cricketers[ace.PlayerId]).Where(player => player.StudiesUntil == 0).ToList();
        return [.. own.Take(Math.Max(LineupRules.Eleven - guests.Count, own.Count(player => !away.Contains(player.Id)))), .. guests];
    }

    /// <summary>Why a club can lend nobody there; empty: it can.</summary>
    public string WhyNot(Club from, CupEntry entry) =>
        WhyNotYet(from, entry) is not "" and var why ? why
        : ReceiversOf(from, entry).Count == 0 ? "None of your players would make an eleven there yet."
        : "";

    /// <summary>The same, however good its players are.</summary>
    string WhyNotYet(Club from, CupEntry entry)
    {
        var lent = LentBy(from, entry);
        return lent.Count >= ClubRules.MostAces ? $"You can't lend more than {ClubRules.MostAces} players for a series."
            : world.ReadyOf(from).Count - lent.Count <= LineupRules.Eleven ? "You need your eleven yourself."
            : AloneIn(from, entry).Count == 0 ? "Everybody there has a player already."
            : "";
    }

    /// <summary>Clubs of the squad that still have nobody else's player, and whose managers would take one.</summary>
    List<Club> AloneIn(Club from, CupEntry entry)
    {
        var lender = world.Managers[from.ManagerId];
        var helped = LentIn(entry).Select(ace => ace.ToId).ToHashSet();
        return
        [
            .. entry.Clubs.Where(id => id != from.Id && !helped.Contains(id) && !world.Blocks.Between(lender, world.ManagerOf(id)))
                .Select(id => world.Clubs[id]),
        ];
    }

    /// <summary>Those of them for whom somebody of the club would play.</summary>
    public List<Club> ReceiversOf(Club from, CupEntry entry) => AloneIn(from, entry).FindAll(to => LendableOf(from, entry, to).Any());

    /// <summary>Whom a club could lend there or to the squads beside it, the best first.</summary>
    public List<Cricketer> LendableOf(Club from, CupEntry entry)
    {
        var needed = AlliesOf(entry).Where(ally => ally.IsIn).SelectMany(ally => AloneIn(from, ally).SelectMany(to => LendableOf(from, ally, to)));
        return [.. FreeOf(from, entry).Intersect(needed)];
    }

    /// <summary>The same for one of the clubs.</summary>
    public IEnumerable<Cricketer> LendableOf(Club from, CupEntry entry, Club to) => WhoWouldPlay(FreeOf(from, entry), to, entry);

    List<Cricketer> FreeOf(Club from, CupEntry entry)
    {
        var away = LentIn(entry).Select(ace => ace.PlayerId).ToHashSet();
        return
        [
            .. world.ReadyOf(from).Where(player => player.Loan == null && player.StudiesUntil == 0 && !away.Contains(player.Id))
                .OrderByDescending(Ratings.Best),
        ];
    }

    /// <summary>Who of some players would be in the eleven of a club, if he came alone. Whoever isn't would only take the place of one who helps.</summary>
    IEnumerable<Cricketer> WhoWouldPlay(IEnumerable<Cricketer> players, Club to, CupEntry entry)
    {
        var squad = SquadOf(to, entry).ConvertAll(world.CardOf);
        return players.Where(player => Lineups.Needs(squad, world.CardOf(player)));
    }

    public void Lend(Cricketer player, CupEntry entry, Club to)
    {
        var from = world.Clubs[player.ClubId];
        world.Blocks.Respect(world.Managers[from.ManagerId], world.Managers[to.ManagerId]);
        Refusal.ThrowIf(WhyNotYet(from, entry));
        if (!AloneIn(from, entry).Contains(to)) throw new Refusal($"{to.Name} have a player already.");
        if (!FreeOf(from, entry).Contains(player)) throw new Refusal($"{player.Name} can't go.");
        if (!WhoWouldPlay([player], to, entry).Any()) throw new Refusal($"{to.Name} have better players than {player.Name}. Lend him to somebody else!");
        world.CupEntries.Change(entry).Aces.Add(new()
        {
            PlayerId = player.Id, FromId = from.Id, ToId = to.Id, IsMissed = world.Orders.KeptForAlliance(from)?.First.BattingOrder.Contains(player.Id) == true,
        });
        world.Inclusion.Welcome(to, player);
        var kind = (AllianceCups)world.CupRounds.KindOf(world.Cups[entry.CupId]);
        var (page, id) = kind.LineupPageOf(entry);
        var lender = world.Managers[from.ManagerId];
        // who is about to play had better know it
        world.Notices.Tell(world.ManagerOf(to.Id), $"{lender.Name} lends you {player.Name} for the {kind.Title}. Have a look at your line-up!", page, id,
            urgentUntil: lender.IsComputer ? 0 : world.Now + WorldClock.Day);
    }

    /// <summary>A match day is over: whoever had a place with his own club has it again, also when that has lined up without him meanwhile.</summary>
    public void ComeBack(CupEntry entry)
    {
        foreach (var ace in entry.Aces.Where(ace => ace.IsMissed))
            if (world.Cricketers.Find(ace.PlayerId) is { } player && player.ClubId == ace.FromId) world.Inclusion.TakeBack(world.Clubs[ace.FromId], player);
    }

    /// <summary>A computer manager lends somebody to a person who plays for the same alliance, if he has one who would play there.</summary>
    public void Offer(CupEntry entry, Alliance alliance)
    {
        foreach (var to in entry.Clubs.Where(world.IsManaged).Select(id => world.Clubs[id]).ToList())
        {
            var borrower = world.Managers[to.ManagerId];
            var offers = from lender in world.Alliances.ManagersOf(alliance)
                         where lender.IsComputer && !world.Blocks.Between(lender, borrower) && Tempers.Likes(lender, borrower)
                         let club = world.Clubs[lender.ClubId]
                         where WhyNotYet(club, entry) == "" && AloneIn(club, entry).Contains(to)
                         from player in world.Squads.SpareOf(club).Intersect(FreeOf(club, entry))
                         orderby Ratings.SkillIndex(player) descending
                         select player;
            if (WhoWouldPlay(offers, to, entry).FirstOrDefault() is { } offer) Lend(offer, entry, to);
        }
    }
}

/// <summary>A player who helps another club of his alliance.</summary>
sealed class Ace
{
    /// <summary>With his own club, and the one that he helps.</summary>
    public int PlayerId, FromId, ToId;

    /// <summary>His own club would have had him play.</summary>
    public bool IsMissed;
}

sealed partial class World
{
    public Aces Aces => field ??= Part<Aces>();
}
