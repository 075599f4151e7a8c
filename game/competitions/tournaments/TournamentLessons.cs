/*
 * Holds the assistant's hints about tournaments as shared instances, each with its key and text or
 * target. The hints build on each other across pages: TournamentsController shows the first one,
 * and TournamentController checks its key before it gives the advice about waiting for the draw.
 */
namespace Vantrel.Game;

static class TournamentLessons
{
    /// <summary>
    /// The target is the very button that is passed to ShowGesture, hence the function that returns
    /// its argument.
    /// </summary>
    public static readonly PointingHint<Button> First = new("new_user_tourney_visit", join => join, Direction.Left);

    public static readonly Lesson<WarmUpView> WarmUpSemiFinal = new(
        "show_semi_final_set_lineup_vessi",
        [
            new(
                "That's an awesome start! Now choose our six yourself: on this green pitch, seamers bowl better than usual.",
                cup => cup.LineupButton
            )
            {
                CanUseTarget = true,
                Log = "SEMIFINAL_BEFORE_SETLINEUP_VESSI_DISMISSED",
            },
        ]
    );
    public static readonly Lesson<WarmUpView> WarmUpFinal = new(
        "show_final_set_lineup_vessi",
        [
            new(
                "We've started really well. Let's gear up for the league by winning against tougher opposition. Set a balanced line-up and go for the win!",
                cup => cup.LineupButton
            )
            {
                CanUseTarget = true,
                Log = "FINAL_BEFORE_SETLINEUP_VESSI_DISMISSED",
            },
        ]
    );

    /// <summary>
    /// Given only while a tournament awaits its draw and the manager has already seen the first
    /// hint. Its button leads home.
    /// </summary>
    public static readonly Advice WaitingForDraw = new(
        "new_user_tourney_introduced",
        "There's still some time until our first match! Now let's make our team stronger by completing all our tasks!",
        "Home",
        Mood.Happy
    )
    {
        Log = "TOURNAMENT_FIXTURE_INTRO_SEEN",
    };
}
