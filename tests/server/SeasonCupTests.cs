namespace Vantrel.Server.Tests;

/// <summary>Tests the cups of a season, from the manager's entry to the trophy.</summary>
public sealed class SeasonCupTests : ManagerTests
{
    static readonly TimeSpan day = TimeSpan.FromMinutes(15);

    Club Club => OwnClub;

    /// <summary>
    /// Moves the club from the qualifiers to a regular league, and gives the manager enough reputation for every cup.
    /// </summary>
    void QualifyForCups()
    {
        World.LeaguePlaces.Replace(Club, World.ComputerClubs.FindOrCreate(1, stars: 1.5f)[0]);
        World.Pyramid.AddClub(Club);
        World.Managers.Edit(Manager).Glintcoins = 100;
        Manager.Reputation = 2000;
        World.Commit();
    }

    void PlayUntil(Func<bool> done, int days)
    {
        for (int hours = 0; hours < 24 * days && !done(); hours++)
            TestServer.Advance(day / 24);
        Assert.True(done());
    }

    ChallengerCupPage GetChallengerCup() => Game.Send(ApiHelper.GetChallengerCup());

    /// <summary>Enters the Challenger Cup with a boost, and waits for the draw.</summary>
    (Cup Cup, CupEntry Entry) BeginChallengerCup()
    {
        QualifyForCups();
        Game.Send(ApiHelper.EnterChallengerCup());
        Game.Send(ApiHelper.SetChallengerCupBoost(1));
        var cup = World.CupRounds.NextCupOf(World.MatchKinds.Find<ChallengerCup>());
        PlayUntil(() => !cup.IsOpen, days: 25);
        return (cup, World.CupRounds.EntryOf(cup, Club)!);
    }

    [Fact]
    public void Challenger_Cup_opens_at_a_manager_level_and_costs_Glintcoins()
    {
        const int Fee = 3;
        var response = Game.Send(ApiHelper.EnterChallengerCup());
        Assert.StartsWith("The Challenger Cup opens at manager level 6", response.Message);

        QualifyForCups();
        int glintcoinsBefore = Manager.Glintcoins;
        Assert.True(GetChallengerCup().CanRegister);
        Assert.False(Game.Send(ApiHelper.EnterChallengerCup()).NextCup.CanRegister);
        Assert.Equal(glintcoinsBefore - Fee, Manager.Glintcoins);
    }

    [Fact]
    public void Boost_for_the_Challenger_Cup_is_chosen_once()
    {
        QualifyForCups();
        Game.Send(ApiHelper.EnterChallengerCup());
        Assert.False(GetChallengerCup().IsBoostSettled);

        Game.Send(ApiHelper.SetChallengerCupBoost(1));

        var response = Game.Send(ApiHelper.SetChallengerCupBoost(2));
        Assert.Equal("We've already chosen a boost.", response.Message);
    }

    [Fact]
    public void Challenger_Cup_is_drawn_among_128_clubs_of_similar_strength()
    {
        var (cup, _) = BeginChallengerCup();

        Assert.Equal(128, World.EntriesIn[cup.Id].Count(entry => entry.Boost > 0));
        Assert.All(World.TiesIn[(cup.Id, 0)], tie =>
            Assert.InRange(World.CupEntries[tie.AwayId].Strength / World.CupEntries[tie.HomeId].Strength, 1, 1.6f)
        );
        var page = GetChallengerCup();
        Assert.Equal(7, page.RoundCount);
        Assert.Equal(0, page.MatchesWon);
        Assert.Equal("", page.WhyNoMatch);
        Assert.Equal("Challenger Cup, round of 128", page.NextMatch.Occasion);
        var card = Game.Send(ApiHelper.GetTournaments()).TournamentCards[0];
        Assert.Equal("We play in", card.CustomMessage);
        Assert.Equal(page.NextMatch.TimeLeft, card.TimeLeft);
        Assert.Contains(Game.Send(ApiHelper.GetNotifications(0)).Notifications, notice =>
            notice.Message.StartsWith("We start the Challenger Cup against")
        );
    }

    [Fact]
    public void Cup_boost_raises_the_chance_of_winning_so_the_home_page_asks_for_it()
    {
        var (_, entry) = BeginChallengerCup();
        var match = World.Matches[GetChallengerCup().NextMatch.Id];
        double chanceWithBoost = World.Preparations.WinChanceOf(Club, match);
        Assert.DoesNotContain(Game.GetDashboard().Tasks, AsksForBoost);

        ChangeWorld(() => World.CupEntries.Edit(entry).Boost = 0);

        double chanceWithoutBoost = World.Preparations.WinChanceOf(Club, match);
        Assert.InRange(chanceWithBoost - chanceWithoutBoost, .01, .1);
        Assert.Contains(Game.GetDashboard().Tasks, AsksForBoost);

        static bool AsksForBoost(DashboardTask task) =>
            task.PageName == PageNames.ChallengerCup && task.Title.Contains("choose our boost");
    }

