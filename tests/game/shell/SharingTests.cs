/*
 * Checks that sharing saves a picture, copies the words to the clipboard, and tells the manager
 * how it went. The tests share a panel of a page and a celebration in a match, and make saving
 * fail once. Each points the game at a path in its own temporary folder, which is deleted
 * afterwards.
 */
using Vantrel.Look;
using Vantrel.Stage.Tests;

namespace Vantrel.Game.Tests;

public sealed class SharingTests : IDisposable
{
    readonly string folder = Directory.CreateTempSubdirectory("sharing").FullName;

    [Fact]
    public void A_part_of_the_page_becomes_a_picture_with_words_to_send_along()
    {
        // Doesn't exist yet, so the game has to create it.
        string pictures = Path.Combine(folder, "mine");
        var game = Games.New(pictures: pictures);
        var play = new Play(game);
        var part = game.parent_panel.Add(new Panel { Width = 300, Height = 200, Anchor = new(.5f, .5f) });
        play.Wait(.1);

        game.shareScreenshot("Net worth", "Look at my club!", part);
        play.See("on the clipboard");

        // Sharing once must leave exactly one file, as large as the shared panel and not the whole
        // screen.
        using var picture = SKBitmap.Decode(Assert.Single(Directory.GetFiles(pictures)));
        Assert.Equal((300, 200), (picture.Width, picture.Height));
        Assert.Equal("Net worth\nLook at my club!", play.Screen.Clipboard.Text);
    }

    [Fact]
    public void What_somebody_has_reached_in_a_match_can_be_shared_while_it_is_celebrated()
    {
        var game = Games.New(pictures: folder);
        var play = new Play(game);
        var match = SampleMatch.Page().match;
        // Gives the event's batsman_id of 1 a player, whose name appears in the shared words.
        match.user_player_id_model_dictionary[1] = match.home_team_players[0];
        var view = game.parent_panel.Add(new MatchView());
        play.Screen.Run(() => new MatchUIController(view, game, new(play.Screen.Time)).milestoneAnimation(match, new() { event_type = "fifty", batsman_id = 1 }));
        play.Wait(.5);
        play.Tap(view.FindDeep<MomentBand>()!.Share);
        play.See("on the clipboard");

        Assert.Single(Directory.GetFiles(folder));
        Assert.Equal("HALF-CENTURY\nArjun Mehra scores a Fifty! Well played!", play.Screen.Clipboard.Text);
    }

    [Fact]
    public void A_picture_that_cannot_be_kept_is_told()
    {
        string file = Path.Combine(folder, "file");
        // A file now stands where the folder would have to be, so no picture can be saved there.
        File.WriteAllText(file, "");
        var game = Games.New(pictures: file);
        var play = new Play(game);
        game.shareScreenshot("Live Match", "");
        play.See("can't be saved");
    }

    public void Dispose() => Directory.Delete(folder, recursive: true);
}
