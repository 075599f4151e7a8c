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

    readonly Particles fireworks = new(420, DrawFireworkSpark)
    {
        Gravity = 90,
        Drag = .86f,
        IgnoresInput = true,
    };
    readonly People people = new();
    readonly Veil darkVeil = new(Palette.Night);
    readonly Veil flash = new(SKColors.White);
    readonly ImpactStar impact = new();

    /// <summary>The continuations of the stands on the left and on the right, for wide windows.</summary>
    readonly PitchPicture[] sides;

    /// <summary>The point in the middle of the view (X and Y), and the zoom (Z).</summary>
    Vector3 view;

    /// <summary>The view at the end of the movement.</summary>
    Vector3 targetView;

    /// <summary>The speed of the movement. After one second, e^-rate of the distance is left.</summary>
    float rate = 3;
    FrameCallback? movement;

    /// <param name="occasion">The text on the middle board behind the bowler.</param>
    public PitchView(string occasion)
    {
        Width = PitchProjection.PictureWidth;
        Height = PitchProjection.PictureHeight;
        Pivot = default;
        IgnoresInput = true;
        float scoreboardX = PitchProjection.PictureWidth / 2 - LampScoreboard.BoardWidth / 2;
        Scoreboard = new() { Shift = new(scoreboardX, PitchProjection.PageArea.Top + 22) };
        float right = PitchProjection.PictureWidth;
        sides =
        [
            new(occasion, -PitchProjection.SideWidth, Overlap) { Active = false },
            new(occasion, right - Overlap, right + PitchProjection.SideWidth) { Active = false },
        ];
        Children =
        [
            .. sides,
            new PitchPicture(occasion, 0, PitchProjection.PictureWidth),
            fireworks,
            Crowd,
            Scoreboard,
            people,
            darkVeil,
            Ball,
            impact,
            Sparks,
            flash,
        ];
        targetView = GetBatterView(zoom: 1);
        view = targetView;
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
        new(220, DrawSparkOrConfetti)
        {
            Gravity = 520,
            Drag = .8f,
            IgnoresInput = true,
        };

    /// <summary>Draws every third piece as confetti, and the others as sparks that shrink.</summary>
    static void DrawSparkOrConfetti(SKCanvas canvas, in Particle piece)
    {
        float x = piece.Position.X;
        float y = piece.Position.Y;
        bool isConfetti = piece.Number % 3 == 0;
        if (isConfetti)
        {
            Confetti.Draw(canvas, x, y, piece.Size * 1.5f, piece.Number, piece.Rotation);
            return;
        }
        var color = Palette.GoldLight.Mix(SKColors.White, piece.LifeLeft);
        canvas.Star(x, y, piece.Size * piece.LifeLeft, color, points: 4, inner: .35f);
    }

    public void LaunchFirework(SKPoint at) => fireworks.Burst(at, SparksPerFirework, 330, size: 7, life: 1.5f);

    /// <summary>Draws a spark that is very bright at first, and then takes the colour of its firework.</summary>
    static void DrawFireworkSpark(SKCanvas canvas, in Particle spark)
    {
        int fireworkNumber = spark.Number / SparksPerFirework;
        var color = fireworkColors[fireworkNumber % fireworkColors.Length];
        float radius = spark.Size * (.4f + .6f * spark.LifeLeft);
        float opacity = Math.Min(1, spark.LifeLeft * 1.6f);
        var brightColor = color.Mix(SKColors.White, spark.LifeLeft * .6f).WithOpacity(opacity);
        canvas.DrawDisc(spark.Position.X, spark.Position.Y, radius, brightColor);
    }

    /// <summary>
    /// Shows the bat hitting the ball: a star bursts, sparks fly, the picture shakes, and everything is bright for a
    /// moment.
    /// </summary>
    /// <param name="strength">From 0 to 1.</param>
    public void ShowImpact(SKPoint at, float strength, SKColor color)
    {
        float starSize = 60 + 115 * strength;
        int sparkCount = (int)(42 * strength);
        float sparkSpeed = 240 + 480 * strength;
        float sparkSize = 11 + 6 * strength;
        float sparkLife = .5f + .36f * strength;
        float shakeDistance = 3 + 13 * strength;
        float shakeSeconds = .2f + .2f * strength;
        float flashBrightness = .5f * strength;
        impact.Show(at, starSize, color);
        Sparks.Burst(at, sparkCount, sparkSpeed, size: sparkSize, life: sparkLife);
        this.Shake(shakeDistance, shakeSeconds);
        flash.Animate("Flash", flashBrightness, 0, .16f, brightness => flash.Strength = brightness);
    }

    /// <summary>How much everything but the ball is darkened, from 0 to 1.</summary>
    public float Darkness
    {
        get => darkVeil.Strength;
        set => darkVeil.Strength = value;
    }

    public PitchPerson Add(PlayerAppearance look, Outfit outfit, SKPoint spot, float turn = 0) =>
        people.Add(new PitchPerson(look, outfit, spot, turn));

    public IEnumerable<PitchPerson> Persons => people.Children.Cast<PitchPerson>();

    /// <summary>The view of the batter. At any zoom, the scoreboard stays at the top of the page.</summary>
    static Vector3 GetBatterView(float zoom)
    {
        var pageArea = PitchProjection.PageArea;
        return new(pageArea.MidX, pageArea.Top + pageArea.Height / 2 / zoom, zoom);
    }

    /// <summary>Moves the view to a point in the picture and zooms. The movement starts fast and slows down.</summary>
    /// <param name="rate">The speed: after one second, e^-rate of the distance is left.</param>
    public void MoveViewTo(SKPoint at, float zoom, float rate = 3) => MoveView(new(at.X, at.Y, zoom), rate);

    /// <summary>Moves the view back to the batter.</summary>
    public void WatchBatter(float zoom = 1, float rate = 3) => MoveView(GetBatterView(zoom), rate);

    /// <summary>Moves the view to a point immediately, without an animation.</summary>
    public void CutTo(SKPoint at, float zoom)
    {
        MoveViewTo(at, zoom);
        view = targetView;
        ApplyView();
    }

    protected override void OnStart() => MoveView(targetView, rate);

    void MoveView(Vector3 target, float rate)
    {
        targetView = target;
        this.rate = rate;
        bool isMoving = movement is { IsRunning: true };
        if (Screen != null && !isMoving)
            movement = this.EachFrame(StepView);
    }

    void StepView(float seconds)
    {
        view += (targetView - view) * (1 - MathF.Exp(-rate * seconds));
        if (Vector3.Distance(view, targetView) < .1f)
            view = targetView;
        ApplyView();
        if (view == targetView)
            movement!.Stop();
    }

    /// <summary>Scales and moves the picture to show the view. The edges of the picture stay out of sight.</summary>
    void ApplyView()
    {
        float sideWidth = Crowd.SideWidth;
        Scale = Math.Max(view.Z, VisibleWidth / (PitchProjection.PictureWidth + 2 * sideWidth));
        float x = VisibleWidth / 2 - view.X * Scale;
        float y = Stage.Screen.PageHeight / 2 - view.Y * Scale;
        float maxX = sideWidth * Scale;
        // if the picture just fills the window, a rounding error can make the minimum larger than the maximum
        float minX = Math.Min(maxX, VisibleWidth - (PitchProjection.PictureWidth + sideWidth) * Scale);
        float minY = Stage.Screen.PageHeight - PitchProjection.PictureHeight * Scale;
        Offset = new(Math.Clamp(x, minX, maxX), Math.Clamp(y, minY, 0));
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
                canvas.DrawBox(Bounds.Grown(Bleed), color.WithOpacity(Strength));
        }
    }

    /// <summary>A star with many points that flashes where the ball is hit.</summary>
    sealed class ImpactStar : Node
    {
        const float Seconds = .26f;

        SKPoint position;
        SKColor color;
        float size;

        /// <summary>The part of the time for which the star is still visible, from 1 to 0.</summary>
        float timeLeft;

        public ImpactStar() => IgnoresInput = true;

        public void Show(SKPoint position, float size, SKColor color)
        {
            this.position = position;
            this.size = size;
            this.color = color;
            this.Animate(
                "Left",
                1,
                0,
                Seconds,
                left =>
                {
                    timeLeft = left;
                    Invalidate(Drawing.SquareAround(position.X, position.Y, 2 * size));
                },
                Ease.Linear
            );
        }

        /// <summary>Draws a coloured star with a white one inside it. Both grow and fade.</summary>
        protected override void Draw(SKCanvas canvas)
        {
            if (timeLeft <= 0)
                return;
            float radius = size * (1.1f - .5f * timeLeft * timeLeft);
            float opacity = Math.Min(1, timeLeft * 2.2f);
            var glow = Fill.Radial(color.WithOpacity(.7f * opacity), color.WithOpacity(0));
            canvas.DrawDisc(position.X, position.Y, radius * 1.7f, glow);
            // the angle is arbitrary: this one makes stars of different sizes point in different directions
            using var _ = canvas.Transform(position.X, position.Y, turn: size);
            canvas.Star(0, 0, radius, color.WithOpacity(opacity), points: 11, inner: .5f);
            canvas.Star(0, 0, radius * .72f, SKColors.White.WithOpacity(opacity), points: 11, inner: .5f);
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
            var farthestFirst = Children.Cast<PitchPerson>().OrderByDescending(person => person.Spot.Y).ToArray();
            foreach (var person in farthestFirst)
                if (IsBehindStumps(person))
                    person.Render(canvas);
            DrawStumps(canvas);
            foreach (var person in farthestFirst)
                if (!IsBehindStumps(person))
                    person.Render(canvas);
        }

        static bool IsBehindStumps(PitchPerson person) => person.Spot.Y > PitchProjection.StumpsDistance;

        static void DrawStumps(SKCanvas canvas)
        {
            const float StumpsHeight = .74f;
            const float Distance = PitchProjection.StumpsDistance;
            var foot = PitchProjection.Project(0, Distance);
            Equipment.DrawStumps(canvas, foot.X, foot.Y, PitchProjection.GetScale(Distance) * StumpsHeight);
        }
    }
}
