namespace Vantrel.Server;

/// <summary>
/// Asks friends for the missing points when a manager has nearly reached the next level. A friend who helps gives half of them, and the game adds the
/// other half.
/// </summary>
sealed class Favours(World world) : IDaily
{
    /// <summary>The last part of the way to a level in which friends can be asked: a tenth.</summary>
    const int PartOfTheWay = 10;

    /// <summary>The number of open requests to a manager from which on computer managers don't add others.</summary>
    const int MostOpen = 2;

    public void PassDay()
    {
        foreach (var request in world.PointsRequests.ToList())
            if (MissingTo(request) == 0) TakeBack(request);
            else if (world.Managers[request.AskedId] is { IsComputer: true } asked) Decide(request, asked);
        foreach (var manager in world.Managers.Where(manager => !manager.IsComputer).ToList())
            foreach (var friend in world.Friendships.Of(manager))
            {
                Ask(manager, friend);
                if (friend.IsComputer && world.IsThere(manager) && AskedOf(manager).Count < MostOpen) Ask(friend, manager);
            }
    }

    public List<PointsRequest> AskedOf(Manager manager) =>
        [.. world.PointsRequestsTo[manager.Id].Where(request => !request.IsRefused && MissingTo(request) > 0)];

    /// <summary>Returns how many points are missing, or 0 if the level has been reached without help.</summary>
    int MissingTo(PointsRequest request) =>
        world.Managers[request.AskerId] is var asker && Reputations.LevelOf(asker) < request.Level ? Reputations.Missing(asker) : 0;

    void Ask(Manager asker, Manager friend)
    {
        int missing = Reputations.Missing(asker);
        bool isNear = missing > 1 && 100 - Reputations.Progress(asker) <= 100 / PartOfTheWay;
        if (!isNear || world.PointsRequestsTo[friend.Id].Exists(request => request.AskerId == asker.Id)) return;
        world.PointsRequests.Add(new() { AskerId = asker.Id, AskedId = friend.Id, Level = Reputations.LevelOf(asker) + 1 });
        // the notice doesn't name the number of missing points, because it keeps changing: the request itself shows it
        world.Notices.Tell(friend, $"{asker.Name} has nearly reached the next level. Would you help?", PageNames.PendingRequests, asker.ClubId);
    }

    /// <summary>Answers a request for a computer manager. Proud ones keep their points.</summary>
    void Decide(PointsRequest request, Manager asked)
    {
        if (Tempers.Of(asked) != Temper.Proud && WhyNotGive(asked, Half(request)) == "") Give(asked, request.Id);
        else TakeBack(request);
    }

    /// <summary>Withdraws the requests of a manager who has reached the level.</summary>
    public void Settle(Manager asker)
    {
        foreach (var request in world.PointsRequests.Where(request => request.AskerId == asker.Id).ToList()) TakeBack(request);
    }

    /// <summary>Removes a request and the notice about it.</summary>
    public void TakeBack(PointsRequest request)
    {
        world.PointsRequests.Remove(request);
        TakeBackNews(request);
    }

    /// <summary>Removes the notice about a request that needs no answer any more.</summary>
    void TakeBackNews(PointsRequest request) => world.Notices.TakeBack(
        world.Managers[request.AskedId], PageNames.PendingRequests, world.Managers[request.AskerId].ClubId);

    int Half(PointsRequest request) => MissingTo(request) / 2;

    /// <summary>Returns why a manager can't give points, or an empty string if they can. Nobody can give so many that they would lose a level.</summary>
    static string WhyNotGive(Manager manager, int points) =>
        manager.Reputation - points >= Reputations.PointsOf(Reputations.LevelOf(manager)) ? "" : "You need these points for your own level.";

    /// <returns>The message for the manager.</returns>
    public string Give(Manager manager, int id)
    {
        var request = Find(manager, id);
        var asker = world.Managers[request.AskerId];
        int missing = MissingTo(request), half = Half(request);
        if (missing == 0)
        {
            TakeBack(request);
            return $"{asker.Name} has reached the level already.";
        }
        Refusal.ThrowIf(WhyNotGive(manager, half));
        world.Reputations.Pass(manager, half, asker, missing);
        world.Managers.Change(manager).Helped++;
        Settle(asker);
        world.Notices.Tell(asker, $"{manager.Name} has helped you to your next level.", PageNames.Team, manager.ClubId);
        if (asker.IsComputer) world.SmallTalk.Write(asker, manager, Topic.Points);
        return $"{asker.Name} has reached the next level. Thank you!";
    }

    /// <summary>Refuses a request. It is kept until the other manager has reached the level, so that they don't ask again.</summary>
    public void Refuse(Manager manager, int id)
    {
        var request = Find(manager, id);
        world.PointsRequests.Change(request).IsRefused = true;
        TakeBackNews(request);
    }

    PointsRequest Find(Manager manager, int id) =>
        world.PointsRequestsTo[manager.Id].Find(request => request.Id == id && !request.IsRefused) ?? throw new Refusal("This request is no longer open.");

    public PointsDonationRequest Write(PointsRequest request)
    {
        var asker = world.Managers[request.AskerId];
        return new()
        {
            Id = request.Id, User = TeamCards.Create(world.Clubs[asker.ClubId], world).User, DonationPoints = MissingTo(request),
            NextLevelName = ManagerScale.Name(request.Level), CannotGiveReason = WhyNotGive(world.Managers[request.AskedId], Half(request)),
        };
    }
}

/// <summary>A manager's request to a friend for the points that are missing to the next level.</summary>
sealed class PointsRequest : Entity
{
    public int AskerId, AskedId;

    /// <summary>The level that the manager wants to reach.</summary>
    public int Level;
    public bool IsRefused;
}

sealed partial class Manager
{
    /// <summary>The number of managers who have reached a level with this one's help.</summary>
    public int Helped;
}

sealed partial class World
{
    public Table<PointsRequest> PointsRequests => field ??= Table<PointsRequest>();
    public Index<int, PointsRequest> PointsRequestsTo => field ??= PointsRequests.By(request => request.AskedId);
    public Favours Favours => field ??= Part<Favours>();
}
