namespace Vantrel.Look;

/// <summary>
/// Draws the animated part of a trait's picture: the player's action and its effect. <c>moment</c> is always the
/// progress of the animation, from 0 (before the action) to 1 (ready again). The player's feet are at the origin, and he
/// is 200 units high.
/// </summary>
public static partial class TraitPicture
{
    /// <summary>The moment at which the bat meets the ball, or the ball leaves the bowler's hand.</summary>
    const float ActionMoment = .46f;

    /// <summary>How long a bowled ball flies until it leaves the picture.</summary>
    const float BowledBallDuration = .3f;

    /// <summary>Where the ball meets the bat.</summary>
    static readonly SKPoint bat = new(70, -104);

    /// <summary>
    /// Draws the batsman's or bowler's action in a trait's scene, and its effect, at one moment of the animation.
    /// </summary>
    public static void DrawAction(
        SKCanvas canvas,
        SKRect area,
        string type,
        bool bats,
        PlayerAppearance look,
        float moment,
        float playerX = .5f
    )
    {
        var scene = GetScene(type, bats);
        using var clipped = canvas.ClipTo(area);
        using var place = canvas.Transform(
            area.Left + area.Width * playerX,
            area.Top + area.Height * GroundY / PictureHeight,
            scale: area.Height / PictureHeight * .76f
        );
        // left-handers are drawn mirrored
        using var mirrored = canvas.Mirror(scene.Bats ? look.LeftHanded : look.BowlsLeftArm);
        using var moved = canvas.Transform(scene.OffsetX, 0);
        scene.DrawBehind?.Invoke(canvas, moment);
        if (scene.Bats)
            Equipment.DrawStumps(canvas, -72, -4, height: 80);
        var rightHander = look with { LeftHanded = false, BowlsLeftArm = false };
        bool holdsBall = !scene.Bats && moment < ActionMoment;
        Athlete.Draw(canvas, 0, 0, height: 200, rightHander, GetPose(scene.Poses, moment) with { Ball = holdsBall });
        scene.DrawInFront?.Invoke(canvas, moment);
    }

    /// <summary>
    /// The pose at a moment of the animation: the player waits, acts quickly, and gets ready again at the end.
    /// </summary>
    static Pose GetPose(Pose[] poses, float moment)
    {
        const float ActionStart = .3f;
        const float ActionDuration = .28f;
        const float ReturnStart = .86f;
        const float ReturnDuration = .14f;
        float action = Smooth((moment - ActionStart) / ActionDuration);
        float gettingReady = Smooth((moment - ReturnStart) / ReturnDuration);
        float position = action * (1 - gettingReady) * (poses.Length - 1);
        int from = Math.Min((int)position, poses.Length - 2);
        return Pose.Lerp(poses[from], poses[from + 1], position - from);
    }

    static float Smooth(float progress)
    {
        progress = Math.Clamp(progress, 0, 1);
        return progress * progress * (3 - 2 * progress);
    }

    /// <summary>The progress of something that begins at <paramref name="start"/>, from 0 to 1.</summary>
    static float GetProgress(float start, float duration, float moment) =>
        Math.Clamp((moment - start) / duration, 0, 1);

    /// <summary>Draws a ball that comes to the bat, and flies off.</summary>
    /// <param name="flight">How far the ball flies, and in which direction.</param>
    static void DrawHit(SKCanvas canvas, float moment, SKPoint flight, bool isFast = false)
    {
        if (moment < ActionMoment)
            DrawComingBall(canvas, moment);
        else
            DrawHitBall(canvas, moment, flight, isFast);
    }

    static void DrawComingBall(SKCanvas canvas, float moment)
    {
        const float Start = .22f;
        float distance = 1 - GetProgress(Start, ActionMoment - Start, moment);
        if (distance < 1)
            Equipment.DrawBall(canvas, bat.X + 210 * distance, bat.Y + 20 * distance, size: 17);
    }

