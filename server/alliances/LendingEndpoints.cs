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

    LoanRequest RequestFor(Manager manager, int id) =>
        World
            .LoanRequestsIn[World.Alliances.RequireOf(manager).Id]
            .Find(request => request.Id == id && request.ManagerId != manager.Id)
        ?? throw new Refusal("Somebody else has already helped.");

    PlayerListPage ShowPlayers(Manager manager, int id)
    {
        var request = RequestFor(manager, id);
        var club = World.Clubs[World.Managers[request.ManagerId].ClubId];
        Refusal.ThrowIf(World.Loans.WhyNotLendAnyToMember(ClubOf(manager), club));
        var squad = World.PlayersOf(ClubOf(manager));
        var theirs = World.AvailableOf(club);
        var able = squad.FindAll(player => World.Loans.WhyNotLendToMember(player, club) == "");
        var helpful = able.FindAll(player => AutoLineup.WouldPlay(theirs, World.CardOf(player)));
        var wanted = able.FindAll(player => AllianceLending.IsWanted(player, request.Message));
        int[] needed =
        [
            .. World.Lineups.Find(ClubOf(manager), Lineups.Usual)?.First.BattingOrder ?? [],
            .. World.YouthSquads.EnteredPlayerIdsOf(ClubOf(manager)),
        ];
        string[] remarks =
        [
            squad.Exists(player => World.Loans.IsTooGood(player, club))
                ? World.Loans.DescribeTooGood("Your best players are", club)
                : "",
            helpful.Count > 0 ? "" : "None of these players would get into their side.",
        ];
        // players who match the request and would get into the borrower's side come first; within both groups, those
        // whom the lender's own side needs come last
        return new()
        {
            Players =
            [
                .. able.OrderByDescending(player => helpful.Contains(player) && wanted.Contains(player))
                    .ThenBy(player => needed.Contains(player.Id))
                    .ThenByDescending(helpful.Contains)
                    .ThenByDescending(wanted.Contains)
                    .ThenBy(Ratings.Best)
                    .Select(World.CardOf),
            ],
            Message = string.Join(' ', remarks.Where(words => words != "")),
        };
    }

    ApiResponse Lend(Manager manager, int requestId, int playerId)
    {
        var request = RequestFor(manager, requestId);
        var player = FindOwnPlayer(manager, playerId);
        World.AllianceLending.Lend(request, player);
        return new()
        {
            Message =
                $"{player.Name} is on his way. He'll be back in {Quantity.OfWait(World.Clock.SecondsTo(player.Loan!.Until))}.",
        };
    }
}
