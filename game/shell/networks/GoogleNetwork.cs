namespace Vantrel.Game;

public sealed class GoogleNetwork(SocialNetwork facts, GameManager game) : Network(facts, game)
{
    public override Icon Icon => Icon.Google;
    public override SKColor Color => new(0xFFF4F6FB);
    public override string Taken => AnswerStatus.GoogleTaken;

    public override LoginEvents Events =>
        new("CLICKED_LOGIN_WITH_G+", "LOGIN_GOOGLE_", "google_plus_login_clicked", "google_plus_sign_in_successful", "google_plus_sign_in_failed");

    public override Address<LoginResponseData> LogIn(string token) => ApiHelper.GooglePlusLoginUrl(Game.Account.Device, token);
    public override Address<LoginResponseData> Begin(string token) => ApiHelper.FakeAuthViaGooglePlus(Game.Account.Device, token);
    public override Address<ResponseDataModel> Connect(string token) => ApiHelper.SaveProgressViaGooglePlus(token);
    public override Address<ResponseDataModel> Free(string token) => ApiHelper.DeLinkGoogle(token);

    public override Address<CompleteTutorialResponse> Bring(string papers, string token) =>
        ApiHelper.OfflineTutorialEndPoint(Game.Account.Device, papers, googleAccessToken: token);

    public override bool Opens(SettingsData club) => club.HasGoogleAuthentication;

    public override ToLogin ToLogin(string token) => new(GoogleAccessToken: token);

    public override string TokenIn(ToLogin route) => route.GoogleAccessToken;
}
