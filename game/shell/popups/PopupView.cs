namespace Vantrel.Game;

/// <summary>The game's popups: a box on a shade of its night.</summary>
public abstract class PopupView : Popup
{
    protected PopupView() => Shade = Palette.Night.Faint(.8f);
}
