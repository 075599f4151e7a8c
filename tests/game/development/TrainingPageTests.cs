using Vantrel.Core;
using Vantrel.Look;

namespace Vantrel.Game.Tests;

/// <summary>Tests the page on which players train for the next match, with canned responses.</summary>
public class TrainingPageTests
{
    /// <summary>Creates the training page for a match.</summary>
    /// <param name="eligible">The players who can train, and those who can't.</param>
    static GamePage CreatePage(
        TeamTrainingPage training,
        PlayersEligibleForTrainingData eligible,
        params CannedAnswer[] otherAnswers
    ) =>
        new(
            new ToTraining(),
            [
                (ApiHelper.GetMatchTraining(0), training),
                (ApiHelper.GetPlayersToTrain(0, 0), eligible),
                (ApiHelper.GetPlayersToSchedule(0, 0), eligible),
                .. otherAnswers,
            ]
        );

    /// <summary>Schedules players for the training that the page is about.</summary>
    static void Schedule(TeamTrainingPage training, IEnumerable<Player> players)
    {
        var match = training.TrainableMatch;
        match.ScheduledTrainings =
        [
            .. players.Select(player => new ScheduledTraining
            {
                Player = player,
                TrainingTypeId = match.CurrentTrainingType.Id,
            }),
        ];
    }

    /// <summary>Presses a player's picture in the list.</summary>
    static void PressPlayer(ScreenDriver driver, Player player)
    {
        driver.ScrollTo(player.Name);
        driver.Settle();
        var rows = driver.Screen.FindDeep<TrainingView>()!.Players;
        var row = rows.FindDeep<TraineeRow>(row => row.FindDeep<Label>(label => label.Text == player.Name) != null)!;
        driver.Tap(row.Player);
    }

    /// <summary>Waits until a card opens, and checks that it is that of the player.</summary>
    static void SeeCardOf(ScreenDriver driver, Player player)
    {
        driver.WaitUntil(() => driver.Screen.FindDeep<BigPlayerCard>() != null);
        string lastName = player.GetLastName();
        Assert.NotNull(driver.Screen.FindDeep<BigPlayerCard>()!.FindDeep<Label>(label => label.Text == lastName));
    }

    [Theory, InlineData(0), InlineData(1)]
    public void Pressing_a_player_who_has_trained_opens_his_card(int index)
    {
        var training = SampleTraining.CreatePage(trained: 2);
        var player = training.TrainableMatch.CompletedTrainings[index].Player;
        var driver = new ScreenDriver(Gallery.OpenTraining(training));

        PressPlayer(driver, player);

        SeeCardOf(driver, player);
    }

    /// <summary>Some players can't train, for example because they are at the academy.</summary>
    [Theory, InlineData(0), InlineData(1)]
    public void Pressing_a_player_who_cannot_train_opens_his_card(int index)
    {
        var training = SampleTraining.CreatePage(trained: 2);
        var player = SampleTraining.CreateEligiblePlayers(training).IneligiblePlayers[index];
        var driver = new ScreenDriver(Gallery.OpenTraining(training));

        PressPlayer(driver, player);

        SeeCardOf(driver, player);
    }

    /// <summary>Between two seasons, there is no match for which the players could train.</summary>
    [Fact]
    public void Training_page_offers_a_match_once_the_next_season_begins()
    {
        var training = SampleTraining.CreatePage(trained: 0);
        var eligible = SampleTraining.CreateEligiblePlayers(training);
        (training.Status, training.Message) = (ResponseStatus.Error, "There is no match to train for.");
        var page = CreatePage(training, eligible);
        var driver = new ScreenDriver(page);
        driver.See("There is no match to train for.");

        training.Status = ResponseStatus.Success;
        page.AnnounceChange();

        driver.See(eligible.Players[0].Name);
    }

    /// <summary>Opens the training page from the page of a player.</summary>
    /// <returns>The name of the first player whom the page lists.</returns>
    static string FindFirstPlayerOnPageFor(Player requested, TeamTrainingPage training)
    {
        var page = new GamePage(
            new ToTraining(requested.Id),
            (ApiHelper.GetMatchTraining(0), training),
            (ApiHelper.GetPlayersToTrain(0, 0), SampleTraining.CreateEligiblePlayers(training))
        );
        var driver = new ScreenDriver(page, requested.Name);
        driver.See(requested.Name);
        var rows = driver.Screen.FindDeep<TrainingView>()!.Players;
        var texts = rows.DescendantsAndSelf().OfType<Label>().Select(label => label.Text);
        return texts.First(text => SampleTraining.Squad.Any(player => player.Name == text));
    }

