namespace Vantrel.Server.Tests;

/// <summary>Tests the warning on the home page for clubs that won't be able to pay the next salaries.</summary>
public sealed class BudgetsTests : ManagerTests
{
    /// <summary>Makes the club lose its first match, so that the forecast includes no prize money.</summary>
    public BudgetsTests()
    {
        var lost = World.MatchesOf(Club.Id)[0];
        ChangeWorld(() =>
        {
            World.Matches.Edit(lost).Status = MatchStatus.Ended;
            lost.WinnerId = lost.OpponentOf(Club.Id);
        });
    }

    Club Club => OwnClub;

    DashboardTask? GetWarning(long money, int fans = 0)
    {
        ChangeWorld(() =>
        {
            World.Clubs.Edit(Club).Money = money;
            Club.Fans = fans;
        });
        return Game.GetDashboard().Tasks.Find(task => task.Type == "MONEY");
    }

    [Fact]
    public void Money_warning_suggests_selling_a_player_outside_the_eleven()
    {
        Assert.Null(GetWarning(World.Bank.SalariesOf(Club)));
        var player = World.Cricketers[
            GetWarning(World.Bank.SalariesOf(Club) - 1)!.PageArguments.IntValues.Single().Value
        ];
        Assert.DoesNotContain(player.Id, AutoLineup.Choose(World.AvailableOf(Club)).BattingOrder);
        Assert.Contains(player.Name, GetWarning(-1)!.Title);
        ChangeWorld(() => World.Market.Sell(Club, player, Ratings.Worth(player, World.Now), hours: 24));
        Assert.Null(GetWarning(-1));
        ChangeWorld(() => World.Auctions.Edit(World.Market.Of(player)!).AskingPrice = 1);
        Assert.DoesNotContain(player.Name, GetWarning(-1)!.Title);
    }

    [Fact]
    public void Money_warning_suggests_selling_an_old_player_before_a_talent()
    {
        var old = World.Squads.CreateFreeAgent(Role.Batsman, stars: 3, years: 31);
        // nobody would bid for a player as weak as this
        var oldest = World.Squads.CreateFreeAgent(Role.Batsman, stars: .1f, years: 38);
        ChangeWorld(() =>
        {
            foreach (var player in World.PlayersOf(Club))
                World.Cricketers.Edit(player).ScaleSkills(3);
            World.Squads.Transfer(oldest, null, Club);
            World.Squads.Transfer(old, null, Club);
            World.Squads.AddYouth(Club, stars: 2, days: 18 * Core.Player.DaysAYear);
            World.Actions.Record(Manager, Actions.SetLineup);
        });
        long due = World.Bank.SalariesOf(Club);
        Assert.Contains(old.Name, GetWarning(due - 1)!.Title);
        Assert.Contains(Game.GetDashboard().Tasks.Take(3), task => task.Type == "MONEY");
        Assert.DoesNotContain(old.Name, GetWarning(due - Ratings.Worth(old, World.Now))!.Title);
        // players in the eleven aren't suggested just because they are tired
        var eleven = AutoLineup.ChooseForLongTerm(World.SquadOf(Club)).BattingOrder.ToList();
        ChangeWorld(() => eleven.ForEach(id => World.Cricketers.Edit(World.Cricketers[id]).Fitness = 1));
        Assert.DoesNotContain(GetWarning(-100_000_000)!.PageArguments.IntValues.Single().Value, eleven);
    }

