namespace Vantrel.Game;

/// <summary>
/// One of a new manager's first matches: the opponent has already batted, and the manager's team chases. The manager
/// faces some of the balls; the others pass quickly, and can be skipped.
/// </summary>
public sealed class ChaseMatch : LocalMatch
{
    const float QuickSpeed = 4;

    readonly MatchView view;
    readonly OverTimeline timeline = new() { Grow = 1 };
    readonly IconButton skipButton = new(Icon.SkipNext, 64) { Name = "SkipToTurn" };

    /// <summary>The manager's current turn to bat; null while they only watch.</summary>
    BattingTurn? turn;

    /// <summary>
    /// The number of the last over in which the manager has declined to bat. They aren't asked again in the same over.
    /// </summary>
    int declinedOver;

    /// <summary>
    /// The number of the ball that the manager is facing, for the log. Stored because a late shot is only logged after
    /// the ball has been entered on the scorecards.
    /// </summary>
    int ballNumber;

    public ChaseMatch(MatchClient client)
        : base(client)
    {
        view = (MatchView)client.RootView;
        view.ShowFeed();
        view.Controls.Add(new Row { Gap = Space.Medium, Children = [timeline, skipButton] });
        skipButton.Pressed = () => IsSkipping = true;
        Log("MATCH_SCENE_STARTED");
    }

    /// <summary>False in the first match, in which the runs of the manager's side are scripted.</summary>
    public override bool HasTactics => !Match.IsFirstChase;

    public override bool IsBrief => true;

    GameManager Game => Client.Game;

    /// <summary>1 in the manager's first match, 2 in the second, and so on.</summary>
    int MatchNumber => Client.MatchData.FiveOverMatchCount + 1;

    int OverNumber => Match.SecondInnings.TotalBalls / Match.BallsPerOver + 1;

    /// <summary>The number of the manager's current or last turn to bat, counted from 1.</summary>
    int TurnNumber => Match.ManagerOvers.Count(over => over <= OverNumber);

    public override void Start()
    {
        base.Start();
        foreach (int over in Match.ManagerOvers)
            timeline.MarkOver(over, over < OverNumber ? $"+{Match.ManagerRunsInOver(over)}" : "");
    }

    /// <summary>
    /// Shows the opponent's innings before the target. In the first match, the assistant explains the chase instead.
    /// </summary>
    public override async Task ShowTarget()
    {
        if (Match.IsFirstChase)
        {
            Log("BATTING_SIM_START_VESSI_SEEN");
            await Client.Explain(MatchLessons.Chase, view);
        }
        else
            await ShowFirstInnings();
        await base.ShowTarget();
    }

    /// <summary>Sums up the opponent's innings. The first time, the assistant explains it.</summary>
    async Task ShowFirstInnings()
    {
        Log($"BOWLING_ANIMATION_STARTED_MN_{MatchNumber}");
        bool needsExplanation = Game.SeenHints.TryAdd(MatchLessons.OpponentsInnings.Key);
        if (needsExplanation)
            Log("BOWLING_SIM_VESSI_SEEN");
        var inningsView = view.QuestionLayer.Add(CreateInningsView(needsExplanation));
        var completed = new Signal();
        inningsView.Completed = completed.Set;
        await completed.Wait();

        if (needsExplanation)
            Log("BOWLING_SIM_VESSI_DISMISSED");
        if (inningsView.IsSkipped)
            Log($"BOWLING_SIMULATION_SKIPPED_{MatchNumber}");
        Log($"BOWLING_SIM_TARGET_{Match.FirstInnings.TotalRuns}");
        Log($"BOWLING_ANIMATION_FINISHED_MN_{MatchNumber}");
        inningsView.Destroy();
        Client.SetUpInnings();
    }

    OpponentInningsView CreateInningsView(bool needsExplanation)
    {
        var innings = Match.FirstInnings;
        var bowlers = innings.Overs.Select(over => over.BowlerId).Distinct().Select(id => Match.GetPlayer(id)!);
        return new(
            Match.AwayTeamName,
            Match.AwayTeamClubLogoUrl,
            MatchShirts.GetGraphColor(Match, home: false),
            [.. innings.Overs.Select(over => (over.Runs, over.Wickets))],
            bowlers,
            MatchShirts.GetShirt(Match, home: true),
            Game.Audio.PlayOneShot
        )
        {
            Balls = innings.TotalBalls,
            Explanation = needsExplanation ? MatchLessons.OpponentsInnings.Message : "",
            OverShown = new FirstInningsAnimation(view.Ground, Match).Show,
        };
    }

    public override async Task<NamedValues?> PlayBall(MatchEvent ball, Action onOutcomeVisible)
    {
        timeline.OversBowled = (float)Match.SecondInnings.TotalBalls / Match.BallsPerOver;
        var decision =
            ball.Runs == BallOutcome.ManagerBats
                ? await PlayOwnBall(ball, onOutcomeVisible)
                : await PlayQuickly(ball, onOutcomeVisible);
        LogScore(ball);
        return decision;
    }

