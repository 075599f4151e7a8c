namespace Vantrel.Server;

/// <summary>Answers requests for a squad and its statistics.</summary>
sealed class SquadEndpoints : Endpoints
{
    static readonly (string Name, string Value, Func<Player, float> By)[] sorts =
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
        Map(ApiHelper.GetSortedPlayerList).To(Show);
        Map(ApiHelper.GetPlayerStats).To(ShowFigures);
        Map(ApiHelper.GetFormRefresh).To((manager, _) => ShowFormRefresh(manager));
        Map(ApiHelper.RefreshForm).To((manager, _) => World.FormRefreshes.Use(manager));
    }

    /// <param name="id">0 for the manager's own club.</param>
    PlayerListPage Show(Manager manager, int id, string skill)
    {
        var club = FindClub(id, manager);
        int chosen = Math.Max(0, Array.FindIndex(sorts, sort => sort.Value == skill));
        List<Player> players = [.. World.SquadFor(manager, club).OrderByDescending(sorts[chosen].By)];
        return new()
        {
            Team = new() { Id = club.Id, Name = club.Name },
            Players = players,
            CanTryFormRefresh = club.Id == manager.ClubId && World.FormRefreshes.HasTrial(manager),
            HasRefreshedForm = World.FormRefreshes.IsUsedUp(manager),
            SortOptionsNames = [.. sorts.Select(sort => sort.Name)],
            SortOptionsValues = [.. sorts.Select(sort => sort.Value)],
            Order = sorts[chosen].Value,
            BestPlayerId = players.MaxBy(player => player.SkillIndex)?.Id ?? 0,
            WicketKeeperId = players.MaxBy(player => player.WicketKeepingStars)?.Id ?? 0,
        };
    }

    /// <param name="type">"batting" or "bowling".</param>
    /// <param name="season">-1 for the latest season in which the club has played, or 0 for all seasons.</param>
    SquadFiguresData ShowFigures(Manager manager, int id, string type, int season)
    {
        var club = FindClub(id, manager);
        int present = World.Statistics.SeasonOf(club);
        // managers can only choose seasons in which the club has played
        var played = World.ClubRecords.SeasonsOf(club).Select(one => one.Season).ToHashSet();
        if (season < 0)
            season = played.DefaultIfEmpty(present).Max();
        if (played.Count > 1 || season == 0)
            played.Add(0);
        played.Add(season);
        bool bowls = type.Equals("bowling", StringComparison.OrdinalIgnoreCase);
        var all =
            season == 0
                ? World.ClubRecords.Careers(club)
                : World.Statistics.Of(club, season, isCurrentSeason: season == present);
        var best = bowls
            ? all.Where(one => one.Figures.BallsBowled > 0)
                .OrderByDescending(one => one.Figures.Wickets)
                .ThenBy(one => one.Figures.RunsConceded)
            : all.Where(one => one.Figures.Innings > 0)
                .OrderByDescending(one => one.Figures.Runs)
                .ThenBy(one => one.Figures.BallsFaced);
        return new()
        {
            Team = new() { Id = club.Id, Name = club.Name },
            Players = [.. best.Select(one => StatisticsCards.Create(one, bowls, World))],
            Seasons =
            [
                .. LeagueCards
                    .Seasons(present)
                    .Append(new() { Name = "All seasons" })
                    .Where(one => played.Contains(one.Id)),
            ],
            SeasonId = season,
        };
    }

    FormRefreshData ShowFormRefresh(Manager manager)
    {
        var refreshes = World.FormRefreshes;
        bool hasTrial = refreshes.HasTrial(manager);
        bool isLeft = refreshes.IsAvailable(manager);
        return new()
        {
            ShowMembershipOffer = !hasTrial && !World.IsMember(manager),
            CanRefresh = refreshes.CanUse(manager),
            Description = "Every player's form changes, for better or worse.",
            RefreshesLeftText =
                hasTrial ? "You can try it once."
                : isLeft ? "You have 1 refresh this week."
                : "You have used this week's refresh.",
            WeekStartTimestamp = refreshes.WeekStart,
            WeekEndTimestamp = refreshes.WeekEnd,
        };
    }
}
