namespace Vantrel.Game;

/// <summary>A popup whose contents come from the server. What it is about and the way out are there at once.</summary>
public abstract class LoadedPopup(string title) : PopupView, ILoaded
{
    public LoadedPart Part => field ??= new(BuildContents());

    /// <summary>It is only as high as its contents.</summary>
    protected bool Low { get; init; }

    protected abstract Node BuildContents();

    protected override Node Build() => new Sheet(title, CloseButton, Part) { Low = Low };
}
