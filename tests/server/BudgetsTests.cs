namespace Vantrel.Server.Tests;

/// <summary>Tests the warning on the home page for clubs that won't be able to pay the next salaries.</summary>
public sealed class BudgetsTests : ManagerTests
{
    /// <summary>Makes the club lose its first match, so that the forecast includes no prize money.</summary>
    public BudgetsTests() => EndFirstMatch(isWon: false);

    Club Club => OwnClub;
    long Salaries => World.Bank.SalariesOf(Club);

    ClubMatch FirstMatch => World.MatchesOf(Club.Id)[0];

    void EndFirstMatch(bool isWon) =>
        ChangeWorld(() =>
        {
            var match = World.Matches.Edit(FirstMatch);
            match.Status = MatchStatus.Ended;
            match.WinnerId = isWon ? Club.Id : match.OpponentOf(Club.Id);
        });

    void SetMoney(long money, int fans = 0) =>
        ChangeWorld(() =>
        {
            World.Clubs.Edit(Club).Money = money;
            Club.Fans = fans;
        });

    /// <summary>Returns the warning that the manager gets if the club has this much money.</summary>
    DashboardTask? GetWarning(long money, int fans = 0)
    {
        SetMoney(money, fans);
        return GetWarning();
    }

    DashboardTask? GetWarning() => Game.GetDashboard().Tasks.Find(task => task.Type == "MONEY");

    static int SuggestedPlayerIn(DashboardTask warning) => warning.PageArguments.IntValues.Single().Value;

    /// <summary>The home page warns a manager whose club can't pay the next salaries.</summary>
    [Fact]
    public void Money_warning_appears_if_the_club_has_less_than_its_salaries()
    {
        Assert.Null(GetWarning(money: Salaries));
        Assert.NotNull(GetWarning(money: Salaries - 1));
    }

    /// <summary>The best eleven players play in the club's matches, so it can do without the others.</summary>
    [Fact]
    public void Money_warning_suggests_selling_a_player_outside_the_eleven()
    {
        var warning = GetWarning(money: Salaries - 1)!;

        var eleven = AutoLineup.Choose(World.AvailableOf(Club)).BattingOrder;
        Assert.DoesNotContain(SuggestedPlayerIn(warning), eleven);
    }

    [Fact]
    public void Money_warning_names_the_suggested_player_if_the_club_is_in_debt()
    {
        var warning = GetWarning(money: -1)!;

        var player = World.Cricketers[SuggestedPlayerIn(warning)];
        Assert.Contains(player.Name, warning.Title);
    }

    /// <summary>Puts a player up for sale.</summary>
    void Sell(Cricketer player, long price) =>
        ChangeWorld(() =>
        {
            World.Market.Sell(Club, player, Ratings.Worth(player, World.Now), hours: 24);
            World.Auctions.Edit(World.Market.AuctionOf(player)!).AskingPrice = price;
        });

    /// <summary>The player whom the manager should sell, according to the warning.</summary>
    Cricketer GetSuggestedPlayer() => World.Cricketers[SuggestedPlayerIn(GetWarning()!)];

    /// <summary>A manager who has already followed the advice needs no warning.</summary>
    [Fact]
    public void Money_warning_disappears_once_the_suggested_player_is_for_sale_at_a_high_price()
    {
        SetMoney(-100);
        var player = GetSuggestedPlayer();

        Sell(player, price: 10_000_000);

        Assert.Null(GetWarning());
    }

    /// <summary>The club also needs money for the next salaries, so it has to sell another player.</summary>
    [Fact]
    public void Money_warning_suggests_another_player_if_the_price_of_the_first_covers_only_the_debt()
    {
        SetMoney(-100);
        var player = GetSuggestedPlayer();

        Sell(player, price: 100);

        Assert.NotEqual(player, GetSuggestedPlayer());
    }

