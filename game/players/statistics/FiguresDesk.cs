namespace Vantrel.Game;

/// <summary>
/// What a player has done in the season or competition of the manager's choice, on whatever page it is seen: his figures, and his matches one by one.
/// </summary>
sealed class FiguresDesk
{
    readonly BaseController page;
    readonly MatchList matches;
    readonly Action<PlayerStatistics, LatestMatches> show;
    readonly Dropdown[] seasons;
    PlayerProfileData data = new();
    MatchPerformanceData played = new();
    Routine? showing;

    /// <summary>The season whose figures are seen; -1: there are none yet.</summary>
    int shown = -1;

    /// <param name="show">Shows his figures.</param>
    /// <param name="seasons">Where the manager chooses; all tell the same.</param>
    public FiguresDesk(BaseController page, MatchList matches, Action<PlayerStatistics, LatestMatches> show, params Dropdown[] seasons)
    {
        (this.page, this.matches, this.show, this.seasons) = (page, matches, show, seasons);
        foreach (var season in seasons) season.Changed += Choose;
        matches.Kinds.Changed += _ => ShowMatches();
    }

    /// <summary>Whoever comes back to him sees the season that he has chosen.</summary>
    /// <returns>Done when his figures are seen, or can't be had.</returns>
    public Wait Open(PlayerProfileData data)
    {
        string? chosen = this.data.PlayerStatisticsOptions.ElementAtOrDefault(seasons[0].Chosen)?.Label;
        (this.data, shown) = (data, -1);
        foreach (var season in seasons)
            (season.Options, season.Active) = ([.. data.PlayerStatisticsOptions.Select(option => option.Label)], data.PlayerStatisticsOptions.Count > 0);
        Choose(Math.Max(0, data.PlayerStatisticsOptions.FindIndex(option => option.Label == chosen)));
        return showing!.Ended();
    }

    /// <summary>Whoever chooses quickly sees what he has chosen last.</summary>
    void Choose(int season)
    {
        showing?.Stop();
        showing = page.Run(() => Show(season));
    }

    async Task Show(int chosen)
    {
        Tell(chosen);
        if (data.PlayerStatisticsOptions.ElementAtOrDefault(chosen) is not { } option
            || await page.Request(ApiHelper.GetPlayerStatistics(data.Player.Id, option.ActionItemType, option.ActionId)) is not { } figures
            || await page.Request(ApiHelper.GetPerformanceHistory(data.Player.Id, SeasonOf(option))) is not { } played)
        {
            // he can choose it once more
            Tell(shown);
            return;
        }
        bool isSame = played.SeasonId == this.played.SeasonId;
        (this.played, shown) = (played, chosen);
        ShowMatches(keepPlace: isSame);
        show(figures.Statistics, new(played, data.Player));
    }

    /// <summary>0: his latest matches, whenever they were, go with any other choice.</summary>
    static int SeasonOf(PlayerStatisticsOption option) => option.ActionItemType == PlayerStatisticsOption.OfASeason ? option.ActionId : 0;

    void Tell(int chosen)
    {
        foreach (var season in seasons) season.Chosen = chosen;
    }

    void ShowMatches(bool keepPlace = false) => matches.Show(
        matches.Kinds.Chosen == 0 ? played.LeaguePerformances : played.OtherPerformances, data.Player.TeamId, match => page.Game.Go(new ToMatch(match.Id)),
        keepPlace);
}
