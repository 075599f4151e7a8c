namespace Vantrel.Bench;

/// <summary>
/// Simulates a manager who stops the wheel. They know the best place to stop it, but are randomly early or late.
/// </summary>
/// <param name="error">The standard deviation of the time at which the manager stops the wheel, in seconds.</param>
sealed class SimulatedInput(float error)
{
    /// <summary>The value of a lost wicket, in runs.</summary>
    const double RunsPerWicket = -6;
    const double RunsWithoutBoundary = .8;

    readonly Dictionary<(IReadOnlyList<WheelRange> Ranges, int Reach, int Spread), int> aims = [];

    public NamedValues StopWheel(RouletteWheel wheel, MatchEvent ball, Dice dice)
    {
        float spread = error * RouletteWheel.SpeedFactor * wheel.GetSpeedValue(ball.BatsmanStars, ball.BowlerStars);
        int aim = FindAim(wheel, spread);
        float stop = aim + .5f + spread * DrawNormal(dice);
        return WheelStop.CreateAnswer(stop, wheel.SelectedSector);
    }

    /// <summary>Returns the best angle to aim at. Similar situations share an angle, because finding it takes time.</summary>
    int FindAim(RouletteWheel wheel, float spread)
    {
        const int RoundingStep = 5;
        var situation = (wheel.Ranges, (int)wheel.MaxRoll / RoundingStep, (int)spread / RoundingStep);
        if (!aims.TryGetValue(situation, out int aim))
        {
            aim = FindBestDegree(wheel.Ranges, wheel.MaxRoll, spread);
            aims[situation] = aim;
        }
        return aim;
    }

    /// <summary>Draws a number from the standard normal distribution, with the Box-Muller method.</summary>
    static float DrawNormal(Dice dice)
    {
        float distance = MathF.Sqrt(-2 * MathF.Log(1 - dice.NextSingle()));
        float angle = MathF.Tau * dice.NextSingle();
        return distance * MathF.Cos(angle);
    }

    /// <summary>Returns the angle on the wheel, in degrees, at which aiming gives the best average result.</summary>
    /// <param name="maxRoll">How far the pointer can roll on after it has been stopped, in degrees.</param>
    static int FindBestDegree(IReadOnlyList<WheelRange> ranges, float maxRoll, float spread)
    {
        double[] runs = new double[360];
        foreach (var range in ranges)
            for (int degree = range.StartAngle; degree <= range.EndAngle; degree++)
                runs[degree] = range.Result switch
                {
                    BallOutcome.Wicket => RunsPerWicket,
                    0 => RunsWithoutBoundary,
                    var boundary => boundary,
                };
        double[] runsAfterRoll = Smooth(runs, 0, (int)maxRoll, roll => Math.Min(roll, maxRoll - roll) + .5);
        int maxError = (int)Math.Min(180, 3 * spread + 1);
        double[] expectedRuns = Smooth(runsAfterRoll, -maxError, maxError, distance =>
            Math.Exp(-distance * distance / (2 * Math.Max(1, spread * spread)))
        );
        return Array.IndexOf(expectedRuns, expectedRuns.Max());
    }

    /// <summary>Returns the weighted mean of the values around each degree.</summary>
    /// <param name="getWeight">Returns the weight of a value by its distance, from the first to the last one.</param>
    static double[] Smooth(double[] values, int firstDistance, int lastDistance, Func<int, double> getWeight)
    {
        double[] sums = new double[values.Length];
        double totalWeight = 0;
        for (int distance = firstDistance; distance <= lastDistance; distance++)
        {
            double weight = getWeight(distance);
            totalWeight += weight;
            for (int degree = 0; degree < values.Length; degree++)
                sums[degree] += weight * values[(degree + distance + 360) % 360];
        }
        return Array.ConvertAll(sums, sum => sum / totalWeight);
    }
}
