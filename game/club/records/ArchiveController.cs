namespace Vantrel.Game;

/// <summary>
/// Shows how the club's players performed in each match. Only members have this archive. Other managers see the page
/// about member features instead.
/// </summary>
[Page("PerformanceArchivePage", "Archive", Icon.Archive)]
public sealed record ToPerformanceArchive : Route
{
    protected internal override Route Resolve(GameManager game) =>
        game.Manager.IsMember ? this : new ToMemberFeatures(0, "Performance_archive");
}

public sealed class ArchiveController : BaseController<ArchiveView, ToPerformanceArchive>
{
    /// <summary>The season ID that requests a player's latest season. The response says which season that is.</summary>
    const int LatestSeason = -1;

    List<Player> squad = [];
    MatchPerformanceData matches = new();
    Routine? showRoutine;

    /// <summary>The ID of the player whose statistics are shown, or 0 before any have been loaded.</summary>
    int shownPlayerId;

    protected override void OnStart()
    {
        View.Player.Changed += _ => ShowSelection();
        View.Season.Changed += _ => ShowSelection();
        AutoRefresh(() => Load(View, ApiHelper.GetPlayerList(0), _ => { }, complete: ShowSquad));
    }

    /// <summary>Shows the squad. Reloading the page keeps the selected player and season.</summary>
    async Task ShowSquad(PlayerListPage data)
    {
        int selectedId = squad.ElementAtOrDefault(View.Player.SelectedIndex)?.Id ?? 0;
        squad = data.Players;
        View.Player.Options = [.. squad.Select(player => player.Name)];
        View.Player.SelectedIndex = Math.Max(0, IndexOf(selectedId));
        if (squad.Count == 0)
            return;
        ShowSelection();
        await showRoutine!.UntilEnded();
    }

    /// <summary>
    /// Shows the selected player and season. A request that is still running is cancelled, so that the last selection
    /// wins.
    /// </summary>
    void ShowSelection()
    {
        showRoutine?.Stop();
        showRoutine = Run(() =>
        {
            int seasonId = matches.Seasons.ElementAtOrDefault(View.Season.SelectedIndex)?.Id ?? LatestSeason;
            return LoadPerformances(View.Player.SelectedIndex, seasonId);
        });
    }

    async Task LoadPerformances(int playerIndex, int seasonId)
    {
        if (squad.ElementAtOrDefault(playerIndex) is not { } player)
            return;
        if (await Request(ApiHelper.GetPerformanceHistory(player.Id, seasonId)) is not { } history)
        {
            RestoreSelection();
            return;
        }
        // if the latest season was requested, only the answer says which one that is
        var request = ApiHelper.GetPlayerStatistics(player.Id, PlayerFiguresOption.SeasonType, history.SeasonId);
        if (await Request(request) is not { } statistics)
        {
            RestoreSelection();
            return;
        }
        Show(player, history, statistics.Figures);
    }

    void Show(Player player, MatchPerformanceData history, PlayerFigures figures)
    {
        bool isRefresh = player.Id == shownPlayerId && history.SeasonId == matches.SeasonId;
        matches = history;
        shownPlayerId = player.Id;
        View.Season.Options = [.. history.Seasons.Select(season => season.Name)];
        RestoreSelection();
        View.Show(
            history.LeaguePerformances,
            history.OtherPerformances,
            Game.Manager.ClubId,
            match => Game.Go(new ToMatch(match.Id)),
            keepPlace: isRefresh
        );
        View.Subtitle = DescribeMatches(figures, history.LeaguePerformances.Count);
        var latestMatches = new LatestMatches(history, player);
        View.Batting.Show(player, figures, latestMatches.Runs);
        View.Bowling.Show(player, figures, latestMatches.Wickets);
    }

    /// <summary>
    /// Describes how many league matches the player has played, and how many are listed if that differs, because old
    /// matches are deleted.
    /// </summary>
    static string DescribeMatches(PlayerFigures figures, int listedCount)
    {
        string onRecord = figures.Matches == $"{listedCount}" ? "" : $", {listedCount} of them on record";
        return $"{Format.Capitalized(figures.MatchesText)} in the league{onRecord}";
    }

    /// <summary>
    /// Selects the player and season that are shown. After a failed request, the manager can then retry by selecting
    /// the new ones again.
    /// </summary>
    void RestoreSelection()
    {
        View.Player.SelectedIndex = IndexOf(shownPlayerId);
        View.Season.SelectedIndex = matches.Seasons.FindIndex(season => season.Id == matches.SeasonId);
    }

    int IndexOf(int playerId) => squad.FindIndex(player => player.Id == playerId);
}
