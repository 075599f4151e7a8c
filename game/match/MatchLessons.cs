/*
 * Defines the texts and pointers that guide a new manager around a match, from choosing players to
 * the summary. A lesson has one or more steps, and a step can carry a function that picks what it
 * is about from the view it is given; a hint points at one node, and advice is text alone. Entries
 * with fixed content are static fields, built once and shared, while those that need runs, an
 * opponent or a flag are methods that build a new lesson on each call. Nothing here decides when
 * an entry is shown.
 */
namespace Vantrel.Game;

static class MatchLessons
{
    public static readonly Lesson<ScrollView> PlayingEleven = new(
        "select_playing_eleven",
        [
            new("Our eleven are ready. Press a player to leave him out, then press his replacement.", players =>
                players
            )
            {
                // The text tells the manager to press players, so the list that it points at has
                // to stay usable during the step.
                CanUseTarget = true,
            },
        ]
    );
    public static readonly Lesson<ScrollView> Openers = new(
        "select_openers",
        [new("Select two openers.", players => players) { CanUseTarget = true }]
    );
    public static readonly Lesson<ScrollView> Bowler = new(
        "select_bowler",
        [new("Select a bowler to start the proceedings.", players => players) { CanUseTarget = true }]
    );

    /// <summary>
    /// The runs go into the text as they stand, so the caller passes what is needed to win: 121
    /// after an opponent's 120. HalfTime differs, as it takes the score and adds 1 itself. The key
    /// is that of Openers, so both versions go by the same one.
    /// </summary>
    public static Lesson<ScrollView> OpenersOfChase(int runs) =>
        new(
            Openers.Key,
            [
                new($"We need to score {runs} runs to win this match!\n\nSelect two openers to get started!", players =>
                    players
                )
                {
                    CanUseTarget = true,
                },
            ]
        );

    /// <param name="praises">Whether to praise the manager, who has just chosen the players.</param>
    public static Lesson<AggressionSelector> Chances(bool praises)
    {
        const string Explanation =
            "The chances of wickets and boundaries are affected by the difference in star ratings between the batsman and the bowler.";
        string praise = praises ? "Great choice!\n\n" : "";
        // The key doesn't depend on the praise, so both versions go by the same one.
        return new("match_1_aggression_intro", [new(praise + Explanation, levels => levels) { CanUseTarget = true }]);
    }

    public static readonly Lesson<AggressionSelector> BoldBatting = new(
        "match_1_aggression_intro_2",
        [
            new(
                "Increasing the batsman's aggression will push him to score more, at a higher risk of getting out!",
                levels => levels
            )
            {
                CanUseTarget = true,
            },
        ]
    );
    /// <summary>
    /// Explains the field setting while our side bowls; elixir appears in the log name but plays no
    /// part in the lesson.
    /// </summary>
    public static readonly Lesson<AggressionSelector> BoldBowling = new(
        "aggression_vessi_during_user_bowling",
        [
            new(
                "Setting an aggressive field will make your bowler go for wickets, but at the cost of letting more runs slip by.",
                levels => levels
            )
            {
                CanUseTarget = true,
                Log = "ELIXIR_VESSI_BOWLER_1_DISMISSED",
            },
        ]
    );

    /// <summary>
    /// Continues the keys of Chances and BoldBatting, but only points at a button and has no text.
    /// </summary>
    public static readonly PointingHint<AggressionPanel> Boldness = new(
        "match_1_aggression_intro_3",
        panel => panel.ContinueButton,
        Direction.Left
    );

    public static readonly Lesson<MatchView> Sectors = new(
        "select_sector_tutorial",
        [new("Select the sector of the field to target.", match => match.Ground) { CanUseTarget = true }]
    );
    public static readonly Lesson<MatchView> MatchControls = new(
        "controls_explain_vessi",
        [
            new("Now let me show you the match controls: speed, pause and all the scores are in the corners.", match =>
                match.Stadium.GroundLayers
            ),
        ]
    );
    /// <summary>
    /// The step has no target, because its text is about the match as a whole. The two matches and
    /// 20 overs are fixed words, so they must be edited by hand if the matches change.
    /// </summary>
    public static readonly Lesson<MatchView> Chase = new(
        "",
        [
            new(
                "Our opponents have batted, and now we chase their score. Our first two matches last 20 overs: you face a few balls yourself, and "
                    + "the rest fly by.\nAre you game?"
            )
            {
                Log = "BATTING_SIM_START_VESSI_DISMISSED",
            },
        ]
    );
    public static readonly Lesson<MatchView> BoldChase = new(
        "aggression_panel_vessi_seen",
        [
            new("You can change your players' aggression to make them score runs more quickly.", match =>
                match.AggressionStrip
            )
            {
                CanUseTarget = true,
                Log = "AGGRESSION_PANEL_VESSI_DISMISSED",
            },
        ]
    );

