/*
 * Tests the forum from the view of its managers, of the operator and of the computer managers who
 * write and answer there. Most tests use Game, which belongs to Ann Lee, and sign up other
 * managers to act against her; small helpers such as Post, Answer and Read send the requests.
 * Where requests would be too slow or too limited, ChangeWorld puts the data into the world
 * directly, and moving the server's clock replaces waiting. The tests of stories at the end share
 * one ForumWithStories, which lets eight days pass once and is only read afterwards.
 */
namespace Vantrel.Server.Tests;

public class ForumTests : ManagerTests
{
    /// <summary>The real time in which a day passes in the game's world.</summary>
    static readonly TimeSpan aDay = TimeSpan.FromMinutes(15);

    /// <summary>
    /// Looked up on each use, because Bob exists only after a test has signed him up.
    /// </summary>
    Manager Bob => FindManager("Bob Ray");

    /// <summary>
    /// New posts and changed ones use the same form. A change therefore sends title and topic
    /// along, even if a test is only about the text.
    /// </summary>
    static ForumPostForm CreateForm(string title, string text, int topic = ForumTopics.Leagues) =>
        new()
        {
            CategoryId = topic,
            Title = title,
            Content = text,
        };

    /// <summary>Writes a post, and returns its ID.</summary>
    static int Post(GameClient game, string title, string text = "Text", int topic = ForumTopics.Leagues) =>
        game.ExpectSuccess(ApiHelper.CreatePost(CreateForm(title, text, topic))).PostId;

    /// <summary>
    /// The mentioned managers can be left out, given as single IDs or passed as a list.
    /// </summary>
    static void Answer(GameClient game, int post, string text, params List<int> mentionedManagers) =>
        game.ExpectSuccess(ApiHelper.CreateComment(text, post, mentionedManagers));

    /// <summary>
    /// Reading isn't neutral: it also marks the answers as read for the manager whose game is used.
    /// </summary>
    static ForumPost Read(GameClient game, int id) => game.Send(ApiHelper.GetForumPost(id)).PostData;

    /// <summary>
    /// Sent in place of a topic, this turns the filter by topic off.
    /// </summary>
    const int AllTopics = -1;

    /// <summary>Opens the forum as the game does at first: with all topics, and without a search.</summary>
    AllForumPostsData OpenForum() => Game.Send(ApiHelper.GetForumPosts(AllTopics, ""));

    static IEnumerable<string> FindTitles(GameClient game, string words, int topic = AllTopics) =>
        game.Send(ApiHelper.GetForumPosts(topic, words)).LatestPosts.Posts.Select(post => post.Title);

    [Fact]
    public void Forum_post_is_shown_to_others_exactly_as_it_was_written()
    {
        // Holds what a server might spoil: tags, line breaks, quotes, bare signs, a space that
        // doesn't break, and an "&amp;" that must not turn into "&".
        const string Text = "Two <b>things</b>:\n\n1 & 2 < 3, \"quoted\"\u00A0and &amp; raw";
        int id = Post(Game, "  Slog   from ball one? ", Text);

        var post = Read(SignUp(), id);

        Assert.Equal(Text, post.GetPlainText());
        Assert.Equal("Ann Lee", post.User.ForumName);
        // only needless spaces in the title are removed
        Assert.Equal("Slog from ball one?", post.Title);
    }

    [Fact]
    public void Forum_post_can_be_liked_once_by_each_manager()
    {
        var bobsGame = SignUp("Bob Ray");
        int id = Post(Game, "Slog from ball one?");

        bobsGame.ExpectSuccess(ApiHelper.LikePost(id));
        // The second like is refused, and the list of likers below shows that it wasn't counted
        // either.
        bobsGame.ExpectRefusal(ApiHelper.LikePost(id), "You already like this.");

        var likers = Game.Send(ApiHelper.GetPostLikers(id)).Likers;
        Assert.Equal("Bob Ray", Assert.Single(likers).UserName);
    }

    [Fact]
    public void Answer_to_a_forum_post_is_news_until_the_author_of_the_post_has_read_it()
    {
        var bobsGame = SignUp("Bob Ray");
        int annsPost = Post(Game, "Slog from ball one?");

        Answer(bobsGame, annsPost, "Yes!");
        Assert.Equal(1, CountNewsForAnn());

        var answer = Assert.Single(Read(Game, annsPost).Comments);
        Assert.Equal("Yes!", answer.GetPlainText());
        Assert.Equal(0, CountNewsForAnn());

        // Asks for the list of Ann's posts, since that answer carries the number of unread ones.
        // Opening the post itself would mark it as read and spoil the count.
        int CountNewsForAnn() =>
            Game.Send(ApiHelper.GetPostsOfManager(FindManager("Ann Lee").Id)).CurrentUserData.UnreadForumPostCount;
    }

    [Fact]
    public void Manager_who_answers_a_forum_post_follows_it()
    {
        var bobsGame = SignUp("Bob Ray");
        int id = Post(Game, "Slog from ball one?");

        Answer(bobsGame, id, "Yes!");

        var followed = bobsGame.Send(ApiHelper.GetFollowedPosts()).Posts.Posts;
        Assert.Equal(id, Assert.Single(followed).Id);
    }

