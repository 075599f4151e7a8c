/*
 * Supplies a fixed squad of twelve for the line-up and the sketch of the match. Its order matters,
 * because SetLineup takes players from the top and Simulate picks indexes 0 and 8.
 */
namespace Vantrel.Game;

/// <summary>The players of a club that has just been founded.</summary>
static class SampleNewSquad
{
    /// <summary>
    /// The ids follow the order, so a player's index is his id less one.
    /// </summary>
    public static readonly Player[] Squad =
    [
        Make(1, "Arjun Mehra", "India", 5.5f, 1, 0, "Left-hand", "Off break"),
        Make(2, "Felix Okoro", "England", 4.5f, .5f, 4, "Right-hand", "Right-arm medium"),
        Make(3, "Wiremu Hohepa", "New Zealand", 4, 1.5f, 1, "Right-hand", "Right-arm medium"),
        Make(4, "Sanjeewa Kumarasinghe-Wickramanayake", "Sri Lanka", 4, 2, 0, "Left-hand", "Leg break"),
        Make(5, "Callum Reeve", "Ireland", 3.5f, 1, 0, "Right-hand", "Off break"),
        Make(6, "রাফি হাসান", "Bangladesh", 3.5f, 3, 0, "Right-hand", "Slow left-arm orthodox"),
        Make(7, "Noor Wardak", "Afghanistan", 3, 4, 0, "Right-hand", "Leg break googly"),
        Make(8, "Owen Pritchard", "England", 1.5f, 5, 0, "Right-hand", "Left-arm fast"),
        Make(9, "Pieter Swanepoel", "South Africa", 1, 4.5f, 0, "Right-hand", "Right-arm fast"),
        Make(10, "Júlio Sant’Anna", "West Indies", 2, 4, 0, "Right-hand", "Right-arm fast medium"),
        Make(11, "Ilse Brandt", "Netherlands", 1, 3.5f, 0, "Right-hand", "Off break"),
        Make(12, "Bram van Leeuwen", "Netherlands", .5f, 3.5f, 0, "Left-hand", "Left-arm medium"),
    ];

    /// <summary>
    /// Derives the shirt number from the id: 12 gives 84, and the remainder matters only from id
    /// 15, where 105 becomes 6. The role image is tested in order, keeping first: the player with 4
    /// keeping stars gets "4" although he bats better than he bowls, and one with 1 goes on to the
    /// next test. Equal batting and bowling would give "2".
    /// </summary>
    static Player Make(
        int id,
        string name,
        string country,
        float batting,
        float bowling,
        float keeping,
        string bats,
        string bowls
    ) =>
        new()
        {
            Id = id,
            Name = name,
            Country = country,
            BattingStars = batting,
            BowlingStars = bowling,
            WicketKeepingStars = keeping,
            BattingStyle = bats,
            BowlingStyle = bowls,
            ShirtType = 4,
            AssignedShirtNumber = id * 7 % 99,
            RoleImageName =
                keeping > 2 ? "4"
                : batting > bowling ? "1"
                : "2",
        };
}