    [Fact]
    public void Challenger_Cup_is_played_to_the_final_and_pays_each_win()
    {
        var (cup, entry) = BeginChallengerCup();
        Assert.False(Game.Send(ApiHelper.GetTournament(-1)).ShowFinalsTab);
        Assert.Null(World.CupRounds.DescribeLastResult(Club, ChallengerCup.Kind));

        PlayUntil(() => !entry.IsStillIn || cup.IsOver, days: 20);
        Assert.NotNull(World.CupRounds.DescribeLastResult(Club, ChallengerCup.Kind));
        PlayUntil(() => cup.IsOver, days: 20);

        int wins = entry.IsStillIn ? cup.Rounds : entry.LostIn;
        var payments = World.Bank.PaymentsOf(Club, PaymentCurrency.Money);
        Assert.Equal(wins, payments.Count(payment => payment.Description.StartsWith("Challenger Cup: beat")));
        var page = GetChallengerCup();
        Assert.Equal(wins, page.MatchesWon);
        Assert.True(page.NextCup.CanRegister);
        var ownMatches = Game.Send(ApiHelper.GetTournamentMatches(-1)).KnockoutMatches;
        Assert.Equal(Math.Min(wins + 1, cup.Rounds), ownMatches.Count);

        Assert.True(Game.Send(ApiHelper.GetTournament(-1)).ShowFinalsTab);
        var finals = Game.Send(ApiHelper.GetTournamentFinals(-1));
        Assert.Equal(4, finals.QuarterFinals.Count);
        Assert.Equal(2, finals.SemiFinals.Count);
        Assert.Equal(cup.WinnerId, Assert.Single(finals.Finals).WinnerTeamId);
        Assert.Contains("challenger_cup", World.ClubRecords.GetOrCreateBook(World.Clubs[cup.WinnerId]).Trophies);
        Assert.Contains("challenger_runnerup", World.ClubRecords.GetOrCreateBook(World.Clubs[cup.RunnerUpId]).Trophies);
        var winners = Game.Send(ApiHelper.GetTournamentWinners()).Cups;
        Assert.Equal(World.ManagerOf(cup.WinnerId).Name, winners[0].WinnerUserName);
    }

    /// <summary>Buys as many tickets for the Independence Cup as a club can have, and returns the entries.</summary>
    List<CupEntry> EnterIndependenceCupWithFiveTeams()
    {
        QualifyForCups();
        for (int ticket = 1; ticket <= IndependenceCup.MaxTickets; ticket++)
            Assert.Equal(ticket, Game.Send(ApiHelper.EnterIndependenceCup()).Cup.TicketCount);
        return World.EntriesOf[Club.Id];
    }

    void PlayUntilIndependenceCupIsDrawn(List<CupEntry> entries) =>
        PlayUntil(() => entries.TrueForAll(entry => !World.Cups[entry.CupId].IsOpen), days: 30);

    IEnumerable<string> GetIndependenceCupNotices() =>
        World
            .Notices.NoticesOf(Manager)
            .Select(notice => notice.Message)
            .Where(text => text.Contains("Independence Cup"));

    [Fact]
    public void Each_Independence_Cup_ticket_enters_another_team_in_a_separate_draw()
    {
        var entries = EnterIndependenceCupWithFiveTeams();
        Assert.Equal(5, entries.Select(entry => entry.CupId).Distinct().Count());

        var response = Game.Send(ApiHelper.EnterIndependenceCup());
        Assert.Contains("A club can only have 5 tickets", response.Message);
    }

    [Fact]
    public void First_boost_for_the_Independence_Cup_applies_to_all_teams_without_one()
    {
        var entries = EnterIndependenceCupWithFiveTeams();
        Game.Send(ApiHelper.SetIndependenceCupBoost(3, entries[1].Id));
        Game.Send(ApiHelper.SetIndependenceCupBoost(1, entries[2].Id));
        Assert.Equal([3, 3, 1, 3, 3], entries.Select(entry => entry.Boost));
    }