    /// <summary>
    /// Compares the whole message, so a test that uses this must sign up Bob, write as Ann, and
    /// give its post exactly this title.
    /// </summary>
    int CountMentionsOfBob() =>
        World
            .Notices.NoticesOf(Bob)
            .Count(notice => notice.Message == "Ann Lee mentioned you in \"Slog from ball one?\".");

    /// <summary>Managers who have answered a post follow it, unless they choose not to.</summary>
    [Fact]
    public void Mentioned_manager_gets_a_notice_even_without_following_the_post()
    {
        var bobsGame = SignUp("Bob Ray");
        int id = Post(Game, "Slog from ball one?");
        Answer(bobsGame, id, "Yes!");
        // Bob's own answer made him a follower. Without this step, his notice could come from
        // following the post and not from the mention.
        bobsGame.Send(ApiHelper.UnfollowPost(id));

        Answer(Game, id, "Really?", mentionedManagers: [Bob.Id]);

        // Bob's answer is the first one and Ann's the last, so the tag is looked up at the end of
        // the list.
        Assert.Equal("Bob Ray", Assert.Single(Read(Game, id).Comments[^1].TaggedUsers).UserName);
        Assert.Equal(1, CountMentionsOfBob());
    }

    [Fact]
    public void Manager_who_is_mentioned_again_in_a_corrected_answer_gets_no_second_notice()
    {
        SignUp("Bob Ray");
        int id = Post(Game, "Slog from ball one?");
        Answer(Game, id, "Really?", mentionedManagers: [Bob.Id]);
        int answer = Read(Game, id).Comments.Single().Id;

        // The correction names Bob once more. He must stay tagged in the answer, but the one
        // notice from the first version has to be enough.
        Game.ExpectSuccess(ApiHelper.UpdateComment(answer, "Are you sure?", id, [Bob.Id]));

        Assert.Equal("Bob Ray", Assert.Single(Read(Game, id).Comments.Single().TaggedUsers).UserName);
        Assert.Equal(1, CountMentionsOfBob());
    }

    [Fact]
    public void Only_the_author_can_change_an_answer_in_the_forum()
    {
        int id = Post(Game, "Slog from ball one?");
        Answer(Game, id, "Really?");
        int answer = Read(Game, id).Comments.Single().Id;

        SignUp().ExpectRefusal(ApiHelper.UpdateComment(answer, "Hacked", id, []));
    }

    bool CanEditTitle(int post) => Game.Send(ApiHelper.GetPostEditOptions(post)).CanEditTitle;

    [Fact]
    public void Title_of_a_forum_post_can_be_changed_until_somebody_else_has_answered()
    {
        int post = Post(Game, "First title");
        // The author's own answer doesn't fix the title. Only the answer of another manager,
        // further down, does.
        Answer(Game, post, "One more thing");
        Assert.True(CanEditTitle(post));

        Answer(SignUp("Bob Ray"), post, "I agree");
        Assert.False(CanEditTitle(post));
    }

    [Fact]
    public void Author_can_change_title_and_topic_of_a_forum_post()
    {
        int id = Post(Game, "First title", "Text", ForumTopics.Leagues);

        // Nobody has answered yet, so both title and topic may still change. The test after next
        // shows the opposite case.
        Game.ExpectSuccess(ApiHelper.UpdatePost(id, CreateForm("Second title", "Text", ForumTopics.Market)));

        var post = Read(Game, id);
        Assert.Equal("Second title", post.Title);
        Assert.Equal(ForumTopics.Market, post.Category.Id);
    }

    [Fact]
    public void Only_the_text_of_a_forum_post_can_be_changed_once_somebody_else_has_answered()
    {
        int id = Post(Game, "First title", "First text", ForumTopics.Leagues);
        Answer(SignUp(), id, "I agree");
        Assert.False(CanEditTitle(id));

        // The request is fulfilled in part: the new text is saved, while title and topic stay, and
        // the message says so. That is why it is sent without expecting plain success or refusal.
        var response = Game.Send(ApiHelper.UpdatePost(id, CreateForm("New title", "New text", ForumTopics.Help)));

        Assert.StartsWith("Only the text can be changed", response.Message);
        var post = Read(Game, id);
        Assert.Equal("New text", post.GetPlainText());
        Assert.Equal("First title", post.Title);
        Assert.Equal(ForumTopics.Leagues, post.Category.Id);
    }

    [Fact]
    public void Text_of_a_forum_post_can_be_changed_for_an_hour()
    {
        int id = Post(Game, "Title");
        Game.ExpectSuccess(ApiHelper.UpdatePost(id, CreateForm("Title", "New text")));

        // One minute more than the hour. The post must then say that it can't be edited, and the
        // server must also refuse a game that tries anyway.
        TestServer.Clock.Advance(TimeSpan.FromMinutes(61));

        Assert.False(Read(Game, id).CanCurrentUserEdit);
        Game.ExpectRefusal(ApiHelper.UpdatePost(id, CreateForm("Title", "Too late")));
    }

    [Fact]
    public void Text_of_a_forum_post_cannot_be_removed()
    {
        int id = Post(Game, "Title");
        Game.ExpectRefusal(ApiHelper.UpdatePost(id, CreateForm("Title", "")), "Content cannot be empty!");
    }

