namespace Vantrel.Game;

static class LineupLessons
{
    public static readonly Lesson<LineupView>
        Lineup = new("setorder_new_tutorial_shown",
        [
            new("Our squad has one star player, and the others are local players.", lineup => lineup.Eleven.Photo),
            new("Select one more player to complete our eleven!", lineup => lineup.Eleven.Bench)
            {
                CanUseTarget = true, Log = "SET_LINEUP_BATTING_ORDER_VESSI_DISMISSED",
            },
        ]);

    public static readonly Lesson<Node>
        BattingOrder = new("lineup_batting_told",
            [new("Drag the players to change your batting order.", places => places) { Log = "SET_LINEUP_BATTING_SWITCH_PLAYER_VESSI_DISMISSED" }]),
        BowlingOrder = new("lineup_bowling_told",
            [new("You can change who bowls each over here.", overs => overs) { Log = "SET_LINEUP_BOWLING_VESSI_DISMISSED" }]);
}