    /// <summary>Draws the ball on its way from the bat, with a burst of light at the bat and streaks behind the ball.</summary>
    static void DrawHitBall(SKCanvas canvas, float moment, SKPoint flight, bool isFast)
    {
        const float FlightDuration = .34f;
        const float BurstDuration = .12f;
        const float BurstFadeDuration = .22f;
        float progress = GetProgress(ActionMoment, FlightDuration, moment);
        if (progress >= 1)
            return;
        if (isFast)
        {
            DrawStreak(canvas, flight, progress, aside: 13, width: 5);
            DrawStreak(canvas, flight, progress, aside: 0, width: 5);
            DrawStreak(canvas, flight, progress, aside: -13, width: 5);
        }
        else
            DrawStreak(canvas, flight, progress, aside: 0, width: 9);
        float burstSize = 44 * GetProgress(ActionMoment, BurstDuration, moment);
        float burstLight = 1 - GetProgress(ActionMoment, BurstFadeDuration, moment);
        DrawBurst(canvas, bat, burstSize, burstLight, Palette.Gold);
        Equipment.DrawBall(canvas, bat.X + flight.X * progress, bat.Y + flight.Y * progress, size: 19);
    }

    /// <summary>Draws a line behind a flying ball, which fades as the ball gets farther away.</summary>
    /// <param name="aside">How far the line is below the ball's path where it starts. It ends closer to the ball.</param>
    static void DrawStreak(SKCanvas canvas, SKPoint flight, float progress, float aside, float width)
    {
        float startX = bat.X + flight.X * progress * .2f;
        float startY = bat.Y + flight.Y * progress * .2f + aside;
        float endX = bat.X + flight.X * progress;
        float endY = bat.Y + flight.Y * progress + aside * .4f;
        var color = SKColors.White.WithOpacity(.5f * (1 - progress));
        canvas.DrawLine(startX, startY, endX, endY, color, width);
    }

    /// <summary>Draws a star of light where something is hit.</summary>
    /// <param name="light">The brightness, from 0 to 1.</param>
    static void DrawBurst(SKCanvas canvas, SKPoint middle, float size, float light, SKColor color)
    {
        if (light <= 0 || size <= 0)
            return;
        var glow = Fill.Radial(
            SKColors.White.WithOpacity(.9f * light),
            color.WithOpacity(.45f * light),
            color.WithOpacity(0)
        );
        canvas.DrawDisc(middle.X, middle.Y, size * 1.6f, glow);
        float starLight = MathF.Sqrt(light);
        var star = Fill.Radial(SKColors.White.WithOpacity(starLight), color.Lighten(.4f).WithOpacity(starLight));
        canvas.Star(middle.X, middle.Y, size, star, points: 9, inner: .42f);
    }

    /// <summary>Draws a ball that stops in front of the player as if it had hit a wall.</summary>
    static void DrawWall(SKCanvas canvas, float moment)
    {
        const float BallStart = .2f;
        const float FadeStart = .6f;
        var impact = new SKPoint(84, -66);
        float opacity = 1 - GetProgress(FadeStart, duration: .2f, moment);
        if (moment < ActionMoment)
        {
            float distance = 1 - GetProgress(BallStart, ActionMoment - BallStart, moment);
            Equipment.DrawBall(canvas, impact.X + 200 * distance, impact.Y - 20 * distance, size: 17);
        }
        else if (opacity > 0)
        {
            DrawShield(canvas, opacity * GetProgress(ActionMoment, duration: .1f, moment));
            float rebound = GetProgress(ActionMoment, duration: .3f, moment);
            float fall = MathF.Pow(GetProgress(ActionMoment, duration: .2f, moment), 2);
            Equipment.DrawBall(canvas, impact.X + 20 * rebound, impact.Y + 58 * fall, size: 17);
        }
    }

