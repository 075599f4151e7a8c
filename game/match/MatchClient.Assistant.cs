namespace Vantrel.Game;

/// <summary>The assistant explains the match to a new manager, and everybody waits while she speaks.</summary>
public sealed partial class MatchClient
{
    internal async Task Explain(InPageTutorialStep step)
    {
        Tutorial.Show(step);
        await Tutorial.Ended();
    }

    /// <param name="told">What she has told once, she doesn't tell again.</param>
    internal Task Teach(string told, InPageTutorialStep step) =>
        IsUserNewbie() && IsFirstTime(told) ? Speed.HoldWhile(() => Explain(step)) : Task.CompletedTask;

    /// <summary>A hand shows him his elixir when there is enough of it for the first time, and later that his batsmen can take more risks.</summary>
    void PointAtTactics(AggressionLevels levels)
    {
        if (!IsUserNewbie() || !HasElixir) return;
        if (CanUseElixir && View.AggressionStrip.FindDeep<ElixirButton>() is { Shown: true } button && IsFirstTime("elixir_intro_vessi_1"))
            Game.Dialogs.AddHandPointer(button, Direction.DownRight);
        else if (Match.GetCurrentInnings().TotalBalls >= 12 && levels is { Shown: true, Level: < Aggression.Aggressive } && IsFirstTime("match_1_aggression_intro_with_elixir"))
            Game.Dialogs.AddHandPointer(levels.Of(Aggression.Aggressive), Direction.DownLeft);
    }
}
