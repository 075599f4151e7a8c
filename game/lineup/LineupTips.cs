namespace Vantrel.Game;

/// <summary>Tips for each step of the line-up, shown when the manager asks for them.</summary>
static class LineupTips
{
    public static readonly string
        Eleven = Tips(
            $"At least {LineupRules.MinBowlers} have to bowl, and the keeper can't be one of them.",
            "Have both seam and spin: the pitch may help one of them.",
            "A bowler who also bats well is worth more than a slightly better one who can't.",
            "The side that bowls first knows what it has to chase, and on grass its seamers get the most help. Bat first only where the pitch crumbles.",
            "A good keeper drops fewer catches.",
            "Form and fitness change what stars are worth in the match: whoever has an orange heart is tired.",
            "A dumbbell marks whoever has trained for the next match.",
            "The captain gains more experience than the others, for his stars and his traits. Somebody young has longer use for it."),
        Batting = Tips(
            "Whoever comes in early faces most balls. Your best batsmen belong at the top.",
            $"In the {MatchSimulation.PowerplayOvers} overs of the powerplay more balls reach the rope. Let it begin when good batsmen hit hard.",
            "The harder they hit, the more boundaries you see, and the more wickets.",
            "A green arrow marks a player with a trait that helps him at his place.",
            "Drag a batsman to his place in the order, or move him there with Shift and an arrow key."),
        Bowling = Tips(
            $"Nobody bowls more than {LineupRules.MaxBowlerOvers} overs, or two in a row.",
            $"The new ball helps seam for {MatchInning.NewBallOvers} overs, and hurts spin: spinners come on later.",
            "A green arrow marks an over that suits its bowler, by the new ball or one of his traits, and a red one an over that doesn't.",
            "A bowler is tired in his last over: the fitter he is, the less it shows.");

    static string Tips(params string[] tips) => string.Join("\n\n", tips);
}
