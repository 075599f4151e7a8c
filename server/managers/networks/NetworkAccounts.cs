namespace Vantrel.Server;

/// <summary>
/// Links social network accounts to clubs, so that managers can log in with them. Only the manager's ID on the network
/// is stored.
/// </summary>
sealed class NetworkAccounts(World world)
{
    const int MaxPending = 10_000;
    const int MaxPendingTime = WorldClock.Hour;

    /// <summary>
    /// The accounts with which people have signed in to found a club, by device. They expire, as somebody else may use
    /// the device later.
    /// </summary>
    readonly Dictionary<string, (string Network, string Id, long At)> pending = [];

    public Manager? Find(string network, string id)
    {
        var managersById = network == SocialNetwork.Facebook ? world.ManagersOnFacebook : world.ManagersOnGoogle;
        return managersById[id].FirstOrDefault();
    }

    /// <exception cref="Refusal">The account already belongs to another manager, or the manager is already connected to
    /// another account on this network.</exception>
    public void Connect(Manager manager, string network, string id)
    {
        var owner = Find(network, id);
        if (owner == manager)
            return;
        if (owner != null)
            throw new Refusal(
                $"This {network} account already has another club: {world.Clubs[owner.ClubId].Name}.",
                network == SocialNetwork.Facebook ? ResponseStatus.FacebookTaken : ResponseStatus.GoogleTaken
            );
        if (manager.IdOn(network) != "")
            throw new Refusal($"Your club is already connected to another {network} account.");
        SetId(manager, network, id);
    }

    /// <summary>
    /// Disconnects an account from its club. Callers must have checked that the request comes from the account's owner.
    /// </summary>
    public void Disconnect(string network, string id)
    {
        if (Find(network, id) is { } owner)
            SetId(owner, network, "");
    }

    void SetId(Manager manager, string network, string id)
    {
        if (network == SocialNetwork.Facebook)
            world.Managers.Edit(manager).FacebookId = id;
        else
            world.Managers.Edit(manager).GoogleId = id;
    }

    public void AddPending(string device, string network, string id)
    {
        if (pending.Count >= MaxPending)
            pending.Clear();
        pending[device] = (network, id, world.Clock.Unix);
    }

    /// <summary>Connects a new club to the account with which its founder has signed in.</summary>
    public void ConnectPending(string device, Manager manager)
    {
        if (!pending.Remove(device, out var account))
            return;
        bool isExpired = account.At <= world.Clock.Unix - MaxPendingTime;
        bool isFree = Find(account.Network, account.Id) == null;
        if (!isExpired && isFree && manager.IdOn(account.Network) == "")
            SetId(manager, account.Network, account.Id);
    }

    /// <summary>
    /// Whether the manager still has to connect an account: none is connected, and there is either no password, or the
    /// server accepts no guests.
    /// </summary>
    public bool IsGuest(Manager manager) =>
        world.Options.Networks.Count > 0
        && !manager.IsConnected
        && (manager.PasswordHash == "" || !world.Options.WelcomesGuests);

    /// <summary>
    /// The task to secure the club with an account or a password, or null if there is no need. Without either, the club
    /// can only be played on one machine. That doesn't matter for a server inside the game, as the club itself is
    /// stored on that machine.
    /// </summary>
    public DashboardTask? TaskOf(Manager manager)
    {
        bool isGuest = IsGuest(manager);
        bool canLogIn = manager.PasswordHash != "" || manager.IsConnected;
        bool needsPassword = world.Options.HasOperator && !canLogIn;
        if (!isGuest && !needsPassword)
            return null;
        return new()
        {
            Type = isGuest ? TaskKind.Account : TaskKind.Password,
            Title = $"Keep your club safe: {(isGuest ? "connect an account" : "choose a password")}",
            IconPath = "Sprites/Dashboard/save_progress",
            PageName = PageNames.Settings,
            PageArguments = PageArguments.Of(("open_password_tab", true)),
        };
    }
}

sealed partial class Manager
{
    /// <summary>The manager's IDs on social networks, or empty if the manager hasn't connected an account.</summary>
    public string FacebookId = "";
    public string GoogleId = "";

    /// <summary>Whether the manager can log in with an account of a social network.</summary>
    public bool IsConnected => FacebookId != "" || GoogleId != "";

    public string IdOn(string network) => network == SocialNetwork.Facebook ? FacebookId : GoogleId;
}

sealed partial class World
{
    public Index<string, Manager> ManagersOnFacebook => field ??= Managers.IndexBy(manager => manager.FacebookId);
    public Index<string, Manager> ManagersOnGoogle => field ??= Managers.IndexBy(manager => manager.GoogleId);
    public NetworkAccounts NetworkAccounts => field ??= Component<NetworkAccounts>();
}
