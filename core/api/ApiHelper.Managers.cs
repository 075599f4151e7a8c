/*
 * Builds the addresses of requests about the manager's own account, with paths that all start with
 * /user. Each method joins a fixed path to name/value pairs made from its arguments and returns a
 * new Address; no request is sent here, so the caller has to pass the result on. The methods share
 * no state and don't call each other, so the order of calls matters only to the server. The quoted
 * paths and keys are what the server sees, while method and argument names are local and can
 * differ from them. The other parts of this class follow the same pattern for other areas.
 */
namespace Vantrel.Core;

public static partial class ApiHelper
{
    public static Address allowedIosNotificationAndCreditsEarned(int user_id) => new("/user/allowedIosNotificationAndCreditsEarned", ("user_id", user_id));
    /// <summary>
    /// The argument is sent as action_taken, not under its own name, so renaming button_clicked
    /// changes nothing in the request, while changing the quoted key does.
    /// </summary>
    public static Address sendRateUsButtonClickedData(int button_clicked) => new("/user/appRatingOnManagerLevelUp", ("action_taken", button_clicked));
    public static Address createUniversalPopupForUnUpdatedApp() => new("/user/checkAndCreateAppUpdateUniversalPopup");
    public static Address checkWhetherToMarkQuatersTournamentPageVisit() => new("/user/checkWhetherToMarkQuatersTournamentPageVisit");
    public static Address FBConnect() => new("/user/facebookConnect");
    /// <summary>
    /// Pages through the list with limit and offset, both passed on unchecked:
    /// friendsDashboardActivity(20, 40) gives limit=20 and offset=40. Both are ints, so swapping
    /// them still compiles.
    /// </summary>
    public static Address friendsDashboardActivity(int limit, int offset) => new("/user/facebookFriends", ("limit", limit), ("offset", offset));
    public static Address followRequest(int team_id_to_be_followed) => new("/user/followRequest", ("team_id_to_be_followed", team_id_to_be_followed));
    public static Address getCheckListItems() => new("/user/getChecklistItems");
    public static Address friendsOfFriends(int limit, int offset) => new("/user/getFacebookFriendsOfFriends", ("limit", limit), ("offset", offset));
    /// <summary>
    /// The update_email flag is fixed at 1, so a caller can't ask for this connect without it.
    /// </summary>
    public static Address saveProgressViaGooglePlus() => new("/user/googleConnect", ("update_email", 1));
    public static Address getUserInvitation() => new("/user/invitation");
    public static Address checkIfFacebookConnected() => new("/user/isFacebookConnected");
    public static Address isUserDayOneRetained() => new("/user/isUserDayOneRetained");
    public static Address makeUserJoinQualifierLeague() => new("/user/makeUserJoinQualifierLeague");
    public static Address makeUserSkippedUserContactDetails() => new("/user/makeUserSkippedUserContactDetails");
    public static Address getLevelUpPopupData() => new("/user/managerLevelUp");
    public static Address markUserSawRequestReviewPopup() => new("/user/markUserSawRequestReviewPopup");
    public static Address settingsPageData() => new("/user/newSettings");
    public static Address userEditProfileUpdate() => new("/user/newUpdate");
    public static Address rateUsMyTaskClicked() => new("/user/rateUsMyTaskClicked");
    public static Address reclaimLeaguePosition() => new("/user/reclaimLeaguePosition");
    /// <summary>
    /// Both arguments are strings, so the compiler won't notice if they are swapped. The device id
    /// comes from the caller here, unlike the session addresses that attach Parameter.DeviceId.
    /// </summary>
    public static Address registerUserPushDevice(string registration_id, string device_id) =>
        new("/user/registerDevice", ("registration_id", registration_id), ("device_id", device_id));
    public static Address skipLevelUpFeedback() => new("/user/skipLevelUpFeedback");
    public static Address storeUserContactDetails() => new("/user/storeUserContactDetails");
    public static Address notifyServerOfAppRating() => new("/user/submitAppRating");
    public static Address unfollowRequest(int team_id_to_be_unfollowed) => new("/user/unfollowRequest", ("team_id_to_be_unfollowed", team_id_to_be_unfollowed));
    public static Address getUserPopups() => new("/user/unityPopups");
    /// <summary>
    /// No password is part of this address, because the method takes no arguments and adds no
    /// pairs.
    /// </summary>
    public static Address updatePassword() => new("/user/updatePassword");
    public static Address updateTutorialJStep(int step) => new("/user/updateTutorialJStep", ("step", step));
    /// <summary>
    /// Steps are identified here by a title string, whereas updateTutorialJStep sends a number to a
    /// different path, so the two can't stand in for each other.
    /// </summary>
    public static Address updateOnboardingStep(string step_title) => new("/user/updateUnityOnboardingStep", ("step_title", step_title));
    public static Address updateAchievementTitle(string title) => new("/user/updateUserTitleOnAchievementSelection", ("selected_title", title));
    public static Address friendsInvite(int limit, int offset) => new("/user/usersFriends", ("limit", limit), ("offset", offset));

