namespace Vantrel.Game;

/// <summary>Explains the game to a new manager who has skipped the tutorial match.</summary>
public sealed class WelcomeGuideView()
    : GuideView(
        "Welcome!",
        new(
            "Stars matter",
            "The more stars, the better the player. Yours don't have many yet: train them, and buy better ones.",
            DrawStars
        ),
        new(
            "You're the boss",
            "You decide who plays, and how boldly. You hit some balls yourself: press the arrow on the ball's side just as it arrives.",
            DrawBall
        ),
        new(
            "To the top",
            "It's a long way from the qualifiers to the Vantrel Premier. Your captain can't wait to start: go and meet him!",
            DrawTrophy
        )
    )
{
    static void DrawStars(SKCanvas canvas, SKRect r, Shirt own)
    {
        TrainingPicture.DrawBackground(canvas, r, new(0xFF6E9CFF), new(0xFF3A5FD0), new(0xFF22347F));
        foreach (
            var (side, stars, height, look, pose) in new[]
            {
                (-1, 2, 270f, Shirts.All[12].Appearance(1), Pose.Stance),
                (1, 5, 300f, own.Appearance(), Pose.BatOnShoulder),
            }
        )
        {
            float x = r.MidX + side * r.Width * .23f;
            Athlete.Draw(canvas, x, r.Bottom - 20, height, look, pose);
            for (int i = 0; i < stars; i++)
                canvas.Icon(Icon.Star, x + (i - (stars - 1) / 2f) * 42, r.Top + 46, 46, Palette.Gold);
        }
    }

    static void DrawBall(SKCanvas canvas, SKRect r, Shirt own)
    {
        TrainingPicture.DrawBackground(canvas, r, new(0xFF58E08A), new(0xFF1F9C6B), new(0xFF12505E));
        Equipment.DrawStumps(canvas, r.MidX - 120, r.Bottom - 26, 110);
        Athlete.Draw(canvas, r.MidX, r.Bottom - 20, 330, own.Appearance(), Pose.BackLift);
        Equipment.DrawBall(canvas, r.MidX + 200, r.MidY + 40, 30);
        foreach (int side in Shapes.Sides)
        {
            float x = r.MidX + side * r.Width * .39f;
            canvas.Disc(x, r.MidY - 60, 50, side > 0 ? Palette.Lime : Palette.RaisedTop);
            canvas.Icon(
                side > 0 ? Icon.ArrowRightBold : Icon.ArrowLeftBold,
                x,
                r.MidY - 60,
                62,
                side > 0 ? Palette.Ink : Palette.Text
            );
        }
    }

    static void DrawTrophy(SKCanvas canvas, SKRect r, Shirt own)
    {
        canvas.Box(r, 0, Fill.Vertical(Palette.RaisedLow, Palette.PanelLow.Darker(.35f)));
        Look.Rays.PaintGlow(canvas, r.MidX, r.MidY, 260, Palette.Gold, Palette.Orange);
        Trophy.DrawCup(canvas, r.MidX + 110, r.MidY + 10, 250, Metal.Gold);
        Athlete.Draw(canvas, r.MidX - 100, r.Bottom - 16, 290, own.Appearance(), Pose.RaiseBat);
    }
}
