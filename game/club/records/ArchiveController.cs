namespace Vantrel.Game;

/// <summary>The archive of how the club's players have performed in each match, for members only. Others are led to the member features.</summary>
[Page("PerformanceArchivePage", "Archive", Icon.Archive)]
public sealed record ToPerformanceArchive : Route
{
    protected internal override Route Resolve(GameManager game) => game.Manager.IsMember ? this : new ToMemberFeatures(0, "Performance_archive");
}

public sealed class ArchiveController : BaseController<ArchiveView, ToPerformanceArchive>
{
    /// <summary>Asks for the player's latest season, which the response then names.</summary>
    const int LatestSeason = -1;

    List<Player> squad = [];
    MatchPerformanceData matches = new();
    Routine? showing;

    /// <summary>The ID of the player whose figures are shown, or 0 before any have been loaded.</summary>
    int shownPlayerId;

    protected override void OnStart()
    {
        View.Player.Changed += _ => ShowSelection();
        View.Season.Changed += _ => ShowSelection();
        AutoRefresh(() => Load(View, ApiHelper.GetPlayerList(0), _ => { }, complete: ShowSquad));
    }

    /// <summary>Shows the squad. If the page is loaded again, the selected player and season are kept.</summary>
    async Task ShowSquad(PlayerListPage data)
    {
        int chosen = squad.ElementAtOrDefault(View.Player.SelectedIndex)?.Id ?? 0;
        squad = data.Players;
        View.Player.Options = [.. squad.Select(player => player.Name)];
        View.Player.SelectedIndex = Math.Max(0, IndexOf(chosen));
        if (squad.Count == 0) return;
        ShowSelection();
        await showing!.UntilEnded();
    }

    /// <summary>Shows the selected player and season. A request that is still running is cancelled, so that the last selection wins.</summary>
    void ShowSelection()
    {
        showing?.Stop();
        showing = Run(() => Show(View.Player.SelectedIndex, matches.Seasons.ElementAtOrDefault(View.Season.SelectedIndex)?.Id ?? LatestSeason));
    }

    async Task Show(int chosen, int season)
    {
        if (squad.ElementAtOrDefault(chosen) is not { } player) return;
        if (await Request(ApiHelper.GetPerformanceHistory(player.Id, season)) is not { } played
            || await Request(ApiHelper.GetPlayerStatistics(player.Id, PlayerStatisticsOption.SeasonType, played.SeasonId)) is not { } answer)
        {
            // selects what is still shown, so that the manager can try again
            RestoreSelection();
            return;
        }
        bool isSame = (shownPlayerId, matches.SeasonId) == (player.Id, played.SeasonId);
        (matches, shownPlayerId) = (played, player.Id);
        View.Season.Options = [.. played.Seasons.Select(one => one.Name)];
        RestoreSelection();
        View.Show(played.LeaguePerformances, played.OtherPerformances, Game.Manager.ClubId, match => Game.Go(new ToMatch(match.Id)), keepPlace: isSame);
        string listed = $"{played.LeaguePerformances.Count}", onRecord = answer.Statistics.Matches == listed ? "" : $", {listed} on record";
        View.Subtitle = $"{Format.Capitalized(answer.Statistics.MatchesText)} in the league{onRecord}";
        var latest = new LatestMatches(played, player);
        View.Batting.Show(player, answer.Statistics, latest.Runs);
        View.Bowling.Show(player, answer.Statistics, latest.Wickets);
    }

    void RestoreSelection() =>
        (View.Player.SelectedIndex, View.Season.SelectedIndex) = (IndexOf(shownPlayerId), matches.Seasons.FindIndex(season => season.Id == matches.SeasonId));

    int IndexOf(int playerId) => squad.FindIndex(player => player.Id == playerId);
}
