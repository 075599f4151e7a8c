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
        World.LeaguePlaces.Replace(Club, World.ComputerClubs.Find(1, stars: 1.5f)[0]);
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

    [Fact]
    public void Challenger_Cup_runs_from_registration_to_the_final_and_pays_each_win()
    {
        Assert.StartsWith(
            "The Challenger Cup opens at manager level 6",
            Game.Send(ApiHelper.EnterChallengerCup()).Message
        );
        QualifyForCups();
        Assert.True(Game.Send(ApiHelper.GetChallengerCup()).CanRegister);
        Assert.False(Game.Send(ApiHelper.EnterChallengerCup()).NextCup.CanRegister);
        Assert.Equal(97, Manager.Glintcoins);
        Assert.False(Game.Send(ApiHelper.GetChallengerCup()).IsBoostSettled);
        Game.Send(ApiHelper.SetChallengerCupBoost(1));
        Assert.Equal("We've already chosen a boost.", Game.Send(ApiHelper.SetChallengerCupBoost(2)).Message);

        var cup = World.CupRounds.NextCupOf(World.MatchKinds.Find<ChallengerCup>());
        PlayUntil(() => !cup.IsOpen, days: 25);
        var page = Game.Send(ApiHelper.GetChallengerCup());
        Assert.Equal((7, 0, ""), (page.RoundCount, page.MatchesWon, page.WhyNoMatch));
        Assert.Equal("Challenger Cup, round of 128", page.NextMatch.Occasion);
        var card = Game.Send(ApiHelper.GetTournaments()).TournamentCards[0];
        Assert.Equal(("We play in", page.NextMatch.TimeLeft), (card.CustomMessage, card.TimeLeft));
        Assert.Contains(Game.Send(ApiHelper.GetNotifications(0)).Notifications, notice =>
            notice.Message.StartsWith("We start the Challenger Cup against")
        );
        Assert.Equal(128, World.EntriesIn[cup.Id].Count(entry => entry.Boost > 0));
        // the chance of winning the match includes the boost
        var entry = World.CupRounds.EntryOf(cup, Club)!;
        double boosted = Chance();
        entry.Boost = 0;
        Assert.InRange(boosted - Chance(), .01, .1);
        Assert.Contains(Game.GetDashboard().Tasks, task =>
            task.PageName == PageNames.ChallengerCup && task.Title.Contains("choose our boost")
        );
        entry.Boost = 1;
        Assert.All(World.TiesIn[(cup.Id, 0)], tie =>
            Assert.InRange(World.CupEntries[tie.AwayId].Strength / World.CupEntries[tie.HomeId].Strength, 1, 1.6f)
        );

        Assert.False(Game.Send(ApiHelper.GetTournament(-1)).ShowFinalsTab);
        Assert.Null(World.CupRounds.DescribeLastResult(Club, ChallengerCup.Kind));
        PlayUntil(() => !entry.IsStillIn || cup.IsOver, days: 20);
        Assert.NotNull(World.CupRounds.DescribeLastResult(Club, ChallengerCup.Kind));
        PlayUntil(() => cup.IsOver, days: 20);
        Assert.True(Game.Send(ApiHelper.GetTournament(-1)).ShowFinalsTab);
        var tree = Game.Send(ApiHelper.GetTournamentFinals(-1));
        Assert.Equal(
            (4, 2, cup.WinnerId),
            (tree.QuarterFinals.Count, tree.SemiFinals.Count, Assert.Single(tree.Finals).WinnerTeamId)
        );
        int won = entry.IsStillIn ? cup.Rounds : entry.LostIn;
        Assert.Equal(
            won,
            World
                .Bank.PaymentsOf(Club, PaymentCurrency.Money)
                .Count(payment => payment.Description.StartsWith("Challenger Cup: beat"))
        );
        page = Game.Send(ApiHelper.GetChallengerCup());
        Assert.Equal((won, true), (page.MatchesWon, page.NextCup.CanRegister));
        Assert.Contains("challenger_cup", World.ClubRecords.Of(World.Clubs[cup.WinnerId]).Trophies);
        Assert.Equal(
            World.ManagerOf(cup.WinnerId).Name,
            Game.Send(ApiHelper.GetTournamentWinners()).Cups[0].WinnerUserName
        );
        Assert.Equal(
            Math.Min(won + 1, cup.Rounds),
            Game.Send(ApiHelper.GetTournamentMatches(-1)).KnockoutMatches.Count
        );
        Assert.Contains("challenger_runnerup", World.ClubRecords.Of(World.Clubs[cup.RunnerUpId]).Trophies);

        double Chance() => World.Preparations.WinChanceOf(Club, World.Matches[page.NextMatch.Id]);
    }

    [Fact]
    public void Each_Independence_Cup_ticket_enters_another_team_in_a_separate_draw()
    {
        QualifyForCups();
        for (int ticket = 1; ticket <= IndependenceCup.MaxTickets; ticket++)
            Assert.Equal(ticket, Game.Send(ApiHelper.EnterIndependenceCup()).Cup.TicketCount);
        Assert.Contains("A club can only have 5 tickets", Game.Send(ApiHelper.EnterIndependenceCup()).Message);
        var entries = World.EntriesOf[Club.Id];
        Assert.Equal(IndependenceCup.MaxTickets, entries.Select(entry => entry.CupId).Distinct().Count());
        Game.Send(ApiHelper.SetIndependenceCupBoost(3, entries[1].Id));
        Game.Send(ApiHelper.SetIndependenceCupBoost(1, entries[2].Id));
        Assert.Equal([3, 3, 1, 3, 3], entries.Select(entry => entry.Boost));

        using var pushClient = new PushClient(Game).JoinRoom(Rooms.AlertsOf(Manager.Id));
        PlayUntil(() => entries.TrueForAll(entry => !World.Cups[entry.CupId].IsOpen), days: 30);
        Assert.Equal(["We start the Independence Cup with 5 teams"], GetNotices());
        PushClient.WaitUntil(() => GetTasks().Count > 0);
        Assert.Equal(GetNotices(), GetTasks());
        var home = Game.GetDashboard();
        Assert.Contains(home.Tasks, task => task.Title == "Independence Cup, group match 1: all 5 teams");
        var shown = home.Slides.Select(banner => World.Matches.Find(banner.MatchData.Id)).OfType<ClubMatch>().ToList();
        Assert.Equal(
            entries[0],
            World.CupRounds.EntryOf(Assert.Single(shown, match => match.Kind == IndependenceCup.Kind), Club)
        );
        Assert.Contains(shown, match => match.LeagueId != 0);
        Assert.Equal(
            3,
            Game.Send(ApiHelper.GetTeamMatches(0)).FutureMatches.Select(match => match.StartTime).Distinct().Count()
        );
        PlayUntil(() => entries.TrueForAll(entry => World.Cups[entry.CupId].Round == 1), days: 2);
        Assert.Matches(
            "^(None of our 5 teams|Our teams? [IV, and]+|All our 5 teams) won · Independence Cup, group match 1$",
            Assert.Single(GetNotices())
        );
        var followed = Game.Send(ApiHelper.GetMatchTracker()).Matches.ConvertAll(match => World.Matches[match.Id]);
        Assert.Equal(
            entries,
            followed
                .FindAll(match => match.Kind == IndependenceCup.Kind)
                .ConvertAll(match => World.CupRounds.EntryOf(match, Club)!)
        );
        var winners = entries.FindAll(entry => entry.Standing is { Won: 1 }).ConvertAll(entry => entry.Id);
        Assert.Contains(World.Notices.UnreadOf(Manager, PageNames.IndependenceCup)[0].PageId, winners.DefaultIfEmpty());
        PlayUntil(() => entries.TrueForAll(entry => World.Cups[entry.CupId].IsOver), days: 15);
        foreach (var entry in entries)
        {
            var page = Game.Send(ApiHelper.GetIndependenceCupData(entry.Id)).Cup;
            bool isOutInGroup = !entry.IsStillIn && entry.LostIn < 3;
            Assert.Equal(
                (entry.Id, isOutInGroup, 4),
                (page.ShownTicketId, page.IsGroupStageActive, page.GroupTable.Count)
            );
            Assert.Equal(entry.IsStillIn ? 6 : entry.LostIn + 1, page.Matches.Count);
            Assert.All(page.GroupTable, row => Assert.Equal(3, row.MatchesPlayed));
            // all pages use the same name for the team
            string name = page.RegisteredTickets.Single(ticket => ticket.TicketId == entry.Id).TeamName;
            Assert.Equal(name, page.GroupTable.Single(row => row.TeamId == Club.Id).TeamName);
            Assert.All(page.Matches, match => Assert.Equal(name, match.SidesOf(Club.Id).Own.Name));
            Assert.All(page.Matches.Where(match => match.WinnerTeamId == Club.Id), match =>
                Assert.StartsWith($"{name} won", match.ResultMessage)
            );
        }

        IEnumerable<string> GetNotices() =>
            World.Notices.Of(Manager).Select(notice => notice.Message).Where(news => news.Contains("Independence Cup"));

        List<string> GetTasks() =>
            pushClient
                .GetEvents(Rooms.AlertsOf(Manager.Id))
                .ConvertAll(alert => alert.Notification.Message)
                .FindAll(news => news.Contains("Independence Cup"));
    }

    [Fact]
    public void Independence_Cup_pays_only_for_the_best_result_of_a_clubs_teams()
    {
        QualifyForCups();
        var kind = World.MatchKinds.Find<IndependenceCup>();
        Game.Send(ApiHelper.EnterIndependenceCup());
        Game.Send(ApiHelper.SetIndependenceCupBoost(2, World.EntriesOf[Club.Id][0].Id));
        for (int ticket = 2; ticket <= 3; ticket++)
            Game.Send(ApiHelper.EnterIndependenceCup());
        var entries = World.EntriesOf[Club.Id];
        Assert.All(entries, entry => Assert.Equal(2, entry.Boost));
        // the first team loses in the quarter-final, and both others win the cup
        foreach (var (entry, lostIn) in entries.Zip([3, CupEntry.StillIn, CupEntry.StillIn]))
        {
            var cup = World.Cups.Edit(World.Cups[entry.CupId]);
            cup.Rounds = 6;
            cup.Round = 6;
            World.CupEntries.Edit(entry).LostIn = lostIn;
            kind.Reward(cup, entry, CupRounds.FinalRankOf(cup, entry));
        }
        World.Commit();
        int prize = kind.PrizeOfTheCup(Club);
        var payments = World
            .Bank.PaymentsOf(Club, PaymentCurrency.Money)
            .Where(payment => payment.Description.Contains("Independence Cup"));
        Assert.Equal([prize / 5, prize - prize / 5], payments.Select(payment => payment.Amount));
        var popup = Assert.Single(World.Popups.Of(Manager), popup => popup.Type == PopupKind.CupEnd);
        Assert.Equal(("2 of our teams have won the Independence Cup!", prize - prize / 5), (popup.Title, popup.Money));
    }

    [Fact]
    public void Only_a_few_knocked_out_managers_write_to_the_winner()
    {
        var cup = World.CupRounds.NextCupOf(World.MatchKinds.Find<ChallengerCup>());
        var own = Club;
        var entry = World.CupRounds.Enter(cup, own);
        foreach (var other in World.Clubs.Where(club => club.LeagueId != 0 && club != own).Take(8).ToList())
            World.CupNews.SendRemarks(entry, World.CupRounds.Enter(cup, other));
        Assert.Equal(3, World.PlannedMessages.Count(word => word.Topic == nameof(Topic.KnockedOutByYou)));
        World.Commit();
    }

    [Fact]
    public void Cup_boost_raises_only_the_skill_that_it_names()
    {
        foreach (int boost in Enumerable.Range(1, Boosts.Names.Count))
        {
            var before = World.AvailableOf(Club);
            var after = World.AvailableOf(Club);
            Boosts.Apply(after, boost);
            bool[] changed =
            [
                Differs(one => one.BattingVsSeamStars),
                Differs(Bowling("Seam")),
                Differs(Bowling("Spin")),
                Differs(one => one.PlayerSkills.GetFieldingValue()),
            ];
            Assert.Equal(Enumerable.Range(1, 4).Select(one => one == boost), changed);
            // the match marks players whose batting or bowling has been boosted, but not those who only field better
            Assert.Equal(boost != 4, after.Exists(one => one.ForMatch().TeamBoost != null));

            // the page on which the manager chooses a boost says how many bowlers each boost helps
            var bowlers = AutoLineup.Bowlers(World.Lineups.Of(Club, match: null, before, new()), before);
            int helped = bowlers.Count(one =>
                after.Exists(other => other.Id == one.Id && other.BowlingStars != one.BowlingStars)
            );
            Assert.Equal(
                boost is 2 or 3 ? $"{helped} of our {bowlers.Count} bowlers" : "All eleven",
                Boosts.DescribeEffects(Club, World)[boost - 1]
            );

            bool Differs(Func<Player, float> skill) =>
                before.Zip(after).Any(pair => skill(pair.First) != skill(pair.Second));
        }

        static Func<Player, float> Bowling(string kind) =>
            player => BowlingStyles.KindOf(player.BowlingStyle) == kind ? player.BowlingStars : 0;
    }
}
