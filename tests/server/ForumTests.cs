namespace Vantrel.Server.Tests;

public class ForumTests : ManagerTests
{
    static readonly TimeSpan aDay = TimeSpan.FromMinutes(15);

    static CreatePostResponse Post(GameClient game, string title, string text, int topic = ForumTopics.Leagues) =>
        game.Send(
            ApiHelper.CreatePost(
                new()
                {
                    CategoryId = topic,
                    Title = title,
                    Content = text,
                }
            )
        );

    static ForumPost Read(GameClient game, int id) => game.Send(ApiHelper.GetForumPost(id)).PostData;

    static List<ForumPost> Latest(GameClient game, string words = "", int topic = -1) =>
        game.Send(ApiHelper.GetForumPosts(topic, words)).LatestPosts.Posts;

    [Fact]
    public void Other_managers_can_read_like_and_answer_a_forum_post()
    {
        const string Text = "Two <b>things</b>:\n\n1 & 2 < 3, \"quoted\"\u00A0and &amp; raw";
        var bob = SignUp();
        int id = Post(Game, "  Slog   from ball one? ", Text).PostId;
        var post = Read(bob, id);
        Assert.Equal(("Slog from ball one?", Text, "Ann Lee"), (post.Title, post.GetPlainText(), post.User.ForumName));

        Assert.Equal("SUCCESS", bob.Send(ApiHelper.LikePost(id)).Status);
        Assert.Equal("You already like this.", bob.Send(ApiHelper.LikePost(id)).Message);
        Assert.Equal("Bob Ray", Assert.Single(Game.Send(ApiHelper.GetPostLikers(id)).Likers).UserName);

        Assert.Equal("SUCCESS", bob.Send(ApiHelper.CreateComment("Yes!", id, [])).Status);
        Assert.Equal(1, Game.Send(ApiHelper.GetPostsOfManager(0)).CurrentUserData.UnreadForumPostCount);
        var answer = Assert.Single(Read(Game, id).Comments);
        Assert.Equal(
            ("Yes!", 0),
            (answer.GetPlainText(), Game.Send(ApiHelper.GetPostsOfManager(0)).CurrentUserData.UnreadForumPostCount)
        );
        Assert.Equal(id, Assert.Single(bob.Send(ApiHelper.GetFollowedPosts()).Posts.Posts).Id);

        // a manager who is mentioned gets one notice, even without following the post
        bob.Send(ApiHelper.UnfollowPost(id));
        Game.Send(ApiHelper.CreateComment("Really?", id, [answer.User.Id]));
        int own = Read(Game, id).Comments[^1].Id;
        Game.Send(ApiHelper.UpdateComment(own, "Are you sure?", id, [answer.User.Id]));
        Assert.Equal("Bob Ray", Assert.Single(Read(Game, id).Comments[^1].TaggedUsers).UserName);
        Assert.Single(World.Notices.Of(FindManager("Bob Ray")), notice =>
            notice.Message == "Ann Lee mentioned you in \"Slog from ball one?\"."
        );
        Assert.Equal("ERROR", bob.Send(ApiHelper.UpdateComment(own, "Hacked", id, [])).Status);
    }

    [Fact]
    public void Forum_title_locks_after_the_first_answer_and_text_after_an_hour()
    {
        int id = Post(Game, "First", "Text").PostId;
        Assert.Equal(
            "SUCCESS",
            Game.Send(
                ApiHelper.UpdatePost(
                    id,
                    new()
                    {
                        CategoryId = ForumTopics.Market,
                        Title = "Second",
                        Content = "Text",
                    }
                )
            ).Status
        );
        Assert.Equal(
            "Content cannot be empty!",
            Game.Send(ApiHelper.UpdatePost(id, new() { CategoryId = ForumTopics.Market, Title = "Second" })).Message
        );
        SignUp().Send(ApiHelper.CreateComment("I agree", id, []));
        Assert.False(Game.Send(ApiHelper.GetPostEditOptions(id)).CanEditTitle);
        var answer = Game.Send(
            ApiHelper.UpdatePost(
                id,
                new()
                {
                    CategoryId = ForumTopics.Help,
                    Title = "Third",
                    Content = "Newer text",
                }
            )
        );
        Assert.Contains("not the title", answer.Message);
        var post = Read(Game, id);
        Assert.Equal(("Second", "Newer text", ForumTopics.Market), (post.Title, post.GetPlainText(), post.Category.Id));
        TestServer.Clock.Advance(TimeSpan.FromHours(2));
        Assert.False(Read(Game, id).CanCurrentUserEdit);
        Assert.Equal("ERROR", Game.Send(ApiHelper.UpdatePost(id, new() { Content = "Too late" })).Status);
    }

