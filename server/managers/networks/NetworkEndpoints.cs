/*
 * Lets people log in with Facebook or Google accounts and attach these to clubs. Register maps
 * four operations per network, which all resolve the token to an account ID in WithOwner before
 * they touch NetworkAccounts. Somebody without a club can have the account saved for their device
 * first; signing up from that device then connects it to the new club. The friend search takes a
 * different path, as it needs an account that is already connected.
 */
namespace Vantrel.Server;

/// <summary>The operations for logging in with accounts of social networks, and for connecting them to clubs.</summary>
sealed class NetworkEndpoints : Endpoints
{
    public NetworkEndpoints(World world)
        : base(world)
    {
        Map(ApiHelper.GetGuestLandingPage).To(ShowLoginOptions);
        Register(
            SocialNetwork.Facebook,
            ApiHelper.LogInWithFacebook,
            ApiHelper.SaveFacebookAccount,
            ApiHelper.ConnectFacebook,
            ApiHelper.DisconnectFacebook
        );
        Register(
            SocialNetwork.Google,
            ApiHelper.LogInWithGoogle,
            ApiHelper.SaveGoogleAccount,
            ApiHelper.ConnectGoogle,
            ApiHelper.DisconnectGoogle
        );
        Map(ApiHelper.FindFacebookFriends).To(FindFacebookFriends);
    }

    /// <summary>
    /// The two login parameters have the same type, and so do the last two. Arguments in the wrong
    /// order would still compile, but would, for example, disconnect an account when the player
    /// wants to connect it.
    /// </summary>
    void Register(
        string network,
        Func<DeviceForm, string, ApiRequest<LoginResponseData>> logIn,
        Func<DeviceForm, string, ApiRequest<LoginResponseData>> saveAccount,
        Func<string, ApiRequest<ApiResponse>> connect,
        Func<string, ApiRequest<ApiResponse>> disconnect
    )
    {
        Map(logIn).To((device, token) => LogIn(network, token, _ => ResponseStatus.SignupRequired));
        // SaveAccount runs only if the account has no club yet. Otherwise this is an ordinary
        // login, and no pending entry is left behind.
        Map(saveAccount).To((device, token) => LogIn(network, token, id => SaveAccount(device, network, id)));
        Map(connect).To((manager, token) => WithOwner(network, token, id => Connect(manager, network, id)));
        Map(disconnect).To(token => WithOwner(network, token, id => Disconnect(network, id)));
    }

    /// <summary>
    /// The entry is stored by device ID, so a second account saved from the same device replaces
    /// the first. SessionEndpoints.FinishSignUp consumes it through ConnectPending, which ignores
    /// it once it is an hour old or the account has found another club.
    /// </summary>
    string SaveAccount(DeviceForm device, string network, string id)
    {
        World.NetworkAccounts.AddPending(device.DeviceId, network, id);
        return ResponseStatus.AccountSaved;
    }

    ApiResponse Connect(Manager manager, string network, string id)
    {
        // Has to come before the message, since it throws a Refusal on a conflict. If this manager
        // already has the account, it returns without a change and the message is sent again.
        World.NetworkAccounts.Connect(manager, network, id);
        return new() { Message = $"Game progress saved via {network}. You can now log in with it." };
    }

    /// <summary>
    /// An account without a club gets the same empty response, as there is nothing to disconnect.
    /// The ID must come from WithOwner, because NetworkAccounts.Disconnect doesn't check ownership
    /// itself.
    /// </summary>
    ApiResponse Disconnect(string network, string id)
    {
        World.NetworkAccounts.Disconnect(network, id);
        return new();
    }

    ApiResponse FindFacebookFriends(Manager manager, string accessToken)
    {
        var friends = World.NetworkFriends;
        // Read once, so the check below and the later request use the same ID even if the
        // manager's account changes in between.
        string facebookId = manager.FacebookId;
        if (facebookId == "")
            throw new Refusal("Connect your Facebook account first.");
        return AwaitExternal(
            () => friends.RequestFriendIds(accessToken, facebookId),
            friendIds => new ApiResponse { Message = friends.AddFriends(manager, friendIds) }
        );
    }

    /// <summary>The first page for somebody who isn't logged in.</summary>
    LandingPageData ShowLoginOptions() =>
        new()
        {
            Status = World.Options.WelcomesGuests ? null : ResponseStatus.AccountRequired,
            Networks = [.. World.Options.Networks],
            TakenCrests =
            [
                .. World
                    .Managers.Where(manager => !manager.IsComputer && manager.ClubId != 0)
                    .Select(manager => ClubOf(manager).Logo)
                    .Distinct(),
            ],
        };

    /// <param name="statusWithoutClub">Called with the account's ID if the account has no club yet. Returns the status
    /// of the response.</param>
    LoginResponseData LogIn(string network, string token, Func<string, string> statusWithoutClub) =>
        WithOwner(network, token, id =>
            World.NetworkAccounts.Find(network, id) is { } manager
                ? SessionEndpoints.LogIn(manager, Call, World)
                : new LoginResponseData
                {
                    Status = statusWithoutClub(id),
                    Message = $"Your {network} account has no club here yet.",
                }
        );

    /// <summary>Checks a network's token, and then answers with the ID of its owner.</summary>
    TAnswer WithOwner<TAnswer>(string network, string token, Func<string, TAnswer> answer)
        where TAnswer : ApiResponse, new()
    {
        var tokens = World.NetworkTokens;
        // OwnerOf yields the account's ID, which becomes the argument of the answer callback. Work
        // that relies on the owner being known belongs in that callback, not after this call.
        return AwaitExternal(() => tokens.OwnerOf(token, network), answer);
    }
}
