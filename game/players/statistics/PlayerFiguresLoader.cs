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
    readonly Dropdown[] seasons;
    PlayerProfileData data = new();
    MatchPerformanceData played = new();
    Routine? showing;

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
        this.seasons = seasons;
        foreach (var season in seasons)
            season.Changed += SelectSeason;
        matches.KindPicker.Changed += _ => ShowMatches();
    }

    /// <summary>
    /// Shows a player's statistics. Keeps the selected season if he has statistics for it, and otherwise selects the
    /// first in the list.
    /// </summary>
    /// <returns>Completes when the figures are shown, or couldn't be loaded.</returns>
    public Wait LoadPlayer(PlayerProfileData data)
    {
        string? chosen = this.data.FiguresOptions.ElementAtOrDefault(seasons[0].SelectedIndex)?.Label;
        this.data = data;
        shownOption = -1;
        foreach (var season in seasons)
        {
            season.Options = [.. data.FiguresOptions.Select(option => option.Label)];
            season.Active = data.FiguresOptions.Count > 0;
        }
        SelectSeason(Math.Max(0, data.FiguresOptions.FindIndex(option => option.Label == chosen)));
        return showing!.UntilEnded();
    }

    /// <summary>
    /// Loads and shows a season's statistics. Cancels a load that is still running, so that the last selection wins.
    /// </summary>
    void SelectSeason(int season)
    {
        showing?.Stop();
        showing = page.Run(() => LoadSeason(season));
    }

    async Task LoadSeason(int chosen)
    {
        ShowSelection(chosen);
        if (
            data.FiguresOptions.ElementAtOrDefault(chosen) is not { } option
            || await page.Request(ApiHelper.GetPlayerStatistics(data.Player.Id, option.Type, option.SeasonId))
                is not { } figures
            || await page.Request(ApiHelper.GetPerformanceHistory(data.Player.Id, SeasonIdOf(option))) is not { } played
        )
        {
            // select the season that is still shown, so that the manager can retry by choosing the failed one again
            ShowSelection(shownOption);
            return;
        }
        bool isSame = played.SeasonId == this.played.SeasonId;
        this.played = played;
        shownOption = chosen;
        ShowMatches(keepPlace: isSame);
        show(figures.Figures, new(played, data.Player));
    }

    /// <summary>
    /// The ID of the option's season, or 0 if the option isn't a season. The server then returns the latest matches of
    /// any season.
    /// </summary>
    static int SeasonIdOf(PlayerFiguresOption option) =>
        option.Type == PlayerFiguresOption.SeasonType ? option.SeasonId : 0;

    void ShowSelection(int chosen)
    {
        foreach (var season in seasons)
            season.SelectedIndex = chosen;
    }

    void ShowMatches(bool keepPlace = false) =>
        matches.Show(
            matches.KindPicker.SelectedIndex == 0 ? played.LeaguePerformances : played.OtherPerformances,
            data.Player.TeamId,
            match => page.Game.Go(new ToMatch(match.Id)),
            keepPlace
        );
}
