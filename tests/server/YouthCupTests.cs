namespace Vantrel.Server.Tests;

/// <summary>Tests how managers enter the Youth Cup, and how they predict its matches.</summary>
public sealed class YouthCupTests : YouthCupManagerTests
{
    YouthCupRegistrationData GetRegistration() => Game.Send(ApiHelper.GetYouthCupRegistration());

    /// <summary>Juniors from the club's school make up the team.</summary>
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
    public void Squad_must_not_be_empty()
    {
        QualifyForYouthCup();
        Game.ExpectRefusal(ApiHelper.SubmitYouthCupRegistration([]), "Please Select Players");
    }

    /// <summary>
    /// Two players of the club are young enough. One of them will turn 20 on the day after the cup begins.
    /// </summary>
    [Fact]
    public void Squad_accepts_only_players_under_20()
    {
        var youngPlayerIds = QualifyForYouthCup();
        int olderPlayerId = OwnClub.PlayerIds.First(id => !youngPlayerIds.Contains(id));
        Assert.Equal(youngPlayerIds.Order(), GetRegistration().EligiblePlayerIds.Order());

        Game.ExpectRefusal(
            ApiHelper.SubmitYouthCupRegistration([youngPlayerIds[0], olderPlayerId]),
            "Only our own players who are young enough can take part."
        );
        Game.ExpectSuccess(ApiHelper.SubmitYouthCupRegistration(youngPlayerIds));
    }

    [Fact]
    public void Registered_club_can_change_its_squad()
    {
        var youngPlayerIds = QualifyForYouthCup();
        Game.ExpectSuccess(ApiHelper.SubmitYouthCupRegistration(youngPlayerIds));
        Game.ExpectRefusal(ApiHelper.SubmitYouthCupRegistration(youngPlayerIds), "We're already in it.");

        int remainingPlayerId = youngPlayerIds[1];
        Game.ExpectSuccess(ApiHelper.UpdateYouthCupSquad([remainingPlayerId]));

        Assert.True(GetRegistration().IsRegistered);
        Assert.Equal(remainingPlayerId, Assert.Single(GetRegistration().SelectedPlayers).Id);
    }

    [Fact]
    public void Club_can_withdraw_from_the_cup_until_the_draw()
    {
        var youngPlayerIds = QualifyForYouthCup();
        var cup = NextCup;
        Game.ExpectSuccess(ApiHelper.SubmitYouthCupRegistration(youngPlayerIds));

        Game.ExpectSuccess(ApiHelper.UnregisterYouthCup(cup.Id));
        Assert.False(GetRegistration().IsRegistered);
        Assert.Empty(World.EntriesOf[OwnClub.Id]);

        Game.ExpectSuccess(ApiHelper.SubmitYouthCupRegistration(youngPlayerIds));
        WaitForDraw(cup);
        Game.ExpectRefusal(ApiHelper.UnregisterYouthCup(cup.Id), "The cup has been drawn: now we play!");
    }

    /// <summary>Lets the club enter the cup without one of its two young players, and returns him.</summary>
    /// <param name="skillFactor">Makes him weaker (below 1) or better.</param>
    Cricketer RegisterWithoutYoungPlayer(float skillFactor)
    {
        var youngPlayerIds = QualifyForYouthCup();
        var player = World.Cricketers[youngPlayerIds[0]];
        ChangeWorld(() => World.Cricketers.Edit(player).ScaleSkills(skillFactor));
        Game.ExpectSuccess(ApiHelper.SubmitYouthCupRegistration([youngPlayerIds[1]]));
        return player;
    }

    bool IsSuggestedOnHomePage(Cricketer player) =>
        Game.GetDashboard().Tasks.Exists(task => task.Title == $"{player.Name} could play in the Youth Cup");

    /// <summary>Juniors from the club's school complete the team, so the player must be better than they are.</summary>
    [Theory]
    [InlineData(.1f, false)]
    [InlineData(10, true)]
    public void Home_page_suggests_a_young_player_for_the_squad_if_he_is_good(float skillFactor, bool isSuggested)
    {
        var player = RegisterWithoutYoungPlayer(skillFactor);
        Assert.Equal(isSuggested, IsSuggestedOnHomePage(player));
    }