    [Fact]
    public void Money_warning_names_bids_that_leave_too_little_for_salaries()
    {
        long bid = Bid();
        long salaries = World.Bank.SalariesOf(Club);
        Assert.Null(GetWarning(salaries + bid));
        Assert.StartsWith("Our bids", GetWarning(salaries + bid - 1)!.Title);
        Assert.DoesNotContain("bids", GetWarning(salaries - 1)!.Title);

        // ten minutes before payday, it is too late to sell a player. A warning now only appears if the club will be in
        // debt even if all its bids fail
        TestServer.Advance(TimeSpan.FromSeconds(World.Clock.SecondsTo(World.Budgets.Payday) - 10 * 60));
        bid = Bid();
        salaries = World.Bank.SalariesOf(Club);
        Assert.Null(GetWarning(salaries + bid - 1));
        Assert.StartsWith("Payday", GetWarning(0)!.Title);

        // places a bid, and returns the cost of all leading bids, including the players' first salaries
        long Bid()
        {
            var auction = World.Auctions.First(auction => auction.SellerId == 0);
            ChangeWorld(() => World.Market.EnterBid(auction, Club.Id, auction.NextBid));
            return World.AuctionsLedBy[Club.Id].Sum(led => led.Price + Ratings.Salary(World.Cricketers[led.PlayerId]));
        }
    }

    [Fact]
    public void Budget_forecast_only_counts_income_that_comes_every_week()
    {
        ChangeWorld(() => World.LeagueNews.NotifyPromoted(Club, Pyramid.Divisions - 1));
        Assert.NotNull(GetWarning(World.Bank.SalariesOf(Club) - 1));
        var won = World.Matches.Edit(World.MatchesOf(Club.Id)[0]);
        ChangeWorld(() =>
        {
            won.Status = MatchStatus.Ended;
            won.WinnerId = Club.Id;
        });
        Assert.Null(GetWarning(World.Bank.SalariesOf(Club) - 1));
        ChangeWorld(() => World.Matches.Edit(won).WinnerId = won.OpponentOf(Club.Id));
        Assert.NotNull(GetWarning(World.Bank.SalariesOf(Club) - 1));
        Assert.Null(GetWarning(World.Bank.SalariesOf(Club) - 1, fans: 100));
    }

    [Fact]
    public void Budget_forecast_assumes_that_a_winning_new_club_keeps_winning()
    {
        long first = World.MatchesOf(Club.Id).Min(match => match.StartsAt);
        TestServer.Advance(TimeSpan.FromSeconds(World.Clock.SecondsTo(first) + 15 * 60));
        ChangeWorld(() =>
        {
            foreach (var match in World.MatchesOf(Club.Id).Where(match => match.Status == MatchStatus.Ended))
                World.Matches.Edit(match).WinnerId = Club.Id;
            World.Clubs.Edit(Club).Money = 0;
            Club.Fans = 0;
        });
        int ahead = World
            .MatchesOf(Club.Id)
            .Count(match => match.Status != MatchStatus.Ended && match.EndsAt < World.Budgets.Payday);
        Assert.Equal(
            (long)ahead * LeaguePrizes.OfAWin(World.Leagues[Club.LeagueId]),
            World.Budgets.MoneyAfterPayday(Club) + World.Budgets.PaydayExpensesOf(Club)
        );
    }

    [Fact]
    public void Club_is_not_asked_to_sell_players_before_its_first_match()
    {
        Assert.NotNull(GetWarning(World.Bank.SalariesOf(Club) - 1));
        ChangeWorld(() => World.Matches.Edit(World.MatchesOf(Club.Id)[0]).Status = MatchStatus.Future);
        Assert.Null(GetWarning(World.Bank.SalariesOf(Club) - 1));
    }

    [Fact]
    public void Budget_forecast_includes_next_seasons_matches_before_payday()
    {
        ChangeWorld(() =>
        {
            World.Pyramid.AddClub(World.Clubs.Edit(Club));
            // all matches have been played and won, and the season ends now
            foreach (var match in World.MatchesOf(Club.Id))
            {
                World.Matches.Edit(match).Status = MatchStatus.Ended;
                match.WinnerId = Club.Id;
            }
            World.Calendars.Edit(World.Calendar).SeasonStart += World.Now - World.Seasons.End;
        });
        int rounds = (int)((World.Budgets.Payday - World.Now) / WorldClock.Day) - 1;
        Assert.Equal(
            rounds * (LeaguePrizes.OfAWin(World.Leagues[Club.LeagueId]) + Club.Fans * ClubRules.TicketPrice / 2),
            World.Budgets.ExpectedIncomeOf(Club)
        );
    }
}
