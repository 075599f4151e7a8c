namespace Vantrel.Look;

/// <param name="Share">The fraction of the wheel that the segment takes up, from 0 to 1.</param>
public sealed record WheelSegment(string Name, float Share, SKColor Color);

/// <summary>
/// A wheel of fortune with a pointer at the top and a button in the middle. Callers decide where it stops.
/// </summary>
public sealed class FortuneWheel : Node
{
    const float Radius = 226;
    const float HubRadius = 80;
    const float PointerHeight = 32;
    const float Blur = 40;

    readonly Disc disc;
    readonly Light light;
    readonly Names names;

    public FortuneWheel(params WheelSegment[] segments)
    {
        Width = 2 * Radius;
        Height = 2 * Radius + PointerHeight;
        disc = new Disc(this)
        {
            Width = 2 * Radius,
            Height = 2 * Radius,
            Anchor = new(.5f, 1),
        };
        light = new Light
        {
            Width = 2 * Radius,
            Height = 2 * Radius,
            Anchor = new(.5f, 1),
        };
        Children =
        [
            new DrawnNode(DrawShadow) { IsCached = true, Bleed = 2 * Blur },
            disc,
            light,
            names = new Names(this),
            SpinButton,
        ];
        Segments = segments;
    }

    public WheelSegment[] Segments
    {
        get;
        set
        {
            field = value;
            disc.Invalidate();
            DiscRotation = -180 * value[0].Share;
        }
    } = [];

    float DiscRotation
    {
        get => disc.Rotation;
        set
        {
            disc.Rotation = value;
            names.Invalidate();
        }
    }

    /// <summary>
    /// The position of the pointer in degrees, clockwise from the start of the first segment. Setting it turns the
    /// wheel.
    /// </summary>
    public float Pointer
    {
        get => -DiscRotation;
        set
        {
            int before = SegmentAt(DiscRotation);
            DiscRotation = -value;
            if (SegmentAt(DiscRotation) != before)
                Ticked?.Invoke();
        }
    }

    /// <summary>
    /// How many degrees the wheel may still turn after it is stopped. The part of the wheel where it can stop is lit,
    /// most brightly in the middle, where it is most likely to stop.
    /// </summary>
    public float StopRange
    {
        set => light.StopRange = value;
    }

    /// <summary>The segment under the pointer.</summary>
    public WheelSegment CurrentSegment => Segments[SegmentAt(DiscRotation)];

    /// <summary>The button in the middle of the wheel.</summary>
    public Pressable SpinButton { get; } =
        new HubButton
        {
            Name = "SpinButton",
            Width = 2 * HubRadius,
            Height = 2 * HubRadius,
            Anchor = new(.5f, 1),
            Shift = new(0, HubRadius - Radius),
        };

    public string ButtonText
    {
        set => ((HubButton)SpinButton).Text = value;
    }

    /// <summary>
    /// Disables the button, and gives it the name and colour of the segment on which the wheel has stopped.
    /// </summary>
    public void ShowResult(WheelSegment segment)
    {
        ButtonText = segment.Name;
        ((HubButton)SpinButton).Color = segment.Color;
        SpinButton.Enabled = false;
    }

    /// <summary>Raised when the edge of a segment passes the pointer.</summary>
    public event Action? Ticked;

    /// <summary>Spins the wheel several times, and stops it with the given segment under the pointer.</summary>
    /// <param name="where">Where in the segment the pointer ends up, from 0 to 1.</param>
    public Tween SpinTo(int segmentIndex, float where = .5f, float seconds = 3.4f)
    {
        const int Rounds = 5;
        float place = Segments.Take(segmentIndex).Sum(p => p.Share) + Segments[segmentIndex].Share * where;
        return this.Animate("Pointer", Pointer % 360, (Rounds + place) * 360, seconds, at => Pointer = at, Ease.Out);
    }

    /// <summary>The index of the segment under the pointer when the wheel is turned by a number of degrees.</summary>
    int SegmentAt(float turn)
    {
        float at = (-turn % 360 + 360) % 360 / 360;
        for (int i = 0; i < Segments.Length; i++)
            if ((at -= Segments[i].Share) < 0)
                return i;
        return Segments.Length - 1;
    }

    static void DrawShadow(SKCanvas canvas, SKRect r) =>
        canvas.Shadow(
            Drawing.SquareAround(r.MidX, r.Bottom - Radius, Radius),
            Radius,
            Palette.Night.Opacity(.9f),
            Blur,
            10
        );

    protected override void DrawAboveChildren(SKCanvas canvas)
    {
        const string Pointer = "M4,8 C16,-4 52,-4 64,8 L36,62 C35,64 33,64 32,62 Z";
        using var _ = canvas.Transform(W / 2 - 34, 0);
        canvas.Shape(Pointer, Palette.Night.Opacity(.5f), 8);
        canvas.Shape(Pointer, Fill.Vertical(SKColors.White, Palette.Muted));
    }

    /// <summary>The turning disc, with the segments and the lamps on the rim.</summary>
    sealed class Disc : Node
    {
        const int LampCount = 24;

        readonly FortuneWheel wheel;

        public Disc(FortuneWheel wheel)
        {
            this.wheel = wheel;
            IsCached = true;
        }

