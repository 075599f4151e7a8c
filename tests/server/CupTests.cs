namespace Vantrel.Server.Tests;

/// <summary>Tests a cup from the first entry to the final.</summary>
public sealed class CupTests : ManagerTests
{
    static readonly TimeSpan day = TimeSpan.FromMinutes(15);

    Club Club => OwnClub;

    Cup Enter()
    {
        World.Clubs.Edit(Club).LeagueId = 0;
        World.Pyramid.AddClub(Club);
        World.Managers.Edit(Manager).Glintcoins = 100;
        Manager.Reputation = 1000;
        var cup = World.CupRounds.NextCupOf(World.MatchKinds.Find<Tournaments>());
        World.CupRounds.Enter(cup, Manager);
        World.Commit();
        return cup;
    }

    [Fact]
    public void One_cup_is_always_open_and_the_last_remaining_club_wins()
    {
        var cup = Enter();
        Assert.Equal(98, Manager.Glintcoins);
        while (cup.IsOpen)
            TestServer.Advance(day / 24);
        Assert.Single(World.CupsThatAreOpen[true], other => (other.Kind, other.Level) == (cup.Kind, cup.Level));
        Assert.Contains(World.MatchesOf(Club.Id), match => match.Kind == cup.Kind && match.TieId != 0);

        for (int days = 0; days < 6 && !cup.IsOver; days++)
            TestServer.Advance(day);
        Assert.True(cup.IsOver);
        Assert.Equal([4, 2, 1], Enumerable.Range(0, 3).Select(round => World.TiesIn[(cup.Id, round)].Count));
        var final = World.TiesIn[(cup.Id, 2)].Single();
        Assert.Equal(cup.WinnerId, World.CupEntries[final.WinnerId].ClubId);
        Assert.Single(World.EntriesIn[cup.Id], entry => entry.IsStillIn);
        Assert.All(World.EntriesIn[cup.Id], entry =>
            Assert.Equal(
                entry.IsStillIn ? 3 : entry.LostIn + 1,
                World.MatchesOf(entry.ClubId).Count(match => match.Kind == cup.Kind)
            )
        );
        Assert.Contains(World.Bank.PaymentsOf(Club, PaymentCurrency.Money), payment =>
            payment.Category == MoneyKind.Tournaments
        );
    }

    [Fact]
    public void Cup_matches_are_played_only_once_despite_server_restarts()
    {
        int id = Enter().Id;
        for (int step = 0; step < 20; step++)
        {
            TestServer.Stop();
            TestServer.Start();
            TestServer.Advance(TimeSpan.FromSeconds(1)); // resumes the world
            TestServer.Advance(day / 4);
        }
        Assert.True(World.Cups[id].IsOver);
        Assert.Equal(7, World.Matches.Count(match => World.CupTies.Find(match.TieId)?.CupId == id));
        Assert.Single(World.Bank.PaymentsOf(Club, PaymentCurrency.Money), payment =>
            payment.Category == MoneyKind.Tournaments
        );
    }
}
