/*
 * Leads to the bookmarks page, without arguments of its own.
 */
namespace Vantrel.Game;

[Page("BookMarksPage", "Bookmarks", Icon.Bookmark)]
public sealed record ToBookmarks : Route;
