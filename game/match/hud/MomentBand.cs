/*
 * Shows a moment of the match as a slanted band, with a picture on the left and words on the right
 * that slide in from their own sides. Come places both outside and starts the tweens; Go sends
 * them back and returns the fade of the whole band. A tween in Come raises the field open from 0
 * to 1, and Draw scales the height of the band with it.
 */
namespace Vantrel.Game;

/// <summary>A moment of the match on a band across the ground.</summary>
sealed class MomentBand : Passing
{
    const float In = .3f, Out = .18f, High = 190, Rise = 14, Slant = 46;

    readonly Moment moment;
    readonly Node picture, words;
    float open;

    public readonly IconButton Share = new(Icon.Camera, 56) { Name = "Share" };

    public MomentBand(Moment moment)
    {
        this.moment = moment;
        (Anchor, Width, Height, Bleed) = (new(.5f, .45f), Screen.PageWidth, High, 60);
        Share.Active = moment.Share != null;
        picture = Add(new Drawn((canvas, r) => moment.Picture(canvas, r)) { Width = 230, Height = High + 30, Anchor = new(0, 1), Shift = new(18, -6), Kept = true, Bleed = 60 });
        words = Add(new Column
        {
            Width = 450,
            Anchor = new(1, .5f),
            Shift = new(-26, 0),
            Children =
            [
                new ShinyText(moment.Text, Letter.Shout.Sized(96), Fill.Down(SKColors.White, moment.Color.Lighter(.45f), moment.Color.Lighter(.1f)), moment.Color.Darker(.75f)),
                new Row { Along = .5f, Gap = Space.Medium, Children = [new Label(moment.Note, Letter.Name) { Align = .5f, Shadow = true }, Share] },
            ],
        });
    }

    protected override float Seconds => In + moment.Seconds;

    protected override void Come()
    {
        (picture.Offset, words.Offset, words.Alpha) = (new(-300, 0), new(260, 0), 0);
        // Takes .21 of the .3 seconds of the entrance, so the band is fully open before the
        // picture and the words come to rest.
        this.Change("Open", 0, 1, In * .7f, value => { open = value; Invalidate(); });
        picture.MoveTo(new SKPoint(), In, Ease.Back);
        words.MoveTo(new SKPoint(), In, Ease.Back);
        words.FadeTo(1, In);
    }

    protected override Tween Go()
    {
        picture.MoveTo(new SKPoint(-260, 0), Out, Ease.In);
        words.MoveTo(new SKPoint(200, 0), Out, Ease.In);
        return this.FadeTo(0, Out, Ease.In);
    }

    protected override void Draw(SKCanvas canvas)
    {
        const int streaks = 7;
        var color = moment.Color;
        float half = H / 2 * open, middle = H / 2;
        // The lighter band goes first and reaches 9 further up and down, so a rim of it stays
        // visible around the darker one.
        Band(half + 9, color.Lighter(.35f), color.Lighter(.35f));
        Band(half, color.Darker(.72f).Faint(.96f), color.Darker(.3f).Faint(.96f));
        for (int i = 0; i < streaks; i++)
        {
            // The widths repeat as 14, 30 and 46, which keeps the streaks from looking like a
            // regular grid.
            float x = 200 + i * 84, end = x + 14 + i % 3 * 16;
            canvas.Patch(SKColors.White.Faint(.05f), new(x + Slant * open, middle - half), new(end + Slant * open, middle - half), new(end, middle + half), new(x, middle + half));
        }

        // Rise puts the left end 14 lower and the right end 14 higher, so the band climbs by 28
        // across its width.
        void Band(float half, SKColor edge, SKColor inside) => canvas.Patch(
            Fill.Across(edge, inside, edge),
            new(-10, middle - half + Rise), new(W + 10, middle - half - Rise), new(W + 10, middle + half - Rise), new(-10, middle + half + Rise));
    }
}
