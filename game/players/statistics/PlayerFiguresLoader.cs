namespace Vantrel.Game;

/// <summary>
/// Loads a player's statistics and matches for the season or competition that the manager selects. Can be used by any
/// page that shows them.
/// </summary>
sealed class PlayerFiguresLoader
{
    readonly BaseController page;
    readonly PlayerMatchList matches;
    readonly Action<PlayerFigures, LatestMatches> show;
    readonly Dropdown[] seasonPickers;
    PlayerProfileData data = new();
    MatchPerformanceData performances = new();
    Routine? loading;

    /// <summary>The index of the option whose statistics are shown; -1 if there are none yet.</summary>
    int shownOption = -1;

    /// <param name="show">Called with the player's statistics and latest matches when they have been loaded.</param>
    /// <param name="seasons">The dropdowns in which the manager selects a season. All of them show the same
    /// selection.</param>
    public PlayerFiguresLoader(
        BaseController page,
        PlayerMatchList matches,
        Action<PlayerFigures, LatestMatches> show,
        params Dropdown[] seasons
    )
    {
        this.page = page;
        this.matches = matches;
        this.show = show;
        seasonPickers = seasons;
        foreach (var picker in seasons)
            picker.Changed += SelectSeason;
        matches.KindPicker.Changed += _ => ShowMatches();
    }

    /// <summary>
    /// Shows a player's statistics. Keeps the selected season if he has statistics for it, and otherwise selects the
    /// first in the list.
    /// </summary>
    /// <returns>Completes when the figures are shown, or couldn't be loaded.</returns>
    public Wait LoadPlayer(PlayerProfileData data)
    {
        string? selectedLabel = this.data.FiguresOptions.ElementAtOrDefault(seasonPickers[0].SelectedIndex)?.Label;
        this.data = data;
        shownOption = -1;
        foreach (var picker in seasonPickers)
        {
            picker.Options = [.. data.FiguresOptions.Select(option => option.Label)];
            picker.Active = data.FiguresOptions.Count > 0;
        }
        // starts loading the season
        SelectSeason(Math.Max(0, data.FiguresOptions.FindIndex(option => option.Label == selectedLabel)));
        return loading!.UntilEnded();
    }

    /// <summary>
    /// Loads and shows a season's statistics. Cancels a load that is still running, so that the last selection wins.
    /// </summary>
    void SelectSeason(int index)
    {
        loading?.Stop();
        loading = page.Run(() => LoadSeason(index));
    }

    async Task LoadSeason(int index)
    {
        ShowSelection(index);
        var season = await RequestSeason(index);
        if (season == null)
        {
            // select the season that is still shown, so that the manager can retry by choosing the failed one again
            ShowSelection(shownOption);
            return;
        }
        var (newFigures, newPerformances) = season.Value;
        bool isSameSeason = newPerformances.SeasonId == performances.SeasonId;
        performances = newPerformances;
        shownOption = index;
        ShowMatches(keepPlace: isSameSeason);
        show(newFigures, new(performances, data.Player));
    }

    /// <summary>
    /// Returns the player's statistics and matches for the option with the given index; null if they couldn't be
    /// loaded.
    /// </summary>
    async Task<(PlayerFigures Figures, MatchPerformanceData Performances)?> RequestSeason(int index)
    {
        if (data.FiguresOptions.ElementAtOrDefault(index) is not { } option)
            return null;
        var statisticsRequest = ApiHelper.GetPlayerStatistics(data.Player.Id, option.Type, option.SeasonId);
        if (await page.Request(statisticsRequest) is not { } statistics)
            return null;
        var matchesRequest = ApiHelper.GetPerformanceHistory(data.Player.Id, GetSeasonId(option));
        if (await page.Request(matchesRequest) is not { } matches)
            return null;
        return (statistics.Figures, matches);
    }

    /// <summary>
    /// The ID of the option's season, or 0 if the option isn't a season. The server then returns the latest matches of
    /// any season.
    /// </summary>
    static int GetSeasonId(PlayerFiguresOption option) =>
        option.Type == PlayerFiguresOption.SeasonType ? option.SeasonId : 0;

    void ShowSelection(int index)
    {
        foreach (var picker in seasonPickers)
            picker.SelectedIndex = index;
    }

    void ShowMatches(bool keepPlace = false) =>
        matches.Show(
            matches.ShowsLeagueMatches ? performances.LeaguePerformances : performances.OtherPerformances,
            data.Player.TeamId,
            match => page.Game.Go(new ToMatch(match.Id)),
            keepPlace
        );
}
