namespace Vantrel.Game;

/// <summary>The face of a player on the bench, which can be dragged to a place in the photo.</summary>
public sealed class BenchPlayer : Draggable
{
    readonly PlayerPicture picture = new() { Width = 62, Height = 66 };

    public BenchPlayer() => Add(picture);

    /// <summary>False, because the card around the face takes the keyboard focus.</summary>
    public override bool Focusable => false;

    public Player? Player { get; private set; }

    public void Show(Player player)
    {
        Player = player;
        picture.Show(player);
    }
}

/// <summary>
/// A place in the photo on which a face can be dropped. It is outlined while a face is being dragged.
/// </summary>
sealed class PhotoDropArea : DropArea
{
    public PhotoDropArea()
    {
        IgnoresInput = true;
        Bleed = Space.Medium;
    }

    protected override void Draw(SKCanvas canvas)
    {
        if (ExpectedItem == null)
            return;
        if (HoveringItem == null)
        {
            canvas.DrawOutline(Bounds.Grown(-4), Space.SmallCorner, SKColors.White.WithOpacity(.4f));
            return;
        }
        canvas.DrawOutline(Bounds.Grown(2), Space.SmallCorner, Palette.Lime, 5);
        canvas.DrawBox(Bounds.Grown(2), Space.SmallCorner, Palette.Lime.WithOpacity(.2f));
    }
}