    /// <param name="isFull">Whether the elixir was full. If not, the manager is also told that waiting gives more
    /// stars.</param>
    public static Lesson<MatchView> ElixirWorks(bool isFull)
    {
        LessonStep<MatchView> works = new("Great! Our batsman's ability has increased.", match => match.Cards.Striker);
        // The bar is looked up when the target function is called, not when the lesson is built.
        // The aggression strip has to contain an ElixirBar by then, or the target is null.
        LessonStep<MatchView> grows = new("The longer you wait, the more stars the elixir gives!", match =>
            match.AggressionStrip.FindDeep<ElixirBar>()!
        );
        return new("elixir_intro_arrow_seen", isFull ? [works] : [works, grows]);
    }

    /// <param name="team">The opponent's position on the route of the world tour.</param>
    /// <param name="runs">The runs made in the first innings.</param>
    public static Lesson<MatchView> HalfTime(int team, string opponent, int runs) =>
        new(
            "",
            [
                new(DescribeHalfTime(team, opponent, runs), match => match.Header)
                {
                    // The team number ends the log name, so that each opponent is logged apart:
                    // team 3 gives MATCH_INTRO_VESSI_DISMISSED_3.
                    Log = $"MATCH_INTRO_VESSI_DISMISSED_{team}",
                },
            ]
        );

    /// <summary>The minimum number of runs for a good score in five overs.</summary>
    const int GoodScore = 45;

    /// <summary>
    /// The first matching case wins, so the guarded 3 must stay above "3 or 4". Against team 3, 45
    /// runs give the text about a good total, and 44 the one about a defensive approach. Against
    /// team 2, 45 runs give a target of 46, while 44 fall to the last case, which speaks of 45
    /// runs. The texts for 3 and 4 presume that our side batted first, the others that we chase;
    /// only the team number and the runs are looked at here.
    /// </summary>
    static string DescribeHalfTime(int team, string opponent, int runs) =>
        team switch
        {
            2 when runs >= GoodScore =>
                $"{opponent} have set us a target of {runs + 1}. Aggressive batting is the way to go!",
            3 when runs >= GoodScore =>
                $"Our batsmen have posted a good total of {runs}. Now it's up to our bowlers to defend it!",
            3 or 4 => $"{opponent} need to chase our score of {runs}! Our bowlers should take a defensive approach.",
            _ => $"{runs + 1} runs is not a target to be underestimated. Our batsmen will need to be in top form!",
        };

    /// <summary>
    /// The steps go from the whole wheel to SpinButton, which the text calls Stop. FirstStop points
    /// at the same button without a text.
    /// </summary>
    public static readonly Lesson<FortuneWheel> Wheel = new(
        "select_sector_tutorial_2",
        [
            new("The chance of runs or a wicket is determined by the fielders in the sector.", wheel => wheel),
            new(
                "The wheel stops somewhere in the lit part. Press Stop when there's plenty of green there, and no red W!",
                wheel => wheel.SpinButton
            )
            {
                Log = "select_sector_tutorial_3_VESSI_DISMISSED",
            },
        ]
    );

    public static readonly PointingHint<FortuneWheel> FirstStop = new(
        "select_sector_tutorial_3",
        wheel => wheel.SpinButton,
        Direction.Up
    );

    /// <summary>
    /// The function returns the node that it is given, so the caller passes the very button to
    /// point at. MoreRisk works the same way with a level.
    /// </summary>
    public static readonly PointingHint<Node> Elixir = new(
        "elixir_intro_vessi_1",
        button => button,
        Direction.DownRight
    );
    public static readonly PointingHint<Node> MoreRisk = new(
        "match_1_aggression_intro_with_elixir",
        level => level,
        Direction.DownLeft
    );

    /// <summary>
    /// Advice has no target function, so the text itself has to say where to press.
    /// </summary>
    public static readonly Advice OwnBalls = new(
        "own_balls_explained",
        "Press the arrow on the ball's side, just as it arrives!",
        Mood: Mood.Pointing
    );
    public static readonly Advice OpponentsInnings = new(
        "ftue_has_seen_bowling_simulation",
        "How well we bowl depends on our bowlers' stars. The fewer they have, the higher the opponent's score."
    );

    public static readonly Lesson<UpcomingMatchView> NextMatch = new(
        "ftue_reached_match_view_page",
        [
            new("The star rating represents the strength of a team.", match => match.Strengths)
            {
                Log = "FTUE_COMPARISON_PAGE_FIRST_VESSI_DISMISSED",
            },
        ]
    );
    public static readonly Lesson<UpcomingMatchView> BetterPlayers = new(
        "coach_shown_before_match",
        [
            new("Let's prepare our team for this match by upgrading our players.")
            {
                Log = "FTUE_COMPARISON_PAGE_SECOND_VESSI_DISMISSED",
            },
        ]
    );

    public static readonly Advice LiveMatch = new(
        "t20_intro_vessi_popups",
        "Great to see you here to motivate the boys! Remember, you can't change your line-up once a match has started."
    );

    public static readonly Lesson<MatchSummaryView> FirstWin = new(
        "first_win_told",
        [
            new("Congrats on the win! We have reached our first goal.\nCollect the rewards!", summary =>
                summary.HomeButton
            )
            {
                // The text asks the manager to act, so a press is required here, where other
                // lessons only allow one through CanUseTarget.
                NeedsPress = true,
            },
        ]
    );
}
