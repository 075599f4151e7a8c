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

    /// <summary>The server sends a chat's messages only to games that follow it.</summary>
    [Fact]
    public void Game_stops_following_a_chat_when_another_page_is_opened()
    {
        int chat = CreateChat("Who plays today?");
        OpenChatFromList(chat);

        OpenClubOfWriter("Who plays today?"); // leaves the chat

        WaitForListening(Rooms.OfChat(chat), isListening: false);
    }

    [Fact]
    public void Chat_receives_messages_again_after_the_manager_returns_to_it()
    {
        int chat = CreateChat("Who plays today?");
        OpenChatFromList(chat);
        OpenClubOfWriter("Who plays today?"); // leaves the chat

        Game.Frame!.OnBack();
        Driver.See("Who plays today?");
        ChangeWorld(() => World.Chats.Write(chat, OtherManager, "We do"));

        WaitForPush(() => Driver.Shows("We do"));
    }

    [Fact]
    public void Manager_can_type_at_once_after_returning_to_a_chat()
    {
        int chat = CreateChat("Who plays today?");
        OpenChatFromList(chat);
        OpenClubOfWriter("Who plays today?"); // leaves the chat
        Driver.Settle();

        Game.Frame!.OnBack();
        Driver.See("Who plays today?");
        Driver.Type("Nobody");

        Driver.See("Nobody");
    }

    void OpenChatFromList(int chat)
    {
        Go(new ToHome());
        Game.Go(new ToChats());
        Game.Go(new ToChat(chat));
        WaitForListening(Rooms.OfChat(chat));
    }

    /// <summary>Opens the page of the club whose manager has written a message.</summary>
    void OpenClubOfWriter(string message)
    {
        Driver.Tap(message, until: "See the club");
        Driver.Tap("See the club");
        Driver.See("Trophies"); // on the page of a club
    }

    /// <summary>Such a chat accepts no more messages, not even from managers who have answered before.</summary>
    [Theory]
    [InlineData("")]
    [InlineData("No, thank you!")]
    public void Chat_with_a_blocked_manager_does_not_allow_writing(string ownMessage)
    {
        int chat = CreateChat("Buy my coins!", ownMessage);
        Go(new ToHome());
        Game.Go(new ToChat(chat));

        BlockSender("Buy my coins!");

        Driver.WaitUntil(() => Driver.Screen.FindDeep<ChatView>() is { SendButton.Enabled: false });
        Driver.Tap(Driver.Screen.FindDeep<ChatView>()!.SendButton);
        Driver.See($"You have blocked {OtherManager.Name}.");
    }

    /// <summary>Blocks the manager who has written a message, in the menu of this message.</summary>
    void BlockSender(string message)
    {
        Driver.Tap(message, until: "Block manager");
        Driver.Tap("Block manager");
        Driver.Tap("Confirm");
    }

    [Fact]
    public void New_posts_appear_while_the_forum_is_open()
    {
        Go(new ToForum());
        WaitForListening(Rooms.OfForum());
        Driver.See("Who writes here?"); // an earlier post

        AddForumPost("Who swaps a keeper?");

        WaitForPush(() => Driver.Shows("Who swaps a keeper?"));
    }

    void AddForumPost(string title)
    {
        var post = new Server.ForumThread
        {
            ManagerId = OtherManager.Id,
            Topic = 1,
            Title = title,
            Text = "Mine drops everything.",
        };
        ChangeWorld(() => World.Forum.Add(post));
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

    /// <summary>The game connects again by itself, and loads the messages that it has missed.</summary>
    [Fact]
    public void Chat_shows_each_message_once_and_in_order_despite_disconnections()
    {
        Go(new ToChat(GlobalChat));
        Driver.See("Say something");

        WriteMessagesWhileDisconnecting(from: 1, to: 60);
        RestartServer();
        WriteMessagesWhileDisconnecting(from: 61, to: 120);

        var chat = Driver.Screen.FindDeep<ChatView>()!;
        WaitForPush(() => ReadNumbers(chat).LastOrDefault() == 120);
        LoadOlderMessages(chat);
        Assert.Equal(Enumerable.Range(1, 120), ReadNumbers(chat));
    }

    /// <summary>Writes numbered messages to the global chat, and interrupts the connection before every twentieth.</summary>
    void WriteMessagesWhileDisconnecting(int from, int to)
    {
        const int MessagesInBetween = 20;
        for (int number = from; number <= to; number++)
        {
            int position = (number - 1) % MessagesInBetween;
            if (position == 0)
                lock (World.Gate)
                    World.Connections.Close();
            // each is written by another manager, because nobody can write so much
            var writer = World.Managers[1 + position];
            ChangeWorld(() => World.Chats.Write(GlobalChat, writer, $"Number {number}"));
            Driver.Wait(.1);
            Thread.Sleep(10); // gives messages a chance to arrive before the next interruption
        }
    }

    void RestartServer()
    {
        StopServer();
        Driver.Settle();
        StartServer();
    }

    void LoadOlderMessages(ChatView chat)
    {
        while (chat.OlderButton.Active)
        {
            Driver.Screen.RunGuarded(() => chat.OlderButton.Press());
            Driver.Settle();
        }
    }

    /// <summary>The numbers of the messages that the chat shows, from top to bottom.</summary>
    static IEnumerable<int> ReadNumbers(ChatView chat) =>
        chat.DescendantsAndSelf()
            .OfType<ChatMessage>()
            .SelectMany(message => message.DescendantsAndSelf().OfType<Paragraph>())
            .Where(line => line.Text.StartsWith("Number "))
            .Select(line => int.Parse(line.Text["Number ".Length..]));
}
