using System.Buffers;
using System.Diagnostics.CodeAnalysis;
using System.Runtime.CompilerServices;
using System.Runtime.Intrinsics;

namespace Vantrel.Stage;

/// <summary>
/// Draws a picture in another size, or turned, and mixes each pixel of its neighbours. The drawing library does it too, but takes up to
/// three times as long: here all colours of a pixel are mixed at once, in whole numbers. The loops are fast from the first frame on.
/// </summary>
static unsafe class Stretching
{
    /// <summary>Places in the picture are counted in parts of a pixel, by so many bits. The first few of them say how much is seen of the next one.</summary>
    const int Fine = 16, Share = 7;
    const int Pixel = 1 << Fine;

    /// <summary>
    /// Whether it can draw that, and faster: pixels in the processor's memory, at least two each way and no more than the whole numbers hold,
    /// that don't lean back.
    /// </summary>
    public static bool Takes([NotNullWhen(true)] SKPixmap? picture, SKMatrix place)
    {
        const int Most = 1 << 14;
        return Vector128.IsHardwareAccelerated
            && picture is { Width: > 1 and < Most, Height: > 1 and < Most, BytesPerPixel: sizeof(uint) }
            && place is { Persp0: 0, Persp1: 0 };
    }

    /// <param name="canvas">In the processor's memory, and so placed that its units are the pixels of the picture.</param>
    /// <param name="solid">The part of the picture through which nothing shines.</param>
    public static void Draw(SKCanvas canvas, SKPixmap picture, SKRectI solid, float alpha)
    {
        var place = canvas.TotalMatrix;
        var area = SKRectI.Ceiling(SKRect.Intersect(place.MapRect(picture.Rect), canvas.DeviceClipBounds), outwards: true);
        if (area.Width <= 0 || area.Height <= 0 || !place.TryInvert(out var back)) return;
        bool isSolid = ((SKRect)solid).Contains(back.MapRect(area).Grown(1));
        var info = new SKImageInfo(area.Width, area.Height, picture.ColorType, isSolid ? SKAlphaType.Opaque : SKAlphaType.Premul);

        uint[] pixels = ArrayPool<uint>.Shared.Rent(info.Width * info.Height);
        fixed (uint* to = pixels)
        {
            var start = back.MapPoint(area.Left + .5f, area.Top + .5f) - new SKPoint(.5f, .5f);
            if (back.SkewX == 0 && back.SkewY == 0) Scale(new(picture), start, back, to, info.Size);
            else Turn(new(picture), start, back, to, info.Size);
            using var stretched = SKImage.FromPixels(info, (nint)to);
            using var paint = new SKPaint { Color = SKColors.White.Faint(alpha) };
            canvas.ResetMatrix();
            canvas.DrawImage(stretched, area.Left, area.Top, SKSamplingOptions.Default, paint);
        }
        ArrayPool<uint>.Shared.Return(pixels);
    }

    /// <summary>Two rows are mixed into one, and then its pixels, two at a time. Where they are and how to mix them is the same in each row.</summary>
    [MethodImpl(MethodImplOptions.AggressiveOptimization)]
    static void Scale(Source picture, SKPoint start, SKMatrix back, uint* to, SKSizeI size)
    {
        int x = Fixed(start.X), y = Fixed(start.Y), right = Fixed(back.ScaleX), down = Fixed(back.ScaleY);
        var (first, count) = Inside(x, right, picture.Width, (0, size.Width));
        int[] places = new int[count];
        ulong[] shares = new ulong[count];
        for (int i = 0; i < count; i++)
        {
            int place = Clamp(x + (first + i) * right, picture.Width);
            (places[i], shares[i]) = (place >> Fine, (ulong)ShareOf(place) * 0x0001_0001_0001_0001);
        }
        fixed (uint* row = new uint[picture.Width])
            for (int line = 0; line < size.Height; line++, y += down, to += size.Width)
            {
                new Span<uint>(to, size.Width).Clear();
                if (!IsInside(y, picture.Height)) continue;
                MixRows(picture, Clamp(y, picture.Height), row);
                int i = 0;
                for (; i < count - 1; i += 2)
                {
                    var pairs = Vector128.Create(*(ulong*)(row + places[i]), *(ulong*)(row + places[i + 1])).AsUInt32();
                    var (these, next) = Vector128.Widen(Vector128.Shuffle(pairs, Vector128.Create(0u, 2, 1, 3)).AsByte());
                    var both = Mix(these.AsInt16(), next.AsInt16(), Vector128.Create(shares[i], shares[i + 1]).AsInt16());
                    *(ulong*)(to + first + i) = Pack(both).AsUInt64().ToScalar();
                }
                if (i < count) to[first + i] = Pack(Mix(Load(row + places[i]), Load(row + places[i] + 1), (short)shares[i])).AsUInt32().ToScalar();
            }
    }

