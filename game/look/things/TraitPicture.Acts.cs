namespace Vantrel.Look;

/// <summary>Draws the animated part of a trait's picture: the player's action and its effect.</summary>
public static partial class TraitPicture
{
    /// <summary>
    /// Draws the batsman's or bowler's action in a trait's scene, and its effect, at one moment of the animation.
    /// </summary>
    /// <param name="play">The progress of the animation, from 0 (before the action) to 1 (ready again).</param>
    public static void DrawAction(
        SKCanvas canvas,
        SKRect r,
        string type,
        bool bats,
        PlayerAppearance look,
        float play,
        float at = .5f
    )
    {
        var scene = Of(type, bats);
        using var clipped = canvas.Within(r);
        using var place = canvas.Transform(
            r.Left + r.Width * at,
            r.Top + r.Height * Ground / 200,
            r.Height / 200 * .76f
        );
        // left-handers are drawn mirrored
        using var mirrored = canvas.Mirror(scene.Bats ? look.LeftHanded : look.BowlsLeftArm);
        using var aside = canvas.Transform(scene.Aside, 0);
        scene.Behind?.Invoke(canvas, play);
        if (scene.Bats)
            Equipment.DrawStumps(canvas, -72, -4, 80);
        var pose = At(scene.Poses, play);
        Athlete.Draw(
            canvas,
            0,
            0,
            200,
            look with
            {
                LeftHanded = false,
                BowlsLeftArm = false,
            },
            pose with
            {
                Ball = !scene.Bats && play < HitMoment,
            }
        );
        scene.InFront?.Invoke(canvas, play);
    }

    /// <summary>
    /// The pose at a moment of the animation: the player waits, acts quickly, and gets ready again at the end.
    /// </summary>
    static Pose At(Pose[] poses, float play)
    {
        float position = Smooth((play - .3f) / .28f) * (1 - Smooth((play - .86f) / .14f)) * (poses.Length - 1);
        int from = Math.Min((int)position, poses.Length - 2);
        return Pose.Lerp(poses[from], poses[from + 1], position - from);
    }

    static float Smooth(float part)
    {
        part = Math.Clamp(part, 0, 1);
        return part * part * (3 - 2 * part);
    }

    static float ProgressSince(float play, float moment, float duration) =>
        Math.Clamp((play - moment) / duration, 0, 1);

    /// <summary>Draws a ball that comes to the bat, and flies off in the direction of <paramref name="to"/>.</summary>
    static void Away(SKCanvas canvas, float play, SKPoint to, bool streaks = false)
    {
        var met = new SKPoint(70, -104);
        if (play < HitMoment)
        {
            float back = 1 - ProgressSince(play, .22f, HitMoment - .22f);
            if (back < 1)
                Equipment.DrawBall(canvas, met.X + 210 * back, met.Y + 20 * back, 17);
            return;
        }
        float gone = ProgressSince(play, HitMoment, .34f);
        if (gone >= 1)
            return;
        var ball = new SKPoint(met.X + to.X * gone, met.Y + to.Y * gone);
        for (int i = streaks ? 3 : 1; i > 0; i--)
        {
            float aside = streaks ? (i - 2) * 13 : 0;
            canvas.Line(
                met.X + to.X * gone * .2f,
                met.Y + to.Y * gone * .2f + aside,
                ball.X,
                ball.Y + aside * .4f,
                SKColors.White.Opacity(.5f * (1 - gone)),
                streaks ? 5 : 9
            );
        }
        Burst(canvas, met, 44 * ProgressSince(play, HitMoment, .12f), 1 - ProgressSince(play, HitMoment, .22f));
        Equipment.DrawBall(canvas, ball.X, ball.Y, 19);
    }

    static void Burst(SKCanvas canvas, SKPoint at, float size, float left, SKColor? color = null)
    {
        if (left <= 0 || size <= 0)
            return;
        var light = color ?? Palette.Gold;
        canvas.Disc(
            at.X,
            at.Y,
            size * 1.6f,
            Fill.Radial(SKColors.White.Opacity(.9f * left), light.Opacity(.45f * left), light.Opacity(0))
        );
        canvas.Star(
            at.X,
            at.Y,
            size,
            Fill.Radial(SKColors.White.Opacity(MathF.Sqrt(left)), light.Lighter(.4f).Opacity(MathF.Sqrt(left))),
            9,
            .42f
        );
    }

