/*
 * Tests bookmarks, the global chat and questions to support through the requests that a game
 * client sends. Most checks read the status, message or list in the response, so a refusal shows
 * up as a text and not as an exception. A second client on the same server plays another manager,
 * which shows what managers share and what stays private to one of them. Messages and questions
 * are listed from the newest to the oldest, and many of the expected values depend on that order.
 */
namespace Vantrel.Server.Tests;

public class SocialTests : ManagerTests
{
    GameClient Other()
    {
        // Sharing the server puts both managers into one world, so each can meet what the other
        // has written.
        var other = new GameClient { Server = game.Server };
        other.SignUp(GameClient.Found("Bob Ray", "York Rams", seed: 2));
        return other;
    }

    static CreateBookmarkResponse Bookmark(GameClient game, string kind, int id) =>
        game.Ask<CreateBookmarkResponse>(ApiHelper.createBookmark(), ("action_type", kind), ("action_id", $"{id}"));

    static List<Bookmark> Bookmarks(GameClient game, string kind) => game.Ask<BookMarksData>(ApiHelper.getBookmarks(kind)).bookmarks;

    [Fact]
    public void Bookmarks_are_kept_until_their_owner_removes_them()
    {
        var club = World.Clubs.First(club => club.id != Manager.ClubId);
        var match = game.Dashboard().currently_playing_match;
        int id = Bookmark(game, "Player", club.PlayerIds[0]).bookmark_id;
        // Bookmarking the same player twice gives back the first id instead of adding a second
        // bookmark.
        Assert.Equal(id, Bookmark(game, "Player", club.PlayerIds[0]).bookmark_id);
        foreach (var (kind, thing) in new[] { ("Team", club.id), ("Match", match.id), ("League", club.LeagueId) })
        {
            Bookmark(game, kind, thing);
            // Single also proves that the list is filtered by kind, because bookmarks of other
            // kinds exist by now.
            Assert.Equal(thing, Assert.Single(Bookmarks(game, kind)).action_id);
        }
        Assert.Equal(match.time_left, Bookmarks(game, "Match")[0].time);
        foreach (var (kind, thing) in new[] { ("Player", 0), ("Alliance", 1) })
            Assert.Equal("This can't be bookmarked.", Bookmark(game, kind, thing).message);

        var other = Other();
        // The id is right but belongs to another manager's bookmark, so the removal fails and the
        // bookmark is still there below.
        Assert.Equal("ERROR", other.Ask(ApiHelper.removeBookmark(id), ("id", $"{id}")).status);
        // Restarting the server shows that bookmarks outlive the running process, with their ids
        // unchanged.
        ground.Stop();
        ground.Start();
        Assert.Equal((id, club.Name), (Bookmarks(game, "")[0].id, Bookmarks(game, "")[0].team_name));
        Assert.Equal("SUCCESS", game.Ask(ApiHelper.removeBookmark(), ("id", $"{id}")).status);
        Assert.Empty(Bookmarks(game, "Player"));
        Assert.Equal("This bookmark has been removed already.", game.Ask(ApiHelper.removeBookmark(), ("id", $"{id}")).message);
    }

    /// <summary>
    /// The server returns only messages newer than the one whose id is given as known. The default
    /// of 0 sets no such bound.
    /// </summary>
    static T Say<T>(GameClient game, int box, string text, int known = 0) where T : _ResponseDataModel, new() => game.Ask<T>(
        ApiHelper.submitChatboxMessage(), ("ChatBoxMessage[chat_box_id]", $"{box}"), ("ChatBoxMessage[content]", text),
        ("ChatBoxMessage[starting_message_id]", $"{known}"));

