/*
 * Makes a fixed squad once, when the class is first used. Each row gives Make a name, a role,
 * stars and styles; Make numbers the players from 1 and derives most other values from that
 * number, many by remainder. The order of the rows therefore matters: a row put in the middle
 * changes the age, form, selection and skills of those after it.
 */
namespace Vantrel.Game;

/// <summary>Players as a server sends them, invented.</summary>
static class SampleSquad
{
    public static readonly Player[] Players =
    [
        Make("Arjun Mehra", "India", "1", 23.5f, 6, 3, "Left-hand", "Off break"),
        Make("Owen Pritchard", "England", "2", 4.2f, 19.5f, 1, "Right-hand", "Left-arm fast"),
        Make("Sanjeewa Kumarasinghe-Wickramanayake", "Sri Lanka", "3", 33, 31.5f, 2, "Right-hand", "Leg break googly"),
        Make("Felix Okoro", "Atlantis", "4", 9, 1, 10, "Right-hand", "Right-arm medium"),
        Make("রাফি হাসান", "Bangladesh", "1", 48.5f, 12, 8, "Right-hand", "Slow left-arm orthodox"),
        Make("Noor", "Afghanistan", "2", .4f, .4f, 0, "Left-hand", ""),
        Make("Júlio Sant’Anna", "West Indies", "3", 11, 11.5f, 4, "Left-hand", "Right-arm fast"),
        Make("Pieter Swanepoel", "South Africa", "2", 2, 14, 1, "Right-hand", "Off break"),
    ];

    /// <summary>
    /// Field initialisers run from top to bottom, so a starting value written here would be set
    /// only after Players had been built.
    /// </summary>
    static int made;

    static Player Make(string name, string country, string role, float batting, float bowling, float keeping, string bats, string bowls)
    {
        int id = ++made;
        // Fitness is three levels away from form in a circle of six: id 1 gets levels 1 and 4, id
        // 5 gets 5 and 2. Levels needs at least six entries.
        var (form, fitness) = (FormScale.Levels[id % 6], FormScale.Levels[(id + 3) % 6]);
        // Noor's .4 stars come to level 0, and experience then asks Skill for -2, which the clamp
        // there raises to 0.
        int level = (int)Math.Min(SkillScale.Top, Math.Max(batting, bowling) * .8f);
        // Ids divisible by three, here 3 and 6, get two characteristics and blank sub-skills; the
        // others get filled sub-skills and no characteristics.
        return new()
        {
            id = id, name = name, country = country, age = 1400 + id * 97, classification_image_name = role,
            batting_stars = batting, bowling_stars = bowling, wicket_keeping_stars = keeping, batting_style = bats, bowling_style = bowls,
            jersey_type = 4, jersey_number = id * 9, skill_index = id * 1234, salary = id * 8_400, region = "Coast", is_selected = id % 2 == 1,
            experience = Skill(level - 2), form = form.Name, fitness = fitness.Name,
            form_boost = Percent(form.FormEffect), fitness_boost = Percent(fitness.FitnessEffect),
            player_skills = new()
            {
                batting_seam = Skill((int)batting), batting_spin = Skill((int)batting + 2), bowling_main = Skill((int)bowling),
                bowling_variation = Skill((int)bowling - 1), fielding = Skill(id + 5), wicket_keeping = Skill((int)keeping),
            },
            player_sub_skills = id % 3 == 0 ? new() : new() { batting_seam = 2, batting_spin = 3, bowling_main = 1, bowling_variation = 2, fielding = 0 },
            player_characteristics = id % 3 != 0 ? [] :
            [
                new() { title = "Finisher", tree_type = "batting", type = "finisher", tier = 1, level = 2, sub_description = [new() { property = "More boundaries in the last overs", value = 6 }] },
                new() { title = "Opening burst", tree_type = "bowling", type = "opening_overs", tier = 2, level = 1, sub_description = [new() { property = "Better with the new ball", value = 4 }] },
            ],
        };

        // A leading sign is understood, so "-5%" gives -5. Text that isn't a whole number throws,
        // and since Players is a static field, the class then can't be used at all.
        static int Percent(string effect) => int.Parse(effect.TrimEnd('%'));
        static string Skill(int value) => Player.getSkillName(Math.Clamp(value, 0, SkillScale.Top));
    }
}
