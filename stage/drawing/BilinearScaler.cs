using System.Buffers;
using System.Diagnostics.CodeAnalysis;
using System.Runtime.CompilerServices;
using System.Runtime.Intrinsics;

namespace Vantrel.Stage;

/// <summary>
/// Draws pictures scaled or rotated, blending neighbouring pixels. The drawing library can do this too, but is up to
/// three times slower: this class blends all colour channels of a pixel at once, as integers. The loops are fully
/// optimized from the first call, so that even the first frame is fast.
/// </summary>
static unsafe class BilinearScaler
{
    /// <summary>
    /// Positions in the picture are fixed-point numbers with <see cref="FractionBits"/> fractional bits. The highest
    /// <see cref="WeightBits"/> of these bits give the weight of the next pixel.
    /// </summary>
    const int FractionBits = 16;
    const int WeightBits = 7;
    const int Pixel = 1 << FractionBits;

    /// <summary>
    /// The number of pixels that are computed before they are drawn: few enough to still be in the processor's cache.
    /// </summary>
    const int PixelsPerBand = 1 << 15;

    /// <summary>
    /// Whether this class can draw the picture, and does so faster than the library. The pixels must be in main memory,
    /// the picture must be at least two pixels wide and high but not too large for the fixed-point numbers, and the
    /// transformation must have no perspective.
    /// </summary>
    public static bool CanDraw([NotNullWhen(true)] SKPixmap? picture, SKMatrix matrix)
    {
        const int MaxSize = 1 << 14;
        return Vector128.IsHardwareAccelerated
            && picture is { Width: > 1 and < MaxSize, Height: > 1 and < MaxSize, BytesPerPixel: sizeof(uint) }
            && matrix is { Persp0: 0, Persp1: 0 };
    }

    /// <summary>
    /// Draws a picture, faster than the library would. Each pixel of the canvas is traced back to its position in the
    /// picture with the inverse of the canvas's transformation.
    /// </summary>
    /// <param name="canvas">A canvas in main memory, transformed so that its units are the pixels of the
    /// picture.</param>
    /// <param name="opaqueArea">The opaque part of the picture.</param>
    public static void Draw(SKCanvas canvas, SKPixmap picture, SKRectI opaqueArea, float alpha)
    {
        var matrix = canvas.TotalMatrix;
        var visibleArea = SKRect.Intersect(matrix.MapRect(picture.Rect), canvas.DeviceClipBounds);
        // in pixels of the canvas
        var area = SKRectI.Ceiling(visibleArea, outwards: true);
        if (area.Width <= 0 || area.Height <= 0 || !matrix.TryInvert(out var inverse))
            return;

        bool isOpaque = ((SKRect)opaqueArea).Contains(inverse.MapRect(area).Grown(1));
        var alphaType = isOpaque ? SKAlphaType.Opaque : SKAlphaType.Premul;
        var info = new SKImageInfo(area.Width, area.Height, picture.ColorType, alphaType);

        var source = new Source(picture);
        // the position in the picture that is shown at the centre of the area's first pixel
        var start = inverse.MapPoint(area.Left + .5f, area.Top + .5f) - new SKPoint(.5f, .5f);
        bool isRotated = inverse is not { SkewX: 0, SkewY: 0 };
        var columns = isRotated
            ? null
            : new Columns(ToFixedPoint(start.X), ToFixedPoint(inverse.ScaleX), picture.Width, info.Width);

        int rowsPerBand = Math.Max(1, PixelsPerBand / info.Width);
        uint[] buffer = ArrayPool<uint>.Shared.Rent(info.Width * Math.Min(rowsPerBand, info.Height));
        using var paint = new SKPaint { Color = SKColors.White.WithOpacity(alpha) };
        canvas.ResetMatrix();
        fixed (uint* pixels = buffer)
            for (int top = 0; top < info.Height; top += rowsPerBand)
            {
                var band = info.WithSize(info.Width, Math.Min(rowsPerBand, info.Height - top));
                ComputeBand(source, columns, start, inverse, pixels, band.Size, top);
                using var image = SKImage.FromPixels(band, (nint)pixels);
                canvas.DrawImage(image, area.Left, area.Top + top, SKSamplingOptions.Default, paint);
            }
        ArrayPool<uint>.Shared.Return(buffer);
    }

