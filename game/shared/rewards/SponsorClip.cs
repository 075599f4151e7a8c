namespace Vantrel.Game;

/// <summary>
/// A short commercial for the club's sponsor, who makes bats. It can be closed at any time, but the reward depends on
/// <see cref="IsOver"/>.
/// </summary>
public sealed class SponsorClip : PopupView
{
    const float Seconds = 15;

    /// <summary>The frame rate of cinema films, so that the commercial looks like one.</summary>
    const int FramesPerSecond = 24;

    static readonly string[] slogans =
    [
        "Every great innings",
        "begins with a good tree",
        "Willow & Rye. Bats since 1887",
    ];

    /// <summary>The poses of a batsman who plays a stroke while a slogan is shown.</summary>
    static readonly Pose[][] strokes =
    [
        [Pose.Stance, Pose.BackLift, Pose.CoverDrive, Pose.Stance],
        [Pose.Stance, Pose.BackLift, Pose.Pull, Pose.Stance],
        [Pose.Stance, Pose.BackLift, Pose.Drive, Pose.RaiseBat],
    ];

    readonly DrawnNode film;
    readonly Label secondsLeft = new("", TextStyles.Figure.FixedDigits);
    float progress;

    public SponsorClip() => film = new(DrawFilm);

    /// <summary>Whether the commercial has been watched to the end.</summary>
    public bool IsOver => progress >= 1;

    protected override Node Build()
    {
        var header = new Row
        {
            Gap = Space.Medium,
            Children = [new Label("Our sponsor", TextStyles.Heading) { Grow = 1 }, secondsLeft, CloseButton],
        };
        var picture = new Node
        {
            Grow = 1,
            Clips = true,
            ClipCorner = Space.Corner,
            Children = [new DrawnNode(DrawBackground) { IsCached = true }, film],
        };
        return new Panel
        {
            Corner = Space.LargeCorner,
            Padding = Space.Medium,
            Height = 760,
            Gap = Space.Medium,
            Children = [header, picture],
        };
    }

    protected override void OnShown()
    {
        base.OnShown();
        Run(Play);
    }

    async Task Play()
    {
        double startTime = Screen!.Time.Real;
        while (!IsOver)
        {
            await Screen.Time.RealSeconds(1.0 / FramesPerSecond);
            progress = Math.Min(1, (float)(Screen.Time.Real - startTime) / Seconds);
            secondsLeft.Text = $"{(int)MathF.Ceiling((1 - progress) * Seconds)}";
            film.Invalidate();
        }
        ClosePopup();
    }

    static void DrawBackground(SKCanvas canvas, SKRect r)
    {
        var darkness = Fill.Vertical(Palette.Gold.Darken(.55f), Palette.GoldDeep.Darken(.7f), Palette.Ink);
        var glow = Fill.Radial(Palette.GoldLight.WithOpacity(.55f), Palette.GoldLight.WithOpacity(0));
        canvas.DrawBox(r, 0, darkness);
        canvas.DrawDisc(r.MidX, r.MidY - 40, 300, glow);
        Equipment.DrawStumps(canvas, r.MidX - 150, r.Bottom - 130, 130);
    }

    /// <summary>Draws the current frame. The film has a scene for each slogan.</summary>
    void DrawFilm(SKCanvas canvas, SKRect r)
    {
        int lastScene = slogans.Length - 1;
        float position = progress * slogans.Length;
        int scene = Math.Min(lastScene, (int)position);
        float sceneProgress = Math.Min(1, position - scene);
        var pose = Pose.Interpolate(strokes[scene], sceneProgress);
        Athlete.Draw(canvas, r.MidX + 20, r.Bottom - 120, 380, this.GetOwnShirt().CreateAppearance(), pose);

        // each slogan fades in and out within an eighth of its scene, but the last one stays
        const int FadeSpeed = 8;
        float distanceToEnds = Math.Min(sceneProgress, 1 - sceneProgress);
        float opacity = scene == lastScene ? 1 : Math.Clamp(distanceToEnds * FadeSpeed, 0, 1);
        var sloganStyle = TextStyles.Title.WithColor(Palette.GoldLight.WithOpacity(opacity));
        canvas.DrawText(slogans[scene], r.MidX, r.Bottom - 60, sloganStyle, .5f);
    }
}
