/*
 * Builds two pages of the world tour: the map of countries, and the route of teams within one
 * country. OpenMap derives each country's state from a single count of conquered countries, and
 * CreateTeams does the same for teams from the number of star results. The map page also carries a
 * South African route, made by the same CreateTeams that serves OpenRoute. Ranks follow the order
 * of the arrays.
 */
namespace Vantrel.Game;

/// <summary>Sample data for the world tour.</summary>
static class SampleTour
{
    static readonly string[] countries =
    [
        "India",
        "Sri Lanka",
        "South Africa",
        "West Indies",
        "England",
        "Australia",
        "New Zealand",
        "Pakistan",
    ];

    /// <summary>
    /// The keys are the only countries that OpenRoute accepts; another name from the list above,
    /// such as England, throws a KeyNotFoundException.
    /// </summary>
    static readonly Dictionary<string, string[]> teams = new()
    {
        ["South Africa"] =
        [
            "Cape Currents",
            "Karoo Kestrels",
            "Durban Divers",
            "Highveld Thunder",
            "Table Bay Sailors",
            "Protea Park",
            "Golden Reef",
            "Savanna Kings",
            "Drakensberg XI",
            "Rainbow Select",
        ],
        ["West Indies"] =
        [
            "Bridgetown Breakers",
            "Night Owls",
            "Blue Lagoon",
            "Kingston Kites",
            "Spice Isle Sailors",
            "Carnival XI",
            "Palm Bay",
            "Castries Comets",
            "Trade Winds",
            "Piton Select",
        ],
        ["India"] =
        [
            "Coromandel Waves",
            "Mohali Vipers",
            "Malabar Mariners",
            "Delhi Drummers",
            "Monsoon City",
            "Marigold Park",
            "Ganges Gliders",
            "Spice Road",
            "Hill Station XI",
            "Lotus Select",
        ],
    };

    /// <summary>
    /// Crests by place on the route, shared by all the countries. There is one for each of the ten
    /// teams, so a longer team list needs more entries here, or CreateTeams indexes past the end.
    /// </summary>
    static readonly int[] crests = [23, 14, 3, 4, 15, 24, 9, 35, 20, 41];

    /// <summary>
    /// Countries before the count are conquered, the one at the count is open, and later ones are
    /// locked. With 2, India and Sri Lanka are conquered, South Africa is open, and West Indies
    /// onward is locked; with 8, everything is conquered.
    /// </summary>
    public static GamePage OpenMap(int conquered) =>
        new(
            new ToWorldTour(),
            (
                ApiHelper.GetWorldTour(),
                new WorldTourData
                {
                    Countries =
                    [
                        .. countries.Select(
                            (name, i) =>
                                new WorldTourCountry
                                {
                                    CountryName = name,
                                    Id = i + 1,
                                    Rank = i + 1,
                                    IsCountryConquered = i < conquered,
                                    IsCountryLocked = i > conquered,
                                }
                        ),
                    ],
                }
            ),
            (ApiHelper.GetWorldTourCountry(1), CreateTeams("South Africa", 3, 2, 3, 1))
        )
        {
            SeenHints = ["world_tour_popup_seen"],
        };

    /// <param name="stars">The number of stars won against each team beaten so far, in order.</param>
    public static GamePage OpenRoute(string country, params int[] stars) =>
        new(new ToWorldTourRoute(), (ApiHelper.GetWorldTourCountry(1), CreateTeams(country, stars)));

    /// <summary>
    /// The length of stars is the number of teams beaten. With 3, 2, 3, 1 the first four teams show
    /// those stars, the fifth is unlocked with none, and the sixth onward is locked.
    /// ElementAtOrDefault yields 0 past the end, so an empty list works too and leaves only the
    /// first team open.
    /// </summary>
    static WorldTourRouteData CreateTeams(string country, params int[] stars) =>
        new()
        {
            CountryName = country,
            GlintcoinsReward = 25,
            HasMoneyReward = true,
            OneStarMoney = "8K",
            TwoStarsMoney = "12K",
            ThreeStarsMoney = "20K",
            Teams =
            [
                .. teams[country]
                    .Select(
                        (team, i) =>
                            new WorldTourRouteTeam
                            {
                                Id = i,
                                Rank = i + 1,
                                Name = team,
                                ClubLogoUrl = $"logo_{crests[i]}",
                                IsTeamLocked = i > stars.Length,
                                Stars = stars.ElementAtOrDefault(i),
                                BattingStars = 12 + 4 * i,
                                BowlingStars = 17 + 5 * i,
                                DescriptionText = "Two great openers, and little else.",
                                TargetMessage =
                                    country == "India" && i == 1
                                        ? "All spinners, on a turning pitch. They've already batted, so you chase."
                                        : "",
                                OneStarGoal = "Win the match",
                                TwoStarsGoal = "Win, and lose at most 2 wickets",
                                ThreeStarsGoal = "Win, and lose at most 1 wicket",
                            }
                    ),
            ],
        };
}