    [Fact]
    public void Start_of_the_Independence_Cup_is_announced_once_for_all_teams()
    {
        var entries = EnterIndependenceCupWithFiveTeams();
        Game.Send(ApiHelper.SetIndependenceCupBoost(3, entries[0].Id));
        var alerts = Rooms.AlertsOf(Manager.Id);
        using var pushClient = new PushClient(Game).JoinRoom(alerts);

        PlayUntilIndependenceCupIsDrawn(entries);

        Assert.Equal(["We start the Independence Cup with 5 teams"], GetIndependenceCupNotices());
        PushClient.WaitUntil(() => GetPushedNotices().Count > 0);
        Assert.Equal(GetIndependenceCupNotices(), GetPushedNotices());

        var home = Game.GetDashboard();
        Assert.Contains(home.Tasks, task => task.Title == "Independence Cup, group match 1: all 5 teams");
        // the home page shows the first team's match, and the next one in the league
        var matches = home.Slides.Select(slide => World.Matches.Find(slide.MatchData.Id)).OfType<ClubMatch>().ToList();
        var cupMatch = Assert.Single(matches, match => match.Kind == IndependenceCup.Kind);
        Assert.Equal(entries[0], World.CupRounds.EntryOf(cupMatch, Club));
        Assert.Contains(matches, match => match.LeagueId != 0);
        var futureMatches = Game.Send(ApiHelper.GetTeamMatches(0)).FutureMatches;
        Assert.Equal(3, futureMatches.Select(match => match.StartTime).Distinct().Count());

        List<string> GetPushedNotices() =>
            pushClient
                .GetEvents(alerts)
                .ConvertAll(alert => alert.Notification.Message)
                .FindAll(text => text.Contains("Independence Cup"));
    }

    [Fact]
    public void Results_of_all_teams_in_the_Independence_Cup_are_summed_up_in_one_notice()
    {
        var entries = EnterIndependenceCupWithFiveTeams();
        PlayUntilIndependenceCupIsDrawn(entries);

        PlayUntil(() => entries.TrueForAll(entry => World.Cups[entry.CupId].Round == 1), days: 2);

        Assert.Matches(
            "^(None of our 5 teams|Our teams? [IV, and]+|All our 5 teams) won · Independence Cup, group match 1$",
            Assert.Single(GetIndependenceCupNotices())
        );
        // the notice leads to a team that has won, if there is one
        var winnerIds = entries.FindAll(entry => entry.Standing is { Won: 1 }).ConvertAll(entry => entry.Id);
        int shownTeamId = World.Notices.UnreadOf(Manager, PageNames.IndependenceCup)[0].PageId;
        Assert.Contains(shownTeamId, winnerIds.DefaultIfEmpty());

        var matches = Game.Send(ApiHelper.GetMatchTracker()).Matches.ConvertAll(match => World.Matches[match.Id]);
        var cupMatches = matches.FindAll(match => match.Kind == IndependenceCup.Kind);
        Assert.Equal(entries, cupMatches.ConvertAll(match => World.CupRounds.EntryOf(match, Club)!));
    }

    [Fact]
    public void Independence_Cup_page_shows_each_teams_way_through_the_cup()
    {
        const int GroupMatches = 3;
        var entries = EnterIndependenceCupWithFiveTeams();
        PlayUntilIndependenceCupIsDrawn(entries);
        PlayUntil(() => entries.TrueForAll(entry => World.Cups[entry.CupId].IsOver), days: 15);

        foreach (var entry in entries)
        {
            var page = Game.Send(ApiHelper.GetIndependenceCupData(entry.Id)).Cup;
            Assert.Equal(entry.Id, page.ShownTicketId);
            bool isOutInGroup = !entry.IsStillIn && entry.LostIn < GroupMatches;
            Assert.Equal(isOutInGroup, page.IsGroupStageActive);
            Assert.Equal(4, page.GroupTable.Count);
            Assert.All(page.GroupTable, row => Assert.Equal(GroupMatches, row.MatchesPlayed));
            Assert.Equal(entry.IsStillIn ? 6 : entry.LostIn + 1, page.Matches.Count);

            // all pages use the same name for the team
            string name = page.RegisteredTickets.Single(ticket => ticket.TicketId == entry.Id).TeamName;
            Assert.Equal(name, page.GroupTable.Single(row => row.TeamId == Club.Id).TeamName);
            Assert.All(page.Matches, match => Assert.Equal(name, match.SidesOf(Club.Id).Own.Name));
            Assert.All(page.Matches.Where(match => match.WinnerTeamId == Club.Id), match =>
                Assert.StartsWith($"{name} won", match.ResultMessage)
            );
        }
    }

