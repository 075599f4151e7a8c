namespace Vantrel.Server;

/// <summary>
/// A team of the world tour. It belongs to no league, and is as strong as its place on the way; only against a strong club, stronger.
/// </summary>
/// <param name="Number">From 0, through all countries.</param>
readonly record struct TourTeam(int Number)
{
    public const int OfACountry = 10;

    /// <summary>Clubs have lower numbers.</summary>
    const int FirstId = 900_000_000;

    /// <summary>What the players of the first team and of the last have on average in what they are best at.</summary>
    const float FirstStars = 1.5f, LastStars = 12.5f;

    const int Age = 27;

    static readonly (string Country, string Teams)[] countries =
    [
        ("India",
            "Coromandel Waves, Mohali Vipers, Malabar Mariners, Delhi Drummers, Monsoon City, Marigold Park, Ganges Gliders, Spice Road, Hill Station XI, "
                + "Lotus Select"),
        ("Sri Lanka",
            "Galle Lanterns, Cinnamon Coast, Kandy Kites, Lagoon Herons, Tea Hill XI, Jaffna Palms, Pearl Divers, Uva Falcons, Rampart Rovers, Blue Water "
                + "Lily Select"),
        ("South Africa",
            "Cape Currents, Karoo Kestrels, Durban Divers, Highveld Thunder, Table Bay Sailors, Protea Park, Golden Reef, Savanna Kings, Drakensberg XI, "
                + "Rainbow Select"),
        ("West Indies",
            "Bridgetown Breakers, Night Owls, Blue Lagoon, Kingston Kites, Spice Isle Sailors, Carnival XI, Palm Bay, Castries Comets, Trade Winds, Piton "
                + "Select"),
        ("England",
            "Dartmoor Ponies, Mersey Ferrymen, Cotswold Millers, Fenland Skaters, Peak Ramblers, Harbour Lights, Foxglove Lane, Old Bridge XI, White Cliff "
                + "Wanderers, Rose Select"),
        ("Australia",
            "Nullarbor Drifters, Coral Cove, Bass Strait Gales, Red Gum XI, Opal Fields, Snowy River Riders, Kookaburra Lane, Top End Thunder, Southern "
                + "Cross XI, Wattle Select"),
        ("New Zealand",
            "Fern Gully, Otago Oysters, Geyser City, Kauri Coast, Tasman Terns, Alpine Parrots, Black Sand Bay, Long White Clouds, Fiordland XI, Silver "
                + "Tree Select"),
        ("Pakistan",
            "Indus Otters, Karakoram Ibex, Clifton Beach, Mango Grove, Khyber Riders, Salt Range XI, Makran Gulls, Shalimar Park, Five Rivers, Jasmine Select"),
    ];

    public static int Countries => countries.Length;

    public static int Count => Countries * OfACountry;

    /// <summary>Null: there is no such team.</summary>
    public static TourTeam? Find(int id) => id - FirstId is >= 0 and var number && number < Count ? new(number) : null;

    public static string NameOf(int country) => countries[country].Country;

    public static TourTeam In(int country, int rank) => new(country * OfACountry + rank - 1);

    public int Id => FirstId + Number;

    /// <summary>From 0.</summary>
    public int Country => Number / OfACountry;

    /// <summary>From 1, on the way through its country.</summary>
    public int Rank => Number % OfACountry + 1;

    public bool IsLast => Rank == OfACountry;

    public TourStyle Style => IsLast ? TourStyle.OfTheBest : TourStyle.All[(3 * Country + Rank - 1) % TourStyle.All.Length];

    /// <summary>
    /// In the first country, some are met at half time: whether the manager's side chases then, or defends what it has made. Null:
    /// he plays both innings.
    /// </summary>
    public bool? IsChasedAtHalfTime => Country > 0 ? null : Rank switch { 2 or 5 => true, 3 or 4 => false, _ => null };

    /// <summary>What its stars ask for is always up to the manager himself.</summary>
    public StarAim[] Aims => IsChasedAtHalfTime switch { true => TourAims.Safety, false => TourAims.Economy, null => Style.Aims };

    /// <param name="guest">Whose crest and shirt it doesn't wear.</param>
    public Club ClubFor(Club guest)
    {
        int crest = 1 + (11 * Number + 22) % ComputerClubs.Crests, shirt = (7 * Number + 3) % ComputerClubs.Jerseys;
        if ($"logo_{crest}" == guest.Logo) crest = 1 + crest % ComputerClubs.Crests;
        if (shirt == guest.JerseyType) shirt = (shirt + 1) % ComputerClubs.Jerseys;
        var home = Home;
        return new()
        {
            Id = Id, Name = countries[Country].Teams.Split(", ")[Rank - 1], Logo = $"logo_{crest}", JerseyType = shirt, CountryId = home.Id,
            RegionId = home.Regions[0].Id, Region = home.Regions[0].Name,
        };
    }

    Country Home
    {
        get
        {
            string name = NameOf(Country);
            return Places.All.First(country => country.Name == name);
        }
    }

    /// <summary>Its players, whose skills are those of its style. Batsmen come first.</summary>
    public List<Cricketer> SideAt(long now, int size)
    {
        var (id, style, home) = (Id, Style, Home);
        var dice = new Dice((ulong)id);
        float stars = FirstStars + (LastStars - FirstStars) * Number / (Count - 1);
        var side = Enumerable.Range(0, size).Select(i =>
        {
            var role = (Role)style.Roles[i % style.Roles.Length];
            var player = Squads.Create(dice, now, home.Id, role, stars * (i < style.Leaders ? style.OfLeaders : style.OfOthers), Age);
            (player.Id, player.ClubId, player.JerseyNumber) = (FirstId + 10 * (id - FirstId) + i, id, 1 + (i * 17 + id) % ClubRules.HighestNumber);
            if (role is Role.Bowler or Role.AllRounder) player.BowlingStyle = style.Bowling ?? player.BowlingStyle;
            (player.Form, player.Fitness) = (3500, 4500);
            return player;
        });
        return [.. side.OrderByDescending(Ratings.Batting)];
    }
}
