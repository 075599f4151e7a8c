/*
 * Answers the requests of the settings page for the manager who sends them. The constructor ties
 * ApiHelper calls to private handlers, which receive the manager and, where needed, the call's
 * arguments. A handler that can't accept a request throws a Refusal with a message; otherwise it
 * returns the page's data or a short response. Limits that the page shows as flags are checked
 * again by the handlers that make the change. ChangePassword works in two steps: it hashes in the
 * background, then checks the manager's state again before it stores anything.
 */
namespace Vantrel.Server;

/// <summary>
/// The operations of the settings page: the manager's profile and password, and the team's name and region.
/// </summary>
sealed class AccountEndpoints : Endpoints
{
    /// <summary>
    /// Upper limit for a new password, in the unit of PublicTexts.CheckLength; the lower one is
    /// SettingsData.MinPasswordLength.
    /// </summary>
    const int MaxPasswordLength = 200;

    /// <summary>The number of real days after joining in which a manager can rename the club at any time.</summary>
    const int DaysToRename = 6;

    public AccountEndpoints(World world)
        : base(world)
    {
        Map(ApiHelper.GetSettings).To(ShowSettings);
        // The handler takes nothing but the manager: the name of the form entry says which field
        // changes, so UpdateField reads both name and value from the form.
        Map(() => ApiHelper.UpdateProfileField("", "")).To(UpdateField);
        Map(ApiHelper.UpdatePassword).To(ChangePassword);
        Map(ApiHelper.UpdateAchievementTitle).To(ChangeTitle);
        Map(ApiHelper.GetChangeRegionPopupData).To(ShowRegions);
        Map((int id, string name) => ApiHelper.ChangeRegion(id, name)).To(ChangeRegion);
    }

    /// <summary>
    /// CanRename is shared with RenameClub, but the once-only rules for the manager's name and the
    /// region are written out both here and in ChangeName, ChangeRegion and ShowRegions. If they
    /// drift apart, the page offers something that is then refused.
    /// </summary>
    SettingsData ShowSettings(Manager manager)
    {
        var club = ClubOf(manager);
        bool hasPassword = manager.PasswordHash != "";
        // Made into a list because it is used twice: for the flag and for the choices.
        List<string> titles = [.. manager.Achievements.Titles.Select(title => title.Title)];
        return new()
        {
            // without a password or a connected account, the manager couldn't log in again
            CanLogOut = hasPassword || manager.IsConnected,
            IsFacebookConnected = manager.FacebookId != "",
            IsGoogleConnected = manager.GoogleId != "",
            HasPassword = hasPassword,
            CanChangeUserName = !manager.HasChangedName,
            CanChangeTeamName = CanRename(manager),
            CanChangeRegion = !club.HasChangedRegion,
            HasAchievementTitles = titles.Count > 0,
            ShowRateUsButton = World.Options.HasOperator,
            ContactDetails = World.Options.HasOperator ? World.Contacts.DetailsOf(manager) : null,
            Countries = Countries.Create(),
            TeamRegionChangeCountriesList = Countries.Create(),
            CurrentTeamRegionName = club.Region,
            TeamCountryId = club.CountryId,
            TeamRegionId = club.RegionId,
            UserFields = new()
            {
                FirstName = manager.Profile.FirstName,
                LastName = manager.Profile.LastName,
                Email = manager.Email,
                Gender = manager.Profile.Gender,
                College = manager.Profile.College,
                City = manager.Profile.City,
                CountryId = manager.Profile.CountryId,
                UserName = manager.Name,
                TeamName = club.Name,
                AchievementTitles = titles,
                AchievementTitle = manager.Title,
            },
            TeamFields = new() { TeamName = club.Name },
            UserPreferenceFields = manager.Profile.Preferences,
            HasDeviceDescription = manager.Device != "",
        };
    }

    ApiResponse ChangeTitle(Manager manager, string name)
    {
        // Looks only among the manager's own titles, with an exact comparison, so different
        // capitals are refused too.
        var title = manager.Achievements.Titles.FirstOrDefault(title => title.Title == name)
            ?? throw new Refusal("You haven't earned that title yet.");
        // The profile keeps the title's ID, not its text. The lookup comes first, so a refused
        // title changes nothing.
        World.Managers.Edit(manager).Profile.TitleId = title.Id;
        return new() { Message = $"Your new title: {title.Title}" };
    }

