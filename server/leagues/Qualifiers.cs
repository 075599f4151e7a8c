namespace Vantrel.Server;

/// <summary>
/// The leagues of newcomers, with eight clubs each. From the first level, the best two go up to the second, where the
/// best four are promoted to the lowest division of the pyramid. The other clubs of the second level continue on the
/// third, from which the best six are promoted.
/// </summary>
sealed class Qualifiers(World world) : IScheduled
{
    public const int ClubCount = 8;

    public const int EntryLevel = 1;
    public const int SecondLevel = 2;
    public const int LastLevel = 3;

    /// <summary>The lowest ID of a league of newcomers. Leagues of the pyramid have smaller IDs.</summary>
    const int FirstId = 100_000;

    /// <summary>The minimum time between the creation of a league and its first match.</summary>
    const int PreparationTime = 6 * WorldClock.Hour;

    /// <summary>
    /// The time between the end of a league's last match and the moment when its clubs move to their next leagues.
    /// </summary>
    const int SettlingTime = 2 * WorldClock.Hour;

    /// <summary>
    /// The division to which clubs are promoted from a level. Clubs from the first level go to the second, which counts
    /// as one division below the pyramid.
    /// </summary>
    public static int GetDivisionAbove(int level) => level == EntryLevel ? Pyramid.Divisions + 1 : Pyramid.Divisions;

    /// <summary>
    /// The number of clubs in each league that are strong enough to beat a newcomer. The newcomer's first match is
    /// against one of them.
    /// </summary>
    const int RivalCount = 2;

    /// <summary>
    /// The factor by which rivals are stronger than the other clubs. A new club wins about half of its matches against
    /// rivals.
    /// </summary>
    const float RivalFactor = 1.25f;

    /// <summary>
    /// The strength of a newcomer's opponents from the second level on, compared with the newcomer's own. Below 1, so
    /// that managers who hardly ever prepare also win about half of their matches.
    /// </summary>
    const float OpponentStrengthRatio = .95f;

    /// <summary>
    /// A club that is this many times as strong as a newcomer's rivals counts as grown: it must have developed on
    /// another server, because no new club is that strong.
    /// </summary>
    const float GrownFactor = 3;

    static float GetStars(int level) => level == EntryLevel ? 1.5f : 1.9f;

    /// <summary>When the clubs of a league move on to their next leagues, in world time.</summary>
    public static long EndOf(ClubLeague league) =>
        league.StartOf(league.Rounds - 1) + ClubLeague.MatchLength + SettlingTime;

    IEnumerable<ClubLeague> FinishedLeagues =>
        world.Leagues.Where(league => league is { IsOfNewcomers: true, IsOver: true, IsSettled: false });

    public long Due =>
        FinishedLeagues
            .Select(EndOf)
            .Concat(world.LeagueApplications.Select(application => application.At))
            .DefaultIfEmpty(long.MaxValue)
            .Min();

    /// <summary>
    /// Applies for a league if the club has none. The league is found or created right after the response has been
    /// sent.
    /// </summary>
    public void Apply(Club club)
    {
        if (club.LeagueId == 0 && !HasApplied(club))
            Apply(club, EntryLevel);
    }

    /// <summary>Whether a club still has to earn its place in the pyramid.</summary>
    public bool IsNewcomer(Club club) => world.Leagues.Find(club.LeagueId)?.IsOfNewcomers ?? !club.HasLostPlace;

    public bool HasApplied(Club club) => world.LeagueApplicationsOf[club.Id].Count > 0;

    void Apply(Club club, int level) =>
        world.LeagueApplications.Add(
            new()
            {
                ClubId = club.Id,
                Level = level,
                At = world.Now,
            }
        );

    public void Run()
    {
        FinishedLeagues.Where(league => EndOf(league) <= world.Now).ForEachGuarded(Settle, Disband);
        world.LeagueApplications.ForEachGuarded(Accept, world.LeagueApplications.Remove);
    }

    void Accept(LeagueApplication application)
    {
        AssignLeague(world.Clubs[application.ClubId], application.Level);
        world.LeagueApplications.Remove(application);
        world.EndStep();
    }

    /// <summary>Gives the newcomers of a league that couldn't be settled another one on the same level.</summary>
    void Disband(ClubLeague league)
    {
        world.Leagues.Edit(league).IsSettled = true;
        foreach (var club in league.Table.Select(standing => world.Clubs.Find(standing.ClubId)).OfType<Club>())
        {
            world.Clubs.Edit(club).LeagueId = 0;
            if (world.IsHumanClub(club.Id))
                Apply(club, league.Level);
        }
    }

