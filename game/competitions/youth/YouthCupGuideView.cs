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
            new("Who will win?", "Tip each round's winners, and climb the ranking.", DrawPrediction),
        ]
    )
{
    /// <summary>
    /// The players on both sides of the captain, those at the back first: their distance from the middle and from the
    /// bottom of the picture, their height and their pose.
    /// </summary>
    static readonly (float X, float Y, float Height, Pose Pose)[] team =
    [
        (-212, 92, 172, Pose.Wait),
        (212, 92, 172, Pose.ArmsCrossed),
        (-112, 64, 196, Pose.Spin),
        (112, 64, 196, Pose.BatOnShoulder),
    ];

    /// <summary>Draws four players, and their captain in the middle, who lifts the cup.</summary>
    static void DrawTeam(SKCanvas canvas, SKRect r, Shirt ownShirt)
    {
        DrawGround(canvas, r);
        foreach (var (number, (x, y, height, pose)) in team.Index())
        {
            var player = ownShirt.CreateAppearance(number + 1, age: Youngster.Age);
            Athlete.Draw(canvas, r.MidX + x, r.Bottom - y, height, player, pose);
        }
        var captain = ownShirt.CreateAppearance(0, age: Youngster.Age);
        Athlete.Draw(canvas, r.MidX, r.Bottom - 36, 216, captain, Pose.Lift);
        CupStyle.Youth.Draw(canvas, r.MidX, r.Bottom - 296, 92);
    }

    /// <summary>Draws the crests of four clubs, with arrows above the two that go through.</summary>
    static void DrawGroup(SKCanvas canvas, SKRect r, Shirt ownShirt)
    {
        const int ClubCount = 4;
        const int QualifierCount = 2;
        const float Spacing = 130;
        DrawGround(canvas, r);
        for (int i = 0; i < ClubCount; i++)
        {
            float x = r.MidX + (i - (ClubCount - 1) / 2f) * Spacing;
            bool goesThrough = i < QualifierCount;
            Crest.Draw(canvas, x, r.MidY + 30, goesThrough ? 132 : 92, i * 5);
            if (goesThrough)
                canvas.DrawIcon(Icon.ArrowUpBold, x, r.MidY - 74, 70, Palette.Lime);
        }
    }

    /// <summary>Draws stairs that lead to the cup, with a player on the way up.</summary>
    static void DrawKnockouts(SKCanvas canvas, SKRect r, Shirt ownShirt)
    {
        const int StepCount = 6;
        const float StepWidth = 76;
        const float StepGap = 2;
        const float StepHeight = 40;
        DrawGround(canvas, r);
        for (int i = 0; i < StepCount; i++)
        {
            float left = r.MidX - 270 + i * StepWidth;
            float top = r.Bottom - (i + 1) * StepHeight;
            var step = new SKRect(left, top, left + StepWidth - StepGap, r.Bottom);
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

        float tickX = r.MidX - 96;
        float tickY = r.MidY - 66;
        canvas.DrawDisc(tickX, tickY, 34, Palette.Lime);
        canvas.DrawIcon(Icon.CheckBold, tickX, tickY, 48, Palette.Ink);
    }

    static void DrawGround(SKCanvas canvas, SKRect r)
    {
        // the upper part of the arena, with most of its sky, lies above the picture
        var arena = SKRect.Create(0, -330, r.Width, r.Width * 16 / 9);
        Arena.Draw(canvas, arena, floodlit: true, pitch: false);
        canvas.DrawDisc(r.MidX, 200, 300, Fill.Radial(Palette.Cyan.WithOpacity(.35f), Palette.Cyan.WithOpacity(0)));
    }
}
