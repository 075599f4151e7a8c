using Vantrel.Core;
using Vantrel.Server;

namespace Vantrel.Game.Tests;

/// <summary>Tests how managers read and write posts, and the answers to them.</summary>
public sealed class ForumPageTests : ClubTests
{
    /// <summary>The forum's list of all posts.</summary>
    PostList AllPosts => ((ForumView)Game.Page!.RootView).AllPosts;

    /// <summary>The page of an open post.</summary>
    ForumPostView OpenPost => (ForumPostView)Game.Page!.RootView;

    int AddPost(Manager writer, string title, string text)
    {
        int id = 0;
        ChangeWorld(() =>
        {
            var thread = new ForumThread
            {
                ManagerId = writer.Id,
                Topic = ForumTopics.Help,
                Title = title,
                Text = text,
            };
            id = World.Forum.Add(thread).Id;
        });
        return id;
    }

    [Fact]
    public void Unpublished_post_is_kept_as_a_draft()
    {
        Go(new ToForum());
        Driver.See("Who writes here");
        Driver.Tap("Write");
        var editor = ((ForumView)Game.Page!.RootView).Editor;
        Driver.WaitUntil(() => editor.Topics.Count > 0);
        Driver.Tap(editor.PostTitle);
        Driver.Type("Green or flat?");
        Driver.Press(Key.Enter);
        Driver.Type("My seamers are tired.");

        Go(new ToHome());
        Go(new ToForum());
        Driver.Tap("Write");
        Driver.See("My seamers are tired.");

        Driver.Tap("Pin it up");
        Driver.WaitUntil(() => Game.Page.RootView is ForumPostView);
        Driver.See("My seamers are tired.");
        Driver.Tap(Game.Frame!.BackButton);
        Driver.See("Green or flat?");
    }

    [Fact]
    public void Answers_of_two_managers_appear_in_the_games_of_both()
    {
        int id = AddPost(Manager, "Green or flat?", "My seamers are tired.");
        Go(new ToForumPost(id));
        Driver.See("My seamers are tired.");
        var (bobsGame, bobsDriver) = StartSecondGame();
        bobsDriver.Screen.RunGuarded(() => bobsGame.Go(new ToForumPost(id)));
        bobsDriver.See("My seamers are tired.");

        var bobsView = (ForumPostView)bobsGame.Page!.RootView;
        bobsDriver.Tap(bobsView.CommentField);
        bobsDriver.Type("Flat, then.");
        bobsDriver.Tap(bobsView.SendButton);
        bobsDriver.See("Flat, then.");
        WaitForPush(() => Driver.Shows("Flat, then."));

        Driver.Tap("Flat, then.");
        Driver.Tap("Answer");
        Driver.See("To Bob Ray");
        Driver.Type("Thank you!");
        Driver.Tap(OpenPost.SendButton);
        Driver.See("@Bob Ray");
        WaitForPush(() =>
        {
            bobsDriver.Wait(.05);
            return bobsDriver.Shows("Thank you!");
        });
    }

    [Fact]
    public void Unsent_answer_is_kept_with_its_recipient()
    {
        int id = AddPostWithAnswer("Flat, then.", out var writer);
        Go(new ToForumPost(id));
        Driver.Tap("Flat, then.");
        Driver.Tap("Answer");
        Driver.See($"To {writer.Name}");
        Driver.Type("Thank you!");

        Driver.Tap(Game.Frame!.BackButton);
        Driver.WaitUntil(() => Game.Page?.RootView is not ForumPostView);
        Go(new ToForumPost(id));

        Driver.See($"To {writer.Name}");
        Assert.Contains("Thank you!", OpenPost.CommentField.Text);
    }

    [Fact]
    public void Name_above_an_answer_leads_to_its_writers_club()
    {
        Go(new ToForumPost(AddPostWithAnswer("Flat, then.", out var writer)));
        Driver.See("Flat, then.");

        Driver.Tap(Game.FindDeep<CommentRow>()!.AuthorButton);

        Driver.See("Trophies");
        Driver.See(writer.Name);
    }

