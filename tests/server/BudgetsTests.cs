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
        return Game.GetDashboard().Tasks.Find(task => task.Type == "MONEY");
    }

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

    /// <summary>Puts the player whom the warning suggests up for sale at his full worth.</summary>
    Cricketer SellSuggestedPlayer(int debt)
    {
        var player = World.Cricketers[SuggestedPlayerIn(GetWarning(money: -debt)!)];
        ChangeWorld(() => World.Market.Sell(Club, player, Ratings.Worth(player, World.Now), hours: 24));
        return player;
    }

    /// <summary>A manager who has already followed the advice needs no warning.</summary>
    [Fact]
    public void Money_warning_disappears_if_a_player_is_for_sale_at_a_sufficient_price()
    {
        const int Debt = 1;

        SellSuggestedPlayer(Debt);

        Assert.Null(GetWarning(money: -Debt));
    }

    /// <summary>The club has to pay off its debt and the next salaries, so it has to sell somebody else too.</summary>
    [Fact]
    public void Money_warning_suggests_another_player_if_the_first_is_for_sale_too_cheaply()
    {
        const int Debt = 1;
        const int LowPrice = Debt; // not enough for the salaries
        var playerForSale = SellSuggestedPlayer(Debt);

        ChangeWorld(() => World.Auctions.Edit(World.Market.AuctionOf(playerForSale)!).AskingPrice = LowPrice);

        Assert.DoesNotContain(playerForSale.Name, GetWarning(money: -Debt)!.Title);
    }

    /// <summary>
    /// Adds three players whom the club doesn't need, because the others are much better: an old one, a talent, and one
    /// whom nobody would buy.
    /// </summary>
    /// <returns>The old player.</returns>
    Cricketer AddReserves()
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

    /// <summary>
    /// The club can best do without an old player, because he gets worse. But his price must be higher than the sum that
    /// the club is missing.
    /// </summary>
    [Fact]
    public void Money_warning_suggests_selling_an_old_player_unless_his_price_is_too_low()
    {
        var oldPlayer = AddReserves();
        long worth = Ratings.Worth(oldPlayer, World.Now);

        Assert.Contains(oldPlayer.Name, GetWarning(money: Salaries - 1)!.Title);
        Assert.DoesNotContain(oldPlayer.Name, GetWarning(money: Salaries - worth)!.Title);
    }

    /// <summary>Tired players miss a match or two, but the club still needs them.</summary>
    [Fact]
    public void Money_warning_never_suggests_a_player_of_the_eleven_because_he_is_tired()
    {
        const long HugeDebt = 100_000_000;
        AddReserves();
        var eleven = AutoLineup.ChooseForLongTerm(World.SquadOf(Club)).BattingOrder.ToList();

        ChangeWorld(() => eleven.ForEach(id => World.Cricketers.Edit(World.Cricketers[id]).Fitness = 1));

        Assert.DoesNotContain(SuggestedPlayerIn(GetWarning(money: -HugeDebt)!), eleven);
    }

    [Fact]
    public void Money_warning_is_among_the_first_three_tasks_on_the_home_page()
    {
        SetMoney(Salaries - 1);

        Assert.Contains(Game.GetDashboard().Tasks.Take(3), task => task.Type == "MONEY");
    }

    /// <summary>Places a bid for a player without a club.</summary>
    /// <returns>The cost of all auctions that the club leads, including the players' first salaries.</returns>
    long Bid()
    {
        var auction = World.Auctions.First(auction => auction.SellerId == 0);
        ChangeWorld(() => World.Market.EnterBid(auction, Club.Id, auction.NextBid));
        return World.AuctionsLedBy[Club.Id].Sum(led => led.Price + Ratings.Salary(World.Cricketers[led.PlayerId]));
    }

    /// <summary>A club that wins an auction pays for the player, and also his first salary.</summary>
    [Fact]
    public void Money_warning_names_bids_that_leave_too_little_for_salaries()
    {
        long costOfBids = Bid();

        Assert.Null(GetWarning(money: Salaries + costOfBids));
        Assert.StartsWith("Our bids", GetWarning(money: Salaries + costOfBids - 1)!.Title);
        Assert.DoesNotContain("bids", GetWarning(money: Salaries - 1)!.Title);
    }

    /// <summary>
    /// There is no time left to sell a player. So a warning only appears if the club will be in debt even if all its
    /// bids fail.
    /// </summary>
    [Fact]
    public void Money_warning_ignores_bids_ten_minutes_before_payday()
    {
        int secondsToPayday = World.Clock.SecondsTo(World.Budgets.Payday);
        TestServer.Advance(TimeSpan.FromSeconds(secondsToPayday - 10 * 60));

        long costOfBids = Bid();

        long tooLittleForBids = Salaries + costOfBids - 1; // a club pays when it has won an auction
        Assert.Null(GetWarning(tooLittleForBids));
        Assert.StartsWith("Payday", GetWarning(money: 0)!.Title);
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

    /// <summary>The club earns a prize for each match that it will play before it has to pay salaries.</summary>
    [Fact]
    public void Budget_forecast_assumes_that_a_winning_new_club_keeps_winning()
    {
        WinFirstMatches();

        long expectedIncome = World.Budgets.ExpectedIncomeOf(Club);

        int matchesBeforePayday = World
            .MatchesOf(Club.Id)
            .Count(match => match.Status != MatchStatus.Ended && match.EndsAt < World.Budgets.Payday);
        int prize = LeaguePrizes.OfAWin(World.Leagues[Club.LeagueId]);
        Assert.Equal(matchesBeforePayday * prize, expectedIncome);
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

    /// <summary>The club has won all its matches, so it is expected to win the next ones too.</summary>
    [Fact]
    public void Budget_forecast_includes_next_seasons_matches_before_payday()
    {
        EndSeason();

        long income = World.Budgets.ExpectedIncomeOf(Club);

        int daysToPayday = (int)((World.Budgets.Payday - World.Now) / WorldClock.Day);
        int matches = daysToPayday - 1; // one a day, but none on the first day of the season
        int prize = LeaguePrizes.OfAWin(World.Leagues[Club.LeagueId]);
        int tickets = Club.Fans * ClubRules.TicketPrice / 2; // half of the matches are at home
        Assert.Equal(matches * (prize + tickets), income);
    }
}
