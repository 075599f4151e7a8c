namespace Vantrel.Server.Tests;

/// <summary>What tournaments offer to a manager, and what they bring him.</summary>
public sealed partial class TournamentTests : ManagerTests
{
    static readonly TimeSpan day = TimeSpan.FromMinutes(15);

    Club Club => Own;
    Tournaments Kind => World.MatchKinds.Find<Tournaments>();

    /// <summary>He has come into the pyramid, and has what he needs.</summary>
    void Arrive(int division = Pyramid.Divisions)
    {
        if (Club.LeagueId == 0) World.Pyramid.TakeIn(Club);
        else World.LeaguePlaces.Swap(Club, World.LeaguePlaces.Free(World.Pyramid.Of(Pyramid.Divisions)[0])[0]);
        World.Leagues.Change(World.Leagues[Club.LeagueId]).Division = division;
        (World.Managers.Change(Manager).Reputation, Manager.Glintcoins) = (1000, 100);
        World.Commit();
    }

    RewardedTournamentCard Card(string title) => Game.Ask(ApiHelper.GetTournamentListData()).TournamentCards.Single(card => card.TournamentTitle == title);

    Cup Join(string title) => World.Cups[Game.Ask(ApiHelper.RegisterInRewardedTournament(Card(title).RewardedTournamentId)).RewardedTournamentId];

    void PlayOut(Cup cup)
    {
        for (int days = 0; days < 8 && !cup.IsOver; days++) Ground.Play(day);
        Assert.True(cup.IsOver);
    }

    [Fact]
    public void Each_is_for_some_divisions_and_one_plays_in_one_at_a_time()
    {
        Assert.Equal("The tournament opens at manager level 6.", Card("Rookie Cup").ReasonForNotJoiningTournament);
        Arrive(division: 4);
        Assert.Contains("Divisions V and VI", Card("Rising Cup").LockDescription);
        Assert.Equal("ERROR", Game.Ask(ApiHelper.RegisterInRewardedTournament(Card("Rising Cup").RewardedTournamentId)).Status);
        Assert.Equal(100, Manager.Glintcoins);

        var cup = Join("Masters Cup");
        Assert.Equal(94, Manager.Glintcoins);
        Assert.True(Card("Masters Cup").IsUserAlreadyRegistered);
        Assert.Equal("ERROR", Game.Ask(ApiHelper.RegisterInRewardedTournament(cup.Id)).Status);
        Assert.Equal(94, Manager.Glintcoins);

        // until the draw he can change his mind
        Assert.StartsWith("We leave the Masters Cup", Card("Legends Cup").Title);
        var other = Join("Legends Cup");
        Assert.Equal((91, 0), (Manager.Glintcoins, World.EntriesIn[cup.Id].Count));
        while (other.IsOpen) Ground.Play(day / 24);
        Assert.Contains("One tournament at a time", Card("Masters Cup").ReasonForNotJoiningTournament);
        Assert.Equal("ERROR", Game.Ask(ApiHelper.RegisterInRewardedTournament(Card("Masters Cup").RewardedTournamentId)).Status);
    }

    [Fact]
    public void A_manager_with_experience_plays_in_them_beside_the_qualifiers()
    {
        (World.Managers.Change(Manager).Reputation, Manager.Glintcoins) = (Reputations.PointsOf(6), 100);
        World.Commit();
        Assert.Equal(1, World.Leagues[Club.LeagueId].Level);
        var cup = Join("Rookie Cup");
        PlayOut(cup);
        Assert.Equal(0, cup.DaysWaited);
        Assert.InRange(CupRounds.PlaceOf(cup, World.CupRounds.EntryOf(cup, Club)!), 1, 5);
    }

    [Fact]
    public void A_round_never_begins_while_a_club_that_has_come_up_from_the_qualifiers_plays_in_its_league()
    {
        World.Clubs.Change(Club).LeagueId = 0;
        World.Applications.Add(new() { ClubId = Club.Id, Level = 2, At = World.Now });
        (World.Managers.Change(Manager).Reputation, Manager.Glintcoins) = (Reputations.PointsOf(6), 100);
        World.Commit();
        Ground.Play(day / 24);
        Assert.Equal(2, World.Leagues[Club.LeagueId].Level);

        Assert.Contains("VIII", Card("Rookie Cup").Description);
        var cup = Join("Rookie Cup");
        PlayOut(cup);
        Assert.InRange(CupRounds.PlaceOf(cup, World.CupRounds.EntryOf(cup, Club)!), 1, 5);
        // it never plays twice at once
        var begins = World.MatchesOf(Club.Id).Where(match => match.LeagueId == 0 || match.LeagueId == Club.LeagueId)
            .Select(match => match.StartsAt).Order().ToList();
        Assert.All(begins.Zip(begins.Skip(1)), pair => Assert.True(pair.Second - pair.First >= ClubLeague.MatchLength));
    }

