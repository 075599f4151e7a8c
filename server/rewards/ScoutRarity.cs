namespace Vantrel.Server;

/// <summary>The rarities of the jerseys and talent points that managers collect for their youth scout.</summary>
static class ScoutRarity
{
    public const int Common = 1;
    public const int Rare = 2;
    public const int Epic = 3;

    /// <summary>Draws a random rarity. Most are common.</summary>
    public static int Draw(Dice dice, float rareChance, float epicChance)
    {
        float number = dice.NextSingle();
        if (number < epicChance)
            return Epic;
        return number < epicChance + rareChance ? Rare : Common;
    }
}
