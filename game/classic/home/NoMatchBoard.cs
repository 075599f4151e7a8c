namespace Vantrel.Game;

/// <summary>Shown if no match is planned: what the club is waiting for, and a button to join a league if it has none.</summary>
public sealed class NoMatchBoard : Board
{
    readonly Paragraph words = new("", Letter.Name.In(Palette.Cream)) { Align = .5f, Lines = 3 };
    readonly CountdownTimer timer = new(Letter.Figure.In(Palette.Cream).Counting) { Align = .5f, Width = 150 };
    readonly Node clock;

    public NoMatchBoard()
    {
        (Along, Cross, Gap) = (.5f, Cross.Center, Space.Small);
        clock = Plate.Under(timer, 150, 46);
        Children = [new Label("League", Letter.Heading.In(Palette.Cream)), words, clock, JoinLeague];
    }

    public Button JoinLeague { get; } = new("Join a league") { Name = nameof(JoinLeague), Icon = Icon.Trophy, Small = true };

    public void Show(DashboardData data)
    {
        words.Text = HomeDocument.WhyNoMatch(data);
        timer.Show(Math.Max(0, data.PromotionPendingTimeLeft));
        (clock.Active, JoinLeague.Active) = (data.PromotionPendingTimeLeft > 0, data.Team.League == null);
    }
}
