namespace Vantrel.Game;

[Page(PageNames.ForumPost, "Forum", Icon.Forum)]
public sealed record ToForumPost(int Id) : Route;

/// <summary>Shows a forum post with its comments. New comments appear automatically.</summary>
public sealed class ForumPostController : BaseController<ForumPostView, ToForumPost>
{
    const string BookmarkKind = "DiscussionForum";
    const int NoBookmark = -1;

    ForumPostPage data = new();

    /// <summary>The IDs of the managers to whom the comment is addressed.</summary>
    List<int> addresseeIds = [];

    /// <summary>The comment that the manager is editing; null if they are writing a new one.</summary>
    ForumComment? editedComment;

    /// <summary>The unfinished new comment, set aside while the manager edits an old one.</summary>
    (string Text, List<int> AddresseeIds) suspendedComment = ("", []);

    ForumPost Post => data.PostData;

    protected override void OnStart()
    {
        WirePost();
        WireComments();
        Wire(View.HelpButton, new ToGameManualCategory(ManualTopic.Forum));
        RestoreDraft();
        Subscribe(Rooms.OfPost(Args.Id), Refresh);
    }

    void WirePost()
    {
        View.AuthorPressed = OpenClub;
        View.LikeButton.Pressed = () => Run(() => Send(ApiHelper.LikePost(Args.Id), "You liked it."));
        View.LikersLink.Pressed = () => Run(() => ShowLikers(ApiHelper.GetPostLikers(Args.Id)));
        View.FollowButton.Pressed = () => Run(ToggleFollowing);
        View.BookmarkButton.Pressed = () => Run(ToggleBookmark);
        View.ShareButton.Pressed = Share;
        View.EditButton.Pressed = EditPost;
        View.ReportButton.Pressed = () => Run(() => Report(ApiHelper.ReportPost(Args.Id), "post"));
    }

    void WireComments()
    {
        View.CommentPressed = ShowCommentMenu;
        View.LikePressed = comment => Run(() => Send(ApiHelper.LikeComment(comment.Id), "You liked it."));
        View.RefreshButton.Pressed = Refresh;
        View.OlderButton.Pressed = () => Run(LoadOlder);
        View.TagButton.Pressed = ChooseAddressees;
        View.NewCommentLink.Pressed = StartNewComment;
        View.SendButton.Pressed = () => Run(SendComment);
    }

    /// <summary>Restores the comment that the manager hadn't sent when they last left the post.</summary>
    void RestoreDraft()
    {
        PersistDraft(View.CommentField, $"post_{Args.Id}");
        string ids = PersistDraft(
            () => View.CommentField.Text.Trim() == "" ? "" : string.Join(' ', addresseeIds),
            $"post_{Args.Id}_to"
        );
        addresseeIds = [.. ids.Split(' ', StringSplitOptions.RemoveEmptyEntries).Select(int.Parse)];
    }

    protected override void OnResumed() => Refresh();

    protected override void OnClosed() => SuspendEditing();

    /// <summary>Stops editing a comment. The changed text is stored, so that the manager can continue later.</summary>
    void SuspendEditing()
    {
        if (editedComment == null)
            return;
        Game.Preferences.SetString(DraftKeyOf(editedComment), View.CommentField.Text);
        ResumeNewComment();
    }

    void ResumeNewComment()
    {
        View.CommentField.Text = suspendedComment.Text;
        addresseeIds = suspendedComment.AddresseeIds;
        editedComment = null;
    }

    static string DraftKeyOf(ForumComment comment) => $"answer_change_{comment.Id}";

    void Refresh() => Load(View, ApiHelper.GetForumPost(Args.Id), Update, refused: ShowPostGone);

    void Update(ForumPostPage newData)
    {
        KeepOlderComments(newData.PostData);
        bool hasCommented = HasNewOwnComment(newData.PostData);
        data = newData;
        Show();
        if (hasCommented)
            View.ShowNewest();
        View.SharedLink.WireLink($"{Post.Title}\n{Post.GetPlainText()}");
    }

    /// <summary>
    /// Adds the older comments that the manager has loaded to a newer version of the post, which only has the latest
    /// ones.
    /// </summary>
    void KeepOlderComments(ForumPost newPost)
    {
        if (!newPost.HasMoreComments || Post.Comments.Count == 0)
            return;
        int firstNewId = newPost.Comments[0].Id;
        var olderComments = Post.Comments.FindAll(comment => comment.Id < firstNewId);
        // after a long break, some comments may be missing between the older ones and the latest ones. If so, drop the
        // older ones, which the manager can load again with "Older answers"
        bool hasGap = !Post.Comments.Exists(comment => comment.Id == firstNewId);
        if (hasGap || olderComments.Count == 0)
            return;
        newPost.Comments.InsertRange(0, olderComments);
        newPost.HasMoreComments = Post.HasMoreComments;
    }

