namespace Vantrel.Game;

/// <summary>
/// A panel that slides down over any page, shows the jersey or talent points that the scout has gained, and disappears
/// again.
/// </summary>
public sealed class ScoutGainPanel : Panel
{
    const float Sliding = .35f;
    const float Filling = 1.5f;
    const float Resting = .9f;
    const float PanelHeight = 168;

    static readonly string[] rarities = ["Common", "Rare", "Epic"];

    readonly Action fill;

    /// <param name="count">The label that counts up to the new total.</param>
    ScoutGainPanel(int level, int gained, string what, DrawnNode picture, Node progressBar, Counter count, Action fill)
    {
        var metal = Metal.OfRarity(level);
        var name = new Label($"{rarities[Math.Clamp(level, 1, 3) - 1]} {what}", TextStyles.Heading) { Grow = 1 };
        this.fill = fill;
        Width = Screen.PageWidth - 2 * Space.Edge;
        Height = PanelHeight;
        Anchor = new(.5f, 0);
        IgnoresInput = true;
        Justify = .5f;
        Background = (canvas, r) =>
            canvas.Box(
                r,
                0,
                Fill.Diagonal(
                    metal.Body.Mix(Palette.PanelTop, .35f),
                    metal.Deep.Mix(Palette.PanelLow, .4f),
                    Palette.PanelLow
                )
            );
        Offset = new(0, -PanelHeight - Space.Shadow);
        Add(
            new Row
            {
                Gap = Space.Medium,
                Children =
                [
                    picture,
                    new Column
                    {
                        Grow = 1,
                        Gap = Space.Small,
                        Children =
                        [
                            new Row
                            {
                                Gap = Space.Medium,
                                Children =
                                [
                                    name,
                                    count,
                                    new Label($"+{gained}", TextStyles.SmallScore.In(Palette.Lime)),
                                ],
                            },
                            progressBar,
                        ],
                    },
                ],
            }
        );
    }

    /// <param name="jerseys">The manager's jerseys of one rarity, and the points towards another, both after the
    /// reward.</param>
    public static ScoutGainPanel OfJersey(HeldJerseys jerseys, int gained)
    {
        int maxPoints = Math.Max(1, jerseys.PointsPerJersey);
        int pointsBefore = jerseys.Points - gained;
        bool isComplete = pointsBefore < 0;
        if (isComplete)
            pointsBefore += maxPoints;
        var bar = new Bar(Math.Max(0, (float)pointsBefore / maxPoints), Metal.OfRarity(jerseys.Rarity).Light)
        {
            Height = 22,
        };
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
            int newPoints = isComplete ? maxPoints : jerseys.Points;
            bar.FillTo((float)newPoints / maxPoints, Filling);
            count.CountTo(newPoints, Filling);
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
            stars.AnimateTo(talent.TalentPoints, Filling);
            count.CountTo(talent.TalentPoints, Filling);
        });
    }

    static Counter CreateCounter(int max, int start) =>
        new(TextStyles.Note.In(Palette.Text), points => $"{points}/{max}", start);

    protected override void OnStart() =>
        Run(async () =>
        {
            await this.MoveTo(new SKPoint(0, Space.Medium), Sliding, Ease.Back).UntilEnded();
            fill();
            await Screen!.Time.RealSeconds(Filling + Resting);
            await this.MoveTo(new SKPoint(0, -PanelHeight - Space.Shadow), Sliding, Ease.In).UntilEnded();
            Destroy();
        });
}
