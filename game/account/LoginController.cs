/*
 * Wires the login page's buttons and runs the two popups behind them. Creating a team leads
 * straight to sign-up, while logging in asks a question first, then opens the sign-in popup, from
 * which the one for a forgotten password can be reached. Both popups write the typed address into
 * the shared email string. A login that succeeds stores the token and moves to the landing page; a
 * refusal becomes an error in the popup.
 */
namespace Vantrel.Game;

/// <summary>The first page of whoever isn't signed in: it leads to a new club, or back to the one he has.</summary>
[Template("LoginPage")]
public sealed class LoginController : BaseController<LoginView>
{
    /// <summary>Goes along from one popup to the other.</summary>
    string email = "";

    protected override void start()
    {
        game.logEventOnServer("VISITED_LOGIN_PAGE");
        track("login_page_seen");

        view.CreateTeam.Pressed = createTeam;
        view.LoginPopup.Pressed = askForTeam;
        view.MusicButton.SwitchesSound(game, () => game.firebaseTracker("SIGNUP_MUTE_CLICKED"));
    }

    void createTeam()
    {
        track("tap_to_play_clicked");
        log("CLICKED_LOGIN_CREATE_TEAM+");
        game.gotoSignupPage();
    }

    /// <summary>
    /// Yes opens the sign-in popup; No is merely tracked and leads nowhere else.
    /// </summary>
    void askForTeam()
    {
        track("clicked_existing_user");
        game.showConfirmationDialog("Login", "Do you already have a team?", "Yes", "No", openSigninPopup, () => track("no_do_not_have_a_team"));
    }

    /// <summary>
    /// The popup is built anew at each call, so the address is put back from the email string,
    /// while the password starts empty.
    /// </summary>
    void openSigninPopup()
    {
        log("CLICKED_EXISTING_USER");
        track("yes_have_a_team");
        var popup = new SigninPopup();
        popup.LoginEmailField.Text = email;
        // Typing keeps the address for the next popup and removes an error that belonged to the
        // old text.
        popup.LoginEmailField.Changed = text => (email, popup.LoginEmailField.Error) = (text, "");
        popup.LoginPasswordField.Changed = _ => popup.LoginPasswordField.Error = "";
        popup.LoginButton.Pressed = () => run(() => submitLogin(popup.LoginEmailField, popup.LoginPasswordField));
        popup.ForgotPassword.Pressed = openForgotPasswordPopup;
        Page.Add(popup);
        Page.Screen!.Focus.Set(popup.LoginEmailField);
    }

    /// <summary>
    /// The parameter email hides the controller's string of the same name: here it is the input
    /// field.
    /// </summary>
    async Task submitLogin(EmailField email, Field password)
    {
        log("CLICKED_EMAIL_SUBMIT_LOGIN");
        // Both fields are checked before the method gives up, so two empty fields show two errors
        // at once. The log then names the email, since it is asked for first.
        bool has_email = email.Check();
        password.Error = password.Text == "" ? "Please enter your password!" : "";
        if (!has_email || password.Error != "")
        {
            log(has_email ? "LOGIN_EMAIL_PASSWORD_INVALID" : "LOGIN_EMAIL_INVALID");
            track("email_sign_in_failed");
            return;
        }
        var answer = await request<LoginResponseData>(
            ApiHelper.loginUrl(), [.. game.getCommomLoginSignupData(), new("email", email.Address), new("password", password.Text)],
            "Logging-In...", refused: beRefused);
        if (answer == null) return;
        log("LOGIN_EMAIL_SUCCESSFUL");
        track("email_sign_in_successful");
        loginSuccess(answer);

        // Whatever the reason for the refusal, it is shown at the password, whose text is selected
        // so that typing replaces it. The message also ends up in the event's name, so another
        // wording gives another event.
        void beRefused(_ResponseDataModel answer)
        {
            password.Error = answer.getErrorMessage();
            password.SelectAll();
            Page.Screen!.Focus.Set(password);
            log("LOGIN_EMAIL_UNSUCCESSFUL_" + password.Error.ToUpperInvariant());
            track("email_sign_in_failed");
        }
    }

    /// <summary>
    /// The token has to be stored before the landing page opens. Storing it also clears a club that
    /// was kept offline on this machine.
    /// </summary>
    void loginSuccess(LoginResponseData answer)
    {
        game.rememberManager(answer.auth_token);
        game.gotoLandingPage();
    }

    void openForgotPasswordPopup()
    {
        log("CLICKED_FORGOT_PASSWORD");
        var popup = new ForgotPasswordPopup();
        popup.LoginEmailField.Text = email;
        popup.LoginEmailField.Changed = text => (email, popup.LoginEmailField.Error) = (text, "");
        popup.SendResetLinkButton.Pressed = () => run(() => submitEmailToResetForgottenPassword(popup));
        Page.Add(popup);
        Page.Screen!.Focus.Set(popup.LoginEmailField);
    }

    async Task submitEmailToResetForgottenPassword(ForgotPasswordPopup popup)
    {
        var email = popup.LoginEmailField;
        if (!email.Check()) return;
        var answer = await request<_ResponseDataModel>(
            ApiHelper.forgotPasswordUrl(), [new("email", email.Address)], "One moment...", refused: answer => email.Error = answer.getErrorMessage());
        if (answer == null) return;
        popup.Leave();
        // getErrorMessage also carries the text of an answer that isn't a refusal, here the one
        // shown once the popup has left.
        game.showToast(answer.getErrorMessage());
    }

    void track(string action) => game.firebaseTracker("ftue", action);

    /// <summary>The mark tells the server that this is the first page that the manager sees.</summary>
    void log(string event_type) => game.logEventOnServer("1_" + event_type);
}
