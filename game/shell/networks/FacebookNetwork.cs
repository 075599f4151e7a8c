namespace Vantrel.Game;

/// <summary>
/// Connects to Facebook's documented API or, as in tests, to a substitute that offers the same services under its own
/// address.
/// </summary>
public class FacebookNetwork(SocialNetwork settings, GameManager game) : FriendsNetwork(settings, game)
{
    const string DialogUrl = "https://www.facebook.com/v21.0/dialog";

    /// <summary>
    /// The permission to see the manager's friends. The manager is only asked for it when they want to invite somebody.
    /// </summary>
    const string FriendsScope = " user_friends";

    const int MaxFriends = 3000;

    bool canListFriends;

    public override Icon Icon => Icon.Facebook;
    public override SKColor Color => new(0xFF1877F2);
    public override string TakenStatus => ResponseStatus.FacebookTaken;

    public override LoginEvents Events =>
        new(
            "CLICKED_LOGIN_WITH_FB",
            "LOGIN_FB_",
            "facebook_login_clicked",
            "facebook_login_success",
            "facebook_login_failed"
        );

    protected override string Scope => Settings.IsGenuine ? "openid public_profile" : base.Scope;

    protected override IdentityProvider Provider =>
        !Settings.IsGenuine
            ? base.Provider
            : base.Provider with
            {
                Endpoints = (DialogUrl + "/oauth", Settings.ApiAddress + "/oauth/access_token"),
                RedirectHost = "localhost",
            };

    public override ApiRequest<LoginResponseData> LogIn(string token) =>
        ApiHelper.LogInWithFacebook(Game.Account.DeviceForm, token);

    public override ApiRequest<LoginResponseData> LogInOrReserve(string token) =>
        ApiHelper.SaveFacebookAccount(Game.Account.DeviceForm, token);

    public override ApiRequest<ApiResponse> Connect(string token) => ApiHelper.ConnectFacebook(token);

    public override ApiRequest<ApiResponse> Disconnect(string token) => ApiHelper.DisconnectFacebook(token);

    public override ApiRequest<RegistrationResponse> MoveClub(string exportedClub, string token) =>
        ApiHelper.RegisterPlayedClub(Game.Account.DeviceForm, exportedClub, fbAccessToken: token);

    public override bool IsConnectedTo(SettingsData club) => club.IsFacebookConnected;

    public override ToLogin LoginRoute(string token) => new(FbAccessToken: token);

    public override string TokenOf(ToLogin route) => route.FbAccessToken;

    public override bool CanListFriends => AccessToken != "" && canListFriends;

    public override async Task<SignInResult> RequestFriendsAccess(Action<Uri> open, CancellationToken stop)
    {
        var result = await SignIn(Settings.IsGenuine ? Scope + FriendsScope : Scope, open, stop).ConfigureAwait(false);
        canListFriends = result.Error == null;
        return result;
    }

    public override ApiRequest<ApiResponse> FindFriendsRequest => ApiHelper.FindFacebookFriends(AccessToken);

    public override async Task<FriendProfilesData?> GetInvitableFriends()
    {
        string query = ApiHelper.ToQueryString([
            ("limit", MaxFriends),
            ("fields", "id,name,picture.width(65).height(60).type(normal)"),
            ("access_token", AccessToken),
        ]);
        var answer = await Game
            .Device.Http.Get($"{Settings.ApiAddress}/me/invitable_friends?{query}")
            .ConfigureAwait(false);
        return answer.IsSuccess ? Json.TryFromJson<FriendProfilesData>(answer.Text) : null;
    }

    public override async Task<InvitationResult> Invite(
        IEnumerable<string> ids,
        Action<Uri> open,
        CancellationToken stop
    )
    {
        string? answer = await OpenDialog(
                "apprequests",
                [("message", "Come and play this great game!"), ("to", string.Join(',', ids))],
                open,
                stop
            )
            .ConfigureAwait(false);
        return new() { IsCancelled = answer?.Contains("error_code=") != false };
    }

    public override Task<string?> Share(FacebookPost post, Action<Uri> open, CancellationToken stop) =>
        OpenDialog(
            "feed",
            [
                ("link", post.LinkUrl),
                ("name", post.LinkName),
                ("caption", post.LinkCaption),
                ("description", post.LinkDescription),
            ],
            open,
            stop
        );

    Task<string?> OpenDialog(string dialog, Parameter[] about, Action<Uri> open, CancellationToken stop) =>
        AskInBrowser(
            back =>
                $"{(Settings.IsGenuine ? DialogUrl : Settings.Address + "/dialog")}/{dialog}?"
                + ApiHelper.ToQueryString([("app_id", Settings.ClientId), .. about, ("redirect_uri", back)]),
            open,
            stop
        );
}
