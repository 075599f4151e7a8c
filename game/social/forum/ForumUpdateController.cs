/*
 * Lets a manager change an existing forum post and save it to the server. The controller wires the
 * editor, then loads the edit options, which decide what can be changed, and fills the fields from
 * a stored draft or else from the route's arguments. Changes are written to a preference keyed by
 * the post's ID; a successful save deletes it and opens the post.
 */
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
        // The route's default ID is -1, so without a real post the manager goes to the forum list,
        // and nothing is wired or loaded.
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
        Load(View, ApiHelper.GetPostEditOptions(Args.ForumId), ShowEditor);
    }

    /// <summary>Shows the post with the manager's unsaved changes, if there are any.</summary>
    void ShowEditor(ForumUpdatePageData data)
    {
        var editor = View.Editor;
        editor.Topics = data.AllowedCategoryList.Categories;
        editor.Topic.Active = data.CanEditCategory;
        editor.PostTitle.Active = data.CanEditTitle;
        editor.Content.Active = data.CanEditContent;
        // Without a draft, this is null and the fields below fall back to the route's values.
        var draft = Json.TryFromJson<ForumPostForm>(Game.Preferences.GetString(DraftKey));
        int topicId = draft?.CategoryId ?? Args.CategoryId;
        // A stored title counts only while the server allows title changes: with draft title "B"
        // and route title "A", a locked field shows "A".
        string title = draft != null && data.CanEditTitle ? draft.Title : Args.Title;
        editor.Show(topicId, title, draft?.Content ?? Args.Content);
    }

    async Task Submit()
    {
        var editor = View.Editor;
        // Stops at the first empty field, so empty content is reported only once the title is
        // filled in.
        if (WarnIfEmpty(editor.PostTitle, Refusals.TextMissing) || WarnIfEmpty(editor.Content, Refusals.TextMissing))
            return;
        var post = editor.Post;
        post.Id = Args.ForumId;
        if (await Request(ApiHelper.UpdatePost(Args.ForumId, post), loading: "Updating the post...") is not { } answer)
            return;
        // Reached only after the request succeeded; a failed one returns earlier and keeps the
        // draft for another try.
        Game.Preferences.DeleteKey(DraftKey);
        string? message = answer.Message;
        Game.Dialogs.ShowToast(string.IsNullOrEmpty(message) ? "Forum post updated successfully." : message);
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
        Editor.PostTitle.Active = false;
        Editor.Content.Active = false;
    }

    protected override Node BuildContents()
    {
        var heading = new Heading("Your note");
        heading.Add(HelpButton);
        return Page.Body(heading, Editor);
    }
}
