namespace Vantrel.Server;

/// <summary>
/// Tells the loser of a match between two clubs how often they would win if it were played again, and what would help
/// them in the next match.
/// </summary>
sealed class DefeatAnalysis
{
    const int MaxTips = 2;

    /// <summary>The line-up is criticised if at least this many balls, or wickets, were left unused.</summary>
    const int MinUnusedBalls = 12;
    const int MinUnusedWickets = 5;

    /// <summary>
    /// The manager is advised to rest tired players if that would raise the chance of winning by at least this many
    /// percentage points.
    /// </summary>
    const int MinExtraWins = 5;

    /// <summary>
    /// Choosing one player over another counts as a mistake if the other was better by at least this factor.
    /// </summary>
    const float ClearlyBetterFactor = 1.25f;

    /// <summary>
    /// The number of places at the top of the batting order, where batsmen usually stay in for a long time.
    /// </summary>
    const int TopOrderPlaces = 3;

    /// <summary>
    /// The usual number of runs in an over. If a match had fewer runs per over, the loser's batsmen are blamed,
    /// otherwise the bowlers.
    /// </summary>
    const int UsualRunsPerOver = 8;

    readonly Match match;
    readonly MatchInnings batting,
        bowling;
    readonly MatchOrder order;
    readonly List<Player> others;

    /// <param name="match">The match after it has been played.</param>
    /// <param name="clubId">The club that has lost.</param>
    public DefeatAnalysis(Match match, int clubId)
    {
        this.match = match;
        bool isHome = match.HomeTeamId == clubId;
        (batting, bowling) = match.InningsOf(isHome);
        order = isHome ? match.HomeTeamMatchOrder : match.AwayTeamMatchOrder;
        Eleven = SideOf(batting);
        others = SideOf(bowling);
    }

    /// <summary>The losing side, in its batting order.</summary>
    public List<Player> Eleven { get; }

    /// <summary>Returns the players of a side with the form and fitness that they had in the match.</summary>
    List<Player> SideOf(MatchInnings innings)
    {
        var squad = (innings.IsHomeTeam ? match.HomeTeamPlayers : match.AwayTeamPlayers).ToDictionary(player =>
            player.Id
        );
        var eleven = innings.BattingScoreCard.ConvertAll(batsman => squad[batsman.PlayerId]);
        foreach (var player in eleven)
        {
            player.FormBoost = player.FormBoostPercentage;
            player.FitnessBoost = player.FitnessBatBoostPercentage;
        }
        return eleven;
    }

    /// <param name="hasExtremes">Whether the manager can choose the two extreme levels of aggression.</param>
    public List<LossReason> GetReasons(bool hasExtremes) =>
        [
            Outlook,
            .. CheckPlan(hasExtremes)
                .Concat(CheckPositions())
                .Concat(CheckFitness())
                .Concat(CheckPlayers())
                .Take(MaxTips),
        ];

    /// <summary>
    /// Tells the loser how many of ten such matches their side would win. Even the stronger side can lose one through
    /// bad luck.
    /// </summary>
    public LossReason Outlook =>
        Math.Clamp((int)Math.Round(10 * Chance(Eleven)), 1, 9) switch
        {
            >= 5 and var wins => CreateTip($"You'd win {wins} of 10 matches like this. {FormatConsolation(match)}"),
            var wins => CreateTip(
                $"They're stronger, and win {10 - wins} of 10 matches like this. {FormatConsolation(match)}",
                "Squad",
                PageNames.Players
            ),
        };

    double Chance(List<Player> eleven) => WinChance.Of(SideStrength.InMatch(eleven), SideStrength.InMatch(others));

    int PercentOf(List<Player> eleven) => (int)Math.Round(100 * Chance(eleven));

    /// <summary>
    /// Returns a consoling sentence: how narrow the defeat was, or else who played well on the losing side.
    /// </summary>
    public static string FormatConsolation(Match match)
    {
        const int Fifty = 50;
        const int Haul = 3;
        var first = match.FirstInnings;
        var second = match.SecondInnings;
        int missing = first.TotalRuns + 1 - second.TotalRuns;
        int ballsLeft = 6 * match.TotalOvers - second.TotalBalls;
        if (missing is > 0 and <= 6)
            return $"You were just a {(missing <= 4 ? "four" : "six")} short.";
        if (missing <= 0 && ballsLeft < 6)
            return ballsLeft == 0
                ? "They needed the very last ball."
                : $"They had {Quantity.Of(ballsLeft, "ball")} to spare.";

        var (own, other) = missing > 0 ? (second, first) : (first, second);
        return own.BattingScoreCard.MaxBy(batsman => batsman.RunsScored) is { RunsScored: >= Fifty } hero
                ? $"{ShortNameOf(hero.PlayerName)}'s {hero.RunsScored} deserved better."
            : other.BowlingScoreCard.MaxBy(bowler => (bowler.Wickets, -bowler.RunsConceded))
                is { Wickets: >= Haul } bowler
                ? $"{ShortNameOf(bowler.PlayerName)}'s {bowler.Wickets} wickets deserved better."
            : missing > 0 ? $"{missing} more runs would have won it."
            : $"They had {Quantity.Of(ballsLeft, "ball")} to spare.";
    }

