namespace Vantrel.Game;

/// <summary>An animated kit bag that drops onto the grass, hops about, and opens.</summary>
sealed class AnimatedKitBag : Node
{
    public const float Size = 500;

    const float FallHeight = 1100;
    const float FallSeconds = .5f;
    const float SquashSeconds = .4f;
    const float HopHeight = 46;
    const float HopSeconds = .34f;
    const float OpenSeconds = .45f;

    readonly Node shadow;
    readonly Bag bag;

    public AnimatedKitBag(KitTier tier)
    {
        Width = Size;
        Height = Size;
        IgnoresInput = true;
        shadow = Add(
            new DrawnNode(DrawShadow)
            {
                Width = Size,
                Height = 60,
                Shift = new(0, Size * .85f),
                Bleed = 30,
            }
        );
        bag = Add(new Bag(tier));
        // the bag stays above the screen until it falls
        bag.Offset = new(0, -FallHeight);
        bag.Rotation = -10;
        shadow.Scale = .2f;
        shadow.Alpha = 0;
    }

    static void DrawShadow(SKCanvas canvas, SKRect r) =>
        canvas.DrawBlurredOval(r.MidX, r.MidY, Size * .36f, Size * .045f, Palette.Night.WithOpacity(.75f), 8);

    /// <summary>The point on the screen from which cards emerge.</summary>
    public SKPoint OpeningPoint => WorldMatrix.MapPoint(new SKPoint(Size / 2, Size * .36f));

    public SKPoint GroundPoint => WorldMatrix.MapPoint(new SKPoint(Size / 2, Size * .87f));

    /// <summary>Drops the bag. Completes when it hits the ground, while it's still squashed from the impact.</summary>
    public async Task Drop()
    {
        shadow.ScaleTo(1, FallSeconds, Ease.In);
        shadow.FadeTo(1, FallSeconds, Ease.In);
        bag.RotateTo(0, FallSeconds, Ease.In);
        await bag.MoveTo(default(SKPoint), FallSeconds, Ease.In).UntilEnded();
        bag.Squash(.24f, SquashSeconds);
    }

    /// <summary>Makes the bag hop and glow, as if something wanted to get out.</summary>
    /// <param name="strength">How high the bag hops and how brightly it glows, up to 1.</param>
    /// <param name="side">The side to which the bag tilts: -1 for left, 1 for right.</param>
    public async Task HopUp(float strength, int side)
    {
        bag.Glow(strength);
        bag.Squash(.1f, .14f);
        bag.RotateTo(side * 7 * strength, HopSeconds / 2);
        await bag.MoveTo(new SKPoint(0, -HopHeight * strength), HopSeconds / 2, Ease.Out).UntilEnded();
        bag.RotateTo(0, HopSeconds / 2, Ease.In);
        await bag.MoveTo(default(SKPoint), HopSeconds / 2, Ease.In).UntilEnded();
        bag.Squash(.12f * strength, .3f);
    }

    public void OpenUp()
    {
        bag.Squash(-.16f, OpenSeconds);
        bag.Animate("Open", 0, 1, OpenSeconds, progress => bag.OpenProgress = progress, Ease.Back);
    }

    /// <summary>Squashes the bag for a moment when a card comes out of it.</summary>
    public void SquashBriefly() => bag.Squash(.1f, .35f);

    sealed class Bag : Node
    {
        readonly KitTier tier;
        readonly CachedDrawing closedBag,
            openBag;

        /// <summary>How much wider and lower the bag is than usual, as a fraction.</summary>
        float squash;
        float glow;

        public Bag(KitTier tier)
        {
            this.tier = tier;
            Pivot = new(.5f, .86f);
            Bleed = Size * .35f;
            IsCached = true;
            closedBag = CacheDrawing(openProgress: 0);
            openBag = CacheDrawing(openProgress: 1);
        }

        /// <summary>
        /// Caches a drawing of the closed or the open bag. Squashing the bag only scales this drawing.
        /// </summary>
        CachedDrawing CacheDrawing(float openProgress) =>
            new(Drawing.SquareAround(0, 0, Size * .85f), canvas =>
                RewardKit.Draw(canvas, 0, 0, Size, tier, openProgress)
            );

        protected override void OnDestroy()
        {
            closedBag.Dispose();
            openBag.Dispose();
        }

        public float OpenProgress
        {
            get;
            set
            {
                field = value;
                Invalidate();
            }
        }

        /// <summary>
        /// Squashes the bag for a moment. If <paramref name="amount"/> is negative, the bag is stretched instead.
        /// </summary>
        public void Squash(float amount, float seconds)
        {
            this.Animate("Give", seconds, ShowProgress, Ease.Linear);

            // the bag swings back and forth, more and more weakly
            void ShowProgress(float progress)
            {
                squash = amount * MathF.Cos(progress * MathF.PI * 2.5f) * (1 - progress);
                Invalidate();
            }
        }

        /// <summary>Lets light shine through the gap below the lid.</summary>
        public void Glow(float strength) => this.Animate("Glow", glow, strength, .25f, value =>
            {
                glow = value;
                Invalidate();
            });

        protected override void Draw(SKCanvas canvas)
        {
            // squash the bag against the ground, then draw it around its centre
            float groundY = H * .86f;
            using var squashed = canvas.Transform(W / 2, groundY);
            canvas.Scale(1 + squash, 1 - squash);
            canvas.Translate(0, H / 2 - groundY);

            var light = RewardKit.GetGlowColor(tier);
            if (glow > 0)
                canvas.DrawDisc(0, -60, Size * .55f, Fill.Radial(light.WithOpacity(.5f * glow), light.WithOpacity(0)));
            if (OpenProgress == 0)
                closedBag.Draw(canvas);
            else if (OpenProgress == 1)
                openBag.Draw(canvas);
            else
                RewardKit.Draw(canvas, 0, 0, Size, tier, OpenProgress, moves: true);
            if (glow > 0 && OpenProgress == 0)
                DrawLightInGap(canvas, light);
        }

        /// <summary>Draws the light that shines through the gap below the closed lid.</summary>
        void DrawLightInGap(SKCanvas canvas, SKColor light)
        {
            // in units of which the bag is 200 high, from its centre
            const string Gap = "M-76 -13 L76 -13";
            const string Glow = "M-82 -15 L82 -15 L82 -9 L-82 -9 Z";
            using var units = canvas.Transform(0, 0, Size / 200);
            canvas.DrawBlurredShape(Glow, light.Lighten(.5f).WithOpacity(glow), 4);
            canvas.DrawShape(Gap, SKColors.White.WithOpacity(glow), 2.5f);
        }
    }
}
