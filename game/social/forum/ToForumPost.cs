/*
 * Route to a single forum post, identified by its ID alone.
 */
namespace Vantrel.Game;

[Page("ForumViewPage", "Forum", Icon.Forum)]
public sealed record ToForumPost(int Id) : Way;
