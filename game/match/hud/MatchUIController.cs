namespace Vantrel.Game;

/// <summary>
/// All that is told of a match around its ground. It owns no figures: the driver calls it when something has been seen,
/// and never before, so that no number is ahead of the picture.
/// </summary>
public sealed partial class MatchUIController(MatchView view, GameManager game, MatchSpeed speed)
{
    /// <summary>Score, overs, and the players' cards, as they stand now.</summary>
    public void updateHeader(Match match)
    {
        view.Header.Show(match);
        renderCurrentOverBalls(match);
        renderRunrate(match);
        view.PowerPlay.Active = match.getCurrentInnings().powerplay_start;
        view.Cards.Show(match);
    }

    void renderCurrentOverBalls(Match match)
    {
        var steps = match.events.Skip(match.events.FindLastIndex(step => step.event_type is "pre_over" or "pre_innings") + 1).ToArray();
        int over = (match.getCurrentInnings().total_balls - steps.Count(step => step.IsBall())) / 6 + 1;
        view.Overs.Over = $"Over {over} of {match.total_overs}";
        view.Overs.Duel = match.getOnstrikeBatsmanBattingRecord() is { } batsman && match.getCurrentlyBowlingPlayersMatchBowlingRecords() is { } bowler
            ? (bowler.getLastName(), batsman.getLastName()) : ("", "");
        view.Overs.Show([.. steps.Where(step => step.IsDelivery()).Select(BallMark.Of)]);
    }

    /// <summary>Nobody has a rate before the first run; and nothing is needed when there is no ball left.</summary>
    void renderRunrate(Match match)
    {
        var innings = match.getCurrentInnings();
        int balls = match.total_overs * 6;
        view.Commentary.ShowRates(
            innings.total_runs > 0 ? AppHelper.calculateCurrentRunRate(innings.total_runs, innings.total_balls) : "",
            innings.number == 2 && innings.total_balls < balls
                ? AppHelper.calculateRequriredRunRate(match.first_innings.total_runs, balls, innings.total_runs, innings.total_balls) : "");
    }

    /// <summary>What is said of an event; the last words stay while nothing new is said.</summary>
    public void showLastEventCommentary(Match match, MatchEvent match_event)
    {
        if (Commentary.Of(match, match_event) is { Length: > 0 } text) view.Commentary.Say(text, match_event);
    }

    /// <summary>What the match has brought the manager, above its ground. From there he goes on.</summary>
    public void matchSummary(MatchSummeryData match_summary_data, MatchViewPage match_data) => game.openPopup("MatchSummaryPage", new()
    {
        int_vals = { ["id"] = match_data.match.id, ["count_of_completed_f5_pool_matches"] = match_data.count_of_completed_f5_pool_matches },
        string_vals = { ["match_summary_data"] = match_summary_data.encodeToJSON() },
        bool_vals = { ["is_f5_match_summary"] = true },
    });
}
