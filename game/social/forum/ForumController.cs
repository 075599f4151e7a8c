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

    /// <summary>The topic ID that stands for all topics.</summary>
    const int AllTopics = -1;

    const int AllPostsTab = 0;
    const int HelpfulTab = 2;

    List<ForumCategory> topics = [];
    int selectedTopicId;
    Routine? searchRoutine;

    protected override void OnStart()
    {
        selectedTopicId = Args.CategoryId > 0 ? Args.CategoryId : AllTopics;
        View.SearchField.Text = Args.SearchTerm;
        Wire(View.HelpButton, new ToGameManualCategory(ManualTopic.Forum));
        View.Topic.Changed += SelectTopic;
        View.SearchField.Changed += _ => OnSearchChanged();
        View.SearchField.EnterPressed = LoadPosts;
        foreach (var list in View.Lists)
            list.PostPressed = post => Game.Go(new ToForumPost(post.Id));
        StartEditor();
        Subscribe(Rooms.OfForum(), RefreshAll);
        if (Args.OpenHelpfulTab)
            View.Tabs.Select(HelpfulTab);
    }

    /// <param name="index">The topic's place in the menu, where "All" comes first.</param>
    void SelectTopic(int index)
    {
        selectedTopicId = index == 0 ? AllTopics : topics[index - 1].Id;
        View.SearchField.Text = "";
        LoadPosts();
    }

    void OnSearchChanged()
    {
        // the search covers all topics
        selectedTopicId = AllTopics;
        searchRoutine?.Stop();
        searchRoutine = Run(async () =>
        {
            await RealSeconds(SearchDelay);
            LoadPosts();
        });
    }

    void StartEditor()
    {
        var editor = View.Editor;
        editor.SubmitButton.Pressed = () => Run(Submit);
        editor.Author = Game.Manager;
        editor.PostChanged = post => Game.Preferences.SetString(DraftKey, post.EncodeToJson());
        Load(View.EditorTab, ApiHelper.GetNewPostOptions(), data =>
        {
            editor.Topics = data.AllowedCategoryList.Categories;
            if (Json.TryFromJson<ForumPostForm>(Game.Preferences.GetString(DraftKey)) is { } draft)
                editor.Show(draft.CategoryId, draft.Title, draft.Content);
        });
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
        int authorId = Args.UserId > 0 ? Args.UserId : Game.Manager.UserId;
        Load(View.OwnPosts, ApiHelper.GetPostsOfManager(authorId), data => ShowPosts(View.OwnPosts, data));
    }

    /// <summary>Loads the posts of the selected topic, or those that contain the search words.</summary>
    void LoadPosts()
    {
        searchRoutine?.Stop();
        // the manager may select another topic before the response arrives
        int topicId = selectedTopicId;
        string searchText = View.SearchField.Text.Trim();
        var request = ApiHelper.GetForumPosts(topicId, searchText);
        bool isRefresh = request.Equals(View.AllPosts.Part.Source);
        Load(View.AllPosts, request, data =>
        {
            ShowTopics(data.CategoryList.Categories, topicId);
            View.AllPosts.Show(data.PinnedPosts.Posts, data.LatestPosts.Posts, data.HasMorePosts, isRefresh);
            View.AllPosts.MoreButton.Pressed = () => Run(() => LoadOlder(View.AllPosts, GetOlderPosts));

            ApiRequest<MoreForumPostsData> GetOlderPosts(int knownCount) =>
                ApiHelper.GetMoreForumPosts(knownCount, data.RespondedAt, topicId, searchText);
        });
    }

    void ShowTopics(List<ForumCategory> newTopics, int topicId)
    {
        topics = newTopics;
        View.Topic.Options = ["All", .. topics.Select(topic => topic.Name)];
        View.Topic.SelectedIndex = 1 + topics.FindIndex(topic => topic.Id == topicId);
    }

    /// <param name="getOlder">Returns the request for older posts, given the number of known posts and the time of the
    /// first response. Null if older posts can't be loaded.</param>
    void ShowPosts(PostList list, ForumPostsData data, Func<int, long, ApiRequest<MoreForumPostsData>>? getOlder = null)
    {
        list.Show([], data.Posts.Posts, data.HasMorePosts && getOlder != null, isRefresh: true);
        if (getOlder != null)
            list.MoreButton.Pressed = () =>
                Run(() => LoadOlder(list, knownCount => getOlder(knownCount, data.RespondedAt)));
    }

    /// <param name="getOlder">Returns the request for older posts, given the number of known posts.</param>
    async Task LoadOlder(PostList list, Func<int, ApiRequest<MoreForumPostsData>> getOlder)
    {
        var source = list.Part.Source;
        if (await Request(getOlder(list.Posts.Count)) is not { } answer)
            return;
        // the manager may have selected another topic during the request
        bool isSameList = Equals(list.Part.Source, source);
        if (isSameList)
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
        selectedTopicId = AllTopics;
        View.SearchField.Text = "";
        View.Tabs.SelectedIndex = AllPostsTab;
        Game.Go(new ToForumPost(created.PostId));
    }
}
