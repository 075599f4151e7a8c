using Vantrel.Core;

namespace Vantrel.Game.Tests;

public class OlderPostsTests
{
    [Fact]
    public void Older_forum_posts_are_added_below_even_if_the_forum_changes_meanwhile()
    {
        int[] latestIds = [.. Enumerable.Range(11, 20).Reverse()];
        const int OlderId = 7;
        GamePage page = null!;
        var olderPosts = new CannedAnswer(ApiHelper.GetMoreForumPosts(0, 0, 0, "").Path, _ =>
        {
            // the server announces a new post, so the game reloads the list while it is loading older posts
            page.Game.Server.Receive(Rooms.OfForum(), new());
            return new MoreForumPostsData { Posts = CreatePosts(latestIds[^1], OlderId) };
        });
        page = new(
            new ToForum(),
            (
                ApiHelper.GetForumPosts(0, ""),
                new AllForumPostsData { LatestPosts = CreatePosts(latestIds), HasMorePosts = true }
            ),
            olderPosts,
            (ApiHelper.GetFollowedPosts(), new ForumPostsData()),
            (ApiHelper.GetHelpfulPosts(), new ForumPostsData()),
            (ApiHelper.GetPostsOfManager(0), new ForumPostsData()),
            (ApiHelper.GetNewPostOptions(), new ForumNewPostData())
        );
        var driver = new ScreenDriver(page);
        driver.See($"Post {latestIds[0]}");

        driver.Screen.Pointer.Wheel(new(360, 640), -60);
        driver.Tap("Older posts");
        driver.See($"Post {OlderId}");

        var shownPosts = ((ForumView)page.Game.Page!.RootView).AllPosts.Posts;
        Assert.Equal([.. latestIds, OlderId], shownPosts.Select(post => post.Id));

        static ForumPostList CreatePosts(params int[] ids) =>
            new() { Posts = [.. ids.Select(id => new ForumPost { Id = id, TruncatedTitle = $"Post {id}" })] };
    }
}
