using Vantrel.Core;

namespace Vantrel.Game.Tests;

/// <summary>Tests that open pages show what the server pushes to them, even after a lost connection.</summary>
public sealed class PushUpdateTests : ClubTests
{
    const int GlobalChat = ChatPage.GlobalChatBoxId;

    /// <summary>Any computer manager.</summary>
    Server.Manager OtherManager => World.Managers[1];

    /// <summary>Begins a private chat between the manager and a computer manager, who has written last.</summary>
    /// <param name="ownMessage">What the manager has written before, or empty.</param>
    int CreateChat(string message, string ownMessage = "")
    {
        int chat = 0;
        ChangeWorld(() =>
        {
            chat = World.Chats.GetOrCreateConversation(OtherManager, Manager).ChatBox;
            if (ownMessage != "")
                World.Chats.Write(chat, Manager, ownMessage);
            World.Chats.Write(chat, OtherManager, message);
        });
        return chat;
    }

    [Fact]
    public void Game_follows_a_chat_only_while_the_chat_is_open()
    {
        int chat = CreateChat("Who plays today?");
        Go(new ToHome());
        Game.Go(new ToChats());
        Game.Go(new ToChat(chat));
        WaitForListening(Rooms.OfChat(chat));

        Driver.Tap("Who plays today?", wanted: "See the club");
        Driver.Tap("See the club");
        Driver.See("Trophies");
        WaitForListening(Rooms.OfChat(chat), isListening: false);

        Game.Frame!.OnBack();
        Driver.See("Who plays today?");
        Driver.Type("Nobody");
        Driver.See("Nobody");
        ChangeWorld(() => World.Chats.Write(chat, OtherManager, "We do"));
        WaitForPush(() => Driver.Shows("We do"));
    }

    [Theory]
    [InlineData("")]
    [InlineData("No, thank you!")]
    public void Chat_with_a_blocked_manager_does_not_allow_writing(string ownMessage)
    {
        int chat = CreateChat("Buy my coins!", ownMessage);
        Go(new ToHome());
        Game.Go(new ToChat(chat));

        Driver.Tap("Buy my coins!", wanted: "Block manager");
        Driver.Tap("Block manager");
        Driver.Tap("Confirm");

        Driver.WaitUntil(() => Driver.Screen.FindDeep<ChatView>() is { SendButton.Enabled: false });
        Driver.Tap(Driver.Screen.FindDeep<ChatView>()!.SendButton);
        Driver.See($"You have blocked {OtherManager.Name}.");
    }

    [Fact]
    public void New_posts_appear_while_the_forum_is_open()
    {
        Go(new ToForum());
        Driver.See("Search");
        Driver.Wait(2);

        var post = new Server.ForumThread
        {
            ManagerId = OtherManager.Id,
            Topic = 1,
            Title = "Who swaps a keeper?",
            Text = "Mine drops everything.",
        };
        ChangeWorld(() => World.Forum.Add(post));

        WaitForPush(() => Driver.Shows("Who swaps a keeper?"));
    }

    [Fact]
    public void Friends_list_shows_a_friend_coming_online()
    {
        var ann = Manager;
        var (bobsGame, _) = StartSecondGame();
        ChangeWorld(() =>
        {
            var bob = World.Managers.Single(manager => manager.Name == "Bob Ray");
            World.Friendships.MakeFriends(ann, bob, "the ground");
            World.Managers.Edit(bob).SeenAt = 0;
        });
        Go(new ToFriends());
        Driver.See("Bob Ray");
        Assert.False(Driver.Shows("Online now"));

        // any request shows that Bob is playing
        _ = bobsGame.Server.Send(ApiHelper.RefreshDashboard());

        WaitForPush(() => Driver.Shows("Online now"));
    }

    [Fact]
    public void Chat_shows_each_message_once_and_in_order_despite_disconnections()
    {
        const int MessageCount = 120;
        Go(new ToChat(GlobalChat));
        Driver.See("Say something");
        for (int number = 0; number < MessageCount; number++)
        {
            var writer = World.Managers[1 + number % 20];
            ChangeWorld(() => World.Chats.Write(GlobalChat, writer, $"Number {number}"));
            if (number % 20 == 10)
                lock (World.Gate)
                    World.Connections.Close();
            if (number == 70)
                RestartServer();
            Driver.Wait(.1);
            Thread.Sleep(10); // gives messages a chance to arrive before the next interruption
        }

        var chat = Driver.Screen.FindDeep<ChatView>()!;
        WaitForPush(() => ReadMessages().LastOrDefault() == $"Number {MessageCount - 1}");
        while (chat.OlderButton.Active)
        {
            Driver.Screen.RunGuarded(() => chat.OlderButton.Press());
            Driver.Wait(1);
        }
        Assert.Equal(Enumerable.Range(0, MessageCount).Select(number => $"Number {number}"), ReadMessages());

        void RestartServer()
        {
            StopServer();
            Driver.Wait(1);
            StartServer();
        }

        IEnumerable<string> ReadMessages() =>
            chat.DescendantsAndSelf()
                .OfType<ChatMessage>()
                .SelectMany(message => message.DescendantsAndSelf().OfType<Paragraph>())
                .Select(line => line.Text)
                .Where(text => text.StartsWith("Number"));
    }
}
