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

    /// <summary>The number of batsmen who come in when the innings begins.</summary>
    const int Openers = 2;

    /// <summary>
    /// Names a top-order batsman and a clearly better one who comes in later. Of several such pairs, the one with the
    /// greatest difference is named.
    /// </summary>
    public string Batting(MatchOrder order)
    {
        var batsmen = order.BattingOrder.Select(lineup.FindPlayer).OfType<Player>().ToList();
        var advice =
            from place in Enumerable.Range(0, Math.Min(TopOrderSize, batsmen.Count))
            let early = batsmen[place]
            let late = batsmen.Skip(Math.Max(place + 1, Openers)).MaxBy(player => player.BattingStars)
            where late != null && IsBetter(late, early, Discipline.Batting)
            orderby late.BattingStars - early.BattingStars descending
            select $"{late.Name} bats better than {early.Name}, but comes in later.";
        return advice.FirstOrDefault("");
    }

    /// <summary>
    /// Advises giving one of the weakest bowler's overs to the best bowler who may still bowl. Empty while any overs
    /// are free, because the best bowler could take those instead.
    /// </summary>
    public string Bowling(MatchOrder order)
    {
        var plan = lineup.CreatePlan(order);
        if (plan.FreeOvers.Any())
            return "";
        var bestAvailable = lineup.Bowlers.FirstOrDefault(player =>
            plan.CountOvers(player) < BowlingPlan.MaxOversPerBowler
        );
        if (bestAvailable == null)
            return "";

        var possibleOvers = Enumerable
            .Range(1, BowlingPlan.Overs)
            .Where(over => plan.WhyNotBowl(bestAvailable, over) == null);
        var weakest = possibleOvers.Select(over => plan[over]!).MinBy(player => player.BowlingStars);
        if (weakest == null || !IsBetter(bestAvailable, weakest, Discipline.Bowling))
            return "";
        string reason = plan.CountOvers(bestAvailable) > 0 ? "and could bowl more" : "but has no overs";
        return $"{bestAvailable.Name} bowls better than {weakest.Name}, {reason}.";
    }

    /// <summary>Suggests a better keeper. Players who bowl can't keep wicket.</summary>
    public string Keeping
    {
        get
        {
            var keeper = lineup.FindPlayer(lineup.BatFirstOrder.WicketKeeperId);
            var candidates = lineup.Side.OfType<Player>().Where(player => !lineup.Bowls(player));
            var bestKeeper = lineup.FindPlayer(LineupRules.ChooseKeeper(candidates));
            if (keeper == null || bestKeeper == null)
                return "";
            bool isNotable = bestKeeper.WicketKeepingStars > LineupRules.NotableAdvantage * keeper.WicketKeepingStars;
            return isNotable ? $"{bestKeeper.Name} keeps better than {keeper.Name}." : "";
        }
    }

    /// <summary>
    /// Whether a player is clearly better than another, both with and without the effect of form and fitness.
    /// </summary>
    static bool IsBetter(Player player, Player other, Discipline discipline)
    {
        return IsBetterWith(inForm: false) && IsBetterWith(inForm: true);

        bool IsBetterWith(bool inForm) =>
            player.StarsFor(discipline, inForm) > LineupRules.NotableAdvantage * other.StarsFor(discipline, inForm);
    }
}
