namespace Vantrel.Server;

/// <summary>A step of the ladder: there are three in each of its six groups.</summary>
readonly record struct LadderTier(int Number)
{
    const int Count = 18, TiersOfAGroup = 3, Points = 140;

    public static LadderTier Of(int rating) => new(Math.Clamp(rating / Points, 0, Count - 1));

    public static IEnumerable<LadderTier> All => Enumerable.Range(0, Count).Select(number => new LadderTier(number));

    /// <summary>"I" to "III", upwards.</summary>
    public string Name => AppHelper.numberToRoman(1 + Number % TiersOfAGroup);

    /// <summary>From 1.</summary>
    public int Group => 1 + Number / TiersOfAGroup;
    public string GroupName => $"ladder_group_{Group}";

    public int From => Number * Points;

    /// <summary>The highest rating in it; 0 where there is no end.</summary>
    public int To => Number == Count - 1 ? 0 : From + Points - 1;

    // what a win brings
    public int Money => 10_000 + 3000 * Number;
    public int Reputation => 10 + 2 * Number;
}
