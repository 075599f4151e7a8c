namespace Vantrel.Core;

// the batting side of a five-over match gathers a charge a ball, and spends them on stars for the striker
partial class MatchInning
{
    /// <summary>Charges that each level takes.</summary>
    static readonly int[] elixir_cost = [0, 4, 7, 9];

    /// <summary>The charges at which the elixir is worth a star more.</summary>
    public static ReadOnlySpan<int> ElixirSteps => elixir_cost.AsSpan(1);

    public bool hasElixirLevelIncreased() => ElixirSteps.Contains(elixer_count);

    public void assignElixerStarValue(int level)
    {
        if (level is >= 0 and <= 3) exiler_star_value = level;
    }

    public int checkLevelAndRemoveElixer() => elixer_level is >= 0 and <= 3 ? elixir_cost[elixer_level] : 0;

    public void updateElixerData()
    {
        if (elixer_level == 3) return;
        elixer_count++;
        if (hasElixirLevelIncreased()) assignElixerStarValue(++elixer_level);
    }

    public void useElixer(Match match)
    {
        if (match.getOnstrikeBatsmanBattingRecord() is not { } striker) return;

        striker.bat_power += exiler_star_value;
        striker.batting_vs_spin_stars += exiler_star_value;
        striker.batting_vs_seam_stars += exiler_star_value;
        striker.elixer_boost += exiler_star_value;
        elixer_count -= checkLevelAndRemoveElixer();
        elixer_level = exiler_star_value = 0;
        has_used_elixer = true;
    }

    /// <summary>Plans the ball at which the opponent uses its elixir next, sooner towards the end.</summary>
    public void opponentElixer(Match match, Dice dice)
    {
        int balls = match.getCurrentInnings().total_balls;
        if (balls <= 17) ball_number_at_which_bot_uses_elixir = Math.Max(0, ball_number_at_which_bot_uses_elixir);
        ball_number_at_which_bot_uses_elixir += balls switch
        {
            <= 17 => elixir_cost[dice.Between(1, 4)],
            <= 21 => elixir_cost[2 - dice.Between(0, 2)],
            _ => elixir_cost[1],
        };
    }
}
