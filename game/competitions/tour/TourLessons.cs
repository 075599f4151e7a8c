/*
 * Defines the world tour's introduction as a single step, whose target is looked up on the view
 * that WorldTourController passes to Teach.
 */
namespace Vantrel.Game;

static class TourLessons
{
    public static readonly Lesson<WorldTourView> WorldTour = new(
        "world_tour_popup_seen",
        [
            new(
                "Between our matches, let's go on a world cricket tour and conquer other countries! Our journey begins in India!",
                tour => tour.Next.Front
            )
            {
                CanUseTarget = true,
                Log = "WORLD_TOUR_VESSI_SEEN",
            },
        ]
    );
}
