/*
 * Lists the club names that Create must not produce. Create joins a home and a noun and drops the
 * noun if the result is in this set, so the entries matter only in the exact form that it builds.
 * With "Kolkata Tigers" listed, a club from Kolkata can get other nouns but not "Tigers".
 */
namespace Vantrel.Core;

// names that the game doesn't use, because real teams of several sports have them, or because they recall a war
partial class ClubNames
{
    /// <summary>
    /// The lookup is exact and case-sensitive. Real is a constant, so it is ready whatever the
    /// order in which the static fields of this partial class are initialised.
    /// </summary>
    static readonly HashSet<string> realTeams = [.. Real.Split(',')];

    /// <summary>
    /// Put no space after a comma, because Split doesn't trim and the entry would never match. Each
    /// piece but the last must end with a comma, or two names merge into one. Write homes without
    /// full stops if they come from GetFirstWord, which removes them. A home of two words, as in
    /// "Hawke's Bay Magpies", can only match when CreateForComputer keeps the town's whole name.
    /// </summary>
    const string Real =
        "Amaravati Royals,Bengaluru Blasters,Bengaluru Bulls,Bengaluru Kings,Bengaluru Torpedoes,"
        + "Bhopal Leopards,Chandigarh Comets,Chandigarh Lions,Chandigarh Warriors,Chennai Bulls,Chennai Kings,"
        + "Chennai Smashers,Dehradun Warriors,Delhi Acers,Delhi Dashers,Delhi Devils,Delhi Wizards,"
        + "Hyderabad Hawks,Hyderabad Heroes,Hyderabad Hunters,Jaipur Panthers,Jaipur Royals,"
        + "Kolkata Tigers,Mumbai Gladiators,Mumbai Magicians,Mumbai Masters,Mumbai Meteors,"
        + "Mumbai Rockets,Mumbai Titans,Patna Pilots,Patna Pirates,Raipur Rhinos,Ranchi Raiders,Ranchi Rhinos,"
        + "Ranchi Royals,Trivandrum Royals,"
        + "Jaffna Fighters,Jaffna Rebels,Jaffna Tigers,Trincomalee Fighters,Trincomalee Rebels,Trincomalee Tigers,"
        + "Barisal Bulls,Chittagong Kings,Chittagong Vikings,Colombo Kings,Colombo Strikers,Dhaka Gladiators,"
        + "Dhaka Warriors,Galle Gladiators,Galle Marvels,Galle Titans,Islamabad Leopards,Jaffna Kings,"
        + "Jaffna Titans,Kabul Eagles,Kandy Royals,Kandy Warriors,Karachi Kings,Khulna Tigers,Khulna Titans,"
        + "Lahore Eagles,Lahore Lions,Peshawar Panthers,Quetta Gladiators,Rajshahi Kings,Rajshahi Royals,"
        + "Rajshahi Warriors,Rangpur Rangers,Rangpur Riders,Sylhet Royals,Sylhet Strikers,Sylhet Thunders,"
        + "Sylhet Titans,"
        + "Bolton Wanderers,Bristol Rovers,Cheshire Jets,Derbyshire Arrows,Durham Jets,Durham Wasps,Essex Eagles,Essex Leopards,Essex Pirates,"
        + "Galway Blazers,Guildford Flames,Hull Pirates,Hull Rovers,Swindon Robins,Gloucestershire Gladiators,Hampshire Hawks,Hampshire Royals,Hertfordshire Mavericks,"
        + "Lancashire Lightnings,Middlesex Panthers,Sligo Rovers,Surrey Lions,Sussex Sharks,"
        + "Worcestershire Royals,Yorkshire Vikings,"
        + "Adelaide Lightnings,Adelaide Ravens,Adelaide Strikers,Auckland Aces,Auckland Warriors,Auckland Blues,"
        + "Brisbane Lions,Canterbury Cavaliers,Canterbury Flames,Canterbury Kings,Canterbury Magicians,"
        + "Cape Cobras,Hawke's Bay Magpies,Hobart Devils,Johannesburg Buccaneers,Johannesburg Pirates,Johannesburg Wanderers,Manawatu Jets,"
        + "Melbourne Aces,Melbourne Demons,Melbourne Kestrels,Melbourne Knights,Melbourne Rebels,"
        + "Melbourne Storms,Melbourne Tigers,Otago Highlanders,Perth Breakers,Perth Demons,"
        + "Southland Sharks,Southland Stags,Sydney Blues,Sydney Flames,Sydney Kings,Sydney Roosters,"
        + "Sydney Swans,Sydney Swifts,Sydney Thunders,Taranaki Bulls,Waikato Pistons,Wellington Dukes,"
        + "Wellington Lions,Wellington Saints";
}
