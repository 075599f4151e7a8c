using System.Runtime.InteropServices;

namespace Vantrel.Stage;

/// <summary>A cached picture of a part of the page, which is drawn once and then copied.</summary>
sealed class CachedPicture : IDisposable
{
    static readonly SKSamplingOptions exact = new(SKFilterMode.Nearest);
    static readonly SKSamplingOptions smooth = new(SKFilterMode.Linear);

    readonly float scale;
    SKImage image;
    SKPointI corner;

    /// <summary>The opaque part of the picture, if there is one.</summary>
    SKImage? opaqueImage;
    SKRectI opaqueArea;

    /// <summary>
    /// The last transformation, and the first frame that used it. If another frame uses it too, the result is cached in
    /// <see cref="transformedPicture"/>.
    /// </summary>
    (SKMatrix Matrix, int FirstFrame) lastTransform;
    CachedPicture? transformedPicture;

    /// <param name="image">The pixels. They belong to the cached picture, which disposes of them.</param>
    /// <param name="corner">The picture's corner relative to the corner of the part of the page that it shows, in
    /// pixels.</param>
    /// <param name="scale">Pixels per unit.</param>
    /// <param name="isReused">Whether the picture will be copied more than once, so that it is worth preparing for fast
    /// copies.</param>
    public CachedPicture(SKImage image, SKPointI corner, float scale, bool isReused)
    {
        this.image = image;
        this.corner = corner;
        this.scale = scale;
        if (isReused)
            PrepareForFastCopies();
    }

    /// <summary>
    /// Whether the picture is opaque. The last row and column of pixels may be translucent, where the picture ends in
    /// the middle of a pixel.
    /// </summary>
    public bool IsOpaque { get; private set; }

    void PrepareForFastCopies()
    {
        var fullSize = image.Info.Size;
        using (var pixels = image.PeekPixels())
        {
            // the pixels of a picture on the graphics card can't be read
            if (pixels is not { BytesPerPixel: sizeof(uint) })
                return;
            CutMargins(pixels);
        }
        ExtractOpaquePart();
        bool fillsPicture = opaqueArea.Width >= fullSize.Width - 1 && opaqueArea.Height >= fullSize.Height - 1;
        IsOpaque = opaqueImage != null && fillsPicture;
    }

    void CutMargins(SKPixmap pixels)
    {
        if (FindVisibleArea(pixels) is not { } visibleArea)
            return;
        using var uncutImage = image;
        image = uncutImage.Subset(visibleArea);
        corner.Offset(visibleArea.Location);
    }

