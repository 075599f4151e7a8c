namespace Vantrel.Core;

/// <summary>
/// Generates managers' names for the regions in <see cref="Countries"/>, and chooses the picture that fits a name. Men
/// get the same names as players. About a third of the names are women's.
/// </summary>
public static class ManagerNames
{
    /// <summary>
    /// More women's first names. They are used to guess a manager's gender, but not to name computer managers.
    /// </summary>
    const string Others =
        "Abigail,Alexandra,Amanda,Amelia,Andrea,Angela,Ann,Anna,Anne,Annie,Ava,Barbara,Carla,Carmen,Caroline,Catherine,Christina,Christine,"
        + "Clara,Daisy,Diana,Eleanor,Elena,Elizabeth,Ellen,Elsa,Emilia,Eva,Eve,Evelyn,Fiona,Freya,Frida,Georgia,Gina,Gloria,Hanna,Hazel,Heather,"
        + "Helen,Ines,Ingrid,Irene,Iris,Isabel,Isabella,Ivy,Jana,Jane,Jennifer,Jenny,Joanna,Judith,Julia,Julie,Karen,Katherine,Kathleen,Katie,"
        + "Kim,Lara,Lea,Leah,Lena,Lily,Lina,Linda,Lisa,Lola,Louise,Lucia,Luna,Lydia,Margaret,Margot,Maria,Marie,Marta,Martha,Mary,Matilda,"
        + "Maya,Melissa,Mia,Michelle,Mila,Monica,Naomi,Natalie,Nina,Nora,Olga,Patricia,Paula,Penelope,Petra,Phoebe,Rosa,Rose,Rosemary,Rosie,Ruby,"
        + "Ruth,Sabine,Sally,Samantha,Sandra,Sara,Silvia,Simone,Sofia,Sonia,Sonja,Sophia,Stella,Stephanie,Sue,Susan,Susanna,Sylvia,Tara,Teresa,"
        + "Tess,Theresa,Tina,Ursula,Valentina,Valerie,Vanessa,Vera,Veronica,Victoria,Violet,Wendy,Yvonne";

    static readonly HashSet<string> women = CreateSet([.. Peoples.All.Select(people => people.Women), Others]);
    static readonly HashSet<string> men = CreateSet([.. Peoples.All.Select(people => people.Men)]);

    /// <param name="lists">Comma-separated lists of first names.</param>
    static HashSet<string> CreateSet(IEnumerable<string> lists) =>
        new(
            lists.SelectMany(list => list.Split(',', StringSplitOptions.RemoveEmptyEntries)),
            StringComparer.OrdinalIgnoreCase
        );

    public static string CreateRandom(int countryId, string region, Dice dice)
    {
        const float ShareOfWomen = 1 / 3f;
        var people = dice.Pick(Peoples.Of(countryId, region));
        bool isWoman = people.Women != "" && dice.Chance(ShareOfWomen);
        return isWoman
            ? PlayerNames.Combine(people.Women, people.WomensLastNames, dice)
            : PlayerNames.Combine(people.Men, people.LastNames, dice);
    }

    /// <summary>Whether the first name is a known woman's name.</summary>
    public static bool IsWoman(string name) => women.Contains(GetFirstName(name));

    static string GetFirstName(string name) => name.Split(' ')[0];

    /// <summary>
    /// The name of a manager's picture, such as "woman_12". If the gender isn't given, it is guessed from the first
    /// name. For a name that could be either, the picture is "manager_12". If the country is known, the name of a man's
    /// or woman's picture ends with the <see cref="Complexion"/>, as in "woman_12_Brown".
    /// </summary>
    /// <param name="gender">"MALE" or "FEMALE"; anything else if the manager hasn't given one.</param>
    /// <param name="countryId">The country whose people the manager looks like; 0 for any.</param>
    public static string FaceOf(string name, int id, string gender, int countryId = 0)
    {
        string kind = gender switch
        {
            "FEMALE" => "woman",
            "MALE" => "man",
            _ => GuessFace(name),
        };
        bool canFitCountry = kind != "manager" && countryId != 0;
        return canFitCountry ? $"{kind}_{id}_{PlayerNames.GetComplexion(countryId, name)}" : $"{kind}_{id}";
    }

    static string GuessFace(string name)
    {
        if (IsWoman(name))
            return "woman";
        return men.Contains(GetFirstName(name)) ? "man" : "manager";
    }
}
