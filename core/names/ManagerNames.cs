namespace Vantrel.Core;

/// <summary>
/// Generates managers' names for the regions in <see cref="Countries"/>, and chooses the picture that fits a name. Men
/// get the same names as players. About a third of the names are women's.
/// </summary>
public static class ManagerNames
{
    const string Indian =
        "Aditi,Ananya,Anjali,Asha,Deepika,Divya,Garima,Isha,Juhi,Kavita,Meera,Neha,Nisha,Pallavi,Pooja,Priya,Radhika,Ritu,Shreya,Simran,"
        + "Sneha,Sunita,Swati,Tanvi,Vidya";
    const string SouthIndian =
        "Aishwarya,Anitha,Bhavana,Deepa,Gayathri,Harini,Indira,Janani,Kavya,Lakshmi,Lavanya,Malini,Nandini,Padma,Revathi,Sandhya,Sowmya,Sushma,Uma,Vasudha";
    const string EasternIndian =
        "Aparna,Bipasha,Chandrima,Debjani,Ipsita,Joyeeta,Madhumita,Mousumi,Nabanita,Paromita,Rituparna,Sharmila,Shreyoshi,Sudeshna,Tanushree";
    const string Muslim =
        "Aisha,Amina,Ayesha,Bushra,Farah,Fatima,Hina,Khadija,Maryam,Nadia,Nargis,Rabia,Sadia,Saima,Samina,Sana,Shabnam,Yasmin,Zainab,Zara";
    const string SriLankan =
        "Anoma,Chathurika,Dilini,Dinusha,Hasini,Ishara,Kumari,Madhavi,Nadeesha,Nilmini,Sachini,Sandamali,Thilini,Udeshika,Wasana";
    const string Western =
        "Alice,Amy,Beth,Charlotte,Chloe,Claire,Ella,Emily,Emma,Grace,Hannah,Holly,Jessica,Kate,Laura,Lucy,Megan,Molly,Nicole,Olivia,Rachel,"
        + "Rebecca,Sarah,Sophie,Zoe";
    const string Irish =
        "Aisling,Aoife,Caoimhe,Ciara,Clodagh,Deirdre,Eimear,Fionnuala,Grainne,Maeve,Niamh,Orla,Roisin,Saoirse,Sinead";
    const string WestIndian =
        "Alicia,Camille,Candace,Danielle,Gabrielle,Jada,Janelle,Keisha,Latoya,Marsha,Natasha,Renee,Shanice,Tamika,Tanya";
    const string African =
        "Busisiwe,Chipo,Lerato,Lindiwe,Naledi,Nomsa,Nyasha,Palesa,Precious,Refilwe,Rudo,Tariro,Thandeka,Thandi,Zanele";
    const string Nepali =
        "Anju,Binita,Indu,Kabita,Karuna,Manisha,Nisha,Puja,Rubina,Sabnam,Sangita,Sarita,Sita,Sunita,Yashoda";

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

    static readonly HashSet<string> women = CreateSet(
        Indian,
        SouthIndian,
        EasternIndian,
        Muslim,
        SriLankan,
        Western,
        Irish,
        WestIndian,
        African,
        Nepali,
        Others
    );
    static readonly HashSet<string> men = CreateSet([
        .. Countries
            .Create()
            .SelectMany(country => country.Regions)
            .Select(region => PlayerNames.GetFirstNames(region.Id))
            .Distinct(),
    ]);

    /// <param name="lists">Comma-separated lists of first names.</param>
    static HashSet<string> CreateSet(params string[] lists) =>
        new(lists.SelectMany(list => list.Split(',')), StringComparer.OrdinalIgnoreCase);

    public static string CreateRandom(int regionId, Dice dice)
    {
        string[] mensNames = PlayerNames.GetFirstNames(regionId).Split(',');
        string[] womensNames = GetWomensNames(regionId).Split(',');
        return PlayerNames.AddLastName(dice.Pick([.. mensNames, .. womensNames]), regionId, dice);
    }

    static string GetWomensNames(int regionId) =>
        regionId switch
        {
            103 or 108 or 121 or 122 or 135 => SouthIndian,
            104 or 107 or 117 or 118 => EasternIndian,
            123 or 201 or 207 or 212 => Muslim,
            125 or 136 or 213 => Nepali,
            < 200 => Indian,
            202 => SriLankan,
            203 => WestIndian,
            209 or 210 => African,
            211 => Irish,
            _ => Western,
        };

    /// <summary>Whether the first name is a known woman's name.</summary>
    public static bool IsWoman(string name) => women.Contains(GetFirstName(name));

    static string GetFirstName(string name) => name.Split(' ')[0];

    /// <summary>
    /// The name of a manager's picture, such as "woman_12". If the gender isn't given, it is guessed from the first
    /// name. For a name that could be either, the picture is "manager_12". If the country is known, its ID is added to
    /// the name of a man's or woman's picture, as in "woman_12_8".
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
        return canFitCountry ? $"{kind}_{id}_{countryId}" : $"{kind}_{id}";
    }

    static string GuessFace(string name)
    {
        if (IsWoman(name))
            return "woman";
        return men.Contains(GetFirstName(name)) ? "man" : "manager";
    }
}
