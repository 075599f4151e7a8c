namespace Vantrel.Game;

/// <summary>
/// Shows all divisions as steps up to the premier league's trophy. The view starts at the trophy, and moves down to the
/// step on which the club starts.
/// </summary>
sealed class DivisionStairs : Node
{
    const int StepCount = 9;
    const float StepDistance = 250;
    const float StepRise = 132;
    const float StepWidth = 236;
    const float StepDepth = 1100;
    const float CenterX = 360;
    const float CenterY = 640;
    const float RaysSize = 860;
    const float CrestSize = 150;
    const float ArrowSize = 76;

    /// <summary>Steps are numbered from the top, as divisions are.</summary>
    const int TopStep = 0;
    const int LowestStep = StepCount - 1;

    readonly Node stairs = new();
    readonly Step topStep = CreateStep(TopStep);
    readonly Rays rays = new(Palette.GoldLight, Palette.Gold)
    {
        Anchor = default(SKPoint),
        Width = RaysSize,
        Height = RaysSize,
        Alpha = 0,
    };
    readonly ClubCrest crest;
    readonly IconView arrow = new(Icon.ArrowDownBold, Palette.Lime, ArrowSize) { Anchor = default(SKPoint), Alpha = 0 };

    public DivisionStairs(string logo)
    {
        // each step is drawn over the next lower one, and the trophy's rays are behind all of them
        stairs.Add(rays);
        for (int number = LowestStep; number > TopStep; number--)
            stairs.Add(CreateStep(number));
        stairs.Add(topStep);
        var trophyPosition = PositionOf(TopStep);
        rays.Shift = new(trophyPosition.X - RaysSize / 2, trophyPosition.Y - 560);
        topStep.Offset = new(0, StepDepth / 2);
        topStep.Alpha = 0;

        // the club's crest stands on the lowest step, with an arrow above it
        var clubPosition = PositionOf(LowestStep);
        crest = new(logo, CrestSize)
        {
            Anchor = default(SKPoint),
            Shift = new(clubPosition.X - CrestSize / 2, clubPosition.Y - CrestSize),
        };
        arrow.Shift = new(clubPosition.X - ArrowSize / 2, clubPosition.Y - 260);
        stairs.Add(crest);
        stairs.Add(arrow);

        Children = [stairs];
        MoveViewTo(TopStep);
    }

    static Step CreateStep(int number)
    {
        var position = PositionOf(number);
        return new(number)
        {
            Anchor = default(SKPoint),
            Bleed = 250,
            Width = StepWidth,
            Height = StepDepth,
            Shift = new(position.X - StepWidth / 2, position.Y),
        };
    }

    /// <summary>Returns the middle of a step's upper edge.</summary>
    static SKPoint PositionOf(int step) => new(-step * StepDistance, step * StepRise);

    void MoveViewTo(float step) => stairs.Offset = new(CenterX + step * StepDistance, CenterY - step * StepRise);

    /// <param name="play">Plays a sound.</param>
    public async Task AnimateTrophy(Action<string> play)
    {
        var time = Screen!.Time;
        await time.RealSeconds(.5);
        topStep.FadeTo(1, .2f);
        await topStep.MoveTo(default(SKPoint), .4f).UntilEnded();
        play(Sounds.Chime);
        await rays.FadeTo(1, .3f).UntilEnded();
        await time.RealSeconds(.8);
    }

    /// <summary>Moves the view down to the step on which the club starts.</summary>
    public async Task AnimateDescent(Action<string> play)
    {
        var time = Screen!.Time;
        await this.Animate("Way", TopStep, LowestStep, 3, MoveViewTo, Ease.InOut).UntilEnded();
        play(Sounds.LevelUp);
        crest.Scale = 1.4f;
        crest.ScaleTo(1, .4f, Ease.Back);
        arrow.FadeTo(1, .2f);
        this.AnimateDecoration(_ => arrow.Offset = new(0, 12 * MathF.Sin((float)time.Real * 6)));
    }

    /// <summary>
    /// A step for one division, with its trophy. The trophies get smaller towards the bottom, and the lowest step has
    /// none.
    /// </summary>
    sealed class Step(int number) : Node
    {
        const float TrophyHeight = 210;

        static readonly string[] names =
        [
            "Premier league",
            "Division II",
            "Division III",
            "Division IV",
            "Division V",
            "Division VI",
            "Division VII",
            "Division VIII",
            "Qualifiers",
        ];

        protected override void Draw(SKCanvas canvas)
        {
            var metal = number switch
            {
                0 => Metal.Gold,
                < 3 => Metal.Silver,
                < 7 => Metal.Bronze,
                _ => Metal.Emerald,
            };
            DrawColumn(canvas, metal);
            var (name, style) = Texts.Fit(names[number], TextStyles.Name, W - 24);
            canvas.DrawText(name, W / 2, 64, style, .5f, shadow: true);
            if (number != LowestStep)
                DrawTrophy(canvas, metal);
        }

        /// <summary>Draws the trophy on the step. The lower the division, the smaller it is.</summary>
        void DrawTrophy(SKCanvas canvas, Metal metal)
        {
            float height = TrophyHeight - number * 14;
            float centerY = -TrophyHeight * .44f + number * 5;
            string division = number == TopStep ? "" : $"{number + 1}";
            Trophy.DrawCup(canvas, W / 2, centerY, height, metal, division);
        }

        /// <summary>
        /// Draws the round column that the step consists of. Its lower end disappears in the dark, and its upper end
        /// has a metal plate.
        /// </summary>
        void DrawColumn(SKCanvas canvas, Metal metal)
        {
            const float ShadeTop = 200;
            const float ShadeBottom = 900;
            var stone = Palette.Blue.Darken(.12f * Math.Min(number, 4));
            canvas.DrawBox(new SKRect(0, 0, W, H), 10, Fill.Horizontal(stone.Lighten(.25f), stone, stone.Darken(.5f)));
            var shade = Fill.Linear(
                0,
                ShadeTop,
                0,
                ShadeBottom,
                Palette.Night.WithOpacity(0),
                Palette.Night.WithOpacity(.96f)
            );
            canvas.DrawBox(new SKRect(0, ShadeTop, W, H), 0, shade);
            canvas.DrawOval(W / 2, 2, W / 2, 20, stone.Lighten(.45f));
            canvas.DrawOval(W / 2, -2, W / 2 - 10, 15, Fill.Horizontal(metal.Light, metal.Body));
        }
    }
}
