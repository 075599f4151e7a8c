using System.Text.Json.Serialization;

namespace Vantrel.Server;

/// <summary>
/// Lends players to other clubs for a limited time. A borrowed player is transferred like any other, but has a
/// <see cref="Loan"/> that records the home club. The borrowing club pays, trains and fields the player, but can't make
/// decisions about him that outlast the loan.
/// </summary>
sealed class Loans(World world) : IScheduled
{
    public const int UsualDuration = 7 * WorldClock.Day;

    public const int MaxLent = 2;
    public const int MaxBorrowed = 1;

    /// <summary>
    /// The number of stars by which a borrowed player may exceed the best player that the borrowing manager can buy at
    /// their level.
    /// </summary>
    public const int MaxStarsAboveMarket = 2;

    List<Cricketer> PlayersOnLoan => world.PlayersByLoan[true];

    public long Due => PlayersOnLoan.Select(player => player.Loan!.Until).DefaultIfEmpty(long.MaxValue).Min();

    public void Run() =>
        PlayersOnLoan.Where(player => player.Loan!.Until <= world.Now).ForEachGuarded(End, MakePermanent);

    public List<Cricketer> LentBy(Club club) => world.PlayersLentBy[club.Id];

    /// <summary>The players who belong to a club, including those it has lent, but not those it has borrowed.</summary>
    public IEnumerable<Cricketer> OwnedBy(Club club) =>
        world.PlayersOf(club).Where(player => player.Loan == null).Concat(LentBy(club));

    public IEnumerable<Cricketer> BorrowedBy(Club club) => world.PlayersOf(club).Where(player => player.Loan != null);

    /// <summary>The reason why a player can't be lent to anybody at present, or empty if he can.</summary>
    public string WhyNotLend(Cricketer player)
    {
        if (world.Clubs.Find(player.ClubId) is not { } club)
            return "He has no club.";
        if (player.Loan != null)
            return "He is on loan himself.";
        if (world.Market.AuctionOf(player) != null)
            return "He is for sale.";
        if (player.StudiesUntil > 0)
            return "He is at the academy.";
        if (!world.SquadSizes.CanSparePlayer(club))
            return $"A squad needs {SquadSizes.MinPlayers} players.";
        return "";
    }

    /// <summary>The reason why a player can't be lent to this club, or empty if he can.</summary>
    public string WhyNotLend(Cricketer player, Club to)
    {
        string whyNotLend = WhyNotLend(player);
        if (whyNotLend != "")
            return whyNotLend;
        if (player.ClubId == to.Id)
            return "He already plays there.";
        if (world.SquadSizes.IsFull(to))
            return $"{to.Name} have no room for another player.";
        if (IsTooGood(player, to))
            return DescribeLimit(to);
        return "";
    }

    public bool IsTooGood(Cricketer player, Club to) => Market.LevelFor(player) > MaxStarsFor(to);

    /// <summary>
    /// The maximum number of stars that a player on loan to the club may have. Depends on the level of its manager.
    /// </summary>
    int MaxStarsFor(Club to) => Reputations.LevelOf(world.Managers[to.ManagerId]) + MaxStarsAboveMarket;

    public string DescribeLimit(Club to) => $"{to.Name} can only borrow players under {MaxStarsFor(to) + 1} stars.";

    /// <summary>
    /// Like <see cref="WhyNotLend(Cricketer, Club)"/>, but for loans between members of an alliance. Also checks how
    /// many players the two clubs have already lent and borrowed, and whether their managers have blocked each other.
    /// </summary>
    public string WhyNotLendToMember(Cricketer player, Club to)
    {
        var from = world.Clubs[player.ClubId];
        string whyNotAsk = world.Blocks.WhyNotAsk(world.ManagerOf(from.Id), world.ManagerOf(to.Id));
        if (whyNotAsk != "")
            return whyNotAsk;
        if (LentBy(from).Count >= MaxLent)
            return $"You've already lent {MaxLent} players. Wait until one is back!";
        if (BorrowedBy(to).Count() >= MaxBorrowed)
            return $"{to.Name} have already borrowed a player.";
        return WhyNotLend(player, to);
    }

    public bool CanLendToMember(Cricketer player, Club to) => WhyNotLendToMember(player, to) == "";

    /// <summary>
    /// The reason why a club can't lend any player to a member of the same alliance, or empty if it can. Some players may
    /// have reasons of their own, such as being for sale, so this is the reason that most of them share.
    /// </summary>
    public string WhyNotLendAnyToMember(Club from, Club to)
    {
        var reasons = world.PlayersOf(from).ConvertAll(player => WhyNotLendToMember(player, to));
        if (reasons.Contains(""))
            return "";
        return reasons.CountBy(reason => reason).MaxBy(shared => shared.Value).Key;
    }

    /// <summary>Lends a player to another club until the given world time.</summary>
    /// <exception cref="Refusal"><see cref="WhyNotLend(Cricketer, Club)"/> gives a reason.</exception>
    public void Lend(Cricketer player, Club to, long until)
    {
        Refusal.ThrowIf(WhyNotLend(player, to));
        var from = world.Clubs[player.ClubId];
        var loan = new Loan
        {
            ClubId = from.Id,
            Until = until,
            ShirtNumber = player.ShirtNumber,
            JoinedAt = player.JoinedAt,
        };
        world.Squads.Transfer(player, from, to);
        player.Loan = loan;
        NotifyBorrower(player, from, world.ManagerOf(to.Id));
    }

