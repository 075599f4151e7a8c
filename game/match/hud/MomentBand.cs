namespace Vantrel.Game;

/// <summary>A moment of the match on a band across the ground. It goes by itself, and at once when it is tapped.</summary>
sealed class MomentBand : Pressable
{
    const float In = .3f, Out = .18f, High = 190, Slant = 46;

    readonly Signal left = new();
    readonly Moment moment;
    readonly Node picture, words;
    float open;
    bool leaving;

    MomentBand(Moment moment)
    {
        this.moment = moment;
        (Anchor, Width, Height, Bleed, Pressed) = (new(.5f, .45f), Screen.PageWidth, High, 60, Leave);
        picture = Add(new Drawn((canvas, r) => moment.Picture(canvas, r)) { Width = 230, Height = High + 30, Anchor = new(0, 1), Shift = new(18, -6), Kept = true, Bleed = 60 });
        words = Add(new Column
        {
            Width = 450,
            Anchor = new(1, .5f),
            Shift = new(-26, 0),
            Children =
            [
                new ShinyText(moment.Text, Letter.Shout.Sized(96), Fill.Down(SKColors.White, moment.Color.Lighter(.45f), moment.Color.Lighter(.1f)), moment.Color.Darker(.75f)),
                new Label(moment.Note, Letter.Name) { Align = .5f, Shadow = true },
            ],
        });
    }

    /// <summary>Takes the place of one that is still there.</summary>
    public static MomentBand Show(Node place, Moment moment)
    {
        foreach (var other in place.Children.OfType<MomentBand>().ToArray()) other.Leave();
        return place.Add(new MomentBand(moment));
    }

    /// <summary>Waits until it goes.</summary>
    public Wait Left() => left.Wait();

    protected override void OnStart()
    {
        (picture.Offset, words.Offset, words.Alpha) = (new(-300, 0), new(260, 0), 0);
        this.Change("Open", 0, 1, In * .7f, value => { open = value; Invalidate(); });
        picture.MoveTo(new SKPoint(), In, Ease.Back);
        words.MoveTo(new SKPoint(), In, Ease.Back);
        words.FadeTo(1, In);
        Run(async () =>
        {
            await Screen!.Time.Seconds(In + moment.Seconds);
            Leave();
        });
    }

    void Leave()
    {
        if (leaving) return;
        leaving = Untouchable = true;
        left.Set();
        picture.MoveTo(new SKPoint(-260, 0), Out, Ease.In);
        words.MoveTo(new SKPoint(200, 0), Out, Ease.In);
        this.FadeTo(0, Out, Ease.In).Then(Destroy);
    }

    protected override void OnDestroy() => left.Set();

    protected override void Draw(SKCanvas canvas)
    {
        var color = moment.Color;
        float half = H / 2 * open;
        Band(half + 9, color.Lighter(.35f), color.Lighter(.35f));
        Band(half, color.Darker(.72f).Faint(.96f), color.Darker(.3f).Faint(.96f));
        canvas.Save();
        canvas.ClipRect(new(0, H / 2 - half, W, H / 2 + half));
        for (int i = 0; i < 7; i++)
        {
            float x = 200 + i * 84;
            using var streak = Slanted(x, x + 14 + i % 3 * 16, H / 2);
            canvas.Shape(streak, SKColors.White.Faint(.05f));
        }
        canvas.Restore();

        void Band(float half, SKColor left, SKColor right)
        {
            using var builder = new SKPathBuilder();
            builder.MoveTo(-10, H / 2 - half + 14);
            builder.LineTo(W + 10, H / 2 - half - 14);
            builder.LineTo(W + 10, H / 2 + half - 14);
            builder.LineTo(-10, H / 2 + half + 14);
            builder.Close();
            using var band = builder.Detach();
            canvas.Shape(band, Fill.Across(left, right, left));
        }
    }

    SKPath Slanted(float from, float to, float half)
    {
        using var builder = new SKPathBuilder();
        builder.MoveTo(from + Slant, H / 2 - half);
        builder.LineTo(to + Slant, H / 2 - half);
        builder.LineTo(to, H / 2 + half);
        builder.LineTo(from, H / 2 + half);
        builder.Close();
        return builder.Detach();
    }
}
