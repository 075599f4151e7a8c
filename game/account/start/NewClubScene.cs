namespace Vantrel.Game;

/// <summary>
/// The base class of the scenes that present a new club. Each scene shows one part of the club, such as its money or
/// its players, in large letters over a picture. The animation starts once the scene has been built.
/// </summary>
abstract class NewClubScene : Node
{
    protected const float TitleTop = 136;

    protected static readonly TextStyle FigureStyle = new(FontFace.NumbersItalic, 118, Palette.Text);

    protected abstract void StartAnimation();

    /// <summary>
    /// Handles a tap, and returns whether the scene has responded to it. If not, the tap leads to the next scene.
    /// </summary>
    public virtual bool HandleTap() => false;

    protected override void OnStart() => Screen!.Defer(StartAnimation);

    protected static Column CreateContents(string title, params Node[] parts) =>
        new()
        {
            Gap = Space.Medium,
            Padding = new Inset(Space.Edge, TitleTop, Space.Edge, Space.Large),
            Children = [new Label(title, TextStyles.BigTitle.WithSize(54)) { Align = .5f, Shadow = true }, .. parts],
        };
}
