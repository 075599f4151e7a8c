namespace Vantrel.Game;

[Page(PageNames.ForumPost, "Forum", Icon.Forum)]
public sealed record ToForumPost(int Id) : Route;

/// <summary>Shows a forum post with its comments. New comments appear automatically.</summary>
public sealed class ForumPostController : BaseController<ForumPostView, ToForumPost>
{
    const string BookmarkKind = "DiscussionForum";

    ForumPostPage data = new();

    /// <summary>The IDs of the managers to whom the comment is addressed.</summary>
    List<int> tagged = [];

    /// <summary>The comment that the manager is editing; null if they are writing a new one.</summary>
    ForumComment? edited;

    /// <summary>The unfinished new comment, set aside while the manager edits an old one.</summary>
    (string Words, List<int> Tagged) suspendedComment = ("", []);

    ForumPost Post => data.PostData;

    protected override void OnStart()
    {
        View.AuthorPressed = OpenClub;
        View.CommentPressed = ShowCommentMenu;
        View.LikePressed = comment => Run(() => Send(ApiHelper.LikeComment(comment.Id), "You liked it."));
        View.LikeButton.Pressed = () => Run(() => Send(ApiHelper.LikePost(Args.Id), "You liked it."));
        View.LikersLink.Pressed = () => Run(() => ShowLikers(ApiHelper.GetPostLikers(Args.Id)));
        View.FollowButton.Pressed = () =>
            Run(() =>
                Send(Post.IsCurrentUserSubscribed ? ApiHelper.UnfollowPost(Args.Id) : ApiHelper.FollowPost(Args.Id))
            );
        View.BookmarkButton.Pressed = () => Run(Bookmark);
        View.ShareButton.Pressed = Share;
        View.EditButton.Pressed = () =>
            Game.Go(new ToForumUpdate(Args.Id, Post.Category.Id, Post.Title, Post.GetPlainText()));
        View.ReportButton.Pressed = () => Run(() => Report(ApiHelper.ReportPost(Args.Id), "post"));
        Wire(View.HelpButton, new ToGameManualCategory(ManualTopic.Forum));
        View.RefreshButton.Pressed = Refresh;
        View.OlderButton.Pressed = () => Run(LoadOlder);
        View.TagButton.Pressed = ChooseAddressees;
        View.NewCommentLink.Pressed = StartNewComment;
        View.SendButton.Pressed = () => Run(SendComment);
        PersistDraft(View.CommentField, $"post_{Args.Id}");
        string to = PersistDraft(
            () => View.CommentField.Text.Trim() == "" ? "" : string.Join(' ', tagged),
            $"post_{Args.Id}_to"
        );
        tagged = [.. to.Split(' ', StringSplitOptions.RemoveEmptyEntries).Select(int.Parse)];
        Subscribe(Rooms.OfPost(Args.Id), Refresh);
    }

    protected override void OnResumed() => Refresh();

    protected override void OnClosed() => SuspendEditing();

    /// <summary>Stops editing a comment. The changed text is stored, so that the manager can continue later.</summary>
    void SuspendEditing()
    {
        if (edited == null)
            return;
        Game.Preferences.SetString(DraftKeyOf(edited), View.CommentField.Text);
        ResumeNewComment();
    }

    void ResumeNewComment()
    {
        (View.CommentField.Text, tagged) = suspendedComment;
        edited = null;
    }

    static string DraftKeyOf(ForumComment comment) => $"answer_change_{comment.Id}";

    void Refresh() =>
        Load(
            View,
            ApiHelper.GetForumPost(Args.Id),
            answer =>
            {
                var older = Post.Comments.FindAll(comment =>
                    answer.PostData.HasMoreComments && comment.Id < answer.PostData.Comments[0].Id
                );
                // after a long break, some comments may be missing between the older ones and the latest ones. If so,
                // drop the older ones, which the manager can load again with "Older answers"
                bool hasAll =
                    older.Count > 0 && Post.Comments.Exists(comment => comment.Id == answer.PostData.Comments[0].Id);
                if (hasAll)
                {
                    answer.PostData.Comments.InsertRange(0, older);
                    answer.PostData.HasMoreComments = Post.HasMoreComments;
                }
                bool hasAnswered =
                    Post.Id != 0
                    && answer.PostData.Comments is [.., var newest]
                    && newest.User.Id == Game.Manager.UserId
                    && newest.Id > (Post.Comments.LastOrDefault()?.Id ?? 0);
                data = answer;
                Show();
                if (hasAnswered)
                    View.ShowNewest();
                View.SharedLink.WireLink($"{Post.Title}\n{Post.GetPlainText()}");
            },
            refused: ShowPostGone
        );

    /// <summary>
    /// Handles the removal of the post while it is open, for example because the manager has reported it.
    /// </summary>
    void ShowPostGone(ApiResponse refusal) =>
        View.Part.ShowMessage(refusal.GetErrorMessage(), new Button("Back") { Pressed = GoBack });

