namespace Vantrel.Server.Tests;

/// <summary>
/// Tests the alliance cup. On each match day, the clubs of one alliance challenge those of another, and every win earns
/// the alliance a point.
/// </summary>
public class AllianceCupTests : ManagerTests
{
    /// <summary>The page about the manager's group.</summary>
    AllianceCupGroupData Group => Game.Send(ApiHelper.GetAllianceCupGroup());

    AllianceMatchDay Today => Group.MatchDays[0];

    LineupPage GetLineupPage() => Game.Send(ApiHelper.GetAllianceMatchLineup(Today.Id));

    void SaveLineup(LineupPage page) => SaveLineup(page.BatFirstOrder, page.BowlFirstOrder);

    void SaveLineup(MatchOrder battingFirst, MatchOrder bowlingFirst)
    {
        var form = LineupForm.Of(battingFirst, bowlingFirst);
        form.AllianceMatchDayId = Today.Id;
        Game.ExpectSuccess(ApiHelper.SaveDefaultLineup(form));
    }

    Alliance JoinAlliance()
    {
        var alliance = World.Alliances.RankAlliances().First(World.Alliances.HasRoom);
        ChangeWorld(() => World.Alliances.AddMember(alliance, Manager));
        return alliance;
    }

    /// <summary>Joins an alliance, and advances to the first match day of the cup.</summary>
    Alliance StartFirstMatchDay()
    {
        var alliance = JoinAlliance();
        StartNextDay();
        return alliance;
    }

    /// <summary>The clubs that play for the alliance in the cup.</summary>
    CupEntry EntryOf(Alliance alliance) =>
        World.EntriesOfAlliance[alliance.Id].First(entry => entry.ClubIds.Contains(OwnClub.Id));

    AllianceMatchDayPage GetMatchDayPage(int day) => Game.Send(ApiHelper.GetAllianceMatchDay(day));

    /// <summary>Challenges a club of the other alliance, if possible one that nobody has beaten yet.</summary>
    CupChallengeResponse ChallengeOpponent(int day)
    {
        var opponents = GetMatchDayPage(day).MatchDay.AllianceBClubs;
        var opponent = opponents.FindLast(club => !club.IsBeaten) ?? opponents[^1];
        return Game.Send(ApiHelper.ChallengeCupOpponent(day, opponent.TeamId));
    }

    /// <summary>The groups are drawn when the next day begins. Until then, a message says so.</summary>
    [Fact]
    public void Alliance_cup_begins_with_groups_of_four_alliances()
    {
        JoinAlliance();
        Assert.NotEqual("", Game.Send(ApiHelper.GetAllianceCup()).GroupMessage);

        StartNextDay();

        var group = Group;
        Assert.Equal(4, group.GroupAllianceData.Count);
        // each alliance in the group meets each of the others once
        Assert.Equal(6, group.MatchDays.Count);
    }

    [Fact]
    public void First_match_day_of_the_alliance_cup_is_today()
    {
        StartFirstMatchDay();

        var group = Group;
        Assert.Equal("Day 1", group.MatchDays[0].RoundName);
        Assert.Equal(World.Clock.Today, World.Clock.DayOf(group.FixtureDays[0].MatchDayStartTime));
    }

    /// <summary>On a match day, the clubs of two alliances challenge each other.</summary>
    [Fact]
    public void Match_day_names_the_managers_alliance_before_the_other_one()
    {
        var ownAlliance = StartFirstMatchDay();
        Assert.Equal(ownAlliance.Id, Today.AllianceADetails.AllianceId);
    }

    [Fact]
    public void Club_whose_alliance_has_closed_plays_only_for_the_one_that_it_has_joined_since()
    {
        var ownAlliance = StartFirstMatchDay();
        int group = EntryOf(ownAlliance).Group;
        var alliances = World
            .EntriesIn[EntryOf(ownAlliance).CupId]
            .FindAll(entry => entry.Group == group)
            .ConvertAll(entry => World.Alliances.Find(entry.AllianceId));
        var closing = alliances.Find(alliance => alliance != ownAlliance)!;

        // one former member joins each of the possible opponents
        ChangeWorld(() =>
        {
            var formerMembers = new Queue<Manager>(World.Alliances.ManagersOf(closing));
            foreach (var member in formerMembers)
                World.Alliances.Leave(member);
            foreach (var opponent in alliances.Where(alliance => alliance != closing))
            {
                World.Alliances.Leave(World.Alliances.ManagersOf(opponent).Last(member => member.IsComputer));
                World.Alliances.AddMember(opponent, formerMembers.Dequeue());
            }
        });
        StartNextDay();

        Assert.Null(World.AllianceTable.Find(closing.Id));
        var matchDay = World.CupTies.Single(tie =>
            tie.Round == 1 && World.CupEntries[tie.HomeId].Group == group && HasSide(closing, tie)
        );
        Assert.Empty(matchDay.HomeClubIds.Intersect(matchDay.AwayClubIds));
    }

