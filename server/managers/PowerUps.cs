/*
 * Keeps a manager's power-ups as a plain list of the times at which they expire, one entry for
 * each. Give appends to the end with a fixed lifetime, so the list runs from the first to expire
 * to the last as long as the clock doesn't go back. Open relies on that order when it takes
 * entries from the front.
 */
namespace Vantrel.Server;

/// <summary>Surprises that managers hold for a while and open when they like. Every real day on which they play brings one.</summary>
sealed class PowerUps(World world)
{
    const int Lifetime = 2 * WorldClock.Day;
    const int ScoutSkills = 6;

    /// <summary>
    /// An entry that ends at this very second no longer counts, in line with the removals below.
    /// </summary>
    public int HeldBy(Manager manager) => manager.PowerUps.Count(end => end > world.Clock.Unix);

    public void Give(Manager manager)
    {
        var held = world.Managers.Change(manager).PowerUps;
        held.RemoveAll(end => end <= world.Clock.Unix);
        held.Add(world.Clock.Unix + Lifetime);
    }

    /// <summary>Opens those that would be lost first, and books what is in them.</summary>
    public GachaRewardsValues Open(Manager manager, int number)
    {
        if (number < 1 || number > HeldBy(manager)) throw new Refusal("Not enough Powerups");
        var held = world.Managers.Change(manager).PowerUps;
        // Expired entries stand in front and would otherwise be used up instead. With ends at 90,
        // 150 and 200, and the time at 100, opening one drops 90 here and 150 next, and leaves
        // 200.
        held.RemoveAll(end => end <= world.Clock.Unix);
        held.RemoveRange(0, number);

        var rewards = new GachaRewardsValues();
        for (int i = 0; i < number; i++)
        {
            rewards.FIANCE_REWARD += 1000 * world.Dice.Between(5, 21);
            if (world.Dice.Chance(0.2f)) rewards.CREDIT_REWARD++;
            int skill = world.Dice.Between(0, ScoutSkills), points = world.Dice.Between(1, 4);
            // The same points go into the answer and into the manager's own total. Points returns
            // a reference to the field, so adding to it changes the object itself.
            Points(rewards.SKILL_POINTS_REWARD, skill) += points;
            Points(manager.ScoutPoints, skill) += points;
        }
        manager.Glintcoins += rewards.CREDIT_REWARD;
        world.Bank.Pay(world.Clubs[manager.ClubId], rewards.FIANCE_REWARD, Bank.Others, number == 1 ? "Power-up" : $"{number} power-ups");
        return rewards;
    }

    static ref int Points(GachaSkillPointRewards skills, int skill)
    {
        switch (skill)
        {
            case 0: return ref skills.wicket_keeper;
            case 1: return ref skills.fielding;
            case 2: return ref skills.batting_seam;
            case 3: return ref skills.batting_spin;
            case 4: return ref skills.bowling_main;
            default: return ref skills.bowling_variation;
        }
    }
}
