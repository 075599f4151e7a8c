namespace Vantrel.Server.Tests;

/// <summary>
/// Tests how managers enter the Challenger Cup and the Independence Cup, the boosts for these cups, and their results.
/// </summary>
public sealed class SeasonCupTests : SeasonCupManagerTests
{
    /// <summary>The numbers of the boosts, among which the manager chooses one for each cup.</summary>
    const int Batting = 1;
    const int SeamBowling = 2;
    const int SpinBowling = 3;
    const int Fielding = 4;

    Club Club => OwnClub;

    [Fact]
    public void Challenger_Cup_opens_at_manager_level_6()
    {
        var response = Game.Send(ApiHelper.EnterChallengerCup());
        Assert.StartsWith("The Challenger Cup opens at manager level 6", response.Message);

        QualifyForCups();
        Assert.True(GetChallengerCup().CanRegister);
    }

    [Fact]
    public void Entry_to_the_Challenger_Cup_costs_three_Glintcoins()
    {
        QualifyForCups();
        int glintcoinsBefore = Manager.Glintcoins;

        var response = Game.ExpectSuccess(ApiHelper.EnterChallengerCup());

        Assert.False(response.NextCup.CanRegister);
        Assert.Equal(glintcoinsBefore - 3, Manager.Glintcoins);
    }

    [Fact]
    public void Boost_for_the_Challenger_Cup_is_chosen_once()
    {
        QualifyForCups();
        Game.ExpectSuccess(ApiHelper.EnterChallengerCup());
        Assert.False(GetChallengerCup().IsBoostSettled);

        Game.ExpectSuccess(ApiHelper.SetChallengerCupBoost(Batting));

        Game.ExpectRefusal(ApiHelper.SetChallengerCupBoost(SeamBowling), "We've already chosen a boost.");
    }

    [Fact]
    public void Manager_is_told_about_the_first_match_after_the_draw_of_the_Challenger_Cup()
    {
        const int ChallengerCupId = -1;
        BeginChallengerCup();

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

        // there are no results yet
        Assert.False(Game.Send(ApiHelper.GetTournament(ChallengerCupId)).ShowFinalsTab);
        Assert.Null(World.CupRounds.DescribeLastResult(Club, ChallengerCup.Kind));
    }

    [Fact]
    public void Cup_boost_raises_the_chance_of_winning_so_the_home_page_asks_for_it()
    {
        var (_, entry) = BeginChallengerCup();
        var match = World.Matches[GetChallengerCup().NextMatch.Id];
        Assert.NotEqual(0, entry.Boost);
        double chanceWithBoost = World.Preparations.WinChanceOf(Club, match);
        Assert.DoesNotContain(Game.GetDashboard().Tasks, AsksForBoost);

        ChangeWorld(() => World.CupEntries.Edit(entry).Boost = 0);

        double chanceWithoutBoost = World.Preparations.WinChanceOf(Club, match);
        Assert.InRange(chanceWithBoost - chanceWithoutBoost, .01, .1);
        Assert.Contains(Game.GetDashboard().Tasks, AsksForBoost);

        static bool AsksForBoost(DashboardTask task) =>
            task.PageName == PageNames.ChallengerCup && task.Title.Contains("choose our boost");
    }

    /// <summary>Two teams of the same club never meet, because each plays in an edition of its own.</summary>
    [Fact]
    public void Each_of_up_to_five_Independence_Cup_tickets_enters_a_team_in_a_separate_edition()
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

        Game.ExpectSuccess(ApiHelper.SetIndependenceCupBoost(SpinBowling, entries[1].Id));
        Assert.All(entries, entry => Assert.Equal(SpinBowling, entry.Boost));

