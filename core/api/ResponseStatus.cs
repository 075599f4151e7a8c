namespace Vantrel.Core;

/// <summary>The response statuses that make the game do more than show a message.</summary>
public static class ResponseStatus
{
    public const string Success = "SUCCESS", Error = "ERROR";

    /// <summary>The reward for an achievement has been paid.</summary>
    public const string Processed = "PROCESSED";

    /// <summary>The manager must see the page about their new level first.</summary>
    public const string LevelReached = "MANAGER_LEVEL_UP";

    /// <summary>The manager must first join a league, or look at the summary of a match.</summary>
    public const string LeagueRequired = "FORCED_JOIN_LEAGUE", SummaryRequired = "FORCED_MATCH_SUMMARY";

    /// <summary>The server refuses all requests, because the game is too old or the server is being maintained.</summary>
    public const string UpdateRequired = "UPDATE_REQUIRED", UnderMaintenance = "SITE_UNDER_MAINTENANCE";

    /// <summary>The manager has been banned from the server.</summary>
    public const string Banned = "STATUS_DEACTIVATED";

    /// <summary>
    /// <see cref="AccountRequired"/> means that managers have to log in with Facebook or Google before they found a club, and <see cref="Guest"/>
    /// that this manager hasn't connected such an account yet.
    /// </summary>
    public const string AccountRequired = "FAKE_AUTH", Guest = "GUEST_USER";

    /// <summary>
    /// The manager's Facebook or Google account isn't connected to a club yet. With <see cref="AccountSaved"/>, the server connects it to
    /// the next club that is founded on this device.
    /// </summary>
    public const string AccountSaved = "DEVICE_AUTH_SAVED", SignupRequired = "SIGNUP_REQUIRED";

    /// <summary>The account that the manager wants to connect already belongs to another club.</summary>
    public const string FacebookTaken = "FACEBOOK_CONNECTED_WITH_ANOTHER_ACCOUNT", GoogleTaken = "GOOGLE_CONNECTED_WITH_ANOTHER_ACCOUNT";

    /// <summary>Reasons why a request was refused.</summary>
    public const string
        NotLoggedIn = "NOT_LOGGED_IN", UserNameRefused = "USER_NAME_REFUSED", TeamNameRefused = "TEAM_NAME_REFUSED",
        EmailRefused = "EMAIL_REFUSED", PhoneNumberRefused = "PHONE_NUMBER_REFUSED",
        TooFewGlintcoins = "INSUFFICIENT_CREDITS", GlintcoinsRequired = "CREDITS_REQUIRED", TooManyCoachCards = "PERSONAL_COACH_CARD_LIMIT",
        MatchForfeited = "MATCH_FORFEITED", HasLeftLadder = "NEED_TO_REJOIN", HasLostLeague = "RECLAIM_LEAGUE", LeagueNotReady = "RETRY";
}