    /// <summary>Adds posts with the titles "Post 1", "Post 2" and so on.</summary>
    void AddPosts(int count) =>
        ChangeWorld(() =>
        {
            // Puts the posts into the world directly, because requests would soon meet the limit
            // of three posts an hour. The highest number is the newest post.
            for (int i = 1; i <= count; i++)
                World.Forum.Add(
                    new()
                    {
                        ManagerId = Manager.Id,
                        Topic = ForumTopics.Leagues,
                        Title = $"Post {i}",
                        Text = "Text",
                    }
                );
        });

    /// <summary>
    /// Single fails if the title is missing or occurs twice, so tests have to give their posts
    /// different titles.
    /// </summary>
    int FindPost(string title) => World.ForumThreads.Single(thread => thread.Title == title).Id;

    /// <summary>Loads the pages that follow the first one, and returns the titles of all posts.</summary>
    List<string> LoadAllTitles(AllForumPostsData firstPage, string searchTerm)
    {
        var titles = firstPage.LatestPosts.Posts.ConvertAll(post => post.Title);
        bool hasMore = firstPage.HasMorePosts;
        while (hasMore)
        {
            // The number of titles loaded so far says where the next page begins. The time of the
            // first page is sent unchanged with every request, so the server can keep to the order
            // of that moment; with the present time, posts that moved up would shift the pages.
            var page = Game.Send(
                ApiHelper.GetMoreForumPosts(titles.Count, firstPage.RespondedAt, ForumTopics.Leagues, searchTerm)
            ).Posts;
            titles.AddRange(page.Posts.Select(post => post.Title));
            hasMore = page.HasMorePosts;
        }
        return titles;
    }

    /// <summary>Posts are sorted by their latest answers. The first page fixes the order for the pages that follow.</summary>
    [Fact]
    public void Forum_pages_neither_repeat_nor_skip_posts_while_others_write()
    {
        const string SearchTerm = "post"; // all titles contain it
        AddPosts(50);
        var firstPage = Game.Send(ApiHelper.GetForumPosts(ForumTopics.Leagues, SearchTerm));
        // If everything fitted on one page, the test would pass without loading another.
        Assert.True(firstPage.HasMorePosts);

        // an answer moves one of the oldest posts to the top, and there is a new post
        TestServer.Clock.Advance(TimeSpan.FromMinutes(1));
        Answer(Game, FindPost("Post 3"), "Up!");
        Post(SignUp(), "Post new");

        // The expected order runs from 50 down to 1, as it was when the first page was loaded.
        // "Post 3" keeps its old place in spite of the answer, and "Post new" is missing.
        var latestFirst = Enumerable.Range(1, 50).Reverse().Select(i => $"Post {i}");
        Assert.Equal(latestFirst, LoadAllTitles(firstPage, SearchTerm));
    }

    [Fact]
    public void Forum_lists_new_and_newly_answered_posts_first()
    {
        AddPosts(5);
        TestServer.Clock.Advance(TimeSpan.FromMinutes(1));

        Answer(Game, FindPost("Post 3"), "Up!");
        Post(SignUp(), "Post new");

        // The new post was written after the answer to "Post 3", so it comes first. "Post 5" is
        // the newest of those that nobody has touched.
        string[] firstTitles = ["Post new", "Post 3", "Post 5"];
        Assert.Equal(firstTitles, FindTitles(Game, "post", ForumTopics.Leagues).Take(3));
    }

    /// <summary>
    /// Adds the answers to the world directly, in the order of the list, so the first text is the
    /// oldest answer.
    /// </summary>
    void AddAnswers(int post, List<string> texts) =>
        ChangeWorld(() =>
            texts.ForEach(text =>
                World.Forum.Add(World.ForumThreads[post], new() { ManagerId = Manager.Id, Text = text })
            )
        );

    /// <summary>Loads older answers to a post until there are no more, and returns all, with the oldest first.</summary>
    List<string> LoadOlderAnswers(int post, List<string> latestAnswers)
    {
        // Works on a copy, so that the caller's list stays as it is.
        List<string> loaded = [.. latestAnswers];
        // Starts as true, so at least one request is sent even if the post came with all its
        // answers.
        bool hasMore = true;
        while (hasMore)
        {
            // The server counts from the latest answer backwards, so the number already loaded is
            // where the next batch begins.
            var older = Game.Send(ApiHelper.LoadMoreComments(post, loaded.Count));
            // A batch arrives with its newest answer first. It is turned round before it goes to
            // the front: if answers from 30 on were loaded, a batch of 29, 28, 27 would become 27,
            // 28, 29, 30 and so on.
            loaded.InsertRange(0, older.Comments.Select(answer => answer.Content).Reverse());
            hasMore = older.HasMoreComments;
        }
        return loaded;
    }

    /// <summary>A post comes with its latest answers. The game loads older ones when the manager scrolls up.</summary>
    [Fact]
    public void Older_forum_answers_load_in_batches()
    {
        var allAnswers = Enumerable.Range(1, 45).Select(i => $"Answer {i}").ToList();
        int id = Post(Game, "Long");
        AddAnswers(id, allAnswers);

        var latestAnswers = Read(Game, id).Comments.ConvertAll(answer => answer.Content);

        // Some answers must be missing at first, otherwise there would be no batches to test.
        Assert.True(latestAnswers.Count < allAnswers.Count);
        Assert.Equal(allAnswers, LoadOlderAnswers(id, latestAnswers));
    }