    void Settle(ClubLeague league)
    {
        world.Statistics.StoreSeason(league);
        world.ClubRecords.StoreSeason(league);
        world.Leagues.Edit(league).IsSettled = true;
        foreach (var (index, standing) in league.Table.Index())
        {
            var club = world.Clubs.Edit(world.Clubs[standing.ClubId]);
            club.LeagueId = 0;
            if (world.IsHumanClub(club.Id))
                MoveOn(club, league, place: index + 1);
        }
        world.EndStep();
    }

    /// <summary>Promotes a newcomer, or gives it another chance.</summary>
    /// <param name="place">The club's final place in the league that it leaves.</param>
    void MoveOn(Club club, ClubLeague from, int place)
    {
        if (place <= ClubRules.GetPromotedCount(from.Level))
        {
            Promote(club, from);
            return;
        }
        Apply(club, from.IsEntryLevel ? EntryLevel : LastLevel);
        world.LeagueNews.NotifyNotPromoted(club, place);
    }

    /// <summary>
    /// Promotes a club and rewards it. The first level leads to the second, and all others lead to the pyramid.
    /// </summary>
    void Promote(Club club, ClubLeague from)
    {
        if (from.IsEntryLevel)
        {
            Apply(club, SecondLevel);
            world.LeagueNews.RewardPromotion(club, GetDivisionAbove(from.Level));
            return;
        }
        // a club that has grown on another server would win nearly every match in the lowest division
        world.Pyramid.AddClub(club, world.Pyramid.DivisionFor(club));
        world.LeagueNews.RewardPromotion(club, world.Leagues[club.LeagueId].Division);
        world.Popups.AddOnce(
            world.Managers[club.ManagerId],
            PopupKind.PromotedToLeague,
            $"We're up with the big clubs, manager! A ticket for our ground now costs {ClubRules.TicketPrice}, not "
                + $"{ClubRules.NewcomerTicketPrice}. Every win at home brings fans who'll pay it!"
        );
    }

    /// <summary>
    /// Puts a club into a league that hasn't begun, so that newcomers meet each other. Computer managers' clubs fill
    /// the other places.
    /// </summary>
    void AssignLeague(Club club, int level)
    {
        var league = FindOpenLeague(level, club) ?? Create(level, club);
        world.LeaguePlaces.Replace(world.LeaguePlaces.ReplaceableClubs(league)[0], club);
    }

    ClubLeague? FindOpenLeague(int level, Club club) =>
        world.Leagues.FirstOrDefault(league =>
            league.Level == level
            && league.StartsAt > world.Now
            && world.LeaguePlaces.ReplaceableClubs(league).Count > 0
            && IsSuitable(league, club)
        );

    /// <summary>
    /// Whether a club fits into a league. Clubs that have grown on another server are kept apart from new ones, which
    /// would only lose to them. A league never has more grown clubs than it can promote.
    /// </summary>
    bool IsSuitable(ClubLeague league, Club club)
    {
        var others = league
            .Table.Select(standing => world.Clubs[standing.ClubId])
            .Where(other => other != club && world.IsHumanClub(other.Id))
            .ToList();
        if (HasGrown(club, league.Level))
            return others.Count < ClubRules.GetPromotedCount(league.Level)
                && others.TrueForAll(other => HasGrown(other, league.Level));
        return !others.Exists(other => HasGrown(other, league.Level));
    }

    bool HasGrown(Club club, int level)
    {
        float minStars = GrownFactor * RivalFactor * GetStars(level);
        return Strength.OfBest(club, world).Total > minStars * Strength.PerStar;
    }

    /// <summary>The league that a club would join now, with the club itself at the top of the table.</summary>
    public ClubLeague Preview(Club club)
    {
        var openLeague = FindOpenLeague(EntryLevel, club);
        var clubs =
            openLeague != null
                ? openLeague.Table.ConvertAll(standing => world.Clubs[standing.ClubId])
                : FindOpponents(EntryLevel, club);
        var replaced = clubs.First(other => !world.IsHumanClub(other.Id));
        return new()
        {
            Level = EntryLevel,
            Table =
            [
                new() { ClubId = club.Id },
                .. clubs.Where(other => other != replaced).Select(other => new Standing { ClubId = other.Id }),
            ],
        };
    }

