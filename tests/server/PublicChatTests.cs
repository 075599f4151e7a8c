/*
 * Sends chat requests through game clients, and checks what the server shows, refuses, hides and
 * plans to answer. WriteMessage insists that a message is accepted, whereas SendMessage also
 * returns refusals, whose text the tests compare. ChangeWorld wraps direct edits of the world, for
 * instance to let computer managers write, and ExecuteCommand uses it to run the operator's
 * commands. Reports only hide a message if they come from managers with enough reputation, which
 * SignUpReporters provides. The limits on writing depend on the server's clock, which the tests
 * move by hand.
 */
namespace Vantrel.Server.Tests;

/// <summary>Tests the chats that many managers read, and how the server's operator keeps them civil.</summary>
public sealed class PublicChatTests : ManagerTests
{
    const int GlobalChat = ChatPage.GlobalChatBoxId;

    /// <summary>Writes in the global chat.</summary>
    /// <param name="lastKnownId">The latest message that the game already has. The response contains all later ones.
    /// </param>
    static NewMessagesResponse SendMessage(GameClient game, string text, int lastKnownId = 0) =>
        game.Send(ApiHelper.SendChatMessage(GlobalChat, text, lastKnownId, tags: "", messageId: ""));

    /// <summary>Writes in the global chat, and returns the message's ID.</summary>
    static int WriteMessage(GameClient game, string text)
    {
        var response = SendMessage(game, text);
        Assert.Equal(ResponseStatus.Success, response.Status);
        // Messages come latest first, so the new one is at index 0 even though the response also
        // contains all earlier ones that fit.
        return response.Messages[0].Id;
    }

    static List<ChatEntry> ReadMessages(GameClient game) =>
        game.Send(ApiHelper.GetChat(GlobalChat, offset: 0)).Messages;

    [Fact]
    public void Global_chat_shows_the_messages_of_all_managers_latest_first()
    {
        var bobsGame = SignUp("Bob Ray");
        WriteMessage(bobsGame, "Hello");
        WriteMessage(Game, "Anybody?");

        var messages = ReadMessages(Game);

        Assert.Equal(["Ann Lee: Anybody?", "Bob Ray: Hello"], messages.Select(Describe));
        Assert.Equal([true, false], messages.Select(message => message.IsOwn));

        static string Describe(ChatEntry message) => $"{message.Sender.UserName}: {message.Message}";
    }

    [Fact]
    public void Chat_says_which_managers_are_computers()
    {
        WriteMessage(Game, "Anybody?");
        ChangeWorld(() =>
        {
            // A computer manager has no game client to send a request with, so the message is
            // written into the world directly.
            var computerManager = World.Managers.First(manager => manager.IsComputer);
            World.Chats.Write(GlobalChat, computerManager, "Hello");
        });

        var names = ReadMessages(Game).ConvertAll(message => message.Sender.DisplayName);

        Assert.EndsWith(" · computer", names[0]);
        Assert.Equal("Ann Lee", names[1]);
    }

    [Fact]
    public void Response_to_a_new_message_contains_all_that_the_game_does_not_have_yet()
    {
        // The response leaves out this message, because its ID is passed as the latest known one,
        // and lists the two later ones with the newest first.
        int lastKnownId = WriteMessage(SignUp(), "Hello");
        WriteMessage(Game, "Anybody?");

        var response = SendMessage(Game, "Hi", lastKnownId);

        Assert.Equal(["Hi", "Anybody?"], response.Messages.Select(message => message.Message));
    }

    /// <summary>The game shows the latest thirty messages, and loads older ones when the manager scrolls.</summary>
    [Fact]
    public void New_message_does_not_shift_the_next_page_of_older_ones()
    {
        // These two and the thirty from FillPage make 32 messages, so exactly two remain for the
        // second page.
        WriteMessage(Game, "First");
        WriteMessage(Game, "Second");
        FillPage();
        var firstPage = Game.Send(ApiHelper.GetChat(GlobalChat, offset: 0));
        Assert.True(firstPage.HasMoreMessages);

        // This message moves all others down by one. With the offset of 30 alone, the next page
        // would begin with "Later message 0", which the first page has shown already. The latest
        // known ID lets the server leave the newcomer out of the count.
        WriteMessage(SignUp(), "Meanwhile");
        var nextPage = LoadPageAfter(firstPage);

        Assert.Equal(["Second", "First"], nextPage.Messages.Select(message => message.Message));
        Assert.False(nextPage.HasMoreMessages);
    }

