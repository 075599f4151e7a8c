namespace Vantrel.Core;

// What opponents do again and again where every ball is aimed: a captain who knows it can play to it.
partial class Match
{
    /// <summary>So often they do.</summary>
    const float Habit = .3f;
    const int Cells = 8;

    /// <summary>Parts of the ground into which a ball can be aimed.</summary>
    internal const int Sectors = 6;

    /// <summary>The sector into which a batsman likes to hit, counted from 0.</summary>
    public static int LikedSector(int batsmanId) => batsmanId % Sectors;

    /// <summary>The cell of the pitch at which a bowler likes to aim.</summary>
    public static int LikedCell(int bowlerId) => bowlerId * 5 % Cells;

    internal static int SectorOfOpponent(int batsmanId, Dice dice) => dice.Chance(Habit) ? LikedSector(batsmanId) : dice.Between(0, Sectors);

    internal static List<int> OverOfOpponent(int bowlerId, Dice dice) =>
        [.. Enumerable.Range(0, 6).Select(_ => dice.Chance(Habit) ? LikedCell(bowlerId) : dice.Between(0, Cells))];
}
