/*
 * Runs the statistics page, where a kind of ranking, a criterion and filters decide what is
 * requested from the server. OnStart wires the controls and calls ShowKind, which refills the
 * criteria, resets the filters and loads. LoadRanking then picks a method by kind, which builds a
 * request from the controls and turns the answer into rows that open a team, player or league. Ids
 * are found by position, so the lists in the shared options must keep the order of their
 * dropdowns. Managers who aren't members are sent to another route by Resolve.
 */
namespace Vantrel.Game;

/// <summary>Opens the statistics, which are only for members. Other managers are shown what members get.</summary>
[Page("CorvalantStatsCenterPage", "Statistics", Icon.ChartBar)]
public sealed record ToStatisticsCenter : Route
{
    protected internal override Route Resolve(GameManager game) =>
        game.Manager.IsMember ? this : new ToMemberFeatures(GroupId: 0, Referral: "Stats_center");
}

public sealed class StatisticsController : BaseController<StatisticsView, ToStatisticsCenter>
{
    /// <summary>Stands for all divisions, all regions and so on in requests.</summary>
    const int All = -1;

    /// <summary>
    /// GetSelectedAge counts from this age: option 1 becomes 17 years and option 18 becomes 34,
    /// each multiplied by Player.DaysAYear.
    /// </summary>
    const int YoungestAge = 17;
    const int OldestAge = 34;

    // the server's names for the money columns of the sales table
    static readonly Dictionary<int, string> salesColumns = new()
    {
        [StatisticsView.SpentColumn] = "players_bought",
        [StatisticsView.EarnedColumn] = "players_sold",
        [StatisticsView.BalanceColumn] = "difference",
    };

    /// <summary>
    /// Holds 18 labels, from "17 yrs" to "34 yrs". Their order matters, because a selected age is
    /// worked out from its position, not from its text.
    /// </summary>
    static readonly string[] ages =
    [
        .. Enumerable.Range(YoungestAge, OldestAge - YoungestAge + 1).Select(age => $"{age} yrs"),
    ];

    /// <summary>
    /// LoadOptions replaces this object as a whole. The dropdowns must then be refilled, because
    /// ids are looked up by position in its lists.
    /// </summary>
    RankingOptions options = new();

    /// <summary>
    /// The index is cast directly, so the entries of View.Kinds must be in the order of the enum's
    /// values.
    /// </summary>
    RankingKind Kind => (RankingKind)View.Kinds.SelectedIndex;

    /// <summary>
    /// ShowKind fills the dropdown from this same list, so that an index in one fits the other.
    /// </summary>
    RankingCriterion Criterion => RankingCriterion.Of(Kind)[View.Criterion.SelectedIndex];

    int DivisionId => GetSelectedId(View.Division, options.Divisions);

    int RegionId => GetSelectedId(View.Region, options.Regions);

    int OwnTeamId => Game.Manager.ClubId;

    protected override void OnStart()
    {
        View.Kinds.Changed += _ => ShowKind();
        View.Criterion.Changed += _ =>
        {
            // Players keep their filters when the criterion changes. For other kinds the filters
            // go back to "all" before LoadRanking reads them.
            if (Kind != RankingKind.Players)
                ResetFilters();
            LoadRanking();
        };
        foreach (var filter in View.Filters)
            filter.Changed += _ => LoadRanking();
        // This is set before the handler below is attached, so it doesn't request a ranking by
        // itself.
        View.SalesHeader.SortOrder = (StatisticsView.BalanceColumn, true);
        View.SalesHeader.Sorted += (_, _) => LoadRanking();
        // Help is evaluated at the press, so the text fits the kind selected at that moment.
        View.HelpButton.Pressed = () => Game.Dialogs.ShowHelp(Help);
        ShowKind();
    }

    /// <summary>
    /// The criteria and filters must be in place before LoadRanking, which reads its request from
    /// them.
    /// </summary>
    void ShowKind()
    {
        View.ShowKind(Kind);
        View.Criterion.Options = [.. RankingCriterion.Of(Kind).Select(criterion => criterion.Name)];
        View.Criterion.SelectedIndex = 0;
        ResetFilters();
        LoadRanking();
        // SameAge uses no filters and so needs no options. An empty division list counts as not
        // loaded, so after a failed request the next change of kind tries again.
        if (Kind != RankingKind.SameAge && options.Divisions.Count == 0)
            Run(LoadOptions);
    }

    async Task LoadOptions()
    {
        if (await Request(ApiHelper.GetStatisticsDropdownOptions()) is not { } answer)
            return;
        options = answer;
        // The level and age filters are left alone, so a choice made while the request was running
        // survives.
        ResetServerFilters();
    }

    void ResetFilters()
    {
        ResetServerFilters();
        // Option n is level n, because option 0 is "all". LoadClubs relies on this when it passes
        // the index to ManagerScale.IdOf.
        SetOptions(View.Level, "All manager levels", Enumerable.Range(1, SkillScale.Max).Select(ManagerScale.GetName));
        SetOptions(View.Youngest, "Min age", ages);
        SetOptions(View.Oldest, "Max age", ages);
    }