    /// <summary>Adds a post by the manager that a computer manager has answered.</summary>
    int AddPostWithAnswer(string answer, out Manager writer)
    {
        int id = AddPost(Manager, "Green or flat?", "My seamers are tired.");
        var other = World.Managers.First(manager => manager.IsComputer);
        ChangeWorld(() => World.Forum.Add(World.ForumThreads[id], new() { ManagerId = other.Id, Text = answer }));
        writer = other;
        return id;
    }

    [Fact]
    public void Task_to_read_helpful_posts_leads_to_them_in_the_forum()
    {
        const int HelpfulPostsTab = 2;
        var task = World.Checklist.ItemsOf(Manager).Find(item => item.PageName == PageNames.Forum)!;

        Driver.Screen.RunGuarded(() => Game.Go(task.PageName, task.PageArguments));
        Driver.WaitUntil(() => Game.Page?.RootView is ForumView { Tabs.SelectedIndex: HelpfulPostsTab });
        Driver.Tap("Who writes here");

        Driver.WaitUntil(() => Manager.Forum.HasReadHelp);
    }

    [Fact]
    public void Forum_search_covers_every_topic()
    {
        AddPost(Manager, "Green or flat?", "My seamers are tired.");
        var otherTopic = ForumTopics.All[^1];
        Assert.NotEqual(ForumTopics.Help, otherTopic.Id);
        Go(new ToForum(CategoryId: otherTopic.Id));
        Driver.DontSee("Green or flat?");

        Driver.Tap(((ForumView)Game.Page!.RootView).SearchField);
        Driver.Type("seamers");

        Driver.See("Green or flat?");
    }

    [Fact]
    public void Unsent_forum_answer_returns_after_editing_an_earlier_one()
    {
        int id = AddPost(Manager, "Old title", "Old text");
        ChangeWorld(() => World.Forum.Answer(Manager, World.ForumThreads[id], "First try", []));
        Go(new ToForumPost(id));
        Driver.See("First try");
        OpenPost.CommentField.Text = "And another";

        Driver.Tap("First try");
        Driver.Tap("Edit");
        Driver.See("Editing your answer");
        OpenPost.CommentField.Text = "Second try";

        // starting to edit the same answer again doesn't discard the changes
        Driver.Tap("First try");
        Driver.Tap("Edit");
        Assert.Equal("Second try", OpenPost.CommentField.Text);

        Driver.Tap(OpenPost.SendButton);
        Driver.See("Second try");
        Driver.DontSee("First try");
        Assert.Equal("", OpenPost.Mode);
        Assert.Equal("And another", OpenPost.CommentField.Text);
    }

    /// <summary>A new title could make the answers look silly.</summary>
    [Fact]
    public void Text_of_an_answered_post_can_be_edited_but_not_its_title()
    {
        Go(new ToForumPost(AddPostWithAnswer("Flat, then.", out _)));
        Driver.See("My seamers are tired.");

        Driver.Tap(OpenPost.EditButton);
        var editPage = (ForumUpdateView)Game.Page!.RootView;
        Driver.See("Edit your post");
        Driver.Wait(.5); // until the page has appeared
        Assert.Equal("My seamers are tired.", editPage.Editor.Content.Text);
        Assert.False(editPage.Editor.PostTitle.IsVisible);
        editPage.Editor.Content.Text = "Tired & injured.";

        // opening the manual doesn't discard the changes
        Driver.Tap(editPage.HelpButton);
        Driver.WaitUntil(() => !editPage.IsVisible);
        Driver.Press(Key.Escape);

        Driver.Tap("Save");
        Driver.See("Green or flat?");
        Driver.See("Tired & injured.");
    }

    [Fact]
    public void Own_posts_cannot_be_reported()
    {
        Go(new ToForumPost(AddPost(Manager, "Mine", "Kind words")));
        Driver.See("Kind words");

        Assert.False(OpenPost.ReportButton.IsVisible);
    }

    [Fact]
    public void Reported_post_disappears_and_its_page_leads_back()
    {
        var otherManager = World.Managers.First(manager => manager.IsComputer);
        Go(new ToForumPost(AddPost(Manager, "Mine", "Kind words")));
        Driver.See("Kind words");
        Go(new ToForumPost(AddPost(otherManager, "His", "Rude words")));
        Driver.See("Rude words");

        Driver.Tap(OpenPost.ReportButton);
        Driver.Tap("Report");
        Driver.See("This post has been taken down.");

        Driver.Tap("Back");
        Driver.See("Kind words");
    }

