/*
 * Makes the pool page reachable as a destination that carries no arguments.
 */
namespace Vantrel.Game;

[Page("F5poolPage", "The pool", Icon.Pool)]
public sealed record ToF5Pool : Way;
