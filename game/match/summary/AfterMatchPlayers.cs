namespace Vantrel.Game;

/// <summary>
/// Shows one of the manager's players on the ground after a win or a loss, and two players shaking hands after any
/// other match. The player of the match is shown if he played for the manager's side. The panels below hide the feet.
/// </summary>
sealed class AfterMatchPlayers : Node
{
    const float MaxPlayerHeight = 300;
    const float MinHeight = 120;

    readonly MatchOutcome outcome;
    readonly PlayerAppearance own,
        opponent;
    readonly Pose winnerPose;

    public AfterMatchPlayers(Match match, MatchOutcome outcome, bool isAway, BestPlayerPanel? best)
    {
        IsCached = true;
        Bleed = 90;
        IgnoresInput = true;
        this.outcome = outcome;
        Shirt ownShirt = MatchShirts.GetShirt(match, home: !isAway);
        Shirt opponentShirt = MatchShirts.GetShirt(match, home: isAway);
        own = ownShirt.CreateAppearance();
        // not a particular player: the ID only gives him another face than the own player's
        opponent = opponentShirt.CreateAppearance(id: 1);
        winnerPose = Pose.RaiseBat;
        int ownTeamId = isAway ? match.AwayTeamId : match.HomeTeamId;
        if (best?.TeamId != ownTeamId)
            return;
        own = ownShirt.CreateAppearance(best.PlayerId, age: best.Age, complexion: best.Complexion);
        if (!best.ShowsBatting)
            winnerPose = Pose.Celebrate;
    }

    protected override SKSize Measure(float available) => new(available, MinHeight);

    protected override void Draw(SKCanvas canvas)
    {
        bool isWon = outcome == MatchOutcome.Won;
        // in a low area, the player keeps a minimum height, and only his head and shoulders are visible
        float minPlayerHeight = isWon ? 176 : 220;
        float playerHeight = Math.Clamp(isWon ? H : 1.35f * H, minPlayerHeight, MaxPlayerHeight);
        // with a raised bat, a winner is taller than usual
        float poseHeight = playerHeight * (isWon ? 1.3f : .96f);
        float feetY = Math.Max(H + 34, poseHeight);
        if (outcome is MatchOutcome.Won or MatchOutcome.Lost)
            Athlete.Draw(canvas, W / 2 - 10, feetY, playerHeight, own, isWon ? winnerPose : Pose.Dismissed);
        else
            ShakeHands(canvas, W / 2, feetY, playerHeight, own, opponent);
    }

    /// <summary>Draws two players who shake hands.</summary>
    /// <param name="x">The middle between them.</param>
    public static void ShakeHands(
        SKCanvas canvas,
        float x,
        float feetY,
        float height,
        PlayerAppearance left,
        PlayerAppearance right
    )
    {
        float distance = height * .29f;
        Athlete.Draw(canvas, x + distance, feetY, height, right, Pose.Handshake, toLeft: true);
        Athlete.Draw(canvas, x - distance, feetY, height, left, Pose.Handshake);
    }
}
