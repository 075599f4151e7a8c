namespace Vantrel.Game;

[Page("SocialSignupPage", "Who are you?", Icon.AccountKey, Place = PagePlace.Whole)]
public sealed record ToSocialSignup : Route;

/// <summary>The first page on a server that doesn't accept guests: managers sign in on another network before they found a club.</summary>
public sealed class SocialSignupController : BaseController<SocialSignupView, ToSocialSignup>
{
    protected override void Start()
    {
        Game.Events.Log("VISITED_SOCIAL_SIGNUP_PAGE");
        Game.Surroundings.GiveWay = true;
        foreach (var network in Game.Networks.All)
        {
            var way = network.Button("Continue with");
            way.Pressed = () => Run(() => Enter(network));
            View.Ways.Add(way);
        }
        Wire(View.AlreadyHaveAccount, new ToLogin(ShowAlreadyHaveAccountPopup: true));
        Wire(View.ForgotPassword, new ToLogin(ShowForgotPasswordPopup: true));
        View.InfoButton.Tip = () => new Hint(
            "You can get back into your club from any machine. This server only learns that it's you: it never sees your password or your friends, and posts "
            + "nothing in your name.", "Why an account?");
        View.MusicButton.SwitchesSound(Game, () => Game.Events.Log("SIGNUP_MUTE_CLICKED"));
    }

    async Task Enter(Network network)
    {
        var desk = new NetworkDesk(this);
        if (await desk.SignIn(network) is { } token) await desk.Begin(network, token);
    }
}
