/*
 * Follows a support question from the manager's request through the automatic answer in its chat
 * and the operator's reply to its resolution, and also checks device facts, pictures and
 * announcements. Each question carries the number of its chat, which is how the tests get from one
 * to the other. Questions and chat messages are listed latest first, so index 0 is the newest.
 * Some tests go through the game client, and others call the world directly, under its lock or
 * through ChangeWorld. Tests that need a server with an operator start a second TestServer of
 * their own.
 */
namespace Vantrel.Server.Tests;

/// <summary>Tests the questions that managers ask the server's operator, and the operator's announcements.</summary>
public sealed class SupportDeskTests : ManagerTests
{
    /// <summary>
    /// Hands back the response unchecked, so that tests can also look at refusals. A test that
    /// relies on the question being stored finds out through the status or GetQuestions.
    /// </summary>
    ApiResponse AskQuestion(string category, string question) =>
        Game.Send(ApiHelper.SubmitSupportQuestion(new(), category, number: "", question));

    /// <summary>Lists the manager's questions, latest first.</summary>
    List<SupportTicket> GetQuestions() => Game.Send(ApiHelper.GetSupportQuestions()).Tickets;

    string ExecuteCommand(string command)
    {
        // The command runs inside the action given to ChangeWorld, so its output comes out through
        // this captured variable.
        string output = "";
        ChangeWorld(() => output = World.Operator.Execute(command));
        return output;
    }

    /// <summary>The list of all questions that the operator, who runs the server, can read.</summary>
    string ListQuestionsForOperator() => ExecuteCommand("questions");

    void AskFiveQuestions()
    {
        // Checking each status here makes sure that a refusal of the sixth question is due to the
        // limit, and not to an earlier failure.
        for (int i = 1; i <= 5; i++)
            Assert.Equal(ResponseStatus.Success, AskQuestion("League", $"Question {i}").Status);
    }

    [Fact]
    public void Manager_can_have_five_open_questions()
    {
        AskFiveQuestions();

        Assert.StartsWith("You already have 5 open questions.", AskQuestion("League", "Question 6").Message);

        // The newest question is still the fifth, which shows that the refused sixth one was not
        // stored.
        var latestQuestion = GetQuestions()[0];
        Assert.Equal("Question 5", latestQuestion.Issue);
        Assert.Equal("League", latestQuestion.Category);
    }

    /// <summary>Managers can have five open questions.</summary>
    [Fact]
    public void Resolved_question_makes_room_for_another()
    {
        AskFiveQuestions();
        Assert.Equal(ResponseStatus.Error, AskQuestion("Others", "Question 6").Status);

        // The same question is refused before this step and accepted after it, so the resolved
        // question must have stopped counting towards the five.
        Game.ExpectSuccess(ApiHelper.ResolveSupportQuestion(GetQuestions()[0].Id));

        Assert.Equal(ResponseStatus.Success, AskQuestion("Others", "Question 6").Status);
    }

    [Fact]
    public void Only_the_resolved_question_is_listed_as_resolved()
    {
        AskQuestion("Others", "First");
        AskQuestion("Others", "Second");
        Assert.All(GetQuestions(), question => Assert.Equal(SupportTicket.Active, question.Status));

        // Index 0 is "Second", the newer of the two. "First" has to stay active.
        int latestId = GetQuestions()[0].Id;
        Game.ExpectSuccess(ApiHelper.ResolveSupportQuestion(latestId));

        // Assert.Single fails for no match as well as for two, so this also proves that the other
        // question was left alone.
        var resolvedQuestion = Assert.Single(GetQuestions(), question => question.Status == SupportTicket.Resolved);
        Assert.Equal(latestId, resolvedQuestion.Id);
    }

    [Fact]
    public void Question_gets_an_automatic_answer_in_a_chat()
    {
        AskQuestion("League", "Hello?");

        // The pair comes in the order of the chat, latest first, so the answer stands before the
        // question it replies to.
        var (answer, question) = GetChatAboutQuestion();
        Assert.Equal("Ann Lee", question.Sender.UserName);
        Assert.Equal("Vantrel", answer.Sender.UserName);
        Assert.Contains("automatic answer", answer.Message);
    }

