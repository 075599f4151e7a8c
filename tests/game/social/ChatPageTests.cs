using Vantrel.Core;

namespace Vantrel.Game.Tests;

public class ChatPageTests
{
    [Fact]
    public void Chat_sorts_new_messages_by_ID_and_removes_deleted_ones()
    {
        var room = Rooms.OfChat(7);
        var ann = new User
        {
            Id = 5,
            TeamId = 5,
            UserName = "Ann",
        };
        var page = new GamePage(
            new ToChat(7),
            (ApiHelper.GetChat(7, 0), new ChatPage { Messages = [CreateMessage(4, "Four"), CreateMessage(2, "Two")] })
        );
        var driver = new ScreenDriver(page);
        driver.See("Four");
        foreach (int id in new[] { 5, 3, 5, 4 })
            page.Game.Server.Receive(room, new() { MessageId = id, Message = CreateMessage(id, $"Told {id}") });
        page.Game.Server.Receive(Rooms.OfChat(8), new() { MessageId = 9, Message = CreateMessage(9, "Elsewhere") });
        Assert.Equal(["Two", "Told 3", "Four", "Told 5"], Words());
        page.Game.Server.Receive(room, new() { MessageId = 4, IsGone = true });
        Assert.Equal(["Two", "Told 3", "Told 5"], Words());

        ChatEntry CreateMessage(int id, string text) =>
            new()
            {
                Id = id,
                Sender = ann,
                Message = text,
            };
        IEnumerable<string> Words() =>
            driver
                .Screen.DescendantsAndSelf()
                .OfType<ChatMessage>()
                .Select(message => message.FindDeep<Paragraph>()!.Text);
    }

    [Fact]
    public void Chat_keeps_an_unsent_reply_as_a_draft()
    {
        var question = new ChatEntry { Id = 3, Message = "Did we win?" };
        var page = new GamePage(new ToChat(7), (ApiHelper.GetChat(7, 0), new ChatPage { Messages = [question] }));
        var driver = new ScreenDriver(page);
        driver.Wait(1);
        driver.Tap(driver.Screen.FindDeep<ChatMessage>()!.ReplyButton);
        Assert.Equal("", Open(7, thenTypes: "Well pl"));
        Assert.Equal("", Open(8));
        Assert.Equal("Well pl", Open(7, thenTypes: "ayed!"));
        Assert.Equal("Well played!", Open(7));

        string Open(int chat, string thenTypes = "")
        {
            if (driver.Screen.FindDeep<ChatView>() == null)
                driver.Screen.RunGuarded(() => page.Game.Go(new ToChat(chat)));
            driver.Wait(1);
            var view = driver.Screen.FindDeep<ChatView>()!;
            Assert.Equal(chat == 7 ? 3 : null, view.RepliedMessage?.Id);
            string found = view.MessageField.Text;
            driver.Type(thenTypes);
            driver.Tap(view.CloseButton);
            driver.Wait(1);
            return found;
        }
    }

    [Fact]
    public void Chat_buttons_leave_the_focus_in_the_text_field()
    {
        var driver = new ScreenDriver(new GamePage(new ToChat(7), (ApiHelper.GetChat(7, 0), new ChatPage())));
        driver.Wait(1);
        var chat = driver.Screen.FindDeep<ChatView>()!;
        driver.Tap(chat.SendButton);
        driver.Type("Well ");
        driver.Tap(chat.RefreshButton);
        driver.Type("played!");
        Assert.Equal("Well played!", chat.MessageField.Text);
    }

    [Theory]
    [InlineData(true, true, false)]
    [InlineData(true, false, true)]
    [InlineData(false, true, true)]
    public void Escape_returns_to_where_the_chat_was_opened(bool openedDirectly, bool withEscape, bool returnsToList)
    {
        int everybody = ChatPage.GlobalChatBoxId;
        var driver = new ScreenDriver(
            new GamePage(
                new ToChats(openedDirectly ? everybody : -1),
                (ApiHelper.GetConversationList(openedDirectly ? everybody : 0), new ChatListPage()),
                (ApiHelper.GetChat(everybody, 0), new ChatPage())
            )
        );
        if (!openedDirectly)
            driver.Tap("Global");
        driver.See("Global chat");
        driver.Wait(1);
        if (withEscape)
            driver.Press(Key.Escape);
        else
            driver.Tap(driver.Screen.FindDeep<ChatView>()!.BackButton);
        driver.Wait(1);
        Assert.Null(driver.Screen.FindDeep<ChatView>());
        Assert.Equal(returnsToList, driver.Screen.FindDeep<ChatsView>() != null);
    }

