namespace Vantrel.Game.Tests;

public sealed class FirstLeagueTests : ClubTests
{
    [Fact]
    public void Who_joins_a_league_is_welcomed_there_and_sets_his_first_lineup()
    {
        Play.Tap("Join a league", wanted: "Join league");
        Play.Tap("Join league");
        Play.See("Joined league");
        Play.Tap("Great!");
        Play.Until(() => Play.Screen.FindDeep<Advice>() != null);
        Play.Tap("Set line-up");
        Play.Until(() => Play.Screen.FindDeep<LineupView>() is { Part.HasContents: true });
    }
}
