using System.Runtime.InteropServices;

namespace Vantrel.Stage;

/// <summary>A cached picture of a part of the page, which is drawn once and then copied.</summary>
sealed class CachedPicture : IDisposable
{
    static readonly SKSamplingOptions exact = new(SKFilterMode.Nearest);
    static readonly SKSamplingOptions smooth = new(SKFilterMode.Linear);

    readonly SKImage image;
    readonly SKImage? opaqueImage;
    readonly SKRectI opaqueArea;
    readonly SKPointI corner;
    readonly float scale;

    /// <summary>
    /// The last transformation, and the first frame that used it. If another frame uses it too, the result is cached in
    /// <see cref="transformed"/>.
    /// </summary>
    (SKMatrix Place, int Since) lastTransform;
    CachedPicture? transformed;

    /// <param name="corner">The picture's corner relative to the corner of the part of the page that it shows, in
    /// pixels.</param>
    /// <param name="scale">Pixels per unit.</param>
    /// <param name="lasts">Whether the picture will be copied more than once, so that it is worth preparing for fast
    /// copies.</param>
    public CachedPicture(SKSurface surface, SKPointI corner, float scale, bool lasts)
    {
        image = surface.Snapshot();
        this.corner = corner;
        this.scale = scale;
        if (!lasts)
            return;
        var whole = image.Info.Rect;
        using (var all = image.PeekPixels())
        {
            if (all == null || all.BytesPerPixel != sizeof(uint))
                return;
            if (FindVisibleArea(all) is { } used)
            {
                using var uncut = image;
                image = uncut.Subset(used);
                this.corner.Offset(used.Location);
            }
        }
        using var pixels = image.PeekPixels();
        opaqueArea = FindOpaqueArea(new(pixels));
        if (opaqueArea.IsEmpty)
            return;
        IsOpaque = opaqueArea.Width >= whole.Width - 1 && opaqueArea.Height >= whole.Height - 1;
        using var part = new SKPixmap(
            pixels.Info.WithSize(opaqueArea.Size).WithAlphaType(SKAlphaType.Opaque),
            pixels.GetPixels(opaqueArea.Left, opaqueArea.Top),
            pixels.RowBytes
        );
        opaqueImage = SKImage.FromPixels(part);
    }

    /// <summary>
    /// Whether the picture is opaque. The last row and column of pixels may be translucent, where the picture ends in
    /// the middle of a pixel.
    /// </summary>
    public bool IsOpaque { get; }

    /// <summary>
    /// Draws the picture pixel by pixel. Its opaque part is copied without blending, which is much faster.
    /// </summary>
    public void DrawUnscaled(SKCanvas canvas, float alpha)
    {
        var matrix = canvas.TotalMatrix;
        canvas.SetMatrix(SKMatrix.CreateTranslation(matrix.TransX + corner.X, matrix.TransY + corner.Y));
        if (alpha == 1 && opaqueImage != null)
        {
            canvas.DrawImage(opaqueImage, opaqueArea.Left, opaqueArea.Top, exact);
            canvas.ClipRect(opaqueArea, SKClipOperation.Difference);
        }
        using var paint = new SKPaint { Color = SKColors.White.Opacity(alpha) };
        canvas.DrawImage(image, 0, 0, exact, paint);
    }

    /// <summary>
    /// Draws the picture scaled or rotated. While the transformation stays the same, the result is cached.
    /// </summary>
    /// <param name="rough">Whether speed matters more than smooth edges.</param>
    public void DrawTransformed(SKCanvas canvas, float alpha, bool rough, int frame)
    {
        canvas.Scale(1 / scale);
        if (canvas.QuickReject(SKRect.Create(corner.X, corner.Y, image.Width, image.Height)))
            return;
        var matrix = canvas.TotalMatrix;
        if (matrix != lastTransform.Place)
        {
            lastTransform = (matrix, frame);
            Drop(ref transformed);
        }
        else if (frame > lastTransform.Since && !rough)
            transformed ??= Fit(matrix);
        if (transformed != null)
        {
            canvas.ResetMatrix();
            transformed.DrawUnscaled(canvas, alpha);
            return;
        }
        canvas.Translate(corner.X, corner.Y);
        using var pixels = image.PeekPixels();
        // if speed matters most and the picture isn't rotated, the library is faster: it just copies the nearest pixels
        if (BilinearScaler.CanDraw(pixels, matrix) && !(rough && matrix is { SkewX: 0, SkewY: 0 }))
        {
            BilinearScaler.Draw(canvas, pixels, opaqueArea, alpha);
            return;
        }
        using var paint = new SKPaint { Color = SKColors.White.Opacity(alpha) };
        canvas.DrawImage(image, 0, 0, rough ? exact : smooth, paint);
    }

