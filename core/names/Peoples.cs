/*
 * Maps a region, or a country and a last name, to peoples. Of picks the array for a country,
 * through a method per country where the region matters. Find and All read an index that
 * IndexByLastName fills by running Of over the regions from Countries.Create, so the order of the
 * arrays decides who wins a shared name. Find also calls Of with an empty region, so the first
 * entry of a country's fallback array answers for unknown names.
 */
namespace Vantrel.Core;

/// <summary>Finds the peoples who live in a region, and to whom a name belongs.</summary>
static partial class Peoples
{
    /// <summary>If several peoples of a country share a last name, the first one counts.</summary>
    static Dictionary<(int CountryId, string LastName), People> ByLastName => field ??= IndexByLastName();

    /// <summary>
    /// Read from the index, so a people appears only if it holds at least one last name that no
    /// earlier people of the same country took.
    /// </summary>
    public static IEnumerable<People> All => ByLastName.Values.Distinct();

    /// <summary>
    /// Returns the people to whom somebody with this last name probably belongs, or the main one of the country if the
    /// name is unknown there. Null for an unknown country.
    /// </summary>
    public static People? Find(int countryId, string lastName) =>
        ByLastName.GetValueOrDefault((countryId, lastName)) ?? Of(countryId, region: "").FirstOrDefault();

    /// <summary>
    /// The peoples from whom a region's players come. Those with many players are repeated. Empty for an unknown country.
    /// </summary>
    public static People[] Of(int countryId, string region) =>
        countryId switch
        {
            CountryIds.India => OfIndia(region),
            CountryIds.Australia => [.. Enumerable.Repeat(Australian, 7), AsianAustralian],
            CountryIds.Bangladesh => [.. Enumerable.Repeat(BengaliMuslim, 8), BengaliHindu],
            CountryIds.England => [.. Enumerable.Repeat(English, 12), BritishPakistani, BritishIndian],
            CountryIds.NewZealand => [.. Enumerable.Repeat(NewZealander, 6), Maori, Maori, Pasifika, AsianNewZealander],
            CountryIds.Pakistan => OfPakistan(region),
            CountryIds.SouthAfrica => OfSouthAfrica(region),
            CountryIds.SriLanka => OfSriLanka(region),
            CountryIds.WestIndies => OfWestIndies(region),
            CountryIds.Zimbabwe => OfZimbabwe(region),
            CountryIds.Ireland => [Irish],
            CountryIds.Afghanistan => [Afghan],
            CountryIds.Nepal => [.. Enumerable.Repeat(Nepali, 9), NepaliMuslim],
            _ => [],
        };

    /// <summary>
    /// Names must match exactly, including case; regions without an arm, such as Delhi and Uttar
    /// Pradesh, get NorthernHindi. Repeats are weights: an even pick for Kerala gives KeralaHindu 2
    /// times in 4.
    /// </summary>
    static People[] OfIndia(string region) =>
        region switch
        {
            "Andhra Pradesh" or "Telangana" => [Telugu],
            "Arunachal Pradesh" => [Arunachali],
            "Assam" => [Assamese],
            "Bengal" or "Tripura" => [Bengali],
            "Goa" => [GoanHindu, GoanCatholic],
            "Gujarat" => [Gujarati],
            "Jammu & Kashmir" => [Kashmiri, Kashmiri, Kashmiri, Jammuite],
            "Karnataka" => [Kannada],
            "Kerala" => [KeralaHindu, KeralaHindu, KeralaChristian, KeralaMuslim],
            "Maharashtra" => [Marathi],
            "Manipur" => [Manipuri],
            "Meghalaya" => [Khasi, Garo],
            "Mizoram" => [Mizo],
            "Nagaland" => [Naga],
            "Odisha" => [Odia],
            "Punjab" => [Punjabi],
            "Rajasthan" => [Rajasthani],
            "Sikkim" => [Gorkha, Bhutia],
            "Tamil Nadu" => [Tamil],
            "Bihar" => [Bihari],
            "Haryana" => [Haryanvi],
            "Himachal Pradesh" => [Himachali],
            "Madhya Pradesh" => [CentralIndian],
            "Chhattisgarh" or "Jharkhand" => [Jharkhandi],
            "Uttarakhand" => [Uttarakhandi],
            _ => [NorthernHindi],
        };

