using Vantrel.Core;
using Vantrel.Look;

namespace Vantrel.Game.Tests;

public class TrainingPageTests
{
    [Fact]
    public void Training_rows_open_the_card_of_their_own_player()
    {
        var page = SampleTraining.Page(trained: 2);
        var offered = SampleTraining.EligibleFor(page);
        var driver = new ScreenDriver(Gallery.Training(page));
        Player[] listed =
        [
            .. offered.Players,
            .. page.TrainableMatch.CompletedTrainings.Select(log => log.Player),
            .. offered.IneligiblePlayers,
        ];
        driver.See(listed[0].Name);
        var players = driver.Screen.FindDeep<TrainingView>()!.Players;
        foreach (int last in new[] { 4, 3, 2, 1 })
        {
            var player = listed[^last];
            driver.ScrollTo(player.Name);
            players[listed.Length - last]!.Player.Press();
            driver.WaitUntil(() =>
                driver
                    .Screen.FindDeep<BigPlayerCard>()
                    ?.DescendantsAndSelf()
                    .OfType<Label>()
                    .Any(label => label.Text == player.GetLastName()) == true
            );
            driver.Tap("Close", () => driver.Screen.FindDeep<BigPlayerCard>() == null);
        }
    }

    [Fact]
    public void Training_page_offers_a_match_once_the_next_season_begins()
    {
        const string Break = "There is no match to train for.";
        bool isBreak = true;
        var page = SampleTraining.Page(trained: 0);
        var offered = SampleTraining.EligibleFor(page);
        var gamePage = new GamePage(
            new ToTraining(),
            (ApiHelper.GetPlayersToTrain(0, 0), offered),
            new(ApiHelper.GetMatchTraining(0).Path, _ =>
                isBreak ? new() { Status = ResponseStatus.Error, Message = Break } : page
            )
        );
        var driver = new ScreenDriver(gamePage);
        driver.See(Break);
        isBreak = false;
        driver.Screen.RunGuarded(() => gamePage.Game.Server.Receive(Rooms.OfManager(gamePage.Manager.UserId), new()));
        driver.See(offered.Players[0].Name);
    }

    [Theory]
    [InlineData(true), InlineData(false)]
    public void Training_lists_the_requested_player_first_even_with_an_unsuitable_focus(bool suits)
    {
        var page = SampleTraining.Page(trained: 0);
        var offered = SampleTraining.EligibleFor(page);
        var first = offered.Players[0];
        var wanted = (suits ? offered.Players : offered.IneligiblePlayers)[^1];
        var driver = new ScreenDriver(
            new GamePage(
                new ToTraining(wanted.Id),
                (ApiHelper.GetMatchTraining(0), page),
                (ApiHelper.GetPlayersToTrain(0, 0), offered)
            )
        );
        driver.See(wanted.Name);
        var names = driver
            .Screen.FindDeep<TrainingView>()!
            .Players.DescendantsAndSelf()
            .OfType<Label>()
            .Select(label => label.Text)
            .ToList();
        Assert.InRange(names.IndexOf(wanted.Name), 0, names.IndexOf(first.Name) - 1);
    }

    [Fact]
    public void Player_who_has_trained_is_not_offered_even_if_the_server_lists_him()
    {
        var page = SampleTraining.Page(trained: 1);
        var offered = SampleTraining.EligibleFor(page);
        var trained = page.TrainableMatch.CompletedTrainings[0].Player;
        var first = offered.Players[0];
        offered.Players.Insert(0, trained);
        var driver = new ScreenDriver(
            new GamePage(
                new ToTraining(),
                (ApiHelper.GetMatchTraining(0), page),
                (ApiHelper.GetPlayersToTrain(0, 0), offered)
            )
        );
        driver.See(first.Name);
        driver.DontSee(trained.Name);
    }

    [Fact]
    public void Training_list_keeps_its_scroll_position_when_a_player_is_selected()
    {
        var page = SampleTraining.PlanningPage;
        var last = SampleTraining.EligibleFor(page).Players[^1];
        var driver = new ScreenDriver(Gallery.Training(page));
        driver.ScrollTo(last.Name);
        driver.Screen.FindDeep<TrainingView>()!.PlayerPressed!(last);
        driver.See("Schedule 1 of 3");
        driver.See(last.Name);
    }

