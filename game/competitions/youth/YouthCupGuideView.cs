namespace Vantrel.Game;

/// <summary>Explains how the youth cup works.</summary>
public sealed class YouthCupGuideView()
    : GuideView(
        "Youth Cup",
        [
            new(
                "Youngsters only",
                "Choose your players under 20. Juniors from your club's school fill any places left.",
                (canvas, r, own) =>
                {
                    DrawGround(canvas, r);
                    foreach (
                        var (i, (aside, pose)) in new[]
                        {
                            (-212f, Pose.Wait),
                            (212f, Pose.ArmsCrossed),
                            (-112f, Pose.Spin),
                            (112f, Pose.BatOnShoulder),
                        }.Index()
                    )
                        Athlete.Draw(
                            canvas,
                            r.MidX + aside,
                            r.Bottom - (i < 2 ? 92 : 64),
                            i < 2 ? 172 : 196,
                            own.Appearance(i + 1, age: Youngster.Age),
                            pose
                        );
                    Athlete.Draw(canvas, r.MidX, r.Bottom - 36, 216, own.Appearance(age: Youngster.Age), Pose.Lift);
                    CupStyle.Youth.Draw(canvas, r.MidX, r.Bottom - 296, 92);
                }
            ),
            new("Groups of four", "Everyone plays everyone, and the top two go through.", (canvas, r, own) =>
            {
                DrawGround(canvas, r);
                for (int i = 0; i < 4; i++)
                    Crest.Draw(canvas, r.MidX - 195 + i * 130, r.MidY + 30, i < 2 ? 132 : 92, i * 5);
                for (int i = 0; i < 2; i++)
                    canvas.Icon(Icon.ArrowUpBold, r.MidX - 195 + i * 130, r.MidY - 74, 70, Palette.Lime);
            }),
            new("Win or go home", "After the groups, every match counts.", (canvas, r, own) =>
            {
                DrawGround(canvas, r);
                for (int i = 0; i < 6; i++)
                    canvas.Box(
                        new SKRect(r.MidX - 270 + i * 76, r.Bottom - 40 - i * 40, r.MidX - 196 + i * 76, r.Bottom),
                        4,
                        Fill.Vertical(Palette.Blue, Palette.PanelLow)
                    );
                CupStyle.Youth.DrawWithGlow(canvas, r.MidX + 226, r.Bottom - 260, 210);
                Athlete.Draw(
                    canvas,
                    r.MidX - 80,
                    r.Bottom - 120,
                    170,
                    own.Appearance(age: Youngster.Age),
                    Pose.RaiseBat
                );
            }),
            new("Who will win?", "Tip each day's winners, and climb the ranking.", (canvas, r, own) =>
            {
                DrawGround(canvas, r);
                Crest.Draw(canvas, r.MidX - 170, r.MidY + 20, 190, 0);
                Crest.Draw(canvas, r.MidX + 170, r.MidY + 20, 150, 2);
                canvas.Disc(r.MidX - 96, r.MidY - 66, 34, Palette.Lime);
                canvas.Icon(Icon.CheckBold, r.MidX - 96, r.MidY - 66, 48, Palette.Ink);
            }),
        ]
    )
{
    static void DrawGround(SKCanvas canvas, SKRect r)
    {
        Arena.Draw(canvas, SKRect.Create(0, -330, r.Width, r.Width * 16 / 9), floodlit: true, pitch: false);
        canvas.Disc(r.MidX, 200, 300, Fill.Radial(Palette.Cyan.Opacity(.35f), Palette.Cyan.Opacity(0)));
    }
}