    /// <param name="setsLineup">Or he looks at the match itself.</param>
    [Theory]
    [InlineData(true, false), InlineData(false, false), InlineData(false, true)]
    public void Who_sees_his_first_match_of_a_cup_needn_t_be_told_of_it(bool setsLineup, bool isOn)
    {
        Arrive();
        var cup = Join("Rookie Cup");
        while (cup.IsOpen) Ground.Play(day / 24);
        var draw = World.Notices.Of(Manager).Find(notice => notice.Message.StartsWith("We begin the Rookie Cup"))!;
        Assert.Equal(draw.Id, Game.Ask(ApiHelper.RefreshDashboard()).CurrentUserData.UrgentUniversalNotification.Id);
        if (isOn) Ground.Play(day / 2);
        if (setsLineup) Game.Ask(ApiHelper.MatchSetOrder(draw.PageId));
        else Game.Ask(ApiHelper.MatchView(draw.PageId, 0));
        Assert.True(draw.IsRead);
        Assert.NotEqual(draw.Id, Game.Ask(ApiHelper.RefreshDashboard()).CurrentUserData.UrgentUniversalNotification.Id);
    }

    [Fact]
    public void Whoever_has_lost_finds_the_cup_for_which_others_still_play()
    {
        Arrive();
        var cup = Join("Rookie Cup");
        while (cup.IsOpen) Ground.Play(day / 24);
        Assert.Equal(-1, Game.Ask(ApiHelper.GetTournamentListData()).LostTournamentId);
        World.CupEntries.Change(World.CupRounds.EntryOf(cup, Club)!).LostIn = 0;
        World.Commit();
        var list = Game.Ask(ApiHelper.GetTournamentListData());
        Assert.Equal((cup.Id, "The Rookie Cup that we lost has reached its quarter-final"), (list.LostTournamentId, list.LostTournamentText));
    }

    [Fact]
    public void When_one_is_full_another_opens_beside_it()
    {
        var managers = World.Clubs.Where(club => World.Leagues.Find(club.LeagueId)?.Division == 7).Take(Tournaments.Clubs + 1)
            .Select(club => World.Managers[club.ManagerId]).ToList();
        foreach (var manager in managers) (World.Managers.Change(manager).IsComputer, manager.Glintcoins, manager.Reputation) = (false, 10, 1000);
        var full = World.CupRounds.Open(Kind);
        foreach (var manager in managers[..^1]) World.CupRounds.Enter(full, manager);
        // his page still shows the one that has just been filled
        Assert.Throws<Refusal>(() => World.CupRounds.Enter(full, managers[^1]));
        Assert.EndsWith("All places are taken.", Game.Ask(ApiHelper.RewardedTournamentOverview(full.Id)).HeaderCustomText);
        World.CupRounds.Enter(World.CupRounds.Open(Kind), managers[^1]);
        World.Commit();
        var cups = World.CupsOf[(Tournaments.Kind, 0)].TakeLast(2).ToList();
        Assert.Equal([Tournaments.Clubs, 1], cups.ConvertAll(cup => World.EntriesIn[cup.Id].Count));
        while (cups[1].IsOpen) Ground.Play(day / 24);
        Assert.All(cups, cup => Assert.Equal(4, World.TiesIn[(cup.Id, 0)].Count));
        foreach (var manager in managers) World.Managers.Change(manager).IsComputer = true;
        World.Commit();
    }

