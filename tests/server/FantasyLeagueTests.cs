namespace Vantrel.Server.Tests;

/// <summary>Tests a world cup from its draw to its final, and the fantasy league that belongs to it.</summary>
public sealed class FantasyLeagueTests : ManagerTests
{
    static readonly TimeSpan hour = TimeSpan.FromMinutes(15) / 24;

    FantasyLeagueData Days => Game.Send(ApiHelper.GetFantasyMatchDays());

    Cup Cup => World.FantasyLeague.Cup!;

    /// <summary>
    /// Advances the world until players can be chosen for another match day, or until the cup is over.
    /// </summary>
    /// <returns>The ID of the latest match day.</returns>
    int NextDay()
    {
        int before = Days.MatchDayIds.Count;
        for (
            int hours = 0;
            hours < 24 * 4 && Days.MatchDayIds.Count == before && World.FantasyLeague.Cup is not { IsOver: true };
            hours++
        )
            TestServer.Advance(hour);
        return Days.MatchDayIds[^1];
    }

    /// <summary>The IDs of the three best players in the given role from each club that has a match that day.</summary>
    List<int> BestPlayers(int day, string kind) =>
        [
            .. Game.Send(ApiHelper.GetFantasyMatches(day))
                .Teams.Skip(1)
                .SelectMany(club =>
                    Game.Send(ApiHelper.GetFantasyLeagueTeamPlayers(club.Id, day))
                        .Players.Where(one => one.Role == kind)
                        .Take(3)
                )
                .Select(one => one.Id),
        ];

    string Choose(int day, IEnumerable<int> players) =>
        Game.Send(ApiHelper.ChooseFantasyPlayers(day, [.. players])).Status!;

    [Fact]
    public void Manager_can_cheer_for_only_one_side_of_a_match()
    {
        NextDay();
        var match = World.TiesIn[(Cup.Id, 0)].SelectMany(tie => World.MatchesOfTie[tie.Id]).First();
        var before = Page();
        Assert.True(before is { CanCheer: true, CheeredTeamId: 0 });
        Assert.Equal("ERROR", Cheer(Manager.ClubId));
        Assert.Equal([ResponseStatus.Success, "ERROR"], new[] { Cheer(match.AwayId), Cheer(match.HomeId) });
        var after = Page();
        Assert.Equal(
            (false, match.AwayId, before.HomeTeamCheerCount, before.AwayTeamCheerCount + 1),
            (after.CanCheer, after.CheeredTeamId, after.HomeTeamCheerCount, after.AwayTeamCheerCount)
        );
        NextDay();
        Assert.Empty(World.CheerTable);

        MatchViewPage Page() => Game.Send(ApiHelper.GetMatch(match.Id));
        string Cheer(int club) => Game.Send(ApiHelper.SendCheer(club, match.Id)).Status!;
    }

