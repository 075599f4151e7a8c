namespace Vantrel.Server.Tests;

/// <summary>Base class for tests of tournaments: cups in which eight clubs play three rounds.</summary>
public abstract class TournamentEntryTests : ManagerTests
{
    /// <summary>Lets hours pass on the world's clock, on which a day takes 15 real minutes.</summary>
    private protected void AdvanceWorld(double hours) => TestServer.Advance(hours / 24 * TimeSpan.FromMinutes(15));

    private protected Club Club => OwnClub;

    /// <summary>Gives the club a place in a regular league, and enters it in the next tournament.</summary>
    private protected Cup EnterTournament()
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

    private protected IEnumerable<Payment> GetPrizes() =>
        World.Bank.PaymentsOf(Club, PaymentCurrency.Money).Where(payment => payment.Category == MoneyKind.Tournaments);
}

/// <summary>Tests how clubs enter a tournament, and when its matches are drawn and played.</summary>
public sealed class CupTests : TournamentEntryTests
{
    /// <summary>A cup begins within a week of the game's world.</summary>
    const int MaxHours = 7 * 24;

    /// <summary>Clubs can enter a tournament until its matches are drawn, and the next one from then on.</summary>
    [Fact]
    public void Next_tournament_opens_when_the_matches_of_the_previous_one_are_drawn()
    {
        var cup = EnterTournament();

        WaitForDraw(cup);

        Assert.Contains(World.MatchesOf(Club.Id), match => IsMatchOf(match, cup.Id));
        Assert.Single(World.Cups, other => other.IsOpen && other.Kind == cup.Kind && other.Level == cup.Level);
    }

    void WaitForDraw(Cup cup)
    {
        for (int hours = 0; hours < MaxHours && cup.IsOpen; hours++)
            AdvanceWorld(hours: 1);
        Assert.False(cup.IsOpen);
    }

    bool IsMatchOf(ClubMatch match, int cup) => World.CupTies.Find(match.TieId)?.CupId == cup;

    [Fact]
    public void Entering_a_tournament_costs_two_Glintcoins()
    {
        EnterTournament();
        Assert.Equal(100 - 2, Manager.Glintcoins);
    }

    /// <summary>The next opponent is only known when all matches of the round are over.</summary>
    [Fact]
    public void Club_that_has_played_waits_until_the_whole_round_is_over()
    {
        var cup = EnterTournament();
        var match = WaitForFirstMatch(cup);

        ChangeWorld(() => World.ClubMatches.End(match));

        Assert.Null(CupCards.NextMatchOf(cup, Club, World));
        var consequences = Game.Send(ApiHelper.GetMatchSummary(match.Id)).Consequences;
        Assert.Equal("Other clubs are still to play today", consequences.NextText);
    }

    /// <summary>Waits until the club's first match in a cup has begun, and returns it.</summary>
    ClubMatch WaitForFirstMatch(Cup cup)
    {
        for (int hours = 0; hours < MaxHours; hours++)
        {
            if (CupCards.NextMatchOf(cup, Club, World) is { Status: MatchStatus.Live } match)
                return match;
            AdvanceWorld(hours: 1);
        }
        throw new InvalidOperationException("The cup hasn't begun.");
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
        Assert.Equal(4 + 2 + 1, World.Matches.Count(match => IsMatchOf(match, cup)));
        Assert.Single(GetPrizes());
    }
}

/// <summary>Tests the results of a tournament that has been played to its end. The tests share it.</summary>
public sealed class PlayedTournamentTests(PlayedTournament tournament) : IClassFixture<PlayedTournament>
{
    World World => tournament.World;
    Cup Cup => tournament.Cup;
    List<CupEntry> Entries => World.EntriesIn[Cup.Id];

    /// <summary>In each round, half of the eight clubs are knocked out.</summary>
    [Fact]
    public void Cup_with_eight_clubs_is_over_after_three_rounds()
    {
        Assert.True(Cup.IsOver);
        Assert.Equal(4, CountMatchesInRound(1));
        Assert.Equal(2, CountMatchesInRound(2));
        Assert.Equal(1, CountMatchesInRound(3));

        int CountMatchesInRound(int round) => World.TiesIn[(Cup.Id, round - 1)].Count;
    }

    [Fact]
    public void Club_that_remains_after_the_final_wins_the_cup()
    {
        var remaining = Assert.Single(Entries, entry => entry.IsStillIn);
        Assert.Equal(remaining.ClubId, Cup.WinnerId);
        Assert.Equal(remaining.Id, tournament.Final.WinnerId);
    }

    [Fact]
    public void Club_that_has_taken_part_in_a_cup_gets_a_prize() => Assert.NotEmpty(tournament.Prizes);

    /// <summary>Of eight clubs, four lose their first match, two their second, and two play in the final.</summary>
    [Fact]
    public void Club_that_has_lost_plays_no_further_matches_in_the_cup()
    {
        var matchCounts = Entries.Select(entry => World.MatchesOf(entry.ClubId).Count(match => match.Kind == Cup.Kind));
        Assert.Equal([1, 1, 1, 1, 2, 2, 3, 3], matchCounts.Order());
    }
}

/// <summary>A tournament of eight clubs that has been played to its end. The manager's club has taken part.</summary>
public sealed class PlayedTournament : TournamentEntryTests
{
    internal readonly Cup Cup;

    public PlayedTournament()
    {
        Cup = EnterTournament();
        for (int days = 0; days < 7 && !Cup.IsOver; days++)
            AdvanceWorld(hours: 24);
    }

    internal new World World => base.World;
    internal CupTie Final => World.TiesIn[(Cup.Id, 2)].Single();
    internal IEnumerable<Payment> Prizes => GetPrizes();
}