    /// <summary>Draws a ball that stops in front of the player as if it had hit a wall.</summary>
    static void Wall(SKCanvas canvas, float play)
    {
        float met = ProgressSince(play, HitMoment, .1f);
        float fades = 1 - ProgressSince(play, .6f, .2f);
        if (met > 0 && fades > 0)
            for (int i = 0; i < 3; i++)
                canvas.Arc(
                    -6,
                    -78,
                    96 + i * 15,
                    42,
                    96,
                    Palette.Cyan.Lighter(.55f).Opacity((.95f - i * .28f) * met * fades),
                    9 - i * 2.4f
                );
        float back = 1 - ProgressSince(play, .2f, HitMoment - .2f);
        if (play < HitMoment)
            Equipment.DrawBall(canvas, 84 + 200 * back, -66 - 20 * back, 17);
        else if (fades > 0)
            Equipment.DrawBall(
                canvas,
                84 + 20 * ProgressSince(play, HitMoment, .3f),
                -66 + 58 * MathF.Pow(ProgressSince(play, HitMoment, .2f), 2),
                17
            );
    }

    static SKPoint Flight(float progress) => new(76 + 250 * progress, -146 + 120 * progress);

    static void Bowled(SKCanvas canvas, float play, Action<SKPoint, float>? trail = null)
    {
        float progress = ProgressSince(play, HitMoment, .3f);
        if (play < HitMoment || progress >= 1)
            return;
        trail?.Invoke(Flight(progress), progress);
        Equipment.DrawBall(canvas, Flight(progress).X, Flight(progress).Y, 20);
    }

    /// <summary>Draws the new ball in flames.</summary>
    static void Fire(SKCanvas canvas, float play) => Bowled(canvas, play, (ball, _) =>
        {
            using var place = canvas.Transform(ball.X, ball.Y, 1.25f, 26);
            canvas.BlurredShape(
                "M18 0 C12 -24 -20 -26 -74 -6 C-44 -2 -58 10 -82 14 C-24 30 10 24 18 0 Z",
                Palette.Orange,
                9
            );
            canvas.Shape(
                "M16 0 C12 -20 -18 -22 -66 -8 C-40 -4 -50 6 -72 12 C-22 24 8 20 16 0 Z",
                Fill.Horizontal(Palette.Red.Opacity(.5f), Palette.Orange, Palette.GoldLight)
            );
            canvas.Shape("M14 0 C8 -11 -14 -11 -38 -2 C-24 0 -26 5 -36 8 C-12 13 6 11 14 0 Z", Palette.GoldLight);
        });

    /// <summary>Draws a ball that spins and changes direction.</summary>
    static void Whirl(SKCanvas canvas, float play)
    {
        float progress = ProgressSince(play, HitMoment, .34f);
        if (play < HitMoment || progress >= 1)
            return;
        var ball = new SKPoint(84 + 150 * progress, -146 + 200 * MathF.Pow(progress - .35f, 2) + 60 * progress);
        for (int i = 0; i < 3; i++)
            using (canvas.Transform(ball.X, ball.Y, turn: progress * 900 + i * 120))
                canvas.Arc(0, 0, 31, 0, 84, SKColors.White.Opacity(.9f - i * .2f), 5);
        Equipment.DrawBall(canvas, ball.X, ball.Y, 24);
    }

    static void Shatter(SKCanvas canvas, float play)
    {
        const float Reached = .62f;
        float hit = ProgressSince(play, Reached, .2f) * (1 - ProgressSince(play, .88f, .12f));
        Bowled(canvas, play / Reached * .76f);
        Equipment.DrawStumps(canvas, 104, 0, 84, hit);
        Burst(
            canvas,
            new(104, -44),
            52 * ProgressSince(play, Reached, .08f),
            1 - ProgressSince(play, Reached, .18f),
            Palette.Red
        );
    }

    static void Stars(SKCanvas canvas, float play)
    {
        var random = new Random(4);
        for (int i = 0; i < 16; i++)
            canvas.Disc(
                random.Next(-130, 130),
                -random.Next(130, 230),
                .9f + 1.5f * random.NextSingle(),
                SKColors.White.Opacity(.8f)
            );
    }

    static void Lightning(SKCanvas canvas, float play)
    {
        float bright = .5f + .5f * MathF.Abs(MathF.Sin(play * 17)) * (1 - ProgressSince(play, .5f, .4f));
        foreach (var (x, size) in new[] { (-74f, 1.1f), (62f, .8f) })
        {
            using var place = canvas.Transform(x, -236, size);
            const string Bolt = "M10 0 L-22 62 L2 60 L-22 130 L44 44 L16 46 L42 0 Z";
            canvas.BlurredShape(Bolt, Palette.GoldLight.Opacity(bright), 9);
            canvas.Shape(Bolt, Fill.Vertical(SKColors.White, Palette.GoldLight, Palette.Gold));
        }
    }

