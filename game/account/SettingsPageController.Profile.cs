namespace Vantrel.Game;

public sealed partial class SettingsPageController
{
    static readonly string[] genders = ["MALE", "FEMALE"];

    void WireProfile()
    {
        var profile = View.Profile;
        Edit(profile.FirstName, "First name", Icon.Account, ProfileField.FirstName);
        Edit(profile.LastName, "Last name", Icon.Account, ProfileField.LastName);
        Edit(profile.Email, "E-mail", Icon.At, ProfileField.Email, TextLimits.Email);
        Edit(profile.City, "City", Icon.CityVariant, ProfileField.City);
        Edit(profile.College, "College", Icon.School, ProfileField.College);
        Edit(
            profile.ClubName,
            "Club name",
            Icon.ShieldHalfFull,
            ProfileField.TeamName,
            TextLimits.ClubName,
            "After your first few days, you can only change it between seasons."
        );
        Edit(
            profile.ManagerName,
            "Manager name",
            Icon.BadgeAccount,
            ProfileField.UserName,
            TextLimits.ManagerName,
            "This is a permanent change. Do you wish to proceed?"
        );
        profile.Gender.Pressed = () =>
            Game.Dialogs.Choose(
                "Select gender",
                genders,
                gender => Run(() => SaveField(ProfileField.Gender, gender)),
                data.UserFields.Gender
            );
        profile.Country.Pressed = () =>
            Game.Dialogs.Choose(
                "Select country",
                data.Countries,
                country => Run(() => SaveField(ProfileField.CountryId, $"{country.Id}")),
                data.Countries.Find(known => known.Id == data.UserFields.CountryId)
            );
        profile.AchievementTitle.Pressed = () =>
            Game.Dialogs.Choose(
                "Select title",
                data.UserFields.AchievementTitles,
                title => Run(() => SaveField(ApiHelper.UpdateAchievementTitle(title))),
                data.UserFields.AchievementTitle
            );
        profile.Region.Pressed = () => Run(OpenRegionChange);
        profile.Rate.Pressed = () =>
            Run(() =>
            {
                Game.Events.Log("RATE_APP_CLICKED");
                return OpinionPoll.Ask(Game, "Your opinion", "settings_page_rate_us");
            });
        profile.Logout.Pressed = () => Run(Logout);
    }

    /// <param name="warning">Warns the manager that the value can be changed only once, or only at certain times. Empty
    /// if it can be changed freely.</param>
    void Edit(
        FieldButton button,
        string name,
        Icon icon,
        string field,
        int maxLength = TextLimits.ProfileText,
        string warning = ""
    ) =>
        button.Pressed = () =>
        {
            var popup = Show(
                new ProfileFieldPopup(
                    name,
                    icon,
                    button.Value,
                    maxLength,
                    data.DontShowOneTimeChangeDialog ? "" : warning
                )
            );
            popup.SaveButton.Pressed = () =>
                Run(async () =>
                {
                    var change = ApiHelper.UpdateProfileField(field, popup.Field.Text);
                    if (await SaveField(change, refusal => popup.Field.Error = refusal.GetErrorMessage()))
                        popup.ClosePopup();
                });
        };

    Task<bool> SaveField(string field, string value) => SaveField(ApiHelper.UpdateProfileField(field, value));

    async Task<bool> SaveField(ApiRequest<ApiResponse> request, Action<ApiResponse>? refused = null)
    {
        if (await Request(request, refused: refused) is not { } answer)
            return false;
        Game.Dialogs.ShowToast(answer);
        Load();
        return true;
    }

    async Task OpenRegionChange()
    {
        await Game.OpenPopup(
                new ToRegionChange(
                    data.Countries.Find(country => country.Id == data.TeamCountryId)?.Name ?? "",
                    data.CurrentTeamRegionName
                )
            )
            .UntilClosed();
        Load();
    }

    /// <summary>
    /// Logs out on this machine, even if the server can't be reached. The request is sent first, because deleting the
    /// local data also deletes the token it needs.
    /// </summary>
    async Task Logout()
    {
        if (!await Game.Dialogs.Confirm("LOGOUT", "Are you sure you want to log out?", loses: true))
            return;
        Game.Server.SendAndForget(ApiHelper.LogOut());
        Game.Account.DeleteLocalData();
        Game.Go(new ToLanding(HasUserLoggedOut: true));
    }
}
