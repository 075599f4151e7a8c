namespace Vantrel.Game;

/// <summary>The balls of the over: what came of each, and how many are left.</summary>
public sealed class OversPanel : Node
{
    const int Balls = 6;
    const float First = 148, Between = 48, Radius = 19, Pop = .3f;

    /// <summary>Until the mark of a ball has flown here.</summary>
    public const float Flight = .4f;

    IReadOnlyList<BallMark> balls = [];
    float newest = 1;

    public OversPanel() => Kept = true;

    /// <summary>Which over it is.</summary>
    public string Over { get; set { if (field != value) { field = value; Invalidate(); } } } = "";

    /// <summary>Who bowls to whom.</summary>
    public (string Bowler, string Batsman) Duel { get; set { if (field != value) { field = value; Invalidate(); } } } = ("", "");

    /// <summary>The last one bursts in if it is new.</summary>
    public void Show(IReadOnlyList<BallMark> balls)
    {
        if (balls.Count == this.balls.Count + 1)
        {
            newest = 0;
            this.Change("Newest", 0, 1, Pop, size =>
            {
                newest = size;
                Invalidate();
            }, Ease.Back, Flight);
        }
        this.balls = balls;
        Invalidate();
    }

    /// <summary>Where the next ball will stand, on the screen.</summary>
    public SKPoint Next => World.MapPoint(new SKPoint(First + balls.Count * Step, H / 2));

    /// <summary>Wides make an over longer, and its balls come closer together.</summary>
    float Step => Between * Math.Min(1, (Balls + 1f) / Math.Max(Balls, balls.Count));

    protected override void Draw(SKCanvas canvas)
    {
        canvas.Box(Box, 0, Palette.PanelLow.Darker(.25f));
        canvas.Text(Over, Space.Edge, H / 2, Letter.Label);
        int places = Math.Max(Balls, balls.Count);
        float step = Step, radius = Math.Min(Radius, step * .46f);
        for (int i = places - 1; i >= 0; i--)
        {
            float x = First + i * step;
            if (i >= balls.Count || i == balls.Count - 1 && newest < 1) canvas.Disc(x, H / 2, radius, Palette.Night.Faint(.5f));
            if (i == balls.Count) canvas.Circle(x, H / 2, radius + 1, Palette.Lime, 3);
            if (i < balls.Count) balls[i].Draw(canvas, x, H / 2, radius * (i == balls.Count - 1 ? newest : 1));
        }
        DrawDuel(canvas, First + (places - .5f) * step + Space.Small);
    }

    void DrawDuel(SKCanvas canvas, float left)
    {
        const float apart = 11;
        if (Duel.Batsman == "") return;
        float right = W - Space.Edge;
        var style = Letter.Note.In(Palette.Text);
        string duel = $"{Duel.Bowler} to {Duel.Batsman}";
        if (Texts.Width(duel, style) <= right - left) canvas.Text(duel, right, H / 2, style, 1);
        else
        {
            Line(Duel.Bowler, -apart);
            Line($"to {Duel.Batsman}", apart);
        }

        void Line(string text, float down)
        {
            (text, var fitted) = Texts.Fit(text, style.Sized(17), right - left);
            canvas.Text(text, right, H / 2 + down, fitted, 1);
        }
    }
}
