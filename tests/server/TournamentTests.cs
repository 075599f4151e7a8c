namespace Vantrel.Server.Tests;

/// <summary>What tournaments offer to a manager, and what they bring him.</summary>
public sealed class TournamentTests : ManagerTests
{
    static readonly TimeSpan day = TimeSpan.FromMinutes(15);

    Club Club => World.Clubs[Manager.ClubId];
    Tournaments Kind => World.MatchKinds.Find<Tournaments>(Tournaments.Kind);

    /// <summary>He has come into the pyramid, and has what he needs.</summary>
    void Arrive(int division = Pyramid.Divisions)
    {
        if (Club.LeagueId != 0) World.Clubs.Change(Club).LeagueId = 0;
        World.Pyramid.TakeIn(Club);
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
        Assert.Contains("Division VI and V", Card("Rising Cup").LockDescription);
        Assert.Equal("ERROR", Game.Ask(ApiHelper.RegisterInRewardedTournament(Card("Rising Cup").RewardedTournamentId)).Status);
        Assert.Equal(100, Manager.Glintcoins);

        var cup = Join("Masters Cup");
        Assert.Equal(94, Manager.Glintcoins);
        Assert.True(Card("Masters Cup").IsUserAlreadyRegistered);
        Assert.Contains("One tournament at a time", Card("Legends Cup").ReasonForNotJoiningTournament);
        Assert.Equal("ERROR", Game.Ask(ApiHelper.RegisterInRewardedTournament(cup.Id)).Status);
        Assert.Equal(94, Manager.Glintcoins);
    }

    [Fact]
    public void Whoever_is_asked_comes_along_and_the_place_in_the_end_is_paid_and_told()
    {
        Arrive();
        var cup = Join("Rookie Cup");
        var asked = Game.Ask(ApiHelper.GetRewardedTournamentInvitePeopleData(cup.Id, 0)).InviteesList;
        Assert.NotEmpty(asked);
        foreach (var manager in asked) Game.Ask(ApiHelper.InviteFriendToRewardedTournament(-1, manager.Id, "from_team_page"));
        int came = World.EntriesIn[cup.Id].Count - 1;
        Assert.InRange(came, 1, asked.Count);
        Assert.Equal("ERROR", Game.Ask(ApiHelper.InviteFriendToRewardedTournament(cup.Id, asked[0].Id, "")).Status);

        while (cup.IsOpen) Ground.Play(day / 24);
        Assert.Equal(Tournaments.Clubs, World.EntriesIn[cup.Id].Count);
        var tree = Game.Ask(ApiHelper.RewardedTournamentFinals(cup.Id));
        Assert.Equal((2, 2), (tree.TournamentStageNumber, tree.UserStageNumber));
        Assert.True(tree.CurrentlyPlayingMatch.IsOf(Club.Id));
        Assert.Equal(11, Game.Ask(ApiHelper.GetMyTeamRewardedTourney(cup.Id)).PlayersData.Count);

        PlayOut(cup);
        int place = CupRounds.PlaceOf(cup, World.CupRounds.EntryOf(cup, Club)!);
        int prize = place switch { 1 => 150_000, 2 => 75_000, 3 => 37_500, _ => 15_000 };
        var list = Game.Ask(ApiHelper.GetTournamentListData());
        Assert.Equal((prize, 500_000), (list.CurrentSeasonTotalAmountWon, list.SeasonCashLimit));
        Assert.Contains(World.Notices.Of(Manager), notice => notice.Message.Contains("Rookie Cup"));
        Assert.Equal(place <= 3, Game.Ask(ApiHelper.GetUniversalPopupDetails())
            .PopupList.Exists(popup => popup.Type == NewsKind.CupEnd && popup.TournamentData.RewardsData.Finance == prize));
        Assert.Equal(place == 1, Game.Ask(ApiHelper.TeamPageUrl(Club.Id)).OtherTrophiesData.Contains("rookie_cup"));
        Assert.Contains(Game.Ask(ApiHelper.TeamPageUrl(cup.WinnerId)).OtherTrophiesData, code => code == "rookie_cup");
    }

    [Fact]
    public void When_one_is_full_another_opens_beside_it()
    {
        var managers = World.Clubs.Where(club => World.Leagues.Find(club.LeagueId)?.Division == 7).Take(Tournaments.Clubs + 1)
            .Select(club => World.Managers[club.ManagerId]).ToList();
        foreach (var manager in managers) (World.Managers.Change(manager).IsComputer, manager.Glintcoins, manager.Reputation) = (false, 10, 1000);
        foreach (var manager in managers) World.CupRounds.Enter(World.CupRounds.Open(Kind), manager);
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
        World.Bank.Pay(Club, 490_000, Bank.Tournaments, "Won before");
        World.Commit();
        var cup = Join("Rookie Cup");
        PlayOut(cup);
        Assert.Equal(500_000, Kind.WonBy(Club));
        Assert.Contains("a season allows no more", Card("Rookie Cup").ReasonForNotJoiningTournament);

        var special = Join("Coach Cup");
        int before = World.CoachCards.Of(Manager).Count;
        PlayOut(special);
        Assert.True(World.CoachCards.Of(Manager).Count > before);
        Assert.Equal(500_000, Kind.WonBy(Club));
        Assert.Contains(Game.Ask(ApiHelper.GetSpecialTournamentLeaderboardData("")).Leaderboard1, row => row.Team.Id == Club.Id);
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
    }
}
