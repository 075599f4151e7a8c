/*
 * Binds the assistant's texts to the parts of the views they speak of. A Lesson is a key with a
 * list of steps, a Gesture a key with one target and a direction, an Advice a key with a text and
 * no view. Targets are functions of a view or node, so building the static fields touches no page;
 * they need a caller to supply the view. Where a text depends on a number or name, a method builds
 * a new object per call. Preparation returns a bare string instead, and tries its exact pairs
 * before the arms that accept whatever was done.
 */
namespace Vantrel.Game;

/// <summary>All that the assistant explains to a manager, about in the order in which he meets it. The settings have her begin anew.</summary>
static class Lessons
{
    // home, as the first day leads through it
    public static readonly Lesson<DashboardView>
        FirstMatch = new("ftue_reached_dashboard", [new("", home => home.DailyGoals.PlayNow) { IsPressed = true, Track = "FTUE_DASHBOARD_FIRST_MATCH_ARROW" }]),
        FirstGoals = new("ftue_reached_quests", [new("", home => home.MyTasks) { IsPressed = true, Track = "FTUE_FIRST_TIME_QUEST" }]),
        FirstLeague = new("ftue_reached_league_join",
        [
            new("Our ultimate goal is to win the League, let's check it out!", home => home.MatchInfo.JoinLeague)
                { IsPressed = true, Track = "FTUE_DASHBOARD_JOIN_LEAGUE_VESSI" },
        ]),
        GymIsOpen = new("ftue_reached_gym",
        [
            new("The gym is open to us now. The fitter our players are, the better they play!", home => home.Upgrades["GYM"])
                { IsPressed = true, Track = "FTUE_DASHBOARD_GYM" },
        ]);

    /// <summary>
    /// Division 7 and the replaced team are fixed words, and nothing here checks them, so this fits
    /// only a manager who has just been put into a running season there. The first literal ends in
    /// a space because the two are joined as they stand.
    /// </summary>
    public static readonly Advice JoinedInMiddle = new("joined_league_in_middle_popup_seen",
        "Congratulations on reaching Division 7!\n\nThe Div 7 season has already started. We have replaced an inactive Team in the League "
        + "and resume from their League position. Let's use the rest of the season to Train our players and aim for the title after that.");

    // the ladder, and what its matches bring
    public static readonly Gesture<Button> PlayOnLadder = new("f5_ladder_intro_vessi", play => play, Direction.Up);

    /// <summary>
    /// The text claims a win and a completed quest. Neither is checked here, so the caller has to
    /// be sure of both before giving this lesson.
    /// </summary>
    public static readonly Lesson<MatchSummaryView> FirstWin = new("first_win_told",
        [new("Congrats on the win! We have completed our first quest.\nCollect rewards", summary => summary.HomeButton) { IsPressed = true }]);

    /// <summary>
    /// Both work on the same view but reach different goals in it, Match and Kit. They go by
    /// property and not by a place in a list, so they don't depend on the order in which the goals
    /// are shown.
    /// </summary>
    public static readonly Lesson<DailyQuestView>
        FirstReward = new("", [new("", goals => goals.Match.CollectButton) { IsPressed = true, Track = "FTUE_FIRST_TIME_COLLECT" }]),
        FirstKit = new("", [new("", goals => goals.Kit.OpenButton) { IsPressed = true, Track = "FTUE_FIRST_TIME_KIT_COLLECT" }]);

    // a five-over match
    public static readonly Lesson<Scroll>
        PlayingEleven = new("select_playing_eleven", [new("Click on a player to select him and complete our Playing XI.", players => players)]),
        Openers = new("select_openers", [new("Select two openers", players => players)]),
        Bowler = new("select_bowler", [new("Select a bowler to start the proceedings", players => players)]);

    /// <summary>
    /// Takes its key from Openers, so the plain lesson and this one, which names the score, count
    /// as one to whatever goes by the key. With 120 runs it says "We need to score 120 runs". It is
    /// a method because the score is known only during the match.
    /// </summary>
    public static Lesson<Scroll> OpenersOfChase(int runs) =>
        new(Openers.Told, [new($"We need to score {runs} runs to win this match!\n\nSelect two Openers to get started!", players => players)]);