    /// <summary>Returns whether the newest comment is the manager's own, and hasn't been shown yet.</summary>
    bool HasNewOwnComment(ForumPost newPost)
    {
        bool isFirstResponse = Post.Id == 0;
        if (isFirstResponse || newPost.Comments.Count == 0)
            return false;
        var newestComment = newPost.Comments[^1];
        int newestKnownId = Post.Comments.LastOrDefault()?.Id ?? 0;
        return newestComment.User.Id == Game.Manager.UserId && newestComment.Id > newestKnownId;
    }

    /// <summary>
    /// Handles the removal of the post while it is open, for example because the manager has reported it.
    /// </summary>
    void ShowPostGone(ApiResponse refusal) =>
        View.Part.ShowMessage(refusal.GetErrorMessage(), new Button("Back") { Pressed = GoBack });

    void Show()
    {
        View.Show(Post, data.BookmarkId != NoBookmark);
        UpdateMode();
        View.TagButton.SetEnabled(data.Followers.Count > 0, "Nobody else follows this post yet.");
        View.BookmarkButton.SetEnabled(Game.Manager.IsMember, "Become a Corvalant to use this feature!");
        // managers can't report their own posts, or those written by the server
        View.ReportButton.Active = Post.User.TeamId > 0 && Post.User.Id != Game.Manager.UserId;
    }

    /// <summary>
    /// Sends a request that changes the post or its comments, and then reloads them. Returns false if the request
    /// failed.
    /// </summary>
    /// <param name="done">What to tell the manager afterwards; empty for the server's message.</param>
    async Task<bool> Send(ApiRequest<ApiResponse> request, string done = "", string loading = "")
    {
        if (await Request(request, loading) is not { } answer)
            return false;
        string? message = done != "" ? done : answer.Message;
        if (!string.IsNullOrEmpty(message))
            Game.Dialogs.ShowToast(message);
        Refresh();
        return true;
    }

    void OpenClub(User user)
    {
        if (user.TeamId > 0)
            Game.Go(new ToTeam(user.TeamId, "forum_page"));
    }

    async Task ShowLikers(ApiRequest<ForumLikersData> request)
    {
        if (await Request(request, loading: "Loading data...") is not { } answer)
            return;
        string title = answer.Likers.Count == 1 ? "1 manager likes it" : $"{answer.Likers.Count} managers like it";
        Show(new ManagersView(title, answer.Likers) { ManagerPressed = OpenClub });
    }

    Task ToggleFollowing() =>
        Send(Post.IsCurrentUserSubscribed ? ApiHelper.UnfollowPost(Args.Id) : ApiHelper.FollowPost(Args.Id));

    async Task ToggleBookmark()
    {
        data.BookmarkId = await ToggleBookmark(BookmarkKind, Args.Id, data.BookmarkId);
        View.BookmarkButton.IsOn = data.BookmarkId != NoBookmark;
    }

    /// <summary>Copies the post's title, author, ID and web address to the clipboard.</summary>
    void Share()
    {
        Game.Events.Log("FORUM_POST_SHARE_CLICKED");
        Game.Events.Log("FORUM_POST_SHARE_VIA_CLIPBOARD_CLICKED");
        string link = Game.Server.GetWebsiteLink(Post.GetShareUrl);
        RootView.Screen!.Clipboard.Text = $"{Post.Title} by {Post.User.UserName}\nPost ID: {Post.Id}\n{link}".TrimEnd();
        Game.Dialogs.ShowToast("The post's details have been copied. Paste them wherever you like!");
    }

    void EditPost() => Game.Go(new ToForumUpdate(Args.Id, Post.Category.Id, Post.Title, Post.GetPlainText()));

    async Task Report(ApiRequest<ApiResponse> request, string kind)
    {
        bool isConfirmed = await Game.Dialogs.Confirm(
            $"Report this {kind}?",
            "If enough managers report it, it's hidden.",
            "Report",
            "Leave it",
            loses: true
        );
        if (isConfirmed)
            await Send(request);
    }

