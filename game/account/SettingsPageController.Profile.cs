/*
 * Connects the profile part of the settings page with dialogs that change one value at a time.
 * WireProfile attaches the actions; text fields open a popup, and gender, country and title open a
 * choice. These changes go through Save, which reloads the page's data after a success. Region,
 * opinion and logout have paths of their own.
 */
namespace Vantrel.Game;

public sealed partial class SettingsPageController
{
    /// <summary>
    /// These strings are both the choices on show and the values sent to the server, so rewording
    /// them changes the request too.
    /// </summary>
    static readonly string[] genders = ["MALE", "FEMALE"];

    void WireProfile()
    {
        var profile = View.Profile;
        WireTextField(profile.FirstName, "First name", Icon.Account, ProfileField.FirstName);
        WireTextField(profile.LastName, "Last name", Icon.Account, ProfileField.LastName);
        WireTextField(profile.Email, "E-mail", Icon.At, ProfileField.Email, TextLimits.Email);
        WireTextField(profile.City, "City", Icon.CityVariant, ProfileField.City);
        WireTextField(profile.College, "College", Icon.School, ProfileField.College);
        WireTextField(
            profile.ClubName,
            "Club name",
            Icon.ShieldHalfFull,
            ProfileField.TeamName,
            TextLimits.ClubName,
            "After your first few days, you can only change it between seasons."
        );
        WireTextField(
            profile.ManagerName,
            "Manager name",
            Icon.BadgeAccount,
            ProfileField.UserName,
            TextLimits.ManagerName,
            "This is a permanent change. Do you wish to proceed?"
        );
        profile.Gender.Pressed = ChooseGender;
        profile.Country.Pressed = ChooseCountry;
        profile.AchievementTitle.Pressed = ChooseTitle;
        profile.Region.Pressed = () => Run(OpenRegionChange);
        profile.Rate.Pressed = () => Run(AskForOpinion);
        profile.Logout.Pressed = () => Run(Logout);
    }

    /// <param name="warning">Warns the manager that the value can be changed only once, or only at certain times. Empty
    /// if it can be changed freely.</param>
    void WireTextField(
        FieldButton button,
        string name,
        Icon icon,
        string field,
        int maxLength = TextLimits.ProfileText,
        string warning = ""
    )
    {
        // The data is read when the button is pressed, not when it is wired, so the popup follows
        // whatever the last load brought.
        button.Pressed = () =>
        {
            // An empty warning means that the popup is given none, either because the field has
            // none or because the data says not to show it.
            string shownWarning = data.DontShowOneTimeChangeDialog ? "" : warning;
            var popup = Show(new ProfileFieldPopup(name, icon, button.Value, maxLength, shownWarning));
            popup.SaveButton.Pressed = () => Run(() => SaveText(field, popup));
        };
    }

    /// <summary>
    /// A refusal is written into the popup's field and leaves the popup open with the typed text;
    /// it closes after a successful save.
    /// </summary>
    async Task SaveText(string field, ProfileFieldPopup popup)
    {
        var request = ApiHelper.UpdateProfileField(field, popup.Field.Text);
        bool isSaved = await Save(request, refused: refusal => popup.Field.Error = refusal.GetErrorMessage());
        if (isSaved)
            popup.ClosePopup();
    }

    void ChooseGender() =>
        Game.Dialogs.Choose(
            "Select gender",
            genders,
            gender => Run(() => Save(ApiHelper.UpdateProfileField(ProfileField.Gender, gender))),
            data.UserFields.Gender
        );

    void ChooseCountry()
    {
        // Find gives null if the list lacks the manager's country, and then no current choice is
        // handed to the dialog.
        var currentCountry = data.Countries.Find(country => country.Id == data.UserFields.CountryId);
        Game.Dialogs.Choose(
            "Select country",
            data.Countries,
            country => Run(() => Save(ApiHelper.UpdateProfileField(ProfileField.CountryId, $"{country.Id}"))),
            currentCountry
        );
    }

    void ChooseTitle() =>
        Game.Dialogs.Choose(
            "Select title",
            data.UserFields.AchievementTitles,
            title => Run(() => Save(ApiHelper.UpdateAchievementTitle(title))),
            data.UserFields.AchievementTitle
        );

    /// <summary>
    /// Returns false if there is no answer, and leaves the page's data as it was. After a success
    /// it shows the server's message and loads again, so that the page takes its values from the
    /// server instead of copying the input. Callers that need to show a refusal themselves pass
    /// refused.
    /// </summary>
    async Task<bool> Save(ApiRequest<ApiResponse> request, Action<ApiResponse>? refused = null)
    {
        var answer = await Request(request, refused: refused);
        if (answer == null)
            return false;
        Game.Dialogs.ShowToast(answer);
        Load();
        return true;
    }

    async Task OpenRegionChange()
    {
        // This is the club's country, not the manager's own, which ChooseCountry changes. If it
        // isn't in the list, the name is empty and the region popup starts at its first country.
        string countryName = data.Countries.Find(country => country.Id == data.TeamCountryId)?.Name ?? "";
        var popup = Game.OpenPopup(new ToRegionChange(countryName, data.CurrentTeamRegionName));
        await popup.UntilClosed();
        // The popup doesn't report whether the club has moved, so the data is loaded again in
        // either case.
        Load();
    }

    Task AskForOpinion()
    {
        Game.Events.Log("RATE_APP_CLICKED");
        return OpinionPoll.Ask(Game, "Your opinion", "settings_page_rate_us");
    }

    /// <summary>
    /// Logs out on this machine, even if the server can't be reached. The request is sent first, because deleting the
    /// local data also deletes the token it needs.
    /// </summary>
    async Task Logout()
    {
        // Declining ends the method before the request is sent or local data is deleted.
        if (!await Game.Dialogs.Confirm("LOGOUT", "Are you sure you want to log out?", loses: true))
            return;
        Game.Server.SendAndForget(ApiHelper.LogOut());
        Game.Account.DeleteLocalData();
        Game.Go(new ToLanding(HasUserLoggedOut: true));
    }
}
