namespace Vantrel.Core;

/// <summary>The number that stands for each training focus in requests and responses.</summary>
public static class TrainingCodes
{
    public const int Keeping = 1;
    public const int BowlingSpin = 2;
    public const int BowlingSeam = 3;
    public const int BowlingVariation = 4;
    public const int BattingSeam = 5;
    public const int BattingSpin = 6;
    public const int Batting = 7;
    public const int Individual = 9;

    /// <summary>The code for <see cref="Keeping"/> in requests that contain a separate code for each player.</summary>
    public const int KeepingPlayer = 10;
}