    /// <summary>The manual has a section about leagues, but nothing about this question.</summary>
    [Fact]
    public void Automatic_answer_to_an_unclear_question_refers_to_a_section_of_the_manual()
    {
        AskQuestion("League", "Hello?");
        Assert.Contains("\"The league\"", GetChatAboutQuestion().Answer.Message);
    }

    /// <summary>Returns the two messages in the chat about the manager's only question.</summary>
    (ChatEntry Answer, ChatEntry Question) GetChatAboutQuestion()
    {
        // Works only while the manager has exactly one question and nobody has written a
        // follow-up: a second question fails here, and a third message fails at the count below.
        int chatId = Assert.Single(GetQuestions()).ChatBoxId;
        var latestFirst = Game.Send(ApiHelper.GetChat(chatId, offset: 0)).Messages;
        Assert.Equal(2, latestFirst.Count);
        return (latestFirst[0], latestFirst[1]);
    }

    [Fact]
    public void Empty_question_is_refused()
    {
        // A single space counts as empty, so the text is judged by more than its length.
        Assert.Equal("Enter issue", AskQuestion("League", " ").Message);
        Assert.Empty(GetQuestions());
    }

    [Fact]
    public void Other_managers_can_neither_read_nor_resolve_a_question()
    {
        AskQuestion("League", "Hello?");
        var question = Assert.Single(GetQuestions());

        var otherManagersGame = SignUp();

        otherManagersGame.ExpectRefusal(
            ApiHelper.GetChat(question.ChatBoxId, offset: 0),
            "You aren't part of this conversation."
        );
        // The refusal has the same wording that the operator gets for an unknown number, so it
        // does not reveal that the question belongs to someone else.
        otherManagersGame.ExpectRefusal(ApiHelper.ResolveSupportQuestion(question.Id), "There is no such question.");
    }

    /// <summary>
    /// The server looks for the answer in the manual of the game, and adds it to the chat about the question.
    /// </summary>
    [Theory]
    [InlineData("Others", "How is the table calculated?", "A win earns two points")]
    [InlineData("Alliance", "How do I join?", "Visit one with a free place")]
    [InlineData("Auction", "I was outbid but my money did not come back.", "You already have it back")]
    [InlineData("Auction", "Where is my money?", "You already have it back")]
    public void Automatic_answer_quotes_the_manual(string category, string question, string quote)
    {
        ChangeWorld(() => World.SupportDesk.Ask(Manager, category, question));

        // Asking has already added the automatic answer to the chat, so the latest message is the
        // answer and not the question. None of the questions contains its quote, so a match can't
        // come from the manager's own words.
        int box = World.SupportDesk.QuestionsOf(Manager)[0].ChatBox;
        string latestMessage = World.Chats.MessagesIn(box)[0].Text;
        Assert.Contains(quote, latestMessage);
    }

    /// <summary>The server runs inside the manager's own game here, so nobody else can answer.</summary>
    [Fact]
    public void Follow_up_question_is_answered_from_the_manual_if_there_is_no_operator()
    {
        // This vague question gets an automatic answer too. The quote expected below must
        // therefore come from a second answer, written after the follow-up.
        AskQuestion("Others", "Hello?");
        int box = GetQuestions()[0].ChatBoxId;

        WriteInChat(box, "How is the table calculated?");

        var latestMessage = World.Chats.MessagesIn(box)[0];
        Assert.Contains("A win earns two points", latestMessage.Text);
    }

    void WriteInChat(int box, string text) =>
        Game.ExpectSuccess(ApiHelper.SendChatMessage(box, text, startingMessageId: 0, tags: "", messageId: ""));

