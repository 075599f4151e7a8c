/*
 * Drops pieces of paper one by one from above the top edge, spread over the node's width, and
 * leaves their movement and drawing to the base class.
 */
namespace Vantrel.Look;

/// <summary>Paper that falls over a page, or bursts out of a point.</summary>
public sealed class ConfettiShower : Particles
{
    /// <summary>
    /// One rain has at most about 55 × 4 = 220 pieces alive at once, as each has a Life of 4, which
    /// stays below the 260 given to the base.
    /// </summary>
    const int Most = 260, ASecond = 55;

    public ConfettiShower() : base(Most, (canvas, in piece) => Confetti.Draw(canvas, piece.At.X, piece.At.Y, piece.Size, piece.Number, piece.Turn)) =>
        (Gravity, Drag, Untouchable) = (420, .8f, true);

    /// <summary>Lets paper fall from above for some seconds.</summary>
    public Routine Rain(float seconds = 4) => Run(async () =>
    {
        // The fixed seed makes each rain repeat the same sequence of random numbers.
        var chance = new Random(11);
        // The count is cut to a whole number, so 4 seconds give 220 pieces, and zero or less gives
        // none.
        for (int left = (int)(seconds * ASecond); left > 0; left--)
        {
            Add(new()
            {
                At = new(chance.NextSingle() * W, -20),
                Speed = new((chance.NextSingle() - .5f) * 160, 120 + chance.NextSingle() * 220),
                Size = 15 + chance.NextSingle() * 9,
                Turn = chance.NextSingle(),
                Spin = 1 + chance.NextSingle() * 2,
                Life = 4,
            });
            await Screen!.Time.Seconds(1f / ASecond);
        }
    });
}
