/*
 * Drives the forum's pages with simulated taps and typing, and checks what the screen shows and
 * what the world holds. Most tests put posts straight into the world through AddPost and the
 * helpers built on it, open a page with Go, and then act through Driver. AllPosts and OpenPost
 * look up the page that is open at that moment and cast its root view, so they throw while another
 * kind of page is open. That is why the tests wait for a text or a page before they touch a view,
 * and keep a view in a local if they still need it after leaving.
 */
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

    /// <summary>
    /// Skips the editor and puts the post into the world under the topic Help, on which
    /// Forum_search_covers_every_topic relies. The id leaves the lambda through a captured local,
    /// so ChangeWorld has to run the lambda before it returns; otherwise the result would be 0.
    /// </summary>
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
        WritePost("Green or flat?", "My seamers are tired.");

        // Nothing has tapped "Pin it up" yet, so the post is still unpublished when the manager
        // leaves the forum.
        Go(new ToHome());
        Go(new ToForum());
        Driver.Tap("Write");

        Driver.See("Green or flat?");
        Driver.See("My seamers are tired.");
    }

    [Fact]
    public void Published_post_opens_and_is_listed_in_the_forum()
    {
        Go(new ToForum());
        WritePost("Green or flat?", "My seamers are tired.");

        Driver.Tap("Pin it up");
        // The form contains the same text, so seeing it proves publication only once the page of
        // the post is open.
        Driver.WaitUntil(() => Game.Page?.RootView is ForumPostView);
        Driver.See("My seamers are tired.");

        Driver.Tap(Game.Frame!.BackButton);
        Driver.See("Green or flat?");
    }

    /// <summary>Fills in the form for a new post, but doesn't publish it.</summary>
    void WritePost(string title, string text)
    {
        // A listed title shows that the forum has its content before the form is opened.
        Driver.See("Who writes here");
        Driver.Tap("Write");
        var editor = ((ForumView)Game.Page!.RootView).Editor;
        // The topics can still be missing when the editor opens, so the form is filled in only
        // once it has some.
        Driver.WaitUntil(() => editor.Topics.Count > 0);
        Driver.Tap(editor.PostTitle);
        Driver.Type(title);
        Driver.Press(Key.Enter); // moves on to the text
        Driver.Type(text);
    }

    /// <summary>
    /// The first game stays on the post without any input while the second one answers. The answer
    /// can therefore reach the first screen only by being pushed to it, which is why the last step
    /// waits with WaitForPush.
    /// </summary>
    [Fact]
    public void Answer_appears_in_the_game_of_another_manager_who_reads_the_post()
    {
        int id = AddPost(Manager, "Green or flat?", "My seamers are tired.");
        Go(new ToForumPost(id));
        Driver.See("My seamers are tired.");
        var (bobsGame, bobsDriver) = StartSecondGame();
        // Go without a receiver moves the first game, so the second one navigates through its own
        // object, guarded by its own screen.
        bobsDriver.Screen.RunGuarded(() => bobsGame.Go(new ToForumPost(id)));
        bobsDriver.See("My seamers are tired.");

        var bobsView = (ForumPostView)bobsGame.Page!.RootView;
        bobsDriver.Tap(bobsView.CommentField);
        bobsDriver.Type("Flat, then.");
        bobsDriver.Tap(bobsView.SendButton);

        bobsDriver.See("Flat, then.");
        WaitForPush(() => Driver.Shows("Flat, then."));
    }

    /// <summary>
    /// The recipient is checked at two stages: as "To" and the name in the form before sending, and
    /// as "@" and the name above the answer that was sent.
    /// </summary>
    [Fact]
    public void Answer_to_an_answer_names_its_writer()
    {
        int post = AddPostWithAnswer("Flat, then.", out var writer);
        Go(new ToForumPost(post));

        Driver.Tap("Flat, then.");
        Driver.Tap("Answer");
        Driver.See($"To {writer.Name}");
        Driver.Type("Thank you!");
        Driver.Tap(OpenPost.SendButton);

        Driver.See($"@{writer.Name}");
        Driver.See("Thank you!");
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
        // Without this wait, the checks below could still find the old page with its text field,
        // and would prove nothing about a kept draft.
        Driver.WaitUntil(() => Game.Page?.RootView is not ForumPostView);
        Go(new ToForumPost(id));

        Driver.See($"To {writer.Name}");
        Assert.Contains("Thank you!", OpenPost.CommentField.Text);
    }

    [Fact]
    public void Name_above_an_answer_leads_to_its_writers_club()
    {
        int post = AddPostWithAnswer("Flat, then.", out var writer);
        Go(new ToForumPost(post));
        Driver.See("Flat, then.");

        // The post has a single answer, so the row found here is the one by the writer. It exists
        // only once the answer is shown, hence the check before.
        Driver.Tap(Game.FindDeep<CommentRow>()!.AuthorButton);

        Driver.See("Trophies"); // on the page of a club
        Driver.See(writer.Name);
    }

    /// <summary>Adds a post by the manager that a computer manager has answered.</summary>
    int AddPostWithAnswer(string answer, out Manager writer)
    {
        int id = AddPost(Manager, "Green or flat?", "My seamers are tired.");
        // A lambda can't capture an out parameter, so the manager is held in a local and handed to
        // the caller after the change.
        var other = World.Managers.First(manager => manager.IsComputer);
        ChangeWorld(() => World.Forum.Add(World.ForumThreads[id], new() { ManagerId = other.Id, Text = answer }));
        writer = other;
        return id;
    }

    /// <summary>New managers have a to-do list. One of its tasks is to read a helpful post in the forum.</summary>
    [Fact]
    public void Task_to_read_a_helpful_post_leads_to_such_posts()
    {
        OpenForumTask();
        Driver.WaitUntil(() => IsTabWithHelpfulPostsOpen);

        Driver.Tap("Who writes here"); // the title of a helpful post

        // Opening the post has to set this mark in the manager's own data; seeing its text would
        // not be enough.
        Driver.WaitUntil(() => Manager.Forum.HasReadHelp);
    }

    /// <summary>Goes to the page to which the manager's task in the forum leads.</summary>
    void OpenForumTask()
    {
        // The destination comes from the task itself, so the test notices if the task leads
        // elsewhere.
        var task = World.Checklist.ItemsOf(Manager).Find(item => item.PageName == PageNames.Forum)!;
        Driver.Screen.RunGuarded(() => Game.Go(task.PageName, task.PageArguments));
    }

    /// <summary>
    /// Tabs count from 0, so 2 is the third one. The pattern is simply false while no page or a
    /// different one is open, so WaitUntil can poll it during the change of pages, where a cast
    /// would throw.
    /// </summary>
    bool IsTabWithHelpfulPostsOpen => Game.Page?.RootView is ForumView { Tabs.SelectedIndex: 2 };

    [Fact]
    public void Forum_search_covers_every_topic()
    {
        AddPost(Manager, "Green or flat?", "My seamers are tired."); // its topic is Help
        var otherTopic = ForumTopics.All[^1];
        // If Help were the last topic too, the forum would list the post even without a search,
        // and finding it would prove nothing.
        Assert.NotEqual(ForumTopics.Help, otherTopic.Id);
        Go(new ToForum(CategoryId: otherTopic.Id));
        Driver.DontSee("Green or flat?");

        Driver.Tap(((ForumView)Game.Page!.RootView).SearchField);
        Driver.Type("seamers");

        Driver.See("Green or flat?");
    }

    /// <summary>Editing uses the same text field as a new answer.</summary>
    [Fact]
    public void Unsent_forum_answer_returns_after_editing_an_earlier_one()
    {
        // The one text field goes through three states: "And another" as an unsent answer, "Second
        // try" while the earlier answer is edited, and "And another" again after the edit is sent.
        OpenPostWithOwnAnswer("First try");
        OpenPost.CommentField.Text = "And another";

        BeginEditing("First try");
        OpenPost.CommentField.Text = "Second try";
        Driver.Tap(OpenPost.SendButton);

        // The checks below describe the state after the edit, so the new text has to be on screen
        // first.
        Driver.See("Second try");
        Driver.DontSee("First try");
        Assert.Equal("", OpenPost.Mode); // no longer editing
        Assert.Equal("And another", OpenPost.CommentField.Text);
    }

    [Fact]
    public void Choosing_to_edit_the_same_answer_again_keeps_the_changes()
    {
        OpenPostWithOwnAnswer("First try");
        BeginEditing("First try");
        OpenPost.CommentField.Text = "Second try";

        // The change is unsent, so the row still reads "First try" and is tapped by that text.
        // Loading the saved answer again would put "First try" back into the field.
        BeginEditing("First try");

        Assert.Equal("Second try", OpenPost.CommentField.Text);
    }

    /// <summary>Opens a post that the manager has written and answered.</summary>
    void OpenPostWithOwnAnswer(string answer)
    {
        int id = AddPost(Manager, "Green or flat?", "My seamers are tired.");
        ChangeWorld(() => World.Forum.Answer(Manager, World.ForumThreads[id], answer, []));
        Go(new ToForumPost(id));
        // BeginEditing taps the answer by its text, so it has to be on screen when this method
        // returns.
        Driver.See(answer);
    }

    /// <summary>
    /// Finds the answer by the text in its row, so callers pass the sent wording and not a change
    /// that is still in the field. It returns only after the notice about editing has been seen, so
    /// the text set next belongs to the edit and not to a new answer.
    /// </summary>
    void BeginEditing(string answer)
    {
        Driver.Tap(answer);
        Driver.Tap("Edit");
        Driver.See("Editing your answer");
    }

    /// <summary>A new title could make the answers look silly.</summary>
    [Fact]
    public void Text_of_an_answered_post_can_be_edited_but_not_its_title()
    {
        int post = AddPost(Manager, "Green or flat?", "My seamers are tired.");
        // A single answer is enough to take the title out of the editor.
        AddAnswers(post, count: 1);
        Go(new ToForumPost(post));

        var editor = OpenEditPage().Editor;
        Assert.False(editor.PostTitle.IsVisible);
        Assert.Equal("My seamers are tired.", editor.Content.Text);
        editor.Content.Text = "Tired & injured.";
        Driver.Tap("Save");

        Driver.See("Green or flat?");
        Driver.See("Tired & injured.");
    }

    [Fact]
    public void Reading_the_manual_keeps_the_changes_to_a_post()
    {
        Go(new ToForumPost(AddPost(Manager, "Green or flat?", "My seamers are tired.")));
        // Kept in a local, because the manual becomes the open page in between.
        var editPage = OpenEditPage();
        editPage.Editor.Content.Text = "Tired & injured.";

        Driver.Tap(editPage.HelpButton);
        // Escape has to reach the manual. Pressed too early, it could act on the edit page
        // instead.
        Driver.WaitUntil(() => !editPage.IsVisible);
        Driver.Press(Key.Escape); // leads back from the manual

        Driver.Tap("Save");
        Driver.See("Tired & injured.");
    }

    /// <summary>Opens the page on which the manager can edit the open post.</summary>
    ForumUpdateView OpenEditPage()
    {
        // Callers must have opened a post with this very text, or the method fails here.
        Driver.See("My seamers are tired.");
        Driver.Tap(OpenPost.EditButton);
        Driver.See("Edit your post");
        Driver.Wait(.5); // until the page has appeared
        return (ForumUpdateView)Game.Page!.RootView;
    }

    [Fact]
    public void Own_posts_cannot_be_reported()
    {
        Go(new ToForumPost(AddPost(Manager, "Mine", "Kind words")));
        // The button is judged only after the post is shown, since a page without content could
        // lack it for another reason.
        Driver.See("Kind words");

        Assert.False(OpenPost.ReportButton.IsVisible);
    }

    [Fact]
    public void Reported_post_disappears_and_its_page_leads_back()
    {
        var otherManager = World.Managers.First(manager => manager.IsComputer);
        // The manager's own post is opened first, so that "Back" has a page to return to after the
        // other one is taken down.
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

    /// <summary>Only members of Corvalant can bookmark posts.</summary>
    [Fact]
    public void Open_forum_post_can_be_bookmarked_once_the_manager_becomes_a_member()
    {
        Go(new ToForumPost(AddPost(Manager, "Green or flat?", "My seamers are tired.")));
        Driver.See("My seamers are tired.");
        // Kept in a local, because OpenPost throws while the shop is open. It also means that this
        // very button has to become enabled, not one on a newly built page.
        var bookmarkButton = OpenPost.BookmarkButton;
        Assert.False(bookmarkButton.Enabled);

        BecomeMemberInShop();
        Driver.Tap(Game.Frame!.BackButton);

        Driver.WaitUntil(() => bookmarkButton.Enabled);
        Driver.Tap(bookmarkButton);
        Driver.WaitUntil(() => World.SavedBookmarksOf[Manager.Id].Count == 1);
    }

    /// <summary>
    /// Returns only once the game itself knows of the membership, on which the bookmark button
    /// depends.
    /// </summary>
    void BecomeMemberInShop()
    {
        Go(new ToShop());
        BecomeMember();
        WaitForPush(() => Game.Manager.IsCorvalant);
    }

    [Fact]
    public void Forum_page_scrolls_to_a_new_answer_below_many_others()
    {
        const int MoreAnswersThanFit = 15;
        int id = AddPost(Manager, "Who bowls first?", "Tell me.");
        AddAnswers(id, MoreAnswersThanFit);
        Go(new ToForumPost(id));
        Driver.See("Tell me.");

        OpenPost.CommentField.Text = "The fastest";
        Driver.Tap(OpenPost.SendButton);

        // The field is emptied when the answer is sent. Without this wait, the next check could
        // find the text in the field itself.
        Driver.WaitUntil(() => OpenPost.CommentField.Text == "");
        Driver.See("The fastest"); // fails if the answer is out of sight
    }

    /// <summary>Adds answers by another manager to a post.</summary>
    void AddAnswers(int postId, int count)
    {
        // The texts run from "Number 1" up to the count, so they can't be mistaken for the answer
        // that a test sends.
        var writer = World.Managers.First(manager => manager.IsComputer);
        ChangeWorld(() =>
        {
            for (int number = 1; number <= count; number++)
                World.Forum.Add(World.ForumThreads[postId], new() { ManagerId = writer.Id, Text = $"Number {number}" });
        });
    }

    /// <summary>An answer moves a post to the top of the list, and all others down.</summary>
    [Fact]
    public void Forum_lists_every_post_once_after_an_answer_to_the_oldest()
    {
        // 25 posts are more than one request returns, so the oldest is listed only after older
        // posts have been loaded.
        AddPosts(25);
        OpenForumWithOlderPosts();
        var posts = GetListedPosts();
        int oldestPost = posts[^1];

        AnswerAndReturnToForum(oldestPost);
        WaitUntilPostMovesUp(oldestPost);

        // The order has changed, so both lists are sorted before they are compared. A post that is
        // lost or listed twice still makes them differ.
        Assert.Equal(posts.Order(), GetListedPosts().Order());
    }

    /// <summary>
    /// With 25 listed posts, the oldest moves from index 24 to 0 when the list is updated.
    /// </summary>
    void WaitUntilPostMovesUp(int post) => Driver.WaitUntil(() => GetListedPosts().IndexOf(post) < PostsPerRequest);

    /// <summary>
    /// ConvertAll builds a new list, so ids taken before an answer stay as they were when the
    /// forum's list changes.
    /// </summary>
    List<int> GetListedPosts() => AllPosts.Posts.ConvertAll(post => post.Id);

    /// <summary>The forum lists the latest 20 posts, and loads older ones on request.</summary>
    const int PostsPerRequest = 20;

    /// <summary>Adds posts of different ages, the latest first.</summary>
    void AddPosts(int count)
    {
        for (int minutes = 1; minutes <= count; minutes++)
        {
            int id = AddPost(Manager, $"{minutes} minutes old", "Words.");
            // The time goes back by 60 for a minute, which is 60 for the first post and 1,500 for
            // the 25th. Posts added later are thus older.
            ChangeWorld(() => World.ForumThreads.Edit(World.ForumThreads[id]).At -= 60 * minutes);
        }
    }

    void OpenForumWithOlderPosts()
    {
        Go(new ToForum());
        // Needs more than 20 posts in the world. With fewer, one of the two waits would never be
        // met.
        Driver.WaitUntil(() => AllPosts.Posts.Count == PostsPerRequest);
        AllPosts.MoreButton.Press();
        Driver.WaitUntil(() => AllPosts.Posts.Count > PostsPerRequest);
    }

    /// <summary>Opens a post that gets an answer now, and goes back to the forum.</summary>
    void AnswerAndReturnToForum(int post)
    {
        Game.Go(new ToForumPost(post));
        Driver.See("Words.");
        // The answer goes straight into the world while the post is open, so the forum's list is
        // out of date when the manager returns to it.
        ChangeWorld(() => World.Forum.Answer(Manager, World.ForumThreads[post], "Still true.", []));
        Driver.Screen.RunGuarded(() => Game.Frame!.OnBack());
    }

    /// <summary>The search begins a moment after the last letter. This manager opens a post before that.</summary>
    [Fact]
    public void Forum_search_is_applied_even_if_a_post_is_opened_before_it_begins()
    {
        // Added before the 25 "Spin" posts, so it is older and falls outside the 20 that are
        // listed.
        AddPost(Manager, "Swing", "Words.");
        AddMorePostsThanListed("Spin"); // without a search, only these are listed
        Go(new ToForum());
        Driver.WaitUntil(() => GetListedTitles().Contains("Spin"));

        TypeSearch("Swing");
        // Makes sure that the search has not begun yet; otherwise the test would miss the case it
        // is about.
        Assert.DoesNotContain("Swing", GetListedTitles());
        OpenFirstPostAndGoBack();

        // Only the search can bring this title into the list.
        Driver.WaitUntil(() => GetListedTitles().Contains("Swing"));
        Assert.DoesNotContain("Spin", GetListedTitles());
    }

    List<string> GetListedTitles() => AllPosts.Posts.ConvertAll(post => post.Title);

    /// <summary>
    /// Returns without waiting for results, because its caller has to act before the search begins.
    /// </summary>
    void TypeSearch(string text)
    {
        Driver.Tap(((ForumView)Game.Page!.RootView).SearchField);
        Driver.Type(text);
    }

    /// <summary>Adds so many posts that the forum doesn't list any earlier ones without a search.</summary>
    void AddMorePostsThanListed(string title)
    {
        // This makes 20 + 5 = 25 posts, five more than one request returns.
        for (int i = 0; i < PostsPerRequest + 5; i++)
            AddPost(Manager, title, "Words.");
    }

    void OpenFirstPostAndGoBack()
    {
        Go(new ToForumPost(AllPosts.Posts[0].Id));
        // Shows that the page of the post has opened, so that going back really leaves it.
        Driver.See("Your answer");
        Driver.Screen.RunGuarded(() => Game.Frame!.OnBack());
    }
}