    /// <summary>Loads the messages that are older than those on the first page.</summary>
    OlderMessagesResponse LoadPageAfter(ChatPage firstPage)
    {
        // The first entry is the newest message of the page, and marks the point from which the
        // offset counts.
        int latestKnownId = firstPage.Messages[0].Id;
        return Game.Send(ApiHelper.GetMoreChatMessages(GlobalChat, offset: MessagesPerPage, latestKnownId));
    }

    /// <summary>
    /// This must equal the server's page size, since it serves both as the number of messages that
    /// fill a page and as the offset of the next one.
    /// </summary>
    const int MessagesPerPage = 30;

    /// <summary>
    /// Writes into the world directly, because the limit on writing speed would refuse the sixth of
    /// these messages if they were sent as requests.
    /// </summary>
    void FillPage() =>
        ChangeWorld(() =>
        {
            for (int i = 0; i < MessagesPerPage; i++)
                World.Chats.Write(GlobalChat, Manager, $"Later message {i}");
        });

    [Fact]
    public void Chat_shows_thirty_messages_at_a_time()
    {
        WriteMessage(Game, "First");
        FillPage();

        Assert.Equal(MessagesPerPage, ReadMessages(Game).Count);
    }

    [Fact]
    public void Chat_refuses_abusive_and_malformed_messages()
    {
        const string ClearScreenCode = "\e[2J";
        // The message is short but has 21 line breaks, so it is the number of lines that gets it
        // refused.
        string manyEmptyLines = "a" + new string('\n', 21) + "b";

        Assert.Equal("You cannot use abusive language in chat", SendMessage(Game, "You bastard").Message);
        Assert.Equal("Please write something first!", SendMessage(Game, " ").Message);
        Assert.Equal("Plain text only, please.", SendMessage(Game, ClearScreenCode).Message);
        Assert.StartsWith("Please use at most", SendMessage(Game, manyEmptyLines).Message);
    }

    [Fact]
    public void Managers_can_write_five_messages_in_ten_seconds()
    {
        // With no time between them, all five messages fall into the same ten seconds, and the
        // sixth is one too many.
        WriteMessages(count: 5, secondsBetween: 0);
        AssertNextMessageIsTooFast();

        TestServer.Clock.Advance(TimeSpan.FromSeconds(10));
        WriteMessage(Game, "Hello");
    }

    [Fact]
    public void Managers_can_write_thirty_messages_in_five_minutes()
    {
        // Thirty messages at three-second steps take 90 seconds, well within five minutes. Any ten
        // seconds contain at most four of them, so the shorter limit of five doesn't interfere.
        WriteMessages(count: 30, secondsBetween: 3);
        AssertNextMessageIsTooFast();

        TestServer.Clock.Advance(TimeSpan.FromMinutes(5));
        WriteMessage(Game, "Hello");
    }

    void WriteMessages(int count, int secondsBetween)
    {
        for (int i = 0; i < count; i++)
        {
            WriteMessage(Game, "Hello");
            // The clock also moves after the last message, so whatever the test sends next is a
            // full step later.
            TestServer.Clock.Advance(TimeSpan.FromSeconds(secondsBetween));
        }
    }

    void AssertNextMessageIsTooFast() => Assert.StartsWith("You're writing faster", SendMessage(Game, "Hello").Message);

    /// <summary>
    /// The latest messages now seem to be from the future. They no longer count, or else the manager would have to wait
    /// for a month.
    /// </summary>
    [Fact]
    public void Manager_can_still_write_after_the_servers_clock_was_set_back()
    {
        for (int i = 0; i < 5; i++)
            WriteMessage(Game, "Hello");
        Assert.StartsWith("You're writing faster", SendMessage(Game, "Hello").Message);

        TestServer.Clock.ShiftSystemTime(TimeSpan.FromDays(-30));

        WriteMessage(Game, "Hello");
    }