    /// <summary>
    /// The control is its own target here (levels =&gt; levels), so the caller passes the
    /// AggressionLevels that are to be explained. The first two keys share a stem with those of
    /// Boldness and MoreRisk and differ only in the ending; a key copied without changing it would
    /// make two lessons the same by Told.
    /// </summary>
    public static readonly Lesson<AggressionLevels>
        Chances = new("match_1_aggression_intro",
            [new("The chances of wickets and boundaries are affected by the difference in star ratings between the Batsman and Bowler.", levels => levels)]),
        BoldBatting = new("match_1_aggression_intro_2",
            [new("Increasing the Batsman's Aggression will push him to score more, at a higher risk of getting out!", levels => levels)]),
        BoldBowling = new("aggression_vessi_during_user_bowling",
            [new("Setting an Aggressive field will make your Bowler go for wickets, but at the cost of letting more runs slip by.", levels => levels)]);

    /// <summary>
    /// Takes the whole panel and not just its levels, because its target is the panel's Continue. A
    /// Gesture carries no text, so key, target and direction are all there is to adjust.
    /// </summary>
    public static readonly Gesture<AggressionPanel> Boldness = new("match_1_aggression_intro_3", panel => panel.Continue, Direction.Down);

    /// <summary>
    /// The targets are looked up in the match when their functions run, so ElixirWorks gets the
    /// Striker of that moment, not of the start. Its text says that the ability has increased, so
    /// it belongs after the elixir has worked. Chase gives no target and has to make sense by its
    /// words alone; its 20 overs and two longer matches are fixed text, to be changed together with
    /// the matches themselves.
    /// </summary>
    public static readonly Lesson<MatchView>
        Sectors = new("select_sector_tutorial", [new("Select the sector of the field to target", match => match.Ground)]),
        MatchControls = new("controls_explain_vessi",
            [new("Now let me show you the match controls: the speed and a pause are below, all the scores above", match => match.Stadium)]),
        ElixirWorks = new("elixir_intro_arrow_seen", [new("Great! Our Batsman's ability has increased", match => match.Cards.Striker)]),
        Chase = new("",
            [new("Our first two matches are longer: we chase a score of 20 overs. You bat a few balls yourself, the others fly by. Are you game?")]),
        BoldChase = new("aggression_panel_vessi_seen",
            [new("You can change your player's aggression to make them score more runs quickly", match => match.AggressionStrip)]);

    /// <summary>Runs from which on a score of five overs is a good one.</summary>
    const int GoodScore = 45;

    /// <summary>
    /// The comparison is strict: a target of 46 gets the call for aggressive batting, 45 the milder
    /// text. Each branch has its own key, so the two are different lessons, and only the first
    /// names the opponent.
    /// </summary>
    public static Lesson<MatchView> TourTarget(string opponent, int runs) => runs > GoodScore
        ? new("tour_good_target", [new($"{opponent} has set us a target of {runs}, Aggressive Batting is the way to go!", match => match.Header)])
        : new("tour_target", [new($"{runs} runs is not a target to be underestimated, our batsmen will need to be in top form!", match => match.Header)]);

    /// <summary>
    /// Here the limit itself counts as good, other than in TourTarget: a score of 45 is a good
    /// total to defend, 44 gets the advice to be defensive. Only the second branch names the
    /// opponent.
    /// </summary>
    public static Lesson<MatchView> TourScore(string opponent, int runs) => runs >= GoodScore
        ? new("tour_good_score", [new($"Our Batsmen have posted a good total of {runs}, now it's up to our Bowlers to defend it!", match => match.Header)])
        : new("tour_score", [new($"{opponent} need to chase our score of {runs}! Our bowlers should take a defensive approach.", match => match.Header)]);

    /// <summary>
    /// The order of the steps matters: the first explains the whole wheel, the second turns to its
    /// Spin and asks for the tap. The field may share its name with the type, since the type
    /// argument is looked up among types only.
    /// </summary>
    public static readonly Lesson<Wheel> Wheel = new("select_sector_tutorial_2",
    [
        new("The chance of Runs or Wicket is determined by the fielders in the sector", wheel => wheel),
        new("Tap on Stop to play the ball. Aim for Green and avoid the Red zone!", wheel => wheel.Spin),
    ]);

