namespace Vantrel.Server;

/// <summary>What members have of their alliance.</summary>
sealed class AllianceSupport(World world) : IWeekly
{
    /// <summary>What a week brings a member's club, in percent: of its salaries, and of what leagues have paid. Nothing without an alliance.</summary>
    public (int SalariesBack, int MoreFromSponsors) Of(Manager manager) =>
        world.Alliances.Of(manager) is { } alliance && world.Alliances.LevelOf(alliance) is var level
            ? (AllianceLevels.SalariesBack(level), AllianceLevels.MoreFromSponsors(level)) : default;

    /// <summary>Members' clubs get back some of what they pay their players, and sponsors pay more. Computer managers pay no salaries.</summary>
    public void PassWeek()
    {
        foreach (var manager in world.Managers.Where(manager => !manager.IsComputer && world.Clubs[manager.ClubId].LeagueId != 0).ToList())
        {
            var club = world.Clubs[manager.ClubId];
            var (back, more) = Of(manager);
            long earned = world.Bank.Of(club, Coin.Money).Where(payment => payment.Category == MoneyKind.League && payment.At > world.Now - 7 * WorldClock.Day)
                .Sum(payment => payment.Amount);
            world.Bank.Pay(club, world.Bank.ExpensesFor(club) * back / 100, MoneyKind.Alliance, $"{back}% of the salaries back");
            world.Bank.Pay(club, earned * more / 100, MoneyKind.Alliance, $"{more}% more from sponsors");
        }
    }

    /// <summary>A manager has won a match for his alliance.</summary>
    public void PayMatch(Manager manager) =>
        world.Reputations.Earn(manager, AllianceLevels.ReputationOfAWin, $"Won for {world.Alliances.Of(manager)?.Name ?? "the alliance"}");

    /// <summary>The alliance has won its series: every member's club is paid.</summary>
    public void PaySeries(Alliance alliance)
    {
        int prize = AllianceLevels.PrizeOfASeries(world.Alliances.LevelOf(alliance));
        foreach (var manager in world.Alliances.ManagersOf(alliance))
            world.Bank.Pay(world.Clubs[manager.ClubId], prize, MoneyKind.Alliance, $"{alliance.Name} won the series");
    }
}

sealed partial class World
{
    public AllianceSupport AllianceSupport => field ??= Part<AllianceSupport>();
}
