/*
 * Opens the social sign-up page and starts a login for the network that the manager picks. OnStart
 * creates one button per known network and wires the links to the login page. A press runs
 * SignInWith, which gets a token from a NetworkHandler and passes it on to the same handler.
 */
namespace Vantrel.Game;

[Page("SocialSignupPage", "Who are you?", Icon.AccountKey, Placement = PagePlacement.FullScreen)]
public sealed record ToSocialSignup : Route;

/// <summary>
/// The first page on a server that doesn't accept guests. Managers have to sign in with a social network before they
/// can create a club.
/// </summary>
public sealed class SocialSignupController : BaseController<SocialSignupView, ToSocialSignup>
{
    protected override void OnStart()
    {
        Game.Events.Log("VISITED_SOCIAL_SIGNUP_PAGE");
        Game.SidePanels.AreHidden = true;
        foreach (var network in Game.Networks.All)
        {
            var button = network.CreateButton("Continue with");
            // Each pass of the loop has its own network variable, so each button keeps the network
            // it was made for.
            button.Pressed = () => Run(() => SignInWith(network));
            View.NetworkButtons.Add(button);
        }
        Wire(View.AlreadyHaveAccount, new ToLogin(ShowAlreadyHaveAccountPopup: true));
        Wire(View.ForgotPassword, new ToLogin(ShowForgotPasswordPopup: true));
        View.InfoButton.Tip = () =>
            new Hint(
                "With an account, you can manage your club from any machine. This server only learns who you are: it never sees your password, and never "
                    + "posts anything in your name.",
                "Why an account?"
            );
        View.MusicButton.WireSoundSwitch(Game, () => Game.Events.Log("SIGNUP_MUTE_CLICKED"));
    }

    async Task SignInWith(Network network)
    {
        var handler = new NetworkHandler(this);
        string? token = await handler.SignIn(network);
        // Without a token nothing further happens, and the page stays as it is.
        if (token != null)
            await handler.LogInOrReserve(network, token);
    }
}
