/*
 * Leads to the tournament list, under the tournaments feature and tab.
 */
namespace Vantrel.Game;

[Page("TournamentListPage", "Tournaments", Icon.Tournament, Feature = Feature.Tournaments, Tab = Tab.Tournament)]
public sealed record ToTournaments : Way;