    [Theory]
    [InlineData("Who bowls?", true)]
    [InlineData("Who bowls, Bob?", false)]
    public void Computer_managers_answer_questions_unless_they_address_another_person(string question, bool isAnswered)
    {
        // The second question is only addressed to somebody if a manager with that first name
        // exists.
        SignUp("Bob Ray");

        int id = WriteMessage(Game, question);

        // Answers are planned first and written later, so the test looks for a plan that refers to
        // the question instead of a message in the chat.
        Assert.Equal(isAnswered, World.PlannedMessages.Any(answer => answer.AnsweredId == id));
    }

    [Theory]
    [InlineData(4, true)]
    [InlineData(5, false)]
    public void Computer_managers_leave_questions_to_people_where_several_are_writing(int people, bool isAnswered)
    {
        // Ann asks the question and counts as one of the people. For the case of 4, three others
        // write before her and the question is still answered; with four others it is not.
        LetOthersWrite(people - 1);

        int id = WriteMessage(Game, "Who bowls?");

        Assert.Equal(isAnswered, World.PlannedMessages.Any(answer => answer.AnsweredId == id));
    }

    /// <summary>Turns computer managers into people who write in the global chat.</summary>
    void LetOthersWrite(int people) =>
        ChangeWorld(() =>
        {
            // ToList picks the managers before the loop starts. The filter would otherwise be
            // evaluated while the loop changes the very property that it reads.
            foreach (var other in World.Managers.Where(manager => manager.IsComputer).Take(people).ToList())
            {
                World.Managers.Edit(other).IsComputer = false;
                World.Chats.Write(GlobalChat, other, "Hello");
            }
        });

    [Fact]
    public void New_manager_is_greeted_by_a_single_computer_manager_where_people_are_writing()
    {
        // Five people are enough to keep computer managers from answering questions, but a
        // newcomer must be greeted all the same. They have to write before Bob signs up, as his
        // greeting is planned then.
        LetOthersWrite(people: 5);
        SignUp("Bob Ray");

        int bobsId = FindManager("Bob Ray").Id;
        // The greeting refers to the new manager by AboutId, since there is no message that it
        // answers. The check fails without a greeting as well as with two.
        Assert.Single(World.PlannedMessages, greeting => greeting.AboutId == bobsId);
    }

    /// <summary>Usually, whoever wrote a message answers questions about it, but the server can't.</summary>
    [Fact]
    public void Computer_managers_answer_questions_about_the_servers_own_messages()
    {
        // A message without a writer is the server's own. It is written outside ChangeWorld, so it
        // has to be committed explicitly.
        var serversMessage = World.Chats.Write(GlobalChat, writer: null, "A new season begins.");
        World.Commit();

        int questionId = ReplyTo(serversMessage.Id, "Already?");

        Assert.Contains(World.PlannedMessages, answer => answer.AnsweredId == questionId);
    }

    /// <summary>Writes a message that quotes another one, and returns its ID.</summary>
    int ReplyTo(int quotedId, string text)
    {
        // For the message 7 this gives @{{{7:ChatBoxMessage}}}, which is sent along as a tag. The
        // parts are joined with plus signs because an interpolated string would treat the braces
        // as its own.
        string quote = "@{{{" + quotedId + ":ChatBoxMessage}}}";
        var response = Game.Send(ApiHelper.SendChatMessage(GlobalChat, text, quotedId, quote, messageId: ""));
        return response.Messages[0].Id;
    }

    IEnumerable<string> GetMessagesOnLeaguePage(GameClient game, ClubLeague league) =>
        game.Send(ApiHelper.GetQualifierLeaguePage(league.Id)).ChatMessages.Select(message => message.Message);

    [Fact]
    public void League_page_quotes_no_chat_messages_of_blocked_managers()
    {
        var league = World.Leagues[OwnClub.LeagueId];
        // The league needs at least two computer managers. With only one, First and Last would
        // return the same manager, and the friendly message would be blocked too.
        var computerManagers = league.Table.Select(row => World.ManagerOf(row.ClubId)).Where(one => one.IsComputer);
        var blocked = computerManagers.First();
        var neighbour = computerManagers.Last();
        ChangeWorld(() =>
        {
            World.Chats.Write(league.ChatBox, blocked, "Rude");
            World.Chats.Write(league.ChatBox, neighbour, "Friendly");
        });

        // The block comes after both messages were written, so it must also hide what is already
        // in the chat.
        Game.Send(ApiHelper.BlockTeam(blocked.ClubId));

        Assert.Equal(["Friendly"], GetMessagesOnLeaguePage(Game, league));
    }

