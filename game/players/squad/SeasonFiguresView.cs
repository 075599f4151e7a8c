namespace Vantrel.Game;

/// <summary>
/// The squad's batting or bowling statistics for a season: the best player in a picture, and a list of all who have
/// played.
/// </summary>
public sealed class SeasonFiguresView : Column, ILoaded
{
    readonly Discipline discipline;
    readonly Label bestName = new("", TextStyles.BigTitle) { Shadow = true };
    readonly Label value = new("", TextStyles.BigScore) { Shadow = true };
    readonly Label unit = new("", TextStyles.Note.In(Palette.Text)) { Shift = new(0, -12) };
    readonly GroundPanel bestPanel;
    IReadOnlyList<Season> seasons = [];
    PlayerFiguresRow? bestPlayer;

    public SeasonFiguresView(Discipline discipline)
    {
        this.discipline = discipline;
        bool bats = discipline == Discipline.Batting;
        Season = new("Season", Icon.CalendarMonth) { Name = nameof(Season), Width = 264 };
        Season.Changed += number => SelectedSeasonId = seasons[number].Id;
        bestPanel = new GroundPanel
        {
            Height = 206,
            Shade = .62f,
            Background = (canvas, r) =>
            {
                var look = bestPlayer?.Appearance(ClubKit) ?? ClubKit.Appearance();
                if (bats)
                    Athlete.Draw(canvas, r.Right - 168, r.Bottom - 12, 200, look, Pose.CoverDrive);
                else
                    Athlete.Draw(canvas, r.Right - 130, r.Bottom - 12, 170, look, Pose.Delivery);
            },
            Children =
            [
                new Label(bats ? "Most runs" : "Most wickets", TextStyles.Label.In(bats ? Palette.Gold : Palette.Cyan)),
                bestName,
                new Row
                {
                    Gap = Space.Small,
                    Align = Align.End,
                    Children = [value, unit],
                },
            ],
        };
        var heading = new Row
        {
            Children = [new Heading(bats ? "With the bat" : "With the ball") { Grow = 1 }, Season],
        };
        Add(
            Part = new(
                new Column
                {
                    Gap = Space.Medium,
                    Children = [bestPanel, heading, new ScrollView { Grow = 1, Child = Rows }],
                }
            )
        );
    }

    public LoadedPart Part { get; }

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

    /// <param name="data">The season's statistics, with the players in the order in which they are to be
    /// listed.</param>
    public void Show(SquadFiguresData data)
    {
        seasons = data.Seasons;
        Season.Options = [.. data.Seasons.Select(season => season.Name)];
        Season.SelectedIndex = data.Seasons.FindIndex(season => season.Id == data.SeasonId);
        var stats = data.Players;
        bool bats = discipline == Discipline.Batting;
        int Value(PlayerFiguresRow of) => bats ? of.Runs : of.Wickets;
        bestPlayer = stats.MaxBy(Value);
        bestPanel.Active = bestPlayer != null;
        bestPanel.Invalidate();
        bestName.Text = bestPlayer?.GetDisplayName() ?? "";
        value.Text = bestPlayer == null ? "" : Format.Number(Value(bestPlayer));
        int most = bestPlayer == null ? 0 : Value(bestPlayer);
        unit.Text = (bats ? "run" : "wicket") + (most == 1 ? "" : "s");
        Rows.Show(stats, (row, player, number) =>
        {
            if (bats)
                row.ShowBatting(player, number + 1, most);
            else
                row.ShowBowling(player, number + 1, most);
            row.Enabled = player.PlayerId > 0;
            row.Pressed = () => row.Go(new ToPlayer(player.PlayerId));
        });
    }
}
