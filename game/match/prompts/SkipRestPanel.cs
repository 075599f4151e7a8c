namespace Vantrel.Game;

/// <summary>Asks whether the manager wants to play the remaining balls of a match that is already decided.</summary>
/// <param name="ball">The ball after which the match is decided.</param>
sealed class SkipRestPanel(MatchClient client, MatchEvent ball)
    : TwoChoicePanel<bool>(client, ball, proposed: client.Match.OpenStarAim == null)
{
    /// <summary>The star of the world tour that can still be won, or null if there is none.</summary>
    readonly StarAim? star = client.Match.OpenStarAim;

    /// <summary>
    /// Whether to skip the remaining balls instead of playing them. True by default, unless a star can still be won.
    /// </summary>
    public bool SkipsRest => Selected;

    protected override string Title => "As good as over";
    protected override string Note
    {
        get
        {
            var chase = Match.SecondInnings;
            string side = chase.BattingTeamId == Client.OwnTeamId ? "We" : "They";
            int runsNeeded = Match.FirstInnings.TotalRuns + 1 - chase.TotalRuns;
            return $"{side} can't make {runsNeeded} runs from {Match.BallsLeft} balls";
        }
    }

    protected override int? TimeLimit => 10;
    protected override NamedValues Choice => new();

    protected override AnswerButton[] Buttons =>
        [
            CreateButton(true, "See the result", "Skip the remaining balls", (canvas, x, y, size) =>
                Equipment.DrawStumps(canvas, x, y + size * .4f, size * .8f)
            ),
            CreateButton(
                false,
                "Play on",
                star == null ? "To the last ball" : $"For a star: {star.Description}",
                (canvas, x, y, size) => Equipment.DrawBat(canvas, x - size * .3f, y - size * .3f, size * .95f, turn: 50)
            ),
        ];
}
