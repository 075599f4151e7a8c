namespace Vantrel.Server.Tests;

public sealed class StartPlanTests
{
    [Fact]
    public void Start_plan_turns_founding_money_into_seats_and_skill_once()
    {
        using var server = new TestServer();
        server.Game.SignUp();
        var manager = server.World.Managers.Single(manager => !manager.IsComputer);
        var club = server.World.Clubs[manager.ClubId];
        var before = (club.Money, club.Seats, Stars());
        Assert.Equal("INSUFFICIENT_FINANCE", Carry(4, 4));
        Assert.Equal("ERROR", Carry(-1, 0));
        Assert.Equal(before, (club.Money, club.Seats, Stars()));

        Assert.Equal("SUCCESS", Carry(2, 3));
        Assert.Equal((before.Money - 350_000, before.Seats + 200), (club.Money, club.Seats));
        Assert.InRange(Stars() - before.Item3, 2, 8);
        Assert.Equal(
            -200_000,
            server
                .World.Bank.PaymentsOf(club, PaymentCurrency.Money)
                .Where(payment => payment.Category == MoneyKind.Stadium)
                .Sum(payment => payment.Amount)
        );
        Assert.Equal("ERROR", Carry(1, 0));

        string Carry(int seats, int camp) => server.Game.Send(ApiHelper.SubmitStartPlan(seats, camp)).Status!;
        float Stars() => club.PlayerIds.Sum(id => Ratings.Best(server.World.Cricketers[id]));
    }
}
