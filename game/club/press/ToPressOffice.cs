/*
 * Leads to the press office and carries no arguments.
 */
namespace Vantrel.Game;

[Page("PublicRelationsOfficePage", "Press office", Icon.Newspaper)]
public sealed record ToPressOffice : Way;
