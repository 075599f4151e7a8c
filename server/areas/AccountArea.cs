/*
 * Serves the settings page and applies the changes made on it. The constructor ties each API name
 * to a handler: Settings and Regions only read, while Update, ChangePassword and ChangeRegion
 * write to the manager or his club. The flags that the reading handlers send only tell the client
 * what to offer, so the writing handlers check the same conditions again. Anything not allowed
 * ends in a Refusal, thrown before the value concerned is assigned.
 */
using System.Text.RegularExpressions;

namespace Vantrel.Server;

/// <summary>The settings page: the manager's own facts, his password and his team's name and home.</summary>
sealed partial class AccountArea : Area
{
    /// <summary>
    /// Lengths are in characters. LongestText applies to names, college and city, but not to the
    /// user name or team name, which go through world.Names.
    /// </summary>
    const int ShortestPassword = 8, LongestPassword = 200, LongestText = 60, LongestEmail = 200;

    [GeneratedRegex(@"^[^\s@]+@[^\s@]+\.[^\s@]+\z")]
    private static partial Regex Email();

    public AccountArea(World world) : base(world)
    {
        On(ApiHelper.settingsPageData, Settings);
        On(ApiHelper.userEditProfileUpdate, Update);
        On(ApiHelper.updatePassword, ChangePassword);
        On(ApiHelper.getChangeRegionPopupData, Regions);
        On<int, string>(ApiHelper.changeRegion, ChangeRegion);
    }

    SettingsData Settings(Manager manager)
    {
        var club = world.Clubs[manager.ClubId];
        // An empty hash means that no password has been set yet. ChangePassword relies on the same
        // convention.
        bool has_password = manager.PasswordHash != "";
        return new()
        {
            // without a password nobody could come back
            is_logout_allowed = has_password,
            ask_previous_password = has_password,
            can_change_user_name = !manager.HasChangedName,
            team_name_change_allowed = world.Seasons.IsBreak,
            can_change_region = !club.HasMoved,
            show_rate_us_button = false,
            countries = Countries.Create(),
            team_region_change_countries_list = Countries.Create(),
            current_team_region_name = club.Region,
            team_country_id = club.CountryId,
            team_region_id = club.RegionId,
            user_fields = new()
            {
                firstname = manager.Profile.FirstName,
                lastname = manager.Profile.LastName,
                email = manager.Email,
                gender = manager.Profile.Gender,
                college = manager.Profile.College,
                city = manager.Profile.City,
                country_id = manager.Profile.CountryId,
                username = manager.Name,
                team_name = club.Name,
            },
            team_fields = new() { team_name = club.Name },
            user_preference_fields = manager.Profile.Preferences,
        };
    }

    /// <summary>
    /// Saves a single form field per call, chosen by its name. Change is called on the manager up
    /// front, which also covers the direct assignments to manager in the cases below; the club gets
    /// its own Change call where its name is set.
    /// </summary>
    _ResponseDataModel Update(Manager manager)
    {
        var profile = world.Managers.Change(manager).Profile;
        var club = world.Clubs[manager.ClubId];
        var (field, value) = call.Form.Only;
        switch (field)
        {
            case "User[firstname]": profile.FirstName = Text(value); break;
            case "User[lastname]": profile.LastName = Text(value); break;
            case "UserData[college]": profile.College = Text(value); break;
            case "UserData[city]": profile.City = Text(value); break;
            // Any other value is stored as empty instead of being refused.
            case "UserData[gender]": profile.Gender = value is "MALE" or "FEMALE" ? value : ""; break;
            case "UserData[country_id]": profile.CountryId = Fields.NumberIn(value); break;
            case "User[email]": manager.Email = EmailFor(manager, value.Trim()); break;
            case "User[username]":
                if (manager.HasChangedName) throw new Refusal("You can change your name only once.");
                // The name is taken before the flag is set, so a refusal from TakeForManager
                // doesn't use up the only change.
                manager.Name = world.Names.TakeForManager(value, manager);
                manager.HasChangedName = true;
                break;
            case "Team[name]":
                if (!world.Seasons.IsBreak) throw new Refusal("Enabled only during season break!");
                world.Clubs.Change(club).Name = world.Names.TakeForClub(value, club);
                break;
            // Fields not listed above are treated as on/off preferences: "1" becomes 1 and
            // everything else 0, even "true". Switch refuses names it doesn't know.
            default: Switch(profile.Preferences, field, value == "1" ? 1 : 0); break;
        }
        return new() { message = "Saved!" };
    }

