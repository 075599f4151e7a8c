namespace Vantrel.Game;

/// <summary>Creates the panels that ask the questions of a match.</summary>
static class PromptFactory
{
    /// <summary>
    /// The panel for an event. Null if the event asks nothing, or if the manager needn't see the question.
    /// </summary>
    public static PromptPanel? Create(MatchClient client, MatchEvent question)
    {
        if (question.Runs == BallOutcome.Roulette && client.Wheel != null)
            return new WheelPanel(client, question, client.Wheel);
        bool isForManager = question.IsFor(client.OwnTeamId);
        bool isAimed = client.Match.Type == Match.Aimed;
        return question.EventType switch
        {
            EventKind.ChooseEleven => new PlayingElevenPanel(client, question),
            EventKind.CallToss when isForManager => new TossPanel(client, question),
            EventKind.CallToss => OpponentDecisionPanel.ForToss(client, question),
            EventKind.CoinFlip => new CoinFlipPanel(client, question),
            EventKind.ChooseInnings when isForManager => new ChooseInningsPanel(client, question),
            EventKind.ChooseInnings => OpponentDecisionPanel.ForInnings(client, question),
            EventKind.OpponentChoosesBatsman => OpponentDecisionPanel.ForSelection(client, question),
            EventKind.OpponentChoosesBowler => OpponentDecisionPanel.ForSelection(client, question),
            EventKind.ChooseOpeners => PlayersPanel.ForOpeners(client, question),
            EventKind.ChooseBatsman when !IsLastBatsman(client) => PlayersPanel.ForNextBatsman(client, question),
            EventKind.ChooseBowler when isAimed => new OverPlanPanel(client, question),
            EventKind.ChooseBowler => PlayersPanel.ForBowler(client, question),
            EventKind.ChooseShot => new ShotPanel(client, question),
            EventKind.ChooseAggression when MustAskForLevel(client, question) => new AggressionPanel(client, question),
            EventKind.MatchEnd => new ResultPanel(client, question),
            _ => null,
        };
    }

    /// <summary>Whether only one batsman is waiting. He goes in without a question.</summary>
    static bool IsLastBatsman(MatchClient client) => client.Match.FindWaitingBatsmen().Count <= 1;

    /// <summary>
    /// Whether to ask for the aggression level. In the middle of an over, the manager isn't interrupted: the level can
    /// be changed in the strip below the match.
    /// </summary>
    static bool MustAskForLevel(MatchClient client, MatchEvent question) =>
        Tactics.IsForNewOver(question) && !client.IsOpponentPowerplay;

    /// <summary>The answer to a question that isn't shown to the manager.</summary>
    public static NamedValues? CreateDefaultAnswer(MatchClient client, MatchEvent question) =>
        question.EventType == EventKind.ChooseAggression ? AggressionPanel.CreateAnswer(client) : null;
}
