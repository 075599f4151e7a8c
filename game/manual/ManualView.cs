namespace Vantrel.Game;

/// <summary>A page of the game manual: as long as its contents, or a way on where there are none.</summary>
public abstract class ManualView : PageView
{
    public readonly LoadingMark Loader = new() { Anchor = new(.5f, .42f), Active = false };

    protected readonly Column Content = new() { Gap = Space.Medium };

    readonly Node content, instead = new();

    protected ManualView()
    {
        Purses = [];
        content = Look.Page.Body(Look.Page.Long(Content));
        content.Active = false;
    }

    protected override Node Build() => new() { Children = [content, instead, Loader] };

    protected void ShowContent()
    {
        instead.DestroyChildren();
        content.Active = true;
    }

    public void ShowInstead(string words, string label, Action wayOn)
    {
        instead.DestroyChildren();
        instead.Add(new EmptyList(words, new Button(label) { Pressed = wayOn }) { Anchor = new(.5f, .42f) });
    }
}
