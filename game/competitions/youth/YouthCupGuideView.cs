namespace Vantrel.Game;

/// <summary>Explains how the youth cup works.</summary>
public sealed class YouthCupGuideView()
    : GuideView(
        "Youth Cup",
        [
            new(
                "Youngsters only",
                "Choose your players under 20. Juniors from your club's school fill any places left.",
                DrawTeam
            ),
            new("Groups of four", "Everyone plays everyone, and the top two go through.", DrawGroup),
            new("Win or go home", "After the groups, every match counts.", DrawKnockouts),
            new("Who will win?", "Tip each day's winners, and climb the ranking.", DrawPrediction),
        ]
    )
{
    /// <summary>Draws four players, and one in the middle who lifts the cup.</summary>
    static void DrawTeam(SKCanvas canvas, SKRect r, Shirt ownShirt)
    {
        DrawGround(canvas, r);
        DrawPlayer(-212, 92, 172, 1, Pose.Wait);
        DrawPlayer(212, 92, 172, 2, Pose.ArmsCrossed);
        DrawPlayer(-112, 64, 196, 3, Pose.Spin);
        DrawPlayer(112, 64, 196, 4, Pose.BatOnShoulder);
        DrawPlayer(0, 36, 216, 0, Pose.Lift);
        CupStyle.Youth.Draw(canvas, r.MidX, r.Bottom - 296, 92);

        void DrawPlayer(float x, float y, float height, int number, Pose pose)
        {
            var player = ownShirt.CreateAppearance(number, age: Youngster.Age);
            Athlete.Draw(canvas, r.MidX + x, r.Bottom - y, height, player, pose);
        }
    }

    /// <summary>Draws the crests of four clubs, with arrows above the two that go through.</summary>
    static void DrawGroup(SKCanvas canvas, SKRect r, Shirt ownShirt)
    {
        DrawGround(canvas, r);
        for (int i = 0; i < 4; i++)
        {
            float x = r.MidX - 195 + i * 130;
            bool goesThrough = i < 2;
            Crest.Draw(canvas, x, r.MidY + 30, goesThrough ? 132 : 92, i * 5);
            if (goesThrough)
                canvas.DrawIcon(Icon.ArrowUpBold, x, r.MidY - 74, 70, Palette.Lime);
        }
    }

    /// <summary>Draws stairs that lead to the cup, with a player on the way up.</summary>
    static void DrawKnockouts(SKCanvas canvas, SKRect r, Shirt ownShirt)
    {
        DrawGround(canvas, r);
        for (int i = 0; i < 6; i++)
        {
            float left = r.MidX - 270 + i * 76;
            var step = new SKRect(left, r.Bottom - 40 - i * 40, left + 74, r.Bottom);
            canvas.DrawBox(step, 4, Fill.Vertical(Palette.Blue, Palette.PanelLow));
        }
        CupStyle.Youth.DrawWithGlow(canvas, r.MidX + 226, r.Bottom - 260, 210);
        var player = ownShirt.CreateAppearance(age: Youngster.Age);
        Athlete.Draw(canvas, r.MidX - 80, r.Bottom - 120, 170, player, Pose.RaiseBat);
    }

    /// <summary>Draws the crests of two clubs, with a tick at the one that is expected to win.</summary>
    static void DrawPrediction(SKCanvas canvas, SKRect r, Shirt ownShirt)
    {
        DrawGround(canvas, r);
        Crest.Draw(canvas, r.MidX - 170, r.MidY + 20, 190, 0);
        Crest.Draw(canvas, r.MidX + 170, r.MidY + 20, 150, 2);
        canvas.DrawDisc(r.MidX - 96, r.MidY - 66, 34, Palette.Lime);
        canvas.DrawIcon(Icon.CheckBold, r.MidX - 96, r.MidY - 66, 48, Palette.Ink);
    }

    static void DrawGround(SKCanvas canvas, SKRect r)
    {
        Arena.Draw(canvas, SKRect.Create(0, -330, r.Width, r.Width * 16 / 9), floodlit: true, pitch: false);
        canvas.DrawDisc(r.MidX, 200, 300, Fill.Radial(Palette.Cyan.WithOpacity(.35f), Palette.Cyan.WithOpacity(0)));
    }
}
