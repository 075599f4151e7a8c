namespace Vantrel.Server.Tests;

/// <summary>
/// Tests the matches and pages of a Youth Cup that has been played to the end, and what correct predictions earn.
/// </summary>
public sealed class PlayedYouthCupTests(PlayedYouthCup finishedCup) : IClassFixture<PlayedYouthCup>
{
    const int GroupRounds = 3;

    GameClient Game => finishedCup.Game;
    World World => finishedCup.World;
    Club Club => finishedCup.OwnClub;
    Cup Cup => finishedCup.Cup;

    [Fact]
    public void Thirty_two_clubs_play_in_eight_groups_then_in_four_knockout_rounds()
    {
        Assert.Equal(32, World.EntriesIn[Cup.Id].Count);
        Assert.Equal(8, GetGroups().Groups.Count);
        Assert.Equal(GroupRounds + 4, Cup.Rounds);
    }

    List<CupStage> GetStages() => Game.Send(ApiHelper.GetYouthCupPage()).Stages;

    [Fact]
    public void Cup_page_names_the_knockout_rounds()
    {
        var knockoutStages = GetStages().Where(stage => !stage.IsGroup);
        Assert.Equal(
            ["Round of 16", "Quarter-finals", "Semi-finals", "Final"],
            knockoutStages.Select(stage => stage.GetHeading())
        );
    }

    /// <summary>The 32 clubs play three group matches each. Half of them are left after each later round.</summary>
    [Fact]
    public void Page_of_each_stage_lists_its_matches()
    {
        var matchCounts = GetStages()
            .Select(stage => Game.Send(ApiHelper.GetYouthCupKnockoutStage(Cup.Id, stage.Id)).Matches.Count);
        Assert.Equal([16, 16, 16, 8, 4, 2, 1], matchCounts);
    }

    [Fact]
    public void Page_of_each_stage_shows_its_best_eleven_players()
    {
        var playerCounts = GetStages()
            .Select(stage => Game.Send(ApiHelper.GetYouthCupAllStarTeam(Cup.Id, stage.Id)).Players.Count);
        Assert.Equal([11, 11, 11, 11, 11, 11, 11], playerCounts);
    }

    /// <summary>The four clubs of a group play each other once.</summary>
    [Fact]
    public void Group_page_shows_its_table_matches_and_best_players()
    {
        var page = GetPageOfOwnGroup();

        Assert.Equal(4, page.Group.Table.Count);
        Assert.Equal(6, page.Matches.Count);
        Assert.True(page.MostRuns[0].Total > 0);
        Assert.True(page.MostWickets[0].Total > 0);
    }

    [Fact]
    public void First_two_clubs_of_a_group_go_through_to_the_knockout_rounds()
    {
        const int FirstKnockoutRound = GroupRounds; // rounds are counted from 0
        var clubsGoingThrough = World
            .TiesIn[(Cup.Id, FirstKnockoutRound)]
            .SelectMany(tie => new[] { tie.HomeId, tie.AwayId })
            .Select(entryId => World.CupEntries[entryId].ClubId);

        var table = GetPageOfOwnGroup().Group.Table;

        Assert.Equal([true, true, false, false], table.Select(row => clubsGoingThrough.Contains(row.TeamId)));
    }

    /// <summary>One finalist comes from the first four of eight matches, and the other from the last four.</summary>
    [Fact]
    public void Clubs_of_the_same_group_can_not_meet_again_before_the_final()
    {
        var matches = World.TiesIn[(Cup.Id, GroupRounds)].OrderBy(tie => tie.Number);
        foreach (var half in matches.Chunk(4))
        {
            var entries = half.SelectMany(tie => new[] { tie.HomeId, tie.AwayId }).Select(id => World.CupEntries[id]);
            Assert.Equal(8, entries.DistinctBy(entry => entry.Group).Count());
        }
    }

    YouthCupGroupsData GetGroups() => Game.Send(ApiHelper.GetYouthCupGroups(Cup.Id, start: 1, end: 64));

    YouthCupGroupPage GetPageOfOwnGroup()
    {
        int groupId = GetGroups().UserCupGroupId;
        return Game.Send(ApiHelper.GetCupGroupData(groupId));
    }

