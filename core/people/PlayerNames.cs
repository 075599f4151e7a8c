/*
 * Gives out first and last names by region id. Pools alone maps an id to its two comma-joined
 * lists; the getters return one list whole, while getRandomPlayerName splits both and picks from
 * each.
 */
namespace Vantrel.Core;

/// <summary>Names of people by the regions that <see cref="Countries"/> lists, joined by commas. Any other region has none.</summary>
public static partial class PlayerNames
{
    public static string getFirstName(int region_id) => Pools(region_id).First;

    public static string getLastName(int region_id) => Pools(region_id).Last;

    /// <summary>
    /// The two picks are independent, so any first name of the region can meet any last name. The
    /// first name is drawn before the last, which fixes how the dice are used up.
    /// </summary>
    public static string getRandomPlayerName(int region_id, Dice dice)
    {
        var (first, last) = Pools(region_id);
        return $"{dice.Pick(first.Split(','))} {dice.Pick(last.Split(','))}";
    }

    /// <summary>
    /// Outside India one id covers a whole country. Indian ids may share a list in part: Delhi
    /// (102) and Bihar (129) have the same first names but different last names. A new region id
    /// needs an arm here to have names.
    /// </summary>
    static (string First, string Last) Pools(int region_id) => region_id switch
    {
        101 => (Marathi.First, Marathi.Last),
        132 => (Marathi.First, Goan.Last),
        102 or 110 or 112 or 113 or 131 => (Hindi.First, Hindi.NorthernLast),
        116 or 119 or 126 or 129 => (Hindi.First, Hindi.EasternLast),
        115 => (Hindi.First, Hindi.RajasthaniLast),
        103 => (Tamil.First, Tamil.Last),
        104 or 118 => (Bengali.First, Bengali.Last),
        106 => (Gujarati.First, Gujarati.Last),
        107 => (Assamese.First, Assamese.Last),
        108 => (Kannada.First, Kannada.Last),
        109 => (Punjabi.First, Punjabi.Last),
        117 => (Odia.First, Odia.Last),
        121 or 135 => (Telugu.First, Telugu.Last),
        122 => (Malayali.First, Malayali.Last),
        123 => (Kashmiri.First, Kashmiri.Last),
        124 or 128 or 130 => (Hills.First, Hills.Last),
        125 or 136 => (Himalayan.First, Himalayan.Last),
        127 or 133 or 134 => (Manipuri.First, Manipuri.Last),
        200 => (Australian.First, Australian.Last),
        201 => (Pakistani.First, Pakistani.Last),
        202 => (SriLankan.First, SriLankan.Last),
        203 => (WestIndian.First, WestIndian.Last),
        204 => (English.First, English.Last),
        207 => (Bangladeshi.First, Bangladeshi.Last),
        208 => (NewZealander.First, NewZealander.Last),
        209 => (SouthAfrican.First, SouthAfrican.Last),
        210 => (Zimbabwean.First, Zimbabwean.Last),
        211 => (Irish.First, Irish.Last),
        212 => (Afghan.First, Afghan.Last),
        213 => (Nepali.First, Nepali.Last),
        _ => ("", ""),
    };
}
