namespace Vantrel.Core;

/// <summary>
/// A range of the roulette wheel in whole degrees, both ends included, and the outcome of a ball if the pointer stops
/// there.
/// </summary>
public readonly record struct WheelRange(int StartAngle, int EndAngle, int Result)
{
    /// <summary>The <see cref="Result"/> that stands for a random number of runs from 0 to 2.</summary>
    public const int FewRuns = 0;

    /// <summary>
    /// The outcomes of the ranges. Their order is the same on every wheel; only their widths differ.
    /// </summary>
    static readonly int[] results =
    [
        6,
        FewRuns,
        BallOutcome.Wicket,
        FewRuns,
        4,
        FewRuns,
        BallOutcome.Wicket,
        FewRuns,
        4,
        FewRuns,
        BallOutcome.Wicket,
        FewRuns,
    ];

    static readonly WheelRange[][] usualWheels =
    [
        CreateWheel(29, 41, 69, 101, 135, 167, 222, 254, 288, 320, 347, 359),
        CreateWheel(29, 39, 74, 100, 134, 159, 230, 255, 289, 315, 350, 359),
        CreateWheel(29, 38, 73, 94, 138, 159, 230, 251, 294, 316, 351, 359),
        CreateWheel(29, 39, 70, 95, 138, 164, 225, 251, 294, 319, 350, 359),
    ];

    /// <summary>The wheels for a new manager's first matches, with much narrower ranges for wickets.</summary>
    static readonly WheelRange[][] firstMatchWheels =
    [
        CreateWheel(29, 47, 55, 89, 152, 186, 202, 236, 299, 333, 341, 359),
        CreateWheel(29, 49, 57, 93, 150, 186, 202, 238, 295, 331, 339, 359),
        CreateWheel(29, 51, 59, 97, 148, 186, 202, 240, 291, 329, 337, 359),
        CreateWheel(29, 45, 53, 85, 154, 186, 202, 234, 303, 335, 343, 359),
    ];

    /// <summary>The index of the wheel for each field setting (row) and sector (column).</summary>
    static readonly int[,] wheelIndices =
    {
        { 0, 1, 1, 0, 1, 0 },
        { 0, 2, 1, 3, 1, 0 },
        { 3, 2, 1, 3, 2, 0 },
    };

    public static IReadOnlyList<WheelRange> Of(int fieldSetting, int sector, bool firstMatch)
    {
        var wheels = firstMatch ? firstMatchWheels : usualWheels;
        return wheels[wheelIndices[fieldSetting - 1, sector - 1]];
    }

    /// <param name="ends">The last degree of each range.</param>
    static WheelRange[] CreateWheel(params int[] ends)
    {
        var ranges = new WheelRange[ends.Length];
        int start = 0;
        for (int i = 0; i < ends.Length; i++)
        {
            ranges[i] = new(start, ends[i], results[i]);
            start = ends[i] + 1;
        }
        return ranges;
    }
}