    [Fact]
    public void Forum_hides_the_posts_of_a_blocked_manager()
    {
        int bobsPost = Post(SignUp("Bob Ray"), "Rude words");
        Post(Game, "Kind words");
        // Shows that the search finds both posts before the block, so that the shorter list
        // afterwards is due to the block. The titles are sorted because only their presence
        // matters here.
        Assert.Equal(["Kind words", "Rude words"], FindTitles(Game, "words").Order());

        Game.Send(ApiHelper.BlockTeam(Bob.ClubId));

        Assert.Equal(["Kind words"], FindTitles(Game, "words"));
        // Hiding a post from lists isn't enough. A game that still knows its ID must be refused as
        // well.
        Game.ExpectRefusal(ApiHelper.GetForumPost(bobsPost), "You have blocked Bob Ray, who wrote this.");
    }

    [Fact]
    public void Forum_hides_the_answers_of_a_blocked_manager()
    {
        int annsPost = Post(Game, "Kind words");
        Answer(SignUp("Bob Ray"), annsPost, "Rubbish");
        // Makes sure that the answer was visible before, as an empty list would otherwise prove
        // nothing.
        Assert.Single(Read(Game, annsPost).Comments);

        Game.Send(ApiHelper.BlockTeam(Bob.ClubId));

        Assert.Empty(Read(Game, annsPost).Comments);
    }

    [Fact]
    public void Blocked_manager_cannot_answer_in_the_forum()
    {
        var bobsGame = SignUp("Bob Ray");
        int annsPost = Post(Game, "Kind words");
        Assert.True(Read(bobsGame, annsPost).CanCurrentUserComment);

        Game.Send(ApiHelper.BlockTeam(Bob.ClubId));

        // A block also works against the one who is blocked: Bob can still read Ann's post, but no
        // longer answer it. The flag tells his game so, and the request is refused too.
        Assert.False(Read(bobsGame, annsPost).CanCurrentUserComment);
        bobsGame.ExpectRefusal(ApiHelper.CreateComment("Rubbish", annsPost, []));
    }

    [Fact]
    public void Inbox_no_longer_names_the_post_of_a_blocked_manager()
    {
        var bobsGame = SignUp("Bob Ray");
        int bobsPost = Post(bobsGame, "Rude words");
        // By answering, Ann follows Bob's post. Only then does his next answer bring her a notice.
        Answer(Game, bobsPost, "Please stop");
        Answer(bobsGame, bobsPost, "Never");
        Assert.Single(ListNoticesAbout("Rude words"));

        Game.Send(ApiHelper.BlockTeam(Bob.ClubId));
        // Cleo isn't blocked, but her answer belongs to Bob's post, which Ann still followed. It
        // must bring no new notice, and the old one has to be gone as well.
        Answer(SignUp("Cleo Day", "Hull Hares", seed: 3), bobsPost, "Why not?");

        Assert.Empty(ListNoticesAbout("Rude words"));
    }

    [Fact]
    public void Notice_about_a_mention_does_not_lead_to_the_post_of_a_blocked_manager()
    {
        int bobsPost = Post(SignUp("Bob Ray"), "Rude words");
        Game.Send(ApiHelper.BlockTeam(Bob.ClubId));

        // The mention comes from Cleo, whom Ann hasn't blocked, so Ann still gets the notice.
        Answer(SignUp("Cleo Day", "Hull Hares", seed: 3), bobsPost, "Ask Ann!", FindManager("Ann Lee").Id);

        // Without the name of a page, the notice leads nowhere. With one, it would take Ann to a
        // post that she is refused.
        Assert.Equal("", Assert.Single(ListNoticesAbout("Rude words")).PageName);
    }

    /// <summary>
    /// Reads the inbox as Ann's game gets it from the start of the list, so notices hidden by the
    /// server don't count.
    /// </summary>
    List<Notification> ListNoticesAbout(string title) =>
        Game.Send(ApiHelper.GetNotifications(offset: 0))
            .Notifications.FindAll(notice => notice.Message.Contains(title));

    [Fact]
    public void Operator_removes_a_reported_post_from_the_forum()
    {
        int rudePost = Post(SignUp("Bob Ray"), "Rude words", "Very");

        Game.ExpectSuccess(ApiHelper.ReportPost(rudePost));
        // The operator's list has to show author, place, title and text, so that he can judge the
        // post without opening the forum.
        string reports = World.Operator.Execute("reports");
        // the operator's commands refer to a post by "F" and its ID
        Assert.Contains($"F{rudePost}  Bob Ray, in the forum, \"Rude words\": Very", reports);

        World.Operator.Execute($"remove F{rudePost}");
        Game.ExpectRefusal(ApiHelper.GetForumPost(rudePost), "This post has been taken down.");
    }

    [Fact]
    public void Operator_removes_a_reported_answer_from_the_forum()
    {
        int post = Post(Game, "Kind words");
        Answer(SignUp("Bob Ray"), post, "Rubbish");
        // The report needs the ID of the answer, not of the post. It is read from the post,
        // because Answer doesn't return it.
        int rudeAnswer = Read(Game, post).Comments.Single().Id;
        Game.ExpectSuccess(ApiHelper.ReportComment(rudeAnswer));

        // the operator's commands refer to an answer by "A" and its ID
        World.Operator.Execute($"remove A{rudeAnswer}");

        Assert.Empty(Read(Game, post).Comments);
    }

    [Fact]
    public void Managers_cannot_report_their_own_forum_posts()
    {
        int id = Post(Game, "Kind words");
        Game.ExpectRefusal(ApiHelper.ReportPost(id), "This can't be reported.");
    }

