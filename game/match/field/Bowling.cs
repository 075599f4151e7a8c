namespace Vantrel.Game;

/// <summary>How a bowler bowls: his way to the crease, and the way of the ball from there.</summary>
/// <param name="Run">Seconds of the run-up.</param>
/// <param name="Flight">Seconds from his hand to the bat.</param>
/// <param name="Turn">How far the ball leaves its line when it bounces; to the right is more than 0.</param>
sealed record Bowling(SKPoint Mark, float Run, float Flight, float Height, float Turn)
{
    public static readonly SKPoint Crease = new(0, .27f);

    /// <param name="style">One of the styles that players carry.</param>
    public static Bowling Of(string style)
    {
        string code = BowlingStyle.Code(style);
        bool left = code is "LF" or "LFM" or "LM" or "SLA";
        float side = left ? 1 : -1;
        return code switch
        {
            "OB" or "LB" or "SLA" => new(new(side * .1f, .56f), .62f, .62f, 30, code == "OB" ? .035f : -.035f),
            "RM" or "LM" => new(new(side * .1f, .74f), .8f, .5f, 18, 0),
            _ => new(new(side * .1f, .84f), .9f, .42f, 14, -side * .012f),
        };
    }

    /// <summary>Where he lets the ball go.</summary>
    public SKPoint Release => new(Math.Sign(Mark.X) * .05f, Crease.Y);
}
