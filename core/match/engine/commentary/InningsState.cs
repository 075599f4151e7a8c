namespace Vantrel.Core;

/// <summary>How an innings stands at the end of an over, as far as the commentary tells of it.</summary>
public readonly record struct InningsState()
{
    public required int over_number { get; init; }
    public required int total_overs { get; init; }
    public required int total_wicket_lost { get; init; }

    /// <summary>Players a side; the last man can't bat alone.</summary>
    public required int max_no_of_players_allowed { get; init; }
    public required int current_innings_total_score { get; init; }

    /// <summary>Runs needed to win, or -1 in the first innings.</summary>
    public int target_for_second_innings { get; init; } = -1;

    internal bool AreOversBowled => over_number >= total_overs;
    internal bool IsAllOut => total_wicket_lost >= max_no_of_players_allowed - 1;
    internal bool HasTarget => target_for_second_innings != -1;
    internal bool IsTargetReached => HasTarget && current_innings_total_score >= target_for_second_innings;
}
