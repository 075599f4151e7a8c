namespace Vantrel.Game;

/// <summary>
/// The display settings of this machine. A lower resolution and fewer animations keep the game smooth on slow machines.
/// </summary>
public sealed class Display(GameManager game)
{
    public const float MinRenderScale = .5f;
    const string RenderScaleKey = "selected_graphic_quality";
    const string CalmKey = "calm_pages";
    const string ClassicKey = "classic_pages";

    /// <summary>
    /// The resolution, from <see cref="MinRenderScale"/> to 1, which is the full resolution of the window.
    /// </summary>
    public float RenderScale
    {
        get => Math.Clamp(game.Preferences.GetFloat(RenderScaleKey, 1), MinRenderScale, 1);
        set
        {
            game.Preferences.SetFloat(RenderScaleKey, value);
            Apply();
        }
    }

    /// <summary>Whether purely decorative animations are enabled.</summary>
    public bool HasAnimations
    {
        get => game.Preferences.GetInt(CalmKey) == 0;
        set
        {
            game.Preferences.SetInt(CalmKey, value ? 0 : 1);
            Apply();
        }
    }

    /// <summary>
    /// Whether the manager has chosen the classic pages. Pages that are already open don't change: see
    /// <see cref="GameManager.RecreateFrame"/>.
    /// </summary>
    public bool IsClassic
    {
        get => game.Preferences.GetInt(ClassicKey) == 1;
        set => game.Preferences.SetInt(ClassicKey, value ? 1 : 0);
    }

    internal void Apply()
    {
        game.Screen!.ReducesMotion = !HasAnimations;
        game.Device.SetRenderScale(RenderScale);
    }
}
