/*
 * Builds the addresses for signing up, logging in and out, linking accounts and moving through the
 * tutorial. Some early session requests attach Parameter.DeviceId themselves, so callers of those
 * don't pass a device. The login methods carry no credentials in their arguments, and no session
 * state is held here.
 */
namespace Vantrel.Core;

public static partial class ApiHelper
{
    public static Address landingPageNotLoggedIn() => new("/session/checkSignupForDevice");
    public static Address getCountriesList() => new("/session/countries");
    /// <summary>
    /// The timestamp is in seconds and must fit an int; a value in milliseconds for the present day
    /// would overflow one.
    /// </summary>
    public static Address signup(int local_timestamp_in_seconds) => new("/session/create", ("user_phones_time_stamp", local_timestamp_in_seconds));
    /// <summary>
    /// Unlinking goes through /session, while connecting an account also has /user paths in this
    /// class, so the two directions don't share a prefix.
    /// </summary>
    public static Address DeLinkFB() => new("/session/delinkFacebook");
    public static Address DeLinkGoogle() => new("/session/delinkGoogle");
    public static Address fakeAuthViaFBConnect() => new("/session/deviceFacebookConnect");
    public static Address fakeAuthViaGooglePlus() => new("/session/deviceGoogleConnect");
    public static Address FBLoginUrl() => new("/session/facebook");
    public static Address GooglePlusLoginUrl() => new("/session/googleSignIn");
    public static Address initializeUserAndMarkTutorialCompleted() => new("/session/initializeOnlineUserAndMarkTutorialCompleted");
    public static Address initializeWithoutLeagueJoinUserAndMarkTutorialCompleted() => new("/session/initializeWithoutLeagueJoinUserAndMarkTutorialCompleted");
    public static Address captureSignupReferrer() => new("/session/install");
    public static Address loginUrl() => new("/session/login");
    public static Address logout() => new("/session/logout");
    /// <summary>
    /// Parameter.DeviceId is given without a value, unlike the name/value pairs elsewhere; the
    /// caller has nothing to fill in.
    /// </summary>
    public static Address firstVisitSignup() => new("/session/newSignup", Parameter.DeviceId);
    public static Address offlineTutorialEndPoint() => new("/session/offlineOnboardingEndPoint");
    public static Address forgotPasswordUrl() => new("/session/resetPassword");
    public static Address sendUserGeographicLocation() => new("/session/sendUserGeographicLocation", Parameter.DeviceId);
    /// <summary>
    /// The initializer sets the Geolocation host, and without it the request would no longer be
    /// aimed at that service. This is the one address in the class that uses that host.
    /// </summary>
    public static Address callGeoPluginApi() => new("") { Host = ApiHost.Geolocation };
    /// <summary>
    /// Despite its name, this goes to updateUserDetails; the path called newSignup belongs to
    /// firstVisitSignup above. Check the path before swapping one for the other.
    /// </summary>
    public static Address newSignup() => new("/session/updateUserDetails", Parameter.DeviceId);
    public static Address validateContractSigning() => new("/session/validateContractSigning");

    public static Address completeTutorial(bool is_using_guest_signup) => new("/tutorial/completeTutorial", ("is_using_guest_signup", is_using_guest_signup));
    public static Address giveFakeMatchMrpReward() => new("/tutorial/fakeMatchPointsReward");
    public static Address fakeMatchSummaryReward() => new("/tutorial/fakeMatchSummaryRewards");
    public static Address getCaptainProfileUrl() => new("/tutorial/getCaptainDetails");
    public static Address markUnityMiniTutorialSeen(string mini_tutorial_type) =>
        new("/tutorial/markUnityMiniTutorialSeen", ("mini_tutorial_type", mini_tutorial_type));
    public static Address getTournamentData() => new("/tutorial/tournamentPage");
    /// <summary>
    /// Ending a local simulation is reported as a tutorial match level update, and the match is
    /// identified by its type, not by a number.
    /// </summary>
    public static Address endLocalSimulation(string match_type) => new("/tutorial/updateTutorialMatchLevel", ("match_type", match_type));
}
