namespace Vantrel.Game.Tests;

public sealed class ComicTests
{
    [Theory]
    [InlineData("How a club rises"), InlineData("")]
    public void The_story_is_told_to_whoever_asks_or_waits_and_leads_to_a_club_of_his_own(string asks)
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
