namespace Vantrel.Game;

/// <summary>The base class for gallery pages that can return to the index by themselves, or that play sounds.</summary>
public abstract class GalleryScreen : View
{
    public Action Back { get; set; } = () => { };

    /// <summary>Plays the page's sounds. Null if there is no sound.</summary>
    public SoundPlayer? Sound { get; set; }

    protected void PlaySound(string sound) => Sound?.Play(sound);

    protected override void OnDestroy()
    {
        Sound?.Ambience.Stop();
        base.OnDestroy();
    }

    /// <summary>Creates the bar at the top of the page, with a back button.</summary>
    protected TopBar CreateBar(string title, string note)
    {
        var bar = new TopBar(title, note);
        bar.BackButton.Pressed = () => Back();
        return bar;
    }

    /// <summary>Shows a popup. Closing it also leaves the gallery page.</summary>
    protected void ShowPopup(PopupView popup) =>
        Run(async () =>
        {
            await Screen!.TopLayer.Add(popup).UntilClosed();
            Back();
        });
}