    /// <summary>
    /// Both point at exactly the node they are given. As their type is the general Node, the
    /// compiler can't tell a wrong element from the right one; the caller has to pass the elixir's
    /// button or the level of aggression.
    /// </summary>
    public static readonly Gesture<Node>
        Elixir = new("elixir_intro_vessi_1", button => button, Direction.DownRight),
        MoreRisk = new("match_1_aggression_intro_with_elixir", level => level, Direction.DownLeft);

    /// <summary>
    /// OwnBalls names its Mood argument in order to skip the button's text before it, which keeps
    /// its default. Without the name, the mood would land in the place of that text and not
    /// compile.
    /// </summary>
    public static readonly Advice
        OwnBalls = new("own_balls_explained", "Press the arrow on whose side the ball comes, just as it arrives!", Mood: Mood.Pointing),
        OpponentsInnings = new("ftue_has_seen_bowling_simulation",
            "Bowling simulation depends on your bowler star rating. Lower your stars, higher the opponent's score.");

    // the league and other competitions
    public static Lesson<LeagueView> LeagueToJoin(int others) => new("new_tutorial_g_League_page",
    [
        new($"Our league consists of {others} other teams from across the globe. Our first league match is scheduled to start soon after we join.", page => page.Season.WayOn)
            { IsPressed = true, Log = "new_tutorial_g_League_page_VESSI_DISMISSED" },
    ]);

    /// <summary>
    /// The wait comes as finished text and is put in unchanged, so it has to read well after
    /// "starts in", such as "5 minutes". Log is set on the Advice itself, as there are no steps; in
    /// a Lesson it belongs to the single step.
    /// </summary>
    public static Advice FirstLeagueMatch(string wait) =>
        new("", $"Our match starts in {wait}, let's set the lineup of our team", "Set line-up") { Log = "FTUE_AFTER_LEAGUE_JOIN_VESSI_DISMISSED" };

    /// <summary>
    /// The 10 and 8 teams, the best 4 and the week are plain words here, not read from the league's
    /// rules. Whoever changes those rules has to change these texts too. LastDivision gives no
    /// target, while OtherLeagues points at the search, from which the described way starts.
    /// </summary>
    public static readonly Lesson<LeagueView>
        LastDivision = new("div_vii_league_popup_seen",
        [
            new("Hey Boss,\nThe competition turns fierce now!\n\n- There are 10 teams in each League, instead of 8\n\n- The best 4 play on for the cup of the League\n\n"
                + "- Our players can get fitter than \"Good\" in the gym"),
        ]),
        OtherLeagues = new("league_page_league_switch",
        [
            new("If you wish to switch to another league in the Division VII, search for the league and use the \"Move here\" option provided there. "
                + "This feature is only available for a week.", page => page.SearchButton),
        ]);

    /// <summary>
    /// Each lesson reaches into another part of the line-up: Eleven, Batting or Bowling. "1 more
    /// player" is fixed text, so Lineup is right only while exactly one place in the eleven is
    /// empty.
    /// </summary>
    public static readonly Lesson<LineupView>
        Lineup = new("setorder_new_tutorial_shown",
        [
            new("Our squad consists of a star player and a few other local players", lineup => lineup.Eleven.Photo),
            new("Select 1 more player to complete our Playing XI", lineup => lineup.Eleven.Bench) { Log = "SET_LINEUP_BATTING_ORDER_VESSI_DISMISSED" },
        ]),
        BattingOrder = new("lineup_batting_told",
            [new("Drag the players to make changes to your batting order.", lineup => lineup.Batting.Places) { Log = "SET_LINEUP_BATTING_SWITCH_PLAYER_VESSI_DISMISSED" }]),
        BowlingOrder = new("lineup_bowling_told",
            [new("You can change your bowling order here", lineup => lineup.Bowling.Ground) { Log = "SET_LINEUP_BOWLING_VESSI_DISMISSED" }]);

