/*
 * Names the numeric country IDs, so that code such as HomeTowns can tell countries apart.
 */
namespace Vantrel.Core;

/// <summary>The IDs of the countries in <see cref="Countries"/>.</summary>
public static class CountryIds
{
    /// <summary>
    /// Don't give a country the ID 0: ManagerNames.FaceOf takes it to mean any country.
    /// </summary>
    public const int India = 1;
    public const int Australia = 2;
    public const int Bangladesh = 3;
    public const int England = 4;
    public const int NewZealand = 5;
    public const int Pakistan = 6;
    public const int SouthAfrica = 7;
    public const int SriLanka = 8;
    public const int WestIndies = 9;
    public const int Zimbabwe = 10;
    public const int Ireland = 11;
    public const int Afghanistan = 12;
    public const int Nepal = 153;
}
