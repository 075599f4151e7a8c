/*
 * Addresses one U20 Cup group, whose ID callers must supply.
 */
namespace Vantrel.Game;

[Page("U20GroupPage", "U20 Cup", Icon.Sprout)]
public sealed record ToU20Group(int Id) : Way;
