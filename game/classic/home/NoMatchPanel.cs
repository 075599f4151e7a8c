namespace Vantrel.Game;

/// <summary>
/// Shown when no match is planned. Says what the club is waiting for, and has a button to join a league if the club
/// isn't in one.
/// </summary>
public sealed class NoMatchPanel : ClassicPanel
{
    readonly Paragraph message = new("", TextStyles.Name.WithColor(Palette.Cream)) { Align = .5f, MaxLines = 3 };
    readonly CountdownTimer timer = new(TextStyles.Figure.WithColor(Palette.Cream).FixedDigits)
    {
        Align = .5f,
        Width = 150,
    };
    readonly Node clock;

    public NoMatchPanel()
    {
        Justify = .5f;
        Align = Align.Center;
        Gap = Space.Small;
        clock = FlipPlate.CreateBehind(timer, 150, 46);
        Children = [new Label("League", TextStyles.Heading.WithColor(Palette.Cream)), message, clock, JoinLeague];
    }

    public Button JoinLeague { get; } =
        new("Join a league")
        {
            Name = nameof(JoinLeague),
            Icon = Icon.Trophy,
            Small = true,
        };

    public void Show(DashboardData data)
    {
        message.Text = HomeDocument.GetNoMatchText(data);
        timer.Show(Math.Max(0, data.NoMatchTimeLeft));
        clock.Active = data.NoMatchTimeLeft > 0;
        JoinLeague.Active = data.Team.League == null;
    }
}