        protected override void Draw(SKCanvas canvas)
        {
            using var _ = canvas.Transform(W / 2, H / 2);
            canvas.Disc(0, 0, Radius, Fill.Vertical(Palette.GoldLight, Palette.Gold, Palette.GoldDeep));
            canvas.Disc(0, 0, Radius - 14, Palette.Night);
            float at = 0;
            foreach (var segment in wheel.Segments)
            {
                DrawSegment(canvas, at * 360, segment);
                at += segment.Share;
            }
            for (int i = 0; i < LampCount; i++)
            {
                var lamp = Shapes.Polar(i * MathF.Tau / LampCount, Radius - 7.5f);
                canvas.Disc(lamp.X, lamp.Y, 4, i % 2 == 0 ? SKColors.White : Palette.GoldDeep.Darker(.3f));
            }
        }

        static void DrawSegment(SKCanvas canvas, float from, WheelSegment segment)
        {
            var area = Drawing.SquareAround(0, 0, Radius - 17);
            using var slice = Shapes.Slice(area, from, segment.Share * 360);
            using (
                var paint = Fill.Radial(segment.Color.Darker(.45f), segment.Color, segment.Color.Lighter(.12f))
                    .CreatePaint(area)
            )
            using (paint.Shader)
                canvas.DrawPath(slice, paint);
            canvas.Shape(slice, Palette.Night.Opacity(.55f), 4);
        }
    }

    /// <summary>Lights up the part of the wheel that can stop under the pointer, and darkens the rest.</summary>
    sealed class Light : Node
    {
        const float Step = 4;
        const float Brightest = .45f;
        const float Shade = .42f;

        public Light() => IsCached = true;

        public float StopRange
        {
            get;
            set
            {
                if (field != value)
                {
                    field = value;
                    Invalidate();
                }
            }
        }

        protected override void Draw(SKCanvas canvas)
        {
            if (StopRange <= 0)
                return;
            var area = Drawing.SquareAround(W / 2, H / 2, Radius - 17);
            using (var rest = Shapes.Slice(area, StopRange, 360 - StopRange))
                canvas.Shape(rest, Palette.Night.Opacity(Shade));
            for (float from = 0; from < StopRange; from += Step)
            {
                float sweep = Math.Min(Step, StopRange - from);
                float middle = from + sweep / 2;
                using var ray = Shapes.Slice(area, from, sweep);
                canvas.Shape(ray, SKColors.White.Opacity(Brightest * (1 - MathF.Abs(2 * middle / StopRange - 1))));
            }
            canvas.Arc(W / 2, H / 2, Radius, 0, StopRange, SKColors.White, 12);
        }
    }

    /// <summary>
    /// The names of the segments, which turn with the wheel but stay upright, and a reflection of light, which doesn't
    /// turn with it.
    /// </summary>
    sealed class Names(FortuneWheel wheel) : Node
    {
        const float TextRadius = Radius - 62;
        const float MinTextSize = 24;

        protected override void Draw(SKCanvas canvas)
        {
            float x = W / 2;
            float y = H - Radius;
            float at = 0;
            foreach (var segment in wheel.Segments)
            {
                var place = Shapes.Polar(
                    ((at + segment.Share / 2) * 360 + wheel.DiscRotation - 90) * MathF.PI / 180,
                    TextRadius
                );
                float room = segment.Share * MathF.Tau * TextRadius;
                float size = Math.Clamp(room * 1.1f / segment.Name.Length, MinTextSize, TextStyles.Score.Size);
                canvas.Text(
                    segment.Name,
                    x + place.X,
                    y + place.Y,
                    TextStyles.Score.Sized(size).Outlined(segment.Color.Darker(.55f)),
                    .5f
                );
                at += segment.Share;
            }
            canvas.Arc(x, y, Radius - 24, -58, 116, SKColors.White.Opacity(.22f), 9);
        }
    }

    sealed class HubButton : Pressable
    {
        public HubButton() => Bleed = 10;

        public string Text
        {
            get;
            set
            {
                field = value;
                Invalidate();
            }
        } = "Spin";

        /// <summary>The colour of the segment at which the wheel has stopped, or null before that.</summary>
        public SKColor? Color
        {
            get;
            set
            {
                field = value;
                Invalidate();
            }
        }

        protected override FocusOutline? FocusOutline => new(Drawing.SquareAround(W / 2, H / 2, HubRadius), HubRadius);

        protected override void Draw(SKCanvas canvas)
        {
            float x = W / 2;
            float y = H / 2;
            float down = IsPressed ? 3 : 0;
            canvas.Disc(x, y + 6, HubRadius + 2, Palette.Night.Opacity(.5f));
            canvas.Disc(x, y, HubRadius, Enabled ? Palette.LimeLip : Palette.PanelLow.Darker(.3f));
            float light = IsHovered ? .15f : 0;
            var (top, low) = Enabled
                ? (Palette.LimeLight.Lighter(light), Palette.LimeDeep.Lighter(light))
                : (Palette.RaisedLow, Palette.PanelTop);
            canvas.Disc(x, y - 3 + down, HubRadius - 4, Fill.Vertical(top, low));
            if (Color is { } color)
            {
                canvas.Disc(x, y - 3, HubRadius - 4, Fill.Vertical(color.Lighter(.12f), color.Darker(.3f)));
                canvas.Text(Text, x, y - 3, TextStyles.BigScore.Outlined(color.Darker(.55f)), .5f);
            }
            else
                canvas.Text(
                    Text,
                    x,
                    y - 3 + down,
                    TextStyles.BigTitle.In(Enabled ? Palette.Ink : Palette.Disabled),
                    .5f
                );
        }
    }
}