    /// <summary>
    /// An empty title and a text of mere white space get the same reply. The invisible character
    /// isn't white space, so it passes as content at first and is refused for another reason.
    /// </summary>
    [Theory]
    [InlineData("", "Text", "Content cannot be empty!")]
    [InlineData("Title", " \n ", "Content cannot be empty!")]
    [InlineData("\u200b", "Text", "Please write something first!")] // an invisible character
    [InlineData("You bastard", "Text", "You cannot use abusive language in chat")]
    public void Forum_rejects_empty_and_abusive_posts(string title, string text, string reason) =>
        Game.ExpectRefusal(ApiHelper.CreatePost(CreateForm(title, text)), reason);

    [Fact]
    public void Manager_can_write_three_forum_posts_per_hour()
    {
        for (int i = 1; i <= 3; i++)
            Post(Game, $"Post {i}");
        Game.ExpectRefusal(
            ApiHelper.CreatePost(CreateForm("Post 4", "Text")),
            "You're writing faster than others can read. Please wait 1 hour!"
        );

        // After exactly one hour the earlier posts no longer count, so the same post that was just
        // refused is accepted.
        TestServer.Clock.Advance(TimeSpan.FromHours(1));
        Post(Game, "Post 4");
    }

    /// <summary>
    /// Managers can write three posts an hour. Posts that are in the future, because the clock was set back, don't count.
    /// </summary>
    [Fact]
    public void Manager_can_write_forum_posts_after_the_servers_clock_was_set_back()
    {
        for (int i = 1; i <= 3; i++)
            Post(Game, $"Post {i}");

        // The three posts now lie 30 days in the future. If they counted as recent, the manager
        // couldn't write until the clock had caught up.
        TestServer.Clock.ShiftSystemTime(TimeSpan.FromDays(-30));

        Post(Game, "Post 4");
    }

    /// <summary>
    /// The questions share little wording with the manual: "keeper" has to lead to "player", and
    /// "promoted" to "higher division". If nothing is found, the result is null and the comparison
    /// fails with a readable message.
    /// </summary>
    [Theory]
    [InlineData("How can I sell my old keeper?", "How do I sell a player?")]
    [InlineData("Selling players: how does it work", "How do I sell a player?")]
    [InlineData("which pitch is best for spinners", "Who does my pitch help?")]
    [InlineData("What are traits and how do I get them?", "What are traits?")]
    [InlineData("When do I get promoted to a higher division?", "How do I get into a higher division?")]
    [InlineData("Where do I find my friends?", "How do I make friends?")]
    [InlineData("Where is the world tour?", "Where do I find it?")]
    [InlineData("How can I win more matches?", "How do I win matches?")]
    public void Manual_finds_the_answer_to_a_question_in_other_words(string text, string questionInManual) =>
        Assert.Equal(questionInManual, ManualAnswers.Find(text)?.Question);

    [Theory]
    [InlineData("Where do I find my bookmarks?")]
    [InlineData("How do I make my players fit?")]
    [InlineData("How do I watch a match?")]
    [InlineData("I had a lovely weekend with my dog")]
    [InlineData("Hello everybody, how are you?")]
    public void Manual_has_no_answer_to_other_texts(string text) => Assert.Null(ManualAnswers.Find(text));

    /// <summary>Writes a post, and returns it after computer managers have had time to answer.</summary>
    ForumPost PostAndWaitForAnswers(string title, string text, int topic)
    {
        // The order matters: computer managers answer while the minute passes, so the post has to
        // be read afterwards.
        int id = Post(Game, title, text, topic);
        TestServer.Advance(TimeSpan.FromMinutes(1));
        return Read(Game, id);
    }

    /// <summary>Where no other person plays, a computer manager answers questions that the game manual can answer.</summary>
    [Fact]
    public void Forum_answers_a_lone_managers_question_from_the_game_manual()
    {
        var post = PostAndWaitForAnswers("What are traits?", "Somebody told me about them.", ForumTopics.Help);

        // An answer from the manual is pinned, while the remark that only computer managers read
        // the forum, tested below, is an ordinary comment.
        var answer = Assert.Single(post.PinnedComments);
        Assert.StartsWith("The game manual says, in \"Players\"", answer.GetPlainText());
        Assert.EndsWith(" · computer", answer.User.DisplayName);
    }

    [Fact]
    public void Lone_manager_is_told_once_that_only_computer_managers_read_the_forum()
    {
        var firstPost = PostAndWaitForAnswers("Hello", "Is anybody here?", ForumTopics.Anything);
        var secondPost = PostAndWaitForAnswers("Hello again", "Is anybody here?", ForumTopics.Anything);

        string answer = Assert.Single(firstPost.Comments).GetPlainText();
        Assert.StartsWith("Only computer managers read this.", answer);
        // The second post was written under the same conditions as the first, so a missing answer
        // shows that the remark isn't repeated.
        Assert.Empty(secondPost.Comments);
    }

