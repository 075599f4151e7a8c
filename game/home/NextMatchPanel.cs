namespace Vantrel.Game;

/// <summary>
/// Shows the club's next match with a countdown, or the current match with its score. Pressing the panel opens the
/// match. If it is a league match that hasn't started yet, the league opens instead.
/// </summary>
public sealed class NextMatchPanel : PressableArea
{
    readonly ClubStrengths own = new();
    readonly ClubStrengths opponent = new();
    static readonly TextStyle titleStyle = TextStyles.Label.WithColor(Palette.Text.WithOpacity(.85f));

    readonly Label title = new("", titleStyle);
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
        var description = new Column
        {
            Grow = 1,
            Gap = Space.Tiny,
            Align = Align.Center,
            Children = [title, note, timer, status, SetLineup, Watch, JoinLeague],
        };
        Add(
            new Panel
            {
                Tone = Tone.Match,
                Padding = new Inset(Space.Small, Space.Medium),
                Height = 194,
                Justify = .5f,
                Child = new Row { Children = [own, description, opponent] },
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
        bool isMatchPlanned = data.CurrentOrNextMatch.Id != -1;
        match = isMatchPlanned ? data.CurrentOrNextMatch : null;
        own.Show(data.Team.User.ClubLogoUrl, data.Team.Name);
        JoinLeague.Active = data.Team.League == null && match == null;
        if (match != null)
            ShowMatch(data, match);
        else
            ShowMessage(HomeDocument.GetNoMatchText(data), data.NoMatchTimeLeft);
    }

    void ShowMatch(DashboardData data, Match match)
    {
        var (ownSide, otherSide) = match.SidesOf(data.Team.Id);
        ShowClub(own, ownSide, data);
        ShowClub(opponent, otherSide, data);
        opponent.Active = true;
        ShowTitle(match, GetRound(match, data.LeaguePlace));
        note.Active = false;

        timer.Show(match.TimeLeft);
        // hidden during a match, because the time left would give away what happens next: if it is very short, a team
        // is about to be all out
        if (match.IsLive)
            timer.Active = false;
        status.Active = !timer.Active;
        if (match.IsLive)
            ShowScore(match, data.Team.Id);
        else
            status.Text = match.GetTimeAndWeekday();

        Watch.Active = match.IsLive;
        SetLineup.Active = !match.IsLive && match.CanSetLineup;
        (SetLineup.Text, SetLineup.Icon) = match.LineupAction;
    }

    static void ShowClub(ClubStrengths club, MatchSide side, DashboardData data)
    {
        club.Show(side.Logo, side.Name);
        club.ShowStrengths(
            side.Batting,
            GetStrengthShare(side.Batting, data.BattingStrengthShare, data.BattingStars),
            side.Bowling,
            GetStrengthShare(side.Bowling, data.BowlingStrengthShare, data.BowlingStars)
        );
    }

    /// <summary>Returns the round of an ordinary league match; otherwise an empty text.</summary>
    static string GetRound(Match match, LeaguePlace place)
    {
        bool hasRound = match.IsLeagueMatch && match.Occasion == "" && place.NextMatchNumber > 0;
        return hasRound ? $"Round {place.NextMatchNumber}" : "";
    }

    void ShowTitle(Match match, string round)
    {
        title.Active = true;
        if (match.IsLive)
        {
            title.Text = Format.Facts("Live now", round == "" ? match.Title : round);
            title.ShortText = $"Live · {match.KindName}";
            title.Style = TextStyles.Label.WithColor(Palette.Lime);
        }
        else
        {
            title.Text = Format.Facts(match.Title, round);
            title.ShortText = match.KindName;
            title.Style = titleStyle;
        }
    }

    public void ShowScore(Match match, int ownTeamId) => status.Text = match.ScoreFor(ownTeamId);

    /// <summary>Shows why there is no match, and a countdown if there will be one.</summary>
    void ShowMessage(string text, int timeLeft)
    {
        title.Text = "League";
        title.Style = titleStyle;
        title.Active = true;
        note.Text = text;
        note.Active = true;
        timer.Show(timeLeft);
        own.HideStrengths();
        foreach (var matchPart in new Node[] { status, SetLineup, Watch, opponent })
            matchPart.Active = false;
    }

    /// <summary>
    /// Returns how much of a team's strength ring is filled, from 0 to 1. The scale is chosen so that the ring of the
    /// manager's usual team is filled up to <paramref name="ownShare"/>.
    /// </summary>
    static float GetStrengthShare(float strength, float ownShare, float ownStrength)
    {
        if (ownStrength > 0)
            return strength * ownShare / ownStrength;
        return strength > 0 ? 1 : 0;
    }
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
    (float Strength, float Share) batting;
    (float Strength, float Share) bowling;

    public ClubStrengths()
    {
        Width = ColumnWidth;
        Gap = Space.Tiny;
        Align = Align.Center;
        rings = new(DrawRings) { Width = 4 * RingRadius + Space.Large, Height = 2 * RingRadius + 4 };
        Add(crest);
        Add(name);
        Add(rings);
    }

    public void Show(string logo, string teamName)
    {
        crest.Source = logo;
        name.Text = teamName;
    }

    /// <param name="battingShare">How much of the ring for batting is filled, from 0 to 1.</param>
    /// <param name="bowlingShare">How much of the ring for bowling is filled, from 0 to 1.</param>
    public void ShowStrengths(float batting, float battingShare, float bowling, float bowlingShare)
    {
        this.batting = (batting, battingShare);
        this.bowling = (bowling, bowlingShare);
        rings.Active = true;
        rings.Invalidate();
    }

    public void HideStrengths() => rings.Active = false;

    void DrawRings(SKCanvas canvas, SKRect area)
    {
        DrawRing(canvas, RingRadius + 2, area.MidY, batting, Palette.Gold);
        DrawRing(canvas, area.Right - RingRadius - 2, area.MidY, bowling, Palette.Cyan);
    }

    static void DrawRing(SKCanvas canvas, float x, float y, (float Strength, float Share) value, SKColor color)
    {
        canvas.DrawRing(x, y, RingRadius, Palette.Night.WithOpacity(.5f), width: 5);
        if (value.Share > 0)
            canvas.DrawArc(x, y, RingRadius, from: 0, sweep: 360 * Math.Min(1, value.Share), color, width: 5);
        var style = TextStyles.Label.WithColor(Palette.Text) with { Spacing = 0 };
        canvas.DrawText($"{Rounding.ToWholeStars(value.Strength)}", x, y, style, .5f);
    }
}