    [Fact]
    public void Chat_about_a_question_is_listed_until_the_manager_unsubscribes()
    {
        AskQuestion("Others", "Hello?");
        int box = GetQuestions()[0].ChatBoxId;
        // Shows that the chat was listed to begin with. Otherwise its absence after the toggle
        // would prove nothing.
        Assert.Contains(ListChats(), chat => chat.Id == box);

        Game.Send(ApiHelper.ToggleChatSubscription(box));

        Assert.DoesNotContain(ListChats(), chat => chat.Id == box);
    }

    /// <summary>Lists the chats in which the manager takes part.</summary>
    List<ChatSummary> ListChats() => Game.Send(ApiHelper.GetConversationList(customChatBoxId: -1)).Chats;

    /// <summary>Asks a question as the manager, and answers it as the operator.</summary>
    SupportTicket AskAndAnswer(string answer)
    {
        AskQuestion("Others", "Where is the ball?");
        var question = Assert.Single(GetQuestions());
        // The operator's answer is the whole rest of the line after the number, spaces included.
        // "Told." confirms that the command found the question. The ticket returned below was
        // fetched before the answer, so use it for its numbers and not for its state.
        Assert.Equal("Told.", ExecuteCommand($"answer {question.Id} {answer}"));
        return question;
    }

    [Fact]
    public void Operator_sees_who_has_asked_a_question()
    {
        AskQuestion("Others", "Where is the ball?");
        int id = Assert.Single(GetQuestions()).Id;
        Assert.Contains($"{id}  Ann Lee, Others: Where is the ball?", ListQuestionsForOperator());
    }

    [Fact]
    public void Operators_answer_appears_in_the_chat_about_the_question()
    {
        var question = AskAndAnswer("Look behind the stumps!");

        // The chat already holds the automatic answer, and the operator's words must come on top
        // of it as the newest message.
        var latestMessage = Game.Send(ApiHelper.GetChat(question.ChatBoxId, offset: 0)).Messages[0];
        Assert.Equal("Look behind the stumps!", latestMessage.Message);
    }

    [Fact]
    public void Manager_is_notified_of_the_operators_answer()
    {
        AskAndAnswer("Look behind the stumps!");

        var notification = Game.Send(ApiHelper.GetNotifications(offset: 0)).Notifications[0];
        Assert.Equal("Your question has been answered.", notification.Message);
        Assert.Equal(PageNames.Chats, notification.PageName);
    }

    [Fact]
    public void Operator_cannot_answer_an_unknown_question() =>
        Assert.Equal("There is no such question.", ExecuteCommand("answer 99 Hello"));

    [Fact]
    public void Operator_sees_the_device_of_a_manager_who_asks_a_question()
    {
        AskQuestion("Others", "Why is it so slow?");

        // The facts arrive after the question was asked and still appear beside it, so the list
        // shows what is known about the device now, not what was known when the manager asked.
        Game.Send(ApiHelper.SendDeviceFacts(new() { ["os_version"] = "Linux" }));

        Assert.Contains("[os_version Linux]", ListQuestionsForOperator());
    }

    /// <summary>Text after an escape character could give commands to the operator's terminal.</summary>
    [Fact]
    public void Description_of_a_device_is_shown_without_escape_characters()
    {
        const string ClearScreen = "\e[2J";
        AskQuestion("Others", "Why is it so slow?");

        Game.Send(ApiHelper.SendDeviceFacts(new() { ["os_version"] = "Linux" + ClearScreen }));

        // The escape character becomes a space and the rest stays: "Linux", escape, "[2J" turns
        // into "Linux [2J". Without its escape character, a terminal prints "[2J" as plain text.
        Assert.Contains("[os_version Linux [2J]", ListQuestionsForOperator());
    }

    [Fact]
    public void Settings_show_whether_the_manager_has_shared_facts_about_the_device()
    {
        Assert.False(Game.Send(ApiHelper.GetSettings()).HasDeviceDescription);

        Game.Send(ApiHelper.SendDeviceFacts(new() { ["os_version"] = "Linux" }));

        Assert.True(Game.Send(ApiHelper.GetSettings()).HasDeviceDescription);
    }

