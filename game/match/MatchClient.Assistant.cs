namespace Vantrel.Game;

/// <summary>The explanations that the assistant gives to new managers. The match stands still while she speaks.</summary>
public sealed partial class MatchClient
{
    /// <summary>Shows a lesson, and waits until it is over. Lessons that are only shown once are for managers who are still learning.</summary>
    internal async Task Explain<T>(Lesson<T> lesson, T about)
    {
        if (lesson.Told != "" && !IsLearning || !Teach(lesson, about, Log)) return;
        area.TakePlaces();
        // the last question may still be sliding out
        await RealSeconds(PromptPanel.Settling);
        await Speed.HoldWhile(async () => await Tutorial.Ended());

        void Log()
        {
            if (lesson.Told != "") Game.Events.Log(lesson.Told + "_VESSI_DISMISSED");
        }
    }

    /// <summary>Explains the cricket term that belongs to an event, if it is new to the manager.</summary>
    internal void ExplainWord(MatchEvent step) => words.Explain(Match, step);

    /// <param name="then">Called when the manager has pressed the control.</param>
    internal bool Point<T>(Gesture<T> gesture, T about, Action? then = null) => IsLearning && Game.Assistant.Point(gesture, about, then);

    /// <summary>Points at the elixir when it can be used for the first time, and later at the level at which the batsmen take more risks.</summary>
    void PointAtTactics(AggressionLevels levels)
    {
        if (!Elixir.Counts) return;
        if (Elixir.CanBeUsed && View.AggressionStrip.FindDeep<ElixirButton>() is { Shown: true } button && Point(MatchLessons.Elixir, button)) return;
        if (Match.GetCurrentInnings().TotalBalls >= 12 && levels is { Shown: true, Level: < Aggression.Aggressive })
            Point(MatchLessons.MoreRisk, levels.Of(Aggression.Aggressive));
    }
}
