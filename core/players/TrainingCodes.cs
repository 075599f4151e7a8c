namespace Vantrel.Core;

/// <summary>The number that stands for each training focus in requests and responses.</summary>
public static class TrainingCodes
{
    public const int Keeping = 1, BowlingSpin = 2, BowlingSeam = 3, BowlingVariation = 4, BattingSeam = 5, BattingSpin = 6, Batting = 7, Individual = 9;

    /// <summary>The code for <see cref="Keeping"/> in requests that contain a separate code for each player.</summary>
    public const int KeepingPlayer = 10;
}