    bool HasSide(Alliance alliance, CupTie tie) =>
        World.CupEntries[tie.HomeId].AllianceId == alliance.Id
        || World.CupEntries[tie.AwayId].AllianceId == alliance.Id;

    /// <summary>The alliance cup has a page of its own.</summary>
    [Fact]
    public void Page_with_the_groups_of_other_cups_refuses_to_show_the_alliance_cup()
    {
        var entry = EntryOf(StartFirstMatchDay());
        Game.ExpectRefusal(ApiHelper.GetCupGroupData(entry.Id));
    }

    [Fact]
    public void Home_page_and_inbox_lead_the_manager_to_the_match_day()
    {
        StartFirstMatchDay();

        var task = Game.GetDashboard().Tasks.Single(task => task.PageName == PageNames.AllianceMatchDay);
        var notice = World.InboxOf[Manager.Id].Single(notice => notice.Page == PageNames.AllianceMatchDay);

        Assert.Equal(Today.Id, task.PageArguments.IntValues.Single().Value);
        Assert.Equal(Today.Id, notice.PageId);
    }

    [Fact]
    public void Notice_about_a_match_day_is_read_once_the_manager_opens_its_page()
    {
        StartFirstMatchDay();
        var notice = World.InboxOf[Manager.Id].Single(notice => notice.Page == PageNames.AllianceMatchDay);
        Assert.False(notice.IsRead);

        GetMatchDayPage(notice.PageId);

        Assert.True(notice.IsRead);
    }

    [Fact]
    public void Match_day_page_lists_the_managers_club_first_and_lets_them_set_a_lineup()
    {
        StartFirstMatchDay();

        var firstClub = GetMatchDayPage(Today.Id).MatchDay.AllianceAClubs[0];

        Assert.Equal(Manager.ClubId, firstClub.TeamId);
        Assert.True(firstClub.CanSetLineup);
    }

    /// <summary>On a match day, the clubs of one alliance challenge those of another.</summary>
    [Fact]
    public void Match_against_a_challenged_club_is_over_at_once()
    {
        StartFirstMatchDay();

        int match = PlayChallenge();

        Assert.Equal(MatchStatus.Ended, World.Matches[match].Status);
    }

    [Fact]
    public void Match_day_lists_the_match_against_a_challenged_club()
    {
        StartFirstMatchDay();
        int opponent = GetMatchDayPage(Today.Id).MatchDay.AllianceBClubs.First(club => club.CanChallenge).TeamId;

        Game.Send(ApiHelper.ChallengeCupOpponent(Today.Id, opponent));

        var matches = Game.Send(ApiHelper.GetAllianceMatchDayMatches(Today.Id)).Matches;
        Assert.Single(matches, match => match.HomeTeamId == Manager.ClubId && match.AwayTeamId == opponent);
    }

    /// <summary>Challenges any club of the other alliance, and returns the ID of the match.</summary>
    int PlayChallenge() => ChallengeOpponent(Today.Id).MatchId;

    [Theory]
    [InlineData(10, 1)] // the club is much stronger than its opponent, and wins
    [InlineData(.1f, 0)] // the club is much weaker, and loses
    public void Only_a_won_challenge_earns_the_alliance_a_point(float skillFactor, int expectedPoints)
    {
        StartFirstMatchDay();
        ScaleSkills(skillFactor);
        int pointsBefore = Today.AllianceADetails.TotalPoints;

        ChallengeOpponent(Today.Id);

        Assert.Equal(pointsBefore + expectedPoints, Today.AllianceADetails.TotalPoints);
    }

