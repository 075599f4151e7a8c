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

    static readonly string[] words =
    [
        "Every great innings",
        "begins with a good tree",
        "Willow & Rye. Bats since 1887",
    ];

    static readonly Pose[][] strokes =
    [
        [Pose.Stance, Pose.BackLift, Pose.CoverDrive, Pose.Stance],
        [Pose.Stance, Pose.BackLift, Pose.Pull, Pose.Stance],
        [Pose.Stance, Pose.BackLift, Pose.Drive, Pose.RaiseBat],
    ];

    readonly DrawnNode film;
    readonly Label left = new("", TextStyles.Figure.FixedDigits);
    float progress;

    public SponsorClip() => film = new(DrawAct);

    /// <summary>Whether the commercial has been watched to the end.</summary>
    public bool IsOver => progress >= 1;

    protected override Node Build() =>
        new Panel
        {
            Corner = Space.LargeCorner,
            Padding = Space.Medium,
            Height = 760,
            Gap = Space.Medium,
            Children =
            [
                new Row
                {
                    Gap = Space.Medium,
                    Children = [new Label("Our sponsor", TextStyles.Heading) { Grow = 1 }, left, CloseButton],
                },
                new Node
                {
                    Grow = 1,
                    Clips = true,
                    ClipCorner = Space.Corner,
                    Children = [new DrawnNode(DrawPlace) { IsCached = true }, film],
                },
            ],
        };

    protected override void OnShown()
    {
        base.OnShown();
        Run(async () =>
        {
            double begin = Screen!.Time.Real;
            while (!IsOver)
            {
                await Screen.Time.RealSeconds(1.0 / FramesPerSecond);
                progress = Math.Min(1, (float)(Screen.Time.Real - begin) / Seconds);
                left.Text = $"{(int)MathF.Ceiling((1 - progress) * Seconds)}";
                film.Invalidate();
            }
            ClosePopup();
        });
    }

    static void DrawPlace(SKCanvas canvas, SKRect r)
    {
        canvas.Box(r, 0, Fill.Vertical(Palette.Gold.Darker(.55f), Palette.GoldDeep.Darker(.7f), Palette.Ink));
        canvas.Disc(
            r.MidX,
            r.MidY - 40,
            300,
            Fill.Radial(Palette.GoldLight.Opacity(.55f), Palette.GoldLight.Opacity(0))
        );
        Equipment.DrawStumps(canvas, r.MidX - 150, r.Bottom - 130, 130);
    }

    void DrawAct(SKCanvas canvas, SKRect r)
    {
        float at = progress * words.Length;
        int act = Math.Min(words.Length - 1, (int)at);
        float actProgress = Math.Min(1, at - act);
        Athlete.Draw(
            canvas,
            r.MidX + 20,
            r.Bottom - 120,
            380,
            this.OwnShirt().Appearance(),
            Pose.Interpolate(strokes[act], actProgress)
        );
        float textOpacity = Math.Clamp(Math.Min(actProgress, 1 - actProgress) * 8, 0, 1);
        canvas.Text(
            words[act],
            r.MidX,
            r.Bottom - 60,
            TextStyles.Title.In(Palette.GoldLight.Opacity(act == words.Length - 1 ? 1 : textOpacity)),
            .5f
        );
    }
}
