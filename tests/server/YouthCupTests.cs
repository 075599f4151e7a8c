namespace Vantrel.Server.Tests;

/// <summary>
/// Tests the Youth Cup for players under 20, from registration to the trophy, and the predictions of its results.
/// </summary>
public sealed class YouthCupTests : ManagerTests
{
    static readonly TimeSpan day = TimeSpan.FromMinutes(15);
    const long Year = (long)Core.Player.DaysAYear * WorldClock.Day;

    Club Club => OwnClub;
    Cup Open => World.CupRounds.NextCupOf(World.MatchKinds.Find<YouthCup>());

    /// <summary>
    /// Qualifies the manager's club for the Youth Cup. Only two of its players are young enough, and a third is just
    /// too old.
    /// </summary>
    /// <returns>The IDs of the two young players.</returns>
    List<int> QualifyForYouthCup()
    {
        World.LeaguePlaces.Replace(Club, World.ComputerClubs.FindOrCreate(1, stars: 1.5f)[0]);
        World.Pyramid.AddClub(Club);
        World.Managers.Edit(Manager).Reputation = 50_000;
        foreach (int id in Club.PlayerIds)
            World.Cricketers.Edit(World.Cricketers[id]).BornAt = -40 * Year;
        var young = Club.PlayerIds.Take(2).ToList();
        long firstDay = World.YouthSquads.AgeDeadlineOf(Open);
        World.Cricketers[young[0]].BornAt = firstDay - 20 * Year + WorldClock.Day;
        World.Cricketers[young[1]].BornAt = firstDay - 16 * Year;
        World.Cricketers[Club.PlayerIds[2]].BornAt = firstDay - 20 * Year;
        World.Commit();
        return young;
    }

    void PlayUntil(Func<bool> done, int days)
    {
        for (int hours = 0; hours < 24 * days && !done(); hours++)
            TestServer.Advance(day / 24);
        Assert.True(done());
    }

    [Fact]
    public void Youth_Cup_registration_opens_even_without_young_players()
    {
        foreach (int id in QualifyForYouthCup())
            World.Cricketers.Edit(World.Cricketers[id]).BornAt = -40 * Year;
        World.Commit();
        Assert.True(Game.Send(ApiHelper.GetYouthCupPage()).CanRegister);
    }

    [Fact]
    public void Youth_Cup_squad_accepts_only_young_players_and_changes_until_the_draw()
    {
        var young = QualifyForYouthCup();
        var page = Game.Send(ApiHelper.GetYouthCupRegistration());
        Assert.Equal(young.Order(), page.EligiblePlayerIds.Order());
        Assert.Equal("Please Select Players", Game.Send(ApiHelper.SubmitYouthCupRegistration([])).Message);
        Assert.Contains(
            "young enough",
            Game.Send(ApiHelper.SubmitYouthCupRegistration([young[0], Club.PlayerIds[2]])).Message
        );
        Assert.Equal(ResponseStatus.Success, Game.Send(ApiHelper.SubmitYouthCupRegistration(young)).Status);
        Assert.Equal("We're already in it.", Game.Send(ApiHelper.SubmitYouthCupRegistration(young)).Message);
        Game.Send(ApiHelper.UpdateYouthCupSquad([young[1]]));
        page = Game.Send(ApiHelper.GetYouthCupRegistration());
        Assert.True(page.IsRegistered);
        Assert.Equal(young[1], page.SelectedPlayers.Single().Id);
        Game.Send(ApiHelper.UnregisterYouthCup(page.YouthCup.Id));
        Assert.Empty(World.EntriesOf[Club.Id]);
        Assert.False(Game.Send(ApiHelper.GetYouthCupRegistration()).IsRegistered);

        Game.Send(ApiHelper.SubmitYouthCupRegistration(young));
        PlayUntil(() => !World.Cups[page.YouthCup.Id].IsOpen, days: 21);
        Assert.Equal(
            "The cup has been drawn: now we play!",
            Game.Send(ApiHelper.UnregisterYouthCup(page.YouthCup.Id)).Message
        );
    }

    [Theory]
    [InlineData(.1f, false), InlineData(10, true)]
    public void Home_suggests_a_strong_young_player_missing_from_the_Youth_Cup_squad(float factor, bool isNamed)
    {
        var young = QualifyForYouthCup();
        ChangeWorld(() => World.Cricketers.Edit(World.Cricketers[young[0]]).ScaleSkills(factor));
        Game.Send(ApiHelper.SubmitYouthCupRegistration([young[1]]));
        Assert.Equal(isNamed, IsNamed());
        Game.Send(ApiHelper.UpdateYouthCupSquad(young));
        Assert.False(IsNamed());
        // no task mentions a player whom the manager has left out on purpose
        Game.Send(ApiHelper.UpdateYouthCupSquad([young[1]]));
        Game.Send(ApiHelper.GetYouthCupRegistration());
        Assert.False(IsNamed());

        bool IsNamed() =>
            Game.GetDashboard()
                .Tasks.Exists(task => task.Title == $"{World.Cricketers[young[0]].Name} could play in the Youth Cup");
    }

