namespace Vantrel.Game;

/// <summary>A match day of the alliance cup, with all series and their scores.</summary>
public sealed class SeriesDay : ClassicPanel
{
    readonly Label title = new("", TextStyles.Heading.Sized(24).In(Palette.Cream)) { Grow = 1 };
    readonly Label start = new("", TextStyles.SmallNote.In(Palette.Cream.Opacity(.75f)));
    readonly Rows<SeriesLine> lines = new();

    public SeriesDay()
    {
        Gap = 0;
        Padding = new Inset(12, 6);
        Add(new Row { Height = 34, Children = [title, start] });
        Add(lines);
    }

    /// <param name="choose">Called with the ID of the series that is pressed, or 0 if that series hasn't started
    /// yet.</param>
    public void Show(AllianceCupFixtureDay day, Action<int> choose)
    {
        title.Text = day.Title;
        start.Text = Format.TimeAndDate(day.MatchDayStartTime);
        lines.Show(day.Fixtures, (line, series) =>
        {
            line.Show(series);
            line.Pressed = () => choose(series.Id);
        });
    }

    /// <summary>A series between two alliances, with the number of matches that each has won.</summary>
    sealed class SeriesLine : PressableRow
    {
        readonly Label home = new("", TextStyles.SmallName.Sized(19)) { Grow = 1, Align = 1 };
        readonly Label away = new("", TextStyles.SmallName.Sized(19)) { Grow = 1 };
        readonly IconView chevron = new(Icon.ChevronRight, Palette.Cream.Opacity(.75f), 24);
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
            var one = series.AllianceADetails;
            var other = series.AllianceBDetails;
            home.Text = one.Name;
            away.Text = other.Name;
            // the arrow of a series that hasn't started is invisible, but keeps its place
            chevron.Alpha = series.Id == 0 ? 0 : 1;
            Show(homeWins, one.Wins, other.Wins);
            Show(awayWins, other.Wins, one.Wins);
        }

        static void Show(FlipPlate plate, int wins, int others)
        {
            if (wins + others == 0)
            {
                plate.Text = "–";
                plate.TextColor = Palette.Cream;
            }
            else
            {
                plate.Text = $"{wins}";
                plate.TextColor = wins < others ? Palette.Red.Lighter(.2f) : Palette.Lime;
            }
        }
    }
}
