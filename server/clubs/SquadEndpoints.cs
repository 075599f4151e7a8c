/*
 * Serves a sorted squad, ranked batting or bowling figures, the state of the form refresh, and the
 * refresh itself. The constructor maps each request to a handler. ShowPlayers sorts with an entry
 * of sortOrders; ShowFigures first settles which season is meant, then collects and ranks the
 * figures, turns them into cards and lists the seasons to choose from. Trials, membership and
 * weekly use are decided by World.FormRefreshes and World.IsMember, and the handlers here report
 * the outcome.
 */
namespace Vantrel.Server;

/// <summary>Answers requests for a squad and its statistics.</summary>
sealed class SquadEndpoints : Endpoints
{
    /// <summary>Values that games send instead of the number of a season.</summary>
    const int AllSeasons = 0;
    /// <summary>
    /// ShowFigures treats every number from here down as the latest season, so -5 works like -1.
    /// </summary>
    const int LatestSeason = -1;

    /// <summary>The orders in which managers can list a squad. The highest values come first.</summary>
    static readonly (string Name, string Key, Func<Player, float> ValueOf)[] sortOrders =
    [
        ("Skill index", "skill_index", player => player.SkillIndex),
        ("Batting stars", "batting_stars", player => player.BattingStars),
        ("Bowling stars", "bowling_stars", player => player.BowlingStars),
        ("Keeping stars", "wicket_keeping_stars", player => player.WicketKeepingStars),
        ("Form", "form", player => player.GetFormValue()),
        ("Fitness", "fitness", player => player.GetFitnessValue()),
        ("Experience", "experience", player => player.GetExperienceValue()),
        ("Youngest", "age", player => -player.Age),
        ("Oldest", "oldest", player => player.Age),
        ("Salary", "salary", player => player.Salary),
        ("Worth", PlayerListPage.ByWorth, player => player.RecommendedPrice),
    ];

    public SquadEndpoints(World world)
        : base(world)
    {
        Map(ApiHelper.GetSortedPlayerList).To(ShowPlayers);
        Map(ApiHelper.GetPlayerStats).To(ShowFigures);
        // The second argument is ignored, as the handler needs just the manager.
        Map(ApiHelper.GetFormRefresh).To((manager, _) => ShowFormRefresh(manager));
        Map(ApiHelper.RefreshForm).To((manager, _) => World.FormRefreshes.RefreshForm(manager));
    }

    /// <param name="id">0 for the manager's own club.</param>
    PlayerListPage ShowPlayers(Manager manager, int id, string sortKey)
    {
        var club = FindClub(id, manager);
        // An unknown key gives -1, which Max raises to 0, so the list falls back to the skill
        // index. The page reports the key that was really used.
        int sortIndex = Math.Max(0, Array.FindIndex(sortOrders, order => order.Key == sortKey));
        var order = sortOrders[sortIndex];
        // The sort is stable: players with equal values stay in the order in which SquadFor gives
        // them.
        var players = World.SquadFor(manager, club).OrderByDescending(order.ValueOf).ToList();
        // CanTryFormRefresh can be true just for the manager's own club, while HasRefreshedForm
        // describes the manager, whichever club is shown.
        return new()
        {
            Team = new() { Id = club.Id, Name = club.Name },
            Players = players,
            CanTryFormRefresh = club.Id == manager.ClubId && World.FormRefreshes.HasTrial(manager),
            HasRefreshedForm = World.FormRefreshes.IsUsedUp(manager),
            SortOptionsNames = [.. sortOrders.Select(option => option.Name)],
            SortOptionsValues = [.. sortOrders.Select(option => option.Key)],
            Order = order.Key,
            BestPlayerId = players.MaxBy(player => player.SkillIndex)?.Id ?? 0,
            WicketKeeperId = players.MaxBy(player => player.WicketKeepingStars)?.Id ?? 0,
        };
    }