    /// <summary>
    /// Plays a ball that the manager doesn't face: wickets and boundaries at normal speed, all others faster.
    /// </summary>
    async Task<NamedValues?> PlayQuickly(MatchEvent ball, Action onOutcomeVisible)
    {
        Client.Speed.RushFactor = ball.IsWicketOrBoundary() ? 1 : QuickSpeed;
        await base.PlayBall(ball, onOutcomeVisible);
        Client.Speed.RushFactor = 1;
        return null;
    }

    /// <summary>
    /// Plays a ball that the manager can face. If they don't want to, the batsmen play it without them.
    /// </summary>
    async Task<NamedValues?> PlayOwnBall(MatchEvent ball, Action onOutcomeVisible)
    {
        bool wantsTheEnd = IsSkipping && Match.IsDecided;
        bool hasDeclined = declinedOver == OverNumber;
        if (turn == null && !hasDeclined && !wantsTheEnd)
            await OfferTurn();
        if (turn != null)
            return await PlayInTurn(turn, ball, onOutcomeVisible);
        Captained.ResolveBall(ball, null);
        return await PlayQuickly(ball, onOutcomeVisible);
    }

    async Task<NamedValues?> PlayInTurn(BattingTurn currentTurn, MatchEvent ball, Action onOutcomeVisible)
    {
        // read these before the ball is played, because the last ball of an over raises the over number
        int over = OverNumber;
        ballNumber = Match.SecondInnings.TotalBalls + 1;
        NamedValues? decision = null;
        await currentTurn.PlayBall(ball, tap =>
        {
            decision = tap;
            Commit(tap);
            Captained.ResolveBall(ball, tap);
            onOutcomeVisible();
        });
        // the turn ends when the next ball isn't one that the manager faces
        if (Match.CountManagerBalls() == 0 || Match.HasInningsEnded())
            await EndTurn(currentTurn, over);
        return decision;
    }

    /// <summary>Asks whether the manager wants to face the next balls, and starts their turn if they do.</summary>
    async Task OfferTurn()
    {
        IsSkipping = false;
        bool takesControl = await AskToTakeControl();
        if (takesControl)
        {
            turn = new(view, Match, Game) { Tapped = LogTap };
            await turn.ZoomIn();
        }
        else
        {
            Client.Speed.SetQuestionOpen(false);
            declinedOver = OverNumber;
            timeline.MarkOver(declinedOver, "–");
        }
    }

    /// <summary>Asks whether the manager wants to face the next balls. The match waits for the answer.</summary>
    async Task<bool> AskToTakeControl()
    {
        string button = $"{MatchNumber}_INTERRUPT_{TurnNumber}_PLAY_BUTTON";
        Log($"{button}_SEEN");
        var panel = view.QuestionLayer.Add(new TakeControlPanel(Match));
        Client.Speed.SetQuestionOpen(true);
        // keep the keys from reaching the controls that the panel covers
        view.Controls.IgnoresInput = true;
        Game.Audio.PlayOneShot(Sounds.Chime);
        bool takesControl = await panel.Ask();
        view.Controls.IgnoresInput = false;
        Client.EndPause();
        Log($"{button}_DISMISSED");
        return takesControl;
    }

    async Task EndTurn(BattingTurn endedTurn, int over)
    {
        timeline.MarkOver(over, $"+{endedTurn.RunsMade}");
        await endedTurn.ZoomOut();
        turn = null;
        Log($"{MatchNumber}_RETURN_FROM_INTERRUPT_{TurnNumber}");
        Client.Speed.SetQuestionOpen(false);
        // the manager only watches now, so this is the moment to explain what they can do while watching
        if (!Match.HasInningsEnded())
            await Client.Explain(HasTactics ? MatchLessons.BoldChase : MatchLessons.MatchControls, view);
    }

    void Log(string eventName) => Game.Events.LogForNewManager(eventName);

    /// <summary>Logs the score after each over except the first, and at the end.</summary>
    void LogScore(MatchEvent ball)
    {
        bool hasOverEnded = ball.Ball == 0;
        int oversBowled = ball.Over;
        if (hasOverEnded && oversBowled > 1)
        {
            // the manager bats for some balls in each of these overs, which is called a turn
            int nextTurn = Match.ManagerOvers.Count(over => over <= oversBowled) + 1;
            Log($"MN_{MatchNumber}_SN_{nextTurn}_OVER_{oversBowled}_RUNS_{ball.Total}_WICKETS_{ball.Wickets}");
        }
        if (Match.HasInningsEnded())
        {
            bool hasWon = ball.Total > Match.FirstInnings.TotalRuns;
            string result = hasWon ? "VICTORY_POPUP_SEEN_" : "LOSS";
            Log($"{result}_MN_{MatchNumber}");
        }
    }

    void LogTap(string outcome, string correctSide)
    {
        string ball = $"MN_{MatchNumber}_IN_{TurnNumber}_BALL_{ballNumber}";
        string eventName = $"{ball}_{outcome}_RUNS_{Match.SecondInnings.TotalRuns}{correctSide}";
        Log(eventName.ToUpperInvariant());
    }
}
