namespace Vantrel.Server;

/// <summary>
/// A match between two clubs as its loser sees it: how often he would win such a match, and what would help him in the next one.
/// </summary>
sealed class Defeat
{
    const int Tips = 2;

    /// <summary>Balls, or wickets, that were left when they could have been used.</summary>
    const int Balls = 12, Wickets = 5;

    /// <summary>It is told that players were tired when rested ones would win so many matches more in a hundred.</summary>
    const int Telling = 5;

    /// <summary>By what factor somebody has to be better before it is a mistake that somebody else had his place.</summary>
    const float Clearly = 1.25f;

    /// <summary>Places at which somebody bats for long.</summary>
    const int Top = 3;

    /// <summary>In an ordinary innings. Who loses with fewer on both sides lacks runs, and with more he lacks bowlers.</summary>
    const int RunsOfAnOver = 8;

    readonly Match match;
    readonly MatchInning batting, bowling;
    readonly MatchOrder order;
    readonly List<Player> others;

    /// <param name="match">As it was played.</param>
    /// <param name="clubId">Who has lost it.</param>
    public Defeat(Match match, int clubId)
    {
        this.match = match;
        bool isHome = match.HomeTeamId == clubId;
        (batting, bowling) = match.InningsOf(isHome);
        order = isHome ? match.HomeTeamMatchOrder : match.AwayTeamMatchOrder;
        (Eleven, others) = (SideOf(batting), SideOf(bowling));
    }

    /// <summary>Those who have lost, in the order in which they were to bat.</summary>
    public List<Player> Eleven { get; }

    /// <summary>As they were on that day.</summary>
    List<Player> SideOf(MatchInning innings)
    {
        var squad = (innings.IsHomeTeam ? match.HomeTeamPlayers : match.AwayTeamPlayers).ToDictionary(player => player.Id);
        var eleven = innings.BattingScoreCard.ConvertAll(batsman => squad[batsman.PlayerId]);
        foreach (var player in eleven) (player.FormBoost, player.FitnessBoost) = (player.FormBoostPercentage, player.FitnessBatBoostPercentage);
        return eleven;
    }

    /// <param name="hasExtremes">Its manager can choose the two extreme levels of aggression.</param>
    public List<LossReasonDataRow> Tell(bool hasExtremes) =>
        [Outlook, .. OfPlan(hasExtremes).Concat(OfPlaces()).Concat(OfFitness()).Concat(OfPlayers()).Take(Tips)];

    /// <summary>Luck evens out: whoever was the stronger one hears it.</summary>
    public LossReasonDataRow Outlook => Math.Clamp((int)Math.Round(10 * Chance(Eleven)), 1, 9) switch
    {
        >= 5 and var wins => Row($"You would win {wins} of 10 such matches. {Comfort(match)}"),
        var wins => Row($"They are stronger, and win {10 - wins} of 10 such matches. {Comfort(match)}", "Squad", PageNames.Players),
    };

    double Chance(List<Player> eleven) => Odds.Of(SideStrength.InMatch(eleven), SideStrength.InMatch(others));

    int PercentOf(List<Player> eleven) => (int)Math.Round(100 * Chance(eleven));

    /// <summary>How little the losers lacked, or else who of them has done his part.</summary>
    public static string Comfort(Match match)
    {
        const int Fifty = 50, Haul = 3;
        var (first, second) = (match.FirstInnings, match.SecondInnings);
        int missing = first.TotalRuns + 1 - second.TotalRuns, ballsLeft = 6 * match.TotalOvers - second.TotalBalls;
        if (missing is > 0 and <= 6) return $"A single {(missing <= 4 ? "four" : "six")} was missing.";
        if (missing <= 0 && ballsLeft < 6) return ballsLeft == 0 ? "They needed the very last ball." : $"They had {Quantity.Of(ballsLeft, "ball")} to spare.";

        var (own, other) = missing > 0 ? (second, first) : (first, second);
        return own.BattingScoreCard.MaxBy(batsman => batsman.RunsScored) is { RunsScored: >= Fifty } hero
            ? $"{Short(hero.PlayerName)}'s {hero.RunsScored} deserved more."
            : other.BowlingScoreCard.MaxBy(bowler => (bowler.Wickets, -bowler.RunsConceded)) is { Wickets: >= Haul } bowler
            ? $"{Short(bowler.PlayerName)}'s {bowler.Wickets} wickets deserved more."
            : missing > 0 ? $"{missing} more runs would have won it." : $"They had {Quantity.Of(ballsLeft, "ball")} to spare.";
    }

