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
        const int Coarse = 5;
        float spread = error * RouletteWheel.SpeedFactor * wheel.GetSpeedValue(ball.BatsmanStars, ball.BowlerStars);
        var known = (wheel.Ranges, (int)wheel.MaxRoll / Coarse, (int)spread / Coarse);
        if (!aims.TryGetValue(known, out int aim))
            aims[known] = aim = FindBestDegree(wheel.Ranges, wheel.MaxRoll, spread);
        return WheelStop.CreateAnswer(aim + .5f + spread * NormalRandom(dice), wheel.SelectedSector);
    }

    static float NormalRandom(Dice dice) =>
        MathF.Sqrt(-2 * MathF.Log(1 - dice.NextSingle())) * MathF.Cos(MathF.Tau * dice.NextSingle());

    /// <summary>Returns the angle on the wheel, in degrees, at which aiming gives the best average result.</summary>
    static int FindBestDegree(IReadOnlyList<WheelRange> ranges, float reach, float spread)
    {
        var worth = new double[360];
        foreach (var range in ranges)
            for (int degree = range.StartAngle; degree <= range.EndAngle; degree++)
                worth[degree] = range.Result switch
                {
                    BallOutcome.Wicket => RunsPerWicket,
                    0 => RunsWithoutBoundary,
                    var runs => runs,
                };
        var rolled = Smooth(worth, 0, (int)reach, by => Math.Min(by, reach - by) + .5);
        int far = (int)Math.Min(180, 3 * spread + 1);
        var hoped = Smooth(rolled, -far, far, by => Math.Exp(-by * by / (2 * Math.Max(1, spread * spread))));
        return Array.IndexOf(hoped, hoped.Max());
    }

    /// <summary>Returns the weighted mean of the values around each degree.</summary>
    static double[] Smooth(double[] worth, int from, int to, Func<int, double> weight)
    {
        var near = Enumerable.Range(from, to - from + 1).Select(by => (By: by, Weight: weight(by))).ToArray();
        double all = near.Sum(one => one.Weight);
        return
        [
            .. worth.Select((_, degree) => near.Sum(one => one.Weight * worth[(degree + one.By + 360) % 360]) / all),
        ];
    }
}
