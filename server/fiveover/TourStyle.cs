namespace Vantrel.Server;

/// <summary>How a team of the world tour plays, and what its stars ask for.</summary>
/// <param name="Words">What is told of it before the match.</param>
/// <param name="Roles">Of its six players: Batting, bowling (W), All of it, or Keeping wicket.</param>
/// <param name="Leaders">So many of them are better than the others.</param>
/// <param name="OfLeaders">What they have of the team's stars, and <paramref name="OfOthers"/> what the others have.</param>
/// <param name="Bowling">How all of them bowl; null: each his own way.</param>
sealed record TourStyle(
    string Words, TourAim Aim, string Roles = "BBKAWW", int Leaders = 0, float OfLeaders = 1, float OfOthers = 1, string? Bowling = null,
    int Pitch = Pitches.Sporting)
{
    public static readonly TourStyle[] All =
    [
        new("Two great openers, and little behind them.", TourAim.Wickets, Leaders: 2, OfLeaders: 1.4f, OfOthers: .8f),
        new("All spinners, on a pitch that turns.", TourAim.Safety, Bowling: "Off break", Pitch: Pitches.Crumbling),
        new("They can all bat. Their bowling is easy.", TourAim.Economy, Roles: "BBBKAW", OfOthers: 1.05f, Pitch: Pitches.Flat),
        new("Fast bowlers, on a green pitch.", TourAim.Safety, Bowling: "Right-arm fast", Pitch: Pitches.Green),
        new("Hard to score against, easy to bowl out.", TourAim.Wickets, Roles: "BKWWWW", OfOthers: 1.05f),
        new("Six all-rounders, and nobody stands out.", TourAim.Economy, Roles: "AAAAAK", OfOthers: .95f),
        new("One is far better than all the others.", TourAim.Wickets, Roles: "ABKBWW", Leaders: 1, OfLeaders: 1.7f, OfOthers: .88f),
    ];

    /// <summary>The last team of a country.</summary>
    public static readonly TourStyle OfTheBest = new("The best of the whole country.", TourAim.Safety, Roles: "BBKAAW", OfOthers: 1.08f);
}

/// <summary>What the second and the third star ask for. The first one is for any win.</summary>
sealed record TourAim(string Two, string Three, Func<MatchSummary, MatchSummary, bool> HasTwo, Func<MatchSummary, MatchSummary, bool> HasThree)
{
    public static readonly TourAim
        Wickets = new("Win, and take 3 wickets", "Win, and take 5 wickets", (_, other) => other.Wickets >= 3, (_, other) => other.Wickets >= 5),
        Safety = new("Win, and lose 2 wickets at most", "Win, and lose 1 wicket at most", (own, _) => own.Wickets <= 2, (own, _) => own.Wickets <= 1),
        Economy = new("Win, and allow 40 runs", "Win, and allow 30 runs", (_, other) => other.Total <= 40, (_, other) => other.Total <= 30);

    public string One => "Win the match";

    /// <summary>Of a match that was won.</summary>
    public int StarsOf(MatchSummary own, MatchSummary other) => !HasTwo(own, other) ? 1 : !HasThree(own, other) ? 2 : 3;
}
