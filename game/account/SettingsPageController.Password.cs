namespace Vantrel.Game;

public sealed partial class SettingsPageController
{
    void WirePassword()
    {
        var form = View.Password;
        foreach (var field in new[] { form.Email, form.CurrentPassword, form.NewPassword, form.ConfirmNewPassword })
            field.Changed += _ => field.Error = "";
        form.NewPassword.Changed += _ => form.ConfirmNewPassword.Error = "";
        form.Submit.Pressed = () => Run(SavePassword);
    }

    async Task SavePassword()
    {
        if (!Validate() || !await SaveNewEmail())
            return;
        var answer = await Request(
            ApiHelper.UpdatePassword(
                View.Password.CurrentPassword.Text,
                View.Password.NewPassword.Text,
                View.Password.ConfirmNewPassword.Text
            ),
            refused: OnPasswordRefused
        );
        if (answer == null)
            return;
        Game.Dialogs.ShowToast(answer);
        // the server has logged out everyone who used the old password, so the manager has to log in with the new one
        if (data.HasPassword)
        {
            Game.Go(new ToLogin(data.UserFields.Email));
            return;
        }
        View.Password.NewPassword.Text = "";
        View.Password.ConfirmNewPassword.Text = "";
        Load();
    }

    /// <summary>
    /// Shows why the server has refused the new password. Moves the focus to the current password, because the game has
    /// already checked the other fields.
    /// </summary>
    void OnPasswordRefused(ApiResponse answer)
    {
        Game.Dialogs.ShowToast(answer);
        if (View.Password.CurrentPassword.Active)
            RootView.Screen!.Focus.Set(View.Password.CurrentPassword);
    }

    /// <summary>
    /// Offers to connect accounts on social networks, so that managers who forget their password can still log in.
    /// </summary>
    void ShowNetworks()
    {
        var buttons = View.Password.Networks;
        buttons.DestroyChildren();
        foreach (var network in Game.Networks.All.Where(network => !network.IsConnectedTo(data)))
        {
            var button = buttons.Add(network.CreateButton("Connect with"));
            button.Pressed = () => Run(() => Connect(network));
        }
        buttons.Active = buttons.Children.Count > 0;
    }

    async Task Connect(Network network)
    {
        bool isConnected = await new NetworkHandler(this).Connect(network);
        if (isConnected)
            Load();
    }

    /// <summary>Returns whether the input is valid. Each field shows what is wrong with it.</summary>
    bool Validate()
    {
        var email = View.Password.Email;
        var currentPassword = View.Password.CurrentPassword;
        var newPassword = View.Password.NewPassword;
        var repeatedPassword = View.Password.ConfirmNewPassword;
        if (email.Active)
            email.Validate();
        bool lacksCurrentPassword = currentPassword.Active && string.IsNullOrWhiteSpace(currentPassword.Text);
        currentPassword.Error = lacksCurrentPassword ? "Enter your current password!" : "";
        newPassword.Error = CheckNewPassword(newPassword.Text);
        repeatedPassword.Error = CheckRepeatedPassword(repeatedPassword.Text, newPassword.Text);

        TextField[] fields = [email, currentPassword, newPassword, repeatedPassword];
        var firstWrongField = fields.FirstOrDefault(field => field.Error != "");
        if (firstWrongField == null)
            return true;
        RootView.Screen!.Focus.Set(firstWrongField);
        return false;
    }

    /// <summary>Returns what is wrong with the new password. Empty if it is valid.</summary>
    static string CheckNewPassword(string password)
    {
        if (string.IsNullOrWhiteSpace(password))
            return "Enter a new password!";
        return password.Length < SettingsData.MinPasswordLength ? Refusals.PasswordTooShort : "";
    }

    static string CheckRepeatedPassword(string repeatedPassword, string newPassword)
    {
        if (string.IsNullOrWhiteSpace(repeatedPassword))
            return "Confirm your new password!";
        return repeatedPassword != newPassword ? Refusals.PasswordsDiffer : "";
    }

    /// <summary>
    /// Saves the e-mail address if the manager has entered one. Returns false if the server has refused it.
    /// </summary>
    async Task<bool> SaveNewEmail()
    {
        var field = View.Password.Email;
        // an earlier attempt may already have saved the address, and then only the password was refused
        bool isSaved = !field.Active || field.Address == data.UserFields.Email;
        if (isSaved)
            return true;
        string email = field.Address;
        var answer = await Request(ApiHelper.UpdateProfileField(ProfileField.Email, email), refused: refusal =>
            field.Error = refusal.GetErrorMessage()
        );
        if (answer == null)
            return false;
        data.UserFields.Email = email;
        return true;
    }
}
