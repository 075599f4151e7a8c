namespace Vantrel.Game;

/// <summary>A manager changes a post of his.</summary>
[Page("ForumUpdatePage", "Change your post", Icon.Forum)]
public sealed record ToForumUpdate(int ForumId = -1, int CategoryId = -1, string Title = "", string Content = "") : Way;

public sealed class ForumUpdateController : BaseController<ForumUpdateView, ToForumUpdate>
{
    protected override void Start()
    {
        if (Given.ForumId < 1)
        {
            Game.Go(new ToForum(Given.CategoryId) { DontAddLastPageToStack = true });
            return;
        }
        var editor = View.Editor;
        editor.SubmitButton.Pressed = () => Run(Submit);
        editor.Author = Game.Manager;
        Wire(View.HelpButton, new ToGameManualCategory(ManualPart.Forum));
        Load(View, ApiHelper.ForumUpdateActivity(Given.ForumId), data =>
        {
            editor.Topics = data.AllowedCategoriesList.Categories;
            (editor.Topic.Active, editor.PostTitle.Active, editor.Content.Active) = (data.CanEditCategory, data.CanEditTitle, data.CanEditContent);
            editor.Show(Given.CategoryId, Given.Title, Given.Content);
        });
    }

    async Task Submit()
    {
        var post = View.Editor.Post;
        post.Id = Given.ForumId;
        if (await Request(ApiHelper.SubmitPost(Given.ForumId, post), loading: "Updating the Post...") == null) return;
        Game.Dialogs.ShowToast("Forum post updated successfully.");
        Game.Go(new ToForumPost(Given.ForumId) { DontAddLastPageToStack = true });
    }
}

public sealed class ForumUpdateView : LoadedView
{
    public readonly PostEditor Editor = new() { Grow = 1 };
    public readonly IconButton HelpButton = new(Icon.InformationVariant, 48);

    public ForumUpdateView()
    {
        (Title, Purses) = ("Change your post", []);
        (Editor.SubmitButton.Text, Editor.SubmitButton.Icon) = ("Save", Icon.Check);
    }

    protected override Node BuildContents()
    {
        var heading = new Heading("Your note");
        heading.Add(HelpButton);
        return Page.Body(heading, Editor);
    }
}
