/*
 * Draws the loading page and leaves its changes over time to LandingPageController. The controller
 * writes tips into GameTip, animates Progress and picks children of StarsParent to light up. Build
 * fills StarsParent, so there are no stars to pick before it has run. The nodes are fields because
 * they are changed while the page is shown.
 */
namespace Vantrel.Game;

/// <summary>A ground on a match evening under twinkling stars, a tip, and how far the start has come.</summary>
public sealed class LandingPageView : View
{
    /// <summary>
    /// Also divides the height of the sky among the stars in Star.
    /// </summary>
    const int StarCount = 26;

    public readonly Node StarsParent = new() { Name = "StarsParent" };
    public readonly Paragraph GameTip = new("", Letter.Body) { Align = .5f, Lines = 3, Height = 96 };
    public readonly Bar NewFillingBar = new(0, Palette.Lime) { Height = 16 };
    public readonly Label LoadingPercentage = new("", Letter.Label) { Align = .5f };

    /// <summary>Percents.</summary>
    public float Progress
    {
        get;
        set
        {
            // Bar and text follow from the same value, so they agree: 42.4 fills the bar to .424
            // and shows "Loading 42%". The text is empty until the first assignment, even of 0.
            field = value;
            NewFillingBar.Value = value / 100;
            LoadingPercentage.Text = $"Loading {value:0}%";
        }
    }

    protected override Node Build()
    {
        for (int i = 0; i < StarCount; i++) StarsParent.Add(new Star(i));
        return new Node
        {
            Children =
            [
                new Evening(),
                StarsParent,
                new Column
                {
                    Padding = new Inset(Space.Edge, 200, Space.Edge, 2 * Space.Large),
                    Gap = Space.Medium,
                    Children =
                    [
                        new ShinyText("Vantrel", Letter.Shout, Fill.Down(SKColors.White, Palette.LimeLight, Palette.Lime), Palette.Night),
                        new Spacer(),
                        GameTip,
                        NewFillingBar,
                        LoadingPercentage,
                    ],
                },
            ],
        };
    }

    sealed class Evening : Node
    {
        public Evening() => (Kept, Solid) = (true, true);

        protected override void Draw(SKCanvas canvas)
        {
            Look.Stadium.Draw(canvas, Box, floodlit: true);
            // Darkens the lower 40% gradually, behind the tip and the bar.
            canvas.Box(new SKRect(0, H * .6f, W, H), 0, Fill.Down(Palette.Night.Faint(0), Palette.Night.Faint(.85f)));
        }
    }

    /// <summary>It lights up now and then.</summary>
    sealed class Star : Node
    {
        const float Size = 26;

        public Star(int number)
        {
            // strewn evenly and without a pattern
            const float golden = .618034f;
            // Keeps the fraction of the product: stars 0, 1 and 2 get x = 0, .618 and .236, while
            // y descends evenly from .02 to .98. Subtracting Size below keeps the last star within
            // the page's width.
            float x = number * golden % 1, y = (number + .5f) / StarCount;
            (Width, Height, Anchor, Shift) = (Size, Size, new(0, 0), new(x * (Screen.PageWidth - Size), y * 300));
            (Untouchable, Alpha) = (true, 0);
        }

        protected override void Draw(SKCanvas canvas)
        {
            canvas.Box(Box, 0, Fill.Glow(SKColors.White.Faint(.4f), SKColors.White.Faint(0)));
            canvas.Disc(W / 2, H / 2, 2.2f, SKColors.White);
        }
    }
}
