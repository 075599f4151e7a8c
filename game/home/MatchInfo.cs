/*
 * Shows one of three things in the same set of nodes: a match, a pending promotion with a
 * countdown, or a plain message. Show chooses, then ShowMatch or ShowOnly fills the middle column
 * and sets which of its nodes are active. Both must set every flag, or something from the previous
 * state would stay visible; a node added to the column needs a flag in both. MatchSide draws a
 * club's crest, name and two strength circles.
 */
namespace Vantrel.Game;

/// <summary>The league match that comes next or is being played, and how long it takes. Pressing it leads to the league.</summary>
public sealed class MatchInfo : Touchable
{
    static readonly SKColor live = new(0xFF00F835);

    /// <summary>
    /// The manager's club is on the left and the opponent on the right, whether the match is at
    /// home or away.
    /// </summary>
    readonly MatchSide own = new(), opponent = new();
    readonly Label kind = new("", Letter.Label.In(Palette.Text.Faint(.85f)));
    readonly Paragraph words = new("", Letter.Name) { Align = .5f, Lines = 3 };
    readonly CountDownTimer timer = new(Letter.Score.Counting) { Shadow = true };
    readonly Label moment = new("", Letter.Title) { Shadow = true };
    readonly Label note = new("", Letter.Note.In(Palette.Text.Faint(.8f)));

    public MatchInfo()
    {
        Corner = Space.Corner;
        Add(new Panel
        {
            Tone = Tone.Match,
            Padding = new Inset(Space.Small, Space.Medium),
            Height = 200,
            Along = .5f,
            Children =
            [
                new Row
                {
                    Children =
                    [
                        own,
                        new Column { Grow = 1, Gap = Space.Tiny, Cross = Cross.Center, Children = [kind, words, timer, moment, note, SetLineup] },
                        opponent,
                    ],
                },
            ],
        });
    }

    public Button SetLineup { get; } = new("", ButtonKind.Secondary) { Name = nameof(SetLineup), Small = true };

    public void Show(DashboardData data)
    {
        var match = data.currently_playing_match;
        own.Show(data.team.user.club_logo_url, data.team.name);
        // An ID of -1 means that there is no match. A promotion is announced only while it has
        // both a text and time left.
        if (match.id != -1) ShowMatch(data, match);
        else if (data is { promotion_pending_text: not "", promotion_pending_time_left: > 0 }) ShowOnly("League", data.promotion_pending_text, data.promotion_pending_time_left);
        else ShowOnly("League", "No match is planned right now.");
    }

    void ShowMatch(DashboardData data, Match match)
    {
        bool is_home = match.home_team_id == data.team.id, is_live = match.status == MatchStatus.Live;
        // Takes the other club's half of the match data: the away team's if the manager's club
        // plays at home, otherwise the home team's.
        var (logo, name, batting, bowling) = is_home
            ? (match.away_team_club_logo_url, match.away_team_name, match.away_team_batting_strength, match.away_team_bowling_strength)
            : (match.home_team_club_logo_url, match.home_team_name, match.home_team_batting_strength, match.home_team_bowling_strength);
        opponent.Show(logo, name);
        own.ShowStrengths(data.batting_stars, data.batting_strength_percentage, data.bowling_stars, data.bowling_strength_percentage);
        // The opponent's circles use the scale of the manager's own. If the own strength 4 fills
        // .6 of a circle, an opponent's 3 fills 3 * .6 / 4 = .45. With an own strength of 0 there
        // is no scale, so any positive strength fills the circle.
        opponent.ShowStrengths(
            batting, Part(batting, data.batting_strength_percentage, data.batting_stars),
            bowling, Part(bowling, data.bowling_strength_percentage, data.bowling_stars));

        int round = data.league_rankings.match_number;
        kind.Text = is_live ? "Live now" : round > 0 ? $"League match · Round {round}" : "League match";
        kind.Style = Letter.Label.In(is_live ? live : Palette.Text.Faint(.85f));
        // The time left decides the layout. While it is positive, the heading stays, and a live
        // match also gets the note below the countdown. At zero, the moment's text appears
        // instead, and a live match drops its heading, so that it isn't called live twice.
        timer.Show(match.time_left);
        moment.Text = is_live ? "LIVE NOW" : match.nextMatchTimeString();
        moment.Style = Letter.Title.In(is_live ? live : Palette.Text);
        (kind.Active, moment.Active) = (!is_live || match.time_left > 0, match.time_left <= 0);
        note.Text = "until the result";
        (note.Active, words.Active, opponent.Active) = (is_live && match.time_left > 0, false, true);
        // The line-up button is only offered before the match starts.
        SetLineup.Active = !is_live;
        (SetLineup.Text, SetLineup.Icon) = match.has_set_lineup ? ("Line-up", Icon.CheckBold) : ("Set line-up", Icon.ClipboardList);
    }

