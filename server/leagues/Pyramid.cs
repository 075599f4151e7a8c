namespace Vantrel.Server;

/// <summary>
/// The divisions and their leagues. When a season is over, each league above the last division swaps clubs with the
/// leagues below it.
/// </summary>
sealed class Pyramid(World world)
{
    public const int Divisions = League.LastDivision;
    public const int ClubsPerLeague = 10;

    /// <summary>The number of clubs that are relegated from each league, and replaced by clubs from below.</summary>
    public const int Movers = 4;

    /// <summary>
    /// The number of leagues with which each division begins, from the first to the last. The last one grows when
    /// managers need more places, and those above follow when the season is over.
    /// </summary>
    static readonly int[] firstLeagueCounts = [1, 1, 1, 1, 2, 4, 8];

    /// <summary>
    /// The usual strength of the players in each division, in stars, and last that of newcomers. The club of a diligent
    /// manager grows by about two thirds of a step in a season: this way, a season is open in every division.
    /// </summary>
    static readonly float[] starsByDivision = [10.9f, 9.8f, 8.7f, 7.5f, 5.95f, 4.7f, 3.3f, 2];

    /// <summary>
    /// The average strength of the league that suits a newcomer, compared with the newcomer's own. Above 1, because most
    /// newcomers still grow quickly during their first season.
    /// </summary>
    const float OpponentStrengthRatio = 1.05f;

    /// <summary>
    /// The usual strength of the players in a division, in stars. Only each player's best skill counts.
    /// </summary>
    public static float GetStars(int division) => starsByDivision[Math.Min(division, starsByDivision.Length) - 1];

    /// <summary>
    /// The usual strength of the players in a computer club, in stars. Every league has favourites and outsiders, whose
    /// chances against each other are the same in all divisions.
    /// </summary>
    /// <param name="place">The club's place among the computer clubs of its league, from 0 for the strongest.</param>
    public static float GetStars(ClubLeague league, int place, int clubs)
    {
        // how far favourites are ahead of the middle of their league, and outsiders behind. More would make too many
        // matches one-sided, because players differ, too
        const double MaxLead = .7;
        // from nearly 1 for the strongest club to nearly -1 for the weakest
        double height = 1 - (2 * place + 1d) / clubs;
        double usualWorth = TwentyOverMatchEngine.Worth(GetStars(league.Division));
        double leadOfLeague = GetLead(league.Division, league.Number);
        return (float)TwentyOverMatchEngine.StarsOf(usualWorth + leadOfLeague + MaxLead * height);
    }

    /// <summary>
    /// How far the clubs of a league are ahead of what is usual in their division, or behind if negative, measured like
    /// <see cref="TwentyOverMatchEngine.Worth"/>. Below Division IV, one of the two leagues below each league is the
    /// stronger one. Newcomers join the league that suits them, and so find equal opponents on their whole way up,
    /// whether they have prepared a lot or hardly at all.
    /// </summary>
    static double GetLead(int division, int number)
    {
        const double LeadOfStronger = .85;
        if (division == 1)
            return 0;
        int firstLeagues = firstLeagueCounts[division - 1];
        int firstLeaguesAbove = firstLeagueCounts[division - 2];
        double leadOfLeagueAbove = GetLead(division - 1, GetNumberAbove(division, number));
        if (firstLeagues == firstLeaguesAbove)
            return leadOfLeagueAbove;
        // of two new leagues, the weaker one comes first, because it suits most newcomers
        bool isStronger = number > firstLeagues ? number % 2 == 0 : number <= firstLeaguesAbove;
        return leadOfLeagueAbove + (isStronger ? LeadOfStronger : -LeadOfStronger);
    }

    /// <summary>
    /// The number of the league to which clubs are promoted from a league. It stays the same when divisions grow: each
    /// pair of new leagues has a new league above it, until the division above is full.
    /// </summary>
    static int GetNumberAbove(int division, int number)
    {
        int firstLeagues = firstLeagueCounts[division - 1];
        int firstLeaguesAbove = firstLeagueCounts[division - 2];
        if (number <= firstLeagues)
            return 1 + (number - 1) % firstLeaguesAbove;
        int pair = (number - firstLeagues - 1) / 2;
        return 1 + (firstLeaguesAbove + pair) % MaxLeaguesIn(division - 1);
    }

    static int GetNumberAbove(ClubLeague league) => GetNumberAbove(league.Division, league.Number);

    /// <summary>The number of leagues for which a division has IDs.</summary>
    static int MaxLeaguesIn(int division) => IdOf(division + 1, 0) - IdOf(division, 0);

    /// <summary>
    /// The factor by which prizes and prices are higher in better divisions: 1 for the lowest division of the pyramid,
    /// and for newcomers.
    /// </summary>
    public static int PrizeFactorOf(int division) => Math.Max(1, Divisions + 1 - division);