    public static Address buyIngameOffer(int id) => new("/user/buyIngameOffer", ("id", id));
    public static Address buyPlayerForCredits() => new("/user/buyPlayerForCredits");
    public static Address getUserApplicableOffer() => new("/user/checkAndCreateUserApplicableOffer");
    public static Address resetOfferExpiry(int offer_id) => new("/user/checkAndStoreOfferExpiry", ("offer_id", offer_id));
    public static Address resetVictoryPackExpiry() => new("/user/checkAndStoreVictoryPackExpiryDate");
    /// <summary>
    /// The path asks about a match win kit although the method speaks of a chest. Its spelling is
    /// part of the request, so tidying it here alone would address a different path.
    /// </summary>
    public static Address getDashboardChestData() => new("/user/checkIfMatchWinKitAvailaible");
    public static Address claimPlayerForInvites() => new("/user/claimPlayerForInvites");
    public static Address collectCreditsForVideoWatch(string video_network) => new("/user/collectCreditsForVideoWatch", ("video_network", video_network));
    public static Address collectMRPForFBButtonClick(string type) => new("/user/collectMRPForFBButtonClick", ("type", type));
    public static Address collectMRPForVideoWatch(string video_network) => new("/user/collectMRPForVideoWatch", ("video_network", video_network));
    /// <summary>
    /// Claims quest points by type. The quest chest is claimed through dailyQuestClaimChest, which
    /// uses a /chest path and a card package id instead.
    /// </summary>
    public static Address dailyQuestClaimPoints(string type) => new("/user/collectQuestsPoints", ("type", type));
    public static Address collectDailyKit() => new("/user/collectUserDailyReward");
    public static Address creditsPageUrl() => new("/user/creditsDisplayData");
    /// <summary>
    /// Takes the same video_network key as the credits and MRP variants above, so the path alone
    /// decides which reward is requested.
    /// </summary>
    public static Address collectBonusRewardsForVideoWatch(string video_network) => new("/user/dailyRewardBonusClaim", ("video_network", video_network));
    public static Address getWeeklyDailyLoginRewards() => new("/user/fetchRewardsForWeek");
    public static Address getDailyLoginData() => new("/user/getDailyRewardData");
    public static Address getFreeGlintcoinsData() => new("/user/getFreeCreditsData");
    public static Address dailyQuest() => new("/user/getQuestDetails");
    public static Address oneStopPageOfferUrl() => new("/user/getShopDetails");
    public static Address giftCredits() => new("/user/giftCreditsFromAccount");
    public static Address getGymPageData() => new("/user/gymPageData");
    /// <summary>
    /// The quantity goes out as given, with no check for zero or negative values, so any limit has
    /// to be applied before or after this call.
    /// </summary>
    public static Address purchasePowerups(int powerup_quantity) => new("/user/purchasePowerupsUsingCredits", ("powerup_quantity", powerup_quantity));
    public static Address collectRewardsOfRewardedVideoInMyTask() => new("/user/updateWatchedAtInRewardedVideoLog");
}
