namespace Vantrel.Server.Tests;

public class FrameTests
{
    [Fact]
    public void What_can_not_be_done_is_told_in_words()
    {
        using var game = new Playground();

        var unbuilt = game.Ask(ApiHelper.sendAllianceCreateRequest());
        Assert.Equal(("NOT_BUILT", "This part of the game isn't open yet."), (unbuilt.status, unbuilt.message));

        game.Token = "1-made-up";
        var stranger = game.Ask(ApiHelper.logout());
        Assert.Equal(("NOT_LOGGED_IN", "Please log in again!"), (stranger.status, stranger.message));
        Assert.Equal(-1, stranger.current_user_data.user_id);
        Assert.DoesNotContain(game.Reports, report => report.Contains("made-up"));
    }
}
