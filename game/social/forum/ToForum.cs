/*
 * Route to the forum list, where callers may pass just a category.
 */
namespace Vantrel.Game;

[Page("ForumListPage", "Forum", Icon.Forum)]
public sealed record ToForum(int CategoryId = 0, string SearchTerm = "", int UserId = 0, string Username = "") : Way;
