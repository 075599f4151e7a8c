/*
 * Drives the training page with canned data and checks what it then displays. A test builds a
 * sample page, derives the offered players from it, and hands the data either to Gallery.Training
 * or to a RealPage, whose answers are listed by API call. Play then scrolls, taps and waits on
 * that page. Some tests change the data, or a flag that an answer reads, while the page is open;
 * the change has to come before the reload or message that is meant to reveal it.
 */
using Vantrel.Core;
using Vantrel.Look;

namespace Vantrel.Game.Tests;

public class TrainingTests
{
    [Fact]
    public void Training_rows_open_the_card_of_their_own_player()
    {
        var page = SampleTraining.Page(trained: 2);
        var offered = SampleTraining.Offered(page);
        var play = new Play(Gallery.Training(page));
        // The order in which the page is expected to list its rows. The loop relies on it, because
        // it uses the same position in both lists.
        Player[] listed = [.. offered.Players, .. page.TrainableMatch.AlreadyTrainedPlayersData.Select(log => log.Player), .. offered.IneligiblePlayers];
        play.See(listed[0].Name);
        var players = play.Screen.FindDeep<TrainingView>()!.Players;
        // Counts from the end, so the last four rows are pressed. With 20 players, for example, 4
        // means index 16 in both lists, as ^4 and as 20 - 4.
        foreach (int last in new[] { 4, 3, 2, 1 })
        {
            var player = listed[^last];
            play.ScrollTo(player.Name);
            players[listed.Length - last]!.Player.Press();
            // While no card is open the expression is null, which the comparison with true turns
            // into "not yet".
            play.Until(() => play.Screen.FindDeep<BigPlayerCard>()?.All().OfType<Label>().Any(label => label.Text == player.GetLastName()) == true);
            // The card has to be gone before the next round, whose search could otherwise find
            // this one.
            play.Tap("Close", () => play.Screen.FindDeep<BigPlayerCard>() == null);
        }
    }

    [Fact]
    public void Training_page_offers_a_match_once_the_next_season_begins()
    {
        const string Break = "There is no match to train for.";
        bool isBreak = true;
        var page = SampleTraining.Page(trained: 0);
        var offered = SampleTraining.Offered(page);
        // The lambda reads isBreak at each request, so the same call can first be refused and
        // later answered with the match.
        var real = new RealPage(
            new ToTraining(), (ApiHelper.GetPlayersEligibleForTrainingData(0, 0), offered),
            new(ApiHelper.GetTrainingData(0).Path, _ => isBreak ? new() { Status = AnswerStatus.Error, Message = Break } : page));
        var play = new Play(real);
        play.See(Break);
        isBreak = false;
        // The flag is already cleared here, so a request that follows this message to the
        // manager's room gets the match.
        play.Screen.Guarded(() => real.Game.Server.Hear(Rooms.OfManager(real.Manager.UserId), new()));
        play.See(offered.Players[0].Name);
    }

    [Theory]
    [InlineData(true), InlineData(false)]
    public void Training_lists_the_requested_player_first_even_with_an_unsuitable_focus(bool suits)
    {
        var page = SampleTraining.Page(trained: 0);
        var offered = SampleTraining.Offered(page);
        // Takes the last player of either list, who would not come first without being requested.
        var (first, wanted) = (offered.Players[0], (suits ? offered.Players : offered.IneligiblePlayers)[^1]);
        var play = new Play(new RealPage(
            new ToTraining(wanted.Id), (ApiHelper.GetTrainingData(0), page), (ApiHelper.GetPlayersEligibleForTrainingData(0, 0), offered)));
        play.See(wanted.Name);
        var names = play.Screen.FindDeep<TrainingView>()!.Players.All().OfType<Label>().Select(label => label.Text).ToList();
        // The positions count all labels, not just names. If the first offered player is at 5, the
        // requested one must be at 0 to 4. A missing name gives -1 and fails, whichever of the two
        // it is.
        Assert.InRange(names.IndexOf(wanted.Name), 0, names.IndexOf(first.Name) - 1);
    }

    [Fact]
    public void Player_who_has_trained_isnt_offered_even_if_the_server_lists_him()
    {
        var page = SampleTraining.Page(trained: 1);
        var offered = SampleTraining.Offered(page);
        var (trained, first) = (page.TrainableMatch.AlreadyTrainedPlayersData[0].Player, offered.Players[0]);
        // Comes after the first offered player was read, as index 0 now holds the trained one.
        offered.Players.Insert(0, trained);
        var play = new Play(new RealPage(
            new ToTraining(), (ApiHelper.GetTrainingData(0), page), (ApiHelper.GetPlayersEligibleForTrainingData(0, 0), offered)));
        // Waits for the list to be filled; on an empty page the check for absence would prove
        // nothing.
        play.See(first.Name);
        play.DontSee(trained.Name);
    }

