namespace Vantrel.Server;

/// <summary>What a manager has gathered for his youth scout, of the three rarities: common, rare and epic; and where the scout is.</summary>
sealed class ScoutBook : IManagerBook
{
    public const int Rarities = 3, PointsOfAShirt = 1000, MostTalent = 1000;

    // what first days bring
    const int FirstShirts = 5, FirstPoints = 30;

    public ScoutGains Common = new(), Rare = new(), Epic = new();
    public ScoutWishes Wishes = new();

    /// <summary>Found in power-ups, for single skills; and those of them that have been collected, which make sure of something.</summary>
    public GachaSkillPointRewards Points = new(), Sure = new();

    /// <summary>The real day on which he has last looked for somebody by points; 0: never.</summary>
    public int LookedOn;

    /// <summary>Where he is, or where he has set out from, and where to. 0: at home.</summary>
    public int CountryId, TravelsTo;

    /// <summary>On the world's clock.</summary>
    public long ArrivesAt, RestsUntil;

    /// <param name="rarity">From 1 to 3.</param>
    public ScoutGains Of(int rarity) => rarity switch { 1 => Common, 2 => Rare, 3 => Epic, _ => throw new Refusal("There is no such rarity.") };

    public static string NameOf(int rarity) => rarity switch { 1 => "Common", 2 => "Rare", _ => "Epic" };

    /// <summary>The scout comes along, rested.</summary>
    public IManagerBook Arrive(Arrival arrival)
    {
        var book = new ScoutBook { Common = Gains(Common), Rare = Gains(Rare), Epic = Gains(Epic), LookedOn = arrival.Past(LookedOn) };
        foreach (var skill in Skill.All)
            (book.Points.Of(skill), book.Sure.Of(skill)) = (arrival.Some(Points.Of(skill), FirstPoints), Math.Clamp(Sure.Of(skill), 0, ScoutTrips.MostPoints));
        return book;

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

    /// <returns>Those for which there is no room.</returns>
    public int AddTalent(int points)
    {
        int room = Math.Min(points, ScoutBook.MostTalent - Talent);
        Talent += room;
        return points - room;
    }

    /// <summary>Nothing is lost: talent points for which there is no room count for a shirt.</summary>
    /// <returns>What has been gained of each.</returns>
    public (int Talent, int ShirtPoints) AddAll(int talent, int shirtPoints)
    {
        const int ForATalentPoint = 2;
        int left = AddTalent(talent);
        shirtPoints += left * ForATalentPoint;
        AddShirtPoints(shirtPoints);
        return (talent - left, shirtPoints);
    }
}

sealed partial class Manager
{
    public ScoutBook Scouting = new();
}
