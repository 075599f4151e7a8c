namespace Vantrel.Game;

static class ReputationLessons
{
    public static readonly Lesson<ReputationView> Reputation = new("Vessi_shown",
    [
        new("Your actions and success in the game earn you Manager Reputation Points. As you level up, you can unlock more aspects of the Game!",
            page => page.Level),
    ]);
}