    [Fact]
    public void Manager_can_withdraw_the_description_of_the_device()
    {
        AskQuestion("Others", "Why is it so slow?");
        Game.Send(ApiHelper.SendDeviceFacts(new() { ["os_version"] = "Linux" }));
        Assert.Contains("os_version", ListQuestionsForOperator());

        // Sending replaces the earlier facts instead of adding to them, so an empty set withdraws
        // the description.
        Game.Send(ApiHelper.SendDeviceFacts([]));

        Assert.DoesNotContain("os_version", ListQuestionsForOperator());
        Assert.False(Game.Send(ApiHelper.GetSettings()).HasDeviceDescription);
    }

    [Fact]
    public void Operator_sees_what_a_manager_adds_to_a_question()
    {
        // only a server that runs on its own has an operator
        using var server = new TestServer(hasOperator: true);

        // Nobody signs up on this second server, so the helper asks in the name of a manager whom
        // the world already has.
        AskAndAdd(server.World, "Who is there?", "There is nobody!");

        Assert.Contains("Who is there?  + There is nobody!", server.ExecuteCommand("questions"));
    }

    [Fact]
    public void Answered_question_is_listed_again_only_when_the_manager_adds_to_it()
    {
        using var server = new TestServer(hasOperator: true);
        AskAndAdd(server.World, "Who is there?", "There is nobody!");
        int id = server.World.SupportQuestions.Single().Id;

        server.ExecuteCommand($"answer {id} The umpire.");
        // An answer takes the question off the operator's list, although the manager has not
        // resolved it.
        Assert.Equal("There are no open questions.", server.ExecuteCommand("questions"));

        Add(server.World, "Which one?");
        // Only what was written since the answer follows the question. "There is nobody!" came
        // before it, so it is no longer shown between "Who is there?" and "Which one?".
        Assert.Contains("Who is there?  + Which one?", server.ExecuteCommand("questions"));
    }

    /// <summary>Lets a manager ask a question, and then write something else in the chat about it.</summary>
    static void AskAndAdd(World world, string question, string addition)
    {
        // The server works on the same world, so changes need its lock. Add takes the lock again
        // for itself and then commits.
        lock (world.Gate)
            world.SupportDesk.Ask(world.Managers.First(), "Others", question);
        Add(world, addition);
    }

    /// <summary>Lets the manager who has asked a question write something else in the chat about it.</summary>
    static void Add(World world, string addition)
    {
        lock (world.Gate)
        {
            var manager = world.Managers.First();
            // Picks the manager's newest question, so one must have been asked before. With
            // several, the text goes to the latest.
            int box = world.SupportDesk.QuestionsOf(manager)[0].ChatBox;
            world.Chats.Post(manager, box, addition, answered: 0, mark: "");
            // TestServer.Dispose fails if it finds unsaved changes, so the post has to be
            // committed before the test ends.
            world.Commit();
        }
    }

    [Fact]
    public void Picture_is_stored_with_the_question_and_shown_to_the_operator()
    {
        // JPEG files begin with these first three bytes. The fourth is filler, so a picture is
        // accepted here by its beginning and need not be complete.
        byte[] jpegFile = [0xFF, 0xD8, 0xFF, 1];

        ChangeWorld(() => World.SupportDesk.Ask(Manager, "Others", "See this", jpegFile));

        var question = Assert.Single(World.SupportDesk.QuestionsOf(Manager));
        // The question stores a path relative to the server's folder, while the operator is shown
        // the full path.
        string path = Path.Combine(TestServer.Folder, question.Picture);
        Assert.Equal(jpegFile, File.ReadAllBytes(path));
        Assert.Contains(path, ListQuestionsForOperator());
    }

    [Fact]
    public void Picture_and_phone_number_are_deleted_when_the_question_is_resolved()
    {
        byte[] jpegFile = [0xFF, 0xD8, 0xFF, 1];
        ChangeWorld(() => World.SupportDesk.Ask(Manager, "Others", "See this", jpegFile, number: "12345"));
        var question = Assert.Single(World.SupportDesk.QuestionsOf(Manager));
        // Built before the question is resolved, so that the check below does not depend on what
        // the question says about its picture afterwards.
        string path = Path.Combine(TestServer.Folder, question.Picture);

        Game.ExpectSuccess(ApiHelper.ResolveSupportQuestion(question.Id));

        Assert.False(File.Exists(path));
        Assert.Equal("", question.Number);
    }

