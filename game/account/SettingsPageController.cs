/*
 * Loads the account's data into the view, and saves a new e-mail address, a new password or both.
 * save decides what is needed, checks the input, then sends the address before the password.
 * settings_page_data holds what the server is known to have, and save compares the form with it.
 * Changing the password leads to the login page, logging out to the landing page.
 */
namespace Vantrel.Game;

/// <summary>The manager's account: the e-mail address and the password with which he logs in, and the way out.</summary>
[Template("SettingsPage")]
public sealed class SettingsPageController : BaseController<SettingsView>
{
    /// <summary>
    /// Starts as an empty object and is replaced when the page's data arrives. saveEmail keeps its
    /// address up to date.
    /// </summary>
    SettingsData settings_page_data = new();

    /// <summary>
    /// The order matters: Check moves the focus to the first wrong field in it, after the e-mail
    /// address.
    /// </summary>
    IEnumerable<Field> Passwords => [view.CurrentPassword, view.NewPassword, view.ConfirmNewPassword];

    protected override void start()
    {
        view.Note = $"Team ID: {game.current_user_data?.team_id}";
        foreach (var field in Passwords.Prepend(view.Email)) field.Changed = _ => field.Error = "";
        view.Submit.Pressed = () => run(save);
        view.Logout.Pressed = () =>
            game.showConfirmationDialog("LOGOUT", "Are you sure you want to logout?", "Yes", "No", () => run(logout), negative_callback: null);
        run(getSettingsPageData);
    }

    async Task getSettingsPageData()
    {
        // If the data can't be had, the page is left again, because the form has nothing to
        // compare with.
        if (await request<SettingsData>(ApiHelper.settingsPageData(), loader: view.Loader) is { } data) view.Show(settings_page_data = data);
        else game.getCurrentPageLayoutController()?.goBack();
    }

    /// <summary>
    /// With a new address, an existing password and three empty password fields, has_new_password
    /// is false and the address alone is saved. With an unchanged address it is true, so empty
    /// password fields are reported as errors.
    /// </summary>
    async Task save()
    {
        string email = view.Email.Address;
        bool has_new_email = email != settings_page_data.user_fields.email;
        // whoever only has a new address keeps his password
        bool has_new_password = !has_new_email || !settings_page_data.ask_previous_password || Passwords.Any(field => field.Text != "");
        // A failed check stops everything before a request is sent, and a refused address stops
        // the password change. If the password is refused afterwards, the address stays saved.
        if (!Check(has_new_password) || has_new_email && !await saveEmail(email)) return;
        if (has_new_password) await changePassword();
        else game.showToast("Saved!");
    }

    /// <summary>Each field says what is wrong with it.</summary>
    bool Check(bool has_new_password)
    {
        var (email, current, password, repeated) = (view.Email, view.CurrentPassword, view.NewPassword, view.ConfirmNewPassword);
        email.Check();
        // Blank includes spaces. A field with a single space counts as filled in save, so a new
        // password is expected, but is then reported here as missing.
        current.Error = has_new_password && settings_page_data.ask_previous_password && IsBlank(current) ? "Enter Current Password!" : "";
        password.Error = has_new_password && IsBlank(password) ? "Enter New Password!" : "";
        repeated.Error = !has_new_password ? "" : IsBlank(repeated) ? "Enter Confirm New Password!" : repeated.Text != password.Text ? "Passwords doesn't match!" : "";
        if (Passwords.Prepend(email).FirstOrDefault(field => field.Error != "") is not { } wrong) return true;
        Page.Screen!.Focus.Set(wrong);
        return false;

        static bool IsBlank(Field field) => string.IsNullOrWhiteSpace(field.Text);
    }

    async Task<bool> saveEmail(string email)
    {
        var answer = await request<_ResponseDataModel>(
            ApiHelper.userEditProfileUpdate(), [new("User[email]", email)], refused: answer => view.Email.Error = answer.getErrorMessage());
        // Remembering the accepted address keeps a second attempt from sending it again: the form
        // then no longer differs from the data.
        if (answer != null) settings_page_data.user_fields.email = email;
        return answer != null;
    }

    /// <summary>The server signs the manager out everywhere: he logs in with the new password.</summary>
    async Task changePassword()
    {
        var answer = await request<_ResponseDataModel>(ApiHelper.updatePassword(),
        [
            new("User[old_password]", view.CurrentPassword.Text), new("User[password]", view.NewPassword.Text), new("User[password_repeat]", view.ConfirmNewPassword.Text),
        ]);
        // Without an answer the manager stays on the page with his input.
        if (answer == null) return;
        game.showToast(answer.getErrorMessage());
        game.gotoLoginPage();
    }

    /// <summary>The manager leaves this machine, whether the server hears of it or not.</summary>
    async Task logout()
    {
        // The answer isn't looked at. The request comes first, while the token is still there;
        // forgetManager then deletes it together with the preferences and a club kept offline.
        await request<_ResponseDataModel>(ApiHelper.logout(), loading: "One moment...", quiet: true);
        game.forgetManager();
        game.gotoLandingPage();
    }
}
