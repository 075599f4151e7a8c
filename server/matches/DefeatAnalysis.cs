using System.Diagnostics.CodeAnalysis;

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

    /// <summary>A batsman who was out for more runs than this isn't blamed.</summary>
    const int MaxBlamedRuns = 20;

    /// <summary>A player on the losing side is praised for at least this many runs, or wickets.</summary>
    const int PraisedRuns = 50;
    const int PraisedWickets = 3;

    readonly Match match;

    /// <summary>The innings in which the losing side batted, and the one in which it bowled.</summary>
    readonly MatchInnings batting,
        bowling;

    /// <summary>The losing side's line-up and tactics.</summary>
    readonly MatchOrder order;
    readonly List<Player> opponents;

    /// <param name="match">The match after it has been played.</param>
    /// <param name="clubId">The club that has lost.</param>
    public DefeatAnalysis(Match match, int clubId)
    {
        this.match = match;
        bool isHome = match.HomeTeamId == clubId;
        (batting, bowling) = match.InningsOf(isHome);
        order = isHome ? match.HomeTeamMatchOrder : match.AwayTeamMatchOrder;
        Eleven = SideOf(batting);
        opponents = SideOf(bowling);
    }

    /// <summary>The losing side, in its batting order.</summary>
    public List<Player> Eleven { get; }

    /// <summary>Returns the players who batted in an innings, with the form and fitness that they had then.</summary>
    List<Player> SideOf(MatchInnings innings)
    {
        var squad = innings.IsHomeTeam ? match.HomeTeamPlayers : match.AwayTeamPlayers;
        var playersById = squad.ToDictionary(player => player.Id);
        var eleven = innings.BattingScoreCard.ConvertAll(batsman => playersById[batsman.PlayerId]);
        foreach (var player in eleven)
        {
            player.FormBoost = player.FormBoostPercentage;
            player.FitnessBoost = player.FitnessBatBoostPercentage;
        }
        return eleven;
    }

    /// <param name="hasExtremes">Whether the manager can choose the two extreme levels of aggression.</param>
    /// <param name="squad">The IDs of the club's players. Guests from other clubs aren't among them.</param>
    public List<LossReason> GetReasons(bool hasExtremes, IReadOnlyCollection<int> squad)
    {
        var tips = CheckPlan(hasExtremes)
            .Concat(CheckToss(hasExtremes))
            .Concat(CheckOvers())
            .Concat(CheckBattingOrder())
            .Concat(CheckFitness())
            .Concat(CheckPlayers(squad));
        return [Outlook, .. tips.Take(MaxTips)];
    }

    /// <summary>
    /// Tells the loser how many of ten such matches their side would win with a good line-up. Even the stronger side can
    /// lose one through bad luck.
    /// </summary>
    public LossReason Outlook
    {
        get
        {
            int wins = Math.Clamp((int)Math.Round(10 * ChanceOf(Eleven)), 1, 9);
            string consolation = FormatConsolation(match);
            if (wins >= 5)
                return CreateTip($"You could win {wins} of 10 matches like this. {consolation}");
            return CreateTip(
                $"They're stronger, and win {10 - wins} of 10 matches like this. {consolation}",
                "Squad",
                PageNames.Players
            );
        }
    }

    double ChanceOf(List<Player> eleven) => WinChance.Of(SideStrength.InMatch(eleven), SideStrength.InMatch(opponents));

    int PercentOf(List<Player> eleven) => (int)Math.Round(100 * ChanceOf(eleven));

    /// <summary>
    /// Returns a consoling sentence: how narrow the defeat was, or else who played well on the losing side.
    /// </summary>
    public static string FormatConsolation(Match match)
    {
        int missingRuns = match.FirstInnings.TotalRuns + 1 - match.SecondInnings.TotalRuns;
        bool hasFailedToChase = missingRuns > 0;
        return hasFailedToChase ? ConsoleChasers(match, missingRuns) : ConsoleDefenders(match);
    }

    /// <summary>Consoles a side that batted second and didn't reach the target.</summary>
    static string ConsoleChasers(Match match, int missingRuns)
    {
        if (missingRuns <= 4)
            return "You were just a four short.";
        if (missingRuns <= 6)
            return "You were just a six short.";
        return PraiseBestPlayer(batting: match.SecondInnings, bowling: match.FirstInnings)
            ?? $"{missingRuns} more runs would have won it.";
    }

    /// <summary>Consoles a side that batted first, and whose total was beaten.</summary>
    static string ConsoleDefenders(Match match)
    {
        int ballsLeft = Match.BallsPerOver * match.TotalOvers - match.SecondInnings.TotalBalls;
        if (ballsLeft == 0)
            return "They needed the very last ball.";
        string timeLeft = $"They had {Quantity.Of(ballsLeft, "ball")} to spare.";
        bool wasClose = ballsLeft < Match.BallsPerOver;
        if (wasClose)
            return timeLeft;
        return PraiseBestPlayer(batting: match.FirstInnings, bowling: match.SecondInnings) ?? timeLeft;
    }

    /// <summary>Praises the losing side's best batsman or bowler. Null if nobody did particularly well.</summary>
    static string? PraiseBestPlayer(MatchInnings batting, MatchInnings bowling)
    {
        // a batsman who was slower than the others may have cost his side the match
        float usualRate = (float)batting.TotalRuns / batting.TotalBalls;
        var bestBatsman = batting
            .BattingScoreCard.Where(batsman => batsman.RunsScored >= usualRate * batsman.BallsFaced)
            .MaxBy(batsman => batsman.RunsScored);
        if (bestBatsman?.RunsScored >= PraisedRuns)
            return $"{ShortNameOf(bestBatsman.PlayerName)}'s {bestBatsman.RunsScored} deserved better.";
        var bestBowler = bowling.BowlingScoreCard.MaxBy(bowler => (bowler.Wickets, -bowler.RunsConceded));
        if (bestBowler?.Wickets >= PraisedWickets)
            return $"{ShortNameOf(bestBowler.PlayerName)}'s {bestBowler.Wickets} wickets deserved better.";
        return null;
    }

    /// <summary>Checks whether the side batted too boldly or too cautiously, as its manager had planned.</summary>
    /// <param name="hasExtremes">Whether the manager can choose the two extreme levels of aggression.</param>
    IEnumerable<LossReason> CheckPlan(bool hasExtremes)
    {
        var deviations = GetDeviationsFromAdvice(hasExtremes);
        // a calm phase makes up for a bold one, because it saves wickets. Balls that are wasted in a cautious phase
        // don't come back
        bool isBoldOnTheWhole = deviations.Sum() > 0;
        bool hasCautiousPhase = deviations.Exists(levels => levels < 0);
        int ballsLeft = Match.BallsPerOver * match.TotalOvers - batting.TotalBalls;
        int wicketsLeft = match.MaxWickets - batting.TotalWickets;
        bool hasWastedBalls = wicketsLeft == 0 && ballsLeft >= MinUnusedBalls;
        bool hasWastedWickets = wicketsLeft >= MinUnusedWickets;
        if (isBoldOnTheWhole && hasWastedBalls)
            yield return CreateLineupTip(
                $"All out with {ballsLeft} balls left. You can choose calmer batting in your line-up."
            );
        else if (hasCautiousPhase && hasWastedWickets)
            yield return CreateLineupTip(
                $"{wicketsLeft} wickets were still in hand. You can choose bolder batting in your line-up."
            );
    }

    /// <summary>
    /// By how many levels of aggression the manager's plan differs from the advised one in each phase. Negative where
    /// it is more cautious. Phases set to "as needed" are left out, because the line-up isn't to blame for them.
    /// </summary>
    List<int> GetDeviationsFromAdvice(bool hasExtremes)
    {
        var advisedLevels = AutoLineup.CreateDefaultBattingPlan(hasExtremes);
        return
        [
            .. order
                .GetAggressionValues()
                .Zip(advisedLevels, (chosen, advised) => (Chosen: chosen, Advised: advised))
                .Where(phase => phase.Chosen is >= Aggression.UltraDefensive and <= Aggression.UltraAggressive)
                .Select(phase => phase.Chosen - phase.Advised),
        ];
    }

    /// <summary>
    /// Checks whether the manager had made the wrong choice for the toss. Managers who can't let their batsmen slog yet
    /// should always bowl first.
    /// </summary>
    IEnumerable<LossReason> CheckToss(bool hasExtremes)
    {
        int? bestChoice = AutoLineup.TossOn(match.PitchDetails, Bowlers);
        bool canBatFirst = hasExtremes || bestChoice != Lineups.BatFirst;
        if (bestChoice == null || bestChoice == order.Toss || !canBatFirst)
            yield break;
        string advice = bestChoice == Lineups.BatFirst ? "bat" : "bowl";
        yield return CreateLineupTip($"On that pitch it pays to {advice} first. You can choose that in your line-up.");
    }

    /// <summary>Checks whether a better bowler could have bowled some of the worst bowler's overs.</summary>
    IEnumerable<LossReason> CheckOvers()
    {
        var freeBowler = Eleven
            .Where(player => player.Id != order.WicketKeeperId && OversOf(player) < LineupRules.MaxBowlerOvers)
            .MaxBy(BowlingOf);
        var worstBowler = Bowlers.MinBy(BowlingOf);
        if (IsClearlyBetter(freeBowler, worstBowler, BowlingOf))
            yield return CreateLineupTip(
                $"{ShortNameOf(freeBowler.Name)} is a better bowler than {ShortNameOf(worstBowler.Name)}, and could bowl more overs."
            );
    }

    /// <summary>Checks whether a much better batsman came in after the worst one at the top of the order.</summary>
    IEnumerable<LossReason> CheckBattingOrder()
    {
        var earlyBatsman = Eleven.Take(TopOrderPlaces).MinBy(BattingOf);
        var lateBatsman = Eleven.Skip(TopOrderPlaces).MaxBy(BattingOf);
        if (IsClearlyBetter(lateBatsman, earlyBatsman, BattingOf))
            yield return CreateLineupTip(
                $"{ShortNameOf(lateBatsman.Name)} is a better batsman than {ShortNameOf(earlyBatsman.Name)}, but was lower in the order."
            );
    }

    static bool IsClearlyBetter(
        [NotNullWhen(true)] Player? player,
        [NotNullWhen(true)] Player? other,
        Func<Player, float> starsOf
    ) => player != null && other != null && starsOf(player) > ClearlyBetterFactor * starsOf(other);

    int OversOf(Player player) => order.PlannedOvers.Count(over => over.PlayerId == player.Id);

    List<Player> Bowlers => Eleven.FindAll(player => OversOf(player) > 0);

    float BowlingOf(Player player) =>
        player.GetStarsInForm("bowling_stars")
        * (player.IsSpinner() ? match.PitchDetails.Spin : match.PitchDetails.Seam);

    static float BattingOf(Player player) => player.GetStarsInForm("batting_stars");

    IEnumerable<LossReason> CheckFitness()
    {
        int wins = PercentOf(Eleven);
        int winsIfRested = PercentOf(Eleven.ConvertAll(Rested));
        if (winsIfRested - wins < MinExtraWins)
            yield break;
        yield return CreateTip(
            $"{DescribeTired()} tired. Rested, you'd win {winsIfRested} of 100 such matches, not {wins}.",
            "Gym",
            PageNames.Gym
        );
    }

    string DescribeTired()
    {
        int tiredCount = Eleven.Count(player => player.FitnessBoost < 0);
        if (tiredCount == Eleven.Count)
            return "All of your eleven were";
        return tiredCount == 1 ? "One of your eleven was" : $"{tiredCount} of your eleven were";
    }

    /// <summary>Returns a copy of a player as he would be if he weren't tired.</summary>
    static Player Rested(Player player)
    {
        var rested = player.CopyForMatch();
        rested.FormBoost = player.FormBoost;
        rested.FitnessBoost = Math.Max(0, player.FitnessBoost);
        return rested;
    }

    /// <summary>
    /// Finds the player who did the most harm: the batsman out for the fewest runs, or the below-average bowler who
    /// conceded the most. Guests aren't blamed, because the manager can't train them.
    /// </summary>
    IEnumerable<LossReason> CheckPlayers(IReadOnlyCollection<int> squad)
    {
        var bowlers = Bowlers;
        var batsmen = Eleven.Except(bowlers).ToList();
        var weakBatsmen = FindWeaker(batsmen, BattingOf);
        var weakBowlers = FindWeaker(bowlers, BowlingOf);
        var worstBatsman = batting
            .BattingScoreCard.Where(batsman =>
                batsman is { IsWaiting: false, IsBatting: false, RunsScored: <= MaxBlamedRuns }
            )
            .Where(batsman => batsmen.Exists(player => player.Id == batsman.PlayerId))
            .Where(batsman => squad.Contains(batsman.PlayerId))
            .MinBy(batsman => batsman.RunsScored);
        var worstBowler = bowling
            .BowlingScoreCard.Where(bowler => weakBowlers.Contains(bowler.PlayerId) && squad.Contains(bowler.PlayerId))
            .MaxBy(bowler => bowler.RunsConceded);
        bool hadFewRuns = batting.TotalRuns + bowling.TotalRuns < 2 * UsualRunsPerOver * match.TotalOvers;
        if (hadFewRuns && worstBatsman != null)
        {
            string mistake = $"{ShortNameOf(worstBatsman.PlayerName)} was out for {worstBatsman.RunsScored}";
            bool isKeeper = worstBatsman.PlayerId == order.WicketKeeperId;
            string replacement = isKeeper ? "a keeper who bats better" : "a better batsman";
            bool isWeak = weakBatsmen.Contains(worstBatsman.PlayerId);
            yield return isWeak
                ? CreateTrainingTip(worstBatsman.PlayerId, mistake, replacement)
                : CreateTip($"{mistake}. Even good batsmen have such days.");
        }
        else if (worstBowler != null)
            yield return CreateTrainingTip(
                worstBowler.PlayerId,
                $"{ShortNameOf(worstBowler.PlayerName)} went for {worstBowler.RunsConceded} runs",
                "a better bowler"
            );
    }

    /// <summary>Returns the IDs of the players who aren't better than the average of the list.</summary>
    static List<int> FindWeaker(List<Player> players, Func<Player, float> starsOf) =>
        [.. players.Where(player => starsOf(player) <= players.Average(starsOf)).Select(player => player.Id)];

    static string ShortNameOf(string name) => Player.Abbreviate(name);

    /// <param name="replacement">Whom the manager can sign instead.</param>
    static LossReason CreateTrainingTip(int playerId, string mistake, string replacement)
    {
        var reason = CreateTip($"{mistake}. Train him, or find {replacement}.", "Training", PageNames.Training);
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