    [Fact]
    public void Question_accepts_no_file_that_is_not_a_picture()
    {
        byte[] otherFile = [1, 2, 3, 4];
        // A direct call reports the refusal as an exception, where a game client would get a
        // message. These four bytes lack the beginning of a JPEG file.
        Assert.Throws<Refusal>(() => World.SupportDesk.Ask(Manager, "Others", "A program", otherFile));
    }

    /// <summary>Only a limited number of questions is stored for each manager.</summary>
    [Fact]
    public void Deleting_the_oldest_question_deletes_its_chat()
    {
        AskAndResolve("The first");
        // There is just one question so far, so the newest is also the oldest. The object is kept
        // because its chat number is needed after the question is gone.
        var oldest = World.SupportDesk.QuestionsOf(Manager)[0];
        Assert.NotEmpty(World.ChatMessagesIn[oldest.ChatBox]);

        // Adds questions until the limit pushes out the first, so the test need not know the
        // limit. The loop ends only because old questions are deleted.
        while (World.SupportQuestions.Find(oldest.Id) != null)
            AskAndResolve("Another one");

        Assert.Empty(World.ChatMessagesIn[oldest.ChatBox]);
        Assert.Empty(World.ChatVisitsIn[oldest.ChatBox]);
    }

    /// <summary>Asks a question, and resolves it, because a manager can have only a few open ones.</summary>
    void AskAndResolve(string question) =>
        ChangeWorld(() =>
        {
            World.SupportDesk.Ask(Manager, "Others", question);
            // The question just asked is at index 0, so this resolves that one. Leaving it open
            // would run into the limit of five while the loop above is still adding.
            World.SupportDesk.Resolve(Manager, World.SupportDesk.QuestionsOf(Manager)[0].Id);
        });

    /// <summary>The announcement may end with a link, which the popup opens in the browser.</summary>
    [Theory]
    [InlineData("The server rests on Sunday.", "The server rests on Sunday.", "")]
    [InlineData("A cup for all! https://example.org/cup", "A cup for all!", "https://example.org/cup")]
    public void Operators_announcement_is_shown_in_a_popup(string announcement, string text, string link)
    {
        // The world also has computer managers, but the count includes just the one who signed up.
        Assert.Equal("1 manager will read it.", ExecuteCommand("announce " + announcement));

        var popups = Game.Send(ApiHelper.GetPopups()).PopupList;
        // Other kinds of popup may be waiting as well, so the announcement is picked by its type,
        // and there must be exactly one.
        var popup = popups.Single(popup => popup.Type == PopupKind.Announcement).CustomPopup;
        Assert.Equal(text, popup.Message);
        Assert.Equal(link, popup.BrowserLink);
    }

    [Fact]
    public void Manager_can_read_an_announcement_again()
    {
        ExecuteCommand("announce The server rests.");

        Assert.Equal("The server rests.", Game.GetDashboard().LatestAnnouncement);
        Assert.Equal("The server rests.\n", GetListedAnnouncement());
    }

    [Fact]
    public void Link_in_an_announcement_is_shown_in_the_list_but_not_on_the_home_page()
    {
        ExecuteCommand("announce Play! https://example.org/cup");

        Assert.Equal("Play!", Game.GetDashboard().LatestAnnouncement);
        Assert.Equal("Play!\nhttps://example.org/cup", GetListedAnnouncement());
    }

    /// <summary>
    /// The plain text is the message, a line break and then the link. An announcement without a
    /// link therefore ends in the line break, as in "The server rests.\n".
    /// </summary>
    string GetListedAnnouncement() =>
        Game.Send(ApiHelper.GetAnnouncementList(offset: 0)).Announcements[0].GetPlainText();
}
