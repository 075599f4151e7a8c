/*
 * Checks that open pages show what changes on the server without a request of their own. Each test
 * opens a page in the inherited game, then changes the world directly or through a second game,
 * and waits for the change to appear. The last test also cuts connections and restarts the server
 * between messages.
 */
using Vantrel.Core;

namespace Vantrel.Game.Tests;

/// <summary>Tests pages that the server updates without being asked, also after the connection was lost.</summary>
public sealed class ListeningTests : ClubTests
{
    const int Everybody = GlobalChatResponse.GlobalChatBoxId;

    [Fact]
    public void Game_follows_a_chat_only_while_the_chat_is_open()
    {
        int box = 0;
        Change(() =>
        {
            box = World.Chats.Between(World.Managers[1], Manager).ChatBox;
            World.Chats.Write(box, World.Managers[1], "Who plays today?");
        });
        Go(new ToHome());
        Game.Go(new ToChats());
        Game.Go(new ToChat(box));
        Play.Tap("Who plays today?", "See the club");
        Play.Tap("See the club");
        Play.See("Trophies");
        // The game must stop listening once the club's page covers the chat. Going back has to
        // start it again, or "We do" would never appear.
        AwaitListening(Rooms.OfChat(box), isThere: false);
        Game.Frame!.GoBack();
        Play.See("Who plays today?");
        Play.Type("Nobody");
        Play.See("Nobody");
        Change(() => World.Chats.Write(box, World.Managers[1], "We do"));
        Await(() => Play.Says("We do"));
    }

    [Theory]
    [InlineData("")]
    [InlineData("No, thank you!")]
    public void Chat_with_a_blocked_manager_does_not_allow_writing(string said)
    {
        int box = 0;
        Change(() =>
        {
            box = World.Chats.Between(World.Managers[1], Manager).ChatBox;
            // Skipped in the first case, so blocking is tried both with and without an earlier
            // message from the manager.
            if (said != "") World.Chats.Write(box, Manager, said);
            World.Chats.Write(box, World.Managers[1], "Buy my coins!");
        });
        Go(new ToHome());
        Game.Go(new ToChat(box));
        Play.Tap("Buy my coins!", "Block User");
        Play.Tap("Block User");
        Play.Tap("Confirm");
        // The pattern also fails while there is no chat view, so the wait simply goes on until the
        // view exists and its button is disabled.
        Play.Until(() => Play.Screen.FindDeep<ChatView>() is { SendButton.Enabled: false });
        Play.Tap(Play.Screen.FindDeep<ChatView>()!.SendButton);
        Play.See($"You have blocked {World.Managers[1].Name}.");
    }

    [Fact]
    public void New_posts_appear_while_the_forum_is_open()
    {
        Go(new ToForum());
        Play.See("Search");
        // Lets the page finish opening, so that the post arrives as an update and not with the
        // first load.
        Play.Wait(2);
        Change(() => World.Forum.Add(new() { ManagerId = 1, Topic = 1, Title = "Who swaps a keeper?", Text = "Mine drops everything." }));
        Await(() => Play.Says("Who swaps a keeper?"));
    }

    [Fact]
    public void Friends_list_shows_a_friend_coming_online()
    {
        var (game, _) = StartSecondGame();
        Change(() =>
        {
            var friends = World.Managers.Where(manager => !manager.IsComputer).ToList();
            World.Friendships.Unite(friends[0], friends[1], "the ground");
            // Makes the friend look long absent. Otherwise "Here now" could show from the start
            // and prove nothing.
            friends[1].SeenAt = 0;
        });
        Go(new ToFriends());
        Play.See("Bob Ray");
        Assert.False(Play.Says("Here now"));
        // Any request from the second game marks its manager as present. The response doesn't
        // matter, so it isn't awaited.
        _ = game.Server.Send(ApiHelper.RefreshDashboard());
        Await(() => Play.Says("Here now"));
    }

    [Fact]
    public void Chat_shows_each_message_once_and_in_order_despite_disconnections()
    {
        const int Messages = 120;
        Go(new ToChat(Everybody));
        Play.See("Say something");
        for (int i = 0; i < Messages; i++)
        {
            Change(() => World.Chats.Write(Everybody, World.Managers[1 + i % 20], $"Number {i}"));
            // Closes the connections after messages 10, 30, 50, 70, 90 and 110. At 70 the server
            // is stopped as well, so the game must catch up after both kinds of loss.
            if (i % 20 == 10) lock (World.Gate) World.Lines.Close();
            if (i == 70)
            {
                StopServer();
                Play.Wait(1);
                StartServer();
            }
            Play.Wait(.1);
            Thread.Sleep(10);
        }
        var chat = Play.Screen.FindDeep<ChatView>()!;
        Await(() => Read().LastOrDefault() == $"Number {Messages - 1}");
        // Loads older messages until none are left, waiting after each press so that the button's
        // state is up to date.
        while (chat.OlderButton.Active)
        {
            Play.Screen.Guarded(() => chat.OlderButton.Press());
            Play.Wait(1);
        }
        // Comparing the whole sequence from 0 to 119 reveals lost, repeated and misplaced messages
        // alike.
        Assert.Equal(Enumerable.Range(0, Messages).Select(i => $"Number {i}"), Read());

        // Walks the view afresh on each call and keeps only the numbered texts, leaving out other
        // paragraphs within the messages.
        IEnumerable<string> Read() =>
            chat.All().OfType<ChatMessage>().SelectMany(message => message.All().OfType<Paragraph>()).Select(line => line.Text)
                .Where(text => text.StartsWith("Number"));
    }
}