    /// <summary>Leads through the preparation of his first league match.</summary>
    /// <param name="done">What has just been done.</param>
    public static string Preparation(Chore? done, Chore next) => (done, next) switch
    {
        (Chore.Lineup, Chore.Matches) => "Now that our team is set, let's test their skills by playing a couple of five-over matches!",
        (Chore.Lineup, Chore.Training) => "Our players are all warmed up for our first league match!\n\nLet's train them and increase their skills.",
        (Chore.Gym, Chore.Training) => "Some of our players have improved their fitness.\n\nLet's train them and increase their skills.",
        (Chore.Gym, Chore.Matches) => "Well done! Fitter players play better. Let's play a five-over match.",
        (_, Chore.Matches) => "The training has paid off!\n\nLet's test it by playing a couple of five-over matches!",
        (_, Chore.Lineup) => (done == Chore.Gym ? "We are nearly prepared for our league match!" : "The training has paid off!")
            + "\n\nLet's set the line-up for the league match, and make sure that our best players are in the playing XI.",
        _ => "We are nearly prepared for our league match!\n\nAll we need to do is make them fitter by hitting the gym.",
    };

    /// <summary>
    /// The names in Log count these as first and second, but they are separate lessons with keys of
    /// their own. Nothing here ties them together, so their order is up to the caller.
    /// </summary>
    public static readonly Lesson<MatchBeforeView>
        NextMatch = new("ftue_reached_match_view_page",
            [new("Star rating represents the strength of a team", match => match.Strengths) { Log = "FTUE_COMPARISON_PAGE_FIRST_VESSI_DISMISSED" }]),
        BetterPlayers = new("coach_shown_before_match",
            [new("Let's prepare our team for this match by upgrading our players") { Log = "FTUE_COMPARISON_PAGE_SECOND_VESSI_DISMISSED" }]);

    /// <summary>
    /// Needs the layout around the page and not a page's view, because the target is an entry of
    /// the menu. It is found by its type, ToPersonalCoach, so it doesn't depend on the entry's
    /// caption or place.
    /// </summary>
    public static readonly Gesture<PageLayoutController> CoachInMenu = new("", frame => frame.InMenu<ToPersonalCoach>(), Direction.Up);

    /// <summary>
    /// The words "as you have told it to" suppose that the manager has already set a line-up, so
    /// this should not come before he has.
    /// </summary>
    public static readonly Advice LiveMatch = new("t20_intro_vessi_popups", "Great to see you here! Your line-up plays by itself now, as you have told it to.");

    /// <summary>
    /// India is part of the text, while the target is whatever the view gives as Next. The two
    /// agree only at the start of the tour, before a country has been conquered.
    /// </summary>
    public static readonly Lesson<WorldTourView> WorldTour = new("world_tour_popup_seen",
    [
        new("Between our matches, let's go on a World Cricket tour and conquer other countries! Our journey begins in India!", tour => tour.Next)
            { Log = "WORLD_TOUR_VESSI_SEEN" },
    ]);

    /// <summary>
    /// The key starts with a capital, unlike the others here. Spelling it like its neighbours would
    /// make it a different key.
    /// </summary>
    public static readonly Lesson<ReputationView> Reputation = new("Vessi_shown",
    [
        new("Your actions and success in the game earn you Manager Reputation Points. As you level up, you can unlock more aspects of the Game!", page => page.Level),
    ]);

    // players, and what makes them better
    public static readonly Lesson<PlayerView>
        Player = new("after_tutorial_stars_intro_popups_shown",
        [
            new("Stars indicate a player's overall abilities and are derived from his relevant skills.", player => player.Hero.Stars)
                { Log = "AFTER_TUTORIAL_STARS_INTRO_VESSI_1" },
            new("His Form and Fitness levels have a huge impact on his Match performance too.", player => player.Hero.Condition),
        ]),
        TimeMachine = new("show_time_machine_tutorial",
            [new("Time to Level up in Bowling Main!", player => player.ImproveButton) { IsPressed = true, Log = "TIME_MACHINE_VESSI_3" }]);

    /// <summary>
    /// Name and skill are put in as they come, so they have to be ready for display. This key, the
    /// one of TimeMachine and the one of Glintcoins all start with "show_time_machine" but stand
    /// for three different things.
    /// </summary>
    public static Advice BackFromTimeMachine(string name, string skill) => new("show_time_machine_tutorial_ended",
        $"Great, {name}'s {skill} has levelled up!\nCheck out the Glintcoins Page to find out what else they can do!") { Log = "TIME_MACHINE_VESSI_4" };