    [Fact]
    public void Independence_Cup_pays_only_for_the_best_result_of_a_clubs_teams()
    {
        QualifyForCups();
        for (int ticket = 1; ticket <= 3; ticket++)
            Game.Send(ApiHelper.EnterIndependenceCup());
        var kind = World.MatchKinds.Find<IndependenceCup>();
        // the first team loses in the quarter-final, and both others win the cup
        const int QuarterFinal = 3;
        int[] lostIn = [QuarterFinal, CupEntry.StillIn, CupEntry.StillIn];
        ChangeWorld(() =>
        {
            foreach (var (entry, round) in World.EntriesOf[Club.Id].Zip(lostIn))
            {
                var cup = World.Cups.Edit(World.Cups[entry.CupId]);
                cup.Rounds = 6;
                cup.Round = 6;
                World.CupEntries.Edit(entry).LostIn = round;
                kind.Reward(cup, entry, CupRounds.FinalRankOf(cup, entry));
            }
        });

        int prizeOfCup = kind.PrizeOfTheCup(Club);
        int prizeOfQuarterFinal = prizeOfCup / 5;
        var payments = World
            .Bank.PaymentsOf(Club, PaymentCurrency.Money)
            .Where(payment => payment.Description.Contains("Independence Cup"));
        Assert.Equal([prizeOfQuarterFinal, prizeOfCup - prizeOfQuarterFinal], payments.Select(one => one.Amount));
        var popup = Assert.Single(World.Popups.DuePopupsOf(Manager), popup => popup.Type == PopupKind.CupEnd);
        Assert.Equal("2 of our teams have won the Independence Cup!", popup.Title);
        Assert.Equal(prizeOfCup - prizeOfQuarterFinal, popup.Money);
    }

    [Fact]
    public void Independence_Cup_teams_entered_later_get_the_same_boost()
    {
        QualifyForCups();
        Game.Send(ApiHelper.EnterIndependenceCup());
        Game.Send(ApiHelper.SetIndependenceCupBoost(2, World.EntriesOf[Club.Id][0].Id));
        Game.Send(ApiHelper.EnterIndependenceCup());
        Assert.Equal([2, 2], World.EntriesOf[Club.Id].Select(entry => entry.Boost));
    }

    [Fact]
    public void Only_a_few_knocked_out_managers_write_to_the_winner()
    {
        var cup = World.CupRounds.NextCupOf(World.MatchKinds.Find<ChallengerCup>());
        var entry = World.CupRounds.Enter(cup, Club);
        var beatenClubs = World.Clubs.Where(club => club.LeagueId != 0 && club != Club).Take(8).ToList();
        ChangeWorld(() =>
            beatenClubs.ForEach(club => World.CupNews.SendRemarks(entry, World.CupRounds.Enter(cup, club)))
        );
        Assert.Equal(3, World.PlannedMessages.Count(message => message.Topic == nameof(Topic.KnockedOutByYou)));
    }

    /// <summary>The numbers of the boosts.</summary>
    const int Batting = 1;
    const int SeamBowling = 2;
    const int SpinBowling = 3;
    const int Fielding = 4;

    [Theory, InlineData(Batting), InlineData(SeamBowling), InlineData(SpinBowling), InlineData(Fielding)]
    public void Cup_boost_raises_only_the_skill_that_it_names(int boost)
    {
        var before = World.AvailableOf(Club);
        var after = World.AvailableOf(Club);

        Boosts.Apply(after, boost);

        Assert.Equal(boost == Batting, HasChanged(player => player.BattingVsSeamStars));
        Assert.Equal(boost == SeamBowling, HasChanged(player => GetBowling(player, "Seam")));
        Assert.Equal(boost == SpinBowling, HasChanged(player => GetBowling(player, "Spin")));
        Assert.Equal(boost == Fielding, HasChanged(player => player.PlayerSkills.GetFieldingValue()));
        // the match marks players whose batting or bowling has been boosted, but not those who only field better
        Assert.Equal(boost != Fielding, after.Exists(player => player.CopyForMatch().TeamBoost != null));

        // the page on which the manager chooses a boost says how many bowlers each boost helps
        var bowlers = AutoLineup.ChooseBowlers(World.Lineups.OrderFor(Club, match: null, before, new()), before);
        int helpedCount = bowlers.Count(bowler =>
            after.Single(player => player.Id == bowler.Id).BowlingStars != bowler.BowlingStars
        );
        Assert.Equal(
            boost is SeamBowling or SpinBowling ? $"{helpedCount} of our {bowlers.Count} bowlers" : "All eleven",
            Boosts.DescribeEffects(Club, World)[boost - 1]
        );

        bool HasChanged(Func<Player, float> skill) =>
            before.Zip(after).Any(pair => skill(pair.First) != skill(pair.Second));

        static float GetBowling(Player player, string kind) =>
            BowlingStyles.KindOf(player.BowlingStyle) == kind ? player.BowlingStars : 0;
    }
}
