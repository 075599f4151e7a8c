namespace Vantrel.Game;

/// <summary>
/// Shows the club's next match with a countdown, or the current match with its score. Pressing the panel opens the
/// match. If it is a league match that hasn't started yet, the league opens instead.
/// </summary>
public sealed class NextMatchPanel : PressableArea
{
    readonly ClubStrengths own = new();
    readonly ClubStrengths opponent = new();
    readonly Label title = new("", TextStyles.Label.In(Palette.Text.Opacity(.85f)));
    readonly Paragraph note = new("", TextStyles.Name)
    {
        Width = 400,
        Align = .5f,
        MaxLines = 3,
    };
    readonly CountdownTimer timer = new(TextStyles.Score.FixedDigits) { Shadow = true };
    readonly Label status = new("", TextStyles.Title) { Shadow = true };
    Match? match;

    public NextMatchPanel()
    {
        Corner = Space.Corner;
        Add(
            new Panel
            {
                Tone = Tone.Match,
                Padding = new Inset(Space.Small, Space.Medium),
                Height = 194,
                Justify = .5f,
                Children =
                [
                    new Row
                    {
                        Children =
                        [
                            own,
                            new Column
                            {
                                Grow = 1,
                                Gap = Space.Tiny,
                                Align = Align.Center,
                                Children = [title, note, timer, status, SetLineup, Watch, JoinLeague],
                            },
                            opponent,
                        ],
                    },
                ],
            }
        );
    }

    public Button SetLineup { get; } = new("", ButtonKind.Secondary) { Name = nameof(SetLineup), Small = true };

    /// <summary>Visible while the match is being played.</summary>
    public Button Watch { get; } =
        new("Watch")
        {
            Name = nameof(Watch),
            Icon = Icon.Play,
            Small = true,
        };

    public bool NeedsAttention => match?.NeedsAttention(timer.TimeLeft) == true;

    /// <summary>Visible for a new club, which has no league yet.</summary>
    public Button JoinLeague { get; } =
        new("Join a league")
        {
            Name = nameof(JoinLeague),
            Icon = Icon.Trophy,
            Small = true,
        };

    public void Show(DashboardData data)
    {
        match = data.CurrentOrNextMatch is { Id: not -1 } planned ? planned : null;
        own.Show(data.Team.User.ClubLogoUrl, data.Team.Name);
        JoinLeague.Active = data.Team.League == null && match == null;
        if (match != null)
            ShowMatch(data, match);
        else
            ShowMessage(HomeDocument.NoMatchText(data), data.NoMatchTimeLeft);
    }

    void ShowMatch(DashboardData data, Match match)
    {
        var (side, other) = match.SidesOf(data.Team.Id);
        foreach (var (club, shown) in new[] { (own, side), (opponent, other) })
        {
            club.Show(shown.Logo, shown.Name);
            club.ShowStrengths(
                shown.Batting,
                StrengthShare(shown.Batting, data.BattingStrengthShare, data.BattingStars),
                shown.Bowling,
                StrengthShare(shown.Bowling, data.BowlingStrengthShare, data.BowlingStars)
            );
        }

        string round =
            match.IsLeagueMatch && match.Occasion == "" && data.LeaguePlace.NextMatchNumber is > 0 and var number
                ? $"Round {number}"
                : "";
        title.Text = match.IsLive
            ? Format.Facts("Live now", round == "" ? match.Title : round)
            : Format.Facts(match.Title, round);
        title.ShortText = match.IsLive ? $"Live · {match.KindName}" : match.KindName;
        title.Style = TextStyles.Label.In(match.IsLive ? Palette.Lime : Palette.Text.Opacity(.85f));
        Watch.Active = match.IsLive;
        timer.Show(match.TimeLeft);
        // hidden during a match, because the time left would give away what happens next: if it is very short, a team
        // is about to be all out
        timer.Active &= !match.IsLive;
        if (match.IsLive)
            ShowScore(match, data.Team.Id);
        else
            status.Text = match.NextMatchTimeString();
        title.Active = true;
        status.Active = !timer.Active;
        note.Active = false;
        opponent.Active = true;
        SetLineup.Active = !match.IsLive && match.CanSetLineup;
        (SetLineup.Text, SetLineup.Icon) = match.LineupAction;
    }

    public void ShowScore(Match match, int ownTeamId) => status.Text = match.ScoreFor(ownTeamId);

    void ShowMessage(string text, int timeLeft)
    {
        title.Text = "League";
        title.Style = TextStyles.Label.In(Palette.Text.Opacity(.85f));
        note.Text = text;
        timer.Show(timeLeft);
        title.Active = note.Active = true;
        status.Active = SetLineup.Active = Watch.Active = opponent.Active = false;
        own.HideStrengths();
    }

    /// <summary>
    /// Returns how much of a team's strength ring is filled, from 0 to 1. The scale is chosen so that the ring of the
    /// manager's usual team is filled up to <paramref name="ownPart"/>.
    /// </summary>
    static float StrengthShare(float strength, float ownPart, float ownStrength) =>
        ownStrength > 0 ? strength * ownPart / ownStrength
        : strength > 0 ? 1
        : 0;
}

/// <summary>Shows a club's crest and name, with the batting and bowling strength of its team.</summary>
sealed class ClubStrengths : Column
{
    const float ColumnWidth = 210;
    const float RingRadius = 21;

    readonly Picture crest = new("", 86);
    readonly NameLine name = new("", TextStyles.SmallFigure with { Capitals = true })
    {
        Width = ColumnWidth - Space.Small,
        Height = 30,
        Align = .5f,
    };
    readonly DrawnNode rings;
    (float Value, float Part, SKColor Color)[] ringValues = [];

    public ClubStrengths()
    {
        Width = ColumnWidth;
        Gap = Space.Tiny;
        Align = Align.Center;
        rings = new(Draw) { Width = 4 * RingRadius + Space.Large, Height = 2 * RingRadius + 4 };
        Add(crest);
        Add(name);
        Add(rings);
    }

    public void Show(string logo, string teamName)
    {
        crest.Source = logo;
        name.Text = teamName;
    }

    public void ShowStrengths(float batting, float battingPart, float bowling, float bowlingPart)
    {
        ringValues = [(batting, battingPart, Palette.Gold), (bowling, bowlingPart, Palette.Cyan)];
        rings.Active = true;
        rings.Invalidate();
    }

    public void HideStrengths() => rings.Active = false;

    void Draw(SKCanvas canvas, SKRect r)
    {
        foreach (var (i, (value, part, color)) in ringValues.Index())
        {
            float x = i == 0 ? RingRadius + 2 : r.Right - RingRadius - 2;
            canvas.Circle(x, r.MidY, RingRadius, Palette.Night.Opacity(.5f), 5);
            if (part > 0)
                canvas.Arc(x, r.MidY, RingRadius, 0, 360 * Math.Min(1, part), color, 5);
            canvas.Text(
                $"{Rounding.WholeStars(value)}",
                x,
                r.MidY,
                TextStyles.Label.In(Palette.Text) with
                {
                    Spacing = 0,
                },
                .5f
            );
        }
    }
}