    /// <summary>Computes some rows of the area that is drawn.</summary>
    /// <param name="columns">Null if the picture is rotated.</param>
    /// <param name="top">The number of the first row to compute.</param>
    static void ComputeBand(
        Source picture,
        Columns? columns,
        SKPoint start,
        SKMatrix inverse,
        uint* destination,
        SKSizeI size,
        int top
    )
    {
        if (columns == null)
        {
            Rotate(picture, start, inverse, destination, size, top);
            return;
        }
        int stepY = ToFixedPoint(inverse.ScaleY);
        int firstY = ToFixedPoint(start.Y) + top * stepY;
        Scale(picture, columns, firstY, stepY, destination, size);
    }

    /// <summary>
    /// The data that all rows share if the picture isn't rotated: each column's source pixel, and the weight of the
    /// pixel after it.
    /// </summary>
    sealed class Columns
    {
        /// <summary>Copies a weight to each of the four colour channels.</summary>
        const ulong AllChannels = 0x0001_0001_0001_0001;

        /// <summary>The first column and the number of columns in which the picture is visible.</summary>
        public readonly int First;
        public readonly int Count;

        public readonly int[] SourceColumns;
        public readonly ulong[] Weights;

        /// <summary>The range of the picture's pixels that these columns need from each row.</summary>
        public readonly int SourceStart;
        public readonly int SourceEnd;

        /// <summary>Two rows of the picture, blended into one.</summary>
        public readonly uint[] BlendedRow;

        public Columns(int start, int step, int sourceWidth, int width)
        {
            (First, Count) = FindStepsInside(start, step, sourceWidth, (0, width));
            SourceColumns = new int[Count];
            Weights = new ulong[Count];
            BlendedRow = new uint[sourceWidth];
            for (int i = 0; i < Count; i++)
            {
                int position = Clamp(start + (First + i) * step, sourceWidth);
                SourceColumns[i] = position >> FractionBits;
                // four copies of the weight, because the colour channels of a pixel are blended at once
                Weights[i] = (ulong)GetWeight(position) * AllChannels;
            }
            if (Count == 0)
                return;
            SourceStart = Math.Min(SourceColumns[0], SourceColumns[^1]);
            // the last pixel is blended with the next one, and the end comes after both
            SourceEnd = Math.Max(SourceColumns[0], SourceColumns[^1]) + 2;
        }
    }

    /// <summary>Computes rows of a picture that is scaled, but not rotated.</summary>
    /// <param name="y">The position in the picture that the first row shows.</param>
    /// <param name="stepY">The distance in the picture from one row to the next.</param>
    [MethodImpl(MethodImplOptions.AggressiveOptimization)]
    static void Scale(Source picture, Columns columns, int y, int stepY, uint* destination, SKSizeI size)
    {
        for (int row = 0; row < size.Height; row++)
        {
            bool isInside = columns.Count > 0 && IsInside(y, picture.Height);
            if (!isInside || columns.Count < size.Width)
                new Span<uint>(destination, size.Width).Clear();
            if (isInside)
            {
                BlendRows(picture, Clamp(y, picture.Height), columns);
                BlendColumns(columns, destination + columns.First);
            }
            y += stepY;
            destination += size.Width;
        }
    }