    void ShowCommentMenu(ForumComment comment)
    {
        bool isOwn = comment.User.Id == Game.Manager.UserId;
        bool isByOtherManager = !isOwn && comment.User.TeamId > 0;
        // don't open a menu without entries, for example for a comment by the server
        bool hasEntries = isByOtherManager || comment.CanCurrentUserEdit || comment.LikesCount > 0;
        if (!hasEntries)
            return;
        bool canAnswer = isByOtherManager && Post.CanCurrentUserComment;
        var menu = Show(new CommentMenuView(comment, canAnswer, isOwn));
        menu.ClubButton.Pressed = ClosingMenu(() => OpenClub(comment.User));
        menu.SharedButton.WireLink(comment.GetPlainText());
        menu.AnswerButton.Pressed = ClosingMenu(() => ReplyTo(comment));
        menu.ChangeButton.Pressed = ClosingMenu(() => EditComment(comment));
        menu.LikersLink.Pressed = ClosingMenu(() => Run(() => ShowLikers(ApiHelper.GetCommentLikers(comment.Id))));
        menu.ReportLink.Pressed = ClosingMenu(() => Run(() => Report(ApiHelper.ReportComment(comment.Id), "answer")));

        Action ClosingMenu(Action action) =>
            () =>
            {
                menu.ClosePopup();
                action();
            };
    }

    void ReplyTo(ForumComment comment)
    {
        SuspendEditing();
        addresseeIds = comment.User.Id > 0 ? [comment.User.Id] : [];
        ContinueWriting();
    }

    void EditComment(ForumComment comment)
    {
        SuspendEditing();
        suspendedComment = (View.CommentField.Text, addresseeIds);
        editedComment = comment;
        addresseeIds = comment.TaggedUsers.ConvertAll(user => user.Id);
        View.CommentField.Text = Game.Preferences.GetString(DraftKeyOf(comment), comment.GetPlainText());
        ContinueWriting();
    }

    /// <summary>
    /// Cancels editing, and returns to the unfinished new comment. If no comment is being edited, clears the new
    /// comment's addressees.
    /// </summary>
    void StartNewComment()
    {
        if (editedComment == null)
            addresseeIds = [];
        else
        {
            Game.Preferences.DeleteKey(DraftKeyOf(editedComment));
            ResumeNewComment();
        }
        ContinueWriting();
    }

    void ContinueWriting()
    {
        UpdateMode();
        if (Mode != "")
            View.CommentField.ContinueWriting();
    }

    /// <summary>The managers who follow the post, and the authors and addressees of its comments.</summary>
    IEnumerable<User> KnownManagers
    {
        get
        {
            var comments = Post.Comments.Concat(Post.PinnedComments);
            return data.Followers.Concat(comments.SelectMany(comment => comment.TaggedUsers.Prepend(comment.User)));
        }
    }

    void UpdateMode() => View.Mode = Mode;

    /// <inheritdoc cref="ForumPostView.Mode"/>
    string Mode
    {
        get
        {
            var users = addresseeIds.Select(id => KnownManagers.FirstOrDefault(user => user.Id == id)).OfType<User>();
            string addressees = string.Join(", ", users.Select(user => user.UserName));
            if (editedComment != null)
                return addressees == "" ? "Editing your answer" : $"Editing your answer to {addressees}";
            return addressees == "" ? "" : $"To {addressees}";
        }
    }

    void ChooseAddressees()
    {
        // lists the current addressees even if they don't follow the post, so that they can be deselected
        var addressees = KnownManagers.Where(user => addresseeIds.Contains(user.Id));
        var choices = addressees.Concat(data.Followers).DistinctBy(user => user.Id).ToList();
        var popup = Show(new ManagersView("Who is it for?", choices) { SelectedIds = addresseeIds });
        Run(async () =>
        {
            await popup.UntilClosed();
            ContinueWriting();
        });
    }

    async Task SendComment()
    {
        if (WarnIfEmpty(View.CommentField, "Please enter some content in your answer"))
            return;
        string text = View.CommentField.Text.Trim();
        var request =
            editedComment == null
                ? ApiHelper.CreateComment(text, Args.Id, addresseeIds)
                : ApiHelper.UpdateComment(editedComment.Id, text, Args.Id, addresseeIds);
        bool isSent = await Send(request, loading: "Submitting....");
        if (!isSent)
            return;
        View.CommentField.Text = "";
        StartNewComment();
    }

    async Task LoadOlder()
    {
        if (await Request(ApiHelper.LoadMoreComments(Args.Id, Post.Comments.Count)) is not { } answer)
            return;
        // the response has the newest comment first, and may repeat comments that are already shown
        var knownIds = Post.Comments.Select(comment => comment.Id);
        var olderComments = answer.Comments.ExceptBy(knownIds, comment => comment.Id).Reverse().ToList();
        Post.Comments.InsertRange(0, olderComments);
        Post.HasMoreComments = answer.HasMoreComments;
        Show();
    }
}
