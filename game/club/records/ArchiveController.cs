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
    Routine? showing;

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
        await showing!.UntilEnded();
    }

    /// <summary>
    /// Shows the selected player and season. A request that is still running is cancelled, so that the last selection
    /// wins.
    /// </summary>
    void ShowSelection()
    {
        showing?.Stop();
        showing = Run(() =>
            Show(
                View.Player.SelectedIndex,
                matches.Seasons.ElementAtOrDefault(View.Season.SelectedIndex)?.Id ?? LatestSeason
            )
        );
    }

    async Task Show(int playerIndex, int season)
    {
        if (squad.ElementAtOrDefault(playerIndex) is not { } player)
            return;
        if (
            await Request(ApiHelper.GetPerformanceHistory(player.Id, season)) is not { } history
            || await Request(ApiHelper.GetPlayerStatistics(player.Id, PlayerFiguresOption.SeasonType, history.SeasonId))
                is not { } answer
        )
        {
            // select the player and season that are still shown, so that the manager can retry by selecting the new
            // ones again
            RestoreSelection();
            return;
        }
        bool isSame = (shownPlayerId, matches.SeasonId) == (player.Id, history.SeasonId);
        matches = history;
        shownPlayerId = player.Id;
        View.Season.Options = [.. history.Seasons.Select(one => one.Name)];
        RestoreSelection();
        View.Show(
            history.LeaguePerformances,
            history.OtherPerformances,
            Game.Manager.ClubId,
            match => Game.Go(new ToMatch(match.Id)),
            keepPlace: isSame
        );
        string listed = $"{history.LeaguePerformances.Count}";
        string onRecord = answer.Figures.Matches == listed ? "" : $", {listed} of them on record";
        View.Subtitle = $"{Format.Capitalized(answer.Figures.MatchesText)} in the league{onRecord}";
        var latest = new LatestMatches(history, player);
        View.Batting.Show(player, answer.Figures, latest.Runs);
        View.Bowling.Show(player, answer.Figures, latest.Wickets);
    }

    void RestoreSelection()
    {
        View.Player.SelectedIndex = IndexOf(shownPlayerId);
        View.Season.SelectedIndex = matches.Seasons.FindIndex(season => season.Id == matches.SeasonId);
    }

    int IndexOf(int playerId) => squad.FindIndex(player => player.Id == playerId);
}
