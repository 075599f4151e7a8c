namespace Vantrel.Server;

/// <summary>Somebody who runs a club: a player with an account, or the computer.</summary>
sealed class Manager : Entity
{
    public string Name = "";
    public int ClubId;
    public bool IsComputer;

    /// <summary>The real Unix time.</summary>
    public long JoinedAt;

    /// <summary>Empty until he has chosen them. Without them he can only be signed in where he has signed up.</summary>
    public string Email = "", PasswordHash = "";

    /// <summary>Where he is signed in.</summary>
    public List<Session> Sessions = [];

    /// <summary>Opens the account again while the answer to its founder may have been lost.</summary>
    public string FoundersMark = "";

    public Profile Profile = new();
    public bool HasChangedName;

    /// <summary>What his actions have earned him; his level comes from it.</summary>
    public int Reputation;
    public int Glintcoins;

    /// <summary>Days on which he has come by, running, and the last of them: a number of days of the real calendar.</summary>
    public int DaysInARow, LastDay;

    public FiveOverRecord FiveOvers = new();

    /// <summary>The last day on which he has done something that counts.</summary>
    public DayBook Today = new();

    /// <summary>When his club became his, on the world's clock.</summary>
    public long TookOverAt;
}

/// <summary>What a manager tells of himself.</summary>
sealed class Profile
{
    public string FirstName = "", LastName = "", Gender = "", College = "", City = "";
    public int CountryId;
    public UserPreferences Preferences = new();
}
