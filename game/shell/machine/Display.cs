namespace Vantrel.Game;

/// <summary>How the game looks on this machine. Drawn less sharp and less lively, it stays smooth on a slow one.</summary>
public sealed class Display(GameManager game)
{
    public const float Coarsest = .5f;
    const string Quality = "selected_graphic_quality", Calm = "calm_pages", Classic = "classic_pages";

    /// <summary>From <see cref="Coarsest"/> to 1.</summary>
    public float Sharpness
    {
        get => Math.Clamp(game.Preferences.GetFloat(Quality, 1), Coarsest, 1);
        set
        {
            game.Preferences.SetFloat(Quality, value);
            Apply();
        }
    }

    /// <summary>Whether things move only to enliven a page.</summary>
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
    /// Whether the manager wants the earlier generation of pages. Pages that are open stay as they are: see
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
