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
        const int OlderPost = 7;
        int[] latestPosts = [.. Enumerable.Range(11, 20).Reverse()];
        GamePage page = null!;
        var olderPosts = new CannedAnswer(ApiHelper.GetMoreForumPosts(0, 0, 0, "").Path, _ =>
        {
            AnnounceNewPost(page);
            return new MoreForumPostsData { Posts = CreatePosts(latestPosts[^1], OlderPost) };
        });
        page = CreateForum(latestPosts, olderPosts);
        var driver = new ScreenDriver(page);

        driver.ScrollTo("Older posts");
        driver.Tap("Older posts");
        driver.See($"Post {OlderPost}");

        var shownPosts = ((ForumView)page.Game.Page!.RootView).AllPosts.Posts;
        Assert.Equal([.. latestPosts, OlderPost], shownPosts.Select(post => post.Id));
    }

    /// <summary>Tells the game, as the server does, that there is a new post. The game then reloads the latest posts.</summary>
    static void AnnounceNewPost(GamePage page) => page.Game.Server.Receive(Rooms.OfForum(), new());

    static GamePage CreateForum(int[] latestPosts, CannedAnswer olderPosts) =>
        new(
            new ToForum(),
            (
                ApiHelper.GetForumPosts(0, ""),
                new AllForumPostsData { LatestPosts = CreatePosts(latestPosts), HasMorePosts = true }
            ),
            olderPosts,
            (ApiHelper.GetFollowedPosts(), new ForumPostsData()),
            (ApiHelper.GetHelpfulPosts(), new ForumPostsData()),
            (ApiHelper.GetPostsOfManager(0), new ForumPostsData()),
            (ApiHelper.GetNewPostOptions(), new ForumNewPostData())
        );

    static ForumPostList CreatePosts(params int[] ids) =>
        new() { Posts = [.. ids.Select(id => new ForumPost { Id = id, TruncatedTitle = $"Post {id}" })] };
}
