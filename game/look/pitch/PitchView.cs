using System.Numerics;

namespace Vantrel.Look;

/// <summary>
/// A packed ground seen from behind the batter, with its people, the ball and the big scoreboard. The view can zoom in,
/// follow the ball, and shake.
/// </summary>
public sealed class PitchView : Node
{
    /// <summary>
    /// How far the parts of the picture overlap. Without this, gaps would show when the view zooms in, because the
    /// edges become soft.
    /// </summary>
    const float Overlap = 4;

    readonly People people = new();
    readonly Veil dark = new(Palette.Night);
    readonly Veil bright = new(SKColors.White);
    readonly ImpactStar impact = new();
    readonly PitchPicture[] sides;
    Vector3 view,
        targetView;
    FrameCallback? moving;
    float rate = 3;

    /// <param name="occasion">The text on the middle board behind the bowler.</param>
    public PitchView(string occasion)
    {
        Width = PitchProjection.PictureWidth;
        Height = PitchProjection.PictureHeight;
        Pivot = default;
        IgnoresInput = true;
        Scoreboard = new()
        {
            Shift = new(
                PitchProjection.PictureWidth / 2 - LampScoreboard.BoardWidth / 2,
                PitchProjection.PageArea.Top + 22
            ),
        };
        sides =
        [
            new(occasion, -PitchProjection.SideWidth, Overlap) { Active = false },
            new(
                occasion,
                PitchProjection.PictureWidth - Overlap,
                PitchProjection.PictureWidth + PitchProjection.SideWidth
            )
            {
                Active = false,
            },
        ];
        Children =
        [
            .. sides,
            new PitchPicture(occasion, 0, PitchProjection.PictureWidth),
            sky,
            Crowd,
            Scoreboard,
            people,
            dark,
            Ball,
            impact,
            Sparks,
            bright,
        ];
        view = targetView = BatterView(1);
        ApplyView();
    }

    /// <summary>The largest value for <see cref="VisibleWidth"/>. Nothing is drawn beyond it.</summary>
    public const float MaxVisibleWidth = PitchProjection.PictureWidth + 2 * PitchProjection.SideWidth;

    /// <summary>The visible width, in units. If it is wider than the page, the stands continue on both sides.</summary>
    public float VisibleWidth
    {
        get;
        set
        {
            if (field == value)
                return;
            field = value;
            bool isWide = value > Stage.Screen.PageWidth;
            foreach (var side in sides)
                side.Active = isWide;
            Crowd.SideWidth = isWide ? PitchProjection.SideWidth : 0;
            ApplyView();
        }
    } = Stage.Screen.PageWidth;

    public LampScoreboard Scoreboard { get; }
    public PitchCrowd Crowd { get; } = new();
    public PitchBall Ball { get; } = new();

    /// <summary>The sparks and confetti that appear where the ball is hit, and where it lands in the crowd.</summary>
    public Particles Sparks { get; } =
        new(220, (canvas, in piece) =>
        {
            if (piece.Number % 3 == 0)
                Confetti.Draw(
                    canvas,
                    piece.Position.X,
                    piece.Position.Y,
                    piece.Size * 1.5f,
                    piece.Number,
                    piece.Rotation
                );
            else
                canvas.Star(
                    piece.Position.X,
                    piece.Position.Y,
                    piece.Size * piece.LifeLeft,
                    Palette.GoldLight.Mix(SKColors.White, piece.LifeLeft),
                    points: 4,
                    inner: .35f
                );
        })
        {
            Gravity = 520,
            Drag = .8f,
            IgnoresInput = true,
        };

    readonly Particles sky = new(420, (canvas, in piece) =>
    {
        var color = fireworkColors[piece.Number / SparksPerFirework % fireworkColors.Length];
        canvas.Disc(
            piece.Position.X,
            piece.Position.Y,
            piece.Size * (.4f + .6f * piece.LifeLeft),
            color.Mix(SKColors.White, piece.LifeLeft * .6f).Opacity(Math.Min(1, piece.LifeLeft * 1.6f))
        );
    })
    {
        Gravity = 90,
        Drag = .86f,
        IgnoresInput = true,
    };

    const int SparksPerFirework = 60;
    static readonly SKColor[] fireworkColors =
    [
        Palette.Gold,
        Palette.Lime,
        Palette.Cyan,
        Palette.Red,
        Palette.Violet,
        SKColors.White,
    ];

    public void LaunchFirework(SKPoint at) => sky.Burst(at, SparksPerFirework, 330, size: 7, life: 1.5f);

    /// <summary>Shows the bat hitting the ball: a star bursts, sparks fly, and the picture shakes.</summary>
    /// <param name="strength">From 0 to 1.</param>
    public void ShowImpact(SKPoint at, float strength, SKColor color)
    {
        impact.Show(at, 60 + 115 * strength, color);
        Sparks.Burst(
            at,
            (int)(42 * strength),
            240 + 480 * strength,
            size: 11 + 6 * strength,
            life: .5f + .36f * strength
        );
        this.Shake(3 + 13 * strength, .2f + .2f * strength);
        bright.Animate("Flash", .5f * strength, 0, .16f, strength => bright.Strength = strength);
    }

    /// <summary>How much everything but the ball is darkened, from 0 to 1.</summary>
    public float Darkness
    {
        get => dark.Strength;
        set => dark.Strength = value;
    }

