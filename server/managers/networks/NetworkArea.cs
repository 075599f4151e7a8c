/*
 * Turns a Facebook or Google token into a login, a link between account and club, or the end of
 * such a link. The constructor registers the same four operations for both networks through
 * Register, and adds the landing page and the search for Facebook friends. The four go through
 * WithOwner, which looks up the token's owner and passes the account's ID to a callback. The
 * callbacks thus work with an ID derived from the token, not with one that the client claims.
 */
namespace Vantrel.Server;

/// <summary>The operations for logging in with accounts of other networks, and for connecting these to clubs.</summary>
sealed class NetworkArea : Area
{
    public NetworkArea(World world) : base(world)
    {
        On(ApiHelper.LandingPageNotLoggedIn).Answer(ShowWaysIn);
        Register(SocialNetwork.Facebook, ApiHelper.FbLoginUrl, ApiHelper.FakeAuthViaFbConnect, ApiHelper.FbConnect, ApiHelper.DelinkFb);
        Register(SocialNetwork.Google, ApiHelper.GooglePlusLoginUrl, ApiHelper.FakeAuthViaGooglePlus, ApiHelper.SaveProgressViaGooglePlus,
            ApiHelper.DeLinkGoogle);
        On(ApiHelper.FindFacebookFriends).Answer((manager, key) =>
        {
            // The ID is copied before the wait, so the question to the network uses the account
            // that was connected when the request arrived.
            var (friends, id) = (World.NetworkFriends, manager.FacebookId);
            if (id == "") throw new Refusal("Connect your Facebook account first.");
            return Await(() => friends.Ask(key, id), ids => new ResponseDataModel { Message = friends.Unite(manager, ids) });
        });
    }

    void Register(string network, Func<DeviceForm, string, Address<LoginResponseData>> logIn, Func<DeviceForm, string, Address<LoginResponseData>> begin,
        Func<string, Address<ResponseDataModel>> connect, Func<string, Address<ResponseDataModel>> free)
    {
        On(logIn).Answer((device, token) => LogIn(network, token, _ => AnswerStatus.SignupRequired));
        // Differs from the plain login only for an account without a club: its ID is kept under
        // the device before the status is returned. An account that has a club is logged in, and
        // nothing is kept.
        On(begin).Answer((device, token) => LogIn(network, token, id =>
        {
            World.NetworkAccounts.Keep(device.DeviceId, network, id);
            return AnswerStatus.AccountKept;
        }));
        On(connect).Answer((manager, token) => WithOwner(network, token, id =>
        {
            // Throws a Refusal if the account has another club or the manager another account on
            // this network, so the success message isn't reached. Connecting the same account
            // again passes quietly.
            World.NetworkAccounts.Connect(manager, network, id);
            return new ResponseDataModel { Message = $"Game progress saved via {network}. From now on you can log in with it." };
        }));
        // No manager is passed in: the account to free is the one that the token belongs to.
        On(free).Answer(token => WithOwner(network, token, id =>
        {
            World.NetworkAccounts.Free(network, id);
            return new ResponseDataModel();
        }));
    }

    /// <summary>The first page for somebody who isn't logged in.</summary>
    LandingPageData ShowWaysIn() => new()
    {
        Status = World.Options.WelcomesGuests ? null : AnswerStatus.AccountWanted, Networks = [.. World.Options.Networks],
        WornCrests = [.. World.Managers.Where(manager => !manager.IsComputer && manager.ClubId != 0).Select(manager => ClubOf(manager).Logo).Distinct()],
    };

    /// <param name="unknown">Returns the status for an account that opens no club yet, by the account's ID.</param>
    LoginResponseData LogIn(string network, string token, Func<string, string> unknown) => WithOwner(network, token, id =>
        World.NetworkAccounts.Find(network, id) is { } manager ? SessionArea.LogIn(manager, Call, World)
            : new LoginResponseData { Status = unknown(id), Message = $"Your {network} account has no club here yet." });

    TAnswer WithOwner<TAnswer>(string network, string token, Func<string, TAnswer> answer) where TAnswer : ResponseDataModel, new()
    {
        var tokens = World.NetworkTokens;
        return Await(() => tokens.OwnerOf(token, network), answer);
    }
}
