/*
 * Fills the two top player cards and the ranking tab of the league page. WireBest runs once at the
 * start, while LoadBest and ShowPerformers run after each render of a joined league, as they need
 * the page's league ID and seasons. Choosing another kind or season only repeats ShowPerformers.
 */
namespace Vantrel.Game;

/// <summary>Shows the best players of the league.</summary>
public sealed partial class LeagueController
{
    /// <summary>The requests for the rankings, in the order of <see cref="PerformanceKind.All"/>.</summary>
    static readonly Func<int, int, ApiRequest<LeagueTopPerformersData>>[] performanceRequests =
    [
        ApiHelper.GetMostRuns,
        ApiHelper.GetBestBattingAverages,
        ApiHelper.GetHighestScores,
        ApiHelper.GetMostWickets,
        ApiHelper.GetBestBowlingAverages,
        ApiHelper.GetBestBowlingFigures,
        ApiHelper.GetBestEconomyRates,
    ];

    /// <summary>
    /// Index into performanceRequests, so it must stay from 0 to 6; 3 requests the most wickets,
    /// for example. It outlives reloads of the page, which keeps the manager's choice.
    /// </summary>
    int performanceIndex;

    void WireBest()
    {
        performanceIndex = Args.PerformanceIndex;
        View.TopPlayers.KindChosen += kind =>
        {
            performanceIndex = kind;
            ShowPerformers();
        };
        View.TopPlayers.Season.Changed += _ => ShowPerformers();
        View.TopPlayers.PlayerChosen += player => Game.Go(new ToPlayer(player.PlayerId));
        Wire(View.AllStars.HelpButton, new ToGameManualCategory(ManualTopic.League));
        View.AllStars.PlayButton.Pressed = () =>
            Game.Go(new ToChallenge(page.League.AllStarTeam.Id, "All_Star_Instant", "challenge_from_league_all_star"));
    }

    async Task LoadBest()
    {
        int league = page.League.Id;
        int season = page.Seasons.FirstOrDefault()?.Id ?? 0;
        var batting = await Request(ApiHelper.GetMostRuns(league, season), quiet: true);
        var bowling = await Request(ApiHelper.GetMostWickets(league, season), quiet: true);
        // A request without a result or an empty ranking gives null here, which LinkToPlayer turns
        // into a disabled card.
        var batter = batting?.Players.FirstOrDefault();
        var bowler = bowling?.Players.FirstOrDefault();
        View.ShowBest(batter, bowler);
        LinkToPlayer(View.TopBatter, batter);
        LinkToPlayer(View.TopBowler, bowler);
    }

    void LinkToPlayer(TopPlayerCard card, PlayerFiguresRow? player)
    {
        int id = player?.PlayerId ?? 0;
        card.Enabled = id > 0;
        // Assigned rather than added, so a reload replaces the link to the previous player.
        card.Pressed = () => Game.Go(new ToPlayer(id));
    }

    void ShowPerformers()
    {
        // leagues of new managers have no list of seasons: -1 requests the current one
        int season = page.Seasons.ElementAtOrDefault(View.TopPlayers.Season.SelectedIndex)?.Id ?? -1;
        // Copied so that the answer is shown as the kind it was requested for, even if the manager
        // picks another one meanwhile.
        int kind = performanceIndex;
        Load(View.Tabs[LeagueView.PlayersTab], performanceRequests[kind](page.League.Id, season), data =>
            View.TopPlayers.Show(kind, data.Players, Game.Manager.TeamName)
        );
    }
}
