namespace Vantrel.Look;

/// <param name="Share">The fraction of the wheel that the segment takes up, from 0 to 1.</param>
public sealed record WheelSegment(string Name, float Share, SKColor Color)
{
    /// <summary>Whether the segment has dark stripes, for managers who can't tell red from green.</summary>
    public bool IsStriped { get; init; }
}

/// <summary>
/// A wheel of fortune with a pointer at the top and a button in the middle. Callers decide where it stops.
/// </summary>
public sealed class FortuneWheel : Node
{
    const float Radius = 226;
    const float SegmentRadius = Radius - 17;
    const float HubRadius = 80;
    const float PointerHeight = 32;
    const float ShadowBlur = 40;

    readonly Disc disc;
    readonly Light light;
    readonly Names names;
    readonly HubButton hubButton = new()
    {
        Name = nameof(SpinButton),
        Width = 2 * HubRadius,
        Height = 2 * HubRadius,
        Anchor = new(.5f, 1),
        Shift = new(0, HubRadius - Radius),
    };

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
        names = new Names(this);
        var shadow = new DrawnNode(DrawShadow) { IsCached = true, Bleed = 2 * ShadowBlur };
        Children = [shadow, disc, light, names, hubButton];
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
    public float PointerAngle
    {
        get => -DiscRotation;
        set
        {
            int previousIndex = CurrentIndex;
            DiscRotation = -value;
            if (CurrentIndex != previousIndex)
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
    public WheelSegment CurrentSegment => Segments[CurrentIndex];

    int CurrentIndex
    {
        get
        {
            float degrees = (PointerAngle % 360 + 360) % 360;
            float remainder = degrees / 360;
            for (int i = 0; i < Segments.Length; i++)
            {
                remainder -= Segments[i].Share;
                if (remainder < 0)
                    return i;
            }
            // a rounding error can leave a tiny remainder
            return Segments.Length - 1;
        }
    }

    /// <summary>The button in the middle of the wheel.</summary>
    public Pressable SpinButton => hubButton;

    public string ButtonText
    {
        set => hubButton.Text = value;
    }

    /// <summary>
    /// Disables the button, and gives it the name and colour of the segment on which the wheel has stopped.
    /// </summary>
    public void ShowResult(WheelSegment segment)
    {
        hubButton.Text = segment.Name;
        hubButton.Color = segment.Color;
        hubButton.Enabled = false;
    }

    /// <summary>Raised when the edge of a segment passes the pointer.</summary>
    public event Action? Ticked;

    /// <summary>Spins the wheel several times, and stops it with the given segment under the pointer.</summary>
    /// <param name="partOfSegment">Where in the segment the pointer ends up, from 0 to 1.</param>
    public Tween SpinTo(int segmentIndex, float partOfSegment = .5f, float seconds = 3.4f)
    {
        const int Rounds = 5;
        float segmentStart = Segments.Take(segmentIndex).Sum(segment => segment.Share);
        float end = segmentStart + Segments[segmentIndex].Share * partOfSegment;
        return this.Animate(
            "Pointer",
            PointerAngle % 360,
            (Rounds + end) * 360,
            seconds,
            degrees => PointerAngle = degrees,
            Ease.Out
        );
    }

    static void DrawShadow(SKCanvas canvas, SKRect area)
    {
        var wheel = Drawing.SquareAround(area.MidX, area.Bottom - Radius, Radius);
        canvas.DrawShadow(wheel, Radius, Palette.Night.WithOpacity(.9f), ShadowBlur, down: 10);
    }

    /// <summary>Draws the pointer.</summary>
    protected override void DrawAboveChildren(SKCanvas canvas)
    {
        const string PointerShape = "M4,8 C16,-4 52,-4 64,8 L36,62 C35,64 33,64 32,62 Z";
        using var _ = canvas.Transform(W / 2 - 34, 0);
        canvas.DrawShape(PointerShape, Palette.Night.WithOpacity(.5f), stroke: 8);
        canvas.DrawShape(PointerShape, Fill.Vertical(SKColors.White, Palette.Muted));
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

        /// <summary>Draws the golden rim, the segments from the top clockwise, and the lamps.</summary>
        protected override void Draw(SKCanvas canvas)
        {
            using var _ = canvas.Transform(W / 2, H / 2);
            canvas.DrawDisc(0, 0, Radius, Fill.Vertical(Palette.GoldLight, Palette.Gold, Palette.GoldDeep));
            canvas.DrawDisc(0, 0, Radius - 14, Palette.Night);
            float start = 0;
            foreach (var segment in wheel.Segments)
            {
                DrawSegment(canvas, start * 360, segment);
                start += segment.Share;
            }
            DrawLamps(canvas);
        }

        /// <summary>
        /// Draws a slice of the wheel, which is darker towards the middle, with a dark line around it.
        /// </summary>
        static void DrawSegment(SKCanvas canvas, float startDegrees, WheelSegment segment)
        {
            var area = Drawing.SquareAround(0, 0, SegmentRadius);
            var fill = Fill.Radial(segment.Color.Darken(.45f), segment.Color, segment.Color.Lighten(.12f));
            using var slice = Shapes.CreateSlice(area, startDegrees, segment.Share * 360);
            // the gradient begins in the middle of the wheel, not in the middle of the slice
            using (var paint = fill.CreatePaint(area))
            using (paint.Shader)
                canvas.DrawPath(slice, paint);
            if (segment.IsStriped)
                DrawStripes(canvas, slice);
            canvas.DrawShape(slice, Palette.Night.WithOpacity(.55f), stroke: 4);
        }

        /// <summary>Draws stripes around the middle of the wheel, which are visible even while it turns.</summary>
        static void DrawStripes(SKCanvas canvas, SKPath slice)
        {
            const float Width = 12;
            canvas.Save();
            canvas.ClipPath(slice, antialias: true);
            for (float radius = SegmentRadius - Width; radius > HubRadius; radius -= 2 * Width)
                canvas.DrawRing(0, 0, radius, Palette.Night.WithOpacity(.5f), Width);
            canvas.Restore();
        }

        static void DrawLamps(SKCanvas canvas)
        {
            for (int i = 0; i < LampCount; i++)
            {
                bool isLit = i % 2 == 0;
                var lamp = Shapes.Polar(i * MathF.Tau / LampCount, Radius - 7.5f);
                canvas.DrawDisc(lamp.X, lamp.Y, 4, isLit ? SKColors.White : Palette.GoldDeep.Darken(.3f));
            }
        }
    }

    /// <summary>Lights up the part of the wheel that can stop under the pointer, and darkens the rest.</summary>
    sealed class Light : Node
    {
        const float RayDegrees = 4;
        const float MaxBrightness = .45f;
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

        /// <summary>Draws the lit part as narrow rays, which are brightest in the middle of that part.</summary>
        protected override void Draw(SKCanvas canvas)
        {
            if (StopRange <= 0)
                return;
            var area = Drawing.SquareAround(W / 2, H / 2, SegmentRadius);
            using (var rest = Shapes.CreateSlice(area, StopRange, 360 - StopRange))
                canvas.DrawShape(rest, Palette.Night.WithOpacity(Shade));
            for (float start = 0; start < StopRange; start += RayDegrees)
            {
                float sweep = Math.Min(RayDegrees, StopRange - start);
                float rayMiddle = start + sweep / 2;
                float distanceFromMiddle = MathF.Abs(2 * rayMiddle / StopRange - 1);
                using var ray = Shapes.CreateSlice(area, start, sweep);
                canvas.DrawShape(ray, SKColors.White.WithOpacity(MaxBrightness * (1 - distanceFromMiddle)));
            }
            canvas.DrawArc(W / 2, H / 2, Radius, from: 0, StopRange, SKColors.White, width: 12);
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

        /// <summary>
        /// Draws each name in the middle of its segment, wherever the wheel has turned to, and the reflection above
        /// them.
        /// </summary>
        protected override void Draw(SKCanvas canvas)
        {
            var middle = new SKPoint(W / 2, H - Radius);
            float start = 0;
            foreach (var segment in wheel.Segments)
            {
                float degrees = (start + segment.Share / 2) * 360 + wheel.DiscRotation - 90;
                DrawName(canvas, segment, middle + Shapes.Polar(degrees * MathF.PI / 180, TextRadius));
                start += segment.Share;
            }
            canvas.DrawArc(
                middle.X,
                middle.Y,
                Radius - 24,
                from: -58,
                sweep: 116,
                SKColors.White.WithOpacity(.22f),
                width: 9
            );
        }

        /// <summary>Draws a name, in smaller letters if its segment is narrow.</summary>
        static void DrawName(SKCanvas canvas, WheelSegment segment, SKPoint position)
        {
            float availableWidth = segment.Share * MathF.Tau * TextRadius;
            float sizeToFit = availableWidth * 1.1f / segment.Name.Length;
            float size = Math.Clamp(sizeToFit, MinTextSize, TextStyles.Score.Size);
            var style = TextStyles.Score.WithSize(size).WithOutline(segment.Color.Darken(.55f));
            canvas.DrawText(segment.Name, position.X, position.Y, style, align: .5f);
        }
    }

    sealed class HubButton : Pressable
    {
        const float FaceRadius = HubRadius - 4;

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

        /// <summary>Draws the button, which sinks into its edge while it is pressed.</summary>
        protected override void Draw(SKCanvas canvas)
        {
            const float EdgeHeight = 3;
            float x = W / 2;
            float y = H / 2;
            float faceY = IsPressed ? y : y - EdgeHeight;
            canvas.DrawDisc(x, y + 6, HubRadius + 2, Palette.Night.WithOpacity(.5f));
            canvas.DrawDisc(x, y, HubRadius, Enabled ? Palette.LimeLip : Palette.PanelLow.Darken(.3f));
            canvas.DrawDisc(x, faceY, FaceRadius, GetFaceFill());
            if (Color is { } color)
                DrawResult(canvas, x, y - EdgeHeight, color);
            else
            {
                var style = TextStyles.BigTitle.WithColor(Enabled ? Palette.Ink : Palette.Disabled);
                canvas.DrawText(Text, x, faceY, style, align: .5f);
            }
        }

        /// <summary>Covers the face with the colour and the name of the segment at which the wheel has stopped.</summary>
        void DrawResult(SKCanvas canvas, float x, float y, SKColor color)
        {
            canvas.DrawDisc(x, y, FaceRadius, Fill.Vertical(color.Lighten(.12f), color.Darken(.3f)));
            canvas.DrawText(Text, x, y, TextStyles.BigScore.WithOutline(color.Darken(.55f)), align: .5f);
        }

        Fill GetFaceFill()
        {
            if (!Enabled)
                return Fill.Vertical(Palette.RaisedLow, Palette.PanelTop);
            float light = IsHovered ? .15f : 0;
            return Fill.Vertical(Palette.LimeLight.Lighten(light), Palette.LimeDeep.Lighten(light));
        }
    }
}
