using Vantrel.Core;
using Vantrel.Server;

namespace Vantrel.Game.Tests;

public sealed class ForumPageTests : ClubTests
{
    [Fact]
    public void Forum_answers_appear_while_the_post_is_open()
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
        // an unpublished post is kept as a draft
        Go(new ToHome());
        Go(new ToForum());
        Driver.Tap("Write");
        Driver.See("My seamers are tired.");
        Driver.Tap("Pin it up");
        Driver.WaitUntil(() => Game.Page.RootView is ForumPostView);
        Driver.See("My seamers are tired.");
        Driver.Tap(Game.Frame!.BackButton);
        Driver.Tap("Green or flat?");

        var (bobsGame, bobsDriver) = StartSecondGame();
        bobsDriver.Screen.RunGuarded(() => bobsGame.Go(new ToForum()));
        bobsDriver.Tap("Green or flat?");
        bobsDriver.See("My seamers are tired.");
        bobsDriver.Tap(((ForumPostView)bobsGame.Page!.RootView).CommentField);
        bobsDriver.Type("Flat, then.");
        bobsDriver.Tap(((ForumPostView)bobsGame.Page!.RootView).SendButton);
        bobsDriver.See("Flat, then.");

        // Bob's reply appears automatically, and the manager replies to him
        WaitForPush(() => Driver.Shows("Flat, then."));
        Driver.Tap("Flat, then.");
        Driver.Tap("Answer");
        Driver.See("To Bob Ray");
        Driver.Type("Thank you!");
        // an unsent reply is kept as a draft, together with its recipient
        Driver.Tap(Game.Frame.BackButton);
        Driver.Tap("Green or flat?");
        Driver.See("To Bob Ray");
        Driver.Tap(((ForumPostView)Game.Page!.RootView).SendButton);
        Driver.See("@Bob Ray");
        WaitForPush(() =>
        {
            bobsDriver.Wait(.05);
            return bobsDriver.Shows("Thank you!");
        });
        Driver.Tap(Game.FindDeep<CommentRow>()!.AuthorButton);
        Driver.See("Trophies");
        Driver.See("Bob Ray");
    }

    [Fact]
    public void Task_to_read_helpful_posts_leads_to_them_in_the_forum()
    {
        var step = World.Checklist.ItemsOf(Manager).Find(step => step.PageName == PageNames.Forum)!;
        Driver.Screen.RunGuarded(() => Game.Go(step.PageName, step.PageArguments));
        Driver.WaitUntil(() => Game.Page?.RootView is ForumView { Tabs.SelectedIndex: 2 });
        Driver.Tap("Who writes here");
        Driver.WaitUntil(() => Manager.Forum.HasReadHelp);
    }

    [Fact]
    public void Forum_search_covers_every_topic()
    {
        ChangeWorld(() => World.Forum.Post(Manager, ForumTopics.Help, "Green or flat?", "My seamers are tired."));
        Go(new ToForum(CategoryId: ForumTopics.All[^1].Id));
        Driver.DontSee("Green or flat?");
        Driver.Tap(((ForumView)Game.Page!.RootView).SearchField);
        Driver.Type("seamers");
        Driver.See("Green or flat?");
    }

    [Fact]
    public void Unsent_forum_answer_returns_after_editing_an_earlier_one()
    {
        int id = 0;
        ChangeWorld(() =>
        {
            var thread = World.Forum.Post(Manager, ForumTopics.Help, "Old title", "Old & new");
            World.Forum.Answer(Manager, thread, "First try", []);
            id = thread.Id;
        });
        Go(new ToForumPost(id));
        Driver.See("First try");
        var view = (ForumPostView)Game.Page!.RootView;
        view.CommentField.Text = "And another";
        Driver.Tap("First try");
        Driver.Tap("Edit");
        Driver.See("Editing your answer");
        view.CommentField.Text = "Second try";
        // starting to edit the same reply again doesn't discard the changes
        Driver.Tap("First try");
        Driver.Tap("Edit");
        Assert.Equal("Second try", view.CommentField.Text);
        Driver.Tap(view.SendButton);
        Driver.See("Second try");
        Assert.Equal(("", "And another"), (view.Mode, view.CommentField.Text));
        Driver.DontSee("First try");

        // the title of a published post can't be changed, and the editor starts with the current text
        Driver.Tap(view.EditButton);
        Driver.See("Old & new");
        var change = (ForumUpdateView)Game.Page!.RootView;
        Assert.False(change.Editor.PostTitle.IsVisible);
        // opening the manual doesn't discard the changes
        change.Editor.Content.Text = "Old & newer";
        Driver.Tap(change.HelpButton);
        Driver.WaitUntil(() => !change.IsVisible);
        Driver.Press(Vantrel.Stage.Key.Escape);
        Driver.Tap("Save");
        Driver.See("Old title");
        Driver.See("Old & newer");
    }

    [Fact]
    public void Reported_forum_post_disappears_but_own_posts_cannot_be_reported()
    {
        int own = 0;
        int rude = 0;
        ChangeWorld(() =>
        {
            own = World.Forum.Post(Manager, ForumTopics.Help, "Mine", "Kind words").Id;
            int other = World.Managers.First(manager => manager.IsComputer).Id;
            rude = World
                .Forum.Add(
                    new()
                    {
                        ManagerId = other,
                        Topic = ForumTopics.Help,
                        Title = "His",
                        Text = "Rude words",
                    }
                )
                .Id;
        });
        Go(new ToForumPost(own));
        Driver.See("Kind words");
        Assert.False(((ForumPostView)Game.Page!.RootView).ReportButton.IsVisible);
        Go(new ToForumPost(rude));
        Driver.See("Rude words");
        Driver.Tap(((ForumPostView)Game.Page!.RootView).ReportButton);
        Driver.Tap("Report");
        Driver.See("This post has been taken down.");
        Driver.Tap("Back");
        Driver.See("Kind words");
    }

    [Fact]
    public void Open_forum_post_can_be_bookmarked_once_the_manager_becomes_a_member()
    {
        int id = 0;
        ChangeWorld(() =>
            id = World.Forum.Post(Manager, ForumTopics.Help, "Green or flat?", "My seamers are tired.").Id
        );
        Go(new ToForumPost(id));
        Driver.See("My seamers are tired.");
        var view = (ForumPostView)Game.Page!.RootView;
        Assert.False(view.BookmarkButton.Enabled);
        ChangeWorld(() => World.Managers.Edit(Manager).MemberUntil = long.MaxValue);
        Go(new ToShop());
        Driver.WaitUntil(() => Game.Manager.IsCorvalant);
        Driver.Tap(Game.Frame!.BackButton);
        Driver.WaitUntil(() => view.BookmarkButton.Enabled);
        Driver.Tap(view.BookmarkButton);
        Driver.WaitUntil(() => World.SavedBookmarksOf[Manager.Id].Count == 1);
    }

    [Fact]
    public void Forum_page_scrolls_to_a_new_answer_below_many_others()
    {
        int id = 0;
        ChangeWorld(() =>
        {
            var thread = World.Forum.Add(
                new()
                {
                    ManagerId = Manager.Id,
                    Topic = ForumTopics.Help,
                    Title = "Who bowls first?",
                    Text = "Tell me.",
                }
            );
            int other = World.Managers.First(manager => manager.IsComputer).Id;
            for (int i = 1; i <= 15; i++)
                World.Forum.Add(thread, new() { ManagerId = other, Text = $"Number {i}" });
            id = thread.Id;
        });
        Go(new ToForumPost(id));
        Driver.See("Tell me.");
        var view = (ForumPostView)Game.Page!.RootView;
        view.CommentField.Text = "The fastest";
        Driver.Tap(view.SendButton);
        Driver.WaitUntil(() => view.CommentField.Text == "");
        Driver.See("The fastest");
    }

    [Fact]
    public void Forum_keeps_the_older_posts_loaded_when_the_manager_returns()
    {
        ChangeWorld(() =>
        {
            for (int minutes = 1; minutes <= 25; minutes++)
                World
                    .Forum.Add(
                        new()
                        {
                            ManagerId = Manager.Id,
                            Topic = ForumTopics.Help,
                            Title = $"Post {minutes}",
                            Text = "Words.",
                        }
                    )
                    .At -= 60 * minutes;
        });
        Go(new ToForum());
        Driver.WaitUntil(() => Everything.Posts.Count == 20);
        Everything.MoreButton.Press();
        Driver.WaitUntil(() => Everything.Posts.Count > 20);
        int known = Everything.Posts.Count;
        var oldest = Everything.Posts[^1];
        Game.Go(new ToForumPost(oldest.Id));
        Driver.See("Words.");
        ChangeWorld(() => World.Forum.Answer(Manager, World.ForumThreads[oldest.Id], "Still true.", []));
        Driver.Screen.RunGuarded(() => Game.Frame!.OnBack());
        Driver.WaitUntil(() => Everything.Posts.FindIndex(post => post.Id == oldest.Id) < 20);
        Assert.Equal(known, Everything.Posts.DistinctBy(post => post.Id).Count());
        Assert.Equal(known, Everything.Posts.Count);
    }

    [Fact]
    public void Forum_search_is_applied_even_if_a_post_is_opened_meanwhile()
    {
        ChangeWorld(() =>
        {
            foreach (string title in new[] { "Swing", "Spin" })
                for (int i = 0; i < 25; i++)
                    World.Forum.Add(
                        new()
                        {
                            ManagerId = Manager.Id,
                            Topic = ForumTopics.Help,
                            Title = title,
                            Text = "Words.",
                        }
                    );
        });
        Go(new ToForum());
        Driver.WaitUntil(() => Everything.Posts.Count == 20);
        Driver.Tap(((ForumView)Game.Page!.RootView).SearchField);
        Driver.Type("Swing");
        Go(new ToForumPost(Everything.Posts[0].Id));
        Driver.See("Your answer");
        Driver.Screen.RunGuarded(() => Game.Frame!.OnBack());
        Driver.WaitUntil(() => Everything.Posts.Exists(post => post.Title == "Swing"));
        Assert.DoesNotContain(Everything.Posts, post => post.Title == "Spin");
    }

    PostList Everything => ((ForumView)Game.Page!.RootView).AllPosts;
}
