namespace Vantrel.Server.Tests;

/// <summary>Tests how clubs change leagues, and how they lose their place.</summary>
public partial class LeagueTests
{
    ClubLeague FirstLeagueOfLowestDivision => World.Pyramid.LeaguesOf(Pyramid.Divisions)[0];

    /// <summary>New clubs have to play in the qualifiers first.</summary>
    [Fact]
    public void Clubs_can_not_change_leagues_in_the_qualifiers()
    {
        Game.ExpectRefusal(ApiHelper.SwitchLeague(FirstLeagueOfLowestDivision.Id));
    }

    /// <summary>The club would swap places with the last one of the other league, and take over its points.</summary>
    [Fact]
    public void League_page_explains_what_a_change_of_leagues_would_mean()
    {
        var otherLeague = FirstLeagueOfLowestDivision;
        JoinLowestDivision();
        SetPoints(Club, 6);
        SetPoints(World.Clubs[otherLeague.Table[^1].ClubId], 2);

        var page = Game.Send(ApiHelper.GetLeaguePage($"{otherLeague.Id}"));

        Assert.True(page.ShowLeagueSwitchButton);
        Assert.True(page.CanSwitchLeague);
        Assert.EndsWith(
            "with their 2 points, and they would get our 6. We can do this once a season.",
            page.LeagueSwitchText
        );
    }

    void SetPoints(Club club, int points) =>
        ChangeWorld(() => World.Leagues.Edit(World.Leagues[club.LeagueId]).StandingOf(club.Id).Points = points);

    /// <summary>The club swaps places with the last one of the other league.</summary>
    [Fact]
    public void Club_that_changes_leagues_gets_the_last_place_in_the_new_one()
    {
        JoinLowestDivision();
        var newLeague = FirstLeagueOfLowestDivision;

        var response = Game.Send(ApiHelper.SwitchLeague(newLeague.Id));

        Assert.Equal("Welcome to League VII.1!", response.Message);
        Assert.Equal(newLeague.Id, Club.LeagueId);
        Assert.Equal(Club.Id, newLeague.Table[^1].ClubId);
    }

    [Fact]
    public void Club_can_change_leagues_only_once_a_season()
    {
        JoinLowestDivision();
        var anotherLeague = World.Pyramid.LeaguesOf(Pyramid.Divisions)[1];
        Game.ExpectSuccess(ApiHelper.SwitchLeague(FirstLeagueOfLowestDivision.Id));

        var response = Game.Send(ApiHelper.SwitchLeague(anotherLeague.Id));

        Assert.StartsWith("We have already changed leagues", response.Message);
    }

    /// <summary>The leagues of the lowest division differ in strength: the first is the strongest.</summary>
    [Fact]
    public void Strong_club_can_not_move_to_a_weak_league()
    {
        JoinLowestDivision();
        var leagues = World.Pyramid.LeaguesOf(Pyramid.Divisions).FindAll(league => league.Id != Club.LeagueId);
        float growth = World.Pyramid.AverageStrengthOf(leagues[0]) / Strength.OfBest(Club, World).Total;
        ScaleSkills(growth);

        var response = Game.Send(ApiHelper.SwitchLeague(leagues[^1].Id));
        Assert.Contains("too weak for us", response.Message);
        Game.ExpectSuccess(ApiHelper.SwitchLeague(leagues[0].Id));
    }

    /// <summary>Clubs get opponents of their strength, so managers could otherwise choose weak ones.</summary>
    [Fact]
    public void Weak_line_up_does_not_make_a_club_suit_a_lower_division()
    {
        ScaleSkills(4);
        int division = World.Pyramid.DivisionFor(Club);
        Assert.True(division < Pyramid.Divisions);

        var goodPlayerIds = Club.PlayerIds.ToList();
        ChangeWorld(() => World.Squads.Fill(World.Clubs.Edit(Club), stars: 1));
        var reserves = World.SquadOf(Club).FindAll(player => !goodPlayerIds.Contains(player.Id));
        var lineup = AutoLineup.Choose(reserves);
        ChangeWorld(() => World.Lineups.Save(Club, 0, Lineups.Usual, lineup, lineup.Copy()));

        Assert.Equal(division, World.Pyramid.DivisionFor(Club));
    }