    [Fact]
    public void A_season_allows_only_so_much_money_but_special_cups_stay_open()
    {
        Arrive();
        World.Bank.Pay(Club, 490_000, MoneyKind.Tournaments, "Won before");
        World.Commit();
        Assert.Equal("We can still win 10K this season", Card("Rookie Cup").Title);
        var cup = Join("Rookie Cup");
        PlayOut(cup);
        Assert.Equal(500_000, Kind.WonBy(Club));
        Assert.Contains("a season allows no more", Card("Rookie Cup").ReasonForNotJoiningTournament);

        var special = Join("Coach Cup");
        int before = World.CoachCards.Of(Manager).Count;
        PlayOut(special);
        Assert.True(World.CoachCards.Of(Manager).Count > before);
        // whoever comes far opens them as a kit, all others read of them
        Assert.True(World.Notices.Of(Manager).Exists(notice => notice.Message.Contains("coach card"))
            ^ Game.Ask(ApiHelper.GetUniversalPopupDetails()).PopupList.Exists(popup => popup.Message.Contains("coach card")
                && popup.TournamentData.ChestReward.PccRewards.Count > 0));
        Assert.Equal(500_000, Kind.WonBy(Club));
        Assert.Contains(Game.Ask(ApiHelper.GetSpecialTournamentLeaderboardData("")).Leaderboard1, row => row.Team.Id == Club.Id);
    }

    [Fact]
    public void Nobody_waits_half_a_season_for_the_special_cup_that_he_enters()
    {
        Arrive();
        // the last Coach Cup of this season has been drawn
        while (World.Now - World.Calendar.SeasonStart < 9.5 * WorldClock.Day) Ground.Play(day / 2);
        Assert.StartsWith("The Coach Cup opens in 2 hours", Card("Coach Cup").ReasonForNotJoiningTournament);
        Assert.InRange(Join("Jersey Cup").DrawnAt, World.Now, World.Now + WorldClock.Day);
    }

    [Fact]
    public void Whoever_has_been_at_the_cups_neednt_be_told_of_them()
    {
        string[] cups = [NewsKind.Tournaments, NewsKind.SpecialTournament, NewsKind.ChallengerCup];
        foreach (string cup in cups) World.Popups.Introduce(Manager, cup);
        World.Commit();
        Assert.Equal(cups, Told());
        Manager.News.Introduced.Remove(NewsKind.SpecialTournament);
        Game.Ask(ApiHelper.GetTournamentListData());
        World.Popups.Introduce(Manager, NewsKind.SpecialTournament);
        World.Commit();
        Assert.Equal([NewsKind.ChallengerCup], Told());

        IEnumerable<string> Told() => Game.Ask(ApiHelper.GetUniversalPopupDetails()).PopupList.Select(popup => popup.Type).Intersect(cups);
    }

    [Fact]
    public void A_round_waits_while_the_manager_plays_in_his_league()
    {
        Arrive();
        var cup = Join("Rookie Cup");
        long hour = World.CupRounds.StartOf(cup, 0);
        var playoff = World.Matches.Add(new()
        {
            LeagueId = Club.LeagueId, Round = 18, Season = World.Calendar.Season, StartsAt = hour, HomeId = Club.Id, AwayId = World.Clubs.First().Id,
        });
        World.Commit();
        while (cup.IsOpen) Ground.Play(day / 24);
        Assert.Equal((1, 0), (cup.DaysWaited, World.TiesIn[(cup.Id, 0)].Count));
        World.Matches.Remove(playoff);
        World.Commit();
        PlayOut(cup);
        Assert.All(World.TiesIn[(cup.Id, 0)], tie => Assert.Equal(hour + WorldClock.Day, tie.StartsAt));

        // it was then, whatever a later round has waited for
        Change(() => World.Cups.Change(cup).DaysWaited++);
        Assert.Equal(hour + WorldClock.Day, World.CupRounds.StartOf(cup, 0));
    }

    [Fact]
    public void A_round_also_waits_for_the_final_that_the_manager_can_still_reach()
    {
        Arrive();
        var cup = Join("Rookie Cup");
        Change(() =>
        {
            var league = World.Leagues.Change(World.Leagues[Club.LeagueId]);
            var own = league.StandingOf(Club.Id);
            league.Table.Remove(own);
            league.Table.Insert(0, own);
            league.RoundsPlayed = league.Rounds;
            league.StartsAt += World.CupRounds.StartOf(cup, 0) - league.StartOf(league.AllRounds - 1);
            World.Playoffs.Plan(league);
        });
        // its page knows it before the draw, and the manager hears it once
        var (page, moment) = (Page(), World.CupRounds.StartOf(cup, 0));
        while (cup.IsOpen) Ground.Play(day / 24);
        Assert.Equal((1, moment), (cup.DaysWaited, World.CupRounds.StartOf(cup, 0)));
        Assert.All([page, Page()], told => Assert.Equal("It waits for the playoffs", told.TournamentDescription));
        Assert.Equal(page.QuarterFinalsTime, Page().QuarterFinalsTime);
        Assert.Single(World.Notices.Of(Manager), notice => notice.Message == "The quarter-final of the Rookie Cup waits for the playoffs.");

        RewardedTournamentStructure Page() => Game.Ask(ApiHelper.RewardedTournamentFinals(cup.Id));
    }