    [Fact]
    public void Training_list_keeps_its_scroll_position_when_a_player_is_selected()
    {
        var page = SampleTraining.Later;
        var last = SampleTraining.Offered(page).Players[^1];
        var play = new Play(Gallery.Training(page));
        play.ScrollTo(last.Name);
        // Calls the handler directly instead of tapping, so no press on a row can move the list.
        play.Screen.FindDeep<TrainingView>()!.Chosen!(last);
        play.See("Schedule 1 of 3");
        play.See(last.Name);
    }

    [Fact]
    public void Training_removes_a_player_who_has_left_the_club_after_a_refusal()
    {
        const string Refusal = "He doesn't play for you any more.";
        var page = SampleTraining.Page(trained: 0);
        var offered = SampleTraining.Offered(page);
        var gone = offered.Players[0];
        var play = new Play(new RealPage(
            new ToTraining(), (ApiHelper.GetTrainingData(0), page), (ApiHelper.GetPlayersEligibleForTrainingData(0, 0), offered),
            new(ApiHelper.TrainForMatch(0, 0, []).Path, _ =>
            {
                // The other answer returns this same object, so the player is missing from it when
                // the page next asks who can train.
                offered.Players.Remove(gone);
                return new() { Status = AnswerStatus.Error, Message = Refusal };
            })));
        play.See(gone.Name);
        play.Tap("Train");
        play.See(Refusal);
        play.DontSee(gone.Name);
    }

    [Theory]
    [InlineData(0)]
    [InlineData(2)]
    public void Selected_training_focus_is_kept_when_the_page_reloads(int planned)
    {
        var page = SampleTraining.Page(trained: 0);
        var offered = SampleTraining.Offered(page);
        // With 0 this is an empty list. With 2, the scheduled players bring the current focus
        // along, which must not displace the one chosen below.
        page.TrainableMatch.ScheduledTrainingPlayersData = [.. offered.Players.Take(planned).Select(player => new SelectedTrainingPlayerData
        {
            Player = player, TrainingTypeId = page.TrainableMatch.CurrentTrainingType.Id,
        })];
        var real = new RealPage(
            new ToTraining(), (ApiHelper.GetTrainingData(0), page), (ApiHelper.GetPlayersEligibleForTrainingData(0, 0), offered));
        var play = new Play(real);
        play.Tap("Change");
        play.Tap("Bowling Spin");
        play.See("80%");
        play.Screen.Guarded(real.Game.Frame!.ShowAgain);
        // Without the pause, the check could still match what was displayed before the reload.
        play.Wait(1);
        play.See("80%");
    }

    [Fact]
    public void Unsaved_training_schedule_is_kept_when_the_page_reloads()
    {
        var page = SampleTraining.Later;
        // Planning for a later match gets its players from the scheduler call, not from the one
        // used in the tests above.
        var real = new RealPage(
            new ToTraining(), (ApiHelper.GetTrainingData(0), page),
            (ApiHelper.GetPlayersEligibleForSchedulerTrainingDataForRevampedTraining(0, 0), SampleTraining.Offered(page)));
        var play = new Play(real);
        play.See("Schedule 0 of 3");
        play.Tap(play.Screen.FindDeep<TrainingView>()!.Players[0]!.Tick);
        play.See("Schedule 1 of 3");
        play.Screen.Guarded(real.Game.Frame!.ShowAgain);
        play.Wait(1);
        play.See("Schedule 1 of 3");

        // opening the list of focuses and keeping the current one changes nothing
        play.Tap("Change");
        play.Tap(play.Screen.FindDeep<ChoiceTile>(tile => tile.Lit)!);
        play.Wait(1);
        play.See("Schedule 1 of 3");

        // leaving the page asks for confirmation
        play.Screen.Guarded(() => real.Game.Go(new ToSquadUpdate()));
        play.Tap("No");
        play.See("Schedule 1 of 3");
        // A second tap on the same tick takes the player out again, from 1 back to 0, which leaves
        // nothing to confirm.
        play.Tap(play.Screen.FindDeep<TrainingView>()!.Players[0]!.Tick);
        play.See("Schedule 0 of 3");
        Assert.Null(real.Game.Page!.Farewell);
    }

    [Fact]
    public void Reloaded_training_page_shows_players_scheduled_on_another_machine()
    {
        var (page, later) = (SampleTraining.Later, SampleTraining.Later);
        var offered = SampleTraining.Offered(page);
        bool isPlanned = false;
        var real = new RealPage(
            new ToTraining(), (ApiHelper.GetPlayersEligibleForSchedulerTrainingDataForRevampedTraining(0, 0), offered),
            new(ApiHelper.GetTrainingData(0).Path, _ => isPlanned ? later : page));
        var play = new Play(real);
        play.See("Schedule 0 of 3");
        int focus = later.TrainableMatch.CurrentTrainingType.Id;
        // Filled in before the flag switches the answer. The page then reports these two as
        // scheduled, in other words than it uses for an unsaved selection.
        later.TrainableMatch.ScheduledTrainingPlayersData =
            [.. offered.Players.Take(2).Select(player => new SelectedTrainingPlayerData { Player = player, TrainingTypeId = focus })];
        isPlanned = true;
        play.Screen.Guarded(real.Game.Frame!.ShowAgain);
        play.See("2 of 3 scheduled");
    }
}