    static void Fireworks(SKCanvas canvas, float play)
    {
        foreach (
            var (x, y, size, color, late) in new[]
            {
                (-78f, -176f, 44f, Palette.Gold, 0f),
                (66f, -196f, 34f, Palette.Cyan, .12f),
                (122f, -138f, 30f, Palette.Lime, .2f),
            }
        )
        {
            float open = .35f + .65f * ProgressSince(play, .4f + late, .3f);
            for (int ray = 0; ray < 12; ray++)
            {
                var near = Shapes.Polar(ray * MathF.Tau / 12, size * open * .4f);
                var far = Shapes.Polar(ray * MathF.Tau / 12, size * open);
                canvas.Line(x + near.X, y + near.Y, x + far.X, y + far.Y, color, 4);
                canvas.Disc(x + far.X * 1.12f, y + far.Y * 1.12f, 3, color.Lighter(.5f));
            }
        }
    }

    /// <summary>Draws a scoreboard that counts down the runs still needed.</summary>
    static void Target(SKCanvas canvas, float play)
    {
        var board = SKRect.Create(-108, -216, 112, 62);
        canvas.Box(board, 12, Palette.Night);
        canvas.Outline(board, 12, SKColors.White.Opacity(.6f), 4);
        int left = Math.Max(0, 6 - (int)(play * 8));
        using (canvas.Transform(board.MidX, board.MidY))
        using (canvas.Mirror(canvas.TotalMatrix.ScaleX < 0)) // letters mustn't be mirrored
            canvas.Text(
                left == 0 ? "WON" : $"{left}",
                0,
                0,
                new TextStyle(FontFace.Numbers, 50, left == 0 ? Palette.Lime : Palette.Gold),
                .5f
            );
        for (int i = 0; i < 4; i++)
        {
            float x = -70 - (play * 260 + i * 47) % 90;
            canvas.Line(x, -30 - i * 34, x - 44, -30 - i * 34, SKColors.White.Opacity(.65f), 6);
        }
    }

    /// <summary>Draws cracks in the ground under the player's feet.</summary>
    static void Cracks(SKCanvas canvas, float play)
    {
        float wide = .7f + .5f * ProgressSince(play, HitMoment, .2f);
        using var place = canvas.Transform(0, 0, wide);
        canvas.Shape(
            "M-10 4 L-38 10 L-54 4 L-92 16 L-120 8 M12 4 L34 14 L62 6 L88 18 L126 10 M-38 10 L-50 24 M34 14 L44 28",
            Rgb.Of(0x4A2508),
            5
        );
    }

    /// <summary>Draws music around a player who bats with elegance.</summary>
    static void Music(SKCanvas canvas, float play)
    {
        for (int line = 0; line < 5; line++)
        {
            float y = -212 + line * 15;
            float sway = 14 * MathF.Sin(play * MathF.Tau + line * .3f);
            canvas.Shape(
                FormattableString.Invariant(
                    $"M-170 {y + 30:0} C-80 {y - 30 - sway:0} 20 {y + 40 + sway:0} 170 {y - 22:0}"
                ),
                SKColors.White.Opacity(.5f),
                3
            );
        }
        foreach (var (x, y, late) in new[] { (-92f, -176f, 0f), (-26f, -196f, .3f), (70f, -206f, .6f) })
            canvas.Icon(Icon.MusicNote, x, y - 12 * MathF.Sin((play + late) * MathF.Tau), 54, Palette.GoldLight);
    }

    /// <summary>Draws six dots, one for each ball of a maiden over, and lights them one by one.</summary>
    static void Dots(SKCanvas canvas, float play)
    {
        for (int i = 0; i < 6; i++)
        {
            var at = Shapes.Polar((-152 + i * 24.8f) * MathF.PI / 180, 142);
            bool done = play * 8 > i;
            canvas.Disc(at.X, at.Y - 72, 14, Palette.Night.Opacity(.55f));
            canvas.Disc(at.X, at.Y - 72, done ? 10 : 5, done ? Palette.Lime : SKColors.White.Opacity(.5f));
        }
    }

    static void Aim(SKCanvas canvas, float play)
    {
        foreach (float radius in new[] { 74f, 50, 26 })
            canvas.Circle(104, -44, radius, Palette.Lime.Opacity(.85f), 5);
        canvas.Line(104, -134, 104, -108, Palette.Lime, 6);
        canvas.Line(14, -44, 40, -44, Palette.Lime, 6);
    }
}