    /// <summary>
    /// Adds three players whom the club doesn't need, because the others are much better: an old one, a talent, and one
    /// whom nobody would buy.
    /// </summary>
    /// <returns>The old player.</returns>
    Cricketer AddOldPlayerAndOtherReserves()
    {
        var oldPlayer = World.Squads.CreateFreeAgent(Role.Batsman, stars: 3, years: 31);
        var unsellable = World.Squads.CreateFreeAgent(Role.Batsman, stars: .1f, years: 38);
        ChangeWorld(() =>
        {
            foreach (var player in World.PlayersOf(Club))
                World.Cricketers.Edit(player).ScaleSkills(3);
            World.Squads.Transfer(unsellable, null, Club);
            World.Squads.Transfer(oldPlayer, null, Club);
            World.Squads.AddYouth(Club, stars: 2, days: 18 * Core.Player.DaysAYear);
        });
        return oldPlayer;
    }

    /// <summary>The club can best do without an old player, because he gets worse.</summary>
    [Fact]
    public void Money_warning_suggests_selling_an_old_player_unless_the_club_needs_more_than_he_is_worth()
    {
        var oldPlayer = AddOldPlayerAndOtherReserves();
        long worth = Ratings.Worth(oldPlayer, World.Now);

        Assert.Contains(oldPlayer.Name, GetWarningIfShortOf(1).Title);
        Assert.DoesNotContain(oldPlayer.Name, GetWarningIfShortOf(worth + 1).Title);
    }

    /// <summary>Returns the warning that the manager gets if this much is missing for the next salaries.</summary>
    DashboardTask GetWarningIfShortOf(long missingMoney) => GetWarning(money: Salaries - missingMoney)!;

    /// <summary>Tired players miss a match or two, but the club still needs them.</summary>
    [Fact]
    public void Money_warning_never_suggests_selling_the_best_players_when_they_are_tired()
    {
        AddOldPlayerAndOtherReserves();
        var bestEleven = AutoLineup.ChooseForLongTerm(World.SquadOf(Club)).BattingOrder.ToList();
        SetMoney(-100_000_000);

        TireOut(bestEleven);

        Assert.DoesNotContain(GetSuggestedPlayer().Id, bestEleven);
    }

    void TireOut(List<int> players) =>
        ChangeWorld(() => players.ForEach(id => World.Cricketers.Edit(World.Cricketers[id]).Fitness = 1));

    [Fact]
    public void Money_warning_is_among_the_first_three_tasks_on_the_home_page()
    {
        SetMoney(Salaries - 1);

        Assert.Contains(Game.GetDashboard().Tasks.Take(3), task => task.Type == "MONEY");
    }

    /// <summary>Places a bid for a player without a club.</summary>
    /// <returns>The cost of all auctions that the club leads, including the players' first salaries.</returns>
    long BidForPlayer()
    {
        var auction = World.Auctions.First(auction => auction.SellerId == 0);
        ChangeWorld(() => World.Market.EnterBid(auction, Club.Id, auction.NextBid));
        return World.AuctionsLedBy[Club.Id].Sum(led => led.Price + Ratings.Salary(World.Cricketers[led.PlayerId]));
    }

    [Fact]
    public void Money_warning_names_bids_that_leave_too_little_for_salaries()
    {
        long costOfBids = BidForPlayer();

        Assert.Null(GetWarning(money: Salaries + costOfBids));
        Assert.StartsWith("Our bids", GetWarning(money: Salaries + costOfBids - 1)!.Title);
    }

    [Fact]
    public void Money_warning_does_not_blame_bids_if_the_club_cannot_even_pay_its_salaries()
    {
        BidForPlayer();
        Assert.DoesNotContain("bids", GetWarning(money: Salaries - 1)!.Title);
    }

    /// <summary>A club pays for a player only if nobody bids more, so its bids may cost nothing.</summary>
    [Fact]
    public void Money_warning_ignores_bids_ten_minutes_before_payday()
    {
        AdvanceToTenMinutesBeforePayday();

        BidForPlayer();

        Assert.Null(GetWarning(money: Salaries));
        Assert.StartsWith("Payday", GetWarning(money: 0)!.Title);
    }

