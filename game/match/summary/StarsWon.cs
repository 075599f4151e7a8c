/*
 * Lays out three star places in a row and lets the won ones pop in from left to right. The
 * constructor fixes which places are won and when each starts; the animation itself begins in
 * OnStart.
 */
namespace Vantrel.Game;

/// <summary>The stars won in a world tour match, which appear one after another.</summary>
public sealed class StarsWon : Row
{
    const int MaxStars = 3;
    const float Size = 108;
    const float StarDelay = .35f;

    public StarsWon(int stars)
    {
        Justify = .5f;
        Gap = Space.Small;
        // With two stars, places 0 and 1 are won and start after .35 and .7 seconds; the third
        // stays empty.
        for (int i = 0; i < MaxStars; i++)
            Add(new StarPlace(won: i < stars, delay: StarDelay * (i + 1)));
    }

    sealed class StarPlace : Node
    {
        readonly bool won;
        readonly float delay;
        readonly DrawnNode star = new((canvas, r) => WonStar.Draw(canvas, r.MidX, r.MidY, Size, won: true))
        {
            Width = Size,
            Height = Size,
            IsCached = true,
            Bleed = Space.Small,
        };

        public StarPlace(bool won, float delay)
        {
            this.won = won;
            this.delay = delay;
            Width = Size;
            Height = Size;
            if (won)
                Add(star);
        }

        protected override void OnStart()
        {
            if (!won)
                return;
            // Large and invisible first, so that only the empty place shows until the delay is
            // over.
            star.Scale = 2.2f;
            star.Alpha = 0;
            star.FadeTo(1, .1f, delay: delay);
            star.ScaleTo(1, .3f, Ease.Back, delay: delay);
        }

        protected override void Draw(SKCanvas canvas) => WonStar.Draw(canvas, W / 2, H / 2, Size, won: false);
    }
}
