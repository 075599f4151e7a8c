namespace Vantrel.Core;

/// <summary>How boldly a side bats when its captain has left orders instead of deciding over by over.</summary>
static class BattingPlan
{
    const int OversOfAGroup = 4;

    /// <summary>By aggression, what a ball costs and brings between equal sides.</summary>
    static readonly (double wickets, double runs)[] average =
        [.. Enumerable.Range(0, 5).Select(level => TwentyOverMatchEngine.GetAverage(star_difference: 0, level))];

    /// <summary>The level that the order sets for the over that starts, or the one that the score calls for.</summary>
    public static int Aggression(Match match, MatchInning innings, MatchOrder order)
    {
        int group = Math.Min(innings.total_balls / 6 / OversOfAGroup, 4);
        int level = order.getAggressionValues()[group];
        if (level is >= Core.Aggression.UltraDefensive and <= Core.Aggression.UltraAggressive) return level;

        int balls_left = match.total_overs * 6 - innings.total_balls;
        int target = innings.number == 2 ? match.first_innings.total_runs + 1 : order.batting_first_target;
        return target > innings.total_runs
            ? Chase(target - innings.total_runs, balls_left)
            : Last(match.max_number_of_wickets - innings.total_wickets, balls_left);
    }

    /// <summary>The lowest level that makes the runs in time.</summary>
    static int Chase(int runs_needed, int balls_left)
    {
        int level = Core.Aggression.Defensive;
        while (level < Core.Aggression.UltraAggressive && average[level].runs * balls_left < runs_needed) level++;
        return level;
    }

    /// <summary>The highest level at which the wickets last to the end.</summary>
    static int Last(int wickets_left, int balls_left)
    {
        int level = Core.Aggression.UltraAggressive;
        while (level > Core.Aggression.Defensive && average[level].wickets * balls_left > wickets_left - 1) level--;
        return level;
    }
}