    /// <summary>
    /// Works on a single row, so the caller decides which player is pointed at. As the text speaks
    /// of batting, it should be one whose batting is worth training.
    /// </summary>
    public static readonly Lesson<TraineeRow> Training = new("vessi_tutorial_on_first_visit_shown",
        [new("Let's improve a player's batting skills.", player => player) { Log = "TRAINING_VESSI_DISMISSED" }]);

    /// <summary>
    /// The text asks the manager to hold the button, not to tap it, and IsPressed is left unset
    /// here, other than in most steps that point at a button.
    /// </summary>
    public static readonly Lesson<GymView> Gym = new("seen_gym_page_tutorial",
        [new("Hold the button to improve our player's star rating by giving gym sessions!", gym => gym.Work) { Log = "GYM_PAGE_VESSI_1_DISMISSED" }]);

    /// <summary>
    /// The view is a pair, because the second step points at one particular card that the caller
    /// picks, while the first needs only the page. Both steps get the same pair, so the card has to
    /// be chosen before the lesson begins.
    /// </summary>
    public static readonly Lesson<(PersonalCoachView Page, Node Card)> Coach = new("ftue_reached_pc_page",
    [
        new("Player skills can be improved using the personal coach. Let's make this player better!", coach => coach.Page.Player),
        new("Available cards can be used to increase the player's skill level. Tap the cards you wish to use.", coach => coach.Card) { IsPressed = true },
    ]);

    /// <summary>
    /// The third argument is the text of the button, the fourth the mood. Both texts state
    /// something as a fact, cards from a kit or a stronger squad, so they have to follow the event
    /// they speak of.
    /// </summary>
    public static readonly Advice
        CoachCards = new("", "This kit has given us Personal Coach cards! Let's use them to boost our players' skills.", "Let's Go!", Mood.Happy),
        StrongEnough = new("", "Our squad is much stronger now. Let's join a league to compete against other managers!", "Let's go!", Mood.Happy);

    /// <summary>
    /// That form changes weekly and at random is told here as fixed text; it has to stay true to
    /// how the game changes form.
    /// </summary>
    public static readonly Lesson<SquadView> FormRefresh = new("trial_form_refresh_shown",
    [
        new("Tap the 'Form Refresh' button to reset form of the entire squad. Form changes at random at the start of every week, "
            + "refreshing it can give us a huge advantage!", squad => squad.FormRefresh) { IsPressed = true },
    ]);

    /// <summary>
    /// The first step shows the Stage as a whole, the second moves on to the Tree, where the choice
    /// is made. Swapped, the manager would be asked to choose before he is told what the place is
    /// for.
    /// </summary>
    public static readonly Lesson<EliteAcademyView> Academy = new("ea_intro_vessi_seen",
    [
        new("Welcome to the Elite Academy, where your players learn traits that give massive boosts in matches!", academy => academy.Stage),
        new("Select a trait to boost your player with!", academy => academy.Tree),
    ]);

    /// <summary>
    /// Also a welcome to the academy, but with a key of its own and without a view, so it can be
    /// given where no EliteAcademyView is at hand. It supposes a player who is ready to specialise.
    /// </summary>
    public static readonly Advice Specialist = new("elite_academy_popup_seen",
        "Welcome to the Elite Academy!\nYour player is ready to become a Specialist!\nChoose the trait you wish to train him for & get going!", "Great");

    // power-ups and the youth scout
    public static readonly Lesson<PowerUpsView>
        PowerUps = new("gacha_page_first_visit_vessi_shown",
            [new("Power Ups give a variety of amazing rewards, let's use one now!", page => page.OpenOneButton) { IsPressed = true, Log = "GACHA_VESSI_1" }]),
        ScoutPoints = new("first_scout_points_vessi_shown",
            [new("Youth Scout Points are used to boost the minimum skill level of our young recruit. Let's try them out now!", page => page.ScoutLink) { Log = "SCOUT_VESSI_1" }]);

    /// <summary>
    /// Keys and fields don't match by name: "has_seen_daily_reward" belongs to ScoutPointsOfDay,
    /// "first_rewards_vessi_shown" to DailyPowerUp. Look up the field before using a key elsewhere.
    /// </summary>
    public static readonly Advice
        Glintcoins = new("show_time_machine", "We've earned a few Glintcoins!\n\nThey can be used to boost players' skills, play matches and a lot more!")
            { Log = "CREDIT_INTRO_VESSI" },
        DailyPowerUp = new("first_rewards_vessi_shown",
            "Log in every day to collect your free daily Power Up! Remember to use them before they expire, however.", "Okay") { Log = "GACHA_VESSI_2" },
        ScoutPointsOfDay = new("has_seen_daily_reward", "Yay! We have been rewarded with Youth Scout points, let's Go!", "Let's Go!", Mood.Happy)
            { Log = "DAILY_LOGIN_VESSI_DISMISSED" };

