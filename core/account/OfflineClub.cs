namespace Vantrel.Core;

/// <summary>
/// A new manager's club until it is registered on the server. Methods that change it save it to disk before they return, so that
/// nothing is lost if the game is killed.
/// </summary>
public sealed class OfflineClub
{
    const string Key = "user_offline_data";

    readonly IPreferences preferences;
    readonly Dice dice;

    public OfflineClub(IPreferences preferences, Dice dice)
    {
        (this.preferences, this.dice) = (preferences, dice);
        // a manager who is signed in has a club on the server
        if (preferences.AuthToken == null) Data = Json.TryFromJson<UserOfflineData>(preferences.GetString(Key));
    }

    /// <summary>Null if the manager is signed in, or hasn't founded a club yet.</summary>
    public UserOfflineData? Data { get; private set; }

    void Save(UserOfflineData offlineData)
    {
        Data = offlineData;
        preferences.SetString(Key, offlineData.EncodeToJson());
        preferences.Save();
    }

    public void Delete()
    {
        Data = null;
        preferences.DeleteKey(Key);
        preferences.Save();
    }

    /// <summary>Founds a club, replacing any earlier one.</summary>
    public UserOfflineData Create(
        string userName, string teamName, int selectedRegionId, int selectedCountryId, string selectedLogoNumber,
        string selectedJerseyNumber, string selectedRegionName)
    {
        int hasNewDesignMatchPage = dice.Next(0, 2);
        var offlineData = new UserOfflineData
        {
            UserDetails = new()
            {
                UserName = userName, TeamName = teamName, Region = selectedRegionId, RegionName = selectedRegionName,
                CountryId = selectedCountryId, LogoNumber = selectedLogoNumber, SelectedJerseyNumber = selectedJerseyNumber,
                HasNewDesignMatchPage = hasNewDesignMatchPage,
            },
            PlayersList = StartingSquad.Create(),
            CurrentUserData = new()
            {
                UserName = userName, TeamName = teamName, ClubLogoUrl = "logo_" + selectedLogoNumber, ManagerLevel = 1,
                ReputationPoints = 10, PercentageForNextMrpLevel = 75, PointsForNextMrpLevel = 50,
                LeagueQualificationPending = true, CurrentBalance = 500_000, Networth = 15_000_000, CurrencyString = "$",
                HasNewDesignMatchPage = hasNewDesignMatchPage == 1,
            },
        };
        PlayerGenerator.CreatePlayers(offlineData, dice);
        offlineData.SetBattingAndBowlingStrength();
        Save(offlineData);
        return offlineData;
    }
}
