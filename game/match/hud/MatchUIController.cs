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
        view.Overs.Show(CurrentOver(match).Select(ball => ball.getSummaryRepresentation() ?? ""));
        view.Overs.Duel = match.getOnstrikeBatsmanBattingRecord() is { } batsman && match.getCurrentlyBowlingPlayersMatchBowlingRecords() is { } bowler
            ? $"{bowler.getLastName()} to {batsman.getLastName()}" : "";
        view.Cards.Show(match);
    }

    static IEnumerable<MatchEvent> CurrentOver(Match match) => match.events
        .Skip(match.events.FindLastIndex(step => step.event_type is "pre_over" or "pre_innings") + 1)
        .Where(step => step.IsBall() || step.event_type == "wide");

    /// <summary>What is said of an event; the last words stay while nothing new is said.</summary>
    public void showLastEventCommentary(MatchEvent match_event)
    {
        if (match_event.commentary != "") view.Cards.Commentary = match_event.getCommentaryText();
    }

    /// <summary>A four, a six or a wicket is shouted out.</summary>
    public Wait ballEventAnimation(MatchEvent ball)
    {
        var (text, color) = (ball.event_type, ball.runs) switch
        {
            ("out", _) => (ball.mode_of_dismissal switch { "BOWLED" => "Bowled!", "LBW" => "LBW!", "CAUGHT" or "CAUGHT_BEHIND" => "Caught!", _ => "Wicket!" }, Palette.Red),
            (_, 6) => ("Six!", Palette.Violet),
            _ => ("Four!", Palette.Blue),
        };
        return Shout.Over(view.StadiumContainer, text, color).Ended();
    }

    /// <summary>A fifty, a hundred or a haul of wickets.</summary>
    public Wait milestoneAnimation(Match match, MatchEvent match_event) => Shout.Over(
        view.StadiumContainer, match_event.event_type switch { "fifty" => "Fifty!", "century" => "Century!", _ => "Wickets!" }, Palette.Gold).Ended();

    /// <summary>Both clubs are introduced.</summary>
    public async Task matchTeamsIntroAnimation(Match match)
    {
        updateHeader(match);
        await Shout.Over(view.StadiumContainer, "Match day", Palette.Lime).Ended();
    }

    /// <summary>Somebody comes in to bat or to bowl.</summary>
    public Task displayPlayerIntroAnimation(Match match, MatchEvent match_event)
    {
        const float SeenFor = 1.1f;
        bool bowls = match_event.event_type == "new_bowler", ours = match.getCurrentInnings().is_home_team != bowls;
        int id = bowls ? match_event.bowler_id : match_event.batsman_id;
        var player = (ours ? match.user_player_id_model_dictionary : match.opponent_player_id_model_dictionary).GetValueOrDefault(id);
        if (player == null) return Task.CompletedTask;
        var shirt = new JerseyView(PlayAreaController.Kit(ours ? match.home_team_jersey_type : match.away_team_jersey_type), 76, $"{player.jersey_number}");
        return MatchBanner.Show(view.StadiumContainer, shirt, player.name, bowls ? player.bowling_style : $"{player.batting_style} batter", SeenFor);
    }

    /// <summary>What the over has brought.</summary>
    public Task displayOverEndPanel(Match match)
    {
        const float SeenFor = 1.5f;
        var innings = match.getCurrentInnings();
        var over = innings.over_data[^1];
        return MatchBanner.Show(
            view.StadiumContainer, new Medal(Icon.Cricket, Palette.Blue, 64), $"End of over {over.over_no}",
            $"{over.runs} {(over.runs == 1 ? "run" : "runs")}{over.wickets switch { 0 => "", 1 => ", a wicket", _ => $", {over.wickets} wickets" }}",
            SeenFor, new Label($"{innings.total_runs}/{innings.total_wickets}", Letter.SmallScore));
    }

    /// <summary>What the match has brought the manager, above its ground. From there he goes on.</summary>
    public void matchSummary(MatchSummeryData match_summary_data, MatchViewPage match_data) => game.openPopup("MatchSummaryPage", new()
    {
        int_vals = { ["id"] = match_data.match.id, ["count_of_completed_f5_pool_matches"] = match_data.count_of_completed_f5_pool_matches },
        string_vals = { ["match_summary_data"] = match_summary_data.encodeToJSON() },
        bool_vals = { ["is_f5_match_summary"] = true },
    });
}