    /// <summary>A club that joins a league replaces the last one there.</summary>
    [Fact]
    public void Managers_are_told_which_club_has_joined_their_league()
    {
        JoinLowestDivision();
        var league = FirstLeagueOfLowestDivision;
        string newClub = Club.Name;
        string lastClub = World.Clubs[league.Table[^1].ClubId].Name;
        var neighbour = World.ManagerOf(league.Table[0].ClubId);
        LetReceiveNotices(neighbour);

        Game.Send(ApiHelper.SwitchLeague(league.Id));

        var notices = World.Notices.NoticesOf(neighbour).Select(notice => notice.Message);
        Assert.Contains($"{newClub} have replaced {lastClub} in our league.", notices);
    }

    /// <summary>Turns a computer manager into a human one, because only those get notices.</summary>
    void LetReceiveNotices(Manager manager) => ChangeWorld(() => World.Managers.Edit(manager).IsComputer = false);

    /// <summary>After a club's first round in a new division, the home page welcomes it there.</summary>
    [Fact]
    public void Club_that_changes_leagues_is_not_welcomed_to_its_own_division()
    {
        JoinLowestDivision();
        Game.Send(ApiHelper.SwitchLeague(FirstLeagueOfLowestDivision.Id));

        PlayRounds(1);

        Assert.False(Game.GetDashboard().HasJoinedLeagueInMidSeason);
    }

    [Fact]
    public void Home_page_shows_the_live_match_in_the_new_league_after_a_change()
    {
        JoinLowestDivision();
        Game.Send(ApiHelper.SwitchLeague(FirstLeagueOfLowestDivision.Id));

        var match = AdvanceToMatch(round: 0);

        var shownMatch = Game.GetDashboard().CurrentOrNextMatch;
        Assert.Equal(match.Id, shownMatch.Id);
        Assert.Equal("LIVE", shownMatch.Status);
    }

    /// <summary>A club is stronger in a match for which its manager has prepared.</summary>
    [Fact]
    public void Match_preparation_also_counts_after_a_change_of_leagues()
    {
        const int BoostOfFullPreparation = 4;
        JoinLowestDivision(); // new clubs can't change leagues before that
        var oldMatch = World.Preparations.NextMatchOf(Manager)!;
        PrepareFully(oldMatch);

        Game.Send(ApiHelper.SwitchLeague(FirstLeagueOfLowestDivision.Id));

        var newMatch = World.Preparations.NextMatchOf(Manager)!;
        Assert.NotEqual(oldMatch.Id, newMatch.Id);
        Assert.Equal(BoostOfFullPreparation, World.Preparations.BoostOf(Club, newMatch));
    }

    /// <summary>Full preparation for a match earns a Glintcoin, and still counts in another league.</summary>
    [Fact]
    public void Match_preparation_is_not_rewarded_again_after_a_change_of_leagues()
    {
        JoinLowestDivision();
        int glintcoinsBefore = Manager.Glintcoins;
        PrepareFully(World.Preparations.NextMatchOf(Manager)!);
        Assert.Equal(glintcoinsBefore + 1, Manager.Glintcoins);

        Game.Send(ApiHelper.SwitchLeague(FirstLeagueOfLowestDivision.Id));
        PrepareALittleMore();

        Assert.Equal(glintcoinsBefore + 1, Manager.Glintcoins);
    }

    /// <summary>Five-over matches are part of the preparation, too.</summary>
    void PrepareALittleMore() => ChangeWorld(() => World.Actions.Record(Manager, Actions.FiveOverMatch));

    /// <summary>
    /// Does all that counts as preparation for a match: training, a line-up and two five-over matches.
    /// </summary>
    void PrepareFully(ClubMatch match) =>
        ChangeWorld(() =>
        {
            World.Trainings.Train(Club, match.Id, FocusArea.Find(7)!, World.PlayersOf(Club)[0], 7);
            World.Preparations.OnDefaultLineupSaved(Manager);
            World.Actions.Record(Manager, Actions.FiveOverMatch);
            World.Actions.Record(Manager, Actions.FiveOverMatch);
        });

