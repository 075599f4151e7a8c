namespace Vantrel.Look;

/// <param name="Share">How much of the wheel it takes, as a part of one.</param>
public sealed record WheelPart(string Name, float Share, SKColor Color);

/// <summary>A wheel of fortune with its pointer above and its button in the middle. Whoever spins it says where it comes to rest.</summary>
public sealed class Wheel : Node
{
    const float Radius = 226, Hub = 80, Above = 32;

    readonly Disc disc;
    readonly Names names;

    public Wheel(params WheelPart[] parts)
    {
        (Width, Height) = (2 * Radius, 2 * Radius + Above);
        disc = new Disc(this) { Width = 2 * Radius, Height = 2 * Radius, Anchor = new(.5f, 1) };
        Children = [disc, names = new Names(this), Spin];
        Parts = parts;
    }

    public WheelPart[] Parts
    {
        get;
        set
        {
            field = value;
            disc.Invalidate();
            Turned = -180 * value[0].Share;
        }
    } = [];

    float Turned
    {
        get => disc.Turn;
        set
        {
            disc.Turn = value;
            names.Invalidate();
        }
    }

    /// <summary>How far from the start of the first part the pointer stands, in degrees clockwise. The wheel turns under it.</summary>
    public float Pointer
    {
        get => -Turned;
        set
        {
            int before = Under(Turned);
            Turned = -value;
            if (Under(Turned) != before) Ticked?.Invoke();
        }
    }

    /// <summary>The part under the pointer.</summary>
    public WheelPart Pointed => Parts[Under(Turned)];

    /// <summary>The button in the middle.</summary>
    public Pressable Spin { get; } = new HubButton { Name = "SpinButton", Width = 2 * Hub, Height = 2 * Hub, Anchor = new(.5f, 1), Shift = new(0, Hub - Radius) };

    /// <summary>What the button says.</summary>
    public string Word { set => ((HubButton)Spin).Text = value; }

    /// <summary>The button can't be pressed any more, and shows what the wheel has brought.</summary>
    public void ShowResult(WheelPart part)
    {
        Word = part.Name;
        ((HubButton)Spin).Color = part.Color;
        Spin.Enabled = false;
    }

    /// <summary>The edge of a part has passed the pointer.</summary>
    public event Action? Ticked;

    /// <summary>Turns some rounds until a part stands under the pointer.</summary>
    /// <param name="where">Where in the part it stops, from 0 to 1.</param>
    public Tween SpinTo(int part, float where = .5f, float seconds = 3.4f)
    {
        const int rounds = 5;
        float place = Parts.Take(part).Sum(p => p.Share) + Parts[part].Share * where;
        return this.Change("Pointer", Pointer % 360, (rounds + place) * 360, seconds, at => Pointer = at, Ease.Out);
    }

    /// <summary>The part under the pointer.</summary>
    int Under(float turn)
    {
        float at = (-turn % 360 + 360) % 360 / 360;
        for (int i = 0; i < Parts.Length; i++)
            if ((at -= Parts[i].Share) < 0) return i;
        return Parts.Length - 1;
    }

    protected override void Draw(SKCanvas canvas) =>
        canvas.Shadow(Drawing.Around(W / 2, H - Radius, Radius), Radius, Palette.Night.Faint(.9f), 40, 10);

    protected override void DrawOver(SKCanvas canvas)
    {
        const string Pointer = "M4,8 C16,-4 52,-4 64,8 L36,62 C35,64 33,64 32,62 Z";
        using var _ = canvas.At(W / 2 - 34, 0);
        canvas.Shape(Pointer, Palette.Night.Faint(.5f), 8);
        canvas.Shape(Pointer, Fill.Down(SKColors.White, Palette.Quiet));
    }

    /// <summary>What turns: the parts and the lamps on the rim.</summary>
    sealed class Disc : Node
    {
        const int Lamps = 24;

        readonly Wheel wheel;

