namespace Vantrel.Server.Tests;

/// <summary>Tests a cup from the first entry to the final.</summary>
public sealed class CupTests : ManagerTests
{
    // eight clubs play quarter-finals, semi-finals and a final
    const int Rounds = 3;
    const int MatchCount = 4 + 2 + 1;

    /// <summary>Lets hours pass on the world's clock, on which a day takes 15 real minutes.</summary>
    void AdvanceWorld(double hours) => TestServer.Advance(hours / 24 * TimeSpan.FromMinutes(15));

    Club Club => OwnClub;

    /// <summary>Gives the club a place in a regular league, and enters it in the next tournament.</summary>
    Cup EnterTournament()
    {
        Cup cup = null!;
        ChangeWorld(() =>
        {
            World.Clubs.Edit(Club).LeagueId = 0;
            World.Pyramid.AddClub(Club);
            World.Managers.Edit(Manager).Glintcoins = 100;
            Manager.Reputation = 1000;
            cup = World.CupRounds.NextCupOf(World.MatchKinds.Find<Tournaments>());
            World.CupRounds.Enter(cup, Manager);
        });
        return cup;
    }

    IEnumerable<Payment> GetPrizes() =>
        World.Bank.PaymentsOf(Club, PaymentCurrency.Money).Where(payment => payment.Category == MoneyKind.Tournaments);

    [Fact]
    public void Next_tournament_opens_when_the_matches_of_the_previous_one_are_drawn()
    {
        var cup = EnterTournament();

        while (cup.IsOpen)
            AdvanceWorld(hours: 1);

        Assert.Contains(World.MatchesOf(Club.Id), match => IsMatchOf(match, cup.Id));
        Assert.Single(World.Cups, other => other.IsOpen && other.Kind == cup.Kind && other.Level == cup.Level);
    }

    bool IsMatchOf(ClubMatch match, int cup) => World.CupTies.Find(match.TieId)?.CupId == cup;

    [Fact]
    public void Entering_a_tournament_costs_two_Glintcoins()
    {
        EnterTournament();
        Assert.Equal(100 - 2, Manager.Glintcoins);
    }

    [Fact]
    public void Club_that_has_played_waits_until_the_whole_round_is_over()
    {
        var cup = EnterTournament();
        while (CupCards.NextMatchOf(cup, Club, World)?.Status != MatchStatus.Live)
            AdvanceWorld(hours: 1);
        var ownMatch = CupCards.NextMatchOf(cup, Club, World)!;

        ChangeWorld(() => World.ClubMatches.End(ownMatch));

        var consequences = Game.Send(ApiHelper.GetMatchSummary(ownMatch.Id)).Consequences;
        Assert.Equal("Other clubs are still to play today", consequences.NextText);
    }

    /// <summary>Plays a tournament, which lasts less than a week, to its end.</summary>
    Cup PlayTournament()
    {
        var cup = EnterTournament();
        for (int days = 0; days < 7 && !cup.IsOver; days++)
            AdvanceWorld(hours: 24);
        return cup;
    }

    /// <summary>In each round, half of the clubs are knocked out.</summary>
    [Fact]
    public void Club_that_remains_after_three_rounds_wins_the_cup()
    {
        var cup = PlayTournament();

        Assert.True(cup.IsOver);
        var tiesByRound = Enumerable.Range(0, Rounds).Select(round => World.TiesIn[(cup.Id, round)]).ToList();
        Assert.Equal([4, 2, 1], tiesByRound.Select(ties => ties.Count));
        var final = tiesByRound[^1].Single();
        var winner = Assert.Single(World.EntriesIn[cup.Id], entry => entry.IsStillIn);
        Assert.Equal(winner.Id, final.WinnerId); // the ID of the club's entry in this cup
        Assert.Equal(winner.ClubId, cup.WinnerId);
        Assert.NotEmpty(GetPrizes());
    }

    /// <summary>The club that remains plays in every round.</summary>
    [Fact]
    public void Club_that_has_lost_plays_no_further_matches_in_the_cup()
    {
        var cup = PlayTournament();

        Assert.NotEmpty(World.EntriesIn[cup.Id]);
        Assert.All(World.EntriesIn[cup.Id], entry =>
        {
            int playedRounds = entry.IsStillIn ? Rounds : entry.LostIn + 1; // the first round is 0
            Assert.Equal(playedRounds, World.MatchesOf(entry.ClubId).Count(match => match.Kind == cup.Kind));
        });
    }

    [Fact]
    public void Cup_matches_are_played_only_once_despite_server_restarts()
    {
        int cup = EnterTournament().Id;

        // restarts the server four times a day
        for (int restart = 0; restart < 20; restart++)
        {
            TestServer.Stop();
            TestServer.Start();
            TestServer.Advance(TimeSpan.FromSeconds(1)); // resumes the world
            AdvanceWorld(hours: 6);
        }

        Assert.True(World.Cups[cup].IsOver);
        Assert.Equal(MatchCount, World.Matches.Count(match => IsMatchOf(match, cup)));
        Assert.Single(GetPrizes());
    }
}
