/*
 * Leads to the warm-up matches and takes no arguments.
 */
namespace Vantrel.Game;

[Page("WarmUpMatches", "Warm-up matches", Icon.Tournament)]
public sealed record ToWarmUpMatches : Way;