        public Disc(Wheel wheel) => (this.wheel, Kept) = (wheel, true);

        protected override void Draw(SKCanvas canvas)
        {
            using var _ = canvas.At(W / 2, H / 2);
            canvas.Disc(0, 0, Radius, Fill.Down(Palette.GoldLight, Palette.Gold, Palette.GoldDeep));
            canvas.Disc(0, 0, Radius - 14, Palette.Night);
            float at = 0;
            foreach (var part in wheel.Parts)
            {
                DrawPart(canvas, at * 360, part);
                at += part.Share;
            }
            for (int i = 0; i < Lamps; i++)
            {
                var lamp = Pen.Round(i * MathF.Tau / Lamps, Radius - 7.5f);
                canvas.Disc(lamp.X, lamp.Y, 4, i % 2 == 0 ? SKColors.White : Palette.GoldDeep.Darker(.3f));
            }
        }

        static void DrawPart(SKCanvas canvas, float from, WheelPart part)
        {
            var area = Drawing.Around(0, 0, Radius - 17);
            using var slice = Pen.Slice(area, from, part.Share * 360);
            using (var paint = Fill.Glow(part.Color.Darker(.45f), part.Color, part.Color.Lighter(.12f)).Paint(area))
            using (paint.Shader)
                canvas.DrawPath(slice, paint);
            canvas.Shape(slice, Palette.Night.Faint(.55f), 4);
        }
    }

    /// <summary>The names go round with their parts but stay upright, and the light on the wheel stays where it is.</summary>
    sealed class Names(Wheel wheel) : Node
    {
        const float Far = Radius - 62, Smallest = 24;

        protected override void Draw(SKCanvas canvas)
        {
            float x = W / 2, y = H - Radius, at = 0;
            foreach (var part in wheel.Parts)
            {
                var place = Pen.Round(((at + part.Share / 2) * 360 + wheel.Turned - 90) * MathF.PI / 180, Far);
                float room = part.Share * MathF.Tau * Far, size = Math.Clamp(room * 1.1f / part.Name.Length, Smallest, Letter.Score.Size);
                canvas.Text(part.Name, x + place.X, y + place.Y, Letter.Score.Sized(size).Edged(part.Color.Darker(.55f)), .5f);
                at += part.Share;
            }
            canvas.Arc(x, y, Radius - 24, -58, 116, SKColors.White.Faint(.22f), 9);
        }
    }

    sealed class HubButton : Pressable
    {
        public HubButton() => (IsDefault, Bleed) = (true, 10);

        public string Text { get; set { field = value; Invalidate(); } } = "Spin";

        /// <summary>Of the part that has come up.</summary>
        public SKColor? Color { get; set { field = value; Invalidate(); } }

        protected override void Draw(SKCanvas canvas)
        {
            float x = W / 2, y = H / 2, down = Held ? 3 : 0;
            canvas.Disc(x, y + 6, Hub + 2, Palette.Night.Faint(.5f));
            canvas.Disc(x, y, Hub, Enabled ? Palette.LimeLip : Palette.PanelLow.Darker(.3f));
            float light = Hovered ? .15f : 0;
            var (top, low) = Enabled ? (Palette.LimeLight.Lighter(light), Palette.LimeDeep.Lighter(light)) : (Palette.RaisedLow, Palette.PanelTop);
            canvas.Disc(x, y - 3 + down, Hub - 4, Fill.Down(top, low));
            if (Marked) canvas.Circle(x, y, Hub + 6, SKColors.White, 3);
            if (Color is { } color)
            {
                canvas.Disc(x, y - 3, Hub - 4, Fill.Down(color.Lighter(.12f), color.Darker(.3f)));
                canvas.Text(Text, x, y - 3, Letter.BigScore.Edged(color.Darker(.55f)), .5f);
            }
            else canvas.Text(Text, x, y - 3 + down, Letter.BigTitle.In(Enabled ? Palette.Ink : Palette.Off), .5f);
        }
    }
}
