/*
 * Ties the page name AllianceWorldCupPage to a record without parameters.
 */
namespace Vantrel.Game;

[Page("AllianceWorldCupPage", "Alliance cup", Icon.ShieldStar)]
public sealed record ToAllianceWorldCup : Way;
