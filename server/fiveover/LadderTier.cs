namespace Vantrel.Server;

/// <summary>A step of the ladder: three to each of its six groups.</summary>
readonly record struct LadderTier(int Number)
{
    public const int Count = 18;
    const int Steps = 3, PointsOfATier = 140;

    public static LadderTier Of(int rating) => new(Math.Clamp(rating / PointsOfATier, 0, Count - 1));

    public static IEnumerable<LadderTier> All => Enumerable.Range(0, Count).Select(number => new LadderTier(number));

    /// <summary>"I" to "III", upwards.</summary>
    public string Name => AppHelper.numberToRoman(1 + Number % Steps);

    public int GroupNumber => 1 + Number / Steps;
    public string Group => $"ladder_group_{GroupNumber}";

    public int From => Number * PointsOfATier;

    /// <summary>The highest rating in it; 0 where there is no end.</summary>
    public int To => Number == Count - 1 ? 0 : From + PointsOfATier - 1;

    // what a win brings
    public int Money => 4000 + 1500 * Number;
    public int Reputation => 10 + 2 * Number;
}
