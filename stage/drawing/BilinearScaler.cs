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

    /// <param name="canvas">A canvas in main memory, transformed so that its units are the pixels of the
    /// picture.</param>
    /// <param name="solid">The opaque part of the picture.</param>
    public static void Draw(SKCanvas canvas, SKPixmap picture, SKRectI solid, float alpha)
    {
        var matrix = canvas.TotalMatrix;
        var area = SKRectI.Ceiling(
            SKRect.Intersect(matrix.MapRect(picture.Rect), canvas.DeviceClipBounds),
            outwards: true
        );
        if (area.Width <= 0 || area.Height <= 0 || !matrix.TryInvert(out var inverse))
            return;
        bool isSolid = ((SKRect)solid).Contains(inverse.MapRect(area).Grown(1));
        var info = new SKImageInfo(
            area.Width,
            area.Height,
            picture.ColorType,
            isSolid ? SKAlphaType.Opaque : SKAlphaType.Premul
        );

        int rows = Math.Max(1, PixelsPerBand / info.Width);
        uint[] pixels = ArrayPool<uint>.Shared.Rent(info.Width * Math.Min(rows, info.Height));
        using var paint = new SKPaint { Color = SKColors.White.Opacity(alpha) };
        canvas.ResetMatrix();
        var start = inverse.MapPoint(area.Left + .5f, area.Top + .5f) - new SKPoint(.5f, .5f);
        var columns = inverse is { SkewX: 0, SkewY: 0 }
            ? new Columns(ToFixedPoint(start.X), ToFixedPoint(inverse.ScaleX), picture.Width, info.Width)
            : null;
        fixed (uint* to = pixels)
            for (int top = 0; top < info.Height; top += rows)
            {
                var band = info.WithSize(info.Width, Math.Min(rows, info.Height - top));
                if (columns != null)
                    Scale(
                        new(picture),
                        columns,
                        ToFixedPoint(start.Y) + top * ToFixedPoint(inverse.ScaleY),
                        ToFixedPoint(inverse.ScaleY),
                        to,
                        band.Size
                    );
                else
                    Rotate(new(picture), start, inverse, to, band.Size, top);
                using var stretched = SKImage.FromPixels(band, (nint)to);
                canvas.DrawImage(stretched, area.Left, area.Top + top, SKSamplingOptions.Default, paint);
            }
        ArrayPool<uint>.Shared.Return(pixels);
    }

    /// <summary>
    /// The data that all rows share if the picture isn't rotated: each column's source pixel, and the weight of the
    /// pixel after it.
    /// </summary>
    sealed class Columns
    {
        public readonly int First;
        public readonly int[] SourceColumns;
        public readonly ulong[] Weights;
        public readonly uint[] Row;

        public Columns(int start, int step, int length, int wide)
        {
            (First, int count) = StepsInside(start, step, length, (0, wide));
            SourceColumns = new int[count];
            Weights = new ulong[count];
            Row = new uint[length];
            for (int i = 0; i < count; i++)
            {
                int position = Clamp(start + (First + i) * step, length);
                SourceColumns[i] = position >> FractionBits;
                Weights[i] = (ulong)WeightOf(position) * 0x0001_0001_0001_0001;
            }
        }
    }

    /// <summary>
    /// Blends two rows of the picture into one, and then neighbouring pixels of that row, four at a time.
    /// </summary>
    [MethodImpl(MethodImplOptions.AggressiveOptimization)]
    static void Scale(Source picture, Columns columns, int y, int down, uint* to, SKSizeI size)
    {
        int first = columns.First;
        int count = columns.SourceColumns.Length;
        if (count == 0)
        {
            new Span<uint>(to, size.Width * size.Height).Clear();
            return;
        }
        int from = Math.Min(columns.SourceColumns[0], columns.SourceColumns[^1]);
        int end = Math.Max(columns.SourceColumns[0], columns.SourceColumns[^1]) + 2;
        fixed (uint* row = columns.Row)
        fixed (int* sourceColumns = columns.SourceColumns)
        fixed (ulong* weights = columns.Weights)
            for (int line = 0; line < size.Height; line++, y += down, to += size.Width)
            {
                bool isInside = IsInside(y, picture.Height);
                if (!isInside || count < size.Width)
                    new Span<uint>(to, size.Width).Clear();
                if (!isInside)
                    continue;
                MixRows(picture, Clamp(y, picture.Height), from, end, row);
                int i = 0;
                for (; i <= count - 4; i += 4)
                {
                    var pairs = Vector256
                        .Create(
                            *(ulong*)(row + sourceColumns[i]),
                            *(ulong*)(row + sourceColumns[i + 1]),
                            *(ulong*)(row + sourceColumns[i + 2]),
                            *(ulong*)(row + sourceColumns[i + 3])
                        )
                        .AsUInt32();
                    var (current, next) = Vector256.Widen(
                        Vector256.Shuffle(pairs, Vector256.Create(0u, 2, 4, 6, 1, 3, 5, 7)).AsByte()
                    );
                    var all = Mix(current.AsInt16(), next.AsInt16(), Vector256.Load(weights + i).AsInt16()).AsUInt16();
                    Vector128.Narrow(all.GetLower(), all.GetUpper()).Store((byte*)(to + first + i));
                }
                for (; i < count; i++)
                    to[first + i] = Pack(
                            Mix(Load(row + sourceColumns[i]), Load(row + sourceColumns[i] + 1), (short)weights[i])
                        )
                        .AsUInt32()
                        .ToScalar();
            }
    }

    [MethodImpl(MethodImplOptions.AggressiveOptimization)]
    static void MixRows(Source picture, int y, int from, int end, uint* to)
    {
        uint* upper = picture.At(0, y);
        uint* lower = upper + picture.Pitch;
        short weight = WeightOf(y);
        int x = from;
        for (; x <= end - 8; x += 8)
        {
            var (these, next) = Vector256.Widen(Vector256.Load((byte*)(upper + x)));
            var (below, last) = Vector256.Widen(Vector256.Load((byte*)(lower + x)));
            var all = Vector256.Create(weight);
            var first = Mix(these.AsInt16(), below.AsInt16(), all);
            var second = Mix(next.AsInt16(), last.AsInt16(), all);
            Vector256.Narrow(first.AsUInt16(), second.AsUInt16()).Store((byte*)(to + x));
        }
        for (; x < end; x++)
            to[x] = Pack(Mix(Load(upper + x), Load(lower + x), weight)).AsUInt32().ToScalar();
    }

    [MethodImpl(MethodImplOptions.AggressiveOptimization)]
    static void Rotate(Source picture, SKPoint start, SKMatrix inverse, uint* to, SKSizeI size, int top)
    {
        int right = ToFixedPoint(inverse.ScaleX);
        int down = ToFixedPoint(inverse.SkewY);
        for (int line = top; line < top + size.Height; line++, to += size.Width)
        {
            int x = ToFixedPoint(start.X + line * inverse.SkewX);
            int y = ToFixedPoint(start.Y + line * inverse.ScaleY);
            var (first, count) = StepsInside(
                y,
                down,
                picture.Height,
                StepsInside(x, right, picture.Width, (0, size.Width))
            );
            if (count < size.Width)
                new Span<uint>(to, size.Width).Clear();
            x += first * right;
            y += first * down;
            for (uint* pixel = to + first, end = pixel + count; pixel < end; pixel++, x += right, y += down)
            {
                int left = Clamp(x, picture.Width);
                int high = Clamp(y, picture.Height);
                uint* upper = picture.At(left, high);
                var current = Mix(LoadTwo(upper), LoadTwo(upper + picture.Pitch), WeightOf(high));
                var next = Vector128.Shuffle(current.AsUInt64(), Vector128.Create(1ul, 1)).AsInt16();
                *pixel = Pack(Mix(current, next, WeightOf(left))).AsUInt32().ToScalar();
            }
        }
    }

    /// <summary>Narrows a range of steps to those that stay inside the picture.</summary>
    static (int First, int Count) StepsInside(int start, int step, int length, (int First, int Count) steps)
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
    static short WeightOf(int position) => (short)((ushort)position >> FractionBits - WeightBits);

    [MethodImpl(MethodImplOptions.AggressiveInlining)]
    static Vector128<short> Mix(Vector128<short> current, Vector128<short> next, short weight) =>
        Mix(current, next, Vector128.Create(weight));

    [MethodImpl(MethodImplOptions.AggressiveInlining)]
    static Vector128<short> Mix(Vector128<short> current, Vector128<short> next, Vector128<short> weight) =>
        current + ((next - current) * weight >> WeightBits);

    [MethodImpl(MethodImplOptions.AggressiveInlining)]
    static Vector256<short> Mix(Vector256<short> current, Vector256<short> next, Vector256<short> weight) =>
        current + ((next - current) * weight >> WeightBits);

    [MethodImpl(MethodImplOptions.AggressiveInlining)]
    static Vector128<short> LoadTwo(uint* pixel) =>
        Vector128.WidenLower(Vector128.CreateScalar(*(ulong*)pixel).AsByte()).AsInt16();

    [MethodImpl(MethodImplOptions.AggressiveInlining)]
    static Vector128<short> Load(uint* pixel) =>
        Vector128.WidenLower(Vector128.CreateScalar(*pixel).AsByte()).AsInt16();

    [MethodImpl(MethodImplOptions.AggressiveInlining)]
    static Vector128<byte> Pack(Vector128<short> colors) => Vector128.Narrow(colors.AsUInt16(), colors.AsUInt16());

    /// <summary>
    /// The picture's size and pixels, read in advance. Asking the drawing library for them at each pixel would take
    /// longer than blending it.
    /// </summary>
    readonly struct Source(SKPixmap picture)
    {
        public readonly int Width = picture.Width;
        public readonly int Height = picture.Height;
        public readonly int Pitch = picture.RowBytes / sizeof(uint);
        readonly uint* pixels = (uint*)picture.GetPixels();

        [MethodImpl(MethodImplOptions.AggressiveInlining)]
        public uint* At(int x, int y) => pixels + (nint)(y >> FractionBits) * Pitch + (x >> FractionBits);
    }
}
