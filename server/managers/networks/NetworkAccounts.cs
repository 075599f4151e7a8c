namespace Vantrel.Server;

/// <summary>Which accounts of other networks open which clubs. One opens one, and of the network only its number or name for the manager is known.</summary>
sealed class NetworkAccounts(World world)
{
    const int MostWaiting = 10_000, LongestWait = WorldClock.Hour;

    /// <summary>Who is about to found a club on a machine, and since when. Whoever plays there later is somebody else.</summary>
    readonly Dictionary<string, (string Network, string Id, long At)> waiting = [];

    public Manager? Find(string network, string id) =>
        (network == SocialNetwork.Facebook ? world.ManagersOnFacebook : world.ManagersOnGoogle)[id].FirstOrDefault();

    /// <exception cref="Refusal">The account opens another club, or he has another one there.</exception>
    public void Connect(Manager manager, string network, string id)
    {
        var owner = Find(network, id);
        if (owner == manager) return;
        if (owner != null)
            throw new Refusal($"This {network} account already opens another club: {world.Clubs[owner.ClubId].Name}.",
                network == SocialNetwork.Facebook ? AnswerStatus.FacebookTaken : AnswerStatus.GoogleTaken);
        if (manager.IdOn(network) != "") throw new Refusal($"Your club is already connected to another {network} account.");
        Set(manager, network, id);
    }

    /// <summary>Whoever has proved that the account is his takes it from the club that it opens.</summary>
    public void Free(string network, string id)
    {
        if (Find(network, id) is { } owner) Set(owner, network, "");
    }

    void Set(Manager manager, string network, string id)
    {
        if (network == SocialNetwork.Facebook) world.Managers.Change(manager).FacebookId = id;
        else world.Managers.Change(manager).GoogleId = id;
    }

    public void Keep(string device, string network, string id)
    {
        if (waiting.Count >= MostWaiting) waiting.Clear();
        waiting[device] = (network, id, world.Clock.Unix);
    }

    /// <summary>A new club belongs to whoever has signed in to found it.</summary>
    public void Take(string device, Manager manager)
    {
        if (waiting.Remove(device, out var kept) && kept.At > world.Clock.Unix - LongestWait && Find(kept.Network, kept.Id) == null
            && manager.IdOn(kept.Network) == "") Set(manager, kept.Network, kept.Id);
    }

    /// <summary>Whether nothing but the machine on which he plays leads to his club, or not enough for whoever runs the server.</summary>
    public bool IsGuest(Manager manager) =>
        world.Options.Networks.Count > 0 && !manager.IsConnected && (manager.PasswordHash == "" || !world.Options.WelcomesGuests);

    /// <summary>Without an account or a password, only the machine on which he plays leads to his club. Inside the game that is where his club is, too.</summary>
    public DashboardUrgentTask? TaskOf(Manager manager)
    {
        bool isGuest = IsGuest(manager);
        return !isGuest && (!world.Options.HasOperator || manager.PasswordHash != "" || manager.IsConnected) ? null : new()
        {
            Type = isGuest ? TaskKind.Account : TaskKind.Password,
            Title = $"Keep your club safe: {(isGuest ? "connect an account" : "choose a password")}", IconPath = "Sprites/Dashboard/save_progress",
            PrefabPath = PageNames.Settings, BundleData = BundleData.Of(("open_password_tab", true)),
        };
    }
}

sealed partial class Manager
{
    /// <summary>Who he is on other networks; empty where he hasn't connected himself.</summary>
    public string FacebookId = "", GoogleId = "";

    /// <summary>Another network opens his club.</summary>
    public bool IsConnected => FacebookId != "" || GoogleId != "";

    public string IdOn(string network) => network == SocialNetwork.Facebook ? FacebookId : GoogleId;
}

sealed partial class World
{
    public Index<string, Manager> ManagersOnFacebook => field ??= Managers.By(manager => manager.FacebookId);
    public Index<string, Manager> ManagersOnGoogle => field ??= Managers.By(manager => manager.GoogleId);
    public NetworkAccounts NetworkAccounts => field ??= Part<NetworkAccounts>();
}