    /// <summary>Draws three arcs of light in front of the player. The outer ones are thinner and fainter.</summary>
    static void DrawShield(SKCanvas canvas, float opacity)
    {
        for (int i = 0; i < 3; i++)
        {
            var color = Palette.Cyan.Lighten(.55f).WithOpacity((.95f - i * .28f) * opacity);
            canvas.DrawArc(-6, -78, radius: 96 + i * 15, from: 42, sweep: 96, color, width: 9 - i * 2.4f);
        }
    }

    /// <summary>The position of the ball that has been bowled, or null while it isn't in the air.</summary>
    static SKPoint? FindBowledBall(float moment)
    {
        float progress = GetProgress(ActionMoment, BowledBallDuration, moment);
        if (moment < ActionMoment || progress >= 1)
            return null;
        return new(76 + 250 * progress, -146 + 120 * progress);
    }

    static void DrawBowledBall(SKCanvas canvas, float moment)
    {
        if (FindBowledBall(moment) is { } ball)
            Equipment.DrawBall(canvas, ball.X, ball.Y, size: 20);
    }

    /// <summary>Draws the new ball in flames.</summary>
    static void DrawBurningBall(SKCanvas canvas, float moment)
    {
        if (FindBowledBall(moment) is not { } ball)
            return;
        using (canvas.Transform(ball.X, ball.Y, scale: 1.25f, turn: 26))
            DrawFlames(canvas);
        Equipment.DrawBall(canvas, ball.X, ball.Y, size: 20);
    }

    /// <summary>Draws flames that trail to the left of a ball at the origin.</summary>
    static void DrawFlames(SKCanvas canvas)
    {
        const string Glow = "M18 0 C12 -24 -20 -26 -74 -6 C-44 -2 -58 10 -82 14 C-24 30 10 24 18 0 Z";
        const string OuterFlames = "M16 0 C12 -20 -18 -22 -66 -8 C-40 -4 -50 6 -72 12 C-22 24 8 20 16 0 Z";
        const string InnerFlames = "M14 0 C8 -11 -14 -11 -38 -2 C-24 0 -26 5 -36 8 C-12 13 6 11 14 0 Z";
        canvas.DrawBlurredShape(Glow, Palette.Orange, blur: 9);
        canvas.DrawShape(OuterFlames, Fill.Horizontal(Palette.Red.WithOpacity(.5f), Palette.Orange, Palette.GoldLight));
        canvas.DrawShape(InnerFlames, Palette.GoldLight);
    }

    /// <summary>Draws a ball that spins and changes direction.</summary>
    static void DrawSpinningBall(SKCanvas canvas, float moment)
    {
        const int ArcCount = 3;
        const float DegreesTurned = 900;
        float progress = GetProgress(ActionMoment, duration: .34f, moment);
        if (moment < ActionMoment || progress >= 1)
            return;
        // the ball rises a little at first, and then drops
        float x = 84 + 150 * progress;
        float y = -146 + 200 * MathF.Pow(progress - .35f, 2) + 60 * progress;
        // arcs turn around the ball
        for (int i = 0; i < ArcCount; i++)
            using (canvas.Transform(x, y, turn: progress * DegreesTurned + i * 360 / ArcCount))
                canvas.DrawArc(0, 0, 31, from: 0, sweep: 84, SKColors.White.WithOpacity(.9f - i * .2f), width: 5);
        Equipment.DrawBall(canvas, x, y, size: 24);
    }

    /// <summary>Draws a ball that hits the stumps, which fly apart and later stand again.</summary>
    static void DrawWicket(SKCanvas canvas, float moment)
    {
        const float StumpsX = 104;
        const float HitMoment = .62f;
        const float StandingAgain = .88f;
        const float EndOfFlight = ActionMoment + BowledBallDuration;
        // the ball flies faster than in other scenes, so that it arrives when the stumps are hit
        DrawBowledBall(canvas, moment / HitMoment * EndOfFlight);
        float flownApart =
            GetProgress(HitMoment, duration: .2f, moment) * (1 - GetProgress(StandingAgain, duration: .12f, moment));
        Equipment.DrawStumps(canvas, StumpsX, 0, height: 84, flownApart);
        float burstSize = 52 * GetProgress(HitMoment, duration: .08f, moment);
        float burstLight = 1 - GetProgress(HitMoment, duration: .18f, moment);
        DrawBurst(canvas, new(StumpsX, -44), burstSize, burstLight, Palette.Red);
    }

