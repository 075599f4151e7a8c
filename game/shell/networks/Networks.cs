namespace Vantrel.Game;

/// <summary>The other networks with whose accounts managers log in on this server. On most there are none, and nothing of them is seen.</summary>
public sealed class Networks(GameManager game)
{
    public IReadOnlyList<Network> All { get; internal set; } = [];

    /// <summary>Nobody plays here without an account of one of them.</summary>
    public bool AreNeeded { get; private set; }

    /// <summary>The one on which the manager has friends; null: none.</summary>
    public FriendsNetwork? OfFriends => All.OfType<FriendsNetwork>().FirstOrDefault();

    /// <summary>Takes over which ones the server has named.</summary>
    public void Learn(LandingPageData server)
    {
        AreNeeded = server.Status == AnswerStatus.AccountWanted;
        // where he is signed in already, he stays so
        All = [.. server.Networks.Select(facts => All.FirstOrDefault(known => IsSame(known.Facts, facts)) ?? Create(facts)).OfType<Network>()];
    }

    /// <summary>Asks the server on which somebody wants to play.</summary>
    /// <param name="asker">See <see cref="ServerLink.Send"/>.</param>
    /// <returns>Whether it has answered.</returns>
    internal async Task<bool> Ask(ApiIdentity? asker = null)
    {
        var address = ApiHelper.LandingPageNotLoggedIn();
        var answer = await game.Screen!.Result(game.Server.Send(address, asker: asker));
        if (!answer.Ok || Json.TryFromJson<LandingPageData>(answer.Text) is not { } server) return false;
        Learn(server);
        game.Account.WornCrests = server.WornCrests;
        return true;
    }

    /// <summary>Opens a network's page in the manager's browser, if he has one. On any thread.</summary>
    internal void Open(Uri page) => _ = game.Device.OpenLink(page);

    /// <summary>Somebody else may play next.</summary>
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
