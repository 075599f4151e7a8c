namespace Vantrel.Game;

/// <summary>The forum.</summary>
/// <param name="CategoryId">The topic to be shown; 0 or less: all of them.</param>
/// <param name="UserId">Whose posts the last tab shows; 0 or less: the manager's own.</param>
/// <param name="OpenHelpfulTab">He wants to learn something.</param>
[Page(PageNames.Forum, "Forum", Icon.Forum)]
[InMenu(MenuPart.Friends, 2, "COMPETITION_FORUM_CLICKED")]
public sealed record ToForum(int CategoryId = -1, string SearchTerm = "", int UserId = -1, bool OpenHelpfulTab = false) : Way;

public sealed class ForumController : BaseController<ForumView, ToForum>
{
    /// <summary>Seconds without another letter after which the words are looked for.</summary>
    const double Pause = .4;

    /// <summary>What the manager has written and not pinned up yet: it waits for him, wherever he has gone.</summary>
    const string Draft = "forum_draft";

    const int All = -1;

    const int HelpfulTab = 2;

    List<ForumCategory> topics = [];
    int topic;
    Routine? search;

    protected override void Start()
    {
        (topic, View.Words.Text) = (Given.CategoryId > 0 ? Given.CategoryId : All, Given.SearchTerm);
        Wire(View.HelpButton, new ToGameManualCategory(ManualPart.Forum));
        View.Topic.Changed += chosen =>
        {
            (topic, View.Words.Text) = (chosen == 0 ? All : topics[chosen - 1].Id, "");
            Look();
        };
        View.Words.Changed += _ =>
        {
            // they may stand under any topic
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
        if (Given.OpenHelpfulTab) View.Views.Choose(HelpfulTab);
    }

    /// <summary>Somebody may have answered since, or liked something.</summary>
    protected override void ShownAgain() => LookAtAll();

    void LookAtAll()
    {
        Look();
        Load(View.Followed, ApiHelper.GetSubscribedForumList(), data => Show(View.Followed, data, ApiHelper.GetSubscribedForumListFromOffset));
        Load(View.Helpful, ApiHelper.GetNewbieForumList(), data => Show(View.Helpful, data));
        Load(View.Mine, ApiHelper.GetUserForumPostList(Given.UserId > 0 ? Given.UserId : Game.Manager.UserId), data => Show(View.Mine, data));
    }

    /// <summary>Shows the posts of the chosen topic, or those in which the words stand.</summary>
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
        // he may look at another topic meanwhile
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
        // the way back leads to all posts, his own among them, and not to the empty note
        (topic, View.Words.Text, View.Views.Chosen) = (All, "", 0);
        Game.Go(new ToForumPost(created.Id));
    }
}
