namespace Vantrel.Server;

/// <summary>The alliances that are there before anybody looks for one: computer managers have played together for seasons.</summary>
sealed class AllianceBeginnings(World world, Dice dice)
{
    /// <summary>Clubs for each alliance of a world.</summary>
    public const int Clubs = 9;

    const int Fewest = 7, OldestInSeasons = 12, MatchesOfASeason = 18;

    /// <summary>The part of all managers who like to be on their own, and of alliances that ask nobody why he comes.</summary>
    const float Alone = .1f, Open = .5f;

    static readonly string[]
        places =
        [
            "Back Gate", "Boundary", "Covered Pitch", "Deep Midwicket", "Fine Leg", "Golden Duck", "Harbour End", "Hilltop", "Last Over", "Late Cut",
            "Long Room", "New Ball", "Night Watch", "Old Oak", "Pavilion End", "Rain Delay", "Second Slip", "Short Leg", "Silly Point", "Sticky Wicket",
            "Sunset", "Tea Time", "Third Man", "Twelfth Man",
        ],
        companies = ["Brigade", "Circle", "Company", "Fellowship", "Gang", "Guild", "Lodge", "Neighbours", "Society", "Union", "Wanderers"],
        mottos =
        [
            "We play the late session. No sledging after tea.", "Ten managers, nine opinions, one kettle.", "Bring a keeper, take a bowler.",
            "Nobody bats alone.", "We lost the toss and kept the friends.", "Win if you can, lend if you can't.", "The roller is shared. So is the blame.",
            "Everybody plays, nobody sulks.", "Good length, good line, good company.", "Rain stops play, never talk.",
            "We read the pitch aloud.", "One for all, and five for thirty.",
        ];

    /// <summary>Managers of about the same divisions have found each other.</summary>
    public void Settle()
    {
        var free = new Queue<Manager>(
            from league in world.Leagues
            where !league.IsOfNewcomers
            from standing in league.Table
            let club = world.Clubs[standing.ClubId]
            where !world.IsManaged(club.Id) && !dice.Chance(Alone)
            orderby league.Division + 4 * dice.Part()
            select world.Managers[club.ManagerId]);
        while (free.Count >= Fewest)
        {
            int members = Math.Min(free.Count, dice.Between(Fewest, ClubRules.MostMembers + 1));
            Begin([.. Enumerable.Range(0, members).Select(_ => free.Dequeue())]);
        }
    }

    /// <summary>They have what they would have won in the seasons since.</summary>
    void Begin(List<Manager> managers)
    {
        float seasons = OldestInSeasons * dice.Part();
        var alliance = Found(managers[0]);
        foreach (var manager in managers.Skip(1)) world.Alliances.Enter(alliance, manager);
        foreach (var member in world.MembersIn[alliance.Id])
        {
            float played = MatchesOfASeason * seasons * (member.ManagerId == alliance.FounderId ? 1 : dice.Part());
            float won = .3f + .4f * dice.Part();
            world.Memberships.Change(member).Points = (int)(played * (won * Reputations.OfAWin + (1 - won) * Reputations.OfAMatch));
        }
        alliance.CofounderId = managers[1].Id;
        // nobody remembers who came when
        alliance.Log.Clear();
    }

    /// <summary>A computer manager founds one of his own.</summary>
    public Alliance Found(Manager founder)
    {
        var names = (from place in places from company in companies select $"{place} {company}").Where(name => !world.Alliances.IsTaken(name)).ToList();
        string name = names.Count > 0 ? dice.Pick(names) : $"{founder.Name.Split(' ')[^1]} & Friends {founder.Id}";
        return world.Alliances.Open(founder, name, dice.Pick(mottos), dice.Chance(Open));
    }
}
