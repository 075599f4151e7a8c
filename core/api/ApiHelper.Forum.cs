/*
 * Describes the operations of the chat, the forum with its comments, and the newsfeed. Methods
 * that create something carry no parameters, so the address alone doesn't hold the text that is
 * written. Lists are read in batches by an offset, and some also carry a fixed point, a message or
 * a time, by which the server can tell where the reader began.
 */
namespace Vantrel.Core;

public static partial class ApiHelper
{
    public static Address chatSubscriptionChange(int id) => new("/chatbox/changeSubscription", ("id", id));
    public static Address submitChatboxMessage() => new("/chatbox/createMessage");
    /// <summary>
    /// The same kind of number goes by two keys: "message_id" here and "chat_box_message_id" when a
    /// message is reported.
    /// </summary>
    public static Address getChatBoxMessage(int id) => new("/chatbox/getMessage", ("message_id", id));
    public static Address reportAbuse(int chat_box_message_id) => new("/chatbox/messageReportCreate", ("chat_box_message_id", chat_box_message_id));
    /// <summary>
    /// id names the chat and not a message; starting_message_id stays beside the offset so that
    /// both reach the server together.
    /// </summary>
    public static Address getChatBoxMessages(int id, int offset, int starting_message_id) =>
        new("/chatbox/messages", ("id", id), ("offset", offset), ("starting_message_id", starting_message_id));

    public static Address loadMoreComments(int id, int offset) => new("/forum/comments", ("id", id), ("offset", offset));
    public static Address createPost() => new("/forum/create");
    public static Address forumUpdateActivity(int id) => new("/forum/edit", ("id", id));
    public static Address getForumListData(int category_id, string search_term) =>
        new("/forum/index", ("category_id", category_id), ("search_term", search_term));
    public static Address likePost(int id) => new("/forum/like", ("id", id));
    /// <summary>
    /// Asks who likes a post, in spite of its name; the post itself comes from forumViewActivity.
    /// </summary>
    public static Address renderPost(int id) => new("/forum/likers", ("id", id));
    /// <summary>
    /// Continues getForumListData: the category and search term have to be those of the first
    /// batch, or the offset would count within a different list.
    /// </summary>
    public static Address getForumListFromOffset(int offset, int recent_post_timestamp, int category_id, string search_term) =>
        new("/forum/morePosts",
            ("offset", offset), ("recent_post_timestamp", recent_post_timestamp), ("category_id", category_id),
            ("search_term", search_term));
    public static Address getSubscribedForumListFromOffset(int offset, int recent_post_timestamp) =>
        new("/forum/moreSubscribedPosts", ("offset", offset), ("recent_post_timestamp", recent_post_timestamp));
    /// <summary>
    /// Opens the form for a new post, while createPost submits it; forumUpdateActivity and
    /// submitPost are the same pair for an existing post.
    /// </summary>
    public static Address forumCreateActivity() => new("/forum/new");
    public static Address getNewbieForumList() => new("/forum/newbiePosts");
    public static Address ReportForSpam(int id) => new("/forum/ReportForSpam", ("id", id));
    public static Address subscriveUser(int id) => new("/forum/subscribe", ("id", id));
    public static Address getSubscribedForumList() => new("/forum/subscribedPosts");
    public static Address unsubscriveUser(int id) => new("/forum/unsubscribe", ("id", id));
    public static Address submitPost(int id) => new("/forum/update", ("id", id));
    public static Address getUserForumPostList(int user_id) => new("/forum/userPosts", ("user_id", user_id));
    public static Address forumViewActivity(int id) => new("/forum/view", ("id", id));

    public static Address createComment() => new("/forumComment/create");
    public static Address likeComment(int id) => new("/forumComment/like", ("id", id));
    public static Address renderCommentLikers(int id) => new("/forumComment/likers", ("id", id));
    public static Address ForumCommentReportForSpam(int id) => new("/forumComment/ReportForSpam", ("id", id));
    /// <summary>
    /// Takes the number of the comment, not of the post it stands under.
    /// </summary>
    public static Address submitEditComment(int id) => new("/forumComment/update", ("id", id));

    public static Address getNewsfeedData(int offset) => new("/newsfeed/index", ("offset", offset));
    /// <summary>
    /// The id is a string here, unlike the numbers of posts and comments, so it is sent as given.
    /// </summary>
    public static Address getNewsfeedLikeData(string id) => new("/newsfeed/like", ("id", id));
}
