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
            rows[i].Active = squad.ShowSquadData;
            rows[i].Show(squad, ownTeamId, waits: i == 2 && series.IsThirdSquadClosed, place => join(i, place), visit);
        }
    }

    int VisibleSquads => rows.Count(row => row.Active);

    /// <summary>
    /// Returns the minimum height. The panel grows if there is spare room, and shrinks again when matches appear below
    /// it.
    /// </summary>
    protected override SKSize Measure(float available) =>
        new(available, SquadRow.RowHeight * (VisibleSquads + PitchHeightRatio));

    /// <summary>Gives spare room to the pitches first, then to the squads.</summary>
    protected override void Arrange()
    {
        float rest = Math.Max(0, H - SquadRow.RowHeight * (VisibleSquads + PitchHeightRatio));
        float pitch = Math.Min(rest, 80);
        pitchArea.Height = SquadRow.RowHeight * PitchHeightRatio + pitch;
        foreach (var row in rows)
            row.Height = SquadRow.RowHeight + (rest - pitch) / Math.Max(1, VisibleSquads);
        base.Arrange();
    }

    void DrawPitches(SKCanvas canvas, SKRect r)
    {
        var grass = r with { Bottom = r.Top + this.pitchArea.H };
        canvas.Save();
        canvas.ClipRect(grass);
        PitchStrip.DrawLawn(canvas, grass);
        canvas.Box(
            grass,
            0,
            Fill.Horizontal(
                Palette.Night.Opacity(.55f),
                Palette.Night.Opacity(0),
                Palette.Night.Opacity(0),
                Palette.Night.Opacity(.1f)
            )
        );
        float wide = (r.Width - LabelWidth - Space.Small) / pitches.Length;
        for (int i = 0; i < pitches.Length; i++)
        {
            float x = r.Left + LabelWidth + (i + .5f) * wide;
            PitchStrip.Draw(canvas, x, grass.MidY + 4, Math.Min(222, grass.Height * 1.02f), pitches[i].Kind);
            var name = new SKRect(x - 66, grass.Bottom - 40, x + 66, grass.Bottom - 8);
            canvas.Box(name, 10, Palette.Night.Opacity(.75f));
            canvas.Text(pitches[i].Name, x, name.MidY, TextStyles.Label.In(Palette.Text), .5f);
        }
        canvas.Restore();
        canvas.Box(new SKRect(r.Left, grass.Bottom - 2, r.Right, grass.Bottom), 0, SKColors.White.Opacity(.3f));
    }
}