    void NotifyBorrower(Cricketer player, Club from, Manager borrower)
    {
        string duration = Quantity.OfWait(world.Clock.SecondsTo(player.Loan!.Until));
        string news = $"{player.Name} is on loan from {from.Name} for {duration}. Put him in your line-up!";
        var notice = world.Notices.Add(borrower, news, PageNames.Player, player.Id);
        // computer managers get no notices, and no popups either
        if (notice != null)
            world.Popups.Add(borrower, PopupKind.PlayerBorrowed, player.Id).NoticeId = notice.Id;
    }

    /// <summary>Returns a borrowed player to the home club, even if its squad is full.</summary>
    public void End(Cricketer player)
    {
        if (player.Loan is not { } loan)
            return;
        Club borrower = world.Clubs[player.ClubId];
        Club home = world.Clubs[loan.ClubId];
        var figures = GetFiguresDuringLoan(player);
        world.Squads.Transfer(player, borrower, home);
        player.Loan = null;
        player.JoinedAt = loan.JoinedAt;
        bool isShirtTaken = home.PlayerIds.Exists(id => world.Cricketers[id].ShirtNumber == loan.ShirtNumber);
        if (!isShirtTaken)
            player.ShirtNumber = loan.ShirtNumber;

        string newsForHome = $"{player.Name} is back from {borrower.Name}: {DescribeFigures(figures)}.";
        string newsForBorrower = $"{player.Name} has gone home to {home.Name}.";
        world.Notices.Add(world.ManagerOf(home.Id), newsForHome, PageNames.Player, player.Id);
        world.Notices.Add(world.ManagerOf(borrower.Id), newsForBorrower, PageNames.Player, player.Id);
    }

    /// <summary>A borrowed player's statistics since the loan began, which may have been several seasons ago.</summary>
    Figures GetFiguresDuringLoan(Cricketer player)
    {
        var earlierSeasons = world.PlayerBooks.Find(player.Id)?.Seasons ?? [];
        var seasonsOnLoan = earlierSeasons
            .AsEnumerable()
            .Reverse()
            // entries with season 0 are totals from the distant past
            .TakeWhile(entry => entry.Season > 0 && entry.ClubId == player.ClubId);
        return Figures.Sum(seasonsOnLoan.Select(entry => entry.Figures).Append(player.Season));
    }

    static string DescribeFigures(Figures figures)
    {
        if (figures.Matches == 0)
            return "he didn't play";
        string matches = figures.Matches == 1 ? "1 match" : $"{figures.Matches} matches";
        return $"{matches}, {Quantity.Of(figures.Runs, "run")} and {Quantity.Of(figures.Wickets, "wicket")}";
    }

    /// <summary>
    /// Called if returning a player has failed. The player then stays with the borrowing club for good.
    /// </summary>
    void MakePermanent(Cricketer player) => world.Cricketers.Edit(player).Loan = null;

    /// <summary>Sends all players whom a club has lent or borrowed back to their home clubs.</summary>
    public void EndAllOf(Club club)
    {
        foreach (var player in LentBy(club).Concat(BorrowedBy(club)).ToList())
            End(player);
    }

    /// <summary>Refuses a lasting decision about a player on loan, because it is up to the home club.</summary>
    /// <exception cref="Refusal">The player is on loan.</exception>
    public void EnsureNotOnLoan(Cricketer player)
    {
        if (player.Loan is { } loan)
            throw new Refusal($"He's on loan, so only {world.Clubs[loan.ClubId].Name} can decide this.");
    }
}

/// <summary>A borrowed player's home club, and the values that are restored when he returns.</summary>
sealed class Loan
{
    /// <summary>The ID of the player's home club.</summary>
    public int ClubId;

    /// <summary>The end of the loan, in world time.</summary>
    public long Until;

    // the player's shirt number at the home club, and when he joined it
    [JsonPropertyName("JerseyNumber")]
    public int ShirtNumber;
    public long JoinedAt;
}

/// <summary>A member's request to borrow a player from the others in the alliance.</summary>
sealed class LoanRequest : Entity
{
    public int AllianceId,
        ManagerId;
    public string Message = "";

    /// <summary>When the request was made, in world time.</summary>
    public long At;

    /// <summary>
    /// When the alliance's computer managers check whether they can lend a player, in world time. 0 once they have
    /// checked.
    /// </summary>
    public long AnswerAt;
}

sealed partial class World
{
    public Index<bool, Cricketer> PlayersByLoan => field ??= Cricketers.IndexBy(player => player.Loan != null);

    /// <summary>Players on loan to other clubs, by their home clubs.</summary>
    public Index<int, Cricketer> PlayersLentBy => field ??= Cricketers.IndexBy(player => player.Loan?.ClubId ?? 0);
    public Table<LoanRequest> LoanRequests => field ??= Table<LoanRequest>();
    public Index<int, LoanRequest> LoanRequestsIn => field ??= LoanRequests.IndexBy(request => request.AllianceId);
    public Index<int, LoanRequest> LoanRequestsOf => field ??= LoanRequests.IndexBy(request => request.ManagerId);
    public Loans Loans => field ??= Component<Loans>();
}