    [Fact]
    public void Forum_pages_neither_repeat_nor_skip_posts_while_others_write()
    {
        ChangeWorld(() =>
        {
            for (int i = 0; i < 50; i++)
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
        var first = Game.Send(ApiHelper.GetForumPosts(ForumTopics.Leagues, "post"));
        Assert.True(first.HasMorePosts);
        TestServer.Clock.Advance(TimeSpan.FromMinutes(1));
        // a reply moves a post from the last page to the top, and a new post is added
        Game.Send(ApiHelper.CreateComment("Up!", World.ForumThreads.Single(thread => thread.Title == "Post 3").Id, []));
        Post(SignUp(), "Post new", "Text");

        var seen = first.LatestPosts.Posts.ConvertAll(post => post.Title);
        for (bool hasMore = true; hasMore; )
        {
            var next = Game.Send(
                ApiHelper.GetMoreForumPosts(seen.Count, first.RespondedAt, ForumTopics.Leagues, "post")
            ).Posts;
            seen.AddRange(next.Posts.Select(post => post.Title));
            hasMore = next.HasMorePosts;
        }
        Assert.Equal(Enumerable.Range(0, 50).Select(i => $"Post {49 - i}"), seen);
        Assert.Equal(
            ["Post new", "Post 3"],
            Latest(Game, "post", ForumTopics.Leagues).Take(2).Select(post => post.Title)
        );
    }

    [Fact]
    public void Older_forum_answers_load_in_batches()
    {
        int id = Post(Game, "Long", "Text").PostId;
        ChangeWorld(() =>
        {
            for (int i = 0; i < 45; i++)
                World.Forum.Add(World.ForumThreads[id], new() { ManagerId = Manager.Id, Text = $"{i}" });
        });
        var known = Read(Game, id).Comments.ConvertAll(comment => comment.Content);
        for (bool hasMore = true; hasMore; )
        {
            var older = Game.Send(ApiHelper.LoadMoreComments(id, known.Count));
            known.InsertRange(0, older.Comments.Select(comment => comment.Content).Reverse());
            hasMore = older.HasMoreComments;
        }
        Assert.Equal(Enumerable.Range(0, 45).Select(i => $"{i}"), known);
    }

    [Fact]
    public void Forum_hides_posts_of_blocked_managers_and_posts_that_were_removed()
    {
        var bob = SignUp();
        int rude = Post(bob, "Rude words", "Very").PostId;
        int nice = Post(Game, "Kind words", "Very").PostId;
        bob.Send(ApiHelper.CreateComment("Rubbish", nice, []));
        Game.Send(ApiHelper.CreateComment("Please stop", rude, []));
        bob.Send(ApiHelper.CreateComment("Never", rude, []));
        Assert.Equal(PageNames.ForumPost, GetNewsLink());
        Game.Send(ApiHelper.BlockTeam(FindManager("Bob Ray").ClubId));
        Assert.Equal("", GetNewsLink());
        Assert.Equal(["Kind words"], Latest(Game, "words").Select(post => post.Title));
        Assert.Equal("You have blocked Bob Ray, who wrote this.", Game.Send(ApiHelper.GetForumPost(rude)).Message);
        Assert.Empty(Read(Game, nice).Comments);
        Assert.False(Read(bob, nice).CanCurrentUserComment);
        Assert.Equal("ERROR", bob.Send(ApiHelper.CreateComment("Still rubbish", nice, [])).Status);

        var cat = SignUp("Cat Orr", "Hull Hawks", 3);
        int answer = Read(cat, nice).Comments.Single().Id;
        Assert.Equal("SUCCESS", cat.Send(ApiHelper.ReportComment(answer)).Status);
        Assert.Equal("SUCCESS", cat.Send(ApiHelper.ReportPost(rude)).Status);
        Assert.Equal("This can't be reported.", bob.Send(ApiHelper.ReportPost(rude)).Message);
        Assert.Contains($"F{rude}  Bob Ray, in the forum, \"Rude words\": Very", World.Operator.Execute("reports"));
        World.Operator.Execute($"remove A{answer}");
        World.Operator.Execute($"remove F{rude}");
        Assert.Empty(Read(cat, nice).Comments);
        Assert.Equal("This post has been taken down.", cat.Send(ApiHelper.GetForumPost(rude)).Message);

        string GetNewsLink() =>
            Game.Send(ApiHelper.GetNotifications(0))
                .Notifications.Single(news => news.Message.Contains("Rude words"))
                .PageName;
    }

    [Theory]
    [InlineData("", "Text", "Content cannot be empty!")]
    [InlineData("Title", " \n ", "Content cannot be empty!")]
    [InlineData("\u200b", "Text", "Please write something first!")]
    [InlineData("You bastard", "Text", "You cannot use abusive language in chat")]
    public void Forum_rejects_empty_and_abusive_posts(string title, string text, string why) =>
        Assert.Equal(why, Post(Game, title, text).Message);

    [Fact]
    public void Forum_limits_how_many_posts_a_manager_writes_per_hour()
    {
        for (int i = 0; i < 3; i++)
            Assert.Equal("SUCCESS", Post(Game, $"Post {i}", "Text").Status);
        Assert.Equal(
            "You're writing faster than others can read. Please wait 1 hour!",
            Post(Game, "Post 4", "Text").Message
        );
        TestServer.Clock.Advance(TimeSpan.FromHours(1));
        Assert.Equal("SUCCESS", Post(Game, "Post 4", "Text").Status);
        // after the server's clock has been set back, the earlier posts are in the future, and don't count as recent
        TestServer.Clock.ShiftSystemTime(TimeSpan.FromDays(-30));
        Assert.Equal("SUCCESS", Post(Game, "Post 5", "Text").Status);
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
        int id = Post(Game, "What are traits?", "Somebody told me about them.", ForumTopics.Help).PostId;
        TestServer.Advance(TimeSpan.FromMinutes(1));
        var post = Read(Game, id);
        var answer = Assert.Single(post.PinnedComments);
        Assert.StartsWith("The game manual says, in \"Players\"", answer.GetPlainText());
        Assert.EndsWith(" · computer", answer.User.DisplayName);
        Assert.StartsWith("Only computer managers read this.", Assert.Single(post.Comments).GetPlainText());
        int next = Post(Game, "A fine day", "Nothing else", ForumTopics.Anything).PostId;
        TestServer.Advance(TimeSpan.FromMinutes(1));
        Assert.Empty(Read(Game, next).Comments);
    }

    [Fact]
    public void Computer_managers_post_at_most_daily_and_only_while_somebody_reads()
    {
        for (int day = 0; day < 8; day++)
        {
            Game.GetDashboard();
            TestServer.Advance(aDay);
        }
        var stories = World.ForumThreads.Where(thread => thread is { IsHelp: false }).ToList();
        Assert.InRange(stories.Count, 3, 8);
        Assert.All(stories, story => Assert.True(World.Managers[story.ManagerId].IsComputer));
        Assert.Equal(stories.Count, stories.DistinctBy(story => story.Source).Count());
        Assert.Contains(stories, story => story.LikedBy.Count > 0);
        // on the manager's first visit, stories are listed above the help posts
        Assert.Contains(stories, story => story.Id == Latest(Game)[0].Id);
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
        var help = World.ForumThreads.First(thread => thread.Title.StartsWith("A gym session"));
        ChangeWorld(() => World.ForumThreads.Edit(help).Title = "A gym session costs 1");
        var page = Game.Send(ApiHelper.GetHelpfulPosts());
        Assert.Contains(page.Posts.Posts, post => post.Title == $"A gym session costs {Gym.Price}");
        Assert.Equal(page.Posts.Posts.Count, page.Posts.Posts.DistinctBy(post => post.Title).Count());
        Assert.Equal(4, Game.Send(ApiHelper.GetForumPosts(-1, "")).PinnedPosts.Posts.Count);
        Assert.Equal(2, Game.GetDashboard().ForumPostsListData.Count);
    }

    [Fact]
    public void Bookmarked_forum_post_stays_listed_until_it_is_removed()
    {
        World.Managers.Edit(Manager).MemberUntil = long.MaxValue;
        World.Commit();
        int id = Post(Game, "Keep me", "Text").PostId;
        Assert.Equal(-1, Game.Send(ApiHelper.GetForumPost(id)).BookmarkId);
        int bookmark = Game.Send(ApiHelper.CreateBookmark("DiscussionForum", id)).BookmarkId;
        Assert.Equal(bookmark, Game.Send(ApiHelper.GetForumPost(id)).BookmarkId);
        var kept = Assert.Single(Game.Send(ApiHelper.GetBookmarks("DiscussionForum")).Bookmarks);
        Assert.Equal(("Keep me", Manager.Name, Manager.ClubId), (kept.Name, kept.Details, kept.TeamId));
        ChangeWorld(() => World.ForumThreads.Remove(World.ForumThreads[id]));
        Assert.Empty(Game.Send(ApiHelper.GetBookmarks("DiscussionForum")).Bookmarks);
    }

    [Theory]
    [
        InlineData(2990, 0, "3,000 runs"),
        InlineData(9990, 0, "10,000 runs"),
        InlineData(8990, 0, null),
        InlineData(0, 999, "1,000 wickets")
    ]
    public void Forum_stories_announce_a_players_career_milestones(int runs, int wickets, string? milestone)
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
                            Figures = new() { Runs = runs, Wickets = wickets },
                        },
                    ],
                }
            );
        });
        var stories = new Milestones(World).Find(new(World)).Select(story => story.Title).ToList();
        Assert.Equal(milestone == null ? [] : [$"{player.Name}: {milestone} for one club"], stories);
    }
}