    IEnumerable<LossReason> CheckPlan(bool hasExtremes)
    {
        // phases set to "as needed" don't count, because the line-up isn't to blame for them
        var phases = order
            .GetAggressionValues()
            .Zip(AutoLineup.DefaultBattingPlan(hasExtremes), (chosen, advised) => (Chosen: chosen, Advised: advised))
            .Where(phase => phase.Chosen is >= Aggression.UltraDefensive and <= Aggression.UltraAggressive)
            .ToList();
        int ballsLeft = 6 * match.TotalOvers - batting.TotalBalls;
        int wicketsLeft = match.MaxWickets - batting.TotalWickets;
        if (wicketsLeft == 0 && ballsLeft >= MinUnusedBalls && phases.Sum(phase => phase.Chosen - phase.Advised) > 0)
            yield return CreateLineupTip(
                $"All out with {ballsLeft} balls left. You can choose calmer batting in your line-up."
            );
        else if (wicketsLeft >= MinUnusedWickets && phases.Exists(phase => phase.Chosen < phase.Advised))
            yield return CreateLineupTip(
                $"{wicketsLeft} wickets were still in hand. You can choose bolder batting in your line-up."
            );

        if (
            AutoLineup.TossOn(match.PitchDetails, Eleven.FindAll(player => OversOf(player) > 0)) is { } wanted
            && wanted != order.Toss
        )
            yield return CreateLineupTip(
                $"On that pitch it pays to {(wanted == 0 ? "bat" : "bowl")} first. You can choose that in your line-up."
            );
    }

    /// <summary>Finds players who should have bowled more overs or batted earlier than weaker ones.</summary>
    IEnumerable<LossReason> CheckPositions()
    {
        var free = Eleven
            .Where(player => player.Id != order.WicketKeeperId && OversOf(player) < LineupRules.MaxBowlerOvers)
            .MaxBy(Bowling);
        var worst = Eleven.Where(player => OversOf(player) > 0).MinBy(Bowling);
        if (free != null && worst != null && Bowling(free) > ClearlyBetterFactor * Bowling(worst))
            yield return CreateLineupTip(
                $"{ShortNameOf(free.Name)} is a better bowler than {ShortNameOf(worst.Name)}, and could bowl more overs."
            );

        var early = Eleven.Take(TopOrderPlaces).MinBy(Batting);
        var late = Eleven.Skip(TopOrderPlaces).MaxBy(Batting);
        if (early != null && late != null && Batting(late) > ClearlyBetterFactor * Batting(early))
            yield return CreateLineupTip(
                $"{ShortNameOf(late.Name)} is a better batsman than {ShortNameOf(early.Name)}, but came in after him."
            );
    }

    int OversOf(Player player) => order.PlannedOvers.Count(over => over.PlayerId == player.Id);

    float Bowling(Player player) =>
        player.GetStarsInForm("bowling_stars")
        * (player.IsSpinner() ? match.PitchDetails.Spin : match.PitchDetails.Seam);

    static float Batting(Player player) => player.GetStarsInForm("batting_stars");

    IEnumerable<LossReason> CheckFitness()
    {
        int tired = Eleven.Count(player => player.FitnessBoost < 0);
        int now = PercentOf(Eleven);
        int rested = PercentOf(Eleven.ConvertAll(Rested));
        if (rested - now < MinExtraWins)
            yield break;
        string who =
            tired == Eleven.Count ? "All of your eleven were"
            : tired == 1 ? "One of your eleven was"
            : $"{tired} of your eleven were";
        yield return CreateTip(
            $"{who} tired. Rested, you'd win {rested} of 100 such matches, not {now}.",
            "Gym",
            PageNames.Gym
        );
    }

    static Player Rested(Player player)
    {
        var rested = player.ForMatch();
        rested.FormBoost = player.FormBoost;
        rested.FitnessBoost = Math.Max(0, player.FitnessBoost);
        return rested;
    }

    /// <summary>
    /// Finds the below-average player who did the most harm: a batsman out for few runs, or a bowler who conceded many.
    /// </summary>
    IEnumerable<LossReason> CheckPlayers()
    {
        var bowlers = Eleven.FindAll(player => OversOf(player) > 0);
        var weakBatsmen = Weaker([.. Eleven.Except(bowlers)], Batting);
        var weakBowlers = Weaker(bowlers, Bowling);
        bool lacksRuns = batting.TotalRuns + bowling.TotalRuns < 2 * UsualRunsPerOver * match.TotalOvers;
        var early = batting
            .BattingScoreCard.Where(batsman =>
                weakBatsmen.Contains(batsman.PlayerId) && batsman is { IsWaiting: false, IsBatting: false }
            )
            .MinBy(batsman => batsman.RunsScored);
        var dear = bowling
            .BowlingScoreCard.Where(bowler => weakBowlers.Contains(bowler.PlayerId))
            .MaxBy(bowler => bowler.RunsConceded);
        if (lacksRuns && early != null)
            yield return CreateTrainingTip(
                early.PlayerId,
                $"{ShortNameOf(early.PlayerName)} was out for {early.RunsScored}",
                "batsman"
            );
        else if (dear != null)
            yield return CreateTrainingTip(
                dear.PlayerId,
                $"{ShortNameOf(dear.PlayerName)} went for {dear.RunsConceded} runs",
                "bowler"
            );
    }

    static List<int> Weaker(List<Player> players, Func<Player, float> stars) =>
        [.. players.Where(player => stars(player) <= players.Average(stars)).Select(player => player.Id)];

    static string ShortNameOf(string name) => Player.Abbreviate(name);

    static LossReason CreateTrainingTip(int playerId, string what, string discipline)
    {
        var reason = CreateTip($"{what}. Train him, or find a better {discipline}.", "Training", PageNames.Training);
        reason.PageArguments = PageArguments.Of(("player_id", playerId));
        return reason;
    }

    static LossReason CreateLineupTip(string text) => CreateTip(text, "Line-up", PageNames.Lineup);

    static LossReason CreateTip(string text, string button = "", string page = "") =>
        new()
        {
            Text = text,
            ButtonText = button,
            PageName = page,
        };
}
