namespace Vantrel.Server;

/// <summary>Why a league match was lost, as far as the manager can do something about it before the next one.</summary>
static class LeagueLossReasons
{
    /// <summary>By how much stronger the others are when it shows.</summary>
    const float Outmatched = 1.1f;

    const int AllWickets = 10;

    /// <summary>Balls, or wickets, that were left when they could have been used, and tired players who matter.</summary>
    const int Balls = 12, Wickets = 5, Tired = 3;

    /// <param name="match">With the strengths of both sides.</param>
    /// <param name="batting">The innings of the side that has lost.</param>
    /// <param name="order">By which it has played.</param>
    /// <param name="hasExtremes">Its manager can choose the two extreme levels of aggression.</param>
    public static List<LossReasonDataRow> Of(Match match, MatchInning batting, MatchOrder order, bool hasExtremes)
    {
        var advised = Lineups.PlanOfFirst(hasExtremes);
        // what batsmen did as needed is no fault of the line-up
        var levels = order.GetAggressionValues().FindAll(level => level is >= Aggression.UltraDefensive and <= Aggression.UltraAggressive);
        var (own, other) = match.SidesOf(batting.BattingTeamId);
        var reasons = new List<LossReasonDataRow>();
        int ballsLeft = LineupRules.Balls - batting.TotalBalls, wicketsLeft = AllWickets - batting.TotalWickets;
        bool hasCollapsed = wicketsLeft == 0 && ballsLeft >= Balls;
        if (hasCollapsed && levels.Sum() > advised.Sum())
            Add($"All out with {ballsLeft} balls to spare. Your line-up says how calmly they bat.", "Line-up", PageNames.SetOrder);
        else if (wicketsLeft >= Wickets && order.GetAggressionValues().Zip(advised).Any(phase => levels.Contains(phase.First) && phase.First < phase.Second))
            Add($"{wicketsLeft} wickets were left at the end. Your line-up says how boldly they bat.", "Line-up", PageNames.SetOrder);

        int tired = batting.BattingScoreCard.Count(player => player.FitnessBoost < 0);
        if (tired >= Tired)
            Add($"{(tired == batting.BattingScoreCard.Count ? "All" : $"{tired}")} of your eleven were tired. The gym makes them fit again, and so does rest.",
                "Gym", PageNames.Gym);

        if (other.Batting + other.Bowling > Outmatched * (own.Batting + own.Bowling))
            Add($"{other.Name} have the stronger eleven. Better players, or better trained ones, would help.", "Squad", PageNames.Players);
        if (reasons.Count == 0 && hasCollapsed && levels.Count > 0)
            Add($"All out with {ballsLeft} balls to spare. Who bats boldly has such days, and others on which nobody catches him.",
                "Line-up", PageNames.SetOrder);
        if (reasons.Count == 0) reasons.Add(LossReasons.Close);
        return reasons;

        void Add(string text, string button, string page) => reasons.Add(new() { TextMessage = text, ButtonText = button, PrefabPath = page });
    }
}