        // the manager can still change it for a single team
        Game.ExpectSuccess(ApiHelper.SetIndependenceCupBoost(Batting, entries[2].Id));
        Assert.Equal(
            [SpinBowling, SpinBowling, Batting, SpinBowling, SpinBowling],
            entries.Select(entry => entry.Boost)
        );
    }

    [Fact]
    public void Results_of_all_teams_in_the_Independence_Cup_are_summed_up_in_one_notice()
    {
        var entries = EnterIndependenceCupWithFiveTeams();
        PlayUntilIndependenceCupIsDrawn(entries);

        PlayUntil(() => entries.TrueForAll(entry => World.Cups[entry.CupId].Round == 1), maxDays: 2);

        // such as "Our teams I and IV won"
        Assert.Matches(
            "^(None of our 5 teams|Our teams? [IV, and]+|All our 5 teams) won · Independence Cup, group match 1$",
            Assert.Single(GetIndependenceCupNotices())
        );

        // the notice leads to a team that has won, if there is one
        var winners = entries.FindAll(entry => entry.Standing is { Won: 1 });
        int linkedTeamId = World.Notices.UnreadOf(Manager, PageNames.IndependenceCup)[0].PageId;
        Assert.Contains(linkedTeamId, winners.Select(entry => entry.Id).DefaultIfEmpty());

        // the list of latest matches has one for each team
        var latestMatches = Game.Send(ApiHelper.GetMatchTracker()).Matches.ConvertAll(match => World.Matches[match.Id]);
        var cupMatches = latestMatches.FindAll(match => match.Kind == IndependenceCup.Kind);
        Assert.Equal(entries, cupMatches.ConvertAll(match => World.CupRounds.EntryOf(match, Club)!));
    }

    /// <summary>A team plays three matches in a group of four. The best teams go on to three knockout rounds.</summary>
    [Fact]
    public void Independence_Cup_page_shows_each_teams_way_through_the_cup()
    {
        const int GroupMatches = 3;
        const int KnockoutRounds = 3;
        var entries = EnterIndependenceCupWithFiveTeams();
        PlayUntilIndependenceCupIsDrawn(entries);
        PlayUntil(() => entries.TrueForAll(entry => World.Cups[entry.CupId].IsOver), maxDays: 15);

        foreach (var entry in entries)
        {
            var page = Game.Send(ApiHelper.GetIndependenceCupData(entry.Id)).Cup;
            Assert.Equal(entry.Id, page.ShownTicketId);

            bool isOutInGroup = !entry.IsStillIn && entry.LostIn < GroupMatches;
            Assert.Equal(isOutInGroup, page.IsGroupStageActive);
            Assert.Equal([3, 3, 3, 3], page.GroupTable.Select(row => row.MatchesPlayed));

            bool hasWonCup = entry.IsStillIn;
            int matchCount = hasWonCup ? GroupMatches + KnockoutRounds : entry.LostIn + 1;
            Assert.Equal(matchCount, page.Matches.Count);

            // all parts of the page use the same name for the team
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
        const int QuarterFinal = 3;
        QualifyForCups();
        for (int ticket = 1; ticket <= 3; ticket++)
            Game.ExpectSuccess(ApiHelper.EnterIndependenceCup());
        var entries = World.EntriesOf[Club.Id];
        var kind = World.MatchKinds.Find<IndependenceCup>();

        ChangeWorld(() =>
        {
            EndCup(entries[0], lostIn: QuarterFinal);
            EndCup(entries[1], lostIn: CupEntry.StillIn);
            EndCup(entries[2], lostIn: CupEntry.StillIn);
        });

        // the first winner earns the rest of the whole prize, and the second one nothing more
        int prizeOfCup = kind.PrizeOfTheCup(Club);
        int prizeOfQuarterFinal = prizeOfCup / 5;
        int restOfPrize = prizeOfCup - prizeOfQuarterFinal;
        var payments = World
            .Bank.PaymentsOf(Club, PaymentCurrency.Money)
            .Where(payment => payment.Description.Contains("Independence Cup"));
        Assert.Equal([prizeOfQuarterFinal, restOfPrize], payments.Select(payment => payment.Amount));

        var popup = Assert.Single(World.Popups.DuePopupsOf(Manager), popup => popup.Type == PopupKind.CupEnd);
        Assert.Equal("2 of our teams have won the Independence Cup!", popup.Title);
        Assert.Equal(restOfPrize, popup.Money);

        void EndCup(CupEntry entry, int lostIn)
        {
            var cup = World.Cups.Edit(World.Cups[entry.CupId]);
            cup.Rounds = 6;
            cup.Round = cup.Rounds;
            World.CupEntries.Edit(entry).LostIn = lostIn;
            kind.Reward(cup, entry, CupRounds.FinalRankOf(cup, entry));
        }
    }

    [Fact]
    public void Independence_Cup_teams_entered_later_get_the_same_boost()
    {
        QualifyForCups();
        Game.ExpectSuccess(ApiHelper.EnterIndependenceCup());
        var firstTeam = World.EntriesOf[Club.Id][0];
        Game.ExpectSuccess(ApiHelper.SetIndependenceCupBoost(SeamBowling, firstTeam.Id));

        Game.ExpectSuccess(ApiHelper.EnterIndependenceCup());

        Assert.Equal([SeamBowling, SeamBowling], World.EntriesOf[Club.Id].Select(entry => entry.Boost));
    }

    [Fact]
    public void Only_three_knocked_out_managers_write_to_the_winner()
    {
        var cup = World.CupRounds.NextCupOf(World.MatchKinds.Find<ChallengerCup>());
        var winner = World.CupRounds.Enter(cup, Club);
        var beatenClubs = World.Clubs.Where(club => club.LeagueId != 0 && club != Club).Take(8).ToList();

        ChangeWorld(() =>
        {
            foreach (var club in beatenClubs)
                World.CupNews.SendRemarks(winner, World.CupRounds.Enter(cup, club));
        });

        Assert.Equal(3, World.PlannedMessages.Count(message => message.Topic == nameof(Topic.KnockedOutByYou)));
    }

    [Theory, InlineData(Batting), InlineData(SeamBowling), InlineData(SpinBowling), InlineData(Fielding)]
    public void Cup_boost_raises_only_the_skill_that_it_names(int boost)
    {
        var usual = World.AvailableOf(Club);
        var boosted = World.AvailableOf(Club);

        Boosts.Apply(boosted, boost);

        Assert.Equal(boost == Batting, HasChanged(player => player.BattingVsSeamStars));
        Assert.Equal(boost == SeamBowling, HasChanged(player => GetBowling(player, "Seam")));
        Assert.Equal(boost == SpinBowling, HasChanged(player => GetBowling(player, "Spin")));
        Assert.Equal(boost == Fielding, HasChanged(player => player.PlayerSkills.GetFieldingValue()));
        // the match marks players whose batting or bowling has been boosted, but not those who only field better
        Assert.Equal(boost != Fielding, boosted.Exists(player => player.CopyForMatch().TeamBoost != null));

        bool HasChanged(Func<Player, float> getSkill) =>
            usual.Zip(boosted).Any(pair => getSkill(pair.First) != getSkill(pair.Second));

        // returns 0 for players who bowl in another way
        static float GetBowling(Player player, string kind) =>
            BowlingStyles.KindOf(player.BowlingStyle) == kind ? player.BowlingStars : 0;
    }

    [Fact]
    public void Page_says_how_many_of_our_bowlers_each_boost_helps()
    {
        var squad = World.AvailableOf(Club);
        var lineup = World.Lineups.OrderFor(Club, match: null, squad, new());
        var bowlers = AutoLineup.ChooseBowlers(lineup, squad);

        Assert.Equal(
            [
                "All eleven",
                $"{CountHelpedBy(SeamBowling)} of our {bowlers.Count} bowlers",
                $"{CountHelpedBy(SpinBowling)} of our {bowlers.Count} bowlers",
                "All eleven",
            ],
            Boosts.DescribeEffects(Club, World)
        );

        int CountHelpedBy(int boost)
        {
            var boosted = World.AvailableOf(Club);
            Boosts.Apply(boosted, boost);
            return bowlers.Count(bowler =>
                boosted.Single(player => player.Id == bowler.Id).BowlingStars > bowler.BowlingStars
            );
        }
    }
}
