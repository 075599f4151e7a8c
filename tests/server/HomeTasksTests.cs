namespace Vantrel.Server.Tests;

/// <summary>What home asks a manager to do, and where the menu marks it.</summary>
public sealed class HomeTasksTests : ManagerTests
{
    Club Club => Own;

    List<string> Marked() => [.. Game.Dashboard().DashboardCounters.Select(task => task.RedDotElementLabel).Where(label => label != "")];

    [Fact]
    public void Whatever_waits_is_marked_in_the_menu_once_its_page_is_open()
    {
        var player = World.Cricketers.Change(World.Cricketers[Club.PlayerIds[0]]);
        (player.Fitness, player.Experience, player.BattingSeam) = (3900, SkillPoints.Most, SkillPoints.Most / 2);
        World.Managers.Change(Manager).Scouting.Of(1).Shirts = 1;
        World.CoachCards.Draw(Manager, 1);
        Assert.DoesNotContain("Scout", Marked());

        World.Managers.Change(Manager).Reputation = Reputations.PointsOf(8);
        Manager.Steps.Paid = [.. Enumerable.Range(1, 20)];
        Assert.Equal(["Fixtures", "Shop", "Gym", "Scout", "EliteAcademy", "PersonalCoach"], Marked());
        Manager.Scouting.Epic.Talent = 0;
        Assert.DoesNotContain("Scout", Marked());
        Assert.Equal(PageNames.Gym, Game.Dashboard().DashboardCounters.Single(task => task.RedDotElementLabel == "Gym").PrefabPath);

        var page = Game.Ask(ApiHelper.MatchSetOrder(-1));
        World.Orders.Save(Club, 0, Orders.Usual, page.MatchOrder, page.SecondBattingMatchOrder);
        World.ScoutJerseys.Call(Manager, 1);
        World.Academy.Send(Club, player, Trait.All[0]);
        World.Commit();
        Assert.Contains("Training", Marked());
        Assert.Contains("Scout", Marked());
        Assert.DoesNotContain("EliteAcademy", Marked());
    }

    [Fact]
    public void Of_two_matches_that_are_on_home_shows_the_one_that_counts()
    {
        var match = World.Matches.First(match => match.AwayId == Club.Id && match.LeagueId != 0);
        var friendly = World.ClubMatches.Arrange(Friendlies.Kind, Club, World.Clubs[match.HomeId], World.Now);
        Change(() =>
        {
            foreach (var one in new[] { match, friendly }) World.Matches.Change(one).Status = MatchStatus.Live;
        });
        var home = Game.Dashboard();
        Assert.Equal([match.Id, match.Id, friendly.Id], [home.CurrentlyPlayingMatch.Id, .. home.BannerListData.Take(2).Select(banner => banner.MatchData.Id)]);

        // the strength of those who play stands beside it, whatever becomes of them meanwhile
        Change(() =>
        {
            foreach (var player in World.PlayersOf(Club)) World.Cricketers.Change(player).ScaleSkills(.5f);
        });
        var later = Game.Dashboard();
        Assert.True(later.BattingStars < home.BattingStars);
        Assert.Equal(home.CurrentlyPlayingMatch.AwayTeamBattingStrength, later.CurrentlyPlayingMatch.AwayTeamBattingStrength);
    }

    [Fact]
    public void A_match_for_which_he_has_lined_up_stands_below_what_is_left_to_do()
    {
        var friendly = World.ClubMatches.Arrange(Friendlies.Kind, Club, World.Clubs.First(club => club.Id != Club.Id), World.Now + WorldClock.Hour);
        World.Commit();
        Assert.False(Match().IsLater);
        var page = Game.Ask(ApiHelper.MatchSetOrder(friendly.Id));
        Game.Ask(ApiHelper.SaveOrder(friendly.Id, LineupForm.Of(page.MatchOrder, page.SecondBattingMatchOrder)));
        Assert.True(Match().IsLater);
        Assert.Equal(Tasks().OrderBy(task => task.IsLater).Select(task => task.Title), Tasks().Select(task => task.Title));

        List<DashboardUrgentTask> Tasks() => Game.Dashboard().DashboardCounters;

        DashboardUrgentTask Match() => Tasks().Single(task => task.Type == "OTHER_MATCH");
    }

