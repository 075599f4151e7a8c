namespace Vantrel.Server;

/// <summary>Lets members of an alliance borrow players from each other.</summary>
sealed class LendingEndpoints : Endpoints
{
    public LendingEndpoints(World world)
        : base(world)
    {
        Map(ApiHelper.RequestLoan).To(RequestPlayer);
        Map(ApiHelper.GetLendablePlayers).To(ShowPlayers);
        Map(ApiHelper.LendPlayerToMember).To(Lend);
    }

    ApiResponse RequestPlayer(Manager manager, string message)
    {
        message = message.Trim();
        if (message == "")
            throw new Refusal(Refusals.NoPlayerWanted);
        PublicTexts.CheckLength(message, TextLimits.AllianceMessage);
        if (AbusiveWords.ContainedIn(message))
            throw new Refusal("Please ask without rude words.");
        World.PublicTexts.Check(manager, message);
        World.AllianceLending.RequestPlayer(manager, message);
        return new() { Message = "We've told the others. A player may be on his way soon." };
    }

    /// <summary>Finds the request of another member of the manager's alliance.</summary>
    LoanRequest FindRequest(Manager manager, int id)
    {
        var alliance = World.Alliances.RequireAllianceOf(manager);
        return World.LoanRequestsIn[alliance.Id].Find(request => request.Id == id && request.ManagerId != manager.Id)
            ?? throw new Refusal("Somebody else has already helped.");
    }

    /// <summary>Lists the players whom the manager's club can lend to a member who has asked for one.</summary>
    /// <param name="id">The ID of the request.</param>
    PlayerListPage ShowPlayers(Manager manager, int id)
    {
        var request = FindRequest(manager, id);
        var lender = ClubOf(manager);
        var borrower = ClubOf(World.Managers[request.ManagerId]);
        Refusal.ThrowIf(World.Loans.WhyNotLendAnyToMember(lender, borrower));
        var lendable = World.PlayersOf(lender).FindAll(player => World.Loans.CanLendToMember(player, borrower));
        var borrowersSquad = World.AvailableOf(borrower);
        var helpful = lendable.FindAll(player => AutoLineup.WouldPlay(borrowersSquad, World.CardOf(player)));
        var wanted = lendable.FindAll(player => AllianceLending.IsWanted(player, request.Message));
        var sorted = SortByUse(lendable, helpful, wanted, NeededPlayerIdsOf(lender));
        return new()
        {
            Players = [.. sorted.Select(World.CardOf)],
            Message = DescribeLimits(lender, borrower, isAnyHelpful: helpful.Count > 0),
        };
    }

    /// <summary>
    /// Sorts the players whom a club can lend. Those who match the request and would get into the borrower's side come
    /// first. Within both groups, those whom the lender's own side needs come last.
    /// </summary>
    /// <param name="helpful">The players who would get into the borrower's side.</param>
    /// <param name="wanted">The players who match the request.</param>
    /// <param name="neededIds">The IDs of the players whom the lender needs.</param>
    static IEnumerable<Cricketer> SortByUse(
        List<Cricketer> lendable,
        List<Cricketer> helpful,
        List<Cricketer> wanted,
        List<int> neededIds
    ) =>
        lendable
            .OrderByDescending(player => helpful.Contains(player) && wanted.Contains(player))
            .ThenBy(player => neededIds.Contains(player.Id))
            .ThenByDescending(helpful.Contains)
            .ThenByDescending(wanted.Contains)
            .ThenBy(Ratings.Best);

    /// <summary>The players in the club's usual line-up, and those it has entered for youth cups.</summary>
    List<int> NeededPlayerIdsOf(Club club) =>
        [
            .. World.Lineups.Find(club, Lineups.Usual)?.First.BattingOrder ?? [],
            .. World.YouthSquads.EnteredPlayerIdsOf(club),
        ];

    /// <summary>Explains why the best players are missing from the list, or why none in it would help.</summary>
    string DescribeLimits(Club lender, Club borrower, bool isAnyHelpful)
    {
        var remarks = new List<string>();
        if (World.PlayersOf(lender).Exists(player => World.Loans.IsTooGood(player, borrower)))
            remarks.Add(World.Loans.DescribeLimit(borrower));
        if (!isAnyHelpful)
            remarks.Add("None of these players would get into their side.");
        return string.Join(' ', remarks);
    }

    ApiResponse Lend(Manager manager, int requestId, int playerId)
    {
        var request = FindRequest(manager, requestId);
        var player = FindOwnPlayer(manager, playerId);
        World.AllianceLending.Lend(request, player);
        string duration = Quantity.OfWait(World.Clock.SecondsTo(player.Loan!.Until));
        return new() { Message = $"{player.Name} is on his way. He'll be back in {duration}." };
    }
}
