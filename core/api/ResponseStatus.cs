namespace Vantrel.Core;

/// <summary>The response statuses that make the game do more than show a message.</summary>
public static class ResponseStatus
{
    public const string Success = "SUCCESS";
    public const string Error = "ERROR";

    /// <summary>The reward for an achievement has been paid.</summary>
    public const string Processed = "PROCESSED";

    /// <summary>The manager must see the page about their new level first.</summary>
    public const string LevelReached = "MANAGER_LEVEL_UP";

    /// <summary>The manager must first join a league, or look at the summary of a match.</summary>
    public const string LeagueRequired = "FORCED_JOIN_LEAGUE";
    public const string SummaryRequired = "FORCED_MATCH_SUMMARY";

    /// <summary>
    /// The server refuses all requests, because the game is too old or the server is being maintained.
    /// </summary>
    public const string UpdateRequired = "UPDATE_REQUIRED";
    public const string UnderMaintenance = "SITE_UNDER_MAINTENANCE";

    /// <summary>The manager has been banned from the server.</summary>
    public const string Banned = "STATUS_DEACTIVATED";

    /// <summary>
    /// <see cref="AccountRequired"/> means that managers have to log in with Facebook or Google before they found a
    /// club, and <see cref="Guest"/> that this manager hasn't connected such an account yet.
    /// </summary>
    public const string AccountRequired = "FAKE_AUTH";
    public const string Guest = "GUEST_USER";

    /// <summary>
    /// The manager's Facebook or Google account isn't connected to a club yet. With <see cref="AccountSaved"/>, the
    /// server connects it to the next club that is founded on this device.
    /// </summary>
    public const string AccountSaved = "DEVICE_AUTH_SAVED";
    public const string SignupRequired = "SIGNUP_REQUIRED";

    /// <summary>The account that the manager wants to connect already belongs to another club.</summary>
    public const string FacebookTaken = "FACEBOOK_CONNECTED_WITH_ANOTHER_ACCOUNT";
    public const string GoogleTaken = "GOOGLE_CONNECTED_WITH_ANOTHER_ACCOUNT";

    /// <summary>Reasons why a request was refused.</summary>
    public const string NotLoggedIn = "NOT_LOGGED_IN";
    public const string UserNameRefused = "USER_NAME_REFUSED";
    public const string TeamNameRefused = "TEAM_NAME_REFUSED";
    public const string EmailRefused = "EMAIL_REFUSED";
    public const string PhoneNumberRefused = "PHONE_NUMBER_REFUSED";
    public const string TooFewGlintcoins = "INSUFFICIENT_CREDITS";
    public const string GlintcoinsRequired = "CREDITS_REQUIRED";
    public const string TooManyCoachCards = "PERSONAL_COACH_CARD_LIMIT";
    public const string MatchForfeited = "MATCH_FORFEITED";
    public const string HasLeftLadder = "NEED_TO_REJOIN";
    public const string HasLostLeague = "RECLAIM_LEAGUE";
    public const string LeagueNotReady = "RETRY";
}
