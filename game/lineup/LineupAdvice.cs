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

    /// <summary>While there are overs left, he can still get one.</summary>
    public string Bowling(MatchOrder order)
    {
        if (order.BowlingPositions.Count < LineupRules.Overs) return "";
        var overs = order.BowlingPositions.ToLookup(over => over.PlayerId, over => over.OverNumber);
        return lineup.Bowlers.FirstOrDefault(player => overs[player.Id].Count() < LineupRules.MostOvers) is { } free
            && lineup.Bowlers.LastOrDefault(player => overs[player.Id].Any(over => !overs[free.Id].Any(own => Math.Abs(own - over) < 2))) is { } other
            && IsBetter(free, other, Craft.Bowling)
            ? $"{free.Name} {(overs.Contains(free.Id) ? "could bowl more" : "has no over")}, and bowls better than {other.Name}." : "";
    }

    /// <summary>Whoever bowls can't have the gloves.</summary>
    public string Keeping =>
        lineup.PlayerOf(lineup.First.WicketKeeperId) is { } keeper
        && lineup.PlayerOf(LineupRules.Keeper(lineup.Side.OfType<Player>().Where(player => !lineup.Bowls(player)))) is { } better
        && better.WicketKeepingStars > LineupRules.Notable * keeper.WicketKeepingStars ? $"{better.Name} keeps better than {keeper.Name}." : "";

    static bool IsBetter(Player one, Player other, Craft craft) =>
        Array.TrueForAll([false, true], inForm => one.StarsFor(craft, inForm) > LineupRules.Notable * other.StarsFor(craft, inForm));
}