    /// <summary>The factor by which prizes and prices in a club's division exceed those of the lowest one.</summary>
    public int PrizeFactorOf(Club club) => PrizeFactorOf(world.Leagues.Find(club.LeagueId)?.Division ?? Divisions);

    /// <summary>The usual number of fans of a club in a division.</summary>
    public static int FansOf(int division) => 1000 * PrizeFactorOf(division);

    /// <summary>
    /// The usual strength of the players in a club's division, in stars. Only each player's best skill counts. A club
    /// that has lost its place will return to the pyramid, not to the newcomers.
    /// </summary>
    public float StarsOf(Club club)
    {
        int divisionToJoin = club.HasLostPlace ? Divisions : Divisions + 1;
        return GetStars(world.Leagues.Find(club.LeagueId)?.Division ?? divisionToJoin);
    }

    /// <summary>
    /// The ID of a league. IDs are numbered as if each league had four leagues below it: 1 is the premier league, and
    /// 1365 the last league of the sixth division. The game relies on this to find out whether there are leagues below
    /// a league.
    /// </summary>
    static int IdOf(int division, int number)
    {
        int idsOfHigherDivisions = 0;
        for (int higher = 1; higher < division; higher++)
            idsOfHigherDivisions = 4 * idsOfHigherDivisions + 1;
        return idsOfHigherDivisions + number;
    }

    /// <summary>
    /// Whether all clubs in a league's playoffs are promoted, so that they only play for the cup. This is the case if
    /// they don't share the places above with another league.
    /// </summary>
    public bool PromotesAllInPlayoffs(ClubLeague league) => CountSharingPlaces(league) == 1;

    /// <summary>
    /// The number of leagues whose clubs can be promoted to the same league as those of this one, which is included. 0
    /// for the first division.
    /// </summary>
    public int CountSharingPlaces(ClubLeague league)
    {
        if (league.Division == 1)
            return 0;
        // a second league may still be added during the season
        if (league.Division == Divisions)
            return 2;
        return LeaguesBelow(league.Division - 1, GetNumberAbove(league)).Count;
    }

    /// <summary>A division's name as it is written within a sentence.</summary>
    public string NameOf(int division) =>
        division == 1 ? LeaguesOf(1)[0].TitleInText : $"Division {Format.Roman(division)}";

    /// <summary>The leagues of a division in the order of their numbers, except those of newcomers.</summary>
    public List<ClubLeague> LeaguesOf(int division) =>
        [.. world.Leagues.Where(league => league.Division == division && !league.IsOfNewcomers)];

    /// <summary>The leagues from which clubs are promoted to a league.</summary>
    List<ClubLeague> LeaguesBelow(int division, int number) =>
        LeaguesOf(division + 1).FindAll(lower => GetNumberAbove(lower) == number);

    public void CreateAll()
    {
        for (int division = 1; division <= Divisions; division++)
        for (int i = 0; i < firstLeagueCounts[division - 1]; i++)
            Create(division);
    }

    ClubLeague Create(int division)
    {
        int number = LeaguesOf(division).Count + 1;
        var league = world.Leagues.Add(
            new()
            {
                Id = IdOf(division, number),
                Division = division,
                Number = number,
            }
        );
        for (int i = 0; i < ClubsPerLeague; i++)
        {
            var club = world.ComputerClubs.Create(GetStars(league, place: i, ClubsPerLeague), division);
            club.LeagueId = league.Id;
            league.Table.Add(new() { ClubId = club.Id, PreviousPlace = i + 1 });
        }
        world.LeaguePlaces.MakeCrestsUnique(league);
        return league;
    }

    /// <summary>
    /// Gives a club the place of a computer manager's club, with its points and its future matches. If no place is
    /// free, another league is added to the lowest division.
    /// </summary>
    /// <param name="highest">The highest division in which a place may be taken.</param>
    public void AddClub(Club club, int highest = Divisions)
    {
        var replaceable = FindReplaceableClubs(highest, club);
        if (replaceable.Count == 0)
            replaceable = world.LeaguePlaces.ReplaceableClubs(CreateInSeason());
        // in the playoffs, only clubs in the lower half can be replaced, and most of these are about to be relegated
        var league = world.Leagues[replaceable[0].LeagueId];
        var clubInMidTable = replaceable.MinBy(other => Math.Abs(league.PlaceOf(other.Id) - ClubsPerLeague / 2))!;
        world.LeaguePlaces.Replace(clubInMidTable, club);
        club.HasLostPlace = false;
    }

    /// <summary>
    /// The clubs that can be replaced in one league: the league that suits the newcomer best, in the first division that
    /// has any such clubs.
    /// </summary>
    /// <param name="highest">The division in which the search begins.</param>
    List<Club> FindReplaceableClubs(int highest, Club newcomer)
    {
        float wantedStrength = OpponentStrengthRatio * Strength.OfBest(newcomer, world).Total;
        for (int division = highest; division <= Divisions; division++)
        {
            var clubs = LeaguesOf(division)
                .Select(world.LeaguePlaces.ReplaceableClubs)
                .Where(clubs => clubs.Count > 0)
                .MinBy(clubs => Math.Abs(AverageStrengthOf(clubs) - wantedStrength));
            if (clubs != null)
                return clubs;
        }
        return [];
    }

