namespace Vantrel.Server;

/// <summary>What a manager has gathered for his youth scout, of the three rarities: common, rare and epic.</summary>
sealed class ScoutBook : IManagerBook
{
    public const int Rarities = 3, PointsOfAShirt = 1000, MostTalent = 1000;

    // what first days bring
    const int FirstShirts = 5, FirstPoints = 30;

    public ScoutGains Common = new(), Rare = new(), Epic = new();
    public ScoutWishes Wishes = new();

    /// <summary>Found in power-ups, for his skills.</summary>
    public GachaSkillPointRewards Points = new();

    /// <param name="rarity">From 1 to 3.</param>
    public ScoutGains Of(int rarity) => rarity switch { 1 => Common, 2 => Rare, 3 => Epic, _ => throw new Refusal("There is no such rarity.") };

    public static string NameOf(int rarity) => rarity switch { 1 => "Common", 2 => "Rare", _ => "Epic" };

    public IManagerBook Arrive(Arrival arrival)
    {
        return new ScoutBook
        {
            Common = Gains(Common), Rare = Gains(Rare), Epic = Gains(Epic),
            Points = new()
            {
                WicketKeeper = Some(Points.WicketKeeper), Fielding = Some(Points.Fielding), BattingSeam = Some(Points.BattingSeam),
                BattingSpin = Some(Points.BattingSpin), BowlingMain = Some(Points.BowlingMain), BowlingVariation = Some(Points.BowlingVariation),
            },
        };

        int Some(int points) => arrival.Some(points, FirstPoints);

        ScoutGains Gains(ScoutGains brought) => new()
        {
            Shirts = arrival.Some(brought.Shirts, FirstShirts), ShirtPoints = Math.Clamp(brought.ShirtPoints, 0, PointsOfAShirt - 1),
            Talent = Math.Clamp(brought.Talent, 0, MostTalent),
        };
    }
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

sealed partial class Manager
{
    public ScoutBook Scouting = new();
}
