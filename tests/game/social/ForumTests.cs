/*
 * Plays through longer stories in the forum, often with several behaviours in one test, and checks
 * them on screen and in the world. Change adds the data, Go opens a page, and Play taps, types and
 * waits. Later steps build on the texts and pages that earlier ones leave behind, so their order
 * matters. Views are cast from the open page, which throws if another kind is open, so the tests
 * wait for a text or a page type first.
 */
using Vantrel.Core;
using Vantrel.Server;

namespace Vantrel.Game.Tests;

public sealed class ForumTests : ClubTests
{
    /// <summary>
    /// One post goes through the whole chain: draft, publication, an answer from a second game, an
    /// unsent reply and the sent reply. A failure at one stage also stops the later ones.
    /// </summary>
    [Fact]
    public void Forum_answers_appear_while_the_post_is_open()
    {
        Go(new ToForum());
        Play.See("Who writes here");
        Play.Tap("Write");
        var editor = ((ForumView)Game.Page!.Page).Editor;
        Play.Until(() => editor.Topics.Count > 0);
        Play.Tap(editor.PostTitle);
        Play.Type("Green or flat?");
        // Enter moves on from the title, so the words typed next land in the text.
        Play.Press(Key.Enter);
        Play.Type("My seamers are tired.");
        // an unpublished post is kept as a draft
        Go(new ToHome());
        Go(new ToForum());
        Play.Tap("Write");
        Play.See("My seamers are tired.");
        Play.Tap("Pin it up");
        // The form contains the same text, so the type of the page is awaited before the text is
        // checked.
        Play.Until(() => Game.Page.Page is ForumPostView);
        Play.See("My seamers are tired.");
        Play.Tap(Game.Frame!.BackButton);
        // Opens the post again, so that the first game has it on screen when the answer arrives.
        Play.Tap("Green or flat?");

        var (game, his) = StartSecondGame();
        his.Screen.Guarded(() => game.Go(new ToForum()));
        his.Tap("Green or flat?");
        his.See("My seamers are tired.");
        his.Tap(((ForumPostView)game.Page!.Page).Words);
        his.Type("Flat, then.");
        his.Tap(((ForumPostView)game.Page!.Page).SendButton);
        his.See("Flat, then.");

        // the answer appears automatically, and the manager replies to it
        Await(() => Play.Says("Flat, then."));
        Play.Tap("Flat, then.");
        Play.Tap("Answer");
        Play.See("To Bob Ray");
        Play.Type("Thank you!");
        // an unsent reply is kept as a draft, together with its recipient
        Play.Tap(Game.Frame.BackButton);
        Play.Tap("Green or flat?");
        Play.See("To Bob Ray");
        Play.Tap(((ForumPostView)Game.Page!.Page).SendButton);
        Play.See("@Bob Ray");
        // The reply has to cross to the second game. The short wait within the condition gives
        // that game time to take it in before its screen is checked.
        Await(() =>
        {
            his.Wait(.05);
            return his.Says("Thank you!");
        });
        // The post has two answers by now. The row found has to be the earlier one, by Bob Ray,
        // for the last check to hold.
        Play.Tap(Game.FindDeep<CommentRow>()!.Writer);
        Play.See("Trophies");
        Play.See("Bob Ray");
    }

    [Fact]
    public void Task_to_read_helpful_posts_leads_to_them_in_the_forum()
    {
        var step = World.Checklist.Of(Manager).Find(step => step.PrefabPath == PageNames.Forum)!;
        Play.Screen.Guarded(() => Game.Go(step.PrefabPath, step.BundleData));
        // Views count from 0, so 2 is the third one. The pattern is false while another page is
        // open, so it can be polled during the change.
        Play.Until(() => Game.Page?.Page is ForumView { Views.Chosen: 2 });
        Play.Tap("Who writes here");
        Play.Until(() => Manager.Forum.HasReadHelp);
    }