    [Fact]
    public void Fantasy_league_scores_and_pays_a_manager_for_the_chosen_players()
    {
        World.Managers.Edit(Manager).Glintcoins = 100;
        World.Commit();
        int day = NextDay();
        Assert.Equal(WorldCup.ClubCount, World.EntriesIn[Cup.Id].Count);
        Assert.All(World.EntriesIn[Cup.Id], entry =>
            Assert.InRange(World.Leagues[World.Clubs[entry.ClubId].LeagueId].Division, 1, 2)
        );

        var batsmen = BestPlayers(day, "BATSMAN");
        var bowlers = BestPlayers(day, "BOWLER");
        // club ID 0 requests the players of all clubs in a single list, the best first
        var best = Game.Send(ApiHelper.GetFantasyLeagueTeamPlayers(0, day)).Players;
        Assert.Equal(
            (batsmen.Max(BattingOf), bowlers.Max(BowlingOf)),
            (BattingOf(best[0].Id), BowlingOf(best.Find(one => one.Role == "BOWLER")!.Id))
        );
        Assert.Equal("ERROR", Choose(day, batsmen.Take(7)));
        Assert.Equal("ERROR", Choose(day, bowlers.Take(6)));
        int absent = OwnClub.PlayerIds[0];
        Assert.StartsWith(
            $"{World.Cricketers[absent].Name} isn't playing",
            Game.Send(ApiHelper.ChooseFantasyPlayers(day, [batsmen[0], absent])).GetErrorMessage()
        );
        Assert.Equal(ResponseStatus.Success, Choose(day, batsmen.Take(6).Concat(bowlers.Take(5))));
        Assert.Equal(ResponseStatus.Success, Game.Send(ApiHelper.SelectFantasyLeagueCaptain(day, bowlers[0])).Status);
        Assert.Equal(ResponseStatus.Success, Game.Send(ApiHelper.JoinFantasyGroup(day)).Status);
        Assert.Equal("ERROR", Game.Send(ApiHelper.JoinFantasyGroup(day)).Status);
        Assert.Contains(Game.Send(ApiHelper.GetFantasyLeagueLeaderboardData(day)).GroupLeaderboard.Leaders, one =>
            one.User.TeamId == Manager.ClubId
        );
        Assert.Equal(95, Manager.Glintcoins);

        // while matches are live, the squad and the leaderboard show the same points so far
        while (Matches().All(match => match.Status == MatchStatus.Future))
            TestServer.Advance(hour / 4);
        TestServer.Advance(TimeSpan.FromMinutes(3));
        Assert.Contains(Matches(), match => match.Status == MatchStatus.Live);
        int points = Game.Send(ApiHelper.GetFantasySquad(day)).Players.Sum(one => one.PointsAchieved);
        Assert.InRange(points, 50, 1000);
        Assert.Contains(Game.Send(ApiHelper.GetFantasyLeagueLeaderboardData(day)).GroupLeaderboard.Leaders, one =>
            one.User.TeamId == Manager.ClubId && one.Points == points
        );

        int next = NextDay();
        Assert.Equal("ERROR", Choose(day, batsmen.Take(1)));
        // for the next match day, the server proposes the same players, except those whose clubs are out of the cup
        var proposed = Game.Send(ApiHelper.GetFantasySquad(next)).ProposedPlayers.ConvertAll(one => one.Id);
        Assert.NotEmpty(proposed);
        Assert.Empty(proposed.Except(batsmen.Take(6)).Except(bowlers.Take(5)));
        Assert.Equal(ResponseStatus.Success, Choose(next, proposed));
        Assert.Equal(bowlers[0], World.FantasyLeague.Of(Manager, World.FantasyDays[next])!.CaptainId);
        var squad = Game.Send(ApiHelper.GetFantasySquad(day));
        var own = World.FantasyLeague.Of(Manager, World.FantasyDays[day])!;
        Assert.Equal(11, squad.Players.Count);
        Assert.Equal(
            2 * own.Players.Find(one => one.PlayerId == bowlers[0])!.Points,
            squad.Players.Single(one => one.Id == squad.CaptainId).PointsAchieved
        );

        // each chosen batsman who has played earned at least one point for each run on the scorecard
        var played = Matches()
            .Select(World.ClubMatches.ScorecardOf)
            .SelectMany(card => card!.First.BattingScoreCard.Concat(card.Second.BattingScoreCard))
            .ToDictionary(one => one.PlayerId, one => one.RunsScored);
        Assert.All(own.Players.Where(one => one.IsBatsman), one =>
            Assert.InRange(one.Points, played.GetValueOrDefault(one.PlayerId), 300)
        );
        Assert.True(own.Players.Sum(one => one.Points) > 100);

        var boards = Game.Send(ApiHelper.GetFantasyLeagueLeaderboardData(day));
        Assert.Equal(1 + FantasyPrizes.ComputersPerGroup, boards.GroupLeaderboard.Leaders.Count);
        int rank = boards.GroupLeaderboard.UserRank;
        Assert.Equal(squad.Players.Sum(one => one.PointsAchieved), boards.GroupLeaderboard.Leaders[rank - 1].Points);
        Assert.Equal(95 + FantasyPrizes.PrizeOf(rank, 6), Manager.Glintcoins);
        // the prizes add up to the group's fees, except for a remainder that can't be divided
        int won = World.FantasySquadsOf[day].Where(squad => squad.Group == own.Group).Sum(squad => squad.Glintcoins);
        Assert.InRange(won, 6 * FantasyPrizes.Fee - 2, 6 * FantasyPrizes.Fee);
        Assert.Contains(World.Notices.Of(Manager), notice => notice.Message.StartsWith("Fantasy league, match day 1"));

        IEnumerable<ClubMatch> Matches() => World.TiesIn[(Cup.Id, 0)].SelectMany(tie => World.MatchesOfTie[tie.Id]);
        float BattingOf(int id) => Ratings.Batting(World.Cricketers[id]);
        float BowlingOf(int id) => Ratings.Bowling(World.Cricketers[id]);
    }

