/*
 * Route without arguments to the Independence cup page named in the attribute.
 */
namespace Vantrel.Game;

[Page("IndependanceCupPage", "Independence cup", Icon.TrophyVariant)]
public sealed record ToIndependenceCup : Way;
