namespace Vantrel.Server.Tests;

/// <summary>Whoever runs out of money reads it while there is time.</summary>
public sealed class BudgetsTests : ManagerTests
{
    /// <summary>He has lost his first match, and expects no prizes.</summary>
    public BudgetsTests()
    {
        var lost = World.MatchesOf(Club.Id)[0];
        Change(() => (World.Matches.Change(lost).Status, lost.WinnerId) = (MatchStatus.Ended, lost.OpponentOf(Club.Id)));
    }

    Club Club => Own;

    DashboardUrgentTask? Warning(long money, int fans = 0)
    {
        Change(() => (World.Clubs.Change(Club).Money, Club.Fans) = (money, fans));
        return Game.Dashboard().DashboardCounters.Find(task => task.Type == "MONEY");
    }

    [Fact]
    public void Who_cannot_pay_the_next_salaries_reads_it_before_and_whom_to_sell()
    {
        Assert.Null(Warning(World.Bank.SalariesOf(Club)));
        var player = World.Cricketers[Warning(World.Bank.SalariesOf(Club) - 1)!.BundleData.IntVals.Single().Value];
        Assert.DoesNotContain(player.Id, Lineups.Choose(World.AvailableOf(Club)).BattingOrder);
        Assert.Contains(player.Name, Warning(-1)!.Title);
        Change(() => World.Market.Sell(Club, player, Ratings.Worth(player, World.Now), hours: 24));
        Assert.Null(Warning(-1));
        Change(() => World.Auctions.Change(World.Market.Of(player)!).AskingPrice = 1);
        Assert.DoesNotContain(player.Name, Warning(-1)!.Title);
    }

    [Fact]
    public void Who_runs_out_of_money_sees_it_whatever_else_there_is_to_do_and_sells_somebody_old_who_brings_enough_before_a_talent()
    {
        var old = World.Squads.CreateFree(Role.Batsman, stars: 3, years: 31);
        // nobody would bid for him
        var oldest = World.Squads.CreateFree(Role.Batsman, stars: .1f, years: 38);
        Change(() =>
        {
            foreach (var player in World.PlayersOf(Club)) World.Cricketers.Change(player).ScaleSkills(3);
            World.Squads.Transfer(oldest, null, Club);
            World.Squads.Transfer(old, null, Club);
            World.Squads.AddYouth(Club, stars: 2, days: 18 * Core.Player.DaysAYear);
            World.Deeds.Note(Manager, Deeds.SetLineup);
        });
        long due = World.Bank.SalariesOf(Club);
        Assert.Contains(old.Name, Warning(due - 1)!.Title);
        Assert.Contains(Game.Dashboard().DashboardCounters.Take(3), task => task.Type == "MONEY");
        Assert.DoesNotContain(old.Name, Warning(due - Ratings.Worth(old, World.Now))!.Title);
        // who only needs a rest will play again
        var eleven = Lineups.ChooseForLong(World.SquadOf(Club)).BattingOrder.ToList();
        Change(() => eleven.ForEach(id => World.Cricketers.Change(World.Cricketers[id]).Fitness = 1));
        Assert.DoesNotContain(Warning(-100_000_000)!.BundleData.IntVals.Single().Value, eleven);
    }

    [Fact]
    public void Who_has_bid_what_his_salaries_need_reads_that_it_is_the_bid()
    {
        long bid = Bid(), salaries = World.Bank.SalariesOf(Club);
        Assert.Null(Warning(salaries + bid));
        Assert.StartsWith("Our bids", Warning(salaries + bid - 1)!.Title);
        Assert.DoesNotContain("bids", Warning(salaries - 1)!.Title);

        // when no sale can end before payday, he reads what will come, not what can't be changed
        Ground.Play(TimeSpan.FromSeconds(World.Clock.SecondsTo(World.Budgets.Payday) - 10 * 60));
        (bid, salaries) = (Bid(), World.Bank.SalariesOf(Club));
        Assert.Null(Warning(salaries + bid - 1));
        Assert.StartsWith("Payday", Warning(0)!.Title);

        // whoever comes wants his first salary too
        long Bid()
        {
            var auction = World.Auctions.First(auction => auction.SellerId == 0);
            Change(() => World.Market.Take(auction, Club.Id, auction.NextBid));
            return World.AuctionsLedBy[Club.Id].Sum(led => led.Price + Ratings.Salary(World.Cricketers[led.PlayerId]));
        }
    }

    [Fact]
    public void Only_what_comes_every_week_counts_for_the_next_salaries()
    {
        Change(() => World.LeagueNews.Promoted(Club, Pyramid.Divisions - 1));
        Assert.NotNull(Warning(World.Bank.SalariesOf(Club) - 1));
        var won = World.Matches.Change(World.MatchesOf(Club.Id)[0]);
        Change(() => (won.Status, won.WinnerId) = (MatchStatus.Ended, Club.Id));
        Assert.Null(Warning(World.Bank.SalariesOf(Club) - 1));
        Change(() => World.Matches.Change(won).WinnerId = won.OpponentOf(Club.Id));
        Assert.NotNull(Warning(World.Bank.SalariesOf(Club) - 1));
        Assert.Null(Warning(World.Bank.SalariesOf(Club) - 1, fans: 100));
    }

    [Fact]
    public void A_new_club_goes_on_winning_until_its_first_payday()
    {
        long first = World.MatchesOf(Club.Id).Min(match => match.StartsAt);
        Ground.Play(TimeSpan.FromSeconds(World.Clock.SecondsTo(first) + 15 * 60));
        Change(() =>
        {
            foreach (var match in World.MatchesOf(Club.Id).Where(match => match.Status == MatchStatus.Ended)) World.Matches.Change(match).WinnerId = Club.Id;
            (World.Clubs.Change(Club).Money, Club.Fans) = (0, 0);
        });
        int ahead = World.MatchesOf(Club.Id).Count(match => match.Status != MatchStatus.Ended && match.EndsAt < World.Budgets.Payday);
        Assert.Equal((long)ahead * Prizes.OfAWin(World.Leagues[Club.LeagueId]), World.Budgets.MoneyAhead(Club) + World.Budgets.DueOf(Club));
    }

    [Fact]
    public void Nobody_is_asked_to_sell_before_he_could_win_a_match()
    {
        Assert.NotNull(Warning(World.Bank.SalariesOf(Club) - 1));
        Change(() => World.Matches.Change(World.MatchesOf(Club.Id)[0]).Status = MatchStatus.Future);
        Assert.Null(Warning(World.Bank.SalariesOf(Club) - 1));
    }

    [Fact]
    public void What_the_next_season_brings_before_payday_is_expected_too()
    {
        Change(() =>
        {
            World.Pyramid.TakeIn(World.Clubs.Change(Club));
            // all is played and won, and the season ends now
            foreach (var match in World.MatchesOf(Club.Id)) (World.Matches.Change(match).Status, match.WinnerId) = (MatchStatus.Ended, Club.Id);
            World.Calendars.Change(World.Calendar).SeasonStart += World.Now - World.Seasons.End;
        });
        int rounds = (int)((World.Budgets.Payday - World.Now) / WorldClock.Day) - 1;
        Assert.Equal(rounds * (Prizes.OfAWin(World.Leagues[Club.LeagueId]) + Club.Fans * ClubRules.TicketPrice / 2), World.Budgets.IncomeOf(Club));
    }
}
