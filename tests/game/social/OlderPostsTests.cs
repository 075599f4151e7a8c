using Vantrel.Core;

namespace Vantrel.Game.Tests;

public class OlderPostsTests
{
    [Fact]
    public void They_come_also_when_somebody_writes_before_they_are_there()
    {
        RealPage page = null!;
        page = new(new ToForum(), (ApiHelper.GetForumListData(0, ""), new ForumAllData { LatestPosts = Posts(3, 2), HasMorePosts = true }),
            new(ApiHelper.GetForumListFromOffset(0, 0, 0, "").Path, _ =>
            {
                page.Game.Server.Hear(Rooms.OfForum(), new());
                return new MoreForumListData { Posts = Posts(2, 1) };
            }),
            (ApiHelper.GetSubscribedForumList(), new ForumPostsData()), (ApiHelper.GetNewbieForumList(), new ForumPostsData()),
            (ApiHelper.GetUserForumPostList(0), new ForumPostsData()), (ApiHelper.ForumCreateActivity(), new ForumNewPostData()));
        var play = new Play(page);
        play.Tap("Older posts");
        play.See("Post 1");
        Assert.Equal([3, 2, 1], ((ForumView)page.Game.Page!.Page).Everything.Latest.Select(post => post.Id));

        static ForumList Posts(params int[] ids) => new() { Posts = [.. ids.Select(id => new ForumPost { Id = id, TruncatedTitle = $"Post {id}" })] };
    }
}
