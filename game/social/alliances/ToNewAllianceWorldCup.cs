/*
 * Ties the page name NewAllianceWorldCupPage to a record without parameters.
 */
namespace Vantrel.Game;

[Page("NewAllianceWorldCupPage", "Alliance cup", Icon.ShieldStar)]
public sealed record ToNewAllianceWorldCup : Way;
