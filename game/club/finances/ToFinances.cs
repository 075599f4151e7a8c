/*
 * Leads to the finance page and carries no arguments.
 */
namespace Vantrel.Game;

[Page("FinancePage", "Finances", Icon.Finance)]
public sealed record ToFinances : Way;
