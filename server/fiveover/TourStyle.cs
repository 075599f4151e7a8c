namespace Vantrel.Server;

/// <summary>How a team of the world tour plays, and what its stars ask for.</summary>
/// <param name="Words">What is told of it before the match.</param>
/// <param name="Roles">Of its six players: Batting, bowling (W), All of it, or Keeping wicket.</param>
/// <param name="Leaders">So many of them are better than the others.</param>
/// <param name="OfLeaders">What they have of the team's stars, and <paramref name="OfOthers"/> what the others have.</param>
/// <param name="Bowling">How all of them bowl; null: each his own way.</param>
sealed record TourStyle(
    string Words, StarAim[] Aims, string Roles = "BBKAWW", int Leaders = 0, float OfLeaders = 1, float OfOthers = 1, string? Bowling = null,
    int Pitch = Pitches.Sporting)
{
    public static readonly TourStyle[] All =
    [
        new("Two great openers, and little behind them.", TourAims.Wickets, Leaders: 2, OfLeaders: 1.4f, OfOthers: .8f),
        new("All spinners, on a pitch that turns.", TourAims.Safety, Bowling: "Off break", Pitch: Pitches.Crumbling),
        new("They can all bat. Their bowling is easy.", TourAims.Economy, Roles: "BBBKAW", OfOthers: 1.05f, Pitch: Pitches.Flat),
        new("Fast bowlers, on a green pitch.", TourAims.Safety, Bowling: "Right-arm fast", Pitch: Pitches.Green),
        new("Hard to score against, easy to bowl out.", TourAims.Wickets, Roles: "BKWWWW", OfOthers: 1.05f),
        new("Six all-rounders, and nobody stands out.", TourAims.Economy, Roles: "AAAAAK", OfOthers: .95f),
        new("One is far better than all the others.", TourAims.Wickets, Roles: "ABKBWW", Leaders: 1, OfLeaders: 1.7f, OfOthers: .88f),
    ];

    /// <summary>The last team of a country.</summary>
    public static readonly TourStyle OfTheBest = new("The best of the whole country.", TourAims.Safety, Roles: "BBKAAW", OfOthers: 1.08f);
}

/// <summary>What the three stars of a match ask for. The first one is for any win.</summary>
static class TourAims
{
    public static readonly StarAim[]
        Wickets = [new(), new() { Take = 3 }, new() { Take = 5 }],
        Safety = [new(), new() { Lose = 2 }, new() { Lose = 1 }],
        Economy = [new(), new() { Allow = 40 }, new() { Allow = 30 }];
}