    /// <summary>
    /// Picks computer managers' clubs for a new league. The newcomer will take the place of the first club in the list,
    /// and play its first match against the last one.
    /// </summary>
    List<Club> FindOpponents(int level, Club newcomer)
    {
        float stars = StarsOfOpponents(level, newcomer);
        var unsuitableIds = FindUnsuitableOpponents(level, newcomer);
        var clubs = world.ComputerClubs.FindOrCreate(ClubCount - RivalCount, stars, without: unsuitableIds);
        unsuitableIds.UnionWith(clubs.Select(club => club.Id));
        var rivals = world.ComputerClubs.FindOrCreate(RivalCount, RivalFactor * stars, without: unsuitableIds);
        return [.. clubs, .. rivals];
    }

    /// <summary>
    /// The usual strength of the players in a newcomer's opponents, in stars. After the first level, some newcomers have
    /// grown so much that they need stronger opponents, but never stronger ones than in the lowest division above.
    /// </summary>
    float StarsOfOpponents(int level, Club newcomer)
    {
        float usualStars = GetStars(level);
        if (level == EntryLevel)
            return usualStars;
        float newcomersStars = Strength.OfBest(newcomer, world).Total / Strength.PerStar;
        return Math.Clamp(OpponentStrengthRatio * newcomersStars, usualStars, Pyramid.GetStars(Pyramid.Divisions));
    }

    /// <summary>
    /// The IDs of clubs that a newcomer shouldn't meet in a new league, because they are already further up or were
    /// left behind: clubs that have been promoted to the division above the league or a higher one, and clubs that
    /// weren't promoted when the newcomer was.
    /// </summary>
    HashSet<int> FindUnsuitableOpponents(int level, Club newcomer)
    {
        var ids = new HashSet<int>();
        foreach (var league in world.Leagues.Where(league => league is { IsOfNewcomers: true, IsSettled: true }))
        {
            var clubIds = league.Table.ConvertAll(standing => standing.ClubId);
            int promotedCount = ClubRules.GetPromotedCount(league.Level);
            if (GetDivisionAbove(league.Level) <= GetDivisionAbove(level))
                ids.UnionWith(clubIds.Take(promotedCount));
            else if (clubIds.Contains(newcomer.Id))
                ids.UnionWith(clubIds.Skip(promotedCount));
        }
        return ids;
    }

    /// <summary>Creates a league in which a newcomer can take the place of a computer manager's club.</summary>
    ClubLeague Create(int level, Club newcomer)
    {
        int division = GetDivisionAbove(level) + 1;
        var league = world.Leagues.Add(
            new()
            {
                Id = Math.Max(FirstId, world.Leagues.Max(league => league.Id) + 1),
                Level = level,
                Division = division,
                Number = 1 + world.Leagues.Count(league => league.Division == division),
            }
        );
        foreach (var club in FindOpponents(level, newcomer))
        {
            world.Clubs.Edit(club).LeagueId = league.Id;
            league.Table.Add(new() { ClubId = club.Id });
        }
        world.LeaguePlaces.MakeCrestsUnique(league);
        world.LeagueRounds.Begin(league, world.Calendar.Season, FirstMatchTime(level));
        return league;
    }

    /// <summary>
    /// When the first match of a new league starts: at the same time as a round of the pyramid, so that it fits in with
    /// the times of the cups. Leagues of the first level play twice a day, so they can also begin halfway between two
    /// rounds.
    /// </summary>
    long FirstMatchTime(int level)
    {
        int interval = level == EntryLevel ? WorldClock.Day / 2 : WorldClock.Day;
        long earliest = world.Now + PreparationTime;
        long intervals = (earliest + interval - 1) / interval;
        return intervals * interval;
    }
}

/// <summary>A club that is waiting for a league of newcomers.</summary>
[StoredAs("Application")]
sealed class LeagueApplication : Entity
{
    public int ClubId,
        Level;

    /// <summary>When the club applied, in world time.</summary>
    public long At;
}

sealed partial class World
{
    public Table<LeagueApplication> LeagueApplications => field ??= Table<LeagueApplication>();
    public Index<int, LeagueApplication> LeagueApplicationsOf =>
        field ??= LeagueApplications.IndexBy(application => application.ClubId);
    public Qualifiers Qualifiers => field ??= Component<Qualifiers>();
}
