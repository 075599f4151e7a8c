namespace Vantrel.Game;

/// <summary>The cricket ground at night, where a kit bag drops and opens.</summary>
sealed class KitOpeningScene : Node
{
    /// <summary>The vertical position of the glow behind the cards of an open kit.</summary>
    public const float LightY = 372;

    const float BagY = 690;
    const float OpenBagY = 985;
    const float OpenBagScale = .57f;
    const float MoveSeconds = .45f;
    const float ShineSize = 1350;

    readonly NightBackground lightBackground;
    readonly Node darkBackground = new()
    {
        Children = [new NightBackground(), new DrawnNode(DrawSpotlight) { IsCached = true }],
        IgnoresInput = true,
    };
    readonly AnimatedKitBag bag;
    readonly DrawnNode shine;
    readonly Grass grass = new();
    readonly Sparks sparks = new(Palette.GoldLight);

    public KitOpeningScene(KitTier tier)
    {
        var light = (RewardKit.GetGlowColor(tier), RewardKit.GetGlowColor(tier).Mix(Palette.Gold, .3f));
        lightBackground = new()
        {
            Light = light,
            LightY = 0,
            Alpha = 0,
        };
        shine = new((canvas, r) => NightBackground.PaintLight(canvas, r.MidX, r.MidY, light))
        {
            IsCached = true,
            IgnoresInput = true,
            Alpha = 0,
            Width = ShineSize,
            Height = ShineSize,
            Shift = new((Screen.PageWidth - ShineSize) / 2, LightY - ShineSize / 2),
        };
        bag = new(tier) { Shift = new((Screen.PageWidth - AnimatedKitBag.Size) / 2, BagY - AnimatedKitBag.Size / 2) };
        Children = [darkBackground, lightBackground, shine, grass, bag, sparks];
    }

    /// <summary>The point on the screen from which cards emerge.</summary>
    public SKPoint OpeningPoint => bag.OpeningPoint;

    /// <summary>Drops the bag, makes it hop, and opens it. Completes when it is open.</summary>
    /// <param name="playSound">Plays the sound with the given name.</param>
    public async Task Open(Action<string> playSound)
    {
        var time = Screen!.Time;
        await bag.Drop();
        playSound(Sounds.KitDrop);
        grass.Burst(bag.GroundPoint, 46, 560, spread: 150, size: 12, life: .7f);
        this.Shake(12, .35f);
        await time.RealSeconds(.4);
        // started now, so that the sound's last chord is heard when the lid opens
        playSound(Sounds.KitOpening);
        await bag.HopUp(strength: .5f, side: -1);
        await bag.HopUp(strength: .8f, side: 1);
        await bag.HopUp(strength: 1, side: -1);
        bag.OpenUp();
        shine.Offset = new(0, bag.OpeningPoint.Y - LightY);
        ShowLight();
        sparks.Burst(bag.OpeningPoint, 60, 1100, spread: 130, size: 26, life: 1.1f);
        await time.RealSeconds(MoveSeconds);
    }

    public void ShowLight()
    {
        shine.FadeTo(1, .3f);
        lightBackground.FadeTo(1, .3f).Then(() => darkBackground.Active = false);
    }

    /// <summary>
    /// Moves the open bag down to make room for the cards, and moves the light to where the cards appear.
    /// </summary>
    public Wait MoveBagDown()
    {
        shine.MoveTo(default(SKPoint), MoveSeconds * 2, Ease.InOut);
        bag.ScaleTo(OpenBagScale, MoveSeconds, Ease.InOut);
        return bag.MoveTo(new SKPoint(0, OpenBagY - BagY), MoveSeconds, Ease.InOut).UntilEnded();
    }

    /// <summary>Animates the bag as a card comes out of it.</summary>
    public void SquashBag() => bag.SquashBriefly();

    /// <summary>Moves the bag off the screen.</summary>
    public void RemoveBag()
    {
        bag.MoveTo(new SKPoint(0, Screen.PageHeight - BagY + AnimatedKitBag.Size), .5f, Ease.In);
        shine.MoveTo(default(SKPoint), MoveSeconds, Ease.InOut);
    }

    /// <summary>Lets sparks fly from the card that is shown.</summary>
    public void Sparkle(bool isGreatCard)
    {
        var center = new SKPoint(W / 2, LightY);
        if (isGreatCard)
            sparks.Burst(center, 60, 950, size: 26, life: 1);
        else
            sparks.Burst(center, 24, 620, size: 20, life: 1);
    }

    /// <summary>Draws a spotlight on the place where the bag will land.</summary>
    static void DrawSpotlight(SKCanvas canvas, SKRect r)
    {
        const float GroundY = BagY + AnimatedKitBag.Size * .37f;
        string beam = $"M300 -40 L420 -40 L640 {GroundY} L80 {GroundY} Z";
        canvas.DrawBlurredShape(beam, new SKColor(0xFFDDEBFF).WithOpacity(.16f), 16);

        // the light on the ground is a flat oval
        var light = new SKColor(0xFFE8F6D0);
        var lightFill = Fill.Radial(light.WithOpacity(.5f), light.WithOpacity(.2f), light.WithOpacity(0));
        using var ground = canvas.Transform(r.MidX, GroundY);
        canvas.Scale(1, .22f);
        canvas.DrawDisc(0, 0, 320, lightFill);
    }

    /// <summary>Grass that flies up when the bag hits the ground.</summary>
    sealed class Grass : Particles
    {
        static readonly SKColor[] greens = [new(0xFF3E8F4A), new(0xFF2A6B3C), new(0xFF6BBF5A)];

        public Grass()
            : base(60, DrawBlade)
        {
            Gravity = 1300;
            IgnoresInput = true;
        }

        static void DrawBlade(SKCanvas canvas, in Particle blade)
        {
            var color = greens[blade.Number % greens.Length].WithOpacity(Math.Min(1, blade.LifeLeft * 2));
            using var _ = canvas.Transform(blade.Position.X, blade.Position.Y, turn: blade.Rotation * 360);
            canvas.DrawBox(-blade.Size / 2, -blade.Size / 5, blade.Size, blade.Size / 2.5f, 2, color);
        }
    }
}
