namespace Vantrel.Look;

/// <summary>Makes all that lies in it one thing to press: a row of a list, a panel.</summary>
public class Touchable : Pressable
{
    public float Corner { get; init; } = Space.SmallCorner;

    protected override void DrawOver(SKCanvas canvas)
    {
        if (Enabled && (Hovered || Held)) canvas.Box(Box, Corner, SKColors.White.Faint(Held ? .1f : .05f));
        if (Marked) canvas.Outline(Box.Grown(2), Corner + 2, SKColors.White, 3);
    }
}
