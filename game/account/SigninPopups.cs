/*
 * Lays out the popups for logging in and for asking for a reset link. They close themselves
 * through Leave, but LoginController supplies the other actions, fills in the address and writes
 * errors into the fields.
 */
namespace Vantrel.Game;

/// <summary>For managers who have a team already.</summary>
sealed class SigninPopup : PopupView
{
    public readonly Field LoginEmailField = new("E-mail", Icon.EmailOutline), LoginPasswordField = new("Password", Icon.LockOutline, password: true);
    public readonly Button LoginButton = new("Log in") { Grow = 1 };
    /// <summary>
    /// Handed no action here: the controller makes it open the second popup.
    /// </summary>
    public readonly Link ForgotPassword = new("Forgot your password?");

    protected override Node Build() => new Dialog(
        "Welcome back", "",
        new Column { Gap = Space.Medium, Children = [LoginEmailField, LoginPasswordField, new Row { Along = 1, Children = [ForgotPassword] }] },
        new Button("Close", ButtonKind.Secondary) { Pressed = Leave },
        LoginButton);
}

/// <summary>Has a mail sent by which a new password can be chosen.</summary>
sealed class ForgotPasswordPopup : PopupView
{
    /// <summary>
    /// Separate from the sign-in popup's field; the controller carries the address over from one to
    /// the other.
    /// </summary>
    public readonly Field LoginEmailField = new("E-mail", Icon.EmailOutline);
    public readonly Button SendResetLinkButton = new("Send") { Icon = Icon.EmailFast, Grow = 1 };

    protected override Node Build() => new Dialog(
        "New password", "Tell us the e-mail address of your team. We'll send you a link with which you choose a new password.",
        LoginEmailField,
        new Button("Close", ButtonKind.Secondary) { Pressed = Leave },
        SendResetLinkButton);
}
