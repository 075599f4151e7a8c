namespace Vantrel.Server;

/// <summary>
/// Creates and finds clubs of computer managers, which fill all places in the leagues that no human manager has taken.
/// </summary>
sealed class ComputerClubs(World world)
{
    public const int CrestCount = 48;
    public const int ShirtCount = 16;

    /// <summary>
    /// The maximum difference between a club's strength and the wanted strength, as a fraction of the wanted strength.
    /// </summary>
    const float Tolerance = .25f;

    /// <summary>Creates a club with a manager and a squad.</summary>
    /// <param name="stars">The average of the players' best skills, in stars. Squads differ a little from it.</param>
    public Club Create(float stars, int division)
    {
        const float MinSquadQuality = .85f;
        const float SquadQualityRange = .3f;
        var dice = world.Dice;
        var region = Places.PickForClub(dice);
        int fans = Pyramid.FansOf(division);
        // the higher the division, the more fans its clubs have, and the more experienced their managers are
        int minManagerLevel = fans / 1000;
        int minReputation = Reputations.PointsOf(minManagerLevel);
        int maxReputation = Reputations.PointsOf(2 * minManagerLevel + 1);
        var manager = world.Managers.Add(
            new()
            {
                Name = world.Names.ProposeManagerName(region),
                IsComputer = true,
                Reputation = dice.Next(minReputation, maxReputation),
            }
        );
        var club = world.Clubs.Add(
            new()
            {
                Name = world.Names.ProposeClubName(region),
                ManagerId = manager.Id,
                Logo = PickCrest(),
                ShirtType = dice.Next(0, ShirtCount),
                CountryId = region.CountryId,
                RegionId = region.Id,
                Region = region.Name,
                Money = Reserve(fans),
                Seats = 5 * fans / 2,
                Fans = fans,
            }
        );
        manager.ClubId = club.Id;
        float squadQuality = MinSquadQuality + SquadQualityRange * dice.NextSingle();
        world.Squads.Fill(club, stars * squadQuality);
        return club;
    }

    /// <summary>
    /// Picks a crest that no club of the league has. If possible, no human manager's club anywhere has it either.
    /// </summary>
    public string PickCrest(ClubLeague? league = null)
    {
        var crestsInLeague = league?.Table.Select(standing => world.Clubs[standing.ClubId].Logo) ?? [];
        var crestsOfHumans = world.Clubs.Where(club => world.IsHumanClub(club.Id)).Select(club => club.Logo);
        var allCrests = Enumerable.Range(1, CrestCount).Select(number => $"logo_{number}");
        var available = allCrests.Except(crestsInLeague).ToList();
        var unique = available.Except(crestsOfHumans).ToList();
        return world.Dice.Pick(unique.Count > 0 ? unique : available);
    }

    /// <summary>
    /// The money that a computer manager keeps for bad times and good players. With the number of fans, it rises as fast
    /// as the prices of players from one division to the next.
    /// </summary>
    public static long Reserve(int fans) => (long)fans * fans;

    /// <summary>
    /// Brings the money of each computer manager's club halfway back to its reserve. This makes up for everything that
    /// only human managers spend money on, and lets clubs that have bought a star buy another one later.
    /// </summary>
    public void PassSeason()
    {
        foreach (var club in world.Clubs.Where(club => !world.IsHumanClub(club.Id)))
            world.Clubs.Edit(club).Money = (club.Money + Reserve(club.Fans)) / 2;
    }

    /// <summary>
    /// Finds clubs of computer managers that are in no league and about as strong as wanted. If there are too few, the
    /// rest are created.
    /// </summary>
    /// <param name="without">The IDs of clubs that are left out.</param>
    public List<Club> FindOrCreate(int count, float stars, HashSet<int>? without = null)
    {
        without ??= [];
        float wantedStrength = stars * Strength.PerStar;
        var clubs = world
            .Clubs.Where(club => club.LeagueId == 0 && !world.IsHumanClub(club.Id) && !without.Contains(club.Id))
            .Select(club => (Club: club, Difference: Math.Abs(Strength.Of(club, world).Total / wantedStrength - 1)))
            .Where(candidate => candidate.Difference < Tolerance)
            .OrderBy(candidate => candidate.Difference)
            .Take(count)
            .Select(candidate => candidate.Club)
            .ToList();
        while (clubs.Count < count)
            clubs.Add(Create(stars, Pyramid.Divisions + 1));
        return clubs;
    }
}

sealed partial class World
{
    public ComputerClubs ComputerClubs => field ??= Component<ComputerClubs>();
}
