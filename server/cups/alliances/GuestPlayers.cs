using System.Text.Json.Serialization;

namespace Vantrel.Server;

/// <summary>
/// Manages the players whom members of an alliance lend each other for its matches. These players aren't transferred,
/// because their own clubs need them in the league: an alliance match takes a real day or more, in which a club can
/// play a whole season.
/// </summary>
sealed class GuestPlayers(World world)
{
    /// <summary>All squads of the entry's alliance in cups of the same kind that were drawn on the same day.</summary>
    public List<CupEntry> AlliedSquadsOf(CupEntry entry)
    {
        if (entry.AllianceId == 0)
            return [entry];
        var cup = world.Cups[entry.CupId];
        return world
            .EntriesOfAlliance[entry.AllianceId]
            .FindAll(other =>
            {
                var otherCup = world.Cups[other.CupId];
                return otherCup.Kind == cup.Kind && otherCup.DrawnOn == cup.DrawnOn;
            });
    }

    /// <summary>
    /// The players lent in any of the alliance's squads. Players who have left their clubs since then are left out.
    /// </summary>
    List<LentPlayer> LentIn(CupEntry entry) =>
        [
            .. AlliedSquadsOf(entry)
                .SelectMany(ally => ally.LentPlayers)
                .Where(loan => world.Cricketers.Find(loan.PlayerId)?.ClubId == loan.LenderId),
        ];

    public List<LentPlayer> LentBy(Club club, CupEntry entry) =>
        LentIn(entry).FindAll(loan => loan.LenderId == club.Id);

    /// <summary>
    /// The players available to a club in an alliance match: its own except those it has lent, plus those it has
    /// borrowed. Lent players are only included if the club couldn't field eleven without them.
    /// </summary>
    public List<Cricketer> SquadOf(Club club, CupEntry entry)
    {
        // the loans between all clubs of the alliance, not only this one's
        var loans = LentIn(entry);
        var lentIds = loans.Select(loan => loan.PlayerId).ToHashSet();
        // lent players come last, so that they are only taken if the others aren't enough
        var own = world.EligiblePlayersOf(club).OrderBy(player => lentIds.Contains(player.Id)).ToList();
        var guests = loans
            .Where(loan => loan.BorrowerId == club.Id)
            .Select(loan => world.Cricketers[loan.PlayerId])
            .Where(player => player.StudiesUntil == 0)
            .ToList();
        int notLentCount = own.Count(player => !lentIds.Contains(player.Id));
        int neededCount = LineupRules.Eleven - guests.Count;
        return [.. own.Take(Math.Max(notLentCount, neededCount)), .. guests];
    }

    /// <summary>The reason why a club can't lend anybody to a squad, or empty if it can.</summary>
    public string WhyNotLend(Club from, CupEntry entry)
    {
        string whyNotYet = WhyNotLendYet(from, entry);
        if (whyNotYet != "")
            return whyNotYet;
        return ReceiversOf(from, entry).Count == 0 ? "None of your players is good enough to play for them yet." : "";
    }

    /// <summary>
    /// The reason why a club can't lend any player to a squad, even if he would be good enough. Empty if there is none.
    /// </summary>
    string WhyNotLendYet(Club from, CupEntry entry)
    {
        int lentCount = LentBy(from, entry).Count;
        if (lentCount >= ClubRules.MaxLentPlayers)
            return $"You can't lend more than {ClubRules.MaxLentPlayers} players for a series.";
        if (world.EligiblePlayersOf(from).Count - lentCount <= LineupRules.Eleven)
            return "You have nobody to spare.";
        if (FindClubsWithoutGuest(from, entry).Count == 0)
            return "All of their clubs have already borrowed a player.";
        return "";
    }

    /// <summary>
    /// The clubs in a squad that may borrow a player from the given club: they haven't borrowed one yet, and neither
    /// manager has blocked the other.
    /// </summary>
    List<Club> FindClubsWithoutGuest(Club from, CupEntry entry)
    {
        var lender = world.Managers[from.ManagerId];
        var borrowerIds = LentIn(entry).Select(loan => loan.BorrowerId).ToHashSet();
        return
        [
            .. entry
                .ClubIds.Where(id => id != from.Id && !borrowerIds.Contains(id))
                .Where(id => !world.Blocks.AnyBetween(lender, world.ManagerOf(id)))
                .Select(id => world.Clubs[id]),
        ];
    }

    /// <summary>The clubs in a squad that have a place in their eleven for one of the lender's players.</summary>
    public List<Club> ReceiversOf(Club from, CupEntry entry) =>
        FindClubsWithoutGuest(from, entry).FindAll(to => LendableOf(from, entry, to).Any());

    /// <summary>The players whom a club could lend to any of its alliance's squads, best first.</summary>
    public List<Cricketer> LendableOf(Club from, CupEntry entry)
    {
        var needed = AlliedSquadsOf(entry)
            .Where(ally => ally.IsStillIn)
            .SelectMany(ally => FindClubsWithoutGuest(from, ally).SelectMany(to => LendableOf(from, ally, to)));
        return [.. FreePlayersOf(from, entry).Intersect(needed)];
    }

    /// <summary>The players whom a club could lend to a particular club in a squad.</summary>
    public IEnumerable<Cricketer> LendableOf(Club from, CupEntry entry, Club to) =>
        WhoWouldPlay(FreePlayersOf(from, entry), to, entry);

    List<Cricketer> FreePlayersOf(Club from, CupEntry entry)
    {
        var lentIds = LentIn(entry).Select(loan => loan.PlayerId).ToHashSet();
        return
        [
            .. world
                .EligiblePlayersOf(from)
                .Where(player => player.Loan == null && player.StudiesUntil == 0 && !lentIds.Contains(player.Id))
                .OrderByDescending(Ratings.Best),
        ];
    }

