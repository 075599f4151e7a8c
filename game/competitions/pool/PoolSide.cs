namespace Vantrel.Game;

/// <summary>
/// One of the two clubs before a match, on a slanted band: the manager's own on blue, the opponent on red.
/// </summary>
sealed class PoolSide : Row
{
    const float Slant = 30;
    const float EdgeMargin = Space.Edge + 12;

    /// <summary>How far the lower club's band extends above its own area, to meet the upper club's band.</summary>
    const float Overlap = 42;

    readonly bool fromLeft;
    readonly ClubCrest crest = new("", 176);
    readonly ManagerFace picture = new("", 46);
    readonly NameLine name;
    readonly Label manager = new("", TextStyles.Body);
    readonly DisciplineRating batting = new(Discipline.Batting, large: true);
    readonly DisciplineRating bowling = new(Discipline.Bowling, large: true);

    public PoolSide(bool fromLeft)
    {
        this.fromLeft = fromLeft;
        float align = fromLeft ? 0 : 1;
        Width = Screen.PageWidth;
        Height = 330;
        Gap = Space.Large;
        IsCached = true;
        Bleed = 130;
        Padding = fromLeft ? new Inset(EdgeMargin, 44, EdgeMargin, 0) : new Inset(EdgeMargin, 0, EdgeMargin, 44);
        name = new("", TextStyles.BigTitle.WithSize(50)) { Align = align };
        var details = new Column
        {
            Grow = 1,
            Gap = Space.Medium,
            Children =
            [
                name,
                new Row
                {
                    Justify = align,
                    Gap = Space.Small,
                    Children = [picture, manager],
                },
                new Row
                {
                    Justify = align,
                    Gap = Space.Large,
                    Children = [batting, bowling],
                },
            ],
        };
        Children = fromLeft ? [crest, details] : [details, crest];
    }

    public void Show(string logo, string team, string manager, string picture, int batting, int bowling)
    {
        crest.Source = logo;
        name.Text = team;
        this.manager.Text = manager;
        this.picture.Source = picture;
        Stars = (batting, bowling);
    }

    public (int Batting, int Bowling) Stars
    {
        set
        {
            batting.Stars = value.Batting;
            bowling.Stars = value.Bowling;
        }
    }

    /// <summary>
    /// The width of the window's visible area on each side of the page. The band is extended to cover it.
    /// </summary>
    public float SideMargin
    {
        set
        {
            Shift = Shift with { X = -value };
            Width = Screen.PageWidth + 2 * value;
            Padding = Padding with { Left = EdgeMargin + value, Right = EdgeMargin + value };
        }
    }

    protected override void Draw(SKCanvas canvas)
    {
        var fill = fromLeft
            ? Fill.Horizontal(Palette.Blue, Palette.Blue.Darken(.62f))
            : Fill.Horizontal(Palette.RedDeep.Darken(.68f), Palette.RedDeep.Lighten(.06f));
        DrawBand(canvas, Bounds, fill, fromLeft);
    }

    /// <summary>
    /// Draws a band whose slanted edge fits the other club's band. Both extend beyond the page, so that no gap appears
    /// when they shake.
    /// </summary>
    public static void DrawBand(SKCanvas canvas, SKRect r, Fill fill, bool fromLeft)
    {
        const float ExtraWidth = 24;
        float left = -ExtraWidth;
        float right = r.Right + ExtraWidth;
        var (topLeftY, topRightY) = fromLeft ? (-Slant, Slant * .4f) : (-Overlap, -Overlap - 2 * Slant);
        float bottomLeftY = fromLeft ? r.Bottom + 3 * Slant : r.Bottom - Slant * .4f;
        float bottomRightY = r.Bottom + Slant;
        canvas.FillPolygon(
            fill,
            new(left, topLeftY),
            new(right, topRightY),
            new(right, bottomRightY),
            new(left, bottomLeftY)
        );
        var edgeColor = SKColors.White.WithOpacity(.4f);
        canvas.DrawLine(left, topLeftY, right, topRightY, edgeColor, 3);
        canvas.DrawLine(right, bottomRightY, left, bottomLeftY, edgeColor, 3);
    }
}
