namespace Vantrel.Server;

/// <summary>
/// A team of the world tour, which belongs to no league. Its strength depends on its place on the tour, and is only
/// raised against a far stronger club.
/// </summary>
/// <param name="Number">The team's place on the whole tour, from 0.</param>
readonly record struct TourTeam(int Number)
{
    public const int TeamsPerCountry = 10;

    /// <summary>The ID of the first team. Clubs have lower IDs.</summary>
    const int FirstId = 900_000_000;

    /// <summary>
    /// The average number of stars that players have in their best skill, in the first team of the tour and in the
    /// last.
    /// </summary>
    const float FirstStars = 1.5f;
    const float LastStars = 12.5f;

    const int Age = 27;

    static readonly (string Country, string Teams)[] countries =
    [
        (
            "India",
            "Coromandel Waves, Mohali Vipers, Malabar Mariners, Delhi Drummers, Monsoon City, Marigold Park, Ganges Gliders, Spice Road, Hill Station XI, "
                + "Lotus Select"
        ),
        (
            "Sri Lanka",
            "Galle Lanterns, Cinnamon Coast, Kandy Kites, Lagoon Herons, Tea Hill XI, Jaffna Palms, Pearl Divers, Uva Falcons, Rampart Rovers, Blue Water "
                + "Lily Select"
        ),
        (
            "South Africa",
            "Cape Currents, Karoo Kestrels, Durban Divers, Highveld Thunder, Table Bay Sailors, Protea Park, Golden Reef, Savanna Kings, Drakensberg XI, "
                + "Rainbow Select"
        ),
        (
            "West Indies",
            "Bridgetown Breakers, Night Owls, Blue Lagoon, Kingston Kites, Spice Isle Sailors, Carnival XI, Palm Bay, Castries Comets, Trade Winds, Piton "
                + "Select"
        ),
        (
            "England",
            "Dartmoor Ponies, Mersey Ferrymen, Cotswold Millers, Fenland Skaters, Peak Ramblers, Harbour Lights, Foxglove Lane, Old Bridge XI, White Cliff "
                + "Wanderers, Rose Select"
        ),
        (
            "Australia",
            "Nullarbor Drifters, Coral Cove, Bass Strait Gales, Red Gum XI, Opal Fields, Snowy River Riders, Kookaburra Lane, Top End Thunder, Southern "
                + "Cross XI, Wattle Select"
        ),
        (
            "New Zealand",
            "Fern Gully, Otago Oysters, Geyser City, Kauri Coast, Tasman Terns, Alpine Parrots, Black Sand Bay, Long White Clouds, Fiordland XI, Silver "
                + "Tree Select"
        ),
        (
            "Pakistan",
            "Indus Otters, Karakoram Ibex, Clifton Beach, Mango Grove, Khyber Riders, Salt Range XI, Makran Gulls, Shalimar Park, Five Rivers, Jasmine Select"
        ),
    ];

    public static int Countries => countries.Length;

    public static int Count => Countries * TeamsPerCountry;

    /// <summary>Returns null if there is no such team.</summary>
    public static TourTeam? Find(int id)
    {
        int number = id - FirstId;
        return number >= 0 && number < Count ? new(number) : null;
    }

    public static string NameOf(int country) => countries[country].Country;

    public static TourTeam In(int country, int rank) => new(country * TeamsPerCountry + rank - 1);

    public int Id => FirstId + Number;

    /// <summary>The number of the team's country, from 0.</summary>
    public int Country => Number / TeamsPerCountry;

    /// <summary>The team's place in its country, from 1.</summary>
    public int Rank => Number % TeamsPerCountry + 1;

    public bool IsLast => Rank == TeamsPerCountry;

    public TourStyle Style =>
        IsLast ? TourStyle.OfLastTeam : TourStyle.All[(3 * Country + Rank - 1) % TourStyle.All.Length];

    /// <summary>
    /// Whether the manager takes over the match at half time, and how. True if they chase, false if they defend their
    /// side's score, and null if they play both innings. Only some teams of the first country begin without the
    /// manager.
    /// </summary>
    public bool? IsManagerChasing
    {
        get
        {
            if (Country > 0)
                return null;
            return Rank switch
            {
                2 or 5 => true,
                3 or 4 => false,
                _ => null,
            };
        }
    }

    /// <summary>The aims that earn stars. They always apply to an innings that the manager plays.</summary>
    public StarAim[] Aims =>
        IsManagerChasing switch
        {
            true => TourAims.Safety,
            false => TourAims.Economy,
            null => Style.Aims,
        };

    /// <summary>Returns the team as a club, which isn't stored.</summary>
    /// <param name="guest">The manager's club. The team gets a different crest and shirt.</param>
    public Club ClubFor(Club guest)
    {
        // the factors give neighbouring teams crests and shirts that differ
        int crest = 1 + (11 * Number + 22) % ComputerClubs.CrestCount;
        int shirt = (7 * Number + 3) % ComputerClubs.ShirtCount;
        if ($"logo_{crest}" == guest.Logo)
            crest = 1 + crest % ComputerClubs.CrestCount;
        if (shirt == guest.ShirtType)
            shirt = (shirt + 1) % ComputerClubs.ShirtCount;
        var home = Home;
        return new()
        {
            Id = Id,
            Name = countries[Country].Teams.Split(", ")[Rank - 1],
            Logo = $"logo_{crest}",
            ShirtType = shirt,
            CountryId = home.Id,
            RegionId = home.Regions[0].Id,
            Region = home.Regions[0].Name,
        };
    }

    Country Home
    {
        get
        {
            string name = NameOf(Country);
            return Places.AllCountries.First(country => country.Name == name);
        }
    }

    /// <summary>Generates the team's players, with skills that fit its style. Batsmen come first.</summary>
    public List<Cricketer> CreatePlayers(long now, int size)
    {
        var dice = new Dice((ulong)Id);
        float stars = FirstStars + (LastStars - FirstStars) * Number / (Count - 1);
        var players = new List<Cricketer>();
        for (int i = 0; i < size; i++)
            players.Add(CreatePlayer(i, stars, dice, now));
        return [.. players.OrderByDescending(Ratings.Batting)];
    }

    /// <param name="index">The player's index in the team, from 0. The leaders come first.</param>
    /// <param name="teamStars">The average number of stars that the team's players have in their best skill.</param>
    Cricketer CreatePlayer(int index, float teamStars, Dice dice, long now)
    {
        var style = Style;
        var role = (Role)style.Roles[index % style.Roles.Length];
        bool isLeader = index < style.LeaderCount;
        float stars = teamStars * (isLeader ? style.LeaderFactor : style.OthersFactor);
        var player = Squads.Create(dice, now, Home.Id, role, stars, Age);
        player.Id = FirstId + 10 * Number + index;
        player.ClubId = Id;
        player.ShirtNumber = 1 + (index * 17 + Id) % ClubRules.MaxShirtNumber;
        if (role is Role.Bowler or Role.AllRounder)
            player.BowlingStyle = style.Bowling ?? player.BowlingStyle;
        player.Form = 3500;
        player.Fitness = 4500;
        return player;
    }
}
