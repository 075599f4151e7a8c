namespace Vantrel.Game;

/// <summary>Which panel asks which question.</summary>
static class Prompts
{
    /// <summary>The panel for an event; null when it asks nothing, or nothing that the manager is shown.</summary>
    public static PromptPanel? For(MatchClient client, MatchEvent question) => question.event_type switch
    {
        "PLAYING_11_SELECTION" => new PlayingElevenPanel(client, question),
        "TOSS_SELECTION" => IsOurs(client, question) ? new TossPanel(client, question) : OpponentPanel.CallsToss(client, question),
        "TOSS_COIN_FLIP_ANIMATION" => new CoinFlipPanel(client, question),
        "INNING_SELECTION" => IsOurs(client, question) ? new InningsPanel(client, question) : OpponentPanel.ChoosesInnings(client, question),
        "OPPONENT_BATSMAN_SELECTION" or "OPPONENT_BOWLER_SELECTION" => OpponentPanel.Selects(client, question),
        "OPENERS_SELECTION" => PlayersPanel.Openers(client, question),
        // the last one goes in without a question
        "NEXT_BATSMAN_SELECTION" => client.match.getNextAvailableBatsmanRecords().Skip(1).Any() ? PlayersPanel.NextBatsman(client, question) : null,
        "BOWLER_SELECTION" => PlayersPanel.Bowler(client, question),
        "SELECT_AGGRESSION" => IsNewOver(question) ? new AggressionPanel(client, question) : null,
        "MATCH_END" => new ResultPanel(client, question),
        _ when question.runs == BallOutcome.Roulette && client.Wheel is { } wheel => new WheelPanel(client, question, wheel),
        _ => null,
    };

    /// <summary>What is answered to a question that the manager isn't shown.</summary>
    public static Bundle? Unasked(MatchClient client, MatchEvent question) =>
        question.event_type == "SELECT_AGGRESSION" ? AggressionPanel.Answer(client) : null;

    /// <summary>In the middle of an over the match goes on as it is; the strip below it is enough to change that.</summary>
    static bool IsNewOver(MatchEvent question) => question.default_choice_data.getInt("match_total_balls", 0) % 6 == 0;

    static bool IsOurs(MatchClient client, MatchEvent question) =>
        question.default_choice_data.getInt("team_id", client.match.home_team_id) == client.match.home_team_id;
}
