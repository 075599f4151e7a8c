namespace Vantrel.Server;

/// <summary>
/// Lets new managers spend part of their founding money on seats and a training camp. This is only possible once,
/// before their first match.
/// </summary>
sealed class StartPlans(World world)
{
    const int PointsPerWeek = (int)(SkillPoints.PerLevel * StartPlan.StarsPerWeek);

    public void CarryOut(Manager manager, int seatLevel, int campWeeks)
    {
        var club = world.Clubs[manager.ClubId];
        bool hasStarted = manager.HasPlanned || manager.FiveOvers.Matches > 0 || club.LeagueId != 0;
        if (hasStarted)
            throw new Refusal("Your club has already started. Now build your stadium, and train your players!");
        if (seatLevel is < 0 or > StartPlan.MaxLevel || campWeeks is < 0 or > StartPlan.MaxLevel)
            throw new Refusal("There is no such plan.");
        Charge(club, seatLevel, campWeeks);
        world.Managers.Edit(manager).HasPlanned = true;
        world.Clubs.Edit(club).Seats += seatLevel * StartPlan.SeatsPerLevel;
        foreach (int id in club.PlayerIds)
            Train(world.Cricketers.Edit(world.Cricketers[id]), campWeeks * PointsPerWeek);
    }

    void Charge(Club club, int seatLevel, int campWeeks)
    {
        long costOfSeats = StartPlan.CostOfSeats(seatLevel);
        long costOfCamp = StartPlan.CostOfCamp(campWeeks);
        world.Bank.EnsureCanPay(club, costOfSeats + costOfCamp);
        world.Bank.Charge(club, costOfSeats, MoneyKind.Stadium, "Seats before the first match");
        world.Bank.Charge(club, costOfCamp, MoneyKind.Others, "Training camp before the first match");
    }

    /// <summary>Improves a player's batting or bowling, whichever is better.</summary>
    static void Train(Cricketer player, int points)
    {
        bool isBatsman = Ratings.Batting(player) > Ratings.Bowling(player);
        Skill[] skills = isBatsman
            ? [Skill.BattingSeam, Skill.BattingSpin]
            : [Skill.BowlingMain, Skill.BowlingVariation];
        foreach (var skill in skills)
            skill.SetPoints(player, Math.Min(SkillPoints.Max, skill.PointsOf(player) + points));
    }
}

sealed partial class Manager
{
    /// <summary>Whether the manager has already used the <see cref="StartPlans"/>.</summary>
    public bool HasPlanned;
}

sealed partial class World
{
    public StartPlans StartPlans => field ??= Component<StartPlans>();
}
