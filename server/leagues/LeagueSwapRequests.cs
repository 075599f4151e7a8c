namespace Vantrel.Server;

/// <summary>
/// Lets managers in the lowest division ask each other to swap leagues. Computer managers do so now and then, and offer
/// Glintcoins for it.
/// </summary>
sealed class LeagueSwapRequests(World world) : IDaily
{
    const float ChancePerDay = .3f;
    const int MinOffer = 2;
    const int MaxOffer = 8;

    /// <summary>
    /// How many computer managers are considered before one of them asks. Many of their leagues are too weak for the
    /// manager's club, but comparing them all would take long on a large server.
    /// </summary>
    const int MaxCandidates = 4;

    const string Closed = "This request is no longer open.";

    public void PassDay()
    {
        foreach (var request in world.LeagueSwapRequestTable.Where(request => !IsOpen(request)).ToList())
            RemoveRequest(request);
        foreach (var manager in world.Managers.Where(world.IsActive).ToList())
        {
            bool isInLowestDivision = world.LeagueOf(manager)?.Division == Pyramid.Divisions;
            if (isInLowestDivision && ReceivedBy(manager).Count == 0 && world.Dice.Chance(ChancePerDay))
                LetComputerManagerAsk(manager);
        }
    }

    /// <summary>Makes a computer manager from another league ask a manager to swap leagues.</summary>
    void LetComputerManagerAsk(Manager manager)
    {
        var ownLeague = world.LeagueOf(manager);
        var candidates = world
            .Pyramid.LeaguesOf(Pyramid.Divisions)
            .Where(league => league != ownLeague)
            .SelectMany(world.LeaguePlaces.ReplaceableClubs)
            .Select(club => world.Managers[club.ManagerId])
            .Where(candidate => !world.Blocks.AnyBetween(manager, candidate))
            .OrderBy(_ => world.Dice.NextSingle())
            .Take(MaxCandidates)
            .ToList();
        if (candidates.Find(candidate => WhyNotSwap(candidate, manager) == "") is { } asker)
            Ask(asker, manager, glintcoins: world.Dice.Next(MinOffer, MaxOffer + 1));
    }

    /// <summary>The reason why two managers can't swap leagues, or empty if they can.</summary>
    string WhyNotSwap(Manager asker, Manager asked)
    {
        var askerLeague = world.LeagueOf(asker);
        var askedLeague = world.LeagueOf(asked);
        if (askerLeague == null || askedLeague == null)
            return "One of you isn't in a league.";
        string whyNotAsker = world.LeagueSwitches.WhyNotSwitch(world.Clubs[asker.ClubId], askedLeague);
        return whyNotAsker != ""
            ? whyNotAsker
            : world.LeagueSwitches.WhyNotSwitch(world.Clubs[asked.ClubId], askerLeague, asker);
    }

    bool IsOpen(LeagueSwapRequest request) =>
        WhyNotSwap(world.Managers[request.AskerId], world.Managers[request.AskedId]) == "";

    /// <summary>Sends a request to swap leagues.</summary>
    /// <param name="glintcoins">The payment to the asked manager for accepting.</param>
    public void Ask(Manager asker, Manager asked, int glintcoins = 0)
    {
        world.Blocks.EnsureNotBlocked(asker, asked);
        if (ReceivedBy(asked).Exists(request => request.AskerId == asker.Id))
            throw new Refusal($"You have already asked {asked.Name}.");
        world.LeagueSwapRequestTable.Add(
            new()
            {
                AskerId = asker.Id,
                AskedId = asked.Id,
                Glintcoins = glintcoins,
            }
        );
        // urgent only if a human manager is waiting for the answer
        world.Notices.Add(
            asked,
            $"{asker.Name} would like to swap leagues with you.",
            PageNames.PendingRequests,
            asker.ClubId,
            urgentUntil: asker.IsComputer ? 0 : world.Now + WorldClock.Day
        );
    }

    public List<LeagueSwapRequest> ReceivedBy(Manager manager) =>
        world.LeagueSwapRequestsTo[manager.Id].FindAll(IsOpen);

