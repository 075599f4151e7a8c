namespace Vantrel.Server.Tests;

/// <summary>Tests the warning at home for clubs that won't be able to pay the next salaries.</summary>
public sealed class BudgetsTests : ManagerTests
{
    /// <summary>Makes the club lose its first match, so that the forecast includes no prize money.</summary>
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
    public void Money_warning_suggests_selling_a_player_outside_the_eleven()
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
    public void Money_warning_suggests_selling_an_old_player_before_a_talent()
    {
        var old = World.Squads.CreateFree(Role.Batsman, stars: 3, years: 31);
        // nobody would bid for a player as weak as this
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
        // players of the eleven aren't suggested if they are only tired
        var eleven = Lineups.ChooseForLong(World.SquadOf(Club)).BattingOrder.ToList();
        Change(() => eleven.ForEach(id => World.Cricketers.Change(World.Cricketers[id]).Fitness = 1));
        Assert.DoesNotContain(Warning(-100_000_000)!.BundleData.IntVals.Single().Value, eleven);
    }

    [Fact]
    public void Money_warning_names_bids_that_leave_too_little_for_salaries()
    {
        long bid = Bid(), salaries = World.Bank.SalariesOf(Club);
        Assert.Null(Warning(salaries + bid));
        Assert.StartsWith("Our bids", Warning(salaries + bid - 1)!.Title);
        Assert.DoesNotContain("bids", Warning(salaries - 1)!.Title);

        // shortly before payday, it is too late for a sale: only a club that is certain to be in debt is warned
        Ground.Play(TimeSpan.FromSeconds(World.Clock.SecondsTo(World.Budgets.Payday) - 10 * 60));
        (bid, salaries) = (Bid(), World.Bank.SalariesOf(Club));
        Assert.Null(Warning(salaries + bid - 1));
        Assert.StartsWith("Payday", Warning(0)!.Title);

        // returns the cost of all leading bids, including the players' first salaries
        long Bid()
        {
            var auction = World.Auctions.First(auction => auction.SellerId == 0);
            Change(() => World.Market.Take(auction, Club.Id, auction.NextBid));
            return World.AuctionsLedBy[Club.Id].Sum(led => led.Price + Ratings.Salary(World.Cricketers[led.PlayerId]));
        }
    }

    [Fact]
    public void Budget_forecast_only_counts_income_that_comes_every_week()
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
    public void Budget_forecast_assumes_that_a_winning_new_club_keeps_winning()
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
    public void Club_is_not_asked_to_sell_players_before_its_first_match()
    {
        Assert.NotNull(Warning(World.Bank.SalariesOf(Club) - 1));
        Change(() => World.Matches.Change(World.MatchesOf(Club.Id)[0]).Status = MatchStatus.Future);
        Assert.Null(Warning(World.Bank.SalariesOf(Club) - 1));
    }

    [Fact]
    public void Budget_forecast_includes_next_seasons_matches_before_payday()
    {
        Change(() =>
        {
            World.Pyramid.TakeIn(World.Clubs.Change(Club));
            // all matches have been played and won, and the season ends now
            foreach (var match in World.MatchesOf(Club.Id)) (World.Matches.Change(match).Status, match.WinnerId) = (MatchStatus.Ended, Club.Id);
            World.Calendars.Change(World.Calendar).SeasonStart += World.Now - World.Seasons.End;
        });
        int rounds = (int)((World.Budgets.Payday - World.Now) / WorldClock.Day) - 1;
        Assert.Equal(rounds * (Prizes.OfAWin(World.Leagues[Club.LeagueId]) + Club.Fans * ClubRules.TicketPrice / 2), World.Budgets.IncomeOf(Club));
    }
}
