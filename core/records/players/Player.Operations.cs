/*
 * Derives from a player's stored fields the texts, colours, ratings and trait boosts that are
 * shown for him. Some getters also write: getDisplayName changes name and display_name, and the
 * short styles, experience value and form value are stored as they are returned. Role reads the
 * first character of classification_image_name and steers getClassification and
 * getInfographicImagePathLabel, whereas the "new" classifications compare stars only.
 * getEliteBoostData runs through the traits and lets BoostReason decide which of them apply.
 */
using System.Globalization;
using System.Text.RegularExpressions;

namespace Vantrel.Core;

public sealed partial class Player
{
    /// <summary>
    /// Ages are stored in days, and the age texts divide by this: 1435 days are 20 years and 35
    /// days.
    /// </summary>
    public const int days_a_year = 70;

    /// <summary>Jersey and accent colour of each design.</summary>
    static readonly (string Jersey, string Accent)[] jersey_designs =
    [
        ("#050505", "#FFFFFF"), ("#0C1388", "#FFFFFF"), ("#1A5977", "#FFFFFF"), ("#D24640", "#FFFFFF"),
        ("#FFFFFF", "#FFFFFF"), ("#4ABD92", "#3E3E3E"), ("#050505", "#3E3E3E"), ("#050505", "#2970C8"),
        ("#DEDEDD", "#10356D"), ("#7FD65C", "#7CAF2F"), ("#040404", "#345120"), ("#EBEBEB", "#BB2F2F"),
        ("#050505", "#BB2F2F"), ("#CECECE", "#781313"), ("#090909", "#E8A4D3"), ("#280695", "#D9BA3D"),
    ];

    /// <summary>
    /// The order matters in these four arrays, because getInfographicImagePathLabel picks by
    /// position. Its index must be 0 to 3; anything else throws.
    /// </summary>
    static readonly string[] batsman_figures = ["Centuries", "Highest Score", "Runs scored", "Batting S.R."];
    static readonly string[] bowler_figures = ["4 wicket hauls", "Best bowling", "Wickets", "Bowling S.R."];
    static readonly string[] all_rounder_figures = ["Centuries", "Highest Score", "4 wicket hauls", "Best bowling"];
    static readonly string[] wicket_keeper_figures = ["Stumpings", "Centuries", "Highest Score", "Runs scored"];

    /// <summary>
    /// Matches from an opening parenthesis to the last closing one before the next opening one, so
    /// "Mehra (a) (b)" loses both notes in separate matches.
    /// </summary>
    [GeneratedRegex(@"\([^(]*\)")]
    private static partial Regex Note();

    /// <summary>
    /// Gives the name as it stands, so notes in parentheses still show until getDisplayName has
    /// removed them.
    /// </summary>
    public override string toString() => name;

    public string getdisplayAge() => $"{age / days_a_year} yrs {age % days_a_year} days";

    public string getDisplayAgeShortForm() => $"{age / days_a_year}y {age % days_a_year}d";

    /// <summary>
    /// The remaining days are dropped, not rounded: 1469 days still give "20 year".
    /// </summary>
    public string getDisplayAgeOnlyYear() => $"{age / days_a_year} year";

    public string getDisplayName()
    {
        // A display name that is already set wins, and name is then left untouched. It also means
        // that a later change of name doesn't show until display_name is emptied.
        if (display_name != "") return display_name;
        // Trim has to come before Abbreviate, which splits at the first blank. "(c) Arjun Mehra"
        // leaves a leading blank, and without Trim the result would be " . Arjun Mehra".
        name = WithoutNotes(name).Trim();
        return display_name = Abbreviate(name);
    }

    /// <summary>A name without what it says in parentheses.</summary>
    internal static string WithoutNotes(string name) => Note().Replace(name, "");

    /// <summary>"Arjun Mehra" becomes "A. Mehra"; a single name stays.</summary>
    internal static string Abbreviate(string name) =>
        name.IndexOf(' ') is var blank and >= 0 ? $"{StringInfo.GetNextTextElement(name)}. {name[(blank + 1)..]}" : name;

