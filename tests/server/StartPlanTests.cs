namespace Vantrel.Server.Tests;

/// <summary>
/// Tests the start plan, with which a new manager spends some of the club's money on seats and a training camp.
/// </summary>
public sealed class StartPlanTests : IDisposable
{
    readonly TestServer server = new();
    readonly Club club;

    public StartPlanTests()
    {
        server.Game.SignUp();
        club = server.World.Clubs[server.World.Managers.Single(manager => !manager.IsComputer).ClubId];
    }

    public void Dispose() => server.Dispose();

    float CountStars() => server.World.PlayersOf(club).Sum(Ratings.Best);

    /// <param name="seats">The units of 100 seats.</param>
    /// <param name="camp">The weeks of training.</param>
    string? SubmitPlan(int seats, int camp) => server.Game.Send(ApiHelper.SubmitStartPlan(seats, camp)).Status;

    [Fact]
    public void Start_plan_turns_founding_money_into_seats_and_skill_once()
    {
        const int PriceOfSeats = 2 * 100_000;
        const int PriceOfCamp = 3 * 50_000;
        long moneyBefore = club.Money;
        int seatsBefore = club.Seats;
        float starsBefore = CountStars();

        Assert.Equal("SUCCESS", SubmitPlan(seats: 2, camp: 3));

        Assert.Equal(moneyBefore - PriceOfSeats - PriceOfCamp, club.Money);
        Assert.Equal(seatsBefore + 2 * 100, club.Seats);
        Assert.InRange(CountStars() - starsBefore, 2, 8);
        var payments = server.World.Bank.PaymentsOf(club, PaymentCurrency.Money);
        Assert.Equal(
            -PriceOfSeats,
            payments.Where(payment => payment.Category == MoneyKind.Stadium).Sum(payment => payment.Amount)
        );
        Assert.Equal("ERROR", SubmitPlan(seats: 1, camp: 0));
    }

    [Theory]
    [InlineData(4, 4, "INSUFFICIENT_FINANCE")]
    [InlineData(-1, 0, "ERROR")]
    public void Impossible_start_plan_changes_nothing(int seats, int camp, string status)
    {
        long moneyBefore = club.Money;
        int seatsBefore = club.Seats;
        float starsBefore = CountStars();

        Assert.Equal(status, SubmitPlan(seats, camp));

        Assert.Equal(moneyBefore, club.Money);
        Assert.Equal(seatsBefore, club.Seats);
        Assert.Equal(starsBefore, CountStars());
    }
}
