namespace Vantrel.Server.Tests;

/// <summary>Tests a cup from the first entry to the final.</summary>
public sealed class CupTests : ManagerTests
{
    // eight clubs play quarter-finals, semi-finals and a final
    const int Rounds = 3;
    const int MatchCount = 4 + 2 + 1;

    /// <summary>The real time in which a day passes in the game's world.</summary>
    static readonly TimeSpan day = TimeSpan.FromMinutes(15);

    Club Club => OwnClub;

    /// <summary>Gives the club a place in a regular league, and enters it in the next tournament.</summary>
    Cup EnterTournament()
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

    IEnumerable<Payment> GetPrizes() =>
        World.Bank.PaymentsOf(Club, PaymentCurrency.Money).Where(payment => payment.Category == MoneyKind.Tournaments);

    [Fact]
    public void Next_tournament_opens_when_the_matches_of_the_previous_one_are_drawn()
    {
        const int Fee = 2;
        var cup = EnterTournament();
        Assert.Equal(100 - Fee, Manager.Glintcoins);

        while (cup.IsOpen)
            TestServer.Advance(day / 24);

        Assert.Single(World.CupsThatAreOpen[true], other => other.Kind == cup.Kind && other.Level == cup.Level);
        Assert.Contains(World.MatchesOf(Club.Id), match => match.Kind == cup.Kind && match.TieId != 0);
    }

    [Fact]
    public void Club_that_has_played_waits_until_the_whole_round_is_over()
    {
        var cup = EnterTournament();
        while (CupCards.NextMatchOf(cup, Club, World)?.Status != MatchStatus.Live)
            TestServer.Advance(day / 24);
        var match = CupCards.NextMatchOf(cup, Club, World)!;

        ChangeWorld(() => World.ClubMatches.End(match));

        var consequences = Game.Send(ApiHelper.GetMatchSummary(match.Id)).Consequences;
        Assert.Equal("Other clubs are still to play today", consequences.NextText);
    }

    [Fact]
    public void Club_that_remains_after_three_rounds_wins_the_cup()
    {
        var cup = EnterTournament();

        for (int days = 0; days < 7 && !cup.IsOver; days++)
            TestServer.Advance(day);

        Assert.True(cup.IsOver);
        var tiesByRound = Enumerable.Range(0, Rounds).Select(round => World.TiesIn[(cup.Id, round)]).ToList();
        Assert.Equal([4, 2, 1], tiesByRound.Select(ties => ties.Count));
        var winner = Assert.Single(World.EntriesIn[cup.Id], entry => entry.IsStillIn);
        Assert.Equal(winner.Id, tiesByRound[^1].Single().WinnerId);
        Assert.Equal(winner.ClubId, cup.WinnerId);
        Assert.All(World.EntriesIn[cup.Id], entry =>
        {
            int playedRounds = entry.IsStillIn ? Rounds : entry.LostIn + 1;
            Assert.Equal(playedRounds, World.MatchesOf(entry.ClubId).Count(match => match.Kind == cup.Kind));
        });
        Assert.NotEmpty(GetPrizes());
    }

    [Fact]
    public void Cup_matches_are_played_only_once_despite_server_restarts()
    {
        int cup = EnterTournament().Id;

        for (int step = 0; step < 20; step++)
        {
            TestServer.Stop();
            TestServer.Start();
            TestServer.Advance(TimeSpan.FromSeconds(1)); // resumes the world
            TestServer.Advance(day / 4);
        }

        Assert.True(World.Cups[cup].IsOver);
        Assert.Equal(MatchCount, World.Matches.Count(match => World.CupTies.Find(match.TieId)?.CupId == cup));
        Assert.Single(GetPrizes());
    }
}
