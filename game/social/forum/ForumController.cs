namespace Vantrel.Game;

/// <summary>Leads to the forum.</summary>
/// <param name="CategoryId">The ID of the topic to show; 0 or less for all topics.</param>
/// <param name="UserId">The ID of the manager whose posts are on the last tab; 0 or less for the manager's own.</param>
/// <param name="OpenHelpfulTab">Whether to open the tab with helpful posts for new managers.</param>
[Page(PageNames.Forum, "Forum", Icon.Forum)]
[InMenu(MenuPart.Friends, 2, "COMPETITION_FORUM_CLICKED")]
public sealed record ToForum(int CategoryId = -1, string SearchTerm = "", int UserId = -1, bool OpenHelpfulTab = false) : Route;

public sealed class ForumController : BaseController<ForumView, ToForum>
{
    /// <summary>The seconds without a key press after which the search starts.</summary>
    const double Pause = .4;

    /// <summary>The preference that stores a post which the manager hasn't published yet, so that they can finish it later.</summary>
    const string Draft = "forum_draft";

    const int All = -1;

    const int HelpfulTab = 2;

    List<ForumCategory> topics = [];
    int topic;
    Routine? search;

    protected override void Start()
    {
        (topic, View.Words.Text) = (Args.CategoryId > 0 ? Args.CategoryId : All, Args.SearchTerm);
        Wire(View.HelpButton, new ToGameManualCategory(ManualPart.Forum));
        View.Topic.Changed += chosen =>
        {
            (topic, View.Words.Text) = (chosen == 0 ? All : topics[chosen - 1].Id, "");
            Look();
        };
        View.Words.Changed += _ =>
        {
            // the search covers all topics
            topic = All;
            search?.Stop();
            search = Run(async () =>
            {
                await RealSeconds(Pause);
                Look();
            });
        };
        View.Words.Entered = Look;
        foreach (var list in View.Lists) list.Chosen = post => Game.Go(new ToForumPost(post.Id));
        View.Editor.SubmitButton.Pressed = () => Run(Submit);
        View.Editor.Author = Game.Manager;
        View.Editor.Written = post => Game.Preferences.SetString(Draft, post.EncodeToJson());
        Load(View.Writing, ApiHelper.ForumCreateActivity(), data =>
        {
            View.Editor.Topics = data.AllowedCategoryList.Categories;
            if (Json.TryFromJson<ForumPostForm>(Game.Preferences.GetString(Draft)) is { } draft)
                View.Editor.Show(draft.CategoryId, draft.Title, draft.Content);
        });
        Follow(Rooms.OfForum(), LookAtAll);
        if (Args.OpenHelpfulTab) View.Views.Choose(HelpfulTab);
    }

    /// <summary>Reloads all lists, as there may be new answers and likes.</summary>
    protected override void ShownAgain() => LookAtAll();

    void LookAtAll()
    {
        Look();
        Load(View.Followed, ApiHelper.GetSubscribedForumList(), data => Show(View.Followed, data, ApiHelper.GetSubscribedForumListFromOffset));
        Load(View.Helpful, ApiHelper.GetNewbieForumList(), data => Show(View.Helpful, data));
        Load(View.Mine, ApiHelper.GetUserForumPostList(Args.UserId > 0 ? Args.UserId : Game.Manager.UserId), data => Show(View.Mine, data));
    }

    /// <summary>Loads the posts of the selected topic, or those that contain the search words.</summary>
    void Look()
    {
        search?.Stop();
        var (topic, words) = (this.topic, View.Words.Text.Trim());
        var address = ApiHelper.GetForumListData(topic, words);
        bool isSame = address.Equals(View.Everything.Part.Source);
        Load(View.Everything, address, data =>
        {
            topics = data.CategoryList.Categories;
            View.Topic.Options = ["All", .. topics.Select(one => one.Name)];
            View.Topic.Chosen = 1 + topics.FindIndex(one => one.Id == topic);
            View.Everything.Show(data.StickyPosts.Posts, data.LatestPosts.Posts, data.HasMorePosts, isSame);
            View.Everything.MoreButton.Pressed = () => Run(() => ShowOlder(View.Everything, known =>
                ApiHelper.GetForumListFromOffset(known, data.RecentPostTimestamp, topic, words)));
        });
    }

    void Show(PostList list, ForumPostsData data, Func<int, long, Address<MoreForumListData>>? more = null)
    {
        list.Show([], data.Posts.Posts, data.HasMorePosts && more != null, isSame: true);
        if (more != null) list.MoreButton.Pressed = () => Run(() => ShowOlder(list, known => more(known, data.RecentPostTimestamp)));
    }

    async Task ShowOlder(PostList list, Func<int, Address<MoreForumListData>> next)
    {
        var source = list.Part.Source;
        // the manager may have selected another topic meanwhile
        if (await Request(next(list.Latest.Count)) is { } answer && Equals(list.Part.Source, source)) list.Add(answer.Posts.Posts, answer.Posts.HasMorePosts);
    }

    async Task Submit()
    {
        var editor = View.Editor;
        if (IsMissing(editor.PostTitle, Refusals.NothingWritten) || IsMissing(editor.Content, Refusals.NothingWritten)) return;
        if (await Request(ApiHelper.CreatePost(editor.Post), loading: "Submitting Post...") is not { } created) return;
        editor.Show(editor.Post.CategoryId, title: "", content: "");
        Game.Preferences.DeleteKey(Draft);
        Game.Dialogs.ShowToast("Forum post created successfully.");
        // from the new post, the back button leads to the list of all posts, not to the empty editor
        (topic, View.Words.Text, View.Views.Chosen) = (All, "", 0);
        Game.Go(new ToForumPost(created.Id));
    }
}