    /// <summary>
    /// Saves one field per request. Fields with rules of their own go to a helper, and names not
    /// listed here are tried as preferences.
    /// </summary>
    ApiResponse UpdateField(Manager manager)
    {
        var profile = World.Managers.Edit(manager).Profile;
        // Deconstructs the form's single entry: its key is the field to change, its value the new
        // content.
        var (field, value) = Call.Form.Only;
        switch (field)
        {
            case ProfileField.FirstName:
                profile.FirstName = CleanText(value);
                break;
            case ProfileField.LastName:
                profile.LastName = CleanText(value);
                break;
            case ProfileField.College:
                profile.College = CleanText(value);
                break;
            case ProfileField.City:
                profile.City = CleanText(value);
                break;
            case ProfileField.Gender:
                // Anything but these two exact spellings is stored as empty, so "male" clears the
                // field instead of being refused.
                profile.Gender = value is "MALE" or "FEMALE" ? value : "";
                break;
            case ProfileField.CountryId:
                profile.CountryId = Fields.ParseNumber(value);
                break;
            case ProfileField.Email:
                // Trimmed here because ChangeEmail checks and stores the address exactly as it
                // gets it.
                ChangeEmail(manager, value.Trim());
                break;
            case ProfileField.UserName:
                ChangeName(manager, value);
                break;
            case ProfileField.TeamName:
                RenameClub(manager, value);
                break;
            default:
                // Preferences are stored as 1 or 0, and only "1" switches one on: "true" or an
                // empty value gives 0.
                SetPreference(profile.Preferences, field, value == "1" ? 1 : 0);
                break;
        }
        return new() { Message = "Saved!" };
    }

    /// <summary>
    /// Stores the address only if FindEmailProblem returns null; otherwise its text becomes the
    /// refusal. The manager is passed along with the address. UpdateField has already called Edit.
    /// </summary>
    void ChangeEmail(Manager manager, string email)
    {
        if (World.Names.FindEmailProblem(email, manager) is { } problem)
            throw new Refusal(problem);
        manager.Email = email;
    }

    void ChangeName(Manager manager, string newName)
    {
        World.PublicTexts.EnsureNotSilenced(manager);
        if (manager.HasChangedName)
            throw new Refusal("You can only change your name once.");
        // Comes after both checks, so a silenced manager, or one whose change is used up, claims
        // no name.
        string name = World.Names.ClaimForManager(newName, manager, World.IsMember(manager));
        // a manager can change their name once, and entering the same name again doesn't count
        manager.HasChangedName = name != manager.Name;
        // Has to follow the comparison above: assigned earlier, the names would always be equal
        // and the single change would never be used up.
        manager.Name = name;
    }

    void RenameClub(Manager manager, string newName)
    {
        World.PublicTexts.EnsureNotSilenced(manager);
        // Outside the break, the comparison is strict: with DaysToRename at 6, renaming ends at
        // the very moment six days after JoinedAt.
        if (!CanRename(manager))
            throw new Refusal(Refusals.OnlyInSeasonBreak);
        var club = ClubOf(manager);
        // The claim is evaluated first, and the name it returns is the one that Rename gets.
        World.ClubRenaming.Rename(club, World.Names.ClaimForClub(newName, club));
    }

    /// <summary>
    /// Whether the club can be renamed. After the first few days, this is only possible in the break between seasons,
    /// because names in the tables should be stable.
    /// </summary>
    bool CanRename(Manager manager) =>
        World.Seasons.IsBreak || World.Clock.Unix < manager.JoinedAt + DaysToRename * WorldClock.Day;

    /// <summary>
    /// The length is checked before trimming, so spaces at the ends count towards the limit.
    /// </summary>
    static string CleanText(string value)
    {
        PublicTexts.CheckLength(value, TextLimits.ProfileText);
        return value.Trim();
    }

    /// <summary>
    /// The last stop for a field name: what matches no case here is refused, so a new preference
    /// needs its own case.
    /// </summary>
    static void SetPreference(UserPreferences preferences, string field, int value)
    {
        switch (field)
        {
            case ProfileField.MailSubscription:
                preferences.MailSubscription = value;
                break;
            case ProfileField.UnsubscribeAdsPreference:
                preferences.UnsubscribeAdsPreference = value;
                break;
            case ProfileField.AllowFacebookIdRequest:
                preferences.AllowFacebookIdRequest = value;
                break;
            case ProfileField.AllowWhatsappIdRequest:
                preferences.AllowWhatsappIdRequest = value;
                break;
            case ProfileField.HideOnlineStatus:
                preferences.HideOnlineStatus = value;
                break;
            case ProfileField.HidePicture:
                preferences.HidePicture = value;
                break;
            case ProfileField.ShowBrandSponsorship:
                preferences.ShowBrandSponsorship = value;
                break;
            default:
                throw new Refusal("This can't be changed.");
        }
    }