    [Fact]
    public void Manager_can_see_the_lineup_of_an_opponent_before_the_challenge()
    {
        StartFirstMatchDay();
        // alliance A is the manager's own, and alliance B its opponent
        int opponent = GetMatchDayPage(Today.Id).MatchDay.AllianceBClubs[0].TeamId;

        var lineup = Game.Send(ApiHelper.GetAllianceOpponentLineup(Today.Id, opponent));

        Assert.Equal(LineupRules.Eleven, lineup.BattingOrder.Count);
    }

    /// <summary>Each club has one challenge a day. The alliance has two extra ones, which any member may use.</summary>
    [Fact]
    public void Manager_can_also_use_the_two_extra_challenges_of_the_alliance()
    {
        StartFirstMatchDay();
        ScaleSkills(.1f); // a club that has beaten all opponents couldn't challenge anybody
        int day = Today.Id;

        const int OwnAndExtraChallenges = 1 + 2;
        for (int challenge = 0; challenge < OwnAndExtraChallenges; challenge++)
            Assert.Equal(ResponseStatus.Success, ChallengeOpponent(day).Status);

        Assert.StartsWith("You've used your challenge", ChallengeOpponent(day).Message);
    }

    /// <summary>
    /// Each club has one challenge a day. The alliance has two extra ones, which any of its clubs can use.
    /// </summary>
    [Fact]
    public void Match_day_page_offers_a_challenge_until_the_extra_ones_are_used_up()
    {
        StartFirstMatchDay();
        int day = Today.Id;
        ChallengeOpponent(day); // the club's own challenge
        Assert.True(Game.Send(ApiHelper.GetAllianceMatchDayMatches(day)).CanChallenge);

        UseBothExtraChallenges(day);

        Assert.False(Game.Send(ApiHelper.GetAllianceMatchDayMatches(day)).CanChallenge);
    }

    void UseBothExtraChallenges(int day)
    {
        ChallengeOpponent(day);
        ChallengeOpponent(day);
    }

    /// <summary>Each club has one challenge a day, and its alliance has two extra ones.</summary>
    [Fact]
    public void Summary_of_the_first_challenge_suggests_using_the_two_extra_ones()
    {
        StartFirstMatchDay();

        int match = PlayChallenge();

        var summary = GetMatchSummary(match);
        Assert.Equal("Our alliance has 2 extra challenges left today", summary.NextText);
        Assert.Equal(PageNames.AllianceMatchDay, summary.PageName);
    }

    [Fact]
    public void Summary_of_a_challenge_tells_the_manager_to_wait_if_no_extra_one_is_left()
    {
        StartFirstMatchDay();
        int match = PlayChallenge();

        UseBothExtraChallenges(Today.Id);

        Assert.Equal("We'll know tomorrow who won the day", GetMatchSummary(match).NextText);
    }

    [Fact]
    public void Summary_of_a_challenge_names_the_next_match_day_when_its_own_is_over()
    {
        StartFirstMatchDay();
        int match = PlayChallenge();

        StartNextDay();

        Assert.Equal("Next: day 2", GetMatchSummary(match).NextText);
    }

    /// <summary>Where a single match decides who goes through, a tie goes to one side. Here, it earns no point.</summary>
    [Fact]
    public void Summary_of_a_tied_challenge_in_the_semi_finals_names_no_winner()
    {
        const int SemiFinal = 3;
        StartFirstMatchDay();
        var match = World.Matches[PlayChallenge()];

        ChangeWorld(() =>
        {
            World.Matches.Edit(match).Round = SemiFinal;
            match.WinnerId = Match.NoTeam;
        });

        Assert.DoesNotContain(CupKind.TieRule, GetMatchSummary(match.Id).NextText);
    }

    /// <summary>The part of the summary that tells the manager what to do next.</summary>
    MatchConsequences GetMatchSummary(int match) => CupCards.DescribeConsequences(World.Matches[match], OwnClub, World);

    /// <summary>On a match day, the clubs of two alliances challenge each other, and can lend each other players.</summary>
    [Fact]
    public void Match_day_ends_when_the_next_day_begins()
    {
        const string IsOver = "This match day is over.";
        StartFirstMatchDay();
        int firstDay = Today.Id;

        StartNextDay();

        Assert.Equal(IsOver, ChallengeOpponent(firstDay).Message);
        Assert.Equal(IsOver, Game.Send(ApiHelper.GetClubsToLendTo(firstDay)).Message);
    }

