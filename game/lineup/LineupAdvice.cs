namespace Vantrel.Game;

/// <summary>Says who clearly does better what somebody else has got to do: by his stars, and as he is today. Empty: nobody.</summary>
sealed class LineupAdvice(LineupDraft lineup)
{
    /// <summary>The first batsmen face most balls.</summary>
    const int Top = 5;

    public string Batting(MatchOrder order)
    {
        var batsmen = order.BattingOrder.Select(lineup.PlayerOf).OfType<Player>().ToList();
        return batsmen.Skip(Top).MaxBy(player => player.BattingStars) is { } late && batsmen.Take(Top).MinBy(player => player.BattingStars) is { } early
            && IsBetter(late, early, Craft.Batting) ? $"{late.Name} bats better than {early.Name}, but comes in later." : "";
    }

    /// <summary>The best bowler who has an over left could have one of the weakest. While some are free, he can still get those.</summary>
    public string Bowling(MatchOrder order)
    {
        var plan = lineup.PlanOf(order);
        if (plan.Free.Any() || lineup.Bowlers.FirstOrDefault(player => plan.CountOf(player) < OversPlan.Most) is not { } free) return "";
        var other = Enumerable.Range(1, OversPlan.Overs).Where(over => plan.Obstacle(free, over) == null).Select(over => plan[over]!)
            .MinBy(player => player.BowlingStars);
        return other == null || !IsBetter(free, other, Craft.Bowling) ? ""
            : $"{free.Name} {(plan.CountOf(free) > 0 ? "could bowl more" : "has no over")}, and bowls better than {other.Name}.";
    }

    /// <summary>Whoever bowls can't have the gloves.</summary>
    public string Keeping =>
        lineup.PlayerOf(lineup.First.WicketKeeperId) is { } keeper
        && lineup.PlayerOf(LineupRules.Keeper(lineup.Side.OfType<Player>().Where(player => !lineup.Bowls(player)))) is { } better
        && better.WicketKeepingStars > LineupRules.Notable * keeper.WicketKeepingStars ? $"{better.Name} keeps better than {keeper.Name}." : "";

    static bool IsBetter(Player one, Player other, Craft craft) =>
        Array.TrueForAll([false, true], inForm => one.StarsFor(craft, inForm) > LineupRules.Notable * other.StarsFor(craft, inForm));
}
