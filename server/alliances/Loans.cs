namespace Vantrel.Server;

/// <summary>
/// Players who play for another club for a while. They move there like everybody who changes clubs, with their own way home:
/// whoever borrows them pays, trains and plays them, and decides nothing that lasts.
/// </summary>
sealed class Loans(World world) : IHappening
{
    public const int Usual = 7 * WorldClock.Day;

    public const int MostLent = 2, MostBorrowed = 1;

    /// <summary>By how many stars somebody who is borrowed may be better than those whom the manager could buy.</summary>
    public const int BeyondTheMarket = 2;

    public long Due => world.Borrowed[true].Select(player => player.Loan!.Until).DefaultIfEmpty(long.MaxValue).Min();

    public void Happen() => world.Borrowed[true].Where(player => player.Loan!.Until <= world.Now).Each(End, Forget);

    public List<Cricketer> LentBy(Club club) => world.LentBy[club.Id];

    /// <summary>Whoever belongs to a club: those whom it has lent too, and nobody whom it has borrowed.</summary>
    public IEnumerable<Cricketer> OwnOf(Club club) => world.PlayersOf(club).Where(player => player.Loan == null).Concat(LentBy(club));

    public IEnumerable<Cricketer> BorrowedBy(Club club) => world.PlayersOf(club).Where(player => player.Loan != null);

    /// <summary>Why a player can't go anywhere for a while; empty: he can.</summary>
    public string WhyNot(Cricketer player) =>
        world.Clubs.Find(player.ClubId) is not { } club ? "He has no club."
        : player.Loan != null ? "He is borrowed himself."
        : world.Market.Of(player) != null ? "He is on sale."
        : player.StudiesUntil > 0 ? "He is at the academy."
        : !world.SquadSizes.CanLose(club) ? $"A squad needs {SquadSizes.Fewest} players."
        : "";

    /// <summary>Why he can't go to this club; empty: he can.</summary>
    public string WhyNot(Cricketer player, Club to) =>
        WhyNot(player) is not "" and var why ? why
        : player.ClubId == to.Id ? "He plays there already."
        : world.SquadSizes.IsFull(to) ? $"{to.Name} are full: {SquadSizes.Most} players."
        : IsTooGood(player, to) ? TooGood("He is", to)
        : "";

    public bool IsTooGood(Cricketer player, Club to) => Market.LevelFor(player) > MostStarsFor(to);

    /// <summary>With each level of its manager, a club can borrow somebody better.</summary>
    int MostStarsFor(Club to) => Reputations.LevelOf(world.Managers[to.ManagerId]) + BeyondTheMarket;

    public string TooGood(string who, Club to) => $"{who} still too good for {to.Name}, who can borrow players under {MostStarsFor(to) + 1} stars.";

    /// <summary>The same for what members of an alliance lend each other, of which there is only so much at a time.</summary>
    public string WhyNotForMember(Cricketer player, Club to) =>
        world.Blocks.WhyNot(world.ManagerOf(player.ClubId), world.ManagerOf(to.Id)) is not "" and var why ? why
        : LentBy(world.Clubs[player.ClubId]).Count >= MostLent ? $"You have lent {MostLent} players already. Wait until one is home!"
        : BorrowedBy(to).Count() >= MostBorrowed ? $"{to.Name} have borrowed somebody already."
        : WhyNot(player, to);

    /// <summary>Why one member can't lend anybody to another; empty: he can. What keeps all of his players keeps the first.</summary>
    public string WhyNobodyForMember(Club from, Club to)
    {
        var reasons = world.PlayersOf(from).ConvertAll(player => WhyNotForMember(player, to));
        return reasons.Contains("") ? "" : reasons.Contains(TooGood("He is", to)) ? TooGood("Your players are", to) : reasons[0];
    }