    [Fact]
    public void Youth_Cup_is_played_to_the_end_and_correct_predictions_earn_points()
    {
        var young = QualifyForYouthCup();
        Game.Send(ApiHelper.SubmitYouthCupRegistration(young));
        var cup = Open;
        PlayUntil(() => !cup.IsOpen, days: 21);
        var entry = World.CupRounds.EntryOf(cup, Club)!;
        Assert.Equal(
            (32, 7, 8),
            (
                World.EntriesIn[cup.Id].Count,
                cup.Rounds,
                Game.Send(ApiHelper.GetYouthCupGroups(cup.Id, 1, 64)).Groups.Count
            )
        );

        var next = Game.Send(ApiHelper.GetYouthCupPage()).NextMatch;
        Assert.False(next.CanSetLineup);
        Assert.Equal("This team's trainer picks the side.", Game.Send(ApiHelper.GetLineup(next.Id)).Message);
        int points = 0;
        var isHomeFirst = new HashSet<bool>();
        while (!cup.IsOver)
        {
            int round = cup.Round;
            var poll = Game.Send(ApiHelper.GetPredictions());
            Assert.Equal(round < 3 ? 3 : 2, poll.Questions[0].Options.Count);
            Assert.Equal(
                Math.Min(Predictions.QuestionsPerRound, World.TiesIn[(cup.Id, round)].Count),
                poll.Questions.Count
            );
            isHomeFirst.UnionWith(
                poll.Questions.Select(question =>
                    World.CupEntries[World.CupTies[question.Id].HomeId].ClubId == int.Parse(question.Options[0].TeamId)
                )
            );
            var tips = poll.Questions.ToDictionary(
                question => question.Id,
                question => int.Parse(question.Options[1].TeamId)
            );
            Assert.Equal(
                "Your tips are in. Good luck!",
                Game.Send(ApiHelper.SubmitPredictions(poll.ActivePollId, tips)).Message
            );
            Assert.All(Game.Send(ApiHelper.GetPredictions()).Questions, question =>
                Assert.Equal($"{tips[question.Id]}", question.SubmittedAnswer)
            );
            PlayUntil(() => cup.Round > round, days: 2);
            // a club that has been knocked out sees how far it got while the others play on
            Assert.Equal(entry.IsStillIn && !cup.IsOver, Game.Send(ApiHelper.GetYouthCupPage()).LastResult == "");
            Assert.Contains(
                "have begun",
                Game.Send(ApiHelper.SubmitPredictions(poll.ActivePollId, tips)).Message
                    + (cup.IsOver ? "have begun" : "")
            );
            int right = tips.Count(tip =>
                World.MatchesOfTie[tip.Key].Single() is var match
                && tip.Value == (round < 3 ? match.WinnerId : match.KnockoutWinnerId)
            );
            Assert.Contains(World.Notices.NoticesOf(Manager), notice =>
                notice.Message.StartsWith($"{right} of {Quantity.Of(tips.Count, "tip")} right")
            );
            points += right;
        }

        // The order of the two answers must vary. The home side is always the weaker one, so a fixed order would give
        // the right answer away.
        Assert.Equal(2, isHomeFirst.Count);

        var board = World.Predictions.RankManagers(cup);
        Assert.Equal(points, board.Single(one => one.Manager == Manager).Points);
        var seen = Game.Send(ApiHelper.GetPredictionLeaderboard());
        Assert.Equal(board.FindIndex(one => one.Manager == Manager) + 1, seen.UserRank);
        Assert.Contains(Manager.Id, seen.Leaders.Concat(seen.Neighbours).Select(user => user.Id));

        foreach (var match in World.MatchesOf(Club.Id).Where(match => match.Kind == cup.Kind))
        {
            var players =
                World.PlayedMatches[match.Id].LoadBeginning().Match is var played && match.HomeId == Club.Id
                    ? played.HomeTeamPlayers
                    : played.AwayTeamPlayers;
            Assert.Equal(11, players.Count);
            Assert.All(young, id => Assert.Contains(players, player => player.Id == id));
            Assert.Equal(9, players.Count(player => YouthSquads.IsJunior(player.Id)));
            // this was a match of the youth team, for which the first team can't take revenge
            Assert.False(Game.Send(ApiHelper.GetMatchSummary(match.Id)).CanPlayRevengeMatch);
        }
        Assert.Contains("u20", World.ClubRecords.GetOrCreateBook(World.Clubs[cup.WinnerId]).Trophies);

        var page = Game.Send(ApiHelper.GetYouthCupPage());
        Assert.Equal(
            ["Round of 16", "Quarter-finals", "Semi-finals", "Final"],
            page.Stages.Where(stage => !stage.IsGroup).Select(stage => stage.GetHeading())
        );
        Assert.Equal(
            [16, 16, 16, 8, 4, 2, 1],
            page.Stages.Select(stage => Game.Send(ApiHelper.GetYouthCupKnockoutStage(cup.Id, stage.Id)).Matches.Count)
        );
        Assert.All(page.Stages, stage =>
            Assert.Equal(11, Game.Send(ApiHelper.GetYouthCupAllStarTeam(cup.Id, stage.Id)).Players.Count)
        );
        var group = Game.Send(
            ApiHelper.GetCupGroupData(Game.Send(ApiHelper.GetYouthCupGroups(cup.Id, 1, 64)).UserCupGroupId)
        );
        Assert.Equal((4, 6), (group.Group.Table.Count, group.Matches.Count));
        Assert.Contains(group.Group.Table, row => row.TeamId == Club.Id);
        Assert.True(group.MostRuns[0].Total > 0 && group.MostWickets[0].Total > 0);
        Assert.Equal(
            entry.IsStillIn || entry.LostIn > 2,
            group.Group.Table.FindIndex(row => row.TeamId == Club.Id) < 2
        );
    }
}
