namespace Vantrel.Server;

/// <summary>
/// The operations of the settings page: the manager's profile and password, and the team's name and region.
/// </summary>
sealed class AccountEndpoints : Endpoints
{
    const int MaxPasswordLength = 200;

    /// <summary>The number of real days after joining in which a manager can rename the club at any time.</summary>
    const int DaysToRename = 6;

    public AccountEndpoints(World world)
        : base(world)
    {
        Map(ApiHelper.GetSettings).To(Settings);
        Map(() => ApiHelper.UpdateProfileField("", "")).To(Update);
        Map(ApiHelper.UpdatePassword).To(ChangePassword);
        Map(ApiHelper.UpdateAchievementTitle).To(ChangeTitle);
        Map(ApiHelper.GetChangeRegionPopupData).To(Regions);
        Map((int id, string name) => ApiHelper.ChangeRegion(id, name)).To(ChangeRegion);
    }

    SettingsData Settings(Manager manager)
    {
        var club = ClubOf(manager);
        bool hasPassword = manager.PasswordHash != "";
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
            ContactDetails = World.Options.HasOperator ? World.Contacts.Of(manager) : null,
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
        var title = manager.Achievements.Titles.FirstOrDefault(title => title.Title == name)
            ?? throw new Refusal("You haven't earned that title yet.");
        World.Managers.Edit(manager).Profile.TitleId = title.Id;
        return new() { Message = $"Your new title: {title.Title}" };
    }

    ApiResponse Update(Manager manager)
    {
        var profile = World.Managers.Edit(manager).Profile;
        var club = ClubOf(manager);
        var (field, value) = Call.Form.Only;
        switch (field)
        {
            case ProfileField.FirstName:
                profile.FirstName = Text(value);
                break;
            case ProfileField.LastName:
                profile.LastName = Text(value);
                break;
            case ProfileField.College:
                profile.College = Text(value);
                break;
            case ProfileField.City:
                profile.City = Text(value);
                break;
            case ProfileField.Gender:
                profile.Gender = value is "MALE" or "FEMALE" ? value : "";
                break;
            case ProfileField.CountryId:
                profile.CountryId = Fields.ParseNumber(value);
                break;
            case ProfileField.Email:
                manager.Email = EmailFor(manager, value.Trim());
                break;
            case ProfileField.UserName:
                if (manager.HasChangedName)
                    throw new Refusal("You can only change your name once.");
                string name = World.Names.ClaimForManager(value, manager, World.IsMember(manager));
                // a manager can change their name once, and entering the same name again doesn't count
                manager.HasChangedName = name != manager.Name;
                manager.Name = name;
                break;
            case ProfileField.TeamName:
                if (!CanRename(manager))
                    throw new Refusal(Refusals.OnlyInSeasonBreak);
                World.ClubRenaming.Rename(club, World.Names.ClaimForClub(value, club));
                break;
            default:
                Switch(profile.Preferences, field, value == "1" ? 1 : 0);
                break;
        }
        return new() { Message = "Saved!" };
    }

    /// <summary>
    /// Whether the club can be renamed. After the first few days, this is only possible in the break between seasons,
    /// because names in the tables should be stable.
    /// </summary>
    bool CanRename(Manager manager) =>
        World.Seasons.IsBreak || World.Clock.Unix < manager.JoinedAt + DaysToRename * WorldClock.Day;

    static string Text(string value)
    {
        PublicTexts.CheckLength(value, TextLimits.ProfileText);
        return value.Trim();
    }

    string EmailFor(Manager manager, string email) =>
        World.Names.ProblemOfEmail(email, manager) is { } problem ? throw new Refusal(problem) : email;

    static void Switch(UserPreferences preferences, string field, int value)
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
    /// Sets or changes the password. A change ends all sessions, so that anybody who knows the old password is signed
    /// out. If the manager has no password yet, <paramref name="old"/> is ignored.
    /// </summary>
    ApiResponse ChangePassword(Manager manager, string old, string password, string repeated)
    {
        string hash = manager.PasswordHash;
        if (manager.Email == "")
            throw new Refusal("Please enter your e-mail address in the settings first: you need it to log in.");
        if (password != repeated)
            throw new Refusal(Refusals.PasswordsDiffer);
        if (password.Length < SettingsData.MinPasswordLength)
            throw new Refusal(Refusals.PasswordTooShort);
        PublicTexts.CheckLength(password, MaxPasswordLength);

        string account = manager.Email.ToUpperInvariant();
        if (hash != "")
            World.PasswordGuesses.BeginAttempt(Call, account);
        return RunInBackground(
            () => hash == "" || Passwords.Matches(old, hash) ? Passwords.Hash(password) : null,
            changed =>
            {
                if (changed == null || manager.PasswordHash != hash)
                    throw new Refusal("The current password is wrong!");
                if (hash != "")
                    World.PasswordGuesses.ConfirmAttempt(Call, account);
                World.Managers.Edit(manager).PasswordHash = changed;
                if (hash == "")
                    return new ApiResponse { Message = "Your club is safe. From now on, log in with this password." };
                manager.Sessions.Clear();
                Call.Manager = null;
                return new ApiResponse { Message = "Password changed. Please log in with the new one!" };
            }
        );
    }

    RegionChangeData Regions(Manager manager) =>
        ClubOf(manager).HasChangedRegion
            ? new() { Message = "Your team has already moved to another region. It can only move once." }
            : new() { CanChangeRegion = true, CountriesData = Countries.Create() };

    ApiResponse ChangeRegion(Manager manager, int regionId, string regionName)
    {
        var club = ClubOf(manager);
        if (club.HasChangedRegion)
            throw new Refusal("Your team can only move once.");
        var region = Places
            .AllCountries.Select(country => Places.Region(country.Id, regionId, regionName))
            .FirstOrDefault(region => region != null)
            ?? throw new Refusal("Please select your region!");
        if ((region.CountryId, region.Name) == (club.CountryId, club.Region))
            throw new Refusal(Refusals.ClubAlreadyThere);
        World.Clubs.Edit(club).CountryId = region.CountryId;
        club.RegionId = region.Id;
        club.Region = region.Name;
        club.HasChangedRegion = true;
        return new() { Message = $"Welcome to {region.Name}!" };
    }
}