    /// <summary>The server keeps 500 posts by people.</summary>
    [Fact]
    public void Old_post_is_kept_if_people_still_answer_it()
    {
        var posts = new List<ForumThread>();
        ChangeWorld(() =>
        {
            // Two posts more than the server keeps, so exactly two have to go.
            for (int i = 0; i < 502; i++)
                posts.Add(World.Forum.Add(new() { ManagerId = Manager.Id, Title = $"Post {i}" }));
        });
        // Without this minute, the answer could have the same time as the posts, and the order
        // between them would be open.
        TestServer.Advance(TimeSpan.FromMinutes(1));
        ChangeWorld(() => World.Forum.Answer(Manager, posts[0], "Still here!", tagged: []));

        ChangeWorld(World.Forum.RemoveOldThreads);

        // The oldest post stays because of its new answer, so the next two are removed: the range
        // 1..3 covers the indexes 1 and 2.
        Assert.Equal(posts[1..3], posts.FindAll(post => World.ForumThreads.Find(post.Id) == null));
    }

    /// <summary>
    /// Lets days pass on which the manager opens the game, and returns the stories that computer managers have written.
    /// </summary>
    List<ForumThread> WaitForStories(int days)
    {
        for (int day = 0; day < days; day++)
        {
            // Comes before the day passes, so that the manager counts as present on it. Computer
            // managers write no stories for a forum without readers.
            Game.GetDashboard();
            TestServer.Advance(aDay);
        }
        // Help posts are left out, since they aren't stories of the day.
        return [.. World.ForumThreads.Where(thread => !thread.IsHelp)];
    }

    /// <summary>Makes the server believe that the manager hasn't opened the game for a long time.</summary>
    void PretendManagerIsAway()
    {
        // The gate is held during the change, so that it can't mix with other work on the world
        // that holds the gate too. The last visit then lies far in the past.
        lock (World.Gate)
            Manager.SeenAt = 0;
    }

    /// <summary>Computer managers from the qualifiers write them then.</summary>
    [Fact]
    public void Forum_has_stories_even_if_people_run_all_clubs_of_the_pyramid()
    {
        LetPeopleRunPyramid();

        Assert.NotEmpty(WaitForStories(days: 3));
        // The server's log must stay empty, so stories that appear in spite of logged trouble
        // don't pass.
        Assert.Empty(TestServer.LogLines);
    }

    [Fact]
    public void Computer_managers_write_no_forum_stories_while_nobody_reads_them()
    {
        // Proves first that stories are written while the manager visits. Without that, an
        // unchanged number of posts below would say nothing about his absence.
        Assert.NotEmpty(WaitForStories(days: 4));
        int postsBefore = World.ForumThreads.Count;

        PretendManagerIsAway();
        // Three days pass in one go, without the daily visit that WaitForStories makes.
        TestServer.Advance(3 * aDay);

        Assert.Equal(postsBefore, World.ForumThreads.Count);
    }

    [Fact]
    public void Forum_lists_stories_above_help_posts_on_the_first_visit()
    {
        var stories = WaitForStories(days: 4);

        // Help posts are in the forum from this visit on, so a list sorted by time alone could put
        // them above stories that are days old.
        var firstPost = OpenForum().LatestPosts.Posts[0];

        Assert.Contains(stories, story => story.Id == firstPost.Id);
    }

    /// <summary>A price may have changed since a help post was written.</summary>
    [Fact]
    public void Help_posts_in_the_forum_state_current_prices()
    {
        // Takes the price from the game, so the test still holds when the price is changed.
        string currentTitle = $"A gym session costs {Gym.Price}";
        OpenForum(); // which has help posts from the first visit on

        PretendThatTitleWas("A gym session costs 1", currentTitle);

        Assert.Contains(currentTitle, ListTitlesOfHelpPosts());
    }

    /// <summary>
    /// First fails if no post has the current title. The test then stops here when the wording of
    /// the help post has changed, and doesn't pass by mistake.
    /// </summary>
    void PretendThatTitleWas(string oldTitle, string currentTitle) =>
        ChangeWorld(() =>
            World.ForumThreads.Edit(World.ForumThreads.First(thread => thread.Title == currentTitle)).Title = oldTitle
        );

    [Fact]
    public void Help_posts_in_the_forum_appear_once()
    {
        OpenForum();

        // Asking for help posts a second time must not add them again.
        var titles = ListTitlesOfHelpPosts();

        Assert.NotEmpty(titles);
        // Distinct keeps the order and drops repeated titles, so the two lists are equal only if
        // no title occurs twice.
        Assert.Equal(titles.Distinct(), titles);
    }

    List<string> ListTitlesOfHelpPosts() =>
        Game.Send(ApiHelper.GetHelpfulPosts()).Posts.Posts.ConvertAll(post => post.Title);

    [Fact]
    public void Forum_pins_four_help_posts_of_which_the_home_page_shows_two()
    {
        Assert.Equal(4, OpenForum().PinnedPosts.Posts.Count);
        Assert.Equal(2, Game.GetDashboard().ForumPostsListData.Count);
    }

    /// <summary>
    /// Names the kind of thing that is bookmarked. Creating and listing must use the same one.
    /// </summary>
    const string BookmarkKind = "DiscussionForum";

    List<Bookmark> ListBookmarks() => Game.Send(ApiHelper.GetBookmarks(BookmarkKind)).Bookmarks;

    /// <summary>Lets the manager write a post and bookmark it, which only members can do.</summary>
    /// <returns>The IDs of the post and of the bookmark.</returns>
    (int Post, int Bookmark) BookmarkOwnPost(string title)
    {
        BecomeMember();
        int post = Post(Game, title);
        return (post, Game.Send(ApiHelper.CreateBookmark(BookmarkKind, post)).BookmarkId);
    }

