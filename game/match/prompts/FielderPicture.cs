namespace Vantrel.Game;

/// <summary>A picture of a fielder diving for the ball.</summary>
sealed class FielderPicture : Node
{
    readonly Shirt shirt;
    PlayerAppearance appearance;

    public FielderPicture(Shirt shirt)
    {
        this.shirt = shirt;
        appearance = shirt.CreateAppearance();
        Width = 286;
        Height = 250;
        IsCached = true;
        Bleed = Space.Shadow;
    }

    /// <param name="player">Null if it isn't known who stands there.</param>
    public void Show(Player? player)
    {
        appearance = player?.GetAppearance(shirt) ?? shirt.CreateAppearance();
        Invalidate();
    }

    /// <summary>Draws the grass below a picture of a single player.</summary>
    public static void DrawGround(SKCanvas canvas, SKRect box)
    {
        var grass = Fill.Vertical(new SKColor(0xFF6FD36A), new SKColor(0xFF1F7F4E));
        Panel.Paint(canvas, box, Tone.Match, background: (_, area) =>
            canvas.DrawOval(area.MidX, area.Bottom + 8, area.Width * .8f, 54, grass)
        );
    }

    protected override void Draw(SKCanvas canvas)
    {
        DrawGround(canvas, Bounds);
        Equipment.DrawBall(canvas, W - 47, H - 108, 27);
        Athlete.Draw(canvas, W / 2 + 2, H - 40, 210, appearance, Pose.Dive);
    }
}