    /// <summary>Draws the stars of a night match. They don't move.</summary>
    static void DrawStars(SKCanvas canvas, float moment)
    {
        const int StarCount = 16;
        var random = new Random(4);
        for (int i = 0; i < StarCount; i++)
        {
            float x = random.Next(-130, 130);
            float height = random.Next(130, 230);
            float radius = .9f + 1.5f * random.NextSingle();
            canvas.DrawDisc(x, -height, radius, SKColors.White.WithOpacity(.8f));
        }
    }

    /// <summary>Draws two bolts that flicker, and calm down after the player has acted.</summary>
    static void DrawLightning(SKCanvas canvas, float moment)
    {
        float flicker = MathF.Abs(MathF.Sin(moment * 17)) * (1 - GetProgress(start: .5f, duration: .4f, moment));
        float glow = .5f + .5f * flicker;
        DrawBolt(canvas, -74, size: 1.1f, glow);
        DrawBolt(canvas, 62, size: .8f, glow);
    }

    static void DrawBolt(SKCanvas canvas, float x, float size, float glow)
    {
        const string Bolt = "M10 0 L-22 62 L2 60 L-22 130 L44 44 L16 46 L42 0 Z";
        using var place = canvas.Transform(x, -236, size);
        canvas.DrawBlurredShape(Bolt, Palette.GoldLight.WithOpacity(glow), blur: 9);
        canvas.DrawShape(Bolt, Fill.Vertical(SKColors.White, Palette.GoldLight, Palette.Gold));
    }

    /// <summary>Draws three rockets that explode one after another.</summary>
    static void DrawFireworks(SKCanvas canvas, float moment)
    {
        const float Duration = .3f;
        DrawFirework(canvas, -78, -176, size: 44, Palette.Gold, GetProgress(start: .4f, Duration, moment));
        DrawFirework(canvas, 66, -196, size: 34, Palette.Cyan, GetProgress(start: .52f, Duration, moment));
        DrawFirework(canvas, 122, -138, size: 30, Palette.Lime, GetProgress(start: .6f, Duration, moment));
    }

    /// <summary>Draws rays around the given point, with a spark at the end of each.</summary>
    static void DrawFirework(SKCanvas canvas, float x, float y, float size, SKColor color, float progress)
    {
        const int RayCount = 12;
        float radius = size * (.35f + .65f * progress);
        for (int ray = 0; ray < RayCount; ray++)
        {
            float angle = ray * MathF.Tau / RayCount;
            var start = Shapes.Polar(angle, radius * .4f);
            var end = Shapes.Polar(angle, radius);
            canvas.DrawLine(x + start.X, y + start.Y, x + end.X, y + end.Y, color, width: 4);
            canvas.DrawDisc(x + end.X * 1.12f, y + end.Y * 1.12f, 3, color.Lighten(.5f));
        }
    }

    /// <summary>Draws a scoreboard that counts down the runs still needed, and streaks behind the player.</summary>
    static void DrawScoreboard(SKCanvas canvas, float moment)
    {
        var board = SKRect.Create(-108, -216, 112, 62);
        canvas.DrawBox(board, radius: 12, Palette.Night);
        canvas.DrawOutline(board, radius: 12, SKColors.White.WithOpacity(.6f), width: 4);
        int runsNeeded = Math.Max(0, 6 - (int)(moment * 8));
        bool hasWon = runsNeeded == 0;
        using (canvas.Transform(board.MidX, board.MidY))
        using (canvas.Mirror(canvas.TotalMatrix.ScaleX < 0)) // letters mustn't be mirrored
        {
            var style = new TextStyle(FontFace.Numbers, 50, hasWon ? Palette.Lime : Palette.Gold);
            canvas.DrawText(hasWon ? "WON" : $"{runsNeeded}", 0, 0, style, align: .5f);
        }
        DrawRunningStreaks(canvas, moment);
    }