    /// <summary>
    /// Without this warning, two friends who each want to join the other's league might swap places and miss each
    /// other.
    /// </summary>
    [Fact]
    public void League_change_warns_about_a_friend_who_would_stay_behind()
    {
        JoinLowestDivision();
        var friend = BefriendManagerInSameLeague();

        var page = Game.Send(ApiHelper.GetLeaguePage($"{FirstLeagueOfLowestDivision.Id}"));

        Assert.EndsWith($"We can do this once a season. {friend.Name} would stay behind.", page.LeagueSwitchText);
    }

    Manager BefriendManagerInSameLeague()
    {
        var manager = Manager;
        var league = World.Leagues[Club.LeagueId];
        var friend = World.ManagerOf(league.Table.Find(standing => standing.ClubId != Club.Id)!.ClubId);
        ChangeWorld(() =>
        {
            World.Managers.Edit(friend).IsComputer = false;
            World.Friendships.Follow(friend, manager);
            World.Friendships.Follow(manager, friend);
        });
        return friend;
    }

    /// <summary>
    /// Human managers keep their places, unless one of them agrees to swap. Each can change leagues once a season.
    /// </summary>
    [Fact]
    public void Joining_a_full_league_asks_the_last_manager_who_can_still_swap()
    {
        JoinLowestDivision();
        var league = FirstLeagueOfLowestDivision;
        var managers = FillWithHumanManagers(league);
        // the last manager can't swap any more, so the one above is asked
        MarkAsSwitched(managers[^1]);

        var response = Game.Send(ApiHelper.SwitchLeague(league.Id));

        Assert.Equal($"We've asked {managers[^2].Name}.", response.Message);
    }

    /// <summary>Otherwise, nobody could join a friend in a strong league that is full.</summary>
    [Fact]
    public void Managers_of_strong_clubs_can_be_asked_to_swap_into_a_weak_league()
    {
        JoinLowestDivision();
        var league = FirstLeagueOfLowestDivision;
        var lastManager = FillWithHumanManagers(league)[^1];
        ChangeWorld(() => World.PlayersOf(World.Clubs[lastManager.ClubId]).ForEach(Improve));

        Game.ExpectSuccess(ApiHelper.SwitchLeague(league.Id));

        Assert.Single(World.LeagueSwapRequests.ReceivedBy(lastManager));

        void Improve(Cricketer player) => World.Cricketers.Edit(player).ScaleSkills(2);
    }

    /// <summary>
    /// A club that joins a full league swaps places with another. Each club can only change leagues once a season.
    /// </summary>
    [Fact]
    public void Full_league_can_not_be_joined_if_all_its_managers_have_changed_leagues()
    {
        JoinLowestDivision();
        var league = FirstLeagueOfLowestDivision;
        FillWithHumanManagers(league).ForEach(MarkAsSwitched);

        var response = Game.Send(ApiHelper.SwitchLeague(league.Id));

        Assert.StartsWith("Everybody in", response.Message);
    }

    /// <summary>Turns all managers of a league into human ones, and returns them in the order of its table.</summary>
    List<Manager> FillWithHumanManagers(ClubLeague league)
    {
        var managers = league.Table.ConvertAll(standing => World.ManagerOf(standing.ClubId));
        ChangeWorld(() => managers.ForEach(manager => World.Managers.Edit(manager).IsComputer = false));
        return managers;
    }

    /// <summary>Marks a manager's club as one that has changed leagues this season.</summary>
    void MarkAsSwitched(Manager manager)
    {
        var club = World.Clubs[manager.ClubId];
        ChangeWorld(() => World.Clubs.Edit(club).LastSwitchSeason = World.Leagues[club.LeagueId].Season);
    }

