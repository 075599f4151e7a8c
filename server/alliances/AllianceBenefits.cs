namespace Vantrel.Server;

/// <summary>Pays managers for being in an alliance.</summary>
sealed class AllianceBenefits(World world) : IWeekly
{
    /// <summary>
    /// The weekly payments to the club of an alliance member: the percentage of its salaries that is refunded, and the
    /// percentage that is added to its income from league matches. Both are 0 for managers without an alliance.
    /// </summary>
    public (int SalariesBack, int MoreFromSponsors) PercentagesOf(Manager manager)
    {
        if (world.Alliances.AllianceOf(manager) is not { } alliance)
            return (0, 0);
        int level = world.Alliances.LevelOf(alliance);
        return (AllianceLevels.SalaryRefund(level), AllianceLevels.SponsorBonus(level));
    }

    /// <summary>Pays the weekly refunds and bonuses. Computer managers get nothing, as they pay no salaries.</summary>
    public void PassWeek()
    {
        foreach (var manager in world.Managers.Where(manager => !manager.IsComputer).ToList())
        {
            var club = world.Clubs[manager.ClubId];
            if (club.LeagueId != 0)
                PayWeek(manager, club);
        }
    }

    /// <summary>Refunds a part of the club's salaries, and adds a part of its league income.</summary>
    void PayWeek(Manager manager, Club club)
    {
        var (salariesBack, moreFromSponsors) = PercentagesOf(manager);
        long weekStart = world.Now - 7 * WorldClock.Day;
        long leagueIncome = world
            .Bank.PaymentsOf(club, PaymentCurrency.Money)
            .Where(payment => payment.Category == MoneyKind.League && payment.At > weekStart)
            .Sum(payment => payment.Amount);
        long refund = world.Bank.SalariesPaidBy(club) * salariesBack / 100;
        long bonus = leagueIncome * moreFromSponsors / 100;
        world.Bank.Pay(club, refund, MoneyKind.Alliance, $"{salariesBack}% of salaries refunded");
        world.Bank.Pay(club, bonus, MoneyKind.Alliance, $"{moreFromSponsors}% more from sponsors");
    }

    /// <summary>Gives a manager reputation for winning a match for the alliance.</summary>
    public void PayMatch(Manager manager) =>
        world.Reputations.Earn(
            manager,
            AllianceLevels.ReputationPerWin,
            $"Win for {world.Alliances.AllianceOf(manager)?.Name ?? "the alliance"}"
        );

    /// <summary>The money that each member gets if the alliance wins its series.</summary>
    public int SeriesPrizeOf(Alliance alliance) => AllianceLevels.SeriesPrize(world.Alliances.LevelOf(alliance));

    /// <summary>Pays every member's club when the alliance has won its series.</summary>
    public void PaySeries(Alliance alliance)
    {
        int prize = SeriesPrizeOf(alliance);
        foreach (var manager in world.Alliances.ManagersOf(alliance))
            world.Bank.Pay(world.Clubs[manager.ClubId], prize, MoneyKind.Alliance, $"{alliance.Name} won the series");
    }
}

sealed partial class World
{
    public AllianceBenefits AllianceBenefits => field ??= Component<AllianceBenefits>();
}
