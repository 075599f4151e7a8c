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

    /// <summary>The stars of all players in the club, each for what he does best.</summary>
    float CountStars() => server.World.PlayersOf(club).Sum(Ratings.Best);

    const int SeatsPerBlock = 100;
    const int PriceOfBlock = 100_000;
    const int PriceOfCampWeek = 50_000;

    static ApiRequest<ApiResponse> CreatePlan(int blocksOfSeats, int weeksOfCamp) =>
        ApiHelper.SubmitStartPlan(blocksOfSeats, weeksOfCamp);

    /// <summary>A training camp improves each player by a fifth of a star a week.</summary>
    [Fact]
    public void Start_plan_turns_founding_money_into_seats_and_skill()
    {
        long moneyBefore = club.Money;
        int seatsBefore = club.Seats;
        float starsBefore = CountStars();

        server.Game.ExpectSuccess(CreatePlan(blocksOfSeats: 2, weeksOfCamp: 3));

        Assert.Equal(seatsBefore + 2 * SeatsPerBlock, club.Seats);
        Assert.Equal(starsBefore + 3 * .2f * club.PlayerIds.Count, CountStars(), tolerance: .1f);
        Assert.Equal(moneyBefore - 2 * PriceOfBlock - 3 * PriceOfCampWeek, club.Money);
    }

    [Fact]
    public void Seats_of_the_start_plan_are_booked_as_expenses_for_the_stadium()
    {
        server.Game.ExpectSuccess(CreatePlan(blocksOfSeats: 2, weeksOfCamp: 3));

        var payments = server.World.Bank.PaymentsOf(club, PaymentCurrency.Money);
        var stadiumPayments = payments.Where(payment => payment.Category == MoneyKind.Stadium);
        Assert.Equal(-2 * PriceOfBlock, stadiumPayments.Sum(payment => payment.Amount));
    }

    [Fact]
    public void Start_plan_can_be_submitted_once()
    {
        server.Game.ExpectSuccess(CreatePlan(blocksOfSeats: 1, weeksOfCamp: 0));
        server.Game.ExpectRefusal(CreatePlan(blocksOfSeats: 1, weeksOfCamp: 0));
    }

    /// <summary>A new club has 500K, and the first plan would cost 600K. The second one would remove seats.</summary>
    [Theory]
    [InlineData(4, 4, "INSUFFICIENT_FINANCE")]
    [InlineData(-1, 0, "ERROR")]
    public void Impossible_start_plan_changes_nothing(int blocksOfSeats, int weeksOfCamp, string status)
    {
        long moneyBefore = club.Money;
        int seatsBefore = club.Seats;
        float starsBefore = CountStars();

        Assert.Equal(status, server.Game.Send(CreatePlan(blocksOfSeats, weeksOfCamp)).Status);

        Assert.Equal(moneyBefore, club.Money);
        Assert.Equal(seatsBefore, club.Seats);
        Assert.Equal(starsBefore, CountStars());
    }
}
