/*
 * Declares the route to the support page, which takes no arguments.
 */
namespace Vantrel.Game;

[Page("SupportPage", "Support", Icon.Lifebuoy)]
public sealed record ToSupport : Way;