    /// <summary>Two alliances of the group meet on each match day, and so do the other two.</summary>
    [Fact]
    public void Group_table_shows_the_result_of_the_first_match_day_on_the_next_one()
    {
        StartFirstMatchDay();

        StartNextDay();

        Assert.Equal(4, Group.GroupAllianceData.Count);
        Assert.All(Group.GroupAllianceData, alliance =>
        {
            Assert.Equal(1, alliance.SeriesPlayed);
            Assert.Equal(1, alliance.Wins + alliance.Losses + alliance.Ties);
        });
    }

    /// <summary>Each club has one challenge a day, and its alliance has two extra ones while opponents are unbeaten.</summary>
    [Fact]
    public void Computer_managers_use_all_challenges_against_opponents_who_cannot_be_beaten()
    {
        StartFirstMatchDay();
        int firstDay = Today.Id;
        int computerClubs = GetMatchDayPage(firstDay).MatchDay.AllianceBClubs.Count;

        MakeOwnAllianceUnbeatable();
        StartNextDay(); // by then, all computer managers have used their challenges

        var computerAlliance = Group.MatchDays.Single(day => day.Id == firstDay).AllianceBDetails;
        Assert.Equal(computerClubs, computerAlliance.UsedChallengeCount);
        Assert.Equal(2, computerAlliance.UsedExtraChallengeCount);
    }

    /// <summary>Makes the players of all clubs in the manager's alliance so good that they win each match.</summary>
    void MakeOwnAllianceUnbeatable()
    {
        var clubs = GetMatchDayPage(Today.Id).MatchDay.AllianceAClubs;
        ChangeWorld(() =>
        {
            foreach (var player in clubs.SelectMany(club => World.PlayersOf(World.Clubs[club.TeamId])))
                World.Cricketers.Edit(player).ScaleSkills(100);
        });
    }

    /// <summary>On the home page, a task asks for a challenge, but each opponent can be beaten only once.</summary>
    [Fact]
    public void Match_day_task_disappears_when_all_opponents_are_beaten()
    {
        StartFirstMatchDay();
        Assert.True(HasMatchDayTask());

        LetAllyBeatAllOpponents();

        Assert.False(HasMatchDayTask());
        Assert.Equal("They've all been beaten already!", GetMatchDayPage(Today.Id).WhyNotChallenge);
    }

    /// <summary>Another club of the manager's alliance beats all clubs of the other alliance.</summary>
    void LetAllyBeatAllOpponents()
    {
        var matchDay = GetMatchDayPage(Today.Id).MatchDay;
        int ally = matchDay.AllianceAClubs.First(club => club.TeamId != Manager.ClubId).TeamId;
        ChangeWorld(() => matchDay.AllianceBClubs.ForEach(opponent => AddWin(matchDay.Id, ally, opponent.TeamId)));
    }

    bool HasMatchDayTask() => Game.GetDashboard().Tasks.Exists(task => task.PageName == PageNames.AllianceMatchDay);

    /// <summary>Adds a finished match of a match day.</summary>
    void AddWin(int matchDay, int winner, int loser) =>
        World.Matches.Add(
            new()
            {
                Kind = AllianceCup.Kind,
                TieId = matchDay,
                HomeId = winner,
                AwayId = loser,
                WinnerId = winner,
                Status = MatchStatus.Ended,
                StartsAt = World.Now,
            }
        );

    /// <summary>
    /// Starts the cup, and advances to the next day while nobody plays. The computer managers still have to play their
    /// matches of the first day.
    /// </summary>
    /// <returns>The ID of the first match day.</returns>
    int EndFirstDayWithoutManager()
    {
        StartFirstMatchDay();
        int matchDay = Today.Id;
        StayAwayUntilNextDay();
        return matchDay;
    }

    void StayAwayUntilNextDay()
    {
        // the world pauses after some minutes without a request
        TestServer.Clock.Advance(TimeSpan.FromMinutes(10));
        lock (World.Gate)
            while (World.RunDueTasks(isRequested: false) == TimeSpan.Zero) { }
        TestServer.Clock.Advance(TimeSpan.FromDays(1));
    }

