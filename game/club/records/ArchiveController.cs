namespace Vantrel.Game;

/// <summary>The archive of how the club's players have performed in each match, for members only. Others are led to the member features.</summary>
[Page("PerformanceArchivePage", "Archive", Icon.Archive)]
public sealed record ToPerformanceArchive : Route
{
    protected internal override Route For(GameManager game) => game.Manager.IsMember ? this : new ToMemberFeatures(0, "Performance_archive");
}

public sealed class ArchiveController : BaseController<ArchiveView, ToPerformanceArchive>
{
    /// <summary>Asks for the player's latest season, which the response then names.</summary>
    const int Present = -1;

    List<Player> squad = [];
    MatchPerformanceData matches = new();
    Routine? showing;

    /// <summary>The ID of the player whose figures are shown, or 0 before any have been loaded.</summary>
    int shown;

    protected override void Start()
    {
        View.Player.Changed += _ => Choose();
        View.Season.Changed += _ => Choose();
        FollowOwn(() => Load(View, ApiHelper.PlayerListPageUrl(0), _ => { }, complete: Open));
    }

    /// <summary>Shows the squad. If the page is loaded again, the selected player and season are kept.</summary>
    async Task Open(PlayerListPage data)
    {
        int chosen = squad.ElementAtOrDefault(View.Player.Chosen)?.Id ?? 0;
        squad = data.Players;
        View.Player.Options = [.. squad.Select(player => player.Name)];
        View.Player.Chosen = Math.Max(0, PlaceOf(chosen));
        if (squad.Count == 0) return;
        Choose();
        await showing!.Ended();
    }

    /// <summary>Shows the selected player and season. A request that is still running is cancelled, so that the last selection wins.</summary>
    void Choose()
    {
        showing?.Stop();
        showing = Run(() => Show(View.Player.Chosen, matches.Seasons.ElementAtOrDefault(View.Season.Chosen)?.Id ?? Present));
    }

    async Task Show(int chosen, int season)
    {
        if (squad.ElementAtOrDefault(chosen) is not { } player) return;
        if (await Request(ApiHelper.GetPerformanceHistory(player.Id, season)) is not { } played
            || await Request(ApiHelper.GetPlayerStatistics(player.Id, PlayerStatisticsOption.OfASeason, played.SeasonId)) is not { } answer)
        {
            // selects what is still shown, so that the manager can try again
            NameShown();
            return;
        }
        bool isSame = (shown, matches.SeasonId) == (player.Id, played.SeasonId);
        (matches, shown) = (played, player.Id);
        View.Season.Options = [.. played.Seasons.Select(one => one.Name)];
        NameShown();
        View.Show(played.LeaguePerformances, played.OtherPerformances, Game.Manager.ClubId, match => Game.Go(new ToMatch(match.Id)), keepPlace: isSame);
        string listed = $"{played.LeaguePerformances.Count}", onRecord = answer.Statistics.Matches == listed ? "" : $", {listed} on record";
        View.Note = $"{Format.Capitalized(answer.Statistics.InMatches)} in the league{onRecord}";
        var latest = new LatestMatches(played, player);
        View.Batting.Show(player, answer.Statistics, latest.Runs);
        View.Bowling.Show(player, answer.Statistics, latest.Wickets);
    }

    void NameShown() => (View.Player.Chosen, View.Season.Chosen) = (PlaceOf(shown), matches.Seasons.FindIndex(season => season.Id == matches.SeasonId));

    int PlaceOf(int playerId) => squad.FindIndex(player => player.Id == playerId);
}
