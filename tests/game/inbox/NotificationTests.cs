using Vantrel.Server;

namespace Vantrel.Game.Tests;

public sealed class NotificationTests : IDisposable
{
    const int PageOfTheServer = 15;

    readonly string folder = Directory.CreateTempSubdirectory("inbox").FullName;
    readonly GameServer server;
    readonly GameManager game;
    readonly Play play;

    public NotificationTests()
    {
        server = new(new() { Folder = folder, Seed = 7 });
        server.Start();
        game = Games.New(server.Url);
        play = new(game);
        play.Screen.Guarded(() => game.gotoLandingPage());
        play.Tap("Create team");
        play.Tap("Found the club");
        play.See("Play now");
    }

    Manager Manager => server.World.Managers.Single(manager => !manager.IsComputer);

    void Tell(string news)
    {
        lock (server.World.Gate)
        {
            server.World.Notices.Tell(server.World.Clubs[Manager.ClubId], news, "LeaguePage");
            server.World.Commit();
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
        Assert.True(server.World.Notices.Of(Manager).Single().IsRead);
    }

    [Fact]
    public void Older_news_is_fetched_when_it_is_wanted()
    {
        for (int i = PageOfTheServer + 1; i > 0; i--) Tell($"News number {i}");
        play.Screen.Guarded(() => game.openNotificationsPopup());
        play.See("News number 1");
        play.ScrollTo("Show older ones");
        play.Tap("Show older ones");
        play.ScrollTo($"News number {PageOfTheServer + 1}");
        play.DontSee("Show older ones");
    }

    public void Dispose()
    {
        server.Stop();
        Directory.Delete(folder, recursive: true);
    }
}