    [Fact]
    public void Forum_post_knows_its_bookmark()
    {
        // A post without a bookmark is sent with this value, and not with a bookmark's ID.
        const int NoBookmark = -1;
        int otherPost = Post(Game, "Not so good");

        var (post, bookmark) = BookmarkOwnPost("Keep me");

        Assert.Equal(bookmark, Game.Send(ApiHelper.GetForumPost(post)).BookmarkId);
        Assert.Equal(NoBookmark, Game.Send(ApiHelper.GetForumPost(otherPost)).BookmarkId);
    }

    [Fact]
    public void List_of_bookmarks_shows_the_title_and_the_author_of_a_forum_post()
    {
        BookmarkOwnPost("Keep me");

        var bookmark = Assert.Single(ListBookmarks());
        Assert.Equal("Keep me", bookmark.Name);
        // For a forum post, the details hold the author's name, and the team is his club.
        Assert.Equal(Manager.Name, bookmark.Details);
        Assert.Equal(Manager.ClubId, bookmark.TeamId);
    }

    [Fact]
    public void Bookmark_disappears_with_its_forum_post()
    {
        var (post, _) = BookmarkOwnPost("Keep me");
        Assert.Single(ListBookmarks());

        // Removes just the post from the world and leaves the bookmark alone, so it is up to the
        // list to leave out what no longer exists.
        ChangeWorld(() => World.ForumThreads.Remove(World.ForumThreads[post]));

        Assert.Empty(ListBookmarks());
    }

    /// <summary>Ends one of a player's matches, in which he has scored 20 runs and taken 2 wickets.</summary>
    /// <param name="runsBefore">His runs for the club until then.</param>
    /// <param name="wicketsBefore">His wickets for the club until then.</param>
    Cricketer EndMatchOfPlayer(int runsBefore, int wicketsBefore)
    {
        // The check for 0 has to come first: the league is looked up by this ID, and a match
        // outside the leagues has none.
        var match = World.Matches.First(match => match.LeagueId != 0 && !World.Leagues[match.LeagueId].IsOfNewcomers);
        var player = World.PlayersOf(World.Clubs[match.HomeId])[0];
        var earlierSeason = new Figures { Runs = runsBefore, Wickets = wicketsBefore };
        ChangeWorld(() =>
        {
            World.Matches.Edit(match).Status = MatchStatus.Ended;
            // Sets the start back by the length of a match, so that the match has ended just now
            // and belongs to today's events.
            match.StartsAt = World.Now - ClubLeague.MatchLength;
            // The current season holds nothing but this match. The earlier figures go into the
            // player's book under the same club, because milestones count what he did for one
            // club.
            World.Cricketers.Edit(player).Season = new()
            {
                Matches = 1,
                Runs = 20,
                Wickets = 2,
            };
            World.PlayerBooks.Add(
                new() { Id = player.Id, Seasons = [new() { ClubId = player.ClubId, Figures = earlierSeason }] }
            );
        });
        return player;
    }

    /// <summary>
    /// In his latest match, the player has scored 20 runs and taken 2 wickets. A thousand wickets are a milestone, and
    /// so are 3,000 and 10,000 runs, but not 9,000.
    /// </summary>
    [Theory]
    [InlineData(2990, 0, "3,000 runs")]
    [InlineData(9990, 0, "10,000 runs")]
    [InlineData(8990, 0, null)]
    [InlineData(0, 999, "1,000 wickets")]
    public void Forum_stories_announce_a_players_career_milestones(int runsBefore, int wicketsBefore, string? milestone)
    {
        var player = EndMatchOfPlayer(runsBefore, wicketsBefore);

        var today = new DailyEvents(World);
        // The total has to pass a milestone in this very match: 2990 + 20 = 3010 passes 3,000, and
        // 999 + 2 = 1001 passes 1,000. 8990 + 20 = 9010 only passes 9,000, which isn't one.
        var stories = new Milestones(World).Find(today).Select(story => story.Title);

        // Compares whole lists, so a second story, about the runs as well as the wickets for
        // example, would fail too.
        Assert.Equal(milestone == null ? [] : [$"{player.Name}: {milestone} for one club"], stories);
    }

    /// <summary>Ends a match in Division VII, which the home side has won by the given number of runs, or tied.</summary>
    ClubMatch EndMatch(int lead, int round = 0)
    {
        // The number of divisions is also the number of the lowest one, so this is the first
        // league of Division VII.
        var league = World.Pyramid.LeaguesOf(Pyramid.Divisions)[0];
        var match = World.MatchesIn[league.Id][0];
        ChangeWorld(() =>
        {
            World.Matches.Edit(match).Status = MatchStatus.Ended;
            match.StartsAt = World.Now - ClubLeague.MatchLength;
            match.Round = round;
            // The lead is 1 for a narrow win and 0 for a tie. Other values don't fit, because the
            // text of the result speaks of one run.
            match.Home.Runs = 150 + lead;
            match.Away.Runs = 150;
            match.WinnerId = lead > 0 ? match.HomeId : Match.NoTeam;
            match.Result = lead > 0 ? "Won by 1 run" : "match tied";
        });
        return match;
    }