    public List<LeagueSwapRequest> SentBy(Manager manager) => world.LeagueSwapRequestsBy[manager.Id].FindAll(IsOpen);

    /// <returns>The message for the manager.</returns>
    public string Accept(Manager manager, int id)
    {
        var request = Find(world.LeagueSwapRequestsTo[manager.Id], id);
        var asker = world.Managers[request.AskerId];
        if (!IsOpen(request))
            throw new Refusal(Closed);
        SwapLeagues(world.Clubs[asker.ClubId], world.Clubs[manager.ClubId]);
        world.Bank.PayGlintcoins(manager, request.Glintcoins, $"{asker.Name} plays in our old league");
        RemoveRequest(request);
        world.Notices.Add(
            asker,
            $"{manager.Name} has swapped leagues with you. We now play in {world.LeagueOf(asker)!.TitleInText}.",
            PageNames.League,
            urgentUntil: world.Now + WorldClock.Day
        );
        return $"Welcome to {world.LeagueOf(manager)!.Title}!";
    }

    /// <summary>Swaps two clubs, neither of which can change leagues again this season.</summary>
    void SwapLeagues(Club one, Club other)
    {
        int season = world.Leagues[other.LeagueId].Season;
        world.LeaguePlaces.Swap(one, other);
        world.Clubs.Edit(one).LastSwitchSeason = season;
        world.Clubs.Edit(other).LastSwitchSeason = season;
    }

    public void Reject(Manager manager, int id)
    {
        var request = Find(world.LeagueSwapRequestsTo[manager.Id], id);
        RemoveRequest(request);
        world.Notices.Add(
            world.Managers[request.AskerId],
            $"{manager.Name} doesn't want to swap leagues.",
            urgentUntil: world.Now + WorldClock.Day
        );
    }

    public void Cancel(Manager manager, int id) => RemoveRequest(Find(world.LeagueSwapRequestsBy[manager.Id], id));

    /// <summary>Removes a request, and the notice about it.</summary>
    public void RemoveRequest(LeagueSwapRequest request)
    {
        world.LeagueSwapRequestTable.Remove(request);
        world.Notices.Withdraw(
            world.Managers[request.AskedId],
            PageNames.PendingRequests,
            world.Managers[request.AskerId].ClubId
        );
    }

    static LeagueSwapRequest Find(List<LeagueSwapRequest> requests, int id) =>
        requests.Find(request => request.Id == id) ?? throw new Refusal(Closed);

    /// <param name="reader">The manager who sees the card, which shows the other manager's club.</param>
    public LeagueSwitchRequest CreateCard(LeagueSwapRequest request, Manager reader)
    {
        var other = world.Managers[request.AskerId == reader.Id ? request.AskedId : request.AskerId];
        var club = world.Clubs[other.ClubId];
        var team = TeamCards.Create(club, world);
        team.League = LeagueCards.CreateWithoutTable(world.Leagues.Find(club.LeagueId));
        return new()
        {
            Id = request.Id,
            UserName = other.Name,
            Team = team,
            Glintcoins = request.Glintcoins,
            Consequences = world.LeagueSwitches.Explain(world.Clubs[reader.ClubId], club),
        };
    }
}

[StoredAs("PlaceRequest")]
sealed class LeagueSwapRequest : Entity
{
    public int AskerId,
        AskedId;

    /// <summary>
    /// The Glintcoins that the asked manager gets for accepting the swap. Only computer managers offer any.
    /// </summary>
    public int Glintcoins;
}

sealed partial class World
{
    public Table<LeagueSwapRequest> LeagueSwapRequestTable => field ??= Table<LeagueSwapRequest>();
    public Index<int, LeagueSwapRequest> LeagueSwapRequestsTo =>
        field ??= LeagueSwapRequestTable.IndexBy(request => request.AskedId);
    public Index<int, LeagueSwapRequest> LeagueSwapRequestsBy =>
        field ??= LeagueSwapRequestTable.IndexBy(request => request.AskerId);
    public LeagueSwapRequests LeagueSwapRequests => field ??= Component<LeagueSwapRequests>();
}