    /// <summary>The display name, cut to at most <paramref name="limit"/> characters.</summary>
    public string getTruncatedDisplayName(int limit)
    {
        // Zero or a negative limit means the default of 15.
        if (limit < 1) limit = 15;
        string display = getDisplayName();
        // A name that is too long is cut with a length two below the limit, so 13 for a limit of
        // 15. Max keeps that length from going below 0 when the limit is 1.
        return display.Length <= limit ? display : AppHelper.getTruncatedString(display, Math.Max(0, limit - 2));
    }

    /// <summary>Empty for a player with a single name, which <see cref="getLastName()"/> gives.</summary>
    public string getFirstName() => name[..Math.Max(0, name.IndexOf(' '))];

    public string getLastName() => getLastName(name);

    public static string getLastName(string name)
    {
        name = name.Replace("\r", "").Replace("\n", "");
        // Without a blank, IndexOf gives -1 and the slice starts at 0, so a single name comes back
        // whole. With several blanks only the first word goes: "Ravi Kumar Mehra" gives "Kumar
        // Mehra".
        return name[(name.IndexOf(' ') + 1)..];
    }

    /// <summary>
    /// Anything but exactly "Right-hand" counts as left-handed, an empty style included.
    /// </summary>
    public string getBattingStyleShortForm() => short_batting_style = batting_style == "Right-hand" ? "RHB" : "LHB";

    /// <summary>
    /// An unknown style doesn't overwrite short_bowling_style; the value it already had is
    /// returned.
    /// </summary>
    public string getBowlingStyleShortForm() =>
        BowlingStyle.Kind(bowling_style) is var kind and not "" ? short_bowling_style = kind : short_bowling_style;

    /// <summary>
    /// Finer than the short form and not stored: "Off break" gives "OB" here but "Spin" there.
    /// Unknown styles give an empty text.
    /// </summary>
    public string getBowlingStyleUniqueShortForm() => BowlingStyle.Code(bowling_style);

    /// <summary>
    /// "New Zealand" becomes "flag_newzealand". The invariant lower case keeps sprite names the
    /// same in every device language.
    /// </summary>
    public static string getFlagName(string country) => "flag_" + country.Replace(" ", "").ToLowerInvariant();

    public string getFormColor() => getSecondarySkillColor(form);

    public string getFitnessColor() => getSecondarySkillColor(fitness);

    public string getFitnessColorForGym() => getSecondarySkillColorForGym(fitness);

    public string getExperienceColor() => AppHelper.getPrimarySkillColor(experience);

    /// <summary>
    /// Refreshes experience_value on each call, so availaibleTraitsCount, which calls this, updates
    /// it too.
    /// </summary>
    public int getExperienceValue() => experience_value = getPrimarySkillValue(experience);

    public int getFormValue() => form_value = getSecondarySkillsValue(form);

    public int getFitnessValue() => getSecondarySkillsValue(fitness);

    public float getFormPercentageValue() => form_boost;

    public float getFitnessPercentageValue() => fitness_boost;

    /// <summary>The stars of a kind ("batting_stars" and the like) as form and fitness leave them.</summary>
    public float calculateFormAndFitnessEffect(string type)
    {
        // An unknown kind counts as 0 stars, so the result is 0 as well.
        float stars = type switch
        {
            "batting_stars" => batting_stars,
            "bowling_stars" => bowling_stars,
            "wicket_keeping_stars" => wicket_keeping_stars,
            _ => 0,
        };
        // Both percentages apply to the original stars and are then added, not compounded: 40
        // stars with form 5 and fitness -10 give 40 + 2 - 4 = 38.
        return stars + stars * form_boost / 100 + stars * fitness_boost / 100;
    }

    public string getClassification() => Role() switch
    {
        '1' => "BATSMAN",
        '2' => "BOWLER",
        '4' => "WICKET_KEEPER",
        _ => "ALL_ROUNDER",
    };

    /// <summary>
    /// The keeping stars must be strictly higher than both others; a tie falls through to batting
    /// or bowling.
    /// </summary>
    public string getNewClassificationForStars() =>
        wicket_keeping_stars > Math.Max(batting_stars, bowling_stars) ? "WICKET_KEEPER" : getNewClassification();

    /// <summary>
    /// Equal stars make a batsman, and an all-rounder is never returned.
    /// </summary>
    public string getNewClassification() => batting_stars >= bowling_stars ? "BATSMAN" : "BOWLER";