    /// <summary>
    /// The division for a club that joins the pyramid, or returns after a long absence: the highest one whose clubs
    /// aren't stronger than this club on average. The first division is left out, as it has to be earned.
    /// </summary>
    public int DivisionFor(Club club)
    {
        float strength = Strength.OfBest(club, world).Total;
        for (int division = 2; division < Divisions; division++)
        {
            // the leagues that were added later are as strong, but comparing all their clubs would take long
            var firstLeagues = LeaguesOf(division).Take(firstLeagueCounts[division - 1]);
            var clubs = firstLeagues.SelectMany(ClubsOf).ToList();
            if (clubs.Count > 0 && AverageStrengthOf(clubs) <= strength)
                return division;
        }
        return Divisions;
    }

    IEnumerable<Club> ClubsOf(ClubLeague league) => league.Table.Select(standing => world.Clubs[standing.ClubId]);

    public float AverageStrengthOf(ClubLeague league) => AverageStrengthOf(ClubsOf(league));

    float AverageStrengthOf(IEnumerable<Club> clubs) => clubs.Average(club => Strength.Of(club, world).Total);

    /// <summary>
    /// Adds a league to the lowest division during a season, starting with the next round. If the other leagues are
    /// already in their playoffs, the new one plays no matches this season.
    /// </summary>
    ClubLeague CreateInSeason()
    {
        var other = LeaguesOf(1)[0];
        var league = Create(Divisions);
        league.Season = other.Season;
        league.StartsAt = other.StartsAt;
        if (other.RoundsPlayed >= other.Rounds)
            league.RoundsPlayed = other.AllRounds;
        else
            league.RoundsPlayed = other.IsRoundInProgress ? other.RoundsPlayed + 1 : other.RoundsPlayed;
        world.Fixtures.Plan(league, league.RoundsPlayed);
        return league;
    }

    public (List<Club> Up, List<Club> Down) ChangeDivisions()
    {
        AddMissingLeagues();
        var moves = Moves();
        foreach (var (falls, rises) in moves)
            world.LeaguePlaces.SwapSilently(falls, rises);
        return (moves.ConvertAll(move => move.Rises), moves.ConvertAll(move => move.Falls));
    }

    /// <summary>
    /// Adds the leagues to which clubs are promoted from leagues that are new themselves. They begin with the next
    /// season.
    /// </summary>
    void AddMissingLeagues()
    {
        for (int division = Divisions - 1; division > 1; division--)
        {
            int neededLeagues = LeaguesOf(division + 1).Select(GetNumberAbove).DefaultIfEmpty().Max();
            for (int count = LeaguesOf(division).Count; count < neededLeagues; count++)
                Create(division);
        }
    }

    /// <summary>
    /// The pairs of clubs that swap leagues when the season is over. The last clubs of each league are replaced by the
    /// best clubs from the leagues below: table leaders first, then cup winners, then other clubs from the playoffs,
    /// until all places are filled. The best promoted club takes the highest of these places.
    /// </summary>
    public List<(Club Falls, Club Rises)> Moves()
    {
        var moves = new List<(Club Falls, Club Rises)>();
        foreach (var league in world.Leagues.Where(league => league.Division < Divisions))
        {
            var relegatedIds = league.Table.TakeLast(Movers).Select(standing => standing.ClubId);
            foreach (var (relegatedId, promotedId) in relegatedIds.Zip(PromotedTo(league.Division, league.Number)))
                moves.Add((world.Clubs[relegatedId], world.Clubs[promotedId]));
        }
        return moves;
    }

    /// <summary>
    /// The IDs of the clubs that are promoted from a league, and from any other league that shares the places above with
    /// it.
    /// </summary>
    public IEnumerable<int> PromotedWith(ClubLeague league) =>
        league.Division == 1 ? [] : PromotedTo(league.Division - 1, GetNumberAbove(league));

    /// <summary>The IDs of the clubs that are promoted to a league, the best first.</summary>
    IEnumerable<int> PromotedTo(int division, int number)
    {
        var candidates =
            from lower in LeaguesBelow(division, number)
            // nobody is promoted from a league that hasn't had a season yet
            where lower.Season > 0
            from candidate in BestOf(lower).Index()
            orderby candidate.Index, lower.StandingOf(candidate.Item).Points descending
            select candidate.Item;
        return candidates.Take(Movers);
    }

    /// <summary>The IDs of the clubs that can be promoted from a league, the best first.</summary>
    IEnumerable<int> BestOf(ClubLeague league) =>
        world.Playoffs.RankClubs(league).Prepend(league.Table[0].ClubId).Distinct();
}

sealed partial class World
{
    public Pyramid Pyramid => field ??= Component<Pyramid>();
}
