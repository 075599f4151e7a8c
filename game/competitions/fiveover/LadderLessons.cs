/*
 * Holds the ladder's shared hint, whose selector returns the given button itself.
 */
namespace Vantrel.Game;

static class LadderLessons
{
    public static readonly PointingHint<Button> PlayOnLadder = new("f5_ladder_intro_vessi", play => play, Direction.Up);
}