    /// <summary>The page of a player leads to the training, where he is then on top.</summary>
    [Fact]
    public void Training_lists_the_requested_player_first()
    {
        var training = SampleTraining.CreatePage(trained: 0);
        var requestedPlayer = SampleTraining.CreateEligiblePlayers(training).Players[^1];

        string firstPlayer = FindFirstPlayerOnPageFor(requestedPlayer, training);

        Assert.Equal(requestedPlayer.Name, firstPlayer);
    }

    /// <summary>Players who can't train usually come last. The requested one comes first, with the reason.</summary>
    [Fact]
    public void Training_lists_the_requested_player_first_even_if_he_cannot_train()
    {
        var training = SampleTraining.CreatePage(trained: 0);
        var playerWhoCannotTrain = SampleTraining.CreateEligiblePlayers(training).IneligiblePlayers[^1];

        string firstPlayer = FindFirstPlayerOnPageFor(playerWhoCannotTrain, training);

        Assert.Equal(playerWhoCannotTrain.Name, firstPlayer);
    }

    /// <summary>Each player can train only once for a match.</summary>
    [Fact]
    public void Player_who_has_trained_is_not_offered_even_if_the_server_lists_him()
    {
        var training = SampleTraining.CreatePage(trained: 1);
        var trainedPlayer = training.TrainableMatch.CompletedTrainings[0].Player;
        var eligible = SampleTraining.CreateEligiblePlayers(training);
        var otherPlayer = eligible.Players[0];
        eligible.Players.Insert(0, trainedPlayer);

        var driver = new ScreenDriver(CreatePage(training, eligible));

        driver.See(otherPlayer.Name);
        driver.DontSee(trainedPlayer.Name);
    }

    [Fact]
    public void Training_for_a_later_match_asks_for_one_player_if_its_focus_has_one_place()
    {
        var training = SampleTraining.CreatePage(TrainingType.Keeping, trained: 0);
        training.TrainableMatch.IsLaterMatch = true;

        var driver = new ScreenDriver(CreatePage(training, SampleTraining.CreateEligiblePlayers(training)));

        driver.See("Choose one player");
    }

    [Fact]
    public void Training_list_stays_at_its_end_when_the_last_player_is_selected()
    {
        var training = SampleTraining.PlanningPage;
        var lastPlayer = SampleTraining.CreateEligiblePlayers(training).Players[^1];
        var driver = new ScreenDriver(Gallery.OpenTraining(training));
        driver.ScrollTo(lastPlayer.Name);
        driver.Settle();

        driver.Tap(driver.Screen.FindDeep<TrainingView>()!.Players[^1]!.SelectionBox);

        driver.See("Schedule 1 of 3");
        Assert.True(driver.Shows(lastPlayer.Name));
    }

    [Fact]
    public void Player_who_has_left_the_club_disappears_when_the_server_refuses_to_train_him()
    {
        var training = SampleTraining.CreatePage(trained: 0);
        var squad = SampleTraining.CreateEligiblePlayers(training);
        var formerPlayer = squad.Players[0];
        var driver = new ScreenDriver(CreatePage(training, squad, RefuseToTrain(formerPlayer, squad)));
        driver.See(formerPlayer.Name);

        driver.Tap("Train"); // the first player

        driver.See("He doesn't play for you any more.");
        driver.DontSee(formerPlayer.Name);
    }

    /// <summary>The response to a training of a player who isn't in the squad any more.</summary>
    static CannedAnswer RefuseToTrain(Player formerPlayer, PlayersEligibleForTrainingData squad) =>
        new(ApiHelper.TrainForMatch(0, 0, []).Path, _ =>
        {
            squad.Players.Remove(formerPlayer);
            return new() { Status = ResponseStatus.Error, Message = "He doesn't play for you any more." };
        });

