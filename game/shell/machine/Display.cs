namespace Vantrel.Game;

/// <summary>The display settings of this machine. A lower resolution and fewer animations keep the game smooth on a slow one.</summary>
public sealed class Display(GameManager game)
{
    public const float Coarsest = .5f;
    const string Quality = "selected_graphic_quality", Calm = "calm_pages", Classic = "classic_pages";

    /// <summary>The resolution, from <see cref="Coarsest"/> to 1 for all pixels of the window.</summary>
    public float Sharpness
    {
        get => Math.Clamp(game.Preferences.GetFloat(Quality, 1), Coarsest, 1);
        set
        {
            game.Preferences.SetFloat(Quality, value);
            Apply();
        }
    }

    /// <summary>Whether purely decorative animations are enabled.</summary>
    public bool IsLively
    {
        get => game.Preferences.GetInt(Calm) == 0;
        set
        {
            game.Preferences.SetInt(Calm, value ? 0 : 1);
            Apply();
        }
    }

    /// <summary>
    /// Whether the manager has chosen the classic pages. Pages that are already open don't change: see
    /// <see cref="GameManager.FrameAnew"/>.
    /// </summary>
    public bool IsClassic
    {
        get => game.Preferences.GetInt(Classic) == 1;
        set => game.Preferences.SetInt(Classic, value ? 1 : 0);
    }

    internal void Apply()
    {
        game.Screen!.IsCalm = !IsLively;
        game.Device.SetSharpness(Sharpness);
    }
}
