namespace Vantrel.Game;

/// <param name="CategoryId">The ID of the topic to show; 0 or less for all topics.</param>
/// <param name="UserId">The ID of the manager whose posts are on the last tab; 0 or less for the manager's own.</param>
/// <param name="OpenHelpfulTab">Whether to open the tab with helpful posts for new managers.</param>
[Page(PageNames.Forum, "Forum", Icon.Forum)]
[InMenu(MenuSection.Friends, 2, "COMPETITION_FORUM_CLICKED")]
public sealed record ToForum(int CategoryId = -1, string SearchTerm = "", int UserId = -1, bool OpenHelpfulTab = false)
    : Route;

public sealed class ForumController : BaseController<ForumView, ToForum>
{
    /// <summary>How long to wait after the last key press before searching, in seconds.</summary>
    const double SearchDelay = .4;

    /// <summary>
    /// The preference that stores a post which the manager hasn't published yet, so that they can finish it later.
    /// </summary>
    const string DraftKey = "forum_draft";

    const int AllTopics = -1;

    const int HelpfulTab = 2;

    List<ForumCategory> topics = [];
    int topic;
    Routine? searchRoutine;

    protected override void OnStart()
    {
        topic = Args.CategoryId > 0 ? Args.CategoryId : AllTopics;
        View.SearchField.Text = Args.SearchTerm;
        Wire(View.HelpButton, new ToGameManualCategory(ManualTopic.Forum));
        View.Topic.Changed += chosen =>
        {
            topic = chosen == 0 ? AllTopics : topics[chosen - 1].Id;
            View.SearchField.Text = "";
            LoadPosts();
        };
        View.SearchField.Changed += _ =>
        {
            // the search covers all topics
            topic = AllTopics;
            searchRoutine?.Stop();
            searchRoutine = Run(async () =>
            {
                await RealSeconds(SearchDelay);
                LoadPosts();
            });
        };
        View.SearchField.EnterPressed = LoadPosts;
        foreach (var list in View.Lists)
            list.PostPressed = post => Game.Go(new ToForumPost(post.Id));
        View.Editor.SubmitButton.Pressed = () => Run(Submit);
        View.Editor.Author = Game.Manager;
        View.Editor.PostChanged = post => Game.Preferences.SetString(DraftKey, post.EncodeToJson());
        Load(View.EditorTab, ApiHelper.GetNewPostOptions(), data =>
        {
            View.Editor.Topics = data.AllowedCategoryList.Categories;
            if (Json.TryFromJson<ForumPostForm>(Game.Preferences.GetString(DraftKey)) is { } draft)
                View.Editor.Show(draft.CategoryId, draft.Title, draft.Content);
        });
        Subscribe(Rooms.OfForum(), RefreshAll);
        if (Args.OpenHelpfulTab)
            View.Tabs.Select(HelpfulTab);
    }

    /// <summary>Reloads all lists, because there may be new replies and likes.</summary>
    protected override void OnResumed() => RefreshAll();

    void RefreshAll()
    {
        LoadPosts();
        Load(View.FollowedPosts, ApiHelper.GetFollowedPosts(), data =>
            ShowPosts(View.FollowedPosts, data, ApiHelper.GetMoreFollowedPosts)
        );
        Load(View.HelpfulPosts, ApiHelper.GetHelpfulPosts(), data => ShowPosts(View.HelpfulPosts, data));
        Load(View.OwnPosts, ApiHelper.GetPostsOfManager(Args.UserId > 0 ? Args.UserId : Game.Manager.UserId), data =>
            ShowPosts(View.OwnPosts, data)
        );
    }

    /// <summary>Loads the posts of the selected topic, or those that contain the search words.</summary>
    void LoadPosts()
    {
        searchRoutine?.Stop();
        int topic = this.topic;
        string words = View.SearchField.Text.Trim();
        var request = ApiHelper.GetForumPosts(topic, words);
        bool isSame = request.Equals(View.AllPosts.Part.Source);
        Load(View.AllPosts, request, data =>
        {
            topics = data.CategoryList.Categories;
            View.Topic.Options = ["All", .. topics.Select(one => one.Name)];
            View.Topic.SelectedIndex = 1 + topics.FindIndex(one => one.Id == topic);
            View.AllPosts.Show(data.PinnedPosts.Posts, data.LatestPosts.Posts, data.HasMorePosts, isSame);
            View.AllPosts.MoreButton.Pressed = () =>
                Run(() =>
                    LoadOlder(View.AllPosts, known =>
                        ApiHelper.GetMoreForumPosts(known, data.RespondedAt, topic, words)
                    )
                );
        });
    }

    void ShowPosts(PostList list, ForumPostsData data, Func<int, long, ApiRequest<MoreForumPostsData>>? more = null)
    {
        list.Show([], data.Posts.Posts, data.HasMorePosts && more != null, isSame: true);
        if (more != null)
            list.MoreButton.Pressed = () => Run(() => LoadOlder(list, known => more(known, data.RespondedAt)));
    }

    async Task LoadOlder(PostList list, Func<int, ApiRequest<MoreForumPostsData>> next)
    {
        var source = list.Part.Source;
        // the manager may have selected another topic during the request
        if (await Request(next(list.Posts.Count)) is { } answer && Equals(list.Part.Source, source))
            list.Add(answer.Posts.Posts, answer.Posts.HasMorePosts);
    }

    async Task Submit()
    {
        var editor = View.Editor;
        if (WarnIfEmpty(editor.PostTitle, Refusals.TextMissing) || WarnIfEmpty(editor.Content, Refusals.TextMissing))
            return;
        if (await Request(ApiHelper.CreatePost(editor.Post), loading: "Submitting post...") is not { } created)
            return;
        editor.Show(editor.Post.CategoryId, title: "", content: "");
        Game.Preferences.DeleteKey(DraftKey);
        Game.Dialogs.ShowToast("Forum post created successfully.");
        // make the back button lead from the new post to the list of all posts, not to the empty editor
        topic = AllTopics;
        View.SearchField.Text = "";
        View.Tabs.SelectedIndex = 0;
        Game.Go(new ToForumPost(created.PostId));
    }
}