    public PitchPerson Add(PlayerAppearance look, Outfit outfit, SKPoint spot, float turn = 0) =>
        people.Add(new PitchPerson(look, outfit, spot, turn));

    public IEnumerable<PitchPerson> Persons => people.Children.Cast<PitchPerson>();

    /// <summary>The view of the batter. At any zoom, the scoreboard stays at the top of the page.</summary>
    static Vector3 BatterView(float zoom) =>
        new(
            PitchProjection.PageArea.MidX,
            PitchProjection.PageArea.Top + PitchProjection.PageArea.Height / 2 / zoom,
            zoom
        );

    /// <summary>Moves the view to a point in the picture and zooms. The movement starts fast and slows down.</summary>
    /// <param name="rate">The speed: after one second, e^-rate of the distance is left.</param>
    public void MoveViewTo(SKPoint at, float zoom, float rate = 3) => MoveView(new(at.X, at.Y, zoom), rate);

    /// <summary>Moves the view back to the batter.</summary>
    public void WatchBatter(float zoom = 1, float rate = 3) => MoveView(BatterView(zoom), rate);

    /// <summary>Moves the view to a point immediately, without an animation.</summary>
    public void CutTo(SKPoint at, float zoom)
    {
        MoveViewTo(at, zoom);
        view = targetView;
        ApplyView();
    }

    protected override void OnStart() => MoveView(targetView, rate);

    void MoveView(Vector3 goal, float rate)
    {
        this.targetView = goal;
        this.rate = rate;
        if (Screen != null && moving is not { IsRunning: true })
            moving = this.EachFrame(StepView);
    }

    void StepView(float seconds)
    {
        view += (targetView - view) * (1 - MathF.Exp(-rate * seconds));
        if (Vector3.Distance(view, targetView) < .1f)
            view = targetView;
        ApplyView();
        if (view == targetView)
            moving!.Stop();
    }

    void ApplyView()
    {
        float beyond = Crowd.SideWidth;
        Scale = Math.Max(view.Z, VisibleWidth / (PitchProjection.PictureWidth + 2 * beyond));
        // keeps the view inside the picture
        Offset = new(
            Math.Clamp(
                VisibleWidth / 2 - view.X * Scale,
                VisibleWidth - (PitchProjection.PictureWidth + beyond) * Scale,
                beyond * Scale
            ),
            Math.Clamp(
                Stage.Screen.PageHeight / 2 - view.Y * Scale,
                Stage.Screen.PageHeight - PitchProjection.PictureHeight * Scale,
                0
            )
        );
    }

    /// <summary>Covers everything below it with one colour.</summary>
    sealed class Veil : Node
    {
        readonly SKColor color;

        public Veil(SKColor color)
        {
            this.color = color;
            Bleed = PitchProjection.SideWidth;
        }

        public float Strength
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
            if (Strength > 0)
                canvas.Box(Box.Grown(Bleed), 0, color.Opacity(Strength));
        }
    }

    /// <summary>A star with many points that flashes where the ball is hit.</summary>
    sealed class ImpactStar : Node
    {
        const float Seconds = .26f;

        SKPoint at;
        SKColor color;
        float size,
            left;

        public ImpactStar() => IgnoresInput = true;

        public void Show(SKPoint at, float size, SKColor color)
        {
            this.at = at;
            this.size = size;
            this.color = color;
            this.Animate(
                "Left",
                1,
                0,
                Seconds,
                value =>
                {
                    left = value;
                    Invalidate(Drawing.SquareAround(at.X, at.Y, 2 * size));
                },
                Ease.Linear
            );
        }

        protected override void Draw(SKCanvas canvas)
        {
            if (left <= 0)
                return;
            float grown = size * (1.1f - .5f * left * left);
            float solid = Math.Min(1, left * 2.2f);
            canvas.Disc(at.X, at.Y, grown * 1.7f, Fill.Radial(color.Opacity(.7f * solid), color.Opacity(0)));
            using var _ = canvas.Transform(at.X, at.Y, turn: size);
            canvas.Star(0, 0, grown, color.Opacity(solid), points: 11, inner: .5f);
            canvas.Star(0, 0, grown * .72f, SKColors.White.Opacity(solid), points: 11, inner: .5f);
        }
    }

    sealed class People : Node
    {
        protected override void Arrange()
        {
            foreach (var child in Children)
                ((PitchPerson)child).UpdatePosition();
        }

        /// <summary>
        /// Draws the farthest people first and the nearest last, with the bowler's stumps in between.
        /// </summary>
        protected override void DrawChildren(SKCanvas canvas)
        {
            var persons = Children
                .Cast<PitchPerson>()
                .OrderByDescending(person => person.Spot.Y)
                .ToLookup(person => person.Spot.Y > PitchProjection.StumpsDistance);
            foreach (var person in persons[true])
                person.Render(canvas);
            var stumps = PitchProjection.Project(0, PitchProjection.StumpsDistance);
            Equipment.DrawStumps(
                canvas,
                stumps.X,
                stumps.Y,
                PitchProjection.Scale(PitchProjection.StumpsDistance) * .74f
            );
            foreach (var person in persons[false])
                person.Render(canvas);
        }
    }
}