    void Show()
    {
        View.Show(Post, data.BookmarkId != -1);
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
    async Task<bool> Send(ApiRequest<ApiResponse> request, string done = "", string loading = "")
    {
        if (await Request(request, loading) is not { } answer)
            return false;
        if ((done == "" ? answer.Message : done) is { Length: > 0 } words)
            Game.Dialogs.ShowToast(words);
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

    async Task Bookmark()
    {
        data.BookmarkId = await ToggleBookmark(BookmarkKind, Args.Id, data.BookmarkId);
        View.BookmarkButton.IsOn = data.BookmarkId != -1;
    }

    /// <summary>Copies the post's title, author, ID and web address to the clipboard.</summary>
    void Share()
    {
        Game.Events.Log("FORUM_POST_SHARE_CLICKED");
        Game.Events.Log("FORUM_POST_SHARE_VIA_CLIPBOARD_CLICKED");
        RootView.Screen!.Clipboard.Text =
            $"{Post.Title} by {Post.User.UserName}\nPost ID: {Post.Id}\n{Game.Server.WebsiteLink(Post.GetShareUrl)}".TrimEnd();
        Game.Dialogs.ShowToast("The post's details have been copied. Paste them wherever you like!");
    }

    async Task Report(ApiRequest<ApiResponse> request, string what)
    {
        if (
            await Game.Dialogs.Confirm(
                $"Report this {what}?",
                "The people who run this server will read it.",
                "Report",
                "Leave it",
                loses: true
            )
        )
            await Send(request);
    }

    void ShowCommentMenu(ForumComment comment)
    {
        bool isOwn = comment.User.Id == Game.Manager.UserId;
        // don't open a menu without entries, for example for a comment by the server
        if ((isOwn || comment.User.TeamId < 1) && !comment.CanCurrentUserEdit && comment.LikesCount == 0)
            return;
        var menu = Show(
            new CommentMenuView(
                comment,
                canAnswer: !isOwn && comment.User.TeamId > 0 && Post.CanCurrentUserComment,
                isOwn
            )
        );
        menu.ClubButton.Pressed = Leaving(() => OpenClub(comment.User));
        menu.SharedButton.WireLink(comment.GetPlainText());
        menu.AnswerButton.Pressed = Leaving(() => ReplyTo(comment));
        menu.ChangeButton.Pressed = Leaving(() => EditComment(comment));
        menu.LikersLink.Pressed = Leaving(() => Run(() => ShowLikers(ApiHelper.GetCommentLikers(comment.Id))));
        menu.ReportLink.Pressed = Leaving(() => Run(() => Report(ApiHelper.ReportComment(comment.Id), "answer")));

        Action Leaving(Action then) =>
            () =>
            {
                menu.ClosePopup();
                then();
            };
    }

    void ReplyTo(ForumComment comment)
    {
        SuspendEditing();
        tagged = comment.User.Id > 0 ? [comment.User.Id] : [];
        ContinueWriting();
    }

    void EditComment(ForumComment comment)
    {
        SuspendEditing();
        suspendedComment = (View.CommentField.Text, tagged);
        edited = comment;
        tagged = comment.TaggedUsers.ConvertAll(user => user.Id);
        View.CommentField.Text = Game.Preferences.GetString(DraftKeyOf(comment), comment.GetPlainText());
        ContinueWriting();
    }

    /// <summary>
    /// Cancels editing, and returns to the unfinished new comment. If no comment is being edited, clears the new
    /// comment's addressees.
    /// </summary>
    void StartNewComment()
    {
        if (edited == null)
            tagged = [];
        else
        {
            Game.Preferences.DeleteKey(DraftKeyOf(edited));
            ResumeNewComment();
        }
        ContinueWriting();
    }

    void ContinueWriting()
    {
        UpdateMode();
        if (View.Mode != "")
            RootView.Screen?.Focus.Set(View.CommentField);
    }

    IEnumerable<User> KnownManagers =>
        data.Followers.Concat(
            Post.Comments.Concat(Post.PinnedComments).SelectMany(comment => comment.TaggedUsers.Prepend(comment.User))
        );

    void UpdateMode()
    {
        string names = string.Join(
            ", ",
            tagged.Select(id => KnownManagers.FirstOrDefault(user => user.Id == id)?.UserName).OfType<string>()
        );
        View.Mode =
            edited != null
                ? names == ""
                    ? "Editing your answer"
                    : $"Editing your answer to {names}"
                : names == ""
                    ? ""
                    : $"To {names}";
    }

    void ChooseAddressees()
    {
        // lists the current addressees even if they don't follow the post, so that they can be deselected
        var others = KnownManagers
            .Where(user => tagged.Contains(user.Id))
            .Concat(data.Followers)
            .DistinctBy(user => user.Id);
        var popup = Show(new ManagersView("Who is it for?", [.. others]) { SelectedIds = tagged });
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
        string words = View.CommentField.Text.Trim();
        var request =
            edited == null
                ? ApiHelper.CreateComment(words, Args.Id, tagged)
                : ApiHelper.UpdateComment(edited.Id, words, Args.Id, tagged);
        if (!await Send(request, loading: "Submitting...."))
            return;
        View.CommentField.Text = "";
        StartNewComment();
    }

    async Task LoadOlder()
    {
        if (await Request(ApiHelper.LoadMoreComments(Args.Id, Post.Comments.Count)) is not { } answer)
            return;
        // the response has the newest comment first, and may repeat comments that are already shown
        Post.Comments.InsertRange(
            0,
            answer
                .Comments.ExceptBy(Post.Comments.Select(comment => comment.Id), comment => comment.Id)
                .Reverse()
                .ToList()
        );
        Post.HasMoreComments = answer.HasMoreComments;
        Show();
    }
}
