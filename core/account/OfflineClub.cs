namespace Vantrel.Core;

/// <summary>
/// Keeps a new manager's club on this machine until it is registered on the server. Methods that change the club save
/// it to disk before they return, so that nothing is lost if the game is killed.
/// </summary>
public sealed class OfflineClub
{
    const string Key = "user_offline_data";

    readonly IPreferences preferences;
    readonly Dice dice;

    public OfflineClub(IPreferences preferences, Dice dice)
    {
        this.preferences = preferences;
        this.dice = dice;
        // the club of a signed-in manager is on the server, so there is nothing to load
        if (preferences.AuthToken == null)
            Data = Json.TryFromJson<OfflineClubData>(preferences.GetString(Key));
    }

    /// <summary>Null if the manager is signed in, or hasn't founded a club yet.</summary>
    public OfflineClubData? Data { get; private set; }

    void Save(OfflineClubData offlineData)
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
    public OfflineClubData Create(
        string managerName,
        string teamName,
        int selectedRegionId,
        int selectedCountryId,
        string selectedLogoNumber,
        string selectedShirtNumber,
        string selectedRegionName
    )
    {
        var details = new FoundingDetails
        {
            UserName = managerName,
            TeamName = teamName,
            RegionId = selectedRegionId,
            RegionName = selectedRegionName,
            CountryId = selectedCountryId,
            LogoNumber = selectedLogoNumber,
            ShirtType = selectedShirtNumber,
            HasNewDesignMatchPage = dice.Next(0, 2),
        };
        var club = new OfflineClubData
        {
            FoundingDetails = details,
            PlayersList = StartingSquad.Create(),
            CurrentUserData = CreateManager(details),
        };
        PlayerGenerator.CreatePlayers(club, dice);
        club.SetBattingAndBowlingStrength();
        Save(club);
        return club;
    }

    /// <summary>The manager's data as the server would send it, with the money and points that a club starts with.</summary>
    static CurrentUserData CreateManager(FoundingDetails details) =>
        new()
        {
            UserName = details.UserName,
            TeamName = details.TeamName,
            ClubLogoUrl = "logo_" + details.LogoNumber,
            ManagerLevel = 1,
            ReputationPoints = 10,
            LevelProgressPercentage = 75,
            PointsToNextLevel = 50,
            LeagueQualificationPending = true,
            Money = 500_000,
            NetWorth = 15_000_000,
            CurrencySymbol = "$",
            HasNewDesignMatchPage = details.HasNewDesignMatchPage == 1,
        };
}
