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

    /// <summary>Lets a day pass while nobody plays, and then six minutes while the manager is online.</summary>
    void StartNextDay()
    {
        TestServer.Clock.Advance(TimeSpan.FromDays(1));
        TestServer.Advance(TimeSpan.FromMinutes(6));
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

    /// <summary>Two alliances meet on a match day. The manager's own is always listed first.</summary>
    [Fact]
    public void First_match_day_of_the_managers_alliance_is_today()
    {
        var ownAlliance = StartFirstMatchDay();

        Assert.Equal("Day 1", Today.RoundName);
        Assert.Equal(ownAlliance.Id, Today.AllianceADetails.AllianceId);
        Assert.Equal(World.Clock.Today, World.Clock.DayOf(Group.FixtureDays[0].MatchDayStartTime));
    }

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
    public void Challenge_is_played_at_once()
    {
        StartFirstMatchDay();
        var day = GetMatchDayPage(Today.Id).MatchDay;
        int opponent = day.AllianceBClubs.First(club => club.CanChallenge).TeamId;

        int matchId = Game.Send(ApiHelper.ChallengeCupOpponent(day.Id, opponent)).MatchId;

        var match = World.Matches[matchId];
        Assert.Equal(MatchStatus.Ended, match.Status);
        Assert.Equal((Manager.ClubId, opponent), (match.HomeId, match.AwayId));
        var matchesOfDay = Game.Send(ApiHelper.GetAllianceMatchDayMatches(day.Id)).Matches;
        Assert.Contains(matchesOfDay, other => other.Id == matchId);
    }

    [Theory]
    [InlineData(10, 1)] // the club is much stronger than its opponent, and wins
    [InlineData(.1f, 0)] // the club is much weaker, and loses
    public void Only_a_won_challenge_earns_the_alliance_a_point(float skillFactor, int expectedPoints)
    {
        StartFirstMatchDay();
        ChangeWorld(() =>
            World.PlayersOf(OwnClub).ForEach(player => World.Cricketers.Edit(player).ScaleSkills(skillFactor))
        );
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

    /// <summary>
    /// The summary of a match tells the manager what to do next. The club has used its own challenge of the day, but its
    /// alliance has two extra ones.
    /// </summary>
    [Fact]
    public void Match_summary_leads_to_the_extra_challenges_until_they_are_used_up()
    {
        StartFirstMatchDay();
        int day = Today.Id;
        var match = World.Matches[ChallengeOpponent(day).MatchId];

        var summary = CupCards.DescribeConsequences(match, OwnClub, World);
        Assert.Equal("Our alliance has 2 extra challenges left today", summary.NextText);
        Assert.Equal(PageNames.AllianceMatchDay, summary.PageName);

        UseBothExtraChallenges(day);
        summary = CupCards.DescribeConsequences(match, OwnClub, World);
        Assert.Equal("We'll know tomorrow who won the day", summary.NextText);
    }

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

    /// <summary>An alliance needs its two extra challenges only if some opponents are still unbeaten.</summary>
    [Fact]
    public void Computer_managers_make_one_challenge_for_each_club_and_up_to_two_extra_ones()
    {
        StartFirstMatchDay();
        int firstDay = Today.Id;
        // alliance B, the opponent of the manager's alliance, consists of computer managers
        int members = GetMatchDayPage(firstDay).MatchDay.AllianceBClubs.Count;

        StartNextDay();

        var opponents = Group.MatchDays.Single(day => day.Id == firstDay).AllianceBDetails;
        Assert.Equal(members, opponents.UsedChallengeCount);
        Assert.InRange(opponents.UsedExtraChallengeCount, 0, 2);
    }

    /// <summary>Every club can only be beaten once on a match day.</summary>
    [Fact]
    public void Match_day_task_disappears_when_all_opponents_are_beaten()
    {
        StartFirstMatchDay();
        var matchDay = GetMatchDayPage(Today.Id).MatchDay;
        int ally = matchDay.AllianceAClubs.First(club => club.TeamId != Manager.ClubId).TeamId;
        Assert.True(HasMatchDayTask());

        ChangeWorld(() => matchDay.AllianceBClubs.ForEach(opponent => AddWin(matchDay.Id, ally, opponent.TeamId)));

        Assert.False(HasMatchDayTask());
        Assert.Equal("They've all been beaten already!", GetMatchDayPage(matchDay.Id).WhyNotChallenge);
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
        // the world pauses after some minutes without a request
        TestServer.Clock.Advance(TimeSpan.FromMinutes(10));
        lock (World.Gate)
            while (World.RunDueTasks(isRequested: false) == TimeSpan.Zero) { }
        Assert.Equal(matchDay, World.Notices.FindLatestUrgent(Manager)?.PageId);

        TestServer.Clock.Advance(TimeSpan.FromDays(1));
        return matchDay;
    }

    /// <summary>During a match day, an urgent notice asks the manager to challenge a club.</summary>
    [Fact]
    public void Urgent_notice_about_a_match_day_disappears_when_the_day_is_over()
    {
        int matchDay = EndFirstDayWithoutManager();

        // this is an empty notice if nothing else is urgent
        var urgentNotice = Game.Send(ApiHelper.RefreshDashboard()).CurrentUserData.UrgentNotification;

        Assert.DoesNotContain(urgentNotice.PageArguments.IntValues, value => value.Value == matchDay);
    }

    [Fact]
    public void Manager_sees_that_a_finished_match_day_is_still_being_decided()
    {
        int matchDay = EndFirstDayWithoutManager();

        // the manager is back, but the computer managers still need some seconds for their matches
        Game.GetDashboard();
        var today = Today;

        Assert.Equal(matchDay, today.Id);
        Assert.Equal("Being decided", today.TimerText);
        // the game requests the page again after this time
        Assert.InRange(today.TimeLeft, 1, 10);
    }

    /// <summary>Each club has a challenge, and each of the two alliances has some extra ones.</summary>
    const int MaxMatchesBetweenTwoAlliances = 2 * (ClubRules.MaxAllianceMembers + AllianceMatchDays.ExtraChallenges);

    /// <summary>Returns how many matches of the cup the server plays in each of the next seconds.</summary>
    List<int> CountMatchesPerSecond(int seconds)
    {
        var matchesPerSecond = new List<int>();
        for (int second = 0; second < seconds; second++)
        {
            int matchesBefore = CountMatches();
            TestServer.Advance(TimeSpan.FromSeconds(1));
            matchesPerSecond.Add(CountMatches() - matchesBefore);
        }
        return matchesPerSecond;

        int CountMatches() => World.Matches.Count(match => match.Kind == AllianceCup.Kind);
    }

    /// <summary>
    /// Requests have to wait while the server plays matches. So each second, it only plays those between two alliances.
    /// </summary>
    [Fact]
    public void Remaining_matches_of_a_match_day_are_spread_over_several_seconds()
    {
        int matchDay = EndFirstDayWithoutManager();
        Game.GetDashboard(); // the manager is back

        var matchesPerSecond = CountMatchesPerSecond(seconds: 60);

        Assert.InRange(matchesPerSecond.Max(), 1, MaxMatchesBetweenTwoAlliances);
        Assert.True(matchesPerSecond.Sum() > MaxMatchesBetweenTwoAlliances);
        // all have been played, so the next match day has begun
        Assert.NotEqual(matchDay, Today.Id);
    }

    /// <summary>Clubs of the other alliance can still challenge the manager's club on this match day.</summary>
    [Fact]
    public void Former_alliance_member_can_still_set_a_lineup_for_the_match_day()
    {
        StartFirstMatchDay();
        int day = Today.Id;

        ChangeWorld(() => World.Alliances.Leave(Manager));

        var ownAlliance = GetMatchDayPage(day).MatchDay.AllianceAClubs;
        Assert.True(ownAlliance.Single(club => club.TeamId == Manager.ClubId).CanSetLineup);
    }

    [Fact]
    public void Former_alliance_member_can_neither_challenge_nor_lend_on_the_match_day()
    {
        StartFirstMatchDay();
        int day = Today.Id;

        ChangeWorld(() => World.Alliances.Leave(Manager));

        var page = GetMatchDayPage(day);
        var (formerAllies, opponents) = (page.MatchDay.AllianceAClubs, page.MatchDay.AllianceBClubs);
        Assert.StartsWith("Only members", page.WhyNotChallenge);
        Assert.DoesNotContain(opponents, club => club.CanChallenge);
        Assert.DoesNotContain(formerAllies, club => club.CanLendTo);
        Assert.StartsWith("You can only lend players", Game.Send(ApiHelper.GetClubsToLendTo(day)).Message);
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
    Cricketer BorrowPlayer(CupEntry entry)
    {
        var lender = entry
            .ClubIds.Select(id => World.Clubs[id])
            .First(other => other != OwnClub && World.GuestPlayers.WhyNotLend(other, entry) == "");
        var player = World.GuestPlayers.LendableOf(lender, entry)[0];
        ChangeWorld(() => World.GuestPlayers.Lend(player, entry, OwnClub));
        return player;
    }

    /// <summary>Starts a match day, for which another club of the alliance lends the manager's club a player.</summary>
    Cricketer BorrowPlayerForMatchDay() => BorrowPlayer(EntryOf(StartFirstMatchDay()));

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

    /// <summary>A club can borrow a player from another club of its alliance for a match day.</summary>
    [Fact]
    public void Strength_shown_for_a_match_day_includes_the_borrowed_player()
    {
        var borrowed = BorrowPlayerForMatchDay();

        float shownStars = GetOwnClubOnMatchDayPage().BattingStars;

        var eleven = AutoLineup.ChooseBatsmen(GetBestLineup(), GetLineupPage().Players);
        Assert.Contains(eleven, player => player.Id == borrowed.Id);
        Assert.Equal(Rounding.ToWholeStars(Strength.Of(eleven).Batting), shownStars);
    }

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

    /// <summary>A club can borrow only one player for a match day.</summary>
    [Fact]
    public void Club_can_borrow_another_player_if_the_first_one_is_sold()
    {
        var entry = EntryOf(StartFirstMatchDay());
        var firstPlayer = BorrowPlayer(entry);
        var buyer = World.Clubs.First(club => !entry.ClubIds.Contains(club.Id) && club.PlayerIds.Count > 0);
        ChangeWorld(() => World.Squads.Transfer(firstPlayer, World.Clubs[firstPlayer.ClubId], buyer));

        var secondPlayer = BorrowPlayer(entry);

        var borrowed = GetLineupPage().Players.Single(player => player.TeamId != OwnClub.Id);
        Assert.Equal(secondPlayer.Id, borrowed.Id);
    }

    /// <summary>
    /// After buying a player, the manager can put him into all saved line-ups at once. The borrowed player belongs to
    /// another club, but must not count as missing there.
    /// </summary>
    [Fact]
    public void Newly_bought_player_does_not_replace_the_borrowed_one_in_the_lineup()
    {
        var borrowed = BorrowPlayerForMatchDay();
        var lineupWithBorrowed = GetBestLineup();
        SaveLineup(battingFirst: lineupWithBorrowed, bowlingFirst: lineupWithBorrowed);

        var bought = AddGreatPlayer();
        Game.Send(ApiHelper.AddPlayerToLineups(bought.Id));

        Assert.Contains(bought.Id, GetBattingOrder());
        Assert.Contains(borrowed.Id, GetBattingOrder());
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
        Assert.EndsWith("A tie goes to the home side.", result);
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
