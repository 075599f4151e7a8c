namespace Vantrel.Game;

/// <summary>
/// A match on the scoreboard: both sides, the time until it starts and a button for the line-up, or the score of a live
/// match. Pressing it opens the match.
/// </summary>
public sealed class ClassicMatchPanel : PressableArea
{
    readonly Paragraph title = new("", TextStyles.Label.WithColor(Palette.Cream)) { Grow = 1, MaxLines = 2 };
    readonly Label status = new("", TextStyles.Heading.WithColor(Palette.Cream));
    readonly TeamStrengthTable sides = new();
    readonly CountdownTimer timer = new(TextStyles.Figure.WithColor(Palette.Cream).FixedDigits)
    {
        Align = .5f,
        Width = 150,
    };
    readonly Node clock;

    public readonly Button LineupButton = new("") { Small = true, Height = 60 };

    public ClassicMatchPanel(Match match, int ownTeamId)
    {
        Corner = Space.Small;
        LineupButton.Name = nameof(LineupButton);
        clock = FlipPlate.CreateBehind(timer, 150, 46);
        var details = new Row
        {
            Height = 60,
            Gap = Space.Small,
            Children = [title, clock, status, LineupButton],
        };
        Add(
            new ClassicPanel
            {
                Padding = new Inset(Space.Medium, Space.Small, Space.Medium, 12),
                Gap = 8,
                Children = [sides, details],
            }
        );
        Show(match, ownTeamId);
    }

    public Match Match { get; private set; } = new();

    public bool NeedsAttention => timer.Active && Match.NeedsAttention(timer.TimeLeft);

    public void Show(Match match, int ownTeamId)
    {
        Match = match;
        var home = Match.GetSide(home: true);
        var away = Match.GetSide(home: false);
        sides.ShowClubs(home.Name, home.Logo, away.Name, away.Logo);
        sides.ShowStars((home.Batting, home.Bowling), (away.Batting, away.Bowling));
        timer.Show(Match.TimeLeft);
        (LineupButton.Text, LineupButton.Icon) = Match.LineupAction;
        LineupButton.Active = !Match.IsLive && Match.CanSetLineup;
        clock.Active = timer.Active && !Match.IsLive;
        status.Active = !clock.Active;
        if (Match.IsLive)
        {
            title.Text = Format.Facts("Live now", Match.Title);
            status.Style = status.Style.WithColor(Palette.Lime);
            ShowScore(ownTeamId);
        }
        else
        {
            title.Text = Format.Facts(Match.Title, home.TeamId == ownTeamId ? "Home" : "Away");
            status.Style = status.Style.WithColor(Palette.Cream);
            status.Text = Match.GetTimeAndWeekday();
        }
    }

    /// <summary>
    /// Shows the score of a live match. Once both sides have batted, the home side's score comes first, because its
    /// name comes first too.
    /// </summary>
    public void ShowScore(int ownTeamId)
    {
        bool haveBothBatted = Match.HomeTeamScore != "" && Match.AwayTeamScore != "";
        int firstTeamId = haveBothBatted ? Match.HomeTeamId : ownTeamId;
        status.Text = Match.ScoreFor(firstTeamId);
    }
}

/// <summary>News in the form of a picture. Pressing it opens a page.</summary>
public sealed class NewsBanner : PressableArea
{
    public NewsBanner(DashboardBanner banner)
    {
        Banner = banner;
        Corner = Space.Small;
        IsCached = true;
        var text = new Label(banner.Text, TextStyles.Label.WithColor(Palette.Cream))
        {
            Align = .5f,
            Active = banner.Text != "",
        };
        Add(
            new Column
            {
                Padding = Space.Small,
                Gap = Space.Tiny,
                Children = [new Picture(banner.ImageUrl) { Grow = 1 }, text],
            }
        );
    }

    public DashboardBanner Banner { get; }

    protected override void Draw(SKCanvas canvas) => Panel.Paint(canvas, Bounds, Tone.Classic, Space.Small);
}