    [Fact]
    public void A_round_that_has_begun_keeps_its_hour_when_a_later_one_waits()
    {
        Arrive();
        var cup = Join("Rookie Cup");
        while (cup.IsOpen || World.TiesIn[(cup.Id, 0)].Count == 0) Ground.Play(day / 24);
        var (first, next) = (World.CupRounds.StartOf(cup, 0), World.CupRounds.StartOf(cup, 1));
        Change(() => World.Cups.Change(cup).DaysWaited++);
        Assert.Equal((first, next + WorldClock.Day), (World.CupRounds.StartOf(cup, 0), World.CupRounds.StartOf(cup, 1)));
    }

    [Fact]
    public void Whoever_has_lost_his_place_before_the_draw_gets_his_fee_back()
    {
        Arrive();
        var cup = Join("Rookie Cup");
        Assert.Equal(98, Manager.Glintcoins);
        World.LeaguePlaces.Replace(Club, World.ComputerClubs.Find(1, stars: 1.5f)[0]);
        World.Commit();
        for (long draw = cup.DrawnAt; World.Now <= draw;) Ground.Play(day / 24);
        Assert.Equal((100, true), (Manager.Glintcoins, cup.IsOpen));
        Assert.Empty(World.EntriesIn[cup.Id]);
        Assert.Contains(World.Notices.Of(Manager), notice => notice.Message.EndsWith("You have your 2 Glintcoins back."));
    }

    [Fact]
    public void Whoever_leads_the_boards_of_the_special_cups_at_the_end_of_a_season_gets_a_jersey()
    {
        Arrive();
        var cup = Join("Coach Cup");
        PlayOut(cup);
        World.CupEntries.Change(World.CupRounds.EntryOf(cup, Club)!).Runs = 5000;
        World.Commit();
        Assert.Equal("5,000", Game.Ask(ApiHelper.GetSpecialTournamentLeaderboardData("")).Leaderboard1[0].Value);
        int before = Manager.Scouting.Of(3).Shirts;
        for (int season = World.Calendar.Season; season == World.Calendar.Season;) Ground.Play(day);
        Assert.InRange(Manager.Scouting.Of(3).Shirts, before + 1, before + 2);
        Assert.Contains(World.Notices.Of(Manager), notice => notice.Message.StartsWith("No club made more runs"));
        Assert.Empty(Game.Ask(ApiHelper.GetSpecialTournamentLeaderboardData("")).Leaderboard1);
    }

    [Fact]
    public void What_is_made_in_a_special_cup_counts_for_the_season_in_which_it_is_made()
    {
        Arrive();
        while (World.Now < World.Seasons.End - 2 * WorldClock.Day) Ground.Play(day / 2);
        // a round waits while somebody plays for the cup of his league, as the last of a table never does
        var last = World.Pyramid.Of(Pyramid.Divisions).First(league => league.Id != Club.LeagueId).Table[^1];
        Change(() => World.LeaguePlaces.Swap(Club, World.Clubs[last.ClubId]));
        var cup = Join("Jersey Cup");
        PlayOut(cup);
        var (before, since) = (World.Calendar.Season - 1, World.Calendar.SeasonStart);
        var matches = Enumerable.Range(0, cup.Rounds).SelectMany(round => World.TiesIn[(cup.Id, round)]).SelectMany(tie => World.MatchesOfTie[tie.Id]).ToList();
        Assert.Equal((before, true, true), (cup.Season, matches.Exists(match => match.StartsAt < since), matches.Exists(match => match.StartsAt > since)));

        var made = from match in matches
                   where match.StartsAt > since
                   from clubId in new[] { match.HomeId, match.AwayId }
                   group match.ScoreOf(clubId).Runs by clubId into runs
                   select (runs.Key, runs.Sum());
        Assert.Equal(made.ToHashSet(), World.SpecialTournaments.Runs.Select(row => (row.Club.Id, row.Total)).ToHashSet());
    }
}
