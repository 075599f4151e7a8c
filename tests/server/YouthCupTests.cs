namespace Vantrel.Server.Tests;

/// <summary>Tests how managers enter the Youth Cup, and how they predict its matches.</summary>
public sealed class YouthCupTests : YouthCupManagerTests
{
    YouthCupRegistrationData GetRegistration() => Game.Send(ApiHelper.GetYouthCupRegistration());

    [Fact]
    public void Club_without_young_players_can_open_the_registration()
    {
        var youngPlayerIds = QualifyForYouthCup();
        ChangeWorld(() =>
        {
            foreach (int id in youngPlayerIds)
                SetAge(id, years: 40);
        });

        Assert.True(Game.Send(ApiHelper.GetYouthCupPage()).CanRegister);
    }

    [Fact]
    public void Squad_accepts_only_players_under_20()
    {
        var youngPlayerIds = QualifyForYouthCup();
        int olderPlayerId = OwnClub.PlayerIds.First(id => !youngPlayerIds.Contains(id));
        Assert.Equal(youngPlayerIds.Order(), GetRegistration().EligiblePlayerIds.Order());

        Game.ExpectRefusal(ApiHelper.SubmitYouthCupRegistration([]), "Please Select Players");
        Game.ExpectRefusal(
            ApiHelper.SubmitYouthCupRegistration([youngPlayerIds[0], olderPlayerId]),
            "Only our own players who are young enough can take part."
        );
        Game.ExpectSuccess(ApiHelper.SubmitYouthCupRegistration(youngPlayerIds));
    }

    [Fact]
    public void Club_can_change_its_squad_and_withdraw_until_the_draw()
    {
        var youngPlayerIds = QualifyForYouthCup();
        var cup = NextCup;
        Game.ExpectSuccess(ApiHelper.SubmitYouthCupRegistration(youngPlayerIds));
        Game.ExpectRefusal(ApiHelper.SubmitYouthCupRegistration(youngPlayerIds), "We're already in it.");

        int onlyPlayerId = youngPlayerIds[1];
        Game.ExpectSuccess(ApiHelper.UpdateYouthCupSquad([onlyPlayerId]));
        Assert.True(GetRegistration().IsRegistered);
        Assert.Equal(onlyPlayerId, Assert.Single(GetRegistration().SelectedPlayers).Id);

        Game.ExpectSuccess(ApiHelper.UnregisterYouthCup(cup.Id));
        Assert.False(GetRegistration().IsRegistered);
        Assert.Empty(World.EntriesOf[OwnClub.Id]);

        Game.ExpectSuccess(ApiHelper.SubmitYouthCupRegistration(youngPlayerIds));
        WaitForDraw(cup);
        Game.ExpectRefusal(ApiHelper.UnregisterYouthCup(cup.Id), "The cup has been drawn: now we play!");
    }

    /// <summary>Juniors from the club's school complete the team, so the player must be better than they are.</summary>
    [Theory]
    [InlineData(.1f, false)]
    [InlineData(10, true)]
    public void Home_page_suggests_a_young_player_for_the_squad_if_he_is_good(float skillFactor, bool isSuggested)
    {
        var youngPlayerIds = QualifyForYouthCup();
        var player = World.Cricketers[youngPlayerIds[0]];
        ChangeWorld(() => World.Cricketers.Edit(player).ScaleSkills(skillFactor));

        Game.ExpectSuccess(ApiHelper.SubmitYouthCupRegistration([youngPlayerIds[1]]));
        Assert.Equal(isSuggested, IsSuggested());

        Game.ExpectSuccess(ApiHelper.UpdateYouthCupSquad(youngPlayerIds));
        Assert.False(IsSuggested());

        bool IsSuggested() =>
            Game.GetDashboard().Tasks.Exists(task => task.Title == $"{player.Name} could play in the Youth Cup");
    }

    [Fact]
    public void Home_page_does_not_suggest_a_player_whom_the_manager_has_left_out_on_purpose()
    {
        var youngPlayerIds = QualifyForYouthCup();
        var player = World.Cricketers[youngPlayerIds[0]];
        ChangeWorld(() => World.Cricketers.Edit(player).ScaleSkills(10));
        Game.ExpectSuccess(ApiHelper.SubmitYouthCupRegistration([youngPlayerIds[1]]));
        string suggestion = $"{player.Name} could play in the Youth Cup";
        Assert.Contains(Game.GetDashboard().Tasks, task => task.Title == suggestion);

        // from now on, the server knows that the manager has seen this player among those who can be selected
        GetRegistration();

        Assert.DoesNotContain(Game.GetDashboard().Tasks, task => task.Title == suggestion);
    }

    [Fact]
    public void Trainer_of_the_youth_team_picks_the_side()
    {
        Game.ExpectSuccess(ApiHelper.SubmitYouthCupRegistration(QualifyForYouthCup()));
        WaitForDraw(NextCup);

        var match = Game.Send(ApiHelper.GetYouthCupPage()).NextMatch;

        Assert.False(match.CanSetLineup);
        Game.ExpectRefusal(ApiHelper.GetLineup(match.Id), "This team's trainer picks the side.");
    }

    [Fact]
    public void Club_that_was_knocked_out_sees_how_far_it_got_while_the_others_play_on()
    {
        Game.ExpectSuccess(ApiHelper.SubmitYouthCupRegistration(QualifyForYouthCup()));
        var cup = NextCup;
        WaitForDraw(cup);
        Assert.Equal("", GetLastResult());

        ChangeWorld(() => World.CupEntries.Edit(World.CupRounds.EntryOf(cup, OwnClub)!).LostIn = 0);

        Assert.False(cup.IsOver);
        Assert.Equal("group stage", GetLastResult());

        string GetLastResult() => Game.Send(ApiHelper.GetYouthCupPage()).LastResult;
    }

    [Fact]
    public void Predictions_can_be_submitted_until_the_matches_begin()
    {
        var cup = NextCup;
        WaitForDraw(cup);
        var poll = Game.Send(ApiHelper.GetPredictions());
        var tips = poll.Questions.ToDictionary(
            question => question.Id,
            question => int.Parse(question.Options[0].TeamId)
        );

        var response = Game.ExpectSuccess(ApiHelper.SubmitPredictions(poll.ActivePollId, tips));

        Assert.Equal("Your tips are in. Good luck!", response.Message);
        var submittedAnswers = Game.Send(ApiHelper.GetPredictions())
            .Questions.ToDictionary(question => question.Id, question => int.Parse(question.SubmittedAnswer));
        Assert.Equal(tips, submittedAnswers);

        PlayRound(cup);
        Game.ExpectRefusal(
            ApiHelper.SubmitPredictions(poll.ActivePollId, tips),
            "These matches have begun. You can predict the next ones!"
        );
    }
}
