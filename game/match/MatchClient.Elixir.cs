namespace Vantrel.Game;

/// <summary>
/// Every ball that the manager's batsmen face fills their elixir. He spends it on stars for the one on strike, whenever he
/// likes; while a ball is played, they are for the one who faces the next.
/// </summary>
public sealed partial class MatchClient
{
    (Node From, Node To)? elixir_is_wanted;
    bool next_ball_is_settled, has_used_elixer;

    /// <summary>There is more of it, or less, or it is about to be used.</summary>
    internal event Action? ElixirChanged;

    internal bool HasElixir => match.show_elixir_in_f5 && Wheel == null && match.getCurrentInnings().is_home_team;

    /// <summary>It can be used now, and hasn't been asked for.</summary>
    internal bool CanUseElixir => elixir_is_wanted == null && match.getCurrentInnings().elixer_level > 0;

    /// <param name="from">What has been pressed.</param>
    /// <param name="to">Who gets the stars.</param>
    internal void UseElixir(Node from, Node to)
    {
        elixir_is_wanted = (from, to);
        if (next_ball_is_settled) ElixirChanged?.Invoke();
        else PourElixir();
    }

    void LeaveElixir(MatchEvent match_event) =>
        (has_used_elixer, next_ball_is_settled) = (false, match_event.IsBall() || !CaptModeServer.IsAnswered(match_event));

    /// <summary>From here on until the next ball, stars count for it.</summary>
    void PourElixir()
    {
        var innings = match.getCurrentInnings();
        next_ball_is_settled = false;
        if (elixir_is_wanted is var (from, to) && match.getOnstrikeBatsmanBattingRecord() != null)
        {
            int stars = innings.exiler_star_value;
            // the log has always counted every second innings as bowling here
            logDecision($"ELIXIR_BUTTON_CLICKED_{stars}", bats: innings.number == 1);
            innings.useElixer(match);
            has_used_elixer = true;
            run(() => FlyStars(from, to, stars));
        }
        elixir_is_wanted = null;
        ElixirChanged?.Invoke();
    }

    async Task FlyStars(Node from, Node to, int stars)
    {
        await speed.HoldWhile(() => StarFlight.Fly(from, to, stars));
        ShowStanding();
        levels?.Tell();
    }
}