    [Fact]
    public void Open_forum_post_can_be_bookmarked_once_the_manager_becomes_a_member()
    {
        Go(new ToForumPost(AddPost(Manager, "Green or flat?", "My seamers are tired.")));
        Driver.See("My seamers are tired.");
        var bookmarkButton = OpenPost.BookmarkButton;
        Assert.False(bookmarkButton.Enabled);

        ChangeWorld(() => World.Managers.Edit(Manager).MemberUntil = long.MaxValue);
        Go(new ToShop());
        Driver.WaitUntil(() => Game.Manager.IsCorvalant);
        Driver.Tap(Game.Frame!.BackButton);

        Driver.WaitUntil(() => bookmarkButton.Enabled);
        Driver.Tap(bookmarkButton);
        Driver.WaitUntil(() => World.SavedBookmarksOf[Manager.Id].Count == 1);
    }

    [Fact]
    public void Forum_page_scrolls_to_a_new_answer_below_many_others()
    {
        int id = AddPost(Manager, "Who bowls first?", "Tell me.");
        int otherManagerId = World.Managers.First(manager => manager.IsComputer).Id;
        ChangeWorld(() =>
        {
            for (int number = 1; number <= 15; number++)
                World.Forum.Add(
                    World.ForumThreads[id],
                    new() { ManagerId = otherManagerId, Text = $"Number {number}" }
                );
        });
        Go(new ToForumPost(id));
        Driver.See("Tell me.");

        OpenPost.CommentField.Text = "The fastest";
        Driver.Tap(OpenPost.SendButton);

        Driver.WaitUntil(() => OpenPost.CommentField.Text == "");
        Driver.See("The fastest");
    }

    [Fact]
    public void Forum_keeps_the_older_posts_loaded_when_the_manager_returns()
    {
        const int PostsPerRequest = 20;
        for (int minutes = 1; minutes <= PostsPerRequest + 5; minutes++)
        {
            int id = AddPost(Manager, $"{minutes} minutes old", "Words.");
            ChangeWorld(() => World.ForumThreads.Edit(World.ForumThreads[id]).At -= 60 * minutes);
        }
        Go(new ToForum());
        Driver.WaitUntil(() => AllPosts.Posts.Count == PostsPerRequest);
        AllPosts.MoreButton.Press();
        Driver.WaitUntil(() => AllPosts.Posts.Count > PostsPerRequest);
        int postCount = AllPosts.Posts.Count;
        int oldestId = AllPosts.Posts[^1].Id;

        Game.Go(new ToForumPost(oldestId));
        Driver.See("Words.");
        // the answer moves this post to the top of the list
        ChangeWorld(() => World.Forum.Answer(Manager, World.ForumThreads[oldestId], "Still true.", []));
        Driver.Screen.RunGuarded(() => Game.Frame!.OnBack());

        Driver.WaitUntil(() => AllPosts.Posts.FindIndex(post => post.Id == oldestId) < PostsPerRequest);
        Assert.Equal(postCount, AllPosts.Posts.Count);
        Assert.Equal(postCount, AllPosts.Posts.DistinctBy(post => post.Id).Count());
    }

    [Fact]
    public void Forum_search_is_applied_even_if_a_post_is_opened_meanwhile()
    {
        AddPost(Manager, "Swing", "Words.");
        // so many that the first page of the list doesn't contain the other post
        for (int i = 0; i < 25; i++)
            AddPost(Manager, "Spin", "Words.");
        Go(new ToForum());
        Driver.WaitUntil(() => AllPosts.Posts.Count > 0);
        Assert.DoesNotContain(AllPosts.Posts, post => post.Title == "Swing");

        Driver.Tap(((ForumView)Game.Page!.RootView).SearchField);
        Driver.Type("Swing");
        Go(new ToForumPost(AllPosts.Posts[0].Id));
        Driver.See("Your answer");
        Driver.Screen.RunGuarded(() => Game.Frame!.OnBack());

        Driver.WaitUntil(() => AllPosts.Posts.Exists(post => post.Title == "Swing"));
        Assert.DoesNotContain(AllPosts.Posts, post => post.Title == "Spin");
    }
}