    [Fact]
    public void Forum_search_covers_every_topic()
    {
        Change(() => World.Forum.Post(Manager, ForumTopics.Help, "Green or flat?", "My seamers are tired."));
        // The last topic has to differ from Help, or the post would be listed before the search.
        Go(new ToForum(CategoryId: ForumTopics.All[^1].Id));
        Play.DontSee("Green or flat?");
        // On this page Words is the search field, while on the page of a post it takes the answer.
        Play.Tap(((ForumView)Game.Page!.Page).Words);
        Play.Type("seamers");
        Play.See("Green or flat?");
    }

    [Fact]
    public void Unsent_forum_answer_returns_after_editing_an_earlier_one()
    {
        int id = 0;
        Change(() =>
        {
            var thread = World.Forum.Post(Manager, ForumTopics.Help, "Old title", "Old & new");
            World.Forum.Answer(Manager, thread, "First try", []);
            id = thread.Id;
        });
        Go(new ToForumPost(id));
        Play.See("First try");
        var view = (ForumPostView)Game.Page!.Page;
        // This unsent text has to survive the edit: the field changes to "Second try" and, after
        // sending, back to "And another".
        view.Words.Text = "And another";
        Play.Tap("First try");
        Play.Tap("Change it");
        Play.See("You change your answer");
        view.Words.Text = "Second try";
        // starting to edit the same answer again doesn't discard the changes
        Play.Tap("First try");
        Play.Tap("Change it");
        // The saved answer is still "First try", so that text would show up here if the field had
        // been loaded again.
        Assert.Equal("Second try", view.Words.Text);
        Play.Tap(view.SendButton);
        Play.See("Second try");
        // An empty Mode means that no answer is being edited any more.
        Assert.Equal(("", "And another"), (view.Mode, view.Words.Text));
        Play.DontSee("First try");

        // the title of a published post can't be changed, and the editor begins with the current text
        Play.Tap(view.EditButton);
        Play.See("Old & new");
        var change = (ForumUpdateView)Game.Page!.Page;
        Assert.False(change.Editor.PostTitle.Shown);
        // opening the manual doesn't discard the changes
        change.Editor.Content.Text = "Old & newer";
        Play.Tap(change.HelpButton);
        // The edit page has to be hidden first, so that Escape closes the manual and not the page
        // with the changes.
        Play.Until(() => !change.Shown);
        Play.Press(Vantrel.Stage.Key.Escape);
        Play.Tap("Save");
        Play.See("Old title");
        Play.See("Old & newer");
    }

    [Fact]
    public void Reported_forum_post_disappears_but_own_posts_cannot_be_reported()
    {
        int own = 0, rude = 0;
        Change(() =>
        {
            own = World.Forum.Post(Manager, ForumTopics.Help, "Mine", "Kind words").Id;
            int other = World.Managers.First(manager => manager.IsComputer).Id;
            rude = World.Forum.Add(new() { ManagerId = other, Topic = ForumTopics.Help, Title = "His", Text = "Rude words" }).Id;
        });
        // Opened before the rude post, so that "Back" leads here after the report.
        Go(new ToForumPost(own));
        Play.See("Kind words");
        Assert.False(((ForumPostView)Game.Page!.Page).ReportButton.Shown);
        Go(new ToForumPost(rude));
        Play.See("Rude words");
        Play.Tap(((ForumPostView)Game.Page!.Page).ReportButton);
        Play.Tap("Report");
        Play.See("This post has been taken down.");
        Play.Tap("Back");
        Play.See("Kind words");
    }

    [Fact]
    public void Open_forum_post_can_be_bookmarked_after_becoming_a_member()
    {
        int id = 0;
        Change(() => id = World.Forum.Post(Manager, ForumTopics.Help, "Green or flat?", "My seamers are tired.").Id);
        Go(new ToForumPost(id));
        Play.See("My seamers are tired.");
        // The view is kept while the shop is open, so this same page has to enable its button
        // later.
        var view = (ForumPostView)Game.Page!.Page;
        Assert.False(view.BookmarkButton.Enabled);
        // The largest possible value keeps the membership from running out during the test. It is
        // set in the world, so the test then waits until the game knows of it.
        Change(() => World.Managers.Change(Manager).MemberUntil = long.MaxValue);
        Go(new ToShop());
        Play.Until(() => Game.Manager.IsCorvalant);
        Play.Tap(Game.Frame!.BackButton);
        Play.Until(() => view.BookmarkButton.Enabled);
        Play.Tap(view.BookmarkButton);
        Play.Until(() => World.KeptBookmarksOf[Manager.Id].Count == 1);
    }

