using Vantrel.Core;

namespace Vantrel.Game.Tests;

public class OlderPostsTests
{
    [Fact]
    public void Older_forum_posts_are_added_below_even_if_the_forum_changes_meanwhile()
    {
        int[] latest = [.. Enumerable.Range(11, 20).Reverse()];
        RealPage page = null!;
        page = new(new ToForum(), (ApiHelper.GetForumListData(0, ""), new ForumAllData { LatestPosts = Posts(latest), HasMorePosts = true }),
            new(ApiHelper.GetForumListFromOffset(0, 0, 0, "").Path, _ =>
            {
                page.Game.Server.Hear(Rooms.OfForum(), new());
                return new MoreForumListData { Posts = Posts(11, 7) };
            }),
            (ApiHelper.GetSubscribedForumList(), new ForumPostsData()), (ApiHelper.GetNewbieForumList(), new ForumPostsData()),
            (ApiHelper.GetUserForumPostList(0), new ForumPostsData()), (ApiHelper.ForumCreateActivity(), new ForumNewPostData()));
        var play = new Play(page);
        play.See("Post 30");
        play.Screen.Pointer.Wheel(new(360, 640), -60);
        play.Tap("Older posts");
        play.See("Post 7");
        Assert.Equal([.. latest, 7], ((ForumView)page.Game.Page!.Page).Everything.Latest.Select(post => post.Id));

        static ForumList Posts(params int[] ids) => new() { Posts = [.. ids.Select(id => new ForumPost { Id = id, TruncatedTitle = $"Post {id}" })] };
    }
}
