using Vantrel.Core;

namespace Vantrel.Game.Tests;

public class OlderPostsTests
{
    [Fact]
    public void Older_forum_posts_are_added_below_even_if_the_forum_changes_meanwhile()
    {
        int[] latest = [.. Enumerable.Range(11, 20).Reverse()];
        GamePage page = null!;
        page = new(
            new ToForum(),
            (
                ApiHelper.GetForumPosts(0, ""),
                new AllForumPostsData { LatestPosts = Posts(latest), HasMorePosts = true }
            ),
            new(ApiHelper.GetMoreForumPosts(0, 0, 0, "").Path, _ =>
            {
                page.Game.Server.Receive(Rooms.OfForum(), new());
                return new MoreForumPostsData { Posts = Posts(11, 7) };
            }),
            (ApiHelper.GetFollowedPosts(), new ForumPostsData()),
            (ApiHelper.GetHelpfulPosts(), new ForumPostsData()),
            (ApiHelper.GetPostsOfManager(0), new ForumPostsData()),
            (ApiHelper.GetNewPostOptions(), new ForumNewPostData())
        );
        var driver = new ScreenDriver(page);
        driver.See("Post 30");
        driver.Screen.Pointer.Wheel(new(360, 640), -60);
        driver.Tap("Older posts");
        driver.See("Post 7");
        Assert.Equal([.. latest, 7], ((ForumView)page.Game.Page!.RootView).AllPosts.Posts.Select(post => post.Id));

        static ForumPostList Posts(params int[] ids) =>
            new() { Posts = [.. ids.Select(id => new ForumPost { Id = id, TruncatedTitle = $"Post {id}" })] };
    }
}
