namespace Vantrel.Game.Tests;

public class FirstPageTests
{
    public static TheoryData<string> Pages => [.. new Gallery().Pages.Keys];

    /// <summary>Every key screen opens, lives for a while, stands a press of every key, and leads back.</summary>
    [Theory, MemberData(nameof(Pages))]
    public void A_page_opens_and_leads_back(string name)
    {
        var page = new Gallery().Pages[name];
        var play = new Play(new FirstPage(), name);
        play.ScrollTo(page.About);
        play.Tap(page.About);
        play.DontSee(page.About);
        foreach (var key in Enum.GetValues<Key>())
            if (key is not (Key.Escape or Key.Enter or Key.Space)) play.Press(key);
        play.Wait(1);
        for (int i = 0; i < 3 && !play.Says("Vantrel"); i++)
        {
            play.Press(Key.Escape);
            play.Wait(.5);
            // a match asks first
            if (play.Says("Are you sure")) play.Tap("Yes");
        }
        play.ScrollTo(page.About);
    }
}
