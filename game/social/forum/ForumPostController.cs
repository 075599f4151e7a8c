namespace Vantrel.Game;

[Page(PageNames.ForumPost, "Forum", Icon.Forum)]
public sealed record ToForumPost(int Id) : Route;

/// <summary>Shows a forum post with its comments. New comments appear automatically.</summary>
public sealed class ForumPostController : BaseController<ForumPostView, ToForumPost>
{
    const string Kind = "DiscussionForum";

    ForumViewData data = new();

    /// <summary>The IDs of the managers to whom the comment is addressed.</summary>
    List<int> tagged = [];

    /// <summary>The manager's own comment that is being changed; null if they are writing a new one.</summary>
    ForumComment? changed;

    /// <summary>The new comment that the manager had begun before they changed another one.</summary>
    (string Words, List<int> Tagged) begun = ("", []);

    ForumPost Post => data.PostData;

    protected override void Start()
    {
        View.Visited = Visit;
        View.Asked = Ask;
        View.Liked = comment => Run(() => Do(ApiHelper.LikeComment(comment.Id), "You liked it."));
        View.LikeButton.Pressed = () => Run(() => Do(ApiHelper.LikePost(Args.Id), "You liked it."));
        View.LikersLink.Pressed = () => Run(() => ShowLikers(ApiHelper.RenderPost(Args.Id)));
        View.FollowButton.Pressed = () => Run(() => Do(Post.IsCurrentUserSubscribed ? ApiHelper.UnsubscribeUser(Args.Id) : ApiHelper.SubscribeUser(Args.Id)));
        View.BookmarkButton.Pressed = () => Run(Bookmark);
        View.ShareButton.Pressed = Share;
        View.EditButton.Pressed = () => Game.Go(new ToForumUpdate(Args.Id, Post.Category.Id, Post.Title, Post.GetFormattedAnswer()));
        View.ReportButton.Pressed = () => Run(() => Report(ApiHelper.ReportForSpam(Args.Id), "post"));
        Wire(View.HelpButton, new ToGameManualCategory(ManualPart.Forum));
        View.RefreshButton.Pressed = Look;
        View.OlderButton.Pressed = () => Run(ShowOlder);
        View.TagButton.Pressed = ChooseTagged;
        View.NewLink.Pressed = WriteNew;
        View.SendButton.Pressed = () => Run(Send);
        KeepUnsent(View.Words, $"post_{Args.Id}");
        string to = KeepUnsent(() => View.Words.Text.Trim() == "" ? "" : string.Join(' ', tagged), $"post_{Args.Id}_to");
        tagged = [.. to.Split(' ', StringSplitOptions.RemoveEmptyEntries).Select(int.Parse)];
        Follow(Rooms.OfPost(Args.Id), Look);
    }

    protected override void ShownAgain() => Look();

    protected override void Ended() => PutAside();

    /// <summary>Stops changing a comment, and stores the changed text, so that the manager can go on with it later.</summary>
    void PutAside()
    {
        if (changed == null) return;
        Game.Preferences.SetString(DraftOf(changed), View.Words.Text);
        TakeUpBegun();
    }

    void TakeUpBegun()
    {
        (View.Words.Text, tagged) = begun;
        changed = null;
    }

    static string DraftOf(ForumComment comment) => $"answer_change_{comment.Id}";

    void Look() => Load(View, ApiHelper.ForumViewActivity(Args.Id), answer =>
    {
        var older = Post.Comments.FindAll(comment => answer.PostData.HasMoreComments && comment.Id < answer.PostData.Comments[0].Id);
        // after a long break, comments may be missing between the known ones and these. The known ones are dropped then, and come back with the older ones
        bool hasAll = older.Count > 0 && Post.Comments.Exists(comment => comment.Id == answer.PostData.Comments[0].Id);
        if (hasAll)
        {
            answer.PostData.Comments.InsertRange(0, older);
            answer.PostData.HasMoreComments = Post.HasMoreComments;
        }
        bool hasAnswered = Post.Id != 0 && answer.PostData.Comments is [.., var newest]
            && newest.User.Id == Game.Manager.UserId && newest.Id > (Post.Comments.LastOrDefault()?.Id ?? 0);
        data = answer;
        Show();
        if (hasAnswered) View.ShowNewest();
        View.SharedLink.LeadTo($"{Post.Title}\n{Post.GetFormattedAnswer()}");
    }, refused: IsGone);

    /// <summary>Says that the post is gone. It can be removed while it is open, also because the manager has reported it.</summary>
    void IsGone(ResponseDataModel refusal) => View.Part.ShowInstead(refusal.GetErrorMessage(), new Button("Back") { Pressed = LeadBack });

    void Show()
    {
        View.Show(Post, data.BookmarkId != -1);
        ShowMode();
        View.TagButton.Offer(data.SubscribedUsers.Count > 0, "Nobody else follows this post yet.");
        View.BookmarkButton.Offer(Game.Manager.IsMember, "Become a Corvalant to use this feature!");
        // managers can't report their own posts, or those of the server
        View.ReportButton.Active = Post.User.TeamId > 0 && Post.User.Id != Game.Manager.UserId;
    }

    /// <summary>Changes the post or its comments, and reloads them.</summary>
    async Task<bool> Do(Address<ResponseDataModel> address, string done = "", string loading = "")
    {
        if (await Request(address, loading) is not { } answer) return false;
        if ((done == "" ? answer.Message : done) is { Length: > 0 } words) Game.Dialogs.ShowToast(words);
        Look();
        return true;
    }

    void Visit(User user)
    {
        if (user.TeamId > 0) Game.Go(new ToTeam(user.TeamId, "forum_page"));
    }