    /// <summary>A club that changes leagues during a match leaves its points to the club that takes its place.</summary>
    [Fact]
    public void Win_counts_for_the_old_place_of_a_club_that_changes_leagues_during_the_match()
    {
        const string OneWin = "W";
        var oldPlace = JoinLowestDivision().StandingOf(Club.Id);

        WinMatchAndChangeLeaguesDuringIt();

        Assert.NotEqual(Club.Id, oldPlace.ClubId);
        Assert.Equal(OneWin, oldPlace.Form);
    }

    /// <summary>The club that takes the place during the match doesn't play another one.</summary>
    [Fact]
    public void Each_club_has_played_one_match_after_a_round_in_which_one_has_changed_leagues()
    {
        var oldLeague = JoinLowestDivision();

        WinMatchAndChangeLeaguesDuringIt();

        Assert.All(oldLeague.Table, standing => Assert.Equal(1, standing.Played));
    }

    /// <summary>The points stay in the old league, but the club remembers that it has won.</summary>
    [Fact]
    public void Win_stays_in_the_history_of_a_club_that_changes_leagues_during_the_match()
    {
        JoinLowestDivision();

        WinMatchAndChangeLeaguesDuringIt();

        var season = World.ClubRecords.SeasonsOf(Club).Last();
        Assert.Equal(1, season.HomeWon + season.AwayWon);
        Assert.Equal(0, season.HomeTied + season.HomeLost + season.AwayTied + season.AwayLost);
    }

    /// <summary>
    /// Lets the club win its first match. During it, the club swaps places with one of another league, which soon swaps
    /// places, too.
    /// </summary>
    void WinMatchAndChangeLeaguesDuringIt()
    {
        var oldLeague = World.Leagues[Club.LeagueId];
        SetSkillsOfClub(batting: 20_000, bowling: 20_000); // so strong that it is sure to win
        AdvanceToMatch(round: 0);
        LetTwoOtherClubsTakeOver(oldLeague.StandingOf(Club.Id));
        FinishWonMatch(oldLeague);
    }

    /// <summary>Swaps a place with a club of another league, and then with one of a third league.</summary>
    void LetTwoOtherClubsTakeOver(Standing place)
    {
        SwapWithFirstClubOf(World.Pyramid.LeaguesOf(Pyramid.Divisions)[0]);
        SwapWithFirstClubOf(World.Pyramid.LeaguesOf(Pyramid.Divisions)[1]);

        void SwapWithFirstClubOf(ClubLeague league)
        {
            var newClub = World.Clubs[league.Table[0].ClubId];
            ChangeWorld(() => World.LeaguePlaces.Swap(World.Clubs[place.ClubId], newClub));
            Assert.Equal(newClub.Id, place.ClubId);
        }
    }

    /// <summary>Waits until the first round of a league is over, in which the manager's club has won.</summary>
    void FinishWonMatch(ClubLeague league)
    {
        while (league.RoundsPlayed == 0)
            AdvanceMinutes(1);
        var match = World.MatchesIn[league.Id].Find(match => match.Has(Club.Id) && match.Round == 0)!;
        Assert.Equal(Club.Id, match.WinnerId);
        Assert.Empty(TestServer.LogLines); // which would tell of errors
    }

    const int OfferedGlintcoins = 5;

    /// <summary>Lets a manager of another league ask to swap places, and returns that manager's club.</summary>
    Club ReceiveSwapRequest()
    {
        var club = World.Clubs[FirstLeagueOfLowestDivision.Table[0].ClubId];
        ChangeWorld(() => World.LeagueSwapRequests.Ask(World.ManagerOf(club.Id), Manager, OfferedGlintcoins));
        return club;
    }

    [Fact]
    public void Request_to_swap_leagues_shows_who_asks_and_what_it_would_mean()
    {
        JoinLowestDivision();
        var otherClub = ReceiveSwapRequest();

        var request = Assert.Single(Game.Send(ApiHelper.GetPendingRequests()).LeagueSwitchRequests);

        Assert.Equal(World.ManagerOf(otherClub.Id).Name, request.UserName);
        Assert.Equal(OfferedGlintcoins, request.Glintcoins);
        Assert.StartsWith($"We would take the place of {otherClub.Name}", request.Consequences);
    }

