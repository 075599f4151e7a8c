namespace Vantrel.Game;

/// <summary>
/// A table of three squads and three pitches. The column in which a club joins a squad determines the pitch on which it
/// plays.
/// </summary>
public sealed class SquadsPanel : Panel
{
    public const float LabelWidth = 92;
    const float PitchHeightRatio = 1.05f;

    static readonly (PitchKind Kind, string Name)[] pitches =
    [
        (PitchKind.Flat, "Flat"),
        (PitchKind.Green, "Green"),
        (PitchKind.Crumbling, "Crumbling"),
    ];

    readonly Node pitchArea;
    readonly SquadRow[] rows = [new("A"), new("B"), new("C")];

    public SquadsPanel()
    {
        Gap = 0;
        Padding = 0;
        Background = DrawPitches;
        pitchArea = Add(new Node { Height = SquadRow.RowHeight * PitchHeightRatio });
        foreach (var row in rows)
            Add(row);
    }

    public IReadOnlyList<SquadRow> Rows => rows;

    public static string PitchNameOf(int place) => pitches[place].Name;

    public void Show(AllianceSeriesPage series, int ownTeamId, Action<int, int> join, Action<Team> visit)
    {
        foreach (var (i, squad) in series.Squads.Index())
        {
            bool isThirdSquad = i == 2;
            bool isClosed = isThirdSquad && series.IsThirdSquadClosed;
            rows[i].Active = squad.ShowSquadData;
            rows[i].Show(squad, ownTeamId, isClosed, placeIndex => join(i, placeIndex), visit);
        }
    }

    int VisibleSquadCount => rows.Count(row => row.Active);

    float MinHeight => SquadRow.RowHeight * (VisibleSquadCount + PitchHeightRatio);

    /// <summary>
    /// Returns the minimum height. The panel grows if there is spare room, and shrinks again when matches appear below
    /// it.
    /// </summary>
    protected override SKSize Measure(float available) => new(available, MinHeight);

    /// <summary>Gives spare room to the pitches first, then to the squads.</summary>
    protected override void Arrange()
    {
        const float MaxSpareForPitches = 80;
        float spareHeight = Math.Max(0, H - MinHeight);
        float spareForPitches = Math.Min(spareHeight, MaxSpareForPitches);
        float spareForSquads = spareHeight - spareForPitches;
        pitchArea.Height = SquadRow.RowHeight * PitchHeightRatio + spareForPitches;
        foreach (var row in rows)
            row.Height = SquadRow.RowHeight + spareForSquads / Math.Max(1, VisibleSquadCount);
        base.Arrange();
    }

    /// <summary>Draws the three pitches side by side on a lawn, each above the column of its clubs.</summary>
    void DrawPitches(SKCanvas canvas, SKRect r)
    {
        var grass = r with { Bottom = r.Top + pitchArea.H };
        var shade = Fill.Horizontal(
            Palette.Night.WithOpacity(.55f),
            Palette.Night.WithOpacity(0),
            Palette.Night.WithOpacity(0),
            Palette.Night.WithOpacity(.1f)
        );
        canvas.Save();
        canvas.ClipRect(grass);
        PitchStrip.DrawLawn(canvas, grass);
        canvas.DrawBox(grass, 0, shade);
        float columnWidth = (r.Width - LabelWidth - Space.Small) / pitches.Length;
        for (int i = 0; i < pitches.Length; i++)
            DrawPitch(canvas, grass, r.Left + LabelWidth + (i + .5f) * columnWidth, i);
        canvas.Restore();
        canvas.DrawBox(grass with { Top = grass.Bottom - 2 }, 0, SKColors.White.WithOpacity(.3f));
    }

    /// <summary>Draws a pitch, with its name on a plate at the lower end.</summary>
    static void DrawPitch(SKCanvas canvas, SKRect grass, float x, int index)
    {
        const float MaxHeight = 222;
        const float PlateWidth = 132;
        var (kind, name) = pitches[index];
        PitchStrip.Draw(canvas, x, grass.MidY + 4, Math.Min(MaxHeight, grass.Height * 1.02f), kind);
        var plate = new SKRect(x - PlateWidth / 2, grass.Bottom - 40, x + PlateWidth / 2, grass.Bottom - 8);
        canvas.DrawBox(plate, 10, Palette.Night.WithOpacity(.75f));
        canvas.DrawText(name, x, plate.MidY, TextStyles.Label.WithColor(Palette.Text), .5f);
    }
}
