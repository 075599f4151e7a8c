/*
 * Holds the account form and its two foot buttons. The constructor builds the layout once, and
 * BuildContents hands it out. SettingsPageController calls Show when the data has arrived and
 * gives the buttons their actions.
 */
namespace Vantrel.Game;

/// <summary>How the manager logs in, and the way out.</summary>
public sealed class SettingsView : LoadedView
{
    public readonly EmailField Email = new();
    public readonly Field
        CurrentPassword = new("Current password", Icon.LockOutline, password: true),
        NewPassword = new("New password", Icon.LockPlusOutline, password: true),
        ConfirmNewPassword = new("New password again", Icon.LockCheckOutline, password: true);
    public readonly Button Logout = new("Log out", ButtonKind.Secondary) { Icon = Icon.Logout, Height = Space.MainButton, Grow = 1 };
    public readonly Button Submit = new("Save") { Icon = Icon.Check, Height = Space.MainButton, Grow = 1 };

    readonly Message vessi = new("", Mood.Happy);
    readonly Column account;

    public SettingsView()
    {
        (Title, HasFoot, Purses) = ("Your account", true, []);
        var form = new Column { Gap = Space.Medium, Children = [vessi, Email, CurrentPassword, NewPassword, ConfirmNewPassword] };
        account = new Column { Children = [Look.Page.Body(Look.Page.Long(form)), Look.Page.Foot(Logout, Submit)] };
    }

    protected override Node BuildContents() => account;

    /// <summary>
    /// Adapts the form to the account. Without a password yet, the field for the current one is
    /// switched off and the message asks the manager to choose one.
    /// </summary>
    public void Show(SettingsData data)
    {
        ShowContents();
        vessi.Text = data.ask_previous_password
            ? "With your e-mail address and your password you can always come back to your club, manager."
            : "Choose an e-mail address and a password, manager! With them you can log out, and always come back to your club.";
        // This is the address that the controller later compares with the input, so an untouched
        // field doesn't count as a new address.
        Email.Text = data.user_fields.email;
        CurrentPassword.Active = data.ask_previous_password;
        Logout.Active = data.is_logout_allowed;
    }
}
