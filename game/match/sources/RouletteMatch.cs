namespace Vantrel.Game;

/// <summary>A captain's match in which the wheel decides the balls that the manager's team faces.</summary>
public sealed class RouletteMatch(MatchClient client) : CaptainMatch(client)
{
    readonly RouletteWheel wheel = new(client.game.dice);

    public override RouletteWheel Wheel => wheel;

    public override void Start()
    {
        client.match.type = "roulette_match";
        if (client.match_data.roulette_speed_type_a != 0)
            (wheel.match_speed_a, wheel.match_speed_b) = (client.match_data.roulette_speed_type_a, client.match_data.roulette_speed_type_b);
        base.Start();
    }

    /// <summary>The wheel takes the place of the tactics.</summary>
    public override bool Asks(MatchEvent question) => question.event_type != "SELECT_AGGRESSION";

    public override async Task Settle(MatchEvent ball)
    {
        if (ball.runs != BallOutcome.Roulette) return;
        await client.Ask(ball);
        server.StopRot(ball);
    }
}
