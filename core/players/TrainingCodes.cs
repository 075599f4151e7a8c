namespace Vantrel.Core;

/// <summary>The numbers by which game and server call each focus of the training.</summary>
public static class TrainingCodes
{
    public const int Keeping = 1, BowlingSpin = 2, BowlingSeam = 3, BowlingVariation = 4, BattingSeam = 5, BattingSpin = 6, Batting = 7, Individual = 9;

    /// <summary>Who is to train keeping is put down under another one.</summary>
    public const int Keeper = 10;
}
