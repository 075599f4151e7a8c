namespace Vantrel.Game;

static class TournamentLessons
{
    public static readonly Gesture<Button> First = new("new_user_tourney_visit", join => join, Direction.Left);

    public static readonly Advice Drawn = new(
        "new_user_tourney_introduced", "There's still some time to our first match! Now let's make our team stronger by completing all our tasks!",
        "Home", Mood.Happy)
    {
        Log = "TOURNAMENT_FIXTURE_INTRO_SEEN",
    };
}