    /// <summary>Resets the filters whose options come from the server.</summary>
    void ResetServerFilters()
    {
        SetOptions(View.Division, "All divisions", GetNames(options.Divisions));
        SetOptions(View.Region, "All regions", GetNames(options.Regions));
        SetOptions(View.Pitch, "All pitches", GetNames(options.PitchTypes));

        static IEnumerable<string> GetNames(List<NamedId> options) => options.Select(option => option.Name);
    }

    /// <param name="all">The first option, which turns the filter off.</param>
    static void SetOptions(DropdownPill filter, string all, IEnumerable<string> others)
    {
        // The extra first option moves the others up by one, which is why the lookups subtract 1.
        filter.Options = [all, .. others];
        filter.SelectedIndex = 0;
    }

    /// <summary>
    /// A negative index also counts as off, so a dropdown without a selection filters nothing.
    /// </summary>
    static bool IsOff(DropdownPill filter) => filter.SelectedIndex < 1;

    /// <summary>
    /// The list must be the one that the dropdown's names came from. If option 3 is selected, the
    /// result is options[2].Id.
    /// </summary>
    static int GetSelectedId(DropdownPill filter, List<NamedId> options) =>
        IsOff(filter) ? All : options[filter.SelectedIndex - 1].Id;

    /// <summary>Returns the selected age in days, or -1 for all ages.</summary>
    static int GetSelectedAge(DropdownPill filter) =>
        IsOff(filter) ? All : (YoungestAge + filter.SelectedIndex - 1) * Player.DaysAYear;

    void LoadRanking()
    {
        switch (Kind)
        {
            case RankingKind.SameAge:
                // Here the criterion is the whole request, and clubs that tie share a place,
                // unlike in the Clubs ranking.
                Load(View, ApiHelper.GetNearestStats(Criterion.Key), data =>
                    ShowClubs(data.Ranking, tiesSharePlace: true)
                );
                break;
            case RankingKind.Clubs:
                LoadClubs();
                break;
            case RankingKind.Players:
                LoadPlayers();
                break;
            case RankingKind.Leagues:
                LoadLeagues();
                break;
            case RankingKind.Sales:
                LoadSales();
                break;
            // Takes the managers' ranking and any kind not named above, as Help does with its last
            // text.
            default:
                LoadManagers();
                break;
        }
    }

    void LoadClubs()
    {
        // The pitch is fixed to all below, because for clubs just the division, region and level
        // are read.
        int levelId = IsOff(View.Level) ? All : ManagerScale.IdOf(View.Level.SelectedIndex);
        var request = ApiHelper.GetTeamRankingStats(Criterion.Key, DivisionId, levelId, pitchId: All, RegionId);
        Load(View, request, data => ShowClubs(data.Ranking, tiesSharePlace: false));
    }

    void ShowClubs(ClubRanking ranking, bool tiesSharePlace)
    {
        var clubs = RankingEntries.RankClubs(ranking, tiesSharePlace);
        var entries = RankingEntries.OfClubs(clubs, Criterion, OwnTeamId);
        // The index of a pressed row is used in clubs, so the entries must stay in the order of
        // that list.
        View.Show(entries, i => Game.Go(new ToTeam(clubs[i].Club.Team.Id, "corv_stat_center_leader_board")));
    }

    void LoadPlayers()
    {
        var request = ApiHelper.GetPlayerRankingStats(
            DivisionId,
            GetSelectedId(View.Pitch, options.PitchTypes),
            GetSelectedAge(View.Youngest),
            GetSelectedAge(View.Oldest),
            Criterion.Key
        );
        Load(View, request, data =>
        {
            var entries = RankingEntries.OfPlayers(data.Players, OwnTeamId);
            View.Show(entries, i => Game.Go(new ToPlayer(data.Players[i].Player.Id)));
        });
    }

    void LoadLeagues()
    {
        // in the server's rankings, Division I has the number 2, and the number 1 isn't used
        int division = DivisionId == 1 ? 2 : DivisionId;
        // The row to mark as the manager's own comes from the answer here, not from OwnTeamId,
        // because these rows are leagues.
        Load(View, ApiHelper.GetLeagueRankingStats(division, Criterion.Key), data =>
        {
            var entries = RankingEntries.OfLeagues(data.Leagues, Criterion, data.UserLeagueId);
            View.Show(entries, i => Visit(data.Leagues[i].League));
        });
    }

    void LoadSales()
    {
        // Column and direction are joined into one key: the starting order, the balance
        // descending, gives "difference_desc". A sortable column without an entry in salesColumns
        // would throw here.
        var (column, isDescending) = View.SalesHeader.SortOrder;
        string direction = isDescending ? "desc" : "asc";
        var request = ApiHelper.GetTransferStats(DivisionId, $"{salesColumns[column]}_{direction}");
        Load(View, request, data => View.Show(data.TransferStats, OwnTeamId, i => Visit(data.TransferStats[i].Team)));
    }

    void LoadManagers()
    {
        var request = ApiHelper.GetManagerRankingStats(DivisionId, RegionId, Criterion.Key);
        Load(View, request, data =>
        {
            var entries = RankingEntries.OfManagers(data.Managers, OwnTeamId);
            View.Show(entries, i => Visit(data.Managers[i].Team));
        });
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