    [Fact]
    public void Urgent_notice_about_a_match_day_disappears_when_the_day_is_over()
    {
        StartFirstMatchDay();
        int matchDay = Today.Id;
        Assert.Equal(matchDay, FindMatchDayOfUrgentNotice());

        StayAwayUntilNextDay();

        Assert.NotEqual(matchDay, FindMatchDayOfUrgentNotice());
    }

    /// <summary>The ID of the match day to which the game's urgent notice leads, or null if it is about none.</summary>
    int? FindMatchDayOfUrgentNotice()
    {
        var notice = Game.Send(ApiHelper.RefreshDashboard()).CurrentUserData!.UrgentNotification;
        return notice.PageName == PageNames.AllianceMatchDay ? notice.PageArguments.IntValues.Single().Value : null;
    }

    /// <summary>When a match day ends, the computer managers need some seconds for the challenges that they have left.</summary>
    [Fact]
    public void Manager_who_returns_sees_that_yesterdays_match_day_is_still_being_decided()
    {
        int yesterday = EndFirstDayWithoutManager();

        ReturnToGame();

        var matchDay = Today;
        Assert.Equal(yesterday, matchDay.Id);
        Assert.Equal("Being decided", matchDay.TimerText);
        Assert.InRange(matchDay.TimeLeft, 1, 10); // after so many seconds, the game asks for the result
    }

    /// <summary>The manager opens the home page. The world goes on, because somebody plays again.</summary>
    void ReturnToGame() => Game.GetDashboard();

    /// <summary>Each club has a challenge, and each of the two alliances has some extra ones.</summary>
    const int MaxMatchesBetweenTwoAlliances = 2 * (ClubRules.MaxAllianceMembers + AllianceMatchDays.ExtraChallenges);

    /// <summary>
    /// Waits for the next match day, which begins when all matches of the last one have been played. Returns how many
    /// the server plays in each second until then.
    /// </summary>
    List<int> CountMatchesPerSecondUntilNextMatchDay(int matchDay)
    {
        const int MaxSeconds = 60;
        var matchesPerSecond = new List<int>();
        while (Today.Id == matchDay)
        {
            Assert.True(matchesPerSecond.Count < MaxSeconds, "The next match day doesn't begin.");
            int matchesBefore = CountMatches();
            TestServer.Advance(TimeSpan.FromSeconds(1));
            matchesPerSecond.Add(CountMatches() - matchesBefore);
        }
        return matchesPerSecond;

        int CountMatches() => World.Matches.Count(match => match.Kind == AllianceCup.Kind);
    }

    /// <summary>Managers have to wait while the server plays matches, so it plays those of two alliances at a time.</summary>
    [Fact]
    public void Remaining_matches_of_a_match_day_are_spread_over_several_seconds()
    {
        int matchDay = EndFirstDayWithoutManager();
        ReturnToGame();

        var matchesPerSecond = CountMatchesPerSecondUntilNextMatchDay(matchDay);

        Assert.True(matchesPerSecond.Count(matches => matches > 0) > 1);
        Assert.True(matchesPerSecond.Max() <= MaxMatchesBetweenTwoAlliances);
    }

    /// <summary>A club plays until the match day ends, because clubs of the other alliance can still challenge it.</summary>
    [Fact]
    public void Manager_who_has_left_the_alliance_can_still_set_a_lineup_for_the_match_day()
    {
        StartFirstMatchDay();
        int day = Today.Id;

        LeaveAlliance();

        var ownClub = GetMatchDayPage(day).MatchDay.AllianceAClubs.Single(club => club.TeamId == Manager.ClubId);
        Assert.True(ownClub.CanSetLineup);
    }

    void LeaveAlliance() => ChangeWorld(() => World.Alliances.Leave(Manager));

    [Fact]
    public void Manager_who_has_left_the_alliance_cannot_challenge_its_opponents()
    {
        StartFirstMatchDay();
        int day = Today.Id;

        LeaveAlliance();

        var page = GetMatchDayPage(day);
        Assert.StartsWith("Only members", page.WhyNotChallenge);
        Assert.NotEmpty(page.MatchDay.AllianceBClubs);
        Assert.DoesNotContain(page.MatchDay.AllianceBClubs, opponent => opponent.CanChallenge);
    }