    /// <summary>
    /// Quantity.Of gets the noun in the singular and makes the phrase from it and the amount, so
    /// the text itself must not add an ending.
    /// </summary>
    public static Advice PreparationReward(int glintcoins) => new("seen_prep_credits_gain_vessi",
        $"Congratulations, you've earned {Quantity.Of(glintcoins, "Glintcoin")}! Check them out on the Glintcoins Page!", "Okay")
        { Log = "HIGHLIGHT_CREDITS_GAIN_BY_PREP_BAR_VESSI_DISMISSED" };

    /// <summary>
    /// The steps go from the place as a whole to the Gates and then to Talent, and their Log names
    /// count 1 to 3 in that order. A step put in between would break that numbering.
    /// </summary>
    public static readonly Lesson<ScoutingView> Scout = new("has_seen_youth_vessi",
    [
        new("Youth Scout is a great place to get young and talented players!") { Log = "NEW_SCOUT_VESSI_1_DISMISSED" },
        new("You need to collect jerseys to scout players", page => page.Gates) { Log = "NEW_SCOUT_VESSI_2_DISMISSED" },
        new("Collect points by logging in daily and increase your players' stars", page => page.Talent) { Log = "NEW_SCOUT_VESSI_3_DISMISSED" },
    ]);

    // the market
    public static readonly Gesture<Node> FirstAuction = new("first_time_auction_row_button", row => row, Direction.Up);

    /// <summary>
    /// Points at the same button as the last step of HowToBuy, but without words and under its own
    /// key.
    /// </summary>
    public static readonly Gesture<PlayerAuctionView> FirstBid = new("first_time_bid_at_auction", auction => auction.BidButton, Direction.Down);

    /// <summary>
    /// Takes the row as a plain Node, as FirstAuction does, so the caller chooses which auction is
    /// recommended.
    /// </summary>
    public static readonly Lesson<Node> PlayerToBuy = new("",
        [new("Buy Players from the Auctions to improve your team", row => row) { IsPressed = true, Log = "TUTORIAL_AUCTION_VESSI_DISMISSED" }]);

    /// <summary>
    /// Only the opening sentence depends on the player; the one about the highest bid follows in
    /// both cases. The parentheses around the choice are needed for that: + binds tighter than ?:,
    /// so without them an all-rounder's text would lose the second sentence.
    /// </summary>
    public static Lesson<PlayerAuctionView> HowToBuy(bool isAllRounder) => new("",
    [
        new((isAllRounder ? "As you see, this player is good at Batting and Bowling, a Perfect all-rounder for us! " : "If you like this player, place a bid. ")
            + "The team with the highest bid gets the player.", auction => auction.Stage) { Log = "SANDBOX_PLAYER_VESSI_DISMISSED" },
        new("Let's submit a bid!", auction => auction.BidButton) { IsPressed = true },
    ]);

    /// <summary>
    /// Only the button's text speaks of going to the gym. The Advice holds no target and no action,
    /// so the way there is up to whoever gives it.
    /// </summary>
    public static readonly Advice GymAfterBuying = new("",
        "Our Players' match performances are affected by their fitness as well! Let's hit the Gym to give them a boost.", "To the gym");

    /// <summary>
    /// Says that the bid has been placed, so it belongs after the bid was accepted, not merely
    /// pressed. The second step gives no target, since the other tasks lie outside this view.
    /// </summary>
    public static readonly Lesson<PlayerAuctionView> AfterBid = new("after_bid_tutorial_shown",
    [
        new("Great, our bid has been placed!\nIf another manager raises it, an alert will be sent. Keep an eye on your inbox.", auction => auction.Stage)
            { Log = "REAL_AUCTION_VESSI_1_DISMISSED" },
        new("In the meantime, let's complete other tasks that can make our team stronger") { Log = "REAL_AUCTION_VESSI_2_DISMISSED" },
    ]);
}
