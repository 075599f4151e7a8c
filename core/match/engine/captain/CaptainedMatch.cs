namespace Vantrel.Core;

/// <summary>
/// Plays a match with a manager as captain of the home team. The game plays it with the manager, and the server replays
/// it from the manager's answers: the same initial data and the same answers always produce the same match.
/// </summary>
public sealed class CaptainedMatch
{
    /// <summary>
    /// Raise this number whenever a change makes the same initial data and answers produce a different match. Matches
    /// from other versions can't be continued or replayed.
    /// </summary>
    public const int Version = 13;

    /// <summary>The number of matches in which a new manager gets help to win.</summary>
    public const int HelpedMatches = 3;

    const int FieldSettingCount = 3;

    readonly Dice dice;
    readonly CaptainedMatchFlow flow;

    /// <summary>Whether the manager's team was batting when the manager set the aggression.</summary>
    bool isAggressionForBatting;

    // what the manager has done since the previous answer
    bool hasSetAggression,
        hasUsedElixir;

    /// <param name="page">The initial state of the match, which is changed while the match is played.</param>
    public CaptainedMatch(MatchViewPage page)
    {
        Match = page.Match;
        dice = new((ulong)page.Seed);
        var context = new MatchContext
        {
            Dice = dice,
            HasCompletedTutorial = page.HasCompletedTutorial,
            ManagerLevel = page.ManagerLevel,
            FielderPositions = () => FielderPositions?.Invoke() ?? [],
            LastFielderPosition = () => LastFielderPosition?.Invoke() ?? "",
        };
        if (Match.Type == Match.Roulette)
            Wheel = CreateWheel(page);
        flow = Match.Type switch
        {
            Match.Aimed => new AimedMatchFlow(Match, context),
            Match.Chase => new ChaseMatchFlow(Match, context),
            _ => new FiveOverMatchFlow(Match, page.FiveOverMatchCount, context, Wheel),
        };
    }

    public Match Match { get; }

    /// <summary>Decides the outcome of the manager's balls in a roulette match; null in any other match.</summary>
    public RouletteWheel? Wheel { get; }

    /// <summary>
    /// The aggression of the manager's team: a level of <see cref="Core.Aggression"/>. It is neutral at the start of an
    /// innings, and during the opponent's powerplay, when the manager can't choose it.
    /// </summary>
    public int Aggression
    {
        get
        {
            bool isForThisInnings = isAggressionForBatting == IsManagerBatting;
            return isForThisInnings && !IsTheirPowerplay ? field : Core.Aggression.Neutral;
        }
        private set;
    } = Core.Aggression.Neutral;

    /// <summary>
    /// The number of the last innings in which the manager chose the aggression themselves, or 0 if there is none. For
    /// the rest of that innings, the recommended aggression is no longer set automatically.
    /// </summary>
    public int LastManualInnings { get; set; }

    /// <summary>Whether the opponent is batting in a powerplay, when the manager can't change the field.</summary>
    public bool IsTheirPowerplay => !IsManagerBatting && Match.GetCurrentInnings().IsPowerplay;

    /// <inheritdoc cref="MatchContext.FielderPositions"/>
    public Func<IReadOnlyCollection<string>>? FielderPositions { get; init; }

    /// <inheritdoc cref="MatchContext.LastFielderPosition"/>
    public Func<string>? LastFielderPosition { get; init; }

    public bool HasEnded => flow.HasEnded;

    bool IsManagerBatting => Match.GetCurrentInnings().IsHomeTeam;

    RouletteWheel CreateWheel(MatchViewPage page)
    {
        bool isNewManager = page.FiveOverMatchCount < HelpedMatches;
        var wheel = new RouletteWheel(dice) { HelpsManager = isNewManager, IsFirstMatch = isNewManager };
        if (page.RouletteSpeedTypeA != 0)
        {
            wheel.SpeedGain = page.RouletteSpeedTypeA;
            wheel.BaseSpeed = page.RouletteSpeedTypeB;
        }
        return wheel;
    }