    static void SelectFocus(ScreenDriver driver, string focus)
    {
        driver.Tap("Change");
        driver.Tap(focus);
        driver.DontSee("Bowling Seam"); // another focus in the list
    }

    static void Reload(ScreenDriver driver, GamePage page)
    {
        driver.Screen.RunGuarded(page.Game.Frame!.RefreshAll);
        driver.Settle();
    }

    /// <summary>The players who are scheduled already have a focus, too. It doesn't replace the selected one.</summary>
    [Theory, InlineData(0), InlineData(2)]
    public void Selected_training_focus_is_kept_when_the_page_reloads(int scheduledPlayers)
    {
        var training = SampleTraining.CreatePage(trained: 0);
        var eligible = SampleTraining.CreateEligiblePlayers(training);
        Schedule(training, eligible.Players.Take(scheduledPlayers));
        var page = CreatePage(training, eligible);
        var driver = new ScreenDriver(page);
        SelectFocus(driver, "Bowling Spin");

        Reload(driver, page);

        driver.See("Bowling Spin");
        driver.See("80%"); // the share of the training that improves the first of its two skills
    }

    [Fact]
    public void Unsaved_training_schedule_is_kept_when_the_page_reloads()
    {
        var training = SampleTraining.PlanningPage;
        var page = CreatePage(training, SampleTraining.CreateEligiblePlayers(training));
        var driver = new ScreenDriver(page);
        SelectFirstPlayer(driver);
        driver.See("Schedule 1 of 3");

        Reload(driver, page);

        driver.See("Schedule 1 of 3");
    }

    /// <summary>The focus is the skill that the players train. Another one would suit other players.</summary>
    [Fact]
    public void Selected_players_stay_selected_when_the_manager_chooses_the_same_focus_again()
    {
        var training = SampleTraining.PlanningPage;
        var driver = new ScreenDriver(CreatePage(training, SampleTraining.CreateEligiblePlayers(training)));
        SelectFirstPlayer(driver);
        driver.See("Schedule 1 of 3");

        ChooseSameFocus(driver);

        driver.See("Schedule 1 of 3");
    }

    static void ChooseSameFocus(ScreenDriver driver)
    {
        driver.Tap("Change");
        driver.Tap(driver.Screen.FindDeep<SelectableTile>(focus => focus.IsSelected)!);
        driver.Settle();
    }

    [Fact]
    public void Leaving_an_unsaved_training_schedule_asks_for_confirmation()
    {
        var training = SampleTraining.PlanningPage;
        var page = CreatePage(training, SampleTraining.CreateEligiblePlayers(training));
        var driver = new ScreenDriver(page);
        SelectFirstPlayer(driver);

        driver.Screen.RunGuarded(() => page.Game.Go(new ToSquadUpdate()));
        driver.See("Discard your changes?");
        driver.Tap("No");

        driver.See("Schedule 1 of 3");
    }

    [Fact]
    public void Training_schedule_can_be_left_without_confirmation_once_nobody_is_selected_any_more()
    {
        var training = SampleTraining.PlanningPage;
        var page = CreatePage(training, SampleTraining.CreateEligiblePlayers(training));
        var driver = new ScreenDriver(page);
        SelectFirstPlayer(driver);
        driver.See("Schedule 1 of 3");
        Assert.NotNull(page.Game.Page!.LeaveConfirmation);

        // a second press removes the player from the selection
        SelectFirstPlayer(driver);
        driver.See("Schedule 0 of 3");

        Assert.Null(page.Game.Page!.LeaveConfirmation);
    }

    /// <summary>Selects the first player for the training, or removes him from the selection.</summary>
    static void SelectFirstPlayer(ScreenDriver driver)
    {
        driver.See("of 3");
        driver.Tap(driver.Screen.FindDeep<TrainingView>()!.Players[0]!.SelectionBox);
    }

    [Fact]
    public void Reloaded_training_page_shows_players_scheduled_on_another_machine()
    {
        var training = SampleTraining.PlanningPage;
        var eligible = SampleTraining.CreateEligiblePlayers(training);
        var page = CreatePage(training, eligible);
        var driver = new ScreenDriver(page);
        driver.See("Schedule 0 of 3");

        Schedule(training, eligible.Players.Take(2));
        Reload(driver, page);

        driver.See("2 of 3 scheduled");
    }
}
