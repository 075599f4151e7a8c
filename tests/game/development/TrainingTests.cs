using Vantrel.Core;
using Vantrel.Look;

namespace Vantrel.Game.Tests;

public class TrainingTests
{
    [Fact]
    public void Each_row_opens_the_card_of_its_own_player_also_when_he_has_trained_or_cant()
    {
        var page = SampleTraining.Page(trained: 2);
        var offered = SampleTraining.Offered(page);
        var play = new Play(Gallery.Training(page));
        Player[] listed = [.. offered.Players, .. page.TrainableMatch.AlreadyTrainedPlayersData.Select(log => log.Player), .. offered.IneligiblePlayers];
        play.See(listed[0].Name);
        var players = play.Screen.FindDeep<TrainingView>()!.Players;
        foreach (int last in new[] { 4, 3, 2, 1 })
        {
            var player = listed[^last];
            play.ScrollTo(player.Name);
            players[listed.Length - last]!.Player.Press();
            play.Until(() => play.Screen.FindDeep<BigPlayerCard>()?.All().OfType<Label>().Any(label => label.Text == player.GetLastName()) == true);
            play.Tap("Close", () => play.Screen.FindDeep<BigPlayerCard>() == null);
        }
    }
}
