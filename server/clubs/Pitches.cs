/*
 * Keeps the table of pitches, picks a number from it by dice, and copies the chosen entry into a
 * match.
 */
namespace Vantrel.Server;

/// <summary>The kinds of pitch, by their numbers from 1, and whom they help.</summary>
static class Pitches
{
    /// <summary>
    /// An entry's place gives its number, so inserting one before the end shifts the numbers after
    /// it.
    /// </summary>
    static readonly (string Name, string Description, int Batting, int Seam, int Spin)[] all =
    [
        ("Flat Wicket", "True bounce and no turn: a day for batsmen.", 105, 95, 95),
        ("Sporting Wicket", "Something in it for everybody.", 100, 100, 100),
        ("Green Wicket", "Grass and moisture: the ball seams about.", 97, 106, 97),
        ("Crumbling Wicket", "Dry and cracked: the ball grips and turns.", 97, 97, 106),
    ];

    public static int Any(Dice dice) => dice.Between(1, all.Length + 1);

    public static void Prepare(Match match, int id)
    {
        // Numbers start at 1: 3 reads all[2], the green wicket, while 0 or 5 throws.
        var (name, description, batting, seam, spin) = all[id - 1];
        (match.pitch_type, match.pitch_description) = (name, description);
        match.pitch_details = new() { batting = batting, seam = seam, spin = spin };
    }
}