    /// <summary>
    /// The manager has entered the club's only two young players for the cup, so nine juniors play beside them.
    /// </summary>
    [Fact]
    public void Juniors_from_the_clubs_school_complete_the_team()
    {
        var teams = ListTeamsInMatches();

        Assert.True(teams.Count >= GroupRounds);
        Assert.All(teams, team =>
        {
            Assert.Equal(9, team.Count(YouthSquads.IsJunior));
            Assert.Equal(finishedCup.YoungPlayerIds.Order(), team.Where(id => !YouthSquads.IsJunior(id)).Order());
        });
    }

    /// <summary>Returns the IDs of the players whom the club fielded in each match of the cup.</summary>
    List<List<int>> ListTeamsInMatches() =>
        World
            .MatchesOf(Club.Id)
            .FindAll(match => match.Kind == Cup.Kind)
            .ConvertAll(match => LoadOwnPlayers(match).ConvertAll(player => player.Id));

    List<Player> LoadOwnPlayers(ClubMatch match)
    {
        var playedMatch = World.PlayedMatches[match.Id].LoadBeginning().Match;
        return match.HomeId == Club.Id ? playedMatch.HomeTeamPlayers : playedMatch.AwayTeamPlayers;
    }

    /// <summary>After a defeat of the first team, the manager can challenge the winner to another match.</summary>
    [Fact]
    public void First_team_cannot_take_revenge_for_a_defeat_of_the_youth_team()
    {
        var defeatOfFirstTeam = LoseLeagueMatch();
        var defeatOfYouthTeam = OwnMatches.First(match => match.Kind == Cup.Kind && match.IsLostBy(Club.Id));

        Assert.True(CanTakeRevenge(defeatOfFirstTeam));
        Assert.False(CanTakeRevenge(defeatOfYouthTeam));

        bool CanTakeRevenge(ClubMatch defeat) => Game.Send(ApiHelper.GetMatchSummary(defeat.Id)).CanPlayRevengeMatch;
    }

    List<ClubMatch> OwnMatches => World.MatchesOf(Club.Id);

    /// <summary>Turns the result of a league match into a defeat, because the club may have won them all.</summary>
    ClubMatch LoseLeagueMatch()
    {
        var match = OwnMatches.First(match => match.Kind == LeagueMatches.Kind && match.Status == MatchStatus.Ended);
        finishedCup.ChangeWorld(() => World.Matches.Edit(match).WinnerId = match.OpponentOf(Club.Id));
        return match;
    }

    [Fact]
    public void Winner_gets_a_trophy_and_all_others_see_how_far_they_got()
    {
        Assert.Contains("u20", World.ClubRecords.GetOrCreateBook(World.Clubs[Cup.WinnerId]).Trophies);
        Assert.NotEqual("", Game.Send(ApiHelper.GetYouthCupPage()).LastResult);
    }

    /// <summary>The last three rounds have fewer than eight matches.</summary>
    [Fact]
    public void Manager_can_predict_up_to_eight_matches_of_each_round()
    {
        var questionCounts = finishedCup.Rounds.Select(round => round.Poll.Questions.Count);
        Assert.Equal([8, 8, 8, 8, 4, 2, 1], questionCounts);
    }

    /// <summary>
    /// The first three rounds are played in groups. From then on, the winner plays on and the loser is out.
    /// </summary>
    [Fact]
    public void Only_a_group_match_can_be_predicted_to_end_without_a_winner()
    {
        var optionCounts = finishedCup.Rounds.Select(round => round.Poll.Questions[0].Options.Count);
        Assert.Equal([3, 3, 3, 2, 2, 2, 2], optionCounts);
    }

    /// <summary>
    /// Managers predict who will win each match. The home side is always the weaker one, so a fixed order would show who is
    /// likely to win.
    /// </summary>
    [Fact]
    public void Home_side_is_not_always_the_first_answer()
    {
        var questions = finishedCup.Rounds.SelectMany(round => round.Poll.Questions).ToList();

        Assert.Contains(questions, IsHomeSideFirst);
        Assert.Contains(questions, question => !IsHomeSideFirst(question));
    }

    bool IsHomeSideFirst(PredictionQuestion question)
    {
        var homeEntry = World.CupEntries[World.CupTies[question.Id].HomeId];
        return question.Options[0].TeamId == $"{homeEntry.ClubId}";
    }

