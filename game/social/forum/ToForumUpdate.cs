/*
 * Route to the post editor; callers must supply all four values.
 */
namespace Vantrel.Game;

[Page("ForumUpdatePage", "Forum", Icon.Forum)]
public sealed record ToForumUpdate(int ForumId, int CategoryId, string Title, string Content) : Way;
