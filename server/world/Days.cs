/*
 * Runs the daily steps, then raises the stored day count, which moves Due on by one day.
 */
namespace Vantrel.Server;

/// <summary>What the end of a day brings, and that of a week.</summary>
sealed class Days(World world) : IHappening
{
    readonly Careers careers = new(world);

    public long Due => (world.Calendar.Days + 1) * (long)WorldClock.Day;

    public void Happen()
    {
        // Both run before the count rises; wages follow when it turns 7, 14 and so on.
        careers.PassDay();
        world.Ladder.PassDay();
        if (++world.Calendars.Change(world.Calendar).Days % 7 == 0) PayWages();
    }

    void PayWages()
    {
        // Clubs that aren't managed are left out.
        foreach (var club in world.Clubs.Where(club => world.IsManaged(club.id)))
            world.Bank.Pay(club, -club.PlayerIds.Sum(id => Ratings.Salary(world.Cricketers[id])), Bank.Wages, "Weekly salaries");
    }
}
