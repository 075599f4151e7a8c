namespace Vantrel.Server;

/// <summary>Stores which managers have blocked others. Requests and messages between the two don't arrive, in either direction.</summary>
sealed class Blocks(World world)
{
    public bool Has(Manager manager, Manager other) => Has(manager.Id, other.Id);

    /// <summary>Takes IDs, for cases in which the other manager may have left, or the server itself is the sender.</summary>
    public bool Has(int managerId, int otherId) => world.BlocksOf[managerId].Exists(block => block.OtherId == otherId);

    public bool Between(Manager one, Manager other) => Has(one, other) || Has(other, one);

    /// <summary>Returns why a manager can't ask another for anything, or an empty string if they can.</summary>
    public string WhyNot(Manager manager, Manager other) =>
        Has(manager, other) ? $"You have blocked {other.Name}." : Has(other, manager) ? $"{other.Name} doesn't want to hear from you." : "";

    /// <exception cref="Refusal">One of them has blocked the other.</exception>
    public void Respect(Manager manager, Manager other) => Refusal.ThrowIf(WhyNot(manager, other));

    public void Add(Manager manager, Manager other)
    {
        if (manager == other) throw new Refusal("You can't block yourself.");
        if (Has(manager, other)) return;
        world.BlockTable.Add(new() { ManagerId = manager.Id, OtherId = other.Id });
        foreach (var (one, another) in new[] { (manager, other), (other, manager) })
        {
            world.Friendships.Unfollow(one, another);
            TakeBack(one, another);
        }
    }

    /// <summary>Withdraws all requests from one manager to another that haven't been answered.</summary>
    void TakeBack(Manager asker, Manager asked)
    {
        foreach (var challenge in world.AskedBy(asker.ClubId).Where(challenge => challenge.ChallengedId == asked.ClubId)) world.Challenges.TakeBack(challenge);
        foreach (var request in world.PlaceRequestsTo[asked.Id].Where(request => request.AskerId == asker.Id)) world.PlaceRequests.TakeBack(request);
        foreach (var request in world.PointsRequestsTo[asked.Id].Where(request => request.AskerId == asker.Id)) world.Favours.TakeBack(request);
        foreach (var request in world.JoinRequestsOf[asker.Id].Where(request => world.AllianceTable[request.AllianceId].FounderId == asked.Id))
            world.AllianceDoors.Forget(request);
    }

    public void Remove(Manager manager, Manager other)
    {
        foreach (var block in world.BlocksOf[manager.Id].Where(block => block.OtherId == other.Id)) world.BlockTable.Remove(block);
    }
}

sealed class Block : Entity
{
    public int ManagerId, OtherId;
}

sealed partial class World
{
    public Table<Block> BlockTable => field ??= Table<Block>();
    public Index<int, Block> BlocksOf => field ??= BlockTable.By(block => block.ManagerId);
    public Blocks Blocks => field ??= Part<Blocks>();
}