    [Fact]
    public void Home_page_no_longer_suggests_a_player_who_has_joined_the_squad()
    {
        var player = RegisterWithoutYoungPlayer(skillFactor: 10);

        Game.ExpectSuccess(ApiHelper.UpdateYouthCupSquad([player.Id]));

        Assert.False(IsSuggestedOnHomePage(player));
    }

    /// <summary>A manager who has looked at the squad, and still left out a good player, must have a reason.</summary>
    [Fact]
    public void Home_page_suggests_a_player_for_the_youth_cup_until_the_manager_has_looked_at_the_squad()
    {
        var goodPlayer = RegisterWithoutYoungPlayer(skillFactor: 10);
        Assert.True(IsSuggestedOnHomePage(goodPlayer));

        OpenPageWithSquad();

        Assert.False(IsSuggestedOnHomePage(goodPlayer));
    }

    void OpenPageWithSquad() => GetRegistration();

    /// <summary>Enters the club's young players for the next cup, and waits for the draw.</summary>
    Cup BeginCup()
    {
        var youngPlayerIds = QualifyForYouthCup();
        Game.ExpectSuccess(ApiHelper.SubmitYouthCupRegistration(youngPlayerIds));
        var cup = NextCup;
        WaitForDraw(cup);
        return cup;
    }

    [Fact]
    public void Manager_cannot_set_the_lineup_for_the_youth_team()
    {
        BeginCup();

        var match = Game.Send(ApiHelper.GetYouthCupPage()).NextMatch;

        Assert.False(match.CanSetLineup);
        Game.ExpectRefusal(ApiHelper.GetLineup(match.Id), "This team's trainer picks the side.");
    }

    /// <summary>The cup begins with a group stage, after which some clubs are out.</summary>
    [Fact]
    public void Youth_cup_page_shows_how_far_the_club_got_while_the_others_play_on()
    {
        var cup = BeginCup();
        Assert.Equal("", GetLastResult());

        LoseInGroupStage(cup);

        Assert.False(cup.IsOver);
        Assert.Equal("group stage", GetLastResult());
    }

    [Fact]
    public void Going_out_as_early_as_last_season_is_told_only_once()
    {
        var cup = BeginCup();
        LoseInGroupStage(cup);
        var entry = World.CupRounds.EntryOf(cup, OwnClub)!;

        for (int season = 0; season < 2; season++)
            ChangeWorld(() =>
                World.CupNews.NotifyOfEnd(cup, entry, OwnClub, place: 9, money: 0, reputation: 0, otherPrizes: null)
            );

        Assert.Single(World.Notices.UnreadOf(Manager, PageNames.YouthCup));
    }

    void LoseInGroupStage(Cup cup)
    {
        const int FirstRound = 0;
        ChangeWorld(() => World.CupEntries.Edit(World.CupRounds.EntryOf(cup, OwnClub)!).LostIn = FirstRound);
    }

    string GetLastResult() => Game.Send(ApiHelper.GetYouthCupPage()).LastResult;

    /// <summary>Returns the questions who will win the matches of the next round.</summary>
    PredictionsData GetPoll() => Game.Send(ApiHelper.GetPredictions());

    /// <summary>Predicts that the first club wins each match.</summary>
    static ApiRequest<SaveLineupResponse> PredictFirstClubs(PredictionsData poll) =>
        ApiHelper.SubmitPredictions(
            poll.ActivePollId,
            poll.Questions.ToDictionary(question => question.Id, question => int.Parse(question.Options[0].TeamId))
        );

    /// <summary>Managers predict the winners of the next round, even if their own clubs don't take part.</summary>
    [Fact]
    public void Submitted_predictions_are_shown_on_the_page()
    {
        WaitForDraw(NextCup);
        var poll = GetPoll();

        var response = Game.ExpectSuccess(PredictFirstClubs(poll));

        Assert.Equal("Your tips are in. Good luck!", response.Message);
        Assert.NotEmpty(poll.Questions);
        Assert.Equal(
            poll.Questions.Select(question => question.Options[0].TeamId),
            GetPoll().Questions.Select(question => question.SubmittedAnswer)
        );
    }

    /// <summary>Managers predict the winners of the next round.</summary>
    [Fact]
    public void Predictions_are_refused_once_the_matches_have_begun()
    {
        var cup = NextCup;
        WaitForDraw(cup);
        var prediction = PredictFirstClubs(GetPoll());

        PlayRound(cup);

        Game.ExpectRefusal(prediction, "These matches have begun. You can predict the next ones!");
    }
}
