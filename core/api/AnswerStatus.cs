namespace Vantrel.Core;

/// <summary>What has become of a request, where the game does more about it than to show the message.</summary>
public static class AnswerStatus
{
    public const string Success = "SUCCESS", Error = "ERROR";

    /// <summary>An achievement has been paid.</summary>
    public const string Processed = "PROCESSED";

    /// <summary>The manager has to hear of his new level first.</summary>
    public const string LevelReached = "MANAGER_LEVEL_UP";

    /// <summary>He has to join a league first, or to see what a match has brought.</summary>
    public const string LeagueAwaits = "FORCED_JOIN_LEAGUE", SummaryAwaits = "FORCED_MATCH_SUMMARY";

    /// <summary>The server answers nothing else for now: to games that are too old, or to anybody.</summary>
    public const string GameTooOld = "UPDATE_REQUIRED", UnderMaintenance = "SITE_UNDER_MAINTENANCE";

    /// <summary>The manager can't play there any more.</summary>
    public const string Expelled = "STATUS_DEACTIVATED";

    /// <summary>The server wants to know who somebody is: before he founds a club, or before his club plays in a league.</summary>
    public const string AccountWanted = "FAKE_AUTH", Guest = "GUEST_USER";

    /// <summary>An account of another network opens no club yet: it waits on this machine for a new one, or is just not known.</summary>
    public const string AccountKept = "DEVICE_AUTH_SAVED", SignupRequired = "SIGNUP_REQUIRED";

    /// <summary>An account of another network opens another club already.</summary>
    public const string FacebookTaken = "FACEBOOK_CONNECTED_WITH_ANOTHER_ACCOUNT", GoogleTaken = "GOOGLE_CONNECTED_WITH_ANOTHER_ACCOUNT";

    /// <summary>Why something couldn't be done.</summary>
    public const string
        NotLoggedIn = "NOT_LOGGED_IN", UserNameRefused = "USER_NAME_REFUSED", TeamNameRefused = "TEAM_NAME_REFUSED",
        EmailRefused = "EMAIL_REFUSED", PhoneNumberRefused = "PHONE_NUMBER_REFUSED",
        TooFewGlintcoins = "INSUFFICIENT_CREDITS", GlintcoinsRequired = "CREDITS_REQUIRED", TooManyCoachCards = "PERSONAL_COACH_CARD_LIMIT",
        MatchForfeited = "MATCH_FORFEITED", HasLeftLadder = "NEED_TO_REJOIN", HasLostLeague = "RECLAIM_LEAGUE", LeagueNotReady = "RETRY";
}
