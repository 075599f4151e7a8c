using Vantrel.Core;

namespace Vantrel.Game.Tests;

public sealed class ClassicHomeTests
{
    [Theory]
    [InlineData("classic-home-live", "Talk of the day")]
    [InlineData("classic-home-announced", "The server rests", "Talk of the day")]
    [InlineData("classic-home-most", "The server rests")]
    public void All_that_home_can_have_is_seen_at_once(string page, params string[] talk)
    {
        var play = new Play(new Gallery().Pages[page].Build());
        foreach (string words in talk) play.See(words);
        play.Wait(1);
        var scroll = play.Screen.FindDeep<ClassicHomeView>()!.FindDeep<Scroll>()!;
        scroll.At = 100;
        Assert.Equal(0, scroll.At);
    }

    [Theory]
    [InlineData(TaskKind.Account)]
    [InlineData(TaskKind.Password)]
    public void Whoever_could_lose_his_club_with_his_machine_can_keep_it_safe(string task)
    {
        var home = SampleClassic.Home;
        home.DashboardCounters.Add(new() { Type = task });
        var page = SampleDashboard.Page(home);
        page.IsClassic = true;
        new Play(page).See("Keep safe");
    }
}