    [Fact]
    public void Training_removes_a_player_who_has_left_the_club_after_a_refusal()
    {
        const string Refusal = "He doesn't play for you any more.";
        var page = SampleTraining.Page(trained: 0);
        var offered = SampleTraining.EligibleFor(page);
        var gone = offered.Players[0];
        var driver = new ScreenDriver(
            new GamePage(
                new ToTraining(),
                (ApiHelper.GetMatchTraining(0), page),
                (ApiHelper.GetPlayersToTrain(0, 0), offered),
                new(ApiHelper.TrainForMatch(0, 0, []).Path, _ =>
                {
                    offered.Players.Remove(gone);
                    return new() { Status = ResponseStatus.Error, Message = Refusal };
                })
            )
        );
        driver.See(gone.Name);
        driver.Tap("Train");
        driver.See(Refusal);
        driver.DontSee(gone.Name);
    }

    [Theory]
    [InlineData(0)]
    [InlineData(2)]
    public void Selected_training_focus_is_kept_when_the_page_reloads(int planned)
    {
        var page = SampleTraining.Page(trained: 0);
        var offered = SampleTraining.EligibleFor(page);
        page.TrainableMatch.ScheduledTrainings =
        [
            .. offered
                .Players.Take(planned)
                .Select(player => new ScheduledTraining
                {
                    Player = player,
                    TrainingTypeId = page.TrainableMatch.CurrentTrainingType.Id,
                }),
        ];
        var gamePage = new GamePage(
            new ToTraining(),
            (ApiHelper.GetMatchTraining(0), page),
            (ApiHelper.GetPlayersToTrain(0, 0), offered)
        );
        var driver = new ScreenDriver(gamePage);
        driver.Tap("Change");
        driver.Tap("Bowling Spin");
        driver.See("80%");
        driver.Screen.RunGuarded(gamePage.Game.Frame!.RefreshAll);
        driver.Wait(1);
        driver.See("80%");
    }

    [Fact]
    public void Unsaved_training_schedule_is_kept_when_the_page_reloads()
    {
        var page = SampleTraining.PlanningPage;
        var gamePage = new GamePage(
            new ToTraining(),
            (ApiHelper.GetMatchTraining(0), page),
            (ApiHelper.GetPlayersToSchedule(0, 0), SampleTraining.EligibleFor(page))
        );
        var driver = new ScreenDriver(gamePage);
        driver.See("Schedule 0 of 3");
        driver.Tap(driver.Screen.FindDeep<TrainingView>()!.Players[0]!.SelectionBox);
        driver.See("Schedule 1 of 3");
        driver.Screen.RunGuarded(gamePage.Game.Frame!.RefreshAll);
        driver.Wait(1);
        driver.See("Schedule 1 of 3");

        // opening the list of training focuses and keeping the current one changes nothing
        driver.Tap("Change");
        driver.Tap(driver.Screen.FindDeep<SelectableTile>(tile => tile.IsSelected)!);
        driver.Wait(1);
        driver.See("Schedule 1 of 3");

        // leaving the page asks for confirmation
        driver.Screen.RunGuarded(() => gamePage.Game.Go(new ToSquadUpdate()));
        driver.Tap("No");
        driver.See("Schedule 1 of 3");
        driver.Tap(driver.Screen.FindDeep<TrainingView>()!.Players[0]!.SelectionBox);
        driver.See("Schedule 0 of 3");
        Assert.Null(gamePage.Game.Page!.LeaveConfirmation);
    }

    [Fact]
    public void Reloaded_training_page_shows_players_scheduled_on_another_machine()
    {
        var page = SampleTraining.PlanningPage;
        var later = SampleTraining.PlanningPage;
        var offered = SampleTraining.EligibleFor(page);
        bool isPlanned = false;
        var gamePage = new GamePage(
            new ToTraining(),
            (ApiHelper.GetPlayersToSchedule(0, 0), offered),
            new(ApiHelper.GetMatchTraining(0).Path, _ => isPlanned ? later : page)
        );
        var driver = new ScreenDriver(gamePage);
        driver.See("Schedule 0 of 3");
        int focus = later.TrainableMatch.CurrentTrainingType.Id;
        later.TrainableMatch.ScheduledTrainings =
        [
            .. offered
                .Players.Take(2)
                .Select(player => new ScheduledTraining { Player = player, TrainingTypeId = focus }),
        ];
        isPlanned = true;
        driver.Screen.RunGuarded(gamePage.Game.Frame!.RefreshAll);
        driver.See("2 of 3 scheduled");
    }
}
