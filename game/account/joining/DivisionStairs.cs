namespace Vantrel.Game;

/// <summary>
/// Shows all divisions as steps up to the cup of the premier league. The view moves from there down to the step on which the club begins.
/// </summary>
sealed class DivisionStairs : Node
{
    const int Steps = 9;
    const float Apart = 250, Rise = 132, Wide = 236, Deep = 1100, MiddleX = 360, MiddleY = 640;

    readonly Node stairs = new();
    readonly Step premier;
    readonly Rays rays = new(Palette.GoldLight, Palette.Gold) { Anchor = default(SKPoint), Width = 860, Height = 860, Alpha = 0 };
    readonly ClubCrest crest;
    readonly Symbol arrow = new(Icon.ArrowDownBold, Palette.Lime, 76) { Anchor = default(SKPoint), Alpha = 0 };

    public DivisionStairs(string logo)
    {
        var top = TopOf(0);
        rays.Shift = new(top.X - 430, top.Y - 560);
        stairs.Add(rays);
        Step? last = null;
        for (int i = Steps - 1; i >= 0; i--)
        {
            var at = TopOf(i);
            last = stairs.Add(new Step(i) { Anchor = default(SKPoint), Bleed = 250, Width = Wide, Height = Deep, Shift = new(at.X - Wide / 2, at.Y) });
        }
        premier = last!;
        var own = TopOf(Steps - 1);
        crest = stairs.Add(new ClubCrest(logo, 150) { Anchor = default(SKPoint), Shift = new(own.X - 75, own.Y - 150) });
        arrow.Shift = new(own.X - 38, own.Y - 260);
        stairs.Add(arrow);
        Children = [stairs];
        (premier.Offset, premier.Alpha) = (new(0, Deep / 2), 0);
        LookAt(0);
    }

    /// <summary>Returns the top of a step. Step 0 is the highest.</summary>
    static SKPoint TopOf(int step) => new(-step * Apart, step * Rise);

    void LookAt(float step) => stairs.Offset = new(MiddleX + step * Apart, MiddleY - step * Rise);

    /// <param name="play">Plays a sound.</param>
    public async Task ShowCup(Action<string> play)
    {
        var time = Screen!.Time;
        await time.RealSeconds(.5);
        premier.FadeTo(1, .2f);
        await premier.MoveTo(default(SKPoint), .4f).Ended();
        play(Sounds.Chime);
        await rays.FadeTo(1, .3f).Ended();
        await time.RealSeconds(.8);
    }

    /// <summary>Moves the view down to the step on which the club begins.</summary>
    public async Task GoDown(Action<string> play)
    {
        var time = Screen!.Time;
        await this.Change("Way", 0, Steps - 1, 3, LookAt, Ease.InOut).Ended();
        play(Sounds.LevelUp);
        crest.Scale = 1.4f;
        crest.ScaleTo(1, .4f, Ease.Back);
        arrow.FadeTo(1, .2f);
        this.Enliven(_ => arrow.Offset = new(0, 12 * MathF.Sin((float)time.Real * 6)));
    }

    /// <summary>One division. The cups get smaller on the way down, and the lowest step has none.</summary>
    sealed class Step(int number) : Node
    {
        const float High = 210;

        static readonly string[] names =
        [
            "Premier league", "Division II", "Division III", "Division IV", "Division V", "Division VI", "Division VII", "Division VIII", "Qualifiers",
        ];

        protected override void Draw(SKCanvas canvas)
        {
            var metal = number switch { 0 => Metal.Gold, < 3 => Metal.Silver, < 7 => Metal.Bronze, _ => Metal.Emerald };
            var stone = Palette.Blue.Darker(.12f * Math.Min(number, 4));
            canvas.Box(new SKRect(0, 0, W, H), 10, Fill.Across(stone.Lighter(.25f), stone, stone.Darker(.5f)));
            canvas.Box(new SKRect(0, 200, W, H), 0, Fill.Between(0, 200, 0, 900, Palette.Night.Faint(0), Palette.Night.Faint(.96f)));
            canvas.Oval(W / 2, 2, W / 2, 20, stone.Lighter(.45f));
            canvas.Oval(W / 2, -2, W / 2 - 10, 15, Fill.Across(metal.Light, metal.Body));
            var (name, style) = Texts.Fit(names[number], Letter.Name, W - 24);
            canvas.Text(name, W / 2, 64, style, .5f, shadow: true);
            if (number < Steps - 1) Trophy.Cup(canvas, W / 2, -High * .44f + number * 5, High - number * 14, metal, number == 0 ? "" : $"{number + 1}");
        }
    }
}