    /// <summary>
    /// The length is measured before trimming, so 60 letters followed by a space are refused.
    /// </summary>
    static string Text(string value) =>
        value.Length <= LongestText ? value.Trim() : throw new Refusal($"Please use at most {LongestText} characters.");

    string EmailFor(Manager manager, string email)
    {
        if (email.Length > LongestEmail || !Email().IsMatch(email)) throw new Refusal("Please enter a valid email address!");
        if (world.Managers.Any(other => other != manager && other.Email.Equals(email, StringComparison.OrdinalIgnoreCase)))
            throw new Refusal("This email address belongs to another manager.");
        return email;
    }

    static void Switch(UserPreferences preferences, string field, int value)
    {
        switch (field)
        {
            case "User[mail_subscription]": preferences.mail_subscription = value; break;
            case "User[unsubscribe_ads_preference]": preferences.unsubscribe_ads_preference = value; break;
            case "UserPreference[allow_facebook_id_request]": preferences.allow_facebook_id_request = value; break;
            case "UserPreference[allow_whatsapp_id_request]": preferences.allow_whatsapp_id_request = value; break;
            case "UserPreference[be_invisible]": preferences.be_invisible = value; break;
            case "UserPreference[hide_fb_image]": preferences.hide_fb_image = value; break;
            case "UserPreference[show_brand_sponsorship]": preferences.show_brand_sponsorship = value; break;
            default: throw new Refusal("This can't be changed.");
        }
    }

    /// <summary>Whoever has the old password is signed out everywhere.</summary>
    _ResponseDataModel ChangePassword(Manager manager)
    {
        // The hash is remembered here so that it can be compared again once the new one has been
        // computed.
        string old = call.Form["User[old_password]"], password = call.Form["User[password]"], hash = manager.PasswordHash;
        if (manager.Email == "") throw new Refusal("Please enter your email address in the settings first: you log in with both.");
        if (password != call.Form["User[password_repeat]"]) throw new Refusal("Passwords doesn't match!");
        if (password.Length < ShortestPassword) throw new Refusal($"Your password needs at least {ShortestPassword} characters.");
        if (password.Length > LongestPassword) throw new Refusal($"Please use at most {LongestPassword} characters.");

        // Gives null if the old password doesn't match. With no password set, the old one isn't
        // asked for, which is how a first password is created.
        string? changed = Aside(() => hash == "" || Passwords.Matches(old, hash) ? Passwords.Hash(password) : null);
        // The second condition refuses the change if the stored hash is no longer the one that the
        // old password was checked against.
        if (changed == null || manager.PasswordHash != hash) throw new Refusal("The current password is wrong!");
        world.Managers.Change(manager).PasswordHash = changed;
        // This includes the session that made the call, so the manager has to log in again here
        // too.
        manager.Sessions.Clear();
        call.Manager = null;
        return new() { message = "Your password has been changed. Please log in with it!" };
    }

    ChangeRegionPopupData Regions(Manager manager) => world.Clubs[manager.ClubId].HasMoved
        ? new() { message = "Your team has found its home: it can move only once." }
        : new() { is_region_switch_allowed = true, countries_data = Countries.Create() };

    /// <summary>
    /// Moves the club for good: HasMoved is set together with the new place, and a refusal leaves
    /// the club as it was.
    /// </summary>
    _ResponseDataModel ChangeRegion(Manager manager, int region_id, string region_name)
    {
        var club = world.Clubs[manager.ClubId];
        if (club.HasMoved) throw new Refusal("Your team can move only once.");
        // The client sends no country, so each one is tried with the given ID and name, and the
        // first that yields a region wins. The club's country is then taken from that region.
        var region = Places.All.Select(country => Places.Region(country.id, region_id, region_name)).FirstOrDefault(region => region != null)
            ?? throw new Refusal("Please select your region!");
        (world.Clubs.Change(club).CountryId, club.RegionId, club.Region, club.HasMoved) = (region.country_id, region.id, region.name, true);
        return new() { message = $"Welcome to {region.name}!" };
    }
}
