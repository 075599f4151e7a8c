namespace Vantrel.Game;

/// <summary>The balls of the over: what came of each, and how many are left.</summary>
public sealed class OversPanel : Node
{
    const int Balls = 6;

    IReadOnlyList<string> outcomes = [];

    public OversPanel() => Kept = true;

    /// <summary>Who bowls to whom.</summary>
    public string Duel { get; set { if (field != value) { field = value; Invalidate(); } } } = "";

    /// <param name="outcomes">Runs, "W" for a wicket, "wd" for a wide.</param>
    public void Show(IEnumerable<string> outcomes)
    {
        this.outcomes = [.. outcomes];
        Invalidate();
    }

    protected override void Draw(SKCanvas canvas)
    {
        canvas.Box(Box, 0, Palette.PanelLow.Darker(.25f));
        canvas.Text("This over", Space.Edge, H / 2, Letter.Label);
        int places = Math.Max(Balls, outcomes.Count);
        for (int i = 0; i < places; i++)
        {
            float x = 142 + i * 48;
            string outcome = i < outcomes.Count ? outcomes[i] : "";
            canvas.Disc(x, H / 2, 19, outcome switch { "4" => Palette.Blue, "6" => Palette.Violet, "W" => Palette.Red, "" => Palette.Night.Faint(.5f), _ => Palette.Off });
            if (i == outcomes.Count) canvas.Circle(x, H / 2, 20, Palette.Lime, 3);
            canvas.Text(outcome, x, H / 2, Letter.SmallFigure, .5f);
        }
        float left = 142 + places * 48;
        var (shown, style) = Texts.Fit(Duel, Letter.Note.In(Palette.Text), W - Space.Edge - left);
        canvas.Text(shown, W - Space.Edge, H / 2, style, 1);
    }
}