    void ExtractOpaquePart()
    {
        using var pixels = image.PeekPixels();
        opaqueArea = FindOpaqueArea(new(pixels));
        if (opaqueArea.IsEmpty)
            return;
        using var opaquePixels = new SKPixmap(
            pixels.Info.WithSize(opaqueArea.Size).WithAlphaType(SKAlphaType.Opaque),
            pixels.GetPixels(opaqueArea.Left, opaqueArea.Top),
            pixels.RowBytes
        );
        opaqueImage = SKImage.FromPixels(opaquePixels);
    }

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
        using var paint = new SKPaint { Color = SKColors.White.WithOpacity(alpha) };
        canvas.DrawImage(image, 0, 0, exact, paint);
    }

    /// <summary>
    /// Draws the picture scaled or rotated. While the transformation stays the same, the result is cached.
    /// </summary>
    /// <param name="rough">Whether speed matters more than smooth edges.</param>
    public void DrawTransformed(SKCanvas canvas, float alpha, bool rough, int frame)
    {
        // from here on, the canvas's units are the picture's pixels
        canvas.Scale(1 / scale);
        if (canvas.QuickReject(SKRect.Create(corner.X, corner.Y, image.Width, image.Height)))
            return;

        UpdateTransformedPicture(canvas.TotalMatrix, rough, frame);
        if (transformedPicture != null)
        {
            canvas.ResetMatrix();
            transformedPicture.DrawUnscaled(canvas, alpha);
            return;
        }
        canvas.Translate(corner.X, corner.Y);
        DrawImage(canvas, alpha, rough);
    }

    /// <summary>
    /// Caches the transformed picture when a second frame needs the same transformation, and drops it when the
    /// transformation changes.
    /// </summary>
    void UpdateTransformedPicture(SKMatrix matrix, bool rough, int frame)
    {
        if (matrix != lastTransform.Matrix)
        {
            lastTransform = (matrix, frame);
            Drop(ref transformedPicture);
            return;
        }
        bool isSecondFrame = frame > lastTransform.FirstFrame;
        if (isSecondFrame && !rough)
            transformedPicture ??= RenderTransformed(matrix);
    }

    /// <summary>Draws the image with the canvas's current transformation.</summary>
    void DrawImage(SKCanvas canvas, float alpha, bool rough)
    {
        using var pixels = image.PeekPixels();
        var matrix = canvas.TotalMatrix;
        bool isRotated = matrix is not { SkewX: 0, SkewY: 0 };
        // if speed matters most and the picture isn't rotated, the library is faster: it just copies the nearest pixels
        bool isLibraryFaster = rough && !isRotated;
        if (!isLibraryFaster && BilinearScaler.CanDraw(pixels, matrix))
        {
            BilinearScaler.Draw(canvas, pixels, opaqueArea, alpha);
            return;
        }
        using var paint = new SKPaint { Color = SKColors.White.WithOpacity(alpha) };
        canvas.DrawImage(image, 0, 0, rough ? exact : smooth, paint);
    }

    /// <summary>
    /// Renders the transformed picture, so that it can be copied pixel by pixel. Returns null if transforming it each
    /// time costs less.
    /// </summary>
    CachedPicture? RenderTransformed(SKMatrix matrix)
    {
        const float MaxGrowth = 2;
        var exactArea = matrix.MapRect(SKRect.Create(corner.X, corner.Y, image.Width, image.Height));
        bool isMuchLarger = exactArea.Width * exactArea.Height > MaxGrowth * image.Width * image.Height;
        if (image.IsTextureBacked || isMuchLarger)
            return null;

        var area = SKRectI.Ceiling(exactArea, outwards: true);
        using var surface = SKSurface.Create(new SKImageInfo(area.Width, area.Height));
        surface.Canvas.Translate(-area.Left, -area.Top);
        surface.Canvas.Concat(matrix);
        surface.Canvas.DrawImage(image, corner.X, corner.Y, smooth);
        return new(surface.Snapshot(), area.Location, scale: 1, isReused: true);
    }

    public static void Drop(ref CachedPicture? picture)
    {
        picture?.Dispose();
        picture = null;
    }

    public void Dispose()
    {
        Drop(ref transformedPicture);
        opaqueImage?.Dispose();
        image.Dispose();
    }

    /// <summary>
    /// The part of the picture that isn't transparent; null if the margins are too small to be worth cutting off.
    /// </summary>
    public static SKRectI? FindVisibleArea(SKPixmap picture)
    {
        const float MaxVisibleFraction = .8f;
        var visibleArea = FindVisibleArea(new Pixels(picture));
        bool hasLargeMargins =
            visibleArea.Width * visibleArea.Height < MaxVisibleFraction * picture.Width * picture.Height;
        return hasLargeMargins ? visibleArea : null;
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

        while (top < bottom && !pixels[top].ContainsAnyExcept(Transparent))
            top++;
        if (top == bottom)
            return new(0, 0, 1, 1);
        while (!pixels[bottom - 1].ContainsAnyExcept(Transparent))
            bottom--;

        for (int y = top; y < bottom; y++)
        {
            // looks only outside the columns that are known to be visible
            var row = pixels[y];
            int firstVisible = row[..left].IndexOfAnyExcept(Transparent);
            if (firstVisible >= 0)
                left = firstVisible;
            int lastVisible = row[right..].LastIndexOfAnyExcept(Transparent);
            if (lastVisible >= 0)
                right += lastVisible + 1;
        }
        return new(left, top, right, bottom);
    }

    /// <summary>
    /// Finds an opaque area: the opaque part of the middle row, extended up and down as far as it stays opaque.
    /// </summary>
    static SKRectI FindOpaqueArea(Pixels pixels)
    {
        int middleY = pixels.Height / 2;
        var middleRow = pixels[middleY];
        int left = pixels.Width / 2;
        int right = left;
        while (left > 0 && IsOpaquePixel(middleRow[left - 1]))
            left--;
        while (right < pixels.Width && IsOpaquePixel(middleRow[right]))
            right++;
        if (left == right)
            return default;

        int top = middleY;
        int bottom = middleY + 1;
        while (top > 0 && IsOpaqueRow(pixels[top - 1]))
            top--;
        while (bottom < pixels.Height && IsOpaqueRow(pixels[bottom]))
            bottom++;
        return new(left, top, right, bottom);

        bool IsOpaqueRow(ReadOnlySpan<uint> row) =>
            !row[left..right].ContainsAnyExceptInRange(OpaqueBlack, uint.MaxValue);
    }

    /// <summary>The rows of a picture whose pixels take four bytes each.</summary>
    readonly ref struct Pixels(SKPixmap picture)
    {
        readonly ReadOnlySpan<uint> allPixels = MemoryMarshal.Cast<byte, uint>(picture.GetPixelSpan());
        readonly int rowLength = picture.RowBytes / sizeof(uint);

        public int Width { get; } = picture.Width;
        public int Height { get; } = picture.Height;

        public ReadOnlySpan<uint> this[int y] => allPixels.Slice(y * rowLength, Width);
    }

    const uint Transparent = 0;
    const uint OpaqueBlack = 0xFF000000;

    static bool IsOpaquePixel(uint pixel) => pixel >= OpaqueBlack;
}
