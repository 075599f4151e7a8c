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

    /// <summary>A four, a six or a wicket (7) is shouted out.</summary>
    public Wait ballEventAnimation(int runs_per_ball)
    {
        var (text, color, cheer) = runs_per_ball switch
        {
            4 => ("Four!", Palette.Blue, Sounds.CheerForFour),
            6 => ("Six!", Palette.Violet, Sounds.CheerForSix),
            _ => ("Wicket!", Palette.Red, Sounds.CheerForWicket),
        };
        game.playOneShot(cheer);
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
}
