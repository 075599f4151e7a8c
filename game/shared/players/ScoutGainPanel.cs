namespace Vantrel.Game;

/// <summary>
/// A panel that slides down over any page, shows the jersey or talent points that the scout has gained, and disappears
/// again.
/// </summary>
public sealed class ScoutGainPanel : Panel
{
    const float SlideSeconds = .35f;
    const float FillSeconds = 1.5f;
    const float PauseSeconds = .9f;
    const float PanelHeight = 168;

    static readonly string[] rarities = ["Common", "Rare", "Epic"];
    static readonly SKPoint hiddenOffset = new(0, -PanelHeight - Space.Shadow);

    readonly Action fill;

    /// <param name="name">What the scout has gained, without its rarity.</param>
    /// <param name="count">The label that counts up to the new total.</param>
    /// <param name="fill">Animates the progress bar and the count.</param>
    ScoutGainPanel(int rarity, int gained, string name, DrawnNode picture, Node progressBar, Counter count, Action fill)
    {
        this.fill = fill;
        var metal = Metal.OfRarity(rarity);
        var background = Fill.Diagonal(
            metal.Body.Mix(Palette.PanelTop, .35f),
            metal.Deep.Mix(Palette.PanelLow, .4f),
            Palette.PanelLow
        );
        string title = $"{rarities[Math.Clamp(rarity, 1, rarities.Length) - 1]} {name}";
        Width = Screen.PageWidth - 2 * Space.Edge;
        Height = PanelHeight;
        Anchor = new(.5f, 0);
        IgnoresInput = true;
        Justify = .5f;
        Background = (canvas, r) => canvas.DrawBox(r, 0, background);
        Offset = hiddenOffset;
        var facts = new Row
        {
            Gap = Space.Medium,
            Children =
            [
                new Label(title, TextStyles.Heading) { Grow = 1 },
                count,
                new Label($"+{gained}", TextStyles.SmallScore.WithColor(Palette.Lime)),
            ],
        };
        var progress = new Column
        {
            Grow = 1,
            Gap = Space.Small,
            Children = [facts, progressBar],
        };
        Add(new Row { Gap = Space.Medium, Children = [picture, progress] });
    }

    /// <param name="jerseys">The manager's jerseys of one rarity, and the points towards another, both after the
    /// reward.</param>
    public static ScoutGainPanel OfJersey(HeldJerseys jerseys, int gained)
    {
        int maxPoints = Math.Max(1, jerseys.PointsPerJersey);
        int pointsBefore = jerseys.Points - gained;
        int pointsAfter = jerseys.Points;
        // the points start again from 0 when a jersey is complete; the bar then only fills up to the end
        bool isComplete = pointsBefore < 0;
        if (isComplete)
        {
            pointsBefore += maxPoints;
            pointsAfter = maxPoints;
        }

        float progressBefore = Math.Max(0, (float)pointsBefore / maxPoints);
        var bar = new Bar(progressBefore, Metal.OfRarity(jerseys.Rarity).Light) { Height = 22 };
        var count = CreateCounter(maxPoints, pointsBefore);
        var picture = new DrawnNode(
            (canvas, r) => Shirts.DrawScoutPoints(canvas, r.MidX, r.MidY, r.Height, jerseys.Rarity)
        )
        {
            Width = 116,
            Height = 116,
            IsCached = true,
        };
        return new(jerseys.Rarity, gained, isComplete ? "jersey complete" : "jersey", picture, bar, count, () =>
        {
            bar.FillTo((float)pointsAfter / maxPoints, FillSeconds);
            count.CountTo(pointsAfter, FillSeconds);
        });
    }

    /// <param name="talent">The scout's talent points after the reward.</param>
    public static ScoutGainPanel OfPoints(TalentProgress talent, int gained)
    {
        int pointsBefore = Math.Max(0, talent.TalentPoints - gained);
        var stars = new StarProgressBar(Palette.Gold);
        var count = CreateCounter(talent.MaxTalentPoints, pointsBefore);
        stars.Show(pointsBefore, [.. talent.PointsForStars]);
        var picture = new DrawnNode(
            (canvas, r) => Coins.DrawScoutPoints(canvas, r.MidX, r.MidY, r.Height, talent.Rarity)
        )
        {
            Width = 104,
            Height = 104,
            IsCached = true,
        };
        return new(talent.Rarity, gained, "talent", picture, stars, count, () =>
        {
            stars.AnimateTo(talent.TalentPoints, FillSeconds);
            count.CountTo(talent.TalentPoints, FillSeconds);
        });
    }

    static Counter CreateCounter(int max, int start) =>
        new(TextStyles.Note.WithColor(Palette.Text), points => $"{points}/{max}", start);

    protected override void OnStart() => Run(PlayAnimation);

    async Task PlayAnimation()
    {
        await this.MoveTo(new SKPoint(0, Space.Medium), SlideSeconds, Ease.Back).UntilEnded();
        fill();
        await Screen!.Time.RealSeconds(FillSeconds + PauseSeconds);
        await this.MoveTo(hiddenOffset, SlideSeconds, Ease.In).UntilEnded();
        Destroy();
    }
}