    [Theory]
    [InlineData(24, 1_000_000, false), InlineData(25, 1_000_000, true), InlineData(25, 0, false)]
    public void Nobody_is_sent_to_the_gym_before_it_can_help_him(int sessions, int money, bool isSent)
    {
        World.Clubs.Change(Club).Money = money;
        World.Managers.Change(Manager).Reputation = Reputations.PointsOf(8);
        World.Cricketers.Change(World.Cricketers[Club.PlayerIds[0]]).Fitness = 3000;
        World.Clubs.Change(Club).GymFullAt = World.Now + (World.Gym.TotalOf(Club) - sessions) * (long)Gym.TimeOfASlot;
        World.Commit();
        Assert.Equal(isSent, Marked().Contains("Gym"));
    }

    [Fact]
    public void Whoever_gets_better_than_one_of_the_chosen_six_is_named_once()
    {
        List<int> six = World.Sixes.Of(Club).ConvertAll(player => player.Id);
        Game.Ask(ApiHelper.SaveF5Order(six));
        Assert.Null(Advice());
        var trained = World.Cricketers[Club.PlayerIds.Except(six).First()];
        int before = trained.BattingSeam;
        Bat(SkillPoints.Most / 2);
        string replaced = World.Sixes.WorseThan(trained, Club)!.Name;
        string advice = $"{trained.Name} could replace {replaced} in your six";
        Assert.Equal(advice, Advice()!.Title);
        var squad = Game.Ask(ApiHelper.F5SetOrder());
        Assert.Equal((advice, trained.Id), (squad.Advice, squad.Missed));
        Assert.Null(Advice());

        // he is out of form when they are chosen anew, and comes back
        Bat(before);
        Game.Ask(ApiHelper.SaveF5Order(six));
        Bat(SkillPoints.Most / 2);
        Assert.Null(Advice());

        void Bat(int skill) => Change(() => World.Cricketers.Change(trained).BattingSeam = trained.BattingSpin = skill);
        DashboardUrgentTask? Advice() => Game.Dashboard().DashboardCounters.Find(task => task.PrefabPath == PageNames.F5Lineup);
    }

    [Theory]
    [InlineData(9100, true), InlineData(9900, false)]
    public void Whoever_has_nearly_reached_a_level_needs_no_time_machine(int skill, bool isSent)
    {
        Change(() =>
        {
            World.Pyramid.TakeIn(World.Clubs.Change(Club));
            World.Managers.Change(Manager).Glintcoins = 100_000;
            foreach (var player in World.PlayersOf(Club))
                (World.Cricketers.Change(player).BowlingMain, player.BornAt) = (skill, World.Now - 20L * Core.Player.DaysAYear * WorldClock.Day);
        });
        Assert.Equal(isSent, Game.Dashboard().DashboardCounters.Exists(task => task.Type == "TIME_MACHINE"));
    }

    [Theory]
    [InlineData(12, false), InlineData(20, true)]
    public void Nobody_takes_the_place_of_an_all_rounder_who_is_worth_more_to_the_six(int stars, bool takesIt)
    {
        Change(() =>
        {
            foreach (var (i, player) in World.PlayersOf(Club).Index())
            {
                var (batting, bowling) = i switch { < 3 => (12, 1), < 5 => (1, 13), 5 => (9, 9), 6 => (1, stars), _ => (1, 1) };
                World.Cricketers.Change(player).Experience = 0;
                (player.BattingSeam, player.BowlingMain) = (player.BattingSpin, player.BowlingVariation) = (batting * 1000, bowling * 1000);
            }
        });
        var squad = World.PlayersOf(Club);
        Game.Ask(ApiHelper.SaveF5Order([.. squad.Take(Sixes.Size).Select(player => player.Id)]));
        Assert.Equal(takesIt ? squad[5] : null, World.Sixes.WorseThan(squad[6], Club));
    }

    /// <summary>Somebody who bats and bowls is better than the best bowler at all that he does less well.</summary>
    [Theory]
    [InlineData(3, 13, 4), InlineData(11, 10, null)]
    public void Who_comes_into_the_six_takes_the_place_of_the_one_who_helps_it_least(int batting, int bowling, int? leaves)
    {
        Change(() =>
        {
            foreach (var (i, player) in World.PlayersOf(Club).Index())
            {
                var (bats, bowls) = i switch { < 3 => (13, 1), 3 => (1, 14), 4 => (3, 12), 5 => (11, 12), 6 => (batting, bowling), _ => (1, 1) };
                World.Cricketers.Change(player).Experience = 0;
                (player.BattingSeam, player.BowlingMain) = (player.BattingSpin, player.BowlingVariation) = (bats * 1000, bowls * 1000);
            }
        });
        var squad = World.PlayersOf(Club);
        Game.Ask(ApiHelper.SaveF5Order([.. squad.Take(Sixes.Size).Select(player => player.Id)]));
        Assert.Equal(leaves is { } place ? squad[place] : null, World.Sixes.WorseThan(squad[6], Club));
    }

