namespace Vantrel.Game;

/// <summary>
/// A popup whose contents come from the server. Its title and its close button are visible immediately.
/// </summary>
public abstract class LoadedPopup(string title) : PopupView, ILoaded
{
    readonly Label subtitle = new("", TextStyles.Note) { Active = false };

    public LoadedPart Part => field ??= new(BuildContents());

    /// <summary>Whether the popup is only as tall as its contents.</summary>
    protected bool FitsContents { get; init; }

    /// <summary>A line under the title. Empty if there is none.</summary>
    protected string Subtitle
    {
        set
        {
            subtitle.Text = value;
            subtitle.Active = value != "";
        }
    }

    /// <summary>An additional part between the title and the close button.</summary>
    protected Node? HeaderExtra { get; init; }

    protected abstract Node BuildContents();

    protected override Node Build()
    {
        var heading = new Row
        {
            Grow = 1,
            Gap = Space.Medium,
            Children = [new Column { Grow = 1, Children = [new Label(title, TextStyles.Title), subtitle] }],
        };
        if (HeaderExtra != null)
            heading.Add(HeaderExtra);
        return new Sheet(heading, CloseButton, Part) { FitsContents = FitsContents };
    }
}
