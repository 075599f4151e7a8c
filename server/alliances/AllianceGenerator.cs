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

    /// <summary>Managers from about this many neighbouring divisions are mixed.</summary>
    const int DivisionSpread = 4;

    const float ChanceOfNoAlliance = .1f;
    const float ChanceOfOpenAlliance = .5f;

    // the name of an alliance is made up of a beginning and an ending, such as "Golden Duck Society"
    static readonly string[] nameBeginnings =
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
    static readonly string[] nameEndings =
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
        var candidates = (
            from league in world.Leagues
            where !league.IsOfNewcomers
            from standing in league.Table
            where !world.IsHumanClub(standing.ClubId) && !dice.Chance(ChanceOfNoAlliance)
            select (league.Division, Manager: world.ManagerOf(standing.ClubId))
        ).ToList();
        var managers = candidates
            .OrderBy(candidate => candidate.Division + DivisionSpread * dice.NextSingle())
            .Select(candidate => candidate.Manager)
            .ToList();
        while (managers.Count >= MinMembers)
        {
            int size = Math.Min(managers.Count, dice.Next(MinMembers, ClubRules.MaxAllianceMembers + 1));
            CreateWithHistory(managers.GetRange(0, size));
            managers.RemoveRange(0, size);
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
            // the others have joined at some time since the foundation
            float shareOfTime = member.ManagerId == alliance.FounderId ? 1 : dice.NextSingle();
            float matches = MatchesPerSeason * seasons * shareOfTime;
            world.AllianceMemberships.Edit(member).Points = (int)(matches * PickPointsPerMatch());
        }
        alliance.CofounderId = managers[1].Id;
        // the log says that all members have just joined, which doesn't fit their points
        alliance.Log.Clear();
    }

    /// <summary>Picks the average points that a member has earned in a match.</summary>
    float PickPointsPerMatch()
    {
        const float MinWinRate = .3f;
        const float WinRateRange = .4f;
        float winRate = MinWinRate + WinRateRange * dice.NextSingle();
        return winRate * Reputations.PointsPerWin + (1 - winRate) * Reputations.PointsPerMatch;
    }

    /// <summary>Founds an alliance for a computer manager.</summary>
    public Alliance CreateFor(Manager founder)
    {
        string name = PickName(founder);
        string motto = dice.Pick(mottos);
        bool isOpen = dice.Chance(ChanceOfOpenAlliance);
        return world.Alliances.AddAlliance(founder, name, motto, isOpen);
    }

    string PickName(Manager founder)
    {
        var freeNames = (
            from beginning in nameBeginnings
            from ending in nameEndings
            let name = $"{beginning} {ending}"
            where !world.Alliances.IsNameTaken(name)
            select name
        ).ToList();
        if (freeNames.Count > 0)
            return dice.Pick(freeNames);
        string surname = founder.Name.Split(' ')[^1];
        return $"{surname} & Friends {founder.Id}";
    }
}
