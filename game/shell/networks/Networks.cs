namespace Vantrel.Game;

/// <summary>
/// The external networks whose accounts can be used to log in to this server. Most servers have none, and nothing about them is shown then.
/// </summary>
public sealed class Networks(GameManager game)
{
    public IReadOnlyList<Network> All { get; internal set; } = [];

    /// <summary>Whether the server requires an account on one of the networks.</summary>
    public bool AreNeeded { get; private set; }

    /// <summary>The network that knows the manager's friends. Null if there is none.</summary>
    public FriendsNetwork? OfFriends => All.OfType<FriendsNetwork>().FirstOrDefault();

    /// <summary>Takes over the networks that the server has named.</summary>
    public void Learn(LandingPageData server)
    {
        AreNeeded = server.Status == AnswerStatus.AccountWanted;
        // networks that are known already are kept, so that the manager stays signed in there
        All = [.. server.Networks.Select(facts => All.FirstOrDefault(known => IsSame(known.Facts, facts)) ?? Create(facts)).OfType<Network>()];
    }

    /// <summary>Asks the server which networks' accounts it accepts.</summary>
    /// <param name="asker">See <see cref="ServerLink.Send"/>.</param>
    /// <returns>Whether the server has responded.</returns>
    internal async Task<bool> Ask(ApiIdentity? asker = null)
    {
        var address = ApiHelper.LandingPageNotLoggedIn();
        var answer = await game.Screen!.Result(game.Server.Send(address, asker: asker));
        if (!answer.Ok || Json.TryFromJson<LandingPageData>(answer.Text) is not { } server) return false;
        Learn(server);
        game.Account.WornCrests = server.WornCrests;
        return true;
    }

    /// <summary>Opens a network's page in the manager's browser, if there is one. Can be called on any thread.</summary>
    internal void Open(Uri page) => _ = game.Device.OpenLink(page);

    /// <summary>Deletes all access tokens, since another manager may play next.</summary>
    public void Forget()
    {
        foreach (var network in All) network.Forget();
    }

    static bool IsSame(SocialNetwork one, SocialNetwork other) => (one.Name, one.Address, one.ClientId) == (other.Name, other.Address, other.ClientId);

    Network? Create(SocialNetwork facts) => facts.Name switch
    {
        SocialNetwork.Facebook => new FacebookNetwork(facts, game),
        SocialNetwork.Google => new GoogleNetwork(facts, game),
        _ => null,
    };
}