    /// <summary>
    /// Renders the transformed picture, so that it can be copied pixel by pixel. Returns null if transforming it each
    /// time costs less.
    /// </summary>
    CachedPicture? Fit(SKMatrix matrix)
    {
        const float MaxGrowth = 2;
        var covered = matrix.MapRect(SKRect.Create(corner.X, corner.Y, image.Width, image.Height));
        if (image.IsTextureBacked || covered.Width * covered.Height > MaxGrowth * image.Width * image.Height)
            return null;
        var area = SKRectI.Ceiling(covered, outwards: true);
        using var surface = SKSurface.Create(new SKImageInfo(area.Width, area.Height));
        surface.Canvas.Translate(-area.Left, -area.Top);
        surface.Canvas.Concat(matrix);
        surface.Canvas.DrawImage(image, corner.X, corner.Y, smooth);
        return new(surface, area.Location, 1, lasts: true);
    }

    public static void Drop(ref CachedPicture? picture)
    {
        picture?.Dispose();
        picture = null;
    }

    public void Dispose()
    {
        Drop(ref transformed);
        opaqueImage?.Dispose();
        image.Dispose();
    }

    /// <summary>
    /// The part of the picture that isn't transparent; null if the margins are too small to be worth cutting off.
    /// </summary>
    public static SKRectI? FindVisibleArea(SKPixmap picture)
    {
        const float Worthwhile = .8f;
        var used = FindVisibleArea(new Pixels(picture));
        return used.Width * used.Height < Worthwhile * picture.Width * picture.Height ? used : null;
    }

    /// <summary>
    /// Finds the smallest area that contains all visible pixels. Returns a single pixel if the whole picture is
    /// transparent.
    /// </summary>
    static SKRectI FindVisibleArea(Pixels pixels)
    {
        int top = 0;
        int bottom = pixels.Height;
        int left = pixels.Width;
        int right = 0;
        while (top < bottom && !pixels[top].ContainsAnyExcept(0u))
            top++;
        if (top == bottom)
            return new(0, 0, 1, 1);
        while (!pixels[bottom - 1].ContainsAnyExcept(0u))
            bottom--;
        for (int y = top; y < bottom; y++)
        {
            var row = pixels[y];
            if (row[..left].IndexOfAnyExcept(0u) is >= 0 and var first)
                left = first;
            if (row[right..].LastIndexOfAnyExcept(0u) is >= 0 and var last)
                right += last + 1;
        }
        return new(left, top, right, bottom);
    }

    /// <summary>
    /// Finds an opaque area: the opaque part of the middle row, extended up and down as far as it stays opaque.
    /// </summary>
    static SKRectI FindOpaqueArea(Pixels pixels)
    {
        int middle = pixels.Height / 2;
        int left = pixels.Width / 2;
        int right = left;
        var row = pixels[middle];
        while (left > 0 && IsOpaquePixel(row[left - 1]))
            left--;
        while (right < pixels.Width && IsOpaquePixel(row[right]))
            right++;
        if (left == right)
            return default;
        int top = middle;
        int bottom = middle + 1;
        while (top > 0 && IsSolidRow(pixels[top - 1]))
            top--;
        while (bottom < pixels.Height && IsSolidRow(pixels[bottom]))
            bottom++;
        return new(left, top, right, bottom);

        bool IsSolidRow(ReadOnlySpan<uint> row) =>
            !row[left..right].ContainsAnyExceptInRange(OpaqueBlack, uint.MaxValue);
    }

    readonly ref struct Pixels(SKPixmap map)
    {
        readonly ReadOnlySpan<uint> all = MemoryMarshal.Cast<byte, uint>(map.GetPixelSpan());
        readonly int pitch = map.RowBytes / sizeof(uint);

        public int Width { get; } = map.Width;
        public int Height { get; } = map.Height;

        public ReadOnlySpan<uint> this[int y] => all.Slice(y * pitch, Width);
    }

    const uint OpaqueBlack = 0xFF000000;

    static bool IsOpaquePixel(uint pixel) => pixel >= OpaqueBlack;
}
