namespace Vantrel.Game;

/// <summary>Shows that the opponent is deciding something, and then the decision.</summary>
/// <param name="waitingText">Shown while the opponent is deciding.</param>
/// <param name="decisionText">Shown afterwards. Empty if the decision isn't announced.</param>
sealed class OpponentDecisionPanel(
    MatchClient client,
    MatchEvent question,
    string waitingText,
    string decisionText,
    NamedValues choice
) : PromptPanel(client, question)
{
    const int MaxSeconds = 2;

    /// <summary>
    /// How many seconds the opponent seems to spend thinking. In a match that simulates a live opponent, this is as
    /// long as a person may take. Otherwise, the panel is only shown for long enough to be read.
    /// </summary>
    float Seconds { get; init; } =
        client.Match.SimulatesLiveOpponent ? question.TimeAllocated : Math.Min(question.TimeAllocated, MaxSeconds);

    /// <summary>How many seconds the decision is shown.</summary>
    float ResultSeconds
    {
        get
        {
            if (decisionText == "")
                return 0;
            return Match.SimulatesLiveOpponent ? 2 : 1;
        }
    }

    readonly Label message = new(waitingText, TextStyles.BigTitle) { Align = .5f, Height = 60 };

    protected override string Title => Client.Opponent.Name;
    protected override string Note => Client.Opponent.ManagerName;
    protected override int? TimeLimit => null;
    protected override NamedValues Choice => choice;

    protected override Node[] BuildBody() => [new ClubCrest(Client.Opponent.Logo, 190) { Height = 210 }, message];

    protected override void OnStart()
    {
        base.OnStart();
        Run(ShowDecision);
    }

    async Task ShowDecision()
    {
        await WaitSeconds(Seconds);
        if (decisionText != "")
            message.Text = decisionText;
        await WaitSeconds(ResultSeconds);
        Decide();
    }

    /// <summary>
    /// Waits for some seconds, or for half as long if the manager watches at double speed. Other panels ignore the
    /// speed, to give the manager time to answer, but this one asks nothing.
    /// </summary>
    Wait WaitSeconds(float seconds) => Screen!.Time.Seconds(seconds / Client.Speed.Factor);

    public static OpponentDecisionPanel ForToss(MatchClient client, MatchEvent question)
    {
        int call = TossCall.ReadProposal(question);
        return new(
            client,
            question,
            "They're calling the toss",
            $"They called {CoinFace.GetName(call).ToLowerInvariant()}",
            TossCall.CreateAnswer(call)
        );
    }

    public static OpponentDecisionPanel ForInnings(MatchClient client, MatchEvent question)
    {
        // in matches in which every ball is aimed, the opponent always bats first
        bool isManagerFirst = client.Match.Type != Match.Aimed && client.Game.Dice.Chance(.5f);
        return new(
            client,
            question,
            "They're choosing",
            isManagerFirst ? "They've chosen to bowl" : "They've chosen to bat",
            FirstToBat.CreateAnswer(isManagerFirst)
        );
    }

    /// <summary>
    /// Pretends that the opponent takes a moment to choose players. Null if the match doesn't simulate a live opponent.
    /// </summary>
    public static OpponentDecisionPanel? ForSelection(MatchClient client, MatchEvent question)
    {
        if (!client.Match.SimulatesLiveOpponent)
            return null;
        bool isFirstBall = client.Match.GetCurrentInnings().TotalBalls == 0;
        string selection = question.EventType switch
        {
            EventKind.OpponentChoosesBowler => "a bowler",
            _ when isFirstBall => "their openers",
            _ => "the next batsman",
        };
        return new(client, question, $"They're choosing {selection}", "", new())
        {
            Seconds = client.Game.Dice.Next(1, 3),
        };
    }
}