    [Fact]
    public void Manager_who_has_left_the_alliance_cannot_lend_it_a_player_for_the_match_day()
    {
        StartFirstMatchDay();
        int day = Today.Id;

        LeaveAlliance();

        string? refusal = Game.Send(ApiHelper.GetClubsToLendTo(day)).Message;
        Assert.StartsWith("You can only lend players", refusal);
        var formerAllies = GetMatchDayPage(day).MatchDay.AllianceAClubs;
        Assert.NotEmpty(formerAllies);
        Assert.DoesNotContain(formerAllies, club => club.CanLendTo);
    }

    [Fact]
    public void Players_cannot_be_lent_to_a_club_whose_manager_blocked_the_lender()
    {
        StartFirstMatchDay();
        int borrower = GetPossibleBorrowers().First();

        ChangeWorld(() => World.Blocks.Add(World.ManagerOf(borrower), Manager));

        Assert.DoesNotContain(borrower, GetPossibleBorrowers());

        IEnumerable<int> GetPossibleBorrowers() =>
            GetMatchDayPage(Today.Id).MatchDay.AllianceAClubs.Where(club => club.CanLendTo).Select(club => club.TeamId);
    }

    /// <summary>Another club of the alliance lends the manager's club a player for the match day.</summary>
    Cricketer BorrowPlayer()
    {
        var entry = EntryOf(World.Alliances.AllianceOf(Manager)!);
        var lender = entry
            .ClubIds.Select(id => World.Clubs[id])
            .First(other => other != OwnClub && World.GuestPlayers.WhyNotLend(other, entry) == "");
        var player = World.GuestPlayers.LendableOf(lender, entry)[0];
        ChangeWorld(() => World.GuestPlayers.Lend(player, entry, OwnClub));
        return player;
    }

    /// <summary>Starts a match day, for which another club of the alliance lends the manager's club a player.</summary>
    Cricketer BorrowPlayerForMatchDay()
    {
        StartFirstMatchDay();
        return BorrowPlayer();
    }

    /// <summary>
    /// The best line-up for the match day, which managers can load on the page where they set theirs.
    /// </summary>
    MatchOrder GetBestLineup() =>
        Game.Send(ApiHelper.GetDefaultLineup(-1, GetLineupPage().LoadableLineupTypes[0].Type)).BatFirstOrder;

    /// <summary>A club can borrow a player from another club of its alliance for a match day.</summary>
    [Fact]
    public void Best_eleven_for_a_match_day_includes_the_borrowed_player()
    {
        var borrowed = BorrowPlayerForMatchDay();

        Assert.Contains(borrowed.Id, GetBestLineup().BattingOrder);
    }

    /// <summary>The manager's club as the page of the match day shows it. The page lists this club first.</summary>
    MatchDayClub GetOwnClubOnMatchDayPage()
    {
        var first = GetMatchDayPage(Today.Id).MatchDay.AllianceAClubs[0];
        Assert.Equal(OwnClub.Id, first.TeamId);
        return first;
    }

    [Fact]
    public void Match_day_page_names_the_borrowed_player()
    {
        var borrowed = BorrowPlayerForMatchDay();
        Assert.Equal(borrowed.Name, GetOwnClubOnMatchDayPage().GuestPlayerName);
    }

    /// <summary>The batting strength of a side is the sum of its players' stars.</summary>
    [Fact]
    public void Strength_shown_for_a_match_day_includes_the_borrowed_player()
    {
        var borrowed = BorrowPlayerForMatchDay();

        SetBatting(World.PlayersOf(OwnClub), stars: 0);
        SetBatting([borrowed], stars: 6);

        Assert.Equal(6, GetOwnClubOnMatchDayPage().BattingStars);
    }

    void SetBatting(List<Cricketer> players, int stars) =>
        ChangeWorld(() =>
        {
            foreach (var player in players)
                World.Cricketers.Edit(player).BattingSeam = player.BattingSpin = stars * SkillPoints.PerLevel;
        });

    [Fact]
    public void Notice_about_a_borrowed_player_leads_to_the_match_day()
    {
        var borrowed = BorrowPlayerForMatchDay();

        var notice = Assert.Single(World.InboxOf[Manager.Id], notice =>
            notice.Message.Contains($"has lent you {borrowed.Name}")
        );
        Assert.Equal(PageNames.AllianceMatchDay, notice.Page);
        Assert.Equal(Today.Id, notice.PageId);
    }