    [Fact]
    public void Chat_keeps_its_scroll_position_when_others_send_messages()
    {
        var said = Enumerable.Range(1, 30).Select(id => CreateMessage(id, by: 6)).ToList();
        var page = new GamePage(new ToChat(7), (ApiHelper.GetChat(7, 0), new ChatPage { Messages = said }));
        var driver = new ScreenDriver(page);
        driver.See("Number 30");
        Receive(31, by: 6);
        driver.See("Number 31");
        driver.Screen.Pointer.Wheel(new(360, 640), 15);
        driver.See("Number 12");
        Receive(32, by: 6);
        driver.See("Number 12");
        // the chat stays at the same message while the manager is on another page
        var chat = driver.Screen.FindDeep<ChatView>()!;
        chat.Hide();
        driver.Wait(1);
        chat.ShowAgain();
        driver.Wait(1);
        driver.See("Number 12");
        Receive(33, by: page.Game.Manager.UserId);
        driver.See("Number 33");
        // messages that arrive out of order are inserted above the newest one, which stays visible
        foreach (int id in new[] { 37, 34, 35, 36 })
            Receive(id, by: 6);
        Assert.True(driver.Shows("Number 37"));

        ChatEntry CreateMessage(int id, int by) =>
            new()
            {
                Id = id,
                Sender = new()
                {
                    Id = by,
                    TeamId = by,
                    UserName = "Ann",
                },
                Message = $"Number {id}",
            };
        void Receive(int id, int by)
        {
            page.Game.Server.Receive(Rooms.OfChat(7), new() { MessageId = id, Message = CreateMessage(id, by) });
            driver.Wait(1);
        }
    }

    [Fact]
    public void Older_chat_messages_are_added_above_the_visible_ones()
    {
        var driver = new ScreenDriver(
            new GamePage(
                new ToChat(7),
                (ApiHelper.GetChat(7, 0), new ChatPage { Messages = SayFrom(31), HasMoreMessages = true }),
                (ApiHelper.GetMoreChatMessages(7, 0, 30), new OlderMessagesResponse { Messages = SayFrom(1) })
            )
        );
        driver.See("Number 60");
        driver.Wait(1);
        driver.Screen.Pointer.Wheel(new(360, 640), 60);
        driver.Tap("Older messages");
        driver.See("Number 30");
        Assert.True(driver.Shows("Number 31"));

        static List<ChatEntry> SayFrom(int first) =>
            [.. Enumerable.Range(first, 30).Select(id => new ChatEntry { Id = id, Message = $"Number {id}" })];
    }

    [Fact]
    public void Player_ID_in_a_chat_message_leads_to_the_players_page()
    {
        var praise = new ChatEntry
        {
            Id = 1,
            Sender = new()
            {
                Id = 5,
                TeamId = 5,
                UserName = "Ann",
            },
            Message = "Who wants him? Player Id: 17",
        };
        var driver = new ScreenDriver(
            new GamePage(
                new ToChat(7),
                (ApiHelper.GetChat(7, 0), new ChatPage { Messages = [praise] }),
                (
                    ApiHelper.GetPlayerProfile(17, false),
                    new PlayerProfileData { Status = ResponseStatus.Error, Message = "Here he stands." }
                )
            )
        );
        driver.Tap("Who wants him? Player Id: 17");
        driver.Tap("View shared item");
        driver.See("Here he stands.");
        driver.DontSee("Who wants him?");
    }

    [Fact]
    public void Reported_chat_message_is_marked_as_reported()
    {
        var said = new ChatEntry
        {
            Id = 1,
            Sender = new()
            {
                Id = 5,
                TeamId = 5,
                UserName = "Ann",
            },
            Message = "You lot can't bat",
            CanReportAbuse = true,
        };
        var driver = new ScreenDriver(
            new GamePage(
                new ToChat(7),
                (ApiHelper.GetChat(7, 0), new ChatPage { Messages = [said] }),
                (ApiHelper.ReportChatMessage(1), new() { Message = "Thank you." })
            )
        );
        driver.Tap("You lot can't bat");
        driver.Tap("Report abuse");
        driver.DontSee("Report abuse");
        driver.See("Message reported as spam/abuse.");
    }

