namespace Vantrel.Server;

/// <summary>
/// Manages players whom members of an alliance lend each other for its matches. They aren't transferred, because whole seasons can pass until all
/// members have played, and meanwhile the lenders need them in their leagues.
/// </summary>
sealed class Aces(World world)
{
    /// <summary>All squads that the alliance has in the same cup, or in those that are held at the same time.</summary>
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

    /// <summary>
    /// The players who can play for a club in a match of its alliance: its own without those whom it has lent, and those whom it has borrowed. Lent
    /// players are only included if there would be no eleven without them.
    /// </summary>
    public List<Cricketer> SquadOf(Club club, CupEntry entry)
    {
        var lent = LentIn(entry);
        var away = lent.Select(ace => ace.PlayerId).ToHashSet();
        var own = world.ReadyOf(club).OrderBy(player => away.Contains(player.Id)).ToList();
        var guests = lent.Where(ace => ace.ToId == club.Id).Select(ace => world.Cricketers[ace.PlayerId]).Where(player => player.StudiesUntil == 0).ToList();
        return [.. own.Take(Math.Max(LineupRules.Eleven - guests.Count, own.Count(player => !away.Contains(player.Id)))), .. guests];
    }

    /// <summary>The reason why a club can't lend anybody to a squad, or empty if it can.</summary>
    public string WhyNot(Club from, CupEntry entry) =>
        WhyNotYet(from, entry) is not "" and var why ? why
        : ReceiversOf(from, entry).Count == 0 ? "None of your players would make an eleven there yet."
        : "";

    /// <summary>As <see cref="WhyNot"/>, regardless of how good the club's players are.</summary>
    string WhyNotYet(Club from, CupEntry entry)
    {
        var lent = LentBy(from, entry);
        return lent.Count >= ClubRules.MostAces ? $"You can't lend more than {ClubRules.MostAces} players for a series."
            : world.ReadyOf(from).Count - lent.Count <= LineupRules.Eleven ? "You need your eleven yourself."
            : AloneIn(from, entry).Count == 0 ? "Everybody there has a player already."
            : "";
    }

    /// <summary>
    /// The clubs in a squad to which a club may lend a player: they haven't borrowed one yet, and neither manager has blocked the other.
    /// </summary>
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

    /// <summary>The clubs in a squad that a club could help by lending them a player.</summary>
    public List<Club> ReceiversOf(Club from, CupEntry entry) => AloneIn(from, entry).FindAll(to => LendableOf(from, entry, to).Any());

    /// <summary>The players whom a club could lend to a squad or to others of the same alliance, best first.</summary>
    public List<Cricketer> LendableOf(Club from, CupEntry entry)
    {
        var needed = AlliesOf(entry).Where(ally => ally.IsIn).SelectMany(ally => AloneIn(from, ally).SelectMany(to => LendableOf(from, ally, to)));
        return [.. FreeOf(from, entry).Intersect(needed)];
    }

    /// <summary>The players whom a club could lend to one of the clubs in a squad.</summary>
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

    /// <summary>Those of the given players who would get into a club's eleven. Each is tried alone, because a club can only borrow one.</summary>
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
        // urgent if the lender is human, because the borrower's line-up may have to change before the match
        world.Notices.Tell(world.ManagerOf(to.Id), $"{lender.Name} lends you {player.Name} for the {kind.Title}. Have a look at your line-up!", page, id,
            urgentUntil: lender.IsComputer ? 0 : world.Now + WorldClock.Day);
    }

    /// <summary>
    /// Called after a match day. Returns lent players to their places in the line-ups of their own clubs, even if those have been changed meanwhile.
    /// </summary>
    public void ComeBack(CupEntry entry)
    {
        foreach (var ace in entry.Aces.Where(ace => ace.IsMissed))
            if (world.Cricketers.Find(ace.PlayerId) is { } player && player.ClubId == ace.FromId) world.Inclusion.TakeBack(world.Clubs[ace.FromId], player);
    }

    /// <summary>Makes computer managers lend a player to each human manager in a squad, if they have a spare one who would get into the eleven.</summary>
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

/// <summary>A player whom a club has lent to another one in the same alliance.</summary>
sealed class Ace
{
    /// <summary>The IDs of the player, of the lending club, and of the borrowing one.</summary>
    public int PlayerId, FromId, ToId;

    /// <summary>Whether the player was in the lender's own line-up, and gets the place back after the match day.</summary>
    public bool IsMissed;
}

sealed partial class World
{
    public Aces Aces => field ??= Part<Aces>();
}