    [Fact]
    public void An_achievement_that_is_reached_is_told_until_it_is_collected()
    {
        Change(() =>
        {
            World.Managers.Change(Manager).Reputation = Reputations.PointsOf(AchievementsPage.Level);
            World.Deeds.Note(Manager, Deeds.Six, 20);
        });
        Assert.Contains("Six machine", Game.Dashboard().DashboardCounters.Single(task => task.PrefabPath == PageNames.Achievements).Title);
        Game.Ask(ApiHelper.AchievementCollectRewardUrl(1));
        Assert.DoesNotContain(Game.Dashboard().DashboardCounters, task => task.PrefabPath == PageNames.Achievements);
    }

    [Fact]
    public void Reached_goals_of_the_day_are_told_until_they_are_collected_and_their_kit_is_opened()
    {
        Assert.Null(Told());
        Change(() =>
        {
            World.Deeds.Note(Manager, Deeds.SetLineup);
            World.Managers.Change(Manager).Goals.Points = Goals.FullKit - Goals.Lineup.Points;
        });
        Assert.Equal("Collect 1 daily goal", Told());
        Game.Ask(ApiHelper.DailyQuestClaimPoints(Goals.Lineup.Type));
        Assert.Contains("kit", Told());
        Game.Ask(ApiHelper.DailyQuestClaimChest(1));
        Assert.Null(Told());

        string? Told() => Game.Dashboard().DashboardCounters.Find(task => task.PrefabPath == PageNames.DailyQuest)?.Title;
    }

    [Fact]
    public void The_gym_calls_when_its_sessions_are_enough_for_somebody_to_play_better()
    {
        Change(() =>
        {
            World.Managers.Change(Manager).Reputation = Reputations.PointsOf(Gym.Level);
            foreach (int id in Club.PlayerIds) World.Cricketers.Change(World.Cricketers[id]).Fitness = 5000;
            World.Cricketers[Club.PlayerIds[0]].Fitness = 3900;
            World.Clubs.Change(Club).GymFullAt = World.Now + World.Gym.TotalOf(Club) * Gym.TimeOfASlot;
        });
        int wait = Called().TimeLeft;
        Ground.Play(TimeSpan.FromSeconds(wait - 5));
        Assert.True(Called().IsLater);
        Ground.Play(TimeSpan.FromSeconds(6));
        Assert.False(Called().IsLater);

        DashboardUrgentTask Called() => Game.Dashboard().DashboardCounters.Single(task => task.PrefabPath == PageNames.Gym);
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

    DashboardUrgentTask? Warning(long money, int fans = 0)
    {
        Change(() => (World.Clubs.Change(Club).Money, Club.Fans) = (money, fans));
        return Game.Dashboard().DashboardCounters.Find(task => task.Type == "MONEY");
    }

    [Fact]
    public void Home_recommends_what_makes_players_better_now()
    {
        Assert.Equal("SQUAD", Recommended());
        World.Managers.Change(Manager).Reputation = Reputations.PointsOf(8);
        Manager.Steps.Paid = [.. Enumerable.Range(1, 20)];
        (int fit, First().Fitness) = (First().Fitness, 3900);
        Assert.Equal("GYM", Recommended());
        First().Fitness = fit;
        Assert.Equal("TRAINING", Recommended());

        int match = Game.Dashboard().CurrentlyPlayingMatch.Id;
        World.Trainings.Schedule(Club, World.Matches[match], Focus.All[0], [new() { PlayerId = First().Id }]);
        (First().Experience, First().BattingSeam) = (SkillPoints.Most, SkillPoints.Most / 2);
        Assert.Equal("EA", Recommended());
        World.CoachCards.Draw(Manager, 1);
        Assert.Equal("PCC", Recommended());

        Cricketer First() => World.Cricketers.Change(World.Cricketers[Club.PlayerIds[0]]);
        string Recommended() => Game.Dashboard().PlayerUpgradeButtonData.Type;
    }
}
