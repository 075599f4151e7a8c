using Vantrel.Core;

namespace Vantrel.Game.Tests;

public class ChatBarTests
{
    static LeagueMessage Say(string words) => new() { Sender = new() { UserName = "Ann" }, Message = words };

    [Fact]
    public void The_last_two_are_read_even_when_the_page_was_left_while_they_came()
    {
        var bar = new ChatBar();
        var play = new Play(bar);
        bar.Rise();
        bar.Show(Say("Two"), Say("One"));
        play.Wait(1);
        bar.Show(Say("Four"), Say("Three"));
        bar.Active = false;
        play.Wait(1);
        bar.Active = true;
        bar.Show(Say("Six"), Say("Five"));
        play.Wait(1);
        play.See("Six");
        play.See("Five");
        play.DontSee("Four");
    }
}