    [Fact]
    public void Manager_who_accepts_a_swap_of_leagues_receives_the_offered_glintcoins()
    {
        var ownLeague = JoinLowestDivision();
        var otherLeague = FirstLeagueOfLowestDivision;
        var otherClub = ReceiveSwapRequest();
        int glintcoinsBefore = Manager.Glintcoins;

        int requestId = Game.Send(ApiHelper.GetPendingRequests()).LeagueSwitchRequests[0].Id;
        Game.ExpectSuccess(ApiHelper.AcceptLeagueSwap(requestId));

        Assert.Equal(otherLeague.Id, Club.LeagueId);
        Assert.Equal(ownLeague.Id, otherClub.LeagueId);
        Assert.Equal(glintcoinsBefore + OfferedGlintcoins, Manager.Glintcoins);
    }

    [Fact]
    public void Request_to_swap_leagues_can_be_accepted_only_once()
    {
        JoinLowestDivision();
        ReceiveSwapRequest();
        int requestId = Game.Send(ApiHelper.GetPendingRequests()).LeagueSwitchRequests[0].Id;

        Game.ExpectSuccess(ApiHelper.AcceptLeagueSwap(requestId));

        Game.ExpectRefusal(ApiHelper.AcceptLeagueSwap(requestId), "This request is no longer open.");
    }

    [Fact]
    public void Manager_away_for_weeks_loses_the_league_place()
    {
        var league = JoinLowestDivision();

        StayAwayForThirtyDays();

        Assert.DoesNotContain(league.Table, standing => standing.ClubId == Club.Id);
        Assert.Equal(ResponseStatus.HasLostLeague, Game.Send(ApiHelper.GetLeaguePage("0")).Status);
    }

    [Fact]
    public void Manager_keeps_the_league_place_if_everybody_was_away()
    {
        var league = JoinLowestDivision();

        StayAwayForThirtyDays(haveOthersPlayed: false);

        Assert.Contains(league.Table, standing => standing.ClubId == Club.Id);
    }

    [Fact]
    public void Manager_who_has_lost_the_league_place_is_not_told_that_the_club_stays_there()
    {
        JoinLowestDivision();
        ChangeWorld(() => World.LeagueNews.NotifyStaying(Club));

        StayAwayForThirtyDays();

        Assert.Empty(GetPopups(PopupKind.LeagueChange));
        Assert.DoesNotContain(World.InboxOf[Manager.Id], notice => notice.Page == PageNames.League);
    }

    [Fact]
    public void Manager_who_has_lost_the_league_place_can_get_another_only_once()
    {
        JoinLowestDivision();
        StayAwayForThirtyDays();

        Game.ExpectSuccess(ApiHelper.ReclaimLeaguePosition());
        Game.ExpectRefusal(ApiHelper.ReclaimLeaguePosition());
    }

    /// <summary>
    /// A strong club doesn't start again in the lowest division, but it can't return directly to the first.
    /// </summary>
    [Theory, InlineData(1, 7), InlineData(20, 2)]
    public void New_league_place_after_a_long_absence_suits_the_clubs_strength(float skillFactor, int newDivision)
    {
        JoinLowestDivision();
        ScaleSkills(skillFactor);
        StayAwayForThirtyDays();

        Game.ExpectSuccess(ApiHelper.ReclaimLeaguePosition());

        Assert.Equal(newDivision, Game.Send(ApiHelper.GetLeaguePage("0")).League.DivisionId);
    }

