/*
 * Holds the texts of the tutorial's lessons and advice about players, along with the key that
 * belongs to each. Nothing is shown from here: a lesson's steps only name their target through a
 * function of the view, so these shared objects hold on to no page.
 */
namespace Vantrel.Game;

static class PlayerLessons
{
    /// <summary>
    /// The steps go from the stars to the condition, and the second text ("too") relies on that
    /// order.
    /// </summary>
    public static readonly Lesson<IProfileView> Player = new(
        "after_tutorial_stars_intro_popups_shown",
        [
            new("Stars indicate a player's overall abilities and are derived from his relevant skills.", view =>
                view.Stars
            )
            {
                Log = "AFTER_TUTORIAL_STARS_INTRO_VESSI_1",
            },
            new("His form and fitness levels have a huge impact on his match performance too.", view => view.Condition),
        ]
    );
    /// <summary>
    /// Its key differs from TravelledKey only by the ending "_ended"; the two must stay apart, as
    /// one belongs to the invitation and the other to the return.
    /// </summary>
    public static readonly Lesson<IProfileView> TimeMachine = new(
        "show_time_machine_tutorial",
        [new("Time to level up his bowling!", view => view.Improve) { NeedsPress = true, Log = "TIME_MACHINE_VESSI_3" }]
    );

    /// <summary>The preference that is set when the manager has used the time machine in the tutorial.</summary>
    public const string TravelledKey = "show_time_machine_tutorial_ended";

    /// <summary>
    /// A method, unlike its neighbours, because the text needs the player's name and the skill he
    /// has trained.
    /// </summary>
    public static Advice BackFromTimeMachine(string name, string skill) =>
        new(
            TravelledKey,
            $"Great, {name}'s {skill} has levelled up!\nCheck out the shop to find out what else Glintcoins can do!"
        )
        {
            Log = "TIME_MACHINE_VESSI_4",
        };

    public static readonly Advice Specialist = new(
        "elite_academy_popup_seen",
        "Welcome to the Elite Academy!\nYour player is ready to become a specialist!\nChoose the trait you wish to train him for and get going!",
        "Great"
    );

    /// <summary>
    /// Typed to the squad's view rather than a profile, since the button it points to is found
    /// there.
    /// </summary>
    public static readonly Lesson<SquadView> FormRefresh = new(
        "trial_form_refresh_shown",
        [
            new(
                "Press \"Form refresh\" to reset the entire squad's form. When our best players are in poor form, "
                    + "that can give us a huge advantage!",
                view => view.FormRefresh
            )
            {
                NeedsPress = true,
            },
        ]
    );
}