    IEnumerable<LossReasonDataRow> OfPlan(bool hasExtremes)
    {
        var advised = Lineups.PlanOfFirst(hasExtremes);
        // what batsmen did as needed is no fault of the line-up
        var levels = order.GetAggressionValues().FindAll(level => level is >= Aggression.UltraDefensive and <= Aggression.UltraAggressive);
        int ballsLeft = 6 * match.TotalOvers - batting.TotalBalls, wicketsLeft = match.MaxNumberOfWickets - batting.TotalWickets;
        if (wicketsLeft == 0 && ballsLeft >= Balls && levels.Sum() > advised.Sum())
            yield return OfLineup($"All out with {ballsLeft} balls to spare. Your line-up says how calmly they bat.");
        else if (wicketsLeft >= Wickets && order.GetAggressionValues().Zip(advised).Any(phase => levels.Contains(phase.First) && phase.First < phase.Second))
            yield return OfLineup($"{wicketsLeft} wickets were left at the end. Your line-up says how boldly they bat.");

        if (Lineups.TossOn(match.PitchDetails, Eleven.FindAll(player => OversOf(player) > 0)) is { } wanted && wanted != order.Toss)
            yield return OfLineup($"On such a pitch it pays to {(wanted == 0 ? "bat" : "bowl")} first. Your line-up says what you do with the toss.");
    }

    /// <summary>Who should have had the place of somebody else.</summary>
    IEnumerable<LossReasonDataRow> OfPlaces()
    {
        var free = Eleven.Where(player => player.Id != order.WicketKeeperId && OversOf(player) < LineupRules.MostOvers).MaxBy(Bowling);
        var worst = Eleven.Where(player => OversOf(player) > 0).MinBy(Bowling);
        if (free != null && worst != null && Bowling(free) > Clearly * Bowling(worst))
            yield return OfLineup($"{Short(free.Name)} is a better bowler than {Short(worst.Name)}, and could bowl more overs.");

        var (early, late) = (Eleven.Take(Top).MinBy(Batting), Eleven.Skip(Top).MaxBy(Batting));
        if (early != null && late != null && Batting(late) > Clearly * Batting(early))
            yield return OfLineup($"{Short(late.Name)} is a better batsman than {Short(early.Name)}, and came in after him.");
    }

    int OversOf(Player player) => order.BowlingPositions.Count(over => over.PlayerId == player.Id);

    float Bowling(Player player) =>
        player.CalculateFormAndFitnessEffect("bowling_stars") * (player.Spins() ? match.PitchDetails.Spin : match.PitchDetails.Seam);

    static float Batting(Player player) => player.CalculateFormAndFitnessEffect("batting_stars");

    IEnumerable<LossReasonDataRow> OfFitness()
    {
        int tired = Eleven.Count(player => player.FitnessBoost < 0), now = PercentOf(Eleven), rested = PercentOf(Eleven.ConvertAll(Rested));
        if (rested - now < Telling) yield break;
        string who = tired == Eleven.Count ? "All of your eleven were" : tired == 1 ? "One of your eleven was" : $"{tired} of your eleven were";
        yield return Row($"{who} tired. Rested, you would win {rested} of 100 such matches, and not {now}.", "Gym", PageNames.Gym);
    }

    static Player Rested(Player player)
    {
        var rested = player.ForMatch();
        (rested.FormBoost, rested.FitnessBoost) = (player.FormBoost, Math.Max(0, player.FitnessBoost));
        return rested;
    }

    /// <summary>Of those who aren't the best, the one who has cost most.</summary>
    IEnumerable<LossReasonDataRow> OfPlayers()
    {
        var bowlers = Eleven.FindAll(player => OversOf(player) > 0);
        var (weakBatsmen, weakBowlers) = (Weaker([.. Eleven.Except(bowlers)], Batting), Weaker(bowlers, Bowling));
        bool lacksRuns = batting.TotalRuns + bowling.TotalRuns < 2 * RunsOfAnOver * match.TotalOvers;
        var early = batting.BattingScoreCard.Where(batsman => weakBatsmen.Contains(batsman.PlayerId) && batsman is { YetToBat: false, CurrentlyBatting: false })
            .MinBy(batsman => batsman.RunsScored);
        var dear = bowling.BowlingScoreCard.Where(bowler => weakBowlers.Contains(bowler.PlayerId)).MaxBy(bowler => bowler.RunsConceded);
        if (lacksRuns && early != null) yield return ToTrain(early.PlayerId, $"{Short(early.PlayerName)} was out for {early.RunsScored}", "batsman");
        else if (dear != null) yield return ToTrain(dear.PlayerId, $"{Short(dear.PlayerName)} went for {dear.RunsConceded} runs", "bowler");
    }

    static List<int> Weaker(List<Player> players, Func<Player, float> stars) =>
        [.. players.Where(player => stars(player) <= players.Average(stars)).Select(player => player.Id)];

    static string Short(string name) => Player.Abbreviate(name);

    static LossReasonDataRow ToTrain(int playerId, string what, string craft)
    {
        var reason = Row($"{what}. Train him, or find a better {craft}.", "Training", PageNames.Training);
        reason.BundleData = BundleData.Of(("player_id", playerId));
        return reason;
    }

    static LossReasonDataRow OfLineup(string text) => Row(text, "Line-up", PageNames.SetOrder);

    static LossReasonDataRow Row(string text, string button = "", string page = "") => new() { TextMessage = text, ButtonText = button, PrefabPath = page };
}
