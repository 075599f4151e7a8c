namespace Vantrel.Core;

// In matches in which every ball is aimed, opponents have favourite sectors and cells. Managers who notice these habits
// can exploit them.
partial class Match
{
    /// <summary>
    /// The probability that an opponent aims at his favourite sector or cell, instead of a random one.
    /// </summary>
    const float HabitChance = .3f;

    /// <summary>
    /// The number of cells that opponents aim at. They avoid the last cell of the pitch, because balls that land there
    /// are easy to hit.
    /// </summary>
    const int Cells = 8;

    /// <summary>The number of sectors that a batsman can aim at.</summary>
    internal const int Sectors = 6;

    /// <summary>The sector that a batsman likes to hit the ball into, counted from 0.</summary>
    public static int GetFavouriteSector(int batsmanId) => batsmanId % Sectors;

    /// <summary>The cell at which a bowler likes to aim, counted from 0.</summary>
    public static int GetFavouriteCell(int bowlerId)
    {
        // gives bowlers with consecutive IDs favourites that aren't next to each other
        const int CellsBetweenFavourites = 5;
        return bowlerId * CellsBetweenFavourites % Cells;
    }

    internal static int ChooseOpponentSector(int batsmanId, Dice dice) =>
        dice.Chance(HabitChance) ? GetFavouriteSector(batsmanId) : dice.Next(0, Sectors);

    static int ChooseOpponentCell(int bowlerId, Dice dice) =>
        dice.Chance(HabitChance) ? GetFavouriteCell(bowlerId) : dice.Next(0, Cells);

    /// <summary>The cells at which an opponent aims the balls of an over.</summary>
    internal static List<int> ChooseOpponentCells(int bowlerId, Dice dice)
    {
        var cells = new List<int>(BallsPerOver);
        for (int ball = 0; ball < BallsPerOver; ball++)
            cells.Add(ChooseOpponentCell(bowlerId, dice));
        return cells;
    }
}
