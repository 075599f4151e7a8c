namespace Vantrel.Server;

/// <summary>
/// Asks friends for the missing points when a manager has nearly reached the next level. A friend who helps gives half
/// of them, and the game adds the other half.
/// </summary>
sealed class DonationRequests(World world) : IDaily
{
    /// <summary>
    /// Friends are only asked for the missing points once these are at most this percentage of the way to a level.
    /// </summary>
    const int MaxMissingPercent = 10;

    /// <summary>Computer managers don't send requests to a manager who already has this many open.</summary>
    const int MaxOpen = 2;

    public void PassDay()
    {
        foreach (var request in world.PointsRequests.ToList())
            Review(request);
        foreach (var manager in world.Managers.Where(manager => !manager.IsComputer).ToList())
            ExchangeRequests(manager);
    }

    /// <summary>Removes a request that is no longer needed, or lets a computer manager answer it.</summary>
    void Review(PointsRequest request)
    {
        var asked = world.Managers[request.AskedId];
        if (MissingPointsOf(request) == 0)
            RemoveRequest(request);
        else if (asked.IsComputer)
            Decide(request, asked);
    }

    /// <summary>
    /// Asks all friends of a human manager for points that the manager needs, and lets computer managers among them ask
    /// back.
    /// </summary>
    void ExchangeRequests(Manager manager)
    {
        foreach (var friend in world.Friendships.FriendsOf(manager))
        {
            AskIfNearLevel(manager, friend);
            if (friend.IsComputer && world.IsActive(manager) && OpenRequestsTo(manager).Count < MaxOpen)
                AskIfNearLevel(friend, manager);
        }
    }

    public List<PointsRequest> OpenRequestsTo(Manager manager) =>
        world.PointsRequestsTo[manager.Id].FindAll(request => !request.IsRefused && MissingPointsOf(request) > 0);

    /// <summary>Returns how many points are missing, or 0 if the level has been reached without help.</summary>
    int MissingPointsOf(PointsRequest request)
    {
        var asker = world.Managers[request.AskerId];
        return Reputations.LevelOf(asker) < request.Level ? Reputations.CountMissingPoints(asker) : 0;
    }

    /// <summary>
    /// Asks a friend for points if the manager has nearly reached the next level, and hasn't asked this friend yet.
    /// </summary>
    void AskIfNearLevel(Manager asker, Manager friend)
    {
        int missingPercent = 100 - Reputations.CalculateProgress(asker);
        bool isNearLevel = Reputations.CountMissingPoints(asker) > 1 && missingPercent <= MaxMissingPercent;
        bool hasAsked = world.PointsRequestsTo[friend.Id].Exists(request => request.AskerId == asker.Id);
        if (!isNearLevel || hasAsked)
            return;
        world.PointsRequests.Add(
            new()
            {
                AskerId = asker.Id,
                AskedId = friend.Id,
                Level = Reputations.LevelOf(asker) + 1,
            }
        );
        // the notice doesn't name the number of missing points, because it keeps changing: the request itself shows it
        world.Notices.Add(
            friend,
            $"{asker.Name} is close to the next level. Will you help?",
            PageNames.PendingRequests,
            asker.ClubId
        );
    }

    /// <summary>Lets a computer manager answer a request. Proud managers never give any points.</summary>
    void Decide(PointsRequest request, Manager asked)
    {
        if (Personalities.Of(asked) != Personality.Proud && WhyNotGive(asked, ShareOfFriend(request)) == "")
            Give(asked, request.Id);
        else
            RemoveRequest(request);
    }

    /// <summary>Withdraws the requests of a manager who has reached the level for which they needed points.</summary>
    public void RemoveRequestsOf(Manager asker)
    {
        foreach (var request in world.PointsRequests.Where(request => request.AskerId == asker.Id).ToList())
            RemoveRequest(request);
    }

    /// <summary>Removes a request and the notice about it.</summary>
    public void RemoveRequest(PointsRequest request)
    {
        world.PointsRequests.Remove(request);
        RemoveNotice(request);
    }

    /// <summary>Removes the notice about a request that no longer needs an answer.</summary>
    void RemoveNotice(PointsRequest request) =>
        world.Notices.Withdraw(
            world.Managers[request.AskedId],
            PageNames.PendingRequests,
            world.Managers[request.AskerId].ClubId
        );

    /// <summary>Returns how many of the missing points the friend has to give.</summary>
    int ShareOfFriend(PointsRequest request) => MissingPointsOf(request) / 2;

    /// <summary>
    /// Returns why a manager can't give points, or an empty string if they can. Nobody can give so many that they would
    /// lose a level.
    /// </summary>
    static string WhyNotGive(Manager manager, int points) =>
        manager.Reputation - points >= Reputations.PointsOf(Reputations.LevelOf(manager))
            ? ""
            : "You need these points to keep your level.";

    /// <returns>The message for the manager.</returns>
    public string Give(Manager manager, int id)
    {
        var request = Find(manager, id);
        var asker = world.Managers[request.AskerId];
        int missing = MissingPointsOf(request);
        if (missing == 0)
        {
            RemoveRequest(request);
            return $"{asker.Name} has already reached the next level.";
        }
        // the friend gives only half of the missing points, and the council adds the rest
        int given = ShareOfFriend(request);
        Refusal.ThrowIf(WhyNotGive(manager, given));
        world.Reputations.Transfer(manager, given, asker, missing);
        world.Managers.Edit(manager).Helped++;
        RemoveRequestsOf(asker);
        world.Notices.Add(asker, $"{manager.Name} helped you reach the next level.", PageNames.Team, manager.ClubId);
        if (asker.IsComputer)
            world.SmallTalk.PlanMessage(asker, manager, Topic.Points);
        return $"{asker.Name} has reached the next level. Thank you!";
    }

    /// <summary>
    /// Refuses a request. The request is kept until its sender has reached the level, so that they don't ask again.
    /// </summary>
    public void Refuse(Manager manager, int id)
    {
        var request = Find(manager, id);
        world.PointsRequests.Edit(request).IsRefused = true;
        RemoveNotice(request);
    }

    PointsRequest Find(Manager manager, int id) =>
        world.PointsRequestsTo[manager.Id].Find(request => request.Id == id && !request.IsRefused)
        ?? throw new Refusal("This request is no longer open.");

    public PointsDonationRequest CreateCard(PointsRequest request)
    {
        var asker = world.Managers[request.AskerId];
        return new()
        {
            Id = request.Id,
            User = TeamCards.Create(world.Clubs[asker.ClubId], world).User,
            DonationPoints = MissingPointsOf(request),
            NextLevelName = ManagerScale.GetName(request.Level),
            WhyNotGive = WhyNotGive(world.Managers[request.AskedId], ShareOfFriend(request)),
        };
    }
}

/// <summary>A manager's request to a friend for the points that are needed for the next level.</summary>
sealed class PointsRequest : Entity
{
    public int AskerId,
        AskedId;

    /// <summary>The level that the manager wants to reach.</summary>
    public int Level;
    public bool IsRefused;
}

sealed partial class Manager
{
    /// <summary>The number of managers who have reached a level with this manager's help.</summary>
    public int Helped;
}

sealed partial class World
{
    public Table<PointsRequest> PointsRequests => field ??= Table<PointsRequest>();
    public Index<int, PointsRequest> PointsRequestsTo => field ??= PointsRequests.IndexBy(request => request.AskedId);
    public DonationRequests DonationRequests => field ??= Component<DonationRequests>();
}
