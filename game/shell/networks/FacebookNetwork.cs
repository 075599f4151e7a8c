namespace Vantrel.Game;

/// <summary>Facebook, with the addresses that it documents. A network that stands in for it, as in tests, offers the same below its own address.</summary>
public class FacebookNetwork(SocialNetwork facts, GameManager game) : FriendsNetwork(facts, game)
{
    const string Pages = "https://www.facebook.com/v21.0/dialog";

    /// <summary>The permission to see the manager's friends. They are asked for it only when they want to invite somebody.</summary>
    const string Friends = " user_friends";

    const int MostFriends = 3000;

    bool mayKnowFriends;

    public override Icon Icon => Icon.Facebook;
    public override SKColor Color => new(0xFF1877F2);
    public override string Taken => AnswerStatus.FacebookTaken;

    public override LoginEvents Events =>
        new("CLICKED_LOGIN_WITH_FB", "LOGIN_FB_", "facebook_login_clicked", "facebook_login_success", "facebook_login_failed");

    protected override string Scope => Facts.IsGenuine ? "openid public_profile" : base.Scope;

    protected override IdentityProvider Provider => !Facts.IsGenuine ? base.Provider
        : base.Provider with { Places = (Pages + "/oauth", Facts.Answers + "/oauth/access_token"), Host = "localhost" };

    public override Address<LoginResponseData> LogIn(string token) => ApiHelper.FbLoginUrl(Game.Account.Device, token);
    public override Address<LoginResponseData> Begin(string token) => ApiHelper.FakeAuthViaFbConnect(Game.Account.Device, token);
    public override Address<ResponseDataModel> Connect(string token) => ApiHelper.FbConnect(token);
    public override Address<ResponseDataModel> Free(string token) => ApiHelper.DelinkFb(token);

    public override Address<CompleteTutorialResponse> Bring(string papers, string token) =>
        ApiHelper.OfflineTutorialEndPoint(Game.Account.Device, papers, fbAccessToken: token);

    public override bool Opens(SettingsData club) => club.FacebookConnected;

    public override ToLogin ToLogin(string token) => new(FbAccessToken: token);

    public override string TokenIn(ToLogin route) => route.FbAccessToken;

    public override bool KnowsFriends => Key != "" && mayKnowFriends;

    public override async Task<SignedIn> AskForFriends(Action<Uri> open, CancellationToken stop)
    {
        var signedIn = await SignIn(Facts.IsGenuine ? Scope + Friends : Scope, open, stop).ConfigureAwait(false);
        mayKnowFriends = signedIn.Fault == null;
        return signedIn;
    }

    public override Address<ResponseDataModel> FindPlayers => ApiHelper.FindFacebookFriends(Key);

    public override async Task<FacebookInvitesData?> InvitableFriends()
    {
        string query = ApiHelper.GetParamString(
            [("limit", MostFriends), ("fields", "id,name,picture.width(65).height(60).type(normal)"), ("access_token", Key)]);
        var answer = await Game.Device.Http.Get($"{Facts.Answers}/me/invitable_friends?{query}").ConfigureAwait(false);
        return answer.Ok ? Json.TryFromJson<FacebookInvitesData>(answer.Text) : null;
    }

    public override async Task<AppRequestReturnData> Invite(IEnumerable<string> ids, Action<Uri> open, CancellationToken stop)
    {
        string? answer = await Ask("apprequests", [("message", "Come play this great game!"), ("to", string.Join(',', ids))], open, stop).ConfigureAwait(false);
        return new() { Cancelled = answer?.Contains("error_code=") != false };
    }

    public override Task<string?> Share(FbShareData post, Action<Uri> open, CancellationToken stop) => Ask("feed",
        [("link", post.LinkUrl), ("name", post.LinkName), ("caption", post.LinkCaption), ("description", post.LinkDescription)], open, stop);

    Task<string?> Ask(string dialog, Parameter[] about, Action<Uri> open, CancellationToken stop) => Ask(
        back => $"{(Facts.IsGenuine ? Pages : Facts.Address + "/dialog")}/{dialog}?"
            + ApiHelper.GetParamString([("app_id", Facts.ClientId), .. about, ("redirect_uri", back)]), open, stop);
}