    /// <summary>The finals are only told when the clubs have already changed divisions.</summary>
    [Fact]
    public void Forum_story_about_a_match_names_its_league_even_if_the_winner_has_been_promoted()
    {
        var match = EndMatch(lead: 1);
        // Moves the winner to Division VI after the match. The title must still name League VII.1,
        // so it has to come from the match and not from the club's present league.
        ChangeWorld(() => World.Clubs.Edit(World.Clubs[match.HomeId]).LeagueId = World.Pyramid.LeaguesOf(6)[0].Id);

        var story = Assert.Single(new CloseMatches(World).Find(new(World)));

        Assert.Equal("Won by one run in League VII.1", story.Title);
    }

    /// <summary>In the playoffs, a tie goes to the club higher in the table.</summary>
    [Theory]
    [InlineData(17, 1)]
    [InlineData(18, 0)]
    public void Forum_only_tells_of_ties_that_have_no_winner(int round, int storyCount)
    {
        // Both cases have the same scores and no winner. The round alone decides: 17 still belongs
        // to the season and gives a story, 18 is in the playoffs and gives none.
        EndMatch(lead: 0, round);
        Assert.Equal(storyCount, new Ties(World).Find(new(World)).Count());
    }

    [Fact]
    public void Forum_story_about_an_old_record_begins_when_it_was_last_equalled()
    {
        const int SeasonOfScores = 12; // each season tells of another kind of record
        var clubs = World.Pyramid.LeaguesOf(1)[0].Table.ConvertAll(standing => World.Clubs[standing.ClubId]);
        ChangeWorld(() =>
        {
            World.Calendars.Edit(World.Calendar).Season = SeasonOfScores;
            World.Calendar.SeasonStart = World.Now - 10 * WorldClock.Day;
            // Both clubs have the same total, in seasons 3 and 5. The story must start with the
            // second club, which equalled the record last, and not with the one that set it.
            AddScore(clubs[0], season: 3);
            AddScore(clubs[1], season: 5);
        });

        var story = Assert.Single(new OldRecords(World).Find(new(World)));

        Assert.Equal(clubs[1], story.MainClub);

        // Adds the score to the club's book, which is created if there is none yet. The total is
        // the same on each call, so a later score equals the record and doesn't beat it.
        void AddScore(Club club, int season) =>
            World
                .ClubBooks.Edit(World.ClubRecords.GetOrCreateBook(club))
                .Scores.Add(new() { Total = 280, Season = season });
    }
}

/// <summary>Tests the stories that computer managers have written in the forum within eight days.</summary>
public sealed class ForumStoriesTests(ForumWithStories forum) : IClassFixture<ForumWithStories>
{
    /// <summary>
    /// Joins the days into one list, in the order in which they passed.
    /// </summary>
    List<ForumThread> Stories => [.. forum.StoriesByDay.SelectMany(stories => stories)];

    /// <summary>
    /// Looks at each day by itself, since eight stories in total could also mean two on one day and
    /// none on another.
    /// </summary>
    [Fact]
    public void Computer_managers_write_at_most_one_forum_story_a_day() =>
        Assert.All(forum.StoriesByDay, stories => Assert.InRange(stories.Count, 0, 1));

    /// <summary>There isn't something to tell every day.</summary>
    [Fact]
    public void Computer_managers_write_a_forum_story_on_some_days() => Assert.InRange(Stories.Count, 3, 8);

    [Fact]
    public void Forum_stories_are_written_by_computer_managers()
    {
        var authors = Stories.ConvertAll(story => forum.World.Managers[story.ManagerId]);

        // Assert.All passes on an empty list, so this makes sure that there is something to check.
        Assert.NotEmpty(authors);
        Assert.All(authors, author => Assert.True(author.IsComputer));
    }

    [Fact]
    public void Computer_managers_write_each_forum_story_about_something_else()
    {
        // The source says what a story is about. Two stories with the same source would tell the
        // same thing twice, even under different titles.
        var sources = Stories.ConvertAll(story => story.Source);

        Assert.NotEmpty(sources);
        Assert.Equal(sources.Distinct(), sources);
    }

    [Fact]
    public void Computer_managers_like_some_of_the_forum_stories() =>
        Assert.Contains(Stories, story => story.LikedBy.Count > 0);
}

/// <summary>A forum after eight days, on each of which the manager has opened the game.</summary>
public sealed class ForumWithStories : ManagerTests
{
    /// <summary>
    /// Has one list for each day, in order. The list is empty if nobody wrote a story on that day.
    /// </summary>
    internal readonly List<List<ForumThread>> StoriesByDay = [];

    /// <summary>
    /// As a class fixture, this is created once for all tests of ForumStoriesTests, so the slow
    /// eight days run a single time. The tests must therefore leave the world as they find it.
    /// </summary>
    public ForumWithStories()
    {
        for (int day = 0; day < 8; day++)
        {
            // Has to be taken before the day passes: what is listed afterwards and isn't in here
            // was written on that day.
            var earlierStories = ListStories();
            Game.GetDashboard();
            TestServer.Advance(TimeSpan.FromMinutes(15)); // a day in the game's world
            StoriesByDay.Add([.. ListStories().Except(earlierStories)]);
        }
    }

    /// <summary>
    /// Hides the inherited property and makes the world reachable for the tests that get this
    /// fixture.
    /// </summary>
    internal new World World => base.World;

    List<ForumThread> ListStories() => [.. World.ForumThreads.Where(thread => !thread.IsHelp)];
}