    [Fact]
    public void Chat_message_can_still_be_reported_while_it_is_being_deleted()
    {
        var said = new ChatEntry
        {
            Id = 1,
            Sender = new()
            {
                Id = 5,
                TeamId = 5,
                UserName = "Ann",
            },
            Message = "You lot can't bat",
            CanReportAbuse = true,
        };
        var page = new GamePage(
            new ToChat(7),
            (ApiHelper.GetChat(7, 0), new ChatPage { Messages = [said] }),
            (ApiHelper.ReportChatMessage(1), new() { Message = "Thank you." })
        );
        var driver = new ScreenDriver(page);
        driver.Tap("You lot can't bat");
        page.Game.Server.Receive(Rooms.OfChat(7), new() { MessageId = 1, IsGone = true });
        driver.Tap("Report abuse");
        driver.See("Thank you.");
    }

    [Fact]
    public void Blocking_the_sender_of_all_visible_messages_loads_older_ones()
    {
        ChatEntry CreateMessage(int id, string name, string text) =>
            new()
            {
                Id = id,
                Sender = new()
                {
                    Id = id,
                    TeamId = id,
                    UserName = name,
                },
                Message = text,
            };
        var seen = new ChatPage { Messages = [CreateMessage(5, "Ann", "Buy my coins!")], HasMoreMessages = true };
        var driver = new ScreenDriver(
            new GamePage(new ToChat(7), (ApiHelper.GetChat(7, 0), seen), new(ApiHelper.BlockTeam(5).Path, _ =>
                {
                    seen.Messages = [CreateMessage(2, "Ben", "Well played")];
                    seen.HasMoreMessages = false;
                    return new();
                }))
        );
        // the manager begins a reply to Ann, and then blocks her instead
        driver.Tap(driver.Screen.FindDeep<ChatMessage>(message => message.Name == "Ann")!.ReplyButton);
        driver.Tap("Buy my coins!");
        driver.Tap("Block manager");
        driver.Tap("Confirm");
        driver.See("Well played");
        driver.DontSee("Buy my coins!");
        driver.DontSee("Older messages");
    }

    [Theory]
    [InlineData(2, "Unlocked at level 6!")]
    [InlineData(20, "Join an alliance")]
    public void Locked_alliance_chat_explains_how_to_unlock_it(int level, string words)
    {
        var driver = new ScreenDriver(
            new GamePage(new ToChats(), (ApiHelper.GetConversationList(0), new ChatListPage()))
            {
                Manager = new() { UserId = 3, ManagerLevel = level },
            }
        );
        var room = driver.Screen.FindDeep<ChatsView>()!.Alliance;
        driver.WaitUntil(() => !room.Enabled);
        driver.Tap(room);
        driver.See(words);
    }

    [Fact]
    public void Age_of_a_chat_message_updates_while_the_chat_is_open()
    {
        var said = new ChatEntry
        {
            Id = 1,
            Message = "Hello",
            CreationTimeText = "Just now",
            SecondsAgo = 10,
        };
        var driver = new ScreenDriver(
            new GamePage(new ToChat(7), (ApiHelper.GetChat(7, 0), new ChatPage { Messages = [said] }))
        );
        driver.See("Just now");
        driver.Wait(120);
        driver.See("2 minutes ago");
    }

    [Fact]
    public void Only_the_first_message_after_pressing_reply_quotes_the_original()
    {
        var said = new ChatEntry
        {
            Id = 3,
            Sender = new()
            {
                Id = 5,
                TeamId = 5,
                UserName = "Ann",
            },
            Message = "Who has a spinner?",
            QuotedSender = "Dev",
            QuotedMessage = "Green again",
        };
        var submits = ApiHelper.SendChatMessage(7, "", 0, "", "");
        List<string> quoted = [];
        var driver = new ScreenDriver(
            new GamePage(
                new ToChat(7),
                (ApiHelper.GetChat(7, 0), new ChatPage { Messages = [said] }),
                new(submits.Path, request =>
                {
                    quoted.Add(request.Form!.Last(field => field.Key == "tags").Value!);
                    return new NewMessagesResponse();
                })
            )
        );
        driver.See(said.Message);
        driver.See(said.QuotedMessage);
        driver.Tap(driver.Screen.FindDeep<ChatMessage>()!.ReplyButton);
        foreach (string words in new[] { "He is yours", "Until Friday" })
        {
            driver.Type(words);
            driver.Press(Key.Enter);
            driver.Wait(1);
        }
        Assert.Equal(["@{{{3:ChatBoxMessage}}}", ""], quoted);
    }
}
