namespace Vantrel.Game;

static partial class Lessons
{
    /// <summary>Leads through the preparation of his first league match.</summary>
    /// <param name="done">What has just been done.</param>
    public static string Preparation(Chore? done, Chore next) => (done, next) switch
    {
        (Chore.Lineup, Chore.Matches) => "Now that our team is set, let's test their skills by playing a couple of five-over matches!",
        (Chore.Lineup, Chore.Training) => "Our players are all warmed up for our first league match!\n\nLet's train them and increase their skills.",
        (Chore.Gym, Chore.Training) => "Some of our players have improved their fitness.\n\nLet's train them and increase their skills.",
        (Chore.Gym, Chore.Matches) => "Well done! Fitter players play better. Let's play a five-over match.",
        (_, Chore.Matches) => "Some of our players' skills have increased!\n\nLet's test them by playing a couple of five-over matches!",
        (_, Chore.Lineup) => (done == Chore.Gym ? "We are nearly prepared for our league match!" : "Some of our players' skills have increased!")
            + "\n\nLet's set the line-up for the league match, and make sure that our best players are in the playing XI.",
        _ => "We are nearly prepared for our league match!\n\nAll we need to do is make them fitter by hitting the gym.",
    };

    public static readonly Gesture<PageLayoutController> CoachInMenu = new("", frame => frame.InMenu<ToPersonalCoach>(), Direction.Up);

    public static Advice PreparationReward(int glintcoins) => new("seen_prep_credits_gain_vessi",
        $"Congratulations, you've earned {Quantity.Of(glintcoins, "Glintcoin")}! Check them out on the Glintcoins Page!", "Okay")
        { Log = "HIGHLIGHT_CREDITS_GAIN_BY_PREP_BAR_VESSI_DISMISSED" };

    public static readonly Lesson<TraineeRow> Training = new("vessi_tutorial_on_first_visit_shown",
        [new("Let's improve a player's batting skills.", player => player) { Log = "TRAINING_VESSI_DISMISSED" }]);

    public static readonly Lesson<GymView> Gym = new("seen_gym_page_tutorial",
        [new("Hold the button to improve our player's star rating by giving gym sessions!", gym => gym.Work) { Log = "GYM_PAGE_VESSI_1_DISMISSED" }]);

    public static readonly Lesson<(PersonalCoachView Page, Node Card)> Coach = new("ftue_reached_pc_page",
    [
        new("Player skills can be improved using the personal coach. Let's make this player better!", coach => coach.Page.Player),
        new("Available cards can be used to increase the player's skill level. Tap the cards you wish to use.", coach => coach.Card) { IsPressed = true },
    ]);

    public static readonly Lesson<EliteAcademyView> Academy = new("ea_intro_vessi_seen",
    [
        new("Welcome to the Elite Academy, where your players learn traits that give massive boosts in matches!", academy => academy.Stage),
        new("Select a trait to boost your player with!", academy => academy.Tree),
    ]);

    public static readonly Advice Specialist = new("elite_academy_popup_seen",
        "Welcome to the Elite Academy!\nYour player is ready to become a Specialist!\nChoose the trait you wish to train him for & get going!", "Great");

    public static readonly Lesson<ScoutingView> Scout = new("has_seen_youth_vessi",
    [
        new("Youth Scout is a great place to get young and talented players!") { Log = "NEW_SCOUT_VESSI_1_DISMISSED" },
        new("You need to collect jerseys to scout players", page => page.Gates) { Log = "NEW_SCOUT_VESSI_2_DISMISSED" },
        new("Collect points by logging in daily and increase your players' stars", page => page.Talent) { Log = "NEW_SCOUT_VESSI_3_DISMISSED" },
    ]);
}
