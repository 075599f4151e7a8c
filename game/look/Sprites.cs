/*
 * Turns a picture's name into a delegate that paints it, so a caller can look a name up once and
 * draw the result as often as it likes. Find tries the table of whole names first and then the
 * prefixes in families, whose makers read the rest of the name as a number, a country or a prize.
 * The table's entries are built by small factories such as Sign, Card and Fitness when the class
 * is initialised. A delegate keeps only what its name settled and takes position and size from the
 * area passed at each call.
 */
namespace Vantrel.Look;

/// <summary>
/// The game's own pictures by the names that records and servers give them, such as "logo_11" or
/// "Sprites/CountryFlags/flag_india". Letter case doesn't count.
/// </summary>
public static class Sprites
{
    public delegate void Sprite(SKCanvas canvas, SKRect area);

    // names that end in a number, a country or a prize
    static readonly (string Start, Func<string, Sprite?> Make)[] families =
    [
        ("logo_", Club),
        ("TeamLogos/", Club),
        ("Jerseys/", Shirt),
        ("CountryFlags/flag_", Country),
        ("TeamNew/trophy_", prize => (canvas, r) => Trophy.Draw(canvas, r.MidX, r.MidY, r.Height, prize)),
        ("SubSkillLevelIndicator/level_", Steps),
    ];

    /// <summary>
    /// Keys stand without the leading "Sprites/", because Find cuts it off before the lookup. The
    /// comparer makes letter case irrelevant here, while the prefixes in families need their own
    /// case-blind comparison.
    /// </summary>
    static readonly Dictionary<string, Sprite> all = new(StringComparer.OrdinalIgnoreCase)
    {
        ["new_default_manager_pic"] = Manager,

        ["PersonalCoach/bronze_pc_card"] = Card(2), ["PersonalCoach/silver_pc_card"] = Card(3),
        ["PersonalCoach/gold_pc_card"] = Card(4), ["PersonalCoach/gold_card"] = Card(4), ["PersonalCoach/world_class_pcc_card"] = Card(5),
        ["PersonalCoach/pc_lhb"] = Sign(Icon.Cricket, Palette.Gold), ["PersonalCoach/pc_rhb"] = Sign(Icon.Cricket, Palette.Orange),
        ["PersonalCoach/pc_seam"] = Sign(Icon.Baseball, Palette.Red), ["PersonalCoach/pc_spin"] = Sign(Icon.RotateRight, Palette.Violet),
        ["PersonalCoach/pc_fielding"] = Sign(Icon.HandBackRight, Palette.Green), ["PersonalCoach/pc_wicketkeeper"] = Sign(Icon.HandFrontRight, Palette.Cyan),

        ["PlayerFitness/superb_fitness"] = Fitness(6), ["PlayerFitness/good_fitness"] = Fitness(5), ["PlayerFitness/decent_fitness"] = Fitness(4),
        ["PlayerFitness/unreliable_fitness"] = Fitness(3), ["PlayerFitness/poor_fitness"] = Fitness(2), ["PlayerFitness/hopeless_fitness"] = Fitness(1),
        ["SubSkillLevelIndicator/locked"] = Sign(Icon.Lock, Palette.Off),

        ["LevelUp/players"] = Sign(Icon.AccountGroup, Palette.Blue),
        ["LevelUp/matches"] = Sign(Icon.Cricket, Palette.Green), ["LeftMenu/LeftMenuIcons/left_menu_matches"] = Sign(Icon.CalendarMonth, Palette.Blue),
        ["LevelUp/auction"] = Sign(Icon.Gavel, Palette.Orange), ["LeftMenu/LeftMenuIcons/left_menu_auction"] = Sign(Icon.Gavel, Palette.Orange),
        ["LevelUp/league"] = Sign(Icon.Trophy, Palette.Gold), ["LeftMenu/LeftMenuIcons/left_menu_league"] = Sign(Icon.Trophy, Palette.Gold),
        ["LevelUp/stadium"] = Sign(Icon.Stadium, Palette.Cyan), ["LeftMenu/LeftMenuIcons/left_menu_stadium"] = Sign(Icon.Stadium, Palette.Cyan),
        ["LevelUp/scout"] = Sign(Icon.Binoculars, Palette.Violet), ["LeftMenu/LeftMenuIcons/left_menu_scout"] = Sign(Icon.Binoculars, Palette.Violet),
        ["LevelUp/alliance"] = Sign(Icon.ShieldHalfFull, Palette.Blue), ["LeftMenu/alliance_icon"] = Sign(Icon.ShieldHalfFull, Palette.Blue),
        ["LevelUp/training"] = Sign(Icon.Dumbbell, Palette.Red), ["LeftMenu/LeftMenuIcons/gym"] = Sign(Icon.Dumbbell, Palette.Red),
        ["LevelUp/election"] = Sign(Icon.Vote, Palette.Cyan),
        ["LevelUp/forum"] = Sign(Icon.Forum, Palette.Blue),
        ["LevelUp/aft"] = Sign(Icon.BullseyeArrow, Palette.Red),
        ["LevelUp/achievements"] = Sign(Icon.Medal, Palette.Gold),
        ["LeftMenu/LeftMenuIcons/elite_academy_icon"] = Sign(Icon.School, Palette.Violet),
        ["LeftMenu/LeftMenuIcons/left_menu_u20_cup"] = Sign(Icon.Sprout, Palette.Green),
        ["TopMenu/my_task"] = Sign(Icon.ClipboardCheck, Palette.Lime),
        ["Dashboard/T20_icon"] = Sign(Icon.Cricket, Palette.Orange), ["LeftMenu/LeftMenuIcons/F5_icon"] = Sign(Icon.Cricket, Palette.Green),
        ["Dashboard/form_refresh_icon"] = Sign(Icon.HeartPulse, Palette.Red), ["Dashboard/save_progress"] = Sign(Icon.ShieldLock, Palette.Violet),
        ["LeftMenu/LeftMenuIcons/left_menu_training"] = Sign(Icon.Dumbbell, Palette.Orange),
    };