    [MethodImpl(MethodImplOptions.AggressiveOptimization)]
    static void MixRows(Source picture, int y, uint* to)
    {
        uint* upper = picture.At(0, y), lower = upper + picture.Pitch;
        short share = ShareOf(y);
        int x = 0;
        for (; x <= picture.Width - 4; x += 4)
        {
            var (these, next) = Vector128.Widen(Vector128.Load((byte*)(upper + x)));
            var (below, last) = Vector128.Widen(Vector128.Load((byte*)(lower + x)));
            var (first, second) = (Mix(these.AsInt16(), below.AsInt16(), share), Mix(next.AsInt16(), last.AsInt16(), share));
            Vector128.Narrow(first.AsUInt16(), second.AsUInt16()).Store((byte*)(to + x));
        }
        for (; x < picture.Width; x++) to[x] = Pack(Mix(Load(upper + x), Load(lower + x), share)).AsUInt32().ToScalar();
    }

    [MethodImpl(MethodImplOptions.AggressiveOptimization)]
    static void Turn(Source picture, SKPoint start, SKMatrix back, uint* to, SKSizeI size)
    {
        int right = Fixed(back.ScaleX), down = Fixed(back.SkewY);
        for (int line = 0; line < size.Height; line++, to += size.Width)
        {
            int x = Fixed(start.X + line * back.SkewX), y = Fixed(start.Y + line * back.ScaleY);
            var (first, count) = Inside(y, down, picture.Height, Inside(x, right, picture.Width, (0, size.Width)));
            new Span<uint>(to, size.Width).Clear();
            for (int i = first; i < first + count; i++)
            {
                int left = Clamp(x + i * right, picture.Width), top = Clamp(y + i * down, picture.Height);
                uint* upper = picture.At(left, top), lower = upper + picture.Pitch;
                short share = ShareOf(top);
                to[i] = Pack(Mix(Mix(Load(upper), Load(lower), share), Mix(Load(upper + 1), Load(lower + 1), share), ShareOf(left))).AsUInt32().ToScalar();
            }
        }
    }

    /// <summary>Which of some steps stay in the picture: the first of them, and how many.</summary>
    static (int First, int Count) Inside(int start, int step, int length, (int First, int Count) steps)
    {
        while (steps.Count > 0 && !IsInside(start + steps.First * step, length)) steps = (steps.First + 1, steps.Count - 1);
        while (steps.Count > 0 && !IsInside(start + (steps.First + steps.Count - 1) * step, length)) steps.Count--;
        return steps;
    }

    static bool IsInside(int place, int length) => place >= -Pixel / 2 && place < length * Pixel - Pixel / 2;

    /// <summary>So that there is a next pixel, too.</summary>
    [MethodImpl(MethodImplOptions.AggressiveInlining)]
    static int Clamp(int place, int length) => Math.Max(0, Math.Min(place, (length - 1) * Pixel - 1));

    static int Fixed(float place) => (int)(place * Pixel);

    /// <summary>How much of the next pixel is seen there.</summary>
    [MethodImpl(MethodImplOptions.AggressiveInlining)]
    static short ShareOf(int place) => (short)((ushort)place >> Fine - Share);

    [MethodImpl(MethodImplOptions.AggressiveInlining)]
    static Vector128<short> Mix(Vector128<short> these, Vector128<short> next, short share) => Mix(these, next, Vector128.Create(share));

    [MethodImpl(MethodImplOptions.AggressiveInlining)]
    static Vector128<short> Mix(Vector128<short> these, Vector128<short> next, Vector128<short> share) => these + ((next - these) * share >> Share);

    [MethodImpl(MethodImplOptions.AggressiveInlining)]
    static Vector128<short> Load(uint* pixel) => Vector128.WidenLower(Vector128.CreateScalar(*pixel).AsByte()).AsInt16();

    [MethodImpl(MethodImplOptions.AggressiveInlining)]
    static Vector128<byte> Pack(Vector128<short> colors) => Vector128.Narrow(colors.AsUInt16(), colors.AsUInt16());

    /// <summary>Asking the drawing library for them at each pixel would take longer than the pixel.</summary>
    readonly struct Source(SKPixmap picture)
    {
        public readonly int Width = picture.Width, Height = picture.Height, Pitch = picture.RowBytes / sizeof(uint);
        readonly uint* pixels = (uint*)picture.GetPixels();

        [MethodImpl(MethodImplOptions.AggressiveInlining)]
        public uint* At(int x, int y) => pixels + (nint)(y >> Fine) * Pitch + (x >> Fine);
    }
}