    /// <param name="type">"batting" or "bowling".</param>
    /// <param name="season"><see cref="LatestSeason"/>, <see cref="AllSeasons"/>, or the number of a season.</param>
    SquadFiguresData ShowFigures(Manager manager, int id, string type, int season)
    {
        var club = FindClub(id, manager);
        int currentSeason = World.Statistics.SeasonOf(club);
        var playedSeasons = World.ClubRecords.SeasonsOf(club).Select(record => record.Season).ToHashSet();
        // With played seasons 3, 4 and 6, a request for -1 shows 6. A club without records gets
        // the current season instead, because Max would throw on an empty set. 0 passes through
        // unchanged and selects the careers below.
        int shownSeason = season <= LatestSeason ? playedSeasons.DefaultIfEmpty(currentSeason).Max() : season;
        var players =
            shownSeason == AllSeasons
                ? World.ClubRecords.CollectCareers(club)
                : World.Statistics.CollectFigures(club, shownSeason, isCurrentSeason: shownSeason == currentSeason);
        // Any type other than "bowling", in whatever case it is written, counts as batting.
        bool isBowling = type.Equals("bowling", StringComparison.OrdinalIgnoreCase);
        var ranking = isBowling ? RankBowlers(players) : RankBatsmen(players);
        return new()
        {
            Team = new() { Id = club.Id, Name = club.Name },
            Players = [.. ranking.Select(player => StatisticsCards.Create(player, isBowling, World))],
            Seasons = ListSeasons(playedSeasons, currentSeason, shownSeason),
            SeasonId = shownSeason,
        };
    }

    /// <summary>
    /// Leaves out those who haven't bowled a ball. Among equal wickets, fewer runs conceded rank
    /// higher: 10 for 200 comes before 10 for 250.
    /// </summary>
    static IEnumerable<Performance> RankBowlers(IEnumerable<Performance> players) =>
        players
            .Where(player => player.Figures.BallsBowled > 0)
            .OrderByDescending(player => player.Figures.Wickets)
            .ThenBy(player => player.Figures.RunsConceded);

    /// <summary>
    /// Needs at least one innings. Among equal runs, fewer balls faced rank higher: 300 from 200
    /// comes before 300 from 260.
    /// </summary>
    static IEnumerable<Performance> RankBatsmen(IEnumerable<Performance> players) =>
        players
            .Where(player => player.Figures.Innings > 0)
            .OrderByDescending(player => player.Figures.Runs)
            .ThenBy(player => player.Figures.BallsFaced);

    /// <summary>Lists the seasons that managers can choose: those in which the club has played.</summary>
    /// <param name="shown">The season that is shown. It is always listed.</param>
    static List<Season> ListSeasons(HashSet<int> played, int current, int shown)
    {
        // Works on a copy, so that adding to it doesn't change the caller's set.
        var listed = new HashSet<int>(played) { shown };
        if (played.Count > 1)
            listed.Add(AllSeasons);
        // The result keeps the order of CreateSeasons, with the total last. With played seasons 4
        // and 6 the total is offered; with just 6 it appears only if it is the one being shown.
        var seasons = LeagueCards.CreateSeasons(current);
        seasons.Add(new() { Id = AllSeasons, Name = "All seasons" });
        return seasons.FindAll(season => listed.Contains(season.Id));
    }

    FormRefreshData ShowFormRefresh(Manager manager)
    {
        var refreshes = World.FormRefreshes;
        // An unused trial takes priority: it hides the membership offer and replaces the weekly
        // text.
        bool hasTrial = refreshes.HasTrial(manager);
        return new()
        {
            ShowMembershipOffer = !hasTrial && !World.IsMember(manager),
            CanRefresh = refreshes.CanUse(manager),
            Description =
                "Every player's form changes, for better or worse. It helps most when your best players are in poor form.",
            RefreshesLeftText = hasTrial ? "You can try it once." : DescribeWeek(refreshes.IsAvailable(manager)),
            WeekStartTimestamp = refreshes.WeekStart,
            WeekEndTimestamp = refreshes.WeekEnd,
        };
    }

    static string DescribeWeek(bool isRefreshLeft) =>
        isRefreshLeft ? "You have 1 refresh this week." : "You have used this week's refresh.";
}
