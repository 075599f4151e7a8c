using Vantrel.Core;

namespace Vantrel.Game.Tests;

public class OlderPostsTests
{
    /// <summary>
    /// A new post moves all others down, so the server's list of older posts begins with one that is already visible.
    /// </summary>
    [Fact]
    public void Loading_older_forum_posts_repeats_none_if_a_new_post_arrives_meanwhile()
    {
        var page = CreateForum(latestPosts: [5, 4, 3], olderPosts: [3, 2], arrivesMeanwhile: 6);
        var driver = new ScreenDriver(page);

        driver.Tap("Older posts");
        driver.See("Post 2");

        var shownPosts = ((ForumView)page.Game.Page!.RootView).AllPosts.Posts;
        Assert.Equal([6, 5, 4, 3, 2], shownPosts.Select(post => post.Id));
    }

    /// <param name="arrivesMeanwhile">The ID of a post that somebody writes while the older posts are loading.</param>
    static GamePage CreateForum(int[] latestPosts, int[] olderPosts, int arrivesMeanwhile)
    {
        GamePage page = null!;
        var latestAnswer = new CannedAnswer(ApiHelper.GetForumPosts(0, "").Path, _ => new AllForumPostsData
        {
            LatestPosts = CreatePosts(latestPosts),
            HasMorePosts = true,
        });
        var olderAnswer = new CannedAnswer(ApiHelper.GetMoreForumPosts(0, 0, 0, "").Path, _ =>
        {
            latestPosts = [arrivesMeanwhile, .. latestPosts.SkipLast(1)];
            // the server tells the game, which then reloads the latest posts
            page.Game.Server.Receive(Rooms.OfForum(), new());
            return new MoreForumPostsData { Posts = CreatePosts(olderPosts) };
        });
        page = new(
            new ToForum(),
            latestAnswer,
            olderAnswer,
            (ApiHelper.GetFollowedPosts(), new ForumPostsData()),
            (ApiHelper.GetHelpfulPosts(), new ForumPostsData()),
            (ApiHelper.GetPostsOfManager(0), new ForumPostsData()),
            (ApiHelper.GetNewPostOptions(), new ForumNewPostData())
        );
        return page;
    }

    static ForumPostList CreatePosts(params int[] ids) =>
        new() { Posts = [.. ids.Select(id => new ForumPost { Id = id, TruncatedTitle = $"Post {id}" })] };
}