    /// <summary>After two months on a busy server, none of the players is left whom the manager knew.</summary>
    [Fact]
    public void Squad_that_has_grown_up_during_a_long_absence_has_a_chance_in_the_lowest_division()
    {
        const int MinChance = 35;
        const long Career = PlayerDevelopment.MaxRetirementAge * Player.DaysAYear * (long)WorldClock.Day;
        JoinLowestDivision();
        StayAwayForThirtyDays();
        ChangeWorld(() =>
        {
            foreach (var player in World.PlayersOf(Club))
                World.Cricketers.Edit(player).BornAt = World.Now - Career;
            World.PlayerDevelopment.PassSeason();
        });

        Game.ExpectSuccess(ApiHelper.ReclaimLeaguePosition());

        var own = Strength.OfBest(Club, World, inMatch: true);
        var opponents = World.Leagues[Club.LeagueId].Table.FindAll(standing => standing.ClubId != Club.Id);
        double chance = opponents.Average(standing =>
            own.ChanceAgainst(Strength.Of(World.Clubs[standing.ClubId], World, inMatch: true))
        );
        Assert.InRange(chance, MinChance, 100);
    }

    /// <summary>The last clubs of each table are relegated when the season ends, a few minutes later.</summary>
    [Fact]
    public void Club_that_gets_a_place_during_the_playoffs_is_not_relegated()
    {
        JoinLowestDivision();
        ScaleSkills(20);
        StayAwayForThirtyDays();
        ChangeWorld(() =>
        {
            foreach (var league in World.Leagues.Where(league => !league.IsOfNewcomers))
                World.Leagues.Edit(league).RoundsPlayed = league.Rounds;
        });

        Game.ExpectSuccess(ApiHelper.ReclaimLeaguePosition());

        Assert.DoesNotContain(Club, World.Pyramid.Moves().ConvertAll(move => move.Falls));
    }

    /// <summary>Otherwise, a newcomer who has bought good players would win nearly every match in Division VIII.</summary>
    [Theory, InlineData(.5f, false), InlineData(2, true)]
    public void Strong_newcomer_meets_stronger_opponents_in_Division_VIII(float skillFactor, bool areStronger)
    {
        // between the averages of both cases, which are about 2.1 and 2.9 stars
        const float StarsBetween = 2.4f;
        ScaleSkills(skillFactor);
        WinLeagueOfNewcomers(Qualifiers.EntryLevel);

        Assert.Equal(areStronger, AverageStarsOfOpponents > StarsBetween);
    }

    /// <summary>The leagues of Division VII aren't equally strong, and everybody joins the one that suits them.</summary>
    [Theory, InlineData(1, false), InlineData(2, true)]
    public void Strong_newcomer_joins_a_strong_league_of_Division_VII(float skillFactor, bool isStrong)
    {
        ScaleSkills(skillFactor);
        WinLeagueOfNewcomers(Qualifiers.SecondLevel);

        Assert.Equal(isStrong, AverageStarsOfOpponents > Pyramid.GetStars(Pyramid.Divisions));
    }

    /// <summary>The usual stars of the players in the other clubs of the manager's league.</summary>
    float AverageStarsOfOpponents =>
        World
            .Leagues[Club.LeagueId]
            .Table.Where(standing => standing.ClubId != Club.Id)
            .Average(standing => Strength.Of(World.Clubs[standing.ClubId], World).Total / Strength.PerStar);

    /// <summary>Lets the club come first in a league that is over, and waits until it has joined the next one.</summary>
    void WinLeagueOfNewcomers(int level)
    {
        var league = World.Leagues.Edit(World.Leagues[Club.LeagueId]);
        league.Level = level;
        league.StartsAt = World.Now - league.Rounds * WorldClock.Day;
        SkipAllRounds(league);
        MoveClubTo(1);
        AdvanceMinutes(1);
    }

    /// <summary>Lets a new season begin after the manager hasn't played for thirty days.</summary>
    /// <param name="haveOthersPlayed">Whether somebody else has played on these days.</param>
    void StayAwayForThirtyDays(bool haveOthersPlayed = true)
    {
        const int DaysAway = 30;
        ChangeWorld(() =>
        {
            World.Managers.Edit(Manager).Logins.LastDay = World.Clock.Today - DaysAway;
            if (haveOthersPlayed)
                Manager.Logins.LastActiveDay = World.ActiveDays.Today - DaysAway;
            World.Seasons.Run();
        });
    }
}
