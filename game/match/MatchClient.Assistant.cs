namespace Vantrel.Game;

/// <summary>The explanations that the assistant gives to new managers. The match is paused while she speaks.</summary>
public sealed partial class MatchClient
{
    /// <summary>
    /// After this many balls of an innings, managers are told about the level at which the batsmen take more risks.
    /// </summary>
    const int BallsBeforeRiskHint = 2 * Match.BallsPerOver;

    /// <summary>
    /// Shows a lesson, and waits until it is over. Lessons with a key are shown only once, and only to managers who
    /// still get hints.
    /// </summary>
    internal async Task Explain<T>(Lesson<T> lesson, T about)
    {
        bool isForNewManagers = lesson.Key != "";
        if (isForNewManagers && !ShowsHints)
            return;
        bool hasStarted = Teach(lesson, about, LogEnd);
        if (!hasStarted)
            return;
        animator.FinishMovements();
        // wait, as the previous question may still be sliding out of view
        await RealSeconds(PromptPanel.IgnoreTapsSeconds);
        await Speed.HoldWhile(async () => await Tutorial.UntilEnded());

        void LogEnd()
        {
            if (isForNewManagers)
                Game.Events.Log(lesson.Key + "_VESSI_DISMISSED");
        }
    }

    /// <summary>Explains the cricket term that belongs to an event, if it is new to the manager.</summary>
    internal void ExplainTerm(MatchEvent step) => termExplainer.Explain(Match, step);

    /// <param name="then">Called when the manager has pressed the control.</param>
    internal bool ShowGesture<T>(PointingHint<T> gesture, T about, Action? then = null) =>
        ShowsHints && Game.Assistant.ShowGesture(gesture, about, then);

    /// <summary>
    /// Points at the elixir when it can be used for the first time, and later at the level at which the batsmen take
    /// more risks.
    /// </summary>
    void PointAtTactics(AggressionSelector selector)
    {
        if (!Elixir.IsAllowed)
            return;
        if (Elixir.CanBeUsed && View.AggressionStrip.FindDeep<ElixirButton>() is { IsVisible: true } elixirButton)
        {
            bool isPointing = ShowGesture(MatchLessons.Elixir, elixirButton);
            if (isPointing)
                return;
        }
        bool isTimeForHint = Match.GetCurrentInnings().TotalBalls >= BallsBeforeRiskHint;
        if (isTimeForHint && selector is { IsVisible: true, Level: < Aggression.Aggressive })
            ShowGesture(MatchLessons.MoreRisk, selector.GetButton(Aggression.Aggressive));
    }
}