    /// <summary>Returns the next event to show, or null while there is none.</summary>
    public MatchEvent? TakeNextEvent()
    {
        var matchEvent = flow.TakeNextEvent();
        if (matchEvent != null && Wheel != null)
            PrepareWheel(Wheel, matchEvent);
        return matchEvent;
    }

    void PrepareWheel(RouletteWheel wheel, MatchEvent matchEvent)
    {
        if (matchEvent.EventType == EventKind.OverStart && IsManagerBatting)
            wheel.FieldSettingType = dice.Next(1, FieldSettingCount + 1);
        if (matchEvent.Runs == BallOutcome.Roulette)
        {
            bool isLastWicket = Match.GetCurrentInnings().TotalWickets >= Match.MaxWickets - 1;
            wheel.ForceNoWicket = wheel.HelpsManager && isLastWicket;
        }
    }

    /// <summary>
    /// Sets the outcome of a ball before it is shown. Does nothing unless the wheel decides the outcome or the manager
    /// plays the ball.
    /// </summary>
    public void ResolveBall(MatchEvent ball, NamedValues? decision) => flow.ResolveBall(ball, decision);

    /// <summary>Enters a ball on the scorecards. Call this after its outcome has been shown.</summary>
    public void ApplyEvent(MatchEvent ball) => flow.ApplyEvent(ball);

    /// <summary>Sets the aggression of the manager's team, starting with the next ball.</summary>
    public void SetAggression(int level)
    {
        isAggressionForBatting = IsManagerBatting;
        Aggression = level;
        hasSetAggression = true;
        if (IsManagerBatting)
            Match.SetBatsmanAggression(level, level);
        else
            Match.SetBowlerAggression(level);
    }

    /// <summary>Spends the collected elixir on extra stars for the batsman on strike.</summary>
    public void UseElixir()
    {
        var innings = Match.GetCurrentInnings();
        if (!IsManagerBatting || innings.ElixirLevel == 0)
            return;
        innings.UseElixir(Match);
        hasUsedElixir = true;
    }

    /// <summary>
    /// Answers an event, so that the match continues. Returns the answer, which is needed to replay the match.
    /// </summary>
    /// <param name="decision">The manager's choice; null for the default.</param>
    public MatchAnswer Answer(MatchEvent step, NamedValues? decision)
    {
        // set the chosen aggression again, in case a new batsman has come in
        if (hasSetAggression)
            SetAggression(Aggression);
        var answer = CreateAnswer(decision);
        hasSetAggression = false;
        hasUsedElixir = false;
        flow.Answer(step.Id, decision);
        return answer;
    }

    /// <summary>
    /// Creates the answer to the current event: the manager's decision, and any settings that they have changed since
    /// the previous answer.
    /// </summary>
    public MatchAnswer CreateAnswer(NamedValues? decision) =>
        new()
        {
            Decision = decision,
            Aggression = hasSetAggression ? Aggression : Core.Aggression.NotSet,
            OwnInnings = LastManualInnings,
            Elixir = hasUsedElixir,
            Automatic = Wheel is { IsAutoModeEnabled: true },
        };

    /// <summary>Replays one event, with the answer that it got when the match was played.</summary>
    /// <returns>The event; null if the match is over.</returns>
    public MatchEvent? ReplayStep(MatchAnswer answer)
    {
        if (TakeNextEvent() is not { } matchEvent)
            return null;
        if (matchEvent.IsBall())
        {
            ResolveBall(matchEvent, answer.Decision);
            ApplyEvent(matchEvent);
        }
        if (answer.Aggression >= 0)
            SetAggression(answer.Aggression);
        Wheel?.IsAutoModeEnabled = answer.Automatic;
        if (answer.Elixir)
            UseElixir();
        LastManualInnings = answer.OwnInnings;
        Answer(matchEvent, answer.Decision);
        return matchEvent;
    }

    /// <summary>Replays the match. Each event is only replayed when the caller reads it.</summary>
    public IEnumerable<MatchEvent> Replay(MatchAnswers answers) =>
        answers.Given.Select(ReplayStep).TakeWhile(step => step != null)!;
}