    /// <summary>
    /// Sets or changes the password. If the manager has no password yet, <paramref name="old"/> is ignored.
    /// </summary>
    ApiResponse ChangePassword(Manager manager, string old, string password, string repeated)
    {
        // Runs before an attempt is counted, so a mistyped repetition or a short password doesn't
        // count as a guess.
        CheckNewPassword(manager, password, repeated);
        // Kept for both background steps: the old password is compared with this hash, and the
        // second step uses it to notice a change in between.
        string oldHash = manager.PasswordHash;
        bool hadPassword = oldHash != "";
        // Capitals in the address make no difference to the key under which attempts are counted.
        // It is computed once, so that beginning and confirming use the same key.
        string account = manager.Email.ToUpperInvariant();
        // Setting a first password involves no guess, so nothing is counted then.
        if (hadPassword)
            World.PasswordGuesses.BeginAttempt(Call, account);
        return RunInBackground(
            () =>
            {
                // Works only with values captured beforehand. A wrong old password gives null,
                // which the second step turns into the refusal, and the new password isn't hashed
                // for nothing.
                bool isAllowed = !hadPassword || Passwords.Matches(old, oldHash);
                return isAllowed ? Passwords.Hash(password) : null;
            },
            newHash =>
            {
                // the password may have been changed on another device in the meantime
                if (newHash == null || manager.PasswordHash != oldHash)
                    throw new Refusal("The current password is wrong!");
                // Reached only when the old password matched and the stored hash is still the
                // same.
                if (hadPassword)
                    World.PasswordGuesses.ConfirmAttempt(Call, account);
                return StorePassword(manager, newHash);
            }
        );
    }

    static void CheckNewPassword(Manager manager, string password, string repeated)
    {
        // The address is checked first because a password without one couldn't be used to log in.
        if (manager.Email == "")
            throw new Refusal("Please enter your e-mail address in the settings first: you need it to log in.");
        if (password != repeated)
            throw new Refusal(Refusals.PasswordsDiffer);
        if (password.Length < SettingsData.MinPasswordLength)
            throw new Refusal(Refusals.PasswordTooShort);
        PublicTexts.CheckLength(password, MaxPasswordLength);
    }

    /// <summary>
    /// Stores a new password. If there was another one, all sessions end, so that anybody who knows the old password is
    /// signed out.
    /// </summary>
    ApiResponse StorePassword(Manager manager, string hash)
    {
        // Has to be read before the new hash is stored, or a first password would look like a
        // changed one and end the sessions.
        bool hadPassword = manager.PasswordHash != "";
        World.Managers.Edit(manager).PasswordHash = hash;
        if (!hadPassword)
            return new() { Message = "Your club is safe. From now on, log in with this password." };
        manager.Sessions.Clear();
        // The current request loses its manager too, as its session is among those just cleared.
        Call.Manager = null;
        return new() { Message = "Password changed. Please log in with the new one!" };
    }

    /// <summary>
    /// Sends the country list only while the move is unused; otherwise just the message.
    /// </summary>
    RegionChangeData ShowRegions(Manager manager) =>
        ClubOf(manager).HasChangedRegion
            ? new() { Message = "Your team has already moved to another region. It can only move once." }
            : new() { CanChangeRegion = true, CountriesData = Countries.Create() };

    ApiResponse ChangeRegion(Manager manager, int regionId, string regionName)
    {
        var club = ClubOf(manager);
        if (club.HasChangedRegion)
            throw new Refusal("Your team can only move once.");
        // Countries are searched lazily in order, and the first one with a matching region ends
        // the search. If none matches, the request is refused.
        var region = Places
            .AllCountries.Select(country => Places.FindRegion(country.Id, regionId, regionName))
            .FirstOrDefault(region => region != null)
            ?? throw new Refusal("Please select your region!");
        // Choosing the present region is refused before HasChangedRegion is set, so it doesn't use
        // up the only move.
        bool isSameRegion = region.CountryId == club.CountryId && region.Name == club.Region;
        if (isSameRegion)
            throw new Refusal(Refusals.ClubAlreadyThere);
        // Country, region ID and region name change together, since ShowSettings reports all
        // three.
        World.Clubs.Edit(club);
        club.CountryId = region.CountryId;
        club.RegionId = region.Id;
        club.Region = region.Name;
        club.HasChangedRegion = true;
        return new() { Message = $"Welcome to {region.Name}!" };
    }
}