    /// <summary>He plays for the other club until a moment of the world. Whether he can go, <see cref="WhyNot(Cricketer, Club)"/> says.</summary>
    public void Lend(Cricketer player, Club to, long until)
    {
        Refusal.ThrowIf(WhyNot(player, to));
        var from = world.Clubs[player.ClubId];
        var loan = new Loan { ClubId = from.Id, Until = until, JerseyNumber = player.JerseyNumber, JoinedAt = player.JoinedAt };
        world.Squads.Transfer(player, from, to);
        player.Loan = loan;
        var borrower = world.ManagerOf(to.Id);
        string news = $"{player.Name} has come from {from.Name} for {Quantity.OfWait(world.Clock.SecondsTo(until))}. Put him in your line-up!";
        if (world.Notices.Tell(borrower, news, PageNames.Player, player.Id) is { } notice)
            world.Popups.Add(borrower, NewsKind.Borrowed, player.Id).NoticeId = notice.Id;
    }

    /// <summary>He goes home, however full it is there.</summary>
    public void End(Cricketer player)
    {
        if (player.Loan is not { } loan) return;
        Club from = world.Clubs[player.ClubId], home = world.Clubs[loan.ClubId];
        // a new season may have begun meanwhile
        var earlier = world.PlayerBooks.Find(player.Id)?.Seasons.AsEnumerable().Reverse().TakeWhile(kept => kept.Season > 0 && kept.ClubId == from.Id) ?? [];
        var done = Figures.Sum(earlier.Select(kept => kept.Figures).Append(player.Season));
        world.Squads.Transfer(player, from, home);
        (player.Loan, player.JoinedAt) = (null, loan.JoinedAt);
        if (!home.PlayerIds.Exists(id => world.Cricketers[id].JerseyNumber == loan.JerseyNumber)) player.JerseyNumber = loan.JerseyNumber;
        world.Notices.Tell(world.ManagerOf(home.Id), $"{player.Name} is back from {from.Name}: {Tell(done)}.", PageNames.Player, player.Id);
        world.Notices.Tell(world.ManagerOf(from.Id), $"{player.Name} has gone home to {home.Name}.", PageNames.Player, player.Id);
    }

    static string Tell(Figures done) => done.Matches == 0 ? "he hasn't played"
        : $"{done.Matches} {(done.Matches == 1 ? "match" : "matches")}, {Quantity.Of(done.Runs, "run")} and {Quantity.Of(done.Wickets, "wicket")}";

    /// <summary>He can't find the way home, and stays.</summary>
    void Forget(Cricketer player) => world.Cricketers.Change(player).Loan = null;

    /// <summary>All whom a club has lent or borrowed go home.</summary>
    public void EndAllOf(Club club)
    {
        foreach (var player in LentBy(club).Concat(BorrowedBy(club)).ToList()) End(player);
    }

    /// <summary>What lasts is up to his own club.</summary>
    /// <exception cref="Refusal">He is only borrowed.</exception>
    public void Respect(Cricketer player)
    {
        if (player.Loan is { } loan) throw new Refusal($"He is on loan: this is up to {world.Clubs[loan.ClubId].Name}.");
    }
}

/// <summary>What a borrowed player needs for his way home.</summary>
sealed class Loan
{
    /// <summary>His own.</summary>
    public int ClubId;

    /// <summary>On the world's clock.</summary>
    public long Until;

    // as they were at his own club
    public int JerseyNumber;
    public long JoinedAt;
}

/// <summary>A member asks the others of his alliance for a player.</summary>
sealed class LoanRequest : Entity
{
    public int AllianceId, ManagerId;
    public string Message = "";

    /// <summary>On the world's clock.</summary>
    public long At;

    /// <summary>When computer managers look whether they can help, on the world's clock; 0: they can't.</summary>
    public long AnswerAt;
}

sealed partial class World
{
    public Index<bool, Cricketer> Borrowed => field ??= Cricketers.By(player => player.Loan != null);

    /// <summary>Players who are away on loan, by their own clubs.</summary>
    public Index<int, Cricketer> LentBy => field ??= Cricketers.By(player => player.Loan?.ClubId ?? 0);
    public Table<LoanRequest> LoanRequests => field ??= Table<LoanRequest>();
    public Index<int, LoanRequest> LoanRequestsIn => field ??= LoanRequests.By(request => request.AllianceId);
    public Index<int, LoanRequest> LoanRequestsOf => field ??= LoanRequests.By(request => request.ManagerId);
    public Loans Loans => field ??= Part<Loans>();
}