    void ShowOnly(string title, string text, int time_left = 0)
    {
        (kind.Text, kind.Style, words.Text) = (title, Letter.Label.In(Palette.Text.Faint(.85f)), text);
        // Passed on even when it is 0, so that the countdown of an earlier match doesn't remain.
        timer.Show(time_left);
        (kind.Active, words.Active, moment.Active, note.Active, SetLineup.Active, opponent.Active) = (true, true, false, false, false, false);
        // The own crest and name stay, since Show has just set them, but the circles may hold
        // figures from an earlier match.
        own.HideStrengths();
    }

    /// <summary>How full the opponent's circle is, beside the manager's own.</summary>
    static float Part(float strength, float own_part, float own_strength) => own_strength > 0 ? strength * own_part / own_strength : strength > 0 ? 1 : 0;
}

/// <summary>A club in a match to come: its crest and name, and how well it bats and bowls.</summary>
sealed class MatchSide : Column
{
    const float Wide = 210, Radius = 21;

    readonly Picture crest = new("", 86);
    readonly Label name = new("", Letter.SmallFigure with { Capitals = true }) { Align = .5f };
    readonly Drawn strengths;
    (float Value, float Part, SKColor Color)[] shown = [];

    public MatchSide()
    {
        (Width, Gap, Cross) = (Wide, Space.Tiny, Cross.Center);
        // Room for two circles side by side, with a small margin around them.
        strengths = new(Draw) { Width = 4 * Radius + Space.Large, Height = 2 * Radius + 4 };
        Add(crest);
        Add(name);
        Add(strengths);
    }

    public void Show(string logo, string team_name) => (crest.Source, name.Text) = (logo, team_name);

    public void ShowStrengths(float batting, float batting_part, float bowling, float bowling_part)
    {
        // The order matters: Draw puts the first entry on the left and the other on the right.
        shown = [(batting, batting_part, Palette.Gold), (bowling, bowling_part, Palette.Cyan)];
        strengths.Active = true;
        strengths.Invalidate();
    }

    /// <summary>
    /// The values stay in the array; ShowStrengths replaces them before it makes the circles
    /// visible again.
    /// </summary>
    public void HideStrengths() => strengths.Active = false;

    void Draw(SKCanvas canvas, SKRect r)
    {
        foreach (var (i, (value, part, color)) in shown.Index())
        {
            float x = i == 0 ? Radius + 2 : r.Right - Radius - 2;
            canvas.Circle(x, r.MidY, Radius, Palette.Night.Faint(.5f), 5);
            // A part of .45 gives an arc of 162 degrees. An opponent's part can exceed 1, so it is
            // capped at a full circle.
            if (part > 0) canvas.Arc(x, r.MidY, Radius, 0, 360 * Math.Min(1, part), color, 5);
            // The cast cuts off decimals: 3.9 appears as 3, while the arc keeps the exact share.
            canvas.Text($"{(int)value}", x, r.MidY, Letter.Label.In(Palette.Text) with { Spacing = 0 }, .5f);
        }
    }
}