    [Fact]
    public void League_page_quotes_the_leagues_chat_only_for_its_own_managers()
    {
        var league = World.Leagues[OwnClub.LeagueId];
        ChangeWorld(() => World.Chats.Write(league.ChatBox, Manager, "Hello"));
        // The new manager's club has to be in another league than Ann's, or else the page would
        // rightly quote the message.
        var outsidersGame = SignUp();

        Assert.Equal(["Hello"], GetMessagesOnLeaguePage(Game, league));
        Assert.Empty(GetMessagesOnLeaguePage(outsidersGame, league));
    }

    /// <summary>Signs up as many managers as must report a message to hide it.</summary>
    List<GameClient> SignUpReporters()
    {
        List<GameClient> reporters = [];
        for (int i = 1; i <= 3; i++)
        {
            string name = $"Reader {i}";
            // Each reporter gets a name, a club name and a seed of their own; the seeds are 2, 3
            // and 4.
            reporters.Add(SignUp(name, $"Readers {i}", seed: (ulong)i + 1));
            // reports from new managers don't count
            ChangeWorld(() => World.Managers.Edit(FindManager(name)).Reputation = Reputations.PointsOf(4));
        }
        return reporters;
    }

    /// <summary>
    /// Expects the server to accept each report, so it doesn't suit a test in which the same
    /// manager reports a message repeatedly.
    /// </summary>
    static void ReportMessage(List<GameClient> reporters, int id)
    {
        foreach (var reporter in reporters)
            reporter.ExpectSuccess(ApiHelper.ReportChatMessage(id));
    }

    static bool CanRead(GameClient game, int messageId) =>
        ReadMessages(game).Exists(message => message.Id == messageId);

    string ExecuteCommand(string command)
    {
        // The action given to ChangeWorld returns nothing, so the command's output leaves it
        // through this variable.
        string output = "";
        ChangeWorld(() => output = World.Operator.Execute(command));
        return output;
    }

    [Fact]
    public void Message_is_hidden_once_three_managers_have_reported_it()
    {
        var reporters = SignUpReporters();
        int id = WriteMessage(Game, "Rude");

        // Two reports are one short of the limit, so the message must still be there. The third
        // hides it from everybody, including its writer.
        ReportMessage([reporters[0], reporters[1]], id);
        Assert.True(CanRead(Game, id));

        ReportMessage([reporters[2]], id);
        Assert.False(CanRead(Game, id));
        Assert.False(CanRead(reporters[0], id));
    }

    [Fact]
    public void Message_is_not_hidden_if_one_manager_reports_it_three_times()
    {
        // This manager has the reputation that makes a report count, so only the repetition can
        // keep the message visible.
        var reporter = SignUpReporters()[0];
        int id = WriteMessage(Game, "Rude");

        for (int i = 0; i < 3; i++)
            reporter.Send(ApiHelper.ReportChatMessage(id));

        Assert.True(CanRead(Game, id));
    }

    /// <summary>Otherwise, somebody could found three clubs to hide what others write.</summary>
    [Fact]
    public void Message_is_not_hidden_if_one_of_three_reports_is_from_a_new_manager()
    {
        var reporters = SignUpReporters();
        // Takes back the reputation that SignUpReporters gave to the third reader, which leaves
        // two reports that count. The server still accepts the third one, as ReportMessage would
        // fail otherwise.
        ChangeWorld(() => World.Managers.Edit(FindManager("Reader 3")).Reputation = 0);
        int id = WriteMessage(Game, "Rude");

        ReportMessage(reporters, id);

        Assert.True(CanRead(Game, id));
    }

    [Fact]
    public void Operator_sees_what_managers_have_reported()
    {
        var reporters = SignUpReporters();
        Assert.Equal("There are no open reports.", ExecuteCommand("reports"));

        int id = WriteMessage(Game, "Rude");
        ReportMessage(reporters, id);

        Assert.Contains(
            $"{id}  Ann Lee, in the global chat: Rude  (reported by 3 managers)",
            ExecuteCommand("reports")
        );
    }

