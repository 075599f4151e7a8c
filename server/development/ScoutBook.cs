namespace Vantrel.Server;

/// <summary>What a manager has gathered for his youth scout, of the three rarities: common, rare and epic.</summary>
sealed class ScoutBook
{
    public const int Rarities = 3, PointsOfAShirt = 1000, MostTalent = 1000;

    public ScoutGains Common = new(), Rare = new(), Epic = new();
    public ScoutWishes Wishes = new();

    /// <param name="rarity">From 1 to 3.</param>
    public ScoutGains Of(int rarity) => rarity switch { 1 => Common, 2 => Rare, 3 => Epic, _ => throw new Refusal("There is no such rarity.") };

    public static string NameOf(int rarity) => rarity switch { 1 => "Common", 2 => "Rare", _ => "Epic" };
}

/// <summary>Shirts call young players out, and talent makes them better.</summary>
sealed class ScoutGains
{
    public int Shirts, Talent;

    /// <summary>Towards the next shirt.</summary>
    public int ShirtPoints;

    public void AddShirtPoints(int points)
    {
        ShirtPoints += points;
        (Shirts, ShirtPoints) = (Shirts + ShirtPoints / ScoutBook.PointsOfAShirt, ShirtPoints % ScoutBook.PointsOfAShirt);
    }

    public void AddTalent(int points) => Talent = Math.Min(ScoutBook.MostTalent, Talent + points);
}