    async Task ShowLikers(Address<ForumPostLikeUsersData> address)
    {
        if (await Request(address, loading: "Loading Data...") is not { } answer) return;
        string title = answer.Likers.Count == 1 ? "1 manager likes it" : $"{answer.Likers.Count} managers like it";
        Show(new ManagersView(title, answer.Likers) { Open = Visit });
    }

    async Task Bookmark()
    {
        data.BookmarkId = await SwitchBookmark(Kind, Args.Id, data.BookmarkId);
        View.BookmarkButton.On = data.BookmarkId != -1;
    }

    /// <summary>Copies the post's title and address to the clipboard, and its ID, by which others can find it.</summary>
    void Share()
    {
        Game.Events.Log("FORUM_POST_SHARE_CLICKED");
        Game.Events.Log("FORUM_POST_SHARE_VIA_CLIPBOARD_CLICKED");
        Page.Screen!.Clipboard.Text = $"{Post.Title} by {Post.User.UserName}\nPost ID: {Post.Id}\n{Game.Server.LinkTo(Post.GetShareUrl)}".TrimEnd();
        Game.Dialogs.ShowToast("The post is on the clipboard. Paste it wherever you like!");
    }

    async Task Report(Address<ResponseDataModel> address, string what)
    {
        if (await Game.Dialogs.Confirms($"Report this {what}?", "Whoever runs this server will read it.", "Report", "Leave it", loses: true)) await Do(address);
    }

    /// <summary>Shows the menu for a comment.</summary>
    void Ask(ForumComment comment)
    {
        bool isOwn = comment.User.Id == Game.Manager.UserId;
        // the menu would be empty for a comment of the server, or one of the manager's own that can't be changed any more
        if ((isOwn || comment.User.TeamId < 1) && !comment.CanEditComment && comment.LikesCount == 0) return;
        var menu = Show(new CommentMenuView(comment, canAnswer: !isOwn && comment.User.TeamId > 0 && Post.CanCurrentUserComment, isOwn));
        menu.ClubButton.Pressed = Leaving(() => Visit(comment.User));
        menu.SharedButton.LeadTo(comment.GetFormattedAnswer());
        menu.AnswerButton.Pressed = Leaving(() => AnswerTo(comment));
        menu.ChangeButton.Pressed = Leaving(() => Change(comment));
        menu.LikersLink.Pressed = Leaving(() => Run(() => ShowLikers(ApiHelper.RenderCommentLikers(comment.Id))));
        menu.ReportLink.Pressed = Leaving(() => Run(() => Report(ApiHelper.ForumCommentReportForSpam(comment.Id), "answer")));

        Action Leaving(Action then) => () =>
        {
            menu.Leave();
            then();
        };
    }

    void AnswerTo(ForumComment comment)
    {
        PutAside();
        tagged = comment.User.Id > 0 ? [comment.User.Id] : [];
        WriteOn();
    }

    void Change(ForumComment comment)
    {
        PutAside();
        begun = (View.Words.Text, tagged);
        (changed, tagged) = (comment, comment.CommentTags.ConvertAll(user => user.Id));
        View.Words.Text = Game.Preferences.GetString(DraftOf(comment), comment.GetFormattedAnswer());
        WriteOn();
    }

    /// <summary>
    /// Stops changing a comment, and returns to the new one that the manager had begun. If none is being changed, the new comment loses its addressees.
    /// </summary>
    void WriteNew()
    {
        if (changed == null) tagged = [];
        else
        {
            Game.Preferences.DeleteKey(DraftOf(changed));
            TakeUpBegun();
        }
        WriteOn();
    }

    void WriteOn()
    {
        ShowMode();
        if (View.Mode != "") Page.Screen?.Focus.Set(View.Words);
    }

    IEnumerable<User> Known =>
        data.SubscribedUsers.Concat(Post.Comments.Concat(Post.PinnedComments).SelectMany(comment => comment.CommentTags.Prepend(comment.User)));

    void ShowMode()
    {
        string names = string.Join(", ", tagged.Select(id => Known.FirstOrDefault(user => user.Id == id)?.UserName).OfType<string>());
        View.Mode = changed != null ? names == "" ? "You change your answer" : $"You change your answer to {names}" : names == "" ? "" : $"To {names}";
    }

    void ChooseTagged()
    {
        // the comment may be addressed to managers who don't follow the post
        var others = Known.Where(user => tagged.Contains(user.Id)).Concat(data.SubscribedUsers).DistinctBy(user => user.Id);
        var popup = Show(new ManagersView("To whom?", [.. others]) { Chosen = tagged });
        Run(async () =>
        {
            await popup.Left();
            WriteOn();
        });
    }

    async Task Send()
    {
        if (IsMissing(View.Words, "Please enter some content in reply")) return;
        string words = View.Words.Text.Trim();
        var address = changed == null ? ApiHelper.CreateComment(words, Args.Id, tagged) : ApiHelper.SubmitEditComment(changed.Id, words, Args.Id, tagged);
        if (!await Do(address, loading: "Submitting....")) return;
        View.Words.Text = "";
        WriteNew();
    }

    async Task ShowOlder()
    {
        if (await Request(ApiHelper.LoadMoreComments(Args.Id, Post.Comments.Count)) is not { } answer) return;
        // the response begins with the newest comment, and may contain some that are already there
        Post.Comments.InsertRange(0, answer.Comments.ExceptBy(Post.Comments.Select(comment => comment.Id), comment => comment.Id).Reverse().ToList());
        Post.HasMoreComments = answer.HasMoreComments;
        Show();
    }
}