    /// <summary>Draws the picture into the middle of an area; null when the game has none of that name.</summary>
    public static Sprite? Find(string name)
    {
        const string folder = "Sprites/";
        // "Sprites/CountryFlags/flag_india" becomes "CountryFlags/flag_india", misses the table,
        // matches the prefix "CountryFlags/flag_" and reaches Country as "india".
        if (name.StartsWith(folder, StringComparison.OrdinalIgnoreCase)) name = name[folder.Length..];
        if (all.TryGetValue(name, out var sprite)) return sprite;
        // The first prefix that fits decides, even when its maker returns null: "logo_x" ends the
        // search, as "x" is no number.
        foreach (var (start, make) in families)
            if (name.StartsWith(start, StringComparison.OrdinalIgnoreCase)) return make(name[start.Length..]);
        return null;
    }

    /// <summary>
    /// The remainder brings any number into the range of the crests: if there were 10, number 23
    /// would draw crest 3. Parsing as uint refuses a minus sign before a number such as 5, so the
    /// remainder can't be negative.
    /// </summary>
    static Sprite? Club(string number) =>
        uint.TryParse(number, out uint crest) ? (canvas, r) => Crest.Draw(canvas, r.MidX, r.MidY, r.Height, (int)(crest % Crest.Count)) : null;

    /// <summary>
    /// Unlike a club's number, a kit number may be negative and goes to Jersey.Of unchanged, at
    /// each drawing.
    /// </summary>
    static Sprite? Shirt(string number) =>
        int.TryParse(number, out int kit) ? (canvas, r) => Jersey.Draw(canvas, r.MidX, r.MidY, r.Height, Jersey.Of(kit)) : null;

    static Sprite Country(string name)
    {
        // Known countries are compared without their spaces, since picture names have none:
        // "newzealand" finds "New Zealand" if that is in the list. A name that isn't found goes on
        // to Flag.Draw as it came, so this maker never returns null.
        string country = Flag.Countries.FirstOrDefault(known => known.Replace(" ", "").Equals(name, StringComparison.OrdinalIgnoreCase)) ?? name;
        return (canvas, r) =>
        {
            // The flag is laid out 3 to 2 and fits both sides of the area. In an area of 90 by 40
            // the width is 60 and the height 40, so it starts 30 left of the middle and 20, a
            // third of the width, above it.
            float width = Math.Min(r.Width, r.Height * 1.5f);
            Flag.Draw(canvas, r.MidX - width / 2, r.MidY - width / 3, width, country);
        };
    }

    static void Manager(SKCanvas canvas, SKRect r)
    {
        canvas.Box(r, r.Height / 2, Fill.Down(Palette.RaisedTop, Palette.PanelTop));
        canvas.Icon(Icon.Account, r.MidX, r.MidY, r.Height * .8f, Palette.Quiet);
    }

    static Sprite Card(int level) => (canvas, r) => CoachCard.Draw(canvas, r.MidX, r.MidY, r.Height, level, "");

    /// <summary>
    /// Takes 1 to 6, since value - 1 is an index into FormScale.Levels. The table calls this while
    /// the class is being initialised, so the levels must be there by then, and the colour stays as
    /// it was read.
    /// </summary>
    static Sprite Fitness(int value)
    {
        var color = Palette.hexToColor(FormScale.Levels[value - 1].GymFitnessColor);
        // The bar takes the middle quarter of the area's height and its full width; a value of 3
        // lights half of it.
        return (canvas, r) => Bar.Paint(canvas, new(r.Left, r.MidY - r.Height / 8, r.Right, r.MidY + r.Height / 8), value / 6f, color);
    }

    /// <summary>So many of four steps are lit.</summary>
    static Sprite? Steps(string number) => !int.TryParse(number, out int level) ? null : (canvas, r) =>
    {
        float width = r.Width / 4;
        // The steps stand on the bottom edge and grow by a quarter: 10, 20, 30 and 40 high in an
        // area of 40. A level of 2 lights the first two, one above 4 lights all four, and 0 or
        // less lights none.
        for (int step = 0; step < 4; step++)
            canvas.Box(SKRect.Create(r.Left + step * width + width * .1f, r.Bottom - r.Height * (step + 1) / 4, width * .8f, r.Height * (step + 1) / 4),
                width * .2f, step < level ? Palette.Lime : Palette.Off.Faint(.5f));
    };

    static Sprite Sign(Icon icon, SKColor color) => (canvas, r) => Medal.Paint(canvas, r, icon, color);
}