    [Fact]
    public void Reported_message_is_shown_again_if_the_operator_keeps_it()
    {
        var reporters = SignUpReporters();
        int id = WriteMessage(Game, "Rude");
        ReportMessage(reporters, id);
        // Makes sure that the message was really hidden, so that seeing it later proves the effect
        // of the command.
        Assert.False(CanRead(reporters[0], id));

        Assert.Equal("Done.", ExecuteCommand($"keep {id}"));

        Assert.True(CanRead(reporters[0], id));
        // After the operator's decision, a further report is answered with an explanation.
        string? answer = reporters[0].Send(ApiHelper.ReportChatMessage(id)).Message;
        Assert.StartsWith("Whoever runs this server has already looked", answer);
    }

    [Fact]
    public void Operator_removes_a_reported_message_and_its_writer_is_notified()
    {
        int id = WriteMessage(Game, "Rude");
        ReportMessage(SignUpReporters(), id);
        var writer = FindManager("Ann Lee");

        Assert.Equal("Done.", ExecuteCommand($"remove {id}"));

        // Looks at the world's own table, because a message that is merely hidden would also be
        // missing from the chat page.
        Assert.DoesNotContain(World.ChatMessages, message => message.Id == id);
        Assert.Contains(World.Notices.NoticesOf(writer), notice =>
            notice.Message.Contains("removed something you wrote")
        );
        // The report is gone together with the message, so the same command now finds nothing.
        Assert.Equal("Nothing with this number has been reported.", ExecuteCommand($"remove {id}"));
    }

    /// <summary>The operator runs the server, and can give it commands.</summary>
    [Fact]
    public void Operator_can_silence_a_manager_for_some_hours()
    {
        // The last word is the number of hours and all before it is the name, here "ann lee".
        // Upper and lower case don't matter.
        ExecuteCommand("silence ann lee 2");
        Assert.EndsWith("You can write again in 2 hours.", SendMessage(Game, "What?").Message);

        // zero hours end the silence
        ExecuteCommand("silence Ann Lee 0");
        WriteMessage(Game, "Sorry!");
    }

    /// <summary>The operator runs the server, and can give it commands.</summary>
    [Fact]
    public void Command_to_silence_a_manager_explains_itself_if_the_hours_are_missing()
    {
        // The last word, "Lee", is no number of hours, so the answer shows how to write the
        // command.
        Assert.Contains("silence NAME HOURS", ExecuteCommand("silence Ann Lee"));
    }

    [Fact]
    public void Silenced_manager_can_still_send_a_challenge_but_not_in_their_own_words()
    {
        ExecuteCommand("silence Ann Lee 2");

        Assert.EndsWith("You can write again in 2 hours.", SendChallenge("What?"));
        // The game's default text isn't the manager's own words, so the silence doesn't apply to
        // it.
        Assert.StartsWith("Your challenge is on its way", SendChallenge(ApiHelper.DefaultChallengeMessage));
    }

    /// <summary>Everybody reads these names.</summary>
    [Fact]
    public void Silenced_manager_cannot_rename_anything()
    {
        SetGlintcoins(100);
        // The same four requests are sent twice: all must be refused during the silence and
        // succeed after it. This shows that the silence alone was the reason for the refusals.
        ApiRequest<ApiResponse>[] renamings =
        [
            ApiHelper.UpdateProfileField(ProfileField.UserName, "Bob Smells"),
            ApiHelper.UpdateProfileField(ProfileField.TeamName, "Bob Smells"),
            ApiHelper.RenamePlayer(OwnClub.PlayerIds[0], "Bob", "Smells"),
            ApiHelper.RenameStadium("Bob Smells"),
        ];

        ExecuteCommand("silence Ann Lee 2");
        Assert.All(renamings, renaming => Assert.EndsWith("write again in 2 hours.", Game.Send(renaming).Message));

        ExecuteCommand("silence Ann Lee 0");
        Assert.All(renamings, renaming => Game.ExpectSuccess(renaming));
    }

    /// <summary>Challenges a club to a friendly, and returns the server's answer.</summary>
    string? SendChallenge(string message)
    {
        // Only the message varies between calls, so a different answer must be due to its text.
        var challenge = ApiHelper.SubmitFriendlyMatchChallenge(
            SimilarClub.Id,
            ChallengeTimeSlot.AtOnce,
            message,
            hostTeamId: OwnClub.Id,
            bounty: 0,
            takeLoanPlayer: true
        );
        return Game.Send(challenge).Message;
    }
}
