namespace Vantrel.Game;

/// <summary>The assistant's lessons that are only given on the classic pages.</summary>
static class ClassicLessons
{
    public const string PreparationKey = "prep_bar_vessi_seen";

    /// <param name="timeLeft">The time until the league match, as text.</param>
    public static Lesson<ClassicHomeView> Preparation(string club, string timeLeft) =>
        new(
            PreparationKey,
            [
                new(
                    $"You are learning fast! I'm sure you will do great things with {club}. Our league match starts in {timeLeft}. "
                        + "Complete the match preparation before then and our players will perform better. Good luck!",
                    home => home.Matches
                )
                {
                    Log = "END_TUTORIAL_VESSI",
                    CanUseTarget = true,
                },
                new("This shows how ready we are for our next league match.\n\nLet's start preparing!", home =>
                    home.Preparation
                )
                {
                    Log = "new_tutorial_Dashboard_page_first_visit_to_playnow_VESSI_DISMISSED",
                    CanUseTarget = true,
                },
                new("", home => home.Preparation.NextTask!) { NeedsPress = true },
            ]
        );

    public const string ElevenLessonKey = "new_setorder_playing_xi_tutorial_shown";
    public const string BattingLessonKey = "new_setorder_batting_order_tutorial_shown";
    public const string BowlingLessonKey = "new_setorder_bowling_order_tutorial_shown";

    /// <summary>
    /// The keys that record which sections of the line-up a new manager has set, in the order in which they have to be
    /// set.
    /// </summary>
    public static readonly string[] SectionKeys =
    [
        "new_setorder_main_tutorial_two_shown",
        "new_setorder_main_tutorial_three_shown",
        "new_setorder_main_tutorial_four_shown",
    ];

    /// <summary>
    /// The messages for a new manager who opens a section too early, indexed by the section that has to be set first.
    /// </summary>
    public static readonly string[] SetFirstMessages =
    [
        "Set the playing XI first!",
        "Set the batting order first!",
        "Set the bowling order first!",
    ];

    public static readonly Lesson<ClassicLineupView> Lineup = new(
        "new_setorder_main_tutorial_one_shown",
        [
            new(
                "T20 matches are simulated based on the line-up and tactics we set BEFORE the match.\nLet's make sure we implement our best strategies."
            )
            {
                Log = "LINEUP_MAIN_VESSI_DISMISSED",
            },
        ]
    );

    public static Lesson<Node> Eleven(int missingPlayers) =>
        new(
            ElevenLessonKey,
            [
                new($"Select {Quantity.Of(missingPlayers, "more player")} to complete our playing XI.", player =>
                    player
                )
                {
                    NeedsPress = true,
                },
            ]
        );

    /// <param name="best">The best batsman, who is too far down the order.</param>
    public static Lesson<Node> Batting(Player best) =>
        new(
            BattingLessonKey,
            [
                new(
                    $"{best.GetDisplayName()} is our best batsman, but he bats at number four.\nDrag him to the top of the order!",
                    place => place
                ),
            ]
        );

    public static Lesson<BowlingSheet> Bowler(Player bowler) =>
        new(
            BowlingLessonKey,
            [new("Select the bowler to assign overs to him.", sheet => sheet.NodeOf(bowler)) { NeedsPress = true }]
        );

    public static Lesson<BowlingSheet> Over(Player bowler, int over) =>
        new(
            "",
            [
                new($"Assign over number {over} to {bowler.GetDisplayName()} before making further changes.", sheet =>
                    sheet.NodeOf(over)
                )
                {
                    NeedsPress = true,
                },
            ]
        );

    public static readonly PointingHint<Node> WorldTour = new(
        "opened_play_match_first_time",
        tile => tile,
        Direction.DownLeft
    );
}
