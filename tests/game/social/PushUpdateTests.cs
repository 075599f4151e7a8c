using Vantrel.Core;

namespace Vantrel.Game.Tests;

/// <summary>Tests that open pages show what the server pushes to them, even after a lost connection.</summary>
public sealed class PushUpdateTests : ClubTests
{
    const int GlobalChat = ChatPage.GlobalChatBoxId;

    [Fact]
    public void Game_follows_a_chat_only_while_the_chat_is_open()
    {
        int box = 0;
        ChangeWorld(() =>
        {
            box = World.Chats.GetOrCreateConversation(World.Managers[1], Manager).ChatBox;
            World.Chats.Write(box, World.Managers[1], "Who plays today?");
        });
        Go(new ToHome());
        Game.Go(new ToChats());
        Game.Go(new ToChat(box));
        Driver.Tap("Who plays today?", "See the club");
        Driver.Tap("See the club");
        Driver.See("Trophies");
        WaitForListening(Rooms.OfChat(box), isListening: false);
        Game.Frame!.OnBack();
        Driver.See("Who plays today?");
        Driver.Type("Nobody");
        Driver.See("Nobody");
        ChangeWorld(() => World.Chats.Write(box, World.Managers[1], "We do"));
        WaitForPush(() => Driver.Shows("We do"));
    }

    [Theory]
    [InlineData("")]
    [InlineData("No, thank you!")]
    public void Chat_with_a_blocked_manager_does_not_allow_writing(string said)
    {
        int box = 0;
        ChangeWorld(() =>
        {
            box = World.Chats.GetOrCreateConversation(World.Managers[1], Manager).ChatBox;
            if (said != "")
                World.Chats.Write(box, Manager, said);
            World.Chats.Write(box, World.Managers[1], "Buy my coins!");
        });
        Go(new ToHome());
        Game.Go(new ToChat(box));
        Driver.Tap("Buy my coins!", "Block manager");
        Driver.Tap("Block manager");
        Driver.Tap("Confirm");
        Driver.WaitUntil(() => Driver.Screen.FindDeep<ChatView>() is { SendButton.Enabled: false });
        Driver.Tap(Driver.Screen.FindDeep<ChatView>()!.SendButton);
        Driver.See($"You have blocked {World.Managers[1].Name}.");
    }

    [Fact]
    public void New_posts_appear_while_the_forum_is_open()
    {
        Go(new ToForum());
        Driver.See("Search");
        Driver.Wait(2);
        ChangeWorld(() =>
            World.Forum.Add(
                new()
                {
                    ManagerId = 1,
                    Topic = 1,
                    Title = "Who swaps a keeper?",
                    Text = "Mine drops everything.",
                }
            )
        );
        WaitForPush(() => Driver.Shows("Who swaps a keeper?"));
    }

    [Fact]
    public void Friends_list_shows_a_friend_coming_online()
    {
        var (game, _) = StartSecondGame();
        ChangeWorld(() =>
        {
            var friends = World.Managers.Where(manager => !manager.IsComputer).ToList();
            World.Friendships.MakeFriends(friends[0], friends[1], "the ground");
            friends[1].SeenAt = 0;
        });
        Go(new ToFriends());
        Driver.See("Bob Ray");
        Assert.False(Driver.Shows("Online now"));
        _ = game.Server.Send(ApiHelper.RefreshDashboard());
        WaitForPush(() => Driver.Shows("Online now"));
    }

    [Fact]
    public void Chat_shows_each_message_once_and_in_order_despite_disconnections()
    {
        const int Messages = 120;
        Go(new ToChat(GlobalChat));
        Driver.See("Say something");
        for (int i = 0; i < Messages; i++)
        {
            ChangeWorld(() => World.Chats.Write(GlobalChat, World.Managers[1 + i % 20], $"Number {i}"));
            if (i % 20 == 10)
                lock (World.Gate)
                    World.Connections.Close();
            if (i == 70)
            {
                StopServer();
                Driver.Wait(1);
                StartServer();
            }
            Driver.Wait(.1);
            Thread.Sleep(10);
        }
        var chat = Driver.Screen.FindDeep<ChatView>()!;
        WaitForPush(() => Read().LastOrDefault() == $"Number {Messages - 1}");
        while (chat.OlderButton.Active)
        {
            Driver.Screen.RunGuarded(() => chat.OlderButton.Press());
            Driver.Wait(1);
        }
        Assert.Equal(Enumerable.Range(0, Messages).Select(i => $"Number {i}"), Read());

        IEnumerable<string> Read() =>
            chat.DescendantsAndSelf()
                .OfType<ChatMessage>()
                .SelectMany(message => message.DescendantsAndSelf().OfType<Paragraph>())
                .Select(line => line.Text)
                .Where(text => text.StartsWith("Number"));
    }
}