    [Fact]
    public void Forum_page_scrolls_to_a_new_answer_below_many_others()
    {
        int id = 0;
        Change(() =>
        {
            var thread = World.Forum.Add(new() { ManagerId = Manager.Id, Topic = ForumTopics.Help, Title = "Who bowls first?", Text = "Tell me." });
            int other = World.Managers.First(manager => manager.IsComputer).Id;
            for (int i = 1; i <= 15; i++) World.Forum.Add(thread, new() { ManagerId = other, Text = $"Number {i}" });
            id = thread.Id;
        });
        Go(new ToForumPost(id));
        Play.See("Tell me.");
        var view = (ForumPostView)Game.Page!.Page;
        view.Words.Text = "The fastest";
        Play.Tap(view.SendButton);
        // The field is emptied on sending. Before that, the next check could find the words in the
        // field itself.
        Play.Until(() => view.Words.Text == "");
        Play.See("The fastest");
    }

    [Fact]
    public void Forum_keeps_the_older_posts_loaded_when_the_manager_returns()
    {
        Change(() =>
        {
            // The times go back by 60 for "Post 1" and by 1,500 for "Post 25", so a higher number
            // means an older post. 25 posts are more than the 20 that are listed at first.
            for (int minutes = 1; minutes <= 25; minutes++)
                World.Forum.Add(new() { ManagerId = Manager.Id, Topic = ForumTopics.Help, Title = $"Post {minutes}", Text = "Words." }).At -= 60 * minutes;
        });
        Go(new ToForum());
        Play.Until(() => Everything.Latest.Count == 20);
        Everything.MoreButton.Press();
        Play.Until(() => Everything.Latest.Count > 20);
        // Counted here instead of assumed to be 25, since the list may hold other posts too.
        int known = Everything.Latest.Count;
        var oldest = Everything.Latest[^1];
        Game.Go(new ToForumPost(oldest.Id));
        Play.See("Words.");
        Change(() => World.Forum.Answer(Manager, World.ForumThreads[oldest.Id], "Still true.", []));
        Play.Screen.Guarded(() => Game.Frame!.GoBack());
        Play.Until(() => Everything.Latest.FindIndex(post => post.Id == oldest.Id) < 20);
        // Both counts are needed. If one of 25 posts were lost and another listed twice, the total
        // would still be 25, but only 24 would be distinct.
        Assert.Equal(known, Everything.Latest.DistinctBy(post => post.Id).Count());
        Assert.Equal(known, Everything.Latest.Count);
    }

    [Fact]
    public void Forum_search_is_applied_even_if_a_post_is_opened_meanwhile()
    {
        Change(() =>
        {
            // "Swing" comes first, so the 25 later "Spin" posts fill the 20 listed places, and
            // only a search can bring "Swing" into view.
            foreach (string title in new[] { "Swing", "Spin" })
                for (int i = 0; i < 25; i++) World.Forum.Add(new() { ManagerId = Manager.Id, Topic = ForumTopics.Help, Title = title, Text = "Words." });
        });
        Go(new ToForum());
        Play.Until(() => Everything.Latest.Count == 20);
        Play.Tap(((ForumView)Game.Page!.Page).Words);
        Play.Type("Swing");
        // Leaves right after typing, without waiting for any result, so that the search is still
        // due when the post opens.
        Go(new ToForumPost(Everything.Latest[0].Id));
        Play.See("Your answer");
        Play.Screen.Guarded(() => Game.Frame!.GoBack());
        Play.Until(() => Everything.Latest.Exists(post => post.Title == "Swing"));
        Assert.DoesNotContain(Everything.Latest, post => post.Title == "Spin");
    }

    /// <summary>
    /// Looks up the open page at every use, so it works only while the forum is open. Values needed
    /// after leaving, such as the oldest post, are taken beforehand.
    /// </summary>
    PostList Everything => ((ForumView)Game.Page!.Page).Everything;
}
