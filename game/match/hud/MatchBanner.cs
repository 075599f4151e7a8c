namespace Vantrel.Game;

/// <summary>A word in passing at the foot of the ground: who comes in, what an over has brought.</summary>
sealed class MatchBanner : Row
{
    const float Moving = .28f;

    /// <param name="picture">Stands before the words.</param>
    MatchBanner(Node picture, string title, string note, Node? aside)
    {
        (Anchor, Width, Height, Gap, Padding) = (new(.5f, 1), 500, 96, Space.Medium, new Inset(Space.Medium, Space.Small));
        (Untouchable, Kept, Bleed) = (true, true, Space.Shadow);
        Shift = new(0, -Space.Small);
        Add(picture);
        Add(new Column { Grow = 1, Gap = 2, Children = [new Label(title, Letter.Heading), new Label(note, Letter.Note.In(Palette.Text)) { Active = note != "" }] });
        if (aside != null) Add(aside);
    }

    /// <summary>Comes, stays for so many seconds, and goes.</summary>
    public static async Task Show(Node place, Node picture, string title, string note, float seconds, Node? aside = null)
    {
        foreach (var other in place.Children.OfType<MatchBanner>().ToArray()) other.Destroy();
        var banner = place.Add(new MatchBanner(picture, title, note, aside));
        (banner.Offset, banner.Alpha) = (new(-120, 0), 0);
        banner.FadeTo(1, Moving);
        banner.MoveTo(new SKPoint(), Moving, Ease.Back);
        await place.Screen!.Time.Seconds(seconds);
        banner.MoveTo(new SKPoint(120, 0), Moving, Ease.In);
        banner.FadeTo(0, Moving, Ease.In).Then(banner.Destroy);
    }

    protected override void Draw(SKCanvas canvas)
    {
        canvas.Shadow(Box, Space.Corner, Palette.Night.Faint(.7f), 22, 6);
        canvas.Box(Box, Space.Corner, Fill.Across(Palette.RaisedTop, Palette.PanelTop, Palette.PanelLow));
        canvas.Outline(Box, Space.Corner, SKColors.White.Faint(.3f), 2);
    }
}
