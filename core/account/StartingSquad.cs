/*
 * Builds the twelve players of a new club from a fixed table: Create lists the rows, Of turns a
 * row into a full Player, and Leader then raises the first two above the rest. What differs
 * between players stands in the row, while what they share, such as form, fitness and the base
 * salary, is set in Of. Nothing is cached, so every call of Create gives new objects that a club
 * can change without touching another's.
 */
namespace Vantrel.Core;

/// <summary>The twelve players with whom every club begins, the best first. Names and homes are given to them by <see cref="PlayerGenerator"/>.</summary>
static class StartingSquad
{
    /// <summary>
    /// Of compares with Right alone, so a style in any other spelling would be shortened to "LHB".
    /// </summary>
    const string Right = "Right-hand", Left = "Left-hand";

    /// <summary>
    /// The rows stand by falling skill_index, from 7273 down to 851, and not by category_number, so
    /// a changed index may mean moving its row.
    /// </summary>
    public static List<Player> Create() =>
    [
        Leader(Of(1, Right, "Off break", 7273, 1848, (3.10f, 1.44f, 1.08f), (5, 5, 1, 0), 2), salary: 13300),
        Leader(Of(2, Right, "Left-arm fast medium", 5012, 1653, (.49f, 3.10f, .70f), (2, 0, 4, 2), 3), salary: 7900),
        Of(8, Right, "Off break", 2569, 1773, (1.00f, 1.52f, 1.05f), (4, 1, 1, 1), 3),
        Of(9, Right, "Leg break googly", 2501, 1878, (1.00f, 1.52f, 1.04f), (4, 1, 1, 1), 3),
        Of(6, Left, "Off break", 2293, 1737, (1.50f, .91f, 1.44f), (4, 1, 0, 0), 2),
        Of(11, Left, "Left-arm medium", 2139, 1574, (1.00f, 1.52f, .95f), (4, 1, 1, 1), 1),
        Of(5, Right, "Right-arm medium", 1615, 1470, (1.50f, .91f, 1.14f), (3, 1, 0, 0), 3),
        Of(7, Left, "Slow left-arm orthodox", 1498, 1632, (1.50f, .91f, 1.23f), (3, 1, 0, 0), 2),
        Of(12, Right, "Right-arm medium", 1394, 1849, (1.00f, 1.52f, .88f), (3, 1, 1, 1), 2),
        Of(10, Right, "Right-arm medium", 1309, 1613, (1.00f, 1.52f, .86f), (3, 1, 1, 1), 1),
        Of(4, Left, "Left-arm fast", 1014, 1726, (1.50f, .91f, 1.06f), (2, 1, 0, 0), 3),
        Of(3, Right, "Right-arm medium", 851, 1562, (1.50f, .91f, 1.36f), (2, 1, 0, 0), 2),
    ];

    /// <summary>
    /// The higher of batting and bowling becomes stars. Batting has to be strictly higher for
    /// "1_1.png": 3.10 against 1.44 gives 3.10 and that image, while a tie gives "2_1.png".
    /// </summary>
    static Player Of(
        int category_number, string batting_style, string bowling_style, int skill_index, int age, (float Batting, float Bowling, float Keeping) stars,
        (int Fielding, int Batting, int Bowling, int Variation) levels, int fielding_step) => new()
    {
        category_number = category_number,
        batting_style = batting_style,
        short_batting_style = batting_style == Right ? "RHB" : "LHB",
        bowling_style = bowling_style,
        short_bowling_style = Initials(bowling_style),
        experience = Level(0),
        form = "Decent",
        fitness = "Poor",
        skill_index = skill_index,
        salary = 5000,
        age = age,
        batting_stars = stars.Batting,
        bowling_stars = stars.Bowling,
        wicket_keeping_stars = stars.Keeping,
        stars = Math.Max(stars.Batting, stars.Bowling),
        classification_image_name = stars.Batting > stars.Bowling ? "1_1.png" : "2_1.png",
        current_auction_status = "NOT_ON_AUCTION",
        player_skills = new()
        {
            fielding = Level(levels.Fielding),
            wicket_keeping = Level(0),
            batting_seam = Level(levels.Batting),
            batting_spin = Level(levels.Batting),
            bowling_main = Level(levels.Bowling),
            bowling_variation = Level(levels.Variation),
        },
        player_sub_skills = new()
        {
            fielding = fielding_step, experience = 1, wicket_keeping = -1, batting_seam = -1, batting_spin = -1,
            bowling_main = -1, bowling_variation = -1, form = -1, fitness = -1,
        },
    };

    /// <summary>
    /// Changes the player it is given and returns the same object, so it can wrap a call of Of,
    /// whose salary of 5000 and Level(0) it overwrites.
    /// </summary>
    static Player Leader(Player player, int salary)
    {
        (player.salary, player.experience, player.is_eligible_to_unlock_characteristic) = (salary, Level(2), true);
        return player;
    }

    /// <summary>
    /// The value has to be one that SkillScale.Name has a name for, since the exclamation mark
    /// checks nothing at run time; the table uses 0 to 5.
    /// </summary>
    static string Level(int value) => SkillScale.Name(value)!;

    /// <summary>
    /// Only spaces part words, so "Left-arm fast medium" becomes "LFM"; two spaces in a row would
    /// leave an empty word, on which word[0] throws.
    /// </summary>
    static string Initials(string words) => string.Concat(words.Split(' ').Select(word => char.ToUpperInvariant(word[0])));
}
