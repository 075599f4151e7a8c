namespace Vantrel.Core;

/// <summary>
/// A match with a manager as captain of the home team, from its first event to its result. His game goes through it with
/// him, and the server once more from his answers: the same page and the same answers make the same match.
/// </summary>
public sealed class CaptainedMatch
{
    /// <summary>In so many of his first matches a manager is helped to win. Then it is up to his hand.</summary>
    public const int HelpedMatches = 3;

    const int Fields = 3;

    readonly Dice dice;
    readonly CaptainedCourse course;
    bool aggressionOfBatting, hasSetAggression, hasUsedElixir;

    /// <param name="page">What the match begins with. Playing changes it.</param>
    public CaptainedMatch(MatchViewPage page)
    {
        Match = page.Match;
        dice = new((ulong)page.Seed);
        var context = new MatchContext
        {
            Dice = dice, HasCompletedTutorial = page.HasCompletedTutorial, ManagerLevel = page.ManagerLevel,
            Fielders = () => Fielders?.Invoke() ?? [], FieldedBy = () => FieldedBy?.Invoke() ?? "",
        };
        if (Match.Type == Match.Roulette) Wheel = NewWheel(page);
        course = Match.Type switch
        {
            Match.Aimed => new AimedCourse(Match, context),
            Match.Chase => new ChaseCourse(Match, context),
            _ => new FiveOverCourse(Match, page.CountOfCompletedF5PoolMatches, context, Wheel),
        };
    }

    public Match Match { get; }

    /// <summary>Decides the manager's own balls in a roulette match; null in any other.</summary>
    public RouletteWheel? Wheel { get; }

    /// <summary>
    /// How boldly his team plays, as in <see cref="Core.Aggression"/>. Each innings begins in the middle, and the others' powerplay
    /// leaves no choice.
    /// </summary>
    public int Aggression { get => aggressionOfBatting == Bats && !IsTheirPowerplay ? field : Core.Aggression.Neutral; private set; } = Core.Aggression.Neutral;

    /// <summary>The innings in which the manager has said himself how boldly his team plays: from then on it does.</summary>
    public int OwnInnings { get; set; }

    /// <summary>His field can't be changed in it.</summary>
    public bool IsTheirPowerplay => !Bats && Match.GetCurrentInnings().PowerplayStart;

    /// <summary>The places in which fielders are seen to stand, for what is said of the balls.</summary>
    public Func<IReadOnlyCollection<string>>? Fielders { get; init; }

    /// <summary>The place of who has been seen to get the last ball.</summary>
    public Func<string>? FieldedBy { get; init; }

    public bool HasEnded => course.HasEnded;

    bool Bats => Match.GetCurrentInnings().IsHomeTeam;

    RouletteWheel NewWheel(MatchViewPage page)
    {
        bool isFirst = page.CountOfCompletedF5PoolMatches < HelpedMatches;
        var wheel = new RouletteWheel(dice) { MakeUserWin = isFirst, IsFirstMatch = isFirst };
        if (page.RouletteSpeedTypeA != 0) (wheel.MatchSpeedA, wheel.MatchSpeedB) = (page.RouletteSpeedTypeA, page.RouletteSpeedTypeB);
        return wheel;
    }

    /// <summary>The next event, or null while there is none.</summary>
    public MatchEvent? TakeEvent()
    {
        var taken = course.TakeEvent();
        if (taken != null && Wheel != null) SetWheel(taken, Wheel);
        return taken;
    }

    void SetWheel(MatchEvent taken, RouletteWheel wheel)
    {
        var innings = Match.GetCurrentInnings();
        if (taken.EventType == EventKind.OverStart && Bats) wheel.FieldSettingType = dice.Between(1, Fields + 1);
        if (taken.Runs == BallOutcome.Roulette)
            wheel.ForceNoWicket = wheel.MakeUserWin && innings.TotalWickets >= Match.MaxNumberOfWickets - 1;
    }

    /// <summary>
    /// Makes sure what a ball brings, before anybody sees it: one that waits for the wheel gets what stands under the pointer, and
    /// one that the manager has batted what his tap was worth.
    /// </summary>
    public void Settle(MatchEvent ball, Bundle? decision) => course.Settle(ball, decision);

    /// <summary>Everybody has seen what a ball brought.</summary>
    public void Enter(MatchEvent ball) => course.Enter(ball);

    /// <summary>Counts from the next ball on.</summary>
    public void SetAggression(int level)
    {
        (aggressionOfBatting, Aggression, hasSetAggression) = (Bats, level, true);
        if (Bats) Match.SetBatsmanAggression(level, level);
        else Match.SetBowlerAggression(level);
    }

    /// <summary>Turns the elixir that there is into stars for the batsman on strike.</summary>
    public void UseElixir()
    {
        if (!Bats || Match.GetCurrentInnings().ElixirLevel == 0) return;
        Match.GetCurrentInnings().UseElixir(Match);
        hasUsedElixir = true;
    }

    /// <summary>An event is over, and the match goes on.</summary>
    /// <param name="decision">What the manager was asked for; null: what was proposed.</param>
    public MatchAnswer Answer(MatchEvent step, Bundle? decision)
    {
        // somebody may have come in since
        if (hasSetAggression) SetAggression(Aggression);
        var answer = Note(decision);
        hasSetAggression = hasUsedElixir = false;
        course.Answer(step.Id, decision);
        return answer;
    }

    /// <summary>What has followed the last event so far.</summary>
    public MatchAnswer Note(Bundle? decision) => new()
    {
        Decision = decision, Aggression = hasSetAggression ? Aggression : -1, OwnInnings = OwnInnings, Elixir = hasUsedElixir,
        Automatic = Wheel is { IsAutoModeEnabled: true },
    };

    /// <summary>Goes on by an event, with what has followed it when the match was played.</summary>
    /// <returns>The event; null when the match is over.</returns>
    public MatchEvent? Follow(MatchAnswer answer)
    {
        if (TakeEvent() is not { } step) return null;
        if (step.IsBall())
        {
            Settle(step, answer.Decision);
            Enter(step);
        }
        if (answer.Aggression >= 0) SetAggression(answer.Aggression);
        Wheel?.IsAutoModeEnabled = answer.Automatic;
        if (answer.Elixir) UseElixir();
        OwnInnings = answer.OwnInnings;
        Answer(step, answer.Decision);
        return step;
    }

    /// <summary>Plays the match once more, as far as its events are asked for.</summary>
    public IEnumerable<MatchEvent> PlayAgain(MatchAnswers answers) => answers.Given.Select(Follow).TakeWhile(step => step != null)!;
}
