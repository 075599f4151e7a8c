using System.Runtime.InteropServices;

namespace Vantrel.Stage;

/// <summary>A part of the page that was drawn once, and is copied from then on.</summary>
sealed class Picture : IDisposable
{
    static readonly SKSamplingOptions exact = new(SKFilterMode.Nearest), smooth = new(SKFilterMode.Linear);

    readonly SKImage image;
    readonly SKImage? solid;
    readonly SKRectI solidArea;
    readonly int margin;
    readonly float scale;

    /// <param name="margin">How many pixels lie left of and above the part's own corner.</param>
    /// <param name="scale">Pixels a unit.</param>
    public Picture(SKSurface surface, int margin, float scale)
    {
        (image, this.margin, this.scale) = (surface.Snapshot(), margin, scale);
        using var pixels = image.PeekPixels();
        if (pixels == null || pixels.BytesPerPixel != sizeof(uint)) return;
        solidArea = FindSolid(pixels);
        if (solidArea.IsEmpty) return;
        using var part = new SKPixmap(pixels.Info.WithSize(solidArea.Size).WithAlphaType(SKAlphaType.Opaque), pixels.GetPixels(solidArea.Left, solidArea.Top), pixels.RowBytes);
        solid = SKImage.FromPixels(part);
    }

    /// <summary>Nothing shines through it, but for a last pixel that it may share with what is next to it.</summary>
    public bool Opaque => solidArea.Width >= image.Width - 1 && solidArea.Height >= image.Height - 1;

    /// <summary>Draws it pixel by pixel. Where nothing shines through it is a plain copy, which is much faster than blending.</summary>
    public void Copy(SKCanvas canvas, float alpha)
    {
        var place = canvas.TotalMatrix;
        canvas.SetMatrix(SKMatrix.CreateTranslation(place.TransX - margin, place.TransY - margin));
        if (alpha == 1 && solid != null)
        {
            canvas.DrawImage(solid, solidArea.Left, solidArea.Top, exact);
            canvas.ClipRect(solidArea, SKClipOperation.Difference);
        }
        using var paint = new SKPaint { Color = SKColors.White.Faint(alpha) };
        canvas.DrawImage(image, 0, 0, exact, paint);
    }

    /// <summary>Draws it where the part isn't upright or has another size.</summary>
    public void Stretch(SKCanvas canvas, float alpha)
    {
        using var paint = new SKPaint { Color = SKColors.White.Faint(alpha) };
        canvas.Scale(1 / scale);
        canvas.DrawImage(image, -margin, -margin, smooth, paint);
    }

    public void Dispose()
    {
        solid?.Dispose();
        image.Dispose();
    }

    /// <summary>Grows an area from the middle row up and down, for as long as nothing shines through it.</summary>
    static SKRectI FindSolid(SKPixmap pixels)
    {
        int middle = pixels.Height / 2, left = pixels.Width / 2, right = left;
        var row = Row(middle);
        while (left > 0 && IsSolid(row[left - 1])) left--;
        while (right < pixels.Width && IsSolid(row[right])) right++;
        if (left == right) return default;
        int top = middle, bottom = middle + 1;
        while (top > 0 && IsSolidRow(top - 1)) top--;
        while (bottom < pixels.Height && IsSolidRow(bottom)) bottom++;
        return new(left, top, right, bottom);

        ReadOnlySpan<uint> Row(int y) => MemoryMarshal.Cast<byte, uint>(pixels.GetPixelSpan().Slice(y * pixels.RowBytes, pixels.Width * sizeof(uint)));
        bool IsSolidRow(int y) => !Row(y)[left..right].ContainsAnyExceptInRange(Solid, uint.MaxValue);
    }

    const uint Solid = 0xFF000000;

    static bool IsSolid(uint pixel) => pixel >= Solid;
}
