namespace Vantrel.Game;

/// <summary>A page in the frame whose contents come from the server. It tells that they are coming, or why there are none.</summary>
public abstract class LoadedView : PageView
{
    static readonly SKPoint middle = new(.5f, .42f);

    public readonly LoadingMark Loader = new() { Anchor = middle, Active = false };

    readonly Node contents = new() { Active = false }, instead = new();

    protected abstract Node BuildContents();

    protected sealed override Node Build()
    {
        contents.Add(BuildContents());
        return new() { Children = [contents, instead, Loader] };
    }

    protected void ShowContents()
    {
        instead.DestroyChildren();
        contents.Active = true;
    }

    /// <summary>Says why there is nothing to be seen, and shows the way on.</summary>
    public void ShowInstead(string words, Button wayOn)
    {
        contents.Active = false;
        instead.DestroyChildren();
        instead.Add(new EmptyList(words, wayOn) { Anchor = middle });
    }
}