    [Fact]
    public void All_managers_meet_in_the_global_chat()
    {
        const int box = GlobalChatResponse.global_chat_box_id;
        var other = Other();
        int first = Say<SubmitNewChatMessageResponse>(other, box, "Hello").messages[0].id;
        Say<_ResponseDataModel>(game, box, "Anybody?");
        // "Hello" is missing because its id was passed as the last known message. The manager's
        // own earlier "Anybody?" is newer and comes along.
        Assert.Equal(["Hi", "Anybody?"], Say<SubmitNewChatMessageResponse>(game, box, "Hi", first).messages.Select(message => message.message));
        Assert.Equal("You cannot use abusive language in chat", Say<_ResponseDataModel>(game, box, "You bastard").message);
        Assert.Equal("Please write something first!", Say<_ResponseDataModel>(game, box, " ").message);

        var chat = game.Ask<GlobalChatResponse>(ApiHelper.getSpecificChatBox(box, 0));
        // The two refused messages were not stored. The flag is true for messages that the reader
        // wrote.
        Assert.Equal([("Ann Lee", "Hi", true), ("Ann Lee", "Anybody?", true), ("Bob Ray", "Hello", false)],
            chat.messages.Select(message => (message.sender.user_name, message.message, message.show_message_right)));

        // Together with the three earlier messages this makes 33, so a page of 30 leaves exactly
        // three for the next one.
        for (int i = 0; i < 30; i++) Say<_ResponseDataModel>(game, box, $"{i}");
        chat = game.Ask<GlobalChatResponse>(ApiHelper.getGlobalChatBox());
        Assert.Equal((30, true), (chat.messages.Count, chat.has_more_messages));
        Say<_ResponseDataModel>(other, box, "Meanwhile");
        // The 30 messages to skip are counted from the newest one this client has seen. Counted
        // from "Meanwhile", they would end at "1", and "0" would be delivered twice.
        var older = game.Ask<ChatBoxMessagesResponse>(ApiHelper.getChatBoxMessages(box, 30, chat.messages[0].id));
        Assert.Equal(["Hi", "Anybody?", "Hello"], older.messages.Select(message => message.message));
        Assert.False(older.has_more_messages);
    }

    [Fact]
    public void Questions_are_kept_and_answered_at_once_where_only_their_manager_reads()
    {
        Assert.Equal("Enter Issue", Ask("League", " ").message);
        for (int i = 1; i <= 5; i++) Assert.Equal("SUCCESS", Ask("League", $"Question {i}").status);
        // The limit counts open questions, so the sixth is refused until one of the five is
        // resolved.
        Assert.StartsWith("5 of your questions are open already.", Ask("League", "Question 6").message);

        var question = Questions()[0];
        Assert.Equal(("Question 5", "League", 1), (question.issue, question.category, question.status));
        var chat = game.Ask<GlobalChatResponse>(ApiHelper.getSpecificChatBox(question.chat_box_id, 0));
        // The automatic answer is already there when the chat is first read, and stands above the
        // question because it is newer.
        Assert.Equal(["Vantrel", "Ann Lee"], chat.messages.Select(message => message.sender.user_name));
        Assert.Contains("automatic answer", chat.messages[0].message);
        Assert.Contains("\"The league\"", chat.messages[0].message);

        var other = Other();
        // Knowing the ids of the chat box and the question isn't enough, as only the manager who
        // asked may read or resolve them.
        Assert.Equal("You don't take part in this conversation.", other.Ask(ApiHelper.getSpecificChatBox(question.chat_box_id, 0)).message);
        Assert.Equal("There is no such question.", other.Ask(ApiHelper.markUserActiveQueryResolved(question.id)).message);
        Assert.Equal("SUCCESS", game.Ask(ApiHelper.markUserActiveQueryResolved(question.id)).status);
        // Status 1 means open and 2 resolved. Only four questions are open now, which makes room
        // for the one that was refused before.
        Assert.Equal([2, 1, 1, 1, 1], Questions().Select(question => question.status));
        Assert.Equal("SUCCESS", Ask("Others", "Question 6").status);

        _ResponseDataModel Ask(string category, string issue) => game.Ask(ApiHelper.recordUserQuery(), ("category", category), ("issue", issue));
        List<ActiveQueryData> Questions() => game.Ask<SupportData>(ApiHelper.getUserActiveQueries()).user_query_records_data;
    }
}
