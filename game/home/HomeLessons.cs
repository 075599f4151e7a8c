/*
 * Holds the home page's hints for new managers as static data. Each lesson pairs a string key with
 * steps, and a step has a text and a function that picks its target control from the HomeView
 * passed to it. Since that function runs only when called, a lesson needs no open page to be
 * created and works with any layout that overrides HomeView's abstract members.
 */
namespace Vantrel.Game;

static class HomeLessons
{
    public static readonly Lesson<HomeView> FirstMatch = new(
        "ftue_reached_dashboard",
        [new("", home => home.PlayNow) { NeedsPress = true, EventPrefix = "FTUE_DASHBOARD_FIRST_MATCH_ARROW" }]
    );
    public static readonly Lesson<HomeView> FirstGoals = new(
        "ftue_reached_quests",
        [new("", home => home.Goals) { NeedsPress = true, EventPrefix = "FTUE_FIRST_TIME_QUEST" }]
    );
    public static readonly Lesson<HomeView> FirstLeague = new(
        "ftue_reached_league_join",
        [
            new("Our ultimate goal is to win the league. Let's check it out!", home => home.JoinLeague)
            {
                NeedsPress = true,
                EventPrefix = "FTUE_DASHBOARD_JOIN_LEAGUE_VESSI",
            },
        ]
    );
    /// <summary>
    /// Finding this target can change the page: ShowGym opens the menu if the gym's control is
    /// inside one, whereas the other lessons only read a property.
    /// </summary>
    public static readonly Lesson<HomeView> GymIsOpen = new(
        "ftue_reached_gym",
        [
            new("Some of our players are tired. Let's get them fit again in the gym, so that they play better!", home =>
                home.ShowGym()
            )
            {
                NeedsPress = true,
                EventPrefix = "FTUE_DASHBOARD_GYM",
            },
        ]
    );

    /// <summary>Shown to a new manager who opens the list of tasks for the first time.</summary>
    public static readonly Advice Tasks = new(
        "MyTaskButtonVessiSeen",
        "Your to-do list shows what needs your attention. Tick things off to progress faster!"
    )
    {
        Log = "MY_TASKS_VESSI_DISMISSED",
    };

    /// <summary>Shown the first time that a manager finds a match with a reward in the list of tasks.</summary>
    public static readonly PointingHint<Button> PaidMatch = new("is_first_my_task_visit", go => go, Direction.DownLeft);

    /// <summary>
    /// The division in this text is fixed and isn't taken from the club's league, so it must be
    /// changed by hand if clubs are to join in another division.
    /// </summary>
    public static readonly Advice JoinedInMiddle = new(
        "joined_league_in_middle_popup_seen",
        "Congratulations on reaching Division VII!\n\nThe season has already started, so we're taking over an inactive club's place "
            + "in the league. Let's use the rest of the season to train our players, and aim for the title next season!"
    );
}
