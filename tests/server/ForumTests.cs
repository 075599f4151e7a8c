namespace Vantrel.Server.Tests;

public class ForumTests : ManagerTests
{
    /// <summary>The real time in which a day passes in the game's world.</summary>
    static readonly TimeSpan aDay = TimeSpan.FromMinutes(15);

    Manager Bob => FindManager("Bob Ray");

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

    static void Answer(GameClient game, int post, string text, params List<int> mentionedManagers) =>
        game.ExpectSuccess(ApiHelper.CreateComment(text, post, mentionedManagers));

    static ForumPost Read(GameClient game, int id) => game.Send(ApiHelper.GetForumPost(id)).PostData;

    static IEnumerable<string> FindTitles(GameClient game, string words, int topic = -1) =>
        game.Send(ApiHelper.GetForumPosts(topic, words)).LatestPosts.Posts.Select(post => post.Title);

    [Fact]
    public void Forum_post_is_shown_to_others_exactly_as_it_was_written()
    {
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
        bobsGame.ExpectRefusal(ApiHelper.LikePost(id), "You already like this.");

        var likers = Game.Send(ApiHelper.GetPostLikers(id)).Likers;
        Assert.Equal("Bob Ray", Assert.Single(likers).UserName);
    }

    [Fact]
    public void Answer_to_a_forum_post_is_news_until_its_author_has_read_it()
    {
        var bobsGame = SignUp("Bob Ray");
        int id = Post(Game, "Slog from ball one?");

        Answer(bobsGame, id, "Yes!");

        Assert.Equal(1, CountNews());
        var answer = Assert.Single(Read(Game, id).Comments);
        Assert.Equal("Yes!", answer.GetPlainText());
        Assert.Equal(0, CountNews());
        // whoever has answered a post follows it
        var followed = bobsGame.Send(ApiHelper.GetFollowedPosts()).Posts.Posts;
        Assert.Equal(id, Assert.Single(followed).Id);

        int CountNews() => Game.Send(ApiHelper.GetPostsOfManager(0)).CurrentUserData.UnreadForumPostCount;
    }

    [Fact]
    public void Mentioned_manager_gets_one_notice_even_without_following_the_post()
    {
        var bobsGame = SignUp("Bob Ray");
        int id = Post(Game, "Slog from ball one?");
        Answer(bobsGame, id, "Yes!");
        bobsGame.Send(ApiHelper.UnfollowPost(id));

        Answer(Game, id, "Really?", Bob.Id);
        int answer = Read(Game, id).Comments[^1].Id;
        Game.ExpectSuccess(ApiHelper.UpdateComment(answer, "Are you sure?", id, [Bob.Id]));

        Assert.Equal("Bob Ray", Assert.Single(Read(Game, id).Comments[^1].TaggedUsers).UserName);
        Assert.Single(World.Notices.NoticesOf(Bob), notice =>
            notice.Message == "Ann Lee mentioned you in \"Slog from ball one?\"."
        );
        // only its author can change an answer
        bobsGame.ExpectRefusal(ApiHelper.UpdateComment(answer, "Hacked", id, []));
    }

    [Fact]
    public void Forum_title_locks_once_somebody_else_answers_and_text_after_an_hour()
    {
        int id = Post(Game, "First", "Text", ForumTopics.Leagues);
        Game.ExpectSuccess(ApiHelper.UpdatePost(id, CreateForm("Second", "Text", ForumTopics.Market)));
        Game.ExpectRefusal(ApiHelper.UpdatePost(id, CreateForm("Second", "")), "Content cannot be empty!");

        Answer(Game, id, "One more thing");
        Assert.True(Game.Send(ApiHelper.GetPostEditOptions(id)).CanEditTitle);
        Answer(SignUp(), id, "I agree");
        Assert.False(Game.Send(ApiHelper.GetPostEditOptions(id)).CanEditTitle);
        var response = Game.Send(ApiHelper.UpdatePost(id, CreateForm("Third", "Newer text", ForumTopics.Help)));
        Assert.Contains("not the title", response.Message);
        var post = Read(Game, id);
        Assert.Equal("Newer text", post.GetPlainText());
        Assert.Equal("Second", post.Title);
        Assert.Equal(ForumTopics.Market, post.Category.Id);

        TestServer.Clock.Advance(TimeSpan.FromHours(2));
        Assert.False(Read(Game, id).CanCurrentUserEdit);
        Game.ExpectRefusal(ApiHelper.UpdatePost(id, new() { Content = "Too late" }));
    }

