namespace Vantrel.Game;

static class TourLessons
{
    /// <param name="isNewcomer">His club has no place in the divisions yet.</param>
    public static Lesson<WorldTourView> WorldTour(bool isNewcomer) => new("world_tour_popup_seen",
    [
        new($"{(isNewcomer ? "While we're waiting for the League to begin" : "Between our matches")}, let's go on a World Cricket tour and conquer other "
            + "countries! Our journey begins in India!", tour => tour.Next) { IsUsable = true, Log = "WORLD_TOUR_VESSI_SEEN" },
    ]);
}
