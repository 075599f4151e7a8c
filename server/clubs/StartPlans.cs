namespace Vantrel.Server;

/// <summary>Lets new managers spend a part of their founding money on seats and a training camp, once, before their clubs have played.</summary>
sealed class StartPlans(World world)
{
    const int PointsOfAWeek = (int)(SkillPoints.OfALevel * StartPlan.StarsOfAWeek);

    public void Carry(Manager manager, int seats, int camp)
    {
        var club = world.Clubs[manager.ClubId];
        if (manager.HasPlanned || manager.FiveOvers.Matches > 0 || club.LeagueId != 0)
            throw new Refusal("Your club has begun already. Build at your stadium, and train your players!");
        if (seats is < 0 or > StartPlan.Highest || camp is < 0 or > StartPlan.Highest) throw new Refusal("There is no such plan.");
        world.Bank.Need(club, StartPlan.CostOfSeats(seats) + StartPlan.CostOfCamp(camp));
        world.Bank.Charge(club, StartPlan.CostOfSeats(seats), MoneyKind.Stadium, "Seats before the first match");
        world.Bank.Charge(club, StartPlan.CostOfCamp(camp), MoneyKind.Others, "Training camp before the first match");
        world.Managers.Change(manager).HasPlanned = true;
        world.Clubs.Change(club).Seats += seats * StartPlan.SeatsOfALevel;
        foreach (int id in club.PlayerIds) Train(world.Cricketers.Change(world.Cricketers[id]), camp * PointsOfAWeek);
    }

    static void Train(Cricketer player, int points)
    {
        foreach (var skill in Ratings.Batting(player) > Ratings.Bowling(player) ? new[] { Skill.BattingSeam, Skill.BattingSpin }
            : [Skill.BowlingMain, Skill.BowlingVariation])
            skill.Set(player, Math.Min(SkillPoints.Most, skill.Of(player) + points));
    }
}

sealed partial class Manager
{
    /// <summary>Whether the manager has used the <see cref="StartPlans"/>, which is possible only once.</summary>
    public bool HasPlanned;
}

sealed partial class World
{
    public StartPlans StartPlans => field ??= Part<StartPlans>();
}
