namespace Vantrel.Game;

/// <summary>Opens the statistics, which are only for members. Other managers are shown what members get.</summary>
[Page("CorvalantStatsCenterPage", "Statistics", Icon.ChartBar)]
public sealed record ToStatisticsCenter : Route
{
    protected internal override Route Resolve(GameManager game) =>
        game.Manager.IsMember ? this : new ToMemberFeatures(0, "Stats_center");
}

public sealed class StatisticsController : BaseController<StatisticsView, ToStatisticsCenter>
{
    const int All = -1;
    const int YoungestAge = 17;
    const int OldestAge = 34;

    // the server's names for the money columns of the sales table
    static readonly Dictionary<int, string> salesColumns = new()
    {
        [StatisticsView.Spent] = "players_bought",
        [StatisticsView.Earned] = "players_sold",
        [StatisticsView.Balance] = "difference",
    };

    static readonly string[] ages =
    [
        .. Enumerable.Range(YoungestAge, OldestAge - YoungestAge + 1).Select(age => $"{age} yrs"),
    ];

    RankingOptions options = new();

    RankingKind Kind => (RankingKind)View.Kinds.SelectedIndex;

    RankingCriterion Criterion => RankingCriterion.Of(Kind)[View.Criterion.SelectedIndex];

    protected override void OnStart()
    {
        View.Kinds.Changed += _ => ShowKind();
        View.Criterion.Changed += _ =>
        {
            if (Kind != RankingKind.Players)
                ResetFilters();
            LoadRanking();
        };
        foreach (var filter in View.Filters)
            filter.Changed += _ => LoadRanking();
        View.SalesHeader.SortOrder = (StatisticsView.Balance, true);
        View.SalesHeader.Sorted += (_, _) => LoadRanking();
        View.HelpButton.Pressed = () => Game.Dialogs.ShowHelp(Help);
        ShowKind();
    }

    void ShowKind()
    {
        View.ShowKind(Kind);
        View.Criterion.Options = [.. RankingCriterion.Of(Kind).Select(criterion => criterion.Name)];
        View.Criterion.SelectedIndex = 0;
        ResetFilters();
        LoadRanking();
        if (Kind != RankingKind.SameAge && options.Divisions.Count == 0)
            Run(LoadOptions);
    }

    async Task LoadOptions()
    {
        if (await Request(ApiHelper.GetStatisticsDropdownOptions()) is not { } answer)
            return;
        options = answer;
        ResetServerFilters();
    }

    void ResetFilters()
    {
        ResetServerFilters();
        SetOptions(View.Level, "All manager levels", Enumerable.Range(1, SkillScale.Max).Select(ManagerScale.Name));
        SetOptions(View.Youngest, "Min age", ages);
        SetOptions(View.Oldest, "Max age", ages);
    }

    /// <summary>Resets the filters whose options come from the server.</summary>
    void ResetServerFilters()
    {
        SetOptions(View.Division, "All divisions", Names(options.Divisions));
        SetOptions(View.Region, "All regions", Names(options.Regions));
        SetOptions(View.Pitch, "All pitches", Names(options.PitchTypes));

        static IEnumerable<string> Names(List<NamedId> options) => options.Select(option => option.Name);
    }

    static void SetOptions(DropdownPill filter, string all, IEnumerable<string> others)
    {
        filter.Options = [all, .. others];
        filter.SelectedIndex = 0;
    }

    static int IdOf(DropdownPill filter, List<NamedId> options) =>
        filter.SelectedIndex < 1 ? All : options[filter.SelectedIndex - 1].Id;

    /// <summary>Returns the selected age in days, or -1 for all ages.</summary>
    static int AgeOf(DropdownPill filter) =>
        filter.SelectedIndex < 1 ? All : (filter.SelectedIndex - 1 + YoungestAge) * Player.DaysAYear;

    void LoadRanking()
    {
        int division = IdOf(View.Division, options.Divisions);
        int region = IdOf(View.Region, options.Regions);
        int own = Game.Manager.ClubId;
        switch (Kind)
        {
            case RankingKind.SameAge:
                Load(View, ApiHelper.GetNearestStats(Criterion.Key), data =>
                    ShowClubs(data.Ranking, tiesSharePlace: true)
                );
                break;
            case RankingKind.Clubs:
                int level = View.Level.SelectedIndex < 1 ? All : ManagerScale.IdOf(View.Level.SelectedIndex);
                Load(View, ApiHelper.GetTeamRankingStats(Criterion.Key, division, level, All, region), data =>
                    ShowClubs(data.Ranking, tiesSharePlace: false)
                );
                break;
            case RankingKind.Players:
                int pitch = IdOf(View.Pitch, options.PitchTypes);
                Load(
                    View,
                    ApiHelper.GetPlayerRankingStats(
                        division,
                        pitch,
                        AgeOf(View.Youngest),
                        AgeOf(View.Oldest),
                        Criterion.Key
                    ),
                    data =>
                        View.Show(RankingEntries.OfPlayers(data.Players, own), i =>
                            Game.Go(new ToPlayer(data.Players[i].Player.Id))
                        )
                );
                break;
            case RankingKind.Leagues:
                // in the server's rankings, Division I has the number 2, and the number 1 isn't used
                Load(View, ApiHelper.GetLeagueRankingStats(division == 1 ? 2 : division, Criterion.Key), data =>
                    View.Show(RankingEntries.OfLeagues(data.Leagues, Criterion, data.UserLeagueId), i =>
                        Visit(data.Leagues[i].League)
                    )
                );
                break;
            case RankingKind.Sales:
                var (column, down) = View.SalesHeader.SortOrder;
                Load(
                    View,
                    ApiHelper.GetTransferStats(division, $"{salesColumns[column]}_{(down ? "desc" : "asc")}"),
                    data => View.Show(data.TransferStats, own, i => Visit(data.TransferStats[i].Team))
                );
                break;
            default:
                Load(View, ApiHelper.GetManagerRankingStats(division, region, Criterion.Key), data =>
                    View.Show(RankingEntries.OfManagers(data.Managers, own), i => Visit(data.Managers[i].Team))
                );
                break;
        }
    }

    void ShowClubs(ClubRanking ranking, bool tiesSharePlace)
    {
        var clubs = RankingEntries.RankClubs(ranking, tiesSharePlace);
        View.Show(RankingEntries.OfClubs(clubs, Criterion, Game.Manager.ClubId), i =>
            Game.Go(new ToTeam(clubs[i].Club.Team.Id, "corv_stat_center_leader_board"))
        );
    }

    void Visit(Team team) => Game.Go(new ToTeam(team.Id, "corv_stat_center"));

    void Visit(League league) => Game.Go(new ToLeague(league.Id, IsQualifier: league.IsForNewcomers));

    string Help =>
        Kind switch
        {
            RankingKind.SameAge => "Clubs founded around the same time as yours.",
            RankingKind.Clubs =>
                "The very best clubs. Choose a division, a region or a manager level to see how you compare there.",
            RankingKind.Players =>
                "The best players with bat or ball. Choose an age, a division or the pitch they play on at home. "
                    + "If a player has been sold, you'll see when and for how much.",
            RankingKind.Leagues => "Leagues ranked by the totals or averages of their clubs.",
            RankingKind.Sales =>
                "What clubs have spent on players, what they've earned by selling them, and the balance. Press a column to sort by it.",
            _ => "Managers ranked by what they've done. Choose a division or a region to see how you compare there.",
        };
}
