namespace Vantrel.Game;

/// <summary>
/// Advises the manager to swap two players if one is clearly better at the other's job. Batsmen and bowlers are only
/// suggested if they are better both with and without the effect of form and fitness. Each piece of advice is empty if
/// there is nothing to improve.
/// </summary>
sealed class LineupAdvice(LineupDraft lineup)
{
    /// <summary>The number of top-order batsmen, who face most of the balls.</summary>
    const int TopOrderSize = 5;

    public string Batting(MatchOrder order)
    {
        var batsmen = order.BattingOrder.Select(lineup.FindPlayer).OfType<Player>().ToList();
        return
            batsmen.Skip(TopOrderSize).MaxBy(player => player.BattingStars) is { } late
            && batsmen.Take(TopOrderSize).MinBy(player => player.BattingStars) is { } early
            && IsBetter(late, early, Discipline.Batting)
            ? $"{late.Name} bats better than {early.Name}, but comes in later."
            : "";
    }

    /// <summary>
    /// Advises giving one of the weakest bowler's overs to the best bowler who may still bowl. Empty while any overs
    /// are free, because the best bowler could take those instead.
    /// </summary>
    public string Bowling(MatchOrder order)
    {
        var plan = lineup.PlanOf(order);
        if (
            plan.FreeOvers.Any()
            || lineup.Bowlers.FirstOrDefault(player => plan.CountOf(player) < BowlingPlan.MaxOversPerBowler)
                is not { } free
        )
            return "";
        var other = Enumerable
            .Range(1, BowlingPlan.Overs)
            .Where(over => plan.WhyNotBowl(free, over) == null)
            .Select(over => plan[over]!)
            .MinBy(player => player.BowlingStars);
        return other == null || !IsBetter(free, other, Discipline.Bowling)
            ? ""
            : $"{free.Name} bowls better than {other.Name}, {(plan.CountOf(free) > 0 ? "and could bowl more" : "but has no overs")}.";
    }

    /// <summary>Suggests a better keeper. Players who bowl can't keep wicket.</summary>
    public string Keeping =>
        lineup.FindPlayer(lineup.BatFirstOrder.WicketKeeperId) is { } keeper
        && lineup.FindPlayer(
            LineupRules.ChooseKeeper(lineup.Side.OfType<Player>().Where(player => !lineup.Bowls(player)))
        )
            is { } better
        && better.WicketKeepingStars > LineupRules.NotableAdvantage * keeper.WicketKeepingStars
            ? $"{better.Name} keeps better than {keeper.Name}."
            : "";

    static bool IsBetter(Player one, Player other, Discipline discipline) =>
        Array.TrueForAll([false, true], inForm =>
            one.StarsFor(discipline, inForm) > LineupRules.NotableAdvantage * other.StarsFor(discipline, inForm)
        );
}
