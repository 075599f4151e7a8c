namespace Vantrel.Game;

/// <summary>Logs how new managers play their first matches.</summary>
sealed class MatchLog(MatchClient client)
{
    const int FirstMatches = 3;

    /// <summary>
    /// The number that stands for a wicket in the logs of matches without the wheel. With the wheel, it is
    /// <see cref="BallOutcome.Wicket"/>.
    /// </summary>
    const int WicketWithoutWheel = 3;

    /// <summary>The names of the levels, indexed by the constants of <see cref="Aggression"/>.</summary>
    static readonly string[] levels = ["ULTRA_DEFENSIVE", "DEFENSIVE", "NEUTRAL", "AGGRESSIVE", "ULTRA_AGGRESSIVE"];

    /// <summary>
    /// The number of matches that the manager had played before this match. Always 0 if every ball is aimed, because
    /// such matches aren't counted.
    /// </summary>
    int MatchesBefore => IsAimed ? 0 : client.MatchData.FiveOverMatchCount;
    bool IsEarly => MatchesBefore < FirstMatches;

    /// <summary>
    /// Whether every ball is aimed in this match. In such matches, only the toss and the choice of players are logged.
    /// </summary>
    bool IsAimed => client.Match.Type == Match.Aimed;

    /// <summary>Whether details are logged too, such as each ball.</summary>
    bool LogsDetails => IsEarly && !IsAimed;

    /// <summary>
    /// The number of the match in the names of its events. Matches with the wheel are counted from 1, and those without
    /// it from 2. A match in which every ball is aimed has the number 0.
    /// </summary>
    int MatchNumber
    {
        get
        {
            if (IsAimed)
                return 0;
            return client.Wheel == null ? MatchesBefore + 2 : MatchesBefore + 1;
        }
    }

    /// <summary>
    /// Logs that a new manager has pressed a button on a match page, such as the one for the scorecard.
    /// </summary>
    public static void LogButton(GameManager game, string button)
    {
        const int FirstLevels = 3;
        if (game.Manager.ManagerLevel <= FirstLevels)
            game.Events.LogForNewManager($"T20_{button}_CLICKED");
    }

    /// <param name="decision">The manager's decision, or null if there was nothing to decide.</param>
    public void LogEvent(MatchEvent matchEvent, NamedValues? decision)
    {
        switch (matchEvent.EventType)
        {
            case EventKind.CallToss:
                LogNumbered("TOSS_SELECTION");
                if (LogsDetails)
                    LogNumbered(DescribeToss(matchEvent, decision));
                break;
            case EventKind.ChooseInnings:
                LogNumbered("INNING_SELECTION");
                if (LogsDetails)
                    LogNumbered($"BATTING_FIRST_{FirstToBat.ReadAnswer(decision, proposed: false)}");
                break;
            case EventKind.OverStart when client.Wheel != null || LogsDetails:
                LogNumbered($"INNINGS_{matchEvent.InningsNumber}_OVER_{matchEvent.Over}_STARTED");
                break;
            case EventKind.Runs or EventKind.Out when LogsDetails:
                Write(DescribeBall(matchEvent, decision));
                break;
            // in matches in which every ball is aimed, only the toss and the choice of players are logged
            case EventKind.MatchEnd when !IsAimed:
                LogNumbered(client.Match.WinnerTeamId == client.OwnTeamId ? "MATCH_END_WIN" : "MATCH_END_LOSS");
                break;
        }
    }

    string DescribeToss(MatchEvent toss, NamedValues? decision)
    {
        if (!toss.IsFor(client.OwnTeamId))
            return "OPPONENT_PICKED_TOSS";
        bool isHeads = TossCall.ReadAnswer(decision, TossCall.Heads) == TossCall.Heads;
        return isHeads ? "TOSS_HEADS_PICKED" : "TOSS_TAILS_PICKED";
    }

    void LogNumbered(string name) => Write($"{MatchNumber}_{name}");

    /// <summary>Logs a choice that the manager has made, with the innings, over and ball.</summary>
    /// <param name="bats">Whether to log it as a choice of the batting side. If null, that depends on whether the
    /// manager's team is batting.</param>
    public void LogChoice(string choice, bool? bats = null)
    {
        if (!IsEarly)
            return;
        int inningsNumber = client.Match.GetCurrentInnings().Number == 2 ? 2 : 1;
        var lastBall = client.Match.GetLastBallEvent();
        string side = GetSideName(bats ?? client.IsBatting);
        Write($"{MatchesBefore + 1}_{inningsNumber}_{side}_{lastBall?.Over ?? 0}.{lastBall?.Ball ?? 0}_{choice}");
    }

    /// <summary>
    /// Logs that the manager has changed the aggression. Long chases have an event name of their own.
    /// </summary>
    public void LogAggression(int level)
    {
        if (client.Match.Type == Match.Chase)
            Write($"AGGRESSION_{levels[level]}_CLICKED_MN_{MatchesBefore + 1}");
        else
            LogChoice($"AGGRESSION_BUTTON_CLICKED_{level}");
    }

    public void LogPowerplay(bool on)
    {
        if (IsEarly)
            Write($"{MatchesBefore}_POWERPLAY_{(on ? "ACTIVATED" : "DEACTIVATED")}");
    }

    void Write(string name) => client.Game.Events.LogForNewManager(name);

    string DescribeBall(MatchEvent ball, NamedValues? decision)
    {
        string side = GetSideName(client.Match.InningsOf(ball).BattingTeamId == client.OwnTeamId);
        string place = $"{MatchesBefore + 1}_{ball.InningsNumber}_{side}_{ball.Over}.{ball.Ball}";
        string aggression = client.Wheel == null ? $"_AGGRESSION_{client.AggressionLevel}" : "";
        string stars = $"_STARS_{ball.BatsmanStars}_{ball.BowlerStars}";
        string score = $"_SCORED_{DescribeOutcome(ball)}_TOTAL_{ball.Total}_WICKETS_{ball.Wickets}";
        return place + aggression + stars + score + DescribeWheel(ball, decision);
    }

    int DescribeOutcome(MatchEvent ball)
    {
        if (ball.EventType != EventKind.Out)
            return ball.Runs;
        return client.Wheel == null ? WicketWithoutWheel : BallOutcome.Wicket;
    }

    /// <summary>The speed at which the manager stopped the wheel. Empty in matches without the wheel.</summary>
    string DescribeWheel(MatchEvent ball, NamedValues? decision)
    {
        if (client.Wheel == null)
            return "";
        return decision == null
            ? "_AUTO_BALL"
            : $"_SPEED_{client.Wheel.GetSpeedValue(ball.BatsmanStars, ball.BowlerStars)}";
    }

    static string GetSideName(bool bats) => bats ? "BAT" : "BAL";
}
