namespace Vantrel.Game;

/// <summary>
/// One of a new manager's first matches: the opponent has already batted, and the manager's team chases. The manager bats some of the balls; the
/// others pass quickly, and can be skipped.
/// </summary>
public sealed class ChaseMatch : CaptainMatch
{
    const float Quick = 4;

    readonly MatchView view;
    readonly OverTrack track = new() { Grow = 1 };
    readonly IconButton skip = new(Icon.SkipNext, 64) { Name = "SkipToTurn" };
    BattingTurn? turn;

    /// <summary>The over that the manager has left to the batsmen.</summary>
    int leftAlone;

    /// <summary>The number of the ball that the manager bats, for the log. A late shot is logged when the ball is already on the scorecards.</summary>
    int faced;

    public ChaseMatch(MatchClient client) : base(client)
    {
        view = (MatchView)client.Page;
        view.ShowFeed();
        view.Desk.Add(new Row { Gap = Space.Medium, Children = [track, skip] });
        skip.Pressed = () => Skips = true;
        Log("MATCH_SCENE_STARTED");
    }

    /// <summary>False in the first match, in which the runs of the manager's side are scripted.</summary>
    public override bool HasTactics => !Match.UseScriptedRunsForFirstF5;

    public override bool IsBrief => true;

    GameManager Game => Client.Game;

    /// <summary>The number of the match among the manager's matches, counted from 1.</summary>
    int Number => Client.MatchData.CountOfCompletedF5PoolMatches + 1;

    int Over => Match.SecondInnings.TotalBalls / 6 + 1;

    /// <summary>The number of the current or last turn in which the manager bats, counted from 1.</summary>
    int Turn => Match.OwnOvers.Count(over => over <= Over);

    public override void Start()
    {
        base.Start();
        foreach (int over in Match.OwnOvers) track.Mark(over, over < Over ? $"+{Match.RunsOfTurn(over)}" : "");
    }

    /// <summary>Shows the opponent's innings before the target. In the first match, the assistant explains the chase instead.</summary>
    public override async Task TellTarget()
    {
        if (Match.UseScriptedRunsForFirstF5)
        {
            Log("BATTING_SIM_START_VESSI_SEEN");
            await Client.Explain(MatchLessons.Chase, view);
        }
        else await ShowFirstInnings();
        await base.TellTarget();
    }

    async Task ShowFirstInnings()
    {
        var innings = Match.FirstInnings;
        var seen = new Signal();
        var field = new EarlierInnings(view.Ground, Match);
        Log($"BOWLING_ANIMATION_STARTED_MN_{Number}");
        var shown = view.PopupContainer.Add(new OpponentInningsView(
            Match.AwayTeamName, Match.AwayTeamClubLogoUrl, Shirts.Seen(Match, home: false), [.. innings.OverData.Select(over => (over.Runs, over.Wickets))],
            innings.OverData.Select(over => over.BowlerId).Distinct().Select(id => Match.GetPlayer(id)!), Shirts.Of(Match, home: true), Game.Audio.PlayOneShot)
        {
            Balls = innings.TotalBalls,
            Explanation = Game.Told.IsFirst(MatchLessons.OpponentsInnings.Told) ? MatchLessons.OpponentsInnings.Message : "",
            OverTold = field.Show,
            Done = seen.Set,
        });
        if (shown.Explanation != "") Log("BOWLING_SIM_VESSI_SEEN");
        await seen.Wait();
        if (shown.Explanation != "") Log("BOWLING_SIM_VESSI_DISMISSED");
        if (shown.IsSkipped) Log($"BOWLING_SIMULATION_SKIPPED_{Number}");
        Log($"BOWLING_SIM_TARGET_{innings.TotalRuns}");
        Log($"BOWLING_ANIMATION_FINISHED_MN_{Number}");
        shown.Destroy();
        Client.SetUpInnings();
    }

    public override async Task<Bundle?> Play(MatchEvent ball, Action seen)
    {
        track.Bowled = Match.SecondInnings.TotalBalls / 6f;
        var decision = ball.Runs == BallOutcome.Own ? await PlayOwn(ball, seen) : await Pass(ball, seen);
        LogStanding(ball);
        return decision;
    }

    /// <summary>Plays a ball that the manager doesn't bat: wickets and boundaries at normal speed, all others faster.</summary>
    async Task<Bundle?> Pass(MatchEvent ball, Action seen)
    {
        Client.Speed.Rush = ball.EventType == EventKind.Out || ball.Runs >= 4 ? 1 : Quick;
        await base.Play(ball, seen);
        Client.Speed.Rush = 1;
        return null;
    }

    async Task<Bundle?> PlayOwn(MatchEvent ball, Action seen)
    {
        if (turn == null && (leftAlone == Over || Skips && Match.IsDecided || !await Begin()))
        {
            // the batsmen play the ball without the manager
            Captained.Settle(ball, null);
            return await Pass(ball, seen);
        }
        // read before the ball is played, since the last one of an over raises the number
        (int over, faced) = (Over, Match.SecondInnings.TotalBalls + 1);
        Bundle? decision = null;
        await turn!.Bat(ball, tap =>
        {
            Commit(tap);
            Captained.Settle(ball, decision = tap);
            seen();
        });
        if (Match.CountOwnBalls() == 0 || Match.HasInningsEnded()) await End(over);
        return decision;
    }

    /// <summary>Asks whether the manager wants to bat the next balls. The match waits meanwhile.</summary>
    async Task<bool> Begin()
    {
        Skips = false;
        string button = $"{Number}_INTERRUPT_{Turn}_PLAY_BUTTON";
        Log($"{button}_SEEN");
        var panel = view.PopupContainer.Add(new TakeControlPanel(Match));
        Client.Speed.Ask(true);
        // so that the keys don't reach the controls that the panel covers
        view.Desk.Untouchable = true;
        Game.Audio.PlayOneShot(Sounds.Chime);
        bool takesControl = await panel.Ask();
        view.Desk.Untouchable = false;
        Client.EndPause();
        Log($"{button}_DISMISSED");
        if (!takesControl)
        {
            Client.Speed.Ask(false);
            track.Mark(leftAlone = Over, "–");
            return false;
        }
        turn = new(view, Match, Game) { Tapped = LogTap };
        await turn.Dive();
        return true;
    }

    async Task End(int over)
    {
        track.Mark(over, $"+{turn!.Made}");
        await turn.Surface();
        turn = null;
        Log($"{Number}_RETURN_FROM_INTERRUPT_{Turn}");
        Client.Speed.Ask(false);
        // the manager only watches from now on, which is the moment to explain what they can do meanwhile
        if (!Match.HasInningsEnded()) await Client.Explain(HasTactics ? MatchLessons.BoldChase : MatchLessons.MatchControls, view);
    }

    void Log(string what) => Game.Events.LogNewUser(what);

    /// <summary>Logs the score after each over except the first, and at the end.</summary>
    void LogStanding(MatchEvent ball)
    {
        if (ball is { Ball: 0, Over: > 1 and var over })
            Log($"MN_{Number}_SN_{Match.OwnOvers.Count(own => own <= over) + 1}_OVER_{over}_RUNS_{ball.Total}_WICKETS_{ball.Wickets}");
        if (Match.HasInningsEnded()) Log($"{(ball.Total > Match.FirstInnings.TotalRuns ? "VICTORY_POPUP_SEEN_" : "LOSS")}_MN_{Number}");
    }

    void LogTap(string what, string where) =>
        Log($"MN_{Number}_IN_{Turn}_BALL_{faced}_{what}_RUNS_{Match.SecondInnings.TotalRuns}{where}".ToUpperInvariant());
}
