/*
 * Defines the lessons and advice about rewards as shared static objects. A lesson holds no view:
 * each step has a function that picks its target from a view passed in later.
 * DailyGoalsController.ShowHint chooses among the three lessons for DailyGoalsView by a stored
 * hint number and the state of the goals.
 */
namespace Vantrel.Game;

static class RewardLessons
{
    /// <summary>
    /// Taught at hint 1 once the match goal is done. The controller stores hint 2 before teaching,
    /// so the kit comes next.
    /// </summary>
    public static readonly Lesson<DailyGoalsView> FirstReward = new(
        "",
        [new("", view => view.Match.CollectButton) { NeedsPress = true, EventPrefix = "FTUE_FIRST_TIME_COLLECT" }]
    );
    /// <summary>
    /// Tested before the other two: at hint 1 or 2, a kit that can be collected wins even if the
    /// match goal is done. Hint 3 follows.
    /// </summary>
    public static readonly Lesson<DailyGoalsView> FirstKit = new(
        "",
        [new("", view => view.Kit.OpenButton) { NeedsPress = true, EventPrefix = "FTUE_FIRST_TIME_KIT_COLLECT" }]
    );
    /// <summary>
    /// Taught at hint 3 while the match goal is still to do. It stores hint 2, which leads back to
    /// the kit.
    /// </summary>
    public static readonly Lesson<DailyGoalsView> NextReward = new(
        "",
        [new("", view => view.Match.GoButton) { NeedsPress = true, EventPrefix = "FTUE_SECOND_TIME_COLLECT" }]
    );

    public static readonly Lesson<PowerUpsView> PowerUps = new(
        "gacha_page_first_visit_vessi_shown",
        [
            new("Power-ups give a variety of amazing rewards. Let's open one now!", view => view.OpenOneButton)
            {
                NeedsPress = true,
                Log = "GACHA_VESSI_1",
            },
        ]
    );
    public static readonly Lesson<PowerUpsView> ScoutPoints = new(
        "first_scout_points_vessi_shown",
        [
            new(
                "Scout points are used to boost the minimum skill level of our young recruit. Let's try them out now!",
                view => view.ScoutLink
            )
            {
                CanUseTarget = true,
                Log = "SCOUT_VESSI_1",
            },
        ]
    );

    /// <summary>
    /// Advice names no view type and no target, unlike the lessons above.
    /// </summary>
    public static readonly Advice Glintcoins = new(
        "show_time_machine",
        "We've earned a few Glintcoins!\n\nThey can be used to boost players' skills, play matches and a lot more!"
    )
    {
        Log = "CREDIT_INTRO_VESSI",
    };
    public static readonly Advice DailyPowerUp = new(
        "first_rewards_vessi_shown",
        "Log in every day to collect a free power-up! But remember to open your power-ups before they expire.",
        "OK"
    )
    {
        Log = "GACHA_VESSI_2",
    };
    public static readonly Advice PowerUpForLater = new(
        "daily_powerup_later_button_tutorial",
        "You can open your power-ups in the shop at any time before they expire!"
    )
    {
        Log = "POWERUP_REDEEM_LATER_VESSI",
    };
    public static readonly Advice DailyScoutPoints = new(
        "has_seen_daily_reward",
        "Yay! We've earned talent points for our youth scout. Let's try them out!",
        "Let's go!",
        Mood.Happy
    )
    {
        Log = "DAILY_LOGIN_VESSI_DISMISSED",
    };
}
