namespace Vantrel.Game;

public sealed partial class SettingsPageController
{
    static readonly string[] genders = ["MALE", "FEMALE"];

    void WireProfile()
    {
        var profile = View.Profile;
        Edit(profile.FirstName, "First name", Icon.Account, "User[firstname]");
        Edit(profile.LastName, "Last name", Icon.Account, "User[lastname]");
        Edit(profile.Email, "E-mail", Icon.At, "User[email]");
        Edit(profile.City, "City", Icon.CityVariant, "UserData[city]");
        Edit(profile.College, "College", Icon.School, "UserData[college]");
        Edit(profile.Teamname, "Club name", Icon.ShieldHalfFull, "Team[name]");
        Edit(profile.Username, "Manager name", Icon.BadgeAccount, "User[username]", isPermanent: true);
        profile.Gender.Pressed = () => Game.Dialogs.ShowDropdownPopover(
            "Select Gender", genders, dismissAllowed: true, choice => Run(() => Change("UserData[gender]", genders[choice])));
        profile.Country.Pressed = () => Game.Dialogs.ShowDropdownPopover(
            "Select Country", data.Countries, dismissAllowed: true, choice => Run(() => Change("UserData[country_id]", $"{data.Countries[choice].Id}")));
        profile.AchievementTitle.Pressed = () => Game.Dialogs.ShowDropdownPopover("Select Title", data.UserFields.AchievementsList, dismissAllowed: true,
            choice => Run(() => Change(ApiHelper.UpdateAchievementTitle(data.UserFields.AchievementsList[choice]))));
        profile.Region.Pressed = () => Run(MoveClub);
        profile.Logout.Pressed = () => Run(Logout);
    }

    /// <param name="isPermanent">It can be changed once: that is told first.</param>
    void Edit(ChoiceField fact, string name, Icon icon, string field, bool isPermanent = false) => fact.Pressed = () =>
    {
        var popup = Show(new EditPopup(name, icon, fact.Value, isPermanent && !data.DontShowOneTimeChangeDialog ? "This is a permanent change." : ""));
        popup.Save.Pressed = () => Run(async () =>
        {
            if (await Change(field, popup.Field.Text)) popup.Leave();
        });
    };

    Task<bool> Change(string field, string value) => Change(ApiHelper.UserEditProfileUpdate(), new KeyValuePair<string, string>(field, value));

    async Task<bool> Change(Address address, params KeyValuePair<string, string>[] form)
    {
        if (await Request<ResponseDataModel>(address, form.Length == 0 ? null : form) is not { } answer) return false;
        Game.Dialogs.ShowToast(answer.GetErrorMessage());
        Load();
        return true;
    }

    async Task MoveClub()
    {
        await Game.Open(new ToRegionChange(data.Countries.Find(country => country.Id == data.TeamCountryId)?.Name ?? "", data.CurrentTeamRegionName)).Left();
        Load();
    }

    /// <summary>The manager leaves this machine, whether the server hears of it or not.</summary>
    async Task Logout()
    {
        if (!await Game.Dialogs.Confirms("LOGOUT", "Are you sure you want to logout?", loses: true)) return;
        await Request<ResponseDataModel>(ApiHelper.Logout(), loading: "One moment...", quiet: true);
        Game.Account.Forget();
        Game.Go(new ToLanding());
    }
}