    /// <summary>Blends the row at a position with the next one, eight pixels at a time.</summary>
    [MethodImpl(MethodImplOptions.AggressiveOptimization)]
    static void BlendRows(Source picture, int y, Columns columns)
    {
        uint* upperRow = picture.GetPixel(0, y);
        uint* lowerRow = upperRow + picture.RowLength;
        short weight = GetWeight(y);
        int end = columns.SourceEnd;
        int x = columns.SourceStart;
        fixed (uint* destination = columns.BlendedRow)
        {
            for (; x <= end - 8; x += 8)
            {
                var (upperFirst, upperSecond) = Vector256.Widen(Vector256.Load((byte*)(upperRow + x)));
                var (lowerFirst, lowerSecond) = Vector256.Widen(Vector256.Load((byte*)(lowerRow + x)));
                var weights = Vector256.Create(weight);
                var first = Blend(upperFirst.AsInt16(), lowerFirst.AsInt16(), weights);
                var second = Blend(upperSecond.AsInt16(), lowerSecond.AsInt16(), weights);
                Vector256.Narrow(first.AsUInt16(), second.AsUInt16()).Store((byte*)(destination + x));
            }
            for (; x < end; x++)
                destination[x] = ToPixel(Blend(Load(upperRow + x), Load(lowerRow + x), weight));
        }
    }

    /// <summary>Blends neighbouring pixels of the row from <see cref="BlendRows"/>, four at a time.</summary>
    [MethodImpl(MethodImplOptions.AggressiveOptimization)]
    static void BlendColumns(Columns columns, uint* destination)
    {
        int count = columns.Count;
        fixed (uint* row = columns.BlendedRow)
        fixed (int* sourceColumns = columns.SourceColumns)
        fixed (ulong* weights = columns.Weights)
        {
            int i = 0;
            for (; i <= count - 4; i += 4)
            {
                // each pair consists of a pixel and the next one. The pixels are then sorted: first the four pixels,
                // then those next to them
                var pairs = Vector256.Create(
                    *(ulong*)(row + sourceColumns[i]),
                    *(ulong*)(row + sourceColumns[i + 1]),
                    *(ulong*)(row + sourceColumns[i + 2]),
                    *(ulong*)(row + sourceColumns[i + 3])
                );
                var sorted = Vector256.Shuffle(pairs.AsUInt32(), Vector256.Create(0u, 2, 4, 6, 1, 3, 5, 7));
                var (current, next) = Vector256.Widen(sorted.AsByte());
                // each weight is stored four times, once for each colour channel, in the same order as the pixels
                var blended = Blend(current.AsInt16(), next.AsInt16(), Vector256.Load(weights + i).AsInt16());
                var colors = blended.AsUInt16();
                Vector128.Narrow(colors.GetLower(), colors.GetUpper()).Store((byte*)(destination + i));
            }
            for (; i < count; i++)
            {
                uint* pixel = row + sourceColumns[i];
                destination[i] = ToPixel(Blend(Load(pixel), Load(pixel + 1), (short)weights[i]));
            }
        }
    }

    /// <summary>Computes rows of a picture that is rotated.</summary>
    /// <param name="start">The position in the picture that the first pixel of row 0 shows.</param>
    /// <param name="top">The number of the first row to compute.</param>
    [MethodImpl(MethodImplOptions.AggressiveOptimization)]
    static void Rotate(Source picture, SKPoint start, SKMatrix inverse, uint* destination, SKSizeI size, int top)
    {
        // a step of one pixel to the right on the canvas leads this far in the picture
        int stepX = ToFixedPoint(inverse.ScaleX);
        int stepY = ToFixedPoint(inverse.SkewY);
        for (int row = top; row < top + size.Height; row++)
        {
            int x = ToFixedPoint(start.X + row * inverse.SkewX);
            int y = ToFixedPoint(start.Y + row * inverse.ScaleY);
            // the steps that stay between the left and right edges, and those of them also between top and bottom
            var stepsInWidth = FindStepsInside(x, stepX, picture.Width, (0, size.Width));
            var (first, count) = FindStepsInside(y, stepY, picture.Height, stepsInWidth);
            if (count < size.Width)
                new Span<uint>(destination, size.Width).Clear();

            x += first * stepX;
            y += first * stepY;
            uint* end = destination + first + count;
            for (uint* pixel = destination + first; pixel < end; pixel++)
            {
                *pixel = BlendFour(picture, Clamp(x, picture.Width), Clamp(y, picture.Height));
                x += stepX;
                y += stepY;
            }
            destination += size.Width;
        }
    }

