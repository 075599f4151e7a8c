namespace Vantrel.Game;

public sealed class GoogleNetwork(SocialNetwork settings, GameManager game) : Network(settings, game)
{
    public override Icon Icon => Icon.Google;
    public override SKColor Color => new(0xFFF4F6FB);
    public override string TakenStatus => ResponseStatus.GoogleTaken;

    public override LoginEvents Events =>
        new(
            "CLICKED_LOGIN_WITH_G+",
            "LOGIN_GOOGLE_",
            "google_plus_login_clicked",
            "google_plus_sign_in_successful",
            "google_plus_sign_in_failed"
        );

    public override ApiRequest<LoginResponseData> LogIn(string token) =>
        ApiHelper.LogInWithGoogle(Game.Account.DeviceForm, token);

    public override ApiRequest<LoginResponseData> LogInOrReserve(string token) =>
        ApiHelper.SaveGoogleAccount(Game.Account.DeviceForm, token);

    public override ApiRequest<ApiResponse> Connect(string token) => ApiHelper.ConnectGoogle(token);

    public override ApiRequest<ApiResponse> Disconnect(string token) => ApiHelper.DisconnectGoogle(token);

    public override ApiRequest<RegistrationResponse> MoveClub(string exportedClub, string token) =>
        ApiHelper.RegisterPlayedClub(Game.Account.DeviceForm, exportedClub, googleAccessToken: token);

    public override bool IsConnectedTo(SettingsData club) => club.IsGoogleConnected;

    public override ToLogin LoginRoute(string token) => new(GoogleAccessToken: token);

    public override string TokenOf(ToLogin route) => route.GoogleAccessToken;
}