    /// <summary>The manager has predicted the winners of up to eight matches in each round.</summary>
    [Theory]
    [InlineData(0, "of 8 tips right · Youth Cup, group match 1")]
    [InlineData(1, "of 8 tips right · Youth Cup, group match 2")]
    [InlineData(2, "of 8 tips right · Youth Cup, group match 3")]
    [InlineData(3, "of 8 tips right · Youth Cup, round of 16")]
    [InlineData(4, "of 4 tips right · Youth Cup, quarter-final")]
    [InlineData(5, "of 2 tips right · Youth Cup, semi-final")]
    [InlineData(6, "of 1 tip right · Youth Cup, final")]
    public void Manager_is_told_after_each_round_how_many_predictions_were_right(int round, string message)
    {
        int rightPredictions = CountCorrect(finishedCup.Rounds[round]);

        var notices = World.Notices.NoticesOf(finishedCup.Manager);

        Assert.Contains($"{rightPredictions} {message}", notices.Select(notice => notice.Message));
    }

    /// <summary>The manager has predicted the winners of all rounds.</summary>
    [Fact]
    public void Each_correct_prediction_earns_a_point()
    {
        var leaderboard = World.Predictions.RankManagers(Cup);
        var ownRow = leaderboard.Single(row => row.Manager == finishedCup.Manager);
        Assert.Equal(finishedCup.Rounds.Sum(CountCorrect), ownRow.Points);
    }

    /// <summary>Managers are ranked by the number of winners whom they have predicted in the cup.</summary>
    [Fact]
    public void Leaderboard_of_predictions_shows_the_managers_rank()
    {
        var managersByPoints = World.Predictions.RankManagers(Cup).ConvertAll(row => row.Manager);

        var page = Game.Send(ApiHelper.GetPredictionLeaderboard());

        Assert.Equal(finishedCup.Manager, managersByPoints[page.UserRank - 1]);
        Assert.Contains(page.Leaders.Concat(page.Neighbours), row => row.Id == finishedCup.Manager.Id);
    }

    int CountCorrect(PlayedYouthCup.PredictedRound predictions)
    {
        return predictions.WinnerIds.Count(prediction => prediction.Value == GetWinnerId(prediction.Key));

        int GetWinnerId(int tieId)
        {
            var match = Assert.Single(World.MatchesOfTie[tieId]);
            bool isGroupMatch = World.CupTies[tieId].Round < GroupRounds;
            return isGroupMatch ? match.WinnerId : match.KnockoutWinnerId;
        }
    }
}

/// <summary>
/// A Youth Cup that has been played to the end. The manager's club took part, and the manager made predictions for each
/// round.
/// </summary>
public sealed class PlayedYouthCup : YouthCupManagerTests
{
    internal readonly List<int> YoungPlayerIds;
    internal readonly Cup Cup;
    internal readonly List<PredictedRound> Rounds = [];

    public PlayedYouthCup()
    {
        YoungPlayerIds = QualifyForYouthCup();
        Game.ExpectSuccess(ApiHelper.SubmitYouthCupRegistration(YoungPlayerIds));
        Cup = NextCup;
        WaitForDraw(Cup);
        while (!Cup.IsOver)
        {
            Rounds.Add(PredictRound());
            PlayRound(Cup);
        }
    }

    internal new GameClient Game => base.Game;
    internal new World World => base.World;
    internal new Manager Manager => base.Manager;
    internal new Club OwnClub => base.OwnClub;

    internal new void ChangeWorld(Action change) => base.ChangeWorld(change);

    /// <summary>Chooses the second answer to each question.</summary>
    PredictedRound PredictRound()
    {
        var poll = Game.Send(ApiHelper.GetPredictions());
        var winnerIds = poll.Questions.ToDictionary(
            question => question.Id,
            question => int.Parse(question.Options[1].TeamId)
        );
        Game.ExpectSuccess(ApiHelper.SubmitPredictions(poll.ActivePollId, winnerIds));
        return new(poll, winnerIds);
    }

    /// <param name="WinnerIds">For the ID of each match's tie, the ID of the club that the manager expected to win.
    /// </param>
    internal sealed record PredictedRound(PredictionsData Poll, Dictionary<int, int> WinnerIds);
}