    /// <summary>
    /// Punjab and Islamabad have no arm of their own and reach the last one. In Balochistan, Baloch
    /// holds two of three places.
    /// </summary>
    static People[] OfPakistan(string region) =>
        region switch
        {
            "Balochistan" => [Baloch, Baloch, Pashtun],
            "Khyber Pakhtunkhwa" => [Pashtun],
            "Sindh" => [Sindhi, Karachiite],
            _ => [PakistaniPunjabi],
        };

    /// <summary>
    /// The last array has ten entries, eight of them Sinhalese. Sinhalese must stay first there, or
    /// Find would name another people for an unknown last name.
    /// </summary>
    static People[] OfSriLanka(string region) =>
        region switch
        {
            "Northern Province" => [SriLankanTamil],
            "Eastern Province" => [SriLankanTamil, SriLankanMuslim, Sinhalese],
            _ => [.. Enumerable.Repeat(Sinhalese, 8), SriLankanTamil, SriLankanMuslim],
        };

    /// <summary>
    /// Antigua and Barbuda, for example, has no arm and gets LeewardIslander.
    /// </summary>
    static People[] OfWestIndies(string region) =>
        region switch
        {
            "Barbados" => [Barbadian],
            "Guyana" => [Guyanese, IndoCaribbean],
            "Jamaica" => [Jamaican],
            "Trinidad and Tobago" => [Trinidadian, IndoCaribbean],
            "Dominica" or "Grenada" or "Saint Lucia" or "Saint Vincent" => [WindwardIslander],
            _ => [LeewardIslander],
        };

    /// <summary>
    /// Western Cape takes the last arm, where five peoples have one place each; moving Afrikaner
    /// from the front would change what Find falls back to.
    /// </summary>
    static People[] OfSouthAfrica(string region) =>
        region switch
        {
            "Eastern Cape" => [Xhosa, Xhosa, EnglishSouthAfrican, Afrikaner],
            "Free State" => [Sotho, Afrikaner, Afrikaner],
            "Gauteng" => [Zulu, Sotho, EnglishSouthAfrican, Afrikaner, IndianSouthAfrican],
            "KwaZulu-Natal" => [Zulu, Zulu, EnglishSouthAfrican, IndianSouthAfrican],
            "Limpopo" => [Venda, Tsonga, Afrikaner],
            "Mpumalanga" => [Zulu, Afrikaner],
            "North West" => [Tswana, Afrikaner],
            "Northern Cape" => [Tswana, Capetonian, Afrikaner],
            _ => [Afrikaner, EnglishSouthAfrican, Capetonian, CapeMuslim, Xhosa],
        };

    /// <summary>
    /// WhiteZimbabwean has one place in four in both arrays; an empty region gets the second, which
    /// starts with Shona.
    /// </summary>
    static People[] OfZimbabwe(string region) =>
        region is "Bulawayo" or "Matabeleland North" or "Matabeleland South"
            ? [Ndebele, Ndebele, Ndebele, WhiteZimbabwean]
            : [Shona, Shona, Shona, WhiteZimbabwean];

    /// <summary>
    /// Runs when ByLastName is first read, which then keeps the result. TryAdd leaves an existing
    /// entry alone, so earlier regions win, then earlier places in the array: a name shared by
    /// Australian and AsianAustralian goes to Australian. Last names are split without trimming, so
    /// a space after a comma would become part of the key.
    /// </summary>
    static Dictionary<(int CountryId, string LastName), People> IndexByLastName()
    {
        // The country is part of the key, so one last name can lead to different peoples in two
        // countries.
        var index = new Dictionary<(int CountryId, string LastName), People>();
        foreach (var country in Countries.Create())
        foreach (var people in country.Regions.SelectMany(region => Of(country.Id, region.Name)).Distinct())
        foreach (string lastName in people.LastNames.Split(','))
            index.TryAdd((country.Id, lastName), people);
        return index;
    }
}