    void AdvanceToTenMinutesBeforePayday()
    {
        int secondsToPayday = World.Clock.SecondsTo(World.Budgets.Payday);
        TestServer.Advance(TimeSpan.FromSeconds(secondsToPayday - 10 * 60));
    }

    /// <summary>The forecast assumes that the next matches end like the last one. Wins bring prize money.</summary>
    [Fact]
    public void Budget_forecast_counts_prizes_after_a_win()
    {
        long tooLittleMoney = Salaries - 1;
        Assert.NotNull(GetWarning(money: tooLittleMoney));

        EndFirstMatch(isWon: true);

        Assert.Null(GetWarning(money: tooLittleMoney));
    }

    /// <summary>A club that loses its matches still earns money from the fans who watch them.</summary>
    [Fact]
    public void Budget_forecast_counts_tickets()
    {
        long tooLittleMoney = Salaries - 1;

        Assert.NotNull(GetWarning(money: tooLittleMoney, fans: 0));
        Assert.Null(GetWarning(money: tooLittleMoney, fans: 100));
    }

    /// <summary>The prize for a promotion is paid only once, so the club can't expect another one.</summary>
    [Fact]
    public void Budget_forecast_does_not_count_a_promotion()
    {
        ChangeWorld(() => World.LeagueNews.RewardPromotion(Club, Pyramid.Divisions - 1));

        Assert.NotNull(GetWarning(money: Salaries - 1));
    }

    /// <summary>Plays the club's first matches, and makes it win all of them. Nobody buys tickets.</summary>
    void WinFirstMatches()
    {
        const int QuarterOfAnHour = 15 * 60;
        long startOfFirstMatch = World.MatchesOf(Club.Id).Min(match => match.StartsAt);
        TestServer.Advance(TimeSpan.FromSeconds(World.Clock.SecondsTo(startOfFirstMatch) + QuarterOfAnHour));
        ChangeWorld(() =>
        {
            foreach (var match in World.MatchesOf(Club.Id).Where(match => match.Status == MatchStatus.Ended))
                World.Matches.Edit(match).WinnerId = Club.Id;
            World.Clubs.Edit(Club).Fans = 0;
        });
    }

    /// <summary>A new club plays eleven more matches before it has to pay salaries, and each win earns a prize.</summary>
    [Fact]
    public void Budget_forecast_assumes_that_a_winning_new_club_keeps_winning()
    {
        int prize = LeaguePrizes.OfAWin(World.Leagues[Club.LeagueId]);

        WinFirstMatches();

        Assert.Equal(11 * prize, World.Budgets.ExpectedIncomeOf(Club));
    }

    /// <summary>Before its first match, a club's income can't be estimated.</summary>
    [Fact]
    public void Club_is_not_asked_to_sell_players_before_its_first_match()
    {
        // in these tests, the club has played its first match, and no other
        Assert.NotNull(GetWarning(money: Salaries - 1));

        ChangeWorld(() => World.Matches.Edit(FirstMatch).Status = MatchStatus.Future);

        Assert.Null(GetWarning(money: Salaries - 1));
    }

    /// <summary>Ends the season now. The club has won all its matches.</summary>
    void EndSeason() =>
        ChangeWorld(() =>
        {
            World.Pyramid.AddClub(World.Clubs.Edit(Club));
            foreach (var match in World.MatchesOf(Club.Id))
            {
                World.Matches.Edit(match).Status = MatchStatus.Ended;
                match.WinnerId = Club.Id;
            }
            World.Calendars.Edit(World.Calendar).SeasonStart += World.Now - World.Seasons.End;
        });

    /// <summary>Six matches of the next season are before payday, and half of them at home.</summary>
    [Fact]
    public void Budget_forecast_includes_next_seasons_matches_before_payday()
    {
        EndSeason(); // the club has won all its matches
        SetMoney(0, fans: 100);
        int prize = LeaguePrizes.OfAWin(World.Leagues[Club.LeagueId]);

        long income = World.Budgets.ExpectedIncomeOf(Club);

        Assert.Equal(6 * prize + 3 * 100 * ClubRules.TicketPrice, income);
    }
}