    [Fact]
    public void World_cup_survives_server_restarts_and_returns_next_season()
    {
        World.Managers.Edit(Manager).Glintcoins = 100;
        World.Commit();
        for (int day = NextDay(); !Cup.IsOver; day = NextDay())
        {
            // a manager who has paid the fee but chosen no players gets it back
            Assert.Equal(ResponseStatus.Success, Game.Send(ApiHelper.JoinFantasyGroup(day)).Status);
            TestServer.Stop();
            TestServer.Start();
            TestServer.Advance(TimeSpan.FromSeconds(1));

            // the countdown to the next cup is hidden until the final has begun
            while (Days.DaysBegun < Days.MatchDayIds.Count)
                TestServer.Advance(hour);
            Assert.Equal(Days.MatchDayNames[^1] == "Final", Days.TimeToNextCup > 0);
        }
        Assert.Equal(100, Manager.Glintcoins);
        Assert.Equal(
            ["Match day 1", "Match day 2", "Match day 3", "Quarter-finals", "Semi-finals", "Final"],
            Days.MatchDayNames
        );
        Assert.Equal(24 + 7, World.Matches.Count(match => match.Kind == WorldCup.Kind));
        Assert.Contains("world_cup", World.ClubBooks[Cup.WinnerId].Trophies);
        var cup = Game.Send(ApiHelper.GetWorldCupMatchesList());
        Assert.Equal(
            (4, 2, 1, Cup.WinnerId),
            (
                cup.Knockouts.QuarterFinals.Count,
                cup.Knockouts.SemiFinals.Count,
                cup.Knockouts.Finals.Count,
                cup.Holder.Id
            )
        );
        Assert.Equal(Cup.WinnerId, cup.Knockouts.Finals[0].WinnerTeamId);
        Assert.All(Game.Send(ApiHelper.GetWorldCupGroupsData()).Groups, group =>
            Assert.Equal((4, 6, 3), (group.Teams.Count, group.Matches.Count, group.Teams[0].MatchesPlayed))
        );

        int season = World.Calendar.Season;
        for (int days = 0; days < 12 && Cup.IsOver; days++)
            TestServer.Advance(24 * hour);
        Assert.Equal((season + 1, "Match day 1"), (World.Calendar.Season, Days.MatchDayNames.Single()));
    }

    [Fact]
    public void First_division_club_plays_in_the_world_cup_and_earns_prize_money()
    {
        var club = OwnClub;
        World.Clubs.Edit(club).LeagueId = 0;
        World.LeaguePlaces.Replace(World.LeaguePlaces.ReplaceableClubs(World.Pyramid.Of(1)[0])[0], club);
        // makes the club strong enough to beat every other club
        foreach (int id in club.PlayerIds)
            World.Cricketers.Edit(World.Cricketers[id]).ScaleSkills(12);
        World.Commit();
        NextDay();
        Assert.Contains(World.Notices.Of(Manager), notice =>
            notice.Message.StartsWith("We start the world cup against")
        );
        while (NextDay() > 0 && !Cup.IsOver)
            Assert.Contains(World.MatchesOf(club.Id), match => match.Kind == WorldCup.Kind);
        Assert.Contains(World.Notices.Of(Manager), notice =>
            notice.Message.StartsWith("We got through our group in the world cup, and now play")
        );
        var entry = World.CupRounds.EntryOf(Cup, club)!;
        int place = CupRounds.FinalRankOf(Cup, entry);
        int prize = WorldCup.PrizeOf(place);
        Assert.InRange(place, 1, 3);
        var payments = World
            .Bank.PaymentsOf(club, PaymentCurrency.Money)
            .Where(payment => payment.Description.Contains("world cup", StringComparison.OrdinalIgnoreCase));
        Assert.Equal(prize, payments.Sum(payment => payment.Amount));
        Assert.Equal(
            prize,
            Game.Send(ApiHelper.GetFinancesPage()).Finances.Income.Find(line => line.Title == MoneyKind.Cups)!.InSeason
        );
        Assert.Contains(World.Popups.Of(Manager), popup => popup.Type == PopupKind.CupEnd && popup.Money == prize);
    }
}
