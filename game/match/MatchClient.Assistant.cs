namespace Vantrel.Game;

/// <summary>The assistant explains the match to a new manager, and everybody waits while she speaks.</summary>
public sealed partial class MatchClient
{
    /// <summary>What is told once is for those who still learn.</summary>
    internal async Task Explain<T>(Lesson<T> lesson, T about)
    {
        if (lesson.Told != "" && !IsLearning || !Teach(lesson, about, Log)) return;
        area.TakePlaces();
        // what is still on its way out goes first
        await RealSeconds(PromptPanel.Settling);
        await Speed.HoldWhile(async () => await Tutorial.Ended());

        void Log()
        {
            if (lesson.Told != "") Game.Events.Log(lesson.Told + "_VESSI_DISMISSED");
        }
    }

    /// <summary>The word of cricket that comes with a step of the match.</summary>
    internal void ExplainWord(MatchEvent step) => words.Explain(Match, step);

    /// <param name="then">Called when the manager has pressed it.</param>
    internal bool Point<T>(Gesture<T> gesture, T about, Action? then = null) => IsLearning && Game.Assistant.Point(gesture, about, then);

    /// <summary>A hand shows him his elixir when there is enough of it for the first time, and later that his batsmen can take more risks.</summary>
    void PointAtTactics(AggressionLevels levels)
    {
        if (!Elixir.Counts) return;
        if (Elixir.CanBeUsed && View.AggressionStrip.FindDeep<ElixirButton>() is { Shown: true } button && Point(MatchLessons.Elixir, button)) return;
        if (Match.GetCurrentInnings().TotalBalls >= 12 && levels is { Shown: true, Level: < Aggression.Aggressive })
            Point(MatchLessons.MoreRisk, levels.Of(Aggression.Aggressive));
    }
}
