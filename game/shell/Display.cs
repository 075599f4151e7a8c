namespace Vantrel.Game;

/// <summary>How sharp and how lively the game is drawn on this machine. With less of both, a slow one stays smooth.</summary>
public sealed class Display(GameManager game)
{
    public const float Coarsest = .5f;
    const string Quality = "selected_graphic_quality", Calm = "calm_pages";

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

    internal void Apply()
    {
        game.Screen!.IsCalm = !IsLively;
        game.Device.SetSharpness(Sharpness);
    }
}