    /// <summary>
    /// Returns the players who would be in a club's eleven if it borrowed them. Each is tried on his own, because a
    /// club can only borrow one.
    /// </summary>
    IEnumerable<Cricketer> WhoWouldPlay(IEnumerable<Cricketer> players, Club to, CupEntry entry)
    {
        var squad = SquadOf(to, entry).ConvertAll(world.CardOf);
        return players.Where(player => AutoLineup.WouldPlay(squad, world.CardOf(player)));
    }

    /// <summary>Lends a player to a club in a squad, and puts him into the line-up there.</summary>
    /// <exception cref="Refusal">The player can't be lent, or not to this club.</exception>
    public void Lend(Cricketer player, CupEntry entry, Club to)
    {
        CheckLoan(player, entry, to);
        var from = world.Clubs[player.ClubId];
        var lineup = world.Lineups.FindForAlliance(from);
        var loan = new LentPlayer
        {
            PlayerId = player.Id,
            LenderId = from.Id,
            BorrowerId = to.Id,
            ReturnsToLineup = lineup != null && lineup.First.BattingOrder.Contains(player.Id),
        };
        world.CupEntries.Edit(entry).LentPlayers.Add(loan);
        world.MissingPlayers.IncludeGuest(to, player);
        NotifyBorrower(player, entry, to);
    }

    /// <exception cref="Refusal">The player can't be lent, or not to this club.</exception>
    void CheckLoan(Cricketer player, CupEntry entry, Club to)
    {
        var from = world.Clubs[player.ClubId];
        world.Blocks.EnsureNotBlocked(world.Managers[from.ManagerId], world.Managers[to.ManagerId]);
        Refusal.ThrowIf(WhyNotLendYet(from, entry));
        if (!FindClubsWithoutGuest(from, entry).Contains(to))
            throw new Refusal($"{to.Name} have already borrowed a player.");
        if (!FreePlayersOf(from, entry).Contains(player))
            throw new Refusal($"{player.Name} can't be lent.");
        if (!WhoWouldPlay([player], to, entry).Any())
            throw new Refusal($"{to.Name} have better players than {player.Name}. Lend him to somebody else!");
    }

    void NotifyBorrower(Cricketer player, CupEntry entry, Club to)
    {
        var kind = (AllianceCupBase)world.CupRounds.KindOf(world.Cups[entry.CupId]);
        var (page, pageId) = kind.LineupPageOf(entry);
        var lender = world.ManagerOf(player.ClubId);
        string news = $"{lender.Name} has lent you {player.Name} for the {kind.Title}. Check your line-up!";
        // a loan from a human manager is urgent news, so that the borrower can still change the line-up before the
        // match
        long urgentUntil = lender.IsComputer ? 0 : world.Now + WorldClock.Day;
        world.Notices.Add(world.ManagerOf(to.Id), news, page, pageId, urgentUntil);
    }

    /// <summary>
    /// Called after a match day. Puts lent players back into their own clubs' line-ups, even if the line-ups have
    /// changed in the meantime.
    /// </summary>
    public void ReturnToLineups(CupEntry entry)
    {
        foreach (var loan in entry.LentPlayers.Where(loan => loan.ReturnsToLineup))
            if (world.Cricketers.Find(loan.PlayerId) is { } player && player.ClubId == loan.LenderId)
                world.MissingPlayers.IncludeReturned(world.Clubs[loan.LenderId], player);
    }

    /// <summary>
    /// Makes computer managers lend a player to each human manager in a squad, if one of their spare players would make
    /// that manager's eleven.
    /// </summary>
    public void LetComputersLend(CupEntry entry, Alliance alliance)
    {
        foreach (var to in entry.ClubIds.Where(world.IsHumanClub).Select(id => world.Clubs[id]).ToList())
        {
            var offers = FindOffers(to, entry, alliance);
            var player = WhoWouldPlay(offers, to, entry).FirstOrDefault();
            if (player != null)
                Lend(player, entry, to);
        }
    }

    /// <summary>
    /// The players whom the alliance's computer managers would lend to a human manager's club, best first.
    /// </summary>
    List<Cricketer> FindOffers(Club to, CupEntry entry, Alliance alliance)
    {
        var borrower = world.Managers[to.ManagerId];
        var offers = new List<Cricketer>();
        foreach (var lender in world.Alliances.ManagersOf(alliance).Where(manager => manager.IsComputer))
        {
            if (world.Blocks.AnyBetween(lender, borrower) || !Personalities.Likes(lender, borrower))
                continue;
            var club = world.Clubs[lender.ClubId];
            bool canLend = WhyNotLendYet(club, entry) == "";
            bool canBorrow = FindClubsWithoutGuest(club, entry).Contains(to);
            if (canLend && canBorrow)
                offers.AddRange(world.Squads.SparePlayersOf(club).Intersect(FreePlayersOf(club, entry)));
        }
        return [.. offers.OrderByDescending(Ratings.SkillIndex)];
    }
}

/// <summary>A player lent to another club in the same alliance.</summary>
[StoredAs("Ace")]
sealed class LentPlayer
{
    public int PlayerId;

    [JsonPropertyName("FromId")]
    public int LenderId;

    [JsonPropertyName("ToId")]
    public int BorrowerId;

    /// <summary>
    /// Whether the player was in the lender's own line-up, and gets his place back after the match day.
    /// </summary>
    [JsonPropertyName("IsMissed")]
    public bool ReturnsToLineup;
}

sealed partial class World
{
    public GuestPlayers GuestPlayers => field ??= Component<GuestPlayers>();
}
