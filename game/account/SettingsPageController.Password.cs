namespace Vantrel.Game;

public sealed partial class SettingsPageController
{
    void WirePassword()
    {
        foreach (
            var field in new[]
            {
                View.Password.Email,
                View.Password.CurrentPassword,
                View.Password.NewPassword,
                View.Password.ConfirmNewPassword,
            }
        )
            field.Changed += _ => field.Error = "";
        View.Password.NewPassword.Changed += _ => View.Password.ConfirmNewPassword.Error = "";
        View.Password.Submit.Pressed = () => Run(SavePassword);
    }

    async Task SavePassword()
    {
        // an earlier attempt may already have saved the address, so it is only sent if it differs from the saved one
        if (
            !Validate()
            || View.Password.Email is { Active: true, Address: var email }
                && email != data.UserFields.Email
                && !await SaveEmail(email)
        )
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
            Game.Go(new ToLogin(data.UserFields.Email));
        else
        {
            View.Password.NewPassword.Text = View.Password.ConfirmNewPassword.Text = "";
            Load();
        }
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
            buttons.Add(network.Button("Connect with")).Pressed = () =>
                Run(async () =>
                {
                    if (await new NetworkHandler(this).Connect(network))
                        Load();
                });
        buttons.Active = buttons.Children.Count > 0;
    }

    /// <summary>Returns whether the input is valid. Each field shows what is wrong with it.</summary>
    bool Validate()
    {
        var email = View.Password.Email;
        var current = View.Password.CurrentPassword;
        var password = View.Password.NewPassword;
        var repeated = View.Password.ConfirmNewPassword;
        if (email.Active)
            email.Validate();
        current.Error = current.Active && IsBlank(current) ? "Enter your current password!" : "";
        password.Error =
            IsBlank(password) ? "Enter a new password!"
            : password.Text.Length < SettingsData.MinPasswordLength ? Refusals.PasswordTooShort
            : "";
        repeated.Error =
            IsBlank(repeated) ? "Confirm your new password!"
            : repeated.Text != password.Text ? Refusals.PasswordsDiffer
            : "";
        if (
            new TextField[] { email, current, password, repeated }.FirstOrDefault(field => field.Error != "")
            is not { } wrong
        )
            return true;
        RootView.Screen!.Focus.Set(wrong);
        return false;

        static bool IsBlank(TextField field) => string.IsNullOrWhiteSpace(field.Text);
    }

    async Task<bool> SaveEmail(string email)
    {
        var answer = await Request(ApiHelper.UpdateProfileField(ProfileField.Email, email), refused: answer =>
            View.Password.Email.Error = answer.GetErrorMessage()
        );
        if (answer != null)
            data.UserFields.Email = email;
        return answer != null;
    }
}