    /// <summary>The names of the four career figures that count for his role.</summary>
    public string getInfographicImagePathLabel(int index) => (Role() switch
    {
        '2' => bowler_figures,
        '3' => all_rounder_figures,
        '4' => wicket_keeper_figures,
        _ => batsman_figures,
    })[index];

    /// <summary>
    /// An empty image name gives the null character, which lands in the default cases: all-rounder
    /// in getClassification, but the batsman's figures in getInfographicImagePathLabel.
    /// </summary>
    char Role() => classification_image_name.FirstOrDefault();

    public string getCurrentLevelNameOfPlayerSkill(string skill_name) => skill_name switch
    {
        "fielding" => player_skills.fielding,
        "wicket_keeper" => player_skills.wicket_keeping,
        "batting_seam" => player_skills.batting_seam,
        "batting_spin" => player_skills.batting_spin,
        "bowling_main" => player_skills.bowling_main,
        "bowling_variation" => player_skills.bowling_variation,
        _ => "",
    };

    /// <summary>
    /// Adds levels rather than counting traits: two traits at levels 2 and 1 use up 3.
    /// availaibleTraitsCount subtracts this sum.
    /// </summary>
    public int getUsedTraitsCount() => player_characteristics.Sum(trait => trait.level);

    /// <summary>Trait levels that his experience opens and that aren't used yet: one for every three levels.</summary>
    public int availaibleTraitsCount() => Math.Min(getExperienceValue() + 1, SkillScale.Top) / 3 - getUsedTraitsCount();

    /// <summary>
    /// What his traits give him at a place of the batting order (<paramref name="over_no"/> is then -1) or in an over.
    /// </summary>
    public EliteBoostData getEliteBoostData(int over_no, int batting_order)
    {
        var boost = new EliteBoostData();
        // Each trait that applies replaces the boost found before, so the last one wins and boosts
        // don't add up. The percentage comes from the trait's last sub_description, or is "0" if
        // it has none.
        foreach (var trait in player_characteristics)
            if (BoostReason(trait, over_no, batting_order) is { } reason)
                boost = new()
                {
                    has_boost = true,
                    reason = reason,
                    boost_percentage = $"{trait.sub_description.LastOrDefault()?.value ?? 0}",
                };
        return boost;
    }

    /// <summary>
    /// A negative over selects the batting cases and rules out the bowling ones, which need an over
    /// of at least 0. So over -1 with place 2 can match only "top_order", and over 17 only
    /// "death_overs". Null means that the trait gives nothing here.
    /// </summary>
    static string? BoostReason(SkillCharacteristics trait, int over, int order) => (trait.tree_type, trait.type) switch
    {
        ("batting", "lower_order") when over < 0 && order >= 7 => "Lower Order Boost",
        ("batting", "middle_order") when over < 0 && order is >= 4 and <= 6 => "Middle Overs Boost",
        ("batting", "top_order") when over < 0 && order is >= 1 and <= 3 => "Top Order Boost",
        ("bowling", "death_overs") when over >= 16 => "Death Overs Boost",
        ("bowling", "middle_overs") when over is >= 5 and <= 15 => "Middle Overs Boost",
        ("bowling", "opening_overs") when over is >= 0 and <= 5 => "Opening Overs Boost",
        _ => null,
    };

    /// <summary>
    /// The player's own colour goes first, then the design at index jersey_type. A type outside the
    /// table gives "#333333".
    /// </summary>
    public string getJerseyColor() => jersey_color != "" ? jersey_color : Design().Jersey;

    public string getJerseyTypeColor() => jersey_type_color != "" ? jersey_type_color : Design().Accent;

    (string Jersey, string Accent) Design() =>
        jersey_type >= 0 && jersey_type < jersey_designs.Length ? jersey_designs[jersey_type] : ("#333333", "#333333");

    /// <summary>The name of the jersey's sprite.</summary>
    public string getJerseyImage() => $"Sprites/Jerseys/{jersey_type}";

    /// <summary>
    /// The slash is added here, so website is expected without one at its end.
    /// </summary>
    public string getShareUrl(string website) => $"{website}/player/show/{id}";

    /// <summary>
    /// For example "20 yrs 35 days old, Right-hand batsman, Off break bowler"; the styles are
    /// inserted in full, not as short forms.
    /// </summary>
    public string getShareDescription() => $"{getdisplayAge()} old, {batting_style} batsman, {bowling_style} bowler";
}
