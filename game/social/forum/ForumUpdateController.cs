namespace Vantrel.Game;

/// <summary>Opens the editor for one of the manager's own posts.</summary>
[Page("ForumUpdatePage", "Edit your post", Icon.Forum)]
public sealed record ToForumUpdate(int ForumId = -1, int CategoryId = -1, string Title = "", string Content = "")
    : Route;

public sealed class ForumUpdateController : BaseController<ForumUpdateView, ToForumUpdate>
{
    /// <summary>The preference that stores unsaved changes, so that the manager can continue later.</summary>
    string DraftKey => $"forum_change_{Args.ForumId}";

    protected override void OnStart()
    {
        if (Args.ForumId < 1)
        {
            Game.Go(new ToForum(Args.CategoryId) { DontAddLastPageToStack = true });
            return;
        }
        var editor = View.Editor;
        editor.SubmitButton.Pressed = () => Run(Submit);
        editor.Author = Game.Manager;
        editor.PostChanged = post => Game.Preferences.SetString(DraftKey, post.EncodeToJson());
        Wire(View.HelpButton, new ToGameManualCategory(ManualTopic.Forum));
        Load(View, ApiHelper.GetPostEditOptions(Args.ForumId), data =>
        {
            editor.Topics = data.AllowedCategoryList.Categories;
            editor.Topic.Active = data.CanEditCategory;
            editor.PostTitle.Active = data.CanEditTitle;
            editor.Content.Active = data.CanEditContent;
            var draft = Json.TryFromJson<ForumPostForm>(Game.Preferences.GetString(DraftKey))
                ?? new()
                {
                    CategoryId = Args.CategoryId,
                    Title = Args.Title,
                    Content = Args.Content,
                };
            editor.Show(draft.CategoryId, data.CanEditTitle ? draft.Title : Args.Title, draft.Content);
        });
    }

    async Task Submit()
    {
        if (
            WarnIfEmpty(View.Editor.PostTitle, Refusals.TextMissing)
            || WarnIfEmpty(View.Editor.Content, Refusals.TextMissing)
        )
            return;
        var post = View.Editor.Post;
        post.Id = Args.ForumId;
        if (await Request(ApiHelper.UpdatePost(Args.ForumId, post), loading: "Updating the post...") is not { } answer)
            return;
        Game.Preferences.DeleteKey(DraftKey);
        Game.Dialogs.ShowToast(answer.Message is { Length: > 0 } words ? words : "Forum post updated successfully.");
        Game.Go(new ToForumPost(Args.ForumId) { DontAddLastPageToStack = true });
    }
}

public sealed class ForumUpdateView : LoadedView
{
    public readonly PostEditor Editor = new() { Grow = 1 };
    public readonly IconButton HelpButton = new(Icon.InformationVariant, 48);

    public ForumUpdateView()
    {
        Currencies = [];
        Editor.SubmitButton.Text = "Save";
        Editor.SubmitButton.Icon = Icon.Check;
        // keeps the keyboard focus out of these fields until the server has said which of them can be edited
        Editor.PostTitle.Active = Editor.Content.Active = false;
    }

    protected override Node BuildContents()
    {
        var heading = new Heading("Your note");
        heading.Add(HelpButton);
        return Page.Body(heading, Editor);
    }
}
