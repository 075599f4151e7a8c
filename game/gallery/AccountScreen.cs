namespace Vantrel.Game;

/// <summary>The account of a manager who has a password, and mistypes the new one.</summary>
public sealed class AccountScreen : KeyScreen
{
    readonly SettingsView settings = new() { Grow = 1 };

    protected override Node Build()
    {
        settings.Show(new() { is_logout_allowed = true, user_fields = new() { email = "niamh@example.com" } });
        (settings.CurrentPassword.Text, settings.NewPassword.Text, settings.ConfirmNewPassword.Text) = ("five wickets", "six wickets", "six wicket");
        settings.ConfirmNewPassword.Error = "Passwords doesn't match!";
        return new Node { Children = [new Backdrop(), new Column { Children = [Bar(settings.Title, "Team ID: 12"), settings] }] };
    }
}
