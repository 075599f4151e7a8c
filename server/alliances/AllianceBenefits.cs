namespace Vantrel.Server;

/// <summary>Pays managers for being in an alliance.</summary>
sealed class AllianceBenefits(World world) : IWeekly
{
    /// <summary>
    /// What the club of an alliance member is paid each week: the percentage of its salaries that is refunded, and the
    /// percentage that is added to its income from league matches. Both are 0 for managers without an alliance.
    /// </summary>
    public (int SalariesBack, int MoreFromSponsors) Of(Manager manager) =>
        world.Alliances.Of(manager) is { } alliance && world.Alliances.LevelOf(alliance) is var level
            ? (AllianceLevels.SalaryRefund(level), AllianceLevels.SponsorBonus(level))
            : default;

    /// <summary>Pays the weekly refunds and bonuses. Computer managers get nothing, as they pay no salaries.</summary>
    public void PassWeek()
    {
        foreach (
            var manager in world
                .Managers.Where(manager => !manager.IsComputer && world.Clubs[manager.ClubId].LeagueId != 0)
                .ToList()
        )
        {
            var club = world.Clubs[manager.ClubId];
            var (back, more) = Of(manager);
            long earned = world
                .Bank.PaymentsOf(club, PaymentCurrency.Money)
                .Where(payment => payment.Category == MoneyKind.League && payment.At > world.Now - 7 * WorldClock.Day)
                .Sum(payment => payment.Amount);
            world.Bank.Pay(
                club,
                world.Bank.SalariesPaidBy(club) * back / 100,
                MoneyKind.Alliance,
                $"{back}% of salaries refunded"
            );
            world.Bank.Pay(club, earned * more / 100, MoneyKind.Alliance, $"{more}% more from sponsors");
        }
    }

    /// <summary>Gives a manager reputation for winning a match for the alliance.</summary>
    public void PayMatch(Manager manager) =>
        world.Reputations.Earn(
            manager,
            AllianceLevels.ReputationPerWin,
            $"Win for {world.Alliances.Of(manager)?.Name ?? "the alliance"}"
        );

    /// <summary>Pays every member's club when the alliance has won its series.</summary>
    public void PaySeries(Alliance alliance)
    {
        int prize = AllianceLevels.SeriesPrize(world.Alliances.LevelOf(alliance));
        foreach (var manager in world.Alliances.ManagersOf(alliance))
            world.Bank.Pay(world.Clubs[manager.ClubId], prize, MoneyKind.Alliance, $"{alliance.Name} won the series");
    }
}

sealed partial class World
{
    public AllianceBenefits AllianceBenefits => field ??= Component<AllianceBenefits>();
}
