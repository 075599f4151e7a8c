namespace Vantrel.Game;

/// <summary>The explanations that the assistant gives to new managers. The match is paused while she speaks.</summary>
public sealed partial class MatchClient
{
    /// <summary>
    /// Shows a lesson, and waits until it is over. Lessons with a key are shown only once, and only to managers who
    /// still get hints.
    /// </summary>
    internal async Task Explain<T>(Lesson<T> lesson, T about)
    {
        if (lesson.Key != "" && !ShowsHints || !Teach(lesson, about, Log))
            return;
        animator.FinishMovements();
        // wait, as the previous question may still be sliding out of view
        await RealSeconds(PromptPanel.IgnoreTapsSeconds);
        await Speed.HoldWhile(async () => await Tutorial.UntilEnded());

        void Log()
        {
            if (lesson.Key != "")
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
    void PointAtTactics(AggressionSelector levels)
    {
        if (!Elixir.IsAllowed)
            return;
        if (
            Elixir.CanBeUsed
            && View.AggressionStrip.FindDeep<ElixirButton>() is { IsVisible: true } button
            && ShowGesture(MatchLessons.Elixir, button)
        )
            return;
        if (Match.GetCurrentInnings().TotalBalls >= 12 && levels is { IsVisible: true, Level: < Aggression.Aggressive })
            ShowGesture(MatchLessons.MoreRisk, levels.ButtonOf(Aggression.Aggressive));
    }
}
