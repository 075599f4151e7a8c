namespace Vantrel.Game;

/// <summary>Creates the panels that ask the questions of a match.</summary>
static class PromptFactory
{
    /// <summary>
    /// The panel for an event. Null if the event asks nothing, or if the manager needn't see the question.
    /// </summary>
    public static PromptPanel? Create(MatchClient client, MatchEvent question) =>
        question.EventType switch
        {
            EventKind.ChooseEleven => new PlayingElevenPanel(client, question),
            EventKind.CallToss => question.IsFor(client.OwnTeamId)
                ? new TossPanel(client, question)
                : OpponentDecisionPanel.ForToss(client, question),
            EventKind.CoinFlip => new CoinFlipPanel(client, question),
            EventKind.ChooseInnings => question.IsFor(client.OwnTeamId)
                ? new ChooseInningsPanel(client, question)
                : OpponentDecisionPanel.ForInnings(client, question),
            EventKind.OpponentChoosesBatsman or EventKind.OpponentChoosesBowler => OpponentDecisionPanel.ForSelection(
                client,
                question
            ),
            EventKind.ChooseOpeners => PlayersPanel.Openers(client, question),
            // the last batsman goes in without a question
            EventKind.ChooseBatsman => client.Match.WaitingBatsmen().Skip(1).Any()
                ? PlayersPanel.NextBatsman(client, question)
                : null,
            EventKind.ChooseBowler when client.Match.Type == Match.Aimed => new OverPlanPanel(client, question),
            EventKind.ChooseShot => new ShotPanel(client, question),
            EventKind.ChooseBowler => PlayersPanel.Bowler(client, question),
            // in the middle of an over, the manager isn't interrupted: the level can be changed in the strip below the
            // match
            EventKind.ChooseAggression => Tactics.IsForNewOver(question) && !client.IsOpponentPowerplay
                ? new AggressionPanel(client, question)
                : null,
            EventKind.MatchEnd => new ResultPanel(client, question),
            _ when question.Runs == BallOutcome.Roulette && client.Wheel is { } wheel => new WheelPanel(
                client,
                question,
                wheel
            ),
            _ => null,
        };

    /// <summary>The answer to a question that isn't shown to the manager.</summary>
    public static NamedValues? DefaultAnswer(MatchClient client, MatchEvent question) =>
        question.EventType == EventKind.ChooseAggression ? AggressionPanel.CreateAnswer(client) : null;
}
