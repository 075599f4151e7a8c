/*
 * Builds the addresses for site-wide features: leaderboards, the game manual, chat, popups,
 * support queries and search, plus the bookmarks. Methods return an Address and hold no state, so
 * list positions and the current chat box have to be kept by the caller. One method drops its pair
 * when there is no value to send; the others send what they are given.
 */
namespace Vantrel.Core;

public static partial class ApiHelper
{
    public static Address dashboardAllianceLeaderboard() => new("/site/dashboardAllianceLeaderboard");
    public static Address dashboardGlobalRankLeaderboard(int region) => new("/site/dashboardGlobalRankLeaderboard", ("region", region));
    public static Address dashboardNetworthLeaderboard(int region) => new("/site/dashboardNetworthLeaderboard", ("region", region));
    public static Address getGameManualData() => new("/site/gameManual");
    public static Address getGameManualCategoryData(int id) => new("/site/gameManualCategory", ("id", id));
    public static Address getSpecificChatBox(int chat_box_id, int offset) => new("/site/getChatBoxData", ("chat_box_id", chat_box_id), ("offset", offset));
    /// <summary>
    /// The chat box goes out as req_chat_box_id, whereas getSpecificChatBox uses chat_box_id, so
    /// the two keys aren't interchangeable.
    /// </summary>
    public static Address getConversationList(int custom_chat_box_id) => new("/site/getConversationList", ("req_chat_box_id", custom_chat_box_id));
    public static Address getDashboardGlobalChatBarData() => new("/site/getDashboardGlobalChatBarData");
    public static Address getGlobalChatBox() => new("/site/getGlobalChat");
    public static Address getUniversalPopupDetails() => new("/site/getPopupsData");
    public static Address getUserActiveQueries() => new("/site/getUserActiveQueries");
    /// <summary>
    /// A null or empty page_url leaves the pair out, so the bare path is requested. A string of
    /// spaces isn't empty and would still be sent.
    /// </summary>
    public static Address landingPageLoggedIn(string page_url) => new("/site/index", string.IsNullOrEmpty(page_url) ? [] : [("page_url", page_url)]);
    public static Address logPurchaseEventOnServer(string event_type, string app_type, string sku) =>
        new("/site/logPurchaseEvent", ("event_type", event_type), ("app_type", app_type), ("sku", sku));
    public static Address markGameManualQuestionReviewed(int question_id, int review_value) =>
        new("/site/markGameManualQuestionReviewed", ("question_id", question_id), ("review_value", review_value));
    /// <summary>
    /// Builds exactly the same path and pairs as markGameManualQuestionReviewed, so a change to the
    /// path or keys has to be made in both.
    /// </summary>
    public static Address submitAnswer(int question_id, int review_value) =>
        new("/site/markGameManualQuestionReviewed", ("question_id", question_id), ("review_value", review_value));
    public static Address markUserActiveQueryResolved(int ticket_id) => new("/site/markResolvedUserQuery", ("ticket_id", ticket_id));
    public static Address markUniversalPopupIDSeen(int popup_id) => new("/site/markUniversalPopupRead", ("popup_id", popup_id));
    public static Address getNetworhLeaderboard() => new("/site/networthLeaderboard");
    public static Address recordUserQuery() => new("/site/recordUserQuery");
    public static Address getSearchResults(string type, string term) => new("/site/search", ("type", type), ("term", term));
    /// <summary>
    /// The number is sent as step_number, while updateTutorialJStep sends its own as step to a
    /// /user path; the two record progress separately by address.
    /// </summary>
    public static Address updateUserFtueProgress(int ftue_step_number) => new("/site/updateUserFtueProgress", ("step_number", ftue_step_number));

    public static Address createBookmark() => new("/bookmarks/create");
    public static Address getBookmarks(string type) => new("/bookmarks/index", ("type", type));
    public static Address removeBookmark(int id) => new("/bookmarks/remove", ("id", id));
    /// <summary>
    /// Without an id the address names no bookmark, so the overload taking an id must be used when
    /// the address itself has to say which one.
    /// </summary>
    public static Address removeBookmark() => new("/bookmarks/remove");
    public static Address transferToggleReminder(int id) => new("/bookmarks/transferToggleReminder", ("id", id));
}
