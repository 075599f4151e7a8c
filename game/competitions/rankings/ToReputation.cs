/*
 * Leads to the reputation page, with one flag that defaults to false.
 */
namespace Vantrel.Game;

[Page("MRPPage", "Reputation", Icon.Star)]
public sealed record ToReputation(bool ShowEarnMrp = false) : Way;
