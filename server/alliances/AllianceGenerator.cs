namespace Vantrel.Server;

/// <summary>
/// Creates the alliances of a new world, as if its computer managers had already played together for some seasons.
/// </summary>
sealed class AllianceGenerator(World world, Dice dice)
{
    public const int ClubsPerAlliance = 9;

    const int MinMembers = 7;
    const int MaxAgeInSeasons = 12;
    const int MatchesPerSeason = 18;

    const float ChanceOfNoAlliance = .1f;
    const float ChanceOfOpenAlliance = .5f;

    static readonly string[] places =
    [
        "Back Gate",
        "Boundary",
        "Covered Pitch",
        "Deep Midwicket",
        "Fine Leg",
        "Golden Duck",
        "Harbour End",
        "Hilltop",
        "Last Over",
        "Late Cut",
        "Long Room",
        "New Ball",
        "Night Watch",
        "Old Oak",
        "Pavilion End",
        "Rain Delay",
        "Second Slip",
        "Short Leg",
        "Silly Point",
        "Sticky Wicket",
        "Sunset",
        "Tea Time",
        "Third Man",
        "Twelfth Man",
    ];
    static readonly string[] companies =
    [
        "Brigade",
        "Circle",
        "Company",
        "Fellowship",
        "Gang",
        "Guild",
        "Lodge",
        "Neighbours",
        "Society",
        "Union",
        "Wanderers",
    ];
    static readonly string[] mottos =
    [
        "We play the late session. No sledging after tea.",
        "Ten managers, nine opinions, one kettle.",
        "Bring a keeper, take a bowler.",
        "Nobody bats alone.",
        "We lost the toss and kept the friends.",
        "Win if you can, lend if you can't.",
        "The roller is shared. So is the blame.",
        "Everybody plays, nobody sulks.",
        "Good length, good line, good company.",
        "Rain stops play, never talk.",
        "We read the pitch aloud.",
        "One for all, and five for thirty.",
    ];

    /// <summary>Creates alliances of computer managers from similar divisions.</summary>
    public void CreateAll()
    {
        var free = new Queue<Manager>(
            from league in world.Leagues
            where !league.IsOfNewcomers
            from standing in league.Table
            let club = world.Clubs[standing.ClubId]
            where !world.IsHumanClub(club.Id) && !dice.Chance(ChanceOfNoAlliance)
            orderby league.Division + 4 * dice.NextSingle()
            select world.Managers[club.ManagerId]
        );
        while (free.Count >= MinMembers)
        {
            int members = Math.Min(free.Count, dice.Next(MinMembers, ClubRules.MaxAllianceMembers + 1));
            CreateWithHistory([.. Enumerable.Range(0, members).Select(_ => free.Dequeue())]);
        }
    }

    /// <summary>
    /// Creates an alliance, and gives its members the points that they would have won in the seasons since its
    /// foundation.
    /// </summary>
    void CreateWithHistory(List<Manager> managers)
    {
        float seasons = MaxAgeInSeasons * dice.NextSingle();
        var alliance = CreateFor(managers[0]);
        foreach (var manager in managers.Skip(1))
            world.Alliances.AddMember(alliance, manager);
        foreach (var member in world.MembersIn[alliance.Id])
        {
            float played =
                MatchesPerSeason * seasons * (member.ManagerId == alliance.FounderId ? 1 : dice.NextSingle());
            float won = .3f + .4f * dice.NextSingle();
            world.AllianceMemberships.Edit(member).Points = (int)(
                played * (won * Reputations.PointsPerWin + (1 - won) * Reputations.PointsPerMatch)
            );
        }
        alliance.CofounderId = managers[1].Id;
        // the log says that all members have just joined, which doesn't fit their points
        alliance.Log.Clear();
    }

    /// <summary>Founds an alliance for a computer manager.</summary>
    public Alliance CreateFor(Manager founder)
    {
        var names = (from place in places from company in companies select $"{place} {company}")
            .Where(name => !world.Alliances.IsNameTaken(name))
            .ToList();
        string name = names.Count > 0 ? dice.Pick(names) : $"{founder.Name.Split(' ')[^1]} & Friends {founder.Id}";
        return world.Alliances.AddAlliance(founder, name, dice.Pick(mottos), dice.Chance(ChanceOfOpenAlliance));
    }
}
