namespace Vantrel.Game.Tests;

public sealed class ComicTests
{
    [Theory]
    [InlineData("How a club rises"), InlineData("")]
    public void Comic_opens_on_request_or_after_a_while_and_leads_to_signup(string asks)
    {
        var game = Games.New();
        var play = new Play(game);
        play.Screen.Guarded(() => game.Go(new ToLogin()));
        if (asks != "") play.Tap(asks);
        else play.Wait(26);
        play.Until(() => play.Screen.FindDeep<ComicView>() != null);
        play.Tap("Found your own club");
        play.See("It takes a minute");
    }
}
