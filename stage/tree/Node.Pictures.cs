namespace Vantrel.Stage;

/// <summary>Pictures kept of nodes, so that what rests isn't drawn again and again.</summary>
public partial class Node
{
    const float LargestKept = 2 * Screen.PageWidth * Screen.PageHeight;

    /// <summary>The node with all in it, and the node without its children.</summary>
    Picture? whole, alone;

    int changedIn, stirredIn;

    /// <summary>
    /// The node and all in it is kept as a picture while it rests. For panels, cards, rows and grounds: whatever
    /// costs more to draw than to copy.
    /// </summary>
    public bool Kept { get; init; }

    /// <summary>The node itself looks different from the next frame on.</summary>
    void Change()
    {
        DropPictures();
        changedIn = (Screen?.Frame ?? 0) + 1;
    }

    /// <summary>Something in the node looks different from that frame on.</summary>
    void Stir(int frame)
    {
        Drop(ref whole);
        stirredIn = frame;
    }

    void DrawKept(SKCanvas canvas, Screen screen)
    {
        // Whole device pixels keep a resting picture sharp, and make copying it cheap.
        var matrix = canvas.TotalMatrix;
        bool upright = matrix.ScaleX == screen.PixelScale && matrix.ScaleY == screen.PixelScale && matrix.SkewX == 0;
        if (upright) canvas.SetMatrix(matrix with { TransX = MathF.Round(matrix.TransX), TransY = MathF.Round(matrix.TransY) });

        // What changes now may change again in the next frame: a picture of it would be made in vain.
        bool changes = changedIn == screen.Frame, stirs = stirredIn == screen.Frame;
        if (!changes && !stirs || Alpha < 1) Paste(canvas, whole ??= MakePicture(screen, DrawAll), upright);
        else if (changes || children.Count == 0) DrawAll(canvas);
        else
        {
            Paste(canvas, alone ??= MakePicture(screen, Draw), upright);
            DrawInside(canvas);
        }
    }

    Picture MakePicture(Screen screen, Action<SKCanvas> draw)
    {
        float scale = screen.PixelScale, margin = MathF.Ceiling(Bleed * scale);
        using var surface = screen.NewSurface(new((int)(MathF.Ceiling(W * scale) + 2 * margin), (int)(MathF.Ceiling(H * scale) + 2 * margin)));
        surface.Canvas.Translate(margin, margin);
        surface.Canvas.Scale(scale);
        draw(surface.Canvas);
        return new(surface, (int)margin, scale);
    }

    void Paste(SKCanvas canvas, Picture picture, bool upright)
    {
        canvas.Save();
        if (upright) picture.Copy(canvas, Math.Min(1, Alpha));
        else picture.Stretch(canvas, Math.Min(1, Alpha));
        canvas.Restore();
    }

    /// <summary>Whether the lowest thing in the node covers all that lies below. It isn't known before that is kept as a picture.</summary>
    internal bool HidesGround
    {
        get
        {
            var lowest = this;
            while (lowest.Alpha == 1 && lowest.children.Find(child => child.Active) is { } child) lowest = child;
            return lowest is { Alpha: 1, whole.Opaque: true } && lowest.World.MapRect(lowest.Box).Contains(Box);
        }
    }

    internal void DropPictures()
    {
        Drop(ref whole);
        Drop(ref alone);
    }

    static void Drop(ref Picture? picture)
    {
        picture?.Dispose();
        picture = null;
    }
}
