/*
 * Checks news from the server's World to the popup: opening an item leads to its page and marks it
 * as read, and older items come on request.
 */
namespace Vantrel.Game.Tests;

public sealed class NotificationTests : ClubTests
{
    const int PageOfTheServer = 15;

    void Tell(string news)
    {
        lock (World.Gate)
        {
            World.Notices.Tell(World.Clubs[Manager.ClubId], news, "LeaguePage");
            World.Commit();
        }
    }

    [Fact]
    public void News_that_came_since_the_last_look_is_there_and_leads_to_its_page()
    {
        Tell("Promoted!");
        play.Screen.Guarded(() => game.openNotificationsPopup());
        play.Tap("Promoted!");
        play.Until(() => game.getCurrentPageLayoutController()!.active_content_panel_instance!.Template == "LeaguePage");
        play.Until(() => game.current_user_data!.notification_counter == 0);
        Assert.True(World.Notices.Of(Manager).Single().IsRead);
    }

    [Fact]
    public void Older_news_is_fetched_when_it_is_wanted()
    {
        // Counts down from 16, so number 1 is the newest and number 16 the oldest. With 15 to a
        // page, only number 16 is left for "Show older ones", which then disappears.
        for (int i = PageOfTheServer + 1; i > 0; i--) Tell($"News number {i}");
        play.Screen.Guarded(() => game.openNotificationsPopup());
        play.See("News number 1");
        play.ScrollTo("Show older ones");
        play.Tap("Show older ones");
        play.ScrollTo($"News number {PageOfTheServer + 1}");
        play.DontSee("Show older ones");
    }
}
