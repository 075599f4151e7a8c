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

    protected override IdentityProvider Provider
    {
        get
        {
            if (!Settings.IsGenuine)
                return base.Provider;
            return base.Provider with
            {
                Endpoints = (DialogUrl + "/oauth", Settings.ApiAddress + "/oauth/access_token"),
                RedirectHost = "localhost",
            };
        }
    }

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

    public override async Task<SignInResult> RequestFriendsAccess(Action<Uri> openPage, CancellationToken stop)
    {
        string scope = Settings.IsGenuine ? Scope + FriendsScope : Scope;
        var result = await SignIn(scope, openPage, stop).ConfigureAwait(false);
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
        string url = $"{Settings.ApiAddress}/me/invitable_friends?{query}";
        var answer = await Game.Device.Http.Get(url).ConfigureAwait(false);
        return answer.IsSuccess ? Json.TryFromJson<FriendProfilesData>(answer.Text) : null;
    }

    public override async Task<InvitationResult> Invite(
        IEnumerable<string> ids,
        Action<Uri> openPage,
        CancellationToken stop
    )
    {
        Parameter[] parameters = [("message", "Come and play this great game!"), ("to", string.Join(',', ids))];
        string? answer = await OpenDialog("apprequests", parameters, openPage, stop).ConfigureAwait(false);
        return new() { IsCancelled = answer == null || answer.Contains("error_code=") };
    }

    public override Task<string?> Share(FacebookPost post, Action<Uri> openPage, CancellationToken stop) =>
        OpenDialog(
            "feed",
            [
                ("link", post.LinkUrl),
                ("name", post.LinkName),
                ("caption", post.LinkCaption),
                ("description", post.LinkDescription),
            ],
            openPage,
            stop
        );

    Task<string?> OpenDialog(string dialog, Parameter[] parameters, Action<Uri> openPage, CancellationToken stop)
    {
        string dialogUrl = Settings.IsGenuine ? DialogUrl : Settings.Address + "/dialog";
        return AskInBrowser(GetPage, openPage, stop);

        string GetPage(string redirectAddress)
        {
            string query = ApiHelper.ToQueryString([
                ("app_id", Settings.ClientId),
                .. parameters,
                ("redirect_uri", redirectAddress),
            ]);
            return $"{dialogUrl}/{dialog}?{query}";
        }
    }
}
