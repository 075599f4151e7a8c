namespace Vantrel.Server;

/// <summary>The way in which a team of the world tour plays, and the aims for which it gives stars.</summary>
/// <param name="Words">The description that managers read before the match.</param>
/// <param name="Roles">The roles of the six players: B for batsman, W for bowler, A for all-rounder, K for wicket-keeper.</param>
/// <param name="Leaders">The number of players who are better than the others.</param>
/// <param name="OfLeaders">The leaders' strength as a factor of the team's, like <paramref name="OfOthers"/> for the other players.</param>
/// <param name="Bowling">The bowling style of the whole team, or null if each player has his own.</param>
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

    /// <summary>The style of the last team in each country.</summary>
    public static readonly TourStyle OfTheBest = new("The best of the whole country.", TourAims.Safety, Roles: "BBKAAW", OfOthers: 1.08f);
}

/// <summary>The aims for the three stars of a match. The first star is for any win.</summary>
static class TourAims
{
    public static readonly StarAim[]
        Wickets = [new(), new() { Take = 3 }, new() { Take = 5 }],
        Safety = [new(), new() { Lose = 2 }, new() { Lose = 1 }],
        Economy = [new(), new() { Allow = 40 }, new() { Allow = 30 }];
}
