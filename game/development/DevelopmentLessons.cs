/*
 * Holds the assistant's lessons for the pages on which players are trained, coached and scouted,
 * as static data without logic. Each lesson is typed by the object it explains, and a step can
 * carry a function that picks its target from that object. The targets are therefore looked up
 * when a lesson is given a live view, not when these fields are created.
 */
namespace Vantrel.Game;

static class DevelopmentLessons
{
    /// <summary>
    /// The row is its own target, so the caller chooses which player is pointed out by passing that
    /// player's row.
    /// </summary>
    public static readonly Lesson<TraineeRow> Training = new(
        "vessi_tutorial_on_first_visit_shown",
        [
            new("Let's improve a player's batting skills.", player => player)
            {
                CanUseTarget = true,
                Log = "TRAINING_VESSI_DISMISSED",
            },
        ]
    );

    public static readonly Lesson<GymView> Gym = new(
        "seen_gym_page_tutorial",
        [
            new("Hold down the button to improve our player's star rating by giving him gym sessions!", gym =>
                gym.SessionButton
            )
            {
                // The sentence asks the manager to hold the button down, so the target has to stay
                // usable during this step.
                CanUseTarget = true,
                Log = "GYM_PAGE_VESSI_1_DISMISSED",
            },
        ]
    );

    /// <summary>
    /// Takes a pair because the second step points at a single card, which the caller has to pick
    /// and pass along with the page. That step needs a press on the card, while the first one
    /// merely points at the player.
    /// </summary>
    public static readonly Lesson<(PersonalCoachView Page, Node Card)> Coach = new(
        KitOpening.CoachLessonKey,
        [
            new("The personal coach improves players' skills. Let's make this player better!", coach =>
                coach.Page.Player
            )
            {
                Log = "FTUE_PERSONAL_COACH_FIRST_VESSI_DISMISSED",
            },
            new("Each card improves one of the player's skills. Press the cards you'd like to use.", coach =>
                coach.Card
            )
            {
                NeedsPress = true,
                Log = "FTUE_PERSONAL_COACH_FIRST_CARD_CLICKED",
            },
        ]
    );

    /// <summary>
    /// An Advice has no target object, so this can be shown without a view, apart from the steps of
    /// Coach.
    /// </summary>
    public static readonly Advice StrongEnough = new(
        "",
        "Our squad is much stronger now. Let's join a league to compete against other managers!",
        "Let's go!",
        Mood.Happy
    )
    {
        Log = "FTUE_PERSONAL_COACH_AFTER_UPGRADE_VESSI_DISMISSED",
    };

    /// <summary>
    /// Shares its key with the route's type, so both refer to the same value. Only the second step
    /// leaves its target usable, since it asks for a trait to be selected.
    /// </summary>
    public static readonly Lesson<EliteAcademyView> Academy = new(
        ToEliteAcademy.IntroSeenKey,
        [
            new(
                "Welcome to the Elite Academy, where your players learn traits that give massive boosts in matches!",
                academy => academy.Stage
            ),
            new("Select a trait to boost your player with!", academy => academy.Tree) { CanUseTarget = true },
        ]
    );

    /// <summary>
    /// The first step has no target, and the other two point at parts of the page's jerseys.
    /// </summary>
    public static readonly Lesson<ScoutingView> Scout = new(
        "has_seen_youth_vessi",
        [
            new("The youth scout is a great way to get young and talented players!")
            {
                Log = "NEW_SCOUT_VESSI_1_DISMISSED",
            },
            new("You need to collect jerseys to scout players.", page => page.Jerseys.Gates)
            {
                Log = "NEW_SCOUT_VESSI_2_DISMISSED",
            },
            new("Collect points by logging in daily to increase your recruits' stars.", page => page.Jerseys.Talent)
            {
                Log = "NEW_SCOUT_VESSI_3_DISMISSED",
            },
        ]
    );

    /// <summary>
    /// The second step points at the first skill, and First throws on an empty sequence, so the
    /// view must have its skills before that target is looked up.
    /// </summary>
    public static readonly Lesson<ScoutPointsView> ScoutPoints = new(
        "youth_scout_focus_age_vessi_shown",
        [
            new(
                "The scout finds youngsters whom we can train to become legends! However, their maximum age will increase with every day we wait.",
                points => points.Age
            )
            {
                Log = "SCOUT_VESSI_1",
            },
            new(
                "Use scout points from power-ups to increase the minimum guaranteed skill levels of our recruits. Remember that a recruit's skill can be "
                    + "anywhere between the minimum and maximum level.",
                points => points.Skills.First()
            )
            {
                Log = "SCOUT_VESSI_2",
            },
        ]
    );
}