    /// <summary>Draws four lines behind a running player. They move to the left, and start again after a while.</summary>
    static void DrawRunningStreaks(SKCanvas canvas, float moment)
    {
        const float Length = 44;
        const float MaxDistance = 90;
        for (int i = 0; i < 4; i++)
        {
            float x = -70 - (moment * 260 + i * 47) % MaxDistance;
            float y = -30 - i * 34;
            canvas.DrawLine(x, y, x - Length, y, SKColors.White.WithOpacity(.65f), width: 6);
        }
    }

    /// <summary>Draws cracks in the ground under the player's feet.</summary>
    static void DrawCracks(SKCanvas canvas, float moment)
    {
        const string Cracks =
            "M-10 4 L-38 10 L-54 4 L-92 16 L-120 8 M12 4 L34 14 L62 6 L88 18 L126 10 M-38 10 L-50 24 M34 14 L44 28";
        float size = .7f + .5f * GetProgress(ActionMoment, duration: .2f, moment);
        using var place = canvas.Transform(0, 0, size);
        canvas.DrawShape(Cracks, Rgb.Of(0x4A2508), stroke: 5);
    }

    /// <summary>Draws music around a player who bats with elegance: swaying lines, and notes that bob up and down.</summary>
    static void DrawMusic(SKCanvas canvas, float moment)
    {
        const int LineCount = 5;
        const float LineDistance = 15;
        for (int line = 0; line < LineCount; line++)
        {
            float y = -212 + line * LineDistance;
            float sway = 14 * MathF.Sin(moment * MathF.Tau + line * .3f);
            string wave = $"M-170 {y + 30:0} C-80 {y - 30 - sway:0} 20 {y + 40 + sway:0} 170 {y - 22:0}";
            canvas.DrawShape(wave, SKColors.White.WithOpacity(.5f), stroke: 3);
        }
        (float X, float Y, float Delay)[] notes = [(-92, -176, 0), (-26, -196, .3f), (70, -206, .6f)];
        foreach (var (x, y, delay) in notes)
        {
            float bob = 12 * MathF.Sin((moment + delay) * MathF.Tau);
            canvas.DrawIcon(Icon.MusicNote, x, y - bob, size: 54, Palette.GoldLight);
        }
    }

    /// <summary>Draws six dots, one for each ball of a maiden over, and lights them one by one.</summary>
    static void DrawDots(SKCanvas canvas, float moment)
    {
        const int DotCount = 6;
        const float FirstDegrees = -152;
        const float DegreesBetween = 24.8f;
        for (int i = 0; i < DotCount; i++)
        {
            // the dots are on an arc around the player's head
            var place = Shapes.Polar((FirstDegrees + i * DegreesBetween) * MathF.PI / 180, 142);
            float y = place.Y - 72;
            bool isLit = moment * 8 > i;
            canvas.DrawDisc(place.X, y, 14, Palette.Night.WithOpacity(.55f));
            canvas.DrawDisc(place.X, y, isLit ? 10 : 5, isLit ? Palette.Lime : SKColors.White.WithOpacity(.5f));
        }
    }

    /// <summary>Draws a target around the stumps: three rings, and two lines that point to the middle.</summary>
    static void DrawTarget(SKCanvas canvas, float moment)
    {
        const float X = 104;
        const float Y = -44;
        foreach (float radius in new[] { 74f, 50, 26 })
            canvas.DrawRing(X, Y, radius, Palette.Lime.WithOpacity(.85f), width: 5);
        canvas.DrawLine(X, Y - 90, X, Y - 64, Palette.Lime, width: 6);
        canvas.DrawLine(X - 90, Y, X - 64, Y, Palette.Lime, width: 6);
    }
}
