/*
 * Leads to the performance archive and carries no arguments.
 */
namespace Vantrel.Game;

[Page("PerformanceArchivePage", "Archive", Icon.Archive)]
public sealed record ToPerformanceArchive : Way;
