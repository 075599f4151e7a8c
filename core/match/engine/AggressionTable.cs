namespace Vantrel.Core;

/// <summary>
/// The best level of aggression in every situation of a 20-over innings, for a side that is as strong as its opponents.
/// The table is filled from the last ball backwards: once it is known what a side can expect after a ball, it is also
/// known how to play that ball.
/// </summary>
sealed class AggressionTable
{
    const int Balls = LineupRules.Overs * Match.BallsPerOver;
    const int Wickets = LineupRules.Eleven - 1;

    /// <summary>A side that needs more runs than this bats as if it needed this many.</summary>
    const int MaxRunsNeeded = 260;

    /// <summary>The stars of a usual side's batsmen, in batting order, and of its bowlers.</summary>
    static readonly double[] battingStars = [12, 11.2, 10.4, 9.8, 9.2, 8.8, 8, 5.2, 3, 2.7, 2.5];
    const double BowlingStars = 10.3;

    /// <summary>
    /// With a lower chance of reaching its target, a side gives it up, and scores as many runs as it can.
    /// </summary>
    const double HopelessChance = .01;

    /// <summary>
    /// The levels of aggression, beginning with the one that a side prefers if it makes no difference, as when it is sure
    /// to win.
    /// </summary>
    static readonly int[] levels =
    [
        Aggression.Neutral,
        Aggression.Defensive,
        Aggression.Aggressive,
        Aggression.UltraAggressive,
    ];

    /// <summary>
    /// What another level has to gain in runs, or in the chance of reaching a target. This way, rounding errors, which
    /// differ between machines, change no match.
    /// </summary>
    const double MinGain = .0001;

    /// <summary>The table for all matches. Filled when the first one begins, which takes a tenth of a second.</summary>
    public static readonly AggressionTable Instance = new();

    // by the number of balls left, the number of wickets lost and, in the second table, the number of runs needed
    readonly byte[,] levelsForRuns = new byte[Balls + 1, Wickets];
    readonly byte[,,] levelsForTarget = new byte[Balls + 1, Wickets, MaxRunsNeeded + 1];

    /// <summary>What a side can expect from the rest of its innings, by the number of wickets lost.</summary>
    sealed class Outlook
    {
        public readonly double[] Runs = new double[Wickets + 1];

        /// <summary>The chance of scoring a number of runs, which is the second index.</summary>
        public readonly double[,] Chances = new double[Wickets + 1, MaxRunsNeeded + 1];

        public Outlook()
        {
            for (int wicketsLost = 0; wicketsLost <= Wickets; wicketsLost++)
                Chances[wicketsLost, 0] = 1;
        }
    }

    AggressionTable()
    {
        var outlook = new Outlook();
        for (int ballsLeft = 1; ballsLeft <= Balls; ballsLeft++)
            outlook = ChooseLevels(ballsLeft, outlook);
    }

    /// <summary>Chooses the level for a ball in each situation.</summary>
    /// <param name="after">The outlook after the ball.</param>
    /// <returns>The outlook before the ball.</returns>
    Outlook ChooseLevels(int ballsLeft, Outlook after)
    {
        var before = new Outlook();
        for (int wicketsLost = 0; wicketsLost < Wickets; wicketsLost++)
        {
            var chancesByLevel = PredictBall(ballsLeft, wicketsLost);
            double runsAfterWicket = after.Runs[wicketsLost + 1];
            double runsOtherwise = after.Runs[wicketsLost];
            var (levelForRuns, expectedRuns) = ChooseLevel(
                chancesByLevel,
                runs => runs + runsOtherwise,
                runsAfterWicket
            );
            levelsForRuns[ballsLeft, wicketsLost] = levelForRuns;
            before.Runs[wicketsLost] = expectedRuns;

            for (int runsNeeded = 1; runsNeeded <= MaxRunsNeeded; runsNeeded++)
            {
                var (level, chance) = ChooseLevel(
                    chancesByLevel,
                    runs => after.Chances[wicketsLost, Math.Max(0, runsNeeded - runs)],
                    after.Chances[wicketsLost + 1, runsNeeded]
                );
                levelsForTarget[ballsLeft, wicketsLost, runsNeeded] = chance < HopelessChance ? levelForRuns : level;
                before.Chances[wicketsLost, runsNeeded] = chance;
            }
        }
        return before;
    }

    /// <summary>The chances of a wicket and of a boundary at each of the <see cref="levels"/>.</summary>
    static (double Wicket, double Boundary)[] PredictBall(int ballsLeft, int wicketsLost)
    {
        // either of the two batsmen can be on strike
        double firstLead = TwentyOverMatchEngine.GetLead(battingStars[wicketsLost], BowlingStars);
        double secondLead = TwentyOverMatchEngine.GetLead(battingStars[wicketsLost + 1], BowlingStars);
        double lead = (firstLead + secondLead) / 2;
        bool isPowerplay = ballsLeft > Balls - MatchSimulation.PowerplayOvers * Match.BallsPerOver;
        return Array.ConvertAll(levels, level => TwentyOverMatchEngine.GetChances(lead, level, ballsLeft, isPowerplay));
    }

    /// <summary>Chooses the level with the highest average value of the ball, and returns both.</summary>
    static (byte Level, double Value) ChooseLevel(
        (double Wicket, double Boundary)[] chancesByLevel,
        Func<int, double> getValueOfRuns,
        double valueOfWicket
    )
    {
        int bestLevel = Aggression.NotSet;
        double bestValue = double.MinValue;
        for (int i = 0; i < levels.Length; i++)
        {
            double value = TwentyOverMatchEngine.GetAverage(chancesByLevel[i], getValueOfRuns, valueOfWicket);
            if (value < bestValue + MinGain)
                continue;
            bestLevel = levels[i];
            bestValue = value;
        }
        return ((byte)bestLevel, bestValue);
    }

    /// <summary>The level that brings the most runs in the rest of the innings.</summary>
    public int FindLevelForRuns(int ballsLeft, int wicketsLost) => levelsForRuns[ballsLeft, wicketsLost];

    /// <summary>The level that most often brings the runs that a side still needs.</summary>
    public int FindLevelForTarget(int runsNeeded, int ballsLeft, int wicketsLost) =>
        levelsForTarget[ballsLeft, wicketsLost, Math.Min(runsNeeded, MaxRunsNeeded)];
}
