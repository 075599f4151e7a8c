/*
 * Shows a season's figures for one discipline, which is fixed at construction. Each call of Show
 * replaces the seasons, the best player and the rows together. The dropdown only records the
 * chosen season's ID in SelectedSeasonId; the page's controller listens to the same event,
 * requests that season and hands the answer back to Show. The best player is kept in a field
 * because the panel's background is drawn later, by DrawBestPlayer.
 */
namespace Vantrel.Game;

/// <summary>
/// The squad's batting or bowling statistics for a season: the best player in a picture, and a list of all who have
/// played.
/// </summary>
public sealed class SeasonFiguresView : Column, ILoaded
{
    readonly bool isBatting;
    readonly Label bestName = new("", TextStyles.BigTitle) { Shadow = true };
    readonly Label value = new("", TextStyles.BigScore) { Shadow = true };
    readonly Label unit = new("", TextStyles.Note.WithColor(Palette.Text)) { Shift = new(0, -12) };
    readonly GroundPanel bestPanel;
    IReadOnlyList<Season> seasons = [];
    PlayerFiguresRow? bestPlayer;

    public SeasonFiguresView(Discipline discipline)
    {
        // This has to be set first, because CreateBestPanel and the heading choose their texts by
        // it.
        isBatting = discipline == Discipline.Batting;
        Season = new("Season", Icon.CalendarMonth) { Name = nameof(Season), Width = 264 };
        // The dropdown reports a position, not an ID, so its options and this list must have the
        // same order.
        Season.Changed += index => SelectedSeasonId = seasons[index].Id;
        bestPanel = CreateBestPanel();
        var heading = new Row
        {
            Children = [new Heading(isBatting ? "With the bat" : "With the ball") { Grow = 1 }, Season],
        };
        var contents = new Column
        {
            Gap = Space.Medium,
            Children = [bestPanel, heading, new ScrollView { Grow = 1, Child = Rows }],
        };
        Part = new(contents);
        Add(Part);
    }

    /// <summary>Creates the panel with the best player of the season.</summary>
    GroundPanel CreateBestPanel()
    {
        var label = isBatting
            ? new Label("Most runs", TextStyles.Label.WithColor(Palette.Gold))
            : new Label("Most wickets", TextStyles.Label.WithColor(Palette.Cyan));
        var figure = new Row
        {
            Gap = Space.Small,
            Align = Align.End,
            Children = [value, unit],
        };
        return new()
        {
            Height = 206,
            Shade = .62f,
            Background = DrawBestPlayer,
            Children = [label, bestName, figure],
        };
    }

    public LoadedPart Part { get; }

    /// <summary>
    /// The initial value goes straight into the backing field. The setter doesn't run for it, and
    /// couldn't, because bestPanel is only created in the constructor's body.
    /// </summary>
    public Shirt ClubKit
    {
        get;
        set
        {
            field = value;
            bestPanel.Invalidate();
        }
    } = Shirts.Of(0);

    public DropdownField Season { get; }

    /// <summary>
    /// The ID of the season that the manager has selected; -1 for the latest one in which the club has played.
    /// </summary>
    public int SelectedSeasonId { get; private set; } = -1;

    public Rows<FiguresRow> Rows { get; } =
        new()
        {
            Name = nameof(Rows),
            Gap = Space.Tiny,
            WhenEmpty = new EmptyList("Nobody has played this season yet."),
        };

    void DrawBestPlayer(SKCanvas canvas, SKRect area)
    {
        var appearance = bestPlayer?.GetAppearance(ClubKit) ?? ClubKit.CreateAppearance();
        if (isBatting)
            Athlete.Draw(canvas, area.Right - 168, area.Bottom - 12, 200, appearance, Pose.CoverDrive);
        else
            Athlete.Draw(canvas, area.Right - 130, area.Bottom - 12, 170, appearance, Pose.Delivery);
    }

    /// <param name="data">The season's statistics, with the players in the order in which they are to be
    /// listed.</param>
    public void Show(SquadFiguresData data)
    {
        seasons = data.Seasons;
        Season.Options = [.. data.Seasons.Select(season => season.Name)];
        Season.SelectedIndex = data.Seasons.FindIndex(season => season.Id == data.SeasonId);

        // MaxBy gives null for an empty list, and the first of several equal players: with 40, 75
        // and 75 runs, the second player is shown, and bestValue is 75.
        bestPlayer = data.Players.MaxBy(GetValue);
        int bestValue = bestPlayer == null ? 0 : GetValue(bestPlayer);
        ShowBestPlayer(bestValue);
        Rows.Show(data.Players, (row, player, index) =>
        {
            // The place is the position in the list as it was received, so players with equal
            // values still get different places.
            int place = index + 1;
            if (isBatting)
                row.ShowBatting(player, place, bestValue);
            else
                row.ShowBowling(player, place, bestValue);
            row.Enabled = player.PlayerId > 0;
            row.Pressed = () => row.Go(new ToPlayer(player.PlayerId));
        });
    }

    int GetValue(PlayerFiguresRow player) => isBatting ? player.Runs : player.Wickets;

    void ShowBestPlayer(int bestValue)
    {
        bestPanel.Active = bestPlayer != null;
        // The background depends on the bestPlayer field, whose change the panel can't notice by
        // itself.
        bestPanel.Invalidate();
        if (bestPlayer == null)
            return;
        bestName.Text = bestPlayer.GetDisplayName();
        value.Text = Format.Number(bestValue);
        string singular = isBatting ? "run" : "wicket";
        // Only 1 takes the singular: "1 run", but "0 runs" and "75 runs".
        unit.Text = bestValue == 1 ? singular : singular + "s";
    }
}