    /// <summary>Otherwise, managers who return after weeks find a dozen calls to match days that are over.</summary>
    [Fact]
    public void Inbox_only_has_the_result_of_a_match_day_that_is_over()
    {
        BorrowPlayerForMatchDay();
        int matchDayId = Today.Id;

        StartNextDay();

        Assert.Empty(World.NoticesOf[(PageNames.AllianceMatchDay, matchDayId)]);
        Assert.Single(World.Notices.UnreadOf(Manager, PageNames.AllianceCup));
    }

    /// <summary>A club can borrow one player for a match day. If his own club sells him, the loan ends.</summary>
    [Fact]
    public void Club_can_borrow_another_player_if_the_first_one_is_sold()
    {
        StartFirstMatchDay();
        var firstPlayer = BorrowPlayer();

        SellToOtherAlliance(firstPlayer);
        var secondPlayer = BorrowPlayer();

        var borrowed = GetLineupPage().Players.Single(player => player.TeamId != OwnClub.Id);
        Assert.Equal(secondPlayer.Id, borrowed.Id);
    }

    /// <summary>Sells a player to a club that doesn't play for the manager's alliance.</summary>
    void SellToOtherAlliance(Cricketer player)
    {
        var alliedClubs = EntryOf(World.Alliances.AllianceOf(Manager)!).ClubIds;
        var buyer = World.Clubs.First(club => !alliedClubs.Contains(club.Id) && club.PlayerIds.Count > 0);
        ChangeWorld(() => World.Squads.Transfer(player, World.Clubs[player.ClubId], buyer));
    }

    /// <summary>A new player can be put into the saved line-ups, where one of the club's own players makes room for him.</summary>
    [Fact]
    public void New_player_does_not_replace_the_borrowed_one_in_the_lineup()
    {
        var borrowed = BorrowPlayerForMatchDay();
        SaveBestLineup();
        Assert.Contains(borrowed.Id, GetBattingOrder());

        var newPlayer = AddGreatPlayer();
        Game.Send(ApiHelper.AddPlayerToLineups(newPlayer.Id));

        Assert.Contains(newPlayer.Id, GetBattingOrder());
        Assert.Contains(borrowed.Id, GetBattingOrder());
    }

    /// <summary>Saves a line-up in which only the club's own players play.</summary>
    MatchOrder LeaveOutBorrowedPlayer()
    {
        var lineup = AutoLineup.Choose(World.SquadOf(OwnClub));
        SaveLineup(battingFirst: lineup, bowlingFirst: lineup);
        return lineup;
    }

    [Fact]
    public void Borrowed_player_plays_unless_the_manager_leaves_him_out()
    {
        var borrowed = BorrowPlayerForMatchDay();
        Assert.Contains(borrowed.Id, GetBattingOrder());

        var lineup = LeaveOutBorrowedPlayer();

        Assert.Equal(lineup.BattingOrder, GetBattingOrder());
    }

    [Fact]
    public void Borrowed_player_whom_the_lineup_page_has_shown_plays_even_if_others_train_for_the_match()
    {
        StartFirstMatchDay();
        var lineup = AutoLineup.Choose(World.SquadOf(OwnClub));
        ChangeWorld(() => World.Lineups.Save(OwnClub, matchId: 0, Lineups.Usual, lineup, lineup.Copy()));
        var borrowed = BorrowPlayer();
        Assert.Contains(borrowed.Id, GetBattingOrder());

        ScaleSkills(100);

        Assert.Contains(borrowed.Id, GetBattingOrder());
    }

    /// <summary>The manager's choice only counts until the player is lent again, for another match day.</summary>
    [Fact]
    public void Borrowed_player_who_was_left_out_plays_after_the_next_loan()
    {
        var borrowed = BorrowPlayerForMatchDay();
        LeaveOutBorrowedPlayer();

        ChangeWorld(() => World.MissingPlayers.IncludeGuest(OwnClub, borrowed));

        Assert.Contains(borrowed.Id, GetBattingOrder());
    }

    void SaveBestLineup()
    {
        var lineup = GetBestLineup();
        SaveLineup(battingFirst: lineup, bowlingFirst: lineup);
    }

    Cricketer AddGreatPlayer()
    {
        Cricketer player = null!;
        ChangeWorld(() =>
            player = World.Squads.AddYouth(World.Clubs.Edit(OwnClub), stars: 9, days: 25 * Core.Player.DaysAYear)
        );
        return player;
    }

