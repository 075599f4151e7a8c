namespace Vantrel.Game;

/// <summary>Stars that fly one after the other from where they were won to whom they make stronger.</summary>
static class StarFlight
{
    const float Size = 64, Flight = .25f, Pop = .2f;

    /// <returns>Ends when the last one has arrived.</returns>
    public static async Task Fly(Node from, Node to, int stars)
    {
        var above = from.Screen!.Above;
        for (; stars > 0; stars--)
        {
            var (start, end) = (from.OnScreen, to.OnScreen);
            var star = above.Add(new Symbol(Icon.Star, Palette.GoldLight, Size) { Untouchable = true, Width = Size, Height = Size, Offset = new(start.MidX - Size / 2, start.MidY - Size / 2) });
            await star.FlyTo(new(end.MidX, end.MidY), Flight, Ease.In).Ended();
            star.FadeTo(0, Pop);
            await star.ScaleTo(2.2f, Pop).Ended();
            star.Destroy();
        }
    }
}