    /// <summary>Blends the pixel at a position with those to its right and below.</summary>
    [MethodImpl(MethodImplOptions.AggressiveInlining)]
    static uint BlendFour(Source picture, int x, int y)
    {
        uint* upper = picture.GetPixel(x, y);
        uint* lower = upper + picture.RowLength;
        var current = Blend(LoadTwo(upper), LoadTwo(lower), GetWeight(y));
        var next = Vector128.Shuffle(current.AsUInt64(), Vector128.Create(1ul, 1)).AsInt16();
        return ToPixel(Blend(current, next, GetWeight(x)));
    }

    /// <summary>Narrows a range of steps to those that stay inside the picture.</summary>
    static (int First, int Count) FindStepsInside(int start, int step, int length, (int First, int Count) steps)
    {
        while (steps.Count > 0 && !IsInside(start + steps.First * step, length))
            steps = (steps.First + 1, steps.Count - 1);
        while (steps.Count > 0 && !IsInside(start + (steps.First + steps.Count - 1) * step, length))
            steps.Count--;
        return steps;
    }

    static bool IsInside(int position, int length) => position >= -Pixel / 2 && position < length * Pixel - Pixel / 2;

    /// <summary>Limits a position so that there is always a next pixel to blend with.</summary>
    [MethodImpl(MethodImplOptions.AggressiveInlining)]
    static int Clamp(int position, int length) => Math.Max(0, Math.Min(position, (length - 1) * Pixel - 1));

    static int ToFixedPoint(float position) => (int)(position * Pixel);

    /// <summary>The weight of the next pixel at a position.</summary>
    [MethodImpl(MethodImplOptions.AggressiveInlining)]
    static short GetWeight(int position) => (short)((ushort)position >> FractionBits - WeightBits);

    [MethodImpl(MethodImplOptions.AggressiveInlining)]
    static Vector128<short> Blend(Vector128<short> current, Vector128<short> next, short weight) =>
        current + ((next - current) * Vector128.Create(weight) >> WeightBits);

    [MethodImpl(MethodImplOptions.AggressiveInlining)]
    static Vector256<short> Blend(Vector256<short> current, Vector256<short> next, Vector256<short> weight) =>
        current + ((next - current) * weight >> WeightBits);

    /// <summary>Loads the colour channels of a pixel and the next one.</summary>
    [MethodImpl(MethodImplOptions.AggressiveInlining)]
    static Vector128<short> LoadTwo(uint* pixel) =>
        Vector128.WidenLower(Vector128.CreateScalar(*(ulong*)pixel).AsByte()).AsInt16();

    [MethodImpl(MethodImplOptions.AggressiveInlining)]
    static Vector128<short> Load(uint* pixel) =>
        Vector128.WidenLower(Vector128.CreateScalar(*pixel).AsByte()).AsInt16();

    [MethodImpl(MethodImplOptions.AggressiveInlining)]
    static uint ToPixel(Vector128<short> colors) =>
        Vector128.Narrow(colors.AsUInt16(), colors.AsUInt16()).AsUInt32().ToScalar();

    /// <summary>
    /// The picture's size and pixels, read in advance. Asking the drawing library for them at each pixel would take
    /// longer than blending it.
    /// </summary>
    readonly struct Source(SKPixmap picture)
    {
        public readonly int Width = picture.Width;
        public readonly int Height = picture.Height;
        public readonly int RowLength = picture.RowBytes / sizeof(uint);
        readonly uint* pixels = (uint*)picture.GetPixels();

        /// <summary>The pixel at a position, which is given in fixed-point numbers.</summary>
        [MethodImpl(MethodImplOptions.AggressiveInlining)]
        public uint* GetPixel(int x, int y) => pixels + (nint)(y >> FractionBits) * RowLength + (x >> FractionBits);
    }
}