    [Fact]
    public void Forum_pages_neither_repeat_nor_skip_posts_while_others_write()
    {
        const int PostCount = 50;
        const string Word = "post";
        ChangeWorld(() =>
        {
            for (int i = 0; i < PostCount; i++)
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
        var firstPage = Game.Send(ApiHelper.GetForumPosts(ForumTopics.Leagues, Word));
        Assert.True(firstPage.HasMorePosts);

        // a reply moves a post from the last page to the top, and a new post is added
        TestServer.Clock.Advance(TimeSpan.FromMinutes(1));
        Answer(Game, World.ForumThreads.Single(thread => thread.Title == "Post 3").Id, "Up!");
        Post(SignUp(), "Post new");

        var seen = firstPage.LatestPosts.Posts.ConvertAll(post => post.Title);
        for (bool hasMore = true; hasMore; )
        {
            var nextPage = Game.Send(
                ApiHelper.GetMoreForumPosts(seen.Count, firstPage.RespondedAt, ForumTopics.Leagues, Word)
            ).Posts;
            seen.AddRange(nextPage.Posts.Select(post => post.Title));
            hasMore = nextPage.HasMorePosts;
        }
        var latestFirst = Enumerable.Range(0, PostCount).Reverse().Select(i => $"Post {i}");
        Assert.Equal(latestFirst, seen);
        Assert.Equal(["Post new", "Post 3"], FindTitles(Game, Word, ForumTopics.Leagues).Take(2));
    }

    [Fact]
    public void Older_forum_answers_load_in_batches()
    {
        const int AnswerCount = 45;
        int id = Post(Game, "Long");
        ChangeWorld(() =>
        {
            for (int i = 0; i < AnswerCount; i++)
                World.Forum.Add(World.ForumThreads[id], new() { ManagerId = Manager.Id, Text = $"{i}" });
        });

        var loaded = Read(Game, id).Comments.ConvertAll(answer => answer.Content);
        Assert.True(loaded.Count < AnswerCount);
        for (bool hasMore = true; hasMore; )
        {
            var older = Game.Send(ApiHelper.LoadMoreComments(id, loaded.Count));
            loaded.InsertRange(0, older.Comments.Select(answer => answer.Content).Reverse());
            hasMore = older.HasMoreComments;
        }

        Assert.Equal(Enumerable.Range(0, AnswerCount).Select(i => $"{i}"), loaded);
    }

    [Fact]
    public void Forum_hides_what_a_blocked_manager_has_written()
    {
        var bobsGame = SignUp("Bob Ray");
        int bobsPost = Post(bobsGame, "Rude words");
        int annsPost = Post(Game, "Kind words");
        Answer(bobsGame, annsPost, "Rubbish");
        Answer(Game, bobsPost, "Please stop");
        Answer(bobsGame, bobsPost, "Never");
        Assert.Single(Read(Game, annsPost).Comments);
        Assert.Equal(["Kind words", "Rude words"], FindTitles(Game, "words").Order());
        Assert.Equal(PageNames.ForumPost, GetPageOfNotice());

        Game.Send(ApiHelper.BlockTeam(Bob.ClubId));

        Assert.Equal("", GetPageOfNotice());
        Assert.Equal(["Kind words"], FindTitles(Game, "words"));
        Game.ExpectRefusal(ApiHelper.GetForumPost(bobsPost), "You have blocked Bob Ray, who wrote this.");
        Assert.Empty(Read(Game, annsPost).Comments);
        Assert.False(Read(bobsGame, annsPost).CanCurrentUserComment);
        bobsGame.ExpectRefusal(ApiHelper.CreateComment("Still rubbish", annsPost, []));

        // the page to which the notice about Bob's last answer leads
        string GetPageOfNotice()
        {
            var notices = Game.Send(ApiHelper.GetNotifications(0)).Notifications;
            return notices.Single(notice => notice.Message.Contains("Rude words")).PageName;
        }
    }

    [Fact]
    public void Operator_removes_reported_posts_and_answers_from_the_forum()
    {
        var bobsGame = SignUp("Bob Ray");
        var catsGame = SignUp("Cat Orr", "Hull Hawks", 3);
        int rudePost = Post(bobsGame, "Rude words", "Very");
        int annsPost = Post(Game, "Kind words");
        Answer(bobsGame, annsPost, "Rubbish");
        int rudeAnswer = Read(catsGame, annsPost).Comments.Single().Id;

        catsGame.ExpectSuccess(ApiHelper.ReportComment(rudeAnswer));
        catsGame.ExpectSuccess(ApiHelper.ReportPost(rudePost));
        bobsGame.ExpectRefusal(ApiHelper.ReportPost(rudePost), "This can't be reported.");
        string reports = World.Operator.Execute("reports");
        Assert.Contains($"F{rudePost}  Bob Ray, in the forum, \"Rude words\": Very", reports);

        World.Operator.Execute($"remove A{rudeAnswer}");
        World.Operator.Execute($"remove F{rudePost}");

        Assert.Empty(Read(catsGame, annsPost).Comments);
        catsGame.ExpectRefusal(ApiHelper.GetForumPost(rudePost), "This post has been taken down.");
    }

    [Theory]
    [InlineData("", "Text", "Content cannot be empty!")]
    [InlineData("Title", " \n ", "Content cannot be empty!")]
    [InlineData("\u200b", "Text", "Please write something first!")]
    [InlineData("You bastard", "Text", "You cannot use abusive language in chat")]
    public void Forum_rejects_empty_and_abusive_posts(string title, string text, string reason) =>
        Game.ExpectRefusal(ApiHelper.CreatePost(CreateForm(title, text)), reason);

    [Fact]
    public void Forum_limits_how_many_posts_a_manager_writes_per_hour()
    {
        for (int i = 1; i <= 3; i++)
            Post(Game, $"Post {i}");
        Game.ExpectRefusal(
            ApiHelper.CreatePost(CreateForm("Post 4", "Text")),
            "You're writing faster than others can read. Please wait 1 hour!"
        );

        TestServer.Clock.Advance(TimeSpan.FromHours(1));
        Post(Game, "Post 4");

        // after the server's clock has been set back, the earlier posts are in the future, and don't count as recent
        TestServer.Clock.ShiftSystemTime(TimeSpan.FromDays(-30));
        Post(Game, "Post 5");
    }

    [Theory]
    [InlineData("How can I sell my old keeper?", "How do I sell a player?")]
    [InlineData("Selling players: how does it work", "How do I sell a player?")]
    [InlineData("which pitch is best for spinners", "Who does my pitch help?")]
    [InlineData("What are traits and how do I get them?", "What are traits?")]
    [InlineData("When do I get promoted to a higher division?", "How do I get into a higher division?")]
    [InlineData("Where do I find my friends?", "How do I make friends?")]
    [InlineData("Where is the world tour?", "Where do I find it?")]
    [InlineData("Where do I find my bookmarks?", null)]
    [InlineData("How do I make my players fit?", null)]
    [InlineData("How do I watch a match?", null)]
    [InlineData("How can I win more matches?", "How do I win matches?")]
    [InlineData("I had a lovely weekend with my dog", null)]
    [InlineData("Hello everybody, how are you?", null)]
    public void Manual_finds_the_answer_to_a_question_in_other_words(string text, string? question) =>
        Assert.Equal(question, ManualAnswers.Find(text)?.Question);

    [Fact]
    public void Forum_answers_a_lone_managers_question_from_the_game_manual()
    {
        int question = Post(Game, "What are traits?", "Somebody told me about them.", ForumTopics.Help);
        TestServer.Advance(TimeSpan.FromMinutes(1));

        var post = Read(Game, question);
        var answer = Assert.Single(post.PinnedComments);
        Assert.StartsWith("The game manual says, in \"Players\"", answer.GetPlainText());
        Assert.EndsWith(" · computer", answer.User.DisplayName);
        Assert.StartsWith("Only computer managers read this.", Assert.Single(post.Comments).GetPlainText());

        int remark = Post(Game, "A fine day", "Nothing else", ForumTopics.Anything);
        TestServer.Advance(TimeSpan.FromMinutes(1));
        Assert.Empty(Read(Game, remark).Comments);
    }

    [Fact]
    public void Computer_managers_post_at_most_daily_and_only_while_somebody_reads()
    {
        const int Days = 8;
        for (int day = 0; day < Days; day++)
        {
            Game.GetDashboard();
            TestServer.Advance(aDay);
        }

        var stories = World.ForumThreads.Where(thread => !thread.IsHelp).ToList();
        Assert.InRange(stories.Count, 3, Days);
        Assert.All(stories, story => Assert.True(World.Managers[story.ManagerId].IsComputer));
        Assert.Equal(stories.Count, stories.DistinctBy(story => story.Source).Count());
        Assert.Contains(stories, story => story.LikedBy.Count > 0);
        // on the manager's first visit, stories are listed above the help posts
        var firstPost = Game.Send(ApiHelper.GetForumPosts(-1, "")).LatestPosts.Posts[0];
        Assert.Contains(stories, story => story.Id == firstPost.Id);

        // the manager hasn't been seen for a long time
        lock (World.Gate)
            Manager.SeenAt = 0;
        int count = World.ForumThreads.Count;
        TestServer.Advance(3 * aDay);
        Assert.Equal(count, World.ForumThreads.Count);
    }

    [Fact]
    public void Pinned_help_posts_appear_once_and_state_current_values()
    {
        Game.Send(ApiHelper.GetForumPosts(-1, ""));
        // a gym session had another price when the post was written
        var help = World.ForumThreads.First(thread => thread.Title.StartsWith("A gym session"));
        ChangeWorld(() => World.ForumThreads.Edit(help).Title = "A gym session costs 1");

        var titles = Game.Send(ApiHelper.GetHelpfulPosts()).Posts.Posts.ConvertAll(post => post.Title);

        Assert.Contains($"A gym session costs {Gym.Price}", titles);
        Assert.Equal(titles.Distinct(), titles);
        Assert.Equal(4, Game.Send(ApiHelper.GetForumPosts(-1, "")).PinnedPosts.Posts.Count);
        Assert.Equal(2, Game.GetDashboard().ForumPostsListData.Count);
    }

    [Fact]
    public void Bookmarked_forum_post_stays_listed_until_it_is_removed()
    {
        const string Kind = "DiscussionForum";
        ChangeWorld(() => World.Managers.Edit(Manager).MemberUntil = long.MaxValue);
        int id = Post(Game, "Keep me");
        Assert.Equal(-1, Game.Send(ApiHelper.GetForumPost(id)).BookmarkId);

        int bookmark = Game.Send(ApiHelper.CreateBookmark(Kind, id)).BookmarkId;

        Assert.Equal(bookmark, Game.Send(ApiHelper.GetForumPost(id)).BookmarkId);
        var listed = Assert.Single(Game.Send(ApiHelper.GetBookmarks(Kind)).Bookmarks);
        Assert.Equal("Keep me", listed.Name);
        Assert.Equal(Manager.Name, listed.Details);
        Assert.Equal(Manager.ClubId, listed.TeamId);

        ChangeWorld(() => World.ForumThreads.Remove(World.ForumThreads[id]));
        Assert.Empty(Game.Send(ApiHelper.GetBookmarks(Kind)).Bookmarks);
    }

    /// <summary>In his latest match, the player has scored 20 runs and taken 2 wickets.</summary>
    [Theory]
    [
        InlineData(2990, 0, "3,000 runs"),
        InlineData(9990, 0, "10,000 runs"),
        InlineData(8990, 0, null),
        InlineData(0, 999, "1,000 wickets")
    ]
    public void Forum_stories_announce_a_players_career_milestones(int runsBefore, int wicketsBefore, string? milestone)
    {
        var match = World.Matches.First(match => match.LeagueId != 0 && !World.Leagues[match.LeagueId].IsOfNewcomers);
        var player = World.PlayersOf(World.Clubs[match.HomeId])[0];
        ChangeWorld(() =>
        {
            World.Matches.Edit(match).Status = MatchStatus.Ended;
            match.StartsAt = World.Now - ClubLeague.MatchLength;
            World.Cricketers.Edit(player).Season = new()
            {
                Matches = 1,
                Runs = 20,
                Wickets = 2,
            };
            World.PlayerBooks.Add(
                new()
                {
                    Id = player.Id,
                    Seasons =
                    [
                        new()
                        {
                            ClubId = player.ClubId,
                            Figures = new() { Runs = runsBefore, Wickets = wicketsBefore },
                        },
                    ],
                }
            );
        });

        var stories = new Milestones(World).Find(new(World)).Select(story => story.Title);

        Assert.Equal(milestone == null ? [] : [$"{player.Name}: {milestone} for one club"], stories);
    }
}
