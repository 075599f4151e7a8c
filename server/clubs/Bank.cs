namespace Vantrel.Server;

/// <summary>Moves club money. What managers' clubs earn and spend is kept in a log.</summary>
sealed class Bank(World world)
{
    // the categories of the finance page
    public const string League = "League", Stadium = "Stadium", Wages = "Player Salary", FiveOvers = "F5", Others = "Others";

    const int KeptOfAClub = 200;

    /// <param name="amount">Below 0: the club pays.</param>
    public void Pay(Club club, int amount, string category, string description)
    {
        world.Clubs.Change(club).Money += amount;
        if (amount == 0 || !world.IsManaged(club.id)) return;
        world.Payments.Add(new()
        {
            ClubId = club.id, Amount = amount, Balance = club.Money, At = world.Now, Category = category, Description = description,
        });
        var payments = world.Payments.Where(payment => payment.ClubId == club.id).ToList();
        if (payments.Count > KeptOfAClub) world.Payments.Remove(payments[0]);
    }
}

sealed class Payment : Entity
{
    public int ClubId;
    public int Amount;

    /// <summary>What the club had afterwards.</summary>
    public long Balance;

    /// <summary>On the world's clock.</summary>
    public long At;
    public string Category = "", Description = "";
}
