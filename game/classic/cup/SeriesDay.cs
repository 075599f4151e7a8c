namespace Vantrel.Game;

/// <summary>A match day of the alliance cup, with all series and their scores.</summary>
public sealed class SeriesDay : ClassicPanel
{
    /// <summary>The ID of all series that haven't started yet.</summary>
    public const int NotStarted = 0;

    readonly Label title = new("", TextStyles.Heading.WithSize(24).WithColor(Palette.Cream)) { Grow = 1 };
    readonly Label start = new("", TextStyles.SmallNote.WithColor(Palette.Cream.WithOpacity(.75f)));
    readonly Rows<SeriesLine> lines = new();

    public SeriesDay()
    {
        Gap = 0;
        Padding = new Inset(12, 6);
        Add(new Row { Height = 34, Children = [title, start] });
        Add(lines);
    }

    /// <param name="seriesPressed">Called with the ID of the series that is pressed, or
    /// <see cref="NotStarted"/>.</param>
    public void Show(AllianceCupFixtureDay day, Action<int> seriesPressed)
    {
        title.Text = day.Title;
        start.Text = Format.TimeAndDate(day.MatchDayStartTime);
        lines.Show(day.Fixtures, (line, series) =>
        {
            line.Show(series);
            line.Pressed = () => seriesPressed(series.Id);
        });
    }

    /// <summary>A series between two alliances, with the number of matches that each has won.</summary>
    sealed class SeriesLine : PressableRow
    {
        readonly Label home = new("", TextStyles.SmallName.WithSize(19)) { Grow = 1, Align = 1 };
        readonly Label away = new("", TextStyles.SmallName.WithSize(19)) { Grow = 1 };
        readonly IconView chevron = new(Icon.ChevronRight, Palette.Cream.WithOpacity(.75f), 24);
        readonly FlipPlate homeWins = new("", TextStyles.SmallFigure) { Width = 40 };
        readonly FlipPlate awayWins = new("", TextStyles.SmallFigure) { Width = 40 };

        public SeriesLine()
        {
            Corner = Space.Tiny;
            Height = 46;
            Gap = Space.Small;
            Padding = new Inset(Space.Tiny, 0);
            Contents = [new Node { Width = 24 }, home, homeWins, awayWins, away, chevron];
        }

        public void Show(AllianceCupFixture series)
        {
            var homeSide = series.AllianceADetails;
            var awaySide = series.AllianceBDetails;
            home.Text = homeSide.Name;
            away.Text = awaySide.Name;
            // the arrow of a series that hasn't started is invisible, but keeps its place
            chevron.Alpha = series.Id == NotStarted ? 0 : 1;
            ShowWins(homeWins, homeSide.Wins, awaySide.Wins);
            ShowWins(awayWins, awaySide.Wins, homeSide.Wins);
        }

        static void ShowWins(FlipPlate plate, int wins, int otherWins)
        {
            bool hasResults = wins + otherWins > 0;
            if (!hasResults)
            {
                plate.Text = "–";
                plate.TextColor = Palette.Cream;
            }
            else
            {
                plate.Text = $"{wins}";
                plate.TextColor = wins < otherWins ? Palette.Red.Lighten(.2f) : Palette.Lime;
            }
        }
    }
}
