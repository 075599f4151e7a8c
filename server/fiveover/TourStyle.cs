namespace Vantrel.Server;

/// <summary>How a team on the world tour plays, and the aims that earn stars against it.</summary>
/// <param name="Description">The description that managers read before the match.</param>
/// <param name="Roles">The roles of the six players: B for batsman, W for bowler, A for all-rounder, K for
/// wicket-keeper.</param>
/// <param name="LeaderCount">The number of players who are better than the others.</param>
/// <param name="LeaderFactor">The strength of these better players, as a multiple of the team's strength.</param>
/// <param name="OthersFactor">The strength of the other players, as a multiple of the team's strength.</param>
/// <param name="Bowling">The bowling style of the whole team, or null if each player has his own.</param>
sealed record TourStyle(
    string Description,
    StarAim[] Aims,
    string Roles = "BBKAWW",
    int LeaderCount = 0,
    float LeaderFactor = 1,
    float OthersFactor = 1,
    string? Bowling = null,
    int Pitch = Pitches.Sporting
)
{
    public static readonly TourStyle[] All =
    [
        new(
            "Two great openers, and little else.",
            TourAims.Wickets,
            LeaderCount: 2,
            LeaderFactor: 1.4f,
            OthersFactor: .8f
        ),
        new("All spinners, on a turning pitch.", TourAims.Safety, Bowling: "Off break", Pitch: Pitches.Crumbling),
        new(
            "Most can bat, but few can bowl.",
            TourAims.Economy,
            Roles: "BBBKAW",
            OthersFactor: 1.05f,
            Pitch: Pitches.Flat
        ),
        new("Fast bowlers, on a green pitch.", TourAims.Safety, Bowling: "Right-arm fast", Pitch: Pitches.Green),
        new("Hard to score against, easy to bowl out.", TourAims.Wickets, Roles: "BKWWWW", OthersFactor: 1.05f),
        new("Mostly all-rounders, and nobody stands out.", TourAims.Economy, Roles: "AAAAAK", OthersFactor: .95f),
        new(
            "One is far better than the rest.",
            TourAims.Wickets,
            Roles: "ABKBWW",
            LeaderCount: 1,
            LeaderFactor: 1.7f,
            OthersFactor: .88f
        ),
    ];

    public static readonly TourStyle OfLastTeam = new(
        "The best in the country.",
        TourAims.Safety,
        Roles: "BBKAAW",
        OthersFactor: 1.08f
    );
}

/// <summary>The aims for the three stars of a match. The first star is for any win.</summary>
static class TourAims
{
    public static readonly StarAim[] Wickets = [new(), new() { MinWicketsTaken = 3 }, new() { MinWicketsTaken = 5 }];
    public static readonly StarAim[] Safety = [new(), new() { MaxWicketsLost = 2 }, new() { MaxWicketsLost = 1 }];
    public static readonly StarAim[] Economy = [new(), new() { MaxRunsConceded = 40 }, new() { MaxRunsConceded = 30 }];
}