    /// <summary>The players who bat for the club on the match day, as its line-up is now.</summary>
    IEnumerable<int> GetBattingOrder() => GetLineupPage().BatFirstOrder.BattingOrder;

    [Fact]
    public void Match_day_lineup_is_kept_separately_from_the_usual_one()
    {
        StartFirstMatchDay();
        var page = GetLineupPage();
        int newCaptain = page.BatFirstOrder.BattingPositions[^1].PlayerId;
        Assert.NotEqual(newCaptain, page.BatFirstOrder.CaptainId);
        page.BatFirstOrder.CaptainId = newCaptain;

        SaveLineup(page);

        Assert.Equal(newCaptain, GetLineupPage().BatFirstOrder.CaptainId);
        Assert.Null(World.Lineups.Find(OwnClub, Lineups.Usual));
    }

    /// <summary>Managers are rewarded for setting their usual line-up each day.</summary>
    [Fact]
    public void Match_day_lineup_does_not_count_for_the_daily_goal_to_set_a_lineup()
    {
        StartFirstMatchDay();
        SaveLineup(GetLineupPage());
        Assert.Equal(0, World.Actions.Today(Manager).CountOf(Actions.SetLineup));
    }

    /// <summary>The player returns even if the manager has saved a line-up without him.</summary>
    [Fact]
    public void Player_lent_for_a_match_day_returns_to_the_lineup_afterwards()
    {
        var entry = EntryOf(StartFirstMatchDay());
        SaveLineup(GetLineupPage());

        var lentPlayer = LendOneOf(GetBattingOrder(), entry);
        Assert.DoesNotContain(lentPlayer.Id, GetBattingOrder());
        SaveLineup(GetLineupPage()); // now without him

        StartNextDay();
        Assert.Contains(lentPlayer.Id, GetBattingOrder());
    }

    /// <summary>Lends one of the given players to another club of the alliance for the match day.</summary>
    Cricketer LendOneOf(IEnumerable<int> players, CupEntry entry)
    {
        var player = World.GuestPlayers.LendableOf(OwnClub, entry).First(player => players.Contains(player.Id));
        var borrower = World
            .GuestPlayers.ReceiversOf(OwnClub, entry)
            .First(club => World.GuestPlayers.LendableOf(OwnClub, entry, club).Contains(player));
        ChangeWorld(() => World.GuestPlayers.Lend(player, entry, borrower));
        return player;
    }

    /// <summary>If both alliances have won as many matches in a knockout round, the home side goes through.</summary>
    [Theory]
    [InlineData(true, "Won against")]
    [InlineData(false, "Lost to")]
    public void Knockout_tie_that_ends_level_is_won_by_the_home_side(bool isAtHome, string expectedBeginning)
    {
        var entry = EntryOf(StartFirstMatchDay());

        EndKnockoutTieLevel(entry, isAtHome);

        var news = World.InboxOf[Manager.Id].Select(notice => notice.Message);
        string result = news.Single(message => message.Contains("7–7"));
        Assert.StartsWith(expectedBeginning, result);
        Assert.EndsWith("A tie goes to the weaker alliance.", result);
    }

    /// <summary>
    /// Ends the match day of an alliance as if it belonged to a knockout round, with seven wins for each.
    /// </summary>
    void EndKnockoutTieLevel(CupEntry entry, bool isAtHome)
    {
        var cup = World.Cups[entry.CupId];
        var kind = World.MatchKinds.FindAll<AllianceCup>().Single();
        var tie = World.TiesIn[(cup.Id, cup.Round)].Single(tie => tie.HomeId == entry.Id || tie.AwayId == entry.Id);
        int opponent = tie.HomeId == entry.Id ? tie.AwayId : tie.HomeId;
        ChangeWorld(() =>
        {
            // the first round after those of the groups is a knockout round
            World.Cups.Edit(cup).Round = kind.GroupRounds;
            World.CupTies.Edit(tie);
            (tie.HomeId, tie.AwayId) = isAtHome ? (entry.Id, opponent) : (opponent, entry.Id);
            (tie.HomeWins, tie.AwayWins) = (7, 7);
            kind.OnTieCompleted(cup, tie);
        });
    }
}
