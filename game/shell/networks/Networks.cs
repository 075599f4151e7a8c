namespace Vantrel.Game;

/// <summary>
/// The external networks whose accounts can be used to log in to this server. Most servers have none, and the game then
/// doesn't mention them.
/// </summary>
public sealed class Networks(GameManager game)
{
    public IReadOnlyList<Network> All { get; internal set; } = [];

    /// <summary>Whether the server requires an account on one of the networks.</summary>
    public bool AreRequired { get; private set; }

    /// <summary>The network that knows the manager's friends. Null if there is none.</summary>
    public FriendsNetwork? FriendsNetwork => All.OfType<FriendsNetwork>().FirstOrDefault();

    public void Update(LandingPageData data)
    {
        AreRequired = data.Status == ResponseStatus.AccountRequired;
        var networks = new List<Network>();
        foreach (var settings in data.Networks)
        {
            // networks that are already known are kept, so that the manager stays signed in to them
            var network = All.FirstOrDefault(known => IsSame(known.Settings, settings)) ?? Create(settings);
            if (network != null)
                networks.Add(network);
        }
        All = networks;
    }

    /// <summary>Asks the server which networks' accounts it accepts.</summary>
    /// <param name="asker">See <see cref="ServerClient.Send"/>.</param>
    /// <returns>Whether the server has responded.</returns>
    internal async Task<bool> Load(ApiIdentity? asker = null)
    {
        var request = ApiHelper.GetGuestLandingPage();
        var answer = await game.Screen!.WaitFor(game.Server.Send(request, asker: asker));
        if (!answer.IsSuccess || Json.TryFromJson<LandingPageData>(answer.Text) is not { } data)
            return false;
        Update(data);
        game.Account.TakenCrests = data.TakenCrests;
        return true;
    }

    /// <summary>Opens a network's page in the default browser. Can be called on any thread.</summary>
    internal void OpenInBrowser(Uri page) => _ = game.Device.OpenLink(page);

    /// <summary>Deletes all access tokens, since another manager may play next.</summary>
    public void ClearAccessTokens()
    {
        foreach (var network in All)
            network.ClearAccessToken();
    }

    static bool IsSame(SocialNetwork one, SocialNetwork other) =>
        (one.Name, one.Address, one.ClientId) == (other.Name, other.Address, other.ClientId);

    /// <summary>Returns null if the game doesn't know the network, because the server is newer.</summary>
    Network? Create(SocialNetwork settings) =>
        settings.Name switch
        {
            SocialNetwork.Facebook => new FacebookNetwork(settings, game),
            SocialNetwork.Google => new GoogleNetwork(settings, game),
            _ => null,
        };
}
