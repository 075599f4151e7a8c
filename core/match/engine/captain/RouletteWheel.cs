namespace Vantrel.Core;

/// <summary>
/// The wheel that decides the manager's own balls in a roulette match: its ranges, what the pointer's place brings,
/// and how fast the pointer turns.
/// </summary>
public sealed class RouletteWheel(Dice dice)
{
    public static readonly string[] risk_name_arr = ["Very Low", "Low", "Moderate", "High", "Very High"];

    /// <summary>Degrees by which everybody sees on which side of an edge the pointer stands.</summary>
    const int ClearOfEdge = 2;

    // row: field setting, column: sector
    static readonly int[,] field_to_run_risk_val_map =
        { { 0, 2, 2, 0, 2, 0 }, { 0, 3, 2, 1, 2, 0 }, { 1, 3, 2, 1, 3, 0 } };
    static readonly int[,] field_to_wicket_risk_val_map =
        { { 3, 1, 1, 3, 1, 3 }, { 3, 2, 1, 4, 1, 3 }, { 4, 2, 1, 4, 2, 3 } };

    /// <summary>1 to 3, from the defensive to the aggressive field.</summary>
    public int field_setting_type = 1;

    /// <summary>1 to 6: where the batsman aims.</summary>
    public int selected_sector = 1;

    /// <summary>The engine plays the manager's balls instead.</summary>
    public bool is_auto_mode_enabled;

    public bool force_no_wicket;
    public bool make_user_win;
    public bool is_first_match;

    /// <summary>The manager has no account yet; the pointer turns more slowly for him.</summary>
    public bool is_offline_user;

    public float match_speed_a = 6;
    public float match_speed_b = 23;

    /// <summary>Where the pointer stands on the wheel, in degrees. It grows as the pointer turns.</summary>
    public float pointer_angle;

    public IReadOnlyList<RiskDistribution> Ranges =>
        RiskDistribution.Of(field_setting_type, selected_sector, is_first_match);

    public int getRunRiskIndex() => field_to_run_risk_val_map[field_setting_type - 1, selected_sector - 1];

    public int getwicketRiskIndex() => field_to_wicket_risk_val_map[field_setting_type - 1, selected_sector - 1];

    /// <summary>Degrees a second. The stronger the bowler, the faster; more than four stars count as four.</summary>
    public float getSpeedValue(float bat_power, float ball_power)
    {
        float lead = Math.Clamp(ball_power - bat_power, -4, 4);
        return is_offline_user ? 25 + 1.25f * lead : match_speed_b + match_speed_a * MathF.Sqrt(lead + 4);
    }

    /// <summary>The range in which the pointer comes to rest. A wicket that may not fall lets it turn on to the next.</summary>
    public RiskDistribution Rest()
    {
        var ranges = Ranges;
        int degree = ((int)MathF.Floor(pointer_angle) % 360 + 360) % 360;
        int at = 0;
        while (ranges[at].end_angle < degree) at++;

        if (ranges[at].result == BallOutcome.Wicket && force_no_wicket)
            pointer_angle = MathF.Floor(pointer_angle) - degree + ranges[++at].start_angle + ClearOfEdge;
        return ranges[at];
    }

    /// <summary>What the ball brings with the pointer where it stands: runs, or a wicket.</summary>
    public int StopRot() => Rest().result is not 0 and var result ? result : WithoutBoundary();

    int WithoutBoundary()
    {
        int draw = dice.Between(1, 101);
        return make_user_win
            ? draw switch { <= 60 => 2, <= 85 => 1, _ => 0 }
            : draw switch { <= 40 => 0, <= 80 => 1, _ => 2 };
    }

    /// <summary>Puts the pointer where a four is certain, for the manager's first try.</summary>
    public void SetBallForTutorial()
    {
        var four = Ranges.First(range => range.result == 4);
        pointer_angle = four.start_angle + (four.end_angle - four.start_angle) * dice.Part();
    }
}
