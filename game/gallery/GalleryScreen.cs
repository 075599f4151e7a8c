namespace Vantrel.Game;

/// <summary>A gallery page for something that isn't a page of the game, such as a moment of a match, with sample data.</summary>
public abstract class GalleryScreen : View
{
    public Action Back { get; set; } = () => { };

    /// <summary>Plays the page's sounds. Null if there is no sound.</summary>
    public SoundPlayer? Sound { get; set; }

    /// <summary>Plays a sound by its name.</summary>
    protected void PlaySound(string sound) => Sound?.Play(sound);

    protected override void OnDestroy()
    {
        Sound?.Ambience.Stop();
        base.OnDestroy();
    }

    /// <summary>Creates the bar at the top of the page, with a back button.</summary>
    protected TopBar Bar(string title, string note)
    {
        var bar = new TopBar(title, note);
        bar.BackButton.Pressed = () => Back();
        return bar;
    }

    /// <summary>Shows a popup. When it is closed, the gallery page is left too.</summary>
    protected void ShowPopup(PopupView popup) => Run(async () =>
    {
        await Screen!.TopLayer.Add(popup).UntilClosed();
        Back();
    });
}
